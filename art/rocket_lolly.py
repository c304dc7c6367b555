"""The ice lolly of two cells that fills with the crushed tiles of its colour and then takes off.

It points up and stands on its lower cell. The game lays the filling over the mould, the shine over both, and the
symbol onto the tip, where it stays upright however the lolly lies."""

from look import COLOURS, LETTERS, mark
from svgkit import CELL, ellipse, linear, mix, path, rect, register

BODY = "M20 96Q20 66 40 66H88Q108 66 108 96V188Q108 212 88 212H40Q20 212 20 188Z"


def mould(colour):
    """The empty lolly: coloured tip, clear middle, coloured fins and a stick."""
    light, main, deep, edge = COLOURS[colour]
    tip = "M20 100Q20 36 64 8Q108 36 108 100Z"
    fins = "M22 158L6 196Q2 214 18 212L40 208ZM106 158L122 196Q126 214 110 212L88 208Z"
    return "".join(
        [
            rect(52, 200, 24, 50, 11, fill="#9a4f14"),
            rect(52, 200, 24, 46, 11, fill=linear((0, "#c9762a"), (0.4, "#ffdf98"), (1, "#d98a35"), x2=1, y2=0)),
            path(fins, fill=edge, stroke=edge, stroke_width=6, stroke_linejoin="round", transform="translate(0 6)"),
            path(fins, fill=linear((0, light), (1, deep)), stroke=main, stroke_width=6, stroke_linejoin="round"),
            path(BODY, fill=edge, transform="translate(0 8)"),
            path(BODY, fill=linear((0, mix(light, "#ffffff", 0.75)), (1, mix(light, "#ffffff", 0.55)))),
            path(tip, fill=linear((0, light), (0.5, main), (1, deep))),
            path("M20 98Q28 110 42 98Q53 110 64 98Q75 110 86 98Q100 110 108 98V90H20Z", fill=deep),
            ellipse(42, 44, 5, 14, 28, fill="#ffffff", opacity=0.85),
        ]
    )


def shine():
    streak = path("M36 122V184", stroke="#ffffff", stroke_width=9, stroke_linecap="round", opacity=0.75)
    return streak + rect(27, 112, 74, 93, 16, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.6)


for colour in COLOURS:
    name = "dummy" if colour == "gray" else LETTERS[colour]
    light, main, deep, _ = COLOURS[colour]
    register(f"ColorFixNolifeRectCollectRocket_{name}", mould(colour), CELL, 2 * CELL)
    register(
        f"rocket_lolly_filling_{name}",
        rect(0, 0, 74, 60, 16, fill=main) + rect(0, 0, 74, 10, 5, fill=light),
        74,
        60,
        border=(18, 18, 18, 18),
    )
    register(f"rocket_lolly_mark_{name}", mark(colour, 32, 32, 24), 64, 64)
register("rocket_lolly_shine", shine(), CELL, 2 * CELL)
