"""Plays a tune from its sheet.

chords   by name: the bass note, then the guitar's four strings from low to high
a bar    its chord, the melody and the glockenspiel's answer; a note lasts one beat unless a length follows the
         colon, and "-" is a rest
picking  what the guitar does in a bar: (beat, string, gain)
"""

import math
import random
from dataclasses import dataclass
from functools import lru_cache
from typing import Callable, Optional

from instruments import accordion, double_bass, glockenspiel, guitar, pitch
from mixing import Loop

GAINS = {accordion: 0.36, guitar: 0.58, glockenspiel: 0.3}


@dataclass
class Verse:
    """Some bars, and how the band plays them."""

    bars: list
    lead: Callable
    picking: list
    gain: float = 1
    second: Optional[Callable] = None  # who goes along below the melody
    varied: bool = False  # long notes end by stepping down the chord
    solo: bool = False  # a quiet verse: no bass, no percussion, and nobody holds the chord


def notes(line):
    """(start, note, length) in beats for each note of one bar."""
    start = 0
    for word in line.split():
        note, _, beats = word.partition(":")
        length = float(beats or 1)
        if note != "-":
            yield start, note, length
        start += length


def moved(note, octaves):
    return note[:-1] + str(int(note[-1]) + octaves)


def below(note, strings, semitones):
    """The chord's nearest note that lies at least so much lower."""
    chord = [moved(string, octaves) for string in strings for octaves in (-1, 0, 1, 2)]
    return max((one for one in chord if pitch(one) < pitch(note) / 2 ** ((semitones - 0.5) / 12)), key=pitch)


def variation(line, strings):
    for start, note, length in line:
        steps = 0 if length < 1 else 1 if length < 2 else 2
        yield start, note, length - steps / 2
        for step in range(steps, 0, -1):
            note = below(note, strings, 2)
            yield start + length - step / 2, note, 0.5


@lru_cache(maxsize=400)
def sound(instrument, note, seconds):
    return glockenspiel(note) if instrument is glockenspiel else instrument(note, seconds)  # nobody damps its bars


def perform(form, chords, beats, per_minute, walking=False, percussion=()):
    """The dry loop. A walking bass also plays in the middle of the bar; percussion is (beat, voice, gain) for each bar."""
    beat = 60 / per_minute
    length = beats * beat
    bars = [(bar, verse) for verse in form for bar in verse.bars]
    loop = Loop(len(bars) * length)
    hand = random.Random(1)

    def play(start, voice, gain, pan):
        # No player is exactly on time or equally loud twice.
        loop.add(start + hand.uniform(0, 0.014), voice, gain * hand.uniform(0.9, 1.05), pan)

    for number, ((chord, melody, answer), verse) in enumerate(bars):
        downbeat = number * length
        breath = 0.9 + 0.15 * math.sin(math.pi * (number % 8) / 7)  # a phrase swells and sinks
        bass, *strings = chords[chord].split()
        tune = list(notes(melody))
        if verse.varied:
            tune = list(variation(tune, strings))
        for start, note, lasting in tune:
            when, seconds = downbeat + start * beat, lasting * beat + 0.07
            octave = verse.lead is glockenspiel
            gain = verse.gain * breath * (0.8 if start % 1 else 1)
            play(when, sound(verse.lead, moved(note, octave), seconds), gain * GAINS[verse.lead], 0.15)
            if verse.second:
                under = moved(below(note, strings, 3), octave)
                play(when, sound(verse.second, under, seconds), 0.5 * gain * GAINS[verse.second], -0.15)
        for when, string, gain in verse.picking:
            play(downbeat + when * beat, sound(guitar, strings[string], length - when * beat + 0.1), 0.22 * gain, -0.4)
        for start, note, _ in notes(answer):
            play(downbeat + start * beat, sound(glockenspiel, note, None), 0.1, 0.45)
        if verse.solo:
            continue
        play(downbeat, sound(double_bass, bass, length / 2 if walking else length), 0.4, 0)
        if walking:
            play(downbeat + length / 2, sound(double_bass, moved(strings[0], -1), length / 2), 0.32, 0)
        if verse.lead is not accordion:
            for note in strings[1:3]:
                play(downbeat, sound(accordion, note, length + 0.05), 0.08, 0.3)
        for when, voice, gain in percussion:
            play(downbeat + when * beat, voice, gain, -0.2)
    return loop
