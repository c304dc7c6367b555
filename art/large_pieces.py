"""Blockers of more than one cell and those that join with their neighbours."""

from look import COLOURS, LETTERS
from svgkit import ellipse, linear, path, place, rect, register


def macaron(colour):
    light, main, deep, edge = COLOURS[colour]
    return "".join([
        path("M10 76Q10 116 64 116Q118 116 118 76Z", fill=linear((0, main), (1, edge))),
        rect(8, 60, 112, 22, 11, fill=linear((0, "#fffaf0"), (1, "#f5d9b8"))),
        path("M10 62Q10 16 64 16Q118 16 118 62Q110 70 102 63Q92 71 83 63Q73 71 64 63Q54 71 45 63Q35 71 26 63Q18 70 10 62Z",
             fill=linear((0, light), (.5, main), (1, deep))),
        ellipse(42, 32, 17, 7, -18, fill="#ffffff", opacity=.75),
    ])


def macaron_tray(life=7):
    """2 x 2 piece, 256 x 256: a wooden tray that loses one macaron per hit."""
    wood = linear((0, "#f5b86a"), (1, "#c9762a"))
    order = ["red", "yellow", "green", "purple", "orange", "blue", "yellow", "red"]
    spots = [(28, 36), (92, 36), (156, 36), (60, 92), (124, 92), (28, 148), (92, 148), (156, 148)]
    sweets = "".join(place(macaron(order[i]), x, y, 72) for i, (x, y) in enumerate(spots) if i >= 7 - life)
    return "".join([
        rect(5, 16, 246, 236, 40, fill="#7a3d0f"), rect(5, 5, 246, 236, 40, fill=wood),
        rect(10, 10, 236, 226, 36, fill="none", stroke="#ffe0a8", stroke_width=4, opacity=.8),
        rect(22, 22, 212, 202, 28, fill="#8a4716"), rect(22, 28, 212, 196, 28, fill=linear((0, "#a85f24"), (1, "#d08a42"))),
        sweets,
    ])


for colour, letter in LETTERS.items():
    register(f"macaron_{letter}", macaron(colour))
register("FIX_LIFE8_SQUARE_AROUND_m", macaron_tray(), width=256, height=256)
