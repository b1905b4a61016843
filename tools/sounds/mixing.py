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


def quick_size(length):
    """A size for a transform that holds so many samples; most lengths themselves take a hundred times as long."""
    return 1 << (length - 1).bit_length()


def loudness(track):
    """In LUFS, by ITU-R BS.1770: how loud a person hears the track, its quiet passages left out."""
    size = quick_size(track.shape[-1])
    turn = np.exp(-2j * np.pi * np.fft.rfftfreq(size, 1 / RATE) / 48000)  # the filters are given for that rate
    head = np.polyval((1.19839281, -2.69169618, 1.53512486), turn) / np.polyval((0.73248077, -1.69065929, 1), turn)
    bass = np.polyval((1, -2, 1), turn) / np.polyval((0.99007225, -1.99004745, 1), turn)
    heard = np.fft.irfft(np.fft.rfft(track, size) * np.abs(head * bass), size)
    energy = np.cumsum(np.pad((heard ** 2).sum(axis=0), (1, 0)))
    starts = np.arange(0, track.shape[-1] - 0.4 * RATE, 0.1 * RATE).astype(int)
    power = (energy[starts + int(0.4 * RATE)] - energy[starts]) / (0.4 * RATE)
    audible = power[power > 1e-7]
    return 10 * np.log10(audible[audible > audible.mean() / 10].mean()) - 0.691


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
        size = quick_size(length + round(seconds * RATE))
        decay = 10 ** (-3 * times(seconds) / seconds)
        echo = np.array([fade(noise(seconds, 200, 6000, side) * decay, 0.03, 0.1) for side in (0, 1)])
        echo /= np.linalg.norm(echo, axis=1, keepdims=True)
        sound = np.fft.irfft(np.fft.rfft(self.track, size) * np.fft.rfft(echo, size), size)
        sound[:, :size - length] += sound[:, length:]
        return self.track + wet * sound[:, :length]
