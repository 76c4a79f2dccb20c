"""The lamps of Eagle Canyon."""
from drawing import INK, METAL, Svg, box, glow


def ring_lantern(state, size=150):
    """A round lantern in an iron ring: dark, or lit from within. Its number lies over it."""
    d = Svg(size, size)
    c, lit = size / 2, state == 'lit'
    if lit:
        glow(d, c, c, c, '#FFB43A', 1)
    glass = d.radial('#FFFBE0 #FFD24A@.45 #F0780A@.8 #A83A00' if lit else '#8A5A4A #5A2E28@.5 #2A100E', .5, .42, .62)
    d.add(f'<path d="M{c - 15} {size * .2}Q{c} {size * .02} {c + 15} {size * .2}" fill="none" stroke="{INK}" stroke-width="13"/>',
          f'<path d="M{c - 15} {size * .2}Q{c} {size * .02} {c + 15} {size * .2}" fill="none" stroke="#C8864A" stroke-width="6"/>',
          f'<circle cx="{c}" cy="{c + 2}" r="{size * .36}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{size * .335}" fill="{d.linear(METAL if lit else "#B88A6A #6A3E2E@.5 #3A1A14")}"/>',
          f'<circle cx="{c}" cy="{c}" r="{size * .285}" fill="{INK}"/>',
          f'<circle cx="{c}" cy="{c}" r="{size * .265}" fill="{glass}"/>',
          f'<path d="M{c - size * .2} {c - size * .06}A{size * .21} {size * .21} 0 0 1 {c + size * .2} {c - size * .06}'
          f'Q{c} {c - size * .16} {c - size * .2} {c - size * .06}z" fill="#fff" opacity="{.5 if lit else .16}"/>')
    return d


def lamp_post(height=860, width=300):
    """A post of weathered wood between two feathers, with a board on top for a title."""
    d = Svg(width, height)
    c = width / 2
    wood = d.linear('#6A3418 #D88A4A@.3 #B0642C@.6 #5A2810', x2=1, y2=0)
    d.add(box(c - 23, 60, 46, height - 70, 12, f'fill="{INK}"'), box(c - 17, 66, 34, height - 82, 8, f'fill="{wood}"'))
    for y in range(170, height - 40, 140):
        d.add(box(c - 25, y, 50, 18, 6, f'fill="{INK}"'), box(c - 21, y + 4, 42, 10, 4, 'fill="#E8B45A"'))
    board = d.linear('#F0A860 #C06E30@.5 #7A3A16')
    d.add(box(14, 18, width - 28, 84, 18, f'fill="{INK}"'), box(21, 25, width - 42, 70, 13, f'fill="{board}"'),
          f'<path d="M34 48H{width - 50}M44 72H{width - 34}" stroke="#7A3A16" stroke-opacity=".5" stroke-width="4"/>')
    for x in (34, width - 34):
        d.add(f'<circle cx="{x}" cy="60" r="7" fill="{d.radial("#FFF6C0 #C8860A")}" stroke="{INK}" stroke-width="3"/>')
    return d
