#!/usr/bin/python3
"""Puts together Art/Upgrades/*_<level>: an icon for what the player has of each upgrade, 0 being what everybody has.

An icon is 256 x 256, y runs downwards, and things stand at about 212. It is made of the pictures of the places, so that
a thing looks there as it does in the shop, and of a few more in upgrades/. Run this after a change to any of them.
"""

import re
from pathlib import Path

HERE = Path(__file__).resolve().parent
ART = HERE.parents[1] / "content" / "resources" / "Art"

CAFE, INN, FAIR = "Cafe/Stations/", "Inn/Stations/", "Fair/Stations/"


def station(path, scale, *more, x=128, y=214):
    """The place's own picture of each level, with what `more(level)` adds in front of it."""
    return [[(f"{path}_{level}" if level else path, x, y, scale)] + [layer for extra in more for layer in extra(level)]
            for level in range(4)]


def growing(*layers):
    """One more for each level."""
    return lambda level: layers[:level]


def inside(path, numbers, scale, x=128, y=214):
    """What a stock holds at each level."""
    return lambda level: [(f"{path}_{numbers[level]}", x, y, scale)]


def load(ware, count, y, scale=.92):
    """The first three, four or five things side by side; the outer ones stand further to the front."""
    middle = (count - 1) / 2
    return [(f"Items/{ware[place]}", 128 + 192 / (count + 1) * (place - middle), y + 9 * abs(place - middle), scale)
            for place in sorted(range(count), key=lambda place: abs(place - middle))]


ON_A_CAFE_TRAY = ["tea", "bun", "coffee", "cake", "cocoa"]
ON_AN_INN_TRAY = ["chowder", "towel", "room_key", "breakfast", "lamp_oil"]
IN_A_BASKET = ["lemonade", "waffle", "strawberries", "garland", "paper_lantern"]

ICONS = {
    "cafe_oven": station(CAFE + "oven", 1.2, lambda level: [(CAFE + "oven_fire", 128, 190, .5 + .25 * level)],
                         growing(("Items/cake", 204, 196, .72), ("Items/kipper", 54, 204, .72),
                                 ("Items/cake", 166, 212, .72))),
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
    "inn_stove": station(INN + "stove", 1.12, growing(("warmth", 128, 64, .8), ("warmth", 88, 72, .7),
                                                        ("warmth", 168, 72, .7)), y=218),
    "inn_towel_press": station(INN + "towel_press", 1.16, inside(INN + "towels", [4, 5, 6, 7], 1.16)),
    "inn_tray": [[("tin", 128, 194, 1.15), *load(ON_AN_INN_TRAY, 3, 138, 1)],
                 [("brass", 128, 198, 1.05), *load(ON_AN_INN_TRAY, 4, 134)],
                 [("brass", 128, 202, 1.18), *load(ON_AN_INN_TRAY, 5, 128)]],
    "inn_tip_jar": [[("headboard", 128, 160, 1), ("pillow", 128, 206, 1)] +
                    ([(f"Inn/Rooms/toffees_{level}", 128, 172, 2.9)] if level else []) for level in range(4)],
    "inn_fireplace": station(INN + "fireplace", .84, lambda level: [(INN + "fire", 128, 205, .5 + .12 * level)],
                             growing(("Inn/Props/logs", 50, 216, .8), ("Items/towel", 208, 196, .7),
                                     ("Items/tea", 60, 176, .7)), y=218),
    "inn_attic_room": [[("Inn/Rooms/leaf_4", 75, 218, .74), ("Inn/Rooms/leaf_4", 181, 218, (-.74, .74)),
                        ("Inn/Rooms/frame_4", 128, 218, .74)],
                       [("Inn/Rooms/room_4", 128, 218, .74), ("Inn/Rooms/frame_4", 128, 218, .74)]],
    "fair_waffle_iron": station(FAIR + "waffle_iron", 1.25,
                                growing(*(("Items/waffle", 204, y, .72) for y in (196, 174, 152)))),
    "fair_berry_crate": station(FAIR + "berry_crate", 1.4, inside(FAIR + "berries", [4, 5, 6, 7], 1.4)),
    "fair_tray": [[("board", 128, 188, .95), *load(IN_A_BASKET, 3, 132, 1)],
                  [("basket", 128, 216, .95), *load(IN_A_BASKET, 4, 136, .84), ("basket_front", 128, 216, .95),
                   ("coral_cloth", 128, 216, .95)],
                  [("basket", 128, 220, 1.12), *load(IN_A_BASKET, 5, 124, .86), ("basket_front", 128, 220, 1.12),
                   ("teal_cloth", 128, 220, 1.12)]],
    "fair_lemonade": station(FAIR + "lemonade", 1.25,
                             growing(("syrup", 40, 216, 1), ("syrup", 72, 222, 1), ("syrup", 214, 220, 1))),
    "fair_band": [[("stage", 128, 206, 1), ("music_stand", 128, 186, 1)]] +
                 [[("stage", 128, 206, 1), (f"Fair/Furniture/band_{level}", 128, 184, 1),
                   *growing(("note", 62, 66, 1), ("note", 176, 52, 1.1), ("note", 118, 40, .9))(level)]
                  for level in range(1, 4)],
    "fair_shady_bench": [[("blanket", 128, 210, 1)],
                         [("blanket", 128, 218, 1.08), ("Fair/Furniture/parasol", 156, 196, .76),
                          ("Fair/Furniture/seat", 46, 212, 1), ("Fair/Furniture/seat", 210, 212, 1),
                          ("Fair/Furniture/picnic_table", 128, 214, 1.1)]],
}


def drawing_of(name):
    own = HERE / "upgrades" / f"{name}.svg"
    text = (own if own.exists() else ART / f"{name}.svg").read_text()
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
    main()
