"""The golden tent of the club's members, by night."""
from drawing import INK, METAL, box, glow, shadow, sparkle, tone_colours
from things import Thing, thing
from ui import large_frame, part

GOLD = '#FFF9D0 #FFD956@.3 #E8920F@.75 #FFC84A'


@thing
def diamond(tone='sapphire', state='lit'):
    """A cut stone seen from the front; "dark" is the place that waits for it."""
    light, main, deep, ink = tone_colours(tone)
    top, girdle, foot = 40, 98, 238
    crown, belt = (62, 106, 150, 194), (10, 69, 128, 187, 246)
    shades = (main, light, '#FFFFFF', light, main, deep, light) if state == 'lit' else \
        ('#2C1470', '#3A1E8C', '#2A126A', '#34187E', '#220C5A', '#1E0A50', '#2A1268')
    d = Thing()
    outline = f'M{crown[0]} {top}H{crown[3]}L{belt[4]} {girdle}L128 {foot}L{belt[0]} {girdle}z'
    d.add(f'<path d="{outline}" fill="{shades[0]}" stroke="{shades[0]}" stroke-width="6" stroke-linejoin="round"/>')
    above = [(belt[0], crown[0], belt[1]), (crown[0], belt[1], crown[1]), (belt[1], crown[1], belt[2]),
             (crown[1], belt[2], crown[2]), (belt[2], crown[2], belt[3]), (crown[2], belt[3], crown[3]),
             (belt[3], crown[3], belt[4])]
    for i, ((a, b, c), shade) in enumerate(zip(above, (1, 2, 0, 1, 0, 6, 4))):
        ya, yb = (top, girdle) if i % 2 else (girdle, top)
        d.add(f'<path d="M{a} {ya}L{b} {yb}L{c} {ya}z" fill="{shades[shade]}" stroke="{shades[shade]}"/>')
    for a, b, shade in zip(belt, belt[1:], (1, 2, 0, 5)):
        d.add(f'<path d="M{a} {girdle}H{b}L128 {foot}z" fill="{shades[shade]}" stroke="{shades[shade]}"/>')
    edge = '#fff' if state == 'lit' else '#9A7AF0'
    d.add(f'<path d="M{belt[0]} {girdle}H{belt[4]}M{belt[1]} {girdle}L128 {foot}L{belt[3]} {girdle}M128 {girdle}V{foot}'
          f'M{crown[0]} {top}L{belt[1]} {girdle}L{crown[1]} {top}L128 {girdle}L{crown[2]} {top}L{belt[3]} {girdle}L{crown[3]} {top}" '
          f'fill="none" stroke="{edge}" stroke-opacity="{.65 if state == "lit" else .4}" stroke-width="3"/>')
    if state == 'lit':
        d.add(f'<path d="{outline}" fill="{d.linear(f"#fff/.25 {main}/0@.5 {ink}/.4")}"/>')
        sparkle(d, 84, 70, 30)
        sparkle(d, 176, 150, 20, .9)
    return d


def _crown(d, x, y, width):
    """Its foot is at y."""
    s = width / 100
    d.add(f'<g transform="translate({x - width / 2:.1f} {y:.1f}) scale({s:.3f})">')
    d.add(f'<path d="M6 0L-4 -52L24 -30L50 -68L76 -30L104 -52L94 0Q50 12 6 0z" fill="{d.linear(GOLD)}" stroke="{INK}" '
          'stroke-width="6" stroke-linejoin="round"/>',
          ''.join(f'<circle cx="{cx}" cy="{cy}" r="9" fill="{c}" stroke="{INK}" stroke-width="5"/>'
                  for cx, cy, c in ((-4, -54, '#FF5A8A'), (50, -70, '#6AE0FF'), (104, -54, '#FF5A8A'))),
          '<path d="M14 -12Q50 -2 86 -12" fill="none" stroke="#A85008" stroke-width="5" stroke-linecap="round"/></g>')


@thing
def crowned_diamond(tone='rose', state='lit'):
    d = Thing()
    if state == 'lit':
        d.put(diamond(tone), 14, 28, 228)
        _crown(d, 128, 66, 92)
    else:
        d.put(diamond(tone, state), 14, 28, 228)
        d.add('<path d="M88 66L78 14L106 38L128 0L150 38L178 14L168 66Q128 76 88 66z" fill="#2C1470" stroke="#7A5AD0" '
              'stroke-width="5" stroke-linejoin="round"/>')
    return d


@thing
def calendar_page():
    """The game writes a number on it."""
    d = Thing()
    page = 'M40 40H216Q232 40 232 56V218Q232 234 216 234H40Q24 234 24 218V56Q24 40 40 40z'
    d.shape(page, '#FFFFFF #F4EEFF@.6 #CFC0F0', 6)
    d.shape('M40 40H216Q232 40 232 56V100H24V56Q24 40 40 40z', '#FF8A9C #E8284C@.5 #A00A3C', 6)
    for x in (76, 180):
        d.shape(f'M{x - 10} 26a10 10 0 0 1 20 0V66a10 10 0 0 1 -20 0z', GOLD, 5)
    return d


@thing
def club_tent():
    """Golden, with a stone over its entrance."""
    d = Thing()
    roof = 'M128 52Q154 96 250 130L240 152H16L6 130Q102 96 128 52z'
    walls = 'M26 146H230L240 246H16z'
    d.shape(walls, '#FFF6C8 #FFCB3A@.5 #E8860A', 5)
    d.add(f'<g clip-path="{d.clip(f"""<path d="{walls}"/>""")}" fill="{d.linear("#B070FF #6A2AD0")}">'
          '<path d="M50 140H82L76 250H40zM174 140H206L216 250H180z"/></g>')
    d.shape('M92 248Q90 164 128 156Q166 164 164 248z', '#4A1496 #1E0650', 5)
    d.shape(roof, '#FFFBD8 #FFD24A@.45 #F0980E', 5)
    d.add(f'<g clip-path="{d.clip(f"""<path d="{roof}"/>""")}">',
          f'<path d="M128 50L44 160H100zM128 50L156 160H212z" fill="{d.linear("#C08AFF #7A3AE0")}"/></g>',
          f'<path d="{roof}" fill="none" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/>')
    for i in range(4):
        x = 16 + 56 * i
        d.shape(f'M{x} 146H{x + 56}V154Q{x + 28} 192 {x} 154z', '#FFF0A0 #FFB41E' if i % 2 else '#C08AFF #7A3AE0', 4)
    d.put(diamond('sapphire'), 68, -16, 120)
    return d


@thing
def closed_club_tent():
    """Without its colours."""
    d = Thing()
    grey = d.define('<filter id="ID" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">'
                    '<feColorMatrix type="saturate" values="0"/></filter>')
    d.put(club_tent(), 0, 0, 256, f'filter="{grey}"')
    return d


def club_window(band='#3A0E80 #5A1EB8@.5 #2A0866', face='#2A0C78 #3C1696@.35 #14063E', cloth='#A45CFF #6A26D0@.4 #3A0E8C'):
    """All windows of the club: a frame of gold with lamps, the roof of the tent in its upper corners. Stretches."""
    d, (x, y, width, height) = large_frame(corner=(264, 204))
    d.add(box(x + 12, y + 12, width - 24, height - 24, 41, f'fill="{d.linear(band)}" stroke="#4A1000" stroke-width="3"'),
          box(x + 27, y + 27, width - 54, height - 54, 29, f'fill="{d.linear(METAL)}"'))
    inner = box(x + 32, y + 32, width - 64, height - 64, 25, '{}')
    d.add(inner.format(f'fill="{d.linear(face)}"'),
          f'<g clip-path="{d.clip(inner.format(""))}">')
    for flip in ('', f' transform="translate({2 * x + width} 0) scale(-1 1)"'):
        d.add(f'<g{flip}>')
        add_drape(d, x + 32, y + 32, cloth)
        d.add('</g>')
    d.add('</g>', inner.format(f'fill="none" stroke="{d.linear("#000/.5 #000/0@.3 #B79BFF/.3")}" stroke-width="4"'))
    for cx in (x + 22, x + width - 22):
        for cy in (y + 22, y + height - 22):
            glow(d, cx, cy, 40, '#FFE07A', 1)
            d.add(f'<circle cx="{cx}" cy="{cy}" r="13" fill="{d.radial("#FFFFFF #FFF6B0@.5 #FFB42A", .4, .35, .7)}" '
                  'stroke="#7A2A00" stroke-width="3"/>')
    return d


def add_drape(d, x, y, colours):
    """Cloth that is gathered in the corner, with a golden hem."""
    cloth, (light, *_, dark) = d.linear(colours, x2=1, y2=.6), colours.split()
    d.add(f'<path d="M{x} {y}H{x + 222}Q{x + 150} {y + 74} {x + 52} {y + 66}Q{x + 46} {y + 112} {x} {y + 146}z" '
          f'fill="#08021E" opacity=".55" transform="translate(0 8)" filter="{d.blur(5)}"/>',
          f'<path d="M{x} {y}H{x + 222}Q{x + 150} {y + 74} {x + 52} {y + 66}Q{x + 46} {y + 112} {x} {y + 146}z" fill="{cloth}"/>')
    for a, b in ((60, 40), (105, 52), (160, 46)):
        d.add(f'<path d="M{x + a} {y}Q{x + a * .8} {y + b * .8} {x + 34} {y + 54}" fill="none" stroke="{dark}" '
              f'stroke-opacity=".9" stroke-width="7"/><path d="M{x + a + 12} {y}Q{x + a * .8 + 12} {y + b * .8} {x + 40} {y + 56}" '
              f'fill="none" stroke="{light}" stroke-opacity=".6" stroke-width="5"/>')
    hem = f'M{x + 222} {y}Q{x + 150} {y + 74} {x + 52} {y + 66}Q{x + 46} {y + 112} {x - 4} {y + 148}'
    for colour, width in ((INK, 17), (d.linear(GOLD), 10)):
        d.add(f'<path d="{hem}" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    d.add(f'<circle cx="{x + 46}" cy="{y + 62}" r="17" fill="{d.linear(GOLD)}" stroke="{INK}" stroke-width="5"/>',
          f'<circle cx="{x + 46}" cy="{y + 62}" r="7" fill="#FF5A9C" stroke="#7A0A40" stroke-width="3"/>')


def club_card():
    """A pass for some days. On its right, the game writes how many."""
    width, height = 460, 288
    d = part(width, height, (20, 14, 20, 34))
    d.sharpness = 2
    x, y = d.pad[:2]
    shadow(d, x, y, width, height, 34, 9, 9, .7)
    inner = box(x + 13, y + 13, width - 26, height - 26, 23, '{}')
    d.add(box(x - 5, y - 5, width + 10, height + 13, 39, f'fill="{INK}"'),
          box(x, y, width, height + 3, 34, f'fill="{d.linear(METAL)}"'),
          inner.format(f'fill="{d.linear("#7A3AE8 #4A18B0@.5 #200870", x2=1)}" stroke="{INK}" stroke-width="3"'),
          f'<g clip-path="{d.clip(inner.format(""))}">')
    for i in range(-1, 6):
        d.add(f'<path d="M{x + i * 96} {y + height}L{x + i * 96 + 150} {y}h34L{x + i * 96 + 34} {y + height}z" fill="#fff" opacity=".06"/>')
    glow(d, x + 126, y + 160, 150, '#C8A0FF', .7)
    d.add(box(x + 13, y + 13, width - 26, 71, 0, f'fill="{d.linear(GOLD)}"'),
          f'<path d="M{x + 13} {y + 84}h{width - 26}" stroke="{INK}" stroke-width="4"/></g>')
    d.text(x + width / 2, y + 70, 'CLUB PASS', 50, '#fff', '#5A1E00', 9)
    d.put_apart(diamond('sapphire'), x + 36, y + 94, 168, f'filter="{d.rim(INK, "#FFF1B0", 4, 3)}"')
    d.add(box(x + 226, y + 104, 200, 146, 24, f'fill="#0A0328" opacity=".55" stroke="#FFD956" stroke-width="4"'))
    d.add(inner.format(f'fill="none" stroke="{d.linear("#fff/.8 #fff/.05@.4 #fff/0")}" stroke-width="3"'))
    return d


def club_badge():
    """On a product of the store; the game writes the points on its foot."""
    d = part(132, 108)
    d.put_apart(diamond('emerald'), 27, -4, 78, f'filter="{d.rim(INK, "#FFF1B0", 6, 4)}"')
    d.add(box(5, 66, 122, 40, 19, f'fill="{INK}"'),
          box(8, 68, 116, 35, 17, f'fill="{d.linear(METAL)}"'),
          box(12, 72, 108, 27, 13, f'fill="{d.linear("#6A2AD8 #2A0C78")}"'))
    return d
