#!/usr/bin/python3
"""Draws the medals of the achievements, for every icon that Config/Achievements names.

Each motif is drawn once, in medals/, within 160 x 160 around the middle. Beside plain SVG it may say
    data-face="sea"                      on the root: what lies behind it
    data-shade="#1F6F78 x12"             its shape takes this colour right of x 12, or below y 12
    <g data-from="Art/Icons/heart" …/>   a picture of the game; data-parts="body head" takes these groups of it
"""

import math
import re
import sys
from pathlib import Path

HERE = Path(__file__).resolve().parent
sys.path.append(str(HERE.parent / "map"))
from pen import Pen, light, mix  # noqa: E402

CONTENT = HERE.parents[1] / "content"
SIZE = 160
DEEP_SEA = "#17344A"

# Upper and lower colour.
FACES = {
    "sea": ("#D3ECE8", "#8FCBCB"), "sky": ("#CBE7F0", "#8EC3D8"), "evening": ("#F9D29A", "#F0A070"),
    "night": ("#33657E", "#234C66"), "table": ("#FBEFD6", "#E6C79D"), "wood": ("#D8B78E", "#BD956A"),
    "leaf": ("#DDEBC8", "#A9CC90"), "plum": ("#D3A9C0", "#A9718F"),
}


def around(count, radius, start=0):
    for step in range(count):
        angle = math.tau * step / count + start
        yield angle, radius * math.cos(angle), radius * math.sin(angle)


def ring(pen, radius, width, color):
    pen.lines.append(f'<circle cx="0" cy="0" r="{radius}" fill="none" stroke="{color}" stroke-width="{width}"/>')


def shine(pen, color):
    pen.line("M-62 -27C-56 -42 -44 -55 -28 -62", color, 4.5)


def rope(pen):
    ring(pen, 67, 17, "#75542F")
    ring(pen, 67, 12, "#DDB57F")
    for angle, x, y in around(30, 67):
        dx, dy = 6.5 * math.cos(angle + .75), 6.5 * math.sin(angle + .75)
        pen.line(f"M{x - dx:.1f} {y - dy:.1f}L{x + dx:.1f} {y + dy:.1f}", "#9C7443", 2.6)


def copper(pen):
    ring(pen, 67, 17, "#6E3218")
    ring(pen, 67, 11.5, "#DB824C")
    ring(pen, 63.5, 4, "#B45F31")
    shine(pen, "#FFD2AE")
    for _, x, y in around(8, 67, math.pi / 8):
        pen.dot(x, y, 4, "#6E3218")
        pen.dot(x - .6, y - .6, 2.6, "#F6B283")


def gold(pen):
    for _, x, y in around(16, 69):
        pen.dot(x, y, 9.5, "#8A5618")
    ring(pen, 67, 17, "#8A5618")
    for _, x, y in around(16, 69):
        pen.dot(x, y, 6.8, "#FFCF55")
    ring(pen, 66, 12, "#FFCF55")
    ring(pen, 62, 4, "#E39F2F")
    shine(pen, "#FFF8D8")
    for _, x, y in around(16, 69):
        pen.dot(x, y, 2.3, "#FFF3C0")


RIMS = [rope, copper, gold]  # the last stage is always golden


class Inlay:
    """The shapes of a motif, as the game's loader wants them."""

    def __init__(self, name):
        self.gradients = []
        motif = HERE / "medals" / f"{name}.svg"
        if not motif.exists():
            sys.exit(f"Draw {motif.relative_to(CONTENT.parent)} first; its icons are named in Config/Achievements.")
        source = motif.read_text()
        self.face = re.search(r'data-face="(\w+)"', source)[1]
        shapes = re.sub(r"</?svg[^>]*>", "", source).strip()
        shapes = re.sub(r'<g data-from="([^"]+)"(?: data-parts="([^"]+)")?([^>]*)/>', self.borrow, shapes)
        self.shapes = re.sub(r'fill="(#\w+)" data-shade="(#\w+) ([xy])(-?[\d.]+)"', self.shade, shapes)

    def borrow(self, found):
        picture, parts, place = found.groups()
        source = (CONTENT / "resources" / f"{picture}.svg").read_text()
        self.gradients += re.findall(r"<(?:linear|radial)Gradient.*?</(?:linear|radial)Gradient>", source)
        source = re.sub(r"<g><defs>.*?</defs></g>", "", source, flags=re.DOTALL)
        if parts:
            groups = dict(re.findall(r'<g id="(\w+)"[^>]*>(.*?)</g>', source, re.DOTALL))
            source = "".join(groups[part] for part in parts.split())
        return f'<g{place}>{re.sub("</?svg[^>]*>", "", source).strip()}</g>'

    def shade(self, found):
        base, shade, axis, edge = found.groups()
        name, cut = f"shade{len(self.gradients)}", (float(edge) + SIZE / 2) / SIZE
        way = 'x1="-80" y1="-12" x2="80" y2="12"' if axis == "x" else 'x1="0" y1="-80" x2="0" y2="80"'
        self.gradients.append(f'<linearGradient id="{name}" gradientUnits="userSpaceOnUse" {way}>'
                              f'<stop offset="{cut:.3f}" stop-color="{base}"/>'
                              f'<stop offset="{cut + .02:.3f}" stop-color="{shade}"/></linearGradient>')
        return f'fill="url(#{name})"'


def medal(motif, rim):
    pen, inlay = Pen(-SIZE // 2, -SIZE // 2, SIZE, SIZE), Inlay(motif)
    if inlay.gradients:
        pen.lines += ["<g><defs>", *inlay.gradients, "</defs></g>"]
    upper, lower = FACES[inlay.face]
    pen.dot(0, 3, 76, DEEP_SEA, opacity=.16)
    pen.dot(0, 0, 66, upper)
    pen.path("M-65 6C-40 -6 -18 14 6 4C28 -5 44 2 65 8C60 44 34 65 0 65C-34 65 -60 44 -65 6Z", lower)
    pen.line("M-50 -28C-43 -41 -32 -50 -18 -54", light(upper, .6), 4, .8)
    rim(pen)
    ring(pen, 58.5, 1.6, mix(lower, DEEP_SEA, .35))
    pen.lines += ['<g stroke-linecap="round" stroke-linejoin="round">', inlay.shapes, "</g>"]
    return pen


def medals(entries):
    """By icon, from lists such as `"stages": [{"goal": 10, "iconFileName": "tea_1.svg"}, …]`."""
    drawn = {}
    for stages in re.findall(r'"stages": \[(.*?)\]', entries, re.DOTALL):
        icons = re.findall(r'"iconFileName": "(\w+)\.svg"', stages)
        for icon, rim in zip(reversed(icons), reversed(RIMS)):
            drawn[icon] = medal(icon.rpartition("_")[0], rim)
    return drawn


def save(folder, drawn):
    folder = CONTENT / "streaming" / "Art" / "Achievements" / folder
    folder.mkdir(parents=True, exist_ok=True)
    for old in folder.glob("*.svg"):
        old.unlink()
    for icon, pen in drawn.items():
        pen.save(folder / f"{icon}.svg")


premium, f2p = (CONTENT / "resources/Config/Achievements.template.json").read_text().split('"FreeToPlay", "children"')
both = medals(premium), medals(f2p)
save("AchievementsPremium", both[0])
save("AchievementsF2P", both[1])
