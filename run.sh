#!/usr/bin/env bash
# Installs what is missing, builds the game and starts it. Arguments go to the game; try --help.
set -euo pipefail
source "$(dirname "$0")/tools/build.sh"

install_packages game
configure release -DCMAKE_BUILD_TYPE=Release
build release marram-quay
say "Starting Marram Quay"
exec "$ROOT/build/release/marram-quay" "$@"
