#!/usr/bin/env bash
# Looks for inputs that break a reader: tools/fuzz.sh [seconds for each reader] [reader]
# An input that does is saved in fuzz/inputs/READER, where it stays as a test. What else is learnt stays in build-fuzz/.
set -euo pipefail
cd "$(dirname "$0")/.."
seconds=${1:-60}
tools/install.sh fuzzing
mkdir -p build-fuzz
{ cmake -S . -B build-fuzz -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 -DSANITIZE=address,undefined,fuzzer-no-link &&
  cmake --build build-fuzz --target fuzzers; } >build-fuzz/build.log 2>&1 || { tail -n 50 build-fuzz/build.log; exit 1; }

failed=0
for source in fuzz/${2:-*}.cpp; do
  reader=$(basename "$source" .cpp)
  corpus=build-fuzz/corpus/$reader log=build-fuzz/$reader.log
  mkdir -p "$corpus"
  echo "== $reader"
  if build-fuzz/fuzz/fuzz_"$reader" -max_total_time="$seconds" -timeout=10 -rss_limit_mb=1024 -max_len=100000 \
      -artifact_prefix="fuzz/inputs/$reader/" "$corpus" "fuzz/inputs/$reader" >"$log" 2>&1; then
    grep -E '^Done' "$log"
  else
    grep -vE '^(#|INFO)' "$log" | head -n 60
    failed=1
  fi
done
exit $failed
