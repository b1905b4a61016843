#!/usr/bin/env bash
# Installs what is missing, builds the game and starts it. Arguments go to the game; try --help.
set -euo pipefail
source "$(dirname "$0")/tools/build.sh"

install_packages game
build release marram-quay -DCMAKE_BUILD_TYPE=Release
say "Starting Marram Quay"
exec "$ROOT/build/release/marram-quay" "$@"
