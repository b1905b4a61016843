"""The four places, open and boarded up. Each stands around the middle of its foot."""

from pen import light, mix, shade

CREAM, CORAL, SUN, TEAL, PLUM = '#FFF8EC', '#E8684A', '#F6B845', '#2E9A98', '#7C4A68'
WOOD, LEAF, SLATE, NIGHT = '#B98D5E', '#6FA35B', '#4F5E96', '#17344A'
FLAGS = [CORAL, SUN, TEAL, CREAM, '#B673A6']


def weathered(color):
    grey = round(sum(int(color[i:i + 2], 16) for i in (1, 3, 5)) / 3)
    return mix(mix(color, '#' + f'{grey:02X}' * 3, .55), '#5F6F86', .22)


def plank(pen, x, y, length, turn):
    tone, pen.tone = pen.tone, lambda color: color  # the boards are new
    with pen.at(x, y, turn=turn):
        pen.rect(-length / 2, -7, length, 14, '#C99A64', 2, edge=True)
        pen.line(f'M{8 - length / 2} 0h.1M{length / 2 - 8} 0h.1', '#5C4530', 4)
    pen.tone = tone


def window(pen, x, y, width, height, is_open, frame=CREAM):
    pen.rect(x - width / 2 - 4, y - height / 2 - 4, width + 8, height + 8, frame, 4, edge=True)
    pen.rect(x - width / 2, y - height / 2, width, height, '#FFD67E' if is_open else '#2B3A55', 2)
    if is_open:
        pen.rect(x - width / 2, y - height / 2, width, height * .45, '#FFECB4', 2)
        pen.line(f'M{x} {y - height / 2}v{height}M{x - width / 2} {y}h{width}', frame, 3)
    else:
        plank(pen, x, y - height * .18, width + 22, -11)
        plank(pen, x, y + height * .2, width + 20, 8)


def door(pen, x, width, height, color, is_open):
    half = width / 2
    pen.rect(x - half - 8, -2, width + 16, 9, '#CDBBA6', 3, edge=True)
    pen.path(f'M{x - half} -2V{half - height}a{half} {half} 0 0 1 {width} 0V-2Z', color, edge=True)
    pen.dot(x, half - height + 2, half * .45, '#FFE09A' if is_open else '#2B3A55')
    pen.dot(x + half - 7, -height * .38, 2.6, SUN)
    if not is_open:
        plank(pen, x, -height * .45, height + 4, 48)
        plank(pen, x, -height * .45, height + 4, -48)


def roof(pen, half, eaves, ridge, inset, color):
    pen.poly([(-half, eaves), (inset - half, ridge), (half - inset, ridge), (half, eaves)], color, edge=True)
    pen.poly([(half - 34, eaves - 2), (half - inset - 14, ridge + 2), (half - inset - 1, ridge + 2), (half - 3, eaves - 2)],
             shade(color))
    for row in (1, 2, 3):
        reach = half - inset * (1 - row / 4) - 10
        tiles = int(reach / 10)
        pen.line(f'M{-tiles * 10} {ridge + (eaves - ridge) * row / 4 - 3}' + 'q10 10 20 0' * tiles, shade(color, .24), 2)
    pen.rect(inset - half - 4, ridge - 5, 2 * (half - inset) + 8, 10, light(color, .2), 5, edge=True)


def chimney(pen, x, top, is_open):
    pen.rect(x - 13, top, 26, 50, '#C9876B', 2, edge=True)
    pen.rect(x - 17, top - 6, 34, 10, '#E8D5BC', 3, edge=True)
    for dx, dy, radius in ((3, -19, 8), (14, -34, 11), (32, -47, 14)) if is_open else ():
        pen.dot(x + dx, top + dy, radius, '#FFFFFF', opacity=.75)


def flowers(pen, x, y, width, color):
    for step in range(int(width / 11) + 1):
        pen.dot(x - width / 2 + step * 11, y - 3, 7, LEAF)
        pen.dot(x - width / 2 + step * 11, y - 7 + step % 2 * 3, 3.8, color if step % 2 else CREAM)
    pen.rect(x - width / 2 - 4, y, width + 8, 10, WOOD, 3, edge=True)


def awning(pen, left, y, stripes, width, color, drop=26):
    for stripe in range(stripes):
        x, lean = left + stripe * width, (stripe - stripes / 2) * 2
        pen.path(f'M{x} {y}h{width}l{lean + 2} {drop}a{width / 2 + 1} 9 0 0 1 {-width - 2} 0Z',
                 CREAM if stripe % 2 else color, edge=True)


def bunting(pen, x0, y0, x1, y1, sag, size=15):
    pen.line(f'M{x0} {y0}Q{(x0 + x1) / 2} {(y0 + y1) / 2 + 2 * sag} {x1} {y1}', '#7A6048', 2)
    count = int(abs(x1 - x0) / (size + 3))
    for flag in range(count):
        t = (flag + .5) / count
        x, y = x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + 4 * sag * t * (1 - t)
        pen.poly([(x - size / 2, y), (x + size / 2, y), (x, y + size * 1.2)], FLAGS[flag % len(FLAGS)])


def wall(pen, half, top, color):
    pen.oval(14, 2, half + 44, 24, NIGHT, opacity=.16)
    pen.rect(-half, top, 2 * half, -top, color, 2, edge=True)
    pen.rect(half - 18, top + 2, 16.5, -top - 4, shade(color))


def cafe(pen, is_open):
    chimney(pen, 76, -246, is_open)
    wall(pen, 128, -150, '#52AFA6')
    pen.line(''.join(f'M-125 {y}H108' for y in range(-134, -8, 14)), '#449A95', 2)
    roof(pen, 146, -146, -218, 30, '#D9604A')
    pen.path('M-92 -156V-190L-66 -214L-40 -190V-156Z', CREAM, edge=True)
    pen.line('M-99 -186L-66 -218L-33 -186', '#A3402F', 7)
    window(pen, -66, -178, 20, 22, is_open)
    window(pen, -76, -48, 62, 50, is_open)
    window(pen, 2, -48, 62, 50, is_open)
    door(pen, 80, 44, 78, CORAL, is_open)
    if is_open:
        awning(pen, -121, -112, 11, 22, CORAL)
        flowers(pen, -38, -14, 132, CORAL)
    else:
        pen.rect(-126, -114, 252, 15, CORAL, 7, edge=True)
    with pen.at(22, -146, turn=0 if is_open else 13):
        pen.rect(-46, -28, 92, 54, '#F3DFC1', 12, edge=True)
        pen.line('M14 -5c17 -4 17 17 -2 15', '#1F6F78', 5)
        pen.path('M-21 -9H17V2C17 19 -21 19 -21 2Z', '#1F6F78')
        pen.line('M-27 18H23M-9 -15q-4 -4 0 -8M4 -15q-4 -4 0 -8', '#9A7B5F', 3)
    if is_open:
        pen.line('M-164 14V-92M-176 16h24', '#6B5340', 4)
        pen.oval(-164, -20, 25, 8, CREAM, edge=True)
        pen.path('M-196 -76Q-164 -128 -132 -76q-11 7 -21 0q-11 7 -22 0q-10 7 -21 0Z', SUN, edge=True)
        pen.path('M140 14L148 -40H174L182 14Z', WOOD, edge=True)
        pen.path('M148 2L153 -34H169L174 2Z', '#2C4A52')
        pen.line('M156 -25h10M155 -16h12M154 -7h8', CREAM, 2)
    else:
        pen.path('M-170 10Q-130 -34 -70 8Z', '#E9D6B0')
        plank(pen, 158, -2, 60, -24)


def inn(pen, is_open):
    pen.rect(100, -70, 78, 70, '#B5504A', 2, edge=True)
    pen.poly([(96, -66), (100, -112), (164, -112), (188, -66)], SLATE, edge=True)
    pen.rect(126, -46, 38, 46, '#8F3C3C', 2, edge=True)
    pen.line('M129 -43L161 -3M161 -43L129 -3', '#F3DFC1', 3)
    chimney(pen, 74, -272, is_open)
    wall(pen, 112, -176, '#F7DDAA')
    pen.rect(-112, -80, 224, 80, '#C9A188', 2, edge=True)
    pen.line('M-104 -68h18M-30 -70h14M40 -14h18M88 -68h14M-100 -12h16M28 -60h10M-44 -18h12', '#A9806E', 5)
    roof(pen, 130, -172, -242, 34, SLATE)
    pen.path('M-52 -168V-206L0 -256L52 -206V-168Z', '#FFEBC4', edge=True)
    pen.line('M-50 -172H50M-48 -206H48M-30 -206V-172M30 -206V-172M0 -252V-206', '#7A5444', 4)
    pen.line('M-62 -200L0 -260L62 -200', shade(SLATE, .3), 9)
    pen.dot(0, -189, 11, '#FFD67E' if is_open else '#2B3A55', edge=True)
    for x in (-70, 0, 70):
        pen.rect(x - 29, -156, 58, 44, TEAL, 3, edge=True)
        window(pen, x, -134, 26, 36, is_open)
        if is_open:
            flowers(pen, x, -106, 44, '#F08FA4')
    for x in (-68, 68):
        window(pen, x, -42, 36, 34, is_open)
    door(pen, 0, 44, 72, '#1F6F78', is_open)
    pen.line('M-112 -150H-160M-112 -128Q-134 -130 -140 -150M-152 -150V-138', '#2F3F58', 4)
    if is_open:
        for radius in (44, 34, 25):
            pen.dot(-152, -112, radius, '#FFE39A', opacity=.25)
    pen.path('M-167 -126H-137L-142 -94H-162Z', '#FFD67E' if is_open else '#2B3A55', edge=True)
    pen.path('M-171 -125L-152 -141L-133 -125ZM-165 -95h26v6h-26Z', '#2F3F58')
    pen.rect(-158, -34, 34, 42, WOOD, 10, edge=True)
    pen.line('M-157 -22h32M-157 -4h32', '#6B5340', 3)


def tent(pen, half, eaves, peak, color, is_open):
    for stripe in range(7):
        left, right = (-half + 2 * half * edge / 7 for edge in (stripe, stripe + 1))
        pen.poly([(left * .9, eaves), (right * .9, eaves), (right * .94, 0), (left * .94, 0)],
                 CREAM if stripe % 2 else color, edge=True)
    pen.path(f'M{-half * .36} 0Q-8 {eaves * .4} 0 {eaves}Q8 {eaves * .4} {half * .36} 0Z',
             '#FFC565' if is_open else '#2B3A55', edge=True)
    pen.line(f'M0 {peak}v-30', '#6B5340', 4)
    pen.path(f'M2 {peak - 31}q16 -2 32 8q-16 2 -32 10Z' if is_open else f'M2 {peak - 30}q12 8 8 26l-8 -8Z', SUN, edge=True)
    for stripe in range(7):
        left, right = (round(-half + 2 * half * edge / 7) for edge in (stripe, stripe + 1))
        waist = round(peak + (eaves - peak) * .65)
        pen.path(f'M0 {peak}Q{left * .35} {waist} {left} {eaves}A{half / 7:.0f} 12 0 0 0 {right} {eaves}'
                 f'Q{right * .35} {waist} 0 {peak}Z', CREAM if stripe % 2 else color, edge=True)
    if not is_open:
        plank(pen, 0, eaves * .4, half * .95, 24)
        plank(pen, 0, eaves * .4, half * .95, -24)


def fair(pen, is_open):
    pen.oval(6, 0, 190, 28, NIGHT, opacity=.14)
    pen.line('M112 -20V-286', '#6B5340', 12)
    pen.line('M112 -20V-286', '#FFF1D6', 6)
    if is_open:
        pen.line('M76 -246H148', '#4E8447', 9)
        for x, color in ((80, CORAL), (144, TEAL)):
            pen.line(f'M{x - 14} -224a14 14 0 1 0 28 0a14 14 0 1 0 -28 0', LEAF, 8)
            pen.line(f'M{x - 14} -224h.1M{x + 14} -224h.1M{x} -210h.1M{x} -238h.1', CREAM, 6)
            pen.line(f'M{x} -206q-9 14 0 26t0 26', color, 4)
        pen.dot(112, -290, 9, SUN, edge=True)
        bunting(pen, -30, -206, 110, -274, 18)
        bunting(pen, 114, -190, 192, -92, 10)
    with pen.at(-32, -6):
        tent(pen, 104, -86, -196, CORAL, is_open)
    pen.line('M90 8V-84M178 8V-84', '#7A5C40', 6)
    pen.rect(84, -30, 100, 42, SUN, 3, edge=True)
    pen.line('M104 -26V8M124 -26V8M144 -26V8M164 -26V8', '#DB9A2E', 2)
    if is_open:
        for x, color in ((104, CORAL), (120, '#FFE27A'), (140, CORAL), (160, LEAF)):
            pen.dot(x, -38, 8, color, edge=True)
        for x, y, color in ((-176, -122, TEAL), (-148, -138, SUN), (-156, -104, '#B673A6')):
            pen.line(f'M{x} {y}L-162 -14', '#7A6048', 1.5)
            pen.oval(x, y, 15, 18, color, edge=True)
            pen.line(f'M{x - 8} {y - 4}q1 -7 6 -8', '#FFFFFF', 3, .7)
    else:
        for y, turn in ((-62, -6), (-42, 5)):
            plank(pen, 134, y, 108, turn)
    awning(pen, 84, -106, 5, 20, TEAL, 22)
    pen.rect(-184, -20, 46, 30, WOOD, 3, edge=True)
    pen.line('M-182 -10h42M-182 0h42', '#8F6B45', 2)


def lighthouse(pen, is_open):
    pen.oval(14, 2, 136, 22, NIGHT, opacity=.16)
    with pen.at(62, -2):
        chimney(pen, 30, -128, False)
        pen.rect(-62, -64, 124, 64, '#EFE3DA', 2, edge=True)
        roof(pen, 72, -60, -108, 18, PLUM)
        window(pen, 22, -30, 30, 24, is_open)
    with pen.at(-40, 0):
        def half(y):
            return 50 + y * .085

        for band in range(5):
            low, high, color = -46 * band, -46 * (band + 1), CORAL if band % 2 else CREAM
            pen.path(f'M{-half(low):.0f} {low}Q0 {low + 14} {half(low):.0f} {low}L{half(high):.0f} {high}'
                     f'H{-half(high):.0f}Z', color, edge=True)
        pen.path('M30 3L49 -1L29 -230H17Z', '#3A2F5A', opacity=.16)
        door(pen, -4, 32, 50, PLUM, is_open)
        window(pen, -2, -112, 12, 20, is_open)
        pen.dot(-2, -200, 7, '#2B3A55', edge=True)
        pen.rect(-25, -284, 50, 50, '#A8D2DC', 3, edge=True)
        pen.oval(0, -260, 9, 14, '#E9F5F2')
        pen.line('M-12 -283V-236M12 -283V-236', '#2F3F58', 2.5)
        pen.rect(-44, -238, 88, 11, '#3F5070', 4, edge=True)
        pen.line('M-42 -256H42M-42 -256v18M-21 -256v18M0 -256v18M21 -256v18M42 -256v18', '#2F3F58', 3)
        pen.path('M-33 -283Q-26 -312 0 -316Q26 -312 33 -283Z', CORAL, edge=True)
        pen.line('M-19 -293q4 -11 14 -14', '#FFC2AB', 3)
        pen.dot(0, -321, 6, SUN, edge=True)


# How each is drawn, and for its preview: the sky from top to bottom, the ground, and the scale.
PLACES = {
    'cafe': (cafe, '#A9CCE3', '#FBEBDD', '#E3DCE0', .74),
    'inn': (inn, '#8E84BE', '#FBC59A', '#B79C9A', .66),
    'fair': (fair, '#7CC4E0', '#FFF0B8', '#8FBF62', .6),
    'lighthouse': (lighthouse, '#2B4674', '#8F8FC0', '#5F8577', .56),
}


def preview(pen, name):
    """420 x 280, of which the middle 210 rows are always seen."""
    draw, zenith, horizon, ground, scale = PLACES[name]
    pen.wash(0, 0, 420, 190, zenith, horizon)
    pen.dot(356, 84, 34, '#FFF6D8', opacity=.3)
    pen.dot(356, 84, 21, '#FFF6D8')
    for x, y, size in ((52, 84, 1), (318, 122, .7)):
        with pen.at(x, y, size):
            pen.path('M-46 10a13 13 0 0 1 12 -18a20 20 0 0 1 38 -8a16 16 0 0 1 26 10a10 10 0 0 1 12 16Z', '#FFFFFF', opacity=.6)
    pen.path('M0 176V150Q50 128 120 160L170 176Z', mix(zenith, horizon, .3))
    pen.rect(0, 172, 420, 108, mix('#3E93A6', zenith, .3))
    pen.line('M14 184h30M350 182h40M386 194h24M40 196h22', light(horizon), 3, .6)
    pen.path('M0 280V212Q210 184 420 212V280Z', ground)
    pen.line('M20 236h34M74 250h40M330 240h44M376 226h26M180 258h50', shade(ground), 3)
    with pen.at(210, 226, scale):
        draw(pen, True)
