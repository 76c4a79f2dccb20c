"""What the two games of a week are played with: balls and dice, and the windows around them."""
import math

from drawing import INK, METAL, box, glow, sparkle, star, tone_colours
from icons import load_icon
from things import Thing, thing
from ui import part


@thing
def bingo_ball(tone='gold', mark=''):
    """With a number or letter on its white field; "star" draws one, and without a mark the game writes there."""
    light, main, deep, ink = tone_colours(tone)
    d = Thing()
    d.add(f'<circle cx="128" cy="128" r="124" fill="{d.radial(f"{light} {main}@.5 {deep}@.92 {ink}", .36, .28, .8)}"/>',
          f'<path d="M30 176A110 110 0 0 0 226 176A122 122 0 0 1 30 176z" fill="{light}" opacity=".5" filter="{d.blur(5)}"/>',
          f'<circle cx="128" cy="136" r="74" fill="{deep}" opacity=".75"/>',
          f'<circle cx="128" cy="132" r="72" fill="{d.linear("#FFFFFF #FFFFFF@.5 #E4DCF4")}"/>',
          f'<circle cx="128" cy="132" r="62" fill="none" stroke="{main}" stroke-width="5"/>')
    if mark == 'star':
        d.add(f'<polygon points="{star(128, 134, 52, 24, 5)}" fill="{d.linear("#FFE27A #FF9A0A")}" stroke="{ink}" '
              'stroke-width="6" stroke-linejoin="round"/>')
    elif mark:
        size = 100 if len(mark) == 1 else 86
        d.text(128, 132 + size * .36, mark, size, ink, outline=0)
    d.add(f'<ellipse cx="86" cy="44" rx="50" ry="24" fill="{d.linear("#fff/.95 #fff/.1")}" transform="rotate(-28 86 44)"/>')
    return d


@thing
def super_ball():
    d = Thing()
    glow(d, 128, 128, 128, '#FFF0A0', 1)
    for i in range(12):  # a crown of flames around it
        d.add(f'<path d="M100 40Q112 22 128 0Q144 22 156 40z" fill="{d.linear("#FFFBD0 #FFB01E")}" '
              f'transform="rotate({30 * i} 128 128)"/>')
    d.put(bingo_ball('gold', 'star'), 28, 28, 200)
    sparkle(d, 196, 62, 30)
    sparkle(d, 52, 186, 20)
    return d


@thing
def double_balls():
    d = Thing()
    d.put(bingo_ball('emerald', 'B'), 0, 8, 160)
    d.put(bingo_ball('sapphire', 'B'), 92, 40, 164)
    d.text(128, 244, 'x2', 112, 'gold')
    return d


@thing
def booster():
    d = Thing()
    d.put(load_icon('noto:stopwatch'), 0, 0, 240)
    bolt = 'M168 74L94 168H142L122 252L222 142H172L206 74z'
    d.add(f'<path d="{bolt}" fill="{INK}" stroke="{INK}" stroke-width="20" stroke-linejoin="round"/>',
          f'<path d="{bolt}" fill="{d.linear("#FFFCC0 #FFD21E@.45 #FF8A0A")}" stroke="#FFF8D8" stroke-width="6" '
          'stroke-linejoin="round"/>')
    return d


PIPS = {1: ((.5, .5),), 2: ((.25, .25), (.75, .75)), 3: ((.22, .22), (.5, .5), (.78, .78)),
        5: ((.25, .25), (.75, .25), (.5, .5), (.25, .75), (.75, .75)),
        6: tuple((x, y) for x in (.27, .73) for y in (.2, .5, .8))}


@thing
def die(faces='#FFFFFF/#F4E4CC/#DDBC98', pips='#C8401E', top='5'):
    """Seen from a corner, its three faces lit apart."""
    d = Thing()
    places = (((128, 12), (102, 58), (-102, 58), int(top)), ((26, 70), (102, 58), (0, 114), 3),
              ((128, 128), (102, -58), (0, 114), 2))
    for colour, ((x, y), (ax, ay), (bx, by), count) in zip(faces.split('/'), places):
        d.add(f'<path d="M{x} {y}l{ax} {ay}l{bx} {by}l{-ax} {-ay}z" fill="{colour}" stroke="{colour}" stroke-width="16" '
              'stroke-linejoin="round"/>')
    for (x, y), (ax, ay), (bx, by), count in places:
        d.add(f'<g transform="matrix({ax} {ay} {bx} {by} {x} {y})">',
              *(f'<circle cx="{u}" cy="{v}" r="{.17 if count == 1 else .115}" fill="{pips}"/>' for u, v in PIPS[count]), '</g>')
    d.add('<path d="M26 70L128 128L230 70M128 128V240" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="6" '
          'stroke-linecap="round" stroke-linejoin="round"/>')
    return d


@thing
def super_die():
    d = Thing()
    d.put(die('#FFF0A0/#FFC42A/#E8860A', '#8A1230', '6'), 12, 14, 232)
    sparkle(d, 206, 44, 36)
    sparkle(d, 40, 56, 24)
    return d


@thing
def no_snakes():
    d = Thing()
    d.put(load_icon('noto:snake'), 34, 30, 190)
    for colour, width in (('#6A0418', 34), ('#FF3A4A', 24)):
        d.add(f'<path d="M128 18A110 110 0 1 0 128.1 18zM52 52L204 204" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    d.add('<path d="M46 66A102 102 0 0 1 120 24" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="7" '
          'stroke-linecap="round"/>')
    return d


@thing
def ladder():
    d = Thing()
    wood = '#FFE8B8 #E8B068@.5 #B87838'
    for y in range(40, 240, 44):
        d.add(box(66, y, 124, 18, 8, f'fill="{d.linear(wood)}" stroke="#6A3A14" stroke-width="5"'))
    for x in (54, 178):
        d.add(box(x, 6, 24, 244, 11, f'fill="{d.linear(wood, x2=1, y2=0)}" stroke="#6A3A14" stroke-width="5"'))
    return d


# ---- windows

def props_window(ground, band, edge=METAL, corner='lamp'):
    """As large as the game's other windows, with a coloured band inside its edge. At its corners are lamps, or an
    icon at the two lower ones."""
    d = part(360, 360, (60, 40, 60, 80), (100, 100))
    x, y, size = 60, 40, 360
    glow(d, x + size / 2, y + size / 2, size * .68, '#FFC86A', .35)
    d.add(box(x, y + 24, size, size, 54, f'fill="#06011A" opacity=".8" filter="{d.blur(22)}"'),
          box(x - 7, y - 7, size + 14, size + 14, 59, f'fill="{INK}"'),
          box(x, y, size, size, 52, f'fill="{d.linear(edge)}"'),
          box(x + 4, y + 4, size - 8, size - 8, 48, 'fill="none" stroke="#FFFCE0" stroke-width="3" opacity=".8"'),
          box(x + 11, y + 11, size - 22, size - 22, 42, f'fill="{d.linear(band)}" stroke="{INK}" stroke-width="3"'),
          box(x + 29, y + 29, size - 58, size - 58, 28, f'fill="{d.linear(edge)}" stroke="{INK}" stroke-width="2"'),
          box(x + 34, y + 34, size - 68, size - 68, 24, f'fill="{d.linear(ground)}" stroke="{INK}" stroke-opacity=".7" stroke-width="3"'),
          box(x + 37, y + 37, size - 74, size - 74, 21, f'fill="none" stroke="{d.linear("#fff/.5 #fff/0@.3 #fff/.1")}" stroke-width="3"'))
    near, far = 26, size - 26
    if corner != 'lamp':
        for cx, turn in ((near + 8, -14), (far - 8, 14)):
            d.put_apart(load_icon(corner), x + cx - 44, y + far - 52, 88,
                        f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}" transform="rotate({turn} {x + cx} {y + far - 8})"')
        return d
    for cx, cy in ((near, near), (far, near), (near, far), (far, far)):
        glow(d, x + cx, y + cy, 44, '#FFE07A', 1)
        d.add(f'<circle cx="{x + cx}" cy="{y + cy}" r="14" fill="{d.radial("#FFFFFF #FFF6B0@.5 #FFB42A", .4, .35, .7)}" '
              'stroke="#7A2A00" stroke-width="3"/>')
    return d


def props_panel(face, edge=METAL, depth=0):
    """A field in such a window: raised as a tile, or with a depth sunken as a hollow."""
    d = part(120, 120, (10, 8, 10, 16), (34, 34))
    x, y = d.pad[:2]
    if depth:
        d.add(box(x - 4, y - 4, 128, 128, 28, f'fill="{INK}" opacity=".85"'),
              box(x - 1, y - 1, 122, 122, 25, f'fill="{d.linear(edge)}"'),
              box(x + 3, y + 3, 114, 114, 22, f'fill="{d.linear(face)}"'),
              box(x + 3 + depth / 2, y + 3 + depth / 2, 114 - depth, 114 - depth, 20,
                  f'fill="none" stroke="{d.linear("#000/.55 #000/.1@.4 #fff/.25")}" stroke-width="{depth}"'))
        return d
    d.add(box(x - 2, y + 6, 124, 124, 28, f'fill="#06011A" opacity=".55" filter="{d.blur(4)}"'),
          box(x - 4, y - 4, 128, 130, 28, f'fill="{INK}"'),
          box(x, y, 120, 122, 24, f'fill="{d.linear(edge)}"'),
          box(x + 5, y + 5, 110, 110, 20, f'fill="{d.linear(face)}"'),
          box(x + 7, y + 7, 106, 106, 18, f'fill="none" stroke="{d.linear("#fff/.95 #fff/.1@.4 #fff/0")}" stroke-width="4"'))
    return d


# ---- the battery that fills with every level

def battery():
    """Lies; what fills it shows through its middle."""
    d = part(260, 96, (12, 10, 34, 16), (48, 40))
    x, y = d.pad[:2]
    d.add(box(x + 250, y + 24, 38, 48, 12, f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="6"'))
    for inset, radius, width, colour in ((4, 27, 16, INK), (4, 26, 9, d.linear(METAL)), (11, 20, 4, '#4A1E00')):
        d.add(box(x + inset, y + inset, 260 - 2 * inset, 96 - 2 * inset, radius,
                  f'fill="none" stroke="{colour}" stroke-width="{width}"'))
    d.add(box(x + 20, y + 16, 220, 20, 10, f'fill="{d.linear("#fff/.6 #fff/.08")}"'))
    return d


def battery_ground():
    d = part(260, 96, (12, 10, 34, 16), (48, 40))
    x, y = d.pad[:2]
    d.add(box(x + 4, y + 4, 252, 88, 26, f'fill="{d.linear("#07021A #1C0C4A@.55 #32187A")}"'))
    return d


def battery_fill():
    """Cut it from the right to show a share."""
    d = part(236, 72, 0, (24, 30))
    d.add(box(0, 0, 236, 72, 18, f'fill="{d.linear("#E4FF7A #62D81E@.4 #0C8E30")}"'),
          box(8, 8, 220, 20, 10, f'fill="{d.linear("#fff/.75 #fff/.1")}"'))
    return d


def battery_light():
    """Rides on the edge of what fills it."""
    d = part(96, 128)
    glow(d, 48, 64, 46, '#E8FF9A', .9, 62)
    d.add(f'<ellipse cx="48" cy="64" rx="7" ry="44" fill="#FFFFFF" filter="{d.blur(3)}"/>')
    return d
