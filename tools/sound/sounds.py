#!/usr/bin/python3
"""Plays the game's sounds and music from what content/sound describes; content/sound/README.md tells how.

  sounds.py OUT               writes OUT/Audio; what has not changed comes from the cache
  sounds.py OUT --not-yet REGEX
                              without the sounds whose paths in OUT fit
  sounds.py --check           only names mistakes, as OUT does: all of them, one a line, exit status 1
  sounds.py --list [NAME ...]
                              lengths and levels of all sounds, or of those such as 'M12_*'
  sounds.py --pictures FOLDER [NAME ...]
                              spectrograms, to see what cannot be heard

OUT/Audio belongs to this program: it deletes there what is no longer described. The same recipes always give
the same bytes.

SOUND_SOURCE  folder with the recipes, by default content/sound
SOUND_CACHE   folder that may be thrown away, by default build/sound-cache
"""
import argparse
import fnmatch
import hashlib
import json
import multiprocessing
import os
import re
import sys
from pathlib import Path

from levels import FORMAT, RATE, loudness, peak, sox
from recipes import TOP, Mistake, read_recipes
from sound import Sound
from synth import Synth

SOURCE = Path(os.environ.get('SOUND_SOURCE', TOP / 'content/sound'))
CACHE = Path(os.environ.get('SOUND_CACHE', TOP / 'build/sound-cache'))
CODE = b''.join(file.read_bytes() for file in sorted(Path(__file__).parent.glob('*.py')) if file.name != 'sounds.py')


def read_sounds():
    """All sounds, and all mistakes."""
    mistakes, sounds = [], []
    recipes, levels = read_recipes(sorted(SOURCE.rglob('*.sounds')), mistakes)
    for recipe in recipes.values():
        try:
            sounds.append(Sound(recipe, levels))
        except Mistake as mistake:
            mistakes.append(str(mistake))
    return sounds, list(dict.fromkeys(mistakes))  # what is inherited would be named for every heir


def cached(sound):
    """The finished file. Its name changes with the recipe, and with the code that makes sounds."""
    return CACHE / f'{hashlib.sha256(CODE + sound.described.encode()).hexdigest()[:24]}.ogg'


def path_of(sound):
    """Below OUT. What stands after a dot is not in the file's name: a sound and a piece of music can share that."""
    return f'Audio/{sound.path.partition(".")[0]}.ogg'


def make(sound):
    """Fills the cache: the sound, and what is to be known of it."""
    try:
        mix = sound.render(synth)
        file = cached(sound)
        # The empty comment replaces one with the version of sox.
        sox([*FORMAT, '-', '-C', '5', '--comment', '', '-t', 'ogg', f'{file}.new'], mix)
        facts = dict(seconds=len(mix) / RATE, loudness=round(loudness(mix, whole=sound.is_music), 1),
                     peak=round(peak(mix), 1), clashes=sound.score.clashes)
    except (Mistake, ArithmeticError, ValueError) as error:
        return f'{sound.place}: [{sound.name}]: its values make no sound: {error}'
    file.with_suffix('.json').write_text(json.dumps(facts))
    os.replace(f'{file}.new', file)  # last: a sound that is there is complete
    return None


def fill_cache(sounds):
    """Makes what is not there yet. The mistakes that only this shows."""
    global synth
    missing = [sound for sound in sounds if not cached(sound).exists()]
    if not missing:
        return []
    CACHE.mkdir(parents=True, exist_ok=True)
    # Loaded once, shared by the forked processes.
    synth = Synth() if any(sound.score.notes for sound in missing) else None
    missing.sort(key=lambda sound: -len(sound.score.notes))  # the long ones first
    with multiprocessing.get_context('fork').Pool(min(os.cpu_count(), len(missing))) as pool:
        return list(filter(None, pool.imap_unordered(make, missing)))


def facts_of(sound):
    return json.loads(cached(sound).with_suffix('.json').read_text())


def write(sounds, out, is_whole):
    files = {out / path_of(sound): cached(sound).read_bytes() for sound in sounds}
    for path, data in files.items():
        if not path.exists() or path.read_bytes() != data:
            path.parent.mkdir(parents=True, exist_ok=True)
            path.write_bytes(data)
    if not is_whole:  # what has mistakes is heard as it last was
        return
    for path in (out / 'Audio').rglob('*'):
        if path.is_file() and path not in files:
            path.unlink()


def show(sounds):
    for sound in sounds:
        facts = facts_of(sound)
        print(f'{sound.path:32}{facts["seconds"]:8.2f} s{facts["loudness"]:7.1f} LUFS{facts["peak"]:7.1f} dB',
              '  loop' if sound.loop else '',
              f'  its peaks keep it below {sound.loudness:g} LUFS' if facts['loudness'] < sound.loudness - 3 else '',
              f'  long notes rub against the chord: {"; ".join(facts["clashes"])}' if facts['clashes'] else '', sep='')


def draw(sounds, folder):
    folder.mkdir(parents=True, exist_ok=True)
    for sound in sounds:
        name = sound.name
        sox([str(cached(sound)), '-n', 'remix', '-',
             'spectrogram', '-x', '700', '-y', '257', '-t', name, '-o', str(folder / f'{name}.png')])


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('out', nargs='?', type=Path)
    parser.add_argument('--check', action='store_true')
    parser.add_argument('--not-yet', default='', metavar='REGEX')
    parser.add_argument('--list', nargs='*', metavar='NAME')
    parser.add_argument('--pictures', nargs='+', metavar='FOLDER')
    options = parser.parse_args()
    if not (options.out or options.check or options.list is not None or options.pictures):
        parser.error('tell what to do: OUT, --check, --list or --pictures')

    sounds, mistakes = read_sounds()
    if not options.check:
        if names := options.list or (options.pictures or [])[1:]:
            sounds = [sound for sound in sounds if any(fnmatch.fnmatch(sound.name, name) for name in names)]
        if options.not_yet:
            sounds = [sound for sound in sounds if not re.fullmatch(options.not_yet, path_of(sound))]
        mistakes += fill_cache(sounds)
        sounds = [sound for sound in sounds if cached(sound).exists()]
        if options.out:
            write(sounds, options.out, is_whole=not mistakes and not options.not_yet)
        elif options.pictures:
            draw(sounds, Path(options.pictures[0]))
        else:
            show(sounds)
    if mistakes:
        sys.exit('\n'.join(mistakes))


if __name__ == '__main__':
    main()
