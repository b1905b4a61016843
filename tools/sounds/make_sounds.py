#!/usr/bin/python3
"""Synthesises the game's sounds and music into content/resources as Ogg Vorbis clips.

Needs the Debian packages python3-numpy and vorbis-tools. The same sources give the same files.

    tools/sounds/make_sounds.py                  every clip
    tools/sounds/make_sounds.py Sounds/bell      only those named
"""

import subprocess
import sys
from pathlib import Path

import numpy as np

import effects
import fair_theme
import inn_theme
import lighthouse_theme
import play_effects
from cafe_theme import cafe_rush, cafe_theme
from map_theme import map_theme
from mixing import RATE, loudness
from parlour_theme import parlour_theme
from quay_theme import quay_theme

RESOURCES = Path(__file__).resolve().parents[2] / "content" / "resources"

# All are equally loud, and leave room for the effects above them.
MUSIC = (quay_theme, map_theme, parlour_theme, cafe_theme, cafe_rush, inn_theme.inn_theme, inn_theme.inn_rush,
         fair_theme.fair_theme, fair_theme.fair_rush, fair_theme.fair_air, lighthouse_theme.lighthouse_theme)
MUSIC_LOUDNESS = -22  # LUFS

# What makes each clip, and its peak in dB below full scale (none for music): the balance between the effects.
CLIPS = {
    **{f"Music/{make.__name__}": (make, None) for make in MUSIC},
    **inn_theme.CLIPS,
    **lighthouse_theme.CLIPS,
    "Sounds/quay_ambience": (effects.quay_ambience, -14),
    "Sounds/button_click": (effects.button_click, -6),
    "Sounds/button_hover": (effects.button_hover, -19),
    "Sounds/popup_show": (effects.popup_show, -8),
    "Sounds/popup_hide": (effects.popup_hide, -10),
    "Sounds/toggle": (effects.toggle, -9),
    "Sounds/refuse": (effects.refuse, -6),
    "Sounds/bell": (effects.bell, -10),
    **fair_theme.CLIPS,
    **{f"Sounds/{name}": clip for name, clip in play_effects.CLIPS.items()},
}


def write_clip(path, sound, peak):
    channels = np.atleast_2d(sound)
    gain = MUSIC_LOUDNESS - loudness(channels) if peak is None else peak - 20 * np.log10(np.abs(channels).max())
    samples = np.round(channels.T * 10 ** (gain / 20) * 32767).astype("<i2")
    path.parent.mkdir(parents=True, exist_ok=True)
    quality = 2 if peak is None else 5  # music is long, and soft beside the rest
    # Left to itself the encoder picks a random serial number, and the file would change with every run.
    subprocess.run(["oggenc", "--quiet", f"--quality={quality}", "--serial=1", "--raw", f"--raw-rate={RATE}",
                    f"--raw-chan={len(channels)}", f"--output={path}", "-"], input=samples.tobytes(), check=True)


def main(names):
    for name in names:
        if name not in CLIPS:
            sys.exit(f"There is no clip {name}. The clips are: {', '.join(CLIPS)}")
    for name in names:
        make, peak = CLIPS[name]
        write_clip(RESOURCES / f"{name}.ogg", make(), peak)
        print(name)


if __name__ == "__main__":
    main(sys.argv[1:] or list(CLIPS))
