"""Pictures as SVG text, put together by Python, in the colours of the game."""
import base64
import hashlib
import math
import random
import re
from difflib import get_close_matches

# Light, main and deep are the fill from top to bottom, ink is the outline.
TONES = {
    'go': ('#E4FF7A', '#62D81E', '#0C8E30', '#04361A'),  # only for the one primary action of a screen
    'emerald': ('#C4FF8A', '#2FC64A', '#067A3C', '#00301C'),
    'amber': ('#FFE08A', '#FF9420', '#C64A00', '#4A1600'),
    'rose': ('#FFC4E4', '#FF4C9C', '#B80E6C', '#4A0030'),
    'sapphire': ('#A4ECFF', '#2A94FF', '#1440C8', '#081450'),
    'amethyst': ('#F0B4FF', '#A94CFF', '#5A16C0', '#240658'),
    'ruby': ('#FF9C8A', '#F2283C', '#9E0A34', '#43001C'),
    'steel': ('#F4F6FF', '#A8B0D0', '#5C6490', '#1C1E3C'),
    'ice': ('#FFFFFF', '#A8E4FF', '#4A9CE0', '#0C2C60'),
    'gold': ('#FFF6B8', '#FFC524', '#E87A08', '#5A1E00'),
}
METAL = '#FFF9D0@0 #FFD956@.22 #E8920F@.48 #FFE78A@.56 #C8680A@.86 #FFC84A@1'
INK = '#140636'

FONT = 'Lilita One'


class Mistake(Exception):
    """Something a designer wrote that cannot be drawn."""


def tone_colours(name):
    return choose(name, TONES, 'tone')


def choose(name, table, what):
    if name in table:
        return table[name]
    near = get_close_matches(str(name), table, 3) or sorted(table)[:12]
    raise Mistake(f'there is no {what} "{name}"; there is {", ".join(near)}')


class Svg:
    """A picture under construction. Gradients, blurs and clips are defined when they are first used.

    Colours of a gradient are written "#FFF/.8@.5 #000": colour, opacity, place."""

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.definitions, self.body = {}, []
        self.colours = 256  # of the finished picture; 0 keeps them all
        self.sharpness = 3  # icons carry filters with hard edges: drawn this much too large, then shrunk
        self.format = '.png'  # or .jpg, for large pictures that other programs show
        self.slice = self.pad = (0, 0, 0, 0)  # of a part that stretches: left, top, right, bottom, in pixels

    def __str__(self):
        return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {self.width} {self.height}">'
                f'<defs>{"".join(self.definitions.values())}</defs>{"".join(self.body)}</svg>')

    def add(self, *parts):
        self.body.extend(parts)

    def put(self, other, x, y, width, attributes=''):
        """Another picture within this one."""
        self.definitions.update(other.definitions)
        scale = width / other.width
        self.add(f'<g {attributes}><g transform="translate({x:.2f} {y:.2f}) scale({scale:.4f})">',
                 *other.body, '</g></g>')

    def put_apart(self, other, x, y, width, attributes=''):
        """The same, quicker for icons in large pictures: what filters they have work on a canvas of their size."""
        height = width * other.height / other.width
        size = f'width="{width * self.sharpness:.0f}" height="{height * self.sharpness:.0f}"'
        data = base64.b64encode(str(other).replace('<svg', f'<svg {size}', 1).encode()).decode()
        self.add(f'<g {attributes}><image x="{x:.2f}" y="{y:.2f}" width="{width:.2f}" height="{height:.2f}" '
                 f'href="data:image/svg+xml;base64,{data}"/></g>')

    def define(self, text):
        """The reference to a definition; equal ones are kept once."""
        key = 'd' + hashlib.md5(text.encode()).hexdigest()[:8]
        self.definitions[key] = text.replace('ID', key, 1)
        return f'url(#{key})'

    def linear(self, colours, x1=0, y1=0, x2=0, y2=1):
        return self.define(f'<linearGradient id="ID" x1="{x1}" y1="{y1}" x2="{x2}" y2="{y2}">'
                           f'{stops(colours)}</linearGradient>')

    def radial(self, colours, cx=.5, cy=.5, r=.5):
        return self.define(f'<radialGradient id="ID" cx="{cx}" cy="{cy}" r="{r}">'
                           f'{stops(colours)}</radialGradient>')

    def blur(self, radius):
        return self.define('<filter id="ID" x="-60%" y="-60%" width="220%" height="220%">'
                           f'<feGaussianBlur stdDeviation="{radius}"/></filter>')

    def haze(self, colour, share):
        """Distance: the picture's colours are covered by this one to that share."""
        return self.define(f'<filter id="ID" color-interpolation-filters="sRGB"><feFlood flood-color="{colour}" '
                           f'flood-opacity="{share}"/><feComposite in2="SourceGraphic" operator="atop"/></filter>')

    def clip(self, shape):
        return self.define(f'<clipPath id="ID">{shape}</clipPath>')

    def rim(self, ink, edge, width, edge_width, light=.55):
        """An outline that follows any shape, with a lit upper and a shaded lower edge."""
        def flood(colour, source, result):
            return (f'<feFlood flood-color="{colour}"/>'
                    f'<feComposite in2="{source}" operator="in" result="{result}"/>')

        def grow(radius, result):
            return (f'<feGaussianBlur in="SourceAlpha" stdDeviation="{radius * .62}"/>'
                    f'<feComponentTransfer result="{result}">'
                    '<feFuncA type="linear" slope="9" intercept="-.5"/></feComponentTransfer>')

        def edge_between(dy, result, colour, opacity, softness):
            return (f'<feOffset in="SourceAlpha" dy="{dy}" result="moved"/>'
                    '<feComposite in="SourceAlpha" in2="moved" operator="out" result="band"/>'
                    f'<feFlood flood-color="{colour}" flood-opacity="{opacity}"/>'
                    '<feComposite in2="band" operator="in"/>'
                    f'<feGaussianBlur stdDeviation="{softness}" result="{result}"/>')

        steps = grow(width + edge_width, 'grown') + flood(ink, 'grown', 'outer')
        steps += '<feOffset in="outer" dy="3" result="lip"/>'
        steps += grow(edge_width, 'near') + flood(edge, 'near', 'edge')
        steps += edge_between(4, 'lit', '#fff', light, .8) + edge_between(-5, 'shade', ink, .45, 1)
        merge = ''.join(f'<feMergeNode in="{layer}"/>'
                        for layer in ('lip', 'outer', 'edge', 'SourceGraphic', 'shade', 'lit'))
        return self.define('<filter id="ID" x="-20%" y="-20%" width="140%" height="145%" '
                           f'color-interpolation-filters="sRGB">{steps}<feMerge>{merge}</feMerge></filter>')

    def text(self, x, y, text, size, fill='#fff', ink=INK, outline=None, lip=None):
        """A centred line; fill is a colour, a tone or a gradient, the outline has a lip below it."""
        if fill in TONES:
            ink = TONES[fill][3]
            fill = self.linear(' '.join(TONES[fill][:3]))
        outline = size * .13 if outline is None else outline
        lip = size * .06 if lip is None else lip
        text = str(text).replace('&', '&amp;').replace('<', '&lt;')
        style = f'font-family="{FONT}" font-size="{size}" text-anchor="middle"'
        if outline:
            self.add(f'<g {style} fill="{ink}" stroke="{ink}" stroke-width="{outline}" '
                     f'stroke-linejoin="round"><text x="{x}" y="{y + lip}">{text}</text>'
                     f'<text x="{x}" y="{y}">{text}</text></g>')
        self.add(f'<text x="{x}" y="{y}" {style} fill="{fill}">{text}</text>')


def stops(colours):
    colours = colours.split()
    result = ''
    for i, stop in enumerate(colours):
        colour, _, place = stop.partition('@')
        colour, _, opacity = colour.partition('/')
        place = place or f'{i / max(1, len(colours) - 1):.4}'
        if not re.fullmatch('#([0-9A-Fa-f]{3}){1,2}', colour):
            raise Mistake(f'"{colour}" is no colour; one is written #RRGGBB')
        opacity = f' stop-opacity="{opacity}"' if opacity else ''
        result += f'<stop offset="{place}" stop-color="{colour}"{opacity}/>'
    return result


def read_svg(text, prefix):
    """A finished SVG as a picture to put into others; its names get the prefix to stay apart."""
    box = re.search(r'viewBox="0 0 ([\d.]+) ([\d.]+)"', text)
    if not box:
        raise Mistake(f'{prefix}: the SVG needs viewBox="0 0 width height"')
    picture = Svg(float(box[1]), float(box[2]))
    body = re.sub(r'^.*?<svg[^>]*>|</svg>\s*$', '', text, flags=re.S)
    picture.add(re.sub(r'(\bid="|url\(#|href="#)', rf'\g<1>{prefix}-', body))
    return picture


# ---- shapes that symbols, parts and backdrops share

def box(x, y, width, height, radius, attributes):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" {attributes}/>'


def star(cx, cy, outer, inner, points):
    """The corners of a star, for a polygon."""
    corners = []
    for i in range(2 * points):
        radius, angle = inner if i % 2 else outer, math.pi * i / points
        corners.append(f'{cx + radius * math.sin(angle):.1f},{cy - radius * math.cos(angle):.1f}')
    return ' '.join(corners)


def shadow(d, x, y, width, height, radius, blur=14, down=12, opacity=.55):
    d.add(box(x, y + down, width, height, radius,
              f'fill="#06011A" opacity="{opacity}" filter="{d.blur(blur)}"'))


def glow(d, cx, cy, rx, colour, opacity=.8, ry=None):
    colours = f'{colour}/{opacity} {colour}/{opacity * .42:.3f}@.42 {colour}/0'
    d.add(f'<ellipse cx="{cx}" cy="{cy}" rx="{rx}" ry="{ry or rx}" fill="{d.radial(colours)}"/>')


def rays(d, cx, cy, radius, count=18, colour='#FFD27A', opacity=.3, turn=0.0):
    fill = d.define(f'<radialGradient id="ID" gradientUnits="userSpaceOnUse" cx="{cx}" cy="{cy}" '
                    f'r="{radius}">{stops(f"{colour}/{opacity} {colour}/0")}</radialGradient>')
    path = ''
    for i in range(count):
        middle, half = 2 * math.pi * i / count + turn, math.pi / count * .55
        path += f'M{cx} {cy}'
        for angle in (middle - half, middle + half):
            path += f'L{cx + radius * math.cos(angle):.0f} {cy + radius * math.sin(angle):.0f}'
        path += 'z'
    d.add(f'<path d="{path}" fill="{fill}"/>')


def sparkle(d, x, y, radius, opacity=1.0):
    glow(d, x, y, radius * 1.3, '#FFF3B0', .6 * opacity)
    d.add(f'<polygon points="{star(x, y, radius, radius * .14, 4)}" fill="#fff" opacity="{opacity}"/>')


def confetti(d, seed, count, width, height, small=5, large=10):
    """Paper in the air of an area that begins at the upper left corner."""
    draw = random.Random(seed)
    for _ in range(count):
        x, y = draw.uniform(0, width), draw.uniform(0, height)
        colour = draw.choice(('#FFE66A', '#FF8AD0', '#8AE8FF', '#FFFFFF', '#A8FF8A'))
        d.add(f'<rect x="{x:.0f}" y="{y:.0f}" width="{draw.uniform(small, large):.1f}" '
              f'height="{draw.uniform(small * .6, large * .6):.1f}" rx="1" fill="{colour}" '
              f'opacity="{draw.uniform(.5, 1):.2f}" transform="rotate({draw.uniform(0, 180):.0f} {x:.0f} {y:.0f})"/>')
