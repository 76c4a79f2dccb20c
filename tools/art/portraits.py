"""The players whom everybody has as friends: heads in the style of the icons, dressed for the fair."""
import math

from drawing import Svg, rays, tone_colours
from icons import load_icon
from people import add_clothes, add_hat
from things import SKINS, Thing

SIZE = 200
NECKS = {'light': 'pale', 'medium-light': 'pale', 'medium': 'tan', 'medium-dark': 'brown', 'dark': 'dark'}


def portrait(head, ground, clothes='', hat='', size=0, dy=0, lift=0, things=()):
    """Fills its square, since frames hide the corners.

    head     an icon; without clothes it has shoulders of its own
    clothes  "coat ruby", and
    hat      "top_hat gold", as people.py names them
    lift     how much higher than on a person's head the hat sits
    things   more icons on the head: name, x and y of the middle, width, turn"""
    light, main, deep, ink = tone_colours(ground)
    figure = Svg(SIZE, SIZE + 30)  # its outline goes on below the edge
    figure.sharpness = 2
    rim = figure.rim(ink, '#FFF6D8', 2.5, 2, .4)
    figure.add(f'<g filter="{rim}">')
    size = size or (132 if hat else 148 if clothes else 250)
    top = (50 if hat else 20 if clothes else 8) + dy
    if clothes:
        skin = next((neck for ending, neck in reversed(NECKS.items()) if head.endswith('-' + ending)), 'tan')
        body = Thing(256, 340)
        kind, *tones = clothes.split()
        add_clothes(body, {kind}, (*tones, 'ruby')[0], *SKINS[skin][1:])
        figure.put(body, -8, top + size * .86 - 168, 216)
    figure.put_apart(load_icon(head), 100 - size / 2, top, size)
    if hat:
        cover = Thing(256, 340)
        kind, *tones = hat.split()
        add_hat(cover, {kind}, (*tones, 'ruby')[0])
        figure.put(cover, 100 - size * .92, top - size * .28 - lift, size * 1.84)
    figure.add('</g>')
    for name, x, y, width, *turn in things:
        figure.put_apart(load_icon(name), x - width / 2, y - width / 2, width,
                         f'filter="{rim}" transform="rotate({(*turn, 0)[0]} {x} {y})"')
    d = Svg(SIZE, SIZE)
    d.sharpness = 2
    d.add(f'<rect width="200" height="200" fill="{d.radial(f"{light} {main}@.55 {deep}", .5, .4, .75)}"/>')
    rays(d, 100, 86, 170, 12, '#FFFFFF', .38, math.pi / 12)
    d.put_apart(figure, 0, 0, SIZE)
    return d
