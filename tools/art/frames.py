"""What stands behind and between the reels of machines that have a frame of their own."""
import math
import random

from drawing import INK, METAL, Svg, box, glow
from icons import load_icon
from ui import part

REEL, GAP = 222, 6  # of machines with five reels; their window is 624 high
HALF = (5 * REEL + 4 * GAP) // 2


def ground():
    """What the reels sink into, in a thin golden line; a border lies around it."""
    d = part(120, 120, 6, (30, 30))
    d.add(box(6, 6, 120, 120, 22, f'fill="{INK}"'),
          box(9, 9, 114, 114, 19, f'fill="{d.linear(METAL)}"'),
          box(14, 14, 104, 104, 14, f'fill="{INK}"'))
    return d


def edge_shade():
    """The shadow that a border throws on the reels, from its upper edge."""
    d = Svg(16, 48)
    d.colours = 0
    d.add(f'<rect width="16" height="48" fill="{d.linear("#05010E/.8 #05010E/.3@.4 #05010E/0")}"/>')
    return d


def _half(colours, height):
    """The ground of the left half of five reels. The right half is its mirror image."""
    d = Svg(HALF, height)
    d.colours = 0
    d.add(f'<rect width="{HALF}" height="{height}" fill="{d.linear(colours)}"/>')
    return d


def _add_drums(d):
    """Rounds each reel: dark at its edges, a little light in its middle."""
    shade = d.linear('#0A0206/.72 #0A0206/0@.2 #FFFFFF/.07@.5 #0A0206/0@.8 #0A0206/.72', 0, 0, 1, 0)
    d.add(f'<rect width="{d.width}" height="{d.height}" fill="{d.linear("#0A0206/.5 #0A0206/0@.2 #0A0206/0@.8 #0A0206/.5")}"/>')
    for i in range(3):
        d.add(f'<rect x="{i * (REEL + GAP) - GAP / 2}" width="{REEL + GAP}" height="{d.height}" fill="{shade}"/>')


def rock_back(colours='#1A0C0A #4A2A1C@.3 #6E4226@.5 #4A2A1C@.7 #1A0C0A', vein='#FFC83A', height=624, seed=4):
    """Half of a wall in a mine: facets of rock, and gold that shines between them."""
    d, draw = _half(colours, height), random.Random(seed)
    columns, rows = 7, 8
    points = [[(x * HALF / columns + draw.uniform(-30, 30) * (0 < x < columns),
                y * height / rows + draw.uniform(-26, 26) * (0 < y < rows)) for x in range(columns + 1)]
              for y in range(rows + 1)]
    for y in range(rows):
        for x in range(columns):
            a, b, c, e = points[y][x], points[y][x + 1], points[y + 1][x + 1], points[y + 1][x]
            for corners in ((a, b, c), (a, c, e)):
                tone, opacity = draw.choice(('#FFE0B0', '#000000')), draw.uniform(.02, .16)
                d.add(f'<polygon points="{" ".join(f"{px:.0f},{py:.0f}" for px, py in corners)}" fill="{tone}" '
                      f'opacity="{opacity:.2f}"/>')
    for _ in range(4):
        x, y = draw.randrange(columns), draw.randrange(rows)
        path = f'M{points[y][x][0]:.0f} {points[y][x][1]:.0f}'
        for _ in range(draw.randint(2, 4)):
            x, y = min(columns, x + draw.randint(0, 1)), min(rows, y + 1)
            path += f'L{points[y][x][0]:.0f} {points[y][x][1]:.0f}'
        d.add(f'<path d="{path}" fill="none" stroke="{vein}" stroke-width="14" opacity=".16" filter="{d.blur(7)}"/>',
              f'<path d="{path}" fill="none" stroke="{vein}" stroke-width="3" stroke-linejoin="round" opacity=".42"/>')
    _add_drums(d)
    return d


def wicker_back(colours='#5A2A0A #9A5A1E@.3 #C8842E@.5 #9A5A1E@.7 #5A2A0A', height=624):
    """Half of a basket's side: canes that pass before and behind the stakes."""
    d = _half(colours, height)
    stake, cane = 38, 26
    light, dark = d.linear('#FFE8A8/.24 #FFE8A8/0@.55 #3A1400/.34'), d.linear('#3A1400/.1 #3A1400/.34')
    for row in range(height // cane + 1):
        for column in range(-1, HALF // stake + 2):
            x, is_before = column * stake, (row + column) % 2
            if is_before:
                d.add(box(x - 4, row * cane + 1, stake + 8, cane - 2, 11, f'fill="{light}"'))
            else:
                d.add(box(x, row * cane, stake, cane, 0, f'fill="{dark}"'))
    _add_drums(d)
    return d


def timber(width=34, height=660):
    """A post between two reels of a mine, held by iron bands."""
    d, draw = Svg(width, height), random.Random(2)
    d.add(box(0, 0, width, height, 7, f'fill="{INK}"'),
          box(3, 3, width - 6, height - 6, 5,
              f'fill="{d.linear("#5A2E12 #C07A3A@.3 #E0A05A@.45 #9A5A26@.75 #4A220C", 0, 0, 1, 0)}"'))
    for _ in range(12):
        x, y, length = draw.uniform(7, width - 8), draw.uniform(30, height - 190), draw.uniform(50, 160)
        d.add(f'<path d="M{x:.0f} {y:.0f}q{draw.uniform(-3, 3):.1f} {length / 2:.0f} 0 {length:.0f}" fill="none" '
              f'stroke="#4A220C" stroke-width="{draw.uniform(1, 2.2):.1f}" opacity=".55"/>')
    for y in (20, height / 2 - 14, height - 48):
        d.add(box(0, y, width, 28, 4, f'fill="{INK}"'),
              box(2, y + 3, width - 4, 22, 3, f'fill="{d.linear("#D8DCF0 #8A90B4@.4 #4A5078")}"'),
              f'<circle cx="{width / 2}" cy="{y + 14}" r="5.5" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="2"/>')
    return d


def arch_back(colours, width=222, height=624, seed=1):
    """The ground of one reel in an old castle: a pointed window in a wall of stone."""
    d, draw = Svg(width, height), random.Random(seed)
    d.colours = 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear("#4A3A78 #2E2058@.5 #4A3A78")}"/>')
    for row in range(16):
        for column in range(-1, 5):
            x, y = column * 58 + (row % 2) * 29, row * 39
            d.add(box(x + 1.5, y + 1.5, 55, 36, 5, f'fill="#FFFFFF" opacity="{draw.uniform(.03, .13):.2f}"'))
    inner = f'M22 {height}V150Q22 60 {width / 2} 14Q{width - 22} 60 {width - 22} 150V{height}z'
    d.add(f'<path d="{inner}" fill="{d.linear(colours)}" stroke="{INK}" stroke-width="12"/>',
          f'<path d="{inner}" fill="none" stroke="#9A86D8" stroke-width="4"/>')
    glow(d, width / 2, height / 2, 100, '#8AFFC8', .16, 260)
    d.add(f'<rect width="{width}" height="{height}" '
          f'fill="{d.linear("#05020E/.6 #05020E/0@.2 #05020E/0@.8 #05020E/.6", 0, 0, 1, 0)}"/>')
    return d


def deco_back(colours, line='#FFD45A', width=222, height=624):
    """The ground of one reel in a grand hotel: cloth between golden fans."""
    d = Svg(width, height)
    d.colours = 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear(colours)}"/>')
    for foot, up in ((0, 1), (height, -1)):
        for radius in range(30, 140, 18):
            d.add(f'<circle cx="{width / 2}" cy="{foot}" r="{radius}" fill="none" stroke="{line}" '
                  f'stroke-width="2.5" opacity="{.75 - radius / 200:.2f}"/>')
        for i in range(-4, 5):
            x, y = math.sin(i * .36), math.cos(i * .36) * up
            d.add(f'<path d="M{width / 2 + 30 * x:.1f} {foot + 30 * y:.1f}L{width / 2 + 128 * x:.1f} {foot + 128 * y:.1f}" '
                  f'stroke="{line}" stroke-width="2.5" opacity=".4"/>')
    for x in (9, width - 9):
        d.add(f'<path d="M{x} 0V{height}" stroke="{line}" stroke-width="3" opacity=".55"/>')
    d.add(f'<rect width="{width}" height="{height}" '
          f'fill="{d.linear("#02080A/.6 #02080A/0@.18 #fff/.08@.5 #02080A/0@.82 #02080A/.6", 0, 0, 1, 0)}"/>')
    return d


def cobweb(size=200):
    """For an upper left corner."""
    d, threads = Svg(size, size), 6
    path = ''
    for i in range(threads):
        angle = math.pi / 2 * i / (threads - 1)
        path += f'M0 0L{size * math.cos(angle) * (1 - .1 * (i % 2)):.0f} {size * math.sin(angle) * (1 - .1 * (i % 2)):.0f}'
    for ring in range(1, 7):
        radius = size * ring / 7.2
        for i in range(threads - 1):
            a, b = (math.pi / 2 * j / (threads - 1) for j in (i, i + 1))
            middle = (a + b) / 2
            path += (f'M{radius * math.cos(a):.0f} {radius * math.sin(a):.0f}'
                     f'Q{radius * .84 * math.cos(middle):.0f} {radius * .84 * math.sin(middle):.0f} '
                     f'{radius * math.cos(b):.0f} {radius * math.sin(b):.0f}')
    d.add(f'<path d="{path}" fill="none" stroke="#E8E0FF" stroke-width="2.2" opacity=".7"/>')
    return d


def corner(icons, width=240, height=200):
    """Fruits of a garden in a lower left corner: the first one stands behind the others."""
    d = Svg(width, height)
    places = ((58, 4, 150, -14), (4, 78, 112, -8), (92, 96, 100, 10), (150, 120, 76, 0))
    for icon, (x, y, size, turn) in zip(icons, places):
        d.put_apart(load_icon(icon), x, y, size,
                    f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}" transform="rotate({turn} {x + size / 2} {y + size / 2})"')
    return d


def cells(colours, width=802, height=618, columns=3, rows=3):
    """The ground of reels that are single cells: sunken fields in a golden grid."""
    d = Svg(width, height)
    d.colours = 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear(METAL)}"/>')
    wide, high = (width + 8) / columns, (height + 6) / rows
    for row in range(rows):
        for column in range(columns):
            x, y = column * wide, row * high
            d.add(box(x + 1, y + 1, wide - 10, high - 8, 16, f'fill="{d.linear(colours)}" stroke="{INK}" stroke-width="4"'),
                  box(x + 4, y + 4, wide - 16, high - 14, 13,
                      f'fill="{d.linear("#000000/.45 #000000/0@.2 #FFFFFF/.05@.5 #000000/.25")}"'))
    return d


def drips(colours, edge='#FFFFFF', width=1134, height=96, seed=3):
    """What runs down from above the reels: honey, paint, slime."""
    d, draw = Svg(width, height), random.Random(seed)
    path, x = f'M0 0H{width}V14', width
    while x > 0:
        drop, gap = draw.uniform(18, 34), draw.uniform(16, 46)
        long = draw.uniform(22, height - 26)
        left = max(0, x - drop)
        path += f'V{long:.0f}Q{x:.0f} {long + 18:.0f} {(x + left) / 2:.0f} {long + 18:.0f}Q{left:.0f} {long + 18:.0f} {left:.0f} {long:.0f}V16'
        x = left - gap
        path += f'Q{left - gap / 2:.0f} 6 {max(0, x):.0f} 16'
    path += 'z'
    d.add(f'<path d="{path}" fill="#140306" opacity=".45" transform="translate(0 5)" filter="{d.blur(4)}"/>',
          f'<path d="{path}" fill="{d.linear(colours)}" stroke="{INK}" stroke-opacity=".55" stroke-width="2.5"/>',
          f'<path d="{path}" fill="none" stroke="{edge}" stroke-opacity=".6" stroke-width="3" transform="translate(4 -5)" '
          f'clip-path="{d.clip(f"<path d={chr(34)}{path}{chr(34)}/>")}"/>')
    return d


def icicles(width=262, height=92, seed=5):
    """Ice at the upper edge of a reel."""
    d, draw = Svg(width, height), random.Random(seed)
    x = 0
    while x < width - 12:
        wide = min(draw.uniform(16, 32), width - x)
        long = draw.uniform(.3, 1) * (height - 8) * (.55 + .45 * abs(2 * x / width - 1))
        shape = f'M{x:.0f} -2H{x + wide:.0f}Q{x + wide * .66:.0f} {long * .5:.0f} {x + wide / 2:.0f} {long:.0f}Q{x + wide * .34:.0f} {long * .5:.0f} {x:.0f} -2z'
        d.add(f'<path d="{shape}" fill="{d.linear("#FFFFFF #C8F0FF/.95@.3 #7AC8F4/.8")}" stroke="#2A6AA8" stroke-opacity=".6" stroke-width="2"/>',
              f'<path d="M{x + wide * .36:.0f} 2L{x + wide * .47:.0f} {long * .62:.0f}" stroke="#fff" stroke-width="2.5" stroke-linecap="round"/>')
        x += wide * .82
    d.add(box(0, -10, width, 18, 7, 'fill="#FFFFFF"'))
    return d


def grass(colours, width=1134, height=70, seed=6):
    """Blades at the lower edge of the reels."""
    d, draw = Svg(width, height), random.Random(seed)
    for depth in (.55, 1):
        path = ''
        for x in range(-6, width, 9):
            foot, tip, high = x + draw.uniform(0, 6), x + draw.uniform(-10, 18), draw.uniform(.35, 1) * (height - 6) * (1.3 - depth * .4)
            path += f'M{foot:.0f} {height}Q{foot:.0f} {height - high * .6:.0f} {tip:.0f} {height - high:.0f}Q{foot + 8:.0f} {height - high * .5:.0f} {foot + 10:.0f} {height}z'
        d.add(f'<path d="{path}" fill="{d.linear(colours)}" opacity="{.4 + .6 * depth:.2f}"/>')
    return d


def glass(width=222, height=624):
    """Light on the pane before a reel."""
    d = Svg(width, height)
    d.colours = 0
    pane = d.linear('#FFFFFF/.26 #FFFFFF/.06', 0, 0, .3, 1)
    d.add(f'<path d="M20 10H{width * .62:.0f}L{width * .2:.0f} {height * .5:.0f}H20z" fill="{pane}"/>',
          f'<path d="M{width * .72:.0f} 10H{width * .82:.0f}L{width * .3:.0f} {height * .62:.0f}H{width * .2:.0f}z" fill="{pane}"/>')
    return d


def scan_lines(height=624):
    """The picture of an old television."""
    d = Svg(16, height)
    d.colours = 0
    d.add(''.join(f'<path d="M0 {y}H16" stroke="#0A0226" stroke-opacity=".2" stroke-width="2"/>' for y in range(1, height, 6)),
          f'<rect width="16" height="{height}" fill="{d.linear("#8AE0FF/.1 #8AE0FF/0@.3 #FF8AE0/0@.7 #FF8AE0/.1")}"/>')
    return d


def line_number(number):
    """Beside the reels, where a line begins."""
    d = Svg(44, 44)
    d.add(f'<circle cx="22" cy="22" r="21" fill="{INK}"/>',
          f'<circle cx="22" cy="22" r="18" fill="{d.linear(METAL)}"/>',
          f'<circle cx="22" cy="22" r="14" fill="{d.radial("#9A4AF0 #3A0E8A", .5, .35, .8)}"/>')
    d.text(22, 30.5, number, 23, '#FFFFFF', outline=3)
    return d


def ember_glow():
    """The heat of a fire below; it stretches."""
    d = Svg(16, 160)
    d.colours = 0
    d.add(f'<rect width="16" height="160" fill="{d.linear("#FFFFFF/0 #FFFFFF/.25@.5 #FFFFFF/.8")}"/>')
    return d
