"""Coins and heaps of them."""
import random

from drawing import METAL, Mistake, Svg, box, glow, shadow, sparkle, star, tone_colours
from icons import load_icon
from symbols import symbol
from ui import part


def medal(size=128):
    """A coin that faces the player. Squeezed to and fro it turns."""
    d = Svg(size, size)
    _add_medal(d, size / 2, size / 2, size * .47)
    return d


def flat_coin(radius=50):
    """One of a stack that grows."""
    d = Svg(2 * radius + 4, round(radius * .96) + 4)
    _add_flat_coin(d, radius + 2, radius * .36 + 2, radius)
    return d


def pile(level):
    """A heap from 1 to 6: coin stacks, then bags, then a chest that grows."""
    if level not in range(1, 7):
        raise Mistake(f'there is no pile {level}; they go from 1 to 6')
    half = (34, 45, 56, 67, 70, 81)[level - 1] * 1.33
    tops = (150, 170, 200, 215, 240, 290)
    d = Svg(round(2 * half + 170), tops[level - 1])
    cx, base = d.width / 2, d.height - 44
    draw = random.Random(level)
    radius = 23
    glow(d, cx, base - 30, half + 82, '#FFC24A', .6, 72)
    d.add(f'<ellipse cx="{cx}" cy="{base + 10}" rx="{half + radius}" ry="18" fill="#1A0430" opacity=".65" '
          f'filter="{d.blur(7)}"/>')

    def stacks(count, y, height, is_hollow=False):
        for i in range(count):
            place = (i - (count - 1) / 2) / max(1, (count - 1) / 2)  # -1 to 1
            share = abs(place) if is_hollow else 1 - abs(place) * .75
            for j in range(max(1, round(height * (.35 + .65 * share) + draw.uniform(-.6, .6)))):
                _add_flat_coin(d, cx + place * half + draw.uniform(-1.4, 1.4), y - j * radius * .27, radius)

    if level < 3:
        stacks(level + 1, base - radius * .9, 4 + 2 * level)
        stacks(level + 2, base - radius * .4, 2 + level)
    else:
        stacks(level, base - radius * 1.1, 4 + min(level, 4), is_hollow=True)
        size = {3: 104, 4: 122, 5: 176, 6: 226}[level]
        name = 'noto:money-bag' if level < 5 else 'noto:treasure-chest'
        for place in (-.36, .36) if level == 4 else (0,):
            d.put(symbol(name), cx + (place - .5) * size, base - size * .97, size)
    count = level + 2
    for i in range(count):
        for j in range(1 + (i * 7 + level) % 3):
            x = cx + (i - (count - 1) / 2) * half * 2.1 / count
            _add_flat_coin(d, x, base + radius * .1 - j * radius * .27, radius)
    for i, place in enumerate((-.74, .62, .1)[:1 + level // 3]):
        _add_medal(d, cx + place * half, base + 4, 18 + 2 * level - i * 3)
    sparkle(d, cx + half * .5, base - 62, 15)
    sparkle(d, cx - half * .62, base - 34, 10)
    return d


def bill(value, tone='emerald', portrait=''):
    """A banknote with its value, and on the left whom or what it honours."""
    light, main, deep, ink = tone_colours(tone)
    d = part(300, 140, (12, 8, 12, 20))
    x, y = d.pad[:2]
    face = d.linear(f'{light} {main}@.42 {deep}')
    shadow(d, x, y, 300, 140, 18, 6, 8, .6)
    d.add(box(x - 4, y - 4, 308, 148, 22, f'fill="{ink}"'), box(x, y, 300, 140, 18, f'fill="{d.linear(METAL)}"'),
          box(x + 7, y + 7, 286, 126, 13, f'fill="{face}"'))
    clip = d.clip(box(x + 7, y + 7, 286, 126, 13, ''))
    d.add(f'<g clip-path="{clip}" fill="none" stroke="{light}" stroke-width="2" opacity=".45">')
    for i in range(9): # the fine waves that are hard to copy
        d.add(f'<path d="M{x} {y + 16 * i}q37 -30 75 0t75 0t75 0t75 0"/>')
    d.add('</g>', box(x + 15, y + 15, 270, 110, 8, f'fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="2.500"'),
          box(x + 9, y + 9, 282, 44, 11, f'fill="{d.linear("#fff/.5 #fff/.05")}"'))
    middle = x + 150
    if portrait:
        cx, cy, middle = x + 72, y + 70, x + 196
        d.add(f'<ellipse cx="{cx}" cy="{cy}" rx="49" ry="52" fill="{ink}"/>',
              f'<ellipse cx="{cx}" cy="{cy}" rx="44" ry="47" fill="{d.radial(f"#FFFFFF {light}@.6 {main}")}" '
              f'stroke="{d.linear(METAL)}" stroke-width="5"/>')
        d.put_apart(load_icon(portrait), cx - 36, cy - 36, 72)
    size = min(96, 250 / len(str(value)))
    d.text(middle, y + 70 + size * .36, value, size, d.linear('#FFFFFF #FFF3B0'), ink)
    return d


def _add_flat_coin(d, x, y, radius):
    height, thickness = radius * .36, radius * .24
    edge = d.linear('#B85400 #FFC23A@.25 #FFF0A0@.38 #E07E08@.65 #8E3A00', 0, 0, 1, 0)
    face, inner = (d.linear(colours, 0, 0, 1, 1) for colours in ('#FFF3A8 #FFCB32@.5 #F59A12', '#E88A0A #FFD54A'))
    d.add(f'<path d="M{x - radius:.1f} {y:.1f}v{thickness:.1f}a{radius:.1f} {height:.1f} 0 0 0 {2 * radius:.1f} 0'
          f'v{-thickness:.1f}z" fill="{edge}" stroke="#6A2600" stroke-width="1.6"/>',
          f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{radius:.1f}" ry="{height:.1f}" fill="{face}" stroke="#8E3A00" '
          'stroke-width="1.6"/>',
          f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{radius * .72:.1f}" ry="{height * .72:.1f}" fill="{inner}" '
          'stroke="#FFF6C0" stroke-opacity=".7" stroke-width="1.4"/>')


def _add_medal(d, x, y, r):
    metal, ground = d.linear(METAL, 0, 0, 1, 1), d.linear('#E07C06 #FFCB36', 0, 0, 1, 1)
    d.add(f'<circle cx="{x + r * .05:.1f}" cy="{y + r * .06:.1f}" r="{r}" fill="#7A3000"/>',
          f'<circle cx="{x}" cy="{y}" r="{r * .97:.1f}" fill="{metal}" stroke="#7A3000" stroke-width="{r * .04:.1f}"/>',
          f'<circle cx="{x}" cy="{y}" r="{r * .76:.1f}" fill="{ground}" stroke="#FFF4B4" '
          f'stroke-width="{r * .05:.1f}"/>',
          f'<polygon points="{star(x, y + r * .03, r * .55, r * .27, 5)}" fill="{d.linear("#FFFBD8 #FFD040")}" '
          f'stroke="#A04A00" stroke-width="{r * .05:.1f}" stroke-linejoin="round"/>')
