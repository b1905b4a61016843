"""What is heard in and around a level. Most are a small thing and a few notes; those of play lie in C, like the café."""

import numpy as np

from effects import bubble, clink, coin, gull_cry, paper, wood
from instruments import accordion, at_full_level, double_bass, glockenspiel, guitar, pitch, ring
from mixing import RATE, Loop, band, fade, noise, sequence, times


def run(instrument, line, step, seconds):
    """Notes one after another, each a little louder; those joined by + sound together."""
    return sequence(*[(step * number, 0.75 + 0.05 * number, instrument(note, seconds))
                      for number, word in enumerate(line.split()) for note in word.split("+")])


def knock(note, seconds):
    return wood(pitch(note), seconds)


def chime(line, step=0.07, seconds=0.9):
    return run(glockenspiel, line, step, seconds)


def knocks(line, step=0.07, seconds=0.14):
    return run(knock, line, step, seconds)


def pop(from_hertz, to_hertz, seconds=0.1):
    t = times(seconds)
    hertz = np.geomspace(from_hertz, to_hertz, len(t))
    return at_full_level(fade(np.sin(2 * np.pi * np.cumsum(hertz) / RATE) * np.exp(-3 * t / seconds), 0.003, seconds / 3))


def scatter(count, seconds, seed, make):
    """Many small things at chance moments; `make` takes a number from 0 to 1."""
    chance = np.random.RandomState(seed)
    return at_full_level(sequence(*[(chance.uniform(0, seconds), chance.uniform(0.3, 1), make(chance.uniform()))
                                    for _ in range(count)]))


def hiss(seconds, low, high, seed=7):
    return at_full_level(fade(noise(seconds, low, high, seed), seconds * 0.1, seconds * 0.7))


def pour(seconds=0.5):
    """The cup's note rises as it fills."""
    drops = [(seconds * n / 22, 0.5 + 0.4 * (n * 7 % 5) / 5, bubble(420 + 26 * n + 90 * (n * 5 % 3))) for n in range(22)]
    return at_full_level(sequence((0, 0.3, hiss(seconds + 0.1, 900, 3200)), *drops))


def steps(left, right):
    return after(wood(left, 0.08), 0.31, wood(right, 0.08), 0.8)


def simmer():
    return scatter(26, 0.7, 3, lambda x: bubble(260 + 520 * x))


def sizzle(seconds=0.9):
    crackles = scatter(60, seconds * 0.8, 4, lambda x: wood(2400 + 2600 * x, 0.012))
    return sequence((0, 0.7, hiss(seconds, 2500, 7000)), (0, 0.8, crackles))


def scribble():
    return sequence(*[(0.08 * n, 1 - 0.1 * n, paper(0.09, 2400 + 500 * (n % 2), 3000 - 700 * (n % 2))) for n in range(4)])


def rub():
    return sequence(*[(0.16 * n, 0.9, paper(0.2, *((500, 1300) if n % 2 else (1300, 500)))) for n in range(4)])


def cups():
    return sequence((0, 0.7, clink(1900, 0.2)), (0.08, 1, clink(2500, 0.3)), (0.19, 0.5, clink(2150, 0.25)))


def timer(note):
    hertz = pitch(note)
    return fade(ring(1.2, [(hertz, 1, 0.3), (hertz + 5, 0.4, 0.3), (hertz * 2.71, 0.3, 0.12)]), 0.0008, 0.4)


def smoke(note):
    return sequence((0, 0.8, hiss(0.8, 500, 2400)), (0, 0.8, pop(pitch(note), pitch(note) / 2, 0.35)))


def till():
    return sequence((0, 0.7, knocks("C5 E5", 0.05, 0.06)), (0.1, 0.7, timer("C7")), (0.16, 0.6, coin()))


def ratchet(count, step, hertz):
    return sequence(*[(step * n, 1 if n % 2 else 0.7, wood(hertz * (1.12 if n % 2 else 1), 0.04)) for n in range(count)])


def fanfare(line, step, chord, seconds=1.2):
    """The accordion leads up to a chord of the whole band."""
    end = step * len(line.split())
    notes = chord.split()
    return sequence((0, 0.6, run(accordion, line, step, step + 0.05)),
                    (end, 0.3, run(accordion, "+".join(notes[1:]), 0, seconds)),
                    (end, 0.3, run(guitar, " ".join(notes[1:]), 0.025, seconds)),
                    (end, 0.6, double_bass(notes[0], seconds)))


def with_sparkle(sound, start, line):
    return sequence((0, 1, at_full_level(sound)), (start, 0.45, at_full_level(chime(line, 0.06, 1.1))))


def after(first, seconds, second, gain=1):
    return sequence((0, 1, at_full_level(first)), (seconds, gain, at_full_level(second)))


def cafe_ambience():
    """A stove, the wind behind the panes, a clock, and now and then a cup."""
    seconds = 30
    chance = np.random.RandomState(11)
    loop = Loop(seconds)
    gusts = 1 + 0.5 * np.sin(2 * np.pi * 2 * times(seconds) / seconds)
    for side in (-1, 1):
        loop.add(0, noise(seconds, 70, 320, 21 + side) * gusts, 0.1, side)
    for second in range(seconds):
        loop.add(second, wood(1500 if second % 2 else 1250, 0.04), 0.1, 0.5)
    for _ in range(70):
        loop.add(chance.uniform(0, seconds), wood(chance.uniform(1200, 3600), 0.015), chance.uniform(0.05, 0.3), -0.7)
    for start in (3.3, 11.7, 16.2, 25.4):
        loop.add(start, band(cups(), 400, 2600), 0.25, chance.uniform(-0.6, 0.6))
    for start, hertz in ((7.5, 940), (21, 860), (21.7, 840)):
        loop.add(start, band(gull_cry(0.5, hertz), 300, 1100), 0.25, 0.7)
    return loop.in_room(0.8, 0.35)


# By name below Sounds/: what makes the clip, and its peak in dB. What is heard at every tap is short and soft.
CLIPS = {
    "Play/job": (lambda: after(knock("G5", 0.08), 0, pop(500, 900, 0.06), 0.6), -9),
    "Play/pick_1": (lambda: after(pop(420, 840), 0.04, clink(2093, 0.22), 0.6), -8),
    "Play/pick_2": (lambda: after(pop(470, 940), 0.04, clink(2349, 0.22), 0.6), -8),
    "Play/steps_1": (lambda: steps(190, 165), -20),  # the two of one round of a walk
    "Play/steps_2": (lambda: steps(176, 182), -20),
    "Play/think": (lambda: run(guitar, "E4 G4", 0.16, 0.4), -16),
    "Play/order": (lambda: after(pop(330, 660), 0.05, chime("G5 C6", 0.09, 0.6), 0.8), -9),
    "Play/score": (lambda: after(coin(), 0, knock("C5", 0.1), 0.4), -10),
    "Play/served": (lambda: run(guitar, "C5 E5 G5", 0.06, 0.6), -7),
    "Play/full_order": (lambda: chime("C6 E6 G6 C7", 0.055), -9),
    "Play/combo": (lambda: chime("G5 C6 E6 G6 E6+C7", 0.05), -8),
    "Play/lost": (lambda: after(run(accordion, "E4 Eb4 D4", 0.2, 0.28), 0.42, double_bass("G2", 0.5), 0.8), -7),
    "Play/cutlery": (cups, -14),
    "Play/to_the_till": (lambda: after(knocks("E5 G5", 0.08), 0.16, clink(3136, 0.25), 0.5), -11),
    "Play/till": (till, -6),
    "Play/tidy": (lambda: after(paper(0.18, 500, 1500), 0.14, knocks("G4 C5", 0.07, 0.1), 0.7), -14),
    "Play/hands": (lambda: after(wood(420, 0.05), 0.05, paper(0.14, 600, 1600), 0.7), -13),
    "Play/pour": (pour, -10),
    "Play/simmer": (simmer, -10),
    "Play/sizzle": (sizzle, -10),
    "Play/scribble": (scribble, -12),
    "Play/stir": (lambda: after(ratchet(6, 0.09, 620), 0, simmer(), 0.4), -11),
    "Play/wind_up": (lambda: ratchet(8, 0.05, 1300), -11),
    "Play/lid": (lambda: after(knock("C4", 0.16), 0.03, clink(880, 0.3), 0.5), -9),
    "Play/shelf": (lambda: after(paper(0.16, 700, 1500), 0.1, knock("E4", 0.14)), -10),
    "Play/restock": (lambda: knocks("C4 E4 G4 C5", 0.08, 0.18), -8),
    "Play/done_food": (lambda: timer("E6"), -7),
    "Play/done_drink": (lambda: after(timer("G6"), 0, hiss(0.5, 2000, 4500), 0.2), -7),
    "Play/done_text": (lambda: after(paper(0.18, 900, 2600), 0.12, timer("C7")), -8),
    "Play/done": (lambda: timer("C6"), -7),
    "Play/waiting": (lambda: np.pad(ratchet(2, 0.25, 1568), (0, round(0.71 * RATE))), -16),  # repeated, so a second long
    "Play/burned_food": (lambda: after(smoke("A3"), 0, sizzle(0.6), 0.4), -6),
    "Play/boiled_over": (lambda: after(smoke("C4"), 0, simmer(), 0.6), -6),
    "Play/crumpled": (lambda: scatter(14, 0.35, 9, lambda x: paper(0.07, 900 + 1500 * x, 2400 - 900 * x)), -9),
    "Play/spoiled": (lambda: smoke("G3"), -7),
    "Play/add_drink": (lambda: after(pour(0.3), 0.25, chime("G6"), 0.6), -9),
    "Play/start_food": (lambda: after(pop(220, 150, 0.14), 0, knock("G4", 0.1), 0.5), -9),
    "Play/add_food": (lambda: after(pop(260, 170, 0.14), 0.08, chime("E6"), 0.6), -9),
    "Play/add_text": (lambda: after(scribble(), 0.3, chime("C6"), 0.7), -10),
    "Play/appears": (lambda: after(paper(0.22, 500, 2200), 0.12, pop(300, 800, 0.14)), -9),
    "Play/vanishes": (lambda: after(pop(800, 280, 0.14), 0, paper(0.26, 2200, 500), 0.7), -10),
    "Play/skipper_1": (lambda: after(gull_cry(0.2, 1050), 0.2, gull_cry(0.16, 990), 0.8), -8),
    "Play/skipper_2": (lambda: after(gull_cry(0.15, 1120), 0.16, gull_cry(0.26, 1010), 0.9), -8),
    "Play/found": (lambda: after(pop(400, 1000), 0.05, chime("E6 A6 C7", 0.06)), -7),
    "Play/star_1": (lambda: with_sparkle(run(guitar, "C4 E4 G4", 0.03, 1), 0.05, "G5 C6 E6"), -5),
    "Play/star_2": (lambda: with_sparkle(run(guitar, "F4 A4 C5", 0.03, 1), 0.05, "A5 C6 F6 A6"), -5),
    "Play/star_3": (lambda: with_sparkle(fanfare("G4 B4", 0.09, "C2 C5 E5 G5", 0.9), 0.18, "C6 E6 G6 C7 E7"), -4),
    "Play/built": (lambda: after(knocks("C4 C4 G4", 0.13, 0.2), 0.36, chime("C6+E6+G6"), 0.8), -6),
    "Play/objective_won": (lambda: with_sparkle(fanfare("E4 G4 A4", 0.11, "C2 E4 G4 C5", 0.8), 0.33, "C6 G6 C7"), -5),
    "Play/objective_lost": (lambda: run(guitar, "A4 F4 D4+F3", 0.2, 0.9), -7),
    "Play/level_won": (lambda: with_sparkle(fanfare("G4 C5 E5 D5 E5", 0.14, "C2 E4 G4 C5 G5", 1.5), 0.7, "C6 E6 G6 C7"), -4),
    "Play/level_lost": (lambda: fanfare("E5 C5 A4 G#4", 0.26, "A1 A3 C4 E4", 1.4), -6),
    "Play/last_guest": (lambda: sequence((0, 0.8, timer("G6")), (0.16, 0.9, timer("G6")), (0.42, 1, timer("C7"))), -6),
    "Play/bubble": (lambda: pop(380, 760, 0.09), -13),
    "Play/panel": (lambda: after(paper(0.2, 700, 1800), 0.15, knock("G5", 0.08), 0.8), -12),

    # Named after the animation that they go with.
    "Acts/clean": (rub, -13),
    "Acts/no": (lambda: run(guitar, "Eb4 C4", 0.14, 0.25), -9),
    "Acts/cash": (lambda: ratchet(4, 0.07, 900), -14),
    "Acts/sweep": (lambda: after(paper(0.2, 500, 2600), 0.16, paper(0.16, 2200, 900), 0.5), -10),
    "Acts/pinch": (lambda: after(knocks("C6 E6", 0.06, 0.05), 0.16, knock("C6", 0.05), 0.9), -9),
    "Acts/tumble": (lambda: after(pop(420, 1300, 0.3), 0.55, scatter(5, 0.4, 3, lambda x: wood(500 + 400 * x, 0.07)), 0.8), -8),
    "Acts/drink": (lambda: after(clink(2350, 0.2), 0.25, scatter(4, 0.2, 2, lambda x: bubble(300 + 200 * x)), 0.6), -18),

    "Results/star_1": (lambda: after(knock("C4", 0.2), 0, chime("C6+G6", 0, 1.2)), -6),
    "Results/star_2": (lambda: after(knock("E4", 0.2), 0, chime("E6+C7", 0, 1.2)), -6),
    "Results/star_3": (lambda: after(knock("G4", 0.2), 0, chime("G6+C7 E7 G7", 0.07, 1.4)), -5),
    "Results/diamond": (lambda: chime("E7 B6 G7 E7+B7", 0.05), -9),
    "Results/coin": (lambda: clink(3136, 0.12), -16),
    "Results/lands": (lambda: after(knock("C5", 0.14), 0, chime("C7", 0, 0.6), 0.6), -9),
    "Results/unlock": (lambda: after(ratchet(3, 0.06, 700), 0.2, chime("G5 C6 G6", 0.07)), -7),
    "Results/keepsake": (lambda: after(paper(0.35, 500, 2600), 0.32, with_sparkle(run(accordion, "E4+C5 G4+E5 C5+G5", 0.16, 0.34), 0.4, "C6 E6 G6 C7"), 1.3), -6),
    "Results/complete": (lambda: fanfare("C5 E5", 0.12, "C2 E4 G4 C5 G5", 1), -5),

    "Puzzles/gear_placed": (lambda: after(knock("A3", 0.12), 0, clink(620, 0.3), 0.8), -8),
    "Puzzles/gears_turn": (lambda: ratchet(14, 0.085, 520), -11),
    "Puzzles/pipe_turns": (lambda: after(ratchet(3, 0.04, 800), 0.12, clink(520, 0.35)), -9),
    "Puzzles/pipe_flows": (lambda: pour(1.3), -9),
    "Puzzles/peg": (lambda: knocks("E5 A5", 0.04, 0.08), -9),
    "Puzzles/lock_opens": (lambda: after(after(clink(700, 0.2), 0.1, knock("C4", 0.2)), 0.3, chime("C6 E6 G6 C7")), -6),
    "Puzzles/slide": (lambda: hiss(0.45, 150, 700), -10),
    "Puzzles/arrives": (lambda: after(knock("C4", 0.2), 0.06, chime("G5 C6 E6")), -7),
    "Puzzles/bump": (lambda: after(wood(130, 0.25), 0, wood(210, 0.12), 0.6), -6),
    "Puzzles/crush": (lambda: scatter(12, 0.2, 5, lambda x: wood(250 + 900 * x, 0.08)), -7),
    "Puzzles/spotted": (lambda: after(knock("G5", 0.08), 0.03, chime("E6 G6")), -8),
    "Puzzles/toss": (lambda: after(pop(260, 620, 0.08), 0, paper(0.22, 900, 2600), 0.6), -10),
    "Puzzles/piece_done": (lambda: chime("C6 G6", 0.08), -8),
    "Puzzles/bellows": (lambda: after(hiss(0.3, 220, 1300), 0.02, wood(150, 0.12), 0.5), -8),
    "Puzzles/star_lost": (lambda: after(chime("E6 C6", 0.14), 0.28, chime("Ab5", 0, 1.1), 0.9), -12),
    "Puzzles/unrolls": (lambda: after(paper(0.75, 500, 1900), 0.7, paper(0.12, 1800, 700), 0.7), -12),
    "Puzzles/haul": (lambda: after(after(ratchet(4, 0.05, 330), 0, hiss(0.3, 300, 1500), 0.4), 0.22, wood(110, 0.2), 0.9), -8),
    "Puzzles/knead": (lambda: after(pop(200, 120, 0.15), 0, paper(0.1, 400, 300), 0.4), -7),

    "cafe_ambience": (cafe_ambience, -18),
}
