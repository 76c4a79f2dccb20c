"""Cards: the fair when the lamps are lit. Fortunes, the ring, the pier, fire in the sky."""
import math
import random

from drawing import INK, METAL, TONES, box, choose, glow, sparkle, star, tone_colours
from icons import load_icon
from things import IRON, PAPER, SKINS, TIN, Thing, add_wheel, glowing, thing


# ---- fortunes

@thing
def sleeping_cat():
    d = Thing()
    fur = '#5A4A8A #2E2450@.5 #140A2C'
    d.disc(128, 216, 118, 'ruby', 6, 30)
    d.shape('M24 180Q26 96 128 92Q232 96 234 176Q230 216 128 218Q30 216 24 180z', fur, 6)
    d.bar('M226 176Q224 214 160 212Q120 212 96 204', '#3A2E66', 20)
    d.shape('M30 150L34 92L66 116Q84 112 100 118L132 96L134 152Q140 200 84 202Q26 200 30 150z', fur, 6)
    d.add('<path d="M42 110l18 14l-16 14zM124 112l-16 12l16 14z" fill="#E88AB8"/><path d="M50 158q12 12 24 0M94 158q12 '
          '12 24 0" fill="none" stroke="#FFE27A" stroke-width="6" stroke-linecap="round"/>',
          '<path d="M78 172h12l-6 7z" fill="#FF9AC0"/><path d="M84 179q-8 10 -16 4M84 179q8 10 16 4" fill="none" '
          'stroke="#B8A8E8" stroke-width="4" stroke-linecap="round"/>')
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
    corners = [tuple(map(float, corner.split(','))) for corner in star(128, 138, 60, 25, 5).split()]
    for i, (x, y) in enumerate(corners):  # a leaf along each edge
        next_x, next_y = corners[(i + 1) % len(corners)]
        turn = math.degrees(math.atan2(next_y - y, next_x - x))
        d.add(f'<path d="M-18 0Q0 -9 18 0Q0 9 -18 0z" fill="#2E4A0A" stroke="#14240A" stroke-width="2" '
              f'transform="translate({(x + next_x) / 2:.0f} {(y + next_y) / 2:.0f}) rotate({turn:.0f})"/>')
    d.shine('M72 112Q82 86 108 76', 7)
    return d


@thing
def arcana(tone='sapphire', icon='noto:first-quarter-moon-face'):
    """A fortune teller's card."""
    _, main, deep, ink = tone_colours(tone)
    d = Thing(200, 290)
    d.add(box(6, 6, 188, 278, 20, f'fill="{d.linear("#FFF8E0 #F0D8A0")}" stroke="{INK}" stroke-width="6"'),
          box(20, 20, 160, 250, 12, f'fill="{d.radial(f"{main} {deep}@.6 {ink}", .5, .42, .7)}" '
                                    f'stroke="{d.linear(METAL)}" stroke-width="6"'))
    for a in range(0, 360, 30):
        x, y = 100 + 76 * math.sin(math.radians(a)), 126 - 76 * math.cos(math.radians(a))
        d.add(f'<polygon points="{star(x, y, 9, 4, 4)}" fill="#FFE27A"/>')
    d.put_apart(load_icon(icon), 44, 70, 112)
    d.add('<path d="M34 250Q68 206 100 238Q134 206 166 250z" fill="#0A0430" opacity=".8"/>')
    d.text(100, 258, 'XVIII', 24, '#FFE9A0')
    return d


@glowing
def palm_lines():
    """Lies over an open hand."""
    d = Thing()
    d.add('<g fill="none" stroke="#FFE27A" stroke-width="6" stroke-linecap="round"><path d="M76 150Q110 128 168 140M80 '
          '174Q120 160 160 172M104 206Q98 170 122 136"/></g>')
    for x, y, r in ((128, 156, 22), (74, 70, 11), (112, 40, 11), (150, 40, 11), (190, 66, 11), (44, 150, 11)):
        d.add(f'<polygon points="{star(x, y, r, r * .42, 5)}" fill="#FFF6C0" stroke="#E08A10" stroke-width="3" '
              'stroke-linejoin="round"/>')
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
    'hang': ((128, 96), (128, 128), (120, 190), ((84, 22), (86, 74)), ((172, 22), (170, 74)), ((54, 218), (92, 236)),
             ((40, 190), (78, 214))),
    'walk': ((128, 40), (128, 72), (126, 140), ((216, 66), (176, 92)), ((38, 66), (80, 92)), ((96, 244), (100, 190)),
             ((170, 240), (162, 188))),
    'fly': ((206, 74), (178, 92), (112, 138), ((250, 22), (222, 52)), ((214, 140), (180, 138)), ((14, 196), (62, 172)),
            ((30, 226), (76, 196))),
    'lift': ((128, 92), (128, 122), (128, 184), ((214, 40), (204, 102)), ((42, 40), (52, 102)), ((78, 250), (72, 208)),
             ((178, 250), (184, 208))),
}


@thing
def acrobat(pose='walk', tone='ruby', skin='tan', hair='#5A2A10', bun=''):
    """A whole figure in a sequined suit."""
    head, neck, hip, *limbs = choose(pose, POSES, 'pose')
    light, main, _, _ = tone_colours(tone)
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
    d.add(f'<path d="M{x - 25} {y - 2}Q{x - 14} {y - 34} {x} {y - 20}Q{x + 16} {y - 34} {x + 25} {y - 2}Q{x + 8} '
          f'{y - 14} {x} {y - 14}Q{x - 10} {y - 14} {x - 25} {y - 2}z" fill="{hair}"/>',
          f'<circle cx="{x - 9}" cy="{y + 4}" r="3.500" fill="{INK}"/><circle cx="{x + 9}" cy="{y + 4}" r="3.500" '
          f'fill="{INK}"/>',
          f'<path d="M{x - 8} {y + 13}Q{x} {y + 21} {x + 8} {y + 13}" fill="none" stroke="{INK}" stroke-width="3.500" '
          'stroke-linecap="round"/>')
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
    d.shape('M40 112H196L206 104H226V208H206L196 200H40Q4 156 40 112z', f'{TONES[tone][0]} {TONES[tone][1]}@.35 '
            f'{TONES[tone][2]}', 6)
    d.disc(226, 156, 16, '#0A0220 #3A1440', 6, 52)
    for x in (72, 150):
        d.shape(f'M{x} 110H{x + 16}V202H{x}z', METAL, 4)
    d.add(f'<polygon points="{star(118, 156, 30, 14, 5)}" fill="#FFE27A" stroke="{INK}" stroke-width="4" '
          'stroke-linejoin="round"/></g>')
    add_wheel(d, 96, 200, 50, 'gold')
    return d


# ---- the pier

@thing
def deckchair(tone='sapphire'):
    d = Thing()
    _, main, _, _ = tone_colours(tone)
    d.bar('M216 60L60 244M40 120L220 244', '#E8A860', 13)
    for i in range(6):
        x = i * 20
        d.add(f'<path d="M{70 + x} {18 + i * 4}Q{96 + x * .9} {150 + i * 3} {24 + x} {152 + i * 12}" fill="none" '
              f'stroke="{INK if i == 0 else main if i % 2 else "#FFFDF4"}" stroke-width="22"/>')
    d.add(f'<path d="M60 16L180 40" stroke="{INK}" stroke-width="21" stroke-linecap="round"/><path d="M60 16L180 40" '
          'stroke="#E8A860" stroke-width="12" stroke-linecap="round"/>',
          f'<path d="M12 150L134 222" stroke="{INK}" stroke-width="21" stroke-linecap="round"/><path d="M12 150L134 '
          '222" stroke="#E8A860" stroke-width="12" stroke-linecap="round"/>')
    return d


@thing
def paper_boat():
    d = Thing()
    d.shape('M14 132L128 160L242 132L196 214H60z', '#FFFFFF #D4E4FF@.6 #8AB0F0', 6)
    d.shape('M128 26L188 146L128 160L68 146z', '#FFFFFF #C8DCFF', 6)
    d.add(f'<path d="M128 28V158" stroke="{INK}" stroke-opacity=".5" stroke-width="4"/><path d="M128 28L188 146L128 '
          '160z" fill="#7AA4F0" opacity=".5"/>',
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
    d.shape('M108 26H148V78Q186 96 186 132V214Q186 236 164 236H92Q70 236 70 214V132Q70 96 108 78z',
            '#F0FFF4 #9AE8C0@.5 #3AA87A', 6)
    d.shape('M96 118H160V212H96z', PAPER, 4)
    d.shape('M90 112H166V128H90z', PAPER, 4)
    d.shape('M90 202H166V218H90z', PAPER, 4)
    d.shape('M94 156H162V172H94z', 'ruby', 3)
    d.shape('M110 6H146V34H110z', '#F0C48A #A86A38', 5)
    d.shine('M84 128V206', 9, .9)
    d.add('</g>')
    return d


@glowing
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
              f'<ellipse cx="{x:.0f}" cy="{y + 3:.0f}" rx="11" ry="14" '
              f'fill="{d.radial(f"#fff {colour}@.75", .4, .35, .7)}" stroke="{INK}" stroke-width="2"/>')
    return d


# ---- fire in the sky

@glowing
def firework(kind='burst', colour='#FFD24A', second='#FFFFFF'):
    d = Thing(320, 320)
    draw = random.Random(colour + kind)
    c = 160
    glow(d, c, c, 158, colour, .6)
    paths, dots = '', []
    if kind == 'wheel':  # sparks leave a turning wheel
        for i in range(16):
            a = 2 * math.pi * i / 16
            points = [(c + (36 + 7.4 * k) * math.cos(a + k * .075),
                       c + (36 + 7.4 * k) * math.sin(a + k * .075)) for k in range(16)]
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
    d.add(f'<g fill="none" stroke-linecap="round"><path d="{paths}" stroke="{colour}" stroke-width="7" opacity=".5" '
          f'filter="{d.blur(3)}"/>',
          f'<path d="{paths}" stroke="{colour}" stroke-width="4.500"/><path d="{paths}" stroke="{second}" '
          'stroke-width="1.800"/></g>',
          *(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{draw.uniform(4, 6.5):.1f}" '
            f'fill="{draw.choice((second, "#FFFFFF", colour))}"/>' for x, y in dots))
    glow(d, c, 96 if kind == 'rain' else c, 44, '#FFFFFF', 1)
    return d


@thing
def skyrocket(tone='ruby'):
    d = Thing(90, 256)
    d.bar('M45 120V250', '#E8A860', 8)
    d.shape('M20 60H70V160H20z', tone, 5)
    d.add('<path d="M20 84L70 66V84L20 102zM20 120L70 102V120L20 138z" fill="#FFF6D8"/>')
    d.shape('M12 64L45 6L78 64z', 'gold', 5)
    return d


@thing
def spark_stick():
    """What the children hold."""
    d = Thing(60, 256)
    d.bar('M30 10V250', '#8A90B8', 6, 3)
    d.bar('M30 10V130', '#4A4C6A', 11, 3)
    return d


@glowing
def moon(colour='#FFF0C0'):
    d = Thing()
    glow(d, 128, 128, 126, colour, .6)
    d.add(f'<circle cx="128" cy="128" r="66" fill="{d.radial(f"#FFFFFF {colour}", .4, .35, .8)}"/>',
          *(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#C8A870" opacity=".3"/>' for x, y,
            r in ((108, 108, 13), (150, 128, 17), (118, 156, 10))))
    return d


@glowing
def shine(colour='#FFE9A0'):
    d = Thing()
    glow(d, 128, 128, 126, colour, .9)
    return d


@glowing
def sparks(seed='1', count='9'):
    d = Thing(300, 300)
    draw = random.Random(seed)
    for _ in range(int(count)):
        sparkle(d, round(draw.uniform(24, 276)), round(draw.uniform(24, 276)), round(draw.uniform(9, 22)))
    return d


@glowing
def paper(seed='1', count='70'):
    """Confetti in the air."""
    d = Thing(300, 400)
    draw = random.Random(seed)
    for _ in range(int(count)):
        x, y, size = draw.uniform(0, 300), draw.uniform(0, 400), draw.uniform(7, 15)
        colour = draw.choice(('#FFE66A', '#FF5AA8', '#5AD0FF', '#FFFFFF', '#8AF06A', '#FF8A3A'))
        d.add(f'<rect x="{x:.0f}" y="{y:.0f}" width="{size:.0f}" height="{size * .62:.0f}" rx="2" fill="{colour}" '
              f'stroke="{INK}" stroke-opacity=".5" stroke-width="1.500" '
              f'transform="rotate({draw.uniform(0, 180):.0f} {x:.0f} {y:.0f})"/>')
    return d
