"""A bank's vault, and the safes in which bonus games hide prizes."""
import math
import random

from drawing import INK, METAL, Svg, box, glow, rays, shadow, sparkle, tone_colours
from icons import load_icon
from machines import HEIGHT, WIDTH
from treasure import pile

STEEL = '#E4FFF4 #8AB8AC@.2 #3E6C68@.5 #7CA89C@.6 #22484A'
FLOOR = 1120


def vault(wall='#0A2A34 #174E50@.5 #0A2A30', things=()):
    """The room: walls of deposit boxes under lamps, and gold along the floor. The safes hide its middle.

    things    shapes on the floor as [icon, x, y of the foot, size]; a number instead of an icon is a heap of coins"""
    d = Svg(WIDTH, HEIGHT)
    d.sharpness, d.colours = 1, 0
    draw = random.Random(73)
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.linear(wall)}"/>')
    width, height, gap = 132, 86, 8
    face, edge = d.linear('#4E8A84 #2A5C5C@.35 #163C42'), d.linear('#F4D88A #8A5A1A')
    knob = d.radial('#FFF6C8 #E8A83A@.5 #6A3A08', .4, .35, .7)
    for row in range(math.ceil(FLOOR / (height + gap))):
        for column in range(-1, math.ceil(WIDTH / (width + gap))):
            x, y = column * (width + gap) + 24, FLOOR - (row + 1) * (height + gap)
            d.add(f'<g opacity="{draw.uniform(.72, 1):.2f}">',
                  box(x, y, width, height, 9, f'fill="{face}" stroke="#04161C" stroke-width="4"'),
                  box(x + 8, y + 8, width - 16, height - 16, 5, f'fill="none" stroke="{edge}" stroke-width="2" opacity=".6"'),
                  box(x + 40, y + 20, 52, 17, 4, f'fill="{edge}" opacity=".8"'),
                  f'<circle cx="{x + width / 2}" cy="{y + 56}" r="9" fill="{knob}"/>',
                  f'<path d="M{x + width / 2} {y + 52}v8" stroke="#2A1204" stroke-width="3"/></g>')
    d.add(f'<rect width="{WIDTH}" height="{FLOOR}" fill="{d.linear("#02101A/.75 #02101A/.1@.4 #02101A/.5")}"/>')
    rays(d, WIDTH / 2, 300, 1500, 22, '#FFE0A0', .2, .07)
    glow(d, WIDTH / 2, 560, 1250, '#FFC86A', .6, 620)

    # Lamps hang on either side of the safes.
    for x in (388, WIDTH - 388):
        d.add(f'<path d="M{x - 40} 330L{x - 260} {FLOOR}H{x + 260}L{x + 40} 330z" '
              f'fill="{d.linear("#FFE9A8/.42 #FFE9A8/0")}" filter="{d.blur(9)}"/>')
        glow(d, x, 330, 250, '#FFD27A', .95)
        d.add(f'<path d="M{x} 130V280" stroke="{INK}" stroke-width="12"/><path d="M{x} 130V280" stroke="#E8A83A" stroke-width="5"/>')
        d.add(f'<path d="M{x - 62} 330Q{x} 226 {x + 62} 330z" fill="{d.linear("#B8FFB0 #2FA65A@.5 #04502C")}" '
              f'stroke="{INK}" stroke-width="7" stroke-linejoin="round"/>',
              f'<ellipse cx="{x}" cy="332" rx="52" ry="13" fill="#FFFDE8"/>')

    # A cornice above, a floor that mirrors the gold below.
    d.add(f'<rect y="0" width="{WIDTH}" height="152" fill="#04121A"/>',
          f'<rect y="10" width="{WIDTH}" height="128" fill="{d.linear("#2A6A66 #0E3438")}"/>',
          f'<rect y="126" width="{WIDTH}" height="20" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="4"/>')
    for i in range(40):
        x = 30 + i * 60
        glow(d, x, 136, 30, '#FFF0A0', .9)
        d.add(f'<circle cx="{x}" cy="136" r="7" fill="#FFFDE8" stroke="#7A3000" stroke-width="2"/>')
    d.add(f'<rect y="{FLOOR}" width="{WIDTH}" height="{HEIGHT - FLOOR}" fill="{d.linear("#3E7C70 #12403E@.3 #041A20")}"/>',
          f'<rect y="{FLOOR - 16}" width="{WIDTH}" height="18" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="4"/>')
    lines = ''.join(f'M{WIDTH / 2 + i * 90} {FLOOR + 4}L{WIDTH / 2 + i * 330} {HEIGHT}' for i in range(-16, 17))
    lines += ''.join(f'M0 {FLOOR + 4 + 16 * i * i}H{WIDTH}' for i in range(1, 5))
    d.add(f'<path d="{lines}" stroke="#FFE9A8" stroke-opacity=".16" stroke-width="4" fill="none"/>')
    glow(d, WIDTH / 2, FLOOR + 90, 1150, '#FFC23A', .65, 150)
    for icon, x, foot, size in things:
        shape = pile(icon) if isinstance(icon, int) else load_icon(icon)
        d.add(f'<ellipse cx="{x}" cy="{foot - size * .05}" rx="{size * .5}" ry="{size * .08:.0f}" fill="#02080E" opacity=".6" '
              f'filter="{d.blur(8)}"/>')
        d.put_apart(shape, x - size / 2, foot - size * shape.height / shape.width, size)
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" '
          f'fill="{d.radial("#000/0 #000/0@.62 #01080E/.75", .5, .5, .72)}"/>')
    return d


def safes(columns=6, rows=2, width=236, height=306):
    """The steel wall that holds the safes, each in a cell of that size, 40 from its edge."""
    inner = columns * width, rows * height
    margin, rim = 44, 40
    d = Svg(inner[0] + 2 * (margin + rim), inner[1] + 2 * (margin + rim))
    x = y = margin
    full = inner[0] + 2 * rim, inner[1] + 2 * rim
    shadow(d, x, y, *full, 54, 22, 24, .85)
    d.add(box(x - 5, y - 5, full[0] + 10, full[1] + 14, 56, f'fill="{INK}"'),
          box(x, y, *full, 52, f'fill="{d.linear(METAL)}"'),
          box(x + 4, y + 4, full[0] - 8, full[1] - 8, 48, 'fill="none" stroke="#FFFCE0" stroke-width="3" opacity=".8"'),
          box(x + 12, y + 12, full[0] - 24, full[1] - 24, 42, f'fill="{d.linear(STEEL)}" stroke="#4A2000" stroke-width="4"'))
    rivet = d.radial('#FFFBD8 #FFC83A@.5 #8A4A00', .4, .35, .7)
    for column in range(columns + 1):
        for row in range(rows + 1):
            d.add(f'<circle cx="{x + rim + column * width}" cy="{y + rim + row * height}" r="10" fill="{rivet}" '
                  f'stroke="{INK}" stroke-width="3"/>')
    return d


def safe(width=236, height=306, pad=10):
    """What is behind the door: dark velvet, lit from a lamp in its roof."""
    d = Svg(width, height)
    x, w, h = pad, width - 2 * pad, height - 2 * pad
    d.add(box(x - 2, x - 2, w + 4, h + 4, 26, f'fill="{INK}"'),
          box(x + 3, x + 3, w - 6, h - 6, 22, f'fill="{d.linear(METAL)}"'),
          box(x + 10, x + 10, w - 20, h - 20, 16, f'fill="{d.linear("#0C0418 #3A1030@.6 #6A2440")}" stroke="{INK}" stroke-width="4"'))
    d.add(f'<g clip-path="{d.clip(box(x + 12, x + 12, w - 24, h - 24, 14, ""))}">')
    glow(d, width / 2, x + 12, w * .62, '#FFD27A', .75, h * .5)
    d.add(f'<path d="M{x} {height - 62}H{width - x}V{height}H{x}z" fill="{d.linear("#B84A5A #5A1434")}"/>',
          f'<path d="M{x} {height - 62}H{width - x}" stroke="#FFB0A0" stroke-opacity=".5" stroke-width="3"/></g>')
    return d


def safe_door(tone, width=236, height=306, pad=10):
    """Enamel on steel. Its hinges are on the left."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(width, height)
    x, w, h = pad, width - 2 * pad, height - 2 * pad
    d.add(box(x - 1, x - 1, w + 2, h + 2, 26, f'fill="{INK}"'),
          box(x + 3, x + 3, w - 6, h - 8, 22, f'fill="{d.linear(METAL)}"'),
          box(x + 5, x + 5, w - 10, h - 12, 20, 'fill="none" stroke="#FFFCE0" stroke-width="2.5" opacity=".8"'),
          box(x + 13, x + 13, w - 26, h - 28, 15, f'fill="{d.linear(f"{light} {main}@.3 {deep}")}" stroke="{ink}" stroke-width="4"'),
          box(x + 25, x + 25, w - 50, h - 52, 10, f'fill="{d.linear(f"{deep} {main}")}" stroke="{ink}" stroke-opacity=".55" stroke-width="3"'),
          f'<path d="M{x + 27} {x + 110}V{x + 37}q0 -10 10 -10H{x + w - 37}q10 0 10 10V{x + 70}Q{width / 2} {x + 60} {x + 27} {x + 110}z" '
          f'fill="{d.linear("#fff/.45 #fff/.04")}"/>')
    rivet = d.radial('#FFFBD8 #FFC83A@.5 #8A4A00', .4, .35, .7)
    for cx in (x + 36, x + w - 36):
        for cy in (x + 38, x + h - 40):
            d.add(f'<circle cx="{cx}" cy="{cy}" r="7.5" fill="{rivet}" stroke="{ink}" stroke-width="2.5"/>')
    for cy in (70, height - 70):
        d.add(box(x - 5, cy - 24, 20, 48, 7, f'fill="{d.linear(METAL, 0, 0, 1, 0)}" stroke="{INK}" stroke-width="4"'))
    c = width / 2, height / 2 - 2
    d.add(f'<circle cx="{c[0]}" cy="{c[1] + 5}" r="70" fill="{ink}" opacity=".7"/>',
          f'<circle cx="{c[0]}" cy="{c[1]}" r="67" fill="{d.linear(STEEL)}" stroke="{INK}" stroke-width="5"/>',
          f'<circle cx="{c[0]}" cy="{c[1]}" r="56" fill="none" stroke="#06222A" stroke-opacity=".75" stroke-width="7" '
          'stroke-dasharray="2.5 12.16"/>')
    return d


def safe_wheel(size=150):
    """Turns on the door to unlock it."""
    d = Svg(size, size)
    c = size / 2
    spokes = ''.join(f'M{c} {c}L{c + 58 * math.sin(a):.1f} {c - 58 * math.cos(a):.1f}'
                     for a in (math.pi * i / 3 * 2 for i in range(3)))
    metal = d.linear('#FFFBD8 #FFD24A@.3 #E08A10@.6 #A85404')
    d.add(f'<g stroke-linecap="round" fill="none" transform="translate(0 5)" stroke="#06011A" stroke-opacity=".5" stroke-width="20">'
          f'<path d="{spokes}"/><circle cx="{c}" cy="{c}" r="42"/></g>')
    for width, colour in ((19, INK), (11, metal)):
        d.add(f'<g stroke-linecap="round" fill="none" stroke="{colour}" stroke-width="{width}"><path d="{spokes}"/>'
              f'<circle cx="{c}" cy="{c}" r="42"/></g>')
    for i in range(3):
        a = math.pi * i / 3 * 2
        x, y = c + 58 * math.sin(a), c - 58 * math.cos(a)
        d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="12" fill="{d.radial("#FFD0C0 #F2283C@.5 #7A0426", .4, .35, .7)}" '
              f'stroke="{INK}" stroke-width="4"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="19" fill="{d.radial("#FFFFFF #FFD24A@.45 #A85404", .4, .35, .75)}" stroke="{INK}" '
          'stroke-width="4"/>')
    return d


def money_bag(tone, seal='own:paw', size=256):
    """A full sack with a ribbon of that tone; coins look out of it."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(size, size)
    d.add(f'<g transform="scale({size / 256})">')
    glow(d, 128, 140, 126, '#FFD24A', .55)
    d.add(f'<ellipse cx="128" cy="236" rx="88" ry="13" fill="#06011A" opacity=".6" filter="{d.blur(5)}"/>')
    for x, y, r in ((100, 52, 25), (154, 50, 25), (127, 40, 28)):
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{d.radial("#FFFBD8 #FFD24A@.45 #E08A10", .4, .35, .7)}" '
              f'stroke="#6A2600" stroke-width="4.5"/>',
              f'<circle cx="{x}" cy="{y}" r="{r * .66:.1f}" fill="none" stroke="#B86A08" stroke-width="3"/>')
    body = 'M92 84Q74 62 82 48Q104 62 128 60Q152 62 174 48Q182 62 164 84Q232 128 226 190Q220 240 128 240Q36 240 30 190Q24 128 92 84z'
    d.add(f'<path d="{body}" fill="{ink}" stroke="{INK}" stroke-width="15" stroke-linejoin="round"/>',
          f'<path d="{body}" fill="{d.radial(f"{light} {main}@.5 {deep}", .38, .42, .72)}"/>',
          f'<path d="M58 132Q40 160 46 192" stroke="#fff" stroke-opacity=".65" stroke-width="11" stroke-linecap="round" fill="none"/>',
          f'<path d="M200 130Q214 166 200 212M150 98Q166 110 176 124" stroke="{ink}" stroke-opacity=".4" stroke-width="7" '
          'stroke-linecap="round" fill="none"/>',
          f'<path d="M86 80Q128 98 170 80L174 94Q128 113 82 94z" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/>',
          f'<circle cx="128" cy="168" r="45" fill="{d.linear(METAL)}" stroke="{ink}" stroke-width="5"/>',
          f'<circle cx="128" cy="168" r="34" fill="{d.linear("#E07C06 #FFCB36")}"/>')
    d.put(load_icon(seal), 128 - 30, 168 - 30, 60)
    sparkle(d, 186, 118, 17)
    sparkle(d, 74, 214, 11)
    d.add('</g>')
    return d
