#!/usr/bin/env bash
# What a player does with the game's window: lays it beside another, drags its corner, fills the screen, comes back
# another day. Plays GAME in a small virtual display, and is passed over where there is none to be had.
set -euo pipefail
root=$(realpath "$(dirname "$0")/..")
source "$root/tools/desktop.sh"
if ! has_desktop; then
    echo "Passed over: this needs the Debian packages xvfb, openbox, xdotool and wmctrl."
    exit 77
fi
game=$(realpath "$1")
open_desktop 1024 600
export SDL_AUDIODRIVER=dummy
play() {
    start "$game" --no-splash --milestones --content "$root/tests/content/short-story"
    timeout 300 bash -c 'until grep -q uncovered "$0"; do sleep 0.2; done' "$scratch/log"
}

# expect WHAT CONDITION: that the picture's place comes to fulfil it, in terms of x, y, width and height. xdotool adds
# the borders twice, so x is up to 2 and y up to 40 for a window in the corner.
expect() {
    local x y width height X Y WIDTH HEIGHT
    for _ in $(seq 100); do
        eval "$(xdotool getwindowgeometry --shell "$window")"
        x=$X y=$Y width=$WIDTH height=$HEIGHT
        (($2)) && return
        sleep 0.2
    done
    echo "$1: a window of $width x $height at $x, $y"
    exit 1
}

play
expect 'the title bar has room too' 'y - 20 + height <= 600 && width > 900'

xdotool windowsize "$window" 520 560 windowmove "$window" 0 0
expect 'on the left half it stays there, and gets a shape that can be shown' 'x < 10 && y < 50 && width == 520 && height == 390'

# As Openbox has it: Alt and the right button, which needs a moment to take hold, and on a busy machine some more.
xdotool mousemove 480 350 sleep 0.3 keydown alt mousedown 3
for y in $(seq 400 10 470); do xdotool sleep 0.3 mousemove 500 "$y"; done
sleep 2
expect 'a hand that drags its corner has its way' 'x < 10 && y < 50 && height > 500'
xdotool mouseup 3 keyup alt
expect 'and lets go' 'x < 10 && y < 50 && height < 420'

xdotool key F11
expect 'F11 fills the screen' 'x == 0 && y == 0 && width == 1024 && height == 600'
stop
play
expect 'it does so at the next start' 'x == 0 && y == 0 && width == 1024 && height == 600'
kill -STOP "$manager"
{ sleep 1; kill -CONT "$manager"; } &
xdotool key alt+Return
expect 'Alt+Return ends that, however late the desktop answers' 'x > 50 && y > 20 && width == 819 && height == 480'

# The desktop refuses the shape that the game asks for, so the picture lies between bars, and a click where it shows.
xdotool windowsize "$window" 520 390 windowmove "$window" 0 0
expect 'beside another window' 'x < 10 && y < 50 && width == 520 && height == 390'
wmctrl -i -r "$window" -b add,maximized_vert
sleep 2
expect 'as high as the screen' 'width == 520 && height > 550'
xdotool key Escape
for _ in $(seq 100); do
    kill -0 "$playing" 2>/dev/null || break
    xdotool mousemove 330 341 click 1  # "Yes" to leaving the game
    sleep 0.2
done
kill -0 "$playing" 2>/dev/null && { echo 'A click does not reach the button that shows there'; exit 1; }
wait "$playing"

# As at a log-out.
play
kill "$screen"
wait "$playing" || true
tail -n 1 "$scratch/log" | grep -q 'is gone'
