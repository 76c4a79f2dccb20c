"""What the boards of snakes and ladders are drawn with."""
import math
import random

from drawing import INK, Svg, box, glow, tone_colours
from ui import part

SNAKE = 128  # height of the head and of the piece of body that repeats


def slab(mark=''):
    """A stone of the path, to be tinted, with something that has been pressed into it."""
    width, height = 200, 160
    d = Svg(width, height)
    d.add(box(5, 9, width - 10, height - 11, 30, 'fill="#2A1A3A" opacity=".75"'),
          box(5, 4, width - 10, height - 13, 30, f'fill="{d.linear("#FFFFFF #F2EEE8@.5 #CFC8C0")}" stroke="#4A3A50" stroke-width="3"'),
          box(10, 9, width - 20, height - 24, 26, f'fill="none" stroke="{d.linear("#fff #fff/.1@.4 #8A7A80/.5")}" stroke-width="5"'))
    grains = random.Random(mark)
    for _ in range(16):
        x, y, r = grains.uniform(24, width - 24), grains.uniform(22, height - 30), grains.uniform(1.5, 4)
        d.add(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r * 1.4:.1f}" ry="{r:.1f}" fill="#8A7C80" opacity=".22"/>')

    def press(shape):
        d.add(f'<g fill="none" stroke-width="7" stroke-linecap="round" stroke-linejoin="round">'
              f'<g stroke="#fff" transform="translate(0 3)">{shape}</g><g stroke="#A59A9C">{shape}</g></g>')

    cx, cy = width / 2, height / 2 - 4
    if mark == 'flower':
        press(''.join(f'<ellipse cx="{cx}" cy="{cy - 30}" rx="13" ry="20" transform="rotate({72 * i} {cx} {cy})"/>' for i in range(5))
              + f'<circle cx="{cx}" cy="{cy}" r="9"/>')
    elif mark == 'leaf':
        press(f'<path d="M{cx - 42} {cy + 34}Q{cx - 46} {cy - 34} {cx + 44} {cy - 40}Q{cx + 44} {cy + 36} {cx - 42} {cy + 34}L{cx + 18} {cy - 16}"/>')
    elif mark == 'spiral':
        turns = ' '.join(f'{cx + r * math.cos(r / 6.2):.1f},{cy + r * math.sin(r / 6.2) * .9:.1f}' for r in range(3, 47))
        press(f'<polyline points="{turns}"/>')
    elif mark == 'crack':
        press(f'<path d="M{cx - 74} {cy - 22}l30 12 18 -14 26 22 24 -6M{cx - 26} {cy - 24}l-4 -30M{cx + 0} {cy - 2}l-8 30 14 20"/>')
    elif mark == 'paws':
        for x, y, turn in ((cx - 34, cy + 20, 20), (cx + 34, cy - 20, 20)):
            toes = ''.join(f'<circle cx="{x + dx}" cy="{y + dy}" r="5"/>' for dx, dy in ((-17, -8), (-6, -19), (8, -19), (18, -7)))
            d.add(f'<g transform="rotate({turn} {x} {y})" fill="#A59A9C"><ellipse cx="{x}" cy="{y + 5}" rx="13" ry="11"/>{toes}</g>')
    return d


def snake(tone, pattern='bands'):
    """On the left the head from above, on the right a piece of the body that repeats upwards."""
    light, main, deep, ink = tone_colours(tone)
    second, second_deep = {'ruby': ('#FFE26A', '#E8901A'), 'sapphire': ('#D8F8FF', '#7AD0F0'),
                           'emerald': ('#FFF08A', '#C8D83A')}[tone]
    d = Svg(SNAKE + 64, SNAKE)
    d.colours = 0
    left, right = SNAKE + 6, SNAKE + 58
    middle = (left + right) / 2
    d.add(f'<rect x="{left}" y="-1" width="{right - left}" height="{SNAKE + 2}" fill="{ink}"/>',
          f'<rect x="{left + 5}" y="-1" width="{right - left - 10}" height="{SNAKE + 2}" '
          f'fill="{d.linear(f"{deep} {main}@.25 {light}@.45 {main}@.65 {deep}", x2=1, y2=0)}"/>')
    fill = d.linear(f'{second_deep} {second}@.45 {second_deep}', x2=1, y2=0)
    marks = d.clip(f'<rect x="{left + 5}" y="-1" width="{right - left - 10}" height="{SNAKE + 2}"/>')
    d.add(f'<g clip-path="{marks}" fill="{fill}" stroke="{deep}" stroke-width="3">')
    for y in (SNAKE / 4, SNAKE * 3 / 4):
        if pattern == 'bands':
            d.add(f'<path d="M{left} {y - 15}Q{middle} {y - 3} {right} {y - 15}V{y + 9}Q{middle} {y + 21} {left} {y + 9}z"/>')
        elif pattern == 'diamonds':
            d.add(f'<path d="M{middle} {y - 27}L{middle + 17} {y}L{middle} {y + 27}L{middle - 17} {y}z"/>')
        else:
            d.add(f'<circle cx="{middle - 9}" cy="{y - 15}" r="9"/><circle cx="{middle + 9}" cy="{y + 15}" r="9"/>')
    d.add('</g>', f'<rect x="{left + 14}" y="-1" width="7" height="{SNAKE + 2}" rx="3" fill="#fff" opacity=".35"/>')

    c = SNAKE / 2  # it looks upwards
    shape = f'M{c - 22} 128C{c - 24} 112 {c - 50} 108 {c - 48} 80C{c - 46} 50 {c - 26} 18 {c} 18C{c + 26} 18 {c + 46} 50 {c + 48} 80C{c + 50} 108 {c + 24} 112 {c + 22} 128z'
    d.add(f'<path d="M{c} 30V14M{c} 15L{c - 10} 3M{c} 15L{c + 10} 3" fill="none" stroke="{ink}" stroke-width="11" stroke-linecap="round"/>',
          f'<path d="M{c} 30V14M{c} 15L{c - 10} 3M{c} 15L{c + 10} 3" fill="none" stroke="#FF5A7A" stroke-width="5" stroke-linecap="round"/>',
          f'<path d="{shape}" fill="{d.radial(f"{light} {main}@.5 {deep}", .45, .35, .7)}" stroke="{ink}" stroke-width="6"/>',
          f'<ellipse cx="{c - 10}" cy="40" rx="13" ry="7" fill="#fff" opacity=".4" transform="rotate(-30 {c - 10} 40)"/>',
          f'<path d="M{c - 15} 100Q{c} 110 {c + 15} 100M{c - 12} 114Q{c} 123 {c + 12} 114" fill="none" stroke="{second}" '
          'stroke-width="6" stroke-linecap="round"/>')
    for side in (-1, 1):
        x = c + side * 31
        d.add(f'<circle cx="{x}" cy="70" r="19" fill="{ink}"/><circle cx="{x}" cy="70" r="14.500" fill="#fff"/>',
              f'<circle cx="{x - side * 2}" cy="65" r="8.500" fill="#1A0A2E"/><circle cx="{x + 2}" cy="61" r="3" fill="#fff"/>',
              f'<ellipse cx="{c + side * 7}" cy="30" rx="2.500" ry="3.500" fill="{ink}"/>')
    return d


def ladder_wood(across=''):
    """A rail, which stretches upwards, or a rung."""
    d = part(26, 120, 0, (0, 26)) if not across else part(120, 24, 0, (26, 0))
    long = {'x2': 1, 'y2': 0} if not across else {}
    d.slice = (0, 26, 0, 26) if not across else (26, 0, 26, 0)
    d.add(box(0, 0, d.width, d.height, 10, 'fill="#4A1E06"'),
          box(4, 4, d.width - 8, d.height - 8, 7, f'fill="{d.linear("#FFEFC0 #F4C878@.4 #C8843A", **long)}"'))
    return d


def gnome():
    """The piece: he stands on the middle of the lower edge."""
    d = Svg(140, 190)
    c = 70
    def around(path, fill, width=7):
        d.add(f'<path d="{path}" fill="{fill}" stroke="{INK}" stroke-width="{width}" stroke-linejoin="round"/>')
    for side in (-1, 1):  # boots
        around(f'M{c + side * 6} 170Q{c + side * 6} 184 {c + side * 22} 184Q{c + side * 46} 184 {c + side * 38} 164z', d.linear('#B06A3A #5A2A10'))
    around(f'M{c - 34} 172Q{c - 50} 116 {c - 26} 98H{c + 26}Q{c + 50} 116 {c + 34} 172Q{c} 182 {c - 34} 172z', d.linear('#8AD8FF #2A8CF0@.4 #1448B8'))
    around(f'M{c - 42} 146Q{c} 160 {c + 42} 146V160Q{c} 174 {c - 42} 160z', d.linear('#8A4A20 #4A1E0A'), 4)
    d.add(box(c - 12, 150, 24, 19, 5, f'fill="#FFD24A" stroke="{INK}" stroke-width="4"'))
    for side in (-1, 1):  # arms
        around(f'M{c + side * 34} 108Q{c + side * 62} 116 {c + side * 58} 138Q{c + side * 48} 150 {c + side * 40} 138z', d.linear('#6AC0FF #1A58C8'), 5)
        d.add(f'<circle cx="{c + side * 52}" cy="146" r="10" fill="#FFD8B0" stroke="{INK}" stroke-width="4"/>')
    around(f'M{c - 40} 78Q{c - 46} 120 {c - 14} 138Q{c} 152 {c + 14} 138Q{c + 46} 120 {c + 40} 78z', d.linear('#FFFFFF #FFFFFF@.5 #C8D0F0'), 6)
    around(f'M{c - 34} 70Q{c - 36} 100 {c} 100Q{c + 36} 100 {c + 34} 70z', d.linear('#FFE4C4 #FFC49A'), 4)
    around(f'M{c - 46} 78Q{c - 38} 30 {c - 2} 8Q{c + 14} 2 {c + 16} 14Q{c + 36} 40 {c + 46} 78Q{c} 58 {c - 46} 78z', d.linear('#FF9A7A #F2283C@.4 #9E0A34'))
    d.add(f'<path d="M{c - 26} 56Q{c - 18} 30 {c - 2} 20" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".55"/>')
    for side in (-1, 1):
        d.add(f'<ellipse cx="{c + side * 15}" cy="82" rx="5" ry="6.500" fill="#2A0E2E"/><circle cx="{c + side * 15 + 2}" cy="80" r="2" fill="#fff"/>',
              f'<ellipse cx="{c + side * 25}" cy="93" rx="6" ry="4" fill="#FF7A7A" opacity=".6"/>')
    d.add(f'<ellipse cx="{c}" cy="93" rx="10" ry="8.500" fill="{d.radial("#FFD8C0 #FF9A8A", .4, .35, .7)}" stroke="{INK}" stroke-width="3"/>',
          f'<path d="M{c - 20} 108Q{c - 8} 98 {c} 106Q{c + 8} 98 {c + 20} 108Q{c + 8} 116 {c} 110Q{c - 8} 116 {c - 20} 108z" fill="#fff" stroke="#A8B0D8" stroke-width="3"/>')
    return d
