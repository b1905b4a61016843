#!/usr/bin/env bash
# Plays a level in a virtual display, and tells how many of the processor's cores the game keeps busy: in play, paused,
# behind another window and minimised.
#
#   tools/idle.sh [GAME]
#
# Needs the packages of tools/desktop.sh. The optimised game is build/release/marram-quay (./run.sh).
set -euo pipefail
root=$(realpath "$(dirname "$0")/..")
source "$root/tools/desktop.sh"
game=$(realpath "${1:-$root/build/release/marram-quay}")
cd "$root"

# measure WHAT: over ten seconds from now, once a change has settled.
measure() {
    sleep 2
    local from to
    from=$(ticks)
    sleep 10
    to=$(ticks)
    awk -v what="$1" -v ticks=$((to - from)) -v rate="$(getconf CLK_TCK)" \
        'BEGIN {printf "%-24s %5.2f cores\n", what, ticks / rate / 10}'
}
ticks() { awk '{print $14 + $15}' "/proc/$playing/stat"; }

open_desktop 1280 800
options=(--no-splash --content tests/content/short-story --content tests/content/taught)
start "$game" "${options[@]}" --debug --scene 1_cafe
sleep 10
xdotool windowactivate "$window"
measure 'in play'
xdotool key Escape
measure 'paused'
cover "$game" "${options[@]}"
measure 'paused, behind another'
xdotool key --window "$(xdotool getactivewindow)" Return
xdotool windowminimize "$window"
measure 'minimised'
stop

start "$game" "${options[@]}"
sleep 8
measure 'the main menu'
cover "$game" "${options[@]}"
measure 'the menu, behind another'
stop
