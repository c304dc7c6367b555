"""Pieces that grow together with their neighbours, each cell drawn as four quarters, and what lies on them.

Quarters are drawn for the left corners of a cell; the game mirrors them for the right ones. Which of the ten
is shown depends on the two cells beside the corner and on the one between them."""

import math

from svgkit import CELL, circle, clip, ellipse, group, linear, outline, path, place, radial, rect, register

OVERLAP = 4  # Units by which a quarter reaches under the next one, so that no seam shows; whole pixels at 160 a cell.
NOTCH = 12  # The same where the piece has an inward corner, whose curve lies in the next cells.
LIP = 8  # Height of the dark lower edge, in units.
LEFT, ABOVE, BELOW = (-1, 0), (0, -1), (0, 1)

# Neighbours of the cell that each quarter belongs to, and whether it is the upper or the lower left one.
QUARTERS = [
    ([LEFT, BELOW], "lower"),
    ([LEFT, ABOVE], "upper"),
    ([LEFT, BELOW, (-1, 1)], "lower"),
    ([], "lower"),
    ([ABOVE, BELOW], "lower"),
    ([], "upper"),
    ([LEFT], "lower"),
    ([LEFT], "upper"),
    ([LEFT, ABOVE, (-1, -1)], "upper"),
    ([ABOVE, BELOW], "upper"),
]


def slab(cells, light, main, edge, top, radius=30, inner_radius=21):
    """One flat piece over all the cells: dark lower lip, bright bevel, and the same top in each cell."""
    whole = outline(cells, CELL, 0, 0, -3, radius)
    inner = outline(cells, CELL, 0, 0, -12, inner_radius)
    tops = group(*[group(top, transform=f"translate({c * CELL} {r * CELL})") for c, r in cells])
    return group(
        path(whole, fill=edge),
        path(whole, fill=light, transform=f"translate(0 {-LIP})"),
        path(inner, fill=main, transform=f"translate(0 {-LIP / 2})"),
        group(tops, clip_path=clip(path(inner, transform=f"translate(0 {-LIP / 2})"))),
        clip_path=clip(path(whole)),
    )


def deepening(top, row):
    """A colour that is multiplied by another one from row to row, as `deeper` in the shape's template tints its cells."""
    def at(rows):
        return "#" + "".join(f"{min(255, round(a * (b / 255) ** rows)):02x}" for a, b in zip(bytes.fromhex(top), bytes.fromhex(row)))
    return linear(*[(i / 12, at(i / 4 - 1)) for i in range(13)], y1=-CELL, y2=2 * CELL, units="userSpaceOnUse")


# Tops are the same on the left and on the right, since the right corners are mirrored.
def frost():
    """Clear ice."""
    dots = ((30, 96, 4), (18, 60, 3), (44, 110, 3), (52, 30, 3))
    return "".join(circle(side, y, r, fill="#ffffff", opacity=.6) for x, y, r in dots for side in (x, CELL - x))


def doily():
    """Wood with a paper doily on which a doughnut lies."""
    turns = [math.radians(a) for a in range(15, 375, 30)]
    ring = [(round(math.cos(a), 3), round(math.sin(a), 3)) for a in turns]
    lace = "".join(circle(64 + 46 * x, 64 + 46 * y, 8) for x, y in ring)
    return "".join([
        rect(-2, -2, CELL + 4, CELL + 4, fill="#ae6a30"),
        *[path(f"M0 {y}H{CELL}", stroke="#8f4f1f", stroke_width=3, opacity=.6) for y in (32, 96)],
        group(lace, circle(64, 64, 46), fill="#7a3d0f", opacity=.35, transform="translate(64 64) scale(1.07) translate(-64 -64)"),
        group(lace, circle(64, 64, 46), fill="#fff6e8"),
        *[circle(64 + 39 * x, 64 + 39 * y, 3.5, fill="#f0d2ac") for x, y in ring]])


def register_quarters(name, light, main, edge, top, gloss=""):
    """The gloss lies along upper edges only."""
    for number, (neighbours, half) in enumerate(QUARTERS):
        is_upper_edge = half == "upper" and ABOVE not in neighbours
        is_notched = len(neighbours) == 2 and LEFT in neighbours
        radii = (NOTCH, NOTCH + 9) if is_notched else (30, 21)
        art = slab([(0, 0), *neighbours], light, main, edge, top + gloss * is_upper_edge, *radii)
        y = 0 if half == "upper" else -CELL / 2
        register(f"{name}_{number}", group(art, transform=f"translate(0 {y})"), CELL / 2, CELL / 2,
                 margin=NOTCH if is_notched else OVERLAP)


def gummy_fish():
    body = "M12 66C24 38 50 30 72 38C84 42 92 50 98 58L114 40Q122 36 121 46L116 66L121 88Q122 98 114 93L98 76C92 84 84 92 72 96C50 102 24 94 12 66Z"
    return "".join(
        [
            path(body, fill="#a82f00", transform="translate(0 6)"),
            path(body, fill=linear((0, "#ffd76a"), (0.5, "#ff8a2b"), (1, "#f04a1a"))),
            path(
                "M52 50C62 58 62 76 52 84M70 48C80 58 80 76 70 86",
                fill="none",
                stroke="#d63c10",
                stroke_width=5,
                stroke_linecap="round",
                opacity=0.65,
            ),
            circle(33, 60, 9, fill="#ffffff"),
            circle(32, 61, 5.5, fill="#3a2450"),
            circle(30, 58.5, 2.2, fill="#ffffff"),
            path("M18 74Q26 82 34 76", fill="none", stroke="#a82f00", stroke_width=4, stroke_linecap="round"),
            ellipse(58, 42, 16, 5, -4, fill="#ffffff", opacity=0.8),
        ]
    )


def frozen_fish(life):
    """The fish lies in clear ice, which breaks open from its head on, a third at each hit."""
    fish = place(gummy_fish(), 14, 11, 100)
    if life == 0:
        return fish
    hole = {3: "", 2: "M20 50L30 34L46 40L56 54L50 70L56 84L36 92L24 80L12 66Z",
            1: "M16 46L32 26L54 32L74 26L84 48L78 66L86 84L62 98L40 94L20 84L10 66Z"}[life]
    cracks = {3: "M86 18L78 38L90 52M28 106L44 92", 2: "M56 54L74 46L88 54M36 92L46 106", 1: "M84 48L102 40M86 84L102 92"}[life]
    ice = "M32 8H96Q120 8 120 32V90Q120 114 96 114H32Q8 114 8 90V32Q8 8 32 8Z" + hole
    return "".join([
        fish,
        path(ice, fill=radial((0, "#c8effb", .25), (.7, "#c8effb", .25), (1, "#c8effb", 0)), fill_rule="evenodd"),
        path(hole, fill="none", stroke="#2a8fb0", stroke_width=5, stroke_linejoin="round", opacity=.5,
             transform="translate(0 3)") if hole else "",
        path(hole, fill="none", stroke="#ffffff", stroke_width=5, stroke_linejoin="round") if hole else "",
        path(cracks, fill="none", stroke="#ffffff", stroke_width=4, stroke_linecap="round", stroke_linejoin="round"),
        path("M92 90L108 66", stroke="#ffffff", stroke_width=8, stroke_linecap="round", opacity=.7) if life > 1 else ""])


def doughnut():
    sprinkles = (
        (40, 34, 30, "#ffe45a"),
        (66, 25, -20, "#7fd4ff"),
        (94, 42, 50, "#ffffff"),
        (100, 70, -30, "#ffe45a"),
        (84, 93, 10, "#7fd4ff"),
        (55, 97, -50, "#ffffff"),
        (31, 80, 40, "#7fd4ff"),
        (27, 56, -10, "#ffffff"),
    )
    ring = "M64 14A49 47 0 1 0 64 108A49 47 0 1 0 64 14ZM64 45A17 16 0 1 1 64 77A17 16 0 1 1 64 45Z"
    icing = (
        "M64 14C94 14 112 36 112 60C112 74 104 76 100 86C94 100 82 92 72 100C62 108 54 96 42 96C28 96 28 82 20 74C14 50 30 14 64 14Z"
        "M64 42A20 18 0 1 0 64 78A20 18 0 1 0 64 42Z"
    )
    return group(
        path(ring, fill="#7a3d0f", fill_rule="evenodd", transform="translate(0 8)"),
        path(ring, fill=linear((0, "#ffdf98"), (1, "#d98a35")), fill_rule="evenodd"),
        path(icing, fill=radial((0, "#ffc1d8"), (0.6, "#ff7fb0"), (1, "#f0488c"), cx=0.35, cy=0.25, r=0.85), fill_rule="evenodd"),
        "".join(
            f'<rect x="-7" y="-3" width="14" height="6" rx="3" fill="{colour}" transform="translate({x} {y}) rotate({turn})"/>'
            for x, y, turn, colour in sprinkles
        ),
        ellipse(40, 25, 13, 5, -32, fill="#ffffff", opacity=0.85),
        transform="translate(-12 -10) scale(1.18)",
    )


ICE = *[deepening(colour, "def3fb") for colour in ("f4ffff", "a6f2f0", "3aa3c4")], frost()
TRAY = "#ffd894", "#c9762a", "#7a3d0f", doily()
register_quarters("icepop", *ICE, gloss=rect(18, 14, 92, 11, 5.5, fill="#ffffff", opacity=.6))
register_quarters("BillBoard", *TRAY)

for life in range(4):
    register(f"GummyFish_{life}", frozen_fish(life))
register("GummyFish_m", gummy_fish())
register("doughnut", doughnut())
register("FIX_NOLIFE_POLYGON_AROUND", slab([(0, 0)], *TRAY) + place(doughnut(), 10, 6, 108))
register("FIX_NOLIFE_POLYGON_AROUND_m", slab([(0, 0)], *TRAY) + place(doughnut(), 10, 6, 108))
