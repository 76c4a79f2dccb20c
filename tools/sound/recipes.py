"""Reads recipes: sections with settings and layers, which they may inherit from each other."""
import difflib
import os
import re
from dataclasses import dataclass
from pathlib import Path

TOP = Path(__file__).resolve().parents[2]

SETTINGS = {'class', 'tempo', 'swing', 'chords', 'scale', 'shift', 'fx', 'loop', 'bars', 'meter'}
LAYERS = {'play', 'comp', 'drum', 'make'}


class Mistake(Exception):
    """Something wrong in a recipe."""

    def at(self, place):
        return Mistake(f'{place}: {self}')


@dataclass
class Line:
    place: str  # file:line
    key: str    # of a setting or variable; the kind of a layer; "no layers"
    text: str


@dataclass
class Section:
    place: str
    bases: list[str]
    lines: list[Line]


class Recipe:
    """A section with all that it inherits, and the values of its variables put in."""

    def __init__(self, name, place, lines):
        self.name, self.place = name, place
        self.settings, self.layers = {}, []
        for line in lines:
            if line.key == 'no layers':
                self.layers = []
            elif line.key in LAYERS:
                self.layers.append(line)
            else:
                self.settings[line.key] = line
        self.layers = [self._fill(line) for line in self.layers]
        self.settings = {key: self._fill(line) for key, line in self.settings.items() if key in SETTINGS}

    def text(self, key, default=''):
        return self.settings[key].text if key in self.settings else default

    def read(self, key, default, convert):
        """A setting, converted; a failure names its line."""
        line = self.settings.get(key, Line(self.place, key, str(default)))
        try:
            return convert(line.text)
        except Mistake as mistake:
            raise mistake.at(line.place) from None
        except (ArithmeticError, ValueError):
            raise Mistake(f'"{line.text}" is no {key}').at(line.place) from None

    def _fill(self, line):
        def value(match):
            if match[1] not in self.settings:
                raise Mistake(f'[{self.name}] has no value for ${match[1]}').at(line.place)
            return self.settings[match[1]].text

        text = line.text
        for _ in range(9):
            if '$' not in text:
                return Line(line.place, line.key, text)
            text = re.sub(r'\$(\w+)', value, text)
        raise Mistake(f'the values of $ go in a circle: {line.text}').at(line.place)


class Options:
    """The words KEY=VALUE of a layer."""

    def __init__(self, words, allowed):
        self.values = {}
        for word in words:
            key, _, value = word.partition('=')
            if key not in allowed:
                raise Mistake(f'no option "{word}"; there are {", ".join(sorted(allowed))}')
            self.values[key] = value

    def __contains__(self, key):
        return key in self.values

    def text(self, key, default):
        return self.values.get(key, default)

    def number(self, key, default):
        return number(self.values.get(key, default))


def number(text):
    try:
        return float(text)
    except ValueError:
        raise Mistake(f'"{text}" is no number') from None


def choose(name, table, kind):
    if name not in table:
        hints = difflib.get_close_matches(name, table) or table
        raise Mistake(f'no {kind} "{name}", but {", ".join(hints)}')
    return table[name]


def read_recipes(files, mistakes):
    """All recipes by name, and the loudness of each class. Mistakes are added to the list."""
    sections, recipes, levels = {}, {}, {}
    for file in files:
        _read_sections(file, sections, mistakes)
    for line in sections.pop('levels').lines if 'levels' in sections else []:
        try:
            levels[line.key] = number(line.text)
        except Mistake as mistake:
            mistakes.append(str(mistake.at(line.place)))
    for name, section in sections.items():
        if not name.startswith('_'):
            try:
                recipes[name] = Recipe(name, section.place, _inherited(name, sections))
            except Mistake as mistake:
                mistakes.append(str(mistake))
    # A misspelt setting would pass for a variable.
    lines = {line.place: line for section in sections.values() for line in section.lines}.values()
    known = SETTINGS | LAYERS | {'no layers'} | {name for line in lines for name in re.findall(r'\$(\w+)', line.text)}
    mistakes += [f'{line.place}: "{line.key}" is no setting, and nothing uses ${line.key}'
                 for line in lines if line.key not in known]
    return recipes, levels


def _read_sections(file, sections, mistakes):
    current = []  # the sections that the next lines belong to, with their numbers in a series
    for place, text in _whole_lines(file):
        try:
            if head := re.fullmatch(r'\[([\w{}.]+)\s*(?::\s*(.*))?\]', text):
                current = []
                for name, n in _series(head[1]):
                    bases = [_fill_braces(base.strip(), n) for base in (head[2] or '').split(',') if base.strip()]
                    current.append((Section(place, bases, []), n))
                    if name in sections:
                        raise Mistake(f'[{name}] is in {sections[name].place} already')
                    sections[name] = current[-1][0]
                continue
            if not current:
                raise Mistake('this line belongs to no [section]')
            for section, n in current:
                section.lines.append(Line(place, *_split(_fill_braces(text, n))))
        except Mistake as mistake:
            mistakes.append(str(mistake.at(place)))


def _whole_lines(file):
    """Lines without comments, joined where one ends with a backslash, with the place of their beginning."""
    shown, joined, place = os.path.relpath(file, TOP), '', ''
    for number, line in enumerate(file.read_text().splitlines(), 1):
        line = re.sub(r'(^|\s)#(\s.*)?$', '', line).strip()
        place = place or f'{shown}:{number}'
        joined += line.removesuffix('\\')
        if line.endswith('\\'):
            continue
        if joined:
            yield place, joined
        joined, place = '', ''


def _split(text):
    if text == 'no layers':
        return text, ''
    if layer := re.fullmatch(rf'({"|".join(LAYERS)})\s+([^=:\s].*)', text):
        return layer[1], layer[2]
    if setting := re.fullmatch(r'(\w+)\s*=\s*(.*)', text):
        return setting[1], setting[2]
    raise Mistake(f'neither a layer nor "key = value": {text}')


def _series(name):
    """AddBet{1..9} stands for nine sections."""
    numbers = re.search(r'\{(\d+)\.\.(\d+)\}', name)
    if not numbers:
        return [(name, None)]
    return [(name.replace(numbers[0], str(n)), n) for n in range(int(numbers[1]), int(numbers[2]) + 1)]


def _fill_braces(text, n):
    """In a series, {n} and {10-n} are numbers and {first|second|third} a choice."""
    def value(match):
        choices = match[1].split('|')
        if len(choices) > 1:
            if n > len(choices):
                raise Mistake(f'{match[0]} has no choice for number {n}')
            return choices[n - 1].strip()
        try:
            if re.fullmatch(r'[\dn+\-*/(). ]+', match[1]):  # only digits, n and operators are evaluated
                return f'{eval(match[1], {"__builtins__": {}}, {"n": n}):g}'
        except (ArithmeticError, SyntaxError):
            pass
        raise Mistake(f'{match[0]} is no sum of n')

    return text if n is None else re.sub(r'\{([^{}]+)\}', value, text)


def _inherited(name, sections, heirs=()):
    """The lines of all bases, then its own."""
    section = sections[name]
    lines = []
    for base in section.bases:
        if base not in sections or base in (*heirs, name):
            raise Mistake(f'[{name}] cannot build on "{base}"').at(section.place)
        lines += _inherited(base, sections, (*heirs, name))
    return lines + section.lines
