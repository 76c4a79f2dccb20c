#!/usr/bin/env python3
"""Draws the game's pictures from what content/art describes.

  art.py OUT            renders all into OUT/Images; what has not changed comes from the cache
  art.py OUT --not-yet REGEX
                        without the pictures whose paths in OUT fit
  art.py --check        only names mistakes, as OUT does after all else: each in a line, exit status 1
  art.py --sheet FILE.png [FOLDER ...]
                        one picture that shows all others, or those of content/art/FOLDER, to look at

OUT/Images belongs to this program: it deletes there what is no longer described. Files whose picture is the
same are left alone. content/art/Symbols/M1.json becomes Images/Symbols/M1/, and so on:

  "Wild":     { "icon": "noto:dragon-face", "plate": "burst", "tone": "gold", "label": "WILD" }
  "King":     { "letter": "K", "tone": "ruby" }
  "window":   "window"
  "button_*": { "button": ["go", "ruby"], "height": 84 }        a picture for each, the star is its value

The first key names the kind; its function in KINDS lists the other keys. Every kind takes "scale". Symbols
get a second picture, NAME_Blur, for running reels, half as large, and cards a large one below Images/Large/.
Parts that stretch are listed in slices.json beside them, in pixels from the edges of the picture: pad is the
shadow around the part, slice are the corners that keep their size, both left, top, right, bottom.

ART_SOURCE    what is drawn, by default content/art
ART_CACHE     folder that may be thrown away, by default build/art-cache
ART_MODULES   the npm packages with icons and fonts, by default node_modules
"""
import argparse
import hashlib
import inspect
import itertools
import json
import os
import re
import shutil
import subprocess
import sys
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path
from xml.etree import ElementTree

import ads
import ball_machine
import books
import canyon
import card_pictures
import cards
import club
import frames
import friends
import games
import garden
import harvest
import hunt
import lobby
import lodge
import machines
import meters
import mill
import mine
import pigs
import pond
import portraits
import posters
import prizes
import props
import railway
import raster
import skins
import store
import symbols
import tournament
import treasure
import ui
import vault
from drawing import Mistake, Svg, choose
from icons import CACHE, MODULES, SOURCE, TOP

VERSION = 1  # raise it when raster.py draws the same SVG differently
FONT = 'lilita-one-latin-400-normal.woff2'

KINDS = {
    'airmail': meters.airmail,
    'arch_back': frames.arch_back,
    'backdrop': machines.backdrop,
    'badge': ui.badge,
    'ball_globe': ball_machine.ball_globe,
    'ball_machine': ball_machine.ball_machine,
    'bar': ui.bar,
    'battery': props.battery,
    'battery_fill': props.battery_fill,
    'battery_ground': props.battery_ground,
    'battery_light': props.battery_light,
    'beam': ui.beam,
    'big_wheel': machines.big_wheel,
    'big_wheel_stand': machines.big_wheel_stand,
    'bill': treasure.bill,
    'billboard': lobby.billboard,
    'billboard_frame': lobby.billboard_frame,
    'billboard_ground': lobby.billboard_ground,
    'blast': mine.blast,
    'board': skins.board,
    'book': books.book,
    'border': skins.border,
    'bottom_bar': ui.bottom_bar,
    'button': ui.button,
    'cabinet': machines.cabinet,
    'cage': hunt.cage,
    'capsule': prizes.capsule,
    'capsule_heap': prizes.capsule_heap,
    'card': ui.card,
    'card_back': cards.card_back,
    'card_frame': cards.card_frame,
    'card_icon': cards.card_icon,
    'card_light': cards.card_light,
    'card_package': cards.card_package,
    'card_picture': card_pictures.card_picture,
    'card_tag': cards.card_tag,
    'carousel_base': prizes.carousel_base,
    'carousel_roof': prizes.carousel_roof,
    'cell_win': machines.cell_win,
    'cells': frames.cells,
    'chain': hunt.chain,
    'chip': games.chip,
    'cinema': ads.cinema,
    'claw_cable': prizes.claw_cable,
    'claw_finger': prizes.claw_finger,
    'claw_hub': prizes.claw_hub,
    'claw_inside': prizes.claw_inside,
    'claw_machine': prizes.claw_machine,
    'cloud': machines.cloud,
    'club_badge': club.club_badge,
    'club_card': club.club_card,
    'club_window': club.club_window,
    'coach': railway.coach,
    'coach_wheel': railway.coach_wheel,
    'cobweb': frames.cobweb,
    'coil': meters.coil,
    'copper': harvest.copper,
    'corner': frames.corner,
    'cover': books.cover,
    'crest': machines.crest,
    'curtain': ui.curtain,
    'deal': lobby.deal,
    'deco_back': frames.deco_back,
    'dice_rack': lodge.dice_rack,
    'dice_table': lodge.dice_table,
    'die_faces': lodge.die_faces,
    'disc': ui.disc,
    'dragonfly': pond.dragonfly,
    'drips': frames.drips,
    'duck_body': pond.duck_body,
    'duck_head': pond.duck_head,
    'edge_shade': frames.edge_shade,
    'ember_glow': frames.ember_glow,
    'felt': games.felt,
    'flame': lodge.flame,
    'flat_coin': treasure.flat_coin,
    'flying_bill': railway.flying_bill,
    'foam': pond.foam,
    'friends_card': friends.friends_card,
    'friends_window': friends.friends_window,
    'garden_map': games.garden_map,
    'glass': frames.glass,
    'gloss': meters.gloss,
    'glow': ui.glow,
    'gnome': garden.gnome,
    'gondola': machines.gondola,
    'grass': frames.grass,
    'ground': frames.ground,
    'group_medal': card_pictures.medal,
    'horn_of_plenty': harvest.horn_of_plenty,
    'icicles': frames.icicles,
    'icon': symbols.symbol,
    'jackpot': ui.jackpot,
    'ladder_wood': garden.ladder_wood,
    'lamp': ui.lamp,
    'lamp_post': canyon.lamp_post,
    'lantern': skins.lantern,
    'lantern_park': ball_machine.lantern_park,
    'led': ui.led,
    'led_rail': ui.led_rail,
    'letter': symbols.letter,
    'lettering': lobby.lettering,
    'lever_ball': machines.lever_ball,
    'lever_plate': machines.lever_plate,
    'lever_rod': machines.lever_rod,
    'lily_pad': pond.lily_pad,
    'line': skins.line,
    'line_light': machines.line_light,
    'line_number': frames.line_number,
    'lodge': lodge.lodge,
    'market_sign': harvest.market_sign,
    'medal': treasure.medal,
    'mill_tower': mill.mill_tower,
    'mine_car': mine.mine_car,
    'mine_gallery': mine.gallery,
    'missing_card': cards.missing_card,
    'money_bag': vault.money_bag,
    'monster': hunt.monster,
    'name_ribbon': cards.name_ribbon,
    'note': games.note,
    'page': books.page,
    'paw': lodge.paw,
    'petals': mill.petals,
    'photo_frame': friends.photo_frame,
    'pig': pigs.pig,
    'pig_cracks': pigs.pig_cracks,
    'pig_shard': pigs.pig_shard,
    'pile': treasure.pile,
    'pill': ui.pill,
    'plank': mine.plank,
    'pointer': machines.pointer,
    'portrait': portraits.portrait,
    'event_scene': posters.event_scene,
    'post_picture': posters.post_picture,
    'postcard': lobby.postcard,
    'poster': skins.poster,
    'prize': prizes.prize,
    'prize_panel': prizes.prize_panel,
    'prize_star': cards.prize_star,
    'props_panel': props.props_panel,
    'props_window': props.props_window,
    'pylon': skins.pylon,
    'rails': railway.rails,
    'rays': ui.rays,
    'reel': machines.reel,
    'reel_shade': machines.reel_shade,
    'ribbon': ui.ribbon,
    'ring': ui.ring,
    'ring_lantern': canyon.ring_lantern,
    'ring_light': harvest.ring_light,
    'ripples': pond.ripples,
    'rock_back': frames.rock_back,
    'rolled': games.rolled,
    'safe': vault.safe,
    'safe_door': vault.safe_door,
    'safe_wheel': vault.safe_wheel,
    'safes': vault.safes,
    'sails': mill.sails,
    'scan_lines': frames.scan_lines,
    'scrim': ui.scrim,
    'seal': store.seal,
    'seal_place': store.seal_place,
    'shelf': games.shelf,
    'slab': garden.slab,
    'small_card': cards.small_card,
    'snake': garden.snake,
    'sparkle': ui.sparkle,
    'special_spin': ads.special_spin,
    'stamp': cards.stamp,
    'stars': cards.stars,
    'stem': mill.stem,
    'store_ground': store.store_ground,
    'switch': ui.switch,
    'system': ui.system,
    'tag': ui.tag,
    'thing': machines.thing,
    'tile': lobby.tile,
    'tile_glow': ui.tile_glow,
    'tile_lock': lobby.tile_lock,
    'timber': frames.timber,
    'times': symbols.times,
    'tongue': mill.tongue,
    'top_bar': ui.top_bar,
    'tournament_board': tournament.tournament_board,
    'tournament_face': tournament.tournament_face,
    'tournament_row': tournament.tournament_row,
    'tower': skins.tower,
    'tower_ground': hunt.tower_ground,
    'tower_window': hunt.tower_window,
    'track': ui.track,
    'tube': meters.tube,
    'vault': vault.vault,
    'well': ui.well,
    'wheel_cell': mill.wheel_cell,
    'wheel_light': mill.wheel_light,
    'wheel_rim': lobby.wheel_rim,
    'wheel_ring': mill.wheel_ring,
    'wheel_turn': cards.wheel_turn,
    'wicker_back': frames.wicker_back,
    'wild_card': cards.wild_card,
    'window': ui.window,
}


def read_recipes(file):
    """Names and recipes, each list of values spread out over pictures of its own."""
    def pairs_once(pairs):
        names = [name for name, _ in pairs]
        if twice := {name for name in names if names.count(name) > 1}:
            raise Mistake(f'{", ".join(sorted(twice))}: written twice')
        return dict(pairs)

    try:
        entries = json.loads(file.read_text(), object_pairs_hook=pairs_once)
    except json.JSONDecodeError as error:
        raise Mistake(f'line {error.lineno}: {error.msg}') from None
    for name, recipe in entries.items():
        if isinstance(recipe, str):
            recipe = {recipe: None}
        if not isinstance(recipe, dict) or not recipe:
            raise Mistake(f'{name}: a recipe is a kind, or a list of keys that begins with one')
        choices = [key for key, value in recipe.items() if isinstance(value, list)][:name.count('*')]
        for values in itertools.product(*(recipe[key] for key in choices)):
            full_name = name
            for value in values:
                full_name = full_name.replace('*', str(value), 1)
            yield full_name, recipe | dict(zip(choices, values))


def draw(recipe):
    kind, main = next(iter(recipe.items()))
    function = choose(kind, KINDS, 'kind')
    options = {key: value for key, value in recipe.items() if key not in (kind, 'scale')}
    signature = inspect.signature(function)
    try:
        given = signature.bind(*([] if main is None else [main]), **options).arguments
    except TypeError as error:
        raise Mistake(f'{kind} takes {signature}: {error}') from None
    numbers = {'scale': recipe.get('scale', 1)} | {
        name: value for name, value in given.items() if isinstance(signature.parameters[name].default, int)}
    for name, value in numbers.items():
        if not isinstance(value, (int, float)):
            raise Mistake(f'{kind}: {name} is a number, not "{value}"')
    try:
        picture = function(**given)
        ElementTree.fromstring(str(picture))  # a shape of our own can be broken
        return picture
    except (ArithmeticError, IndexError, SyntaxError, TypeError, ValueError) as error:
        raise Mistake(f'{kind}: {error}') from error


def read_pictures(folders=()):
    """All described pictures by path below Images, with their widths, and all mistakes."""
    pictures, mistakes = {}, []
    for file in sorted(SOURCE.rglob('*.json')):
        folder = file.relative_to(SOURCE).with_suffix('')
        named = os.path.relpath(file, TOP)
        if folders and str(folder) not in folders:
            continue
        try:
            for name, recipe in read_recipes(file):
                try:
                    picture = draw(recipe)
                    width = picture.width * recipe.get('scale', 1)
                    pictures[folder / name] = picture, width
                    if folder.parts[0] == 'Symbols':
                        pictures[folder / f'{name}_Blur'] = symbols.blurred(picture), width / 2
                    if 'card_picture' in recipe:
                        large = draw(recipe | {'is_large': True})
                        pictures['Large' / folder / name] = large, large.width * card_pictures.LARGE
                except Mistake as mistake:
                    mistakes.append(f'{named}: {name}: {mistake}')
        except Mistake as mistake:
            mistakes.append(f'{named}: {mistake}')
    return pictures, mistakes


def prepare_fonts():
    """Text in SVG finds its font through fontconfig, which cannot read the package's woff2 file."""
    config = CACHE / 'fonts.conf'
    if config.exists():
        return config
    for folder in 'fonts', 'fontconfig':  # fontconfig complains when two processes make its folder at once
        (CACHE / folder).mkdir(parents=True, exist_ok=True)
    packed = CACHE / 'fonts' / FONT
    shutil.copyfile(MODULES / '@fontsource/lilita-one/files' / FONT, packed)
    subprocess.run(['woff2_decompress', packed], check=True, stdout=subprocess.DEVNULL)
    packed.unlink()
    config.write_text('<?xml version="1.0"?><!DOCTYPE fontconfig SYSTEM "fonts.dtd"><fontconfig>'
                      f'<dir>{CACHE}/fonts</dir><cachedir>{CACHE}/fontconfig</cachedir></fontconfig>')
    return config


def render(pictures):
    """The finished files of the pictures, in the cache."""
    fonts = prepare_fonts()
    files, missing = {}, {}
    for path, (picture, width) in pictures.items():
        width, height = round(width), round(picture.height * width / picture.width)
        job = (str(picture), width, height, picture.sharpness, picture.colours)
        file = CACHE / 'done' / (hashlib.md5(repr((VERSION, *job)).encode()).hexdigest() + picture.format)
        files[path] = file
        if not file.exists():
            missing[file] = job
    if missing:
        (CACHE / 'done').mkdir(exist_ok=True)
        with ProcessPoolExecutor(os.cpu_count()) as pool:
            for result in [pool.submit(raster.draw, svg, file, *rest, fonts)
                           for file, (svg, *rest) in missing.items()]:
                result.result()
    return files


def write(pictures, out, is_whole):
    written = set()

    def write_file(path, data):
        written.add(path)
        if not path.exists() or path.read_bytes() != data:
            path.parent.mkdir(parents=True, exist_ok=True)
            path.write_bytes(data)

    for path, file in render(pictures).items():
        write_file(out / f'{path}{file.suffix}', file.read_bytes())
    slices = {}
    for path, (picture, width) in pictures.items():
        if any(picture.slice + picture.pad):
            scale = width / picture.width
            slices.setdefault(path.parent, {})[path.name] = {
                name: [round(edge * scale) for edge in edges]
                for name, edges in (('slice', picture.slice), ('pad', picture.pad))}
    for folder, table in slices.items():
        lines = ',\n'.join(f'  {json.dumps(name)}: {json.dumps(edges)}' for name, edges in table.items())
        write_file(out / folder / 'slices.json', f'{{\n{lines}\n}}\n'.encode())

    if not is_whole:  # what has mistakes keeps its last picture
        return
    for path in sorted(out.rglob('*'), reverse=True):
        if path.is_dir():
            if not any(path.iterdir()):
                path.rmdir()
        elif path not in written:
            path.unlink()


def draw_sheet(pictures, file):
    columns, cell = 10, 190
    d = Svg(columns * cell, -(-len(pictures) // columns) * cell)
    d.add(f'<rect width="100%" height="100%" fill="{d.linear("#0E4A86 #3A1A78")}"/>')
    for i, (path, (picture, _)) in enumerate(pictures.items()):
        x, y = i % columns * cell + 10, i // columns * cell + 5
        scale = min((cell - 20) / picture.width, (cell - 30) / picture.height)
        d.put(picture, x + (cell - 20 - picture.width * scale) / 2, y, picture.width * scale)
        d.text(x + cell / 2 - 10, y + cell - 14, path, 13, outline=3)
    raster.draw(str(d), file.resolve(), d.width, d.height, 1, 0, prepare_fonts())


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('out', nargs='?', type=Path)
    parser.add_argument('--check', action='store_true')
    parser.add_argument('--sheet', nargs='+', metavar='FILE')
    parser.add_argument('--not-yet', default='', metavar='REGEX')
    options = parser.parse_args()
    if not (options.out or options.check or options.sheet):
        parser.error('tell where to: OUT, --check or --sheet')

    pictures, mistakes = read_pictures(options.sheet[1:] if options.sheet else ())
    if options.sheet:
        draw_sheet(pictures, Path(options.sheet[0]))
    elif options.out:
        if options.not_yet:
            pictures = {path: picture for path, picture in pictures.items()
                        if not re.fullmatch(options.not_yet, f'Images/{path}{picture[0].format}')}
        write(pictures, options.out / 'Images', is_whole=not mistakes and not options.not_yet)
    if mistakes:
        sys.exit('\n'.join(mistakes))


if __name__ == '__main__':
    main()
