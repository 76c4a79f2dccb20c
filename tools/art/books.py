"""The album that holds the cards."""
from drawing import INK, METAL, box, glow, shadow, sparkle, tone_colours
from machines import add_name
from symbols import symbol
from ui import part


def book(tone='ruby', width=760, height=480):
    """An open album: its binding, a corner of metal at each end, and two pages with the fold between them. The fold is
    as wide as all that stretches, so that it stays in the middle."""
    light, main, deep, ink = tone_colours(tone)
    d = part(width, height, (34, 20, 34, 56))
    d.sharpness, d.colours = 1, 0
    x, y = d.pad[:2]
    d.slice = (x + 100, y + 100, 34 + 100, 56 + 100)
    shadow(d, x, y, width, height, 40, 16, 18, .75)
    metal = d.linear(METAL)
    d.add(box(x - 5, y - 5, width + 10, height + 10, 44, f'fill="{INK}"'),
          box(x, y, width, height, 40, f'fill="{d.linear(f"{main} {deep}")}"'),
          box(x + 8, y + 8, width - 16, height - 16, 33, f'fill="none" stroke="{light}" stroke-opacity=".6" '
                                                         'stroke-width="3" stroke-dasharray="11 8"'),
          box(x + 18, y + 20, width - 36, height - 36, 20, f'fill="{ink}"'),
          box(x + 20, y + 18, width - 40, height - 40, 20, 'fill="#C89A5A"'),
          box(x + 22, y + 16, width - 44, height - 42, 20, f'fill="{d.linear("#FFF8E4 #F8E4BC")}"'))
    cx = x + width / 2
    d.add(f'<rect x="{cx - 90}" y="{y + 16}" width="180" height="{height - 42}" '
          f'fill="{d.linear("#8A5A2A/0 #8A5A2A/.28@.42 #5A3010/.6@.5 #8A5A2A/.28@.58 #8A5A2A/0", x2=1, y2=0)}"/>',
          box(x + 34, y + 28, width - 68, height - 66, 12, 'fill="none" stroke="#C8964A" stroke-opacity=".55" '
                                                           'stroke-width="3"'))
    for sx, sy, px, py in ((1, 1, x, y), (-1, 1, x + width, y), (1, -1, x, y + height),
                           (-1, -1, x + width, y + height)):
        d.add(f'<g transform="translate({px} {py}) scale({sx} {sy})">',
              f'<path d="M-5 78V35Q-5 -5 35 -5H78L70 14Q40 16 28 28Q16 40 14 70z" fill="{metal}" stroke="{INK}" '
              'stroke-width="5" stroke-linejoin="round"/>',
              '<circle cx="19" cy="19" r="6" fill="#FFF6C0" stroke="#7A3000" stroke-width="3"/></g>')
    return d


def page(width=200, height=200):
    """A sheet of paper on a page."""
    d = part(width, height, (12, 8, 12, 20), (26, 26))
    x, y = d.pad[:2]
    shadow(d, x, y, width, height, 20, 5, 6, .4)
    d.add(box(x, y, width, height, 20, f'fill="{d.linear("#FFFCF0 #FCEBC8")}" stroke="#B8803A" stroke-width="3"'),
          box(x + 7, y + 7, width - 14, height - 14, 14, 'fill="none" stroke="#D8A860" stroke-opacity=".6" '
                                                         'stroke-width="2"'))
    return d


def cover(top, main, tone='ruby', icon='own:wheel'):
    """The closed album, bound in leather."""
    light, bright, deep, _ = tone_colours(tone)
    width, height = 360, 460
    d = part(width, height, (24, 14, 34, 44))
    d.sharpness = 2
    x, y = d.pad[:2]
    metal = d.linear(METAL)
    shadow(d, x, y, width + 8, height, 30, 12, 16, .75)
    d.add(box(x, y + 6, width + 12, height, 26, f'fill="{INK}"'), box(x + 10, y + 10, width - 4, height - 8, 18,
                                                                      'fill="#FFF0CC"'),
          ''.join(f'<path d="M{x + width + 2.5 * i} {y + 22}v{height - 30}" stroke="#B8803A"/>' for i in range(3)),
          box(x - 4, y - 4, width + 6, height + 8, 28, f'fill="{INK}"'),
          box(x, y, width - 2, height, 24, f'fill="{d.radial(f"{light} {bright}@.35 {deep}", .55, .4, .8)}"'),
          f'<rect x="{x}" y="{y + 10}" width="40" height="{height - 20}" '
          f'fill="{d.linear("#000/.35 #fff/.2@.5 #000/.4", x2=1, y2=0)}"/>',
          box(x + 54, y + 18, width - 76, height - 36, 16, f'fill="none" stroke="{metal}" stroke-width="7"'),
          box(x + 64, y + 28, width - 96, height - 56, 10, 'fill="none" stroke="#FFE9A0" stroke-opacity=".7" '
                                                           'stroke-width="2.500"'))
    cx = x + 199
    glow(d, cx, y + 196, 150, '#FFE9A0', .8)
    d.put_apart(symbol(icon), cx - 96, y + 98, 192)
    add_name(d, cx, y + 358, top, main, 236, 84)
    for px, py, sx, sy in ((x + width, y, -1, 1), (x + width, y + height, -1, -1)):
        d.add(f'<g transform="translate({px} {py}) scale({sx} {sy})">',
              f'<path d="M-3 64V26Q-3 -4 26 -4H64z" fill="{metal}" stroke="{INK}" stroke-width="5" '
              'stroke-linejoin="round"/></g>')
    sparkle(d, cx + 96, y + 84, 20)
    return d
