#!/usr/bin/env bash
# Takes the read-me's pictures anew, into docs/pictures: tools/pictures/readme.sh GAME. Needs ImageMagick.
set -euo pipefail
game=$(realpath "${1:?usage: tools/pictures/readme.sh GAME}")
cd "$(dirname "$0")/../.."
shots=$(mktemp -d)
trap 'rm -rf "$shots"' EXIT

# visit PLACE LEVEL PICTURE SECONDS: plays a level by itself for a while.
visit() {
    cat <<END
tap Marker$1
wait 1.5
tap Buttons/$2
until Answers/Play
wait 0.5
tap Answers/Play
until Scene/Skip
gone Curtain
wait 1
tap Scene/Skip
until Pause
wait 2
key A
wait $4
shot $3.png
key A
tap Pause
wait 1
tap Map
wait 1
tap Answers/Yes
until MapMenu
gone Curtain
wait 8
END
}

{
    cat <<END
until Scene/Skip
gone Curtain
wait 1
tap Scene/Skip
until Accept
wait 1
tap Accept
gone NewProfilePopup
wait 5
shot menu.png
key D
tap TargetLevel
type 3_5
tap CompleteLevels
wait 1
key D
wait 0.5
tap Play
until MapMenu
gone Curtain
wait 10
shot map.png
END
    visit 1 1_6 cafe 52
    visit 2 2_6 inn 60
    visit 3 3_5 fair 34
    cat <<END
tap Keepsakes
until CollectiblesMenu
gone Curtain
wait 3
shot parlour.png
END
} | "$game" --no-splash --debug --edition premium --content tests/content/taught --drive - --shots "$shots" >"$shots/log" 2>&1 ||
    { tail -n 5 "$shots/log"; exit 1; }

mkdir -p docs/pictures
for shot in "$shots"/*.png; do
    convert "$shot" -resize 960x540 -quality 86 "docs/pictures/$(basename "$shot" .png).jpg"
done
ls -l docs/pictures
