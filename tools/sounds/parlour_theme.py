"""The parlour's tune: 40 slow bars in A for an armchair by the stove."""

from band import Verse, perform
from effects import wood
from instruments import accordion, glockenspiel, guitar

CHORDS = {
    "A": "A1 E3 A3 C#4 E4",
    "A7": "A1 E3 G3 C#4 E4",
    "B7": "B1 F#3 A3 D#4 F#4",
    "Bm7": "B1 F#3 A3 D4 F#4",
    "C#m": "C#2 E3 G#3 C#4 E4",
    "D": "D2 F#3 A3 D4 F#4",
    "Dm": "D2 F3 A3 D4 F4",
    "E7": "E2 E3 G#3 D4 E4",
    "F#m": "F#2 F#3 A3 C#4 F#4",
    "G": "G1 G3 B3 D4 G4",
}

ARMCHAIR = [
    ("A", "E4 A4 C#5:1.5 B4:.5", ""),
    ("F#m", "A4:2 F#4:2", ""),
    ("D", "F#4 A4 D5:1.5 C#5:.5", ""),
    ("A", "C#5:3 -", "-:2 E6 A6"),
]
LETTERS = [
    ("Bm7", "D5:1.5 C#5:.5 B4 F#4", ""),
    ("E7", "G#4:1.5 B4:.5 D5:2", ""),
    ("C#m", "E5:1.5 C#5:.5 G#4:2", ""),
    ("E7", "B4:3 -", "- G#6 E6 D6"),
]
EMBERS = [
    ("Dm", "F5:1.5 E5:.5 D5 A4", ""),
    ("A", "C#5:1.5 B4:.5 A4 E4", ""),
    ("E7", "G#4 B4 D5 B4", ""),
    ("A", "A4:3 -", "- C#6 E6 A6"),
]
SHELF = [
    ("D", "F#5:1.5 E5:.5 D5:2", ""),
    ("A", "C#5:2 E5:2", "-:2 A6:2"),
    ("Bm7", "D5:1.5 C#5:.5 B4:2", ""),
    ("F#m", "A4:2 C#5:2", ""),
    ("D", "D5 E5 F#5 A4", ""),
    ("B7", "B4 D#5 F#5:2", "-:2 B5 D#6"),
    ("E7", "E5:1.5 D5:.5 B4 G#4", ""),
    ("A7", "A4:2 G4:2", ""),
]
MUSIC_BOX = [
    ("D", "A4 D5 F#5 D5", ""),
    ("G", "B4 D5 G5:2", ""),
    ("A7", "G5:1.5 E5:.5 C#5:2", ""),
    ("D", "F#5:2 D5:2", ""),
    ("Bm7", "F#5 D5 B4 D5", ""),
    ("Dm", "F5 D5 A4:2", ""),
    ("A", "C#5 E5 A4:2", ""),
    ("E7", "B4:2 G#4:2", ""),
]

FIRELIGHT = [(0, 0, 0.6), (1, 1, 0.45), (2, 2, 0.5), (2.5, 3, 0.35), (3, 2, 0.4)]
ROCKING = [(0.5 * step, string, 0.55) for step, string in enumerate((0, 1, 2, 3, 1, 2, 3, 2))]

FORM = [
    Verse(ARMCHAIR + LETTERS, guitar, FIRELIGHT),
    Verse(ARMCHAIR + EMBERS, accordion, ROCKING, 0.85),
    Verse(SHELF, guitar, ROCKING, second=accordion),
    Verse(MUSIC_BOX, glockenspiel, ROCKING, solo=True),
    Verse(ARMCHAIR + EMBERS, guitar, FIRELIGHT, second=guitar, varied=True),
]


def parlour_theme():
    clock = [(beat, wood(1900 if beat % 2 else 1600, 0.04), 0.02) for beat in range(4)]
    return perform(FORM, CHORDS, beats=4, per_minute=76, percussion=clock).in_room(1.2, 0.26)
