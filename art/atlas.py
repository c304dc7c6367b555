"""Draw all pictures of the game: python3 atlas.py OUT_DIR [PIXELS_PER_CELL]

Writes sprites.txt: first "cell", the pixels of a cell and how many pages play needs; then "page", width and height of
the pages sprites_0, sprites_1 and so on; then for each picture its name, page, x, y, width, height and, if it can be
stretched, the border that keeps its size (left, top, right, bottom). All numbers are whole pixels. Pictures with a file
of their name have "own" or "repeating" in place of a page. What the files hold is told in pixels.py."""

import fnmatch
import importlib
import math
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor

import pixels
from svgkit import CELL, sprites

# What every level shows shares a page, and so do the splinters of all effects, which burst through each other, what most
# menus are made of, prizes with their glow, the sweets that films and messages show, and the blocks of each theme, for a
# board has one of them.
TOGETHER = (
    ("awning", "awning_roof", "bar*", "block_gray", "block_state_*", "board_*", "button_*", "gear", "icon_lock*", "panel*",
     "sign_*", "star*"),
    ("particle_*",),
    ("awning_*", "btn_[gp]_*", "card*", "clock", "close", "coin_s", "counter", "curtain", "disc", "doily", "envelope", "event_*",
     "freebooster", "goal_*", "heart", "icon_*", "paper_*", "pill*", "popup_*", "prize_card", "ribbon_*", "slab_*", "tick",
     "video"),
    ("glow_[!g]*", "reward_cast", "reward_coin", "reward_[!c]*"),
    ("FIX_AROUND_VIRUS", "cookie", "doughnut", "macaron_*"),
    *((f"block_*_{theme}",) for theme in "bdfjt"),
)
# Of the rest, families that are seen together share pages. Those of the first groups are made ready before play.
FAMILIES = (
    ("board", "icons", "items", "panels", "particles", "scenery", "tiles", "tools"),
    ("coloured_pieces", "joined_pieces", "large_pieces", "layers", "machines", "rocket_lolly", "single_pieces"),
    ("baker", "rewards"),
    ("popups", "treasure", "episodes"),
    ("daily", "prize_wheel"),
    ("street", "loading", "main_page", "bakery"),
)
PLAY_GROUPS = len(TOGETHER) + 2
WIDTH, HEIGHT = 1104, 704  # Of a page: each goes to the graphics card between two frames.
GAP = 8  # Pixels around each picture, so that scaling never mixes in a neighbour.
STEP = 8  # Pictures begin at its multiples: the game also keeps the pages at an eighth of their size.


def import_groups():
    """Importing a family registers its pictures. Gives the names that share pages."""
    groups = []
    for families in FAMILIES:
        known = set(sprites)
        for family in families:
            importlib.import_module(family)
        groups.append({name for name in sprites.keys() - known if sprites[name].file == "shared"})
    names = set().union(*groups)
    together = []
    for patterns in TOGETHER:
        together.append({name for pattern in patterns for name in fnmatch.filter(names, pattern)})
        names -= together[-1]
    return [*together, *(group & names for group in groups)]


groups = import_groups()


class Page:
    """Pictures packed in rows from the top, the tallest first."""

    def __init__(self, width, height):
        self.width, self.limit = width, height
        self.pictures = []  # [SVG document, left, top, width, height]
        self.rows = []  # [top, used width]
        self.height = 0

    def find_place(self, width, height):
        """Upper left corner for a picture, in the first row that has room. None when the page is full."""
        width, height = (math.ceil((side + 2 * GAP) / STEP) * STEP for side in (width, height))
        if not self.rows:  # A larger picture makes the page larger.
            self.width, self.limit = max(self.width, width), max(self.limit, height)
        row = next((row for row in self.rows if row[1] + width <= self.width), None)
        if not row:
            if self.height + height > self.limit:
                return None
            row = [self.height, 0]
            self.rows.append(row)
            self.height += height
        top, left = row
        row[1] += width
        return left + GAP, top + GAP


def pack(scale):
    """Pictures of a group that look the same share their place."""
    pages, lines, places = [], [], {}
    for index, group in enumerate(groups):
        if index == PLAY_GROUPS:
            play_pages = len(pages)
        pages.append(Page(WIDTH, HEIGHT))
        for name in sorted(group, key=lambda name: (-sprites[name].height, name)):
            sprite = sprites[name]
            width, height = sprite.pixels(scale)
            key = index, sprite.art, width, height
            if key not in places:
                place = pages[-1].find_place(width, height)
                if not place:
                    pages.append(Page(WIDTH, HEIGHT))
                    place = pages[-1].find_place(width, height)
                edge = GAP if sprite.goes_on else 0
                pages[-1].pictures.append([sprite.document(scale, edge), *(side - edge for side in place),
                                           width + 2 * edge, height + 2 * edge])
                places[key] = len(pages) - 1, *place, width, height
            border = [round(side * scale) for side in sprite.border]
            lines.append(" ".join(map(str, [name, *places[key], *border])))
    return pages, play_pages, lines


def main():
    folder = pathlib.Path(sys.argv[1])
    cell = int(sys.argv[2]) if len(sys.argv) > 2 else CELL
    folder.mkdir(parents=True, exist_ok=True)
    pages, play_pages, lines = pack(cell / CELL)
    sizes = [f"page {page.width} {page.height}" for page in pages]
    with ThreadPoolExecutor() as threads:
        files = [threads.submit(pixels.write, folder / f"sprites_{number}", page.width, page.height, page.pictures, 4)
                 for number, page in enumerate(pages)]
        for name, sprite in sprites.items():
            if sprite.file != "shared":
                size = sprite.pixels(cell / CELL)
                picture = [sprite.document(cell / CELL), 0, 0, *size]
                level_count = 2 if sprite.file == "own" else 1
                files.append(threads.submit(pixels.write, folder / name, *size, [picture], level_count))
                lines.append(" ".join(map(str, [name, sprite.file, 0, 0, *size])))
    for file in files:
        file.result()  # Raises what went wrong.
    (folder / "sprites.txt").write_text("\n".join([f"cell {cell} {play_pages}", *sizes, *sorted(lines)]) + "\n")


if __name__ == "__main__":
    main()
