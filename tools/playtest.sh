#!/usr/bin/env bash
# Lets the tests' player play levels at every pace and on every difficulty, and prints a line for each round.
# Ends with status 1 where the levels' goals do not keep what they promise (docs/playtest.md).
#
#   tools/playtest.sh [--edition premium|f2p] [--seed N]... [LEVEL...]
#
# Without arguments: every level of the places that are built, in both editions, with seed 1.
# MARRAM_JOBS limits the number of processes; with MARRAM_BUILT set, build/plays is used as it is.
set -euo pipefail
source "$(dirname "$0")/build.sh"
cd "$ROOT"

BUILT_PLACES=123  # their numbers, as one character class

refuse() { echo "playtest.sh: $1" >&2; exit 2; }

mapfile -t known < <(sed -nE 's/^ *\["([^"]+)", *"(TM|MP)".*/\1/p' content/resources/GameSheets/main/Levels.json)
editions=(premium f2p) seeds=() levels=()
while [ $# -gt 0 ]; do
    case $1 in
        --edition) [[ ${2-} =~ ^(premium|f2p)$ ]] || refuse "--edition takes premium or f2p"; editions=("$2"); shift ;;
        --seed) [[ ${2-} =~ ^[0-9]{1,9}$ ]] || refuse "--seed takes a number"; seeds+=("$2"); shift ;;
        -h | --help) sed -n '2,8s/^# \?//p' tools/playtest.sh; exit ;;
        *) [[ " ${known[*]} " == *" $1 "* ]] || refuse "\"$1\" is no level with guests; there are ${known[*]}"; levels+=("$1") ;;
    esac
    shift
done
[ ${#seeds[@]} -gt 0 ] || seeds=(1)
[ ${#levels[@]} -gt 0 ] || mapfile -t levels < <(printf '%s\n' "${known[@]}" | grep "^[$BUILT_PLACES]_")

tasks=()
for edition in "${editions[@]}"; do
    for level in "${levels[@]}"; do
        [[ $edition == premium && $level == *[a-z] ]] && continue  # an errand
        for seed in "${seeds[@]}"; do tasks+=("$edition $level $seed"); done
    done
done
[ ${#tasks[@]} -gt 0 ] || refuse "errands are played in the free-to-play edition only"

if [ -z "${MARRAM_BUILT-}" ]; then
    install_packages tests
    build_plays
fi

logs=$(mktemp -d)
trap 'rm -rf "$logs"' EXIT
play() {
    MARRAM_PLAYTEST=$1 build/plays/marram-plays --gtest_also_run_disabled_tests --gtest_brief=1 \
        --gtest_filter='PaceTest.*EveryPaceOnEveryDifficulty' >"$logs/$1.log" 2>&1 || touch "$logs/$1.failed"
}
export -f play
export logs
printf '%s\0' heading "${tasks[@]}" | xargs -0 -n1 -P "${MARRAM_JOBS:-$(getconf _NPROCESSORS_ONLN)}" bash -c 'play "$0"'

for task in heading "${tasks[@]}"; do grep -E '^(edition|premium|f2p) ' "$logs/$task.log" || true; done
status=0
for task in "${tasks[@]}"; do
    [ -e "$logs/$task.failed" ] || continue
    status=1
    say "$task"
    grep -vE '^(premium |f2p |\[|Note:|Running main|Failed$|$)|PaceTest.cpp:[0-9]+: Failure' "$logs/$task.log" | cut -c1-400 | head -20 >&2 || true
done
exit $status
