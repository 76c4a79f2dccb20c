"""The layers "make": struck things, rushing air and gliding tones."""
import array
import math

from levels import RATE, add, loudness, scaled, silence
from recipes import Mistake, Options, choose, number
from synth import LAYER_LOUDNESS

# Frequency in Hz, level, and seconds to fall by 60 dB of each vibration.
BODIES = dict(
    coin=((3150, .5, .22), (5230, 1, .38), (7480, .8, .30), (9900, .5, .20), (12700, .3, .12)),
    glass=((1760, 1, .7), (4120, .6, .45), (7350, .35, .3), (10900, .2, .18)),
    wood=((620, 1, .07), (1480, .6, .05), (2750, .35, .03), (4400, .2, .02)),
    dice=((1900, .8, .035), (3300, 1, .028), (5200, .7, .02), (7900, .4, .012)),
    metal=((410, .5, .9), (1130, 1, .7), (1870, .7, .55), (2960, .5, .4), (4310, .35, .25)),
    drum=((72, 1, .35), (118, .5, .18), (171, .3, .12), (260, .2, .06)),
    tick=((2100, 1, .018), (3900, .7, .012), (6200, .4, .008)))
OPTIONS = {'vol', 'pan', 'at', 'hits', 'over', 'vary', 'curve', 'wobble', 'f'}
KINDS = dict(
    strike=OPTIONS | {'body', 'ring'},
    noise=OPTIONS | {'dur', 'q', 'mode', 'env', 'a'},
    tone=OPTIONS | {'dur', 'harm', 'env', 'a'})
SEAM = 0.25  # seconds in which an endless noise fades into its own beginning


class Noise:
    def __init__(self, text):
        kind, *words = text.split()
        options = Options(words, choose(kind, KINDS, 'kind of noise'))
        self.kind = kind
        self.frequency = read_sweep(options.text('f', '1' if kind == 'strike' else '1000'))
        self.volume, self.pan = options.number('vol', 0), options.number('pan', 0) / 100
        self.start = options.number('at', 0)
        self.hits, self.over = int(options.number('hits', 1)), options.number('over', 0)
        self.vary, self.curve = options.number('vary', 0), options.number('curve', 1)
        self.wobble = options.number('wobble', 0)
        self.is_endless = kind != 'strike' and 'dur' not in options  # in a loop
        self.length = options.number('dur', 0.3)
        self.body = choose(options.text('body', 'wood'), BODIES, 'body')
        self.ring = options.number('ring', 1)
        self.q = options.number('q', 1)
        self.mode = choose(options.text('mode', 'band'), FILTERS, 'mode')
        self.envelope = choose(options.text('env', 'hit'), ENVELOPES, 'envelope')
        self.attack = options.number('a', 0.003)
        self.overtones = [number(level) for level in options.text('harm', '1,0.3,0.1').split(',')]

    def render(self, loop, random):
        """Stereo samples at the layer's volume; loop is the length in seconds or 0."""
        samples = silence(0)
        over = self.over or loop or 1
        for hit in range(self.hits):
            share = hit / self.hits if loop else (hit / max(1, self.hits - 1)) ** self.curve
            wave = self._wave(share, 1 + random.uniform(-self.vary, self.vary), loop, random)
            if self.wobble:
                times = round(self.wobble * loop) / loop if loop else self.wobble  # whole ones in a loop
                turn = 2 * math.pi * times / RATE
                wave = [sample * (0.6 - 0.4 * math.cos(turn * i)) for i, sample in enumerate(wave)]
            is_series = self.hits > 1
            level = 0.1 * (1 + random.uniform(-self.vary, self.vary) * 2 if is_series else 1)
            side = self.pan + (random.uniform(-0.35, 0.35) if self.hits > 2 else 0)
            angle = (max(-1, min(1, side)) + 1) * math.pi / 4
            start = self.start + (share * over + random.uniform(0, self.vary) * over / self.hits if is_series else 0)
            stereo = silence(len(wave))
            stereo[::2] = array.array('f', [level * math.cos(angle) * sample for sample in wave])
            stereo[1::2] = array.array('f', [level * math.sin(angle) * sample for sample in wave])
            add(samples, stereo, int(start * RATE))
        return scaled(samples, LAYER_LOUDNESS + self.volume - loudness(samples))

    def _wave(self, share, change, loop, random):
        """One hit. In a series the pitch of struck things glides from hit to hit, otherwise within each."""
        low, high = self.frequency
        if self.kind == 'strike':
            return strike(self.body, low * (high / low) ** share * change, self.ring)
        is_endless = loop and self.is_endless
        count = int(RATE * (loop + SEAM if is_endless else self.length))
        sweep = low * change, high * change
        wave = (filtered_noise(count, sweep, self.q, self.mode, random) if self.kind == 'noise' else
                tone(count, sweep, self.overtones))
        curve = seam(count) if is_endless else self.envelope(count, max(1, int(self.attack * RATE)))
        return [sample * level for sample, level in zip(wave, curve)]


def read_sweep(text):
    """400>4000 glides, 400 stays."""
    low, _, high = text.partition('>')
    sweep = number(low), number(high or low)
    if min(sweep) <= 0:
        raise Mistake(f'no frequency "{text}"')
    return sweep


def strike(body, pitch, ring):
    """A sum of fading vibrations."""
    parts = [(pitch * frequency, level, int(RATE * fall * ring)) for frequency, level, fall in body]
    wave = [0.0] * max(count for _, _, count in parts)
    for frequency, level, count in parts:
        if frequency > 0.45 * RATE:
            continue
        # Each sample follows from the two before it.
        r, turn = 10 ** (-3 / count), 2 * math.pi * frequency / RATE
        c1, c2, y1, y2 = 2 * r * math.cos(turn), -r * r, 0.0, -level * math.sin(turn) / r
        for i in range(count):
            y1, y2 = c1 * y1 + c2 * y2, y1
            wave[i] += y1
    return wave


def _band(source, low, band, k):
    return k * band


def _low(source, low, band, k):
    return low


def _high(source, low, band, k):
    return source - k * band - low


FILTERS = dict(band=_band, low=_low, high=_high)


def filtered_noise(count, sweep, q, output, random):
    """White noise through a state-variable filter."""
    wave = []
    one = two = 0.0
    k, (low, high), draw = 1 / q, sweep, random.random
    for begin in range(0, count, 64):
        g = math.tan(math.pi * min(0.45, low * (high / low) ** (begin / count) / RATE))
        a1 = 1 / (1 + g * (g + k))
        a2, a3 = g * a1, g * g * a1
        for _ in range(min(count - begin, 64)):
            source = draw() * 2 - 1
            rest = source - two
            band = a1 * one + a2 * rest
            under = two + a2 * one + a3 * rest
            one, two = 2 * band - one, 2 * under - two
            wave.append(output(source, under, band, k))
    return wave


def tone(count, sweep, overtones):
    low, high = sweep
    ratio, phase, turn, sine = (high / low) ** (1 / count), 0.0, 2 * math.pi * low / RATE, math.sin
    levels = list(enumerate(overtones, 1))
    wave = []
    for _ in range(count):
        phase += turn
        turn *= ratio
        wave.append(sum([level * sine(i * phase) for i, level in levels]))
    return wave


def _hit(count, rise):
    """Falls by 60 dB."""
    return [10 ** (-3 * i / count) * min(1, i / rise) for i in range(count)]


def _swell(count, rise):
    return [10 ** (-3 * (count - i) / count) * min(1, (count - i) / 400) for i in range(count)]


def _arch(count, rise):
    return [math.sin(math.pi * i / count) ** 2 for i in range(count)]


def _flat(count, rise):
    return [min(1, i / rise, (count - i) / rise) for i in range(count)]


ENVELOPES = dict(hit=_hit, swell=_swell, arch=_arch, flat=_flat)


def seam(count):
    """The two ends lie over each other in the loop, and noises add up by their power."""
    edge = int(SEAM * RATE)
    return [math.sin(math.pi / 2 * min(1, i / edge, (count - 1 - i) / edge)) for i in range(count)]
