#!/usr/bin/python3
"""Makes Movies/storm.mp4, the film that opens the game, from the layers of Art/Quay.

Needs the Debian packages python3-numpy, librsvg2-bin and ffmpeg. Coordinates are those of the quay's still layers:
pixels of the reference screen, from its upper left corner.
"""

import math
import random
import re
import subprocess
import sys
import tempfile
from pathlib import Path

import numpy as np

TOOLS = Path(__file__).resolve().parents[1]
sys.path.append(str(TOOLS / "sounds"))
from mixing import RATE, fade, noise, times  # noqa: E402

RESOURCES = TOOLS.parent / "content" / "resources"
WIDTH, HEIGHT, FPS, SECONDS = 1280, 720, 24, 12

STRIKES = [(2.2, 900), (5.0, 1440)]  # when lightning strikes, and where
GOES_DARK = 6.0  # the lighthouse
LANTERN_LIT = 7.6  # on the skerry

# How much of their red, green and blue the layers keep in the night.
NIGHT, LIT = (0.3, 0.4, 0.56), (1, 1, 1)
LAYERS = {
    "shore": NIGHT, "houses": NIGHT, "quay": NIGHT, "lamp_post": NIGHT, "buoy": NIGHT, "boat_rowing": NIGHT,
    "boat_fishing": (0.6, 0.66, 0.72), "cloud_large": (0.1, 0.22, 0.42), "cloud_small": (0.14, 0.3, 0.52),
    "houses_lit": LIT, "lamp_lit": LIT, "lighthouse_lit": LIT, "beam": LIT,
}


def source(name):
    return RESOURCES / "Art" / "Quay" / f"{name}.svg"


def render_layers(folder):
    for name, (red, green, blue) in LAYERS.items():
        drawing = source(name).read_bytes()
        if name == "boat_fishing":  # Tam's is the blue one
            drawing = drawing.replace(b"#E56E55", b"#4F93CF").replace(b"#BE5250", b"#3A6FA8")
        picture = subprocess.run(["rsvg-convert"], input=drawing, capture_output=True, check=True).stdout
        subprocess.run(["ffmpeg", "-v", "error", "-i", "-", "-vf", f"colorchannelmixer=rr={red}:gg={green}:bb={blue}",
                        folder / f"{name}.png"], input=picture, check=True)


def layer(name, transform="", opacity=1):
    """A picture where its own viewBox puts it."""
    x, y, width, height = re.search(r'viewBox="([^"]*)"', source(name).read_text())[1].split()
    return (f'<image href="{name}.png" x="{x}" y="{y}" width="{width}" height="{height}" '
            f'transform="{transform}" opacity="{opacity}"/>')


def ramp(t, start, seconds):
    x = min(max((t - start) / seconds, 0), 1)
    return x * x * (3 - 2 * x)


def flash(t):
    return sum(math.exp(-(t - when) * 4) for when, _ in STRIKES if t >= when)


def sky(t):
    clouds = [layer(name, f"translate({(x - t * speed) % 3600 - 900} {y}) scale({size})")
              for name, x, y, size, speed in [("cloud_small", 300, 330, 2, 90), ("cloud_small", 1700, 250, 2.4, 110),
                                              ("cloud_small", 2700, 380, 1.7, 80), ("cloud_large", 200, 40, 2, 150),
                                              ("cloud_large", 1500, -10, 2.3, 170), ("cloud_large", 2600, 90, 1.8, 140)]]
    bolts = []
    for when, x in STRIKES:
        if 0 <= t - when < 0.4:
            chance = random.Random(x)
            way = " ".join(f"{x + chance.uniform(-55, 55) + y * 0.08},{y}" for y in range(0, 680, 56))
            bolts += [f'<polyline points="{way}" fill="none" stroke="#F2F6FF" stroke-linejoin="round" '
                      f'stroke-width="{width}" opacity="{strength * flash(t)}"/>' for width, strength in [(26, .2), (7, 1)]]
    return ['<rect width="2048" height="700" fill="url(#sky)"/>',
            f'<rect width="2048" height="700" fill="#B9CBEA" opacity="{flash(t) * 0.5}"/>', *bolts, *clouds]


def swell(x, t, row):
    """The height of the water's surface, for rows from 0 at the horizon to 4 at the quay."""
    phase = x / (46 + 20 * row) + t * (2.6 - 0.15 * row) + row * 2.1
    return 648 + 56 * row - (9 + 7 * row) * (1 - 2 * abs(math.sin(phase / 2)) + 0.6 * math.sin(phase * 0.37 + row))


def wave(t, row):
    crest = " ".join(f"{x},{swell(x, t, row):.1f}" for x in range(-20, 2080, 8))
    colour = ["#27485F", "#22455E", "#1D405A", "#183A54", "#14334C"][row]
    return (f'<polygon points="-20,1500 {crest} 2080,1500" fill="{colour}"/><polyline points="{crest}" fill="none" '
            f'stroke="#A9C8D2" stroke-width="{3 + row}" stroke-linejoin="round" opacity=".55"/>')


def afloat(name, x, t, row, size):
    tilt = math.degrees(math.atan2(swell(x + 70, t, row) - swell(x - 70, t, row), 140))
    height = sum(swell(x + aside, t, row) for aside in range(-60, 61, 20)) / 7
    return layer(name, f"translate({x} {height + 4}) rotate({tilt}) scale({size})")


def lighthouse(t):
    is_out = t > GOES_DARK or 0.25 < GOES_DARK - t < 0.5
    if is_out:
        return []
    beam = layer("beam", f"translate(1680 312) scale({1.6 * math.cos(t * 0.75 - 2.4)} 1.3)")
    return [beam, beam, layer("lighthouse_lit")]


def hand_lantern(t):
    x, strength = 1428 + 7 * math.sin(t * 3), ramp(t, LANTERN_LIT, 0.8)
    return (f'<g opacity="{strength}"><circle cx="{x}" cy="644" r="74" fill="url(#glow)"/>'
            f'<circle cx="{x}" cy="644" r="5" fill="#FFF6D4"/></g>')


def lamps():
    for x, foot in [(388, 1010), (1412, 1000), (1910, 1010)]:
        yield from (layer(name, f"translate({x} {foot})") for name in ["lamp_post", "lamp_lit"])
        yield f'<circle cx="{x}" cy="{foot - 410}" r="150" fill="url(#glow)" opacity=".6"/>'


def rain(t):
    chance = random.Random(1)
    drops = []
    for _ in range(170):
        x, y, speed = chance.uniform(0, 1500), chance.uniform(0, 800), chance.uniform(900, 1500)
        drops.append(f"M{(x - t * speed * 0.5) % 1400:.0f} {(y + t * speed) % 800 - 60:.0f}l{-speed / 60:.0f} {speed / 30:.0f}")
    return f'<path d="{"".join(drops)}" stroke="#C4D8E6" stroke-width="1.6" opacity=".32"/>'


def frame(t):
    closer = ramp(t, 3, 5.5)  # from the whole quay to the harbour's mouth
    boat = 1130 + 30 * math.sin(t * 0.8) - 170 * ramp(t, LANTERN_LIT + 0.6, 5)
    quay = [*sky(t), wave(t, 0), layer("shore"), *lighthouse(t), hand_lantern(t), afloat("boat_fishing", boat, t, 1, 0.62),
            wave(t, 1), layer("houses"), layer("houses_lit", opacity=0.8), afloat("buoy", 1640, t, 2, 1)]
    near = [f'<g transform="translate(0 {closer * 40})">', wave(t, 3), afloat("boat_rowing", 620, t, 4, 1.1), wave(t, 4), "</g>",
            f'<g transform="translate(0 {closer * 420})">', layer("quay"), *lamps(), "</g>"]
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}">
        <linearGradient id="sky" x2="0" y2="1"><stop stop-color="#0E1C33"/><stop offset="1" stop-color="#3C5472"/></linearGradient>
        <radialGradient id="glow"><stop stop-color="#FFDE8A" stop-opacity=".8"/><stop offset="1" stop-color="#FFC85E" stop-opacity="0"/></radialGradient>
        <g transform="scale({WIDTH / (2048 - 848 * closer)}) translate({-760 * closer} {-190 * closer})">{"".join(quay + near)}</g>
        {rain(t)}<rect width="100%" height="100%" fill="#C9D8F2" opacity="{flash(t) * 0.16}"/></svg>"""


def sound():
    t = times(SECONDS)
    gusts = 0.6 + 0.25 * np.sin(t * 1.1) + 0.15 * np.sin(t * 2.7 + 1)
    storm = noise(SECONDS, 1800, 7000, 1) * 0.16 + noise(SECONDS, 250, 600, 2) * gusts**2 * 0.7
    storm += noise(SECONDS, 80, 900, 3) * np.sin(t * 1.2) ** 4 * 0.5
    for when, _ in STRIKES:
        since = np.maximum(t - when - 0.2, 0)
        rumble = noise(SECONDS, 35, 150, 4) * np.exp(-since * 0.9) * 2.2 + noise(SECONDS, 150, 1400, 5) * np.exp(-since * 5)
        storm += rumble * np.minimum(since * 30, 1)
    storm = fade(storm * (1 - 0.5 * np.clip(t - LANTERN_LIT, 0, 1)), 1, 1.5)
    return (storm / np.abs(storm).max() * 0.5).astype("<f4")


def main():
    with tempfile.TemporaryDirectory() as name:
        folder = Path(name)
        render_layers(folder)
        sound().tofile(folder / "sound")
        for number in range(SECONDS * FPS):
            (folder / "frame.svg").write_text(frame(number / FPS))
            subprocess.run(["rsvg-convert", "-o", folder / f"{number:03}.png", folder / "frame.svg"], check=True)
        subprocess.run(["ffmpeg", "-v", "error", "-y", "-r", str(FPS), "-i", folder / "%03d.png",
                        "-f", "f32le", "-ar", str(RATE), "-i", folder / "sound", "-c:v", "libx264", "-crf", "30",
                        "-pix_fmt", "yuv420p", "-b:a", "48k", "-map_metadata", "-1", "-bitexact",
                        RESOURCES / "Movies" / "storm.mp4"], check=True)


if __name__ == "__main__":
    main()
