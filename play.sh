#!/usr/bin/env bash
# Installs what is missing, builds, and starts the game with its server: in a window where there is a display, else into pictures.
set -euo pipefail
cd "$(dirname "$0")"
if [[ " $* " == *" --help "* ]]; then
  sed -n '/Usage =/,/;$/s/^ *"\([^"]*\)".*/\1/p' src/app/Options.h | sed 's/\\n$//; s/^atelier/.\/play.sh/'
  exit
fi
tools/install.sh
tools/build.sh build

folder=${XDG_DATA_HOME:-$HOME/.local/share}/atelier log=$folder/game.log drawn=build/pictures.drawn
mkdir -p "$folder"
chmod 700 "$folder" || true  # others could lock what they can read

# Where there is no display, all screens are drawn once, and again when the game has become another one.
is_unseen= && [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] || [ $# -gt 0 ] || is_unseen=yes
tell_how_to_see() { echo "To see the game itself, start ./play.sh on a desktop, or through \"ssh -X\"."; }
if [ "$is_unseen" ] && [ "$drawn" -nt build/atelier ] && [ -d pictures ]; then
  echo "The pictures are in pictures"
  tell_how_to_see
  exit
fi

# After a double click the first game would find the second one's server, and lose it when that game ends.
if [ $# -eq 0 ] && [ ! "$is_unseen" ]; then
  exec 4>"$folder/started"
  flock -n 4 || { echo "The game is open already."; exit; }
fi

# By itself a game fetches changed tables while it runs, and reads them from its next start on.
[ ! -d "$folder/appdb" ] || cp -ru --remove-destination build/downloads/appdb "$folder" || true

# The server tells its address when it listens; the game finds it in server.json. Both add to the same log.
: >"$log" || true
exec 3< <(exec build/server/atelier-server --folder "$folder/server" --content build/downloads --cloud build/downloads 2>>"$log" 4>&-)
server=$!
trap 'kill $server 2>/dev/null || true' EXIT
read -r _ <&3 || { cat "$log"; echo "The game's server could not be started."; exit 1; }
# Photos of other players, whom nobody meets in the first minutes, but who are on pictures of the screens. Where the wardrobe is that of
# another build, they are there.
photograph() {  # one at a time: that of an earlier start may still be at it
  [ -L build/downloads/Images ] ||
    flock "$folder/photographs" nice -n "$1" build/tools/wardrobe/wardrobe content build/downloads 2>>"$log"
}
if [ "$is_unseen" ] || [[ " $* " == *" --pictures "* ]]; then
  [ build/downloads/later.stamps -nt build/downloads/wardrobe.stamps ] ||
    echo "Photographing the other players (a few minutes, once after each update)"
  photograph 0
else photograph 19 >/dev/null 4>&- & fi  # without the lock: the game may be closed and started again before all are taken
[ ! "$is_unseen" ] || rm -rf pictures  # those of an older game have other numbers
# Large pages: without a graphics chip, the memory of each new picture would take longer than drawing it.
# The lock stays here: a browser in which the game opens a page outlives it.
GLIBC_TUNABLES=glibc.malloc.hugetlb=1 build/atelier "$@" 2>>"$log" 4>&- ||
  { tail -n 10 "$log"; echo "All that the game has said is in $log"; exit 1; }
[ ! "$is_unseen" ] || { touch "$drawn"; tell_how_to_see; }
echo "What the game has said is in $log"
