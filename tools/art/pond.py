"""What swims on a fair's pond: bath ducks, and what they leave behind."""
from drawing import INK, METAL, Svg, glow, sparkle, tone_colours

# Ducks are drawn in this size, looking to the right. Their heads turn on a collar of gold.
DUCK = 340, 300


def duck_body(tone):
    light, main, deep, ink = tone_colours(tone)
    d = Svg(*DUCK)
    body = ('M26 116Q50 128 78 132Q120 140 170 128Q206 116 250 130Q312 152 310 206Q304 276 178 280'
            'Q62 282 36 206Q24 166 14 124Q14 110 26 116z')
    d.add(f'<path d="{body}" fill="{INK}" stroke="{INK}" stroke-width="16" stroke-linejoin="round"/>',
          f'<path d="{body}" fill="{d.linear(f"{light} {main}@.45 {deep}")}"/>')
    d.add(f'<g clip-path="{d.clip(f"""<path d="{body}"/>""")}">',
          f'<ellipse cx="172" cy="290" rx="150" ry="46" fill="{ink}" opacity=".45" filter="{d.blur(10)}"/>',
          f'<path d="M20 118Q90 150 178 136Q230 118 304 170" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="9"/></g>')
    wing = 'M70 166Q128 150 190 172Q214 186 196 210Q176 244 124 236Q118 226 108 222Q96 224 84 212Q82 202 72 196Q60 180 70 166z'
    d.add(f'<path d="{wing}" fill="{ink}" opacity=".55" transform="translate(2 8)"/>',
          f'<path d="{wing}" fill="{d.linear(f"{light} {main}")}" stroke="{ink}" stroke-width="6" stroke-linejoin="round"/>',
          '<path d="M84 176Q130 164 176 180" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="8" stroke-linecap="round"/>')
    d.add('<ellipse cx="286" cy="178" rx="9" ry="20" transform="rotate(-28 286 178)" fill="#fff" opacity=".7"/>')
    return d


def duck_head(tone):
    """Its neck is in the middle of the lower edge."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(240, 196)
    tuft = 'M96 34Q78 10 98 8Q104 -2 118 12Q134 2 134 18Q140 28 126 36z'
    for fill, stroke in ((INK, f'stroke="{INK}" stroke-width="15" stroke-linejoin="round"'),
                         (d.linear(f'{light} {main}@.5 {deep}'), '')):
        d.add(f'<path d="{tuft}" fill="{fill}" {stroke}/><ellipse cx="116" cy="100" rx="72" ry="70" fill="{fill}" {stroke}/>')
    beak = 'M168 88Q190 76 224 90Q236 98 222 106Q232 120 208 124Q184 130 166 116Q158 102 168 88z'
    d.add(f'<path d="{beak}" fill="{d.linear("#FFD86A #FF8A1A@.5 #E04A00")}" stroke="{INK}" stroke-width="7" stroke-linejoin="round"/>',
          '<path d="M172 108Q196 112 221 106" fill="none" stroke="#7A1E00" stroke-width="5" stroke-linecap="round"/>',
          '<path d="M180 92Q196 86 212 92" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="5" stroke-linecap="round"/>',
          f'<ellipse cx="144" cy="82" rx="19" ry="24" fill="#fff" stroke="{ink}" stroke-width="5"/>',
          '<ellipse cx="150" cy="85" rx="11" ry="15" fill="#140A2A"/><circle cx="154" cy="78" r="5" fill="#fff"/>',
          '<ellipse cx="128" cy="122" rx="16" ry="10" fill="#FF5A6A" opacity=".5"/>',
          '<path d="M62 78Q72 46 104 42" fill="none" stroke="#fff" stroke-opacity=".75" stroke-width="10" stroke-linecap="round"/>')
    collar = 'M62 152Q116 182 170 150L176 168Q116 204 56 170z'
    d.add(f'<path d="{collar}" fill="{d.linear(METAL)}" stroke="{INK}" stroke-width="6" stroke-linejoin="round"/>')
    return d


def lily_pad():
    """Carries a prize to the player. Seen from the side, with flowers at its ends."""
    d = Svg(340, 130)
    d.add(f'<ellipse cx="170" cy="80" rx="160" ry="42" fill="#02142A" opacity=".5" filter="{d.blur(5)}"/>',
          f'<ellipse cx="170" cy="74" rx="152" ry="40" fill="{INK}"/>',
          f'<ellipse cx="170" cy="70" rx="146" ry="35" fill="{d.linear("#067A3C #034A2A")}"/>',
          f'<ellipse cx="170" cy="64" rx="146" ry="34" fill="{d.linear("#D8FF8A #4CCB4A@.5 #128A42")}"/>')
    for x in (40, 84, 130, 210, 256, 300):
        d.add(f'<path d="M170 66L{x} {44 if 60 < x < 280 else 58}M170 66L{x} {86 if 60 < x < 280 else 72}" '
              'stroke="#E8FFB0" stroke-opacity=".5" stroke-width="4"/>')
    for x, size in ((48, 1), (294, .86)):
        petals = ''.join(f'<path d="M0 0Q-15 -20 0 -46Q15 -20 0 0z" transform="rotate({a})"/>' for a in (-78, 78, -42, 42, 0))
        d.add(f'<g transform="translate({x} 68) scale({size})" fill="{d.linear("#FFF0FA #FF6AB4")}" stroke="#7A0A4A" '
              f'stroke-width="4" stroke-linejoin="round">{petals}<circle cy="-5" r="8" fill="#FFD24A"/></g>')
    return d


def ripples(width=460, height=120):
    """Rings on the water round something that swims there."""
    d = Svg(width, height)
    for share, stroke, opacity in ((.96, 4, .35), (.8, 6, .6), (.62, 8, .85)):
        d.add(f'<ellipse cx="{width / 2}" cy="{height / 2}" rx="{width / 2 * share - 4:.0f}" ry="{height / 2 * share - 4:.0f}" '
              f'fill="none" stroke="#D8F8FF" stroke-width="{stroke}" opacity="{opacity}"/>')
    return d


def foam(width=440, height=100):
    """The water in front of a swimmer, which hides how deep it goes."""
    d = Svg(width, height)
    wave = f'M10 34Q40 14 72 30T136 30T200 30T264 30T328 30T392 30Q420 18 {width - 10} 36'
    fill = d.linear('#5ACAF0/.95 #2A86D0/.85@.4 #1C5CB0/0')
    d.add(f'<g mask="{d.define(_fade(d, width, height))}">',
          f'<path d="{wave}V{height}H10z" fill="{fill}"/>',
          f'<path d="{wave}" fill="none" stroke="#F0FDFF" stroke-width="8" stroke-linecap="round"/>',
          f'<path d="M90 58q30 10 60 0M190 66q40 12 80 0M306 56q26 9 50 0" fill="none" stroke="#D8F8FF" stroke-opacity=".7" '
          'stroke-width="5" stroke-linecap="round"/></g>')
    return d


def _fade(d, width, height):
    sides = d.linear('#fff/0 #fff@.2 #fff@.8 #fff/0', 0, 0, 1, 0)
    return f'<mask id="ID"><rect width="{width}" height="{height}" fill="{sides}"/></mask>'


def dragonfly(size=150):
    """Seen from above. It flies to the right."""
    d = Svg(size, size)
    d.add(f'<g transform="scale({size / 150})">')
    glow(d, 75, 75, 74, '#9AF0FF', .5)
    for turn in (-1, 1):
        for x, lean in ((88, 14), (74, -16)):
            d.add(f'<ellipse cx="{x}" cy="{75 + turn * 34}" rx="11" ry="33" transform="rotate({turn * -lean} {x} 75)" '
                  f'fill="{d.linear("#FFFFFF/.95 #8AE0FF/.7")}" stroke="#1A4A8A" stroke-width="3"/>')
    d.add(f'<path d="M14 75H92" stroke="{INK}" stroke-width="14" stroke-linecap="round"/>',
          '<path d="M14 75H92" stroke="#FF5AA8" stroke-width="8" stroke-linecap="round"/>',
          f'<ellipse cx="96" cy="75" rx="19" ry="12" fill="{d.linear("#FFB0DC #E0287A")}" stroke="{INK}" stroke-width="4"/>',
          f'<circle cx="116" cy="75" r="11" fill="#FFD24A" stroke="{INK}" stroke-width="4"/>')
    sparkle(d, 96, 70, 9)
    d.add('</g>')
    return d
