#!/usr/bin/env bash
# Installs what is missing, builds under the sanitizers and runs all tests. Arguments go to ctest: -R Routine.
set -euo pipefail
source "$(dirname "$0")/tools/build.sh"

install_packages tests
"$ROOT/tools/check-routines.sh"
build test all -DMARRAM_TESTS=ON -DMARRAM_WERROR="${CI:-OFF}"
say "Running the tests"
exec ctest --test-dir "$ROOT/build/test" --parallel "$(getconf _NPROCESSORS_ONLN)" --output-on-failure --no-tests=error "$@"
