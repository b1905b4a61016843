#!/usr/bin/python3
"""Writes the guests' wardrobes, Rigs/Wardrobes/: further clothes and faces for the drawings of Art/People.

A look names the new colour of each cloth; its shade, folds, light and outline keep their distance from it.
"""

import json
import re
from pathlib import Path

CONTENT = Path(__file__).resolve().parents[2] / "content/resources"

# Whose face a look borrows, with everything in it.
FACE = ["skin", "skin2", "skinD", "skinL", "nose", "noseL", "blush", "lip", "lipS", "ink", "inkS"]

LOOKS = {
    "Fisher": {
        "mustard": {"face": "captain", "hat": "#E9B23C", "top": "#3E6E9E", "leg": "#C48F2E", "hair": "#EFEBE0"},
        "harbour": {"face": "painter", "hat": "#4F86B8", "top": "#D9544C", "leg": "#41698F", "hair": "#4A342C"},
    },
    "Painter": {
        "forest": {"face": "postie", "hat": "#4E9A6B", "shoe": "#4E9A6B", "top": "#F4C9A8", "hair": "#C9763B"},
        "plum": {"face": "captain", "hat": "#7D5AB5", "shoe": "#7D5AB5", "top": "#F2DE8E", "hair": "#33262B"},
    },
    "Postie": {
        "navy": {"face": "student", "top": "#3D6CA8", "leg": "#5C4A63", "hair": "#3B2A2C"},
        "green": {"face": "painter", "top": "#3F9469", "leg": "#6A5440", "hair": "#B5522E"},
    },
    "Tourist": {
        "sunset": {"face": "student", "top": "#F08A4B", "band": "#3CA7A0", "leg": "#7FA3B8", "hair": "#33262B"},
        "meadow": {"face": "painter", "top": "#8CC25A", "band": "#F2A93B", "leg": "#B98A78", "hair": "#5A3A34"},
    },
    "Student": {
        "amber": {"face": "postie", "top": "#E59A3C", "scarf": "#3F7FA6", "leg": "#6B7F5A", "hair": "#B8672F"},
        "mint": {"face": "painter", "top": "#4FB39B", "scarf": "#E3B23F", "leg": "#7A5F8C", "hair": "#6B4A3A"},
    },
    # Goals name him, so he keeps his white jacket.
    "Captain": {
        "ferry": {"face": "fisher", "hair": "#C98A4A"},
        "river": {"face": "painter", "hair": "#57403A"},
    },
    "Baker": {
        "mint": {"face": "student", "top": "#7CC7B0", "shoe": "#8A6A4F", "hair": "#33262B"},
        "lemon": {"face": "painter", "top": "#F2CF6B", "shoe": "#B4604F", "hair": "#5A3A34"},
    },
    "Child": {
        "red": {"face": "postie", "cap": "#F2B33D", "top": "#E0655A", "hose": "#5FA7B8", "shoe": "#4E7FB5", "hair": "#E0B25C"},
        "blue": {"face": "captain", "cap": "#E2637F", "top": "#5C9BD6", "hose": "#F4EBD8", "shoe": "#F2A93B", "hair": "#33262B"},
    },
}


def styles(person):
    """The colour of each style class in somebody's drawings, by "fill" and "stroke"."""
    found = {"fill": {}, "stroke": {}}
    for drawing in sorted((CONTENT / "Art/People").glob(f"{person.lower()}_?.svg")):
        for name, kind, color in re.findall(r"\.(\w+)\{(fill|stroke):(#\w{6})", drawing.read_text()):
            found[kind][name] = color
    return found


def channels(color):
    return [int(color[at:at + 2], 16) for at in (1, 3, 5)]


def like(color, was, now):
    """What `color` becomes when the cloth that it shades goes from `was` to `now`."""
    factor = [(part + 8) / (old + 8) for part, old in zip(channels(color), channels(was))]
    lightness = sum(factor) / 3
    parts = [new * (lightness * .7 + own * .3) for new, own in zip(channels(now), factor)]
    return "#" + "".join(f"{round(min(max(part, 0), 255)):02X}" for part in parts)


def skin(person, look):
    own, face = styles(person), styles(look["face"])
    new = {kind: {name: face[kind][name] for name in FACE if name in own[kind] and name in face[kind]} for kind in own}
    for cloth, color in look.items():
        if cloth == "face":
            continue
        was = own["fill"][cloth]
        for kind, classes in own.items():
            for name, old in classes.items():
                if re.fullmatch(f"{cloth}[2DHLS]?", name):
                    new[kind][name] = color if name == cloth else like(old, was, color)
        if cloth == "hair" and "browS" in own["stroke"]:
            new["stroke"]["browS"] = like(own["stroke"]["browS"], was, color)
    if "nose" in own["fill"] and "nose" not in new["fill"]:
        new["fill"]["nose"], new["stroke"]["noseL"] = face["fill"]["blush"], face["stroke"]["skinL"]
    return {"fills": new["fill"], "strokes": new["stroke"]}


def write(person, looks):
    rows = ",\n".join(f'    "{name}": {json.dumps(skin(person, look))}' for name, look in looks.items())
    file = CONTENT / f"Rigs/Wardrobes/{person}.rig.json"
    file.parent.mkdir(exist_ok=True)
    file.write_text('{\n  "skins": {\n' + rows + "\n  }\n}\n")


for person, looks in LOOKS.items():
    write(person, looks)
