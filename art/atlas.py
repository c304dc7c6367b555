"""Draw all pictures of the game: python3 atlas.py OUT_DIR [PIXELS_PER_CELL]

Writes sprites.txt: first "cell" and the pixels of a cell; then "page", width and height of the pages sprites_0, sprites_1
and so on; then for each picture its name, page, x, y, width, height and, if it can be stretched, the border that keeps
its size (left, top, right, bottom). All numbers are whole pixels. Pictures with a file of their name have "own" or
"repeating" in place of a page. What the files hold is told in pixels.py."""

import importlib
import math
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor

import pixels
from svgkit import CELL, sprites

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
        self.pictures = []  # [SVG document, left, top, width, height]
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


def pack(names_by_page, scale):
    """Pictures that look the same share their place."""
    pages, lines, places = [], [], {}
    for names in names_by_page:
        pages.append(Page())
        for name in sorted(names, key=lambda name: (-sprites[name].height, name)):
            sprite = sprites[name]
            width, height = sprite.pixels(scale)
            key = sprite.art, width, height
            if key not in places:
                x, y = pages[-1].find_place(width, height)
                pages[-1].pictures.append([sprite.document(scale), x, y, width, height])
                places[key] = len(pages) - 1, x, y, width, height
            border = [round(side * scale) for side in sprite.border]
            lines.append(" ".join(map(str, [name, *places[key], *border])))
    return pages, lines


def main():
    folder = pathlib.Path(sys.argv[1])
    cell = int(sys.argv[2]) if len(sys.argv) > 2 else CELL
    folder.mkdir(parents=True, exist_ok=True)
    alone = {name for name in sprites if sprites[name].file != "shared"}
    pages, lines = pack([names - alone for names in names_by_page], cell / CELL)
    files = {f"sprites_{number}": (WIDTH, page.height, page.pictures) for number, page in enumerate(pages)}
    for name in sorted(alone):
        width, height = sprites[name].pixels(cell / CELL)
        files[name] = width, height, [[sprites[name].document(cell / CELL), 0, 0, width, height]]
        lines.append(f"{name} {sprites[name].file} 0 0 {width} {height}")
    with ThreadPoolExecutor() as threads:
        drawn = [threads.submit(pixels.write, folder / name, *file) for name, file in files.items()]
    for file in drawn:
        file.result()  # Raises what went wrong.
    sizes = [f"page {WIDTH} {page.height}" for page in pages]
    (folder / "sprites.txt").write_text("\n".join([f"cell {cell}", *sizes, *sorted(lines)]) + "\n")


if __name__ == "__main__":
    main()
