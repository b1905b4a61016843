"""The café's tune: a stroll in C of 32 bars, and the same in a hurry for the last guests."""

from band import perform
from effects import paper, wood
from instruments import accordion, guitar

CHORDS = {
    "C": "C2 G3 C4 E4 G4",
    "C7": "C2 G3 Bb3 E4 G4",
    "Dm": "D2 A3 D4 F4 A4",
    "D7": "D2 A3 C4 D4 F#4",
    "Em": "E2 B3 E4 G4 B4",
    "E7": "E2 G#3 B3 D4 E4",
    "F": "F2 A3 C4 F4 A4",
    "Fm": "F2 Ab3 C4 F4 Ab4",
    "G7": "G1 D3 G3 B3 F4",
    "Am": "A1 E3 A3 C4 E4",
    "A7": "A1 E3 G3 C#4 E4",
}

OPENING = [
    ("C", "E4:.5 G4:.5 C5 B4:.5 C5:.5 E5", ""),
    ("Am", "C5:1.5 A4:.5 E4:2", "-:2 A5:.5 C6:.5 E6"),
    ("Dm", "F4:.5 A4:.5 D5 C#5:.5 D5:.5 F5", ""),
    ("G7", "D5:1.5 B4:.5 G4:2", "-:2 G5:.5 B5:.5 D6"),
]
QUESTION = [
    ("Em", "G4:.5 B4:.5 E5 D5 B4", ""),
    ("A7", "C#5:1.5 A4:.5 E5:2", ""),
    ("D7", "D5 A4:.5 C5:.5 B4 A4", ""),
    ("G7", "G4:3 -", "- G6 F6 D6"),
]
ANSWER = [
    ("C7", "E5 D5:.5 C5:.5 Bb4 G4", ""),
    ("F", "A4:1.5 C5:.5 F5:2", "-:2 A6 F6"),
    ("G7", "E5:.5 D5:.5 B4 A4 B4", ""),
    ("C", "C5:3 -", "- G6 E6 C6"),
]
WINDOW = [
    ("F", "A4:2 C5 F5", "F6"),
    ("Fm", "F5:1.5 D5:.5 Ab4:2", ""),
    ("C", "G4:2 C5 E5", "E6"),
    ("E7", "E5:1.5 D5:.5 B4 G#4", ""),
    ("Am", "A4:1.5 B4:.5 C5 E5", "C6"),
    ("D7", "F#5:1.5 E5:.5 D5 C5", ""),
    ("Dm", "D5 F5 A4 C5", "D6"),
    ("G7", "B4:2 G4 F4", "-:2 B5 D6"),
]

STRUM = [(beat + 0.025 * string, string, 0.5) for beat in (1, 3) for string in (1, 2, 3)] + [(0, 0, 0.7), (2, 0, 0.55)]
RIPPLE = [(0.5 * step, string, 0.7) for step, string in enumerate((0, 1, 2, 3, 1, 2, 3, 2))]
OFFBEATS = [(beat + 0.5 + 0.03 * string, string, 0.36) for beat in range(4) for string in (1, 2, 3)]


def form(plain, flowing):
    return [
        (OPENING + QUESTION, guitar, 0.6, plain),
        (OPENING + ANSWER, accordion, 0.33, plain),
        (WINDOW, guitar, 0.62, flowing),
        (OPENING + ANSWER, accordion, 0.35, flowing),
    ]


def cafe_theme():
    brush = paper(0.14, 2600, 1800)
    brushes = [(beat, brush, 0.02) for beat in (0.9, 2.9)]
    return perform(form(STRUM, RIPPLE), CHORDS, 4, 104, walking=True, percussion=brushes).in_room(1.1, 0.22)


def cafe_rush():
    spoons = [(beat, wood(980 if beat % 2 else 740, 0.07), 0.06) for beat in (0, 1, 2, 3)] + [(3.5, wood(980, 0.05), 0.04)]
    return perform(form(OFFBEATS, OFFBEATS), CHORDS, 4, 138, walking=True, percussion=spoons).in_room(1.0, 0.2)
