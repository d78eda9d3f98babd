#!/usr/bin/env bash
# Configures a build folder when it is new or gets options, and builds what it takes to play, or another target (all: the tests too):
#   tools/build.sh FOLDER [TARGET [cmake options]]
set -euo pipefail
cd "$(dirname "$0")/.."
folder=$1 target=${2:-play}
shift $(($# < 2 ? $# : 2))
log=$folder/build.log
mkdir -p "$folder"

# "412 of 900": in a terminal on one line, elsewhere with each tenth of a long build. One of the last steps is
# the wardrobe: after an update of the game, too, it takes minutes in which nothing is counted.
tell_progress() {
  local line count all tenth=0
  while IFS= read -r line; do
    [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]] || continue
    count=${BASH_REMATCH[1]} all=${BASH_REMATCH[2]}
    if [ -t 1 ]; then printf '\r\e[K%s of %s (the last steps are the longest)' "$count" "$all"
    elif ((all >= 100 && count * 10 / all > tenth)); then tenth=$((count * 10 / all)) && echo "$count of $all"; fi
  done
  [ ! -t 1 ] || printf '\r\e[K'
}
quietly() { "$@" 2>&1 | tee "$log" | tell_progress || { grep -vE '^(-- |\[[0-9]+/)' "$log" | head -n 100; exit 1; }; }

if [ ! -f "$folder/build.ninja" ]; then
  echo "Building into $folder (the whole game takes a quarter of an hour with four cores, and the last steps are the longest)"
  quietly cmake -S . -B "$folder" -G Ninja "$@"
elif [ $# -gt 0 ]; then
  quietly cmake "$folder" "$@"
fi
quietly cmake --build "$folder" --target "$target"
grep -E 'warning:|error:' "$log" || true
