"""A mountain lodge by night, and the dice that are thrown on its table."""
import math
import random

from drawing import INK, METAL, Svg, box, glow, shadow, star
from icons import load_icon
from machines import HEIGHT, WIDTH

WOOD = '#E89A50 #B8662A@.45 #6A3010'


def lodge(things=()):
    """The room: logs, a fire in the chimney, snow outside. A table hides its middle.

    things    shapes on the floor as [icon, x, y of the foot, size]"""
    d = Svg(WIDTH, HEIGHT)
    d.sharpness, d.colours = 1, 0
    draw = random.Random(67)
    middle, floor = WIDTH / 2, 930
    for i in range(11):
        y = floor - 88 * (i + 1)
        d.add(f'<rect y="{y}" width="{WIDTH}" height="88" fill="{d.linear("#7A3A18 #C47838@.3 #8A4418@.7 #34120C")}"/>')
        grain = ''.join(f'M{x:.0f} {y + draw.uniform(18, 70):.0f}h{draw.uniform(60, 260):.0f}' for x in range(-80, WIDTH, 170))
        d.add(f'<path d="{grain}" stroke="#4A1E0C" stroke-opacity=".4" stroke-width="3" stroke-linecap="round"/>')
    d.add(f'<rect width="{WIDTH}" height="{floor}" fill="{d.linear("#180A3A/.82 #2A0E40/.35@.5 #1A0A34/.5")}"/>')
    for x in (middle - 500, middle + 500):
        _add_window(d, draw, x, 470)
    _add_chimney(d, middle, floor)

    boards = d.linear('#A85A28 #5A2814@.4 #200C1C')
    d.add(f'<rect y="{floor}" width="{WIDTH}" height="{HEIGHT - floor}" fill="{boards}"/>',
          f'<rect y="{floor - 14}" width="{WIDTH}" height="26" fill="{d.linear(WOOD)}" stroke="{INK}" stroke-width="4"/>')
    joints = ''.join(f'M{middle + i * 95} {floor + 14}L{middle + i * 300} {HEIGHT}' for i in range(-16, 17))
    d.add(f'<path d="{joints}" stroke="#1C0814" stroke-opacity=".6" stroke-width="6"/>')
    glow(d, middle, floor + 60, 1150, '#FF9A3A', .5, 260)
    for icon, x, foot, size in things:
        shape = load_icon(icon)
        d.add(f'<ellipse cx="{x}" cy="{foot - size * .04}" rx="{size * .46}" ry="{size * .08:.0f}" fill="#0A0214" opacity=".6" '
              f'filter="{d.blur(8)}"/>')
        d.put_apart(shape, x - size / 2, foot - size * shape.height / shape.width, size)
    # A string of lamps under the roof.
    def sag(x):
        return 262 - 34 * abs(math.cos(2 * math.pi * x / WIDTH))

    string = ' '.join(f'{x},{sag(x):.0f}' for x in range(0, WIDTH + 1, 30))
    d.add(f'<polyline points="{string}" fill="none" stroke="{INK}" stroke-width="6"/>')
    for i in range(1, 40):
        x, y = i * 60, sag(i * 60)
        colour = ('#FFD24A', '#6AD8FF', '#FF7A9A')[i % 3]
        glow(d, x, round(y) + 12, 42, colour, .8)
        d.add(f'<circle cx="{x}" cy="{y + 12:.0f}" r="10" fill="{d.radial(f"#fff {colour}@.75", .4, .35, .7)}"/>')
    d.add(f'<rect width="{WIDTH}" height="{HEIGHT}" fill="{d.radial("#000/0 #000/0@.6 #0A021C/.8", .5, .5, .72)}"/>')
    return d


def _add_window(d, draw, x, y, width=330, height=330):
    left, top = x - width / 2, y - height / 2
    glow(d, x, y, width, '#7AC8FF', .5)
    d.add(box(left - 24, top - 24, width + 48, height + 48, 18, f'fill="{INK}"'),
          box(left - 18, top - 18, width + 36, height + 36, 14, f'fill="{d.linear(WOOD)}"'),
          box(left, top, width, height, 8, f'fill="{d.linear("#0E1A5A #2A5AB8@.55 #A8D8FF")}" stroke="{INK}" stroke-width="5"'))
    d.add(f'<g clip-path="{d.clip(box(left, top, width, height, 8, ""))}">')
    d.put(load_icon('noto:snow-capped-mountain'), left + 10, top + 70, width + 20)
    for _ in range(46):
        d.add(f'<circle cx="{left + draw.uniform(0, width):.0f}" cy="{top + draw.uniform(0, height):.0f}" '
              f'r="{draw.uniform(2, 5.5):.1f}" fill="#fff" opacity="{draw.uniform(.5, 1):.2f}"/>')
    d.add('</g>', f'<path d="M{x} {top}V{top + height}M{left} {y}H{left + width}" stroke="{INK}" stroke-width="20"/>',
          f'<path d="M{x} {top}V{top + height}M{left} {y}H{left + width}" stroke="#C0702E" stroke-width="11"/>',
          f'<path d="M{left - 30} {top + height + 20}q8 -34 60 -26q40 -26 90 -6q50 -18 96 2q44 -16 84 6q50 -2 60 24z" '
          f'fill="{d.linear("#FFFFFF #B8DCFF")}" stroke="{INK}" stroke-width="4"/>')


def _add_chimney(d, x, floor):
    """Its fire is the light of the room."""
    draw = random.Random(6)
    width, top = 560, 120
    d.add(box(x - width / 2 - 8, top, width + 16, floor - top, 10, f'fill="{INK}"'))
    for row in range(12):
        left = x - width / 2 - (44 if row % 2 else 0)
        while left < x + width / 2:
            stone = draw.uniform(80, 128)
            start, end = max(left, x - width / 2), min(left + stone, x + width / 2)
            if end - start > 14:
                shade = draw.choice(('#9AA0C8 #5A5E8E', '#8A8CB4 #4E4C7C', '#A8A4C4 #64608E'))
                d.add(box(round(start + 3), top + 3 + row * 68, round(end - start - 6), 62, 14, f'fill="{d.linear(shade)}"'))
            left += stone
    glow(d, x, 640, 560, '#FF9A3A', .95)
    hole = f'M{x - 210} {floor}V520Q{x - 200} 400 {x} 396Q{x + 200} 400 {x + 210} 520V{floor}z'
    d.add(f'<path d="{hole}" fill="{d.linear("#2A0614 #7A1A0C@.5 #FF7A1A")}" stroke="{INK}" stroke-width="14"/>')
    for scale, colours in ((1, '#FF5A1A/.2 #FF6A1A@.5 #FFB02A'), (.7, '#FFB02A/.4 #FFD24A@.5 #FFF6B0')):
        flame = ''.join(f'M{x + dx * scale - 70 * scale:.0f} {floor}Q{x + dx * scale - 90 * scale:.0f} {floor - 150 * scale:.0f} '
                        f'{x + dx * scale + 10:.0f} {floor - h * scale:.0f}Q{x + dx * scale + 100 * scale:.0f} {floor - 140 * scale:.0f} '
                        f'{x + dx * scale + 70 * scale:.0f} {floor}z' for dx, h in ((-110, 330), (0, 440), (110, 310)))
        d.add(f'<path d="{flame}" fill="{d.linear(colours)}" filter="{d.blur(4)}"/>')
    d.add(box(x - width / 2 - 40, 330, width + 80, 44, 10, f'fill="{d.linear(WOOD)}" stroke="{INK}" stroke-width="7"'))


def dice_table(sign='flake', felt='#5AC8FF #2A7AE8@.45 #1438A8@.8 #0A1C6A', width=1260, height=760):
    """Round, with a brim of gold lamps; a snowflake or a star is woven into its felt."""
    d = Svg(width, height)
    cx, cy, rx, ry, side = width / 2, height / 2 - 30, width / 2 - 30, height / 2 - 70, 54

    def oval(shrink, fill, dy=0, stroke=''):
        d.add(f'<ellipse cx="{cx}" cy="{cy + dy}" rx="{rx - shrink}" ry="{ry - shrink * .72:.1f}" fill="{fill}" {stroke}/>')

    d.add(f'<ellipse cx="{cx}" cy="{cy + side + 26}" rx="{rx}" ry="{ry}" fill="#06011A" opacity=".7" filter="{d.blur(14)}"/>')
    oval(-8, INK, side)
    oval(-8, INK)
    d.add(f'<path d="M{cx - rx} {cy}v{side}a{rx} {ry} 0 0 0 {2 * rx} 0v{-side}z" fill="{d.linear("#6A2C10 #E8964A@.5 #6A2C10", 0, 0, 1, 0)}"/>')
    oval(0, d.linear(METAL))
    oval(8, 'none', 0, 'stroke="#FFFCE0" stroke-width="3" opacity=".8"')
    oval(16, d.linear('#F0A860 #A8561E@.5 #6A2C10'), 0, f'stroke="{INK}" stroke-width="4"')
    oval(62, INK)
    oval(66, d.linear(METAL))
    oval(74, d.radial(felt), 0, f'stroke="{INK}" stroke-width="5"')
    for i in range(44):
        a = 2 * math.pi * i / 44
        x, y = cx + (rx - 39) * math.cos(a), cy + (ry - 28) * math.sin(a)
        colour = '#FFD24A' if i % 2 else '#8AE4FF'
        glow(d, round(x), round(y), 26, colour, .8, 20)
        d.add(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="8.500" ry="7" fill="#FFFDE8" stroke="{INK}" stroke-width="2.500"/>')
    if sign == 'star':
        points = ' '.join(f'{x:.0f},{cy + (y - cy) * .72:.0f}' for x, y in
                          (map(float, point.split(',')) for point in star(cx, cy, rx * .55, rx * .24, 5).split()))
        d.add(f'<polygon points="{points}" fill="#FFFFFF" fill-opacity=".1" stroke="#FFF0C0" stroke-opacity=".3" stroke-width="12" stroke-linejoin="round"/>')
        oval(112, 'none', 0, 'stroke="#FFF0C0" stroke-opacity=".4" stroke-width="5"')
        return d
    flake = ''
    for i in range(6):
        a = math.pi * i / 3
        def at(r, turn=0.0, a=a):
            return f'{cx + r * math.cos(a + turn):.0f} {cy + r * math.sin(a + turn) * .72:.0f}'
        flake += f'M{cx} {cy}L{at(330)}M{at(190)}L{at(270, .24)}M{at(190)}L{at(270, -.24)}M{at(110)}L{at(160, .32)}M{at(110)}L{at(160, -.32)}'
    d.add(f'<path d="{flake}" fill="none" stroke="#D8F6FF" stroke-opacity=".26" stroke-width="15" stroke-linecap="round"/>')
    oval(112, 'none', 0, 'stroke="#D8F6FF" stroke-opacity=".35" stroke-width="5"')
    return d


def dice_rack(columns=2, rows=10, width=132, height=62):
    """Where thrown pairs come to rest: a board with a hollow for each."""
    d = Svg(columns * width + 84, rows * height + 92)
    w, h = d.width - 52, d.height - 56
    shadow(d, 26, 22, w, h, 34, 12, 12, .7)
    d.add(box(22, 18, w + 8, h + 12, 38, f'fill="{INK}"'), box(26, 22, w, h, 34, f'fill="{d.linear(METAL)}"'),
          box(36, 32, w - 20, h - 20, 26, f'fill="{d.linear("#B8662A #7A3A18@.5 #4A1E10")}" stroke="{INK}" stroke-width="4"'))
    for column in range(columns):
        for row in range(rows):
            x, y = 42 + column * width + 4, 40 + row * height + 4
            d.add(box(x, y, width - 8, height - 8, 18, f'fill="{d.linear("#1A0630 #3E1650")}" stroke="#FFC87A" stroke-opacity=".35" stroke-width="2.500"'))
    return d


def die_faces(size=192):
    """One to six pips, in two rows of three."""
    d = Svg(3 * size, 2 * size)
    d.colours = 0
    pip = {1: ((0, 0),), 2: ((-1, -1), (1, 1)), 3: ((-1, -1), (0, 0), (1, 1)), 4: ((-1, -1), (1, -1), (-1, 1), (1, 1))}
    pip |= {5: (*pip[4], (0, 0)), 6: (*pip[4], (-1, 0), (1, 0))}
    d.add(f'<rect width="{d.width}" height="{d.height}" fill="#FFFFFF"/>')
    for face in range(1, 7):
        cx, cy = ((face - 1) % 3 + .5) * size, ((face - 1) // 3 + .5) * size
        d.add(f'<circle cx="{cx}" cy="{cy}" r="{size * .46}" fill="{d.radial("#EAF4FF #FFFFFF")}"/>')
        radius = size * (.17 if face == 1 else .105)
        colours = '#B80A3A #F2283C' if face == 1 else '#10206A #2A5AC8'
        for x, y in pip[face]:
            x, y = cx + x * size * .25, cy + y * size * .25
            d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{radius:.1f}" fill="{d.linear(colours)}" stroke="#0A1040" stroke-opacity=".55" '
                  f'stroke-width="{size * .018:.1f}"/>',
                  f'<circle cx="{x + radius * .3:.1f}" cy="{y + radius * .4:.1f}" r="{radius * .3:.1f}" fill="#fff" opacity=".4"/>')
    return d


def paw(size=170):
    """A yeti's, that rests on something. The left one; the right one is mirrored."""
    d = Svg(size, size)
    d.add(f'<g transform="scale({size / 170})">')
    fur = 'M30 20L52 30L70 8L88 26L112 10L122 34L146 36L140 62Q158 96 148 124Q140 148 112 140Q86 158 66 142Q36 150 26 124Q14 92 34 60L14 48z'
    d.add(f'<path d="{fur}" fill="{INK}" stroke="{INK}" stroke-width="15" stroke-linejoin="round"/>',
          f'<path d="{fur}" fill="{d.linear("#FFFFFF #E4F2FF@.5 #9AC4F4")}"/>')
    for x, y in ((50, 118), (86, 128), (122, 118)):
        d.add(f'<ellipse cx="{x}" cy="{y}" rx="17" ry="21" fill="{d.linear("#9ADCFF #3E9AE0")}" stroke="#14408A" stroke-width="4"/>',
              f'<ellipse cx="{x - 4}" cy="{y - 8}" rx="5" ry="6" fill="#fff" opacity=".7"/>')
    d.add('</g>')
    return d


def flame(width=120, height=160):
    """A tongue of fire, to be added to what lies below."""
    d = Svg(width, height)
    d.add(f'<g transform="scale({width / 120} {height / 160})" filter="{d.blur(3)}">',
          f'<path d="M60 154Q8 148 14 98Q20 66 46 44Q62 28 58 6Q96 36 104 82Q112 144 60 154z" fill="{d.linear("#FF3A00/.2 #FF5A10@.4 #FF8A1A")}"/>',
          f'<path d="M60 150Q28 144 34 108Q40 84 62 62Q84 88 86 110Q88 144 60 150z" fill="{d.linear("#FFB02A/.5 #FFE07A@.6 #FFF6C8")}"/></g>')
    return d
