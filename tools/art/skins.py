"""What machines with a face of their own wear around the reels."""
import math
import random

from drawing import INK, METAL, Svg, box, glow, shadow, tone_colours
from icons import load_icon
from ui import part

WOOD = '#D89A58 #9A5C2A@.2 #7A4420@.75 #4A2410'
IRON = '#B8BCD8 #6C7094@.3 #3A3C5C@.8 #22223C'
STONE = ('#7E6AB0', '#6E5AA2', '#8A76BC', '#62509A')


def border(face='#F0B4FF #A94CFF@.1 #5A16C0@.9 #240658', edge=METAL, seams=(), corner=''):
    """Round the cabinet, which covers its middle.

    seams   colours of lines within the band, from the outside: the joints of boards
    corner  an icon on a plate of iron at each corner"""
    d = part(340, 340, (60, 50, 60, 76), (120, 120))
    x, y, size = 60, 50, 340
    shadow(d, x, y, size, size, 60, 16, 18, .75)
    d.add(box(x - 6, y - 6, size + 12, size + 12, 46, f'fill="{INK}"'),
          box(x, y, size, size, 40, f'fill="{d.linear(edge)}"'),
          box(x + 5, y + 5, size - 10, size - 10, 36, f'fill="{d.linear(face)}" stroke="{INK}" stroke-width="2"'),
          box(x + 8, y + 8, size - 16, size - 16, 33, 'fill="none" stroke="#fff" stroke-opacity=".4" stroke-width="3"'))
    for i, colour in enumerate(seams):
        inset = 15 + 9 * i
        d.add(box(x + inset, y + inset, size - 2 * inset, size - 2 * inset, 30 - 3 * i,
                  f'fill="none" stroke="{colour}" stroke-width="{4 if i % 2 else 2.5}"'))
    if not corner:
        return d
    for cx, cy in ((x + 27, y + 27), (x + size - 27, y + 27), (x + 27, y + size - 27), (x + size - 27, y + size - 27)):
        if corner != 'bolt':
            d.put_apart(load_icon(corner), cx - 50, cy - 50, 100, f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}"')
            continue
        d.add(box(cx - 44, cy - 44, 88, 88, 18, f'fill="{INK}"'),
              box(cx - 39, cy - 39, 78, 78, 14, f'fill="{d.linear(IRON)}"'),
              box(cx - 35, cy - 35, 70, 70, 11, 'fill="none" stroke="#fff" stroke-opacity=".4" stroke-width="3"'))
        for dx in (-22, 22):
            for dy in (-22, 22):
                d.add(f'<circle cx="{cx + dx}" cy="{cy + dy + 2}" r="10" fill="{INK}"/>'
                      f'<circle cx="{cx + dx}" cy="{cy + dy}" r="9" fill="{d.radial("#FFF8D0 #FFC83A@.5 #A85A08", .35, .3, .8)}"/>')
    return d


def lantern(tone='amber', icon=''):
    """Hangs on its chain and shines."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(220, 330)
    glow(d, 110, 205, 110, light, .85, 120)
    d.add('<g fill="none" stroke-linecap="round">')
    for i in range(4):
        d.add(f'<ellipse cx="110" cy="{14 + 22 * i}" rx="{8 if i % 2 else 4}" ry="13" stroke="{INK}" stroke-width="9"/>',
              f'<ellipse cx="110" cy="{14 + 22 * i}" rx="{8 if i % 2 else 4}" ry="13" stroke="#C8A050" stroke-width="4"/>')
    d.add('</g>')
    metal = d.linear(f'{light} {main}@.3 {deep}', x2=1, y2=0)
    d.add(f'<path d="M62 126Q62 84 110 84T158 126z" fill="{metal}" stroke="{ink}" stroke-width="7" stroke-linejoin="round"/>',
          f'<path d="M64 140H156L164 246H56z" fill="{d.radial("#FFFFF0 #FFF0A0@.3 #FFB42A@.7 #E8680A", .5, .6, .65)}" stroke="{ink}" stroke-width="7"/>',
          '<path d="M110 158Q140 200 126 222Q110 240 94 222Q80 200 110 158z" fill="#fff" opacity=".95"/>',
          f'<path d="M87 140L82 246M133 140L138 246M60 192H160" stroke="{ink}" stroke-width="6"/>',
          '<path d="M73 150L68 236" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>',
          box(48, 122, 124, 20, 9, f'fill="{metal}" stroke="{ink}" stroke-width="6"'),
          box(44, 244, 132, 26, 11, f'fill="{metal}" stroke="{ink}" stroke-width="6"'))
    if icon:
        d.put_apart(load_icon(icon), 60, 232, 100, f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}"')
    return d


def board(lines, width=330, height=250, icon='', face=WOOD, ink='#3A1608'):
    """A wooden sign on two posts; the first line is the large one."""
    d = Svg(width, height + 90)
    wood = d.linear(face)
    for x in (width * .2, width * .8):
        d.add(box(x - 14, 40, 28, height + 44, 6, f'fill="{d.linear(WOOD, x2=1, y2=0)}" stroke="{INK}" stroke-width="6"'))
    plank = (height - 30) / 3
    d.add(f'<ellipse cx="{width / 2}" cy="{height + 84}" rx="{width * .42}" ry="7" fill="#000" opacity=".4"/>')
    for i, lean in enumerate((-1.2, .6, -.5)):
        d.add(f'<g transform="rotate({lean} {width / 2} {20 + plank * (i + .5)})">',
              box(12 + 5 * (i == 1), 18 + plank * i, width - 24, plank + 1, 9, f'fill="{wood}" stroke="{INK}" stroke-width="6"'),
              f'<path d="M30 {30 + plank * i}H{width - 34}M44 {20 + plank * (i + .62)}H{width * .6}M{width * .5} {20 + plank * (i + .8)}H{width - 40}" '
              'stroke="#3A1608" stroke-opacity=".35" stroke-width="3" stroke-linecap="round"/>',
              ''.join(f'<circle cx="{x}" cy="{18 + plank * (i + .5)}" r="6" fill="#FFD98A" stroke="{INK}" stroke-width="3"/>' for x in (30, width - 30)),
              '</g>')
    if icon:
        d.put_apart(load_icon(icon), width / 2 - 48, 18, 96, f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}"')
    base = 162 if icon else 112
    for i, line in enumerate(lines):
        size = min((66, 40)[i > 0], (width - 84) * 1.6 / len(line))
        d.text(width / 2, base + 58 * i, line, size, 'gold' if i == 0 else '#FFF6E0', ink)
    return d


def line(kind, width=2600, height=96, seed=3):
    """Runs across the screen: rails, a roof of timber, or a fence with wheat."""
    d, draw = Svg(width, height), random.Random(seed)
    if kind == 'rails':
        d.add(f'<path d="M0 46H{width}V{height}H0z" fill="{d.linear("#5A3A30 #2A1618")}"/>')
        for _ in range(420):
            x, y, r = draw.uniform(0, width), draw.uniform(48, height), draw.uniform(4, 11)
            d.add(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.0f}" ry="{r * .7:.0f}" fill="{draw.choice(("#8A6A58", "#6A4A40", "#A88468"))}" stroke="#2A1618" stroke-width="1.5"/>')
        for x in range(20, width, 92):
            d.add(box(x, 36, 46, 50, 6, f'fill="{d.linear(WOOD)}" stroke="{INK}" stroke-width="4"'))
        for y, thick in ((18, 17), (64, 21)):
            d.add(f'<rect y="{y - 3}" width="{width}" height="{thick + 6}" fill="{INK}"/>',
                  f'<rect y="{y}" width="{width}" height="{thick}" fill="{d.linear("#FFFFFF #B8BCD8@.3 #6C7094@.7 #3A3C5C")}"/>')
    elif kind == 'timber':
        d.add(f'<rect width="{width}" height="62" fill="{INK}"/>',
              f'<rect width="{width}" height="56" fill="{d.linear(WOOD)}"/>',
              f'<path d="M0 18H{width}M0 38H{width}" stroke="#3A1608" stroke-opacity=".5" stroke-width="3"/>',
              f'<path d="M0 4H{width}" stroke="#fff" stroke-opacity=".35" stroke-width="4"/>')
        for x in range(60, width, 310):
            d.add(box(x - 27, -10, 54, 100, 8, f'fill="{d.linear(IRON)}" stroke="{INK}" stroke-width="5"'))
            for y in (18, 64):
                d.add(f'<circle cx="{x}" cy="{y}" r="11" fill="{d.radial("#FFF8D0 #FFC83A@.5 #A85A08", .35, .3, .8)}" stroke="{INK}" stroke-width="3"/>')
    elif kind == 'wheat':
        for x in range(0, width, 118):
            d.add(f'<path d="M{x} {height}V26L{x + 20} 8L{x + 40} 26V{height}z" fill="{d.linear("#FFFFFF #FFF0DC@.6 #D8B898")}" stroke="#4A1E10" stroke-width="5" stroke-linejoin="round"/>')
        for y in (36, 68):
            d.add(f'<rect y="{y}" width="{width}" height="15" fill="{d.linear("#FFFFFF #E8CCB0")}" stroke="#4A1E10" stroke-width="4"/>')
        for _ in range(230):
            x, tall, lean = draw.uniform(0, width), draw.uniform(40, 84), draw.uniform(-14, 14)
            top = height - tall
            d.add(f'<path d="M{x:.0f} {height}Q{x:.0f} {top + 30:.0f} {x + lean:.0f} {top:.0f}" fill="none" stroke="#B87A14" stroke-width="4"/>')
            for k in range(4):
                for side in (-1, 1):
                    cx, cy = x + lean * (1 - k * .2) + side * 5, top + 9 * k
                    d.add(f'<ellipse cx="{cx:.0f}" cy="{cy:.0f}" rx="4.5" ry="8" fill="{("#FFE27A", "#FFC83A")[k % 2]}" stroke="#8A4A08" stroke-width="1.5" transform="rotate({side * 28} {cx:.0f} {cy:.0f})"/>')
    else:  # leaves of autumn on a cord
        d.add(f'<path d="M0 12' + ''.join(f'q100 44 200 0' for _ in range(width // 200)) + f'" fill="none" stroke="#5A2A10" stroke-width="8"/>')
        icons = [load_icon(name) for name in ('noto:maple-leaf', 'noto:fallen-leaf', 'noto:red-apple', 'noto:maple-leaf')]
        for i in range(width // 50):
            x = 50 * i + 25
            y = 12 + 22 * (1 - ((x % 200 - 100) / 100) ** 2)
            d.put_apart(icons[i % 4], x - 30, y - 16, 60, f'transform="rotate({draw.uniform(-35, 35):.0f} {x} {y:.0f})"')
    return d


def tower(width=300, height=1000, opening=0, ivy=True, seed=5):
    """Of a haunted castle, with battlements; an opening of that height has room for a reel, else there are windows."""
    d, draw = Svg(width + 80, height), random.Random(seed)
    left, right, top = 40, 40 + width, 120
    wall = f'M{left} {height}V{top + 40}H{right}V{height}z'
    d.add(f'<path d="M{left - 18} {height}V{top}H{right + 18}V{height}z" fill="#05021A" opacity=".55" filter="{d.blur(14)}"/>',
          f'<path d="{wall}" fill="#6E5AA2" stroke="{INK}" stroke-width="12"/>')
    clip = d.clip(f'<path d="{wall}"/>')
    d.add(f'<g clip-path="{clip}">')
    for row in range(int((height - top) / 46) + 1):
        x, y = left - (row % 2) * 44, top + 40 + 46 * row
        while x < right:
            long = draw.choice((70, 88, 104))
            d.add(box(x + 2, y + 2, long - 4, 42, 8, f'fill="{draw.choice(STONE)}"'),
                  f'<path d="M{x + 8} {y + 7}h{long - 20}" stroke="#D8C8FF" stroke-opacity=".4" stroke-width="3" stroke-linecap="round"/>')
            x += long
    d.add(f'<path d="{wall}" fill="{d.linear("#140636/.55 #140636/0@.25 #140636/0@.6 #140636/.75", x2=1, y2=0)}"/></g>')
    d.add(box(left - 24, top + 16, width + 48, 50, 10, f'fill="{d.linear("#B8A4E8 #7E6AB0@.4 #4A3A7E")}" stroke="{INK}" stroke-width="9"'))
    teeth = 4
    step = (width + 48) / (teeth * 2 - 1)
    for i in range(teeth):
        d.add(box(left - 24 + 2 * i * step, top - 42, step, 66, 8, f'fill="{d.linear("#C8B4F4 #7E6AB0@.5 #5A4890")}" stroke="{INK}" stroke-width="9"'))
    cx = 40 + width / 2
    if opening:
        half, foot = width * .36, top + 130 + opening
        gate = f'M{cx - half} {foot}V{top + 200}Q{cx - half} {top + 110} {cx} {top + 92}Q{cx + half} {top + 110} {cx + half} {top + 200}V{foot}z'
        d.add(f'<path d="{gate}" fill="none" stroke="{INK}" stroke-width="44" stroke-linejoin="round"/>',
              f'<path d="{gate}" fill="none" stroke="{d.linear("#D8C8FF #8A76BC@.5 #5A4890")}" stroke-width="30" stroke-linejoin="round"/>',
              f'<path d="{gate}" fill="{d.radial("#3AE87A #0E6A4A@.45 #04140E", .5, .6, .7)}" stroke="{INK}" stroke-width="7"/>')
    else:
        for y in (top + 170,):
            glow(d, cx, y, 120, '#FFC84A', .8)
            window = f'M{cx - 36} {y + 62}V{y - 20}Q{cx - 36} {y - 62} {cx} {y - 74}Q{cx + 36} {y - 62} {cx + 36} {y - 20}V{y + 62}z'
            d.add(f'<path d="{window}" fill="{d.radial("#FFFCE0 #FFD24A@.5 #F0780A", .5, .6, .7)}" stroke="{INK}" stroke-width="12"/>',
                  f'<path d="M{cx} {y - 70}V{y + 60}M{cx - 36} {y}H{cx + 36}" stroke="{INK}" stroke-width="8"/>')
    if ivy:
        for _ in range(90):
            x = draw.choice((left, right)) + draw.gauss(0, 22)
            y = draw.uniform(top + 260, height)
            d.add(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="15" ry="10" fill="{draw.choice(("#2FA84A", "#1E7A3E", "#5AC84A"))}" stroke="#06301C" stroke-width="3" transform="rotate({draw.uniform(0, 180):.0f} {x:.0f} {y:.0f})"/>')
    return d


def poster(icon, name, prize):
    """Nailed to a wall: who is wanted, and what for."""
    d = Svg(240, 330)
    d.add(f'<path d="M16 18L226 10L230 312L120 320L12 310z" fill="{INK}" opacity=".7" filter="{d.blur(6)}" transform="translate(0 8)"/>',
          f'<path d="M16 18L226 10L230 312L120 320L12 310z" fill="{d.radial("#FFF6D0 #FBDD9C@.6 #C8884A", .5, .45, .8)}" stroke="{INK}" stroke-width="6" stroke-linejoin="round"/>',
          '<path d="M32 66H208M32 256H208" stroke="#8A4A1E" stroke-width="3"/>')
    d.text(120, 56, 'WANTED', 42, '#C81E3A', '#3A0610', 5, 2)
    d.put_apart(load_icon(icon), 48, 78, 144, f'filter="{d.rim(INK, "#FFF1B0", 4, 3)}"')
    d.text(120, 250, name, 30, '#5A2410', '#FFF0C8', 4, 0)
    d.text(120, 300, prize, 46, 'gold')
    for x, y in ((30, 30), (212, 26)):
        d.add(f'<circle cx="{x}" cy="{y}" r="8" fill="#C4C8E4" stroke="{INK}" stroke-width="4"/>')
    return d


def neon(d, icon, x, y, size, colour):
    """The outline of an icon as a glowing tube."""
    tube = d.define('<filter id="ID" x="-30%" y="-30%" width="160%" height="160%" color-interpolation-filters="sRGB">'
                    '<feMorphology in="SourceAlpha" operator="dilate" radius="4" result="out"/>'
                    '<feMorphology in="SourceAlpha" operator="erode" radius="1" result="in"/>'
                    '<feComposite in="out" in2="in" operator="out" result="tube"/>'
                    '<feGaussianBlur in="tube" stdDeviation="9" result="far"/><feGaussianBlur in="tube" stdDeviation="3" result="near"/>'
                    f'<feFlood flood-color="{colour}"/><feComposite in2="far" operator="in" result="halo"/>'
                    f'<feFlood flood-color="{colour}"/><feComposite in2="near" operator="in" result="glow"/>'
                    '<feFlood flood-color="#FFFFFF" flood-opacity=".92"/><feComposite in2="tube" operator="in" result="white"/>'
                    '<feMerge><feMergeNode in="halo"/><feMergeNode in="halo"/><feMergeNode in="glow"/><feMergeNode in="glow"/>'
                    '<feMergeNode in="SourceGraphic"/><feMergeNode in="white"/></feMerge></filter>')
    d.put_apart(load_icon(icon), x - size / 2, y - size / 2, size, f'filter="{tube}"')


def pylon(word, icons, tone='ruby', width=250, height=1000, foot=240):
    """The tower of signs beside a casino: a word downwards, neon above and below it, and room for lamps around them.
    Only tall screens show its foot."""
    _, main, deep, ink = tone_colours(tone)
    d = Svg(width + 80, height)
    x, top, cx, tall = 40, 130, 40 + width / 2, height - 130 - foot
    glow(d, cx, 80, 160, '#FFD24A', .7)
    for half, rise in ((.5, 0), (.38, 36), (.25, 70), (.12, 106)):  # steps of the crown
        d.add(f'<path d="M{cx - width * half} {top + 30}V{top - rise}H{cx + width * half}V{top + 30}z" '
              f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="8" stroke-linejoin="round"/>')
    d.add(box(x - 30, top + tall - 10, width + 60, foot + 40, 16, f'fill="{d.linear(f"{main} {deep}@.3 {ink}")}" stroke="{INK}" stroke-width="8"'),
          box(x - 26, top + tall + 10, width + 52, 18, 6, f'fill="{d.linear(METAL)}"'))
    for middle in (cx - 96, cx, cx + 96):  # lit doors
        d.add(f'<path d="M{middle - 32} {height}V{top + tall + 84}a32 32 0 0 1 64 0V{height}z" '
              f'fill="{d.linear("#FFF0B0 #FF9A2E@.5 #A03A10")}" stroke="{d.linear(METAL)}" stroke-width="7"/>')
    d.add(box(x - 8, top, width + 16, tall + 8, 26, f'fill="{INK}"'),
          box(x, top + 8, width, tall - 8, 20, f'fill="{d.linear(METAL, x2=1, y2=0)}"'),
          box(x + 8, top + 16, width - 16, tall - 24, 14, f'fill="{d.linear(f"{main} {deep}@.5 {ink}")}" stroke="#5A1E00" stroke-width="3"'),
          box(x + 40, top + 48, width - 80, tall - 88, 14,
              f'fill="{d.linear("#1A0420 #3A0A3E@.5 #1A0420")}" stroke="{d.linear(METAL)}" stroke-width="6"'))
    neon(d, icons[0], cx, top + 108, 88, '#FF4CB8')
    step = (tall - 286) / max(1, len(word))  # without a word there is room for something else
    for i, letter in enumerate(word):
        y = top + 156 + step * (i + .84)
        for blur in (12, 5):
            d.add(f'<g filter="{d.blur(blur)}" opacity=".9">')
            d.text(cx, y, letter, step * 1.02, '#FF8A2A', '#FF5A1E', 8, 0)
            d.add('</g>')
        d.text(cx, y, letter, step * 1.02, 'gold')
    neon(d, icons[1], cx, top + tall - 92, 88, '#4AE0FF')
    return d
