"""A wall at the fair on which friends pin their pictures."""
import math

from drawing import INK, box, shadow
from ui import large_frame, part

PAPER = '#FFFEF6 #FFF6E2@.5 #FFE6C2'
FLAGS = ('#FF9A8A #F0484E', '#7AF0E0 #12A0A0', '#FFF0A0 #FFB41E', '#D0A0FF #7A3AE0')


def friends_window():
    """A sheet of paper in a violet frame, with flags in its upper corners. Stretches."""
    d, (x, y, width, height) = large_frame(corner=(280, 204))
    d.add(box(x + 11, y + 11, width - 22, height - 22, 42, f'fill="{d.linear("#A860FF #7A3AE0@.4 #4A1AA8")}" stroke="{INK}" stroke-width="3"'),
          box(x + 14, y + 14, width - 28, height - 28, 39, f'fill="none" stroke="{d.linear("#fff/.7 #fff/0@.3 #fff/.15")}" stroke-width="3"'),
          box(x + 30, y + 32, width - 60, height - 60, 28, f'fill="{INK}" opacity=".45" filter="{d.blur(3)}"'))
    inner = box(x + 30, y + 30, width - 60, height - 60, 28, '{}')
    d.add(inner.format(f'fill="{d.linear(PAPER)}" stroke="#FF7A6A" stroke-width="5"'),
          f'<g clip-path="{d.clip(inner.format(""))}">')
    for flip in ('', f' transform="translate({2 * x + width} 0) scale(-1 1)"'):
        d.add(f'<g{flip}>')
        _add_flags(d, x + 30, y + 30)
        d.add('</g>')
    d.add('</g>')
    return d


def _add_flags(d, x, y):
    """On a string from the upper edge down to the side."""
    def at(t):  # of a quadratic curve
        a, b, c = (1 - t) ** 2, 2 * t * (1 - t), t * t
        return 236 * a + 84 * b - 6 * c, -6 * a + 44 * b + 122 * c

    for i in range(6):
        (x1, y1), (x2, y2) = at((i + .12) / 6), at((i + .88) / 6)
        angle = math.atan2(y2 - y1, x2 - x1)
        cx, cy = (x1 + x2) / 2 + 38 * math.sin(angle), (y1 + y2) / 2 - 38 * math.cos(angle)
        path = f'M{x + x1:.1f} {y + y1:.1f}L{x + x2:.1f} {y + y2:.1f}L{x + cx:.1f} {y + cy:.1f}z'
        d.add(f'<path d="{path}" fill="#7A3A1E" opacity=".25" transform="translate(0 6)" filter="{d.blur(2)}"/>',
              f'<path d="{path}" fill="{d.linear(FLAGS[i % 4])}" stroke="#5A1E3A" stroke-width="3" stroke-linejoin="round"/>')
    d.add(f'<path d="M{x + 236} {y - 6}Q{x + 84} {y + 44} {x - 6} {y + 122}" fill="none" stroke="#5A1E3A" stroke-width="5"/>')


def friends_card(edge='#7AE8DC #12A0A0@.6 #0A6A78', face='#FFFFFF #FFFBF0@.6 #FFEED2'):
    """One friend's place on the wall. Stretches."""
    d = part(160, 100, (10, 8, 10, 18), (34, 34))
    x, y = d.pad[:2]
    shadow(d, x, y, 160, 100, 26, 4, 6, .35)
    d.add(box(x - 2, y - 2, 164, 106, 28, 'fill="#0A3A4A"'),
          box(x, y, 160, 102, 26, f'fill="{d.linear(edge)}"'),
          box(x + 5, y + 5, 150, 90, 21, f'fill="{d.linear(face)}"'),
          box(x + 7, y + 7, 146, 86, 19, 'fill="none" stroke="#fff" stroke-width="3"'))
    return d


def photo_frame(edge='#FFFFFF #F4E8FF@.6 #D8C4F0', ring='#FF7A6A'):
    """Lies over somebody's picture, whose corners it hides. Stretches."""
    d = part(100, 100, (8, 6, 8, 14), (36, 36))
    x, y = d.pad[:2]
    for inset, radius, thickness, colour in ((-1.5, 25, 3, INK), (4, 20, 9, d.linear(edge)), (9.5, 15, 3, ring)):
        d.add(box(x + inset, y + inset, 100 - 2 * inset, 100 - 2 * inset, radius,
                  f'fill="none" stroke="{colour}" stroke-width="{thickness}"'))
    return d
