"""What the horn of plenty pours out."""
import math

from drawing import INK, METAL, Mistake, Svg, box, glow, shadow, sparkle, tone_colours
from icons import load_icon

COPPER = '#FFE0C0 #F0A066@.2 #B8582A@.5 #E88E56@.62 #8A3A16@.85 #5A200A'


def horn_of_plenty(fruits=(), width=440, height=300):
    """A wicker horn that lies on its side; the fruits are icons, the first one farthest back."""
    d = Svg(width, height)
    d.add(f'<ellipse cx="{width * .5}" cy="{height - 26}" rx="{width * .42}" ry="14" fill="#140306" opacity=".5" '
          f'filter="{d.blur(7)}"/>')
    rings = 22
    places = []
    for i in range(rings):
        share = i / (rings - 1)  # from the tip to the mouth
        x = width * (.93 - .57 * share) - 10 * math.sin(math.pi * share)
        y = height * (.1 + .36 * share ** .6) + 52 * math.sin(math.pi * share)
        radius = 17 + 92 * share ** .95
        places.append((x, y, radius, 78 - 92 * share ** .8))
    for outline in (True, False):
        for i, (x, y, radius, turn) in enumerate(places):
            turned = f'transform="rotate({turn:.1f} {x:.1f} {y:.1f})"'
            if outline:
                d.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{radius * .46 + 9:.1f}" ry="{radius + 7:.1f}" fill="{INK}" {turned}/>')
                continue
            weave = ('#FFE9B0 #E8A24A@.25 #A85E1E@.62 #5E2A0A', '#FFD890 #C87E2E@.28 #84420F@.62 #421A06')[i % 2]
            d.add(f'<ellipse cx="{x:.1f}" cy="{y:.1f}" rx="{radius * .46:.1f}" ry="{radius:.1f}" fill="{d.linear(weave)}" '
                  f'stroke="#3A1608" stroke-opacity=".5" stroke-width="2" {turned}/>')
    x, y, radius, turn = places[-1]
    turned = f'transform="rotate({turn:.1f} {x:.1f} {y:.1f})"'
    d.add(f'<ellipse cx="{x - 5:.1f}" cy="{y:.1f}" rx="{radius * .5:.1f}" ry="{radius + 3:.1f}" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="4" {turned}/>',
          f'<ellipse cx="{x - 7:.1f}" cy="{y:.1f}" rx="{radius * .4:.1f}" ry="{radius * .86:.1f}" fill="{d.radial("#FFB03A #6A2408@.7 #2A0C04")}" {turned}/>')
    spots = ((.27, .30, .29, -12), (.13, .42, .27, -18), (.36, .50, .27, 10), (.02, .62, .25, -8), (.22, .62, .29, 6), (.43, .70, .21, 14))
    for fruit, (left, top, size, lean) in zip(fruits, spots):
        size *= width
        left, top = left * width, min(top * height, height - size - 18)
        d.put_apart(load_icon(fruit), left, top, size,
                    f'filter="{d.rim(INK, "#FFF1B0", 3, 2)}" transform="rotate({lean} {left + size / 2:.0f} {top + size / 2:.0f})"')
    return d


def copper(face='', tone='', icon='noto:sheaf-of-rice'):
    """A large old coin. Its back shows the icon, its face a jewel of that tone with a word below."""
    if bool(face) != bool(tone):
        raise Mistake('the face of a copper needs a word and a tone')
    d = Svg(256, 256)
    c = 128
    rim, ground = d.linear(COPPER, 0, 0, 1, 1), d.linear('#7A3212 #C8703A@.5 #F0A870', 0, 0, 1, 1)
    d.add(f'<ellipse cx="{c}" cy="{c + 16}" rx="112" ry="108" fill="#1A0602" opacity=".6" filter="{d.blur(7)}"/>',
          f'<circle cx="{c}" cy="{c + 7}" r="116" fill="#3A1206"/>', f'<circle cx="{c}" cy="{c}" r="116" fill="#3A1206"/>',
          f'<circle cx="{c}" cy="{c}" r="111" fill="{rim}"/>',
          f'<circle cx="{c}" cy="{c}" r="104" fill="none" stroke="#5A200A" stroke-width="8" stroke-dasharray="4 7.2"/>',
          f'<circle cx="{c}" cy="{c}" r="94" fill="#5A200A"/>', f'<circle cx="{c}" cy="{c}" r="90" fill="{ground}"/>')
    if face:
        light, main, deep, ink = tone_colours(tone)
        glow(d, c, c - 8, 100, light, .55)
        d.add(f'<circle cx="{c}" cy="{c - 8}" r="70" fill="{ink}"/>', f'<circle cx="{c}" cy="{c - 8}" r="65" fill="{d.linear(METAL)}"/>',
              f'<circle cx="{c}" cy="{c - 8}" r="56" fill="{d.radial(f"{light} {main}@.5 {deep}", .5, .28, .85)}" stroke="{ink}" stroke-width="4"/>')
        d.put_apart(load_icon(icon), c - 40, c - 50, 80, f'filter="{d.rim(ink, "#FFF1B0", 3, 2)}"')
        d.text(c, c + 88, face, min(62, 260 / len(face)), tone if tone == 'gold' else d.linear(f'#FFFFFF {light}'), ink)
    else:
        d.put_apart(load_icon(icon), c - 60, c - 60, 120, f'filter="{d.haze("#A84E20", .82)} {d.rim("#5A200A", "#FFC890", 2, 2)}"')
    d.add(f'<path d="M{c - 104} {c - 12}A105 105 0 0 1 {c + 104} {c - 12}Q{c} {c - 66} {c - 104} {c - 12}z" fill="{d.linear("#FFFFFF/.4 #FFFFFF/0")}"/>')
    sparkle(d, c + 62, c - 66, 20, .9)
    return d


def ring_light(size=300, radius=104):
    """Light around a coin, to be tinted."""
    d = Svg(size, size)
    for width, opacity, blur in ((46, .5, 14), (20, .8, 5), (8, 1, 1)):
        d.add(f'<circle cx="{size / 2}" cy="{size / 2}" r="{radius}" fill="none" stroke="#fff" stroke-opacity="{opacity}" '
              f'stroke-width="{width}" filter="{d.blur(blur)}"/>')
    return d


def market_sign(tone, icon, width=372, height=470):
    """A painted board on two ropes, with room for a number and two lines, and a basket below."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(width, height)
    for x in (62, width - 62):
        d.add(f'<path d="M{x} 0V96" stroke="{INK}" stroke-width="16"/>',
              f'<path d="M{x} 0V96" stroke="#C89A5A" stroke-width="9" stroke-dasharray="10 3"/>')
    x, y, wide, high = 22, 76, width - 44, height - 122
    shadow(d, x, y, wide, high, 34, 14, 14, .6)
    d.add(box(x - 6, y - 6, wide + 12, high + 12, 40, f'fill="{INK}"'), box(x, y, wide, high, 34, f'fill="{d.linear(METAL)}"'),
          box(x + 11, y + 11, wide - 22, high - 22, 26, f'fill="{ink}"'),
          box(x + 15, y + 15, wide - 30, high - 30, 23, f'fill="{d.linear(f"{light} {main}@.34 {deep}")}"'))
    for i in range(1, 5):  # planks
        at = y + 15 + (high - 30) * i / 5
        d.add(f'<path d="M{x + 18} {at:.0f}H{x + wide - 18}" stroke="{ink}" stroke-opacity=".28" stroke-width="3"/>',
              f'<path d="M{x + 18} {at + 3:.0f}H{x + wide - 18}" stroke="#fff" stroke-opacity=".2" stroke-width="2"/>')
    d.add(box(x + 28, y + 196, wide - 56, 112, 18, 'fill="#1A0602" opacity=".62"'))
    for at in (62, width - 62):
        d.add(f'<circle cx="{at}" cy="{y + 24}" r="11" fill="{d.radial("#FFFBD8 #FFC83A@.5 #8A4A00", .4, .35, .7)}" stroke="{INK}" stroke-width="3"/>')
    d.put_apart(load_icon(icon), width / 2 - 51, height - 106, 102, f'filter="{d.rim(INK, "#FFF1B0", 4, 3)}"')
    return d
