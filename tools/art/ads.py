"""The fair's little cinema, where a short film earns credits."""
import math

from club import add_drape
from drawing import INK, METAL, box, glow, tone_colours
from icons import load_icon
from things import TIN, Thing, thing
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
