#!/usr/bin/env bash
# Builds the optimised benchmarks and runs them. Arguments go to the runner: --benchmark_filter=Routines.
set -euo pipefail
source "$(dirname "$0")/build.sh"

install_packages tests
configure bench -DCMAKE_BUILD_TYPE=Release -DMARRAM_BENCH=ON
build bench all
cd "$ROOT"
exec build/bench/marram-bench "$@"
