"""The interface's wood, paper, cups and bell, and the sound of the harbour."""

import numpy as np

from instruments import at_full_level, pitch, ring
from mixing import RATE, Loop, band, fade, noise, sequence, times


def wood(hertz, seconds=0.12):
    life = seconds / 6
    block = ring(seconds, [(hertz, 1, life), (hertz * 2.3, 0.4, life / 2), (hertz * 4.1, 0.18, life / 4)])
    tap = 0.12 * noise(seconds, 900, 4500, 2) * np.exp(-times(seconds) / 0.003)
    return fade(block + tap, 0.0008, seconds / 3)


def paper(seconds, from_hertz, to_hertz):
    """A sheet drawn over a table, its hiss gliding from one pitch to another."""
    progress = times(seconds) / seconds
    before = noise(seconds, from_hertz, 2 * from_hertz, 3)
    after = noise(seconds, to_hertz, 2 * to_hertz, 4)
    return at_full_level(fade(before * (1 - progress) + after * progress, seconds * 0.45, seconds * 0.55))


def clink(hertz, seconds=0.4):
    modes = [(hertz, 1, seconds / 5), (hertz * 1.51, 0.4, seconds / 7), (hertz * 2.67, 0.25, seconds / 12)]
    return fade(ring(seconds, modes), 0.0005, seconds / 3)


def button_click():
    return sequence((0, 1, wood(pitch("D5"))), (0, 0.45, wood(pitch("D4"))))


def button_hover():
    return wood(pitch("B5"), 0.06)


def popup_show():
    return sequence((0, 0.4, paper(0.22, 500, 1700)),
                    (0.06, 0.7, wood(pitch("G4"), 0.25)),
                    (0.14, 1, wood(pitch("D5"), 0.35)))


def popup_hide():
    return sequence((0, 0.4, paper(0.2, 1500, 450)),
                    (0.02, 0.7, wood(pitch("D5"), 0.18)),
                    (0.1, 0.9, wood(pitch("G4"), 0.25)))


def toggle():
    return sequence((0, 0.7, wood(pitch("G5"), 0.06)), (0.05, 1, wood(pitch("D6"), 0.09)))


def refuse():
    return sequence((0, 1, wood(pitch("Eb4"), 0.2)), (0.13, 1, wood(pitch("C4"), 0.3)))


def bell():
    """A counter bell; its two lowest modes beat against each other."""
    hertz = pitch("G6")
    modes = [(hertz, 1, 0.4), (hertz + 4, 0.4, 0.45), (hertz * 2.71, 0.35, 0.18), (hertz * 5.1, 0.12, 0.06)]
    return fade(ring(1.6, modes), 0.0008, 0.5)


def coin():
    """A coin that lands in a saucer and settles."""
    return sequence((0, 0.8, clink(2350, 0.2)), (0.07, 1, clink(3136, 0.5)), (0.15, 0.3, clink(3136, 0.3)))


def gull_cry(seconds, hertz):
    """The pitch leaps up and sinks away, with a rasp on it."""
    t = times(seconds)
    contour = np.interp(t / seconds, (0, 0.14, 0.45, 1), (0.72, 1.12, 1, 0.7))
    phase = 2 * np.pi * np.cumsum(hertz * contour * (1 + 0.012 * noise(seconds, 40, 160, 5))) / RATE
    throat = sum(strength * np.sin(n * phase) for n, strength in enumerate((0.6, 1, 0.6, 0.3, 0.12), 1))
    return at_full_level(fade(band(throat, 700, 2600), 0.03, seconds * 0.55))


def gull_call(hertz, repeats):
    """One long cry and some short ones."""
    short = [(0.7 + 0.3 * n, 0.8 * 0.85 ** n, gull_cry(0.22, hertz * (0.97 - 0.015 * n))) for n in range(repeats)]
    return sequence((0, 1, gull_cry(0.55, hertz)), *short)


def wave(seconds, seed):
    """A swell against the wall, then the foam running off."""
    swell = fade(noise(seconds * 0.7, 130, 650, seed), seconds * 0.3, seconds * 0.4)
    foam = fade(noise(seconds * 0.8, 700, 3000, seed + 1), seconds * 0.18, seconds * 0.62)
    lapping = np.exp(0.3 * noise(seconds * 0.8, 2, 9, seed + 2))
    return sequence((0, 1, swell), (seconds * 0.2, 0.4, foam * lapping))


def bubble(hertz):
    t = times(0.09)
    return fade(np.sin(2 * np.pi * hertz * (t + 4 * t * t)) * np.exp(-t / 0.02), 0.003, 0.03)


def quay_ambience():
    seconds = 36
    chance = np.random.RandomState(6)
    loop = Loop(seconds)
    for side in (-1, 1):
        loop.add(0, noise(seconds, 90, 500, 8 + side), 0.25, side)
    for number, start in enumerate((0, 4.2, 9.1, 13, 18.3, 22.4, 27.5, 31.6)):
        loop.add(start, wave(chance.uniform(5.5, 7.5), 10 + 3 * number), chance.uniform(0.6, 1), 0.4 * (-1) ** number)
        for _ in range(12):
            drop = bubble(chance.uniform(350, 1100))
            loop.add(start + chance.uniform(2, 5), drop, chance.uniform(0.2, 0.8), chance.uniform(-0.7, 0.7))
    gulls = [(4, 930, 3, 1.5, -0.6), (17.8, 1040, 0, 0.9, 0.7), (26.6, 860, 4, 1.1, 0.3)]
    for start, hertz, repeats, gain, pan in gulls:
        loop.add(start, gull_call(hertz, repeats), gain, pan)
    return loop.in_room(1.4, 0.45)
