#!/usr/bin/env bash
# Plays the game with one file of its content after another empty, cut off, or without a word in it, and lists the plays
# that a signal ended, or that hung. Errors in the log are what should come of it.
#   tools/break-content.sh [PATTERN] [GAME] [DRIVE...]     e.g. 'resources/UI/*' build/plays/marram-quay
# MARRAM_JOBS limits the number of processes.
set -uo pipefail
source "$(dirname "$0")/build.sh"

pattern=${1:-*}
game=$(realpath "${2:-$ROOT/build/plays/marram-quay}") || exit 2
cd "$ROOT" || exit 2
scratch=$(mktemp -d) || exit 2
trap 'rm -rf "$scratch"' EXIT

# By way of the menus, and straight into a level, which the first may not reach. Only premium asks for a name.
MENUS="--no-splash --content tests/content/short-story --content tests/content/taught"
cat >"$scratch/premium.drive" <<END
# options: $MENUS --edition premium
until NewProfilePopup
wait 1
tap Accept
gone NewProfilePopup
END
echo "# options: $MENUS --edition f2p" >"$scratch/f2p.drive"
tee -a "$scratch/premium.drive" >>"$scratch/f2p.drive" <<'END'
until MainMenu
wait 1.5
tap Play
until MapMenu
wait 1
tap Marker1
wait 0.5
tap Buttons/1_1
wait 0.5
tap Answers/Play
until IngameMenu
gone Curtain
wait 3
tap Pause
wait 1
END
cat >"$scratch/level.drive" <<'END'
# options: --no-splash --debug --scene 1_cafe --edition premium
# options: --no-splash --debug --scene 1_cafe --edition f2p
wait 15
key Escape
wait 2
END

# Each minigame alone, in a scene of the tests' yard, where it is touched all over.
YARD="--no-splash --debug --scene 9_1 --content tests/content/yard --content tests/content/taught"
for file in content/resources/Minigames/*.json; do
    name=$(basename "$file" .template.json)
    yard=$scratch/$name/resources
    mkdir -p "$yard/Level" "$yard/GameSheets/yard"
    echo "{\"children\": [{\"name\": \"$name\", \"from\": \"Minigames/$name\"}]}" >"$yard/Level/9_1.template.json"
    echo "{\"values\": [[\"#event\", \"#arg\"], [\"MINIGAME\", \"$name\"]]}" >"$yard/GameSheets/yard/Intro 1.json"
    echo "# options: $YARD --content $scratch/$name"
done >"$scratch/minigames.drive"
{
    echo "wait 8"
    for x in 360 470 580 690 800 910; do
        for y in 200 300 400 500 590; do printf 'tap %d %d\nwait 0.1\n' $x $y; done
    done
    printf 'drag 400 300 800 500 0.5\nwait 3\n'
} >>"$scratch/minigames.drive"

drives=("${@:3}")
[ $# -gt 2 ] ||
    drives=("$scratch"/*.drive tests/drive/{map/{shop,upgrades,achievement,journal},level/helpers}.drive)

# start FILE TEXT DRIVE OPTIONS
start() {
    local folder log status
    folder=$(mktemp -d "$scratch/XXXXXX")
    mkdir -p "$folder/content/$(dirname "$1")"
    printf %s "$2" >"$folder/content/$1"
    log=$(timeout 300 "$game" $4 --content "$folder/content" --shots "$folder" --drive "$3" 2>&1)
    status=$?
    rm -rf "$folder"
    if ((status >= 124)) || grep -q 'Sanitizer\|runtime error' <<<"$log"; then
        echo "status $status: $1 as $(printf %q "$2"), $3 $4"
        tail -n 5 <<<"$log" | sed 's/^/    /'
    fi
}
export -f start
export game scratch

starts() {
    local file text drive options
    (cd content && find . -name '*.json' -path "./$pattern" -printf '%P\0' | sort -z) |
        while IFS= read -rd '' file; do
            for text in '' '{' '{}'; do
                for drive in "${drives[@]}"; do
                    sed -n 's/^# options: //p' "$drive" |
                        while read -r options; do printf '%s\0' "$file" "$text" "$drive" "$options"; done
                done
            done
        done
}

starts | xargs -0 -n 4 -P "${MARRAM_JOBS:-$CORES}" bash -c 'start "$@"' _ | tee "$scratch/found"
[ ! -s "$scratch/found" ]
