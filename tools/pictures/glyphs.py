#!/usr/bin/python3
"""Draws Art/Glyphs: the buttons of a controller by their labels, and the keys that do the same.

A label is a list of strokes within 64 x 64 pixels, its middle at 32, 30.
"""

import sys
from pathlib import Path

TOOLS = Path(__file__).resolve().parents[1]
sys.path.append(str(TOOLS / "map"))
from pen import Pen, light, mix  # noqa: E402

FOLDER = TOOLS.parent / "content" / "resources" / "Art" / "Glyphs"
SIZE = 64
CREAM, DEEP_SEA, DRIFTWOOD, SAND = "#FFF8EC", "#17344A", "#9A7B5F", "#F3DFC1"
LEAF, CORAL, TEAL, SUN, PLUM, STEEL = "#5E9A4C", "#E25C42", "#23838C", "#E39A25", "#8F5578", "#4A6478"

LABELS = {
    "a": "M22.5 41L32 18L41.5 41M26 34H38",
    "b": "M25 41V19H33C41 19 41 29.5 33 29.5H25M33 29.5C42.5 29.5 42.5 41 33 41H25",
    "d": "M24 41V19H30C44 19 44 41 30 41Z",
    "e": "M40 19H26V41H40M26 30H37",
    "f": "M40 19H27V41M27 30H38",
    "j": "M39 19V33C39 43.5 26 43.5 25 35",
    "k": "M25 19V41M40 19L26 32M30.5 28L41 41",
    "l": "M27 19V41H39",
    "p": "M25.5 41V19H33C43 19 43 32 33 32H25.5",
    "q": "M32 18.5C19.5 18.5 19.5 41 32 41C44.5 41 44.5 18.5 32 18.5M36 35L43 42.5",
    "r": "M25 41V19H33C42 19 42 31 33 31H25M32 31L41 41",
    "s": "M40 22C36 17 25 17.5 25 24C25 31.5 40 28.5 40 35.5C40 42.5 28 42.5 24 37.5",
    "w": "M19 19L25.5 41L32 24L38.5 41L45 19",
    "x": "M23 19L41 41M41 19L23 41",
    "y": "M22.5 19L32 30.5L41.5 19M32 30.5V41",
    "up": "M32 41V20M23 28L32 19L41 28",
    "down": "M32 19V40M23 32L32 41L41 32",
    "left": "M43 30H22M30 21L21 30L30 39",
    "right": "M21 30H42M34 21L43 30L34 39",
    "return": "M43 20V32H22M29 25L22 32L29 39",
    "shift": "M32 18L44 30H37V41H27V30H20Z",
    "tab": "M19 30H40M33 23L40 30L33 37M46 21V39",
    "backspace": "M13 30L22 19H50V41H22ZM30 25.5L39 34.5M39 25.5L30 34.5",
    "cross": "M23 21L41 39M41 21L23 39",
    "circle": "M42 30C42 43.3 22 43.3 22 30C22 16.7 42 16.7 42 30Z",
    "square": "M23 21H41V39H23Z",
    "triangle": "M32 18.5L43 37.5H21Z",
    "menu": "M21 22H43M21 30H43M21 38H43",
}

FACE_BUTTONS = {"a": LEAF, "b": CORAL, "x": TEAL, "y": SUN,
                "cross": TEAL, "circle": CORAL, "square": PLUM, "triangle": LEAF}
KEYS = ["a", "d", "e", "f", "j", "k", "p", "q", "r", "s", "w", "up", "down", "left", "right",
        "return", "shift", "tab", "backspace"]


def label(pen, name, color, width=5.5):
    width += {"backspace": -1.5}.get(name, 0)
    pen.line(LABELS[name], color, width)


def face_button(pen, name, color):
    pen.dot(32, 34, 29, DEEP_SEA, opacity=.22)
    pen.dot(32, 32, 28, mix(color, DEEP_SEA, .35), edge=True)
    pen.dot(32, 30, 25.5, color)
    pen.path("M12 25C15 13 24 7.5 33 7.5C37 7.5 41 8.5 44 10.5C32 11 20 15 12 25Z", light(color, .55), opacity=.7)
    label(pen, name, mix(color, DEEP_SEA, .55), 9.5)
    label(pen, name, CREAM)


def direction(pen, name):
    """The direction pad with one arm lit."""
    pad = ("M23 4H41Q44 4 44 7V20H57Q60 20 60 23V41Q60 44 57 44H44V57Q44 60 41 60H23Q20 60 20 57V44H7Q4 44 4 41V23"
           "Q4 20 7 20H20V7Q20 4 23 4Z")
    with pen.at(0, 2.5):
        pen.path(pad, DEEP_SEA, opacity=.22)
    pen.path(pad, STEEL, edge=True)
    turn = {"up": 0, "right": 90, "down": 180, "left": 270}[name]
    with pen.at(32, 32, turn=turn):
        pen.path("M-9 -26.5H9Q10 -26.5 10 -25.5V-10L0 -1L-10 -10V-25.5Q-10 -26.5 -9 -26.5Z", SUN)
        pen.path("M0 -23L7 -13H-7Z", CREAM)


def bumper(pen, name):
    shape = "M5 46V28C5 17 14 11 25 11H53Q60 11 60 18V46Q60 51 55 51H10Q5 51 5 46Z"
    if name == "r":
        shape = "M59 46V28C59 17 50 11 39 11H11Q4 11 4 18V46Q4 51 9 51H54Q59 51 59 46Z"
    with pen.at(0, 3):
        pen.path(shape, DEEP_SEA, opacity=.22)
    pen.path(shape, STEEL, edge=True)
    pen.line("M14 17.5C18 15.5 22 15 27 15H50" if name == "l" else "M50 17.5C46 15.5 42 15 37 15H14", light(STEEL), 2.5, .7)
    with pen.at(1 if name == "l" else -1, 1):
        label(pen, name, CREAM)


def menu(pen):
    with pen.at(0, 3):
        pen.rect(4, 10, 56, 40, DEEP_SEA, corner=20, opacity=.22)
    pen.rect(4, 10, 56, 40, STEEL, corner=20, edge=True)
    pen.line("M19 14.5H45", light(STEEL), 2.5, .7)
    with pen.at(32, 30, .82), pen.at(-32, -30):
        label(pen, "menu", CREAM)


def key(pen, name):
    pen.rect(4, 7, 56, 56, DEEP_SEA, corner=15, opacity=.2)
    pen.rect(4, 4, 56, 56, DRIFTWOOD, corner=14, edge=True)
    pen.rect(7, 5.5, 50, 46, CREAM, corner=12)
    pen.path("M7 41C16 45 48 45 57 41V43Q53 51.5 45 51.5H19Q11 51.5 7 43Z", SAND)
    label(pen, name, DEEP_SEA)


def draw(name, drawing, *details):
    pen = Pen(0, 0, SIZE, SIZE)
    drawing(pen, *details)
    pen.save(FOLDER / f"{name}.svg")


FOLDER.mkdir(exist_ok=True)
for letter, color in FACE_BUTTONS.items():
    draw(f"pad_{letter}", face_button, letter, color)
for side in ("up", "right", "down", "left"):
    draw(f"pad_{side}", direction, side)
draw("pad_bumper_left", bumper, "l")
draw("pad_bumper_right", bumper, "r")
draw("pad_menu", menu)
for name in KEYS:
    draw(f"key_{name}", key, name)
