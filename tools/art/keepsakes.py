"""Cards: instruments, charms, animals and tools."""
import math

from drawing import INK, METAL, box, glow, star, tone_colours
from icons import load_icon
from things import DARK_WOOD, IRON, TIN, WOOD, Thing, add_wheel, thing


# ---- music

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
        d.add('<path d="M30 96L66 212L102 110L138 222L174 108L208 206L228 96" fill="none" stroke="#FFE9A0" '
              'stroke-width="7" stroke-linejoin="round"/>')
    d.shape('M20 70V96Q128 142 236 96V70z', METAL, 5)
    d.disc(128, 72, 108, '#FFFFFF #F4E4C4', 5, 34)
    for x in (46, 92, 164, 210):
        d.disc(x, 106 + 12 * (1 - abs(x - 128) / 90), 7, TIN, 3)
    return d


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
    d.add(f'<polygon points="{star(128, 130, 54, 25, 5)}" fill="{d.fill(tone)}" stroke="{INK}" stroke-width="5" '
          'stroke-linejoin="round"/>')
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
        add_wheel(d, x, 216, 34, 'sapphire', 8)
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
        d.add(f'<ellipse cx="{x}" cy="128" rx="{r * .34:.0f}" ry="{r}" '
              f'fill="{d.linear(f"#FFFFFF/.85 {colour}/.75@.5 {colour}/.95")}" stroke="{INK}" stroke-width="4"/>',
              f'<path d="M{x - r * .2:.0f} {128 - r * .5:.0f}Q{x - r * .26:.0f} 128 {x - r * .16:.0f} '
              f'{128 + r * .5:.0f}" stroke="#fff" stroke-width="5" fill="none" stroke-linecap="round"/>')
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
def penny():
    d = Thing()
    d.disc(128, 128, 118, '#FFD8A8 #E08A4A@.45 #8A3C10', 6)
    d.disc(128, 128, 96, '#C06A30 #F0A868', 4)
    d.text(128, 176, '1', 140, '#FFE0B8', '#7A3410', 10)
    for a in range(0, 360, 20):
        d.add(f'<circle cx="{128 + 107 * math.cos(math.radians(a)):.0f}" '
              f'cy="{128 + 107 * math.sin(math.radians(a)):.0f}" r="4" fill="#FFE4C0"/>')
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
        d.shape(f'M{x} {y + 18}Q{x - 24 * size} {y + 54} {x} {y + 92 * size}Q{x + 24 * size} {y + 54} {x} {y + 18}z',
                f'{light} {main}@.5 {deep}', 4)
        d.add(f'<path d="M{x} {y + 24}V{y + 84}" stroke="#fff" stroke-width="3"/>')
    return d


@thing
def dragon_scale(tone='emerald'):
    """One that has come off: thick, ridged, with a glow in it."""
    light, main, deep, _ = tone_colours(tone)
    d = Thing()
    outline = 'M128 6L206 30Q240 64 232 130Q220 200 128 250Q36 200 24 130Q16 64 50 30z'
    for i, colours in enumerate((METAL, f'{main} {deep}', f'{light} {main}@.5 {deep}', f'{main} {deep}',
                                 f'#FFFBD0 {light}@.5 {main}')):
        share = (1, .88, .72, .5, .32)[i]
        d.add(f'<g transform="translate(128 {70 - 14 * i}) scale({share}) translate(-128 {-70 + 10 * i})">')
        d.shape(outline, colours, 7 if i == 0 else 5)
        d.add('</g>')
    d.shine('M48 120Q38 74 62 46', 9, .9)
    return d


# ---- animals

@thing
def sparrow():
    d = Thing()
    d.bar('M112 206L104 246M146 206L154 246M88 246H114M140 246H168', '#E8905A', 6, 3)
    d.shape('M176 150L246 118L240 152L252 166L182 196z', '#9A6038 #4A2814', 6)
    d.shape('M118 26Q180 26 186 92Q222 126 206 172Q186 216 126 216Q62 214 58 150Q58 122 70 100Q56 30 118 26z',
            '#FFF6E4 #E8D0AC@.6 #C49A6A', 6)
    d.shape('M68 84Q58 26 118 24Q182 26 186 92Q176 118 150 116Q140 70 68 84z', '#B06A3A #7A4220', 5)
    d.add('<path d="M64 108Q84 100 104 112Q106 142 84 148Q62 140 64 108z" fill="#2A1A20"/>',
          '<path d="M66 84Q92 76 122 88" stroke="#2A1A20" stroke-width="10" stroke-linecap="round" fill="none"/>')
    d.shape('M72 84L24 102L70 114z', '#6A6A80 #2A2A40', 5)
    d.disc(106, 86, 11, '#0A0220', 0)
    d.add('<circle cx="102" cy="81" r="4" fill="#fff"/>')
    d.shape('M124 128Q178 108 214 150Q220 182 178 192Q134 190 124 128z', '#C8824A #7A4220', 5)
    d.add('<path d="M142 142Q166 140 190 156M146 160Q166 160 184 172" stroke="#FFF0D8" stroke-width="7" fill="none" '
          'stroke-linecap="round"/>')
    return d


@thing
def ferret_in_hat():
    """Looks out of a hat that isn't its own."""
    d = Thing()
    for x in (66, 190):
        d.disc(x, 62, 21, '#C89868 #7A5030')
        d.disc(x, 66, 10, '#FFC0B0', 0)
    d.shape('M128 30Q188 30 196 86Q200 118 176 142Q158 190 128 192Q98 190 80 142Q56 118 60 86Q68 30 128 30z',
            '#D8A878 #9A6A42', 6)
    d.add('<path d="M128 58Q150 46 184 72Q196 116 172 138Q154 184 128 186Q102 184 84 138Q60 116 72 72Q106 46 128 58z" '
          'fill="#FFF6E4"/>',
          '<path d="M66 92Q96 74 128 100Q160 74 190 92Q186 128 154 124Q138 122 128 112Q118 122 102 124Q70 128 66 92z" '
          'fill="#4A2E1E"/>')
    for x in (98, 158):
        d.add(f'<circle cx="{x}" cy="101" r="12" fill="#0A0220" stroke="#C8A070" stroke-width="2.500"/><circle '
              f'cx="{x - 4}" cy="96" r="4.500" fill="#fff"/>')
    d.add('<path d="M116 142h24l-12 13z" fill="#FF8AA0" stroke="#12042A" stroke-width="4" '
          'stroke-linejoin="round"/><path d="M128 155q-9 13 -20 6M128 155q9 13 20 6" fill="none" stroke="#12042A" '
          'stroke-width="4" stroke-linecap="round"/>',
          '<path d="M96 146L62 138M96 156L64 160M160 146L194 138M160 156L192 160" stroke="#5A3A24" stroke-width="3" '
          'stroke-linecap="round"/>')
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
def cog(tone='gold'):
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
    d.add('<path d="M190 40Q250 120 150 130T60 226" fill="none" stroke="#140636" stroke-width="12"/><path d="M190 '
          '40Q250 120 150 130T60 226" fill="none" stroke="#FF4C9C" stroke-width="7"/>')
    d.bar('M200 26L46 196', '#E8ECFF', 9, 4)
    d.add(f'<path d="M194 32L180 48" stroke="{INK}" stroke-width="4" stroke-linecap="round"/>')
    return d
