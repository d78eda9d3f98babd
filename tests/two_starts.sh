#!/usr/bin/env bash
# Whoever starts the game again while it is open keeps the one that is there, with its server. A page that it has opened in her browser
# doesn't count, nor do photographs that are still being taken. What the game has said stays in the log, whatever the server adds. Game,
# server, browser and photographer are stand-ins.
set -euxo pipefail
play=$(cd "$(dirname "$0")/.." && pwd)/play.sh
folder=$(mktemp -d)
trap 'kill $(cat browsers) || true; rm -rf "$folder"' EXIT
cd "$folder"
export DISPLAY=:0 XDG_DATA_HOME=$folder

stand_in() { mkdir -p "$(dirname "$1")" && printf '#!/bin/sh\n%s\n' "${2:-}" >"$1" && chmod +x "$1"; }
cp "$play" .
stand_in tools/install.sh
stand_in tools/build.sh
stand_in build/tools/wardrobe/wardrobe 'sleep 3'
stand_in build/server/atelier-server 'echo server >>started; echo its address
  until grep -q Hello atelier/game.log; do sleep .1; done; echo Served >&2; exec sleep 600'
stand_in build/atelier 'echo game >>started; echo Hello >&2; until grep -q Served atelier/game.log; do sleep .1; done
  sleep 600 & echo $! >>browsers; [ -e second ] || ./play.sh >second'

./play.sh >first
[ "$(cat second)" = "The game is open already." ]
[ "$(echo $(cat started))" = "server game" ]
[ "$(echo $(cat atelier/game.log))" = "Hello Served" ]
./play.sh >third
[ "$(echo $(cat started))" = "server game server game" ]
