"""Pieces that grow together with their neighbours, each cell drawn as four quarters, and what lies on them.

Quarters are drawn for the left corners of a cell; the game mirrors them for the right ones. Which of the ten
is shown depends on the two cells beside the corner and on the one between them."""

import math

from look import face, gloss, raised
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


def gummy_fish(is_awake=True):
    """A round goldfish that looks at the player."""
    tail = "M88 66Q98 30 116 32Q128 35 120 54Q116 63 121 74Q130 94 117 99Q98 103 86 78Z"
    back = "M34 30Q44 4 66 8Q82 12 82 40Z"
    body = "M52 20C82 20 100 42 100 67C100 92 80 111 52 111C24 111 6 92 6 67C6 42 24 20 52 20Z"
    fin = "M80 74Q100 74 104 87Q105 97 92 97Q80 96 75 86Z"
    fins = linear((0, "#ff8a3c"), (1, "#e0251c"))
    eyes = "M22 62Q30 71 38 62M58 62Q66 71 74 62"
    return "".join([
        *[path(d, fill="#a82600", stroke="#a82600", stroke_width=6, stroke_linejoin="round", transform="translate(0 3)")
          for d in (tail, back, body)],
        path(tail, fill=fins), path(back, fill=fins),
        path("M104 48L113 43M105 68H114M103 84L112 88", stroke="#a82600", stroke_width=5, stroke_linecap="round", opacity=.5),
        path(body, fill=linear((0, "#ffb52e"), (.5, "#ff8412"), (1, "#f25a0c"))),
        ellipse(48, 96, 32, 15, fill="#ffe07a"),
        raised(fin, fins, "#a82600", 4),
        face(48, 63, 1.12, cheeks="#ff4a52") if is_awake else "".join([
            path(eyes, fill="none", stroke="#3a2450", stroke_width=6, stroke_linecap="round"),
            *[ellipse(x, 76, 8, 5, fill="#ff4a52", opacity=.8) for x in (17, 79)],
            circle(48, 78, 5, fill="#a8234f")]),
        gloss(36, 34, 15, 6, -22)])


def frozen_fish(life):
    """The fish sleeps in its own block of clear ice. Hits crack it, break a hole that wakes the fish, and open it all."""
    ice = "M36 4H92Q124 4 124 36V92Q124 124 92 124H36Q4 124 4 92V36Q4 4 36 4Z"
    hole = {3: "", 2: "", 1: "M12 44L28 24L50 28L68 14L92 30L98 52L90 70L102 88L82 104L60 112L42 104L20 108L10 86L18 64Z",
            0: "M6 36L24 21L37 8L60 14L84 6L104 19L115 24L112 45L122 62L115 83L118 102L98 109L85 121L58 115L36 121L23 107L8 98L13 72L6 55Z"}[life]
    cracks = {3: "", 2: "M88 0L80 20L94 36L88 50M94 36L112 34L130 46M-2 92L18 90L30 104L50 103M30 104L26 130",
              1: "M92 30L112 10M102 88L126 98", 0: ""}[life]
    edges = group(*[path(hole + cracks, fill="none", stroke=colour, stroke_width=5, stroke_linecap="round", stroke_linejoin="round",
                         transform=f"translate(0 {y})") for colour, y in (("#1a6fae", 3), ("#ffffff", 0))], clip_path=clip(path(ice)))
    water = path(hole, fill=linear((0, "#2a8fd4"), (1, "#5cc4f0")))
    fish = place(gummy_fish(is_awake=life < 2), 7, 7, 114)
    if life == 0:
        return water + edges + fish
    return "".join([
        path(ice, fill=linear((0, "#5cc4f0"), (1, "#1f86cc")), opacity=.75),
        water,
        fish,
        path(ice + hole, fill=linear((0, "#ffffff", .35), (.4, "#ffffff", .05), (1, "#ffffff", .15)), fill_rule="evenodd"),
        edges,
        path("M17 46Q17 17 46 17", fill="none", stroke="#ffffff", stroke_width=9, stroke_linecap="round") if life > 1 else ""])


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


ICE = "#f4ffff", "#8fe0ea", "#3aa3c4", frost()
TRAY = "#ffd894", "#c9762a", "#7a3d0f", doily()
register_quarters("icepop", *ICE, gloss=rect(18, 14, 92, 11, 5.5, fill="#ffffff", opacity=.6))
register_quarters("BillBoard", *TRAY)

for life in range(4):
    register(f"GummyFish_{life}", frozen_fish(life))
register("GummyFish_m", gummy_fish())
register("doughnut", doughnut())
register("FIX_NOLIFE_POLYGON_AROUND", slab([(0, 0)], *TRAY) + place(doughnut(), 10, 6, 108))
register("FIX_NOLIFE_POLYGON_AROUND_m", slab([(0, 0)], *TRAY) + place(doughnut(), 10, 6, 108))
