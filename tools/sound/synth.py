"""Plays scores with the instruments of a soundfont, through the FluidSynth library."""
import ctypes
import math

from levels import RATE, loudness, silence
from recipes import Mistake

SOUNDFONT = '/usr/share/sounds/sf3/MuseScore_General_Lite.sf3'
LAYER_LOUDNESS = -36.0  # LUFS of a layer at vol=0 while mixing; leaves room for the sum


class Synth:
    def __init__(self):
        self.library = library = ctypes.CDLL('libfluidsynth.so.3')
        pointer, text, whole, real = ctypes.c_void_p, ctypes.c_char_p, ctypes.c_int, ctypes.c_double
        for name, result, *arguments in (
                ('new_fluid_settings', pointer),
                ('new_fluid_synth', pointer, pointer),
                ('delete_fluid_synth', None, pointer),
                ('fluid_settings_setnum', whole, pointer, text, real),
                ('fluid_settings_setint', whole, pointer, text, whole),
                ('fluid_set_log_function', pointer, whole, pointer, pointer),
                ('fluid_synth_sfload', whole, pointer, text, whole),
                ('fluid_synth_get_sfont_by_id', pointer, pointer, whole),
                ('fluid_synth_add_sfont', whole, pointer, pointer),
                ('fluid_synth_remove_sfont', whole, pointer, pointer),
                ('fluid_synth_set_gain', None, pointer, ctypes.c_float),
                ('fluid_synth_program_select', whole, pointer, whole, whole, whole, whole),
                ('fluid_synth_cc', whole, pointer, whole, whole, whole),
                ('fluid_synth_noteon', whole, pointer, whole, whole, whole),
                ('fluid_synth_noteoff', whole, pointer, whole, whole),
                ('fluid_synth_write_float', whole, pointer, whole, pointer, whole, whole, pointer, whole, whole)):
            function = getattr(library, name)
            function.restype, function.argtypes = result, arguments
        warning = 2
        library.fluid_set_log_function(warning, None, None)
        self.settings = library.new_fluid_settings()
        library.fluid_settings_setnum(self.settings, b'synth.sample-rate', RATE)
        for key, value in {'reverb.active': 0, 'chorus.active': 0, 'midi-channels': 32, 'polyphony': 512}.items():
            library.fluid_settings_setint(self.settings, f'synth.{key}'.encode(), value)
        loader = library.new_fluid_synth(self.settings)
        self.font = library.fluid_synth_sfload(loader, SOUNDFONT.encode(), 1)
        if self.font < 0:
            raise FileNotFoundError(f'{SOUNDFONT}: tools/setup/install brings it')
        self.sounds = library.fluid_synth_get_sfont_by_id(loader, self.font)

    def render(self, score, seconds):
        """All layers together. Each is first played alone, up to 10 s of it, and brought to its volume: so a
        changed instrument leaves the balance as it was."""
        gains = []
        for index, channel in enumerate(score.channels):
            notes = [note for note in score.notes if note.channel == index]
            if not notes:
                gains.append(-99)
                continue
            first = min(note.start for note in notes)
            notes = [note for note in notes if note.start < first + 10]
            end = max(note.start + min(note.length, 2) for note in notes) + 0.3
            alone = self._play(score.channels, notes, first, end, [0] * len(score.channels), 0)
            gains.append(LAYER_LOUDNESS + channel.volume - loudness(alone))
        # Channels can only be turned down.
        return self._play(score.channels, score.notes, 0, seconds, [gain - max(gains) for gain in gains], max(gains))

    def _play(self, channels, notes, begin, end, volumes, gain):
        """The samples between two moments; volumes and gain are in dB."""
        library = self.library
        synth = library.new_fluid_synth(self.settings)  # a used one would sound a little different
        library.fluid_synth_add_sfont(synth, self.sounds)
        library.fluid_synth_set_gain(synth, 0.2 * 10 ** (gain / 20))
        for index, channel in enumerate(channels):
            if library.fluid_synth_program_select(synth, index, self.font, channel.bank, channel.program):
                raise Mistake(f'the soundfont has no program {channel.bank}:{channel.program}')
            volume = 127 * 10 ** (volumes[index] / 40)
            coarse = min(127, math.ceil(volume))
            for control, value in (7, coarse), (11, min(127, round(volume * 127 / coarse))), (10, channel.pan):
                library.fluid_synth_cc(synth, index, control, value)
        events = [(note.start, 1, note) for note in notes] + [(note.start + note.length, 0, note) for note in notes]
        events.sort(key=lambda event: (*event[:2], event[2].channel, event[2].key, event[2].touch))

        frames = int((end - begin) * RATE) // 64 * 64 + 64  # whole blocks of the synthesizer
        samples, done = silence(frames), 0
        place = samples.ctypes.data

        def write(until):
            nonlocal done
            if until > done:
                library.fluid_synth_write_float(synth, until - done, place, done * 2, 2, place, done * 2 + 1, 2)
                done = until

        for moment, is_start, note in events:
            write(min(frames, int((moment - begin) * RATE)))
            if is_start:
                library.fluid_synth_noteon(synth, note.channel, note.key, note.touch)
            else:
                library.fluid_synth_noteoff(synth, note.channel, note.key)
        write(frames)
        library.fluid_synth_remove_sfont(synth, self.sounds)
        library.delete_fluid_synth(synth)
        return samples
