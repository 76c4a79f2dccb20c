"""The layers "make": struck things, rushing air and gliding tones."""
import math

import numpy as np

from levels import RATE, loudness, mixed, scaled, silence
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
                wave = wave * (0.6 - 0.4 * np.cos(2 * math.pi * times / RATE * np.arange(len(wave))))
            is_series = self.hits > 1
            level = 0.1 * (1 + random.uniform(-self.vary, self.vary) * 2 if is_series else 1)
            side = self.pan + (random.uniform(-0.35, 0.35) if self.hits > 2 else 0)
            angle = (max(-1, min(1, side)) + 1) * math.pi / 4
            start = self.start + (share * over + random.uniform(0, self.vary) * over / self.hits if is_series else 0)
            stereo = np.outer(wave, (level * math.cos(angle), level * math.sin(angle))).astype(np.float32)
            samples = mixed(samples, stereo, int(start * RATE))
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
        i = np.arange(count)
        return wave * (seam(i, count) if is_endless else self.envelope(i, count, max(1, int(self.attack * RATE))))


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
    wave = np.zeros(max(count for _, _, count in parts))
    for frequency, level, count in parts:
        if frequency > 0.45 * RATE:
            continue
        i = np.arange(1, count + 1)
        wave[:count] += level * 10 ** (-3 * i / count) * np.sin(2 * math.pi * frequency / RATE * i)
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
    return np.array(wave)


def tone(count, sweep, overtones):
    low, high = sweep
    phase = np.cumsum(2 * math.pi * low / RATE * (high / low) ** (np.arange(count) / count))
    return sum(level * np.sin(i * phase) for i, level in enumerate(overtones, 1))


def _hit(i, count, rise):
    """Falls by 60 dB."""
    return 10 ** (-3 * i / count) * np.minimum(1, i / rise)


def _swell(i, count, rise):
    return 10 ** (-3 * (count - i) / count) * np.minimum(1, (count - i) / 400)


def _arch(i, count, rise):
    return np.sin(math.pi * i / count) ** 2


def _flat(i, count, rise):
    return np.minimum(1, np.minimum(i, count - i) / rise)


ENVELOPES = dict(hit=_hit, swell=_swell, arch=_arch, flat=_flat)


def seam(i, count):
    """The two ends lie over each other in the loop, and noises add up by their power."""
    return np.sin(math.pi / 2 * np.minimum(1, np.minimum(i, count - 1 - i) / int(SEAM * RATE)))
