"""The fair's little cinema, where a short film earns credits."""
from drawing import INK, METAL, box, tone_colours
from icons import load_icon
from things import Thing, thing


@thing
def film_coin():
    """A film that pays."""
    d = Thing()
    d.add('<g transform="rotate(-7 116 120)">')
    d.shape('M34 20H198Q216 20 216 38V202Q216 220 198 220H34Q16 220 16 202V38Q16 20 34 20z', '#6A4CB8 #2E1A70@.5 #160A40', 8)
    for y in range(36, 210, 36):
        for x in (26, 184):
            d.add(box(x, y, 22, 20, 5, f'fill="{d.linear("#FFFFFF #FFE9B8")}"'))
    d.shape('M62 38H170V202H62z', '#FF9A8A #F2283C@.45 #A00A34', 5)
    d.add(f'<path d="M90 78Q90 68 100 73L160 112Q168 119 160 126L100 164Q90 169 90 159z" fill="{d.linear("#FFFFFF #FFE9C8")}" '
          f'stroke="{INK}" stroke-width="6" stroke-linejoin="round"/></g>')
    d.add(f'<circle cx="188" cy="190" r="66" fill="{INK}"/>')
    d.put(load_icon('own:coin'), 126, 130, 124)
    return d


@thing
def double_win():
    """Twice the coins."""
    d = Thing()
    for x, y, turn in ((10, 2, -14), (112, 2, 14)):
        d.add(f'<circle cx="{x + 66}" cy="{y + 68}" r="66" fill="{INK}"/>')
        d.put(load_icon('own:coin'), x + 2, y + 4, 130, f'transform="rotate({turn} {x + 66} {y + 66})"')
    d.shape('M14 124Q128 92 242 124L232 238Q128 210 24 238z', '#FF9A8A #F2283C@.4 #9E0A34', 8)
    d.shine('M28 133Q128 106 228 133', 6, .6)
    d.text(128, 216, '2x', 118, 'gold', outline=20)
    return d


@thing
def free_spin():
    """The arrow of a reel that turns for nothing."""
    light, main, deep, _ = tone_colours('sapphire')
    d = Thing()
    d.disc(128, 116, 108, f'{light} {main}@.5 {deep}', 8)
    ring, head = 'M58 148A74 74 0 1 1 200 104', 'M160 106H240L200 156z'
    for colour, width in ((INK, 42), ('#FFFFFF', 26)):
        d.add(f'<path d="{ring}" fill="none" stroke="{colour}" stroke-width="{width}"/>',
              f'<path d="{head}" fill="{colour}" stroke="{colour}" stroke-width="{width - 22}" stroke-linejoin="round"/>')
    d.put(load_icon('own:seven'), 78, 58, 100)
    d.shape('M10 168Q128 136 246 168L236 246Q128 218 20 246z', '#C4FF8A #2FC64A@.4 #067A3C', 8)
    d.text(128, 229, 'FREE', 72, '#FFFFFF', '#04361A', outline=13)
    return d
