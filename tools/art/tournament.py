"""The scoreboard of the tournaments, in red and gold with light bulbs."""
import math

from drawing import INK, METAL, box, choose, glow, shadow
from icons import load_icon
from things import Thing, thing
from ui import part

METALS = {'1': ('#FFFCE0 #FFD23A@.4 #E8860A', '#FFE27A #F29A0E', '#7A3000'),
          '2': ('#FFFFFF #CCD4F0@.4 #7C84AC', '#EEF2FF #98A2CC', '#2A3060'),
          '3': ('#FFE8CC #F0A06A@.4 #9A4A1E', '#FFC090 #C46A30', '#5A2004'),
          '4': ('#E0FFC8 #3AD05A@.4 #067A3C', '#A8F08A #1EA04A', '#003A1C'),
          '5': ('#D0F0FF #3AA0FF@.4 #1440C8', '#9AD8FF #2A6AE8', '#081450')}


def tournament_board(width=340, height=280, spread='even'):
    """Its bulbs stay round when it stretches: "even" for about this size, "corners" for any larger one."""
    is_even = spread == 'even'
    d = part(width, height, (30, 22, 30, 40), (width // 2 - 6, height // 2 - 6))
    d.sharpness = 1
    x, y = d.pad[:2]
    band = 24 if is_even else 34
    shadow(d, x, y, width, height, 38, 10, 12, .7)
    d.add(box(x - 5, y - 5, width + 10, height + 12, 41, f'fill="{INK}"'),
          box(x, y, width, height + 2, 36, f'fill="{d.linear(METAL)}"'),
          box(x + 4, y + 4, width - 8, height - 8, 32, f'fill="{d.linear("#FF7A62 #E01E3C@.3 #8A0630")}" stroke="#5A0A00" stroke-width="2"'),
          box(x + band - 4, y + band - 4, width - 2 * band + 8, height - 2 * band + 8, 20, f'fill="{d.linear(METAL)}"'),
          box(x + band, y + band, width - 2 * band, height - 2 * band, 16,
              f'fill="{d.linear("#5A1048 #36083E@.4 #16041E")}" stroke="{INK}" stroke-width="2"'))
    middle = band / 2 + 1
    for i, (bx, by) in enumerate(bulbs(width, height, middle)):
        away = min(bx, width - bx) + min(by, height - by) - 2 * middle
        r = 6.2 if is_even else max(0, 9 - away * .055)
        if r < 3:
            continue
        glow(d, round(x + bx, 1), round(y + by, 1), round(r * 2.7, 1), '#FFE07A', .9)
        d.add(f'<circle cx="{x + bx:.1f}" cy="{y + by:.1f}" r="{r:.1f}" fill="{"#FFFDE4" if i % 2 else "#FFC84A"}" stroke="#7A2A00" '
              'stroke-width="1.6"/>')
    return d


def bulbs(width, height, inset):
    """Evenly along the edge, none at the middle of a side."""
    columns, rows = (2 * round((side - 2 * inset) / 68) + 1 for side in (width, height))
    across = [inset + (width - 2 * inset) * i / columns for i in range(columns + 1)]
    down = [inset + (height - 2 * inset) * i / rows for i in range(rows + 1)]
    pull = 5  # out of the round corners
    corners = {(a, b): (a + math.copysign(pull, width / 2 - a), b + math.copysign(pull, height / 2 - b))
               for a in (across[0], across[-1]) for b in (down[0], down[-1])}
    ring = [(a, inset) for a in across] + [(width - inset, b) for b in down[1:]] + \
           [(a, height - inset) for a in across[-2::-1]] + [(inset, b) for b in down[-2:0:-1]]
    return [corners.get(place, place) for place in ring]


def tournament_row(edge='#FFF6B8 #E87A08', face='#FFE27A/.95 #FF9A1E/.9'):
    """Behind a player's line. Stretches."""
    d = part(120, 40, 3, (16, 16))
    d.add(box(3, 3, 120, 40, 12, f'fill="{d.linear(face)}" stroke="{d.linear(edge)}" stroke-width="3"'))
    return d


def tournament_face():
    """What is left of the board beside a machine: its sign in a ring of bulbs."""
    d = part(132, 132, 24)
    c, r = 90, 66
    glow(d, c, c, 88, '#FF4A4A', .6)
    d.add(f'<circle cx="{c}" cy="{c + 7}" r="{r + 5}" fill="#06011A" opacity=".6" filter="{d.blur(6)}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r + 4}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r}" fill="{d.linear(METAL)}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r - 3}" fill="{d.linear("#FF6A5A #C8102E@.5 #7A0428")}" stroke="#5A0A00" stroke-width="2"/>',
          f'<circle cx="{c}" cy="{c}" r="{r - 17}" fill="{d.radial("#FFB07A #F2283C@.5 #8A0434", .5, .3, .75)}" stroke="{d.linear(METAL)}" '
          'stroke-width="4"/>')
    for i in range(14):
        a = math.pi * (i + .5) / 7
        x, y = round(c + (r - 10) * math.sin(a), 1), round(c - (r - 10) * math.cos(a), 1)
        glow(d, x, y, 13, '#FFE07A', .9)
        d.add(f'<circle cx="{x}" cy="{y}" r="4.6" fill="{"#FFFDE4" if i % 2 else "#FFC84A"}" stroke="#7A2A00" stroke-width="1.4"/>')
    d.put_apart(load_icon('trophy'), c - 39, c - 40, 78, f'filter="{d.rim("#5A1E00", "#FFF1B0", 3, 2)}"')
    return d


@thing
def place_medal(place='1'):
    """For a place among the first five."""
    face, inside, ink = choose(place, METALS, 'medal')
    d = Thing()
    for path, colours in (('M58 4H112L150 112L104 136z', '#FF7A8A #D81840'), ('M198 4H144L106 112L152 136z', '#8AD0FF #2A6AF0')):
        d.shape(path, colours, 6)
    d.disc(128, 160, 88, face, 7)
    d.disc(128, 160, 68, inside, 0)
    d.add(f'<circle cx="128" cy="160" r="68" fill="none" stroke="{ink}" stroke-opacity=".45" stroke-width="5"/>')
    d.text(128, 160 + 39, place, 112, '#FFFFFF', ink, 14)
    d.shine('M60 132Q74 94 112 86', 9, .85)
    return d
