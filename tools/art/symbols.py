"""Reel symbols and single icons."""
from drawing import FONT, TONES, METAL, Mistake, Svg, box, glow, star, tone_colours
from things import draw_thing

CELL = 256
PLATES = ('none', 'rim', 'glow', 'orb', 'tile', 'gem', 'burst')


def symbol(icon, plate='rim', tone='gold', label=''):
    """An icon with shadow, plate, rim and ribbon; without a plate just the icon, for buttons."""
    return _draw(draw_thing(icon)[0], plate, tone, label)


def times(count, plate='gem', tone='ruby', label=''):
    """What multiplies a win: its number in place of an icon."""
    d = Svg(CELL, CELL)
    d.text(CELL / 2, 194, f'{count}x', 185, 'gold', outline=0)
    return _draw(d, plate, tone, label)


def _draw(picture, plate, tone, label):
    if plate not in PLATES:
        raise Mistake(f'there is no plate "{plate}"; there is {", ".join(PLATES)}')
    d = Svg(CELL, CELL)
    if plate == 'none':
        d.put(picture, 0, 0, CELL)
        return d
    light, main, _, ink = tone_colours(tone)
    has_ground = plate in ('orb', 'tile', 'gem', 'burst')
    size = 172 if has_ground else 216
    x, y = (CELL - size) / 2, (CELL - size) / 2 - (14 if label else 0)
    if has_ground:
        _add_plate(d, plate, tone)
    else:
        if plate == 'glow':
            d.add(f'<circle cx="128" cy="128" r="122" fill="{d.radial(f"{light}/.95 {main}/.6@.45 {main}/0")}"/>')
        d.add(f'<ellipse cx="128" cy="{y + size + 4}" rx="{size * .36}" ry="11" fill="#0A0220" opacity=".5" '
              f'filter="{d.blur(6)}"/>')
    rim = d.rim(ink, '#FFF1B0', 5 if has_ground else 4, 3)
    d.put(picture, x, y, size, f'filter="{rim}"')
    if label:
        _add_ribbon(d, label, 'amethyst' if tone == 'ruby' else 'ruby')
    return d


def letter(letter, tone='sapphire'):
    """A card rank as a thick, lit letter: the symbols of low value."""
    d = Svg(CELL, CELL)
    light, main, deep, ink = tone_colours(tone)
    stretch = .82 if len(letter) > 1 else 1.06
    fill = d.linear(f'{light} {main}@.45 {deep}')
    d.add(f'<ellipse cx="128" cy="222" rx="76" ry="10" fill="#0A0220" opacity=".5" filter="{d.blur(6)}"/>',
          f'<g filter="{d.rim(ink, "#FFE9A0", 5, 4, .8)}">'
          f'<text transform="translate(128 203) scale({stretch} 1)" font-family="{FONT}" font-size="218" '
          f'text-anchor="middle" fill="{fill}">{letter}</text></g>')
    return d


def blurred(picture):
    """What the player sees of a symbol on a running reel. It reaches a quarter of the height further up and
    down, and since it has no detail it is half as large: the game shows it at twice its size."""
    width, height = picture.width, picture.height
    d = Svg(width / 2, height * 3 / 4)
    d.sharpness = 2
    streak = d.define(f'<filter id="ID" filterUnits="userSpaceOnUse" x="0" y="0" width="{d.width}" '
                      f'height="{d.height}"><feGaussianBlur stdDeviation="0 {height / 16:.1f}"/></filter>')
    d.put(picture, 0, height / 8, width / 2, f'filter="{streak}"')
    return d


def _add_plate(d, plate, tone):
    light, main, deep, ink = TONES[tone]
    metal, face = d.linear(METAL), d.radial(f'{light} {main}@.5 {deep}', .5, .32, .75)

    def ground(shape):
        outline = f'fill="{ink}" stroke="{ink}" stroke-width="20"'
        d.add(shape.format(f'{outline} transform="translate(0 5)" opacity=".55" filter="{d.blur(4)}"'),
              shape.format(f'{outline} stroke-linejoin="round"'),
              shape.format(f'fill="{face}" stroke="{metal}" stroke-width="13" stroke-linejoin="round"'),
              shape.format(f'fill="none" stroke="{ink}" stroke-opacity=".55" stroke-width="3" '
                           'transform="translate(12.8 12.8) scale(.9)"'))

    if plate == 'orb':
        ground('<circle cx="128" cy="128" r="104" {}/>')
        d.add(f'<ellipse cx="128" cy="76" rx="74" ry="40" fill="{d.linear("#fff/.6 #fff/0")}"/>')
    elif plate == 'tile':
        ground('<rect x="22" y="22" width="212" height="212" rx="40" {}/>')
        d.add(box(38, 36, 180, 78, 30, f'fill="{d.linear("#fff/.5 #fff/.04")}"'))
    elif plate == 'gem':
        ground('<polygon points="82,24 174,24 232,82 232,174 174,232 82,232 24,174 24,82" {}/>')
        d.add('<g fill="#fff"><path opacity=".34" d="M84 34h88l-22 34h-44z"/>'
              '<path opacity=".2" d="M84 34L34 84l34 22 38-38z"/>'
              '<path opacity=".12" d="M172 34l50 50-34 22-38-38z"/></g>'
              f'<path fill="{ink}" opacity=".28" d="M84 222h88l-22-34h-44z"/>')
    elif plate == 'burst':
        glow(d, 128, 128, 126, main, .7)
        ground(f'<polygon points="{star(128, 128, 112, 90, 14)}" {{}}/>')


def _add_ribbon(d, label, tone):
    light, main, deep, ink = TONES[tone]
    fill = d.linear(f'{light} {main}@.3 {deep}')
    d.add(f'<path d="M6 190l30-8v46l-30 8 12-22z M250 190l-30-8v46l30 8-12-22z" fill="{deep}" stroke="{ink}" '
          'stroke-width="5" stroke-linejoin="round"/>',
          f'<path d="M22 182q106-16 212 0v52q-106-16-212 0z" fill="{fill}" stroke="{ink}" stroke-width="6" '
          'stroke-linejoin="round"/>',
          '<path d="M27 188q101-15 202 0" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="3"/>')
    size = min(48, 250 / max(4, len(label)))
    d.text(128, 203 + size * .36, label, size, 'gold')
