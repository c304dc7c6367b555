"""Draw all pictures of the game: python3 atlas.py OUT_DIR [PIXELS_PER_CELL]

Writes the pages sprites_0.png, sprites_1.png and so on, and sprites.txt: first "cell" and the pixels of a
cell, then for each picture its name, page, x, y, width, height and, if it can be stretched, the border that
keeps its size (left, top, right, bottom). All numbers are whole pixels. Full-screen backdrops are files of their own."""

import importlib
import math
import pathlib
import subprocess
import sys

import scenery
from svgkit import CELL, document, sprites

# Families that are seen together share a page: a frame then rarely changes its texture, and a screen reads only its own.
PAGES = (
    ("board", "icons", "items", "panels", "particles", "scenery", "tiles", "tools"),
    ("coloured_pieces", "joined_pieces", "large_pieces", "layers", "machines", "rocket_lolly", "single_pieces"),
    ("baker", "prize_wheel", "rewards"),
    ("popups",),
)
WIDTH, HEIGHT = 2048, 4096  # Of a page, at most.
GAP = 8  # Clear pixels around each picture, so that scaling never mixes in a neighbour.
STEP = 8  # Pictures begin at its multiples: the game also keeps the pages at an eighth of their size.


def import_families():
    """Importing a family registers its pictures. Yields the names for each page."""
    known = set()
    for families in PAGES:
        for family in families:
            importlib.import_module(family)
        yield sprites.keys() - known
        known.update(sprites)


names_by_page = list(import_families())


class Page:
    """Pictures packed in rows from the top, the tallest first."""

    def __init__(self):
        self.body = []
        self.rows = []  # [top, used width]
        self.height = 0

    def find_place(self, width, height):
        """Upper left corner for a picture, in the first row that has room."""
        width, height = (math.ceil((side + 2 * GAP) / STEP) * STEP for side in (width, height))
        row = next((row for row in self.rows if row[1] + width <= WIDTH), None)
        if not row:
            row = [self.height, 0]
            self.rows.append(row)
            self.height += height
            assert self.height <= HEIGHT, "A page is full: give PAGES one more"
        top, left = row
        row[1] += width
        return left + GAP, top + GAP


def pack(scale):
    """Pictures that look the same share their place."""
    pages, lines, places = [], [], {}
    for names in names_by_page:
        pages.append(Page())
        for name in sorted(names, key=lambda name: (-sprites[name].height, name)):
            sprite = sprites[name]
            width, height = math.ceil(sprite.width * scale), math.ceil(sprite.height * scale)
            key = sprite.art, width, height
            if key not in places:
                x, y = pages[-1].find_place(width, height)
                pages[-1].body.append(sprite.draw(x, y, scale))
                places[key] = len(pages) - 1, x, y, width, height
            border = [round(side * scale) for side in sprite.border]
            lines.append(" ".join(map(str, [name, *places[key], *border])))
    return pages, lines


def render(pictures, folder):
    """All files at once, each in a process of its own."""
    running = []
    for name, svg in pictures.items():
        process = subprocess.Popen(["rsvg-convert", "-o", folder / f"{name}.png"], stdin=subprocess.PIPE, text=True)
        process.stdin.write(svg)
        process.stdin.close()
        running.append(process)
    if any([process.wait() for process in running]):
        sys.exit("rsvg-convert failed")


def main():
    folder = pathlib.Path(sys.argv[1])
    pixels = int(sys.argv[2]) if len(sys.argv) > 2 else 160
    folder.mkdir(parents=True, exist_ok=True)
    pages, lines = pack(pixels / CELL)
    pictures = {f"sprites_{number}": document("".join(page.body), WIDTH, page.height) for number, page in enumerate(pages)}
    pictures |= {name: document(draw(), scenery.WIDTH, scenery.HEIGHT) for name, draw in scenery.BACKDROPS.items()}
    render(pictures, folder)
    (folder / "sprites.txt").write_text("\n".join([f"cell {pixels}", *sorted(lines)]) + "\n")


if __name__ == "__main__":
    main()
