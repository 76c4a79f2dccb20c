"""SVG text to PNG files, through the libraries behind rsvg-convert.

They are called directly because icons are drawn several times too large and then shrunk: between two
programs most of the time would go into packing and unpacking the large picture.
"""
import ctypes
import os
import subprocess
from functools import cache

ARGB32 = 0
UNLIMITED = 1  # icons can be larger than librsvg's limits for strangers' files
GOOD_FILTER = 1
# Of malloc: each step of a filter takes some MB and gives them back. To get them from the system every time
# would be four fifths of all work, so what is free stays with the process.
KEEP_MEMORY = {'M_MMAP_THRESHOLD': (-3, 32 << 20), 'M_TRIM_THRESHOLD': (-1, 1 << 30), 'M_TOP_PAD': (-2, 64 << 20)}


class _Rectangle(ctypes.Structure):
    _fields_ = [(name, ctypes.c_double) for name in ('x', 'y', 'width', 'height')]


@cache
def _functions():
    pointer, number, text = ctypes.c_void_p, ctypes.c_double, ctypes.c_char_p
    signatures = {
        'librsvg-2.so.2': {
            'rsvg_handle_new_with_flags': (pointer, ctypes.c_int),
            'rsvg_handle_write': (ctypes.c_int, pointer, text, ctypes.c_size_t, pointer),
            'rsvg_handle_close': (ctypes.c_int, pointer, pointer),
            'rsvg_handle_render_document':
                (ctypes.c_int, pointer, pointer, ctypes.POINTER(_Rectangle), pointer)},
        'libcairo.so.2': {
            'cairo_image_surface_create': (pointer, ctypes.c_int, ctypes.c_int, ctypes.c_int),
            'cairo_create': (pointer, pointer),
            'cairo_scale': (None, pointer, number, number),
            'cairo_set_source_surface': (None, pointer, pointer, number, number),
            'cairo_get_source': (pointer, pointer),
            'cairo_pattern_set_filter': (None, pointer, ctypes.c_int),
            'cairo_paint': (None, pointer),
            'cairo_destroy': (None, pointer),
            'cairo_surface_destroy': (None, pointer),
            'cairo_surface_write_to_png': (ctypes.c_int, pointer, text)},
        'libgdk_pixbuf-2.0.so.0': {
            'gdk_pixbuf_new_from_file': (pointer, text, pointer),
            'gdk_pixbuf_savev': (ctypes.c_int, pointer, text, text, pointer, pointer, pointer)},
        'libgobject-2.0.so.0': {'g_object_unref': (None, pointer)}}
    for option in KEEP_MEMORY.values():
        ctypes.CDLL(None).mallopt(*option)
    functions = {}
    for library, entries in signatures.items():
        loaded = ctypes.CDLL(library)
        for name, (result, *arguments) in entries.items():
            functions[name] = getattr(loaded, name)
            functions[name].restype, functions[name].argtypes = result, arguments
    return functions


def draw(svg, file, width, height, sharpness, colours, fonts):
    """Writes the picture in the given size; not more than that many colours unless that is 0.
    fonts is the fontconfig file that text is set with."""
    os.environ['FONTCONFIG_FILE'] = str(fonts)
    for library in 'OMP', 'RAYON':  # their threads would only be in the way of the next picture's
        os.environ[f'{library}_NUM_THREADS'] = '1'
    call = _functions()

    data = svg.encode()
    handle = call['rsvg_handle_new_with_flags'](UNLIMITED)
    if not (call['rsvg_handle_write'](handle, data, len(data), None)
            and call['rsvg_handle_close'](handle, None)):
        raise ValueError('not a valid SVG')
    large = call['cairo_image_surface_create'](ARGB32, width * sharpness, height * sharpness)
    pen = call['cairo_create'](large)
    area = _Rectangle(0, 0, width * sharpness, height * sharpness)
    call['rsvg_handle_render_document'](handle, pen, ctypes.byref(area), None)
    call['cairo_destroy'](pen)
    call['g_object_unref'](handle)

    small = call['cairo_image_surface_create'](ARGB32, width, height)
    pen = call['cairo_create'](small)
    call['cairo_scale'](pen, 1 / sharpness, 1 / sharpness)
    call['cairo_set_source_surface'](pen, large, 0, 0)
    call['cairo_pattern_set_filter'](call['cairo_get_source'](pen), GOOD_FILTER)
    call['cairo_paint'](pen)
    call['cairo_destroy'](pen)
    call['cairo_surface_destroy'](large)

    draft = file.with_suffix(f'.{os.getpid()}')
    if call['cairo_surface_write_to_png'](small, str(draft).encode()):
        raise OSError(f'cannot write {draft}')
    call['cairo_surface_destroy'](small)
    if file.suffix == '.jpg':
        call['gdk_pixbuf_savev'](call['gdk_pixbuf_new_from_file'](str(draft).encode(), None), str(draft).encode(), b'jpeg',
                                 (ctypes.c_char_p * 2)(b'quality'), (ctypes.c_char_p * 2)(b'88'), None)
    elif colours:
        subprocess.run(['pngquant', '--force', '--speed', '3', '--output', draft, str(colours), draft],
                       check=True)
    draft.replace(file)  # in one step, so that a broken-off run leaves no half picture in the cache
