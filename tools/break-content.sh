#!/usr/bin/env bash
# Starts the game with one file of its content after another empty, cut off, or without a word in it, in both editions,
# and lists the starts that a signal ended, or that hung. Errors in the log are what should come of it.
#   tools/break-content.sh [PATTERN] [GAME]     e.g. 'resources/UI/*' build/plays/marram-quay
set -uo pipefail
source "$(dirname "$0")/build.sh"

pattern=${1:-*}
game=$(realpath "${2:-$ROOT/build/plays/marram-quay}") || exit 2
cd "$ROOT" || exit 2
scratch=$(mktemp -d) || exit 2
trap 'rm -rf "$scratch"' EXIT

# By way of the menus, and straight into a level, which the first may not reach. Only premium asks for a name.
printf 'until NewProfilePopup\nwait 1\ntap Accept\ngone NewProfilePopup\n' >"$scratch/premium.drive"
tee -a "$scratch/premium.drive" >"$scratch/f2p.drive" <<'END'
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
wait 15
key Escape
wait 2
END
MENUS="--content tests/content/short-story --content tests/content/taught"
LEVEL="--debug --scene 1_cafe"

# start FILE TEXT EDITION JOURNEY OPTIONS
start() {
    local folder log status
    folder=$(mktemp -d "$scratch/XXXXXX")
    mkdir -p "$folder/$(dirname "$1")"
    printf %s "$2" >"$folder/$1"
    log=$(timeout 300 "$game" --no-splash --edition "$3" $5 --content "$folder" --drive "$scratch/$4.drive" 2>&1)
    status=$?
    rm -rf "$folder"
    if ((status >= 124)) || grep -q 'Sanitizer\|runtime error' <<<"$log"; then
        echo "$1 as $(printf %q "$2"), $3, $4: status $status"
        tail -n 5 <<<"$log" | sed 's/^/    /'
    fi
}
export -f start
export game scratch

starts() {
    local file text edition
    (cd content && find . -name '*.json' -path "./$pattern" -printf '%P\0' | sort -z) |
        while IFS= read -rd '' file; do
            for text in '' '{' '{}'; do
                for edition in premium f2p; do
                    printf '%s\0' "$file" "$text" "$edition" "$edition" "$MENUS" "$file" "$text" "$edition" level "$LEVEL"
                done
            done
        done
}

starts | xargs -0 -n 5 -P "$CORES" bash -c 'start "$@"' _ | tee "$scratch/found"
[ ! -s "$scratch/found" ]
