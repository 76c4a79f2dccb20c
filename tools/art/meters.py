"""What machines collect in: the meters beside their reels."""
from drawing import INK, METAL, Svg, box, shadow, tone_colours
from ui import part


def airmail(width=152, height=690):
    """A letter for stamps: paper with the red and blue edge of airmail."""
    d = part(width, height, (20, 14, 20, 36))
    x, y, edge = 20, 14, 13
    shadow(d, x, y, width, height, 18, 8, 10, .6)
    d.add(box(x - 5, y - 5, width + 10, height + 10, 22, f'fill="{INK}"'),
          box(x, y, width, height, 18, f'fill="{d.linear("#FFFDF2 #FBEFD2@.6 #E8D2A4")}"'))
    clip = d.clip(f'<path clip-rule="evenodd" d="M{x} {y}h{width}v{height}h-{width}z '
                  f'M{x + edge} {y + edge}v{height - 2 * edge}h{width - 2 * edge}v-{height - 2 * edge}z"/>')
    outline = d.clip(box(x, y, width, height, 18, ''))
    d.add(f'<g clip-path="{outline}"><g clip-path="{clip}">')
    for i in range((width + height) // 36 + 2):
        for left, colour in ((x + i * 36, '#E0303C'), (x + i * 36 + 18, '#2A6AD8')):
            d.add(f'<path d="M{left - height / 2} {y + height}l{height / 2} -{height}h11l-{height / 2} {height}z" '
                  f'fill="{colour}"/>')
    d.add('</g></g>',
          box(x + edge, y + edge, width - 2 * edge, height - 2 * edge, 6,
              'fill="none" stroke="#C8A86A" stroke-width="2" opacity=".7"'))
    return d


def tube(tone, width=104, height=560):
    """A glass between two brass caps, dark inside. What fills it lies 52 above the lower end."""
    _, main, deep, ink = tone_colours(tone)
    d = part(width, height, (20, 14, 20, 36))
    x, y = 20, 14
    shadow(d, x, y, width, height, 40, 8, 10, .6)
    d.add(box(x + 8, y + 20, width - 16, height - 40, 24, f'fill="{INK}"'),
          box(x + 13, y + 26, width - 26, height - 52, 20, f'fill="{d.linear(f"{ink} #0A0322@.5 {deep}", 0, 0, 1, 0)}"'))
    for top in (y, y + height - 52):
        d.add(box(x - 4, top - 4, width + 8, 60, 24, f'fill="{INK}"'),
              box(x, top, width, 52, 20, f'fill="{d.linear(METAL)}"'),
              box(x + 10, top + 10, width - 20, 32, 14, f'fill="{d.linear(f"{main} {deep}")}" stroke="#5A1E00" stroke-width="3"'))
    return d


def coil(width=72, height=456):
    """A golden spring that fills a tube from below."""
    d = Svg(width, height)
    d.colours = 0
    clip = d.clip(f'<rect width="{width}" height="{height}"/>')
    turn = 24
    wire = d.linear('#8A3A00 #FFF6B8@.28 #FFC524@.5 #C85A04@.9 #5A1E00', 0, 0, 0, 1)
    d.add(f'<g clip-path="{clip}"><rect width="{width}" height="{height}" '
          f'fill="{d.linear("#7A2A00 #E88A10@.35 #C85A04@.7 #5A1A00", 0, 0, 1, 0)}"/>')
    for top in range(-turn, height + turn, turn):
        d.add(f'<path d="M-4 {top + 14}Q{width / 2} {top - 8} {width + 4} {top + 4}v15Q{width / 2} {top + 8} -4 {top + 29}z" '
              f'fill="{wire}" stroke="#4A1600" stroke-width="1.5"/>')
    d.add('</g>')
    return d


def gloss(width=78, height=452):
    """Light on a glass, above what is in it."""
    d = Svg(width, height)
    d.colours = 0
    d.add(box(7, 8, 11, height - 16, 5, f'fill="{d.linear("#fff/.85 #fff/.2@.5 #fff/.6")}"'),
          box(width - 14, 30, 5, height - 60, 2, 'fill="#fff" opacity=".35"'))
    return d
