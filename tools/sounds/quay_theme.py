"""The main menu's tune: a slow waltz in G of 64 bars."""

from band import Verse, perform
from instruments import accordion, glockenspiel, guitar

CHORDS = {
    "G": "G2 G3 B3 D4 G4",
    "G/D": "D2 G3 B3 D4 G4",
    "G7": "B1 G3 B3 D4 F4",
    "Am": "A1 E3 A3 C4 E4",
    "A7": "A1 E3 G3 C#4 E4",
    "Bm": "B1 F#3 B3 D4 F#4",
    "B7": "B1 F#3 A3 D#4 F#4",
    "C": "C2 E3 G3 C4 E4",
    "C/G": "G2 E3 G3 C4 E4",
    "Cm": "C2 Eb3 G3 C4 Eb4",
    "D": "D2 F#3 A3 D4 F#4",
    "D7": "D2 F#3 A3 C4 D4",
    "E7": "E2 E3 G#3 B3 D4",
    "Em": "E2 E3 G3 B3 E4",
    "F": "F2 F3 A3 C4 F4",
}

VERSE = [
    ("G", "D4 G4 A4", ""),
    ("Bm", "B4:1.5 A4:.5 F#4", ""),
    ("C", "G4 E5:1.5 D5:.5", ""),
    ("G", "B4:3", "- D6:.5 G6:.5 D6"),
    ("Am", "C5:1.5 B4:.5 A4", ""),
    ("Em", "B4 G4 E4", ""),
    ("A7", "A4:1.5 B4:.5 C#5", ""),
    ("D", "D5:2 -", "- F#6:.5 E6:.5 D6"),
    ("G", "D4 G4 A4", ""),
    ("B7", "B4:1.5 A4:.5 F#4", ""),
    ("Em", "G4 E5:1.5 D5:.5", ""),
    ("C", "C5:2 E5", "- G6"),
    ("G/D", "D5:1.5 B4:.5 G4", ""),
    ("D7", "A4 C5 F#4", ""),
    ("G", "G4:3", "- B5:.5 D6:.5 G6"),
    ("G7", "-:3", "F6 D6 B5"),
]
BRIDGE = [
    ("C", "E5:2 D5:.5 C5:.5", "E6"),
    ("D", "D5 A4 C5", ""),
    ("Bm", "D5:2 C5:.5 B4:.5", "D6"),
    ("Em", "B4 G4 B4", ""),
    ("Am", "C5:1.5 D5:.5 E5", "C6"),
    ("B7", "F#5:1.5 D#5:.5 B4", "F#6"),
    ("Em", "G5:1.5 F#5:.5 E5", "G6"),
    ("D7", "D5 C5 A4", ""),
]
HOMECOMING = [
    ("G", "D4 G4 A4", "D6 G6 A6"),
    ("B7", "B4:1.5 A4:.5 F#4", "B6:1.5 A6:.5 F#6"),
    ("Em", "G4 E5:1.5 D5:.5", "G6"),
    ("Cm", "Eb5:2 C5", "- G6"),
    ("G/D", "D5:1.5 B4:.5 G4", "D6"),
    ("D7", "A4 C5 F#4", ""),
    ("G", "G4:3", "- G6:.5 D6:.5 B5"),
    ("D7", "-:3", "A5"),
]

EVENING = [
    ("C", "E5:2 G4", ""),
    ("G7", "F5:1.5 E5:.5 D5", ""),
    ("Am", "C5:2 A4", ""),
    ("Em", "B4:3", "- G6:.5 E6:.5 B5"),
    ("F", "A4 C5 F5", ""),
    ("C", "E5:2 C5", ""),
    ("D7", "D5:1.5 C5:.5 A4", ""),
    ("G7", "B4:2 D5", "- - F6"),
    ("C", "E5:2 G4", "E6"),
    ("E7", "G#4 B4 D5", ""),
    ("Am", "C5:2 E5", "- - A6"),
    ("F", "F5:1.5 E5:.5 C5", ""),
    ("C/G", "G4 C5 E5", ""),
    ("G7", "D5:1.5 C5:.5 B4", ""),
    ("C", "C5:3", "- E6:.5 G6:.5 C7"),
    ("D7", "-:3", "F#6 D6 A5"),
]
LAMPS = [
    ("Em", "E4 G4 B4", ""),
    ("Bm", "D5:2 B4", ""),
    ("C", "C5 B4 G4", ""),
    ("G", "B4:3", "- D6 B5"),
    ("Am", "A4 C5 E5", ""),
    ("Em", "G5:2 E5", "G6"),
    ("A7", "C#5:1.5 B4:.5 A4", ""),
    ("D7", "D5:2 C5", "- - A5"),
]

WALTZ = [(0, 0, 0.9), (1, 1, 0.6), (1.02, 2, 0.6), (1.04, 3, 0.6), (2, 1, 0.45), (2.02, 2, 0.45), (2.04, 3, 0.45)]
RIPPLE = [(0, 0, 1), (0.5, 1, 0.7), (1, 2, 0.8), (1.5, 3, 0.7), (2, 2, 0.75), (2.5, 1, 0.6)]

FORM = [
    Verse(VERSE, accordion, WALTZ),
    Verse(BRIDGE, guitar, RIPPLE),
    Verse(HOMECOMING[:-1] + VERSE[-1:], accordion, RIPPLE, 1.05),
    Verse(EVENING[:8], guitar, RIPPLE, solo=True),
    Verse(EVENING[8:], accordion, WALTZ, 0.9, second=accordion),
    Verse(LAMPS, guitar, RIPPLE, second=glockenspiel),
    Verse(HOMECOMING, accordion, WALTZ, second=guitar),
]


def quay_theme():
    return perform(FORM, CHORDS, beats=3, per_minute=94).in_room(1.7, 0.28)
