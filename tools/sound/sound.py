"""One sound or piece of music, from its recipe to its samples."""
import functools
import random

import numpy as np

from levels import RATE, loudness, mixed, peak, scaled, silence, with_effects
from noises import Noise
from recipes import Mistake, choose, number
from score import Score

CEILING = -5.0         # dB: sounds are softly rounded off above it
MUSIC_CEILING = -16.0  # dB: music becomes quieter as a whole
TAIL = 2.5             # seconds for notes and rooms to fade


class Sound:
    def __init__(self, recipe, levels):
        """Understands the whole recipe, so that no mistake is left for later."""
        self.name, self.place = recipe.name, recipe.place
        self.score, self.noises = Score(recipe), []
        for layer in recipe.layers:
            try:
                if layer.key == 'make':
                    self.noises.append(Noise(layer.text))
                else:
                    self.score.add_layer(layer.key, layer.text)
            except Mistake as mistake:
                raise mistake.at(layer.place) from None
        if not recipe.layers:
            raise Mistake(f'[{self.name}] has no layers').at(recipe.place)
        loop = recipe.read('loop', 'no', self._read_loop)
        self.loop = round(loop * RATE) / RATE  # seconds; 0 for what ends by itself
        self.effects = recipe.read('fx', '', _read_effects)
        self.loudness = recipe.read('class', 'effect', lambda name: choose(name, levels, 'class of loudness'))
        self.is_music = recipe.text('class').startswith('music')
        settings = sorted((key, line.text) for key, line in recipe.settings.items())
        # All that can be heard depends on these, also what is left to chance.
        self.described = repr((self.name, self.loudness, settings, [(line.key, line.text) for line in recipe.layers]))

    @property
    def path(self):
        return f'{"Music" if self.is_music else "Sound"}/{self.name}'

    def render(self, synth):
        mix = silence(0)
        if self.score.notes:
            end = max(note.start + note.length for note in self.score.notes)
            mix = synth.render(self.score, max(self.loop, end) + TAIL)
        chance = random.Random(self.name)
        for noise in self.noises:
            mix = mixed(mix, noise.render(self.loop, chance))
        if self.effects:
            room = TAIL if 'reverb' in self.effects else 0.5
            mix = with_effects(mix, ['pad', '0', str(room), *self.effects])
        mix = _close_loop(mix, round(self.loop * RATE)) if self.loop else _trim(mix)
        return self._levelled(mix)

    def _levelled(self, mix):
        gain = self.loudness - loudness(mix, whole=self.is_music)
        if self.is_music:
            return scaled(mix, min(gain, MUSIC_CEILING - peak(mix)))
        if gain + peak(mix) <= CEILING:
            return scaled(mix, gain)
        top = 10 ** (CEILING / 20)
        drive = 10 ** (gain / 20) / top
        return (top * np.tanh(np.multiply(mix, drive, dtype=float))).astype(np.float32)

    def _read_loop(self, text):
        if text == 'no':
            return 0
        length = self.score.length() if text == 'yes' else number(text)
        if length <= 0:
            raise Mistake('a loop needs "bars", "chords" or its length in seconds')
        return length


@functools.cache
def _read_effects(text):
    """Only sox knows whether they are right."""
    effects = text.split()
    try:
        with_effects(silence(RATE // 10), effects)
    except Mistake as mistake:
        raise Mistake(f'no effects "{text}": {mistake}') from None
    return effects


def _close_loop(mix, frames):
    """What rings on past the end is heard under the beginning."""
    loop = silence(frames)
    for begin in range(0, len(mix), frames):
        loop = mixed(loop, mix[begin:begin + frames])
    return loop


def _trim(mix):
    """Ends where the sound has faded 55 dB below its peak."""
    limit = np.abs(mix).max() / 560
    end = len(mix)
    while end > 4096 and np.abs(mix[end - 2048:end]).max() < limit:
        end -= 2048
    fade = min(end, int(0.03 * RATE))
    curve = np.ones((end, 1))
    curve[end - fade:, 0] = np.arange(fade)[::-1] / fade
    return (mix[:end] * curve).astype(np.float32)
