#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests. For one folder of tests: ./test.sh base
set -euo pipefail
cd "$(dirname "$0")"
target=${1:+$1_tests}
tools/install.sh
tools/build.sh "${BUILD:-build}" "${target:-all}" ${SANITIZE:+-DSANITIZE=$SANITIZE}
exec ctest --test-dir "${BUILD:-build}" --output-on-failure --no-tests=error -j "$(nproc)" ${1:+-R "^$1(_[0-9])?\$"}
