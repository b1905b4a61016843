"""A pen that prints: people keep to a few inks and one dark outline, as on an old bill."""

import sys
from math import cos, pi, sin
from pathlib import Path

sys.path.append(str(Path(__file__).resolve().parents[1] / 'map'))
from pen import Pen  # noqa: E402

SEA, TEAL, FOAM, SAND, CREAM = '#17344A', '#1F6F78', '#CFE8E4', '#F3DFC1', '#FFF8EC'
CORAL, SUN, LEAF, PLUM, WOOD = '#E8684A', '#F6B845', '#6FA35B', '#6B3F57', '#9A7B5F'
SKIN, RUST, MIST, DUSK = '#F9CFA6', '#B8452F', '#8FBDBB', '#3E4A6E'


def channels(color):
    color = color if len(color) == 7 else '#' + ''.join(2 * digit for digit in color[1:])
    return [int(color[i:i + 2], 16) for i in (1, 3, 5)]


def distance(first, second):
    """How different two colours look; the red part weighs by how red both are."""
    (r1, g1, b1), (r2, g2, b2) = channels(first), channels(second)
    red = (r1 + r2) / 512
    return (2 + red) * (r1 - r2) ** 2 + 4 * (g1 - g2) ** 2 + (3 - red) * (b1 - b2) ** 2


def attributes(look):
    return ''.join(f' {name}="{value}"' for name, value in look.items() if value != '')


class Press(Pen):
    """While `only` is set, everything is printed in that colour, and `swell` wider than it is."""

    def __init__(self, left, top, width, height, inks):
        super().__init__(left, top, width, height, tone=lambda color: self.only or color)
        self.inks, self.only, self.swell, self.count = inks, None, 0, 0

    def ink(self, color):
        return self.only or min(self.inks, key=lambda ink: distance(ink, color))

    # What the people are made of

    def open_group(self, look):
        self.lines.append(f'<g{attributes(self.printed(look))}>')

    def close_group(self):
        self.lines.append('</g>')

    def element(self, tag, look, is_outlined):
        look = self.printed(look)
        if is_outlined and not self.only:
            look['stroke'] = SEA
        if self.swell:
            width = float(look.get('stroke-width', 0)) if look.get('stroke', 'none') != 'none' else 0
            look |= {'stroke': self.only, 'stroke-width': f'{width + self.swell:.1f}', 'stroke-linejoin': 'round'}
        self.lines.append(f'<{tag}{attributes(look)}/>')

    def printed(self, look):
        printed = dict(look)
        for name in ('fill', 'stroke'):
            if printed.get(name, 'none')[0] == '#':
                printed[name] = self.ink(printed[name])
        return printed

    def gradient(self, kind, look, stops):
        """Two inks that meet sharply; just the ink where both are the same."""
        colors = [self.ink(stop['stop-color']) for stop in stops]
        if len(set(colors)) == 1:
            return colors[0]
        self.count += 1
        name = f'{kind[0]}{self.count}'
        stops = ''.join(f'<stop offset="{stop["offset"]}" stop-color="{color}"/>' for stop, color in zip(stops, colors))
        self.lines.append(f'<g><defs><{kind}{attributes({**look, "id": name})}>{stops}</{kind}></defs></g>')
        return f'url(#{name})'

    # What the scenery is made of

    def shape(self, start, fill, edge=False, opacity=1):
        width = (3.4 if edge else 0) + self.swell
        rim = f' stroke="{self.tone(edge if isinstance(edge, str) else SEA)}" stroke-width="{width:.1f}" ' \
              'stroke-linejoin="round"' if width else ''
        clear = f' opacity="{opacity}"' if opacity < 1 else ''
        self.lines.append(f'<{start} fill="{self.tone(fill)}"{rim}{clear}/>')

    def line(self, d, color, width, opacity=1):
        super().line(d, color, width + self.swell, opacity)

    def rays(self, x, y, count, color, reach=700, turn=0.):
        """A sunburst: as many wedges as gaps."""
        for ray in range(count):
            sides = [(x + reach * sin(angle), y - reach * cos(angle))
                     for angle in ((ray + half) * 2 * pi / count + turn for half in (-.25, .25))]
            self.poly([(x, y), *sides], color)

    def waves(self, y, color, length=48, height=14, shift=0, bottom=500):
        """A sea from `y` down, with scalloped crests."""
        crests = ''.join(f'q{length / 2} {height * 2} {length} 0' for _ in range(int(480 / length) + 2))
        self.path(f'M{-length + shift} {y}{crests}V{bottom}H{-length}Z', color)

    def puffs(self, spots, color, edge=False):
        """A cloud of discs; with an edge, one that runs round all of them."""
        if edge:
            for x, y, radius in spots:
                self.dot(x, y, radius + 3.4, SEA)
        for x, y, radius in spots:
            self.dot(x, y, radius, color)

    def star(self, x, y, radius, color):
        waist = radius * .18
        self.path(f'M{x} {y - radius}Q{x + waist} {y - waist} {x + radius} {y}Q{x + waist} {y + waist} {x} {y + radius}'
                  f'Q{x - waist} {y + waist} {x - radius} {y}Q{x - waist} {y - waist} {x} {y - radius}Z', color)
