#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests. For one folder of tests: ./test.sh base
set -euo pipefail
cd "$(dirname "$0")"
target=${1:+$1_tests}
tools/install.sh
tools/build.sh "${BUILD:-build}" "${target:-all}" ${SANITIZE:+-DSANITIZE=$SANITIZE}
# Some tests wait for a server in another thread. On a machine that is busy with other things, one that ran out of time has a second try.
exec ctest --test-dir "${BUILD:-build}" --output-on-failure --no-tests=error -j "$(nproc)" ${CI:+--repeat until-pass:2} ${1:+-R "^$1\$"}
