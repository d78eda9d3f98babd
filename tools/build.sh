#!/usr/bin/env bash
# Configures a build folder when it is new, and builds what it takes to play, or another target (all: the tests too):
#   tools/build.sh FOLDER [TARGET [cmake options]]
set -euo pipefail
cd "$(dirname "$0")/.."
folder=$1 target=${2:-play}
shift $(($# < 2 ? $# : 2))
log=$folder/build.log
mkdir -p "$folder"

quietly() { "$@" >"$log" 2>&1 || { grep -vE '^(-- |\[[0-9]+/)' "$log" | head -n 100; exit 1; }; }

if [ ! -f "$folder/build.ninja" ]; then
  echo "Building into $folder (the first time takes a few minutes)"
  quietly cmake -S . -B "$folder" -G Ninja "$@"
fi
quietly cmake --build "$folder" --target "$target"
grep -E 'warning:|error:' "$log" || true
