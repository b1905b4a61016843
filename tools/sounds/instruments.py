"""The band. Each instrument turns a note such as "F#4" into a voice that peaks at 1."""

import numpy as np

from mixing import RATE, band, fade, noise, times

SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
ACCIDENTALS = {"": 0, "#": 1, "b": -1}


def pitch(note):
    semitone = SEMITONES[note[0]] + ACCIDENTALS[note[1:-1]] + 12 * int(note[-1])
    return 440 * 2 ** ((semitone - 57) / 12)


def at_full_level(voice):
    return voice / np.abs(voice).max()


def ring(seconds, modes):
    """Something struck or plucked: modes are (hertz, strength, seconds in which it falls to a third)."""
    t = times(seconds)
    audible = [mode for mode in modes if mode[0] < 0.4 * RATE]
    return at_full_level(sum(strength * np.sin(2 * np.pi * hertz * t) * np.exp(-t / life)
                             for hertz, strength, life in audible))


def resonance(hertz, centre, width):
    return 1 / (1 + ((hertz - centre) / width) ** 2)


def guitar(note, seconds):
    """A nylon string plucked near a fifth of its length, over a wooden body."""
    modes = []
    for n in range(1, 25):
        hertz = pitch(note) * n * np.sqrt(1 + 2e-5 * n * n)
        body = 1 + resonance(hertz, 205, 50) + 0.7 * resonance(hertz, 420, 110) + resonance(hertz, 2400, 900)
        modes.append((hertz, np.sin(np.pi * n * 0.19) / n ** 1.5 * body, 1 / (0.9 + hertz / 420)))
    string = ring(seconds, modes)
    touch = 0.03 * noise(0.06, 300, 2500, 1) + 0.04 * noise(0.06, 3000, 9000, 2)  # fingertip and nail
    string[:len(touch)] += touch * np.exp(-times(0.06) / 0.006)
    return fade(string, 0.002, 0.12)


def double_bass(note, seconds):
    """Plucked, with enough overtones to be heard from a small speaker."""
    modes = [(pitch(note) * n, np.sin(np.pi * n * 0.22) / n ** 1.3, 1 / (0.7 + 0.55 * n)) for n in range(1, 13)]
    return fade(ring(seconds, modes), 0.008, 0.2)


def glockenspiel(note, seconds=2.5):
    """A steel bar, whose overtones are no multiples of its pitch."""
    bar = [(1, 1, 0.7), (2.756, 0.2, 0.16), (5.404, 0.07, 0.05), (8.933, 0.03, 0.02)]
    modes = [(pitch(note) * ratio, strength, life) for ratio, strength, life in bar]
    return fade(ring(seconds, modes), 0.001, seconds / 3)


def accordion(note, seconds):
    """Two reeds tuned a little apart, swelling with the bellows."""
    t = times(seconds)
    reeds = np.zeros(len(t))
    for cents, strength in ((-2, 1), (7, 0.45)):
        hertz = pitch(note) * 2 ** (cents / 1200)
        for n in range(1, int(9000 / hertz)):
            colour = (1 if n % 2 else 0.6) * (1 + resonance(hertz * n, 1300, 500) + 0.8 * resonance(hertz * n, 4500, 1500)) / n ** 1.1
            speaks = 1 - np.exp(-t / (0.012 + 0.005 * n))
            reeds += strength * colour * speaks * np.sin(2 * np.pi * hertz * n * t + n * n + cents)
    bellows = 0.75 + 0.25 * np.sin(np.pi * t / seconds)
    return at_full_level(fade(band(reeds, 120, 7000) * bellows, 0.035, 0.09))
