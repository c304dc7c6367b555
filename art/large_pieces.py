"""Blockers of more than one cell: an empty holder, and the sweets that leave it one by one."""

from items import bunny
from look import COLOURS, LETTERS, glaze, mark
from svgkit import CELL, circle, ellipse, linear, mix, path, place, radial, rect, register

WOOD = ("#ffdf98", "#f0a848", "#c9762a", "#7a3d0f")
PINK = ("#ffc1d3", "#ff7fa6", "#ff4f7d", "#a31f52")

# Upper left corner and size of each sweet in its holder, in units, in the order in which the hits take them.
TRAY_SPOTS = [(20, 24, 80), (88, 24, 80), (156, 24, 80), (54, 84, 80), (122, 84, 80), (20, 144, 80), (88, 144, 80), (156, 144, 80)]
CRATE_SPOTS = [(20, 19, 108), (128, 19, 108), (20, 117, 108), (128, 117, 108)]
CRATE_SPOTS_OF_FIVE = [(19, 22, 98), (139, 22, 98), (79, 72, 98), (19, 124, 98), (139, 124, 98)]
BOARD_SPOTS = [(18, 14, 92), (146, 14, 92)]  # On the wide board; on the tall one the second lies above the first.
POTION_COLOURS = ["red", "yellow", "green", "blue", "purple"]


def macaron(colour):
    light, main, deep, edge = COLOURS[colour]
    return "".join(
        [
            path("M10 76Q10 116 64 116Q118 116 118 76Z", fill=linear((0, main), (1, edge))),
            rect(8, 60, 112, 22, 11, fill=linear((0, "#fffaf0"), (1, "#f5d9b8"))),
            path(
                "M10 62Q10 16 64 16Q118 16 118 62Q110 70 102 63Q92 71 83 63Q73 71 64 63Q54 71 45 63Q35 71 26 63Q18 70 10 62Z",
                fill=linear((0, light), (0.5, main), (1, deep)),
            ),
            ellipse(42, 32, 17, 7, -18, fill="#ffffff", opacity=0.75),
        ]
    )


def holder(frame, floor, width=2 * CELL, height=2 * CELL):
    """A tray seen from above: thick rounded frame, sunken floor."""
    light, main, deep, edge = frame
    return "".join(
        [
            rect(5, 16, width - 10, height - 20, 40, fill=edge),
            rect(5, 5, width - 10, height - 20, 40, fill=linear((0, mix(light, main, 0.4)), (0.5, main), (1, deep))),
            rect(
                9,
                9,
                width - 18,
                height - 28,
                36,
                fill="none",
                stroke=linear((0, "#ffffff", 0.9), (0.6, light, 0.3), (1, light, 0.5)),
                stroke_width=4,
            ),
            rect(20, 20, width - 40, height - 50, 28, fill=edge, opacity=0.75),
            rect(20, 27, width - 40, height - 57, 26, fill=linear((0, floor[0]), (1, floor[1]))),
        ]
    )


def macaron_tray():
    return holder(WOOD, ("#7d3d1d", "#a85f24"))


def filled(body, spots, sweets):
    return body + "".join(place(sweet, *spot) for spot, sweet in zip(spots, sweets))


def syrup_bottle(colour):
    """A round flask of syrup with its colour's symbol; without a colour it holds all of them."""
    light, main, _, edge = COLOURS[colour or "purple"]
    glass = linear((0, mix(light, "#ffffff", .75)), (1, light))
    flask = "M44 24H84V34C110 42 125 60 125 82C125 110 102 123 64 123C26 123 3 110 3 82C3 60 18 42 44 34Z"
    syrup = "M12 68Q38 58 64 67Q90 76 116 67Q119 74 119 82C119 106 96 117 64 117C32 117 9 106 9 82Q9 74 12 68Z"
    return "".join([
        path(flask, fill=mix(edge, "#1c0f4a", .35), transform="translate(0 4)"),
        path(flask, fill=glass),
        path(syrup, fill=glaze(colour)),
        path("M12 68Q38 58 64 67Q90 76 116 67Q112 58 106 52Q84 64 62 55Q36 46 22 52Q15 60 12 68Z", fill=light, opacity=.8),
        mark(colour, 64, 84, 29),
        rect(36, 23, 56, 14, 7, fill=edge),
        rect(36, 19, 56, 14, 7, fill=linear((0, mix(light, "#ffffff", .6)), (1, main))),
        rect(46, 2, 36, 21, 9, fill=linear((0, "#ffdf98"), (.5, "#f0a848"), (1, "#9a4f14"))),
        path("M17 66Q24 50 42 44", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round")])


def layer_cake(layers):
    """2 x 2: a cake under a glass bell that loses a layer at each hit."""
    bell = "M20 216V112C20 48 68 26 128 26C188 26 236 48 236 112V216Z"
    tiers = [
        (34, 162, 188, "#ff4f7d", "#ff9ab8", "#a31f52"),
        (52, 112, 152, "#ffb81f", "#fff08a", "#b35a00"),
        (72, 64, 112, "#2f9bff", "#9fe4ff", "#0d4fb5"),
    ]
    cake = ""
    for x, y, width, main, light, edge in tiers[:layers]:
        drips = f"M{x} {y + 16}Q{x} {y} {x + 16} {y}H{x + width - 16}Q{x + width} {y} {x + width} {y + 16}V{y + 26}"
        step = width / 7
        for i in range(7, 0, -1):
            drips += f"Q{x + (i - .5) * step:.1f} {y + (42 if i % 2 else 18)} {x + (i - 1) * step:.1f} {y + 26}"
        cake += (
            rect(x, y + 5, width, 52, 14, fill=edge)
            + rect(x, y, width, 52, 14, fill=linear((0, "#fffaf0"), (1, "#ffdcb0")))
            + path(drips + "Z", fill=linear((0, light), (0.7, main)))
            + rect(x + 14, y + 5, width * 0.4, 7, 3.5, fill="#ffffff", opacity=0.75)
        )
    top = tiers[layers - 1][1]
    cherry = circle(128, top - 9, 15, fill=radial((0, "#ff9aa0"), (0.5, "#f5304f"), (1, "#b0103a"), cx=0.35, cy=0.3, r=0.75)) + circle(
        122, top - 14, 4.5, fill="#ffffff"
    )
    return "".join(
        [
            ellipse(128, 225, 123, 27, fill="#a31f52"),
            ellipse(128, 216, 123, 27, fill=linear((0, "#ffc1d3"), (1, "#ff7fa6"))),
            path(bell, fill=linear((0, "#bdeeff"), (1, "#7fc4f7")), opacity=0.75),
            cherry,
            cake,
            path(bell, fill=linear((0, "#ffffff", 0.2), (0.6, "#ffffff", 0)), stroke="#f2fcff", stroke_width=7, stroke_linejoin="round"),
            circle(128, 19, 16, fill="#b35a00"),
            circle(128, 16, 15, fill=linear((0, "#fff3a0"), (0.5, "#ffc92e"), (1, "#e08a10"))),
            circle(123, 11, 4, fill="#ffffff"),
            path("M37 124C37 82 54 58 84 47", fill="none", stroke="#ffffff", stroke_width=12, stroke_linecap="round", opacity=0.95),
            circle(37, 146, 6, fill="#ffffff", opacity=0.95),
        ]
    )


def big_bunny():
    """The marshmallow bunny over 2 x 2 cells, told from the small one by its bow tie."""
    bow = "M128 216L92 196Q84 216 92 240ZM128 216L164 196Q172 216 164 240Z"
    return "".join(
        [
            place(bunny(), 0, 0, 2 * CELL),
            path(bow, fill="#0d4fb5", stroke="#0d4fb5", stroke_width=10, stroke_linejoin="round", transform="translate(0 5)"),
            path(bow, fill=linear((0, "#7fd4ff"), (1, "#1673ea")), stroke="#2f9bff", stroke_width=8, stroke_linejoin="round"),
            circle(128, 218, 13, fill="#0d4fb5"),
            circle(128, 215, 13, fill=linear((0, "#a8e4ff"), (1, "#2f9bff"))),
        ]
    )


def cookie():
    """Round biscuit with chocolate chips."""
    chips = ((42, 42, 9), (80, 36, 8), (92, 68, 9), (60, 70, 10), (36, 82, 8), (74, 98, 8))
    return "".join(
        [
            circle(64, 69, 54, fill="#9a4f14"),
            circle(64, 62, 54, fill=radial((0, "#ffe3a4"), (0.6, "#f7bb5c"), (1, "#d98a35"), cx=0.4, cy=0.3, r=0.8)),
            "".join(
                circle(x, y + 2, r, fill="#d08a42")
                + circle(x, y, r, fill=radial((0, "#8f4f2c"), (1, "#4a1c0c"), cx=0.35, cy=0.3, r=0.8))
                + circle(x - r * 0.3, y - r * 0.35, r * 0.25, fill="#ffffff", opacity=0.8)
                for x, y, r in chips
            ),
            ellipse(38, 26, 13, 5, -32, fill="#ffffff", opacity=0.7),
        ]
    )


def cookie_board(columns, rows):
    """Slate-blue serving board; its two hollows show where a cookie is gone."""
    body = holder(("#d9f8ff", "#8fdcff", "#4fb4f5", "#1d5f9e"), ("#b9ecff", "#e6faff"), columns * CELL, rows * CELL)
    hollows = "".join(
        circle(64 + CELL * c, 59 + CELL * r, 40, fill="#4fb4f5", opacity=0.45)
        + circle(64 + CELL * c, 62 + CELL * r, 38, fill="#8fdcff", opacity=0.6)
        for c in range(columns)
        for r in range(rows)
    )
    return body + hollows


def icon(art):
    """A 2 x 2 piece drawn small enough for one cell."""
    return place(art, 0, 0, CELL / 2)


TRAY_SWEETS = [macaron(colour) for colour in ("red", "yellow", "green", "purple", "orange", "blue", "yellow", "red")]
for colour, letter in LETTERS.items():
    register(f"macaron_{letter}", macaron(colour))
register("FIX_LIFE8_SQUARE_AROUND", macaron_tray(), width=256, height=256)
register("FIX_LIFE8_SQUARE_AROUND_m", icon(filled(macaron_tray(), TRAY_SPOTS, TRAY_SWEETS)))

crate = holder(WOOD, ("#7d3d1d", "#a85f24"))
register("COLOR_FIX_LIFE4_SQUARE_AROUND", crate, width=256, height=256)
register("COLOR_FIX_LIFE4_SQUARE_AROUND_m", icon(filled(crate, CRATE_SPOTS, [syrup_bottle(None)] * 4)))
for colour, letter in LETTERS.items():
    register(f"COLOR_FIX_LIFE4_SQUARE_AROUND_{letter}", syrup_bottle(colour))
potion_crate = holder(PINK, ("#8f2450", "#b83f70"))
register("MULTI_FIX_LIFE5_SQUARE_AROUND", potion_crate, width=256, height=256)
register("MULTI_FIX_LIFE5_SQUARE_AROUND_m", icon(filled(potion_crate, CRATE_SPOTS, [syrup_bottle(colour) for colour in POTION_COLOURS])))

for life in (0, 1, 2):
    register(f"FIX_LIFE3_SQUARE_ITEMMATCH_{life}", layer_cake(life + 1), width=256, height=256)
register("FIX_LIFE3_SQUARE_ITEMMATCH_m", icon(layer_cake(3)))

register("potion_color", syrup_bottle(None))

register("SQUARE_ARRIVE", big_bunny(), width=256, height=256)
register("SQUARE_ARRIVE_m", icon(big_bunny()))

register("cookie", cookie())
register("cookie_board_row", cookie_board(2, 1), width=256)
register("cookie_board_col", cookie_board(1, 2), height=256)
register("FIX_LIFE2_RECT_AROUND_m", cookie_board(1, 1) + place(cookie(), 8, 6, 74) + place(cookie(), 46, 34, 74))
