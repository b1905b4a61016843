#!/usr/bin/env bash
# Installs what is missing, builds, and runs all tests: those under the sanitizers, and the long plays, optimised.
# With a filter it builds and runs only those cases under the sanitizers: ./test.sh 'RoutineTest.*'
# Arguments that begin with a dash go to ctest: -R drive/front.
set -euo pipefail
source "$(dirname "$0")/tools/build.sh"
export TZ=UTC  # where no hour is skipped or comes twice

install_packages tests
"$ROOT/tools/check-routines.sh"
configure test -DMARRAM_TESTS=ON -DMARRAM_SANITIZE=ON -DMARRAM_WERROR=ON
cd "$ROOT"

if [[ $# -gt 0 && $1 != -* ]]; then
    build test marram-tests
    [ -n "$(build/test/marram-tests --gtest_filter="$1" --gtest_list_tests | grep '^  ')" ] || { say "No test is called $1"; exit 1; }
    exec build/test/marram-tests --gtest_filter="$1" --gtest_brief=1
fi

build test all
build_plays
say "Running the tests"
printf 'subdirs(plays test)\n' >build/CTestTestfile.cmake
exec ctest --test-dir build --parallel "$CORES" --output-on-failure --no-tests=error "$@"
