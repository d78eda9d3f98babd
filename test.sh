#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests. For one library: ./test.sh base
set -euo pipefail
cd "$(dirname "$0")"
tools/install.sh
tools/build.sh "${BUILD:-build}" all ${SANITIZE:+-DSANITIZE=$SANITIZE}
# Some tests wait for a server in another thread. On a machine that is busy with other things, one that ran out of time has a second try.
exec ctest --test-dir "${BUILD:-build}" --output-on-failure --no-tests=error -j "$(nproc)" ${CI:+--repeat until-pass:2} ${1:+-R "^$1"}
