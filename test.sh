#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests. For one library: ./test.sh base
set -euo pipefail
cd "$(dirname "$0")"
tools/install.sh
tools/build.sh "${BUILD:-build}" all ${SANITIZE:+-DSANITIZE=$SANITIZE}
exec ctest --test-dir "${BUILD:-build}" --output-on-failure --no-tests=error -j "$(nproc)" ${1:+-R "^$1"}
