"""What surrounds the reels of a machine: backdrop, cabinet, title."""
import math
import random

from drawing import INK, METAL, Svg, box, glow, rays, shadow, stops, tone_colours
from icons import load_icon
from symbols import symbol
from things import draw_thing
from ui import part

# A backdrop has room for every shape of screen: 2400 x 1080 is a long phone, 1920 x 1440 a tablet.
WIDTH, HEIGHT = 2400, 1440


def backdrop(sky, light='#FFB45A', hills=('#D8447E #FF9A5A', '#8A2488 #E0506E', '#3E1068 #5A1870'),
             skyline=(), things=(), garlands=(), beams=(), clouds=(), orb=(),
             horizon=860, shine=None, stars=170, lamps=45, seed=1):
    """A sky over hills and water. The reels hide x from 750 to 1650, five reels from 600 to 1800.

    hills     gradients, from the farthest; one that begins with "water" lies level and glitters
    skyline   shapes as [icon, x, size, number of the hill they stand behind]; the set noto is drawn fastest,
              since its icons bring no filters of their own
    things    shapes in front as [icon, x, y of the foot, size], and if the air colours them [..., colour, share]
    garlands  strings of lamps as [x, y, x, y, how far they sag]
    beams     searchlights as [x, lean, colour]
    clouds    as [x, y, width]
    orb       sun or moon as [x, y, radius, colour]
    shine     the height from which rays spread, else the horizon"""
    d = Svg(WIDTH, HEIGHT)
    d.sharpness, d.colours = 1, 0
    draw = random.Random(seed)
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.linear(sky)}"/>')
    source = horizon - 60 if shine is None else shine
    glow(d, WIDTH / 2, source + 20, 1250, light, .7, 620)
    rays(d, WIDTH / 2, source, 1500, 22, light, .22, .07)
    for x, lean, colour in beams:
        d.add(f'<path d="M{x - 14} {horizon + 60}L{x + lean - 150} 0H{x + lean + 150}L{x + 14} {horizon + 60}z" '
              f'fill="{d.linear(f"{colour}/0 {colour}/.3")}"/>')
    for _ in range(stars):
        x, y, r = draw.uniform(0, WIDTH), draw.uniform(0, horizon - 220), draw.uniform(.8, 2.8)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="#FFF4D8" opacity="{draw.uniform(.3, .95):.2f}"/>')
    if orb:
        x, y, r, colour = orb
        glow(d, x, y, r * 3.4, colour, .8)
        d.add(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{d.radial(f"#FFFFFF {colour}", .4, .35, .8)}"/>')
    for cloud in clouds:
        _add_cloud(d, *cloud)

    for i, colours in enumerate(hills):
        is_water = colours.startswith('water ')
        colours = colours.removeprefix('water ')

        def crest(x, top=horizon + 105 * i, height=0 if is_water else 60 - 14 * i, i=i):
            return top + height * (math.sin(x / (330 - 40 * i) + i * 2) * .6 + math.sin(x / 97 + i) * .2)

        colour, nearness = colours.split()[0], (i + 1) / len(hills)
        for name, x, size, _ in (shape for shape in skyline if shape[3] == i):
            glow(d, x, crest(x) - size * .3, size * .8, light, .5 * nearness)
            d.put(load_icon(name), x - size / 2, crest(x) - size * .88, size,
                  f'filter="{d.haze(colour, round(.96 - .6 * nearness, 2))}"')
        line = ' '.join(f'{x},{crest(x):.0f}' for x in range(0, WIDTH + 40, 20))
        d.add(f'<polygon points="0,{HEIGHT} {line} {WIDTH},{HEIGHT}" fill="{d.linear(colours)}"/>',
              f'<polyline points="{line}" fill="none" stroke="{light}" stroke-width="3" '
              f'opacity="{.35 * nearness:.2f}"/>')
        if is_water:
            _add_glitter(d, draw, crest(0), light)
        else:
            _add_lamps(d, draw, crest, nearness, lamps)
    for name, x, foot, size, *air in things:
        icon = load_icon(name)
        d.put_apart(icon, x - size / 2, foot - size * icon.height / icon.width, size,
                    f'filter="{d.haze(*air)}"' if air else '')
    for garland in garlands:
        _add_garland(d, *garland)
    return d


def thing(icon, width, air='', share=0):
    """A shape in front of a backdrop that moves by itself, and so has a picture of its own."""
    icon = draw_thing(icon)[0]
    d = Svg(width, round(width * icon.height / icon.width))
    d.put_apart(icon, 0, 0, width, f'filter="{d.haze(air, share)}"' if air else '')
    return d


def cloud(width=380):
    d = Svg(width, round(width * .42))
    _add_cloud(d, width / 2, width * .3, width)
    return d


def _add_cloud(d, x, y, width):
    fill = d.define(f'<linearGradient id="ID" gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="{y - width * .27:.0f}" '
                    f'y2="{y + width * .1:.0f}">{stops("#FFFFFF #C8E4FF")}</linearGradient>')
    height = width * .12
    puffs = ''.join(f'<circle cx="{x + dx * width:.0f}" cy="{y + dy * width:.0f}" r="{r * width:.0f}"/>'
                    for dx, dy, r in ((-.26, -.03, .11), (-.09, -.1, .17), (.13, -.06, .14), (.29, -.01, .09)))
    d.add(f'<g fill="{fill}" opacity=".8">', puffs,
          box(x - width / 2, y - height / 2, width, height, height / 2, ''), '</g>')


def _add_lamps(d, draw, crest, nearness, count):
    """Lamps and windows on a hill."""
    for _ in range(count):
        x = draw.uniform(0, WIDTH)
        y, r = crest(x) + draw.uniform(8, 90), draw.uniform(1.5, 3) * (1 + nearness)
        colour = draw.choice(('#FFE9A0', '#FFC45A', '#FF8AD0', '#8AE0FF'))
        glow(d, f'{x:.0f}', f'{y:.0f}', round(r * 4), colour, .5)
        d.add(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="#FFFBE8" opacity=".9"/>')


def _add_glitter(d, draw, top, light):
    """Light on water: short lines, wider and rarer towards the player."""
    path = ''
    for _ in range(230):
        near = draw.random() ** 1.6
        x, y, half = draw.uniform(0, WIDTH), top + 8 + near * 420, 8 + near * 60
        path += (f'M{x - half:.0f} {y:.0f}q{half:.0f} {2 + near * 7:.0f} {2 * half:.0f} 0'
                 f'q{-half:.0f} -2 {-2 * half:.0f} 0z')
    d.add(f'<path d="{path}" fill="{light}" opacity=".55"/>')


def _add_garland(d, x1, y1, x2, y2, sag):
    d.add(f'<path d="M{x1} {y1}Q{(x1 + x2) / 2} {(y1 + y2) / 2 + 2 * sag} {x2} {y2}" fill="none" stroke="#1A0640" '
          'stroke-width="4"/>')
    count = round(math.hypot(x2 - x1, y2 - y1) / 52)
    for i in range(1, count):
        t = i / count
        x, y = x1 + (x2 - x1) * t, y1 + (y2 - y1) * t + 4 * sag * t * (1 - t) + 11
        colour = ('#FFD24A', '#FF6AB0', '#6AD8FF', '#9AF06A')[i % 4]
        glow(d, f'{x:.0f}', f'{y:.0f}', 34, colour, .75)
        d.add(f'<rect x="{x - 4:.0f}" y="{y - 14:.0f}" width="8" height="8" rx="2" fill="#2A0C54"/>',
              f'<circle cx="{x:.0f}" cy="{y:.0f}" r="9" fill="{d.radial(f"#fff {colour}@.75", .4, .35, .7)}"/>')


def cabinet(tone='ruby'):
    """The frame round the reels, with a band for lamps; the reels cover its middle."""
    _, main, deep, _ = tone_colours(tone)
    d = part(240, 240, (40, 30, 40, 66), (60, 60))
    x, y, size = 40, 30, 240
    shadow(d, x, y, size, size, 46, 18, 20, .8)
    d.add(box(x - 7, y - 7, size + 14, size + 14, 52, f'fill="{INK}"'),
          box(x, y, size, size, 46, f'fill="{d.linear(METAL)}"'),
          box(x + 4, y + 4, size - 8, size - 8, 42, 'fill="none" stroke="#FFFCE0" stroke-width="3" opacity=".8"'),
          box(x + 9, y + 9, size - 18, size - 18, 38,
              f'fill="{d.linear(f"{main} {deep}")}" stroke="#5A1400" stroke-width="3"'),
          box(x + 25, y + 25, size - 50, size - 50, 22, f'fill="{d.linear(METAL)}" stroke="#4A1000" stroke-width="3"'),
          box(x + 33, y + 33, size - 66, size - 66, 14, f'fill="{INK}"'))
    return d


def reel(colours, width=222, height=624):
    """The ground of one reel, round like a drum."""
    d = Svg(width, height)
    d.colours = 0
    d.add(f'<rect width="{width}" height="{height}" fill="{d.linear(colours)}"/>',
          f'<rect width="{width}" height="{height}" '
          f'fill="{d.linear("#0A0226/.55 #0A0226/0@.16 #fff/.08@.5 #0A0226/0@.84 #0A0226/.55", 0, 0, 1, 0)}"/>')
    return d


def reel_shade():
    """Lies over the symbols: they come out of the dark and go back into it."""
    d = Svg(16, 312)
    d.colours = 0
    d.add(f'<rect width="16" height="312" fill="{d.linear("#0A0226/.72 #0A0226/0@.13 #0A0226/0@.87 #0A0226/.72")}"/>')
    return d


def line_light():
    """Behind the symbols of the row that pays."""
    d = Svg(16, 104)
    d.colours = 0
    shine = '#FFE9A0/0 #FFE9A0/.6@.03 #FFE9A0/.08@.08 #FFE9A0/.2@.5 #FFE9A0/.08@.92 #FFE9A0/.6@.97 #FFE9A0/0'
    d.add(f'<rect width="16" height="104" fill="{d.linear(shine)}"/>')
    return d


def cell_win():
    """The ground of a symbol that wins."""
    d = part(200, 200, 24, (40, 40))
    x, size = 24, 200
    face, edge = d.radial('#FFFBD0 #FFC23A@.5 #F0602A'), d.linear('#FFFFFF #FFE15A@.5 #FFA41A')
    d.add(box(x + 2, x + 2, size - 4, size - 4, 24,
              f'fill="none" stroke="#FFB020" stroke-width="18" filter="{d.blur(8)}"'),
          box(x + 5, x + 5, size - 10, size - 10, 20, f'fill="{face}" stroke="{edge}" stroke-width="6"'))
    return d


def pointer():
    """Beside the reels, at the row that pays; it points to the right."""
    d = Svg(72, 84)
    path = 'M12 10L62 42L12 74Q22 42 12 10z'
    d.add(f'<path d="{path}" fill="{INK}" stroke="{INK}" stroke-width="16" stroke-linejoin="round"/>',
          f'<path d="{path}" fill="{d.linear(METAL)}" stroke="#7A3000" stroke-width="3" stroke-linejoin="round"/>',
          '<path d="M19 20L50 40" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".8"/>')
    return d


def lever_ball(tone):
    """What the hand grips. The pull lever stands beside the reels."""
    light, main, deep, ink = tone_colours(tone)
    d = part(92, 92, 12)
    c = 58
    d.add(f'<circle cx="{c}" cy="{c + 6}" r="46" fill="#06011A" opacity=".6" filter="{d.blur(4)}"/>',
          f'<circle cx="{c}" cy="{c}" r="46" fill="{ink}"/>',
          f'<circle cx="{c}" cy="{c}" r="40" fill="{d.radial(f"{light} {main}@.45 {deep}", .4, .32, .75)}"/>',
          f'<ellipse cx="{c - 13}" cy="{c - 17}" rx="15" ry="10" fill="#fff" opacity=".75" '
          f'transform="rotate(-35 {c - 13} {c - 17})"/>')
    return d


def lever_rod():
    d = part(24, 240, 6, (11, 40))
    d.add(box(6, 6, 24, 240, 12, f'fill="{INK}"'),
          box(10, 8, 16, 236, 8, f'fill="{d.linear("#8A8FB8 #FFFFFF@.35 #C4C8E4@.6 #5C6090", 0, 0, 1, 0)}"'))
    return d


def lever_plate():
    """Holds the lever at the cabinet."""
    d = part(84, 170, 10)
    d.add(box(10, 10, 84, 170, 24, f'fill="{INK}"'),
          box(15, 15, 74, 160, 20, f'fill="{d.linear(METAL)}"'),
          box(24, 24, 56, 142, 14, f'fill="{d.linear("#7A1030 #C81E50@.5 #7A1030")}" stroke="#5A1E00" stroke-width="3"'),
          box(40, 36, 24, 118, 12, f'fill="{INK}"'))
    return d


def crest(top, main, tone='ruby', icons=()):
    """The machine's name in two lines on a shield over the reels, with up to two icons at its corners."""
    _, red, deep, ink = tone_colours(tone)
    d = Svg(460, 220)
    cx = 230
    shield = 'M54 44Q230 10 406 44L424 150Q324 164 230 188Q136 164 36 150z'
    glow(d, cx, 104, 228, '#FFB42A', .75, 108)
    d.add(f'<path d="{shield}" fill="#06011A" opacity=".7" filter="{d.blur(10)}" transform="translate(0 12)"/>',
          f'<path d="{shield}" fill="{INK}" stroke="{INK}" stroke-width="22" stroke-linejoin="round"/>',
          f'<path d="{shield}" fill="{d.radial(f"{red} {deep}@.6 {ink}", .5, .4, .7)}" stroke="{d.linear(METAL)}" '
          'stroke-width="11" stroke-linejoin="round"/>')
    clip = d.clip(f'<path d="{shield}"/>')
    d.add(f'<g clip-path="{clip}">')
    rays(d, cx, 104, 220, 16, '#FFD27A', .55)
    d.add('</g>')
    add_name(d, cx, 116, top, main, 262 if icons else 290, 88)
    for icon, x, turn in zip(icons, (50, 410), (-10, 10)):
        d.put_apart(symbol(icon), x - 50, 112, 100, f'transform="rotate({turn} {x} 162)"')
    return d


def add_name(d, cx, middle, top, main, room, height):
    """A machine's name: the first line small and white, the second golden, around that height."""
    size = min(height, room * 1.8 / len(main))
    d.text(cx, middle - size * .43, top, min(height * .55, room * 1.45 / len(top)), '#FFFFFF', '#2A0440', height * .1)
    base = middle + size * .43
    d.text(cx, base, main, size, '#FFE9A0', '#FFC23A', size * .25, size * .03)
    d.text(cx, base, main, size, 'gold', '#4A0620', size * .17, size * .05)


def big_wheel(size=460):
    """The turning part of a Ferris wheel: rims, spokes and lamps."""
    d = Svg(size, size)
    c, outer, inner = size / 2, size * .455, size * .36
    glow(d, c, c, c, '#FF8AD8', .45)
    spokes = ''
    for i in range(12):
        angle = math.pi * i / 6
        x, y = math.sin(angle), math.cos(angle)
        spokes += f'M{c} {c}L{c + outer * x:.1f} {c - outer * y:.1f}'
    for width, colour in ((11, INK), (5, '#C88AFF')):
        d.add(f'<g fill="none" stroke="{colour}" stroke-width="{width}"><path d="{spokes}"/>'
              f'<circle cx="{c}" cy="{c}" r="{inner}"/></g>')
    for width, colour in ((18, INK), (11, '#A94CFF'), (4, '#E0A4FF')):
        d.add(f'<circle cx="{c}" cy="{c}" r="{outer}" fill="none" stroke="{colour}" stroke-width="{width}"/>')
    for i in range(36):
        angle = math.pi * i / 18
        x, y = c + outer * math.sin(angle), c - outer * math.cos(angle)
        colour = ('#FFF0A0', '#FF9AD0', '#9AE8FF')[i % 3]
        glow(d, f'{x:.1f}', f'{y:.1f}', 15, colour, .9)
        d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="4.5" fill="#FFFDF0"/>')
    d.add(f'<circle cx="{c}" cy="{c}" r="34" fill="{INK}"/>'
          f'<circle cx="{c}" cy="{c}" r="28" fill="{d.linear(METAL)}"/>'
          f'<circle cx="{c}" cy="{c}" r="17" fill="{d.radial("#FFE0F0 #FF4C9C@.6 #B80E6C")}"/>')
    return d


def big_wheel_stand(width=460, height=680):
    d = Svg(width, height)
    path = (f'M{width / 2} 20L{width * .2} {height + 20}M{width / 2} 20L{width * .8} {height + 20}'
            f'M{width * .34} 330H{width * .66}')
    for thickness, colour in ((30, INK), (20, '#6A28C0'), (6, '#B070FF')):
        d.add(f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{thickness}" stroke-linecap="round"/>')
    return d


def gondola(tone):
    """A cabin of the Ferris wheel; it hangs from its upper edge."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(72, 84)
    d.add(f'<path d="M36 4V26" stroke="{ink}" stroke-width="7" stroke-linecap="round"/>',
          f'<path d="M10 34Q36 12 62 34z" fill="{light}" stroke="{ink}" stroke-width="5" stroke-linejoin="round"/>',
          f'<path d="M13 34H59V46H13z" fill="#FFE9A0" stroke="{ink}" stroke-width="4"/>',
          f'<path d="M8 46H64L58 70Q36 84 14 70z" fill="{d.linear(f"{light} {main}@.4 {deep}")}" stroke="{ink}" '
          'stroke-width="5" stroke-linejoin="round"/>',
          '<path d="M14 52H58" stroke="#fff" stroke-opacity=".6" stroke-width="4" stroke-linecap="round"/>')
    return d
