#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests. For one folder of tests: ./test.sh base
# With sanitizers, in a build folder of their own: SANITIZE=address,undefined ./test.sh
set -euo pipefail
cd "$(dirname "$0")"
build=${BUILD:-build${SANITIZE:+-sanitized}}
target=${1:+$1_tests}
tools/install.sh
if [ "${SANITIZE:-}" ]; then
  # Otherwise one program in a hundred that draws crashes after its last test: g++ 12's search for leaks takes what stands before a thread's
  # variables for their size.
  export ASAN_OPTIONS=intercept_tls_get_addr=0
  tools/build.sh build  # whose wardrobe and pictures it takes
  tools/build.sh build photos
fi
tools/build.sh "$build" "${target:-all}" ${SANITIZE:+-DSANITIZE=$SANITIZE}
[ $# -gt 0 ] || echo "Running all tests (4 minutes with four cores, and some more with sanitizers)"
exec ctest --test-dir "$build" --output-on-failure --no-tests=error -j "$(nproc)" ${1:+-R "^$1(_[0-9])?\$"}
