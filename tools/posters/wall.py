"""The boathouse on which the posters hang, in the evening: Art/Posters/Wall. It repeats every 1000 pixels."""

from math import cos, pi, sin
from random import Random

from pen import Pen, light, mix, shade
from press import CORAL, CREAM, SUN, TEAL

PERIOD = 1000
PAINT, BARE, DARK, DUSK, GLOW = '#5D8588', '#8D7A74', '#2E4358', '#3B3560', '#FFC178'


def fade(pen, name, y0, y1, color, first, last):
    pen.lines.append(f'<g><defs><linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" y1="{y0}" x2="0" y2="{y1}">'
                     f'<stop offset="0" stop-color="{color}" stop-opacity="{first}"/><stop offset="1" stop-color="{color}" '
                     f'stop-opacity="{last}"/></linearGradient></defs></g>')
    pen.lines.append(f'<rect x="0" y="{y0}" width="{PERIOD}" height="{y1 - y0}" fill="url(#{name})"/>')


def boards():
    """Upright boards whose paint the weather has taken in places, below a beam with the hooks for the lights."""
    chance, pen = Random(5), Pen(0, 0, PERIOD, 1100)
    width = PERIOD / 16
    for board in range(16):
        x, paint = board * width, mix(PAINT, chance.choice(['#4C7480', '#6C9490', '#5C7C8C']), chance.uniform(.1, .7))
        pen.rect(x, 0, width + 1, 1100, paint)
        pen.rect(x + 3, 0, 5, 1100, light(paint, .2))
        for _ in range(3):  # bare wood
            top, length, left = chance.uniform(240, 980), chance.uniform(40, 130), x + chance.uniform(12, 26)
            wide = chance.uniform(9, 20)
            pen.path(f'M{left:.0f} {top:.0f}q{wide:.0f} 6 {wide * .8:.0f} {length * .4:.0f}t-4 {length * .6:.0f}'
                     f'q{-wide * .7:.0f} -8 {-wide * .5:.0f} {-length * .5:.0f}t{-wide * .3 + 4:.0f} {-length * .5:.0f}Z',
                     mix(BARE, paint, .35))
        for _ in range(4):
            top, grain = chance.uniform(220, 1000), x + chance.uniform(14, width - 12)
            pen.line(f'M{grain:.0f} {top:.0f}q{chance.uniform(-5, 5):.0f} 40 0 {chance.uniform(60, 150):.0f}', shade(paint, .22), 2)
        for nail in (276, 640, 1012):
            pen.dot(x + width / 2 - 10, nail, 3, shade(paint, .5))
            pen.dot(x + width / 2 + 12, nail, 3, shade(paint, .5))
        pen.rect(x + width - 3, 0, 4, 1100, DARK)
    fade(pen, 'warm', 230, 760, GLOW, .34, 0)
    fade(pen, 'low', 640, 1100, DUSK, 0, .62)
    # Under the eaves, which only a tall window shows.
    pen.rect(0, 0, PERIOD, 168, '#33405C')
    for rafter in range(8):
        pen.rect(rafter * 125 + 40, 0, 40, 150, '#4A5272')
        pen.rect(rafter * 125 + 40, 136, 40, 14, '#6E5C78')
    pen.rect(0, 160, PERIOD, 52, '#6B5468')
    pen.rect(0, 160, PERIOD, 8, '#8A6E7C')
    pen.rect(0, 206, PERIOD, 8, '#3A3050')
    pen.rect(0, 214, PERIOD, 16, '#2E3350', opacity=.45)
    for hook in (0, 500, 1000):
        pen.line(f'M{hook} 186V200q0 12 -9 10', '#2B2A4C', 6)
        pen.dot(hook, 184, 6, '#2B2A4C')
    # The foot, where the boards stand on stone.
    pen.rect(0, 1046, PERIOD, 54, '#4A405F')
    for stone in range(8):
        pen.rect(stone * 125 + 4, 1051, 117, 46, ['#6E5C78', '#7A6682', '#66557A'][stone % 3], 9)
        pen.rect(stone * 125 + 12, 1054, 98, 5, '#9A8496', 2)
    return pen


def planks():
    """The landing stage before it. Boards that lie along the wall look flat on the ground wherever one stands."""
    chance, pen = Random(8), Pen(0, 0, PERIOD, 440)
    pen.rect(0, 0, PERIOD, 440, '#3F3552')
    y = 0
    for row, height in enumerate([15, 19, 24, 30, 37, 45, 54, 64, 75, 90]):
        joint = (row * 377 + 130) % PERIOD
        color = mix('#9A7C84', chance.choice(['#B08E88', '#8A7088', '#A48A8C']), chance.uniform(.2, .9))
        grains = [(chance.uniform(60, 700), chance.uniform(60, 200), chance.uniform(.3, .75)) for _ in range(4)]
        for x in (joint - PERIOD, joint):  # one board, which runs over the seam
            pen.rect(x + 2, y, PERIOD - 4, height, color, 3)
            pen.rect(x + 4, y, PERIOD - 8, max(2, height * .09), light(color, .3))
            for end in (x + 12, x + PERIOD - 12):
                pen.oval(end, y + height / 2, 2 + height * .03, 1.5 + height * .02, shade(color, .5))
            for left, length, depth in grains:
                pen.line(f'M{x + left:.0f} {y + height * depth:.0f}q{length / 2:.0f} 2 {length:.0f} 0', shade(color, .2), 1.4 + height * .02)
        y += height + 2 + height // 20
    fade(pen, 'wall', 0, 40, '#2B2A4C', .5, 0)
    fade(pen, 'near', 90, 440, '#2B2F58', 0, .6)
    return pen


def sag(x, width=500, depth=74):
    """How deep a string hangs at x."""
    return 4 + depth * 4 * x / width * (1 - x / width)


BULBS = [(x, sag(x)) for x in (50, 130, 210, 290, 370, 450)]


def string():
    pen = Pen(0, 0, 500, 130)
    pen.line('M0 4' + ''.join(f'L{x} {sag(x):.1f}' for x in range(10, 501, 10)), '#2B2A4C', 4)
    for x, y in BULBS:
        pen.rect(x - 6, y - 2, 12, 14, '#2B2A4C', 3)
        with pen.at(x, y):
            pen.path('M-7 11C-19 30 -9 42 0 42S19 30 7 11Z', '#FFDC8A')
            pen.oval(-2, 28, 6, 9, '#FFF8E0')
    return pen


def halos():
    pen = Pen(-60, -60, 620, 260)
    for index, (x, y) in enumerate(BULBS):
        pen.lines.append(f'<g><defs><radialGradient id="h{index}" gradientUnits="userSpaceOnUse" cx="{x}" cy="{y + 28:.0f}" r="86">'
                         '<stop offset="0" stop-color="#FFE6A8" stop-opacity=".75"/><stop offset=".3" stop-color="#FFD08A" stop-opacity=".34"/>'
                         '<stop offset="1" stop-color="#FFC878" stop-opacity="0"/></radialGradient></defs></g>')
        pen.lines.append(f'<circle cx="{x}" cy="{y + 28:.0f}" r="86" fill="url(#h{index})"/>')
    return pen


def paper():
    """A poster's sheet with its shadow and four nails. White, to be tinted; the print lies on it."""
    pen = Pen(-14, -10, 456, 664)
    for grow in (10, 7, 4, 1):
        pen.rect(2 - grow, 8 - grow, 428 + 2 * grow, 630 + 2 * grow, '#1E2648', 4 + grow, opacity=.11)
    pen.path('M1 0L140 2L300 0L428 1L427 200L428 440L426 628L290 630L150 628L2 630L0 420L2 190Z', '#FFFFFF')
    pen.path('M2 630L0 612L426 608L426 628L290 630L150 628Z', '#E4DCD4')
    for x, y in ((14, 12), (414, 12), (14, 618), (414, 618)):
        pen.dot(x + 1, y + 2, 6, '#8E8890')
        pen.dot(x, y, 5.5, '#5A6078')
        pen.dot(x - 1.5, y - 1.5, 2, '#C8D0DC')
    return pen


def window():
    """Somebody is still up. There is a shelf with cups, and a lamp over it."""
    pen = Pen(-130, -170, 260, 340)
    pen.rect(-112, -148, 224, 286, '#2E3350', 8, opacity=.4)
    pen.rect(-116, -152, 224, 282, '#E2B48C', 6, edge=True)
    pen.rect(-98, -134, 188, 246, '#F7B964')
    pen.dot(44, -62, 62, '#FBCB7C')
    pen.dot(44, -62, 36, '#FFE0A0')
    pen.line('M44 -134V-92', '#7A5650', 4)
    pen.path('M20 -66Q44 -112 68 -66Z', TEAL, edge=True)
    pen.dot(44, -62, 9, CREAM)
    pen.rect(-98, 46, 188, 9, '#A8604A')
    for x, color in ((-78, CORAL), (-50, CREAM), (26, '#8FBDBB'), (58, CORAL)):
        pen.path(f'M{x - 10} 22H{x + 10}L{x + 7} 46H{x - 7}Z', color, edge=True)
        pen.line(f'M{x + 10} 28q8 0 6 8q-2 4 -7 4', shade(color, .55), 3)
    pen.rect(-98, 84, 188, 28, '#C9784E')
    pen.path('M-98 -134H-52Q-58 -40 -98 -8Z', '#FFF1D6')
    pen.path('M90 -134H62Q68 -84 90 -62Z', '#FFF1D6')
    pen.path('M-98 -134H-78Q-82 -50 -98 -30Z', '#F0D2A8')
    pen.rect(-8, -134, 9, 246, '#E2B48C')
    pen.rect(-98, -18, 188, 9, '#E2B48C')
    pen.rect(-130, 124, 252, 20, '#C08E6E', 5, edge=True)
    for x in range(-108, 110, 22):
        pen.dot(x, 122 - x % 3 * 3, 13, '#4C8064')
    for x in range(-104, 108, 26):
        pen.dot(x, 114 - x % 4 * 2, 7, ['#F58A78', '#F3D0E0', '#FFE2A0'][x // 26 % 3])
    pen.rect(-118, 128, 228, 30, '#C9704F', 5, edge=True)
    pen.rect(-108, 133, 208, 5, '#E8946A', 2)
    return pen


def oars():
    """What hangs between the posters: two oars, a net with floats, a lifebelt."""
    pen = Pen(-130, -290, 260, 580)
    pen.path('M-100 -210Q0 -120 100 -214Q112 -60 70 60Q0 120 -66 64Q-110 -60 -100 -210Z', '#2B3A55', opacity=.35)
    for line in range(6):
        pen.line(f'M{-100 + line * 40} {-205 + 30 * sin(line * pi / 5):.0f}Q{-60 + line * 24} -60 {-60 + line * 24} 74', '#C8B08E', 2.4)
        pen.line(f'M{-102 + line * 6} {-170 + line * 42}Q0 {-100 + line * 42} {102 - line * 6} {-172 + line * 42}', '#C8B08E', 2.4)
    pen.line('M-104 -214Q0 -118 104 -216', '#E0BC8E', 6)
    for x, y, color in ((-86, -196, CORAL), (-44, -172, SUN), (2, -164, CORAL), (48, -174, SUN), (88, -200, CORAL)):
        pen.dot(x, y, 13, color, edge=True)
        pen.dot(x - 4, y - 4, 3.5, CREAM)
    for turn in (17, -17):
        with pen.at(0, 40, turn=turn):
            pen.rect(-7, -270, 14, 380, '#C08E6E', 7, edge=True)
            pen.path('M-7 90Q-26 110 -24 210Q0 232 24 210Q26 110 7 90Z', '#3A8F94' if turn > 0 else CORAL, edge=True)
            pen.line('M0 104V204', '#E0F0E8', 3)
    pen.dot(0, 30, 62, '#7A3038')
    pen.lines.append('<circle cx="0" cy="30" r="45" fill="none" stroke="#FFEBD6" stroke-width="28"/>')
    for quarter in range(4):
        a, b = quarter * pi / 2 + .35, quarter * pi / 2 + 1.15
        pen.line(f'M{45 * cos(a):.1f} {30 + 45 * sin(a):.1f}A45 45 0 0 1 {45 * cos(b):.1f} {30 + 45 * sin(b):.1f}', '#EC6F52', 28)
    pen.lines.append('<circle cx="0" cy="30" r="28" fill="#5D8588" stroke="#7A3038" stroke-width="3"/>')
    pen.line('M-40 -2Q-30 -16 -14 -22', '#FFFFFF', 4, opacity=.8)
    return pen


def outlook():
    """Where the boathouse ends: the sea in the last light, and the old lighthouse."""
    pen = Pen(0, 0, 800, 1100)
    pen.wash(0, 0, 800, 560, '#2C3A6C', '#8A5E8C')
    pen.wash(0, 560, 800, 280, '#8A5E8C', '#F59A72')
    for x, y, radius in ((140, 190, 3), (300, 290, 2.5), (430, 200, 3.5), (690, 260, 3), (560, 380, 2.5), (250, 430, 2.5), (740, 180, 2.5)):
        pen.dot(x, y, radius, '#FFF0D8')
    for x, y, width in ((80, 610, 300), (420, 560, 360), (150, 720, 240)):
        pen.path(f'M{x} {y}q{width * .2} -34 {width * .45} -14t{width * .55} 14q-{width / 2} 16 -{width} 0Z', '#F7B48C', opacity=.75)
    pen.wash(0, 838, 800, 262, '#B9706F', '#2F5874')
    for row in range(9):
        for step in range(5):
            x, y = (step * 197 + row * 83) % 800, 852 + row * row * 3 + row * 4
            pen.line(f'M{x} {y}h{26 + row * 9}', '#F9C79A' if (step + row) % 3 else '#F7E0BE', 2 + row * .35, opacity=.7 - row * .05)
    with pen.at(-330, 0):  # the headland
        pen.path('M520 842Q600 780 700 770Q770 716 880 724Q1010 730 1140 770V842Z', '#5E4A72')
        pen.path('M560 842Q680 800 800 800T1140 806V842Z', '#4A3F66')
        pen.path('M700 770Q770 716 880 724Q1010 730 1140 770Q980 748 880 748T700 770Z', '#6F7F7C')
        pen.rect(890, 686, 74, 46, '#B78E8C')
        pen.path('M882 688L928 656L972 688Z', '#5B4C78')
        pen.rect(912, 700, 13, 15, '#FFD67E')
        with pen.at(820, 730):
            tower(pen)
    # Posts and a rope at the edge.
    for x in range(150, 800, 220):
        pen.line(f'M{x} 1030Q{x + 110} 1076 {x + 220} 1030', '#7A5650', 11)
        pen.line(f'M{x} 1030Q{x + 110} 1076 {x + 220} 1030', '#E0BC8E', 7)
    for x in range(150, 800, 220):
        pen.rect(x - 17, 1000, 34, 100, '#8A6258', 4, edge=True)
        pen.rect(x + 4, 1006, 10, 94, '#6E4E54', 2)
        pen.rect(x - 21, 992, 42, 16, '#C08E6E', 6, edge=True)
    return pen


def corner():
    """Of the boathouse, with the end of its eaves."""
    pen = Pen(0, 0, 106, 1100)
    pen.rect(0, 0, 46, 1100, '#4A405F')
    pen.rect(0, 160, 40, 940, '#7C6070')
    pen.rect(4, 160, 8, 940, '#A08490')
    pen.rect(0, 0, 96, 168, '#33405C')
    pen.path('M0 150H104V176H0Z', '#6B5468')
    return pen


def tower(pen):
    def band(top, bottom, color):
        pen.poly([(-23 - (top + 190) * .056, top), (23 + (top + 190) * .056, top), (23 + (bottom + 190) * .056, bottom),
                  (-23 - (bottom + 190) * .056, bottom)], color)

    band(-190, 6, '#F3DCD0')
    band(-150, -112, '#D9605A')
    band(-72, -34, '#D9605A')
    pen.path('M6 6L10 -190H23L34 6Z', '#8A4A6A', opacity=.25)
    pen.path('M-9 6V-14a9 10 0 0 1 18 0V6Z', '#3B3560')
    pen.rect(-31, -200, 62, 11, '#3B4466', 3)
    pen.rect(-17, -236, 34, 37, '#5B6484')
    pen.line('M-6 -236V-200M6 -236V-200', '#3B4466', 3)
    pen.path('M-22 -234Q-16 -258 0 -264Q16 -258 22 -234Z', '#C9504F')
    pen.line('M0 -264V-278', '#3B4466', 4)


def cat():
    """Asleep. Its tail is a picture of its own, and hangs over the edge."""
    pen = Pen(-80, -70, 160, 84)
    pen.path('M-66 6C-80 -30 -40 -58 0 -54C34 -52 60 -36 62 -8Q62 8 46 8H-50Q-62 10 -66 6Z', '#E59A52', edge=True)
    pen.path('M-20 -52Q-12 -40 -16 -28M2 -54Q8 -42 4 -30M24 -48Q28 -38 24 -28', '#E59A52')
    pen.line('M-22 -50Q-14 -40 -18 -30M2 -52Q9 -42 5 -32M24 -46Q30 -38 26 -28', '#B8693A', 6)
    head = 'M-72 -8C-76 -38 -66 -46 -60 -56L-46 -46Q-36 -48 -28 -45L-16 -54Q-8 -40 -12 -22Q-16 4 -42 5Q-68 6 -72 -8Z'
    pen.path(head, '#F0AE64', edge=True)
    pen.path('M-58 -2Q-42 -14 -26 -2Q-34 5 -42 5T-58 -2Z', '#FFF0DA')
    pen.line('M-60 -20q6 5 12 0M-36 -20q6 5 12 0', '#7A3E2C', 3)
    pen.path('M-46 -11h8l-4 4Z', '#C9605A')
    return pen


def tail():
    pen = Pen(-14, -12, 60, 92)
    pen.line('M0 0C26 6 18 34 16 46S26 66 32 62', '#7E4A34', 19)
    pen.line('M0 0C26 6 18 34 16 46S26 66 32 62', '#E59A52', 13)
    pen.line('M28 63L32 62', '#FFF0DA', 13)
    pen.line('M13 20l10 3M11 38l11 1', '#B8693A', 5)
    return pen


def bucket():
    """Paste, a brush, and the posters that are still to come."""
    pen = Pen(-90, -150, 200, 170)
    pen.oval(6, 4, 84, 13, '#2B2A4C', opacity=.32)
    for x, turn, color in ((36, 8, '#FFF0CF'), (56, 16, '#FFF8EC'), (46, -3, '#E8F2EE')):
        with pen.at(x, 0, turn=turn):
            pen.rect(-11, -132, 22, 132, color, 8, edge=True)
            pen.oval(0, -130, 11, 5, '#D8C4A4', edge=True)
            pen.rect(-12, -74, 24, 9, CORAL)
    pen.path('M20 0L14 -58H84L78 0Z', '#B5835F', edge=True)
    pen.line('M18 -40H80M19 -20H79', '#8A5E4C', 3)
    pen.line('M-32 -74L-62 -138', '#7A5650', 12)
    pen.line('M-32 -74L-62 -138', '#D9AA7C', 7)
    pen.path('M-74 0L-82 -66H-14L-22 0Q-48 8 -74 0Z', '#6F8FA4', edge=True)
    pen.path('M-68 -6L-75 -60H-62L-58 -4Z', '#A9C4D0')
    pen.oval(-48, -66, 34, 9, '#FFF6E2', edge=True)
    pen.path('M-70 -64Q-72 -40 -64 -36T-58 -62Z', '#FFF6E2')
    return pen


PICTURES = {'boards': boards, 'planks': planks, 'string': string, 'halos': halos, 'paper': paper, 'window': window, 'oars': oars,
            'outlook': outlook, 'corner': corner, 'cat': cat, 'tail': tail, 'bucket': bucket}
