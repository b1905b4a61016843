"""Poses the game's own people for a picture: `stand(pen, "QuillS", "measure", at=1.2)` draws a frame of that animation.

It reads the rigs and drawings that the game plays. A rig is told in docs/animation.md.
"""

import json
import math
import re
import xml.etree.ElementTree as XML
from functools import cache
from pathlib import Path

RESOURCES = Path(__file__).resolve().parents[2] / 'content' / 'resources'
SVG = '{http://www.w3.org/2000/svg}'


def read_json(path):
    text = re.sub(r'(?m)^\s*//.*$|//[^"\n]*$', '', path.read_text())
    return json.loads(re.sub(r',(\s*[\]}])', r'\1', text))


@cache
def rig(name):
    own = read_json(RESOURCES / 'Rigs' / f'{name}.rig.json')
    own['slots'] = {slot: {'bone': entry} if isinstance(entry, str) else entry for slot, entry in own.get('slots', {}).items()}
    if 'from' not in own:
        return {'skins': {}, **own}
    base = rig(own['from'].removeprefix('Rigs/'))
    merged = {**base, **own}
    merged['bones'] = {**base['bones']}
    for bone, entry in own.get('bones', {}).items():
        merged['bones'][bone] = {**base['bones'].get(bone, {}), **entry}
    merged['slots'] = {slot: {**base['slots'].get(slot, {}), **own['slots'].get(slot, {})}
                       for slot in base['slots'] | own['slots']}
    merged['animations'] = dict(base['animations'])
    for animation, entry in own.get('animations', {}).items():
        start = merged['animations'].get(entry.get('from'), {'tracks': {}})
        merged['animations'][animation] = {**start, **entry, 'tracks': {**start['tracks'], **entry.get('tracks', {})}}
    merged['skins'] = {**base.get('skins', {}), **own.get('skins', {})}
    return merged


def sample(track, at, duration, tracks, bone_field):
    """The value of a track at a moment; numbers glide, and names of attachments switch."""
    if not isinstance(track, dict):
        track = {'keys': track}
    if 'like' in track:
        other = f"{track['like']}.{bone_field}"
        return sample(tracks[other], at + track.get('late', 0) * duration, duration, tracks, bone_field)
    keys, round_ = track['keys'], track.get('every', duration)
    if not isinstance(keys, list):
        return keys
    moment = (at - track.get('late', 0) * round_) % round_ if at != duration else at
    if not isinstance(keys[0], list):
        place = moment / round_ * len(keys)
        first, second = keys[int(place) % len(keys)], keys[(int(place) + 1) % len(keys)]
        return first + (second - first) * (1 - math.cos(math.pi * (place % 1))) / 2
    before = [key for key in keys if key[0] <= moment]
    after = [key for key in keys if key[0] > moment]
    if not before:
        return None if isinstance(after[0][1], str) or after[0][1] is None else after[0][1]
    if not after or isinstance(before[-1][1], str) or before[-1][1] is None:
        return before[-1][1]
    (start, first), (end, second) = before[-1][:2], after[0][:2]
    return first + (second - first) * (moment - start) / (end - start)


@cache
def drawing(path):
    """Its colours by class, its gradients, and its top-level groups in order."""
    root = XML.parse(RESOURCES / f'{path}.svg').getroot()
    classes = {name: dict(pair.split(':') for pair in body.split(';') if pair)
               for name, body in re.findall(r'\.(\w+)\{([^}]*)\}', ''.join(style.text for style in root.iter(f'{SVG}style')))}
    gradients = {shape.get('id'): shape for shape in root.iter() if shape.tag.endswith('Gradient')}
    return classes, gradients, [group for group in root if group.tag == f'{SVG}g' and group.get('id')]


def looks(shape, classes):
    """The attributes of a shape, with what its class and its style say."""
    found = {name: value for name, value in shape.attrib.items() if name not in ('class', 'style', 'id', 'display')}
    found = {**{name: value for name, value in classes.get(shape.get('class'), {}).items()}, **found}
    found.update(pair.split(':') for pair in shape.get('style', '').split(';') if pair)
    if shape.tag != f'{SVG}stop':
        found.pop('stop-color', None)
    return found


def is_outline(shape):
    """People's have a class that ends in L; the gull has no classes, and an outline on whatever it fills."""
    return shape.get('class', '').endswith('L') or ('class' not in shape.attrib and shape.get('fill') != 'none')


def emit(pen, shape, classes, gradients):
    look, tag = looks(shape, classes), shape.tag.removeprefix(SVG)
    if tag == 'g':
        pen.open_group(look)
        for child in shape:
            emit(pen, child, classes, gradients)
        pen.close_group()
        return
    paint = re.match(r'url\(#([\w-]+)\)', look.get('fill', ''))
    if paint:
        gradient = gradients[paint[1]]
        stops = [looks(stop, classes) for stop in gradient]
        if any('stop-opacity' in stop for stop in stops):
            return  # soft shadows do not print
        look['fill'] = pen.gradient(gradient.tag.removeprefix(SVG), gradient.attrib, stops)
    pen.element(tag, look, is_outline(shape))


FACE = {'eyes', 'brows', 'mouth', 'sign'}  # an outline has none


def stand(pen, figure, animation='ambient', at=0, pose=None, wear=None, without=('shadow',)):
    """Draws the figure around its feet. `pose` adds to bones ({'head.rotation': 8}), `wear` names attachments of slots."""
    own = rig(figure)
    slots, tracks = own['slots'], own['animations'][animation]['tracks']
    duration = own['animations'][animation].get('duration', 1)
    moves, worn = {}, dict(wear or {})
    for name, track in tracks.items():
        bone, _, field = name.partition('.')
        value = sample(track, at, duration, tracks, field)
        if field:
            moves[name] = value or 0 if field not in ('width', 'height') else (1 if value is None else value)
        elif value is not None:
            worn.setdefault(bone, value)
    for name, value in (pose or {}).items():
        is_factor = name.endswith(('width', 'height'))
        moves[name] = moves.get(name, 1 if is_factor else 0) * value if is_factor else moves.get(name, 0) + value

    def matrix(bone):
        """The transforms from the figure to the bone, outermost first."""
        entry = own['bones'][bone]
        rest, (px, py) = entry.get('rest', {}), entry.get('pivot', [0, 0])
        x, y, turn = (moves.get(f'{bone}.{field}', 0) + rest.get(field, 0) for field in ('x', 'y', 'rotation'))
        wide, high = (moves.get(f'{bone}.{field}', 1) * rest.get(field, 1) for field in ('width', 'height'))
        above = matrix(entry['parent']) if 'parent' in entry else ''
        here = f'translate({x + px:.2f} {y + py:.2f}) rotate({turn:.2f}) scale({wide:.3f} {high:.3f}) translate({-px:.2f} {-py:.2f})'
        idle = (x, y, turn, wide, high) == (0, 0, 0, 1, 1)
        return above if idle else f'{above} {here}'.strip()

    classes, gradients, groups = drawing(own['drawing'])
    props = drawing(own['skins']['default']['drawing']) if 'default' in own['skins'] else ({}, {}, [])
    slot_of = {attachment: name for name, slot in slots.items() for attachment in slot.get('attachments', [name])}
    for group in groups:
        name = slot_of.get(group.get('id'), group.get('id'))
        slot = slots.get(name)
        if slot is None or name in without or (pen.only and name in FACE):
            continue
        shown = worn.get(name, '' if slot.get('hidden') else slot.get('attachments', [name])[0])
        source = (classes, gradients)
        if name == 'held' and shown:
            source = props[:2]
            group = next(prop for prop in props[2] if prop.get('id') == shown)
        elif group.get('id') != shown:
            continue
        pen.open_group({'transform': matrix(slot['bone'])})
        for child in group:
            emit(pen, child, *source)
        pen.close_group()
