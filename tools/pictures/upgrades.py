#!/usr/bin/python3
"""Puts together Art/Upgrades/*_<level>: an icon for what the player has of each upgrade, 0 being what everybody has.

An icon is 256 x 256, y runs downwards, and things stand at about 212. It is made of pictures of the places, which have
to look there as they do in the shop, and of the few PIECES below. Run this after a change to any of them.
"""

import re
import sys
from pathlib import Path

ART = Path(__file__).resolve().parents[2] / "content" / "resources" / "Art"

# Around an origin of their own, as the pictures are around their pivots.
PIECES = {
    "board": """<path fill="#7A5236" d="M-92 -6H92L100 18Q0 30 -100 18Z"/>
<path fill="#B98554" stroke="#63402A" stroke-width="3" d="M-84 -38H84L100 12Q0 24 -100 12Z"/>
<path fill="none" stroke="#8E6240" stroke-width="2" d="M-80 -22Q0 -14 82 -22M-90 -4Q0 6 90 -4"/>
<path fill="none" stroke="#E2B98A" stroke-width="3" d="M-80 -33H-34"/>""",
    "rope_grips": """<path fill="none" stroke="#7C6238" stroke-width="10" d="M-92 -18Q-124 -20 -100 10M92 -18Q124 -20 100 10"/>
<path fill="none" stroke="#E9CE93" stroke-width="5" d="M-92 -18Q-124 -20 -100 10M92 -18Q124 -20 100 10"/>""",
    "brass": """<ellipse cx="0" cy="-4" rx="102" ry="32" fill="#A8731F" stroke="#7A4F16" stroke-width="3"/>
<ellipse cx="0" cy="-12" rx="102" ry="31" fill="#F4C453" stroke="#7A4F16" stroke-width="3"/>
<ellipse cx="0" cy="-13" rx="86" ry="23" fill="#DFA63A"/>
<path fill="none" stroke="#FFF0B8" stroke-width="4" d="M-88 -22Q-70 -34 -40 -38"/>""",
    "tin": """<ellipse cx="0" cy="-4" rx="84" ry="27" fill="#76899A" stroke="#43566A" stroke-width="3"/>
<ellipse cx="0" cy="-11" rx="84" ry="26" fill="#C5D3D9" stroke="#43566A" stroke-width="3"/>
<ellipse cx="0" cy="-12" rx="70" ry="19" fill="#A5B8C2"/>""",
    "pillow": """<path fill="#3A2A3E" opacity=".18" d="M-100 4Q0 20 100 4Q0 -8 -100 4Z"/>
<path fill="#F2E4CE" stroke="#8F6B4A" stroke-width="3" d="M-98 -2C-112 -20 -104 -56 -92 -66C-60 -78 60 -78 92 -66C104 -56 112 -20 98 -2C60 10 -60 10 -98 -2Z"/>
<path fill="#FFF8EC" d="M-94 -14C-104 -28 -98 -54 -88 -62C-58 -74 58 -74 84 -63C92 -52 90 -30 80 -18C40 -6 -54 -4 -94 -14Z"/>
<path fill="none" stroke="#D9BF9C" stroke-width="3" d="M-84 -8Q-72 -16 -70 -28M84 -8Q74 -16 72 -26M-82 -58Q-74 -52 -70 -44"/>""",
    "headboard": """<path fill="#A9713F" stroke="#56341C" stroke-width="3" d="M-96 40V-52Q-96 -66 -82 -66Q-40 -104 0 -104Q40 -104 82 -66Q96 -66 96 -52V40Z"/>
<path fill="#8C5A30" d="M-78 40V-42Q-38 -84 0 -84Q38 -84 78 -42V40Z"/>
<path fill="none" stroke="#D9A46A" stroke-width="4" d="M-84 -54Q-48 -88 -12 -94"/>
<path fill="#F6B845" d="M0 -76L7 -62L22 -60L11 -49L14 -34L0 -41L-14 -34L-11 -49L-22 -60L-7 -62Z"/>""",
    "stage": """<path fill="#3A2A3E" opacity=".18" d="M-112 4Q0 22 112 4Q0 -8 -112 4Z"/>
<path fill="#D9A46A" stroke="#6E4526" stroke-width="3" d="M-92 -40H92L110 -14H-110Z"/>
<path fill="none" stroke="#B58352" stroke-width="2" d="M-54 -38L-64 -16M-18 -38L-21 -16M18 -38L21 -16M54 -38L64 -16"/>
<path fill="#E8684A" stroke="#6E4526" stroke-width="3" d="M-110 -14H110V8H-110Z"/>
<path fill="#FFF8EC" d="M-66 -12.500H-22V6.500H-66ZM22 -12.500H66V6.500H22Z"/>""",
    "music_stand": """<path fill="none" stroke="#1D2B3D" stroke-width="9" d="M0 -66V0M0 -8L-22 4M0 -8L22 4"/>
<path fill="none" stroke="#66788C" stroke-width="4" d="M0 -66V0M0 -8L-22 4M0 -8L22 4"/>
<path fill="#FFF8EC" stroke="#8F6B4A" stroke-width="3" d="M-36 -116L34 -122L40 -70L-32 -64Z"/>
<path fill="none" stroke="#B89B7C" stroke-width="2" d="M-28 -104L28 -109M-27 -94L30 -99M-25 -84L31 -89"/>""",
    "note": """<path fill="none" stroke="#17344A" stroke-width="5" d="M7 -4V-40L27 -46V-10"/>
<path fill="none" stroke="#17344A" stroke-width="8" d="M7 -38L27 -44"/>
<path fill="#17344A" d="M-4 -4A7 5.500 0 0 1 9 -4A7 5.500 0 0 1 -4 -4ZM16 -10A7 5.500 0 0 1 29 -10A7 5.500 0 0 1 16 -10Z"/>""",
    "window": """<path fill="#A9D6D0" stroke="#10434D" stroke-width="3" d="M-94 -150H94V0H-94Z"/>
<path fill="#5E9AA8" d="M-92 -52H92V-2H-92Z"/>
<path fill="none" stroke="#CFE8E4" stroke-width="3" d="M-76 -34H-44M-10 -22H30M50 -38H74"/>
<circle cx="-48" cy="-112" r="15" fill="#FFF0B8"/>
<path fill="#FFF8EC" d="M30 -56L50 -104L66 -56Z"/><path fill="#8E6240" d="M26 -54H72L62 -42H36Z"/>
<path fill="none" stroke="#10434D" stroke-width="13" d="M-94 -150H94V0H-94ZM0 -150V0M-94 -76H94"/>
<path fill="none" stroke="#3C9DA2" stroke-width="8" d="M-94 -150H94V0H-94ZM0 -150V0M-94 -76H94"/>""",
    "warmth": """<path fill="none" stroke="#FFF8EC" stroke-width="13" d="M0 0C-16 -12 14 -22 0 -36C-10 -46 4 -52 4 -58"/>
<path fill="none" stroke="#E8684A" stroke-width="6" d="M0 0C-16 -12 14 -22 0 -36C-10 -46 4 -52 4 -58"/>""",
    "blanket": """<path fill="#F2C65E" stroke="#96601A" stroke-width="3" d="M-74 -52H74L108 6H-108Z"/>
<path fill="none" stroke="#FFF1C4" stroke-width="8" d="M-46 -50L-66 4M-15 -50L-22 4M15 -50L22 4M46 -50L66 4M-81 -38H81M-92 -20H92M-101 -4H101"/>""",
    "basket": """<path fill="none" stroke="#7A4A28" stroke-width="15" d="M-76 -44C-84 -176 84 -176 76 -44"/>
<path fill="none" stroke="#E9B273" stroke-width="9" d="M-76 -44C-84 -176 84 -176 76 -44"/>
<path fill="none" stroke="#B97C42" stroke-width="9" stroke-dasharray="5 16" d="M-76 -44C-84 -176 84 -176 76 -44"/>""",
    "basket_front": """<path fill="#3A2A3E" opacity=".18" d="M-84 2Q0 18 92 2Q0 -8 -84 2Z"/>
<path fill="#E9B273" stroke="#7A4A28" stroke-width="3" d="M-96 -52H96L76 2H-76Z"/>
<path fill="#CF9352" d="M62 -50H94L74.500 0.500H50Z"/>
<path fill="none" stroke="#A5683A" stroke-width="3" stroke-dasharray="14 9" d="M-88 -36H88M-77 -14H77"/>
<path fill="none" stroke="#A5683A" stroke-width="3" stroke-dasharray="14 9" stroke-dashoffset="11" d="M-82 -25H82M-72 -4H72"/>
<path fill="none" stroke="#7A4A28" stroke-width="15" d="M-96 -52H96"/>
<path fill="none" stroke="#E9B273" stroke-width="9" d="M-96 -52H96"/>""",
    "coral_cloth": """<path fill="#F07F61" stroke="#8E3423" stroke-width="3" d="M-44 -58H44L0 -16Z"/>
<path fill="none" stroke="#FFF8EC" stroke-width="4" d="M-29 -52L0 -25L29 -52"/>""",
    "teal_cloth": """<path fill="#3C9DA2" stroke="#12505A" stroke-width="3" d="M-44 -58H44L0 -16Z"/>
<path fill="none" stroke="#FFF8EC" stroke-width="4" d="M-29 -52L0 -25L29 -52"/>""",
    "syrup": """<path fill="#3A2A3E" opacity=".18" d="M-22 2Q0 10 22 2Q0 -5 -22 2Z"/>
<path fill="#E0504A" stroke="#7A2230" stroke-width="3" d="M-18 0V-38Q-18 -48 -8 -54V-72H8V-54Q18 -48 18 -38V0Z"/>
<path fill="#A9713F" stroke="#56341C" stroke-width="3" d="M-9 -84H9V-71H-9Z"/>
<path fill="#FFF8EC" d="M-16 -32H16V-10H-16Z"/>
<path fill="none" stroke="#E0504A" stroke-width="8" d="M0 -21h.1"/>
<path fill="none" stroke="#F9A8A0" stroke-width="4" d="M-11 -40Q-10 -45 -5 -48"/>""",
}

CAFE, INN, FAIR = "Cafe/Stations/", "Inn/Stations/", "Fair/Stations/"


def of_level(path, level):
    return f"{path}_{level}" if level else path


def station(path, scale, *more, x=128, y=214):
    """The place's own picture of each level, with what `more(level)` adds in front of it."""
    return [[(of_level(path, level), x, y, scale)] + [layer for extra in more for layer in extra(level)]
            for level in range(4)]


def growing(*layers):
    """One more for each level."""
    return lambda level: layers[:level]


def inside(path, numbers, scale, x=128, y=214):
    """What a stock holds at each level."""
    return lambda level: [(f"{path}_{numbers[level]}", x, y, scale)]


def load(ware, count, middle=128, scale=.92):
    """Three things, four or five, side by side; the middle ones stand behind."""
    step = 192 / (count + 1)
    order = sorted(range(count), key=lambda index: abs(index - (count - 1) / 2))
    return [(f"Items/{ware[index]}", 128 + step * (index - (count - 1) / 2), middle + 9 * abs(index - (count - 1) / 2) , scale)
            for index in order]


ON_A_CAFE_TRAY = ["tea", "bun", "coffee", "cake", "cocoa"]
ON_AN_INN_TRAY = ["chowder", "towel", "room_key", "breakfast", "lamp_oil"]
IN_A_BASKET = ["lemonade", "waffle", "strawberries", "garland", "paper_lantern"]

ICONS = {
    "cafe_oven": station(CAFE + "oven", 1.2, lambda level: [(CAFE + "oven_fire", 128, 190, .5 + .25 * level)],
                         growing(("Items/cake", 204, 196, .72), ("Items/kipper", 54, 204, .72), ("Items/cake", 166, 212, .72))),
    "cafe_bun_shelf": station(CAFE + "bun_shelf", 1.26, inside(CAFE + "buns", [6, 7, 8, 9], 1.26)),
    "cafe_tray": [[("board", 128, 188, .95), *load(ON_A_CAFE_TRAY, 3, 132, 1)],
                  [("board", 128, 190, 1.08), *load(ON_A_CAFE_TRAY, 4, 132)],
                  [("rope_grips", 128, 192, 1.15), ("board", 128, 192, 1.15), *load(ON_A_CAFE_TRAY, 5, 124)]],
    "cafe_tea": station(CAFE + "kettle", 1.35, growing(("Items/coffee", 196, 190, .72), ("Items/cocoa", 52, 196, .72),
                                                       ("Items/bun", 128, 206, .6)), y=210),
    "cafe_cushions": station("Cafe/Furniture/chair", 1.75, growing(("Cafe/Props/wool_sun", 44, 212, 1.3),
                                                                   ("Cafe/Props/wool_coral", 210, 208, 1.3),
                                                                   ("Cafe/Props/wool_plum", 180, 224, 1.3)), x=122),
    "cafe_window_table": [[("window", 128, 182, .92)],
                          [("window", 128, 182, .92), ("Cafe/Furniture/chair_1", 52, 212, 1.1),
                           ("Cafe/Furniture/chair_1", 204, 212, (-1.1, 1.1)), ("Cafe/Furniture/table", 128, 222, 1),
                           ("Cafe/Props/vase", 128, 140, 1)]],
    "inn_stove": station(INN + "stove", 1.12, growing(("warmth", 128, 64, .8), ("warmth", 88, 72, .7), ("warmth", 168, 72, .7)), y=218),
    "inn_towel_press": station(INN + "towel_press", 1.16, inside(INN + "towels", [4, 5, 6, 7], 1.16)),
    "inn_tray": [[("tin", 128, 194, 1.15), *load(ON_AN_INN_TRAY, 3, 138, 1)],
                 [("brass", 128, 198, 1.05), *load(ON_AN_INN_TRAY, 4, 134)],
                 [("brass", 128, 202, 1.18), *load(ON_AN_INN_TRAY, 5, 128)]],
    "inn_tip_jar": [[("headboard", 128, 160, 1), ("pillow", 128, 206, 1)] +
                    ([(f"Inn/Rooms/toffees_{level}", 128, 172, 2.9)] if level else []) for level in range(4)],
    "inn_fireplace": station(INN + "fireplace", .84, lambda level: [(INN + "fire", 128, 205, .5 + .12 * level)],
                             growing(("Inn/Props/logs", 50, 216, .8), ("Items/towel", 208, 196, .7), ("Items/tea", 60, 176, .7)), y=218),
    "inn_attic_room": [[("Inn/Rooms/leaf_4", 75, 218, .74), ("Inn/Rooms/leaf_4", 181, 218, (-.74, .74)), ("Inn/Rooms/frame_4", 128, 218, .74)],
                       [("Inn/Rooms/room_4", 128, 218, .74), ("Inn/Rooms/frame_4", 128, 218, .74)]],
    "fair_waffle_iron": station(FAIR + "waffle_iron", 1.25, growing(("Items/waffle", 204, 196, .72), ("Items/waffle", 204, 174, .72),
                                                                    ("Items/waffle", 204, 152, .72))),
    "fair_berry_crate": station(FAIR + "berry_crate", 1.4, inside(FAIR + "berries", [4, 5, 6, 7], 1.4)),
    "fair_tray": [[("board", 128, 188, .95), *load(IN_A_BASKET, 3, 132, 1)],
                  [("basket", 128, 216, .95), *load(IN_A_BASKET, 4, 136, .84), ("basket_front", 128, 216, .95), ("coral_cloth", 128, 216, .95)],
                  [("basket", 128, 220, 1.12), *load(IN_A_BASKET, 5, 124, .86), ("basket_front", 128, 220, 1.12), ("teal_cloth", 128, 220, 1.12)]],
    "fair_lemonade": station(FAIR + "lemonade", 1.25, growing(("syrup", 40, 216, 1), ("syrup", 72, 222, 1), ("syrup", 214, 220, 1))),
    "fair_band": [[("stage", 128, 206, 1), ("music_stand", 128, 186, 1)]] +
                 [[("stage", 128, 206, 1), (f"Fair/Furniture/band_{level}", 128, 184, 1),
                   *[("note", 62, 66, 1), ("note", 176, 52, 1.1), ("note", 118, 40, .9)][:level]] for level in range(1, 4)],
    "fair_shady_bench": [[("blanket", 128, 210, 1)],
                         [("blanket", 128, 218, 1.08), ("Fair/Furniture/parasol", 156, 196, .76), ("Fair/Furniture/seat", 46, 212, 1),
                          ("Fair/Furniture/seat", 210, 212, 1), ("Fair/Furniture/picnic_table", 128, 214, 1.1)]],
}


def drawing_of(name):
    if name in PIECES:
        return f'<g stroke-linejoin="round" stroke-linecap="round">\n{PIECES[name]}\n</g>'
    text = (ART / f"{name}.svg").read_text()
    return re.sub(r"<!--.*?-->\n?", "", text[text.index(">") + 1:text.rindex("</svg>")]).strip()


def icon(layers):
    lines = ['<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 256 256">']
    for index, (name, x, y, scale) in enumerate(layers):
        across, up = scale if isinstance(scale, tuple) else (scale, scale)
        drawing = re.sub(r'(id="|url\(#)', rf"\g<1>l{index}_", drawing_of(name))
        lines += [f'<g transform="translate({x:g} {y:g}) scale({across:g} {up:g})">', drawing, "</g>"]
    return "\n".join([*lines, "</svg>", ""])


def main():
    for name, levels in ICONS.items():
        for level, layers in enumerate(levels):
            (ART / "Upgrades" / f"{name}_{level}.svg").write_text(icon(layers))


if __name__ == "__main__":
    sys.exit(main())
