"""What cards show beside the icons: things of a fair, from a few materials and always the same light.

A thing is a function in THINGS; recipes name it with its words, "barrel sapphire". It fills a square of 256."""
import math
import random
from functools import cache

from drawing import INK, METAL, TONES, Mistake, Svg, box, choose, glow, sparkle, star, tone_colours
from icons import load_icon

SIZE = 256
WOOD, DARK_WOOD = '#F6C48A #C47C3C@.5 #7A4018', '#B0703C #7A441E@.5 #43200C'
TIN, IRON = '#FFFFFF #C4CCE8@.35 #8088B0@.7 #C8D0EC', '#8A8CA8 #4A4C6A@.5 #22223C'
PAPER, LEATHER, GLASS = '#FFFFFF #F8EFD8@.5 #E0C898', '#D8784A #9A3E1E@.5 #5A1C0A', '#FFFFFF/.7 #BDEBFF/.35@.4 #7AC0F0/.5'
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
        self.add(f'<path d="{path}" fill="{self.fill(colours, across)}" stroke="{INK}" stroke-width="{line}" stroke-linejoin="round" {more}/>')

    def disc(self, x, y, r, colours, line=5, ry=None):
        self.add(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{ry or r}" fill="{self.fill(colours)}" stroke="{INK}" stroke-width="{line}"/>')

    def bar(self, path, colour, width, ink=4):
        """A thick line with an outline: ropes, rods, limbs."""
        for stroke, thickness in ((INK, width + 2 * ink), (colour, width)):
            self.add(f'<path d="{path}" fill="none" stroke="{stroke}" stroke-width="{thickness}" stroke-linecap="round" stroke-linejoin="round"/>')

    def shine(self, path, width=6, opacity=.7):
        self.add(f'<path d="{path}" fill="none" stroke="#fff" stroke-opacity="{opacity}" stroke-width="{width}" stroke-linecap="round"/>')


THINGS = {}


def thing(function):
    THINGS[function.__name__] = function
    return function


def light(function):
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

def _add_wheel(d, x, y, r, tone='amber', spokes=10):
    path = ''.join(f'M{x} {y}L{x + r * math.cos(a):.1f} {y + r * math.sin(a):.1f}' for a in (2 * math.pi * i / spokes for i in range(spokes)))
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
        c + p for c, p in zip((TONES[tone][2], TONES[tone][1], TONES[tone][0], TONES[tone][1], TONES[tone][3]), ('', '@.26', '@.42', '@.7', '')))
    d.shape(body, wood, 6, True)
    d.add(f'<path d="M84 28Q68 128 84 234M114 24Q108 128 114 238M144 24Q150 128 144 238M174 28Q190 128 174 234" fill="none" stroke="{INK}" stroke-opacity=".4" stroke-width="4"/>')
    for y, w in ((66, 170), (178, 172)):
        x = 128 - w / 2
        d.shape(f'M{x - 2} {y}Q128 {y - 14} {x + w + 2} {y}L{x + w + 5} {y + 20}Q128 {y + 8} {x - 5} {y + 20}z', '#5A5E80 #FFFFFF@.3 #9AA0C8@.55 #3A3C5A', 4, True)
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
        _add_wheel(d, x, 198, 44, 'amber')
    return d


@thing
def wagon(number='1', tone='ruby'):
    """A showman's living wagon."""
    d = Thing()
    light, main, deep, ink = tone_colours(tone)
    d.shape('M38 62H218L206 186H50z', f'{light} {main}@.3 {deep}', 6)
    d.shape('M20 64Q128 -8 236 64Q238 76 226 76H30Q18 76 20 64z', 'emerald', 6)
    d.shine('M48 54Q128 12 196 48', 6, .5)
    d.add(f'<path d="M52 90H204M60 174H196" stroke="{d.linear(METAL)}" stroke-width="1"/>', box(52, 86, 152, 7, 3, 'fill="#FFD24A"'), box(58, 168, 140, 7, 3, 'fill="#FFD24A"'))
    d.disc(128, 130, 34, METAL, 5)
    d.disc(128, 130, 26, '#FFFBE8 #FFE2A0', 3)
    d.text(128, 147, number, 46, 'ruby', outline=5)
    for x in (70, 186):
        d.add(box(x - 14, 104, 28, 42, 12, f'fill="{d.linear("#FFFBD0 #FFB83A")}" stroke="{INK}" stroke-width="4"'), f'<path d="M{x} 104v42M{x - 14} 124h28" stroke="{INK}" stroke-width="3"/>')
    for x in (76, 180):
        _add_wheel(d, x, 206, 40, 'amber')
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
    _, main, deep, _ = tone_colours(tone)
    for x in (34, 222):
        d.add(f'<g clip-path="{d.clip(box(x - 17, 70, 34, 186, 4, ""))}">', f'<rect x="{x - 17}" y="60" width="34" height="200" fill="#FFF6E0"/>',
              ''.join(f'<path d="M{x - 20} {y}l40 -22v20l-40 22z" fill="{main}"/>' for y in range(80, 300, 42)),
              f'<rect x="{x - 17}" y="60" width="34" height="200" fill="{d.linear("#000/.25 #fff/.2@.3 #000/.35", x2=1, y2=0)}"/></g>',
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
def awning(tone='ruby', other='ice'):
    """The striped roof of a stall."""
    d = Thing(320, 120)
    for i in range(8):
        light, main, deep, _ = tone_colours(tone if i % 2 else other)
        x = i * 40
        d.shape(f'M{20 + i * 35} 4h35L{x + 40} 78v12q-20 30 -40 0v-12z', f'{light} {main}@.5 {deep}', 4)
    d.add('<path d="M2 80H318" stroke="#06011A" stroke-opacity=".35" stroke-width="6"/>')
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
        d.bar(f'M{x - 17} {y + 34}Q{x} {y + 44} {x + 17} {y + 32}M{x - 17} {y + 46}Q{x} {y + 56} {x + 17} {y + 44}', '#F4DDA0', 7, 3)
        d.add('</g>')
    d.shape('M0 222Q14 196 22 222Q36 184 46 220Q62 192 72 222Q90 180 100 220Q116 194 126 222Q142 184 152 220Q170 192 180 222Q196 184 206 220Q222 194 232 222Q246 196 256 222V256H0z', 'emerald', 5)
    return d


@thing
def drum(tone='ruby', legs=''):
    """Seen from a little above; on legs it is a kettledrum."""
    d = Thing()
    if legs:
        d.bar('M70 180L44 246M186 180L212 246M128 200V250', '#C8CCE8', 9)
        d.shape('M26 80Q28 208 128 212Q228 208 230 80z', '#8A3A0A #FFB45A@.25 #FFE0A0@.38 #D8741A@.6 #6A2406', 6, True)
        d.shine('M54 110Q60 168 96 188', 8)
    else:
        d.shape('M26 84V194Q128 240 230 194V84z', tone, 6)
        d.add(f'<path d="M30 96L66 212L102 110L138 222L174 108L208 206L228 96" fill="none" stroke="#FFE9A0" stroke-width="7" stroke-linejoin="round"/>')
    d.shape('M20 70V96Q128 142 236 96V70z', METAL, 5)
    d.disc(128, 72, 108, '#FFFFFF #F4E4C4', 5, 34)
    for x in (46, 92, 164, 210):
        d.disc(x, 106 + 12 * (1 - abs(x - 128) / 90), 7, TIN, 3)
    return d


# ---- the first day

@thing
def golden_ticket():
    d = Thing(300, 190)
    d.shape('M14 20H286V62Q262 66 262 95Q262 124 286 128V170H14V128Q38 124 38 95Q38 66 14 62z', '#FFFBD0 #FFD94A@.3 #F0A010@.55 #FFE47A@.62 #E08A0A', 6)
    d.add(f'<path d="M56 36H244V154H56z" fill="none" stroke="#8A4A00" stroke-width="4"/><path d="M86 36V154M214 36V154" stroke="#8A4A00" stroke-width="4" stroke-dasharray="8 7"/>',
          f'<polygon points="{star(150, 80, 34, 16, 5)}" fill="#C8201E" stroke="#6A0A0A" stroke-width="4" stroke-linejoin="round"/>')
    d.text(150, 145, 'ADMIT ONE', 25, '#8A2A00', outline=0)
    d.shine('M24 28H190', 6)
    return d


@thing
def napkin():
    """A map on a napkin, with the ring of a cup."""
    d = Thing()
    d.shape('M30 34L226 20L240 214L44 236L14 200z', '#FFFFFF #F4F0FF@.6 #D4CCF0', 6)
    d.shape('M14 200L48 192L44 236z', '#D8D0F0 #B0A4DC', 5)
    d.add('<g fill="none" stroke-linecap="round" stroke-linejoin="round">', '<circle cx="180" cy="72" r="34" stroke="#B8743A" stroke-opacity=".55" stroke-width="8"/>',
          '<path d="M58 70Q90 50 100 90T150 130Q190 140 186 184" stroke="#2A50C0" stroke-width="8" stroke-dasharray="15 13"/>',
          '<path d="M172 172l32 30M204 172l-32 30" stroke="#E0203C" stroke-width="12"/>',
          '<path d="M40 96l16 -26l18 26zM92 186l20 -34l22 34zM124 186l14 -24l14 24z" stroke="#1C7A3A" stroke-width="6" fill="#9AE0A0"/></g>')
    return d


@light
def fog():
    d = Thing(360, 160)
    for x, y, rx, ry, opacity in ((110, 46, 84, 12, .8), (236, 66, 92, 13, .9), (120, 100, 92, 14, 1), (240, 116, 90, 13, .95)):
        d.add(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="#FFFFFF" opacity="{opacity}" filter="{d.blur(7)}"/>')
    return d


# ---- sweets

@thing
def candyfloss(tone='rose'):
    light, main, deep, _ = tone_colours(tone)
    d = Thing()
    d.shape('M112 168H146L132 254H126z', PAPER, 5, True)
    puffs = ((128, 62, 52), (76, 92, 46), (180, 92, 46), (98, 136, 46), (160, 136, 46), (128, 108, 56))
    d.add(f'<g fill="{INK}">', *(f'<circle cx="{x}" cy="{y}" r="{r + 5}"/>' for x, y, r in puffs), '</g>')
    for x, y, r in puffs:
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{d.radial(f"#FFFFFF {light}@.5 {main}", .4, .3, .75)}"/>')
    d.add(f'<path d="M66 92Q90 60 128 70Q176 84 158 116Q136 140 112 122Q100 106 124 100M94 152Q130 172 178 142M150 40Q178 52 186 78" fill="none" stroke="{main}" stroke-opacity=".75" stroke-width="7" stroke-linecap="round"/>')
    d.shine('M62 82Q68 62 86 58M106 30Q120 20 136 24', 8, .95)
    return d


@thing
def toffee_apple(tone='ruby'):
    light, main, deep, _ = tone_colours(tone)
    d = Thing()
    d.bar('M128 78V14', '#F0C48A', 13)
    d.shape('M128 76Q186 40 222 92Q246 152 190 214Q128 244 66 214Q10 152 34 92Q70 40 128 76z', f'{light} {main}@.35 {deep}', 6)
    d.shape('M60 206Q36 232 60 236H196Q222 232 196 206Q128 238 60 206z', '#FFC45A #C86A10', 5)
    d.add('<path d="M128 78Q108 96 96 76M128 78Q146 96 160 76" fill="none" stroke="#5A0A12" stroke-opacity=".6" stroke-width="7" stroke-linecap="round"/>')
    d.add('<ellipse cx="80" cy="112" rx="17" ry="30" fill="#fff" opacity=".85" transform="rotate(24 80 112)"/><ellipse cx="72" cy="160" rx="8" ry="12" fill="#fff" opacity=".6"/>')
    return d


@thing
def popcorn_machine():
    d = Thing()
    d.add(box(46, 66, 164, 120, 6, f'fill="{d.linear("#FFF8C8 #FFC85A")}" stroke="{INK}" stroke-width="6"'))
    d.shape('M100 76h56l-8 26h-40z', TIN, 4)
    draw = random.Random(4)
    for i in range(46):
        x, y, r = draw.uniform(60, 196), 176 - draw.random() ** 1.6 * (62 if i < 40 else 90), draw.uniform(9, 13)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.0f}" fill="{draw.choice(("#FFFDF0", "#FFF2B8", "#FFE48A"))}" stroke="#C87A1A" stroke-width="2"/>')
    d.add(f'<path d="M60 76L60 176M74 76V140" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round"/>')
    d.shape('M30 66Q44 10 128 8Q212 10 226 66z', 'ruby', 6)
    d.text(128, 54, 'POP', 34, '#FFF6C8')
    d.shape('M36 184H220L210 222H46z', 'ruby', 6)
    d.add(box(36, 182, 184, 12, 5, f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="3"'))
    for x in (74, 182):
        _add_wheel(d, x, 222, 28, 'gold', 8)
    return d


@thing
def gingerbread(text='LOVE'):
    heart = 'M128 236Q14 148 22 82Q32 20 88 26Q118 30 128 60Q138 30 168 26Q224 20 234 82Q242 148 128 236z'
    d = Thing()
    d.bar('M88 30Q128 -20 168 30', '#F2283C', 8)
    d.shape(heart, '#E8A050 #B8662A@.5 #7A3A14', 7)
    inner = f'transform="translate(128 128) scale(.84) translate(-128 -126)" fill="none" stroke-linecap="round" d="{heart}"'
    d.add(f'<path {inner} stroke="#7A3A14" stroke-width="17"/><path {inner} stroke="#FFFFFF" stroke-width="13" stroke-dasharray="1 17"/>')
    d.text(128, 132, text, min(62, 230 / len(text)), '#FFFFFF', '#E0306A', 12)
    for x, y, colour in ((128, 172, '#FF5A9A'), (78, 76, '#FFD24A'), (178, 76, '#6AE07A')):
        d.add(f'<polygon points="{star(x, y, 18, 9, 6)}" fill="{colour}" stroke="#fff" stroke-width="5" stroke-linejoin="round"/>')
    return d


@thing
def chestnuts():
    """Hot ones in a paper cone."""
    d = Thing()
    nut = load_icon('noto:chestnut')
    for x, y, size, turn in ((74, 62, 92, -24), (182, 62, 92, 24), (128, 44, 100, 4), (96, 98, 90, -10), (164, 98, 90, 14)):
        d.add(f'<circle cx="{x}" cy="{y + 5}" r="{size * .47:.0f}" fill="{INK}"/>')
        d.put_apart(nut, x - size / 2, y - size / 2, size, f'transform="rotate({turn} {x} {y})"')
    d.shape('M16 104L240 104L142 250Q128 262 114 250z', '#FFF8E8 #F0C890@.6 #C08040', 6)
    d.add('<path d="M54 108L124 244M104 108L128 246M152 108L132 246M202 108L138 240" stroke="#E0303C" stroke-width="10" opacity=".9"/>')
    d.shape('M16 104Q128 146 240 104L232 122Q128 160 24 122z', '#FFFFFF #F0D8A8', 5)
    return d


@light
def steam():
    d = Thing(200, 200)
    for x, bend, opacity in ((50, 30, .75), (100, -34, .95), (150, 30, .75)):
        d.add(f'<path d="M{x} 190Q{x + bend} 150 {x} 110T{x} 20" fill="none" stroke="#FFFFFF" stroke-width="18" stroke-linecap="round" opacity="{opacity}" filter="{d.blur(5)}"/>')
    return d


@thing
def waffle_iron():
    d = Thing()
    d.bar('M200 176L250 200M198 76L250 50', '#8A3A1A', 15)
    d.shape('M22 92Q22 22 112 20Q204 22 206 92Q112 124 22 92z', IRON, 6)
    d.shine('M44 74Q54 40 104 36', 8, .45)
    d.disc(114, 178, 98, IRON, 6, 56)
    d.disc(114, 168, 84, '#FFE08A #F0A02A@.5 #C86A10', 5, 45)
    lines = ''.join(f'M{114 + dx} {168 - 45 * math.sqrt(max(0, 1 - (dx / 84) ** 2)):.0f}V{168 + 45 * math.sqrt(max(0, 1 - (dx / 84) ** 2)):.0f}' for dx in (-56, -28, 0, 28, 56))
    lines += ''.join(f'M{114 - 84 * math.sqrt(1 - (dy / 45) ** 2):.0f} {168 + dy}H{114 + 84 * math.sqrt(1 - (dy / 45) ** 2):.0f}' for dy in (-24, 0, 24))
    d.add(f'<path d="{lines}" stroke="#9A4A0A" stroke-width="7"/><path d="{lines}" stroke="#FFE9A8" stroke-width="2.500" transform="translate(-2 -2)"/>')
    d.put_apart(load_icon('noto:butter'), 84, 128, 60)
    return d


@thing
def tap():
    """Of a barrel, with a drop."""
    d = Thing()
    d.bar('M128 40V90M90 40H166', '#FFC84A', 22)
    d.shape('M40 84H190Q226 88 226 140V170H176V146Q174 132 160 132H40z', METAL, 6)
    d.shape('M201 186Q180 214 201 226Q222 214 201 186z', '#FFFBB0 #FFD23A', 5)
    return d


# ---- horses

@thing
def pole(turns='7'):
    """Twisted brass."""
    d = Thing(60, 400)
    d.shape('M14 0H46V400H14z', '#8A4A00 #FFE27A@.3 #FFFBD8@.42 #F0A020@.65 #7A3A00', 5, True)
    d.add(f'<g clip-path="{d.clip("""<path d="M16 0H44V400H16z"/>""")}">',
          ''.join(f'<path d="M10 {y + 34}L50 {y}" stroke="#7A3A00" stroke-opacity=".75" stroke-width="8"/><path d="M10 {y + 43}L50 {y + 9}" stroke="#FFFBD8" stroke-opacity=".8" stroke-width="3"/>'
                  for y in range(-30, 400, 400 // int(turns))), '</g>')
    return d


@thing
def bridle(tone='ruby'):
    """Lies over a horse's head as the icon horse-face has it."""
    d = Thing()
    _, main, _, _ = tone_colours(tone)
    d.bar('M66 148Q130 196 222 150M140 122Q152 88 142 52M140 122Q150 150 116 169M66 148L140 122M52 117Q60 144 72 170', main, 9, 3)
    for x, y in ((66, 148), (140, 122)):
        d.disc(x, y, 11, METAL, 4)
    return d


@light
def dapples():
    """On the same horse's coat."""
    d = Thing()
    for x, y, r in ((168, 118, 8), (158, 150, 9), (182, 146, 7), (140, 176, 8), (168, 178, 10), (194, 172, 7), (136, 208, 9), (164, 212, 8), (192, 206, 10), (112, 138, 6), (90, 126, 5)):
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" opacity=".7"/>')
    return d


@thing
def plume(tone='rose'):
    """Feathers for a horse's head."""
    light, main, deep, _ = tone_colours(tone)
    d = Thing()
    for turn in (-38, 34, -4):
        d.add(f'<g transform="rotate({turn} 128 230)">')
        d.shape('M128 236Q60 130 112 34Q128 4 152 26Q196 110 128 236z', f'{light} {main}@.5 {deep}', 6)
        d.add(f'<path d="M128 226Q122 120 134 44M126 180l-24 -24M126 140l-26 -24M130 100l-18 -22M128 176l26 -26M130 136l26 -26M132 98l20 -22" stroke="{deep}" stroke-width="4" fill="none"/></g>')
    d.disc(128, 232, 18, METAL)
    return d


@thing
def reins():
    """A painted strap with roses and bells."""
    d = Thing()
    for width, colour in ((60, INK), (49, '#B80E3C'), (36, '#F2384C')):
        d.add(f'<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    d.add('<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#FFE27A" stroke-width="46"/><path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#D81E48" stroke-width="37"/>',
          '<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#FFFFFF" stroke-width="5" stroke-dasharray="3 15" stroke-linecap="round"/>')
    bloom, bell = load_icon('noto:hibiscus'), load_icon('noto:bell')
    for x, y, size in ((36, 132, 66), (122, 152, 76), (214, 132, 66)):
        d.put_apart(bloom, x - size / 2, y - size / 2, size)
    for x, y in ((80, 184), (168, 112), (236, 176)):
        d.put_apart(bell, x - 24, y, 50)
    return d


@thing
def organ_pipes(tone='amethyst'):
    d = Thing()
    for i, height in enumerate((120, 158, 190, 206, 190, 158, 120)):
        x, top = 22 + i * 31, 216 - height
        d.shape(f'M{x} {top}H{x + 27}V214H{x}z', '#8A4A00 #FFE27A@.3 #FFFBD8@.45 #F0A020@.7 #7A3A00', 4, True)
        d.disc(x + 13.5, top, 13.5, '#5A2A00 #8A4A00', 4, 6)
        d.shape(f'M{x + 5} 170h17l-3 18h-11z', '#2A0C00 #5A2A00', 2)
    d.shape('M6 208H250L240 250H16z', tone, 6)
    for x in range(32, 240, 32):
        d.disc(x, 229, 9, METAL, 3)
    return d


# ---- games

@thing
def hoops():
    """Three rings on their way to a peg."""
    d = Thing()
    d.bar('M128 230V70', '#E8A860', 20)
    d.disc(128, 66, 17, 'ruby')
    d.shape('M58 222H198L214 250H42z', DARK_WOOD, 6)
    for y, turn, tone in ((196, 0, 'sapphire'), (150, -6, 'gold'), (84, 16, 'ruby')):
        light, main, deep, _ = tone_colours(tone)
        d.add(f'<g transform="rotate({turn} 128 {y})" fill="none">')
        for width, colour in ((27, INK), (17, main), (5, light)):
            front = f'M54 {y}A74 24 0 0 0 202 {y}'
            d.add(f'<path d="{front}" stroke="{colour}" stroke-width="{width}" stroke-linecap="butt"/>')
        for width, colour in ((27, INK), (17, deep)):
            d.add(f'<path d="M54 {y}A74 24 0 0 1 112 {y - 23.5}M144 {y - 23.5}A74 24 0 0 1 202 {y}" stroke="{colour}" stroke-width="{width}"/>')
        d.add('</g>')
    return d


@thing
def target(tone='ruby'):
    d = Thing()
    for i, r in enumerate((120, 96, 72, 48, 24)):
        d.disc(128, 128, r, 'ice' if i % 2 else tone, 4)
    return d


@thing
def rail():
    """What tin ducks run on."""
    d = Thing(320, 60)
    d.shape('M0 18H320V42H0z', METAL, 5)
    for x in range(20, 320, 40):
        d.disc(x, 30, 7, TIN, 3)
    return d


@thing
def cork_gun():
    """A toy: its cork is on a string."""
    d = Thing()
    d.bar('M70 96Q40 160 22 118', '#FFF6D8', 5, 3)
    d.shape('M6 66H40L36 112H10z', '#F8D8A8 #D8A468@.5 #A87038', 5)
    d.shape('M60 74L84 80H170V110H84L60 116Q52 96 60 74z', '#FFFBD8 #FFD24A@.3 #E08A10@.6 #8A4400', 5)
    for x in (96, 120, 144):
        d.shape(f'M{x} 79h12v32h-12z', 'ruby', 3)
    d.shape('M150 70H220Q240 96 252 176L204 186Q198 138 176 122H128Q126 106 150 106z', 'emerald', 6)
    d.add(f'<polygon points="{star(196, 104, 19, 9, 5)}" fill="#FFE27A" stroke="{INK}" stroke-width="3"/>')
    d.bar('M146 124Q150 154 178 148', '#FFC84A', 7)
    d.shine('M92 87H146M162 80H208', 5)
    return d


@thing
def striker():
    """The tower that rings when the blow is strong enough."""
    d = Thing(160, 320)
    d.shape('M46 60H114L124 300H36z', 'ruby', 6)
    d.shape('M66 70H94L98 290H62z', '#FFF6D8 #FFE2A0', 4)
    for i, tone in enumerate(('rose', 'amber', 'gold', 'emerald', 'sapphire')):
        d.shape(f'M64 {92 + i * 36}H96V{116 + i * 36}H64z', tone, 3)
    d.disc(80, 128, 19, TIN)
    d.put_apart(load_icon('noto:bell'), 34, -4, 92)
    d.shape('M14 296H146L156 318H4z', DARK_WOOD, 6)
    return d


@thing
def mallet(tone='amber'):
    d = Thing()
    d.bar('M128 100V246', '#E8A860', 18)
    d.shape('M44 30Q128 18 212 30V110Q128 122 44 110z', WOOD, 6)
    d.shape('M60 27V113M196 27V113', 'none', 6)
    for x in (52, 190):
        d.shape(f'M{x - 12} 28H{x + 14}V112H{x - 12}z', tone, 5)
    d.shine('M86 42H170', 7)
    return d


@thing
def fish_bowl(fish='noto:tropical-fish'):
    d = Thing()
    d.disc(128, 136, 112, '#E8FAFF #9AE0FF@.5 #3AA0E8', 6, 106)
    d.add(f'<path d="M22 104Q128 126 234 104Q250 190 190 226Q128 252 66 226Q6 190 22 104z" fill="{d.linear("#7AE0FF #1E8AE8")}"/>',
          '<path d="M22 104Q128 126 234 104Q128 86 22 104z" fill="#CFF6FF"/>')
    d.shape('M70 236Q64 190 80 180Q96 196 92 236z', 'emerald', 4)
    return d


@light
def bowl_front():
    """The glass over what swims in the bowl."""
    d = Thing()
    d.add('<ellipse cx="128" cy="34" rx="72" ry="14" fill="#fff" fill-opacity=".35" stroke="#FFFFFF" stroke-width="6"/>')
    d.shine('M40 100Q30 160 66 202', 13, .85)
    d.shine('M204 78Q222 100 222 130', 8, .6)
    for x, y, r in ((172, 70, 7), (186, 92, 5), (166, 100, 4)):
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" fill-opacity=".5" stroke="#fff" stroke-width="2"/>')
    return d


@thing
def milk_bottle(tone='ice'):
    d = Thing(110, 200)
    light, main, deep, _ = tone_colours(tone)
    d.shape('M38 14H72V56Q100 84 100 120V180Q100 194 86 194H24Q10 194 10 180V120Q10 84 38 56z', f'{deep} {main}@.2 {light}@.4 {main}@.7 {deep}', 6, True)
    d.shape('M12 124H98V152H12z', 'ruby', 3)
    d.add(box(32, 6, 46, 16, 6, f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="4"'))
    return d


@thing
def dart(tone='sapphire'):
    d = Thing()
    d.add('<g transform="rotate(-45 128 128)">')
    d.bar('M-20 128H50', '#D8DCF4', 5, 3)
    d.shape('M40 112H140V144H40Q28 128 40 112z', TIN, 5)
    d.add(f'<path d="M62 114v28M76 114v28M90 114v28M104 114v28" stroke="{INK}" stroke-opacity=".5" stroke-width="4"/>')
    d.bar('M140 128H200', '#8A90B8', 8)
    d.shape('M186 128L210 78H282L258 128L282 178H210z', tone, 6)
    d.add(f'<path d="M190 128H262" stroke="{INK}" stroke-width="5"/></g>')
    return d


# ---- fortunes

@thing
def sleeping_cat():
    d = Thing()
    fur = '#5A4A8A #2E2450@.5 #140A2C'
    d.disc(128, 216, 118, 'ruby', 6, 30)
    d.shape('M24 180Q26 96 128 92Q232 96 234 176Q230 216 128 218Q30 216 24 180z', fur, 6)
    d.bar('M226 176Q224 214 160 212Q120 212 96 204', '#3A2E66', 20)
    d.shape('M30 150L34 92L66 116Q84 112 100 118L132 96L134 152Q140 200 84 202Q26 200 30 150z', fur, 6)
    d.add('<path d="M42 110l18 14l-16 14zM124 112l-16 12l16 14z" fill="#E88AB8"/><path d="M50 158q12 12 24 0M94 158q12 12 24 0" fill="none" stroke="#FFE27A" stroke-width="6" stroke-linecap="round"/>',
          '<path d="M78 172h12l-6 7z" fill="#FF9AC0"/><path d="M84 179q-8 10 -16 4M84 179q8 10 16 4" fill="none" stroke="#B8A8E8" stroke-width="4" stroke-linecap="round"/>')
    d.shine('M140 108Q190 106 214 140', 7, .3)
    return d


@thing
def tea_cup():
    """From above: the leaves have left a star."""
    d = Thing()
    d.disc(128, 134, 122, '#FFFFFF #F0D8F8@.6 #C890E0', 6)
    d.add(f'<circle cx="128" cy="134" r="108" fill="none" stroke="{d.linear(METAL)}" stroke-width="5"/>')
    d.bar('M196 84Q248 40 242 96Q236 128 206 120', '#FFFFFF', 13)
    d.disc(128, 134, 84, '#FFFFFF #E8C8F0', 6)
    d.disc(128, 134, 70, '#E89A3A #B85A14@.6 #7A300A', 4)
    leaf = '<path d="M0 -13Q9 0 0 13Q-9 0 0 -13z" fill="#2A3A0A" transform="translate({:.0f} {:.0f}) rotate({:.0f})"/>'
    points = [tuple(map(float, p.split(','))) for p in star(128, 136, 54, 24, 5).split()]
    for i, (x, y) in enumerate(points):
        nx, ny = points[(i + 1) % 10]
        for t in (0, .5):
            d.add(leaf.format(x + (nx - x) * t, y + (ny - y) * t, i * 40 + t * 90))
    d.shine('M72 112Q82 86 108 76', 7)
    return d


@thing
def arcana(tone='sapphire', icon='noto:first-quarter-moon-face'):
    """A fortune teller's card."""
    light, main, deep, ink = tone_colours(tone)
    d = Thing(200, 290)
    d.add(box(6, 6, 188, 278, 20, f'fill="{d.linear("#FFF8E0 #F0D8A0")}" stroke="{INK}" stroke-width="6"'),
          box(20, 20, 160, 250, 12, f'fill="{d.radial(f"{main} {deep}@.6 {ink}", .5, .42, .7)}" stroke="{d.linear(METAL)}" stroke-width="6"'))
    for a in range(0, 360, 30):
        x, y = 100 + 76 * math.sin(math.radians(a)), 126 - 76 * math.cos(math.radians(a))
        d.add(f'<polygon points="{star(x, y, 9, 4, 4)}" fill="#FFE27A"/>')
    d.put_apart(load_icon(icon), 44, 70, 112)
    d.add('<path d="M34 250Q68 206 100 238Q134 206 166 250z" fill="#0A0430" opacity=".8"/>')
    d.text(100, 258, 'XVIII', 24, '#FFE9A0')
    return d


@light
def palm_lines():
    """Lies over an open hand."""
    d = Thing()
    d.add('<g fill="none" stroke="#FFE27A" stroke-width="6" stroke-linecap="round"><path d="M76 150Q110 128 168 140M80 174Q120 160 160 172M104 206Q98 170 122 136"/></g>')
    for x, y, r in ((128, 156, 22), (74, 70, 11), (112, 40, 11), (150, 40, 11), (190, 66, 11), (44, 150, 11)):
        d.add(f'<polygon points="{star(x, y, r, r * .42, 5)}" fill="#FFF6C0" stroke="#E08A10" stroke-width="3" stroke-linejoin="round"/>')
    return d


# ---- the ring

@thing
def trapeze():
    d = Thing(256, 320)
    d.bar('M60 0L70 236M196 0L186 236', '#F4DDA0', 7)
    d.bar('M54 238H202', '#E8A860', 13)
    for x in (54, 202):
        d.disc(x, 238, 10, METAL, 4)
    return d


POSES = {  # joints: head, neck, hip, then hand, elbow, shoulder and foot, knee of both sides
    'hang': ((128, 96), (128, 128), (120, 190), ((84, 22), (86, 74)), ((172, 22), (170, 74)), ((54, 218), (92, 236)), ((40, 190), (78, 214))),
    'walk': ((128, 40), (128, 72), (126, 140), ((216, 66), (176, 92)), ((38, 66), (80, 92)), ((96, 244), (100, 190)), ((170, 240), (162, 188))),
    'fly': ((206, 74), (178, 92), (112, 138), ((250, 22), (222, 52)), ((214, 140), (180, 138)), ((14, 196), (62, 172)), ((30, 226), (76, 196))),
    'lift': ((128, 92), (128, 122), (128, 184), ((214, 40), (204, 102)), ((42, 40), (52, 102)), ((78, 250), (72, 208)), ((178, 250), (184, 208))),
}


@thing
def acrobat(pose='walk', tone='ruby', skin='tan', hair='#5A2A10', bun=''):
    """A whole figure in a sequined suit."""
    head, neck, hip, *limbs = choose(pose, POSES, 'pose')
    light, main, deep, _ = tone_colours(tone)
    pale, middle, _ = SKINS[skin]
    d = Thing()

    def line(*joints):
        return 'M' + 'L'.join(f'{x} {y}' for x, y in joints)

    for end, joint in limbs[2:]:
        d.bar(line(hip, joint, end), '#FFF6EA', 19, 4)
        d.disc(*end, 11, METAL, 4)
    for end, joint in limbs[:2]:
        d.bar(line(neck, joint, end), middle, 15, 4)
        d.disc(*end, 10, middle, 4)
    d.bar(line(neck, hip), main, 38, 5)
    (x1, y1), (x2, y2) = neck, hip
    d.add(f'<path d="M{x1 - 7} {y1}L{x2 - 7} {y2}" stroke="{light}" stroke-width="8" stroke-linecap="round"/>')
    for t in (.1, .5, .9):
        d.add(f'<polygon points="{star(x1 + (x2 - x1) * t + 5, y1 + (y2 - y1) * t, 8, 4, 5)}" fill="#FFE27A"/>')
    x, y = head
    if bun:
        d.disc(x, y - 36, 13, hair, 4)
    d.disc(x, y - 4, 29, hair, 4)
    d.disc(x, y + 3, 25, f'{pale} {middle}', 4)
    d.add(f'<path d="M{x - 25} {y - 2}Q{x - 14} {y - 34} {x} {y - 20}Q{x + 16} {y - 34} {x + 25} {y - 2}Q{x + 8} {y - 14} {x} {y - 14}Q{x - 10} {y - 14} {x - 25} {y - 2}z" fill="{hair}"/>',
          f'<circle cx="{x - 9}" cy="{y + 4}" r="3.500" fill="{INK}"/><circle cx="{x + 9}" cy="{y + 4}" r="3.500" fill="{INK}"/>',
          f'<path d="M{x - 8} {y + 13}Q{x} {y + 21} {x + 8} {y + 13}" fill="none" stroke="{INK}" stroke-width="3.500" stroke-linecap="round"/>')
    return d


@thing
def barbell():
    d = Thing(320, 100)
    d.bar('M40 50H280', '#E8ECFF', 9)
    for x in (44, 276):
        d.disc(x, 50, 41, IRON, 6)
        d.disc(x, 50, 17, 'ruby', 4)
        d.shine(f'M{x - 26} 38Q{x - 18} 22 {x - 4} 20', 6, .7)
    return d


@thing
def tightrope():
    d = Thing(340, 40)
    d.bar('M-10 14Q170 30 350 14', '#F4DDA0', 9)
    return d


@thing
def cannon(tone='ruby'):
    d = Thing()
    d.add('<g transform="rotate(-32 110 160)">')
    d.shape('M40 112H196L206 104H226V208H206L196 200H40Q4 156 40 112z', f'{TONES[tone][0]} {TONES[tone][1]}@.35 {TONES[tone][2]}', 6)
    d.disc(226, 156, 16, '#0A0220 #3A1440', 6, 52)
    for x in (72, 150):
        d.shape(f'M{x} 110H{x + 16}V202H{x}z', METAL, 4)
    d.add(f'<polygon points="{star(118, 156, 30, 14, 5)}" fill="#FFE27A" stroke="{INK}" stroke-width="4" stroke-linejoin="round"/></g>')
    _add_wheel(d, 96, 200, 50, 'gold')
    return d


# ---- the pier

@thing
def deckchair(tone='sapphire'):
    d = Thing()
    _, main, deep, _ = tone_colours(tone)
    d.bar('M216 60L60 244M40 120L220 244', '#E8A860', 13)
    for i in range(6):
        x = i * 20
        d.add(f'<path d="M{70 + x} {18 + i * 4}Q{96 + x * .9} {150 + i * 3} {24 + x} {152 + i * 12}" fill="none" stroke="{INK if i == 0 else main if i % 2 else "#FFFDF4"}" stroke-width="22"/>')
    d.add(f'<path d="M60 16L180 40" stroke="{INK}" stroke-width="21" stroke-linecap="round"/><path d="M60 16L180 40" stroke="#E8A860" stroke-width="12" stroke-linecap="round"/>',
          f'<path d="M12 150L134 222" stroke="{INK}" stroke-width="21" stroke-linecap="round"/><path d="M12 150L134 222" stroke="#E8A860" stroke-width="12" stroke-linecap="round"/>')
    return d


@thing
def paper_boat():
    d = Thing()
    d.shape('M14 132L128 160L242 132L196 214H60z', '#FFFFFF #D4E4FF@.6 #8AB0F0', 6)
    d.shape('M128 26L188 146L128 160L68 146z', '#FFFFFF #C8DCFF', 6)
    d.add(f'<path d="M128 28V158" stroke="{INK}" stroke-opacity=".5" stroke-width="4"/><path d="M128 28L188 146L128 160z" fill="#7AA4F0" opacity=".5"/>',
          '<path d="M60 214L128 160L196 214z" fill="#7AA4F0" opacity=".35"/>',
          '<path d="M34 152L80 164M176 164L222 152" stroke="#7A90C8" stroke-width="4" stroke-linecap="round"/>')
    return d


@thing
def sand_castle():
    d = Thing()
    sand = '#FFF0B8 #F4C46A@.5 #C8883A'

    def tower(x, y, w, h):
        teeth = ''.join(f'h{w / 5:.1f}v{14 if i % 2 == 0 else -14}' for i in range(5))
        d.shape(f'M{x} {y}{teeth[:-len("v14")]}V{y + h}H{x}z', sand, 5)

    tower(84, 60, 88, 150)
    tower(20, 104, 74, 120)
    tower(162, 104, 74, 120)
    d.shape('M0 232Q40 196 128 200Q216 196 256 232V256H0z', sand, 5)
    d.shape('M108 212V176Q128 152 148 176V212z', '#8A5A24 #5A340E', 4)
    for x, y in ((128, 110), (57, 150), (199, 150)):
        d.shape(f'M{x - 8} {y + 16}V{y}Q{x} {y - 12} {x + 8} {y}V{y + 16}z', '#8A5A24 #5A340E', 3)
    d.bar('M128 60V8', '#F6D8A0', 5, 3)
    d.shape('M131 6L182 22L131 40z', 'ruby', 5)
    draw = random.Random(2)
    for _ in range(60):
        x, y = draw.uniform(28, 228), draw.uniform(120, 248)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="1.800" fill="#A86A20" opacity=".6"/>')
    return d


@thing
def pier_telescope():
    """It looks at the sea as long as the penny lasts."""
    d = Thing()
    d.shape('M112 130H144L156 238H100z', TIN, 6, True)
    d.shape('M70 232H186L200 254H56z', IRON, 6)
    d.add('<g transform="rotate(-14 128 92)">')
    d.shape('M36 62H190V126H36z', 'emerald', 6)
    d.shape('M186 48H236V140H186z', METAL, 6)
    d.shape('M8 74H38V114H8z', IRON, 5)
    d.disc(238, 94, 14, '#FFFFFF #8AE0FF@.5 #2A7AD0', 5, 44)
    d.shine('M50 76H168', 7)
    d.add('</g>')
    d.shape('M108 144H148V184H108z', 'ruby', 5)
    d.add('<path d="M128 152v20" stroke="#12042A" stroke-width="6" stroke-linecap="round"/>')
    return d


@thing
def message_bottle():
    d = Thing()
    d.add('<g transform="rotate(38 128 128)">')
    d.shape('M108 26H148V78Q186 96 186 132V214Q186 236 164 236H92Q70 236 70 214V132Q70 96 108 78z', '#F0FFF4 #9AE8C0@.5 #3AA87A', 6)
    d.shape('M96 118H160V212H96z', PAPER, 4)
    d.shape('M90 112H166V128H90z', PAPER, 4)
    d.shape('M90 202H166V218H90z', PAPER, 4)
    d.shape('M94 156H162V172H94z', 'ruby', 3)
    d.shape('M110 6H146V34H110z', '#F0C48A #A86A38', 5)
    d.shine('M84 128V206', 9, .9)
    d.add('</g>')
    return d


@light
def garland(count='6', sag='40'):
    """Coloured lamps on a wire."""
    d = Thing(320, 110)
    count, sag = int(count), int(sag)
    d.add(f'<path d="M0 10Q160 {10 + 2 * sag} 320 10" fill="none" stroke="{INK}" stroke-width="5"/>')
    for i in range(count):
        t = (i + .5) / count
        x, y = 320 * t, 10 + 4 * sag * t * (1 - t) + 15
        colour = ('#FFD24A', '#FF6AB0', '#6AD8FF', '#9AF06A')[i % 4]
        glow(d, f'{x:.0f}', f'{y:.0f}', 38, colour, .9)
        d.add(f'<rect x="{x - 6:.0f}" y="{y - 18:.0f}" width="12" height="11" rx="3" fill="{INK}"/>',
              f'<ellipse cx="{x:.0f}" cy="{y + 3:.0f}" rx="11" ry="14" fill="{d.radial(f"#fff {colour}@.75", .4, .35, .7)}" stroke="{INK}" stroke-width="2"/>')
    return d


# ---- fire in the sky

@light
def firework(kind='burst', colour='#FFD24A', second='#FFFFFF'):
    d = Thing(320, 320)
    draw = random.Random(colour + kind)
    c = 160
    glow(d, c, c, 158, colour, .6)
    paths, dots = '', []
    if kind == 'wheel':  # sparks leave a turning wheel
        for i in range(16):
            a = 2 * math.pi * i / 16
            points = [(c + (36 + 7.4 * k) * math.cos(a + k * .075), c + (36 + 7.4 * k) * math.sin(a + k * .075)) for k in range(16)]
            paths += 'M' + 'L'.join(f'{x:.0f} {y:.0f}' for x, y in points)
            dots.append(points[-1])
    elif kind == 'rain':  # it falls in long silver threads
        for i in range(26):
            a = math.pi * (i + .5) / 26
            x, y = c - 128 * math.cos(a), 104 - 66 * math.sin(a)
            fall = 150 + draw.uniform(0, 56) - abs(x - c) * .2
            paths += f'M{c} 96Q{(c + x) / 2:.0f} {y - 22:.0f} {x:.0f} {y + 44:.0f}T{x + (x - c) * .1:.0f} {y + fall:.0f}'
            dots.append((x + (x - c) * .1, y + fall))
    else:
        for ring, count in ((146, 22), (98, 16), (52, 10)):
            for i in range(count):
                a = 2 * math.pi * (i + (ring == 98) * .5) / count
                r = ring * draw.uniform(.88, 1)
                x, y = c + r * math.cos(a), c + r * math.sin(a) + ring * .06
                paths += f'M{c + r * .42 * math.cos(a):.0f} {c + r * .42 * math.sin(a):.0f}L{x:.0f} {y:.0f}'
                dots.append((x, y))
    d.add(f'<g fill="none" stroke-linecap="round"><path d="{paths}" stroke="{colour}" stroke-width="7" opacity=".5" filter="{d.blur(3)}"/>',
          f'<path d="{paths}" stroke="{colour}" stroke-width="4.500"/><path d="{paths}" stroke="{second}" stroke-width="1.800"/></g>',
          *(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{draw.uniform(4, 6.5):.1f}" fill="{draw.choice((second, "#FFFFFF", colour))}"/>' for x, y in dots))
    glow(d, c, 96 if kind == 'rain' else c, 44, '#FFFFFF', 1)
    return d


@thing
def rocket(tone='ruby'):
    d = Thing(90, 256)
    d.bar('M45 120V250', '#E8A860', 8)
    d.shape('M20 60H70V160H20z', tone, 5)
    d.add(f'<path d="M20 84L70 66V84L20 102zM20 120L70 102V120L20 138z" fill="#FFF6D8"/>')
    d.shape('M12 64L45 6L78 64z', 'gold', 5)
    return d


@thing
def spark_stick():
    """What the children hold."""
    d = Thing(60, 256)
    d.bar('M30 10V250', '#8A90B8', 6, 3)
    d.bar('M30 10V130', '#4A4C6A', 11, 3)
    return d


@light
def moon(colour='#FFF0C0'):
    d = Thing()
    glow(d, 128, 128, 126, colour, .6)
    d.add(f'<circle cx="128" cy="128" r="66" fill="{d.radial(f"#FFFFFF {colour}", .4, .35, .8)}"/>',
          *(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#C8A870" opacity=".3"/>' for x, y, r in ((108, 108, 13), (150, 128, 17), (118, 156, 10))))
    return d


@light
def shine(colour='#FFE9A0'):
    d = Thing()
    glow(d, 128, 128, 126, colour, .9)
    return d


@light
def sparks(seed='1', count='9'):
    d = Thing(300, 300)
    draw = random.Random(seed)
    for _ in range(int(count)):
        sparkle(d, round(draw.uniform(24, 276)), round(draw.uniform(24, 276)), round(draw.uniform(9, 22)))
    return d


@light
def paper(seed='1', count='70'):
    """Confetti in the air."""
    d = Thing(300, 400)
    draw = random.Random(seed)
    for _ in range(int(count)):
        x, y, size = draw.uniform(0, 300), draw.uniform(0, 400), draw.uniform(7, 15)
        colour = draw.choice(('#FFE66A', '#FF5AA8', '#5AD0FF', '#FFFFFF', '#8AF06A', '#FF8A3A'))
        d.add(f'<rect x="{x:.0f}" y="{y:.0f}" width="{size:.0f}" height="{size * .62:.0f}" rx="2" fill="{colour}" stroke="{INK}" stroke-opacity=".5" stroke-width="1.500" '
              f'transform="rotate({draw.uniform(0, 180):.0f} {x:.0f} {y:.0f})"/>')
    return d


# ---- music

@thing
def tambourine(tone='ruby'):
    d = Thing()
    d.disc(128, 128, 116, tone, 6)
    d.disc(128, 128, 88, '#FFFDF0 #F0D8A8', 5)
    for i in range(8):
        a = math.pi * (i + .5) / 4
        x, y = 128 + 102 * math.cos(a), 128 + 102 * math.sin(a)
        d.disc(round(x), round(y), 18, METAL, 4)
        d.disc(round(x), round(y), 5, '#7A3A00', 0)
    d.add(f'<polygon points="{star(128, 130, 54, 25, 5)}" fill="{d.fill(tone)}" stroke="{INK}" stroke-width="5" stroke-linejoin="round"/>')
    d.shine('M62 104Q74 70 106 60', 8)
    return d


@thing
def beater():
    """For a kettledrum."""
    d = Thing(60, 256)
    d.bar('M30 60V246', '#E8A860', 9)
    d.disc(30, 36, 25, '#FFFFFF #E0D0F0')
    return d


@thing
def barrel_organ():
    d = Thing()
    d.bar('M216 150H246V110', '#C8CCE8', 9)
    for i, height in enumerate((52, 70, 84, 84, 70, 52)):
        x = 42 + i * 27
        d.shape(f'M{x} {100 - height}h24V104h-24z', '#8A4A00 #FFE27A@.3 #FFFBD8@.45 #F0A020@.7 #7A3A00', 4, True)
    d.shape('M24 98H216V190H24z', 'ruby', 6)
    d.add(box(40, 112, 160, 62, 10, f'fill="{d.linear("#FFF6D8 #FFD890")}" stroke="{d.linear(METAL)}" stroke-width="6"'))
    d.put_apart(load_icon('noto:hibiscus'), 92, 114, 58)
    for x in (66, 176):
        d.add(f'<polygon points="{star(x, 143, 15, 7, 5)}" fill="#E0303C"/>')
    d.shape('M14 186H226V204H14z', WOOD, 5)
    for x in (66, 178):
        _add_wheel(d, x, 216, 34, 'sapphire', 8)
    return d


@thing
def glass_harmonica():
    """Bowls of glass on a spindle, played with wet fingers."""
    d = Thing()
    d.shape('M10 196H246L228 244H28z', DARK_WOOD, 6)
    d.bar('M18 128H238', '#FFC84A', 9)
    for i in range(7):
        x, r = 46 + i * 27, 84 - i * 8
        colour = ('#FF9AC8', '#FFD27A', '#C8F07A', '#7AF0C8', '#7AD8FF', '#A8A0FF', '#F0A0FF')[i]
        d.add(f'<ellipse cx="{x}" cy="128" rx="{r * .34:.0f}" ry="{r}" fill="{d.linear(f"#FFFFFF/.85 {colour}/.75@.5 {colour}/.95")}" stroke="{INK}" stroke-width="4"/>',
              f'<path d="M{x - r * .2:.0f} {128 - r * .5:.0f}Q{x - r * .26:.0f} 128 {x - r * .16:.0f} {128 + r * .5:.0f}" stroke="#fff" stroke-width="5" fill="none" stroke-linecap="round"/>')
    return d


@thing
def baton():
    d = Thing()
    d.bar('M196 34L96 176', '#FFFBE0', 10, 5)
    d.shape('M106 154Q126 166 112 190Q86 232 62 222Q40 210 62 170Q78 140 106 154z', METAL, 6)
    d.disc(198, 32, 12, METAL, 4)
    d.shine('M72 178Q60 196 66 206', 7, .9)
    return d


# ---- charms

@thing
def wishbone():
    d = Thing()
    d.bar('M46 232Q28 120 116 70L128 28L140 70Q228 120 210 232', '#FFF4DC', 25, 6)
    d.disc(128, 36, 20, '#FFFFFF #F0D8A8')
    d.shine('M44 200Q42 130 108 88', 7, .9)
    return d


@thing
def penny(tone='amber'):
    d = Thing()
    d.disc(128, 128, 118, '#FFD8A8 #E08A4A@.45 #8A3C10', 6)
    d.disc(128, 128, 96, '#C06A30 #F0A868', 4)
    d.text(128, 176, '1', 140, '#FFE0B8', '#7A3410', 10)
    for a in range(0, 360, 20):
        d.add(f'<circle cx="{128 + 107 * math.cos(math.radians(a)):.0f}" cy="{128 + 107 * math.sin(math.radians(a)):.0f}" r="4" fill="#FFE4C0"/>')
    d.shine('M48 100Q66 54 110 42', 9, .9)
    return d


@thing
def dream_catcher(tone='sapphire'):
    d = Thing()
    light, main, deep, _ = tone_colours(tone)
    for width, colour in ((22, INK), (13, '#B8703A')):
        d.add(f'<circle cx="128" cy="88" r="72" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    for r, turn in ((66, 0), (48, 22.5), (32, 0), (18, 22.5)):
        points = ' '.join(f'{128 + r * math.cos(math.radians(a + turn)):.0f},{88 + r * math.sin(math.radians(a + turn)):.0f}' for a in range(0, 360, 45))
        d.add(f'<polygon points="{points}" fill="none" stroke="#FFF6E0" stroke-width="4"/>')
    d.disc(128, 88, 11, 'rose', 3)
    for x, y, size in ((70, 140, 1), (128, 158, 1.1), (186, 140, 1)):
        d.bar(f'M{x} {y - 10}V{y + 14}', '#B8703A', 4, 2)
        d.disc(x, y + 12, 7, 'gold', 3)
        d.shape(f'M{x} {y + 18}Q{x - 24 * size} {y + 54} {x} {y + 92 * size}Q{x + 24 * size} {y + 54} {x} {y + 18}z', f'{light} {main}@.5 {deep}', 4)
        d.add(f'<path d="M{x} {y + 24}V{y + 84}" stroke="#fff" stroke-width="3"/>')
    return d


@thing
def dragon_scale(tone='emerald'):
    """One that has come off: thick, ridged, with a glow in it."""
    light, main, deep, ink = tone_colours(tone)
    d = Thing()
    outline = 'M128 6L206 30Q240 64 232 130Q220 200 128 250Q36 200 24 130Q16 64 50 30z'
    for i, colours in enumerate((METAL, f'{main} {deep}', f'{light} {main}@.5 {deep}', f'{main} {deep}', f'#FFFBD0 {light}@.5 {main}')):
        share = (1, .88, .72, .5, .32)[i]
        d.add(f'<g transform="translate(128 {70 - 14 * i}) scale({share}) translate(-128 {-70 + 10 * i})">')
        d.shape(outline, colours, 7 if i == 0 else 5)
        d.add('</g>')
    d.shine('M48 120Q38 74 62 46', 9, .9)
    return d


@thing
def ferret_in_hat():
    """Looks out of a hat that isn't its own."""
    d = Thing()
    for x in (66, 190):
        d.disc(x, 62, 21, '#C89868 #7A5030')
        d.disc(x, 66, 10, '#FFC0B0', 0)
    d.shape('M128 30Q188 30 196 86Q200 118 176 142Q158 190 128 192Q98 190 80 142Q56 118 60 86Q68 30 128 30z', '#D8A878 #9A6A42', 6)
    d.add('<path d="M128 58Q150 46 184 72Q196 116 172 138Q154 184 128 186Q102 184 84 138Q60 116 72 72Q106 46 128 58z" fill="#FFF6E4"/>',
          '<path d="M66 92Q96 74 128 100Q160 74 190 92Q186 128 154 124Q138 122 128 112Q118 122 102 124Q70 128 66 92z" fill="#4A2E1E"/>')
    for x in (98, 158):
        d.add(f'<circle cx="{x}" cy="101" r="12" fill="#0A0220" stroke="#C8A070" stroke-width="2.500"/><circle cx="{x - 4}" cy="96" r="4.500" fill="#fff"/>')
    d.add('<path d="M116 142h24l-12 13z" fill="#FF8AA0" stroke="#12042A" stroke-width="4" stroke-linejoin="round"/><path d="M128 155q-9 13 -20 6M128 155q9 13 20 6" fill="none" stroke="#12042A" stroke-width="4" stroke-linecap="round"/>',
          '<path d="M96 146L62 138M96 156L64 160M160 146L194 138M160 156L192 160" stroke="#5A3A24" stroke-width="3" stroke-linecap="round"/>')
    d.shape('M54 184H202L190 252H66z', '#6A4AA8 #2E1A5A', 6)
    d.shape('M16 176Q128 206 240 176Q250 200 226 206Q128 226 30 206Q6 200 16 176z', '#7A5AC0 #3A2470', 6)
    d.shape('M60 212Q128 228 196 212L193 232Q128 246 63 232z', 'ruby', 4)
    for x in (78, 178):
        d.disc(x, 182, 17, '#8A5A38 #5A3420', 5, 14)
    return d


# ---- trades

@thing
def anvil():
    d = Thing()
    d.shape('M8 92H70V78H240Q236 120 172 128V168L208 206V226H62V206L98 168V132Q26 134 8 92z', IRON, 6)
    d.shine('M80 90H220', 7, .6)
    return d


@thing
def street_lamp():
    d = Thing(120, 320)
    glow(d, 60, 66, 60, '#FFE27A', 1)
    d.bar('M60 116V306', '#3A5A50', 13)
    d.shape('M30 300H90L98 318H22z', '#5A8A7A #1E3A34', 5)
    d.shape('M26 44H94L80 112H40z', '#FFFDE0 #FFC83A', 5)
    d.shape('M18 46L60 10L102 46z', '#5A8A7A #1E3A34', 5)
    d.shape('M36 108H84V122H36z', '#5A8A7A #1E3A34', 4)
    return d


@thing
def booth(text='TICKETS', tone='ruby'):
    """A counter under a sign; who sits in it stands behind."""
    d = Thing(300, 150)
    d.shape('M6 30H294V150H6z', tone, 6)
    d.add(''.join(f'<path d="M{x} 36V150" stroke="#FFF6D8" stroke-opacity=".35" stroke-width="12"/>' for x in range(32, 290, 40)))
    d.shape('M0 14H300V38H0z', WOOD, 5)
    d.add(box(56, 54, 188, 60, 12, f'fill="{d.linear("#FFFBE8 #FFE0A0")}" stroke="{INK}" stroke-width="5"'))
    d.text(150, 99, text, min(44, 300 / len(text)), 'ruby', outline=4)
    return d


@thing
def gear(tone='gold'):
    d = Thing()
    corners = []
    for i in range(40):
        a, r = 2 * math.pi * i / 40, 118 if i % 4 < 2 else 94
        corners.append(f'{128 + r * math.cos(a):.0f} {128 + r * math.sin(a):.0f}')
    d.shape('M' + 'L'.join(corners) + 'z', METAL if tone == 'gold' else tone, 6)
    d.disc(128, 128, 62, '#C8780A #FFD24A', 5)
    d.disc(128, 128, 24, '#2A0C54 #5A2A9A', 5)
    return d


@thing
def brush(tone='ruby'):
    """A signwriter's, with paint on it."""
    d = Thing(80, 256)
    d.bar('M40 110V246', '#E8A860', 13)
    d.shape('M22 84H58V126H22z', TIN, 5, True)
    d.shape('M22 86Q16 40 42 8Q66 40 58 86z', tone, 5)
    return d


@thing
def needle():
    """With a thread."""
    d = Thing()
    d.add('<path d="M190 40Q250 120 150 130T60 226" fill="none" stroke="#140636" stroke-width="12"/><path d="M190 40Q250 120 150 130T60 226" fill="none" stroke="#FF4C9C" stroke-width="7"/>')
    d.bar('M200 26L46 196', '#E8ECFF', 9, 4)
    d.add(f'<path d="M194 32L180 48" stroke="{INK}" stroke-width="4" stroke-linecap="round"/>')
    return d
