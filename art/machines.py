"""Kitchen machines and boxes of one cell that give something away, and the gingerbread house."""

from look import COLOURS, face, gloss, heart, raised, star
from svgkit import circle, clip, group, linear, path, place, radial, rect, register, rounded_polygon, star_points
from coloured_pieces import chocoball

STEEL = ((0, "#ffffff"), (.5, "#dbe4f7"), (1, "#9fb0d8"))
TEAL = ((0, "#9ff5e4"), (.5, "#38c9b5"), (1, "#1b9a93"))


def bread(y):
    shape = f"M32 {y + 60}V{y + 26}Q20 {y + 4} 44 {y}H84Q108 {y + 4} 96 {y + 26}V{y + 60}Z"
    return "".join([path(shape, fill="#9a4f14", stroke="#9a4f14", stroke_width=4, stroke_linejoin="round"),
                    path(shape, fill="#ffd78f", transform=f"translate(64 {y + 32}) scale(.86) translate(-64 {-y - 32})"),
                    path(heart(64, y + 22, 11), fill="#ff7fa6")])


def toaster(popped):
    return "".join([
        rect(4, 45, 120, 80, 30, fill="#b5793a"),
        rect(4, 37, 120, 80, 30, fill=linear((0, "#ffffff"), (.5, "#fff3d6"), (1, "#f7cf94"))),
        rect(20, 41, 88, 10, 5, fill="#5a2f1a"),
        rect(9, 98, 110, 8, 4, fill="#ff5c72"),
        rect(108, 58 if popped else 80, 16, 13, 5, fill=linear((0, "#ff9a94"), (1, "#e32343"))),
        face(62, 71, 1), gloss(20, 60, 5, 11, 20)])


def oven(lit):
    """Bakes when it is hit, and shuts again if nobody hits it a second time."""
    knobs = "".join(circle(x, 29, 6.5, fill="#12736f") + circle(x, 28, 5, fill="#fff6df") for x in (28, 46, 82, 100))
    bun = path("M36 92Q36 64 64 64Q92 64 92 92Z", fill=linear((0, "#ffd58a"), (1, "#c9762a"))) + path(
        "M50 76L56 84M64 72L70 80M78 76L82 84", stroke="#fff2d0", stroke_width=4, stroke_linecap="round")
    body = "".join([
        rect(20, 112, 18, 14, 5, fill="#0d5a58"), rect(90, 112, 18, 14, 5, fill="#0d5a58"),
        rect(6, 14, 116, 106, 20, fill="#12736f"), rect(6, 6, 116, 106, 20, fill=linear(*TEAL)),
        rect(12, 9, 104, 6, 3, fill="#ffffff", opacity=.6), knobs])
    if lit:
        return "".join([
            body, rect(16, 42, 96, 58, 12, fill="#8f2f0a"),
            rect(20, 46, 88, 52, 9, fill=radial((0, "#fff7b0"), (.5, "#ffb01f"), (1, "#f2560f"), cy=.6, r=.7)), bun,
            raised("M10 98H118L124 116Q124 121 118 121H10Q4 121 4 116Z", linear((0, "#d6fff5"), (1, "#38c9b5")), "#12736f",
                   4)])
    return "".join([
        body, rect(16, 42, 96, 62, 12, fill="#12736f"), rect(16, 40, 96, 62, 12,
                                                             fill=linear((0, "#c8fff2"), (1, "#5fdcc9"))),
        rect(28, 58, 72, 36, 10, fill="#1f4a6b"), path("M36 84L56 62H70L46 90Z", fill="#ffffff", opacity=.35),
        rect(32, 45, 64, 7, 3.5, fill=linear(*STEEL))])


def bubble_machine(running):
    """A bowl of foam with a wand, that blows bubbles over other cells."""
    bowl = "M6 74H122Q122 126 64 126Q6 126 6 74Z"
    ring = "".join(circle(64, y, 29, fill="none", stroke=stroke, stroke_width=9)
                   for y, stroke in ((37, "#8f4f05"), (34, linear((0, "#fff2a8"), (1, "#ffb01f")))))
    film = circle(64, 34, 25, fill=linear((0, "#d6f6ff"), (.5, "#ffc8f4"), (1, "#8ff0ff"), x2=1), opacity=.92) + gloss(54, 23, 9, 5)
    loose = "".join(circle(x, y, r, fill="#dff6ff", opacity=.9, stroke="#ffffff", stroke_width=3) +
                    circle(x - r * .3, y - r * .35, r * .25, fill="#ffffff")
                    for x, y, r in ((16, 40, 10), (113, 46, 11), (108, 14, 8), (22, 14, 7)))
    wand = rect(60, 60, 8, 34, 4, fill="#e08a10") + ring + (film if running else "")
    foam = "".join(circle(x, y, r, fill="#ffffff") + circle(x - r * .3, y - r * .3, r * .3, fill="#d3f1ff")
                   for x, y, r in ((20, 76, 13), (42, 70, 15), (66, 74, 14), (88, 69, 15), (109, 76, 12)))
    return "".join([
        loose if running else "", group(wand, transform="" if running else "translate(0 26)"), foam,
        raised(bowl, linear((0, "#7fd4ff"), (.5, "#35a0f5"), (1, "#1a6fd0")), "#0d3f8f", 0),
        path("M6 74H122Q122 84 120 90H8Q6 84 6 74Z", fill="#ffffff", opacity=.35), face(64, 98, .9), gloss(24, 92, 5, 10, 20)])


def chocolate_box(open_lid):
    """Throws chocolate balls onto the board."""
    stripes = "".join(path(f"M{x} 56H{x + 14}L{64 + (x + 14 - 64) * .86} 128H{64 + (x - 64) * .86}Z", fill="#ff5c86")
                      for x in (-2, 26, 54 + 3, 88, 116))
    box = "M8 56H120L112 116Q111 122 104 122H24Q17 122 16 116Z"
    ball = lambda x, y: place(chocoball(), x - 22, y - 22, 44)
    heap = "".join(ball(x, y) for x, y in ((64, 22), (36, 34), (92, 34), (22, 50), (64, 48), (106, 50)))
    lid = "".join([rect(3, 42, 122, 24, 10, fill="#a81f4d"),
                   rect(3, 36, 122, 24, 10, fill=linear((0, "#ff9cb5"), (1, "#f0416a"))),
                   place(chocoball(), 46, 4, 36)])
    return "".join([
        heap if open_lid else "", path(box, fill="#a81f4d", transform="translate(0 4)"), path(box, fill="#ffffff"),
        group(stripes, clip_path=clip(path(box))),
        rect(4, 54, 120, 13, 6.5, fill="#c93a6e") + rect(4, 51, 120, 13, 6.5, fill="#fff0f5") if open_lid else lid,
        circle(64, 94, 20, fill="#ffffff"), place(chocoball(), 48, 78, 32)])


def gingerbread_house(life):
    """Roof with icing, bare roof, then no roof: a light that is about to become an item."""
    dark, wall = "#7a3d0f", linear((0, "#e09a4f"), (1, "#b5651d"))
    door = path("M50 122V96Q50 82 64 82Q78 82 78 96V122Z", fill="#fff0d8") + path("M55 122V97Q55 87 64 87Q73 87 73 97V122Z",
                                                                                  fill="#7a3d0f")
    windows = "".join(rect(x, 80, 18, 18, 5, fill="#fff0d8") + rect(x + 3.5, 83.5, 11, 11, 3, fill="#ffe45a")
                      for x in (25, 85))
    house = rect(16, 64, 96, 60, 8, fill=dark) + rect(16, 60, 96, 60, 8, fill=wall) + windows + door
    roof = rounded_polygon([(64, 4), (126, 68), (112, 78), (16, 78), (2, 68)], 9)
    if life == 0:
        rays = rounded_polygon(star_points(64, 40, 42, 25, 10), 4)
        broken = rounded_polygon([(16, 64), (30, 52), (42, 66), (54, 58), (66, 70), (80, 56), (92, 66), (104, 54),
                                  (112, 64), (112, 84), (16, 84)], 2)
        return "".join([path(rays, fill="#ffa62b"),
                        path(star(64, 40, 29), fill="#ffffff", stroke="#ffffff", stroke_width=7, stroke_linejoin="round"),
                        path(star(64, 40, 29), fill=linear((0, "#fff08a"), (1, "#ffb01f"))), house, path(broken,
                                                                                                         fill="#e09a4f"), windows])
    tiles = raised(roof, linear((0, "#f0b06a"), (1, "#b5651d")), "#5a2a0c", 4)
    if life == 1:
        bite = "".join(circle(x, y, r, fill="#5a2a0c") for x, y, r in ((92, 34, 12), (104, 48, 13)))
        return "".join([house, tiles, group(bite, clip_path=clip(path(roof))),
                        path("M40 74L48 58L38 50L50 36M66 76L72 62", fill="none", stroke="#5a2a0c", stroke_width=5,
                             stroke_linecap="round", stroke_linejoin="round")])
    snow = "M64 2Q70 2 76 9L124 60Q128 70 118 74Q108 76 104 66Q96 62 92 72Q84 82 76 70Q68 60 60 72Q50 84 42 70Q34 60 26 70Q14 80 4 70Q0 64 6 58L52 9Q58 2 64 2Z"
    drops = "".join(circle(x, y + 2, 8, fill=COLOURS[c][3]) + circle(x, y, 8, fill=COLOURS[c][1]) +
                    circle(x - 2, y - 3, 2.4, fill="#ffffff")
                    for x, y, c in ((64, 22, "red"), (42, 46, "green"), (86, 46, "blue"), (64, 50, "yellow")))
    return "".join([house, tiles, raised(snow, linear((0, "#ffffff"), (1, "#ffe9f2")), "#d9a0b8", 3), drops])


register("toaster", toaster(popped=False))
register("toast", bread(34))
register("FIX_NOLIFE_AROUND_COLLECT_1", bread(12) + toaster(popped=False))
register("FIX_NOLIFE_AROUND_COLLECT_0", bread(0) + toaster(popped=True))
register("FIX_NOLIFE_AROUND_COLLECT_m", place(bread(34), -16, -16, 160))
for name in ("LIFE2_AROUND_DUALATTACK_1", "LIFE2_AROUND_DUALATTACK_m"):
    register(name, oven(lit=False))
register("LIFE2_AROUND_DUALATTACK_0", oven(lit=True))
register("FIX_NOLIFE_AROUND_SPAWNLAYER_OPEN", bubble_machine(running=True))
register("FIX_NOLIFE_AROUND_SPAWNLAYER_CLOSE", bubble_machine(running=False))
register("FIX_NOLIFE_AROUND_SPAWNPIECE_OPEN", chocolate_box(open_lid=True))
register("FIX_NOLIFE_AROUND_SPAWNPIECE_CLOSE", chocolate_box(open_lid=False))
for life in range(3):
    register(f"lamp_{life}", gingerbread_house(life))
