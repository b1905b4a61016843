"""Laying sounds side by side. A voice is a mono array; a track has two rows, left and right."""

import numpy as np

RATE = 44100


def times(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def fade(voice, attack, release):
    """The voice with a smooth start and end, so that neither clicks."""
    t = np.arange(voice.shape[-1]) / RATE
    rise = np.clip(t / attack, 0, 1)
    fall = np.clip((t[-1] - t) / release, 0, 1)
    return voice * np.sin(rise * np.pi / 2) ** 2 * np.sin(fall * np.pi / 2) ** 2


def band(sound, low, high):
    """Keeps what lies between two frequencies. The filter wraps around, so a loop stays a loop."""
    hertz = np.maximum(np.fft.rfftfreq(sound.shape[-1], 1 / RATE), 1e-3)
    gain = 1 / np.sqrt((1 + (low / hertz) ** 4) * (1 + (hertz / high) ** 4))
    return np.fft.irfft(np.fft.rfft(sound) * gain, sound.shape[-1])


def noise(seconds, low, high, seed):
    """Noise between two frequencies, with a mean square of 1."""
    hiss = band(np.random.RandomState(seed).standard_normal(round(seconds * RATE)), low, high)
    return hiss / hiss.std()


def sequence(*entries):
    """One voice out of (start in seconds, gain, voice) entries."""
    placed = [np.pad(gain * voice, (round(start * RATE), 0)) for start, gain, voice in entries]
    length = max(map(len, placed))
    return sum(np.pad(voice, (0, length - len(voice))) for voice in placed)


class Loop:
    """A stereo track on which whatever rings past the end carries on at the beginning."""

    def __init__(self, seconds):
        self.track = np.zeros((2, round(seconds * RATE)))

    def add(self, start, voice, gain, pan):
        """pan: -1 is left, 1 is right."""
        where = (round(start * RATE) + np.arange(len(voice))) % self.track.shape[1]
        angle = (pan + 1) * np.pi / 4
        self.track[0, where] += voice * gain * np.cos(angle)
        self.track[1, where] += voice * gain * np.sin(angle)

    def in_room(self, seconds, wet):
        """The track with an echo that falls by 60 dB in the given time."""
        length = self.track.shape[1]
        decay = 10 ** (-3 * times(seconds) / seconds)
        echo = np.array([fade(noise(seconds, 200, 3500, side) * decay, 0.03, 0.1) for side in (0, 1)])
        echo /= np.linalg.norm(echo, axis=1, keepdims=True)
        return self.track + wet * np.fft.irfft(np.fft.rfft(self.track) * np.fft.rfft(echo, length), length)
