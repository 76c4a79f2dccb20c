"""What machines with a face of their own wear around the reels."""
from drawing import INK, METAL, box, shadow, tone_colours
from ui import part


def border(tone='amethyst'):
    """Round the cabinet, which covers its middle."""
    light, main, deep, ink = tone_colours(tone)
    d = part(260, 260, (40, 30, 40, 60), (70, 70))
    x, y, size = 40, 30, 260
    shadow(d, x, y, size, size, 64, 18, 18, .75)
    d.add(box(x - 6, y - 6, size + 12, size + 12, 68, f'fill="{INK}"'),
          box(x, y, size, size, 62, f'fill="{d.linear(METAL)}"'),
          box(x + 6, y + 6, size - 12, size - 12, 56, f'fill="{d.linear(f"{light} {main}@.1 {deep}@.9 {ink}")}" stroke="{ink}" stroke-width="3"'),
          box(x + 10, y + 10, size - 20, size - 20, 52, 'fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="2.5"'))
    return d
