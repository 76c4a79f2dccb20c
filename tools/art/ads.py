"""The fair's little cinema, where a short film earns credits."""
import math

from club import add_drape
from drawing import INK, METAL, box, glow, star, tone_colours
from icons import load_icon
from things import TIN, Thing, add_wheel, thing
from ui import part

VELVET = '#FF8A7A #D81E3C@.4 #7A0428'


@thing
def film_coin():
    """A film that pays."""
    d = Thing()
    d.add('<g transform="rotate(-7 116 120)">')
    d.shape('M34 20H198Q216 20 216 38V202Q216 220 198 220H34Q16 220 16 202V38Q16 20 34 20z', '#6A4CB8 #2E1A70@.5 #160A40', 8)
    for y in range(36, 210, 36):
        for x in (26, 184):
            d.add(box(x, y, 22, 20, 5, f'fill="{d.linear("#FFFFFF #FFE9B8")}"'))
    d.shape('M62 38H170V202H62z', '#FF9A8A #F2283C@.45 #A00A34', 5)
    d.add(f'<path d="M90 78Q90 68 100 73L160 112Q168 119 160 126L100 164Q90 169 90 159z" fill="{d.linear("#FFFFFF #FFE9C8")}" '
          f'stroke="{INK}" stroke-width="6" stroke-linejoin="round"/></g>')
    d.add(f'<circle cx="188" cy="190" r="66" fill="{INK}"/>')
    d.put(load_icon('own:coin'), 126, 130, 124)
    return d


@thing
def double_win():
    """Twice the coins."""
    d = Thing()
    for x, y, turn in ((10, 2, -14), (112, 2, 14)):
        d.add(f'<circle cx="{x + 66}" cy="{y + 68}" r="66" fill="{INK}"/>')
        d.put(load_icon('own:coin'), x + 2, y + 4, 130, f'transform="rotate({turn} {x + 66} {y + 66})"')
    d.shape('M14 124Q128 92 242 124L232 238Q128 210 24 238z', '#FF9A8A #F2283C@.4 #9E0A34', 8)
    d.shine('M28 133Q128 106 228 133', 6, .6)
    d.text(128, 216, '2x', 118, 'gold', outline=20)
    return d


@thing
def free_spin():
    """The arrow of a reel that turns for nothing."""
    light, main, deep, _ = tone_colours('sapphire')
    d = Thing()
    d.disc(128, 116, 108, f'{light} {main}@.5 {deep}', 8)
    ring, head = 'M58 148A74 74 0 1 1 200 104', 'M160 106H240L200 156z'
    for colour, width in ((INK, 42), ('#FFFFFF', 26)):
        d.add(f'<path d="{ring}" fill="none" stroke="{colour}" stroke-width="{width}"/>',
              f'<path d="{head}" fill="{colour}" stroke="{colour}" stroke-width="{width - 22}" stroke-linejoin="round"/>')
    d.put(load_icon('own:seven'), 78, 58, 100)
    d.shape('M10 168Q128 136 246 168L236 246Q128 218 20 246z', '#C4FF8A #2FC64A@.4 #067A3C', 8)
    d.text(128, 229, 'FREE', 72, '#FFFFFF', '#04361A', outline=13)
    return d


@thing
def film_reel():
    d = Thing()
    d.shape('M150 214Q206 222 252 190V232Q206 262 128 238z', '#6A4CB8 #2E1A70', 6)
    d.disc(128, 124, 112, TIN, 8)
    d.disc(128, 124, 92, '#E8ECFF #A8B0D8@.5 #6A70A0', 3)
    for i in range(5):
        angle = 2 * math.pi * i / 5
        d.disc(128 + 56 * math.sin(angle), 124 - 56 * math.cos(angle), 24, '#3A2480 #160A40', 5)
    d.disc(128, 124, 16, METAL, 5)
    d.shine('M42 92Q62 40 116 28', 7, .9)
    return d


# ---- what the films show

@thing
def ghost(mood='merry'):
    """One that likes to scare people, or has been scared itself."""
    d = Thing(240, 250)
    d.shape('M120 16Q196 18 200 104Q222 84 230 104Q232 134 202 146Q202 186 216 226Q196 240 178 222Q160 244 140 224Q120 246 100 '
            '224Q80 244 62 222Q44 240 24 226Q38 186 38 146Q8 134 10 104Q18 84 40 104Q44 18 120 16z',
            '#FFFFFF #E8F4FF@.55 #A8B8F0', 8)
    d.shine('M66 78Q74 46 104 38', 9, .95)
    if mood == 'merry':
        for x in (92, 150):
            d.add(f'<ellipse cx="{x}" cy="92" rx="13" ry="17" fill="{INK}"/><circle cx="{x + 4}" cy="85" r="5" fill="#fff"/>')
        d.shape('M84 122Q120 134 158 122Q156 172 120 172Q86 170 84 122z', '#8A1040', 5)
        d.add('<path d="M98 152Q120 136 144 152Q134 168 120 168Q106 168 98 152z" fill="#FF6A9A"/>')
    else:
        for x in (90, 152):
            d.disc(x, 92, 24, '#FFFFFF', 6)
            d.add(f'<circle cx="{x}" cy="94" r="7" fill="{INK}"/>')
        d.shape('M121 132Q146 134 146 162Q144 190 121 190Q98 190 96 162Q98 134 121 132z', '#3A1A78', 5)
        d.add('<path d="M206 56Q224 82 208 88Q192 84 206 56z" fill="#5AC8FF"/>')
    return d


@thing
def ghost_car(tone='amethyst'):
    """Of a train that runs to the left; its riders stand behind it."""
    d = Thing(340, 200)
    for x in (82, 258):
        add_wheel(d, x, 160, 34, 'steel', 8)
    d.shape('M14 34Q60 70 110 62H318Q336 62 332 82L312 156H52Q14 130 14 34z', tone, 7)
    d.shine('M30 66Q70 88 120 80H306', 6, .6)
    d.shape('M112 96H300L290 136H118z', '#FFF6D0 #FFC24A@.5 #E8740E', 5)
    d.text(206, 130, 'BOO', 38, '#FFFFFF', outline=9)
    d.put(load_icon('noto:jack-o-lantern'), 22, 68, 74)
    return d


@thing
def shout(text='BOO!'):
    d = Thing(300, 210)
    d.shape('M20 30L70 44L92 8L134 36L178 6L200 38L254 14L250 62L292 88L256 112L278 152L220 146L196 176L166 150L112 200L110 '
            '152L52 164L58 122L10 100L50 78z', '#FFFFFF #FFF6D0@.6 #FFD87A', 8)
    d.text(152, 118, text, 72, 'ruby', outline=9)
    return d


GLASS = 'M24 24H276L240 326Q236 346 214 346H86Q64 346 60 326z'


@thing
def lemonade():
    """What fills the glass."""
    d = Thing(300, 360)
    d.add(f'<path d="{GLASS}" fill="{d.linear("#FFFBB0 #FFE23A@.4 #FFB81E")}"/>')
    for x, y, r in ((96, 110, 8), (190, 90, 6), (140, 180, 9), (210, 210, 7), (104, 250, 7), (170, 290, 8), (122, 60, 6)):
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" fill-opacity=".5" stroke="#fff" stroke-width="2"/>')
    return d


@thing
def glass():
    d = Thing(300, 360)
    d.add(f'<path d="{GLASS}" fill="{d.linear("#E8FAFF/.35 #9AE0FF/.12@.5 #E8FAFF/.4", x2=1, y2=0)}" stroke="{INK}" '
          'stroke-width="13" stroke-linejoin="round"/>',
          f'<path d="{GLASS}" fill="none" stroke="#E8FAFF" stroke-width="6" stroke-linejoin="round"/>')
    d.shine('M56 60L80 290', 14, .8)
    d.shine('M238 66L230 140', 9, .6)
    return d


@thing
def straw(length='460'):
    length = int(length)
    d = Thing(30, length)
    d.add(f'<g clip-path="{d.clip(box(4, 4, 22, length - 8, 10, ""))}"><rect width="30" height="{length}" fill="#FFFFFF"/>',
          ''.join(f'<path d="M0 {y + 24}L30 {y}v22L0 {y + 46}z" fill="#F2283C"/>' for y in range(-40, length, 46)),
          f'<rect width="30" height="{length}" fill="{d.linear("#140636/.3 #fff/.4@.35 #140636/.35", x2=1, y2=0)}"/></g>',
          box(4, 4, 22, length - 8, 10, f'fill="none" stroke="{INK}" stroke-width="5"'))
    return d


def cinema():
    """Around the screen, which is as large as the node: velvet between gold, with drapes in the upper corners."""
    width, height = 640, 480
    d = part(width, height, (90, 80, 90, 110), (250, 190))
    d.sharpness = 1
    x, y = d.pad[:2]

    def ring(line, colour, more=''):
        grow = 24
        d.add(box(x - grow, y - grow, width + 2 * grow, height + 2 * grow, 34,
                  f'fill="none" stroke="{colour}" stroke-width="{line}" {more}'))

    ring(52, '#06011A', f'opacity=".75" filter="{d.blur(14)}" transform="translate(0 16)"')
    d.add(f'<g clip-path="{d.clip(box(x, y, width, height, 0, ""))}">')
    for flip in ('', f' transform="translate({2 * x + width} 0) scale(-1 1)"'):
        d.add(f'<g{flip}>')
        add_drape(d, x, y, VELVET)
        d.add('</g>')
    d.add('</g>')
    ring(52, INK)
    ring(43, d.linear(METAL))
    ring(24, '#4A1000')
    ring(20, d.linear('#F8485A #C8102E@.5 #6A0424'))
    for cx in (x - 21, x + width + 21):
        for cy in (y - 21, y + height + 21):
            glow(d, cx, cy, 44, '#FFE07A', 1)
            d.add(f'<circle cx="{cx}" cy="{cy}" r="14" fill="{d.radial("#FFFFFF #FFF6B0@.5 #FFB42A", .4, .35, .7)}" '
                  'stroke="#7A2A00" stroke-width="3"/>')
    return d


def special_spin(tone):
    """Around the reels while a film's reward is played: light in that tone, with a golden star at each corner."""
    light, main, *_ = tone_colours(tone)
    size, pad = 200, 56
    d = part(size, size, pad, (64, 64))
    for grow, colour, width, soft in ((5, main, 34, 13), (3, main, 16, 3), (2, light, 8, 1), (2, '#FFFFFF', 3, 0)):
        d.add(box(pad - grow, pad - grow, size + 2 * grow, size + 2 * grow, 30, f'fill="none" stroke="{colour}" stroke-width="{width}"'
                  + (f' filter="{d.blur(soft)}"' if soft else '')))
    for x in (pad + 3, pad + size - 3):
        for y in (pad + 3, pad + size - 3):
            glow(d, x, y, 50, '#FFE07A', .9)
            d.add(f'<polygon points="{star(x, y, 30, 15, 5)}" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="5" '
                  'stroke-linejoin="round"/>',
                  f'<polygon points="{star(x, y - 1, 15, 7, 5)}" fill="#FFFDE0"/>')
    return d
