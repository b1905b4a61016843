"""The inn's tune: a rowing waltz in F of 64 bars, a dance on it for the last guests, and the sounds of its evenings."""

import numpy as np

from band import Verse, perform
from effects import bubble, gull_call, paper, wave, wood
from instruments import accordion, glockenspiel, guitar, ring
from mixing import Loop, band, fade, noise

CHORDS = {
    "F": "F2 A3 C4 F4 A4",
    "F7": "F2 A3 C4 Eb4 A4",
    "Gm": "G1 G3 Bb3 D4 G4",
    "G7": "G1 G3 B3 D4 F4",
    "Am": "A1 E3 A3 C4 E4",
    "A7": "A1 E3 G3 C#4 E4",
    "Bb": "Bb1 F3 Bb3 D4 F4",
    "Bbm": "Bb1 F3 Bb3 Db4 F4",
    "C7": "C2 G3 Bb3 E4 G4",
    "Dm": "D2 A3 D4 F4 A4",
}

CASTING_OFF = [
    ("F", "C5:2 A4", ""),
    ("Am", "E5:1.5 D5:.5 C5", ""),
    ("Bb", "D5:2 F5", "- Bb5 D6"),
    ("F", "C5:3", "- A5 C6"),
]
OUTWARD = [
    ("Gm", "Bb4 D5 G5", ""),
    ("Dm", "F5:1.5 E5:.5 D5", ""),
    ("G7", "B4 D5:1.5 F5:.5", ""),
    ("C7", "E5:2 -", "- G6 E6"),
]
HOMEWARD = [
    ("F7", "A4 C5 Eb5", ""),
    ("Bb", "D5:1.5 C5:.5 Bb4", ""),
    ("C7", "G4 A4:1.5 G4:.5", ""),
    ("F", "F4:2 -", "- C6 F6"),
]
FAR_LIGHT = [
    ("Dm", "A4:2 D5", "D6"),
    ("A7", "C#5:1.5 D5:.5 E5", ""),
    ("Dm", "F5:2 A5", "- - F6"),
    ("F7", "G5 F5 Eb5", ""),
    ("Bb", "D5:2 F5", "D6"),
    ("Bbm", "F5:1.5 Db5:.5 Bb4", ""),
    ("G7", "B4 G4 D5", "- - B5"),
    ("C7", "C5:1.5 Bb4:.5 G4", "- E6 G6"),
]

TIDE = [
    ("Bb", "F5:2 D5", ""),
    ("F", "C5:1.5 A4:.5 F4", ""),
    ("Gm", "G4 Bb4 D5", ""),
    ("Dm", "F5:3", "- A5 D6"),
    ("Bb", "D5:1.5 C5:.5 Bb4", ""),
    ("F", "A4:2 C5", "- - C6"),
    ("G7", "B4 D5:1.5 G4:.5", ""),
    ("C7", "C5:2 -", "- Bb5 G5"),
]
OARSMEN = [
    ("Dm", "D5 A4 D5", ""),
    ("Gm", "Bb4:1.5 A4:.5 G4", ""),
    ("A7", "E5 C#5 E5", ""),
    ("Dm", "F5:2 D5", "- - F6"),
    ("Bb", "F5:1.5 D5:.5 Bb4", ""),
    ("F", "C5 A4 F4", ""),
    ("Gm", "G4 Bb4 D5", ""),
    ("C7", "E5:2 -", "- G6 E6"),
]
NIGHTCAP = [
    ("F", "A4:2 F4", ""),
    ("Dm", "A4:2 D5", "- - D6"),
    ("Am", "C5:2 E5", ""),
    ("C7", "G4:3", "- E6 C6"),
    ("F7", "A4:2 Eb5", ""),
    ("Bb", "D5:2 F5", "- - Bb5"),
    ("C7", "E5 D5 Bb4", ""),
    ("F", "A4:3", "- C6 A5"),
]
SPRAY = [
    ("F", "F5:.5 E5:.5 D5:.5 C5:.5 A4", ""),
    ("Bb", "D5:.5 C5:.5 Bb4:.5 D5:.5 F5", ""),
    ("C7", "E5:.5 F5:.5 G5:.5 E5:.5 C5", ""),
    ("F", "A4:.5 C5:.5 F5:2", ""),
    ("Dm", "F5:.5 E5:.5 D5:.5 E5:.5 F5", ""),
    ("Gm", "D5:.5 C5:.5 Bb4:.5 A4:.5 G4", ""),
    ("C7", "C5:.5 D5:.5 E5:.5 G5:.5 Bb4", ""),
    ("F", "A4:2 -", "- C6 F6"),
]
REEL = [
    ("Gm", "Bb4:.5 D5:.5 G5 F5:.5 D5:.5", ""),
    ("Dm", "A4:.5 D5:.5 F5 E5:.5 D5:.5", ""),
    ("Gm", "G4:.5 Bb4:.5 D5 C5:.5 Bb4:.5", ""),
    ("A7", "A4:.5 C#5:.5 E5:2", ""),
    ("Dm", "F5 D5:.5 E5:.5 F5", ""),
    ("Bb", "D5:.5 F5:.5 Bb5 A5:.5 F5:.5", ""),
    ("G7", "G5:.5 F5:.5 D5 B4", ""),
    ("C7", "C5:.5 D5:.5 E5 G4", "- - E6"),
]

OARS = [(0, 0, 0.7)] + [(beat + 0.03 * string, string, 0.45) for beat in (1, 2) for string in (1, 2, 3)]
WAVELETS = [(0.5 * step, string, 0.7) for step, string in enumerate((0, 1, 2, 3, 2, 1))]


EVENING = [
    Verse(CASTING_OFF + OUTWARD, accordion, WAVELETS),
    Verse(CASTING_OFF + HOMEWARD, guitar, OARS),
    Verse(TIDE, guitar, OARS, second=glockenspiel),
    Verse(FAR_LIGHT, accordion, WAVELETS, 0.95),
    Verse(NIGHTCAP, guitar, WAVELETS, solo=True),
    Verse(OARSMEN, accordion, OARS, second=guitar),
    Verse(FAR_LIGHT, guitar, WAVELETS, varied=True),
    Verse(CASTING_OFF + HOMEWARD, accordion, OARS, second=accordion),
]
DANCE = [
    Verse(CASTING_OFF + OUTWARD, accordion, OARS),
    Verse(CASTING_OFF + HOMEWARD, guitar, OARS),
    Verse(SPRAY, accordion, OARS),
    Verse(TIDE, guitar, OARS, second=glockenspiel),
    Verse(OARSMEN, accordion, OARS, second=guitar),
    Verse(NIGHTCAP, accordion, WAVELETS, second=accordion),
    Verse(REEL, guitar, OARS),
    Verse(SPRAY, guitar, OARS, second=accordion),
    Verse(FAR_LIGHT, accordion, OARS),
    Verse(CASTING_OFF + HOMEWARD, guitar, OARS, varied=True),
    Verse(REEL, accordion, OARS, second=accordion),
    Verse(FAR_LIGHT, guitar, OARS, varied=True),
    Verse(OARSMEN, accordion, OARS, varied=True),
    Verse(CASTING_OFF + HOMEWARD, accordion, OARS, second=accordion, varied=True),
]


def inn_theme():
    return perform(EVENING, CHORDS, 3, 94, percussion=[(0, paper(0.5, 900, 1900), 0.012)]).in_room(1.5, 0.28)


def inn_rush():
    heels = [(0, wood(420, 0.09), 0.08), (1, wood(880, 0.06), 0.05), (2, wood(880, 0.06), 0.05), (2.5, wood(990, 0.05), 0.03)]
    return perform(DANCE, CHORDS, 3, 164, percussion=heels).in_room(1.1, 0.2)


def water_under_the_boards(seconds, chance):
    loop = Loop(seconds)
    for number, start in enumerate(np.arange(0, seconds, 3.75)):
        loop.add(start + chance.uniform(0, 1), band(wave(chance.uniform(4, 5.5), 60 + 3 * number), 100, 1400), 0.5, 0.6)
        for _ in range(5):
            loop.add(start + chance.uniform(1, 3), bubble(chance.uniform(260, 700)), chance.uniform(0.3, 0.9), chance.uniform(0.2, 0.8))
    return loop


def inn_ambience():
    """Water, a hull against its post, the hall clock, and a gull on its way home."""
    chance = np.random.RandomState(21)
    loop = water_under_the_boards(30, chance)
    for start in (2.1, 2.5, 9.8, 17.3, 17.8, 24.9):
        loop.add(start, wood(chance.uniform(120, 170), 0.25), 0.5, 0.7)
    for tick in range(20):
        loop.add(1.5 * tick, wood(820 if tick % 2 else 690, 0.05), 0.14, -0.7)
    loop.add(13, band(gull_call(900, 2), 400, 1500), 0.5, 0.5)
    return loop.in_room(1.3, 0.4)


def inn_rain():
    """The same water, rain on it, and the drip into a bucket."""
    chance = np.random.RandomState(22)
    loop = water_under_the_boards(15, chance)
    for side in (-1, 1):
        loop.add(0, noise(15, 900, 6000, 90 + side), 0.14, side)
    for _ in range(500):
        loop.add(chance.uniform(0, 15), wood(chance.uniform(900, 3000), 0.015), chance.uniform(0.1, 0.5), chance.uniform(-0.8, 0.8))
    for drip in range(12):
        loop.add(1.25 * drip, bubble(chance.uniform(900, 1100)), 0.9, 0)
    return loop.in_room(0.9, 0.3)


def desk_bell():
    return fade(ring(1.8, [(2093, 1, 0.5), (2101, 0.7, 0.45), (5230, 0.3, 0.15), (8790, 0.1, 0.05)]), 0.0008, 1)


def steam():
    return fade(noise(1.1, 1800, 7000, 95), 0.08, 0.9)


CLIPS = {
    "Sounds/inn_ambience": (inn_ambience, -18),
    "Sounds/inn_rain": (inn_rain, -16),
    "Sounds/Play/desk_bell": (desk_bell, -9),
    "Sounds/Play/steam": (steam, -17),
}
