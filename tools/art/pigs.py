"""Piggy banks, and what is left of them."""
from drawing import INK, METAL, Svg, glow, sparkle, tone_colours

BODY = ('M150 92C196 66 300 62 344 112C382 154 384 226 340 272C316 296 274 308 228 308C170 308 126 294 100 262'
        'L66 254Q46 250 46 230V196Q46 176 66 172L88 166C98 132 118 108 150 92Z')
LEGS = 'M124 276H184V330Q184 344 154 344Q124 344 124 330ZM276 272H336V330Q336 344 306 344Q276 344 276 330Z'
SHARDS = ('M14 60L52 10L112 26L118 78L70 112L24 98Z', 'M20 22L104 14L96 70L44 110L12 74Z', 'M58 8L118 84L62 116L10 70Z')


def pig(tone='rose', crowned=False):
    """One of glazed clay, with its slot for coins."""
    light, main, deep, ink = tone_colours(tone)
    d = Svg(420, 380)
    glaze = d.radial(f'{light} {main}@.5 {deep}@1', .42, .26, .78)
    dark = d.linear(f'{main} {deep}')
    d.add(f'<ellipse cx="220" cy="346" rx="150" ry="18" fill="#06011A" opacity=".5" filter="{d.blur(7)}"/>',
          f'<g filter="{d.rim(ink, ink, 3, 5, .35)}">',
          f'<path d="M356 178C392 186 402 154 384 146C368 140 362 164 380 172" fill="none" stroke="{main}" '
          'stroke-width="13" stroke-linecap="round"/>',
          f'<path d="{LEGS}" fill="{dark}"/><path d="{BODY}" fill="{glaze}"/></g>')
    clip = d.clip(f'<path d="{BODY}"/>')
    d.add(f'<g clip-path="{clip}"><ellipse cx="240" cy="330" rx="190" ry="70" fill="{ink}" opacity=".28" '
          f'filter="{d.blur(16)}"/>',
          f'<path d="M166 108C214 84 290 84 328 124" fill="none" stroke="#fff" stroke-width="17" opacity=".55" '
          f'stroke-linecap="round" filter="{d.blur(3)}"/></g>',
          # the near ear, the snout, the face
          f'<path d="M126 64Q178 62 196 112Q172 142 138 138Q116 104 126 64Z" fill="{glaze}" stroke="{ink}" '
          f'stroke-width="7" stroke-linejoin="round"/>',
          f'<path d="M141 84Q168 88 176 112Q162 124 147 122Q137 102 141 84Z" fill="{deep}" opacity=".7"/>',
          f'<ellipse cx="62" cy="213" rx="25" ry="37" fill="{dark}" stroke="{ink}" stroke-width="6"/>',
          f'<ellipse cx="59" cy="208" rx="17" ry="26" fill="{light}" opacity=".45"/>',
          f'<ellipse cx="54" cy="212" rx="4.500" ry="9" fill="{ink}"/><ellipse cx="68" cy="212" rx="4.500" ry="9" fill="{ink}"/>',
          f'<circle cx="126" cy="184" r="17" fill="{INK}"/><circle cx="120" cy="177" r="6.500" fill="#fff"/>',
          '<circle cx="132" cy="191" r="3" fill="#fff"/>',
          f'<path d="M98 242Q118 258 140 240" fill="none" stroke="{ink}" stroke-width="7" stroke-linecap="round"/>',
          f'<ellipse cx="156" cy="222" rx="20" ry="13" fill="#fff" opacity=".28" filter="{d.blur(5)}"/>',
          # the slot, in a golden frame
          f'<path d="M222 92L300 100" stroke="{ink}" stroke-width="27" stroke-linecap="round"/>',
          f'<path d="M222 92L300 100" stroke="#FFC524" stroke-width="19" stroke-linecap="round"/>',
          f'<path d="M224 92L298 100" stroke="{INK}" stroke-width="9" stroke-linecap="round"/>')
    if crowned:
        gold = d.linear(METAL)
        d.add(f'<g transform="rotate(-14 150 60)"><path d="M104 66L96 14L126 38L150 4L174 38L204 14L196 66Z" fill="{gold}" '
              'stroke="#5A1E00" stroke-width="6" stroke-linejoin="round"/>',
              '<circle cx="150" cy="48" r="8" fill="#F2283C" stroke="#5A1E00" stroke-width="3"/>',
              '<circle cx="122" cy="52" r="5" fill="#2A94FF"/><circle cx="178" cy="52" r="5" fill="#2A94FF"/></g>')
    sparkle(d, 330, 128, 17)
    return d


def pig_cracks(size=420):
    """What a hammer leaves on a pig of the same size, before that falls apart."""
    d = Svg(size, size * 38 / 42)
    lines = ('M246 96L232 138L262 168L238 206L258 240L236 304M262 168L306 182L322 220L352 232'
             'M238 206L190 216L170 250L122 262M232 138L190 146')
    d.add(f'<g transform="scale({size / 420})" fill="none" stroke-linejoin="round" stroke-linecap="round">',
          f'<path d="{lines}" stroke="{INK}" stroke-width="11"/>',
          f'<path d="{lines}" stroke="#FFE9A0" stroke-width="4"/></g>')
    glow(d, 240 * size / 420, 190 * size / 420, 110 * size / 420, '#FFE9A0', .5)
    return d


def pig_shard(shape):
    """A piece of clay, 1 to 3, with some glaze left on its edge."""
    d = Svg(128, 128)
    path = SHARDS[shape - 1]
    d.add(f'<path d="{path}" fill="{d.linear("#FFE6C8 #E8A878@.6 #B0683C", 0, 0, 1, 1)}" stroke="#4A1600" '
          'stroke-width="6" stroke-linejoin="round"/>',
          f'<path d="{path}" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="5" '
          'transform="translate(11 11) scale(.82)" stroke-linejoin="round"/>')
    return d
