"""Cards: the first day of the fair, its stalls and its carousel."""
import math
import random

from drawing import INK, METAL, box, star, tone_colours
from icons import load_icon
from things import DARK_WOOD, IRON, PAPER, TIN, WOOD, Thing, add_wheel, glowing, thing


# ---- the first day

@thing
def golden_ticket():
    d = Thing(300, 190)
    d.shape('M14 20H286V62Q262 66 262 95Q262 124 286 128V170H14V128Q38 124 38 95Q38 66 14 62z',
            '#FFFBD0 #FFD94A@.3 #F0A010@.55 #FFE47A@.62 #E08A0A', 6)
    d.add('<path d="M56 36H244V154H56z" fill="none" stroke="#8A4A00" stroke-width="4"/><path d="M86 36V154M214 36V154" '
          'stroke="#8A4A00" stroke-width="4" stroke-dasharray="8 7"/>',
          f'<polygon points="{star(150, 80, 34, 16, 5)}" fill="#C8201E" stroke="#6A0A0A" stroke-width="4" '
          'stroke-linejoin="round"/>')
    d.text(150, 145, 'ADMIT ONE', 25, '#8A2A00', outline=0)
    d.shine('M24 28H190', 6)
    return d


@thing
def napkin():
    """A map on a napkin, with the ring of a cup."""
    d = Thing()
    d.shape('M30 34L226 20L240 214L44 236L14 200z', '#FFFFFF #F4F0FF@.6 #D4CCF0', 6)
    d.shape('M14 200L48 192L44 236z', '#D8D0F0 #B0A4DC', 5)
    d.add('<g fill="none" stroke-linecap="round" stroke-linejoin="round">', '<circle cx="180" cy="72" r="34" '
          'stroke="#B8743A" stroke-opacity=".55" stroke-width="8"/>',
          '<path d="M58 70Q90 50 100 90T150 130Q190 140 186 184" stroke="#2A50C0" stroke-width="8" '
          'stroke-dasharray="15 13"/>',
          '<path d="M172 172l32 30M204 172l-32 30" stroke="#E0203C" stroke-width="12"/>',
          '<path d="M40 96l16 -26l18 26zM92 186l20 -34l22 34zM124 186l14 -24l14 24z" stroke="#1C7A3A" stroke-width="6" '
          'fill="#9AE0A0"/></g>')
    return d


@glowing
def fog():
    d = Thing(360, 160)
    for x, y, rx, ry, opacity in ((110, 46, 84, 12, .8), (236, 66, 92, 13, .9), (120, 100, 92, 14, 1),
                                  (240, 116, 90, 13, .95)):
        d.add(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="#FFFFFF" opacity="{opacity}" '
              f'filter="{d.blur(7)}"/>')
    return d


# ---- sweets

@thing
def candyfloss(tone='rose'):
    light, main, _, _ = tone_colours(tone)
    d = Thing()
    d.shape('M112 168H146L132 254H126z', PAPER, 5, True)
    puffs = ((128, 62, 52), (76, 92, 46), (180, 92, 46), (98, 136, 46), (160, 136, 46), (128, 108, 56))
    d.add(f'<g fill="{INK}">', *(f'<circle cx="{x}" cy="{y}" r="{r + 5}"/>' for x, y, r in puffs), '</g>')
    for x, y, r in puffs:
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{d.radial(f"#FFFFFF {light}@.5 {main}", .4, .3, .75)}"/>')
    d.add('<path d="M66 92Q90 60 128 70Q176 84 158 116Q136 140 112 122Q100 106 124 100M94 152Q130 172 178 142M150 '
          f'40Q178 52 186 78" fill="none" stroke="{main}" stroke-opacity=".75" stroke-width="7" '
          'stroke-linecap="round"/>')
    d.shine('M62 82Q68 62 86 58M106 30Q120 20 136 24', 8, .95)
    return d


@thing
def toffee_apple(tone='ruby'):
    light, main, deep, _ = tone_colours(tone)
    d = Thing()
    d.bar('M128 78V14', '#F0C48A', 13)
    d.shape('M128 76Q186 40 222 92Q246 152 190 214Q128 244 66 214Q10 152 34 92Q70 40 128 76z',
            f'{light} {main}@.35 {deep}', 6)
    d.shape('M60 206Q36 232 60 236H196Q222 232 196 206Q128 238 60 206z', '#FFC45A #C86A10', 5)
    d.add('<path d="M128 78Q108 96 96 76M128 78Q146 96 160 76" fill="none" stroke="#5A0A12" stroke-opacity=".6" '
          'stroke-width="7" stroke-linecap="round"/>')
    d.add('<ellipse cx="80" cy="112" rx="17" ry="30" fill="#fff" opacity=".85" transform="rotate(24 80 112)"/><ellipse '
          'cx="72" cy="160" rx="8" ry="12" fill="#fff" opacity=".6"/>')
    return d


@thing
def popcorn_machine():
    d = Thing()
    d.add(box(46, 66, 164, 120, 6, f'fill="{d.linear("#FFF8C8 #FFC85A")}" stroke="{INK}" stroke-width="6"'))
    d.shape('M100 76h56l-8 26h-40z', TIN, 4)
    draw = random.Random(4)
    for i in range(46):
        x, y, r = draw.uniform(60, 196), 176 - draw.random() ** 1.6 * (62 if i < 40 else 90), draw.uniform(9, 13)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.0f}" fill="{draw.choice(("#FFFDF0", "#FFF2B8", "#FFE48A"))}" '
              'stroke="#C87A1A" stroke-width="2"/>')
    d.add('<path d="M60 76L60 176M74 76V140" stroke="#fff" stroke-opacity=".7" stroke-width="6" '
          'stroke-linecap="round"/>')
    d.shape('M30 66Q44 10 128 8Q212 10 226 66z', 'ruby', 6)
    d.text(128, 54, 'POP', 34, '#FFF6C8')
    d.shape('M36 184H220L210 222H46z', 'ruby', 6)
    d.add(box(36, 182, 184, 12, 5, f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="3"'))
    for x in (74, 182):
        add_wheel(d, x, 222, 28, 'gold', 8)
    return d


@thing
def gingerbread(text='LOVE'):
    heart = 'M128 236Q14 148 22 82Q32 20 88 26Q118 30 128 60Q138 30 168 26Q224 20 234 82Q242 148 128 236z'
    d = Thing()
    d.bar('M88 30Q128 -20 168 30', '#F2283C', 8)
    d.shape(heart, '#E8A050 #B8662A@.5 #7A3A14', 7)
    inner = f'transform="translate(128 128) scale(.84) translate(-128 -126)" fill="none" stroke-linecap="round" d="{heart}"'
    d.add(f'<path {inner} stroke="#7A3A14" stroke-width="17"/><path {inner} stroke="#FFFFFF" stroke-width="13" '
          'stroke-dasharray="1 17"/>')
    d.text(128, 132, text, min(62, 230 / len(text)), '#FFFFFF', '#E0306A', 12)
    for x, y, colour in ((128, 172, '#FF5A9A'), (78, 76, '#FFD24A'), (178, 76, '#6AE07A')):
        d.add(f'<polygon points="{star(x, y, 18, 9, 6)}" fill="{colour}" stroke="#fff" stroke-width="5" '
              'stroke-linejoin="round"/>')
    return d


@thing
def chestnuts():
    """Hot ones in a paper cone."""
    d = Thing()
    nut = load_icon('noto:chestnut')
    for x, y, size, turn in ((74, 62, 92, -24), (182, 62, 92, 24), (128, 44, 100, 4), (96, 98, 90, -10),
                             (164, 98, 90, 14)):
        d.add(f'<circle cx="{x}" cy="{y + 5}" r="{size * .47:.0f}" fill="{INK}"/>')
        d.put_apart(nut, x - size / 2, y - size / 2, size, f'transform="rotate({turn} {x} {y})"')
    d.shape('M16 104L240 104L142 250Q128 262 114 250z', '#FFF8E8 #F0C890@.6 #C08040', 6)
    d.add('<path d="M54 108L124 244M104 108L128 246M152 108L132 246M202 108L138 240" stroke="#E0303C" '
          'stroke-width="10" opacity=".9"/>')
    d.shape('M16 104Q128 146 240 104L232 122Q128 160 24 122z', '#FFFFFF #F0D8A8', 5)
    return d


@glowing
def steam():
    d = Thing(200, 200)
    for x, bend, opacity in ((50, 30, .75), (100, -34, .95), (150, 30, .75)):
        d.add(f'<path d="M{x} 190Q{x + bend} 150 {x} 110T{x} 20" fill="none" stroke="#FFFFFF" stroke-width="18" '
              f'stroke-linecap="round" opacity="{opacity}" filter="{d.blur(5)}"/>')
    return d


@thing
def waffle_iron():
    d = Thing()
    d.bar('M200 176L250 200M198 76L250 50', '#8A3A1A', 15)
    d.shape('M22 92Q22 22 112 20Q204 22 206 92Q112 124 22 92z', IRON, 6)
    d.shine('M44 74Q54 40 104 36', 8, .45)
    d.disc(114, 178, 98, IRON, 6, 56)
    d.disc(114, 168, 84, '#FFE08A #F0A02A@.5 #C86A10', 5, 45)
    lines = ''
    for dx in (-56, -28, 0, 28, 56):  # to the edge of the oval
        half = 45 * math.sqrt(1 - (dx / 84) ** 2)
        lines += f'M{114 + dx} {168 - half:.0f}v{2 * half:.0f}'
    for dy in (-24, 0, 24):
        half = 84 * math.sqrt(1 - (dy / 45) ** 2)
        lines += f'M{114 - half:.0f} {168 + dy}h{2 * half:.0f}'
    d.add(f'<path d="{lines}" stroke="#9A4A0A" stroke-width="7"/><path d="{lines}" stroke="#FFE9A8" '
          'stroke-width="2.500" transform="translate(-2 -2)"/>')
    d.put_apart(load_icon('noto:butter'), 84, 128, 60)
    return d


# ---- horses

@thing
def pole(turns='7'):
    """Twisted brass."""
    d = Thing(60, 400)
    d.shape('M14 0H46V400H14z', '#8A4A00 #FFE27A@.3 #FFFBD8@.42 #F0A020@.65 #7A3A00', 5, True)
    d.add(f'<g clip-path="{d.clip("""<path d="M16 0H44V400H16z"/>""")}">',
          ''.join(f'<path d="M10 {y + 34}L50 {y}" stroke="#7A3A00" stroke-opacity=".75" stroke-width="8"/><path d="M10 '
                  f'{y + 43}L50 {y + 9}" stroke="#FFFBD8" stroke-opacity=".8" stroke-width="3"/>'
                  for y in range(-30, 400, 400 // int(turns))), '</g>')
    return d


@thing
def bridle(tone='ruby'):
    """Lies over a horse's head as the icon horse-face has it."""
    d = Thing()
    _, main, _, _ = tone_colours(tone)
    d.bar('M66 148Q130 196 222 150M140 122Q152 88 142 52M140 122Q150 150 116 169M66 148L140 122M52 117Q60 144 72 170',
          main, 9, 3)
    for x, y in ((66, 148), (140, 122)):
        d.disc(x, y, 11, METAL, 4)
    return d


@glowing
def dapples():
    """On the same horse's coat."""
    d = Thing()
    for x, y, r in ((168, 118, 8), (158, 150, 9), (182, 146, 7), (140, 176, 8), (168, 178, 10), (194, 172, 7),
                    (136, 208, 9), (164, 212, 8), (192, 206, 10), (112, 138, 6), (90, 126, 5)):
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
        d.add('<path d="M128 226Q122 120 134 44M126 180l-24 -24M126 140l-26 -24M130 100l-18 -22M128 176l26 -26M130 '
              f'136l26 -26M132 98l20 -22" stroke="{deep}" stroke-width="4" fill="none"/></g>')
    d.disc(128, 232, 18, METAL)
    return d


@thing
def reins():
    """A painted strap with roses and bells."""
    d = Thing()
    for width, colour in ((60, INK), (49, '#B80E3C'), (36, '#F2384C')):
        d.add(f'<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    d.add('<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#FFE27A" stroke-width="46"/><path '
          'd="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#D81E48" stroke-width="37"/>',
          '<path d="M-10 60Q60 220 128 150Q196 70 266 190" fill="none" stroke="#FFFFFF" stroke-width="5" '
          'stroke-dasharray="3 15" stroke-linecap="round"/>')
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
            d.add(f'<path d="M54 {y}A74 24 0 0 1 112 {y - 23.5}M144 {y - 23.5}A74 24 0 0 1 202 {y}" stroke="{colour}" '
                  f'stroke-width="{width}"/>')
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
def fish_bowl():
    d = Thing()
    d.disc(128, 136, 112, '#E8FAFF #9AE0FF@.5 #3AA0E8', 6, 106)
    d.add('<path d="M22 104Q128 126 234 104Q250 190 190 226Q128 252 66 226Q6 190 22 104z" '
          f'fill="{d.linear("#7AE0FF #1E8AE8")}"/>',
          '<path d="M22 104Q128 126 234 104Q128 86 22 104z" fill="#CFF6FF"/>')
    d.shape('M70 232Q64 190 80 180Q96 196 92 236z', 'emerald', 4)
    d.disc(128, 136, 112, 'none', 6, 106)
    return d


@glowing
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
    d.shape('M38 14H72V56Q100 84 100 120V180Q100 194 86 194H24Q10 194 10 180V120Q10 84 38 56z',
            f'{deep} {main}@.2 {light}@.4 {main}@.7 {deep}', 6, True)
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
