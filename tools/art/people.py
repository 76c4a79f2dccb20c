"""Portraits of the people of the fair, put together from words: "person tan white moustache beret apron emerald ruby".
The first tone is that of the clothes, the second the hat's."""
from drawing import INK, METAL, star, tone_colours
from things import SKINS, Thing, thing

HAIR = {'black': ('#4A4068', '#1C1430'), 'brunette': ('#9A5A2E', '#5A2C10'), 'blond': ('#FFE08A', '#D89A2A'),
        'ginger': ('#FF9A4A', '#B84A10'),
        'white': ('#FFFFFF', '#C4CCE4')}
STYLES = 'short', 'bald', 'long', 'bun', 'curls'
HATS = 'top_hat', 'beret', 'cap', 'scarf', 'toque', 'bowler', 'souwester', 'shako', 'straw', 'goggles', 'helmet'
FACES = 'beard', 'moustache', 'clown', 'glasses', 'earrings', 'old'
CLOTHES = 'coat', 'apron', 'uniform', 'jersey', 'leotard', 'shawl'


@thing
def person(*words):
    skin, hair, style = 'tan', 'brunette', 'short'
    has, tones = set(), []
    for word in words:
        if word in SKINS:
            skin = word
        elif word in HAIR:
            hair = word
        elif word in STYLES:
            style = word
        elif word in HATS + FACES + CLOTHES:
            has.add(word)
        else:
            tone_colours(word)
            tones.append(word)
    tone, hat_tone = (*tones, *tones, 'ruby', 'ruby')[:2]
    d = Thing(256, 340)
    d.add('<g transform="translate(0 40)">')  # room for hats
    pale, middle, shade = SKINS[skin]
    if 'clown' in has:
        pale, middle, shade = '#FFFFFF', '#FFF0EA', '#E0B0B0'
    top, low = HAIR[hair]
    _add_back_hair(d, style, top, low)
    add_clothes(d, has, tone, middle, shade)
    for x in (68, 188):  # ears
        d.disc(x, 118, 14, f'{pale} {middle}', 5)
    d.shape('M128 42Q190 44 190 112Q188 180 128 186Q68 180 66 112Q66 44 128 42z', f'{pale} {middle}@.65 {shade}', 6)
    _add_face(d, has, hair, middle, shade)
    _add_hair(d, style, top, low)
    add_hat(d, has, hat_tone)
    d.add('</g>')
    return d


def _add_back_hair(d, style, top, low):
    if style == 'long':
        d.shape('M128 26Q214 28 212 120Q212 190 222 222H34Q44 190 44 120Q42 28 128 26z', f'{top} {low}', 6)
    elif style == 'bun':
        d.disc(128, 26, 32, f'{top} {low}', 6)
    elif style == 'curls':
        for x, y in ((58, 72), (198, 72), (46, 112), (210, 112), (56, 150), (200, 150)):
            d.disc(x, y, 29, f'{top} {low}', 5)


def _add_hair(d, style, top, low):
    if style == 'bald':
        d.shape('M64 122Q54 94 70 76Q78 96 76 122zM192 122Q202 94 186 76Q178 96 180 122z', f'{top} {low}', 4)
        d.shine('M100 58Q114 50 130 52', 8, .6)
        return
    if style == 'curls':
        for x, y in ((84, 56), (128, 44), (172, 56)):
            d.disc(x, y, 30, f'{top} {low}', 5)
        return
    d.shape('M62 112Q50 28 128 26Q206 28 194 112Q186 84 166 74Q138 88 100 76Q74 84 62 112z', f'{top} {low}', 5)
    d.shine('M84 54Q104 36 136 38', 6, .4)


def _add_face(d, has, hair, middle, shade):
    if 'clown' in has:
        d.add('<path d="M84 84Q100 56 116 84V134Q100 156 84 134zM140 84Q156 56 172 84V134Q156 156 140 134z" '
              'fill="#3A9AFF"/>')
    for x in (100, 156):
        d.add(f'<ellipse cx="{x}" cy="110" rx="10" ry="12" fill="{INK}"/><circle cx="{x - 3}" cy="105" r="4" '
              'fill="#fff"/>',
              f'<ellipse cx="{x + (-14 if x < 128 else 14)}" cy="136" rx="13" ry="8" fill="#FF6A6A" opacity=".4"/>')
    brow = HAIR[hair][1] if hair != 'white' else '#A8B0C8'
    d.add(f'<path d="M86 92Q100 82 114 90M142 90Q156 82 170 92" fill="none" stroke="{brow}" stroke-width="7" '
          'stroke-linecap="round"/>')
    if 'old' in has:
        d.add('<path d="M84 124Q92 130 102 128M154 128Q164 130 172 124M104 70Q128 64 152 70" fill="none" '
              f'stroke="{shade}" stroke-width="4" stroke-linecap="round"/>')
    if 'beard' in has:
        top, low = HAIR[hair]
        d.shape('M68 124Q84 148 102 142Q128 132 154 142Q172 148 188 124Q194 196 160 210Q128 226 96 210Q62 196 68 124z',
                f'{top} {low}', 5)
    if 'clown' in has:
        d.shape('M84 146Q128 136 172 146Q166 180 128 182Q90 180 84 146z', 'ruby', 4)
        d.add('<path d="M98 154Q128 148 158 154Q150 168 128 168Q106 168 98 154z" fill="#fff"/>')
        d.disc(128, 126, 23, 'ruby', 5)
        d.add('<ellipse cx="120" cy="117" rx="8" ry="6" fill="#fff" opacity=".9"/>')
        return
    d.add(f'<path d="M104 152Q128 174 152 152Q140 160 128 160Q116 160 104 152z" fill="#8A1E2A" stroke="{INK}" '
          'stroke-width="4" stroke-linejoin="round"/>')
    if 'moustache' in has:
        top, low = HAIR[hair]
        d.shape('M128 138Q104 128 92 144Q80 156 64 144Q70 170 100 164Q120 160 128 150Q136 160 156 164Q186 170 192 '
                '144Q176 156 164 144Q152 128 128 138z', f'{top} {low}', 4)
    d.disc(128, 126, 13, f'{middle} {shade}', 0, 11)
    d.add(f'<path d="M116 130Q128 140 140 130" fill="none" stroke="{INK}" stroke-width="4" stroke-linecap="round"/>')
    if 'glasses' in has:
        for x in (100, 156):
            d.add(f'<circle cx="{x}" cy="110" r="23" fill="#CFF0FF" fill-opacity=".16" stroke="{INK}" '
                  f'stroke-width="8"/><circle cx="{x}" cy="110" r="23" fill="none" stroke="#FFC84A" stroke-width="4"/>')
        d.add(f'<path d="M122 106Q128 101 134 106" fill="none" stroke="{INK}" stroke-width="6"/>')
    if 'earrings' in has:
        for x in (64, 192):
            d.disc(x, 146, 13, METAL, 4)
            d.disc(x, 146, 5, INK, 0)


def add_clothes(d, has, tone, middle, shade):
    light, main, deep, _ = tone_colours(tone)
    cloth = f'{light} {main}@.4 {deep}'
    shoulders = 'M12 306Q8 226 66 206Q100 194 104 182H152Q156 194 190 206Q248 226 244 306z'
    d.shape(shoulders, f'{middle} {shade}' if 'leotard' in has else cloth, 6)
    if 'leotard' in has:
        d.shape('M60 306V236Q70 212 88 204Q128 262 168 204Q186 212 196 236V306z', cloth, 5)
        d.add(f'<polygon points="{star(128, 276, 22, 10, 5)}" fill="#FFE27A"/>')
        return
    d.shape('M104 180H152V196Q128 220 104 196z', f'{shade} {middle}', 4)
    if 'jersey' in has:
        d.add(f'<g clip-path="{d.clip(f"""<path d="{shoulders}"/>""")}"><path d="M0 232Q128 214 256 232M0 260Q128 242 '
              '256 260M0 288Q128 270 256 288" stroke="#FFFFFF" stroke-width="13" fill="none"/></g>')
    elif 'apron' in has:
        d.shape('M84 306V232Q128 250 172 232V306z', '#FFFFFF #E0D4F4', 5)
        d.bar('M86 234L74 206M170 234L182 206', '#FFFFFF', 8, 3)
    elif 'shawl' in has:
        d.shape('M20 300Q30 226 92 198Q128 240 164 198Q226 226 236 300Q180 262 128 306Q76 262 20 300z',
                'amethyst' if tone != 'amethyst' else 'rose', 5)
        for x, y in ((60, 262), (96, 250), (160, 250), (196, 262)):
            d.disc(x, y, 7, METAL, 3)
    elif 'uniform' in has:
        for x, sx in ((42, 1), (214, -1)):
            d.shape(f'M{x - 26 * sx} 240Q{x - 20 * sx} 212 {x + 26 * sx} 212L{x + 22 * sx} 232Q{x} 230 {x - 26 * sx} 240z', METAL, 4)
        for y in (226, 252, 278):
            d.bar(f'M98 {y}H158', '#FFD24A', 6, 2)
            for x in (96, 160):
                d.disc(x, y, 6, METAL, 2)
    else:
        d.shape('M100 196L128 246L156 196L166 204L128 306L90 204z', '#FFFFFF #E4DCF4', 4)
        d.shape('M128 224L104 210V240zM128 224L152 210V240z', 'gold' if tone != 'gold' else 'ruby', 4)
        d.shape('M92 202L78 226L116 306H122zM164 202L178 226L140 306H134z', f'{main} {deep}', 4)


def add_hat(d, has, tone):
    light, main, deep, _ = tone_colours(tone)
    cloth = f'{light} {main}@.45 {deep}'
    if 'top_hat' in has:
        d.shape('M74 76L66 -2Q128 -16 190 -2L182 76z', '#6A5AA0 #2A1C50@.5 #140A30', 6)
        d.shape('M72 50H184L182 76H74z', cloth, 4)
        d.shape('M34 66Q128 98 222 66Q232 84 214 90Q128 112 42 90Q24 84 34 66z', '#7A6AB0 #2E2058', 6)
    elif 'bowler' in has:
        d.shape('M70 76Q66 4 128 4Q190 4 186 76z', cloth, 6)
        d.shape('M42 66Q128 94 214 66Q224 82 206 88Q128 106 50 88Q32 82 42 66z', cloth, 6)
        d.shine('M90 40Q98 20 120 18', 7, .5)
    elif 'beret' in has:
        d.shape('M52 82Q30 20 118 10Q222 4 218 58Q212 78 190 82Q128 62 52 82z', cloth, 6)
        d.bar('M132 12L138 -4', main, 6, 3)
        d.shine('M74 50Q88 28 122 24', 7, .5)
    elif 'cap' in has:
        d.shape('M60 76Q56 14 128 12Q200 14 196 76z', cloth, 6)
        d.shape('M52 70Q128 48 204 70Q214 92 190 94Q128 76 66 94Q42 92 52 70z', '#3A2C66 #1A0E3A', 5)
        d.disc(128, 46, 13, METAL, 4)
    elif 'scarf' in has:
        d.shape('M54 100Q40 10 128 12Q216 10 202 100Q186 66 128 64Q70 66 54 100z', cloth, 6)
        for x, y in ((82, 48), (128, 34), (174, 48), (104, 56), (152, 56)):
            d.disc(x, y, 6, 'gold', 2)
        for x in range(72, 200, 16):
            d.disc(x, round(72 + abs(x - 128) ** 2 * .006), 7, METAL, 3)
    elif 'toque' in has:
        for x, y, r in ((88, 14, 34), (168, 14, 34), (128, 2, 38)):
            d.disc(x, y + 8, r, '#FFFFFF #E4DCF4', 6)
        d.shape('M70 80L66 30Q128 44 190 30L186 80Q128 68 70 80z', '#FFFFFF #D8CCEC', 5)
    elif 'souwester' in has:
        d.shape('M62 80Q62 4 128 4Q194 4 194 80z', cloth, 6)
        d.shape('M24 104Q44 62 128 60Q212 62 232 104Q180 80 128 82Q76 80 24 104z', cloth, 6)
        d.shine('M86 42Q96 20 124 18', 7, .6)
    elif 'shako' in has:
        d.shape('M68 76L60 2Q128 -12 196 2L188 76z', cloth, 6)
        d.shape('M58 66Q128 92 198 66V84Q128 108 58 84z', '#2A1C50 #140A30', 5)
        d.add(f'<polygon points="{star(128, 38, 22, 10, 5)}" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="4" '
              'stroke-linejoin="round"/>')
        d.bar('M66 22Q128 44 190 22', '#FFD24A', 6, 3)
    elif 'straw' in has:
        d.shape('M74 72L78 18Q128 8 178 18L182 72z', '#FFF0B0 #E8B850', 6)
        d.shape('M74 48H182V74H74z', cloth, 4)
        d.shape('M26 74Q128 50 230 74Q236 90 216 92Q128 78 40 92Q20 90 26 74z', '#FFF0B0 #E0A840', 6)
    elif 'helmet' in has:
        d.shape('M58 88Q50 6 128 4Q206 6 198 88Q128 70 58 88z', cloth, 6)
        d.add(f'<polygon points="{star(128, 42, 24, 11, 5)}" fill="#FFF6D8" stroke="{INK}" stroke-width="4" '
              'stroke-linejoin="round"/>')
        d.shine('M80 50Q88 24 112 18', 8, .6)
    elif 'goggles' in has:
        d.bar('M62 70Q128 52 194 70', '#7A3A1A', 12, 4)
        for x in (102, 154):
            d.disc(x, 62, 22, METAL, 5)
            d.disc(x, 62, 14, '#E8FAFF #5AC0F0', 3)


@thing
def fist(skin='tan'):
    """Holds what a person works with."""
    pale, middle, shade = SKINS[skin]
    d = Thing()
    d.shape('M50 90Q48 50 92 50H176Q212 52 212 92V160Q210 206 160 206H96Q50 204 50 160z', f'{pale} {middle}@.6 {shade}',
            11)
    d.add(f'<path d="M92 64V150M132 64V150M172 64V150" stroke="{shade}" stroke-width="10" stroke-linecap="round"/>')
    d.shape('M44 118Q46 96 74 100L122 112Q138 130 118 142L66 150Q44 146 44 118z', f'{pale} {middle}', 9)
    return d
