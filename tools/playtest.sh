#!/usr/bin/env bash
# Lets the tests' player play levels at every pace and on every difficulty, and prints a line for each round. Then it
# proposes each level's goals, and ends with status 1 where the present ones do not keep what they promise
# (docs/playtest.md).
#
#   tools/playtest.sh [--edition premium|f2p] [--seed N]... [LEVEL...]
#
# Without arguments: every level with guests, in both editions, with seed 1.
# MARRAM_JOBS limits the number of processes; with MARRAM_BUILT set, build/plays is used as it is.
set -euo pipefail
source "$(dirname "$0")/build.sh"
cd "$ROOT"

refuse() { echo "playtest.sh: $1" >&2; exit 2; }

mapfile -t known < <(sed -nE 's/^ *\["([^"]+)", *"(TM|MP)".*/\1/p' content/resources/GameSheets/main/Levels.json)
editions=(premium f2p) seeds=() levels=()
while [ $# -gt 0 ]; do
    case $1 in
        --edition) [[ ${2-} =~ ^(premium|f2p)$ ]] || refuse "--edition takes premium or f2p"; editions=("$2"); shift ;;
        --seed) [[ ${2-} =~ ^[0-9]{1,9}$ ]] || refuse "--seed takes a number"; seeds+=("$2"); shift ;;
        -h | --help) sed -n '2,9s/^# \?//p' tools/playtest.sh; exit ;;
        *) [[ " ${known[*]} " == *" $1 "* ]] || refuse "\"$1\" is no level with guests; there are ${known[*]}"; levels+=("$1") ;;
    esac
    shift
done
[ ${#seeds[@]} -gt 0 ] || seeds=(1)
[ ${#levels[@]} -gt 0 ] || levels=("${known[@]}")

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

# The cells #S1E to #S3H and #SR of each level, from its worst rounds.
propose_goals() {
    awk '
        function worst(round) { return score[level " " round] }
        function least(a, b) { return a < b ? a : b }
        function cell(points) { printf " %-7s", "\"" (points ? int(points / 10) * 10 : "") "\"," }
        function stars(first, third) { cell(first); cell((first + third) / 2 + 5); cell(third) }

        $1 == "edition" { next }
        !($2 in seen) { seen[$2]; levels[++count] = $2 }
        { round = $2 " " $3 " " $4 }
        !(round in score) || $6 < score[round] { score[round] = $6 }

        END {
            for (i = 1; i <= count; ++i) {
                level = levels[i]
                easy = .86 * worst("easy practised")
                if (level ~ /^1_[12]$/) easy = least(easy, .94 * worst("easy calm"))  # who then wins in free-to-play too
                hard = .92 * worst("hard expert")
                medium = least(.9 * worst("medium expert"), easy + .65 * (hard - easy))
                printf "goals of %-4s", level
                stars(least(.75 * worst("easy calm"), .55 * easy), easy)
                stars(.6 * medium, medium)
                stars(.65 * hard, hard)
                cell(.88 * worst("again practised"))
                print ""
            }
        }'
}

for task in heading "${tasks[@]}"; do grep -E '^(edition|premium|f2p) ' "$logs/$task.log" || true; done | tee "$logs/rounds"
status=0
for task in "${tasks[@]}"; do
    [ -e "$logs/$task.failed" ] || continue
    status=1
    say "$task"
    grep -vE '^(premium |f2p |\[|Note:|Running main|Failed$|$)|PaceTest.cpp:[0-9]+: Failure' "$logs/$task.log" | cut -c1-400 | head -20 >&2 || true
done
propose_goals <"$logs/rounds"
exit $status
