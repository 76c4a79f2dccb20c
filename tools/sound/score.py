"""Turns the layers "play", "comp" and "drum" into timed notes."""
import random
import re
from dataclasses import dataclass

from recipes import Mistake, Options, choose, number

# In the order of General MIDI.
INSTRUMENTS = {name: program for program, name in enumerate('''
    piano bright_piano electric_grand honky_tonk rhodes dx_piano harpsichord clavinet
    celesta glockenspiel music_box vibraphone marimba xylophone tubular_bells dulcimer
    drawbar_organ perc_organ rock_organ church_organ reed_organ accordion harmonica bandoneon
    nylon_guitar steel_guitar jazz_guitar clean_guitar muted_guitar overdrive_guitar distortion_guitar guitar_harmonics
    upright_bass finger_bass pick_bass fretless_bass slap_bass slap_bass2 synth_bass synth_bass2
    violin viola cello contrabass tremolo_strings pizzicato harp timpani
    strings slow_strings synth_strings synth_strings2 choir voice_oohs synth_voice orchestra_hit
    trumpet trombone tuba muted_trumpet french_horn brass synth_brass synth_brass2
    soprano_sax alto_sax tenor_sax baritone_sax oboe english_horn bassoon clarinet
    piccolo flute recorder pan_flute bottle shakuhachi whistle ocarina
    square_lead saw_lead calliope chiff_lead charang voice_lead fifths_lead bass_lead
    new_age_pad warm_pad polysynth choir_pad bowed_pad metallic_pad halo_pad sweep_pad
    rain soundtrack crystal atmosphere brightness goblins echoes sci_fi
    sitar banjo shamisen koto kalimba bagpipe fiddle shanai
    tinkle_bell agogo steel_drums woodblock taiko melodic_tom synth_drum reverse_cymbal
    fret_noise breath seashore bird telephone helicopter applause gunshot'''.split())}
DRUMS = dict(
    kick2=35, kick=36, rim=37, snare=38, clap=39, snare2=40, floor_tom=41, hat=42, low_tom=45, pedal_hat=44,
    open_hat=46, mid_tom=47, high_tom=50, crash=49, ride=51, china=52, ride_bell=53, tambourine=54, splash=55,
    cowbell=56, crash2=57, vibraslap=58, high_bongo=60, low_bongo=61, mute_conga=62, high_conga=63, low_conga=64,
    timbale=65, agogo_high=67, agogo_low=68, cabasa=69, maracas=70, guiro=73, guiro_long=74, claves=75,
    wood_high=76, wood_low=77, triangle_mute=80, triangle=81, shaker=82, sleigh_bells=83, bell_tree=84, castanets=85)
# Half tones above the first note.
SCALES = dict(
    major=(0, 2, 4, 5, 7, 9, 11), minor=(0, 2, 3, 5, 7, 8, 10), harmonic=(0, 2, 3, 5, 7, 8, 11),
    dorian=(0, 2, 3, 5, 7, 9, 10), lydian=(0, 2, 4, 6, 7, 9, 11), penta=(0, 2, 4, 7, 9), minor_penta=(0, 3, 5, 7, 10),
    blues=(0, 3, 5, 6, 7, 10), hijaz=(0, 1, 4, 5, 7, 8, 10), japan=(0, 1, 5, 7, 8), chromatic=tuple(range(12)))
CHORDS = {
    '': (0, 4, 7), 'm': (0, 3, 7), '7': (0, 4, 7, 10), 'maj7': (0, 4, 7, 11), 'm7': (0, 3, 7, 10), '6': (0, 4, 7, 9),
    'm6': (0, 3, 7, 9), 'sus4': (0, 5, 7), 'sus2': (0, 2, 7), '7sus4': (0, 5, 7, 10), 'add9': (0, 4, 7, 14),
    '9': (0, 4, 7, 10, 14), 'maj9': (0, 4, 7, 11, 14), 'm9': (0, 3, 7, 10, 14), 'dim': (0, 3, 6), 'dim7': (0, 3, 6, 9),
    'm7b5': (0, 3, 6, 10), 'aug': (0, 4, 8), '5': (0, 7)}
DRUM_BANK = 128
LOUD, SOFT = 18, -25  # changes of the touch by ! and ?, X and o


@dataclass
class Note:
    start: float  # seconds
    channel: int
    key: int      # 60 is c4
    touch: int    # 1 to 127
    length: float # seconds


@dataclass
class Channel:
    """The instrument of one layer, and how it is played."""
    bank: int
    program: int
    volume: float  # dB, as the recipe says
    pan: int       # 0 to 127
    touch: int
    start: float   # seconds


class Score:
    """The notes of one recipe. Time is counted in steps, sixteenths of a bar of 4/4."""

    def __init__(self, recipe):
        self.step = recipe.read('tempo', 120, lambda text: 60 / float(text) / 4)  # seconds
        self.swing = recipe.read('swing', 0.5, float)
        self.meter = recipe.read('meter', 16, int)             # steps of a bar
        self.scale = recipe.read('scale', 'c5 major', read_scale)
        self.shift = recipe.read('shift', 0, int)
        self.chords = recipe.read(
            'chords', '', lambda text: [[read_chord(name) for name in bar.split(',')] for bar in text.split()])
        self.bars = recipe.read('bars', len(self.chords), int)  # 0 for sounds without bars, which play as they stand
        self.random = random.Random(recipe.name)
        self.notes, self.channels, self.clashes = [], [], []

    def length(self):
        """Of all bars, in seconds."""
        return self.bars * self.meter * self.step

    def add_layer(self, kind, text):
        head, colon, pattern = text.partition(':')
        instrument, *words = head.split()
        options = Options(words, {'vol', 'pan', 'oct', 'in', 'at', 'vel', 'kit'})
        if not colon or not pattern.strip():
            raise Mistake('the notes are missing, after ":"')
        bank, program = ((DRUM_BANK, int(options.number('kit', 0))) if kind == 'drum' else
                         (0, choose(instrument, INSTRUMENTS, 'instrument')))
        self.channels.append(Channel(
            bank, program, options.number('vol', 0), round(64 + options.number('pan', 0) * 0.63),
            int(options.number('vel', 88)), options.number('at', 0)))
        bars = read_ranges(options.text('in', f'1-{max(self.bars, 1)}'))
        octave = int(options.number('oct', 4))
        if kind == 'play':
            self._add_melody(pattern.split(), bars, 12 * (octave - 4))
        elif kind == 'comp':
            if not self.chords:
                raise Mistake('"comp" plays chords: it needs "chords ="')
            self._add_pattern(pattern, bars, lambda sign, chord: chord_keys(sign, chord, octave))
        else:
            key = choose(instrument, DRUMS, 'drum')
            self._add_pattern(pattern, bars, lambda sign, chord: [key])

    def _add_pattern(self, pattern, bars, keys):
        """One sign a step, from bar to bar; "-" holds the note before, "." is a rest."""
        signs = re.sub(r'[\s|]', '', pattern)
        span = self.meter if self.bars else len(signs)
        for index, bar in enumerate(bars):
            now = [signs[(index * span + i) % len(signs)] for i in range(span)]
            for i, sign in enumerate(now):
                if sign in '.-':
                    continue
                length = 1
                while i + length < span and now[i + length] == '-':
                    length += 1
                change = {'X': LOUD, 'o': SOFT}.get(sign, 0)
                step = bar * span + i
                for key in keys(sign, self._chord(step)):
                    self._add(step, length, key, change)

    def _add_melody(self, tokens, bars, shift):
        """Repeats until the end of its bars."""
        notes, total = [], 0
        for token in tokens:
            if token == '|':
                continue
            match = re.fullmatch(r'([^:!?]+)([!?]?)(?::([\d.]+))?', token)
            if not match:
                raise Mistake(f'no note "{token}"')
            length = number(match[3] or 1)
            if match[1] != '.':
                keys = [read_note(name, self.scale) + shift for name in match[1].split('+')]
                notes.append((total, length, keys, {'!': LOUD, '?': SOFT}.get(match[2], 0)))
            total += length
        if not total:
            raise Mistake('a melody needs notes')
        runs = []  # first step and end of bars that follow each other
        for bar in bars:
            if runs and runs[-1][1] == bar * self.meter:
                runs[-1][1] += self.meter
            else:
                runs.append([bar * self.meter, (bar + 1) * self.meter])
        for first, end in runs if self.bars else [(0, total)]:
            while first < end:
                for at, length, keys, change in notes:
                    for key in keys if first + at < end else ():
                        self._add(first + at, length, key, change)
                        self._note_clash(first + at, length, key)
                first += total

    def _add(self, step, length, key, change):
        """Music is played a little loosely, as people do; short sounds are exact."""
        channel, begin = self.channels[-1], self._time(step)
        loose = self.random.uniform(0, 0.006) if self.bars else 0
        touch = channel.touch + change + (5 if step % 4 == 0 else -4 if step % 2 == 1 else 0)
        touch += self.random.randint(-4, 4) if self.bars else 0
        key += 0 if channel.bank == DRUM_BANK else self.shift
        self.notes.append(Note(channel.start + begin + loose, len(self.channels) - 1, key, max(1, min(127, int(touch))),
                               max(0.03, self._time(step + length) - begin - 0.01)))

    def _time(self, step):
        """Swing moves the middle of each beat."""
        beat, part = divmod(step / 4, 1)
        part = part * 2 * self.swing if part < 0.5 else self.swing + (part - 0.5) * 2 * (1 - self.swing)
        return (beat + part) * 4 * self.step

    def _chord(self, step):
        if not self.chords:
            return None
        bar, part = divmod(step, self.meter)
        now = self.chords[int(bar) % len(self.chords)]
        return now[int(part * len(now) // self.meter)]

    def _note_clash(self, step, length, key):
        """Long notes a half tone above a note of their chord sound wrong."""
        if not self.chords or length < 4:
            return
        root, tones, _ = self._chord(step)
        pitches = {(root + tone) % 12 for tone in tones}
        if key % 12 not in pitches and (key - 1) % 12 in pitches:
            self.clashes.append(f'bar {int(step // self.meter) + 1}, step {step % self.meter + 1:g}')


def read_note(text, scale=None):
    """c#5 is 73; 3 the third note of the scale, 3b and 3# beside it, 3' and 3, an octave up and down."""
    if named := re.fullmatch(r'([a-g])([#b]?)(-?\d)', text):
        return 'c d ef g a b'.index(named[1]) + _sign(named[2]) + 12 * (int(named[3]) + 1)
    degree = re.fullmatch(r"([1-9]\d*)([#b]?)('*)(,*)", text)
    if not degree or not scale:
        raise Mistake(f'no note "{text}"')
    base, tones = scale
    octave, tone = divmod(int(degree[1]) - 1, len(tones))
    return base + tones[tone] + _sign(degree[2]) + 12 * (octave + len(degree[3]) - len(degree[4]))


def read_scale(text):
    """The key of its first note, and the half tones above it."""
    first, _, kind = text.partition(' ')
    return read_note(first), choose(kind, SCALES, 'scale')


def read_chord(text):
    """Root, half tones above it, and bass note."""
    match = re.fullmatch(r'([A-G])([#b]?)(\w*)(?:/([A-G])([#b]?))?', text)
    if not match or match[3] not in CHORDS:
        raise Mistake(f'no chord "{text}"')
    root, bass = (('C D EF G A B'.index(match[i]) + _sign(match[i + 1])) % 12 if match[i] else None for i in (1, 4))
    return root, CHORDS[match[3]], root if bass is None else bass


def read_ranges(text):
    """1-4,9 are the bars 0 1 2 3 8."""
    if not re.fullmatch(r'[1-9]\d*(-\d+)?(,[1-9]\d*(-\d+)?)*', text):
        raise Mistake(f'no bars "{text}"')
    spans = [part.partition('-') for part in text.split(',')]
    return [bar for first, _, last in spans for bar in range(int(first) - 1, int(last or first))]


def chord_keys(sign, chord, octave):
    """x is the whole chord, a digit one of its notes."""
    root, tones, bass = chord
    if sign in 'xXo':
        # In the closest position round the middle of the octave chords change smoothly by themselves. The
        # bass has the root of the large ones.
        low = 12 * (octave + 1) - 3
        return sorted({low + (root + tone - low) % 12 for tone in (tones[1:] if len(tones) > 4 else tones)})

    def tone_among(wanted, otherwise):
        return next((tone for tone in tones if tone % 12 in wanted), otherwise)

    third = tone_among((3, 4), tone_among((2, 5), 4))
    intervals = {'1': 0, '2': 2, '3': third, '4': 5, '5': tone_among((6, 7, 8), 7), '6': 9,
                 '7': tone_among((9, 10, 11), 12), '8': 12, '9': 14, '0': 12 + third}
    if sign not in intervals:
        raise Mistake(f'no sign "{sign}" in a pattern')
    return [12 * (octave + 1) + (bass if sign == '1' and octave <= 3 else root) + intervals[sign]]


def _sign(text):
    return {'#': 1, 'b': -1}.get(text, 0)
