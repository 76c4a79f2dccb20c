"""The parts that every screen shares. They are empty: the game adds texts and icons and stretches them.

A part has room around it for its shadow (pad) and corners that keep their size (slice)."""
from drawing import (INK, METAL, Svg, box, glow as add_glow, rays as add_rays, shadow, sparkle as add_sparkle,
                     stops, tone_colours)


def part(width, height, pad=0, corner=(0, 0)):
    """An empty picture for a part of that size, whose own upper left corner is at (pad[0], pad[1])."""
    pad = (pad,) * 4 if isinstance(pad, int) else pad
    d = Svg(width + pad[0] + pad[2], height + pad[1] + pad[3])
    d.pad = pad
    if any(corner):
        d.slice = (pad[0] + corner[0], pad[1] + corner[1], pad[2] + corner[0], pad[3] + corner[1])
        d.colours = 0  # the dots that mix few colours would be stretched to dashes
    return d


def button(tone, height=84):
    """Raised: shadow, lip, face, gloss."""
    light, main, deep, ink = tone_colours(tone)
    width, radius, lip = 2 * height, round(min(height * .42, 60)), max(5, height * .075)
    d = part(width, height, (20, 14, 20, 34), (radius + 6, height // 2 - 1))
    x, y = d.pad[:2]
    shadow(d, x, y, width, height, radius, 7, 9, .6)
    face = d.linear(f'{light} {main}@.42 {main}@.6 {deep}@1.25')
    edge = d.linear('#fff/.95 #fff/.1@.5 #fff/0')
    d.add(box(x - 4, y - 4, width + 8, height + 8 + lip, radius + 4, f'fill="{ink}"'),
          box(x, y + lip, width, height, radius, f'fill="{deep}"'),
          box(x, y, width, height, radius, f'fill="{face}"'),
          box(x + 3, y + 3, width - 6, height - 6, radius - 3, f'fill="none" stroke="{edge}" stroke-width="4"'),
          box(x + radius * .5, y + height * .08, width - radius, height * .36, height * .18,
              f'fill="{d.linear("#fff/.55 #fff/.06")}"'))
    return d


def well(height=60, rim=METAL):
    """A sunken field for a number."""
    width, radius = 2 * height, height // 2 if height < 80 else 34
    d = part(width, height, 6, (radius, height // 2 - 1))
    x = y = 6
    d.add(box(x - 5, y - 5, width + 10, height + 10, radius + 5, f'fill="{INK}"'),
          box(x - 3, y - 3, width + 6, height + 6, radius + 3, f'fill="{d.linear(rim)}"'),
          box(x, y, width, height, radius, f'fill="{d.linear("#07021A #1C0C4A@.55 #32187A")}"'),
          box(x + 2, y + 2, width - 4, height - 4, radius - 2,
              f'fill="none" stroke="{d.linear("#000/.8 #000/0@.5 #B79BFF/.5")}" stroke-width="3"'))
    return d


def pill():
    """The caption of a round button, or one line of context."""
    d = part(96, 36, 4, (18, 17))
    d.add(box(4, 4, 96, 36, 18, f'fill="{d.linear("#3A1C84 #180848")}" stroke="{d.linear(METAL)}" stroke-width="3"'))
    return d


def window():
    d = part(320, 320, (60, 40, 60, 80), (70, 70))
    x, y, size = 60, 40, 320
    body = d.linear('#8A4CF0 #5A28C0@.25 #2C1078')
    edge = d.linear('#fff/.6 #fff/0@.3 #fff/.12')
    shadow(d, x, y, size, size, 54, 26, 24, .8)
    d.add(box(x - 7, y - 7, size + 14, size + 14, 59, f'fill="{INK}"'),
          box(x, y, size, size, 52, f'fill="{d.linear(METAL)}"'),
          box(x + 4, y + 4, size - 8, size - 8, 48, 'fill="none" stroke="#FFFCE0" stroke-width="3" opacity=".8"'),
          box(x + 13, y + 13, size - 26, size - 26, 40, f'fill="{body}" stroke="#4A1000" stroke-width="3"'),
          box(x + 17, y + 17, size - 34, size - 34, 37, f'fill="none" stroke="{edge}" stroke-width="3"'))
    return d


def large_frame(corner):
    """The golden frame of a large window that stretches, and its shadow. What it holds begins at d.pad."""
    width, height = 640, 420
    d = part(width, height, (60, 40, 60, 80), corner)
    d.sharpness = 1
    x, y = d.pad[:2]
    shadow(d, x, y, width, height, 54, 24, 24, .8)
    d.add(box(x - 7, y - 7, width + 14, height + 14, 59, f'fill="{INK}"'),
          box(x, y, width, height, 52, f'fill="{d.linear(METAL)}"'),
          box(x + 4, y + 4, width - 8, height - 8, 48, 'fill="none" stroke="#FFFCE0" stroke-width="3" opacity=".8"'))
    return d, (x, y, width, height)


def system(fill, radius=36):
    """A plain sheet like those of the device's own windows, which are none of the game's."""
    d = part(160, 2 * radius + 20, 0 if radius < 40 else (40, 30, 40, 50), (radius + 4, radius + 4))
    x, y = d.pad[:2]
    if radius >= 40:
        shadow(d, x, y, 160, d.height - y - d.pad[3], radius, 12, 14, .5)
    d.add(box(x, y, 160, 2 * radius + 20, radius, f'fill="{fill}"'))
    return d


def card(tone):
    """The ground of one of several things in a window."""
    light, main, deep, _ = tone_colours(tone)
    d = part(160, 160, (24, 16, 24, 40), (48, 48))
    x, y = d.pad[:2]
    face = d.linear(f'{light} {main}@.4 {deep}')
    edge = d.linear('#fff/.85 #fff/.1@.3 #fff/0')
    shadow(d, x, y, 160, 160, 34, 10, 12, .6)
    d.add(box(x - 5, y - 5, 170, 170, 39, f'fill="{INK}"'),
          box(x, y, 160, 160, 34, f'fill="{d.linear(METAL)}"'),
          box(x + 8, y + 8, 144, 144, 27, f'fill="{face}" stroke="{INK}" stroke-opacity=".5" stroke-width="2"'),
          box(x + 11, y + 11, 138, 138, 24, f'fill="none" stroke="{edge}" stroke-width="4"'))
    return d


def ribbon(width=660):
    """The title of a window, over its upper edge."""
    d = part(width + 140, 130, 24)
    cx, y, half = d.width / 2, 64, width / 2
    band = (f'M{cx - half} {y - 24}Q{cx} {y - 56} {cx + half} {y - 24}V{y + 66}'
            f'Q{cx} {y + 34} {cx - half} {y + 66}z')
    d.add(f'<path d="M{cx - half - 70} {y - 4}h110v84h-110l34-42zM{cx + half + 70} {y - 4}h-110v84h110l-34-42z" '
          f'fill="{d.linear("#B80A3C #5A0430")}" stroke="{INK}" stroke-width="7" stroke-linejoin="round"/>',
          f'<path d="{band}" fill="{INK}" opacity=".6" filter="{d.blur(7)}" transform="translate(0 10)"/>',
          f'<path d="{band}" fill="{INK}" stroke="{INK}" stroke-width="18" stroke-linejoin="round"/>',
          f'<path d="{band}" fill="{d.linear("#FF8A7A #F2283C@.35 #A80A3A")}" stroke="{d.linear(METAL)}" '
          'stroke-width="8" stroke-linejoin="round"/>')
    return d


def top_bar(fill='#6A3AD0 #42209A@.45 #2A1070@.5 #1E0A56'):
    """Stretched over the width of the screen; what hangs below it is its shadow."""
    d = part(16, 92, (0, 0, 0, 20))
    d.add(f'<rect width="16" height="112" fill="{d.linear("#06011A/.6@.8 #06011A/0")}"/>',
          f'<rect width="16" height="86" fill="{d.linear(fill)}"/>',
          f'<rect y="84" width="16" height="6" fill="{d.linear(METAL)}"/><rect y="90" width="16" height="2" '
          f'fill="{INK}"/><rect width="16" height="3" fill="#fff" opacity=".3"/>')
    d.colours = 0
    return d


def bottom_bar(rise=0, fill='#7A48E8 #45209E@.35 #1E0A56'):
    """Stretched over the width of the screen. With a rise it is the middle, which makes room for a large number;
    its ends continue the straight bar."""
    width, height, above = (1000, 140, 70) if rise else (16, 140, 70)
    d = part(width, height, (0, above, 0, 0))
    if rise:
        path = (f'M-20 {above}H20Q80 {above} 110 {above - rise * .5}T200 {above - rise}H800'
                f'Q860 {above - rise} 890 {above - rise * .5}T980 {above}H1020V{above + height + 20}H-20z')
    else:
        path = f'M-20 {above}H36V{above + height + 20}H-20z'
    # Not measured by the shape, so that both pictures have the same colours at the same height.
    def down(colours, top, bottom):
        return d.define(f'<linearGradient id="ID" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="{top}" '
                        f'y2="{bottom}">{stops(colours)}</linearGradient>')
    fill = down(fill, above - 34, above + height)
    shade = d.define('<filter id="ID" filterUnits="userSpaceOnUse" x="-60" y="0" width="1120" height="200">'
                     '<feGaussianBlur stdDeviation="0 13"/></filter>')
    d.add(f'<path d="{path}" fill="#06011A" opacity=".7" filter="{shade}" transform="translate(0 -8)"/>',
          f'<path d="{path}" fill="{fill}" stroke="{INK}" stroke-width="14"/>',
          f'<path d="{path}" fill="none" stroke="#FFC84A" stroke-width="7"/>',
          f'<path d="{path}" fill="none" stroke="#FFF3B0" stroke-width="2" transform="translate(0 -1.500)"/>')
    d.colours = 0
    return d


def curtain():
    """A breadth of cloth with its hem. Those beside it go on with its folds; stretched downwards it is longer."""
    width, height, folds, hem = 520, 400, 5, 118
    d = part(width, height, 0, (0, 1))
    d.slice = (0, 2, 0, hem + 24)
    fold = width / folds
    cloth = d.linear('#4A0018 #A00A34@.16 #E8284E@.36 #FF6A7E@.44 #D81E48@.54 #8A0630@.78 #4A0018', x2=1, y2=0)
    metal = d.linear('#8A4A00 #E89A1E@.16 #FFE27A@.38 #FFFBD8@.45 #FFC83A@.56 #B86A0A@.8 #8A4A00', x2=1, y2=0)
    for i in range(folds):
        x = i * fold
        # The foot of each fold hangs a little lower in its middle.
        foot, tip = height - 58, height - 40
        d.add(f'<path d="M{x} 0H{x + fold + .5}V{foot}Q{x + fold / 2} {tip + 22} {x} {foot}z" fill="{cloth}"/>',
              f'<path d="M{x} {height - hem}Q{x + fold / 2} {height - hem + 26} {x + fold + .5} {height - hem}v30'
              f'Q{x + fold / 2} {height - hem + 56} {x} {height - hem + 30}z" fill="{metal}"/>',
              f'<path d="M{x} {foot - 8}Q{x + fold / 2} {tip + 8} {x + fold + .5} {foot - 8}v12'
              f'Q{x + fold / 2} {tip + 20} {x} {foot + 4}z" fill="{metal}"/>')
        for k in range(8): # the fringe
            at = (k + .5) / 8
            top = foot + 4 + 4 * 14 * at * (1 - at)
            d.add(f'<path d="M{x + fold * at} {top}v26" stroke="{"#FFD65A" if 2 < k < 6 else "#C87A12"}" '
                  'stroke-width="7" stroke-linecap="round"/>')
    return d


def tile_glow(colours='#FF9A1A #FFD23A #FFFDE8'):
    """Around a tile that is touched; in other colours a tube of neon light. The last colour is its core."""
    d = part(160, 160, 44, (44, 44))
    for colour, (grow, width, soft) in zip(colours.split(), ((6, 30, 14), (4, 16, 5), (3, 7, 1))):
        d.add(box(44 - grow, 44 - grow, 160 + 2 * grow, 160 + 2 * grow, 38,
                  f'fill="none" stroke="{colour}" stroke-width="{width}" filter="{d.blur(soft)}"'))
    return d


def badge():
    d = part(38, 36, 5, (18, 0))
    d.add(box(2, 3, 44, 42, 21, 'fill="#3C0014"'),
          box(5, 5, 38, 36, 18, f'fill="{d.linear("#FF8A7A #F01E3C@.5 #B80032")}" stroke="#fff" stroke-width="3"'))
    return d


def tag(tone):
    """Says in a word what is special, a little askew over a corner."""
    light, main, deep, ink = tone_colours(tone)
    d = part(112, 50, (8, 8, 8, 14), (20, 0))
    x, y = d.pad[:2]
    face = d.linear(f'{light} {main}@.4 {deep}')
    d.add(box(x - 3, y + 1, 118, 56, 16, f'fill="{ink}" opacity=".8"'),
          box(x + 2, y + 2, 108, 46, 12, f'fill="{face}" stroke="#fff" stroke-width="4"'))
    return d


def beam():
    """A line through the symbols that win."""
    d = part(96, 26, (20, 18, 20, 18), (24, 0))
    for y, height, look in ((0, 26, f'fill="#FF9A1A" filter="{d.blur(6)}"'), (6, 14, 'fill="#FFD23A"'),
                            (10, 6, 'fill="#FFFDE8"')):
        d.add(box(20, 18 + y, 96, height, height / 2, look))
    return d


def bar(tone, height=34):
    """What fills a track: cut it from the right to show a share."""
    light, main, deep, _ = tone_colours(tone)
    d = part(96, height, 0, (height // 2, 0))
    d.add(box(0, 0, 96, height, height / 2, f'fill="{d.linear(f"{light} {main}@.45 {deep}")}"'),
          box(6, height * .16, 84, height * .28, height * .14, 'fill="#fff" opacity=".5"'))
    return d


def track(height=34):
    d = part(96, height, 4, (height // 2, 0))
    d.add(box(1, 1, 102, height + 6, height / 2 + 3, f'fill="{INK}"'),
          box(4, 4, 96, height, height / 2, f'fill="{d.linear("#0A0322 #2C1766")}"'))
    return d


def disc(tone):
    """The round ground of an event button."""
    light, main, deep, ink = tone_colours(tone)
    d = part(124, 124, 44)
    c, r = 106, 62
    add_glow(d, c, c, r * 1.65, main, .55)
    face = d.radial(f'{light} {main}@.5 {deep}', .5, .3, .75)
    d.add(f'<circle cx="{c}" cy="{c + 8}" r="{r + 6}" fill="#06011A" opacity=".6" filter="{d.blur(6)}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r + 5}" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r - 3}" fill="{face}" stroke="{d.linear(METAL)}" stroke-width="10"/>',
          f'<ellipse cx="{c}" cy="{c - 27}" rx="40" ry="22" fill="{d.linear("#fff/.55 #fff/0")}"/>')
    return d


def ring():
    """Goes round a disc; cut it clockwise to show a share."""
    d = part(124, 124, 16)
    for width, colour in ((14, '#04361A'), (9, d.linear('#E4FF7A #62D81E'))):
        d.add(f'<circle cx="78" cy="78" r="69" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    return d


def jackpot(tone):
    """A plate with a name on its upper part and an amount in the dark field."""
    light, main, deep, ink = tone_colours(tone)
    d = part(160, 76, (16, 12, 16, 28), (40, 36))
    x, y = d.pad[:2]
    shadow(d, x, y, 160, 76, 20, 8, 8)
    d.add(box(x - 4, y - 4, 168, 84, 24, f'fill="{ink}"'),
          box(x, y, 160, 76, 20,
              f'fill="{d.linear(f"{light} {main}@.3 {deep}")}" stroke="{d.linear(METAL)}" stroke-width="6"'),
          box(x + 10, y + 31, 140, 37, 12, 'fill="#0A0220" opacity=".75"'))
    return d


def glow(colour='#FFFFFF', size=256):
    """Soft light, to be tinted and stretched."""
    d = part(size, size)
    add_glow(d, size / 2, size / 2, size / 2, colour, 1)
    return d


def rays(count=16, size=512):
    d = part(size, size)
    add_rays(d, size / 2, size / 2, size / 2, count, '#FFFFFF', .9)
    return d


def sparkle():
    d = part(64, 64)
    add_sparkle(d, 32, 32, 24)
    return d


def lamp(state):
    """A bulb of the marquee, "on" or "off"; both have the same size."""
    d = part(48, 48)
    if state == 'on':
        add_glow(d, 24, 24, 21, '#FFF0A0', 1)
    d.add(f'<circle cx="24" cy="24" r="8.5" fill="{"#FFFDE0" if state == "on" else "#FF9A3A"}" stroke="#7A2A00" '
          'stroke-width="2"/>')
    return d


def led():
    """A tiny lamp with its light, to be tinted."""
    d = part(48, 48)
    add_glow(d, 24, 24, 22, '#FFFFFF', .55)
    d.add('<circle cx="24" cy="24" r="6.5" fill="#FFFFFF"/>')
    return d


def led_rail():
    """What tiny lamps around a cabinet sit on; hollow."""
    d = part(200, 200, 6, (64, 64))
    edge = d.linear('#FFE9A0 #C8801A@.5 #7A3A08')
    d.add(box(17, 17, 178, 178, 51, f'fill="none" stroke="{INK}" stroke-width="32"'),
          box(17, 17, 178, 178, 51, f'fill="none" stroke="{edge}" stroke-width="25"'),
          box(17, 17, 178, 178, 51, f'fill="none" stroke="{d.linear("#1A0B3A #2C1460")}" stroke-width="18"'))
    return d


def switch(state):
    """Slid to the right and green when "on", to the left and grey when "off"."""
    light, main, deep, _ = tone_colours('emerald' if state == 'on' else 'steel')
    d = part(116, 60, (8, 8, 8, 14))
    x, y = d.pad[:2]
    knob = x + (86 if state == 'on' else 30)
    edge = d.linear('#000/.55 #000/0@.5 #fff/.4')
    d.add(box(x - 5, y - 5, 126, 70, 35, f'fill="{INK}"'),
          box(x - 2, y - 2, 120, 64, 32, f'fill="{d.linear(METAL)}"'),
          box(x + 1, y + 1, 114, 58, 29, f'fill="{d.linear(f"{deep} {main}@.6 {light}@1.3")}"'),
          box(x + 3, y + 3, 110, 54, 27, f'fill="none" stroke="{edge}" stroke-width="4"'),
          f'<circle cx="{knob}" cy="{y + 34}" r="27" fill="{INK}" opacity=".55" filter="{d.blur(3)}"/>',
          f'<circle cx="{knob}" cy="{y + 30}" r="25" fill="{d.linear("#FFFFFF #F0E8FF@.5 #B8A4E0")}" '
          f'stroke="{INK}" stroke-width="3"/>',
          f'<ellipse cx="{knob}" cy="{y + 19}" rx="15" ry="8" fill="#fff" opacity=".9"/>')
    return d


def scrim():
    """Darkens what lies behind a window, less in the middle. Stretch it over the screen."""
    d = part(192, 108)
    d.add(f'<rect width="192" height="108" fill="{d.radial("#1A0652/.62 #08021E/.88", .5, .5, .75)}"/>')
    d.colours = 0
    return d
