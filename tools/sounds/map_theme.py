"""The map's tune: a barcarole in D of 64 bars, counted in eighths."""

from band import Verse, perform
from instruments import accordion, glockenspiel, guitar

CHORDS = {
    "A7": "A1 G3 A3 C#4 E4",
    "Bm": "B1 F#3 B3 D4 F#4",
    "C": "C2 G3 C4 E4 G4",
    "D": "D2 A3 D4 F#4 A4",
    "D7": "D2 A3 C4 D4 F#4",
    "E7": "E2 G#3 B3 D4 E4",
    "Em": "E2 G3 B3 E4 G4",
    "F#m": "F#2 F#3 A3 C#4 F#4",
    "F#7": "F#2 E3 A#3 C#4 F#4",
    "G": "G1 G3 B3 D4 G4",
    "Gm": "G1 G3 Bb3 D4 G4",
}

CHART = [
    ("D", "A4:2 D5 F#5:2 E5", ""),
    ("D", "D5:2 A4 F#4:3", ""),
    ("G", "B4:2 D5 G5:2 F#5", ""),
    ("D", "F#5:3 -:3", "-:3 A5 D6 F#6"),
]
OUTWARDS = [
    ("Em", "E5:2 F#5 G5:2 B4", ""),
    ("A7", "C#5:2 D5 E5:3", ""),
    ("Bm", "F#5:2 E5 D5:2 B4", ""),
    ("A7", "A4:3 -:3", "-:3 C#6 E6 A6"),
]
LANDFALL = [
    ("Em", "G5:2 F#5 E5:2 B4", ""),
    ("A7", "C#5:2 E5 G5:2 E5", ""),
    ("D", "F#5:2 E5 D5:3", ""),
    ("D7", "D5:3 -:3", "-:3 F#6 D6 C6"),
]
OPEN_SEA = [
    ("Bm", "F#5:3 D5:2 B4", ""),
    ("F#m", "C#5:3 A4:3", ""),
    ("G", "B4:2 C#5 D5:2 G5", ""),
    ("D", "F#5:3 A5:3", "-:3 D6:3"),
    ("Em", "G5:2 F#5 E5:2 D5", ""),
    ("D", "F#5:2 D5 A4:3", ""),
    ("E7", "B4:2 D5 G#4:2 B4", ""),
    ("A7", "A4:3 -:3", "-:3 E6 C#6 A5"),
]
ISLANDS = [
    ("G", "D5:3 B4:2 D5", ""),
    ("D", "A4:3 F#4:3", "-:3 F#6:3"),
    ("Em", "G4:2 B4 E5:2 D5", ""),
    ("Bm", "D5:3 B4:3", ""),
    ("C", "E5:2 D5 C5:2 G4", ""),
    ("G", "B4:3 D5:3", "-:3 G6:3"),
    ("A7", "C#5:2 B4 A4:2 G4", ""),
    ("D7", "F#4:2 A4 C5:3", ""),
    ("G", "D5:3 B4:2 D5", "D6:3"),
    ("Gm", "D5:2 Bb4 G4:3", ""),
    ("D", "F#4:2 A4 D5:3", ""),
    ("Bm", "F#5:2 D5 B4:3", ""),
    ("Em", "E5:2 F#5 G5:2 E5", ""),
    ("A7", "C#5:2 E5 A4:3", ""),
    ("D", "D5:3 -:3", "-:3 A5 D6 F#6"),
    ("A7", "-:6", "E6:2 C#6 A5:3"),
]
MOORINGS = [
    ("D", "F#4:2 A4 D5:3", ""),
    ("A7", "E5:2 D5 C#5:3", ""),
    ("Bm", "D5:2 C#5 B4:3", ""),
    ("F#7", "A#4:2 C#5 F#4:3", "-:3 C#6:3"),
    ("G", "G4:2 B4 D5:3", ""),
    ("D", "F#5:2 D5 A4:3", ""),
    ("E7", "B4:2 G#4 E5:2 D5", ""),
    ("A7", "C#5:3 -:3", "-:3 A5 C#6 E6"),
]

ROWING = [(0, 0, 0.6), (2, 2, 0.4), (3, 1, 0.5), (5, 3, 0.4)]
SWELL = [(step, string, 0.6) for step, string in enumerate((0, 1, 2, 3, 2, 1))]

FORM = [
    Verse(CHART + OUTWARDS, guitar, ROWING),
    Verse(CHART + LANDFALL, accordion, SWELL),
    Verse(OPEN_SEA[:-1] + LANDFALL[-1:], accordion, ROWING, second=guitar),
    Verse(ISLANDS[:8], guitar, SWELL, solo=True),
    Verse(ISLANDS[8:], accordion, SWELL, 0.9),
    Verse(MOORINGS, guitar, ROWING, second=glockenspiel),
    Verse(OPEN_SEA, guitar, SWELL, varied=True),
    Verse(CHART + LANDFALL[:-1] + OUTWARDS[-1:], accordion, SWELL, second=accordion),
]


def map_theme():
    return perform(FORM, CHORDS, beats=6, per_minute=186, walking=True).in_room(1.6, 0.28)
