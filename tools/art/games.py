"""What bonus games are played with."""
import math

from drawing import INK, METAL, Svg, box, glow, shadow, tone_colours
from icons import load_icon

CHIP = 256
MARGIN = 44  # around boards, for their shadow


def _board(width, height, radius):
    """An empty picture for something large that lies there and throws a shadow."""
    d = Svg(width + 2 * MARGIN, height + 2 * MARGIN)
    shadow(d, MARGIN, MARGIN, width, height, radius, 24, 26, .8)
    return d


def chip(face, tone='ruby'):
    """A casino chip with an icon, or with what it is worth."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(CHIP, CHIP)
    c, metal = CHIP / 2, d.linear(METAL)
    d.add(f'<ellipse cx="{c}" cy="{c + 14}" rx="112" ry="110" fill="#04140C" opacity=".6" filter="{d.blur(7)}"/>',
          f'<circle cx="{c}" cy="{c + 7}" r="116" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="116" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="110" fill="{d.radial(f"{light} {main}@.55 {deep}", .5, .3, .8)}"/>')
    # Eight inlays in the rim: as long as the gaps between them, and a line in the middle of each gap.
    part = 2 * math.pi * 95 / 16
    for width, colour, dashes, turn in ((30, '#FFF6E0', f'{part:.3f}', 0), (30, '#FFD24A', f'5 {2 * part - 5:.3f}', 34)):
        d.add(f'<circle cx="{c}" cy="{c}" r="95" fill="none" stroke="{colour}" stroke-width="{width}" '
              f'stroke-dasharray="{dashes}" transform="rotate({turn - 11.25} {c} {c})"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="79" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="75" fill="{metal}"/>',
          f'<circle cx="{c}" cy="{c}" r="67" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="64" fill="{d.radial(f"{main} {deep}@.75 {ink}", .5, .35, .75)}"/>')
    if isinstance(face, str):
        d.put(load_icon(face), c - 46, c - 46, 92, f'filter="{d.rim(ink, "#FFF1B0", 4, 3)}"')
    else:
        size = (104, 92, 72)[len(str(face)) - 1]
        d.text(c, c + size * .36, face, size, 'gold')
    d.add(f'<path d="M{c - 104} {c - 8}A104 104 0 0 1 {c + 104} {c - 8}Q{c} {c - 62} {c - 104} {c - 8}z" '
          f'fill="{d.linear("#FFFFFF/.42 #FFFFFF/0")}"/>',
          f'<circle cx="{c}" cy="{c}" r="109" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="2.5"/>')
    return d


def felt(width, height, tone='emerald', suits=('spade-suit', 'heart-suit', 'club-suit', 'diamond-suit')):
    """A card table from above: polished wood, a golden line, cloth under a lamp with suits woven into it."""
    _, main, deep, ink = tone_colours(tone)
    d, rim = _board(width, height, 120), 46
    x = y = MARGIN
    wood = d.linear('#E08A4A #9A4A1E@.12 #6A2A10@.5 #8A3E18@.86 #3A1206')
    d.add(box(x - 5, y - 5, width + 10, height + 16, 124, f'fill="{INK}"'),
          box(x, y, width, height, 120, f'fill="{wood}"'),
          box(x + 5, y + 4, width - 10, height - 8, 116, 'fill="none" stroke="#FFD8A0" stroke-opacity=".55" stroke-width="4"'))
    studs = ''
    for i in range(19):
        at = x + 130 + (width - 260) * i / 18
        studs += f'<circle cx="{at:.0f}" cy="{y + rim / 2 + 1}" r="6"/><circle cx="{at:.0f}" cy="{y + height - rim / 2 - 1}" r="6"/>'
    d.add(f'<g fill="{d.radial("#FFFBD8 #FFC83A@.5 #8A4A00", .4, .35, .7)}" stroke="#3A1206" stroke-width="2">{studs}</g>')
    inner = (x + rim, y + rim, width - 2 * rim, height - 2 * rim)
    d.add(box(inner[0] - 5, inner[1] - 5, inner[2] + 10, inner[3] + 10, 84, f'fill="{INK}"'),
          box(*inner, 80, f'fill="{d.radial(f"{main} {deep}@.55 {ink}", .5, .42, .72)}"'))
    cloth = d.clip(box(*inner, 80, ''))
    d.add(f'<g clip-path="{cloth}" opacity=".13">')
    step = 118
    for row in range(int(height / step) + 1):
        for column in range(int(width / step) + 1):
            icon = load_icon(suits[(row + column) % len(suits)])
            at = x + (column + (row % 2) / 2) * step
            d.put(icon, at, y + 26 + row * step, 46, f'filter="{d.haze("#FFFFFF" if (row + column) % 2 else "#001008", 1)}"')
    d.add('</g>')
    glow(d, x + width / 2, y + height * .42, width * .42, '#FFF6C0', .3, height * .42)
    d.add(box(inner[0] + 20, inner[1] + 20, inner[2] - 40, inner[3] - 40, 62,
              f'fill="none" stroke="{d.linear(METAL)}" stroke-width="5" opacity=".9"'),
          box(inner[0] + 30, inner[1] + 30, inner[2] - 60, inner[3] - 60, 54,
              'fill="none" stroke="#FFE9A0" stroke-opacity=".45" stroke-width="2"'),
          f'<path d="M{inner[0] + 60} {inner[1] + 3}H{inner[0] + inner[2] - 60}" stroke="#000" stroke-opacity=".35" stroke-width="12"/>')
    return d


def shelf(columns, rows, cell=270, height=300):
    """A wooden case with a lit compartment for each of some things."""
    board = 30
    width = columns * cell + (columns + 1) * board
    total = rows * height + (rows + 1) * board
    d = _board(width, total, 40)
    x = y = MARGIN
    wood = d.linear('#F0A060 #B8642C@.08 #8A4218@.5 #A85A26@.9 #4A1E0A')
    d.add(box(x - 6, y - 6, width + 12, total + 18, 42, f'fill="{INK}"'),
          box(x, y, width, total, 36, f'fill="{wood}"'),
          box(x + 5, y + 4, width - 10, total - 8, 32, 'fill="none" stroke="#FFE0B0" stroke-opacity=".6" stroke-width="4"'))
    night = d.linear('#1C0A34 #3A1A62@.7 #5A2C7A')
    for row in range(rows):
        for column in range(columns):
            left, top = x + board + column * (cell + board), y + board + row * (height + board)
            d.add(box(left - 4, top - 4, cell + 8, height + 8, 22, f'fill="{INK}"'),
                  box(left, top, cell, height, 18, f'fill="{night}"'))
            glow(d, left + cell / 2, top + height * .55, cell * .48, '#FFC06A', .55, height * .44)
            d.add(f'<rect x="{left}" y="{top}" width="{cell}" height="34" rx="16" fill="{d.linear("#000/.55 #000/0")}"/>',
                  f'<path d="M{left + 10} {top + height + 9}h{cell - 20}" stroke="#FFE0B0" stroke-opacity=".75" '
                  'stroke-width="5" stroke-linecap="round"/>')
    return d


def note(prize, below='', tone='ruby'):
    """An open scroll with what it holds, and a ribbon for what comes with it."""
    d = Svg(CHIP, CHIP)
    rod = d.linear(METAL)
    d.add(f'<ellipse cx="128" cy="226" rx="86" ry="14" fill="#1A0A10" opacity=".5" filter="{d.blur(6)}"/>',
          box(36, 34, 184, 184, 10, f'fill="{INK}"'),
          box(42, 40, 172, 172, 6, f'fill="{d.linear("#FFF8DC #FFE9B4@.6 #F2C47C")}"'),
          box(52, 56, 152, 140, 6, 'fill="none" stroke="#C8803A" stroke-opacity=".6" stroke-width="3"'))
    for y in (26, 202):
        d.add(box(14, y, 228, 28, 14, f'fill="{INK}"'), box(18, y + 4, 220, 20, 10, f'fill="{rod}"'))
    size = 104 if len(prize) < 3 else 88
    d.text(128, (112 if below else 128) + size * .36, prize, size, 'gold')
    if below:
        light, main, deep, ink = tone_colours(tone)
        d.add(box(26, 150, 204, 50, 16, f'fill="{ink}"'),
              box(31, 155, 194, 40, 12, f'fill="{d.linear(f"{light} {main}@.4 {deep}")}"'))
        d.text(128, 187, below, 33, '#fff', ink)
    return d


def garden_map(width, height, spots, ponds=(), things=()):
    """An old map on two rods. A dotted way leads from spot to spot.

    spots   places as [x, y], from the middle, upwards
    ponds   water as [x, y, width]
    things  as [icon, x, y, size]"""
    d = _board(width, height, 30)
    cx, cy = MARGIN + width / 2, MARGIN + height / 2
    d.add(box(MARGIN + 14, MARGIN + 8, width - 28, height - 16, 20, f'fill="{INK}"'),
          box(MARGIN + 20, MARGIN + 14, width - 40, height - 28, 16,
              f'fill="{d.radial("#FFF3CC #FBDD9C@.6 #D89A54", .5, .45, .75)}"'),
          box(MARGIN + 50, MARGIN + 36, width - 100, height - 72, 14,
              'fill="none" stroke="#B0642C" stroke-opacity=".55" stroke-width="5"'))
    for x, y, size in ponds:
        shape = f'<ellipse cx="{cx + x}" cy="{cy - y}" rx="{size / 2}" ry="{size * .24}" '
        d.add(f'{shape} fill="#8A5A2A" opacity=".45" transform="translate(0 7)"/>',
              f'{shape} fill="{d.linear("#9AECF0 #3AA8C8")}" stroke="#FFF8DC" stroke-width="5"/>')
    for icon, x, y, size in things:
        d.put_apart(load_icon(icon), cx + x - size / 2, cy - y - size / 2, size, 'opacity=".85"')
    way = ' '.join(f'{cx + x},{cy - y}' for x, y in spots)
    d.add(f'<polyline points="{way}" fill="none" stroke="#C8402C" stroke-width="9" stroke-dasharray="2 22" '
          'stroke-linecap="round" stroke-linejoin="round"/>')
    for x, y in spots:
        d.add(f'<ellipse cx="{cx + x}" cy="{cy - y + 50}" rx="66" ry="20" fill="#8A4A1E" opacity=".35"/>')
    for x in (MARGIN - 8, MARGIN + width - 32):
        d.add(box(x, MARGIN - 30, 40, height + 60, 20, f'fill="{INK}"'),
              box(x + 5, MARGIN - 25, 30, height + 50, 15, f'fill="{d.linear("#7A1020 #FF5A5A@.35 #C81E3A@.6 #5A0818", x2=1, y2=0)}"'))
        for y in (MARGIN - 38, MARGIN + height + 6):
            d.add(box(x - 5, y, 50, 32, 14, f'fill="{INK}"'), box(x, y + 5, 40, 22, 10, f'fill="{d.linear(METAL)}"'))
    return d


def rolled(tone='ruby'):
    """A closed scroll: silk on a golden rod, tied in the middle."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(CHIP, CHIP)
    d.add(f'<ellipse cx="128" cy="206" rx="96" ry="16" fill="#1A0A10" opacity=".5" filter="{d.blur(6)}"/>',
          '<g transform="rotate(-18 128 128)">',
          box(4, 106, 248, 44, 20, f'fill="{INK}"'), box(10, 112, 236, 32, 15, f'fill="{d.linear(METAL)}"'),
          box(30, 80, 196, 96, 26, f'fill="{INK}"'),
          box(36, 86, 184, 84, 21, f'fill="{d.linear(f"{light} {main}@.3 {deep}@.8 {ink}")}"'),
          box(44, 93, 168, 16, 8, 'fill="#fff" opacity=".4"'))
    for x in (44, 196):
        d.add(box(x, 86, 16, 84, 4, f'fill="{d.linear("#FFF8DC #FFD98A@.5 #C87A2A")}"'))
    d.add(box(110, 78, 36, 100, 8, f'fill="{INK}"'),
          box(115, 83, 26, 90, 5, f'fill="{d.linear(METAL)}"'),
          f'<circle cx="128" cy="128" r="33" fill="{INK}"/>',
          f'<circle cx="128" cy="128" r="27" fill="{d.radial("#FFF8C8 #FFC83A@.55 #D06A0A", .4, .35, .7)}"/></g>')
    d.put(load_icon('cherry-blossom'), 106, 106, 44)
    return d
