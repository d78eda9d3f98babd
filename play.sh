#!/usr/bin/env bash
# Installs what is missing, builds, and starts the game with its server: in a window where there is a display, else into pictures.
set -euo pipefail
cd "$(dirname "$0")"
tools/install.sh
tools/build.sh build

# The server tells its address when it listens; the game finds it in server.json.
exec 3< <(exec build/server/atelier-server --folder "${XDG_DATA_HOME:-$HOME/.local/share}/atelier/server" \
  --content build/downloads --cloud build/downloads)
trap "kill $!" EXIT
read -r _ <&3 || { trap - EXIT; echo "The game's server could not be started."; exit 1; }
build/atelier "$@"
