"""Cards to collect, in layers of one size: a picture, its frame, the ribbon for its name, its stars. And what they
come in."""
import math

from drawing import INK, METAL, TONES, Svg, box, choose, confetti, glow, rays, sparkle, star, tone_colours
from icons import load_icon
from symbols import symbol
from ui import part

WIDTH, HEIGHT, RADIUS = 300, 400, 30
SILVER = '#FFFFFF #C8CCF0@.22 #7C84BC@.48 #E8ECFF@.56 #6A70A8@.86 #B8C0EC'
METALS = {'normal': SILVER, 'golden': METAL}
FOOT = 338  # below it is the place of the stars


def card_frame(metal, tone='amethyst'):
    """Lies over a card's picture."""
    d = part(WIDTH, HEIGHT, (14, 10, 14, 26))
    x, y = d.pad[:2]
    band = d.linear(choose(metal, METALS, 'metal'))
    _, main, deep, ink = tone_colours(tone)
    inside = box(x + 12, y + 12, WIDTH - 24, HEIGHT - 24, RADIUS - 9, '{}')
    # Its shadow falls beside the picture, not on it.
    d.add(f'<path fill-rule="evenodd" d="{_round(x - 2, y + 8, WIDTH + 4, HEIGHT + 2, RADIUS)}{_round(x + 8, y + 8, WIDTH - 16, HEIGHT - 16, 22)}" '
          f'fill="#06011A" opacity=".6" filter="{d.blur(5)}"/>',
          f'<g clip-path="{d.clip(inside.format(""))}">',
          f'<path d="M{x} {y + FOOT}Q{x + WIDTH / 2} {y + FOOT - 22} {x + WIDTH} {y + FOOT}V{y + HEIGHT}H{x}z" '
          f'fill="{d.linear(f"{main} {deep}@.3 {ink}")}" stroke="{band}" stroke-width="5"/></g>')
    for inset, width, colour in ((-1, 4, INK), (6.5, 12, band), (13.5, 3, INK)):
        d.add(box(x + inset, y + inset, WIDTH - 2 * inset, HEIGHT - 2 * inset, max(14, RADIUS - inset),
                  f'fill="none" stroke="{colour}" stroke-width="{width}"'))
    d.add(box(x + 2.5, y + 2.5, WIDTH - 5, HEIGHT - 5, RADIUS - 2, 'fill="none" stroke="#fff" stroke-opacity=".7" '
                                                                   'stroke-width="1.500"'))
    if metal == 'golden':
        for cx, cy in ((x + 17, y + 17), (x + WIDTH - 17, y + 17), (x + 17, y + HEIGHT - 17),
                       (x + WIDTH - 17, y + HEIGHT - 17)):
            d.add(f'<polygon points="{star(cx, cy, 19, 9, 4)}" fill="{band}" stroke="{INK}" stroke-width="3" '
                  'stroke-linejoin="round"/>',
                  f'<circle cx="{cx}" cy="{cy}" r="6.500" fill="{d.radial("#FFE0F0 #FF3C7C@.5 #9E0A34", .4, .3, .7)}" '
                  f'stroke="{INK}" stroke-width="1.500"/>')
    return d


def _round(x, y, width, height, r):
    """A rounded box as a path, for those with a hole."""
    return (f'M{x + r} {y}h{width - 2 * r}a{r} {r} 0 0 1 {r} {r}v{height - 2 * r}a{r} {r} 0 0 1 {-r} {r}'
            f'h{2 * r - width}a{r} {r} 0 0 1 {-r} {-r}v{2 * r - height}a{r} {r} 0 0 1 {r} {-r}z')


def _begin(colours, radius=RADIUS):
    """A card's ground, cut by its outline until the group ends."""
    d = Svg(WIDTH, HEIGHT)
    d.sharpness = 2
    d.add(f'<g clip-path="{d.clip(box(2, 2, WIDTH - 4, HEIGHT - 4, radius, ""))}">',
          f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{colours if colours.startswith("url") else d.linear(colours)}"/>')
    return d


def card_back(metal, tone='amethyst', icon='own:wheel'):
    """A card face down, with its border."""
    light, main, deep, ink = tone_colours(tone)
    d = _begin('#000000 #000000')
    cx, cy = WIDTH / 2, HEIGHT / 2
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial(f"{light} {main}@.42 {deep}", .5, .5, .72)}"/>')
    rays(d, cx, cy, 300, 20, '#FFFFFF', .35)
    lines = ''.join(f'M{i * 34 - 400} 0l400 400M{i * 34} 0l-400 400' for i in range(24))
    d.add(f'<path d="{lines}" stroke="{ink}" stroke-opacity=".2" stroke-width="3"/>')
    band = d.linear(METALS[metal])
    for r, colour in ((101, INK), (96, band), (83, INK), (80, d.radial(f'#FFFFFF {light}@.5 {main}'))):
        d.add(f'<circle cx="{cx}" cy="{cy}" r="{r}" fill="{colour}"/>')
    d.put_apart(symbol(icon), cx - 70, cy - 70, 140)
    for sx in (46, WIDTH - 46):
        for sy in (48, HEIGHT - 48):
            d.add(f'<polygon points="{star(sx, sy, 18, 8, 5)}" fill="{band}" stroke="{ink}" stroke-width="4" '
                  'stroke-linejoin="round"/>')
    d.add('</g>')
    _add_border(d, band)
    return d


def _add_border(d, band):
    for inset, width, colour in ((2, 4, INK), (9.5, 12, band), (16.5, 3, INK)):
        d.add(box(inset, inset, WIDTH - 2 * inset, HEIGHT - 2 * inset, RADIUS - inset * .6,
                  f'fill="none" stroke="{colour}" stroke-width="{width}"'))
    d.add(box(5.5, 5.5, WIDTH - 11, HEIGHT - 11, RADIUS - 4, 'fill="none" stroke="#fff" stroke-opacity=".7" '
                                                             'stroke-width="1.500"'))


def missing_card(tone, icon='?'):
    """In place of the picture of a card that the player has not got: a shape in the dark. Without one it is the
    ground of a text."""
    _, main, deep, ink = tone_colours(tone)
    d = _begin(f'{deep} {ink}')
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial(f"{main}/.55 {deep}/0", .5, .4, .6)}"/>')
    rays(d, 150, 160, 320, 16, '#FFFFFF', .1, .1)
    if icon == '?':
        d.text(150, 232, '?', 210, d.linear(f'{main} {deep}'), ink, 16)
    elif icon:
        d.put_apart(load_icon(icon), 58, 62, 184, f'filter="{d.haze(ink, .86)}"')
    d.add(box(30, 30, WIDTH - 60, HEIGHT - 60, 18, f'fill="none" stroke="{main}" stroke-opacity=".6" stroke-width="4" '
                                                   'stroke-dasharray="14 12"'))
    d.add('</g>')
    return d


def name_ribbon(tone):
    """A banner for the name of a card."""
    light, main, deep, ink = tone_colours(tone)
    d = part(WIDTH, 64, (6, 4, 6, 14))
    x, y = d.pad[:2]
    band = f'M{x + 16} {y + 8}Q{x + 150} {y - 4} {x + 284} {y + 8}V{y + 56}Q{x + 150} {y + 44} {x + 16} {y + 56}z'
    d.add(f'<path d="M{x} {y + 17}h34v46h-34l11-23zM{x + 300} {y + 17}h-34v46h34l-11-23z" '
          f'fill="{d.linear(f"{deep} {ink}")}" '
          f'stroke="{INK}" stroke-width="4" stroke-linejoin="round"/>',
          f'<path d="{band}" fill="#06011A" opacity=".6" transform="translate(0 7)" filter="{d.blur(3)}"/>',
          f'<path d="{band}" fill="{d.linear(f"{light} {main}@.32 {deep}")}" stroke="{INK}" stroke-width="7" '
          'stroke-linejoin="round"/>',
          f'<path d="{band}" fill="none" stroke="{d.linear(METAL)}" stroke-width="3" stroke-linejoin="round"/>',
          f'<path d="M{x + 22} {y + 13}Q{x + 150} {y + 2} {x + 278} {y + 13}" fill="none" stroke="#fff" '
          'stroke-opacity=".65" stroke-width="2.500"/>')
    return d


def stars(count, state='on'):
    """The rarity of a card; "off" on one that is missing."""
    d = Svg(170, 36)
    fill, ink = (d.linear('#FFFBD0 #FFD23A@.45 #F08A08'), '#5A1E00') if state == 'on' else (d.linear('#8A80C0 #564A90'),
                                                                                            '#1A0C48')
    for i in range(count):
        x, size = 85 + (i - (count - 1) / 2) * 31, 17
        points = star(x, 19, size, size * .48, 5)
        d.add(f'<polygon points="{points}" fill="{ink}" stroke="{ink}" stroke-width="6" stroke-linejoin="round"/>',
              f'<polygon points="{points}" fill="{fill}" stroke="{fill}" stroke-width="2" stroke-linejoin="round"/>')
    return d


def prize_star(tone='gold', size=128):
    """A fat star as a coin of its own; "white" is to be tinted."""
    d = Svg(size, size)
    c = size / 2
    light, main, deep, ink = ('#FFFFFF', '#FFFFFF', '#D8D8D8', '#5A5A5A') if tone == 'white' else tone_colours(tone)
    points = star(c, c + size * .03, size * .4, size * .215, 5)
    if tone != 'white':
        glow(d, c, c, c, main, .5)
    d.add(f'<polygon points="{points}" fill="{ink}" stroke="{ink}" stroke-width="{size * .16}" '
          'stroke-linejoin="round"/>',
          f'<polygon points="{points}" fill="{d.linear(f"{light} {main}@.5 {deep}")}" '
          f'stroke="{d.linear(f"{light} {main}@.5 {deep}")}" '
          f'stroke-width="{size * .08}" stroke-linejoin="round"/>',
          f'<path d="M{c} {c - size * .3}L{c - size * .09} {c - size * .08}L{c - size * .32} {c - size * .06}" '
          'fill="none" stroke="#fff" '
          f'stroke-opacity=".85" stroke-width="{size * .05}" stroke-linecap="round" stroke-linejoin="round"/>')
    return d


def wheel_turn(tone='rose', size=128):
    """A turn of the wheel; "white" is to be tinted."""
    d = Svg(size, size)
    c, white = size / 2, tone == 'white'
    _, main, _, ink = ('', '#FFFFFF', '#D0D0D0', '#5A5A5A') if white else tone_colours(tone)
    rim = '#FFFFFF' if white else d.linear(METAL)
    d.add(f'<circle cx="{c}" cy="{c}" r="{size * .47}" fill="{ink}"/><circle cx="{c}" cy="{c}" r="{size * .435}" '
          f'fill="{rim}"/>')
    for i in range(8):
        a, b = math.pi * i / 4, math.pi * (i + 1) / 4
        r = size * .34
        colour = (main, '#EFEFEF' if white else '#FFF0C0')[i % 2]
        d.add(f'<path d="M{c} {c}L{c + r * math.sin(a):.1f} {c - r * math.cos(a):.1f}A{r:.1f} {r:.1f} 0 0 1 '
              f'{c + r * math.sin(b):.1f} {c - r * math.cos(b):.1f}z" fill="{colour}" stroke="{ink}" '
              f'stroke-width="{size * .02}"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="{size * .12}" fill="{rim}" stroke="{ink}" stroke-width="{size * .035}"/>',
          f'<path d="M{c - size * .11} {size * .02}h{size * .22}L{c} {size * .25}z" '
          f'fill="{"#FFF" if white else "#FFF6B8"}" stroke="{ink}" '
          f'stroke-width="{size * .04}" stroke-linejoin="round"/>',
          f'<path d="M{size * .2} {size * .36}A{size * .36} {size * .36} 0 0 1 {size * .5} {size * .14}" fill="none" '
          'stroke="#fff" stroke-opacity=".8" '
          f'stroke-width="{size * .045}" stroke-linecap="round"/>')
    return d


def small_card(metal, state='on', width=72):
    """A card as an icon, and as one step of a row of them."""
    height = width * 4 / 3
    d = Svg(width, round(height))
    if state == 'off':
        d.add(box(3, 3, width - 6, height - 6, width * .14, 'fill="#12043A" fill-opacity=".7" stroke="#6A50B8" '
                                                            'stroke-width="3" stroke-dasharray="7 5"'))
        return d
    band = d.linear(METALS[metal])
    light, main, deep, _ = TONES['rose' if metal == 'golden' else 'sapphire']
    d.add(box(1, 1, width - 2, height - 2, width * .16, f'fill="{INK}"'), box(3.5, 3.5, width - 7, height - 7,
                                                                              width * .13, f'fill="{band}"'),
          box(width * .13, width * .13, width * .74, height - width * .26, width * .06,
              f'fill="{d.radial(f"{light} {main}@.5 {deep}", .5, .4, .7)}" stroke="{INK}" stroke-width="2"'),
          f'<polygon points="{star(width / 2, height * .51, width * .26, width * .125, 5)}" '
          f'fill="{d.linear("#FFFBD0 #FFD23A@.5 #F08A08")}" '
          f'stroke="{INK}" stroke-width="{width * .045}" stroke-linejoin="round"/>')
    return d


def card_icon(metal):
    """Two cards, one behind the other, for a counter."""
    d = Svg(128, 128)
    card = small_card(metal, width=78)
    d.put(card, 34, 8, 74, 'transform="rotate(14 71 60)"')
    d.put(card, 16, 16, 76, 'transform="rotate(-8 54 66)"')
    return d


def card_light(colours='#FF9A1A #FFD23A #FFF6C0'):
    """Around a golden card, below it; in other colours around one that is chosen."""
    d = part(WIDTH, HEIGHT, 60)
    for colour, (grow, width, soft) in zip(colours.split(), ((4, 44, 18), (2, 20, 7), (0, 8, 1.5))):
        d.add(box(60 - grow, 60 - grow, WIDTH + 2 * grow, HEIGHT + 2 * grow, RADIUS + grow,
                  f'fill="none" stroke="{colour}" stroke-width="{width}" filter="{d.blur(soft)}"'))
    return d


def stamp(text, tone='emerald', size=200):
    """Round, pressed on a page at an angle."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(size, size)
    c = size / 2
    d.add(f'<g transform="rotate(-12 {c} {c})">',
          f'<polygon points="{star(c, c, size * .48, size * .42, 22)}" fill="{d.linear(f"{light} {main}@.4 {deep}")}" '
          f'stroke="{ink}" '
          'stroke-width="5" stroke-linejoin="round"/>',
          f'<circle cx="{c}" cy="{c}" r="{size * .35}" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="4"/>')
    for i, x in enumerate((-.17, 0, .17)):
        for y, up in ((-.24, .05), (.24, -.05)):
            d.add(f'<polygon points="{star(c + x * size, c + (y - (up if i == 1 else 0)) * size, size * .055, size * .026, 5)}" fill="#fff"/>')
    d.add(f'<path d="M{size * .02} {c - 27}H{size * .98}L{size * .92} {c}L{size * .98} '
          f'{c + 27}H{size * .02}L{size * .08} {c}z" fill="{d.linear(METAL)}" '
          f'stroke="{ink}" stroke-width="5" stroke-linejoin="round"/>')
    d.text(c, c + 12, text, min(36, 235 / len(text)), '#FFFFFF', ink, 7)
    d.add('</g>')
    return d


def card_tag(text, tone='ruby'):
    """Over the upper left corner of a card."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(110, 60)
    d.add('<g transform="rotate(-9 55 30)">', box(8, 11, 94, 42, 13, f'fill="{ink}"'),
          box(10, 9, 90, 38, 11, f'fill="{d.linear(f"{light} {main}@.4 {deep}")}" stroke="#fff" stroke-width="4"'))
    d.text(55, 38, text, 27)
    d.add('</g>')
    return d


# ---- packages

SEAM = 92  # where a package tears


def card_package(metal, tone='sapphire', state='closed', level=0):
    """A foil bag of cards. "open" and "strip" are its two parts once it is torn, each in its place."""
    light, main, deep, _ = tone_colours(tone)
    d = Svg(WIDTH, HEIGHT)
    d.sharpness = 2
    cx, golden = WIDTH / 2, metal == 'golden'
    teeth = ''.join(f'l8 {-9 if i % 2 else 9}' for i in range(33))
    tear = [(18 + i * 24, SEAM + (0, 13, -4, 9, -9, 7, -2, 12, -7, 6, -3)[i % 11]) for i in range(12)]
    rip = ' '.join(f'L{x} {y}' for x, y in tear)
    back = ' '.join(f'L{x} {y}' for x, y in reversed(tear))
    top = f'M18 30{teeth}L282 {SEAM}{back}z'
    body = f'M18 {tear[0][1]}{rip}L282 {SEAM}L274 200L282 370{"".join(f"l-8 {9 if i % 2 else -9}" for i in range(33))}L26 200z'
    whole = f'M18 30{teeth}L274 200L282 370{"".join(f"l-8 {9 if i % 2 else -9}" for i in range(33))}L26 200z'
    shape = {'closed': whole, 'open': body, 'strip': top}[state]
    if state != 'strip':
        d.add(f'<ellipse cx="{cx}" cy="384" rx="128" ry="12" fill="#06011A" opacity=".55" filter="{d.blur(6)}"/>')
    if state == 'open':  # cards look out of the mouth
        for turn, dx in ((-6, -18), (5, 16), (0, 0)):
            d.add(f'<g transform="rotate({turn} 150 300) translate({dx} 0)">',
                  box(62, 36, 176, 150, 18, f'fill="{INK}"'),
                  box(66, 40, 168, 150, 15, f'fill="{d.linear(METALS[metal])}"'),
                  box(76, 50, 148, 140, 8, f'fill="{d.linear("#FFF3C0 #FFB84A" if golden else "#E8F4FF #7AB4FF")}"'),
                  f'<polygon points="{star(150, 78, 17, 8, 5)}" fill="{d.linear(METAL)}" stroke="{INK}" '
                  'stroke-width="3"/></g>')
    d.add(f'<path d="{shape}" fill="{INK}" stroke="{INK}" stroke-width="13" stroke-linejoin="round"/>',
          f'<g clip-path="{d.clip(f"""<path d="{shape}"/>""")}">',
          f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial(f"{light} {main}@.45 {deep}", .5, .5, .68)}"/>')
    rays(d, cx, 214, 330, 18, '#FFFFFF', .5, .1)
    foil = d.linear('#fff/.55@.06 #fff/0@.16 #000/.16@.3 #fff/0@.5 #fff/.22@.66 #000/.24@.95', x2=1, y2=0)
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{foil}"/>')
    for y in (22, 338):
        d.add(f'<rect y="{y}" width="{WIDTH}" height="38" fill="{d.linear(METALS[metal])}"/>',
              f'<path d="{"".join(f"M{x} {y}v38" for x in range(14, 300, 9))}" stroke="{INK}" stroke-opacity=".25" '
              'stroke-width="2.500"/>',
              f'<path d="M0 {y + 1}H300M0 {y + 37}H300" stroke="{INK}" stroke-opacity=".6" stroke-width="3"/>')
    if state != 'strip':
        band = d.linear(METALS[metal])
        for r, colour in ((84, INK), (79, band), (66, INK), (63, d.radial(f'#FFFFFF {light}@.4 {main}'))):
            d.add(f'<circle cx="{cx}" cy="214" r="{r}" fill="{colour}"/>')
        d.put_apart(symbol('noto:joker' if not golden else 'noto:crown'), cx - 56, 158, 112)
    d.add('</g>')
    if state == 'open':
        d.add(f'<path d="M18 {tear[0][1]}{rip}" fill="none" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>')
    if state == 'strip':
        d.add(f'<path d="M18 {tear[0][1]}{rip}" fill="none" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>')
    if state == 'closed':
        d.add('<path d="M38 84Q30 200 40 320" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="7" '
              'stroke-linecap="round"/>')
        if golden:
            sparkle(d, 236, 92, 26)
            sparkle(d, 62, 296, 18)
    if level:
        d.put(stars(min(level, 5)), 20, 290, 260)
    return d


def wild_card(metal, tone, label='WILD', icon='noto:joker'):
    """Stands for any card of its kind."""
    light, main, deep, ink = tone_colours(tone)
    d = _begin('#000000 #000000')
    cx, cy = WIDTH / 2, 176
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial(f"#FFFFFF {light}@.16 {main}@.5 {deep}", .5, .42, .75)}"/>')
    rays(d, cx, cy, 380, 18, '#FFFFFF', .7, .1)
    confetti(d, tone, 46, WIDTH, HEIGHT, 6, 12)
    d.put_apart(symbol(icon, 'burst', tone if tone != 'gold' else 'rose'), cx - 118, cy - 122, 236)
    d.add(f'<rect y="292" width="{WIDTH}" height="110" fill="{d.linear(f"{ink}/0 {ink}/.9@.5")}"/></g>')
    _add_border(d, d.linear(METALS[metal]))
    d.text(cx, 352, label, 74, '#FFE9A0', '#FFC23A', 16, 2)
    d.text(cx, 352, label, 74, 'gold', '#4A0620', 11, 4)
    sparkle(d, 246, 62, 20)
    sparkle(d, 52, 262, 15)
    return d
