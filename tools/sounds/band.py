"""Plays a tune from its sheet.

chords   by name: the bass note, then the guitar's four strings from low to high
a bar    its chord, the melody and the glockenspiel's answer; a note lasts one beat unless a length follows the
         colon, and "-" is a rest
picking  what the guitar does in a bar: (beat, string, gain)
form     sections of (bars, who plays the melody, how loudly, picking)
"""

import random

from instruments import accordion, double_bass, glockenspiel, guitar
from mixing import Loop


def notes(line, beat):
    """(start, note, length) in seconds for each note of one bar."""
    start = 0
    for word in line.split():
        note, _, beats = word.partition(":")
        length = float(beats or 1) * beat
        if note != "-":
            yield start, note, length
        start += length


def lowered(note):
    return note[:-1] + str(int(note[-1]) - 1)


def perform(form, chords, beats, per_minute, walking=False, percussion=()):
    """The dry loop. A walking bass also plays in the middle of the bar; percussion is (beat, voice, gain) for each bar."""
    beat = 60 / per_minute
    bar = beats * beat
    bars = [(one, *playing) for section, *playing in form for one in section]
    loop = Loop(len(bars) * bar)
    hand = random.Random(1)

    def play(start, voice, gain, pan):
        # No player is exactly on time or equally loud twice.
        loop.add(start + hand.uniform(0, 0.014), voice, gain * hand.uniform(0.9, 1.05), pan)

    for number, ((chord, melody, answer), lead, lead_gain, picking) in enumerate(bars):
        downbeat = number * bar
        bass, *strings = chords[chord].split()
        play(downbeat, double_bass(bass, bar / 2 if walking else bar), 0.4, 0)
        if walking:
            play(downbeat + bar / 2, double_bass(lowered(strings[0]), bar / 2), 0.32, 0)
        for when, string, gain in picking:
            play(downbeat + when * beat, guitar(strings[string], bar - when * beat + 0.1), 0.22 * gain, -0.4)
        for start, note, length in notes(melody, beat):
            play(downbeat + start, lead(note, length + 0.07), lead_gain, 0.15)
        for start, note, _ in notes(answer, beat):
            play(downbeat + start, glockenspiel(note), 0.1, 0.45)
        if lead is not accordion:
            for note in strings[1:3]:
                play(downbeat, accordion(note, bar + 0.05), 0.08, 0.3)
        for when, voice, gain in percussion:
            play(downbeat + when * beat, voice, gain, -0.2)
    return loop
