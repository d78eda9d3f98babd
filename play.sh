#!/usr/bin/env bash
# Installs what is missing, builds, and starts the game: in a window where there is a display, else into pictures.
set -euo pipefail
cd "$(dirname "$0")"
tools/install.sh
tools/build.sh build
exec build/atelier "$@"
