"""What players choose machines from."""
import math

from drawing import INK, METAL, Mistake, Svg, box, choose, confetti, glow, rays, shadow, sparkle, tone_colours
from machines import add_name
from symbols import symbol
from treasure import pile
from ui import part

SIZES = {'big': (402, 762), 'small': (316, 371)}
STEEL = '#E8ECFF #8890B8@.3 #4A5080@.5 #B0B8E0@.56 #4A5080'


def tile(size, top, main, hero, colours, icons=()):
    """A machine's entry: its hero before rays, up to four icons around it, its name on the dark foot. The size
    "board" is its panel in the carousel, once it has opened."""
    if size == 'board':
        light, glowing, dark = (colour.split('@')[0] for colour in colours.split())
        return billboard(top, main, hero, f'{dark} {glowing}@.18 {light}@.62 {glowing}@.8', icons, tag='NOW OPEN')
    if size not in SIZES:
        raise Mistake(f'there is no size "{size}" of tiles; there is {", ".join(SIZES)}, board')
    width, height = SIZES[size]
    is_big = size == 'big'
    d = _begin_card(width, height, colours)
    left, up = d.pad[:2]
    cx, cy = left + width / 2, up + height * (.36 if is_big else .37)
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
    add_name(d, cx, up + height * (.78 if is_big else .81), top, main, width * .78, 104 if is_big else 64)
    return _end_card(d, width, height)


# Width and height, then where the hero stands and how large it is, where the name is and how wide and high.
DEALS = {
    'single': (325, 325, (162, 145, 112), (162, 60, 270, 44)),
    'wide': (686, 325, (170, 170, 250), (504, 170, 310, 110)),
    'high': (325, 686, (162, 356, 276), (162, 128, 276, 92)),
}


def deal(shape, top, main, hero, colours, icons=()):
    """A tile of the store's deals: a name, and a hero with up to three icons. Below them is room for a price."""
    width, height, (x, y, side), (name_x, name_y, name_width, name_height) = choose(shape, DEALS, 'shape of deals')
    d = _begin_card(width, height, colours)
    left, up = d.pad[:2]
    cx, cy = left + x, up + y
    glow(d, cx, cy, side, '#FFFFFF', .55)
    rays(d, cx, cy, max(width, height), 18, '#FFFFFF', .36, .1)
    for icon, (dx, dy, share, turn) in zip(icons, ((-.58, .2, .46, -12), (.58, .22, .44, 12), (.46, -.34, .34, 10))):
        ix, iy, small = cx + max(-.3 * width, min(dx * side, .3 * width)), cy + dy * side, share * side
        d.put_apart(symbol(icon), ix - small / 2, iy - small / 2, small, f'transform="rotate({turn} {ix:.0f} {iy:.0f})"')
    d.put_apart(symbol(hero), cx - side / 2, cy - side / 2, side)
    add_name(d, left + name_x, up + name_y, top, main, name_width, name_height)
    return _end_card(d, width, height)


def _begin_card(width, height, colours):
    """A card with a golden frame; what is added until its end is cut by that."""
    d = part(width, height, (28, 16, 28, 44))
    d.sharpness = 2
    left, up = d.pad[:2]
    shadow(d, left, up, width, height, 36, 12, 14, .7)
    _add_frame(d, width, height, METAL)
    inside = box(left + 9, up + 9, width - 18, height - 18, 28, '{}')
    d.add(f'<g clip-path="{d.clip(inside.format(""))}">', inside.format(f'fill="{d.linear(colours)}"'))
    return d


def _end_card(d, width, height):
    left, up = d.pad[:2]
    edge = d.linear('#fff/.85 #fff/.1@.3 #fff/0')
    d.add('</g>', box(left + 11, up + 11, width - 22, height - 22, 26, f'fill="none" stroke="{edge}" stroke-width="4"'))
    return d


def billboard(top, main, hero, colours, icons=(), beam='#FFF3C8', coins=4, tag='', air=0):
    """What a panel of the lobby's carousel shows inside its frame: a name in lights, and below it a hero on a stage
    with up to four icons in the air around it. The foot stays dark, for a button or a time. A tag stands on top.
    With a size in the air, the hero is there as well, and the foot has room for both button and time."""
    width, height = 376, 736
    d = Svg(width, height)
    d.sharpness = 2
    cx, cy, floor = width / 2, 352, 520
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear(colours)}"/>')
    rays(d, cx, cy, 620, 16, beam, .5, .1)
    glow(d, cx, cy, 250, beam, .85)
    for x, lean in ((-10, 150), (width + 10, -150)):  # two searchlights that meet on the stage
        d.add(f'<path d="M{x - 16} -20L{x + lean - 70} {floor}H{x + lean + 110}L{x + 16} -20z" '
              f'fill="{d.linear(f"{beam}/.7 {beam}/.12@.7 {beam}/0")}" filter="{d.blur(4)}"/>')
    confetti(d, main, 46, width, floor)

    places = ((60, 290, 116, -16), (316, 284, 112, 14), (52, 420, 104, -10), (326, 424, 104, 12))
    if air:
        places = ((80, 262, 147, -12), (296, 250, 128, 12), (68, 420, 123, -10), (304, 414, 154, 10))
    else:
        _add_stage(d, cx, floor, 176)
    for icon, (x, y, side, turn) in zip(icons, places):
        d.put_apart(symbol(icon), x - side / 2, y - side / 2, side, f'transform="rotate({turn} {x} {y})"')
    side = air or 318
    d.put_apart(symbol(hero), cx - side / 2, 340 - side / 2 if air else floor + 14 - side * .98, side)
    if coins:
        heap = pile(coins)
        share = 190 / heap.width
        for x in (84, width - 84):
            d.put_apart(heap, x - 95, floor + 44 - heap.height * share, 190)
    d.add(f'<rect y="{floor + 6}" width="{width}" height="{height - floor - 6}" '
          f'fill="{d.linear("#0C0230/0 #0C0230/.78@.45 #0C0230/.9")}"/>')
    add_name(d, cx, 128 if air else 168, top, main, width * .86, 100)
    if tag:
        light, main_colour, deep, ink = tone_colours('emerald')
        half = len(tag) * 8.5 + 20
        d.add(box(cx - half - 3, 14, 2 * half + 6, 54, 15, f'fill="{ink}" opacity=".8"'),
              box(cx - half, 15, 2 * half, 45, 12,
                  f'fill="{d.linear(f"{light} {main_colour}@.4 {deep}")}" stroke="#fff" stroke-width="4"'))
        d.text(cx, 48, tag, 30)
    sparkle(d, 322, 130, 17)
    sparkle(d, 62, 218, 12)
    sparkle(d, cx + 96, cy - 84, 13, .9)
    return d


def _add_stage(d, cx, y, radius):
    """A round stage with lamps along its edge, lit from above."""
    glow(d, cx, y + 10, radius * 1.3, '#FFD27A', .8, 96)
    for dy, grown, colours in ((34, 8, '#1A0440 #1A0440'), (28, 0, '#FFE78A #C8680A@.5 #7A2E04')):
        d.add(f'<path d="M{cx - radius - grown} {y}v{dy}a{radius + grown} 40 0 0 0 {2 * (radius + grown)} 0v-{dy}z" '
              f'fill="{d.linear(colours)}"/>')
    d.add(f'<ellipse cx="{cx}" cy="{y}" rx="{radius}" ry="40" fill="{d.radial("#FFF6D0 #FF9AD8@.4 #8A2AC8")}" '
          f'stroke="#FFE78A" stroke-width="5"/>')
    for i in range(13):
        angle = math.pi * (i + .5) / 13
        x, lamp = cx - radius * math.cos(angle), y + 14 + 40 * math.sin(angle)
        glow(d, f'{x:.1f}', f'{lamp:.1f}', 15, '#FFF0A0', 1)
        d.add(f'<circle cx="{x:.1f}" cy="{lamp:.1f}" r="4.5" fill="#FFFDE8"/>')


def lettering(text, size):
    """A word on a button. Unlike a text of the game it costs no time when it is first seen."""
    d = Svg(round(len(text) * size * .68), round(size * 1.3))
    d.text(d.width / 2, size * .97, text, size, d.linear('#FFFFFF #FFF8D8'), '#4A1600')
    return d


def billboard_ground():
    """Lies below them, and throws the shadow."""
    d = part(160, 160, (28, 16, 28, 44), (48, 48))
    x, y = d.pad[:2]
    shadow(d, x, y, 160, 160, 36, 12, 14, .75)
    d.add(box(x, y, 160, 160, 36, f'fill="{INK}"'))
    return d


def billboard_frame():
    """Lies over the panels of the carousel, whose corners it hides."""
    d = part(160, 160, (28, 16, 28, 44), (48, 48))
    x, y = d.pad[:2]
    metal = d.linear('#FFFFFF #FFD8EE@.25 #E87AB8@.5 #FFE4F4@.58 #C84A98@.9 #FFB0DC')
    for inset, radius, thickness, colour in ((-2.5, 39, 5, INK), (4.5, 32, 10, metal), (11, 26, 4, '#4A0840')):
        d.add(box(x + inset, y + inset, 160 - 2 * inset, 160 - 2 * inset, radius,
                  f'fill="none" stroke="{colour}" stroke-width="{thickness}"'))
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
