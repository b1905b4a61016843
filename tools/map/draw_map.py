#!/usr/bin/env python3
"""Draws the sea, the three seasons and the four places of Art/Map. The pictures are committed, so run it only after
changing one of these files. The other pictures of that folder are edited as they stand."""

from pathlib import Path

import harbour
import places
from pen import Pen

FOLDER = Path(__file__).resolve().parents[2] / 'content/resources/Art/Map'


def draw(name, pen, painter, *arguments):
    painter(pen, *arguments)
    pen.save(FOLDER / f'{name}.svg')


draw('sea', Pen(-1380, -768, 2760, 1536), harbour.draw_sea)
town = harbour.plan_town()
for name, season in harbour.SEASONS.items():
    draw(name, Pen(-1380, -768, 2760, 1056), harbour.draw_land, season, town)
for name, (place, *_) in places.PLACES.items():
    draw(name, Pen(-200, -360, 400, 400), place, True)
    draw(f'{name}_boarded', Pen(-200, -360, 400, 400, places.weathered), place, False)
    draw(f'preview_{name}', Pen(0, 0, 420, 280), places.preview, name)
