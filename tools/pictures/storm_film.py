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
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import numpy as np

TOOLS = Path(__file__).resolve().parents[1]
sys.path.append(str(TOOLS / "sounds"))
from mixing import RATE, fade, noise, times  # noqa: E402

RESOURCES = TOOLS.parent / "content" / "resources"
WIDTH, HEIGHT, FPS, SECONDS = 1706, 720, 24, 12  # the widest window; what matters stays in the middle, for the narrowest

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

LIGHTS = """
    <linearGradient id="sky" x2="0" y2="1">
        <stop stop-color="#16244A"/><stop offset=".6" stop-color="#385179"/><stop offset="1" stop-color="#5C7C98"/></linearGradient>
    <radialGradient id="gap">
        <stop stop-color="#B9D3CC" stop-opacity=".42"/><stop offset="1" stop-color="#8FB0BC" stop-opacity="0"/></radialGradient>
    <radialGradient id="burst">
        <stop stop-color="#E4ECFF" stop-opacity=".8"/><stop offset="1" stop-color="#AFC4F4" stop-opacity="0"/></radialGradient>
    <radialGradient id="glow">
        <stop stop-color="#FFDE8A" stop-opacity=".85"/><stop offset="1" stop-color="#FFC85E" stop-opacity="0"/></radialGradient>
    <radialGradient id="corners" r=".75">
        <stop offset=".6" stop-color="#0B1430" stop-opacity="0"/><stop offset="1" stop-color="#0B1430" stop-opacity=".55"/>
    </radialGradient>"""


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


def bank(t, height, size, speed, seed):
    """A roof of cloud from edge to edge, whose round bellies hang down to about HEIGHT."""
    chance = random.Random(seed)
    puffs = [(number * size * 0.9, chance.uniform(-0.3, 0.3), chance.uniform(0.75, 1.25)) for number in range(40)]
    length = len(puffs) * size * 0.9
    path = f"M-500 -400H2600V{height - size * .42:.0f}H-500Z"
    for x, lower, wide in puffs:
        x = (x - t * speed) % length - 500
        if x < 2600:
            across, down = size * wide, size * wide * 0.62
            half = f"a{across:.1f} {down:.1f} 0 1 1"
            path += f"M{x - across:.1f} {height - size * .6 + lower * size:.1f}{half} {2 * across:.1f} 0{half} {-2 * across:.1f} 0Z"
    return path


def clouds(t):
    for height, size, speed, seed, colour, edge in [
            (330, 150, 26, 3, "#33456B", "#5B6F96"), (240, 130, 48, 5, "#25345A", "#465A84"),
            (130, 120, 84, 7, "#18244A", "#33456F")]:
        path = bank(t, height, size, speed, seed)
        yield f'<path d="{path}" fill="{edge}" transform="translate(5 7)"/><path d="{path}" fill="{colour}"/>'


def bolt(t, when, x):
    """Lightning with a few side arms, which thins out on its way down."""
    if not 0 <= t - when < 0.45:
        return ""
    chance = random.Random(x)
    points = [(x, 60)]
    while points[-1][1] < 610:
        points.append((points[-1][0] + chance.uniform(-46, 40), points[-1][1] + chance.uniform(26, 62)))
    ways = [(points, 9)]
    for start in (3, 6, 8):
        side, arm = chance.choice((-1, 1)), [points[start]]
        for _ in range(4):
            arm.append((arm[-1][0] + side * chance.uniform(14, 44), arm[-1][1] + chance.uniform(14, 40)))
        ways.append((arm, 4.5))
    drawn = f'<circle cx="{x}" cy="250" r="520" fill="url(#burst)" opacity="{flash(t):.2f}"/>'
    for way, width in ways:
        left = [(px - width * (1 - n / len(way)) / 2, py) for n, (px, py) in enumerate(way)]
        right = [(px + width * (1 - n / len(way)) / 2, py) for n, (px, py) in enumerate(way)]
        shape = " ".join(f"{px:.1f},{py:.1f}" for px, py in left + right[::-1])
        drawn += (f'<polygon points="{shape}" fill="#FFFFFF" stroke="#BBD0FF" stroke-width="12" stroke-linejoin="round" '
                  f'opacity="{flash(t) * 0.3:.2f}"/>'
                  f'<polygon points="{shape}" fill="#FFFFFF" opacity="{min(flash(t) * 1.6, 1):.2f}"/>')
    return drawn


def sky(t):
    return ['<rect x="-360" width="2770" height="700" fill="url(#sky)"/>',
            '<ellipse cx="1240" cy="640" rx="900" ry="230" fill="url(#gap)"/>',  # where the weather is thinner
            f'<rect x="-360" width="2770" height="700" fill="#B9CBEA" opacity="{flash(t) * 0.4:.2f}"/>',
            *(bolt(t, when, x) for when, x in STRIKES), *clouds(t)]


def steepness(x, t, row):
    """From 0 in the trough to 1 on the crest, which leans into the wind."""
    phase = x / (50 + 24 * row) + t * (2.3 - 0.15 * row) + row * 2.1
    phase += 0.45 * math.sin(phase)
    return 1 - math.sqrt(math.sin(phase / 2) ** 2 + 0.02)


def swell(x, t, row):
    """The height of the water's surface, for rows from 0 at the horizon to 4 at the quay."""
    long = math.sin((x / (50 + 24 * row) + t * 2) * 0.37 + row)
    return 652 + 56 * row - (10 + 9 * row) * (2 * steepness(x, t, row) - 0.9 + 0.5 * long)


def wave(t, row):
    """A row of waves: dark water, the light that shines through the crests, and foam that runs down from them."""
    across = range(-360, 2416, 6)
    surface = [(x, swell(x, t, row)) for x in across]

    def band(name, depth):
        below = [(x, y + max(depth(x), 0)) for x, y in surface]
        return f'<polygon points="{" ".join(f"{x},{y:.1f}" for x, y in surface + below[::-1])}" {name}/>'

    def ragged(x):
        drift = x + t * (20 + 8 * row)
        return 0.75 + 0.3 * math.sin(drift / (7 + row)) + 0.25 * math.sin(drift / (3.1 + row))

    size = 4 + 3.6 * row
    body = ["#2E5872", "#28526D", "#204863", "#1A3F5A", "#153650"][row]
    glow = ["#43788C", "#3D748A", "#357085", "#2C667D", "#265C75"][row]
    def foam(x):
        return 0.8 + row * 0.25 + size * 2.3 * ragged(x) * max(steepness(x, t, row) - 0.42, 0)

    drawn = band(f'fill="{body}"', lambda x: 900)
    drawn += band(f'fill="{glow}" opacity=".75"', lambda x: size * 3.4 * (steepness(x, t, row) - 0.12))
    drawn += band('fill="#DDEFF0" opacity=".92"', foam)
    # Streaks of foam lie on the slopes, and go with the wave.
    chance, length, streaks = random.Random(row), 2 * math.pi * (50 + 24 * row), ""
    for _ in range(20 + 24 // (row + 1)):
        x, deep, wide = chance.uniform(0, 3000), chance.uniform(1.6, 6) * size, chance.uniform(0.05, 0.16) * length
        x = (x - t * (2.3 - 0.15 * row) * (50 + 24 * row) * 0.5) % 3000 - 500
        left, middle, right = (swell(x + part * wide, t, row) + deep for part in (0, 0.5, 1))
        bend = 2 * middle - (left + right) / 2 + size * 0.4
        streaks += f"M{x:.1f} {left:.1f}Q{x + wide / 2:.1f} {bend:.1f} {x + wide:.1f} {right:.1f}"
    drawn += (f'<path d="{streaks}" fill="none" stroke="#A8CDD4" stroke-width="{1.6 + row * .7:.1f}" '
              f'stroke-linecap="round" opacity=".4"/>')
    # The wind tears drops off the crests.
    drops = ""
    for _ in range(120):
        x, age = chance.uniform(-360, 2400), (chance.random() + t * 1.4) % 1
        if steepness(x, t - age / 1.4, row) > 0.74:
            y = swell(x, t - age / 1.4, row) - 26 * age * (1.5 - age) - row * 3 * age
            drops += (f'<circle cx="{x - age * 70:.1f}" cy="{y:.1f}" '
                      f'r="{(1.3 + row * .5) * (1 - age * .6):.1f}" opacity="{0.8 * (1 - age):.2f}"/>')
    return f'{drawn}<g fill="#DDEFF0">{drops}</g>'


def surf(t):
    """Waves that burst on the headland's foot, one after the other."""
    drawn = ""
    for x, foot, late, size in [(1560, 676, 0.45, 1.3), (1668, 680, 0.8, 0.9), (1790, 682, 0.2, 1.2), (1930, 682, 0.65, 1),
                                (2080, 682, 0.35, 1.2), (2250, 680, 0.9, 1)]:
        age, chance = (t * 0.5 + late) % 1, random.Random(x)
        burst, fall = min(age * 2.6, 1) ** 0.5, max(age - 0.38, 0) * 1.6
        drawn += f'<g opacity="{max(0.9 * (1 - age ** 3), 0):.2f}">'
        for _ in range(34):
            aside, up = chance.uniform(-1, 1), chance.random() ** 1.6
            height = (up * 112 * (1 - aside * aside * 0.6) * burst - 90 * fall * fall) * size
            if height > -8:
                across = aside * 46 * size * (0.45 + 0.55 * burst + fall * 0.5) - 30 * age * up
                drawn += (f'<circle cx="{x + across:.1f}" cy="{foot - height:.1f}" '
                          f'r="{(14 * (1 - up) ** 1.4 + 2.2) * size * (1 - fall * 0.5):.1f}"/>')
        drawn += "</g>"
    return f'<g fill="#C9DFE6">{drawn}</g>'


def gleams(t, lights):
    """What lights leave on the water: broken strips below each."""
    drawn = ""
    for x, top, count, wide in lights:
        for number in range(count):
            shift, stretch = 9 * math.sin(t * 3 + number * 1.9 + x), 0.7 + 0.3 * math.sin(t * 4 + number * 2.7)
            width = wide * stretch * (1 - 0.5 * number / count)
            drawn += (f'<ellipse cx="{x + shift:.1f}" cy="{top + number * 13}" rx="{width:.1f}" '
                      f'ry="{2.2 + number * .25:.1f}" opacity="{0.6 * (1 - number / count):.2f}"/>')
    return f'<g fill="#FFD98A">{drawn}</g>'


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
    """Near and far drops, and the veils that gusts drive past."""
    chance, drawn = random.Random(1), ""
    for count, length, width, strength in [(200, 22, 1.2, 0.28), (90, 40, 2, 0.34)]:
        drops = ""
        for _ in range(count):
            x, y, speed = chance.uniform(0, WIDTH), chance.uniform(0, 800), chance.uniform(32, 46) * length
            drops += f"M{(x - t * speed * 0.55) % (WIDTH + 60):.0f} {(y + t * speed) % 800 - 60:.0f}l{-length * .55:.0f} {length}"
        drawn += f'<path d="{drops}" stroke="#D3E4F0" stroke-width="{width}" stroke-linecap="round" opacity="{strength}"/>'
    for number in range(3):
        x = WIDTH + 420 - (t * (300 + 90 * number) + number * 900) % (WIDTH + 1000)
        drawn += f'<path d="M{x:.0f} -20h{150 + 60 * number}l-430 780h{-150 - 60 * number}Z" fill="#BFD4E6" opacity=".05"/>'
    return drawn


def frame(t):
    closer = ramp(t, 3, 5.5)  # from the whole quay to the harbour's mouth
    boat = 1130 + 30 * math.sin(t * 0.8) - 170 * ramp(t, LANTERN_LIT + 0.6, 5)
    is_dark = not lighthouse(t)
    lantern = gleams(t, [(1424, 668, 5, 26)]) if t > LANTERN_LIT + 0.3 else ""
    quay = [*sky(t), wave(t, 0), layer("shore"), *lighthouse(t), surf(t), hand_lantern(t), lantern,
            "" if is_dark else gleams(t, [(1680, 700, 7, 34)]), afloat("boat_fishing", boat, t, 1, 0.62),
            wave(t, 1), layer("houses"), layer("houses_lit", opacity=0.9), wave(t, 2), afloat("buoy", 1640, t, 2, 1),
            gleams(t, [(x, 818, 6, 24) for x in (70, 250, 560, 640)])]
    near = [f'<g transform="translate(0 {closer * 40:.1f})">', wave(t, 3), afloat("boat_rowing", 620, t, 4, 1.1), wave(t, 4),
            "</g>",
            f'<g transform="translate(0 {closer * 420:.1f})">', layer("quay"), *lamps(), "</g>"]
    view = f"translate({WIDTH / 2 - 640}) scale({1280 / (2048 - 848 * closer)}) translate({-760 * closer} {-190 * closer})"
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}">
        {LIGHTS}
        <g transform="{view}">{"".join(quay + near)}</g>
        {rain(t)}<rect width="100%" height="100%" fill="url(#corners)"/>
        <rect width="100%" height="100%" fill="#C9D8F2" opacity="{flash(t) * 0.14:.2f}"/></svg>"""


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


def draw(folder, number):
    drawing = folder / f"{number:03}.svg"
    drawing.write_text(frame(number / FPS))
    subprocess.run(["rsvg-convert", "-o", drawing.with_suffix(".png"), drawing], check=True)


def main():
    with tempfile.TemporaryDirectory() as name:
        folder = Path(name)
        render_layers(folder)
        sound().tofile(folder / "sound")
        with ThreadPoolExecutor() as pool:
            list(pool.map(lambda number: draw(folder, number), range(SECONDS * FPS)))
        subprocess.run(["ffmpeg", "-v", "error", "-y", "-r", str(FPS), "-i", folder / "%03d.png",
                        "-f", "f32le", "-ar", str(RATE), "-i", folder / "sound", "-c:v", "libx264", "-crf", "30",
                        "-pix_fmt", "yuv420p", "-b:a", "48k", "-map_metadata", "-1", "-bitexact",
                        RESOURCES / "Movies" / "storm.mp4"], check=True)


if __name__ == "__main__":
    main()
