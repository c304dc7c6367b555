"""Show pictures as a player sees them: python3 check.py OUT_DIR [--colour-blind] [WORD...]

Writes sheets of the pictures whose name holds one of the words (all without a word), on the
board's floor, at the size of a phone with 1080 pixels across, each with its name. Pictures with several names
are shown once."""

import pathlib
import shutil
import subprocess
import sys

import atlas  # noqa: F401  Registers all pictures.

from svgkit import CELL, document, group, recolour, rect, sprites

PIXELS = 113  # A cell of a board with nine columns.
COLUMNS, ROWS = 12, 8
LABEL = 26
RED_GREEN_BLIND = ".367 .861 -.228 0 0 .280 .673 .047 0 0 -.012 .043 .969 0 0 0 0 0 1 0"


def sheets(names):
    """Bodies of the sheets; large pictures take several cells and a row of their own height."""
    parts, x, y, height = [], 0, 0, 0
    for name in names:
        sprite = sprites[name]
        columns, rows = round(sprite.width / CELL + .2) or 1, round(sprite.height / CELL + .2) or 1
        if x + columns > COLUMNS:
            x, y, height = 0, y + height, 0
        if y + rows * PIXELS + LABEL > ROWS * (PIXELS + LABEL):
            yield "".join(parts)
            parts, x, y, height = [], 0, 0, 0
        floor = "".join(rect((x + c) * PIXELS + 2, y + r * PIXELS + 2, PIXELS - 4, PIXELS - 4, 20,
                             fill="#4a3698" if (x + c + r) % 2 else "#5642a6")
                        for c in range(columns) for r in range(rows))
        scale = PIXELS / CELL
        left = (x + columns / 2) * PIXELS - sprite.width / 2 * scale
        top = y + rows * PIXELS / 2 - sprite.height / 2 * scale
        label = name if len(name) < 19 * columns else name[:6 * columns] + ".." + name[-11 * columns:]
        parts.append(floor + sprite.draw(left, top, scale) +
                     f'<text x="{(x + columns / 2) * PIXELS}" y="{y + rows * PIXELS + 15}" font-size="10" '
                     f'text-anchor="middle" font-family="sans-serif" fill="#ffffff">{label}</text>')
        x, height = x + columns, max(height, rows * PIXELS + LABEL)
    yield "".join(parts)


def main():
    if len(sys.argv) < 2:
        sys.exit(__doc__)
    if not shutil.which("rsvg-convert"):
        sys.exit("rsvg-convert is missing; tools/install gets it.")
    folder, words = pathlib.Path(sys.argv[1]), sys.argv[2:]
    blind = "--colour-blind" in words
    words = [word for word in words if word != "--colour-blind"]
    shown = [name for name in reversed(sprites) if sprites[name].file != "own"]  # Backdrops are larger than a sheet.
    names = {sprites[name].art: name for name in shown if not words or any(word in name for word in words)}
    folder.mkdir(parents=True, exist_ok=True)
    for number, body in enumerate(sheets(reversed(names.values()))):
        if blind:
            body = group(body, filter=recolour(RED_GREEN_BLIND))
        width, height = COLUMNS * PIXELS, ROWS * (PIXELS + LABEL)
        svg = document(rect(0, 0, width, height, fill="#34227a") + body, width, height)
        target = folder / f"check_{number}.png"
        subprocess.run(["rsvg-convert", "-o", target], input=svg, text=True, check=True)
        print(target)


if __name__ == "__main__":
    main()
