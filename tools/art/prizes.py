"""What the stars and turns of an album buy: a claw machine, a carousel of prizes, and what they give."""
import math
import random

from cards import SILVER, card_package, wheel_turn, wild_card
from drawing import INK, METAL, Svg, box, glow, rays, shadow, tone_colours
from symbols import CELL, symbol
from ui import part

CARDS = {
    'package': lambda: card_package('normal'),
    'golden_package': lambda: card_package('golden', 'ruby'),
    'wild': lambda: wild_card('normal', 'sapphire'),
    'golden_wild': lambda: wild_card('golden', 'ruby', icon='noto:crown'),
    'turn': lambda: wheel_turn(size=CELL),
    'super_wild': lambda: wild_card('golden', 'amethyst', 'SUPER', 'noto:glowing-star'),
}


def prize(what, motion=''):
    """A package, a wild card or any icon on a place of one size. "Blur" is how it looks while it rushes past."""
    d = Svg(CELL, CELL)
    if motion:
        d.sharpness = 1
        d.add(f'<g filter="{d.blur("13 2")}">')
    glow(d, 128, 128, 126, '#FFE9A0', .55)
    if what in CARDS:
        d.add(f'<ellipse cx="128" cy="244" rx="74" ry="9" fill="#0A0220" opacity=".5" filter="{d.blur(5)}"/>')
        picture = CARDS[what]()
        width = min(236, 236 * picture.width / picture.height)
        d.put_apart(picture, 128 - width / 2, 8, width, 'transform="rotate(-6 128 128)"')
    else:
        d.put_apart(symbol(what), 6, 6, 244)
    if motion:
        d.add('</g>')
    return d


def capsule(what, tone='ruby', size=150):
    """A ball of clear plastic with a prize inside, as claw machines have them."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(size, size)
    c, r = size / 2, size * .46
    d.add(f'<circle cx="{c}" cy="{c}" r="{r}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{r - 4}" fill="{d.radial(f"#FFFFFF {light}@.5 {main}", .4, .3, .8)}"/>')
    if what:
        picture = CARDS[what]()
        width = size * .46
        d.put_apart(picture, c - width / 2, size * .1, width, f'transform="rotate(-8 {c} {c})"')
    d.add(f'<g clip-path="{d.clip(f"""<circle cx="{c}" cy="{c}" r="{r - 4}"/>""")}">',
          f'<path d="M0 {size * .62}Q{c} {size * .74} {size} {size * .62}V{size}H0z" '
          f'fill="{d.linear(f"{light} {main}@.35 {deep}")}" '
          f'stroke="{ink}" stroke-width="{size * .03}"/>',
          f'<path d="M0 {size * .645}Q{c} {size * .765} {size} {size * .645}" fill="none" stroke="#fff" '
          f'stroke-opacity=".7" stroke-width="{size * .025}"/></g>',
          f'<path d="M{size * .16} {size * .48}Q{size * .18} {size * .2} {size * .44} {size * .13}" fill="none" '
          'stroke="#fff" '
          f'stroke-opacity=".9" stroke-width="{size * .055}" stroke-linecap="round"/>')
    return d


def capsule_heap(width=500):
    """What lies at the bottom of the claw machine."""
    d = Svg(width, 150)
    draw = random.Random(3)
    balls = [(tone, capsule('', tone)) for tone in ('ruby', 'sapphire', 'emerald', 'amber', 'rose', 'amethyst')]
    last = None
    for y, size, count in ((18, 88, 7), (48, 96, 6), (78, 104, 6)):
        for i in range(count):
            tone, ball = draw.choice([ball for ball in balls if ball[0] != last])
            last = tone
            x = (i + .5 + draw.uniform(-.12, .12)) * width / count
            turn = draw.choice((-40, 30, 130, 170, 200, 230))
            d.put(ball, x - size / 2, y + draw.uniform(-6, 6), size, f'transform="rotate({turn:.0f} {x:.0f} '
                                                                     f'{y + size / 2:.0f})"')
    return d


def claw_machine(tone='rose'):
    """The cabinet. Its window is open: what is seen through it lies below."""
    light, main, deep, _ = tone_colours(tone)
    width, height = 620, 760
    d = part(width, height, (30, 16, 30, 46))
    d.sharpness = 2
    x, y = d.pad[:2]
    metal = d.linear(METAL)
    window = f'M{x + 60} {y + 164}q0 -24 24 -24H{x + 536}q24 0 24 24V{y + 560}H{x + 60}z'
    outline = f'M{x + 20} {y + 60}q0 -50 50 -50H{x + 550}q50 0 50 50V{y + 590}H{x + 610}V{y + 730}q0 20 -20 20H{x + 30}q-20 0 -20 -20V{y + 590}H{x + 20}z'
    d.add(f'<path fill-rule="evenodd" d="{outline}{window}" fill="#06011A" opacity=".7" transform="translate(0 14)" '
          f'filter="{d.blur(11)}"/>',
          f'<path fill-rule="evenodd" d="{outline}{window}" fill="{d.linear(f"{light} {main}@.24 {deep}")}" '
          f'stroke="{INK}" stroke-width="14" stroke-linejoin="round"/>',
          f'<path d="{outline}" fill="none" stroke="{metal}" stroke-width="7" stroke-linejoin="round"/>',
          f'<path d="{window}" fill="none" stroke="{INK}" stroke-width="20" stroke-linejoin="round"/>',
          f'<path d="{window}" fill="none" stroke="{metal}" stroke-width="11" stroke-linejoin="round"/>')
    # Glass, with the light of the fair on it.
    d.add(f'<g clip-path="{d.clip(f"""<path d="{window}"/>""")}" fill="#fff">',
          f'<path d="M{x + 90} {y + 140}h70L{x + 60} {y + 420}v-190z" opacity=".28"/><path d="M{x + 185} '
          f'{y + 140}h26L{x + 60} {y + 560}v-70z" opacity=".18"/>',
          f'<path d="M{x + 560} {y + 300}v120L{x + 470} {y + 560}h-60z" opacity=".12"/></g>')
    # The sign, between lamps.
    d.add(box(x + 66, y + 28, 488, 92, 26, f'fill="{d.linear("#2A0A5A #5A1E9A")}" stroke="{metal}" stroke-width="7"'))
    for i in range(15):
        for ly in (y + 40, y + 108):
            lx = x + 86 + i * 32
            lit = (i + (ly > y + 60)) % 2
            if lit:
                glow(d, lx, ly, 16, '#FFE27A', 1)
            d.add(f'<circle cx="{lx}" cy="{ly}" r="5" fill="{"#FFFDE0" if lit else "#FF8A3A"}"/>')
    d.text(x + 310, y + 92, 'LUCKY CLAW', 48, 'gold')
    # The desk: lever, button, and the chute where prizes come out.
    d.add(f'<path d="M{x + 10} {y + 586}H{x + 610}" stroke="{INK}" stroke-width="22"/><path d="M{x + 10} '
          f'{y + 586}H{x + 610}" stroke="#FFC84A" stroke-width="13"/>',
          f'<path d="M{x + 10} {y + 583}H{x + 610}" stroke="#FFF6C0" stroke-width="4"/>',
          box(x + 330, y + 616, 236, 112, 20, f'fill="{INK}" stroke="{metal}" stroke-width="7"'),
          f'<path d="M{x + 344} {y + 632}h208l-18 40h-172z" fill="#fff" opacity=".14"/>',
          f'<ellipse cx="{x + 130}" cy="{y + 704}" rx="58" ry="17" fill="{INK}"/><ellipse cx="{x + 130}" '
          f'cy="{y + 698}" rx="50" ry="13" fill="{metal}"/>',
          f'<path d="M{x + 130} {y + 698}L{x + 116} {y + 640}" stroke="{INK}" stroke-width="19" '
          'stroke-linecap="round"/>',
          f'<path d="M{x + 130} {y + 698}L{x + 116} {y + 640}" stroke="#D8DCF4" stroke-width="10" '
          'stroke-linecap="round"/>',
          f'<circle cx="{x + 114}" cy="{y + 632}" r="27" fill="{INK}"/>',
          f'<circle cx="{x + 114}" cy="{y + 632}" r="22" fill="{d.radial("#FFD0C0 #F2283C@.5 #7A0426", .38, .3, .7)}"/>',
          f'<ellipse cx="{x + 246}" cy="{y + 688}" rx="46" ry="24" fill="{INK}"/><ellipse cx="{x + 246}" '
          f'cy="{y + 680}" rx="38" ry="18" fill="{d.linear("#E4FF7A #62D81E@.5 #0C8E30")}"/>',
          f'<path d="M{x + 34} {y + 44}Q{x + 36} {y + 26} {x + 62} {y + 22}M{x + 34} {y + 150}V{y + 420}" '
          'stroke="#fff" stroke-opacity=".6" stroke-width="8" stroke-linecap="round" fill="none"/>')
    return d


def claw_inside(width=500, height=430):
    """The back wall behind the glass."""
    d = Svg(width, height)
    d.sharpness, d.colours = 1, 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear("#3A1C9A #7A3AE0@.6 #FF7AC8")}"/>')
    rays(d, width / 2, height * .7, 520, 18, '#FFFFFF', .3, .1)
    glow(d, width / 2, height * .8, 300, '#FFE9A0', .7, 160)
    d.add(f'<rect width="{width}" height="34" fill="{INK}"/><rect y="6" width="{width}" height="20" '
          f'fill="{d.linear(SILVER)}"/>',
          f'<rect width="{width}" height="{height}" fill="{d.linear("#0A0226/.6 #0A0226/0@.12 #0A0226/0@.88 #0A0226/.6", x2=1, y2=0)}"/>')
    return d


def claw_cable():
    d = part(16, 120, 0, (0, 8))
    d.add(f'<rect width="16" height="120" fill="{INK}"/>',
          f'<rect x="4" width="8" height="120" fill="{d.linear("#8A8FB8 #FFFFFF@.35 #5C6090", x2=1, y2=0)}"/>')
    return d


def claw_hub(tone='amber'):
    """Holds the cable above and the fingers below."""
    light, main, deep, _ = tone_colours(tone)
    d = Svg(110, 90)
    d.add(f'<path d="M40 4H70V24Q104 30 104 62V78Q104 86 96 86H14Q6 86 6 78V62Q6 30 40 24z" fill="{INK}"/>',
          f'<path d="M45 9H65V29Q98 34 98 62V78H12V62Q12 34 45 29z" fill="{d.linear(f"{light} {main}@.45 {deep}")}"/>',
          f'<rect x="10" y="66" width="90" height="15" rx="7" fill="{d.linear(SILVER)}" stroke="{INK}" '
          'stroke-width="3"/>',
          '<path d="M24 54Q28 42 44 38" stroke="#fff" stroke-opacity=".8" stroke-width="6" stroke-linecap="round" '
          'fill="none"/>')
    return d


def claw_finger(side):
    """Hangs from its joint (35, 12), and closes towards the middle."""
    d = Svg(70, 130)
    path = 'M35 12Q4 34 8 66Q12 98 46 120'
    flip = ' transform="translate(70 0) scale(-1 1)"' if side == 'right' else ''
    d.add(f'<g{flip} fill="none" stroke-linecap="round" stroke-linejoin="round">', f'<path d="{path}" stroke="{INK}" '
          'stroke-width="19"/>',
          f'<path d="{path}" stroke="{d.linear(SILVER)}" stroke-width="11"/><path d="M28 24Q12 40 13 64" stroke="#fff" '
          'stroke-width="3"/></g>',
          f'<circle cx="35" cy="12" r="11" fill="{INK}"/><circle cx="35" cy="12" r="7" fill="{d.linear(METAL)}"/>')
    return d


def carousel_roof(width=1100, height=300):
    """The canopy under which prizes go round."""
    d = Svg(width, height)
    d.sharpness = 2
    cx, edge, metal = width / 2, height - 92, d.linear(METAL)
    glow(d, cx, edge, width * .5, '#FFB43A', .45, 110)
    panels, lean = 14, .35
    reach = lean * (width / 2 - 40)
    d.add(f'<path d="M40 {edge}Q{cx - reach} {edge - 40} {cx} 40Q{cx + reach} {edge - 40} {width - 40} {edge}z" '
          f'fill="{INK}" stroke="{INK}" stroke-width="14" stroke-linejoin="round"/>')

    def at(i):
        return cx - (width / 2 - 40) * math.cos(math.pi * i / panels)

    for i in range(panels):
        a, b = at(i), at(i + 1)
        light, main, deep, _ = tone_colours('ruby' if i % 2 else 'ice')
        d.add(f'<path d="M{cx} 40Q{cx + (a - cx) * lean:.0f} {edge - 40} {a:.0f} '
              f'{edge}H{b:.0f}Q{cx + (b - cx) * lean:.0f} {edge - 40} {cx} 40z" '
              f'fill="{d.linear(f"{light} {main}@.5 {deep}")}"/>')
    for i in range(panels):  # the valance, with a lamp under each arch
        a, b = at(i), at(i + 1)
        light, main, deep, _ = tone_colours('rose' if i % 2 else 'gold')
        d.add(f'<path d="M{a:.0f} {edge - 6}H{b:.0f}V{edge + 34}Q{(a + b) / 2:.0f} {edge + 72} {a:.0f} {edge + 34}z" '
              f'fill="{d.linear(f"{light} {main}@.5 {deep}")}" stroke="{INK}" stroke-width="5" '
              'stroke-linejoin="round"/>')
    d.add(f'<path d="M36 {edge - 4}H{width - 36}" stroke="{INK}" stroke-width="26" stroke-linecap="round"/>',
          f'<path d="M36 {edge - 4}H{width - 36}" stroke="#FFC84A" stroke-width="15" stroke-linecap="round"/>',
          f'<path d="M36 {edge - 8}H{width - 36}" stroke="#FFF6C0" stroke-width="4" stroke-linecap="round"/>')
    for i in range(panels + 1):
        x = at(i)
        glow(d, f'{x:.0f}', edge - 4, 30, '#FFF0A0', 1)
        d.add(f'<circle cx="{x:.0f}" cy="{edge - 4}" r="9" fill="#FFFDE8" stroke="#C8680A" stroke-width="2"/>')
    d.add(f'<path d="M{cx} 44V14" stroke="{INK}" stroke-width="12"/><circle cx="{cx}" cy="24" r="20" '
          f'fill="{INK}"/><circle cx="{cx}" cy="24" r="15" fill="{metal}"/>')
    return d


def carousel_base(width=1100, height=220):
    """The platform, seen from a little above."""
    d = Svg(width, height)
    d.sharpness = 2
    cx, y, rx, ry, metal = width / 2, 88, width / 2 - 34, 72, d.linear(METAL)
    d.add(f'<ellipse cx="{cx}" cy="{y + 74}" rx="{rx + 14}" ry="{ry - 14}" fill="#06011A" opacity=".6" '
          f'filter="{d.blur(9)}"/>')
    for dy, grow, colours in ((52, 8, f'{INK} {INK}'), (44, 0, '#FF8AC0 #D0206A@.4 #5A0440'),
                              (18, 0, '#FFF0A0 #F0A020@.5 #A85404')):
        d.add(f'<path d="M{cx - rx - grow} {y}v{dy}a{rx + grow} {ry} 0 0 0 {2 * (rx + grow)} 0v{-dy}z" '
              f'fill="{d.linear(colours)}"/>')
    d.add(f'<ellipse cx="{cx}" cy="{y}" rx="{rx}" ry="{ry}" fill="{d.radial("#FFF6D0 #FF9AD8@.4 #7A2AC8")}" '
          f'stroke="{metal}" stroke-width="7"/>')
    for i in range(21):
        angle = math.pi * (i + .5) / 21
        x, lamp = cx - rx * math.cos(angle), y + 34 + ry * math.sin(angle)
        glow(d, f'{x:.0f}', f'{lamp:.0f}', 20, '#FFF0A0', 1)
        d.add(f'<circle cx="{x:.0f}" cy="{lamp:.0f}" r="6" fill="#FFFDE8"/>')
    return d


def prize_panel(tone='amethyst'):
    """The ground of one prize on the carousel: a picture, and below it a field for what it is worth."""
    light, main, deep, ink = tone_colours(tone)
    width, height = 200, 250
    d = part(width, height, (14, 10, 14, 26))
    x, y = d.pad[:2]
    shadow(d, x, y, width, height, 32, 7, 10, .6)
    d.add(box(x - 4, y - 4, width + 8, height + 8, 36, f'fill="{INK}"'),
          box(x, y, width, height, 32, f'fill="{d.linear(METAL)}"'),
          f'<g clip-path="{d.clip(box(x + 9, y + 9, width - 18, height - 18, 24, ""))}">',
          f'<rect x="{x}" y="{y}" width="{width}" height="{height}" '
          f'fill="{d.radial(f"{light} {main}@.45 {deep}", .5, .4, .7)}"/>')
    rays(d, x + 100, y + 94, 190, 14, '#FFFFFF', .45)
    d.add(f'<path d="M{x} {y + 182}Q{x + 100} {y + 170} {x + 200} {y + 182}V{y + 250}H{x}z" fill="{ink}" '
          'opacity=".82"/></g>',
          box(x + 11, y + 11, width - 22, height - 22, 22, 'fill="none" stroke="#fff" stroke-opacity=".5" '
                                                           'stroke-width="3"'))
    return d
