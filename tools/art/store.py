"""What belongs to the store: the ground of a visit with a discount, and the stamp book."""
import math

from drawing import INK, Svg, box, confetti, glow, rays, tone_colours
from symbols import symbol
from ui import part


def store_ground(colours):
    """Lies in the store's window behind the packages: bunting and confetti."""
    width, height = 1508, 898
    d = Svg(width, height)
    d.sharpness = 1  # it has no filters
    d.add(f'<g clip-path="{d.clip(box(0, 0, width, height, 34, ""))}">',
          box(0, 0, width, height, 0, f'fill="{d.linear(colours)}"'))
    rays(d, width / 2, height * .4, 1100, 22, '#FFFFFF', .22, .06)
    confetti(d, colours, 240, width, height, 7, 15)
    for start in (-40, width / 2 + 330):  # on both sides of the ribbon
        _add_bunting(d, start, 2, width / 2 - 290)
    d.add('</g>')
    return d


def _add_bunting(d, x, y, length):
    flags, sag = 9, 46

    def place(share):
        return x + length * share, y + 4 * sag * share * (1 - share)

    for i in range(flags):
        (left, top), (right, low) = place((i + .08) / flags), place((i + .92) / flags)
        light, main, deep, _ = tone_colours(('ruby', 'amber', 'emerald', 'sapphire', 'rose')[i % 5])
        d.add(f'<path d="M{left:.0f} {top:.0f}L{right:.0f} {low:.0f}L{(left + right) / 2:.0f} {(top + low) / 2 + 64:.0f}z" '
              f'fill="{d.linear(f"{light} {main}@.5 {deep}")}" stroke="{INK}" stroke-width="3" stroke-linejoin="round"/>')
    points = ' '.join('{:.0f},{:.0f}'.format(*place(i / 20)) for i in range(21))
    d.add(f'<polyline points="{points}" fill="none" stroke="#FFF6D8" stroke-width="6"/>')


def seal(tone, icon):
    """Wax with a picture pressed into it."""
    d = part(160, 160, 12)
    c = 92
    light, main, deep, ink = tone_colours(tone)
    points = []
    for i in range(72):
        angle = 2 * math.pi * i / 72
        radius = 74 + 5 * math.sin(angle * 9) + 2.5 * math.sin(angle * 5 + 1)
        points.append(f'{c + radius * math.cos(angle):.1f},{c + radius * math.sin(angle):.1f}')
    shape = f'<polygon points="{" ".join(points)}" stroke-linejoin="round" {{}}/>'
    d.add(f'<g transform="translate(0 5)">{shape.format(f"""fill="#180426" opacity=".5" filter="{d.blur(4)}" """)}</g>',
          shape.format(f'fill="{d.linear(f"{light} {main}@.45 {deep}")}" stroke="{ink}" stroke-width="5"'),
          f'<circle cx="{c}" cy="{c}" r="55" fill="{d.linear(f"{deep} {main}")}" stroke="{light}" stroke-width="4"/>')
    glow(d, c, c, 50, '#FFFFFF', .35)
    d.put_apart(symbol(icon), c - 41, c - 41, 82)
    return d


def seal_place():
    """Where a seal belongs."""
    d = Svg(160, 160)
    d.add('<circle cx="80" cy="80" r="66" fill="#12043A" opacity=".45"/>',
          '<circle cx="80" cy="80" r="66" fill="none" stroke="#FFE9A8" stroke-width="5" stroke-dasharray="13 10" opacity=".7"/>')
    return d
