"""What posts about the game show: the fair at night, and what somebody has won there."""
import random

from drawing import INK, METAL, Svg, box, choose, confetti, glow, rays, sparkle
from machines import add_name, backdrop
from symbols import symbol
from tournament import bulbs
from treasure import medal, pile

WIDTH, HEIGHT = 1200, 630
SKIES = {'violet': '#0A0434 #22106E@.3 #5A20B8@.5 #C83AC0@.62 #FF8A7A@.7', 'blue': '#04103A #0E3A8A@.35 #2A8AD8@.55 #FFB05A@.66 #FF6A4A@.7',
         'fire': '#2A0410 #7A0A2E@.35 #E0303A@.55 #FFA02A@.66 #FFE06A@.7', 'dusk': '#1A0410 #5A0A3A@.35 #C81E4A@.55 #FF9A3A@.66 #FFD06A@.7'}
HILLS = ('#7A2AB0 #5A1E9C', '#4E1A94 #341070', '#2E0E6C #1A0648')
SKYLINE = (('noto:ferris-wheel', 330, 640, 0), ('noto:roller-coaster', 2100, 640, 0), ('noto:circus-tent', 760, 420, 1),
           ('noto:circus-tent', 1640, 420, 1))


def post_picture(top, main, sky='violet', light='#FFD27A', things=(), coins=34,
           x=600, y=250, room=900, height=200, heaps=(6, 6)):
    """Two lines around a place, and things around them.

    things  from behind to front as [icon, x, y of the middle, width], and if they have them turn, plate and its tone;
            what follows "over" lies over the lines
    coins   in the air
    heaps   of coins, on the left and right"""
    d = Svg(WIDTH, HEIGHT)
    d.format, d.colours, d.sharpness = '.jpg', 0, 1
    d.put(backdrop(choose(sky, SKIES, 'sky'), light, HILLS, SKYLINE, horizon=980), 0, -70, WIDTH)
    rays(d, x, y + 20, 900, 20, light, .6, .08)
    glow(d, x, y + 20, 620, light, .75, 380)
    confetti(d, main, 90, WIDTH, 420, 6, 13)
    _add_coins(d, coins, main, WIDTH, 520, (34, 84))
    split = things.index('over') if 'over' in things else len(things)
    _add_things(d, things[:split])
    d.add(f'<rect y="400" width="{WIDTH}" height="230" fill="{d.linear("#0C0230/0 #0C0230/.85")}"/>')
    for level, place in zip(heaps, (190, WIDTH - 190)):
        if level:
            heap = pile(level)
            d.put_apart(heap, place - 190, 600 - 380 * heap.height / heap.width, 380)
    add_name(d, x, y, top, main, room, height)
    _add_things(d, things[split + 1:])
    _add_frame(d)
    return d


def event_scene(name, sky='violet', light='#FFD27A', things=(), coins=16, heap=4):
    """What an announcement of an event shows behind its hero, which stands in the middle: the fair at night.

    things  from behind to front as in a post; the middle is at 450, 190, and the ground at 330
    coins   in the air
    heap    of coins on both sides"""
    width, height = 900, 380
    d = Svg(width, height)
    d.sharpness = 2
    d.add(f'<g clip-path="{d.clip(box(6, 6, width - 12, height - 12, 34, ""))}">')
    d.put(backdrop(choose(sky, SKIES, 'sky'), light, HILLS, SKYLINE, horizon=980), -60, -196, width + 120)
    rays(d, width / 2, 190, 640, 20, light, .5, .08)
    glow(d, width / 2, 190, 330, light, .95, 230)
    confetti(d, name, 60, width, 300, 5, 11)
    _add_coins(d, coins, name, width, 300, (34, 62))
    d.add(f'<rect y="262" width="{width}" height="118" fill="{d.linear("#0C0230/0 #0C0230/.75")}"/>')
    if heap:
        picture = pile(heap)
        for x in (122, width - 122):
            d.put_apart(picture, x - 125, 368 - 250 * picture.height / picture.width, 250)
    _add_things(d, things)
    d.add('</g>')
    for inset, thickness, colour in ((6, 12, INK), (6, 8, d.linear(METAL)), (11, 2, '#3A0A5A')):
        d.add(box(inset, inset, width - 2 * inset, height - 2 * inset, 40 - inset,
                  f'fill="none" stroke="{colour}" stroke-width="{thickness}"'))
    return d


def _add_things(d, things):
    for name, x, y, width, *rest in things:
        turn, *plate = rest or (0,)
        d.put_apart(symbol(name, *plate), x - width / 2, y - width / 2, width, f'transform="rotate({turn} {x} {y})"')


def _add_coins(d, count, seed, width, height, sizes):
    """Thrown up from both sides."""
    draw = random.Random(seed)
    coin = medal(128)
    for _ in range(count):
        side = draw.choice((-1, 1))
        x, y = width / 2 + side * draw.uniform(width * .15, width / 2 - 20), draw.uniform(40, height)
        size = draw.uniform(*sizes)
        squeeze = draw.uniform(.45, 1)
        d.put_apart(coin, -size / 2, -size / 2, size,
                    f'transform="translate({x:.0f} {y:.0f}) rotate({draw.uniform(-40, 40):.0f}) scale({squeeze:.2f} 1)"')


def _add_frame(d):
    """A marquee, with the game's name on its lower edge."""
    for inset, thickness, colour in ((14, 30, INK), (13, 26, d.linear(METAL)), (13, 18, d.linear('#FF5A6A #C8102E@.5 #7A0428'))):
        d.add(box(inset, inset, WIDTH - 2 * inset, HEIGHT - 2 * inset, 12, f'fill="none" stroke="{colour}" stroke-width="{thickness}"'))
    for i, (x, y) in enumerate(bulbs(WIDTH, HEIGHT, 13)):
        glow(d, round(x, 1), round(y, 1), 19, '#FFE07A', .9)
        d.add(f'<circle cx="{x:.1f}" cy="{y:.1f}" r="6.5" fill="{"#FFFDE4" if i % 2 else "#FFC84A"}" stroke="#7A2A00" stroke-width="1.6"/>')
    plate = 'M372 560Q600 528 828 560L846 618Q600 586 354 618z'
    d.add(f'<path d="{plate}" fill="{INK}" opacity=".6" filter="{d.blur(8)}" transform="translate(0 8)"/>',
          f'<path d="{plate}" fill="{INK}" stroke="{INK}" stroke-width="22" stroke-linejoin="round"/>',
          f'<path d="{plate}" fill="{d.linear("#A860FF #5A1EC0@.5 #2A0C78")}" stroke="{d.linear(METAL)}" stroke-width="10" stroke-linejoin="round"/>')
    d.text(600, 594, 'ZELVORA SLOTS', 50, 'gold')
    sparkle(d, 392, 566, 22)
    sparkle(d, 806, 566, 22)
