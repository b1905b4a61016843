"""Writes the small part of SVG that the game's loader draws. y runs downwards."""


def mix(first, second, share):
    """The colour that lies `share` of the way from the first to the second."""
    channels = (round(int(first[i:i + 2], 16) * (1 - share) + int(second[i:i + 2], 16) * share) for i in (1, 3, 5))
    return '#' + ''.join(f'{channel:02X}' for channel in channels)


def shade(color, share=.16):
    return mix(color, '#3A2F5A', share)


def light(color, share=.3):
    return mix(color, '#FFF8EC', share)


def number(value):
    return f'{value:.1f}'.removesuffix('.0')


class Pen:
    """`tone` changes every colour on its way out. With `edge`, a shape gets an outline in a deeper tone of its own."""

    def __init__(self, left, top, width, height, tone=lambda color: color):
        self.tone = tone
        self.lines = [f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
                      f'viewBox="{left} {top} {width} {height}">']

    def shape(self, start, fill, edge=False, opacity=1):
        rim = f' stroke="{self.tone(shade(fill, .55))}" stroke-width="3" stroke-linejoin="round"' if edge else ''
        clear = f' opacity="{opacity}"' if opacity < 1 else ''
        self.lines.append(f'<{start} fill="{self.tone(fill)}"{rim}{clear}/>')

    def path(self, d, fill, **look):
        self.shape(f'path d="{d}"', fill, **look)

    def poly(self, points, fill, **look):
        self.path('M' + 'L'.join(f'{number(x)} {number(y)}' for x, y in points) + 'Z', fill, **look)

    def rect(self, x, y, width, height, fill, corner=0, **look):
        rounded = f' rx="{corner}"' if corner else ''
        self.shape(f'rect x="{number(x)}" y="{number(y)}" width="{number(width)}" height="{number(height)}"{rounded}',
                   fill, **look)

    def oval(self, x, y, rx, ry, fill, **look):
        self.shape(f'ellipse cx="{number(x)}" cy="{number(y)}" rx="{number(rx)}" ry="{number(ry)}"', fill, **look)

    def dot(self, x, y, radius, fill, **look):
        self.oval(x, y, radius, radius, fill, **look)

    def line(self, d, color, width, opacity=1):
        clear = f' opacity="{opacity}"' if opacity < 1 else ''
        self.lines.append(f'<path d="{d}" fill="none" stroke="{self.tone(color)}" stroke-width="{width}" '
                          f'stroke-linecap="round" stroke-linejoin="round"{clear}/>')

    def wash(self, x, y, width, height, top, bottom):
        """A rectangle whose colour runs from top to bottom."""
        name = f'wash{len(self.lines)}'
        self.lines.append(f'<g><defs><linearGradient id="{name}" gradientUnits="userSpaceOnUse" x1="0" y1="{y}" x2="0" '
                          f'y2="{y + height}"><stop offset="0" stop-color="{top}"/><stop offset="1" '
                          f'stop-color="{bottom}"/></linearGradient></defs></g>')
        self.lines.append(f'<rect x="{x}" y="{y}" width="{width}" height="{height}" fill="url(#{name})"/>')

    def at(self, x, y, scale=1, turn=0):
        """`with pen.at(x, y):` draws around that point."""
        more = (f' scale({scale:.2f})' if scale != 1 else '') + (f' rotate({turn})' if turn else '')
        self.lines.append(f'<g transform="translate({number(x)} {number(y)}){more}">')
        return self

    def __enter__(self):
        return self

    def __exit__(self, *_):
        self.lines.append('</g>')

    def save(self, path):
        path.write_text('\n'.join(self.lines + ['</svg>', '']))
