"""The pictures on cards: a place, and in it things, people and light."""
import math
import random

import evenings  # these four know what things there are
import fairground
import keepsakes
import people
from cards import HEIGHT, WIDTH
from drawing import INK, METAL, Svg, box, choose, glow, rays, tone_colours
from icons import load_icon
from things import draw_thing

# What a thing can be made of in place of its own colours, from its darkest parts to its lightest.
MATERIALS = {
    'gold': '#5A1E00 #C86A08 #FFB41E #FFE27A #FFFDE0', 'silver': '#14162E #3A3F6A #6E76A6 #A8B2E0 #FFFFFF',
    'tin': '#20304A #5A7A9A #9ABAD0 #D0E8F4 #FFFFFF', 'wood': '#3A1606 #6A3010 #A05A24 #C88444 #EDB878',
    'sugar': '#8A1E5A #FFB4D6 #FFF0F8 #FFE4F2 #FFFFFF', 'night': '#05031A #16124A #2E2A86 #6A6AD8 #D0D8FF',
    'grey': '#1E1E34 #5A5E7A #9AA0BC #CCD2E4 #FFFFFF', 'ivory': '#5A3A4A #C8A8A0 #F0DCC8 #FFF6E8 #FFFFFF',
    'copper': '#3A0E04 #9A3E14 #E07A3A #FFB88A #FFF0DC', 'brown': '#2A1208 #6A3A1C #A86A38 #E0AE74 #FFF0D8',
    'blue': '#0A1450 #1E4AC0 #4A9CFF #A8DCFF #FFFFFF', 'orange': '#5A1400 #D04A08 #FF8A1E #FFC45A #FFF4C8',
}


def _made_of(d, material):
    shades = [[int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)] for colour in choose(material, MATERIALS, 'material').split()]
    tables = ''.join(f'<feFunc{channel} type="table" tableValues="{" ".join(f"{shade[i]:.3f}" for shade in shades)}"/>'
                     for i, channel in enumerate('RGB'))
    return d.define('<filter id="ID" x="0" y="0" width="1" height="1" '
                    'color-interpolation-filters="sRGB"><feColorMatrix type="saturate" values="0"/>'
                    f'<feComponentTransfer>{tables}</feComponentTransfer></filter>')


# ---- places: their light comes from where the things stand

def _wall(fill):
    return f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{fill}"/>'


def _beams(d, colours):
    light, main, deep, _ = colours
    d.add(_wall(d.radial(f"#FFFFFF {light}@.2 {main}@.58 {deep}", .5, .4, .78)))
    rays(d, 150, 160, 380, 18, '#FFFFFF', .55, .1)


def _sky(d, colours, horizon=250, stars=0):
    light, main, deep, ink = colours
    d.add(_wall(d.linear(f"{ink} {deep}@.16 {main}@.42 {light}@.64")))
    glow(d, 150, horizon - 20, 210, '#FFF6D0', .8, 120)
    draw = random.Random(main)
    for _ in range(stars):
        d.add(f'<circle cx="{draw.uniform(0, 300):.0f}" cy="{draw.uniform(0, 190):.0f}" '
              f'r="{draw.uniform(.8, 2.4):.1f}" fill="#FFF8E0"/>')


def _hill(d, top, colours, seed=1):
    line = ' '.join(f'{x},{top + 12 * math.sin(x / 62 + seed) + 5 * math.sin(x / 21 + seed):.0f}' for x in range(-10, 321, 10))
    d.add(f'<polygon points="-10,410 {line} 310,410" fill="{d.linear(colours)}"/>')


def _fair(d, colours):
    """Tents on a meadow in the last or first light."""
    _, main, _, _ = colours
    _sky(d, colours, stars=30)
    tent = load_icon('noto:circus-tent')
    for x, size in ((-18, 116), (206, 124)):
        d.put_apart(tent, x, 250 - size * .86, size, f'filter="{d.haze(main, .62)}"')
    _hill(d, 236, '#7AD05A #2A9A4A@.4 #0A4A3A')


def _stall(d, colours):
    """Behind the counter of a stall, under its lamps."""
    light, main, deep, ink = colours
    d.add(_wall(d.radial(f"#FFFDF0 {light}@.3 {main}@.66 {deep}", .5, .42, .75)),
          ''.join(f'<path d="M{x} 0V300" stroke="{deep}" stroke-opacity=".16" stroke-width="16"/>' for x in range(14, 300, 34)))
    for x in range(22, 300, 51):
        glow(d, x, 88, 30, '#FFE9A0', .9)
        d.add(f'<circle cx="{x}" cy="88" r="6" fill="#FFFDE8"/>')
    for i in range(7):
        colour = main if i % 2 else '#FFFFFF'
        x = i * 43
        d.add(f'<path d="M{x} 0h43v54q-21.500 30 -43 0z" fill="{colour}" stroke="{ink}" stroke-width="3"/>',
              f'<path d="M{x} 0h43v54q-21.500 30 -43 0z" fill="{d.linear("#000/0@.5 #000/.22")}"/>')
    d.add(f'<rect y="262" width="{WIDTH}" height="140" fill="{d.linear("#E8A860 #A85E2A@.35 #5A2A10")}"/>',
          f'<rect y="254" width="{WIDTH}" height="17" fill="{d.linear("#FFD8A0 #C47C3C")}" stroke="{INK}" '
          'stroke-width="3"/>')


def _stable(d, colours):
    """Under the carousel's crown: mirrors, lamps and a floor of boards."""
    light, main, deep, _ = colours
    d.add(_wall(d.radial(f"#FFFFFF {light}@.25 {main}@.62 {deep}", .5, .45, .75)))
    for x in (24, 150, 276):
        d.add(f'<ellipse cx="{x}" cy="160" rx="46" ry="78" fill="{d.linear("#FFFFFF/.75 #CFE8FF/.25@.5 #FFFFFF/.5")}" '
              'stroke="#FFC84A" stroke-width="5"/>')
    d.add('<path d="M0 0H300V52Q281 84 262 52Q243 84 225 52Q206 84 187 52Q168 84 150 52Q131 84 112 52Q93 84 75 52Q56 '
          '84 37 52Q18 84 0 52z" '
          f'fill="{d.linear(f"{main} {deep}")}" stroke="{INK}" stroke-width="4"/>', '<rect y="34" width="300" '
          f'height="14" fill="#FFC84A" stroke="{INK}" stroke-width="3"/>')
    for x in range(18, 300, 38):
        glow(d, x, 41, 20, '#FFF0A0', 1)
        d.add(f'<circle cx="{x}" cy="41" r="5" fill="#FFFDE8"/>')
    d.add(f'<path d="M0 278Q150 250 300 278V400H0z" fill="{d.linear("#E8A860 #8A4A22@.5 #4A2410")}" stroke="#FFC84A" '
          'stroke-width="5"/>',
          ''.join(f'<path d="M{150 + i * 26} 262L{150 + i * 60} 400" stroke="#3A1806" stroke-opacity=".5" '
                  'stroke-width="3"/>' for i in range(-6, 7)))


def _ring(d, colours):
    """Under the big top, in the spotlight."""
    light, main, deep, ink = colours
    d.add(_wall(ink))
    path = ''.join(f'M150 -40L{150 + 700 * math.sin(a):.0f} {-40 + 700 * math.cos(a):.0f}L{150 + 700 * math.sin(a + .13):.0f} {-40 + 700 * math.cos(a + .13):.0f}z'
                   for a in (i * .26 - 1.365 for i in range(11)))
    d.add(f'<rect width="{WIDTH}" height="300" fill="{d.linear(f"{main} {deep}")}"/><path d="{path}" '
          f'fill="{d.linear(f"#FFFFFF {light}")}" opacity=".5"/>')
    for x, lean in ((20, 130), (280, -130)):
        d.add(f'<path d="M{x - 10} -10L{x + lean - 78} 290H{x + lean + 78}L{x + 10} -10z" '
              f'fill="{d.linear("#FFFBD8/.85 #FFF0B0/.25")}"/>')
    d.add(f'<ellipse cx="150" cy="318" rx="215" ry="62" fill="{INK}"/><ellipse cx="150" cy="306" rx="212" ry="58" '
          f'fill="{d.linear("#F2283C #9E0A34")}" stroke="#FFC84A" stroke-width="5"/>',
          f'<ellipse cx="150" cy="300" rx="184" ry="46" fill="{d.radial("#FFFBE0 #F8C878@.5 #C8803A")}"/>')


def _parlour(d, colours):
    """Behind velvet, where the future is told."""
    light, main, deep, ink = colours
    d.add(_wall(d.radial(f"{light} {main}@.34 {deep}@.7 {ink}", .5, .42, .72)))
    rays(d, 150, 160, 330, 16, '#FFFFFF', .28, .1)
    draw = random.Random(deep)
    for _ in range(26):
        x, y, r = draw.uniform(30, 270), draw.uniform(12, 250), draw.uniform(1.2, 3.6)
        d.add(f'<path d="M{x:.0f} {y - 2.6 * r:.1f}L{x + r * .6:.1f} {y:.0f}L{x:.0f} '
              f'{y + 2.6 * r:.1f}L{x - r * .6:.1f} {y:.0f}z" fill="#FFF0B0"/>')
    folds = d.linear(f'{ink} {deep}@.2 {main}@.45 {deep}@.7 {ink}', x2=1, y2=0)
    for flip in ('', ' transform="translate(300 0) scale(-1 1)"'):
        d.add(f'<g{flip}><path d="M-6 -6H88Q84 120 30 214L-6 236z" fill="{folds}" stroke="{INK}" stroke-width="4"/>',
              f'<path d="M-4 198Q22 196 40 206L34 224Q14 214 -4 218z" fill="{d.linear(METAL)}" stroke="{INK}" '
              'stroke-width="3"/>',
              f'<path d="M-6 220L28 222Q44 320 38 410H-6z" fill="{folds}" stroke="{INK}" stroke-width="4"/></g>')
    d.add(f'<path d="M-10 292Q150 246 310 292V410H-10z" fill="{d.linear(f"{main} {deep}@.4 {ink}")}" stroke="#FFC84A" '
          'stroke-width="5"/>')


def _sea(d, colours):
    """From the pier, while the sun goes down."""
    light, _, _, _ = colours
    _sky(d, colours, 200, 16)
    d.add(f'<circle cx="150" cy="192" r="46" fill="{d.radial("#FFFFFF #FFF0A0@.6 #FFC85A")}"/>',
          f'<rect y="196" width="300" height="210" fill="{d.linear(f"{light} #4AA4E8@.2 #1A50B8@.6 #0A1E6A")}"/>')
    draw = random.Random(light)
    for _ in range(70):
        near = draw.random() ** 1.4
        x, y, half = 150 + draw.gauss(0, 40 + 90 * near), 199 + near * 150, 5 + near * 20
        d.add(f'<path d="M{x - half:.0f} {y:.0f}q{half:.0f} {2 + near * 3:.0f} {2 * half:.0f} 0q{-half:.0f} -2 '
              f'{-2 * half:.0f} 0z" fill="#FFF6C8" opacity=".8"/>')


def _beach(d, colours):
    _sea(d, colours)
    d.add('<path d="M-10 262Q90 236 170 254T310 244V410H-10z" fill="#FFFFFF" opacity=".8"/>',
          f'<path d="M-10 272Q90 246 170 264T310 254V410H-10z" fill="{d.linear("#FFEFB8 #F0C070@.4 #B87A3A")}"/>')


def _night(d, colours):
    """Dark enough for fireworks."""
    _, main, deep, ink = colours
    d.add(_wall(d.linear(f"#06021E {ink}@.3 {deep}@.72 {main}")))
    draw = random.Random(ink)
    for _ in range(70):
        d.add(f'<circle cx="{draw.uniform(0, 300):.0f}" cy="{draw.uniform(0, 260):.0f}" '
              f'r="{draw.uniform(.7, 2.3):.1f}" fill="#FFF8E0" opacity="{draw.uniform(.4, 1):.2f}"/>')
    for icon, x, size in (('noto:ferris-wheel', 6, 92), ('noto:circus-tent', 216, 84)):
        d.put_apart(load_icon(icon), x, 272 - size * .8, size, f'filter="{d.haze("#12063A", .8)}"')
    _hill(d, 262, '#12063A #06021E', 2)
    for _ in range(34):
        x, y = draw.uniform(0, 300), draw.uniform(274, 300)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{draw.uniform(1.4, 3):.1f}" '
              f'fill="{draw.choice(("#FFD27A", "#FF8AD0", "#8AE0FF"))}"/>')


def _workshop(d, colours):
    """A wall of boards, a window with the morning in it, a bench."""
    light, main, deep, ink = colours
    d.add(_wall(d.radial(f"{light} {main}@.5 {deep}", .5, .35, .8)),
          ''.join(f'<path d="M{x} 0V290" stroke="{ink}" stroke-opacity=".28" stroke-width="4"/>' for x in range(0, 301, 50)),
          box(56, 26, 188, 176, 94, f'fill="{d.linear("#8AD8FF #FFF6D0@.7 #FFD08A")}" stroke="{INK}" stroke-width="14"'),
          box(56, 26, 188, 176, 94, 'fill="none" stroke="#C88A4A" stroke-width="8"'),
          '<path d="M150 30V198M60 120H240" stroke="#C88A4A" stroke-width="7"/>')
    rays(d, 150, 110, 300, 14, '#FFFFFF', .4, .1)
    d.add(f'<rect y="270" width="300" height="134" fill="{d.linear("#C88A4A #7A4418@.4 #3A1C08")}"/><rect y="260" '
          f'width="300" height="16" fill="{d.linear("#FFDCA8 #C88A4A")}" stroke="{INK}" stroke-width="3"/>')


def _meadow(d, colours):
    """Grass with flowers, and what the hour makes of the sky."""
    _, main, deep, _ = colours
    _sky(d, colours)
    _hill(d, 204, f'{main} {deep}', 3)
    _hill(d, 236, '#A8E86A #3AA84A@.4 #0A5A3A')
    draw = random.Random(main + deep)
    for _ in range(16):
        x, y, r = draw.uniform(6, 294), draw.uniform(262, 300), draw.uniform(4, 7)
        colour = draw.choice(('#FFFFFF', '#FFE25A', '#FF8AC0'))
        d.add(*(f'<circle cx="{x + r * math.cos(a):.1f}" cy="{y + r * math.sin(a):.1f}" r="{r * .6:.1f}" '
                f'fill="{colour}"/>' for a in (0, 1.26, 2.51, 3.77, 5.03)),
              f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r * .5:.1f}" fill="#FFA41E"/>')


def _concert(d, colours):
    """A bandstand with notes in the air."""
    _, _, deep, ink = colours
    _beams(d, colours)
    note = load_icon('noto:musical-notes')
    for x, y, size, turn in ((14, 44, 52, -14), (236, 26, 50, 12), (240, 178, 44, -8), (12, 186, 42, 10)):
        d.put_apart(note, x, y, size, f'transform="rotate({turn} {x + size / 2} {y + size / 2})" '
                                      f'filter="{d.haze(ink, 1)}" opacity=".55"')
    d.add(f'<path d="M-10 286Q150 250 310 286V410H-10z" fill="{d.linear(f"{deep} {ink}")}" stroke="#FFC84A" '
          'stroke-width="5"/>')


def _charm(d, colours):
    """Nothing but light, for what brings luck."""
    light, main, deep, ink = colours
    d.add(_wall(d.radial(f"#FFFFFF {light}@.2 {main}@.5 {deep}@.8 {ink}", .5, .42, .78)))
    for r in (176, 138, 100):
        d.add(f'<circle cx="150" cy="168" r="{r}" fill="#fff" opacity=".13"/>')
    draw = random.Random(main)
    for _ in range(26):
        x, y, r = draw.uniform(10, 290), draw.uniform(14, 300), draw.uniform(2, 6)
        d.add(f'<path d="M{x:.0f} {y - 2.4 * r:.1f}L{x + r * .5:.1f} {y - r * .5:.1f}L{x + 2.4 * r:.1f} '
              f'{y:.0f}L{x + r * .5:.1f} {y + r * .5:.1f}L{x:.0f} {y + 2.4 * r:.1f}'
              f'L{x - r * .5:.1f} {y + r * .5:.1f}L{x - 2.4 * r:.1f} {y:.0f}L{x - r * .5:.1f} {y - r * .5:.1f}z" '
              'fill="#fff" opacity=".85"/>')


PLACES = {place.__name__[1:]: place for place in (
    _beach, _beams, _charm, _concert, _fair, _meadow, _night, _parlour, _ring, _sea, _stable, _stall, _workshop)}


LARGE = 2.4  # as players download it to look at it closely


def card_picture(place, tone, things, is_large=False):
    """What a card shows. Its frame hides 14 at each edge, its name what is below 290.

    things    from behind to front as [thing, x, y of the middle, width, turn, material]; the last two can be left out.
              Icons are named as everywhere, other things are the functions marked @thing, with their words"""
    d = Svg(WIDTH, HEIGHT)
    d.sharpness = LARGE if is_large else 2
    d.add(f'<g clip-path="{d.clip(box(4, 4, WIDTH - 8, HEIGHT - 8, 26, ""))}">')  # else corners look out of the frame
    choose(place, PLACES, 'place')(d, tone_colours(tone))
    _add_things(d, things, tone)
    d.add('</g>')
    if is_large:
        d.sharpness = 1  # what is that large has no need to be drawn larger and shrunk
    return d


def _add_things(d, things, tone):
    _, _, _, ink = tone_colours(tone)
    rim = d.rim(ink, '#FFF1B0', 3, 2.5)
    for name, x, y, width, *rest in things:
        turn, material = (*rest, 0, '')[:2] if len(rest) != 1 else (rest[0], '')
        picture, is_light = draw_thing(name)
        height = width * picture.height / picture.width
        d.add(f'<g transform="rotate({turn} {x} {y})"' + ('>' if is_light else f' filter="{rim}">'))
        d.put_apart(picture, x - width / 2, y - height / 2, width,
                    f'filter="{_made_of(d, material)}"' if material else '')
        d.add('</g>')


def medal(place, tone, things, size=320):
    """A group of cards: a view of its place in a golden ring."""
    d = Svg(size, size)
    c = size / 2
    d.add(f'<circle cx="{c}" cy="{c + 8}" r="{c - 12}" fill="#06011A" opacity=".6" filter="{d.blur(5)}"/>',
          f'<circle cx="{c}" cy="{c}" r="{c - 10}" fill="{INK}"/>',
          f'<g clip-path="{d.clip(f"""<circle cx="{c}" cy="{c}" r="{c - 26}"/>""")}">',
          f'<g transform="translate({(size - WIDTH * 1.04) / 2} 4) scale(1.040)">')
    choose(place, PLACES, 'place')(d, tone_colours(tone))
    d.add('</g></g>')
    for width, colour in ((22, INK), (15, d.linear(METAL))):
        d.add(f'<circle cx="{c}" cy="{c}" r="{c - 24}" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    for i in range(24):
        a = math.pi * i / 12
        x, y = c + (c - 24) * math.sin(a), c - (c - 24) * math.cos(a)
        d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="4.500" fill="{"#FFFDE0" if i % 2 else "#E0305A"}" '
              'stroke="#7A2A00" stroke-width="1.500"/>')
    _add_things(d, things, tone)
    return d
