"""What cards show beside the icons: things of a fair, from a few materials and always the same light.

A thing is a function in THINGS; recipes name it with its words, "barrel sapphire". It fills a square of 256."""
import math
from functools import cache

from drawing import INK, METAL, TONES, Mistake, Svg, box, tone_colours
from icons import load_icon

SIZE = 256
WOOD, DARK_WOOD = '#F6C48A #C47C3C@.5 #7A4018', '#B0703C #7A441E@.5 #43200C'
TIN, IRON = '#FFFFFF #C4CCE8@.35 #8088B0@.7 #C8D0EC', '#8A8CA8 #4A4C6A@.5 #22223C'
PAPER = '#FFFFFF #F8EFD8@.5 #E0C898'
SKINS = {'pale': ('#FFE6D0', '#F8C6A0', '#D88E68'), 'tan': ('#FFD2A4', '#EBA872', '#BC7344'),
         'brown': ('#D89A6A', '#B06E42', '#7A4424'), 'dark': ('#A06A48', '#7A4830', '#4C2818')}


class Thing(Svg):
    def __init__(self, width=SIZE, height=SIZE):
        super().__init__(width, height)
        self.sharpness = 2

    def fill(self, colours, across=False):
        """A tone, a colour or a gradient that runs down, or from left to right."""
        if colours in TONES:
            light, main, deep, _ = TONES[colours]
            colours = f'{light} {main}@.45 {deep}'
        return colours if ' ' not in colours else self.linear(colours, 0, 0, *((1, 0) if across else (0, 1)))

    def shape(self, path, colours, line=5, across=False, more=''):
        """A closed outline in ink, filled."""
        self.add(f'<path d="{path}" fill="{self.fill(colours, across)}" stroke="{INK}" stroke-width="{line}" '
                 f'stroke-linejoin="round" {more}/>')

    def disc(self, x, y, r, colours, line=5, ry=None):
        self.add(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{ry or r}" fill="{self.fill(colours)}" stroke="{INK}" '
                 f'stroke-width="{line}"/>')

    def bar(self, path, colour, width, ink=4):
        """A thick line with an outline: ropes, rods, limbs."""
        for stroke, thickness in ((INK, width + 2 * ink), (colour, width)):
            self.add(f'<path d="{path}" fill="none" stroke="{stroke}" stroke-width="{thickness}" '
                     'stroke-linecap="round" stroke-linejoin="round"/>')

    def shine(self, path, width=6, opacity=.7):
        self.add(f'<path d="{path}" fill="none" stroke="#fff" stroke-opacity="{opacity}" stroke-width="{width}" '
                 'stroke-linecap="round"/>')


THINGS = {}


def thing(function):
    THINGS[function.__name__] = function
    return function


def glowing(function):
    """A thing that shines and so has no outline."""
    THINGS[function.__name__] = function
    function.is_light = True
    return function


@cache
def draw_thing(words):
    """The picture of an icon, or of a thing with its words; and whether it is only light."""
    name, *options = words.split()
    if ':' in name or name not in THINGS:
        return load_icon(words), False
    try:
        return THINGS[name](*options), hasattr(THINGS[name], 'is_light')
    except TypeError as error:
        raise Mistake(f'{words}: {error}') from None


# ---- wood, wheels and cloth

def add_wheel(d, x, y, r, tone='amber', spokes=10):
    path = ''
    for i in range(spokes):
        angle = 2 * math.pi * i / spokes
        path += f'M{x} {y}L{x + r * math.cos(angle):.1f} {y + r * math.sin(angle):.1f}'
    _, main, deep, _ = tone_colours(tone)
    for width, colour in ((r * .2 + 5, INK), (r * .2, main)):
        d.add(f'<path d="{path}" stroke="{colour}" stroke-width="{width * .7:.1f}"/>',
              f'<circle cx="{x}" cy="{y}" r="{r * .88:.1f}" fill="none" stroke="{colour}" stroke-width="{width:.1f}"/>')
    d.add(f'<circle cx="{x}" cy="{y}" r="{r * .97:.1f}" fill="none" stroke="{deep}" stroke-width="3"/>')
    d.disc(x, y, r * .22, METAL, 4)


@thing
def barrel(tone='', inside=''):
    """Staves with hoops; "open" shows what is inside."""
    d = Thing()
    body = 'M52 34Q128 18 204 34Q232 128 204 226Q128 246 52 226Q24 128 52 34z'
    wood = '#8A4A1E #E8A860@.28 #F6C88A@.42 #B06A30@.72 #5A2A10' if not tone else ' '.join(
        c + p for c, p in zip((TONES[tone][2], TONES[tone][1], TONES[tone][0], TONES[tone][1], TONES[tone][3]),
                              ('', '@.26', '@.42', '@.7', '')))
    d.shape(body, wood, 6, True)
    d.add('<path d="M84 28Q68 128 84 234M114 24Q108 128 114 238M144 24Q150 128 144 238M174 28Q190 128 174 234" '
          f'fill="none" stroke="{INK}" stroke-opacity=".4" stroke-width="4"/>')
    for y, w in ((66, 170), (178, 172)):
        x = 128 - w / 2
        d.shape(f'M{x - 2} {y}Q128 {y - 14} {x + w + 2} {y}L{x + w + 5} {y + 20}Q128 {y + 8} {x - 5} {y + 20}z',
                '#5A5E80 #FFFFFF@.3 #9AA0C8@.55 #3A3C5A', 4, True)
    if inside:
        d.disc(128, 34, 78, '#3A1A08 #7A4418', 6, 17)
    return d


@thing
def cart(tone='sapphire'):
    """Two wheels, a bed and shafts: what it carries stands at y 150."""
    d = Thing()
    d.bar('M20 140L60 160M196 160L250 130', '#C47C3C', 10)
    d.shape('M30 150H226L214 186H42z', tone, 6)
    d.shine('M46 160H206', 5)
    for x in (78, 182):
        add_wheel(d, x, 198, 44, 'amber')
    return d


@thing
def wagon(number='1', tone='ruby'):
    """A showman's living wagon."""
    d = Thing()
    light, main, deep, _ = tone_colours(tone)
    d.shape('M38 62H218L206 186H50z', f'{light} {main}@.3 {deep}', 6)
    d.shape('M20 64Q128 -8 236 64Q238 76 226 76H30Q18 76 20 64z', 'emerald', 6)
    d.shine('M48 54Q128 12 196 48', 6, .5)
    d.add(f'<path d="M52 90H204M60 174H196" stroke="{d.linear(METAL)}" stroke-width="1"/>',
          box(52, 86, 152, 7, 3, 'fill="#FFD24A"'), box(58, 168, 140, 7, 3, 'fill="#FFD24A"'))
    d.disc(128, 130, 34, METAL, 5)
    d.disc(128, 130, 26, '#FFFBE8 #FFE2A0', 3)
    d.text(128, 147, number, 46, 'ruby', outline=5)
    for x in (70, 186):
        d.add(box(x - 14, 104, 28, 42, 12, f'fill="{d.linear("#FFFBD0 #FFB83A")}" stroke="{INK}" stroke-width="4"'),
              f'<path d="M{x} 104v42M{x - 14} 124h28" stroke="{INK}" stroke-width="3"/>')
    for x in (76, 180):
        add_wheel(d, x, 206, 40, 'amber')
    return d


@thing
def sign(text='FAIR', tone='ruby'):
    """A painted board on two posts."""
    d = Thing()
    for x in (58, 198):
        d.add(box(x - 10, 40, 20, 214, 4, f'fill="{d.fill(WOOD, True)}" stroke="{INK}" stroke-width="5"'))
    d.shape('M14 50Q128 18 242 50V154Q128 136 14 154z', METAL, 6)
    d.shape('M28 62Q128 34 228 62V140Q128 122 28 140z', tone, 3)
    size = min(76, 240 / max(3, len(text)) * 1.25)
    d.text(128, 88 + size * .33, text, size, '#FFF6D8')
    return d


@thing
def gate(tone='ruby', text='FAIR'):
    """Two striped posts that carry an arch with a name."""
    d = Thing()
    _, main, _, _ = tone_colours(tone)
    for x in (34, 222):
        d.add(f'<g clip-path="{d.clip(box(x - 17, 70, 34, 186, 4, ""))}">', f'<rect x="{x - 17}" y="60" width="34" '
              'height="200" fill="#FFF6E0"/>',
              ''.join(f'<path d="M{x - 20} {y}l40 -22v20l-40 22z" fill="{main}"/>' for y in range(80, 300, 42)),
              f'<rect x="{x - 17}" y="60" width="34" height="200" '
              f'fill="{d.linear("#000/.25 #fff/.2@.3 #000/.35", x2=1, y2=0)}"/></g>',
              box(x - 17, 70, 34, 186, 4, f'fill="none" stroke="{INK}" stroke-width="5"'))
        d.disc(x, 60, 20, METAL)
    d.shape('M14 92Q128 -40 242 92L222 112Q128 16 34 112z', METAL, 6)
    d.shape('M28 90Q128 -22 228 90L218 100Q128 8 38 100z', tone, 3)
    for i, letter in enumerate(text):
        angle = (i - (len(text) - 1) / 2) * 13
        d.add(f'<g transform="rotate({angle:.0f} 128 186)">')
        d.text(128, 49, letter, 25, '#FFF6D8', outline=3)
        d.add('</g>')
    return d


@thing
def pegs():
    """Tent pegs in the grass, with their ropes."""
    d = Thing()
    for x, y in ((58, 112), (132, 92), (204, 112)):
        d.bar(f'M{x} {y + 22}L{x + 140} {y - 116}', '#F4DDA0', 7)
    for x, y in ((58, 96), (132, 76), (204, 96)):
        d.add(f'<g transform="rotate(-22 {x} {y + 70})">')
        d.shape(f'M{x - 18} {y}h36v118L{x} {y + 158}L{x - 18} {y + 118}z', WOOD, 6, True)
        d.disc(x, y, 19, '#FFE4B8 #D8904A', 5, 9)
        d.bar(f'M{x - 17} {y + 34}Q{x} {y + 44} {x + 17} {y + 32}M{x - 17} {y + 46}Q{x} {y + 56} {x + 17} {y + 44}',
              '#F4DDA0', 7, 3)
        d.add('</g>')
    d.shape('M0 222Q14 196 22 222Q36 184 46 220Q62 192 72 222Q90 180 100 220Q116 194 126 222Q142 184 152 220Q170 192 '
            '180 222Q196 184 206 220Q222 194 232 222Q246 196 256 222V256H0z', 'emerald', 5)
    return d
