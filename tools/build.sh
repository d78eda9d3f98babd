#!/usr/bin/env bash
# Configures a build folder when it is new, and builds it: tools/build.sh FOLDER [cmake options]
set -euo pipefail
cd "$(dirname "$0")/.."
folder=$1; shift
log=$folder/build.log
mkdir -p "$folder"

quietly() { "$@" >"$log" 2>&1 || { grep -vE '^(-- |\[[0-9]+/)' "$log" | head -n 100; exit 1; }; }

if [ ! -f "$folder/build.ninja" ]; then
  echo "Building into $folder (the first time takes a few minutes)"
  quietly cmake -S . -B "$folder" -G Ninja "$@"
fi
quietly cmake --build "$folder"
grep -E 'warning:|error:' "$log" || true
