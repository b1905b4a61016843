"""The fair's tune: a ring dance in G of 96 bars, a whirl on it for the last guests, and a slow air for the
remembrance. Also what else is heard there."""

import numpy as np

from band import Verse, perform
from effects import gull_call, paper, wave, wood
from instruments import accordion, glockenspiel, guitar, ring
from mixing import RATE, Loop, fade, noise, sequence, times
from play_effects import hiss, pop

CHORDS = {
    "G": "G1 D3 G3 B3 D4",
    "G7": "G1 D3 F3 B3 D4",
    "Am": "A1 E3 A3 C4 E4",
    "A7": "A1 E3 G3 C#4 E4",
    "Bm": "B1 F#3 B3 D4 F#4",
    "B7": "B1 F#3 A3 D#4 F#4",
    "C": "C2 G3 C4 E4 G4",
    "D7": "D2 A3 C4 D4 F#4",
    "Em": "E2 G3 B3 E4 G4",
}

RING = [
    ("G", "D4:.5 G4:.5 B4 D5", ""),
    ("C", "E5:1.5 D5:.5 C5", ""),
    ("G", "B4:.5 C5:.5 D5 G4", ""),
    ("D7", "A4:3", "- F#6 D6"),
]
OUTWARDS = [
    ("Em", "G4:.5 A4:.5 B4 E5", ""),
    ("Bm", "D5:1.5 B4:.5 F#4", ""),
    ("A7", "G4 A4 C#5", ""),
    ("D7", "D5:2 -", "- A6 F#6"),
]
INWARDS = [
    ("G7", "B4:.5 D5:.5 G5 F5", ""),
    ("C", "E5:1.5 C5:.5 A4", ""),
    ("D7", "B4:.5 C5:.5 A4 F#4", ""),
    ("G", "G4:2 -", "- D6 G6"),
]
LANTERNS = [
    ("Em", "E5:2 B4", "G6"),
    ("B7", "D#5 F#5 B4", ""),
    ("Em", "G5:1.5 F#5:.5 E5", ""),
    ("Bm", "D5:3", "- B5 F#6"),
    ("C", "C5:2 E5", "E6"),
    ("G", "D5 B4 G4", ""),
    ("Am", "A4:1.5 B4:.5 C5", ""),
    ("D7", "E5 D5 F#4", "-:2 D6"),
]

CAROUSEL = [
    ("C", "G4 C5 E5", ""),
    ("C", "G5:1.5 E5:.5 C5", "- - G6"),
    ("G", "D5 B4 D5", ""),
    ("G7", "F5:2 D5", "- - F6"),
    ("C", "E5 C5 E5", ""),
    ("Am", "C5:1.5 B4:.5 A4", ""),
    ("D7", "F#4 A4 C5", ""),
    ("G", "B4:2 -", "- D6 B5"),
]
SWINGS = [
    ("D7", "A4:.5 D5:.5 F#5 D5", ""),
    ("G", "G5:1.5 D5:.5 B4", ""),
    ("D7", "C5:.5 D5:.5 F#5 A4", ""),
    ("G", "B4:2 D5", "- - G6"),
    ("Em", "G5:.5 F#5:.5 E5 B4", ""),
    ("A7", "C#5:1.5 E5:.5 G5", ""),
    ("D7", "F#5 E5:.5 D5:.5 C5", ""),
    ("G", "B4:2 -", "- G6 D6"),
]
EMPTY_STALLS = [
    ("Em", "B4:2 G4", ""),
    ("C", "C5:2 E5", ""),
    ("G", "D5:2 B4", "- - G6"),
    ("D7", "A4:3", "- F#6 A5"),
    ("Em", "E5:2 G5", ""),
    ("Bm", "F#5:1.5 D5:.5 B4", ""),
    ("Am", "C5:2 E5", "- - E6"),
    ("D7", "D5:2 C5", ""),
]
RIBBONS = [
    ("G", "D5:.5 E5:.5 D5:.5 B4:.5 G4", ""),
    ("C", "E5:.5 D5:.5 C5:.5 E5:.5 G5", ""),
    ("Am", "C5:.5 D5:.5 E5:.5 C5:.5 A4", ""),
    ("D7", "F#4:.5 A4:.5 D5:2", "- - A6"),
    ("G", "B4:.5 C5:.5 D5:.5 E5:.5 D5", ""),
    ("Em", "G5:.5 F#5:.5 E5:.5 D5:.5 B4", ""),
    ("D7", "C5:.5 B4:.5 A4:.5 C5:.5 F#4", ""),
    ("G", "G4:2 -", "- B5 D6"),
]

WALTZ = [(beat + 0.02 * string, string, 0.5) for beat in (1, 2) for string in (1, 2, 3)]
RIPPLE = [(0.5 * step, string, 0.65) for step, string in enumerate((0, 1, 2, 3, 2, 1))]

STROLL = [
    Verse(RING + OUTWARDS, accordion, WALTZ),
    Verse(RING + INWARDS, accordion, WALTZ, second=guitar),
    Verse(LANTERNS, guitar, RIPPLE),
    Verse(RIBBONS, accordion, WALTZ),
    Verse(CAROUSEL, guitar, WALTZ, second=glockenspiel),
    Verse(SWINGS, accordion, WALTZ),
    Verse(EMPTY_STALLS, guitar, RIPPLE, solo=True),
    Verse(LANTERNS, accordion, RIPPLE),
    Verse(RIBBONS, guitar, WALTZ, second=accordion),
    Verse(CAROUSEL, accordion, WALTZ, second=accordion),
    Verse(SWINGS, guitar, RIPPLE, varied=True),
    Verse(RING + INWARDS, accordion, WALTZ, second=accordion),
]
WHIRL = [
    Verse(RING + OUTWARDS, accordion, WALTZ),
    Verse(RIBBONS, guitar, WALTZ),
    Verse(SWINGS, accordion, WALTZ),
    Verse(CAROUSEL, guitar, WALTZ, second=glockenspiel),
    Verse(LANTERNS, accordion, WALTZ, varied=True),
    Verse(RING + INWARDS, guitar, WALTZ, second=accordion),
    Verse(RIBBONS, accordion, WALTZ, second=accordion),
    Verse(EMPTY_STALLS, guitar, RIPPLE),
    Verse(SWINGS, accordion, WALTZ, second=guitar),
    Verse(CAROUSEL, accordion, WALTZ, varied=True),
    Verse(LANTERNS, guitar, WALTZ),
    Verse(RING + OUTWARDS, accordion, WALTZ, second=accordion, varied=True),
    Verse(EMPTY_STALLS, accordion, WALTZ, varied=True),
    Verse(RIBBONS, guitar, WALTZ, second=glockenspiel),
    Verse(RING + INWARDS, accordion, WALTZ, second=accordion),
]
AIR = [
    Verse(LANTERNS, guitar, RIPPLE),
    Verse(RING + OUTWARDS, guitar, RIPPLE, solo=True),
    Verse(RING + INWARDS, accordion, RIPPLE, 0.8),
    Verse(CAROUSEL, glockenspiel, RIPPLE, solo=True),
    Verse(EMPTY_STALLS, guitar, RIPPLE),
    Verse(LANTERNS, accordion, RIPPLE, 0.8, second=guitar),
    Verse(SWINGS, guitar, RIPPLE),
    Verse(RING + INWARDS, guitar, RIPPLE, second=guitar),
]


def fair_theme():
    steps = [(0, wood(170, 0.1), 0.07), (2, paper(0.09, 5200, 3800), 0.02)]
    return perform(STROLL, CHORDS, 3, 138, percussion=steps).in_room(0.9, 0.18)


def fair_rush():
    claps = [(0, wood(170, 0.1), 0.12)] + [(beat, paper(0.07, 5200, 3800), 0.04) for beat in (1, 2, 2.5)]
    return perform(WHIRL, CHORDS, 3, 176, percussion=claps).in_room(0.8, 0.16)


def fair_air():
    return perform(AIR, CHORDS, 3, 92).in_room(1.7, 0.35)


def whistle(seconds, from_hertz, to_hertz):
    hertz = np.linspace(from_hertz, to_hertz, len(times(seconds)))
    return fade(np.sin(2 * np.pi * np.cumsum(hertz) / RATE), 0.01, seconds / 2)


def shore(seconds):
    """Small waves behind the wall."""
    loop = Loop(seconds)
    for side in (-1, 1):
        loop.add(0, noise(seconds, 90, 420, 31 + side), 0.12, side)
    for number, start in enumerate(np.arange(0, seconds, 6)):
        loop.add(start, wave(7, 40 + 3 * number), 0.4, 0.5)
    return loop


def fair_ambience():
    """Larks, and bunting in the wind."""
    chance = np.random.RandomState(3)
    loop = shore(30)
    for start in (1, 8.5, 14, 23):
        for note in range(chance.randint(7, 15)):
            loop.add(start + 0.11 * note, whistle(0.08, *chance.uniform(2800, 4400, 2)), 0.16, -0.6)
    for start in (5, 18.5, 27):
        for flap in range(6):
            loop.add(start + 0.13 * flap, paper(0.08, 900, 500), chance.uniform(0.1, 0.3), 0.2)
    loop.add(11, gull_call(980, 2), 0.5, 0.7)
    return loop.in_room(1.2, 0.35)


def fair_dusk():
    """Crickets, and a buoy far out."""
    loop = shore(30)
    for hertz, every, pan in ((4300, 0.75, -0.7), (3900, 1.2, 0.4)):
        chirp = sequence(*[(0.045 * pulse, 1, whistle(0.03, hertz, hertz)) for pulse in range(3)])
        for start in np.arange(0, 30, every):
            loop.add(start, chirp, 0.06, pan)
    for start in (9, 24):
        loop.add(start, toll(), 0.12, 0.6)
    return loop.in_room(1.6, 0.45)


def toll():
    """A ship's bell."""
    partials = ((0.5, 0.4, 1.6), (1, 1, 1.2), (1.2, 0.5, 0.8), (2, 0.5, 0.6), (3, 0.2, 0.3), (4.2, 0.1, 0.15))
    return fade(ring(4, [(587 * ratio, strength, life) for ratio, strength, life in partials]), 0.002, 1)


def hammer():
    return sequence(*[(0.26 * blow, 1, wood(330 + 35 * blow, 0.14)) for blow in range(4)])


def splash():
    return sequence((0, 1, pop(520, 170, 0.12)), (0.04, 0.25, hiss(0.5, 700, 4000)), (0.22, 0.4, pop(400, 900)))


def measure():
    """A tape runs out, and stops."""
    return sequence(*[(0.035 * click, 0.5, wood(1500 + 60 * click, 0.02)) for click in range(10)], (0.42, 0.4, glockenspiel("D6", 0.5)))


# By name below the resources: what makes the clip, and its peak in dB.
def gravel_steps():
    return sequence((0, 1, paper(0.09, 1400, 900)), (0.31, 0.8, paper(0.09, 1250, 800)))


CLIPS = {
    "Sounds/fair_ambience": (fair_ambience, -20),
    "Sounds/fair_dusk": (fair_dusk, -20),
    "Sounds/Fair/toll": (toll, -8),
    "Sounds/Fair/hammer": (hammer, -8),
    "Sounds/Fair/splash": (splash, -8),
    "Sounds/Fair/steps": (gravel_steps, -23),
    "Sounds/Acts/measure": (measure, -14),
}
