"""What bonus games are played with."""
import math

from drawing import INK, METAL, Svg, box, glow, shadow, tone_colours
from icons import load_icon

CHIP = 256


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
    margin, rim = 44, 46
    d = Svg(width + 2 * margin, height + 2 * margin)
    x = y = margin
    shadow(d, x, y, width, height, 120, 24, 26, .8)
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
    margin, board = 44, 30
    width = columns * cell + (columns + 1) * board
    total = rows * height + (rows + 1) * board
    d = Svg(width + 2 * margin, total + 2 * margin)
    x = y = margin
    shadow(d, x, y, width, total, 40, 24, 26, .8)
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
