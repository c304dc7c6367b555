"""Draw all pictures of the game: python3 atlas.py OUT_DIR [PIXELS_PER_CELL]

Writes the pages sprites_0.png, sprites_1.png and so on, and sprites.txt: first "cell" and the pixels of a
cell, then for each picture its name, page, x, y, width, height and, if it can be stretched, the border that
keeps its size (left, top, right, bottom). All numbers are whole pixels. Full-screen backdrops are files of their own."""

import math
import pathlib
import subprocess
import sys

import baker  # noqa: F401  Importing a family registers its pictures.
import board  # noqa: F401
import coloured_pieces  # noqa: F401
import icons  # noqa: F401
import items  # noqa: F401
import joined_pieces  # noqa: F401
import large_pieces  # noqa: F401
import layers  # noqa: F401
import machines  # noqa: F401
import panels  # noqa: F401
import particles  # noqa: F401
import prize_wheel  # noqa: F401
import rewards  # noqa: F401
import rocket_lolly  # noqa: F401
import scenery
import single_pieces  # noqa: F401
import tiles  # noqa: F401
import tools  # noqa: F401
from svgkit import CELL, document, sprites

PAGE = 2048
GAP = 8  # Clear pixels around each picture, so that scaling never mixes in a neighbour.


class Page:
    """Pictures packed in rows from the top."""

    def __init__(self):
        self.body = []
        self.x = self.y = self.row_height = 0

    def find_place(self, width, height):
        """Upper left corner for a picture, or None when the page is full."""
        if self.x + width + 2 * GAP > PAGE:
            self.x, self.y, self.row_height = 0, self.y + self.row_height, 0
        if self.y + height + 2 * GAP > PAGE:
            return None
        corner = self.x + GAP, self.y + GAP
        self.x += width + 2 * GAP
        self.row_height = max(self.row_height, height + 2 * GAP)
        return corner


def pack(scale):
    """Tallest first; pictures that look the same share their place."""
    pages, lines, places = [Page()], [], {}
    for name, sprite in sorted(sprites.items(), key=lambda item: (-item[1].height, item[0])):
        width, height = math.ceil(sprite.width * scale), math.ceil(sprite.height * scale)
        key = sprite.art, width, height
        if key not in places:
            corner = pages[-1].find_place(width, height)
            if corner is None:
                pages.append(Page())
                corner = pages[-1].find_place(width, height)
            x, y = corner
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
    pictures = {f"sprites_{number}": document("".join(page.body), PAGE, page.y + page.row_height) for number, page in enumerate(pages)}
    pictures |= {name: document(draw(), scenery.WIDTH, scenery.HEIGHT) for name, draw in scenery.BACKDROPS.items()}
    render(pictures, folder)
    (folder / "sprites.txt").write_text("\n".join([f"cell {pixels}", *sorted(lines)]) + "\n")


if __name__ == "__main__":
    main()
