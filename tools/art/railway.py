"""A mail coach of the old West: what it carries flies past its windows."""
import math

from drawing import INK, METAL, Svg, box, shadow, tone_colours
from treasure import bill

WINDOW = 446, 206
BETWEEN = 492, 268  # windows


def coach(tone='ruby', columns=3, rows=2):
    """Its side, between the roof and the frame on which it runs. The windows are in its middle."""
    light, main, deep, ink = tone_colours(tone)
    width, height = columns * BETWEEN[0] + 70, rows * BETWEEN[1] + 66
    margin, roof, frame = 60, 46, 34
    d = Svg(width + 2 * margin, height + roof + frame + 2 * margin)
    x, y = margin, margin + roof
    shadow(d, x, y, width, height + frame, 40, 22, 26, .85)
    d.add(f'<path d="M{x - 26} {y + 12}Q{x - 14} {y - roof} {x + 90} {y - roof}H{x + width - 90}Q{x + width + 14} {y - roof} {x + width + 26} {y + 12}z" '
          f'fill="{d.linear("#8A94C0 #3A4274@.4 #14163C")}" stroke="{INK}" stroke-width="9" stroke-linejoin="round"/>',
          f'<path d="M{x + 40} {y - roof + 12}H{x + width - 40}" stroke="#fff" stroke-opacity=".55" stroke-width="6" stroke-linecap="round"/>',
          box(x - 6, y - 2, width + 12, height + 8, 26, f'fill="{INK}"'),
          box(x, y + 2, width, height - 4, 22, f'fill="{d.linear(f"{main} {deep}@.55 {ink}")}"'))
    # Boards, and golden lines along them.
    planks = ''.join(f'M{x + i * 41} {y + 6}V{y + height - 6}' for i in range(1, math.ceil(width / 41)))
    d.add(f'<path d="{planks}" stroke="{ink}" stroke-opacity=".4" stroke-width="4"/>',
          box(x + 10, y + 12, width - 20, height - 24, 16, f'fill="none" stroke="{d.linear(METAL)}" stroke-width="6"'),
          box(x + 3, y + 4, width - 6, height - 8, 20, f'fill="none" stroke="{light}" stroke-opacity=".55" stroke-width="3"'))
    rivet = d.radial('#FFFBD8 #FFC83A@.5 #8A4A00', .4, .35, .7)
    for column in range(columns + 1):
        for row in range(rows + 1):
            d.add(f'<circle cx="{x + 35 + column * BETWEEN[0]}" cy="{y + 33 + row * BETWEEN[1]}" r="11" fill="{rivet}" '
                  f'stroke="{INK}" stroke-width="3"/>')
    for column in range(columns):
        for row in range(rows):
            left = x + 35 + column * BETWEEN[0] + (BETWEEN[0] - WINDOW[0]) / 2
            top = y + 33 + row * BETWEEN[1] + (BETWEEN[1] - WINDOW[1]) / 2
            w, h = WINDOW
            d.add(box(left - 17, top - 15, w + 34, h + 36, 36, f'fill="{INK}"'),
                  box(left - 12, top - 12, w + 24, h + 24, 32, f'fill="{d.linear(METAL)}"'),
                  box(left - 9, top - 9, w + 18, h + 18, 29, 'fill="none" stroke="#FFFCE0" stroke-opacity=".8" stroke-width="2.500"'),
                  box(left - 2, top - 2, w + 4, h + 4, 22, f'fill="{INK}"'),
                  box(left, top, w, h, 20, f'fill="{d.linear("#0E0A4A #3A1A86@.4 #A8387A@.72 #F0805A@.84")}"'))
            _add_desert(d, left, top, w, h, column + 3 * row)
    bottom = y + height
    d.add(box(x - 34, bottom, width + 68, frame, 12, f'fill="{INK}"'),
          box(x - 29, bottom + 4, width + 58, frame - 9, 9, f'fill="{d.linear("#7A84B4 #2E3464@.4 #10123A")}"'),
          f'<path d="M{x - 18} {bottom + 9}H{x + width + 18}" stroke="#fff" stroke-opacity=".45" stroke-width="3"/>')
    return d


def _add_desert(d, x, y, width, height, seed):
    """What is seen through an empty window."""
    d.add(f'<g clip-path="{d.clip(box(x, y, width, height, 20, ""))}">')
    for i, colour in enumerate(('#6A2468', '#34104E', '#160830')):
        top, hills = y + height * (.7 + .09 * i), f'M{x} {y + height}'
        for step in range(0, width + 16, 16):
            rise = math.sin((step + 190 * seed) / (70 - 14 * i) + i) + .5 * math.sin((step + 60 * seed) / 27)
            hills += f'L{x + step} {top - (15 - 4 * i) * rise:.0f}'
        d.add(f'<path d="{hills}V{y + height}z" fill="{colour}"/>')
    for i in range(9):
        d.add(f'<circle cx="{x + (i * 97 + seed * 53) % width}" cy="{y + 12 + (i * 41 + seed * 29) % 80}" r="{1.2 + i % 3 * .6}" '
              'fill="#FFF4D8" opacity=".8"/>')
    d.add('</g>')


def coach_wheel(size=150):
    """Seen from the side; it turns."""
    d = Svg(size, size)
    c, r = size / 2, size * .47
    d.add(f'<circle cx="{c}" cy="{c}" r="{r}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r * .86}" fill="none" stroke="{d.linear("#F4F6FF #8A94C0@.4 #3A4274")}" stroke-width="{r * .15}"/>')
    for i in range(8):
        d.add(f'<rect x="{c - r * .06}" y="{c - r * .8}" width="{r * .12}" height="{r * .8}" fill="#E0384A" '
              f'transform="rotate({i * 45} {c} {c})"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="{r * .3}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r * .23}" fill="{d.radial("#FFFBD8 #FFC83A@.5 #8A4A00", .4, .35, .7)}"/>')
    return d


def rails(width=2600):
    """Two rails on sleepers, which reach from one edge of the screen to the other."""
    d = Svg(width, 84)
    d.colours = 0
    d.add(f'<rect width="{width}" height="84" fill="{d.linear("#1A0A2E/0 #1A0A2E/.85@.35 #1A0A2E/0")}"/>')
    for x in range(0, width, 52):
        d.add(box(x + 6, 30, 34, 30, 5, f'fill="{d.linear("#8A5A4A #4A2430")}" stroke="{INK}" stroke-width="3"'))
    d.add(f'<rect y="18" width="{width}" height="17" fill="{INK}"/>',
          f'<rect y="21" width="{width}" height="11" fill="{d.linear("#F4F6FF #A8B0D0@.4 #3E4470")}"/>')
    return d


def flying_bill(tone='emerald'):
    """What is seen of a bill that flies past."""
    note = bill('$', tone)
    d = Svg(460, note.height)
    d.pad = (80, note.pad[1], 80, note.pad[3])  # as large as the bill itself
    streak = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="460" height="{d.height}">'
                      '<feGaussianBlur stdDeviation="34 1"/></filter>')
    d.put(note, 68, 0, note.width, f'filter="{streak}"')
    return d
