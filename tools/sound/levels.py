"""Samples and their loudness. Samples are arrays with two floats a frame, left and right."""
import math
import subprocess
import tempfile

import numpy as np

from recipes import Mistake

RATE = 44100
FORMAT = ['-t', 'raw', '-r', str(RATE), '-e', 'float', '-b', '32', '-c', '2']


def silence(frames):
    return np.zeros((frames, 2), np.float32)


def mixed(mix, samples, first=0):
    """The mix with the samples from a frame on; it grows as needed."""
    end = first + len(samples)
    if end > len(mix):
        mix = np.concatenate([mix, silence(end - len(mix))])
    mix[first:end] += samples
    return mix


def scaled(samples, decibels):
    return np.multiply(samples, 10 ** (decibels / 20), dtype=float).astype(np.float32)


def peak(samples):
    """In dB; 0 is the loudest that a file can hold."""
    return 20 * math.log10(max(np.abs(samples).max(), 1e-9))


def sox(arguments, samples=None):
    with tempfile.TemporaryFile() as file:  # a pipe would take longer than the work
        if samples is not None:
            file.write(samples.tobytes())
            file.seek(0)
        # Without -R each run would differ a little, without -D it adds noise.
        done = subprocess.run(['sox', '-R', '-D', *arguments], stdin=file, capture_output=True)
    if done.returncode or b'clipped' in done.stderr:
        raise Mistake(done.stderr.decode().strip())
    return done.stdout


def with_effects(samples, effects):
    return np.frombuffer(sox([*FORMAT, '-', *FORMAT, '-', *effects], samples), np.float32).reshape(-1, 2)


def loudness(samples, whole=False):
    """In LUFS, after ITU-R BS.1770: that of the loudest 0.4 s or of the whole, without its silent parts."""
    block = RATE // 10
    squares = np.square(with_effects(samples, K_WEIGHTING), dtype=float).sum(axis=1)
    powers = list(np.add.reduceat(squares, range(0, len(squares), block)) / block)
    powers += [0.0] * (4 - len(powers))
    windows = [sum(powers[i:i + 4]) / 4 for i in range(len(powers) - 3)]
    if not whole:
        return _lufs(max(windows))
    loud = [window for window in windows if _lufs(window) > -70] or [0]
    gate = _lufs(sum(loud) / len(loud)) - 10
    loud = [window for window in loud if _lufs(window) > gate] or [0]
    return _lufs(sum(loud) / len(loud))


def _lufs(power):
    return -0.691 + 10 * math.log10(max(power, 1e-12))


def _k_weighting():
    """The standard's two filters, which hear as people do, at our rate and as effects of sox."""
    def biquad(b, a):
        return ['biquad', *(f'{x:.12f}' for x in (*b, *a))]

    k, q, high = math.tan(math.pi * 1681.974450955533 / RATE), 0.7071752369554196, 10 ** (3.999843853973347 / 20)
    middle = high ** 0.4996667741545416
    shelf = biquad((high + middle * k / q + k * k, 2 * (k * k - high), high - middle * k / q + k * k),
                   (1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k))
    k, q = math.tan(math.pi * 38.13547087602444 / RATE), 0.5003270373238773
    a0 = 1 + k / q + k * k
    return shelf + biquad((1, -2, 1), (1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0))


K_WEIGHTING = _k_weighting()
