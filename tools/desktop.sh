# Sourced by the scripts that play the game in a real window: a virtual display with a window manager, and a folder for
# what is left behind. Both go when the script ends, and a script that fails shows the game's log.

DESKTOP_TOOLS=(Xvfb openbox xdotool wmctrl)  # of the Debian packages xvfb, openbox, xdotool and wmctrl

has_desktop() {
    local tool
    for tool in "${DESKTOP_TOOLS[@]}"; do command -v "$tool" >/dev/null || return 1; done
}

# open_desktop WIDTH HEIGHT
open_desktop() {
    has_desktop || { echo 'This needs the Debian packages xvfb, openbox, xdotool and wmctrl.' >&2; exit 1; }
    scratch=$(mktemp -d)
    trap '[ $? = 0 ] || cat "$scratch/log" || true; kill $(jobs -p) 2>/dev/null || true; wait; rm -rf "$scratch"' EXIT
    mkfifo "$scratch/display"
    Xvfb -displayfd 3 -screen 0 "$1x$2x24" 3>"$scratch/display" 2>/dev/null &
    screen=$!
    DISPLAY=:$(head -n 1 "$scratch/display")
    export DISPLAY
    export SDL_VIDEODRIVER=x11  # else the game may choose the desktop around this one
    openbox >/dev/null 2>&1 &
    manager=$!
}

# start GAME [OPTION]...: until its window is there.
start() {
    "$@" --data "$scratch/data" >"$scratch/log" 2>&1 &
    playing=$!
    # A search also fails when any window goes while it looks.
    until window=$(xdotool search --onlyvisible --name 'Marram Quay' 2>/dev/null | head -n 1); do
        kill -0 "$playing"
        sleep 0.2
    done
}

# cover GAME [OPTION]...: a second copy says, in front of the window, that the game is running.
cover() {
    "$@" --data "$scratch/data" 2>/dev/null &
    timeout 30 bash -c 'while [ "$(xdotool getactivewindow)" = "$0" ]; do sleep 0.2; done' "$window" ||
        { echo 'The second copy shows no message' >&2; exit 1; }
}

stop() {
    kill "$playing"
    wait "$playing" || true
}
