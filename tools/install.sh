#!/usr/bin/env bash
# Installs the Debian packages that the game is built with: tools/install.sh [fuzzing]
set -euo pipefail

packages=(
  g++ cmake ninja-build ccache mold pkg-config
  libgtest-dev libgmock-dev libbenchmark-dev
  libsdl2-dev libsdl2-mixer-dev libgles-dev libegl-dev libegl-mesa0 libgl1-mesa-dri
  libfreetype-dev libpng-dev libjpeg62-turbo-dev zlib1g-dev libzip-dev libexpat1-dev
  libsqlite3-dev nlohmann-json3-dev libcurl4-openssl-dev libssl-dev libsecret-1-dev libmicrohttpd-dev
  fonts-gfs-didot fonts-quicksand fonts-wqy-microhei fonts-materialdesignicons-webfont
)
[ "${1:-}" = fuzzing ] && packages+=(clang-19 libclang-rt-19-dev)

missing=()
for package in "${packages[@]}"; do
  [ "$(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null || true)" = installed ] || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

echo "Installing ${#missing[@]} packages (once, a few minutes): ${missing[*]}"
as_root=()
if [ "$(id -u)" -ne 0 ]; then
  as_root=(sudo)
  sudo true || { echo "Only root may install them. Do this, and start again: su - -c ${PWD@Q}/tools/install.sh"; exit 1; }
fi
log=$(mktemp)
trap 'rm -f "$log"' EXIT
{ "${as_root[@]}" apt-get update &&
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1 ||
  { tail -n 20 "$log"; echo "The packages could not be installed."; exit 1; }
