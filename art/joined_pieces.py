"""Pieces that grow together with their neighbours, each cell drawn as four quarters, and what lies on them.

Quarters are drawn for the left corners of a cell; the game mirrors them for the right ones. Which of the eight
is shown depends on the two cells beside the corner and on the one between them."""

from svgkit import CELL, circle, clip, ellipse, group, linear, outline, path, place, radial, register

OVERLAP = 4  # Units by which a quarter reaches under the next one, so that no seam shows; whole pixels at 160 a cell.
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
]


def slab(cells, light, main, edge, radius=30):
    """One flat piece over all the cells: dark lower lip, bright bevel, plain top."""
    whole = outline(cells, CELL, 0, 0, -3, radius)
    inner = outline(cells, CELL, 0, 0, -12, max(radius - 9, 12))
    return group(
        path(whole, fill=edge),
        path(whole, fill=light, transform=f"translate(0 {-LIP})"),
        path(inner, fill=main, transform=f"translate(0 {-LIP / 2})"),
        clip_path=clip(path(whole)),
    )


def register_quarters(name, *colours):
    for number, (neighbours, half) in enumerate(QUARTERS):
        is_notched = len(neighbours) == 2 and LEFT in neighbours  # Its corner must not reach into the next cells.
        art = slab([(0, 0), *neighbours], *colours, radius=3 if is_notched else 30)
        top = 0 if half == "upper" else -CELL / 2
        register(f"{name}_{number}", group(art, transform=f"translate(0 {top})"), CELL / 2, CELL / 2, margin=OVERLAP)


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
    """The fish comes out of the ice from the head on, a third at each hit."""
    if life == 0:
        return gummy_fish()
    left = (0, 80, 46, 8)[life]
    edge = f"L{left + 8} 86L{left - 4} 64L{left + 10} 44" if life < 3 else ""
    ice = f"M{left + 4} 24Q{left + 4} 16 {left + 14} 16H108Q120 16 120 28V100Q120 112 108 112H{left + 14}Q{left + 4} 112 {left + 4} 104{edge}Z"
    return "".join(
        [
            gummy_fish(),
            path(ice, fill="none", stroke="#1f7f71", stroke_width=5, stroke_linejoin="round", transform="translate(0 5)"),
            path(ice, fill=linear((0, "#eafffa", 0.4), (1, "#8fe8ff", 0.3)), stroke="#ffffff", stroke_width=5, stroke_linejoin="round"),
            path(
                f"M{left + 24} 96L{left + 52 if life > 1 else 112} 38",
                stroke="#ffffff",
                stroke_width=9,
                stroke_linecap="round",
                opacity=0.8,
            ),
        ]
    )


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


MINT = "#d9fff5", "#8fe8d4", "#23877a"
CHOCOLATE = "#c27a4a", "#7d3d1d", "#2e0f06"
register_quarters("icepop", *MINT)
register_quarters("BillBoard", *CHOCOLATE)

for life in range(4):
    register(f"GummyFish_{life}", frozen_fish(life))
register("GummyFish_m", gummy_fish())
register("doughnut", doughnut())
register("FIX_NOLIFE_POLYGON_AROUND", slab([(0, 0)], *CHOCOLATE) + place(doughnut(), 10, 6, 108))
register("FIX_NOLIFE_POLYGON_AROUND_m", slab([(0, 0)], *CHOCOLATE) + place(doughnut(), 10, 6, 108))
