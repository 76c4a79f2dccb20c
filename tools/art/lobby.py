"""What players choose machines from."""
import math

from drawing import INK, METAL, Mistake, Svg, box, glow, rays, shadow
from machines import add_name
from symbols import symbol
from ui import part

SIZES = {'big': (402, 762), 'small': (316, 371)}
STEEL = '#E8ECFF #8890B8@.3 #4A5080@.5 #B0B8E0@.56 #4A5080'


def tile(size, top, main, hero, colours, icons=()):
    """A machine's entry: its hero before rays, up to four icons around it, its name on the dark foot."""
    if size not in SIZES:
        raise Mistake(f'there is no size "{size}" of tiles; there is {", ".join(SIZES)}')
    width, height = SIZES[size]
    is_big = size == 'big'
    d = part(width, height, (28, 16, 28, 44))
    d.sharpness = 2
    left, up = d.pad[:2]
    cx, cy = left + width / 2, up + height * (.36 if is_big else .37)
    shadow(d, left, up, width, height, 36, 12, 14, .7)
    _add_frame(d, width, height, METAL)

    inside = box(left + 9, up + 9, width - 18, height - 18, 28, '{}')
    d.add(f'<g clip-path="{d.clip(inside.format(""))}">', inside.format(f'fill="{d.linear(colours)}"'))
    glow(d, cx, cy, width * .75, '#FFFFFF', .55)
    rays(d, cx, cy, height * .8, 16, '#FFFFFF', .42, .1)
    # From behind the hero's shoulders to its feet.
    places = ((-.33, -.42, .3, -12), (.33, -.4, .3, 12), (-.34, .36, .32, -8), (.34, .36, .32, 10)) if is_big else \
        ((-.34, -.2, .28, -12), (.34, -.18, .28, 12), (-.34, .14, .26, -8), (.34, .14, .26, 10))
    for icon, (dx, dy, share, turn) in zip(icons, places):
        x, y, side = cx + dx * width, cy + dy * width, share * width
        d.put_apart(symbol(icon), x - side / 2, y - side / 2, side, f'transform="rotate({turn} {x:.0f} {y:.0f})"')
    side = width * (.9 if is_big else .66)
    d.put_apart(symbol(hero), cx - side / 2, cy - side / 2, side)
    d.add(box(left, up + height * .56, width, height * .44, 0,
              f'fill="{d.linear("#0C0230/0 #0C0230/.9@.6 #0C0230")}"'))
    add_name(d, cx, up + height * .81, top, main, width * .78, 104 if is_big else 64)
    edge = d.linear('#fff/.85 #fff/.1@.3 #fff/0')
    d.add('</g>', box(left + 11, up + 11, width - 22, height - 22, 26, f'fill="none" stroke="{edge}" stroke-width="4"'))
    return d


def postcard(top, main, hero, colours, icons=()):
    """A wide picture without a frame, as phones show it in a notification: a text, and what it is about."""
    d = Svg(1024, 512)
    d.sharpness = 2
    d.add(box(0, 0, 1024, 512, 0, f'fill="{d.linear(colours, 0, 0, 1, 1)}"'))
    cx, cy = 730, 262
    rays(d, cx, cy, 900, 18, '#FFFFFF', .3, .1)
    glow(d, cx, cy, 420, '#FFFFFF', .6)
    for icon, (x, y, side, turn) in zip(icons, ((905, 120, 150, 14), (560, 410, 140, -12), (930, 400, 150, 8))):
        d.put_apart(symbol(icon), x - side / 2, y - side / 2, side, f'transform="rotate({turn} {x} {y})"')
    d.put_apart(symbol(hero), cx - 190, cy - 190, 380)
    add_name(d, 262, 262, top, main, 440, 150)
    return d


def tile_lock():
    """Lies over the tile of a machine that cannot be played yet."""
    d = part(160, 160, 6, (44, 44))
    d.add(box(15, 15, 142, 142, 28, 'fill="#232048" opacity=".45"'))
    _add_frame(d, 160, 160, STEEL)
    return d


def wheel_rim(lamps=24):
    """Goes round the cells of the bonus wheel, which end below it."""
    d = part(840, 840, 30)
    c = 450
    for radius, width, colour in ((398, 56, INK), (398, 44, d.linear(METAL)), (398, 24, '#8E1238'), (372, 4, '#FFF6B8')):
        d.add(f'<circle cx="{c}" cy="{c}" r="{radius}" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    for i in range(lamps):
        angle = 2 * math.pi * i / lamps
        x, y = c + 398 * math.sin(angle), c - 398 * math.cos(angle)
        if i % 2:
            glow(d, x, y, 24, '#FFF0A0', 1)
        d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="9" fill="{"#FFFDE0" if i % 2 else "#FF9A3A"}" stroke="#7A2A00" '
              'stroke-width="2"/>')
    return d


def _add_frame(d, width, height, metal):
    x, y = d.pad[:2]
    d.add(box(x - 2.5, y - 2.5, width + 5, height + 5, 39, f'fill="none" stroke="{INK}" stroke-width="5"'),
          box(x + 4.5, y + 4.5, width - 9, height - 9, 32, f'fill="none" stroke="{d.linear(metal)}" stroke-width="10"'))
