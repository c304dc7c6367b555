"""What the tiles stand on: the board's ground with its rim, and the floor of a cell."""

from svgkit import CELL, linear, rect, register

EDGE = 8  # Units; the game only stretches it.


def band(top, height, **look):
    return rect(-EDGE, top, 3 * EDGE, height, **look)


def fade(*levels):
    """Levels of opacity at even steps from the top."""
    return lambda colour: linear(*((i / (len(levels) - 1), colour, level) for i, level in enumerate(levels)))


def register_edge(name, art, height):
    """A strip that the game lays along the outline of the board. The picture's top lies outside, its middle on the
    middle of the white rim."""
    register(f"board_{name}", art, EDGE, height)


register_edge("rim", band(2, 8, fill="#ffffff"), 12)
register_edge("lower_rim", band(4, 8, fill="#b98aff"), 16)
register_edge("inner_shade", band(28, 28, fill=fade(0.75, 0.66, 0.5, 0.25, 0.1, 0.03, 0)("#150a3c")), 56)
register_edge("outer_shade", band(0, 72, fill=fade(0, 0.01, 0.05, 0.12, 0.23, 0.33, 0.4, 0.44, 0.45)("#1c0f4a")), 72)
register("board_fill", band(0, CELL, fill=linear((0, "#3a2880"), (1, "#2f1f6e"))), EDGE)
for number, colour in enumerate(("#5642a6", "#4a3698")):
    register(f"board_cell_{number}", rect(2, 2, 124, 124, 22, fill=colour))
register("dash", rect(6, 4, 31, 18, 9, fill="#5a2fb5") + rect(9, 7, 25, 12, 6, fill="#ffffff"), 43, 26, file="repeating")
