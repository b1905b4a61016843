"""The lighthouse's tune: a slow climb in A minor of 40 bars, the sounds of its rooms, and those of the keeper's puzzles."""

import numpy as np

from band import Verse, perform
from effects import bubble, gull_cry, paper, wave, wood
from instruments import accordion, at_full_level, glockenspiel, guitar
from mixing import Loop, band, fade, noise, sequence, times

CHORDS = {
    "Am": "A1 E3 A3 C4 E4",
    "Am9": "A1 E3 B3 C4 E4",
    "C": "C2 G3 C4 E4 G4",
    "D": "D2 F#3 A3 D4 F#4",
    "Dm": "D2 F3 A3 D4 F4",
    "E7": "E2 E3 G#3 D4 E4",
    "Em": "E2 E3 G3 B3 E4",
    "F": "F1 F3 A3 C4 F4",
    "G": "G1 G3 B3 D4 G4",
}

# The glockenspiel is the light: it comes round every fourth bar.
STAIRS = [
    ("Am", "A4:2 B4 C5", ""),
    ("Am9", "E5:3 -", ""),
    ("D", "F#5:2 E5 D5", ""),
    ("Am", "C5:3 -", "- E6 A6 E6"),
    ("F", "A4:2 C5 F5", ""),
    ("C", "E5:2.5 D5:.5 C5", ""),
    ("E7", "B4:2 G#4 B4", ""),
    ("Am9", "A4:3 -", "- B5 E6 B5"),
]
WINDOW = [
    ("F", "C5:2 A4 C5", ""),
    ("G", "D5:2 B4 D5", ""),
    ("Am9", "E5:3 -", ""),
    ("Em", "G5:2 E5 D5", "- B5 E6 G6"),
    ("F", "C5:2 D5 E5", ""),
    ("C", "G4:2 C5 E5", ""),
    ("Dm", "F5:2 D5 A4", ""),
    ("E7", "B4:3 -", "- B5 D6 E6"),
]

KEEPER = [
    ("C", "E4:2 G4 C5", ""),
    ("G", "D5:3 B4", ""),
    ("Am", "C5:2 A4 E4", ""),
    ("Em", "G4:3 -", "- E6 B5 G5"),
    ("F", "A4:2 C5 F5", ""),
    ("C", "E5:2 D5 C5", ""),
    ("D", "F#4:2 A4 D5", ""),
    ("E7", "E5:2 D5 B4", "-:2 G#5 B5"),
]
LOGBOOK = [
    ("Am", "E4 A4 C5 B4", ""),
    ("Em", "G4:3 -", ""),
    ("F", "F4 A4 C5 A4", ""),
    ("C", "G4:3 -", "-:2 E6 G6"),
    ("Dm", "D5 F5 A4 D5", ""),
    ("Am", "C5:2 E5:2", ""),
    ("E7", "D5 B4 G#4 B4", ""),
    ("Am9", "A4:3 -", "- B5 E6 B5"),
]

LANDINGS = [(0, 0, 0.6), (1, 1, 0.4), (2, 2, 0.45), (2.5, 3, 0.35), (3, 1, 0.35)]
STEPS = [(0.5 * step, string, 0.55) for step, string in enumerate((0, 1, 2, 3, 2, 3, 2, 1))]


CLIMB = [
    Verse(STAIRS, guitar, LANDINGS),
    Verse(WINDOW, accordion, STEPS, 0.85),
    Verse(KEEPER, guitar, STEPS, second=accordion),
    Verse(LOGBOOK, guitar, LANDINGS, solo=True),
    Verse(STAIRS, accordion, STEPS, 0.85, second=guitar),
]


def lighthouse_theme():
    return perform(CLIMB, CHORDS, 4, 72).in_room(2.4, 0.42)


def lighthouse_ambience():
    """Wind around the tower, the sea far below, a loose pane and a dripping tap."""
    seconds = 32
    chance = np.random.RandomState(41)
    loop = Loop(seconds)
    turns = 2 * np.pi * times(seconds) / seconds
    for side in (-1, 1):
        gusts = 1 + 0.45 * np.sin(3 * turns + side) + 0.25 * np.sin(5 * turns)
        loop.add(0, noise(seconds, 90, 420, 42 + side) * gusts, 0.16, side)
        whistle = np.clip(np.sin(2 * turns + 0.7 * side), 0, 1) ** 3
        loop.add(0, noise(seconds, 560, 640, 45 + side) * whistle, 0.05, side)
    for number, start in enumerate((1, 7.5, 13, 19.5, 26)):
        loop.add(start, band(wave(6, 70 + 3 * number), 60, 420), 0.5, 0.5 * (-1) ** number)
    for start in (4.1, 4.22, 4.4, 17.6, 17.71, 28.3):
        loop.add(start, wood(chance.uniform(900, 1100), 0.04), 0.12, 0.7)
    for drip in range(8):
        loop.add(4 * drip + 0.6, bubble(1040 if drip % 3 else 880), 0.55, -0.6)
    loop.add(22.4, band(gull_cry(0.5, 880), 300, 1000), 0.16, 0.6)
    return loop.in_room(1.8, 0.4)


def creak(seconds, from_hertz, to_hertz, seed):
    """Wood that sticks and gives, faster and faster."""
    chance = np.random.RandomState(seed)
    start, slips = 0, []
    while start < seconds:
        way = start / seconds
        slips.append((start, chance.uniform(0.5, 1), wood(from_hertz + (to_hertz - from_hertz) * way, 0.05)))
        start += 0.045 - 0.026 * way
    return at_full_level(sequence(*slips))


def door_slides():
    """A heavy leaf rolls aside and hits its post; a little light comes in."""
    rumble = at_full_level(fade(noise(0.7, 60, 380, 51), 0.1, 0.15))
    light = [(0.72 + 0.09 * n, 0.35, glockenspiel(note, 1.4)) for n, note in enumerate(("A5", "C6", "E6", "A6"))]
    return sequence((0, 0.8, rumble), (0, 0.4, creak(0.6, 240, 420, 52)), (0.66, 1, wood(110, 0.35)), *light)


def book():
    return sequence((0, 0.5, paper(0.14, 700, 1500)), (0.06, 1, wood(210, 0.16)))


def heap_falls():
    return sequence(*[(0.07 * n, 1 - 0.12 * n, wood(240 - 22 * n, 0.16)) for n in range(5)], (0.05, 0.4, paper(0.4, 1500, 500)))


def scrap():
    return at_full_level(sequence((0, 1, paper(0.12, 1500, 2900)), (0.07, 0.6, paper(0.09, 2400, 1700))))


def scrap_fits():
    return sequence((0, 0.6, paper(0.1, 1200, 2200)), (0.05, 0.5, glockenspiel("E6", 0.7)), (0.12, 0.5, glockenspiel("A6", 0.8)))


def solved():
    return sequence(*[(0.1 * n, 0.5, guitar(note, 1.4)) for n, note in enumerate(("A3", "E4", "A4"))],
                    *[(0.3 + 0.09 * n, 0.5, glockenspiel(note, 1.5)) for n, note in enumerate(("C6", "E6", "A6", "C7"))])


CLIPS = {
    "Sounds/lighthouse_ambience": (lighthouse_ambience, -18),
    "Sounds/Lighthouse/creak_1": (lambda: creak(0.42, 210, 300, 53), -12),
    "Sounds/Lighthouse/creak_2": (lambda: creak(0.36, 250, 370, 54), -12),
    "Sounds/Lighthouse/door_slides": (door_slides, -6),
    "Sounds/Lighthouse/book": (book, -9),
    "Sounds/Lighthouse/heap_falls": (heap_falls, -8),
    "Sounds/Lighthouse/scrap": (scrap, -11),
    "Sounds/Lighthouse/scrap_fits": (scrap_fits, -9),
    "Sounds/Lighthouse/solved": (solved, -7),
}
