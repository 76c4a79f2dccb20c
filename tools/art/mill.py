"""The wheels of Tulip Mills."""
import math

from drawing import INK, METAL, Svg, box, glow, tone_colours


def _point(cx, cy, radius, degrees):
    """On a circle, clockwise from its top."""
    angle = math.radians(degrees)
    return cx + radius * math.sin(angle), cy - radius * math.cos(angle)


def _sector(cx, cy, inner, outer, half):
    """The path around a part of a ring that lies under its top."""
    (x1, y1), (x2, y2) = _point(cx, cy, inner, -half), _point(cx, cy, outer, -half)
    (x3, y3), (x4, y4) = _point(cx, cy, outer, half), _point(cx, cy, inner, half)
    return (f'M{x1:.2f} {y1:.2f}L{x2:.2f} {y2:.2f}A{outer} {outer} 0 0 1 {x3:.2f} {y3:.2f}'
            f'L{x4:.2f} {y4:.2f}A{inner} {inner} 0 0 0 {x1:.2f} {y1:.2f}z')


def wheel_cell(tone, outer=300, inner=70, cells=12):
    """A prize's place on a wheel, as it lies under the mark. The wheel's centre is in the middle of the lower edge,
    the upper edge touches the rim."""
    light, main, deep, ink = tone_colours(tone)
    half = 180 / cells
    width = math.ceil(2 * outer * math.sin(math.radians(half))) + 8
    d = Svg(width + width % 2, outer + 2)
    cx, cy = d.width / 2, outer + 2
    shape = _sector(cx, cy, inner, outer, half)
    clip = d.clip(f'<path d="{shape}"/>')
    fill = d.linear(f'{light} {main}@.3 {deep}@.85 {ink}')
    d.add(f'<path d="{shape}" fill="{fill}" stroke="{deep}" stroke-width="1.5"/>',
          f'<g clip-path="{clip}">')
    glow(d, cx, cy - inner - (outer - inner) * .62, (outer - inner) * .42, '#FFFFFF', .34, (outer - inner) * .3)
    d.add(f'<path d="{_sector(cx, cy, outer - 13, outer - 6, half - 2)}" fill="#fff" opacity=".55"/>')
    for side in (-half, half):  # a golden spoke, half of which belongs to each neighbour
        (x1, y1), (x2, y2) = _point(cx, cy, inner, side), _point(cx, cy, outer, side)
        d.add(f'<path d="M{x1:.2f} {y1:.2f}L{x2:.2f} {y2:.2f}" stroke="{INK}" stroke-width="13"/>',
              f'<path d="M{x1:.2f} {y1:.2f}L{x2:.2f} {y2:.2f}" stroke="#FFC84A" stroke-width="7"/>',
              f'<path d="M{x1:.2f} {y1:.2f}L{x2:.2f} {y2:.2f}" stroke="#FFF6B8" stroke-width="2"/>')
    d.add('</g>')
    return d


def wheel_light(outer=300, inner=70, cells=12):
    """Lies over the cell under the mark and shines."""
    half = 180 / cells
    width = math.ceil(2 * outer * math.sin(math.radians(half))) + 72
    d = Svg(width + width % 2, outer + 34)
    cx, cy = d.width / 2, outer + 34
    shape = _sector(cx, cy, inner, outer, half)
    d.add(f'<path d="{shape}" fill="none" stroke="#FFC84A" stroke-width="22" opacity=".8" filter="{d.blur(9)}"/>',
          f'<path d="{shape}" fill="{d.linear("#FFF6B8/.3 #FFD24A/.06")}" stroke="#FFF9D0" stroke-width="7" '
          'stroke-linejoin="round"/>')
    return d


def wheel_ring(radius=300, cells=12, width=34):
    """Goes round cells and turns with them: a golden rim with a peg between each two."""
    size = 2 * (radius + width + 8)
    d = Svg(size, size)
    c, middle = size / 2, radius + width / 2 - 2
    for thickness, colour in ((width + 8, INK), (width, d.linear(METAL)), (width * .5, '#7A1030')):
        d.add(f'<circle cx="{c}" cy="{c}" r="{middle}" fill="none" stroke="{colour}" stroke-width="{thickness}"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="{radius - 1}" fill="none" stroke="#FFF6B8" stroke-width="2.5" opacity=".8"/>')
    for i in range(cells):
        x, y = _point(c, c, middle, 360 * (i + .5) / cells)
        d.add(f'<circle cx="{x:.1f}" cy="{y + 2:.1f}" r="{width * .34:.1f}" fill="{INK}"/>',
              f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{width * .3:.1f}" '
              f'fill="{d.radial("#FFFFFF #FFE88A@.5 #C8680A", .4, .35, .7)}"/>')
    return d


def sails(size=900):
    """The four sails of a windmill, with cloth on their lattice."""
    d = Svg(size, size)
    c, long, wide = size / 2, size * .49, size * .12
    cloth = d.linear('#FFFFFF #FFE9C0@.6 #F0B878')
    for turn in range(0, 360, 90):
        d.add(f'<g transform="rotate({turn} {c} {c})">',
              f'<path d="M{c} {c}V{c - long}" stroke="{INK}" stroke-width="24" stroke-linecap="round"/>',
              f'<path d="M{c} {c}V{c - long}" stroke="#B0622A" stroke-width="15" stroke-linecap="round"/>',
              f'<path d="M{c - 3} {c}V{c - long}" stroke="#FFC88A" stroke-width="4" stroke-linecap="round"/>',
              box(c + 6, c - long + 8, wide, long * .62, 6, f'fill="{cloth}" stroke="{INK}" stroke-width="7"'))
        top, height = c - long + 8, long * .62
        lattice = ''.join(f'M{c + 8:.0f} {top + height * i / 7:.0f}h{wide - 4:.0f}' for i in range(1, 7))
        lattice += f'M{c + 6 + wide / 2:.0f} {top + 4:.0f}v{height - 8:.0f}'
        d.add(f'<path d="{lattice}" stroke="#C8702A" stroke-width="5" fill="none"/></g>')
    return d


def petals(size=900, count=8, tone='ruby'):
    """A tulip's blossom from the front, for a wheel to lie on."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(size, size)
    c, long = size / 2, size * .48
    for back in (True, False):
        fill = d.linear(f'{light} {main}@.5 {deep}' if not back else f'{main} {deep}@.6 {ink}')
        reach, half = (long, .27) if back else (long * .93, .25)
        for i in range(count):
            turn = 360 * (i + (.5 if back else 0)) / count
            w = size * half / 2 * 8 / count
            d.add(f'<g transform="rotate({turn} {c} {c})"><path d="M{c - w * .5} {c - reach * .5}'
                  f'C{c - w * 1.25} {c - reach * .72} {c - w * .7} {c - reach * .93} {c} {c - reach}'
                  f'C{c + w * .7} {c - reach * .93} {c + w * 1.25} {c - reach * .72} {c + w * .5} {c - reach * .5}z" '
                  f'fill="{fill}" stroke="{INK}" stroke-width="8" stroke-linejoin="round"/>'
                  f'<path d="M{c} {c - reach * .62}V{c - reach * .92}" stroke="#fff" stroke-opacity=".35" stroke-width="7" '
                  'stroke-linecap="round"/></g>')
    return d


def mill_tower(width=420, height=640):
    """A brick tower under its cap, for a wheel to turn before it."""
    d = Svg(width, height)
    c = width / 2
    brick = d.linear('#FFAA78 #E06A48@.4 #8A2A34', x2=1, y2=0)
    body = f'M{c - width * .26} {height * .26}H{c + width * .26}L{c + width * .44} {height - 6}H{c - width * .44}z'
    clip = d.clip(f'<path d="{body}"/>')
    d.add(f'<path d="{body}" fill="{brick}" stroke="{INK}" stroke-width="10" stroke-linejoin="round"/>',
          f'<g clip-path="{clip}" stroke="#6A1C2C" stroke-opacity=".5" stroke-width="4">')
    for row, y in enumerate(range(round(height * .28), height, 28)):
        d.add(f'<path d="M0 {y}H{width}"/>')
        for x in range(20 + 28 * (row % 2), width, 56):
            d.add(f'<path d="M{x} {y}v28"/>')
    d.add(f'</g><path d="M{c - width * .36} {height * .62}H{c + width * .36}l8 34H{c - width * .36 - 8}z" fill="#FFF3D8" '
          f'stroke="{INK}" stroke-width="7"/>',
          f'<path d="M{c - width * .32} {height * .28}Q{c - width * .28} 8 {c} 8T{c + width * .32} {height * .28}z" '
          f'fill="{d.linear("#A48AFF #5A3AD8@.5 #2A1488")}" stroke="{INK}" stroke-width="10" stroke-linejoin="round"/>')
    return d


def stem(width=420, height=460, tone='emerald'):
    """A tulip's stem between two leaves, under the blossom."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(width, height)
    c = width / 2
    d.add(f'<path d="M{c} 0V{height}" stroke="{ink}" stroke-width="46"/>',
          f'<path d="M{c} 0V{height}" stroke="{main}" stroke-width="32"/>',
          f'<path d="M{c - 7} 0V{height}" stroke="{light}" stroke-width="8"/>')
    fill = d.linear(f'{light} {main}@.45 {deep}')
    for side in (-1, 1):
        d.add(f'<path d="M{c + side * 4} {height - 4}C{c + side * 40} {height * .6} {c + side * width * .3} {height * .3} '
              f'{c + side * width * .48} {height * .08}C{c + side * width * .5} {height * .6} {c + side * width * .36} {height * .9} '
              f'{c + side * 4} {height - 4}z" fill="{fill}" stroke="{ink}" stroke-width="8" stroke-linejoin="round"/>')
    return d


def tongue(width=86, height=120):
    """Hangs over a wheel's rim and points to the cell under it; pegs push it aside. It hangs from its upper edge."""
    d = Svg(width, height)
    c = width / 2
    drop = f'M{c - 32} 40A32 32 0 1 1 {c + 32} 40Q{c + 26} 74 {c} {height - 8}Q{c - 26} 74 {c - 32} 40z'
    d.add(f'<path d="{drop}" fill="{INK}" stroke="{INK}" stroke-width="12" stroke-linejoin="round"/>',
          f'<path d="{drop}" fill="{d.linear(METAL)}"/>',
          f'<circle cx="{c}" cy="40" r="20" fill="{INK}"/>',
          f'<circle cx="{c}" cy="40" r="16" fill="{d.radial("#FFD0D8 #F2283C@.5 #8A0A2C", .4, .35, .75)}"/>')
    return d
