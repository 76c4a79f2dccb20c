"""Boom Creek: the cars of its mine, and the gallery in which they stand."""
import math
import random

from drawing import INK, Svg, box, glow, tone_colours
from icons import load_icon
from skins import IRON, WOOD


def mine_car(load, tone='amber', label=''):
    """A car full of something, without its wheels; its side has room for an amount, or a label."""
    d = Svg(256, 256)
    light, main, deep, ink = tone_colours(tone)
    icon = load_icon(load)
    rim = d.rim(INK, '#FFF1B0', 4, 2)
    for x, y, size in ((34, 62, 78), (144, 62, 78), (84, 50, 88)):
        d.put(icon, x, y, size, f'filter="{rim}"')
    d.add(f'<path d="M10 128H246L224 212Q222 218 214 218H42Q34 218 32 212z" fill="{INK}" stroke="{INK}" stroke-width="9" stroke-linejoin="round"/>',
          f'<path d="M12 128H244L222 210Q220 215 213 215H43Q36 215 34 210z" fill="{d.linear(f"{light} {main}@.22 {deep}")}"/>',
          f'<path d="M22 158H234M28 187H228" stroke="{ink}" stroke-opacity=".35" stroke-width="3"/>',
          '<path d="M24 147H232" stroke="#fff" stroke-opacity=".45" stroke-width="4"/>')
    for x in (30, 206):
        lean = 8 if x < 128 else -8
        d.add(f'<path d="M{x} 136h20l{lean} 78h-20z" fill="{d.linear(IRON)}" stroke="{INK}" stroke-width="3"/>')
        for y in (156, 196):
            at = x + 10 + lean * (y - 136) / 78
            d.add(f'<circle cx="{at:.0f}" cy="{y}" r="5" fill="{d.radial("#FFF8D0 #FFC83A@.5 #A85A08", .35, .3, .8)}" stroke="{INK}" stroke-width="2"/>')
    d.add(box(3, 117, 250, 25, 10, f'fill="{INK}"'),
          box(7, 121, 242, 17, 7, f'fill="{d.linear("#FFFFFF #C8CCE8@.3 #7C84AC@.7 #3A3C5C")}"'))
    if label:
        d.text(128, 187, label, min(50, 270 / max(4, len(label))), 'gold')
    return d


def gallery(width=1134, height=136, seed=7):
    """The dark above the reels, with rails on a beam."""
    d, draw = Svg(width, height), random.Random(seed)
    d.colours = 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear("#07020C #1E0F16@.45 #3A2018@.85 #1A0A0C")}"/>')
    for _ in range(46):
        x, y, r = draw.uniform(0, width), draw.uniform(10, height - 40), draw.uniform(12, 34)
        corners = ' '.join(f'{x + r * dx + draw.uniform(-6, 6):.0f},{y + r * dy * .7 + draw.uniform(-5, 5):.0f}'
                           for dx, dy in ((-1, -.3), (-.2, -1), (.9, -.5), (.7, .8), (-.6, .9)))
        d.add(f'<polygon points="{corners}" fill="{draw.choice(("#54301F", "#2A1410", "#6A4028"))}" opacity=".45"/>')
    for x in range(0, width + 1, 228):
        glow(d, x - 6, 24, 74, '#FFB04A', .5, 62)
    top = height - 26
    d.add(f'<rect y="{top - 3}" width="{width}" height="29" fill="{INK}"/>',
          f'<rect y="{top + 8}" width="{width}" height="15" fill="{d.linear(WOOD)}"/>')
    for x in range(14, width, 38):
        d.add(f'<circle cx="{x}" cy="{top + 15}" r="3" fill="#FFD98A" stroke="{INK}" stroke-width="1.500"/>')
    d.add(f'<rect y="{top}" width="{width}" height="8" fill="{d.linear("#FFFFFF #B8BCD8@.4 #4A4E74")}"/>')
    return d


def plank(width=120, height=34):
    """What is left of a car flies about."""
    d = Svg(width, height)
    d.add(f'<path d="M5 8L{width - 14} 4L{width - 22} 13L{width - 5} 16L{width - 18} {height - 6}L12 {height - 4}L20 19z" '
          f'fill="{d.linear(WOOD)}" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/>',
          f'<path d="M26 15H{width - 36}M34 23H{width - 46}" stroke="#3A1608" stroke-opacity=".5" stroke-width="2.500"/>')
    return d


def blast(size=512, seed=11):
    """What an explosion looks like in a comic; an amount fits on it."""
    d, draw = Svg(size, size), random.Random(seed)
    c = size / 2
    lengths = [draw.uniform(.8, 1) for _ in range(15)]

    def spikes(outer, inner):
        points = []
        for i in range(2 * len(lengths)):
            radius = c * (inner if i % 2 else outer * lengths[i // 2])
            angle = math.pi * i / len(lengths) + .1
            points.append(f'{c + radius * math.sin(angle):.1f},{c - radius * math.cos(angle):.1f}')
        return ' '.join(points)

    glow(d, c, c, c, '#FF7A1A', .75)
    d.add(f'<polygon points="{spikes(.93, .6)}" fill="{INK}" stroke="{INK}" stroke-width="16" stroke-linejoin="round"/>')
    for outer, inner, colours in ((.93, .6, '#FF5A2A #C8141E'), (.78, .53, '#FFB03A #FF7A1A'), (.63, .44, '#FFF08A #FFC83A')):
        d.add(f'<polygon points="{spikes(outer, inner)}" fill="{d.linear(colours)}" stroke-linejoin="round"/>')
    return d
