"""Where bingo is played: a machine that blows balls about, in a park under lanterns."""
import math
import random

from drawing import INK, METAL, Svg, box, glow, tone_colours
from machines import HEIGHT, WIDTH
from ui import part

WIND = (320, 300, 200)  # the globe within the machine's picture: centre and radius
# The way of a ball: out of the top of the globe, then to the right.
PIPE = 'M320 122V108Q320 50 378 50H640'


def ball_globe(size=420):
    """What is behind the balls."""
    d = part(size, size)
    d.sharpness, d.colours = 2, 0
    c = size / 2
    d.add(f'<circle cx="{c}" cy="{c}" r="{c - 4}" fill="{d.radial("#3A6AE0 #2A2A9A@.45 #12084A", .5, .62, .62)}"/>')
    glow(d, c, c * 1.5, c * .7, '#6AF0FF', .4)
    return d


def ball_machine(tone='amethyst'):
    """Over the balls: glass, the pipe that they leave through, and the foot with a field for their number."""
    light, main, deep, ink = tone_colours(tone)
    d = part(640, 660)
    d.sharpness = 2
    metal, (cx, cy, r) = d.linear(METAL), WIND
    # The foot, on which the globe stands.
    foot = f'M{cx - 104} {cy + 178}A{r + 6} {r + 6} 0 0 0 {cx + 104} {cy + 178}Q{cx + 116} {cy + 240} {cx + 196} {cy + 262}V{cy + 322}Q{cx + 196} ' \
           f'{cy + 346} {cx + 172} {cy + 346}H{cx - 172}Q{cx - 196} {cy + 346} {cx - 196} {cy + 322}V{cy + 262}' \
           f'Q{cx - 116} {cy + 240} {cx - 104} {cy + 178}z'
    d.add(f'<path d="{foot}" fill="#06011A" opacity=".6" transform="translate(0 8)" filter="{d.blur(7)}"/>',
          f'<path d="{foot}" fill="{d.linear(f"{light} {main}@.3 {deep}")}" stroke="{INK}" stroke-width="16" '
          'stroke-linejoin="round"/>',
          f'<path d="{foot}" fill="none" stroke="{metal}" stroke-width="7" stroke-linejoin="round"/>',
          f'<path d="M{cx - 94} {cy + 206}Q{cx - 112} {cy + 250} {cx - 176} {cy + 270}" fill="none" stroke="#fff" '
          'stroke-opacity=".55" stroke-width="8" stroke-linecap="round"/>')
    for i in range(9):
        x = cx - 160 + 40 * i
        glow(d, x, cy + 332, 15, '#FFE27A', 1)
        d.add(f'<circle cx="{x}" cy="{cy + 332}" r="5" fill="#FFFDE0"/>')
    # Glass, lit from above.
    d.add(f'<circle cx="{cx}" cy="{cy}" r="{r + 5}" fill="{d.radial("#fff/0 #fff/0@.8 #BFE8FF/.4", .5, .5, .5)}"/>',
          f'<circle cx="{cx}" cy="{cy}" r="{r + 6}" fill="none" stroke="{INK}" stroke-width="17"/>',
          f'<circle cx="{cx}" cy="{cy}" r="{r + 6}" fill="none" stroke="{metal}" stroke-width="9"/>',
          f'<path d="M{cx - 168} {cy - 40}Q{cx - 150} {cy - 132} {cx - 62} {cy - 164}Q{cx - 112} {cy - 112} {cx - 168} '
          f'{cy - 40}z" fill="#fff" opacity=".5"/>',
          f'<path d="M{cx + 172} {cy + 30}Q{cx + 156} {cy + 124} {cx + 72} {cy + 162}" fill="none" stroke="#fff" '
          'stroke-opacity=".35" stroke-width="10" stroke-linecap="round"/>')
    # The pipe is glass, too, held by rings.
    def pipe(colour, thick):
        return f'<path d="{PIPE}" fill="none" stroke="{colour}" stroke-width="{thick}"/>'
    walls = d.define(f'<mask id="ID" maskUnits="userSpaceOnUse" x="0" y="0" width="640" height="300">'
                     f'{pipe("#fff", 100)}{pipe("#000", 90)}</mask>')
    d.add(pipe('#9AD4FF', 92).replace('/>', ' opacity=".16"/>'), f'<g mask="{walls}">{pipe(INK, 100)}</g>',
          f'<path d="M278 120V104Q282 26 366 18H634" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="7" '
          'stroke-linecap="round"/>',
          f'<path d="M360 112V108Q362 92 380 90H634" fill="none" stroke="#fff" stroke-opacity=".3" stroke-width="5" '
          'stroke-linecap="round"/>')
    for x, y, wide, high in ((cx - 62, 96, 124, 32), (448, 0, 32, 100), (608, 0, 32, 100)):
        d.add(box(x, y, wide, high, 9, f'fill="{INK}"'),
              box(x + 4, y + 4, wide - 8, high - 8, 7, f'fill="{metal}"'))
    return d


def lantern_park(seed=5):
    """Evening in the park of the fair: trees, lawns, and strings of lanterns over them."""
    d, draw = Svg(WIDTH, HEIGHT), random.Random(seed)
    d.sharpness, d.colours = 1, 0
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.linear("#120A4A #32187E@.4 #6A3AA0@.62 #1A6A7A@.8")}"/>')
    glow(d, WIDTH / 2, 980, 1300, '#FFA86A', .55, 420)
    for _ in range(150):
        d.add(f'<circle cx="{draw.uniform(0, WIDTH):.0f}" cy="{draw.uniform(0, 620):.0f}" r="{draw.uniform(1, 3):.1f}" '
              f'fill="#FFF4D8" opacity="{draw.uniform(.3, .9):.2f}"/>')

    def trees(colours, foot, size, count):
        fill, path = d.linear(colours), ''
        for i in range(count):
            x, r = (i + draw.uniform(.2, .8)) * WIDTH / count, size * draw.uniform(.75, 1.2)
            for _ in range(9):
                a = draw.uniform(0, 2 * math.pi)
                cx, cy, part_r = x + math.cos(a) * r * .55, foot - r * 1.1 + math.sin(a) * r * .5, r * draw.uniform(.38, .6)
                path += f'M{cx - part_r:.0f} {cy:.0f}a{part_r:.0f} {part_r:.0f} 0 1 0 {2 * part_r:.0f} 0a{part_r:.0f} ' \
                        f'{part_r:.0f} 0 1 0 {-2 * part_r:.0f} 0z'
            path += f'M{x + r * .08:.0f} {foot - r:.0f}h{-r * .16:.0f}V{foot + 40}h{r * .16:.0f}z'
        d.add(f'<path d="{path}" fill="{fill}"/>')

    trees('#5A3A9E #3A4A9A', 1000, 170, 15)
    d.add(f'<path d="M0 1000Q700 930 1300 985T{WIDTH} 960V{HEIGHT}H0z" fill="{d.linear("#2A7A8A #0E4A5E")}"/>')
    trees('#2E1E78 #16506A', 1130, 250, 9)
    d.add(f'<path d="M0 1130Q600 1070 1300 1120T{WIDTH} 1090V{HEIGHT}H0z" fill="{d.linear("#146A6E #062A3E")}"/>')

    def lanterns(y, sag, size, count, opacity):
        d.add(f'<g opacity="{opacity}"><path d="M-20 {y}Q{WIDTH / 4} {y + 2 * sag} {WIDTH / 2} {y}T{WIDTH + 20} {y}" fill="none" '
              f'stroke="{INK}" stroke-width="{size * .07:.0f}"/>')
        for i in range(count):
            share = (i + .5) / count
            x, half = share * WIDTH, share * 2 % 1
            hang = y + 4 * sag * half * (1 - half) * (1 if share < .5 else -1)
            light, main, deep, _ = tone_colours(('amber', 'rose', 'gold', 'emerald', 'ruby')[i % 5])
            cy = hang + size * .75
            glow(d, f'{x:.0f}', f'{cy:.0f}', size * 1.7, light, .75)
            d.add(f'<ellipse cx="{x:.0f}" cy="{cy:.0f}" rx="{size * .56:.0f}" ry="{size * .5:.0f}" '
                  f'fill="{d.radial(f"#FFFFF0 {light}@.4 {main}@.8 {deep}", .5, .6, .6)}"/>',
                  f'<path d="M{x - size * .24:.0f} {cy - size * .5:.0f}h{size * .48:.0f}M{x - size * .24:.0f} '
                  f'{cy + size * .5:.0f}h{size * .48:.0f}" stroke="{INK}" stroke-width="{size * .14:.0f}" stroke-linecap="round"/>')
        d.add('</g>')

    lanterns(520, 90, 46, 22, .7)
    lanterns(250, 150, 92, 13, 1)
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial("#0A0430/0 #0A0430/0@.55 #0A0430/.7", .5, .5, .72)}"/>')
    return d
