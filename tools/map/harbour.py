"""The sea, and the land in its three seasons. The origin is the middle of the screen; the markers of
UI/Map/Harbour stand in the clearings."""

import math
import random
from dataclasses import dataclass

from pen import light, mix, shade
from places import CORAL, CREAM, NIGHT, SUN, TEAL, WOOD, bunting

QUAY = [(-1400, 250), (-960, 230), (-860, 150), (-400, 140), (-320, 30), (110, 20), (170, -14), (590, -22)]
QUAY_LINE = 'M' + 'L'.join(f'{x} {y}' for x, y in QUAY)
BEACH = 'C680 -50 700 -150 800 -200S1010 -250 1090 -350S1260 -500 1400 -510'
COAST = QUAY_LINE + BEACH
LAND = COAST + 'V-790H-1400Z'
GREEN = (QUAY_LINE + 'C620 -90 640 -200 750 -262S960 -310 1030 -400S1240 -570 1400 -580V-790H-1400Z')
ISLET = 'M590 120C580 60 680 30 790 34S1000 60 1000 120S900 196 790 194S600 180 590 120Z'
SAND, SHALLOWS = '#F0DDB2', '#7CC9C4'

STREETS = [
    [(-1400, -60), (-1120, -90), (-900, -150), (-700, -290), (-440, -310), (-250, -420), (60, -440), (330, -470),
     (620, -450), (860, -560), (1020, -790)],
    [(-880, 110), (-850, -20), (-900, -150), (-980, -340), (-1180, -450), (-1400, -480)],
    [(-350, 10), (-360, -150), (-440, -310), (-520, -500), (-480, -790)],
    [(140, -40), (130, -240), (60, -440), (120, -620), (60, -790)],
]
# Left, top, right, bottom: where nothing is built or planted.
CLEARINGS = [(-800, -200, -370, 150), (-320, -310, 110, 30), (170, -330, 620, 0), (-720, -520, -560, -330),
             (640, -640, 780, -490)]
FIELDS = [(-1330, -720, 300, 170), (-1000, -740, 340, 130), (200, -740, 280, 150), (510, -760, 300, 100),
          (1040, -770, 250, 130), (-400, -750, 380, 110)]
WARES = [(-1290, 214), (-1200, 208), (-1030, 196), (-930, 170), (-870, 140), (96, -6), (-376, 56), (-420, 124),
         (562, -44)]
WALLS = ['#F3DFC1', '#EBC1B0', '#C9DDD6', '#F4D79B', '#D8C6DD', '#FBF0DE', '#B9D0E2']
ROOFS = ['#C9786A', '#7C86AE', '#B9705F', '#94738F', '#D08F6C', '#6F979C']


@dataclass
class Season:
    grass: str
    patch: str
    road: str
    air: str  # what is far from the player takes on a little of it
    crowns: list
    crops: list
    blossoms: list
    snow: bool = False
    flags: bool = False


SEASONS = {
    'winter': Season('#E9F0F4', '#D3E0E9', '#C4BFC6', '#C5D6EA', ['#DCE8F0'], ['#C9D5E2'], [], snow=True),
    'spring': Season('#A9D183', '#97C476', '#E3D3B8', '#DDEFE0', ['#8FC46E', '#F6BFCB', '#FBE6EA', '#7DB868'],
                     ['#F08A8A', '#FBD968', '#C79AD6', '#84B863'], ['#FFFFFF', '#FBE27A']),
    'summer': Season('#9DBE5C', '#B4C765', '#F0D9A8', '#FFE6A8', ['#58975A', '#6AA552', '#4B8A5C'],
                     ['#EFC458', '#E2AE45', '#A58AD0'], [CORAL, '#FFF3C4', '#7FA6E6'], flags=True),
}


def curve(points):
    """Through the middles of the stretches, so that corners are round."""
    d = f'M{points[0][0]} {points[0][1]}'
    for (x, y), (next_x, next_y) in zip(points[1:], points[2:]):
        d += f'Q{x} {y} {(x + next_x) // 2} {(y + next_y) // 2}'
    return d + f'L{points[-1][0]} {points[-1][1]}'


def along(points, step):
    for (x0, y0), (x1, y1) in zip(points, points[1:]):
        count = max(1, round(math.dist((x0, y0), (x1, y1)) / step))
        for part in range(count):
            yield round(x0 + (x1 - x0) * part / count), round(y0 + (y1 - y0) * part / count)


ROAD_POINTS = [point for street in STREETS for point in along(street, 20)]
SHORE_POINTS = list(along(QUAY + [(640, -200), (750, -262), (960, -330), (1100, -490), (1400, -580)], 10))


def inland(x):
    return min(SHORE_POINTS, key=lambda point: abs(point[0] - x))[1]


def is_free(x, y, room):
    boxes = CLEARINGS + [(left, top, left + width, top + height + 30) for left, top, width, height in FIELDS]
    return (y < inland(x) - (88 if x < 600 else 20)
            and not any(left - room / 2 < x < right + room / 2 and top < y < bottom for left, top, right, bottom in boxes)
            and all(math.dist((x, y - 14), point) > room for point in ROAD_POINTS))


def plan_town():
    """Houses and trees as (y, x, kind, lot); the lot decides shape and colour, alike in every season."""
    chance, things = random.Random(11), []

    def scatter(kind, tries, room, apart, fits):
        for _ in range(tries):
            x, y = chance.randint(-1390, 1390), chance.randint(-760, 200)
            if (fits(x, y) and is_free(x, y, room)
                    and all(math.hypot(x - other[1], (y - other[0]) * 1.15) > apart for other in things)):
                things.append((y, x, kind, chance.randrange(1000)))

    scatter(house, 2600, 54, 98, lambda x, y: ((x + 480) / 900) ** 2 + ((y + 130) / 470) ** 2 < 1)
    scatter(house, 50, 54, 150, lambda x, y: True)
    scatter(tree, 1700, 40, 62, lambda x, y: math.sin(x / 150) + math.cos(y / 90 + x / 400) > -.8)
    return things


def house(pen, season, lot):
    half, height = 32 + lot % 3 * 6, 40 + lot % 4 * 8
    walls, tiles = mix(WALLS[lot % 7], season.air, .15), mix(ROOFS[lot // 7 % 6], season.air, .12)
    top = '#FBFDFF' if season.snow else tiles
    pen.oval(12, 0, half + 16, 10, NIGHT, opacity=.12)
    pen.poly([(half - 6, 0), (half - 6, -height * .5), (half + height * .5, 4), (half + height * .4, 12), (0, 8)], NIGHT, opacity=.13)
    pen.rect(-half, -height, 2 * half, height, walls)
    pen.rect(half - 10, -height, 10, height, shade(walls))
    if lot % 2:  # its gable to the street
        pen.poly([(-half, 1 - height), (0, -height - 28), (half, 1 - height)], walls)
        for side, color in ((-1, light(top, .12)), (1, shade(top))):
            eaves = side * (half + 6)
            pen.poly([(0, -height - 28), (eaves, 4 - height), (eaves, -height - 26), (0, -height - 58)], color)
        pen.line(f'M{-half - 6} {4 - height}L0 {-height - 28}L{half + 6} {4 - height}', shade(tiles), 4)
        pen.dot(0, -height - 8, 5, shade(walls, .4))
    else:
        pen.rect(half - 26, -height - 52, 12, 22, shade(tiles))
        pen.poly([(-half - 6, 3 - height), (8 - half, -height - 38), (half - 8, -height - 38), (half + 6, 3 - height)], top)
        pen.line(f'M{4 - half} {-height - 22}H{half - 4}M{-half} {-height - 10}H{half}', shade(top, .1), 2)
        pen.line(f'M{-half - 5} {3 - height}H{half + 5}', shade(tiles), 4)
    glass = '#FFD98A' if season.snow and lot % 5 < 3 else '#7FA3B8'
    panes = [(-half + 9, -27), (half - 25, -27)] + [(x, -52) for x in (-half + 9, -7, half - 25) if height > 55]
    pen.path(''.join(f'M{x} {y}h11v14h-11Z' for x, y in panes), glass)
    pen.path('M-8 0v-18a6.5 6.5 0 0 1 13 0V0Z', mix(ROOFS[lot % 6], NIGHT, .25))


def tree(pen, season, lot):
    pen.oval(17, 3, 33, 9, NIGHT, opacity=.16)
    pen.rect(-4, -22, 8, 23, '#8F7461', 2)
    if lot % 4 == 0:
        for y, half in ((-12, 28), (-32, 22), (-50, 15)):
            pen.poly([(-half, y), (0, y - 34), (half, y)], '#568B7C')
            pen.poly([(3, y), (0, y - 34), (half, y)], '#487870')
            if season.snow:
                pen.poly([(-half * .6, y - 13), (0, y - 35), (half * .6, y - 13), (0, y - 17)], '#FBFDFF')
    elif season.snow:
        pen.oval(0, -44, 28, 26, '#C6D3E3', opacity=.55)
        pen.line('M0 -18V-62M0 -26L-18 -46V-56M0 -34L17 -52M-11 -38h-12M10 -45l13 1M0 -48l-8 -13', '#8F7461', 3.5)
        pen.line('M-24 -42h10M13 -49l11 1M-4 -65h7', '#FFFFFF', 4)
    else:
        crown = season.crowns[lot // 4 % len(season.crowns)]
        pen.path('M-20 -18a15 15 0 0 1 -6 -27a17 17 0 0 1 22 -21a17 17 0 0 1 28 17a17 17 0 0 1 -4 31Z', shade(crown, .13))
        pen.path('M-21 -27a12 12 0 0 1 -5 -18a17 17 0 0 1 22 -21a16 16 0 0 1 25 9q0 28 -42 30Z', crown)
        pen.line('M-16 -49q2 -9 11 -9', light(crown, .45), 4)
        if season.flags and lot % 3 == 0:
            pen.line('M-10 -34h.1M8 -48h.1M13 -28h.1', CORAL, 7)


def church(pen, season, _):
    top = '#FBFDFF' if season.snow else '#7C86AE'
    pen.oval(20, 0, 100, 14, NIGHT, opacity=.12)
    pen.rect(-30, -62, 112, 62, '#E6D9D2')
    pen.poly([(-30, -58), (-30, -106), (72, -106), (90, -58)], top)
    pen.line('M-30 -58H89', '#687199', 4)
    pen.path(''.join(f'M{x} -16v-22a7 7 0 0 1 14 0v22Z' for x in (-4, 24, 52)), '#7FA3B8')
    pen.rect(-72, -136, 52, 136, '#F3E8DD')
    pen.rect(-32, -136, 12, 136, '#D3C4C6')
    pen.poly([(-79, -134), (-46, -214), (-13, -134)], '#7C86AE')
    pen.poly([(-42, -134), (-46, -214), (-13, -134)], '#687199')
    pen.dot(-50, -108, 13, '#FFE2A8')
    pen.line('M-50 -116v8h7M-46 -214v-12M-56 -226h20', '#6B4F6E', 2.5)
    pen.path('M-61 0v-26a11 11 0 0 1 22 0V0Z', '#94738F')


def windmill(pen, season, _):
    pen.oval(14, 0, 54, 11, NIGHT, opacity=.12)
    pen.poly([(-36, 0), (-22, -96), (22, -96), (36, 0)], '#F3E4CE')
    pen.poly([(18, 0), (11, -96), (22, -96), (36, 0)], '#D8C5BA')
    pen.path('M-27 -94Q0 -142 27 -94Z', '#FBFDFF' if season.snow else '#B9705F')
    pen.path('M-10 0v-20a9 9 0 0 1 18 0V0Z', '#94738F')
    for turn in (25, 115, 205, 295):
        with pen.at(0, -98, turn=turn):
            pen.rect(16, 0, 60, 18, '#FBF0DE')
            pen.line('M0 0H78M31 0v17M46 0v17M61 0v17M76 0v17', '#9A7B5F', 3)


def sheep(pen, season, _):
    pen.line('M-7 0v-7M7 0v-7', '#5B5668', 3)
    pen.oval(0, -13, 15, 10, '#F3E8D8' if season.snow else '#FFFDF6')
    pen.oval(-15, -16, 6, 5, '#5B5668')


def rock(pen, x, y, size):
    with pen.at(x, y, size):
        pen.oval(0, 2, 46, 12, '#E8F7F2', opacity=.55)
        pen.path('M-36 2L-27 -24L-4 -35L24 -25L37 2Q0 13 -36 2Z', '#8B86A3')
        pen.path('M-27 -24L-4 -35L24 -25L4 -14L-30 -13Z', '#ABA4BA')
        pen.path('M4 -14L24 -25L37 2L8 7Z', '#726F91')


def jetty(pen, x, y, length):
    pen.rect(x - 14, y + 10, 48, length, NIGHT, opacity=.16)
    pen.rect(x - 22, y, 44, length, '#C9A274', 2)
    pen.line(''.join(f'M{x - 21} {y + step}h42' for step in range(12, length, 12)), '#A98358', 2)
    pen.line(''.join(f'M{x + side} {y + step}v12' for step in range(length - 6, 10, -44) for side in (-23, 23)), '#7A5C44', 7)


def dinghy(pen, x, y, color, turn):
    with pen.at(x, y, turn=turn):
        pen.oval(3, 9, 44, 13, NIGHT, opacity=.16)
        pen.path('M-38 -10Q10 -22 44 -2Q20 22 -36 13Z', color)
        pen.path('M-33 -7Q8 -17 35 -3Q12 10 -32 6Z', '#E9D3AE')
        pen.line('M-16 -9V6M8 -10V4', WOOD, 5)


def cargo(pen, season, lot):
    """What lies about on the quay: a barrel, crates of fish, or a bench."""
    pen.oval(5, 0, 26, 6, NIGHT, opacity=.12)
    top = '#FBFDFF' if season.snow else '#D9B88C'
    if lot % 3 == 0:
        for x in (-12, 13):
            pen.rect(x - 11, -26, 22, 27, '#AE8460', 7)
            pen.line(f'M{x - 10} -17h20M{x - 10} -7h20', '#7F6450', 2)
            pen.oval(x, -25, 9, 3.5, top)
    elif lot % 3 == 1:
        for x, y in ((-28, 0), (2, 0), (-14, -17)):
            pen.rect(x, y - 16, 28, 16, '#C49C70', 2)
            pen.line(f'M{x + 2} {y - 7}h24', '#A37D56', 2)
        pen.line('M-9 -35l7 -2M2 -35l7 -1', '#FBFDFF' if season.snow else '#9DB9CC', 6)
    else:
        pen.line('M-19 0v-24M19 0v-24', '#5B5668', 3)
        pen.line('M-24 -9h48M-23 -17h46M-23 -24h46', '#6F9F9C', 5)


def outer_island(pen):
    """Where somebody counts puffins."""
    pen.oval(0, 14, 230, 70, SHALLOWS, opacity=.25)
    pen.oval(0, 16, 156, 38, '#E8F7F2', opacity=.5)
    pen.path('M-140 14L-122 -44L-40 -66L70 -60L126 -34L142 16Q0 62 -140 14Z', '#7E7A9B')
    pen.path('M60 -20L126 -34L142 16L70 34Z', '#6A678A')
    pen.path('M-124 -42Q-90 -84 0 -82T128 -34Q70 -8 0 -12T-124 -42Z', '#8DB08A')
    pen.rect(20, -76, 44, 28, '#EFE3DA')
    pen.poly([(14, -74), (24, -96), (60, -96), (70, -74)], '#94738F')
    pen.rect(35, -68, 11, 12, '#FFD98A')
    for x, y in ((-84, -40), (-56, -52), (-34, -28)):
        pen.oval(x, y - 8, 7, 10, '#3F4560')
        pen.oval(x + 2, y - 7, 4, 7, CREAM)
        pen.poly([(x + 4, y - 18), (x + 13, y - 14), (x + 4, y - 11)], CORAL)


def compass(pen):
    pen.line('M-62 0a62 62 0 1 0 124 0a62 62 0 1 0 -124 0', '#CFF0EA', 3, .35)
    for turn in range(0, 360, 45):
        with pen.at(0, 0, .6 if turn % 90 else 1, turn):
            pen.poly([(0, 0), (-13, -15), (0, -92)], '#CFF0EA', opacity=.5)
            pen.poly([(0, 0), (13, -15), (0, -92)], '#CFF0EA', opacity=.25)


def field(pen, season, index, left, top, width, height):
    crop = season.crops[index % len(season.crops)]
    pen.poly([(left + 20, top), (left + width, top + 8), (left + width - 20, top + height), (left, top + height - 8)],
             mix(season.grass, crop, .45))
    for y in range(12, height - 10, 17):
        pen.line(f'M{left + 30 - 20 * y // height} {top + y}l{width - 44} 7', crop, 8)
    posts = ''.join(f'M{left + x} {top + height - 4 + 8 * x // width}v-14' for x in range(0, width - 16, 24))
    pen.line(posts + f'M{left} {top + height - 13}l{width - 24} 8', '#A98C70', 3)


def draw_sea(pen):
    chance = random.Random(4)
    pen.wash(-1380, -768, 2760, 1536, '#5CBDBE', '#1B5A82')
    mole = [(-1400, 620), (-900, 570), (-480, 590), (-150, 520)]
    for width, opacity in ((330, .14), (220, .18), (120, .3)):
        for shore in (COAST, ISLET, curve(mole)):
            pen.line(shore, SHALLOWS, width, opacity)
    currents = ''.join(f'M{x} {y}q{width // 4} -{width // 16} {width // 2} 0t{width // 2} 0' for x, y, width in
                       ((chance.randint(-1380, 1200), chance.randint(60, 740), chance.randint(180, 460)) for _ in range(34)))
    pen.line(currents, '#7CC9C4', 16, .13)
    waves = [f'{chance.randint(-1380, 1340)} {chance.randint(-480, 760)}' + 'q9 8 18 0' * chance.randint(2, 3)
             for _ in range(260)]
    with pen.at(2, 5):
        pen.line(''.join(f'M{wave}' for wave in waves), NIGHT, 4, .14)
    pen.line(''.join(f'M{wave}' for wave in waves), '#DDF6F0', 3, .55)
    pen.line('M590 -22' + BEACH, '#E8F7F2', 40, .5)
    pen.path(LAND, '#C9DBB4')  # seen while one season fades into the next

    with pen.at(0, 40):
        pen.line(QUAY_LINE, NIGHT, 26, .16)
    pen.poly(QUAY + [(x, y + 32) for x, y in reversed(QUAY)], '#857A8E')
    pen.line(''.join(f'M{x} {y + 11 + index % 2 * 11}h13' for index, (x, y) in enumerate(along(QUAY, 24))), '#9C90A0', 6)
    for dy, color, width in ((26, '#E8F7F2', 62), (16, '#857A8E', 58), (0, '#CDC1BA', 54)):
        with pen.at(0, dy):
            pen.line(curve(mole), color, width)
            pen.line('M570 -30Q590 50 660 84', color, width - 14)
    pen.line(''.join(f'M{x} {y - 6 + x % 3 * 6}h18' for x, y in along(mole, 46)), '#B5A8A8', 4)
    with pen.at(-156, 520):
        pen.poly([(-13, 0), (-8, -56), (8, -56), (13, 0)], '#6FA37B')
        pen.rect(-9, -72, 18, 16, '#FFE2A8', 3)
        pen.poly([(-13, -71), (0, -84), (13, -71)], '#3F5070')

    with pen.at(0, 34):
        pen.line(ISLET, '#E8F7F2', 22, .55)
        pen.path(ISLET, '#726F91')
    for x, y, size in ((612, 186, 1), (680, 222, 1.1), (770, 236, .9), (862, 230, 1.2), (950, 200, 1.1), (1010, 150, .8),
                       (1080, 214, .55), (1190, 470, 1.7), (1270, 496, 1), (1120, 500, .7), (1240, -260, .8),
                       (1300, -236, .5), (-1010, 640, .7), (-620, 650, .6)):
        rock(pen, x, y, size)
    for x, y, length in ((-700, 150, 130), (-30, 24, 150), (-1130, 240, 150)):
        jetty(pen, x, y, length)
    for x, y, color, turn in ((-770, 236, SUN, -8), (-626, 226, CORAL, 6), (40, 110, '#F3E8D8', 10), (-100, 150, TEAL, -6),
                              (-1056, 330, CORAL, 4), (-1206, 350, '#F3E8D8', -10), (-760, 520, SUN, 0)):
        dinghy(pen, x, y, color, turn)
    with pen.at(800, 500):
        outer_island(pen)
    with pen.at(230, 470):
        compass(pen)
    with pen.at(480, 390, turn=-24):  # a letter on its way
        pen.oval(0, 6, 34, 9, '#E8F7F2', opacity=.4)
        pen.path('M-22 -8H8l7 5H26v6H15l-7 5H-22Z', '#A5E0CB')
        pen.rect(-16, -4, 20, 8, CREAM)


def draw_ground(pen, season):
    chance = random.Random(7)
    sand = mix(SAND, season.grass, .6) if season.snow else SAND
    pen.path(LAND, sand)
    pen.line('M590 -22' + BEACH, shade(sand, .08), 9)
    pen.path(GREEN, season.grass)
    spots = [(chance.randint(-1380, 1380), chance.randint(-768, 150)) for _ in range(700)]
    for x, y in spots[:150]:
        if y < inland(x + 110) - 90:
            pen.oval(x, y, 60 + x % 60, 18 + y % 16, season.patch)
    for index, plot in enumerate(FIELDS):
        field(pen, season, index, *plot)
    for index, color in enumerate(season.blossoms):
        pen.line(''.join(f'M{x} {y}h.1m11 5h.1m-16 5h.1' for x, y in spots[index::3] if y < inland(x) - 40), color, 5)

    for color, width in ((shade(season.road, .1), 44), (season.road, 36)):
        pen.line(''.join(curve(street) for street in STREETS), color, width)
    pen.poly(QUAY + [(x - 6, y - 78) for x, y in reversed(QUAY)], season.road)
    for x, y, rx, ry in ((-590, 30, 250, 84), (-110, -80, 236, 62), (390, -116, 226, 62)):
        pen.oval(x, y, rx, ry, season.road)
    cobbles = [(x + chance.randint(-8, 8), y - chance.randint(16, 66)) for x, y in along(QUAY, 15)] + ROAD_POINTS[::2]
    pen.line(''.join(f'M{x - 4} {y}h8' for x, y in cobbles), shade(season.road, .1), 5)
    pen.line(QUAY_LINE, light(season.road, .55), 9)
    pen.line(''.join(f'M{x} {y - 2}v-11' for x, y in along(QUAY, 62)), '#7A6A66', 8)

    pen.path(ISLET, '#ABA4BA')
    with pen.at(795 * .1, 110 * .1 - 4, .9):
        pen.path(ISLET, season.grass)
    pen.line('M640 88Q690 130 740 122', season.road, 22)
    marram = [(660, -130), (700, -196), (770, -232), (850, -262), (930, -284), (1010, -330), (1070, -400), (1150, -470),
              (1250, -526), (940, 130), (650, 140), (900, 160)]
    pen.line(''.join(f'M{x} {y}q-3 -14 -13 -20M{x} {y}q0 -18 3 -28M{x} {y}q5 -12 15 -17' for x, y in marram),
             '#B3AE86' if season.snow else '#6F9E5E', 3)
    for index, (x, y) in enumerate(((812, -226), (868, -244), (924, -260))):  # bathing huts
        color = mix((CORAL, TEAL, SUN)[index], season.air, .3)
        pen.path(f'M{x - 18} {y}v-32l18 -15l18 15v32Z', color)
        pen.line(f'M{x - 21} {y - 30}l21 -18l21 18', '#FFFFFF', 5)
        pen.rect(x - 6, y - 24, 12, 24, light(color, .7))
    for x, y in ((-480, 214), (-260, 130), (180, 60), (470, 50), (-900, 260), (1060, -190), (760, -80)) if season.snow else ():
        pen.path(f'M{x} {y}l22 -12l34 3l12 13l-24 11l-34 -3Zm84 12l14 -6l14 7l-14 7Z', '#F2FAFC', opacity=.85)


def draw_land(pen, season, town):
    draw_ground(pen, season)
    flock = [(-370, 760, sheep, 0), (-400, 700, sheep, 0), (-346, 680, sheep, 0)]
    landmarks = [(-350, -640, church, 0), (-510, 710, windmill, 0)]
    wares = [(y, x, cargo, lot) for lot, (x, y) in enumerate(WARES)]
    for y, x, kind, lot in sorted(town + flock + landmarks + wares, key=lambda thing: thing[:2]):
        with pen.at(x, y, .85 + lot % 6 * .07 if kind is tree else 1):
            kind(pen, season, lot)
    for x0, y0, x1, y1 in ((-1090, 110, -830, 30), (-420, -220, -290, -190), (70, -250, 230, -270)) if season.flags else ():
        pen.line(f'M{x0} {y0}v58M{x1} {y1}v58', '#8F7461', 4)
        bunting(pen, x0, y0, x1, y1, 14, 13)
