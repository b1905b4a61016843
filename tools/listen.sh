#!/usr/bin/env bash
# Plays the inn in a virtual display, and tells how loud the game is: in play, behind another window, minimised, back
# again, and with both volumes at 0. Silence is -70 LUFS.
#
#   tools/listen.sh [GAME]
#
# Needs the packages of tools/desktop.sh, and ffmpeg.
set -euo pipefail
root=$(realpath "$(dirname "$0")/..")
source "$root/tools/desktop.sh"
game=$(realpath "${1:-$root/build/test/marram-quay}")
cd "$root"

open_desktop 1280 800
sound=$scratch/sound.raw
options=(--no-splash --content tests/content/short-story --content tests/content/taught)

play_inn() {
    SDL_AUDIODRIVER=disk SDL_DISKAUDIOFILE=$sound start "$game" "${options[@]}" --debug --scene 2_inn
    sleep 25
    xdotool windowactivate "$window"
}

# hear WHAT: the loudness of ten seconds from now, once a change has faded.
hear() {
    sleep 2
    local from
    from=$(($(stat -c %s "$sound") / 4 * 4 + 1))
    sleep 10
    tail -c "+$from" "$sound" | ffmpeg -hide_banner -nostats -f s16le -ar 44100 -ac 2 -i - -af ebur128 -f null - 2>&1 |
        awk -v what="$1" '/^ *I:/ {loudness = $2} END {printf "%-24s %6.1f LUFS\n", what, loudness}'
}

play_inn
hear 'in play'
cover "$game" "${options[@]}"
hear 'behind another window'
xdotool key --window "$(xdotool getactivewindow)" Return
xdotool windowminimize "$window"
hear 'minimised'
xdotool windowactivate "$window"
hear 'back again'
stop

"$game" "${options[@]}" --data "$scratch/data" --drive - --shots "$scratch" >/dev/null 2>&1 <<'END'
until Beckoning/Play
wait 1
tap 640 478
gone NewProfilePopup
tap Corner/Settings
wait 0.5
tap Options
wait 0.5
drag MusicVolume/Slider 520 322 0.3
drag SoundVolume/Slider 520 382 0.3
wait 0.5
tap Done
wait 0.5
END
play_inn
hear 'with both volumes at 0'
stop
