"""The café's tune: a stroll in C of 56 bars, and another round of it in a hurry for the last guests."""

from band import Verse, perform
from effects import paper, wood
from instruments import accordion, glockenspiel, guitar

CHORDS = {
    "C": "C2 G3 C4 E4 G4",
    "C/E": "E2 G3 C4 E4 G4",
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

GOSSIP = [
    ("Am", "A4:.5 C5:.5 E5 E5:.5 D5:.5 C5", ""),
    ("Em", "B4:1.5 G4:.5 E4:2", "-:2 G6:.5 E6:.5 B5"),
    ("F", "F4:.5 A4:.5 C5 C5:.5 B4:.5 A4", ""),
    ("C", "G4:1.5 E4:.5 C5:2", "-:2 E6:.5 G6:.5 C7"),
    ("Dm", "D5:.5 F5:.5 A5 A5:.5 G5:.5 F5", ""),
    ("Am", "E5:1.5 C5:.5 A4:2", ""),
    ("D7", "F#4:.5 A4:.5 D5 C5 A4", ""),
    ("G7", "B4:3 -", "- D6 B5 G5"),
]
STEAM = [
    ("F", "A4:2 C5:2", ""),
    ("C/E", "C5:1.5 B4:.5 G4:2", "-:2 E6:2"),
    ("Dm", "F4:2 A4:2", ""),
    ("Am", "E5:3 -", "-:2 C6 E6"),
    ("F", "F5:1.5 E5:.5 C5:2", ""),
    ("Em", "G4:2 B4:2", "-:2 G6:2"),
    ("Dm", "D5:1.5 C5:.5 A4 F4", ""),
    ("G7", "G4:3 -", "- B5 D6 F6"),
]
TRAY = [
    ("C", "G4:.5 C5:.5 E5 G5:.5 E5:.5 C5", ""),
    ("A7", "A4:.5 C#5:.5 E5 G5:2", ""),
    ("D7", "F#5:.5 D5:.5 A4 C5:.5 A4:.5 F#4", ""),
    ("G7", "G4:.5 B4:.5 D5 F5:2", "-:2 G6:.5 F6:.5 D6"),
    ("C7", "E5:.5 C5:.5 Bb4 G4:.5 Bb4:.5 C5", ""),
    ("F", "A4:.5 C5:.5 F5 A5:2", ""),
    ("G7", "F5:.5 E5:.5 D5 B4 D5", ""),
    ("C", "C5:2 -:2", "-:2 G6:.5 E6:.5 C6"),
]

STRUM = [(beat + 0.025 * string, string, 0.5) for beat in (1, 3) for string in (1, 2, 3)] + [(0, 0, 0.7), (2, 0, 0.55)]
RIPPLE = [(0.5 * step, string, 0.7) for step, string in enumerate((0, 1, 2, 3, 1, 2, 3, 2))]
OFFBEATS = [(beat + 0.5 + 0.03 * string, string, 0.36) for beat in range(4) for string in (1, 2, 3)]


THEME = [
    Verse(OPENING + QUESTION, guitar, STRUM),
    Verse(OPENING + ANSWER, accordion, STRUM),
    Verse(WINDOW, guitar, RIPPLE),
    Verse(GOSSIP, accordion, STRUM, second=guitar),
    Verse(TRAY, accordion, STRUM),
    Verse(STEAM, guitar, RIPPLE, solo=True),
    Verse(OPENING + ANSWER, guitar, RIPPLE, second=accordion, varied=True),
]
RUSH = [
    Verse(OPENING + QUESTION, accordion, OFFBEATS),
    Verse(TRAY, guitar, OFFBEATS),
    Verse(GOSSIP, accordion, OFFBEATS),
    Verse(OPENING + ANSWER, guitar, OFFBEATS, second=glockenspiel),
    Verse(WINDOW, accordion, OFFBEATS, varied=True),
    Verse(TRAY, accordion, OFFBEATS, second=accordion),
    Verse(STEAM, guitar, RIPPLE, varied=True),
    Verse(GOSSIP, guitar, OFFBEATS, second=accordion),
    Verse(OPENING + ANSWER, accordion, OFFBEATS, second=accordion, varied=True),
]


def cafe_theme():
    brush = paper(0.14, 2600, 1800)
    brushes = [(beat, brush, 0.02) for beat in (0.9, 2.9)]
    return perform(THEME, CHORDS, 4, 104, walking=True, percussion=brushes).in_room(1.1, 0.22)


def cafe_rush():
    spoons = [(beat, wood(980 if beat % 2 else 740, 0.07), 0.06) for beat in (0, 1, 2, 3)] + [(3.5, wood(980, 0.05), 0.04)]
    return perform(RUSH, CHORDS, 4, 138, walking=True, percussion=spoons).in_room(1.0, 0.2)
