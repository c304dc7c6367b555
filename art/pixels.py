"""Renders SVG documents into the files that the game reads: the pixels of a page, compressed by zstd.

Pixels are red, green, blue and alpha, a byte each, colours multiplied by alpha, in rows from the top. The same may stand
before it in smaller levels, each half the size of the next."""

import ctypes
import pathlib
import sys
from ctypes import byref, c_char_p, c_double, c_int, c_size_t, c_void_p

COMPRESSION = 9


def library(name, **functions):
    """Each function by its name, with what it answers and what it takes."""
    try:
        loaded = ctypes.CDLL(name)
    except OSError as error:
        sys.exit(f"{error}. tools/install gets what is missing.")
    for function, (answer, *arguments) in functions.items():
        getattr(loaded, function).restype = answer
        getattr(loaded, function).argtypes = arguments
    return loaded


class Rectangle(ctypes.Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


rsvg = library(
    "librsvg-2.so.2",
    rsvg_handle_new_from_data=(c_void_p, c_char_p, c_size_t, c_void_p),
    rsvg_handle_render_document=(c_int, c_void_p, c_void_p, c_void_p, c_void_p),
    g_object_unref=(None, c_void_p),
)
cairo = library(
    "libcairo.so.2",
    cairo_image_surface_create_for_data=(c_void_p, c_void_p, c_int, c_int, c_int, c_int),
    cairo_surface_destroy=(None, c_void_p),
    cairo_create=(c_void_p, c_void_p),
    cairo_destroy=(None, c_void_p),
    cairo_scale=(None, c_void_p, c_double, c_double),
    cairo_set_source_surface=(None, c_void_p, c_void_p, c_double, c_double),
    cairo_paint=(None, c_void_p),
)
fontconfig = library("libfontconfig.so.1", FcConfigAppFontAddFile=(c_int, c_void_p, c_char_p))
zstd = library(
    "libzstd.so.1",
    ZSTD_compressBound=(c_size_t, c_size_t),
    ZSTD_compress=(c_size_t, c_void_p, c_size_t, c_void_p, c_size_t, c_int),
    ZSTD_isError=(c_int, c_size_t),
)

# The game's own, for the few letters inside pictures.
FONT = pathlib.Path(__file__).parent.parent / "assets/fonts/MPLUSRounded1c-Black.ttf"
assert fontconfig.FcConfigAppFontAddFile(None, str(FONT).encode()), "fontconfig cannot read the font"


class Surface:
    """Pixels that cairo draws on, all of a page or a part of it."""

    def __init__(self, width, height, page=None, left=0, top=0):
        self.width, self.height = width, height
        self.pixels = page.pixels if page else (ctypes.c_uint8 * (width * height * 4))()
        stride = (page or self).width * 4
        start = ctypes.addressof(self.pixels) + top * stride + left * 4
        self.handle = cairo.cairo_image_surface_create_for_data(start, 0, width, height, stride)
        self.context = cairo.cairo_create(self.handle)

    def __del__(self):
        cairo.cairo_destroy(self.context)
        cairo.cairo_surface_destroy(self.handle)

    def draw(self, svg):
        data = svg.encode()
        document = rsvg.rsvg_handle_new_from_data(data, len(data), None)
        assert document, "librsvg cannot read the picture"
        area = Rectangle(0, 0, self.width, self.height)
        assert rsvg.rsvg_handle_render_document(document, self.context, byref(area), None), "librsvg cannot draw it"
        rsvg.g_object_unref(document)

    def halved(self):
        """Each pixel is the mean of four."""
        half = Surface(self.width // 2, self.height // 2)
        cairo.cairo_scale(half.context, 0.5, 0.5)
        cairo.cairo_set_source_surface(half.context, self.handle, 0, 0)
        cairo.cairo_paint(half.context)
        return half


def write(path, width, height, pictures, level_count):
    """Pictures are SVG documents, each with its left, top, width and height on the page."""
    page = Surface(width, height)
    for svg, left, top, *size in pictures:
        Surface(*size, page, left, top).draw(svg)  # By itself, for filters take as long as all that is around them.
    levels = [page]
    while len(levels) < level_count:
        levels.append(levels[-1].halved())
    pixels = bytearray().join(level.pixels for level in reversed(levels))
    pixels[0::4], pixels[2::4] = pixels[2::4], pixels[0::4]  # Cairo keeps blue first.
    room = ctypes.create_string_buffer(zstd.ZSTD_compressBound(len(pixels)))
    source = (ctypes.c_uint8 * len(pixels)).from_buffer(pixels)
    size = zstd.ZSTD_compress(room, len(room), source, len(pixels), COMPRESSION)
    assert not zstd.ZSTD_isError(size), "zstd failed"
    path.write_bytes(memoryview(room)[:size])
