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
    own['slots'] = {slot: {'bone': entry} if isinstance(entry, str) else entry
                    for slot, entry in own.get('slots', {}).items()}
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
    is_number = isinstance(keys[0][1], (int, float))
    if not before:
        return keys[0][1] if is_number else None
    start, first = before[-1][:2]
    if not after or not is_number:
        return first
    end, second = after[0][:2]
    return first + (second - first) * (moment - start) / (end - start)


def declarations(style):
    return dict(pair.split(':') for pair in style.split(';') if pair)


@cache
def drawing(path):
    """Its colours by class, its gradients, and its top-level groups in order."""
    root = XML.parse(RESOURCES / f'{path}.svg').getroot()
    styles = ''.join(style.text for style in root.iter(f'{SVG}style'))
    classes = {name: declarations(body) for name, body in re.findall(r'\.(\w+)\{([^}]*)\}', styles)}
    gradients = {shape.get('id'): shape for shape in root.iter() if shape.tag.endswith('Gradient')}
    return classes, gradients, [group for group in root if group.tag == f'{SVG}g' and group.get('id')]


def looks(shape, classes):
    """The attributes of a shape, with what its class and its style say."""
    own = {name: value for name, value in shape.attrib.items() if name not in ('class', 'style', 'id', 'display')}
    found = {**classes.get(shape.get('class'), {}), **own, **declarations(shape.get('style', ''))}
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


def moment_of(own, animation, at, pose, wear):
    """Where the animation has the bones, 'head.rotation' by 'head.rotation', and what its slots show."""
    tracks, duration = own['animations'][animation]['tracks'], own['animations'][animation].get('duration', 1)
    moves, worn = {}, dict(wear)
    for name, track in tracks.items():
        bone, _, field = name.partition('.')
        value = sample(track, at, duration, tracks, field)
        if value is None:
            continue
        if field:
            moves[name] = value
        else:
            worn.setdefault(bone, value)
    for name, value in pose.items():
        moves[name] = moves.get(name, 0) + value
    return moves, worn


def transform(own, moves, bone):
    """The way from the figure to the bone, outermost first."""
    entry = own['bones'][bone]
    rest, (px, py) = entry.get('rest', {}), entry.get('pivot', [0, 0])
    x, y, turn = (moves.get(f'{bone}.{field}', 0) + rest.get(field, 0) for field in ('x', 'y', 'rotation'))
    wide, high = (moves.get(f'{bone}.{field}', 1) * rest.get(field, 1) for field in ('width', 'height'))
    above = transform(own, moves, entry['parent']) if 'parent' in entry else ''
    if (x, y, turn, wide, high) == (0, 0, 0, 1, 1):
        return above
    return (f'{above} translate({x + px:.2f} {y + py:.2f}) rotate({turn:.2f}) scale({wide:.3f} {high:.3f}) '
            f'translate({-px:.2f} {-py:.2f})').strip()


FACE = {'eyes', 'brows', 'mouth', 'sign'}  # an outline has none


def stand(pen, figure, animation='ambient', at=0, pose={}, wear={}, without=('shadow',)):
    """Draws the figure around its feet. `pose` moves bones on, {'head.rotation': 8}; `wear` names attachments of slots."""
    own = rig(figure)
    moves, worn = moment_of(own, animation, at, pose, wear)
    slots, (classes, gradients, groups) = own['slots'], drawing(own['drawing'])
    slot_of = {attachment: name for name, slot in slots.items() for attachment in slot.get('attachments', [name])}
    for group in groups:
        name, source = slot_of.get(group.get('id')), (classes, gradients)
        if name is None or name in without or (pen.only and name in FACE):
            continue
        slot = slots[name]
        shown = worn.get(name, '' if slot.get('hidden') else slot.get('attachments', [name])[0])
        if name == 'held' and shown:
            *source, props = drawing(own['skins']['default']['drawing'])
            group = next(prop for prop in props if prop.get('id') == shown)
        if group.get('id') != shown:
            continue
        pen.open_group({'transform': transform(own, moves, slot['bone'])})
        for child in group:
            emit(pen, child, *source)
        pen.close_group()
