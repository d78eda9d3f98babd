#!/usr/bin/env bash
# Whether a remark in the code that the wardrobe is made with makes the wardrobe anew: bench/remark.sh [BUILD FOLDER]
set -euo pipefail
cd "$(dirname "$0")/.."
build=${1:-build} file=src/engine/data/Picture.cpp
before=$(mktemp)
cp "$file" "$before"
trap 'cat "$before" >"$file"; tools/build.sh "$build" wardrobe' EXIT
tools/build.sh "$build" wardrobe
program=$(sha256sum "$build/tools/wardrobe/wardrobe")
sed -i '1i // A remark.' "$file"
tools/build.sh "$build" wardrobe
if [ "$program" = "$(sha256sum "$build/tools/wardrobe/wardrobe")" ]; then echo "The wardrobe stays as it is."
else echo "All of the wardrobe would be made anew."; fi
