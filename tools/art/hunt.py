"""What a hunt for monsters takes: the window of their tower, chains and a cage."""
from drawing import INK, METAL, Svg, box, glow
from icons import load_icon

STEEL = '#F4F6FF #A8B0D0@.3 #5C6490@.6 #34385C'


def _gate(half, top, foot, cx):
    """A pointed arch."""
    return f'M{cx - half} {foot}V{top + 108}Q{cx - half} {top + 18} {cx} {top}Q{cx + half} {top + 18} {cx + half} {top + 108}V{foot}z'


def tower_ground(width=200, height=516):
    """Behind the reel in the tower: a green light in the depth."""
    d = Svg(width, height)
    d.add(f'<rect width="{width}" height="{height}" fill="{d.radial("#2ED87A #0E6A4A@.45 #04140E", .5, .5, .7)}"/>')
    return d


def tower_window(width=260, height=580):
    """Round the reel: it hides what is outside of the arch."""
    d, cx = Svg(width, height), width / 2
    half, top, foot = 97, 36, 544
    hole = _gate(half, top, foot, cx)
    stone = f'M10 {height - 8}V70Q10 10 70 10H{width - 70}Q{width - 10} 10 {width - 10} 70V{height - 8}z'
    d.add(f'<path d="{stone}{hole}" fill-rule="evenodd" fill="{d.linear("#C8B4F4 #8A76BC@.2 #62509A@.7 #3A2A6E")}" stroke="{INK}" stroke-width="8"/>')
    for y in range(110, height - 40, 58):  # joints between the stones
        d.add(f'<path d="M14 {y}H{cx - half - 6}M{cx + half + 6} {y}H{width - 14}" stroke="{INK}" stroke-width="5" stroke-opacity=".6"/>')
    d.add(f'<path d="{hole}" fill="{d.linear("#05021A/.85 #05021A/0@.24 #05021A/0@.76 #05021A/.85")}"/>',
          f'<path d="{hole}" fill="none" stroke="{INK}" stroke-width="16" stroke-linejoin="round"/>',
          f'<path d="{hole}" fill="none" stroke="{d.linear(METAL)}" stroke-width="8" stroke-linejoin="round"/>')
    return d


def chain(width=350):
    """Links side by side, every other one seen from its edge."""
    d = Svg(width, 56)
    steel = d.linear(STEEL)
    for i, x in enumerate(range(26, width - 20, 34)):
        if i % 2:
            d.add(f'<path d="M{x - 22} 28H{x + 22}" stroke="{INK}" stroke-width="19" stroke-linecap="round"/>',
                  f'<path d="M{x - 22} 27H{x + 22}" stroke="#C4CAE6" stroke-width="9" stroke-linecap="round"/>')
    for i, x in enumerate(range(26, width - 20, 34)):
        if not i % 2:
            d.add(box(x - 23, 10, 46, 36, 18, f'fill="none" stroke="{INK}" stroke-width="17"'),
                  box(x - 23, 10, 46, 36, 18, f'fill="none" stroke="{steel}" stroke-width="9"'))
    return d


def cage(width=680, height=800):
    """As seen from the front: its bars stand before whoever is in it."""
    d, cx = Svg(width, height), width / 2
    bar = d.linear('#5C6490 #F4F6FF@.35 #A8B0D0@.55 #34385C', x2=1, y2=0)
    left, right, top, foot = 60, width - 60, 250, height - 90
    places = [left + 20 + (right - left - 40) * i / 5 for i in range(6)]
    for x in places:  # the dome, and a bar below each of its ribs
        rib = f'M{x:.0f} {top}Q{x:.0f} 110 {cx} 84'
        d.add(f'<path d="{rib}" fill="none" stroke="{INK}" stroke-width="26"/><path d="{rib}" fill="none" stroke="#A8B0D0" stroke-width="12"/>',
              box(round(x) - 15, top, 30, foot - top, 6, f'fill="{INK}"'), box(round(x) - 9, top, 18, foot - top, 4, f'fill="{bar}"'))
    for y, high, inset in ((top - 22, 50, 24), (foot - 20, 74, 10)):  # the bands that hold them
        d.add(box(inset, y, width - 2 * inset, high, 18, f'fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="10"'))
        for x in places:
            d.add(f'<circle cx="{x:.0f}" cy="{y + high / 2}" r="10" fill="#FFF6C8" stroke="#6A3000" stroke-width="5"/>')
    d.add(f'<circle cx="{cx}" cy="52" r="32" fill="none" stroke="{INK}" stroke-width="30"/>',
          f'<circle cx="{cx}" cy="52" r="32" fill="none" stroke="{d.linear(METAL)}" stroke-width="15"/>')
    return d


def monster(icon, light='#FF5A4A'):
    """Large, with a light of its own behind it."""
    d = Svg(560, 560)
    glow(d, 280, 280, 280, light, .75)
    d.put_apart(load_icon(icon), 80, 76, 400, f'filter="{d.rim(INK, "#FFF1B0", 8, 5)}"')
    return d
