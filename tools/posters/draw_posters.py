#!/usr/bin/python3
"""Draws the story posters, Art/Posters/NAME.svg, what is seen of them before, NAME_locked.svg, and the boathouse.

    tools/posters/draw_posters.py           everything
    tools/posters/draw_posters.py rent ...  only those named
"""

import sys

from bills import BILLS
from cast import RESOURCES
from press import SEA, Press
from wall import PICTURES as WALL

FOLDER = RESOURCES / 'Art' / 'Posters'
SHEET = 10, 10, 400, 490  # left, top, width and height of what is printed; around it lies the paper
LEFT, TOP, RIGHT, BOTTOM = 20, 20, 400, 490
BLEACHED = '#EADFCB'


def opening(inset, arch):
    """The hole in the paper through which the picture shows."""
    left, top, right, bottom = LEFT + inset, TOP + inset, RIGHT - inset, BOTTOM - inset
    across, down = (max(arch - inset, 0), max(arch * .8 - inset, 0)) if arch else (0, 0)
    return (f'M{left} {bottom}V{top + down}A{across or 1} {down or 1} 0 0 1 {left + across} {top}H{right - across}'
            f'A{across or 1} {down or 1} 0 0 1 {right} {top + down}V{bottom}Z')


def lay_paper(pen, bill, color):
    """Around the picture, over whatever sticks out of it."""
    pen.lines.append(f'<path fill-rule="evenodd" fill="{color}" d="M0 0H420V620H0Z{opening(0, bill.arch)}"/>')


def print_bill(bill):
    pen = Press(*SHEET, bill.inks)
    bill.scenery(pen)
    for _ in bill.subject(pen):
        pass
    bill.front(pen)
    lay_paper(pen, bill, bill.paper)
    pen.line(opening(0, bill.arch), SEA, 4)
    pen.line(opening(-7, bill.arch), bill.frame, 4)
    return pen


def bleach(bill):
    """The sheet before its moment: the sun has left no more than an outline."""
    pen = Press(*SHEET, bill.inks)
    pen.rect(*SHEET, BLEACHED)
    outlines, sheets = bill.subject(pen), bill.subject(pen)
    while True:
        pen.only, pen.swell = '#C4B08F', 5
        if next(outlines, 'done') == 'done':
            break
        pen.only, pen.swell = '#E2D3B8', 0
        next(sheets)
    pen.only, pen.swell = None, 0
    lay_paper(pen, bill, BLEACHED)
    pen.line(opening(0, bill.arch), '#D3C3A5', 4)
    return pen


def main():
    for name in sys.argv[1:] or [*BILLS, *WALL]:
        if name in WALL:
            WALL[name]().save(FOLDER / 'Wall' / f'{name}.svg')
            continue
        bill = BILLS[name]()
        print_bill(bill).save(FOLDER / f'{name}.svg')
        bleach(bill).save(FOLDER / f'{name}_locked.svg')


if __name__ == '__main__':
    main()
