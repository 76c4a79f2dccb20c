"""Icons from the npm packages and our own shapes, as pictures to put into others."""
import json
import os
from functools import cache
from pathlib import Path

from drawing import Mistake, choose, read_svg

TOP = Path(__file__).resolve().parents[2]
SETS = ('fluent-emoji', 'noto')  # in the order in which a name without a set is looked for
SOURCE = Path(os.environ.get('ART_SOURCE', TOP / 'content/art'))
MODULES = Path(os.environ.get('ART_MODULES', TOP / 'node_modules'))
CACHE = Path(os.environ.get('ART_CACHE', TOP / 'build/art-cache')).resolve()


@cache
def _load_set(name):
    return json.loads((MODULES / '@iconify-json' / name / 'icons.json').read_text())


@cache
def _versions():
    return '+'.join(json.loads((MODULES / '@iconify-json' / name / 'package.json').read_text())['version']
                    for name in SETS)


def _find_svg(name):
    prefix, _, short = name.rpartition(':')
    if prefix and prefix not in SETS:
        raise Mistake(f'there is no icon set "{prefix}"; there is own, {", ".join(SETS)}')
    sets = [_load_set(set_name) for set_name in ([prefix] if prefix else SETS)]
    for icons in sets:
        short_for = icons.get('aliases', {}).get(short, {}).get('parent', short)
        if icon := icons['icons'].get(short_for):
            width = icon.get('width', icons.get('width', 16))
            height = icon.get('height', icons.get('height', 16))
            return (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width} {height}">'
                    f'{icon["body"]}</svg>')
    choose(short, {icon for icons in sets for icon in icons['icons']}, 'icon')


@cache
def load_icon(name):
    """"lotus" is from the first set that has it, "noto:lotus" from that set, "own:coin" our own."""
    if name.startswith('own:'):
        own = {file.stem: file for file in (SOURCE / 'own').glob('*.svg')}
        short = name.removeprefix('own:')
        choose(short, own, 'shape of our own')
        return read_svg(own[short].read_text(), short)
    # The sets are 130 MB of JSON, so each icon in use is kept as a file of its own.
    kept = CACHE / 'icons' / _versions() / f'{name.replace(":", ".")}.svg'
    if not kept.exists():
        svg = _find_svg(name)
        kept.parent.mkdir(parents=True, exist_ok=True)
        kept.write_text(svg)
    return read_svg(kept.read_text(), '')
