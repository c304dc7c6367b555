"""Chocolates, biscuits, puddings and jars: the sweets of one cell that also come in colours."""

from look import COLOURS, LETTERS, face, glaze, gloss, heart, mark, raised
from svgkit import circle, clip, ellipse, group, linear, path, radial, rect, register, rounded_polygon

GOLD = ((0, "#fff2a8"), (.5, "#ffc93a"), (1, "#e08a10"))
CHERRY = ((0, "#ff9aa0"), (.5, "#f5304f"), (1, "#b0103a"))


def cherry(x, y, r):
    return (circle(x, y, r, fill=radial(*CHERRY, cx=.35, cy=.3, r=.75)) +
            circle(x - r * .35, y - r * .4, r * .28, fill="#ffffff"))


def chocoball(colour=None, iced=False):
    """Plain with two lines of cream, or with icing in a colour."""
    ball = (circle(64, 68, 57, fill="#2e0f06") +
            circle(64, 63, 57, fill=radial((0, "#c27a4a"), (.45, "#7d3d1d"), (1, "#4a1c0c"), cx=.36, cy=.28, r=.85)))
    if not iced:
        cream = dict(fill="none", stroke="#fff0d8", stroke_width=8, stroke_linecap="round", stroke_linejoin="round")
        return "".join([ball, path("M20 40Q44 60 64 36Q84 60 108 40", **cream),
                        path("M14 66Q38 88 64 62Q90 88 114 66", **cream), gloss(42, 24, 15, 7)])
    icing = ("M11 52A54 54 0 0 1 117 52Q118 74 107 74Q98 72 94 81Q86 95 76 86Q65 78 55 87Q44 98 35 84"
             "Q30 74 21 75Q10 74 11 52Z")
    pleats = [(6 + i * 11.6, 90 if i % 2 else 99) for i in range(11)]
    cup = rounded_polygon([*pleats, (104, 126), (24, 126)], 3)
    folds = "".join(path(f"M{x} {y + 8}L{64 + (x - 64) * .72:.1f} 122", stroke="#b35a00", stroke_width=4, opacity=.55)
                    for x, y in pleats[1:-1:2])
    return "".join([ball, raised(icing, glaze(colour), "#2e0f06", 4), mark(colour, 64, 48, 24), gloss(32, 28, 12, 6, -38),
                    path(cup, fill=linear(*GOLD)), folds])


BISCUIT = rect(10, 10, 108, 108, 8) + "".join(
    circle(x, y, 9.5) for i in range(7) for x, y in
    ((13 + i * 17, 13), (13 + i * 17, 115), (13, 13 + i * 17), (115, 13 + i * 17)))


def biscuit(icing=""):
    """Square butter biscuit with something on it."""
    holes = "".join(circle(x, y, 4, fill="#a8622a") for x, y in
                    ((28, 28), (64, 22), (100, 28), (22, 64), (106, 64), (28, 100), (64, 106), (100, 100)))
    return "".join([
        group(BISCUIT, fill="#9a4f14", transform="translate(0 5)"),
        group(BISCUIT, fill="#f0a848", transform="translate(0 1)"),
        group(BISCUIT, fill="#ffcf80", transform="translate(64 62) scale(.95) translate(-64 -64)"),
        holes, icing])


def bitten_biscuit():
    """What is left of it: a dent full of crumbs, and a corner gone."""
    crumbs = "".join(circle(x, y, r, fill="#5a2610") + circle(x - r * .3, y - r * .3, r * .3, fill="#c27a4a")
                     for x, y, r in ((50, 56, 7), (70, 50, 5), (62, 72, 8), (80, 68, 5), (46, 74, 4), (74, 82, 4)))
    dent = circle(64, 64, 33, fill="#c97f33") + circle(64, 67, 31, fill="#e0983f") + crumbs
    kept = "M-4 -4H72Q70 8 82 10Q82 22 94 22Q96 34 108 34Q110 46 132 46V132H-4Z"
    edge = "M72 -4Q70 8 82 10Q82 22 94 22Q96 34 108 34Q110 46 132 46"
    return group(biscuit(dent), path(edge, fill="none", stroke="#9a4f14", stroke_width=8, clip_path=clip(BISCUIT)), clip_path=clip(path(kept)))


def icing_square(colour, size=58):
    """A cushion of icing in the middle of a biscuit."""
    left = 64 - size / 2
    return "".join([
        rect(left, left + 5, size, size, 18, fill=COLOURS[colour][3] if colour else "#7a3d0f"),
        rect(left, left - 1, size, size, 18, fill=glaze(colour)),
        rect(left + 8, left + 3, size - 16, 8, 4, fill="#ffffff", opacity=.5)])


def chocolate_coin():
    """Thick chocolate in the middle of a biscuit; round and brown, so that it is no icing of a colour."""
    return "".join([
        circle(64, 69, 37, fill="#2e0f06"),
        circle(64, 63, 37, fill=radial((0, "#b06a3e"), (.55, "#7d3d1d"), (1, "#5a2610"), cx=.36, cy=.28, r=.85)),
        circle(64, 63, 28, fill="none", stroke="#c27a4a", stroke_width=4, opacity=.7), gloss(47, 42, 10, 5)])


def cream_dollop():
    rings = ((64, 67, 25, "#e8b27c"), (64, 62, 25, "#fff3de"), (64, 57, 17, "#f3cf9f"), (64, 54, 17, "#fffaf0"),
             (65, 47, 9, "#f3cf9f"), (65, 45, 9, "#ffffff"))
    return "".join(ellipse(x, y, r, r * .86, fill=fill) for x, y, r, fill in rings)


def pudding(colour=None, life=1):
    """Caramel pudding; its sauce takes a colour at the first hit."""
    plate = ellipse(64, 112, 61, 13, fill="#8a9ad0") + ellipse(64, 108, 61, 13, fill=linear((0, "#ffffff"), (1, "#d3dcfa")))
    body = path("M32 36L18 92Q18 108 64 108Q110 108 110 92L96 36Z",
                fill=linear((0, "#f0a028"), (.3, "#ffe488"), (.65, "#ffd05a"), (1, "#e08f1a"), x2=1, y2=0))
    if life == 0 and colour:
        sauce = "M30 34Q30 14 64 14Q98 14 98 34L108 84Q106 99 96 92Q88 86 82 98Q74 108 64 98Q54 108 46 98Q40 86 32 92Q22 98 20 84Z"
        return "".join([plate, body, raised(sauce, glaze(colour), COLOURS[colour][3], 4),
                        mark(colour, 64, 62, 27), gloss(44, 24, 12, 5, -12)])
    sauce = "M28 40Q28 14 64 14Q100 14 100 40L104 58Q100 72 92 62Q84 54 78 66Q70 80 62 66Q55 56 48 64Q38 74 24 58Z"
    fill = glaze(colour) if colour else linear((0, "#c2601c"), (1, "#7a2f0a"))
    top = mark(colour, 64, 82, 25) if colour else cherry(64, 12, 11) + face(64, 86, .78)
    return "".join([plate, body, raised(sauce, fill, COLOURS[colour][3] if colour else "#5a2307", 3),
                    path("M36 36Q38 24 54 22", fill="none", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=.7), top])


def jar(colour):
    """Fruit syrup with a cloth lid; changes its colour after every turn."""
    return "".join([
        rect(12, 34, 104, 92, 28, fill="#3f5fa8"),
        rect(12, 29, 104, 92, 28, fill=linear((0, "#f4fdff"), (1, "#bfe2fa"))),
        rect(20, 40, 88, 73, 21, fill=glaze(colour)),
        mark(colour, 64, 78, 26),
        path("M26 56V92", stroke="#ffffff", stroke_width=7, stroke_linecap="round", opacity=.7),
        path("M8 34Q20 42 30 36Q42 44 52 36Q64 44 76 36Q86 44 98 36Q108 42 120 34L108 8Q64 -2 20 8Z", fill="#b592c9",
             transform="translate(0 4)"),
        path("M8 34Q20 42 30 36Q42 44 52 36Q64 44 76 36Q86 44 98 36Q108 42 120 34L108 8Q64 -2 20 8Z", fill="#ffffff"),
        group(*[circle(x, y, 4.5, fill=COLOURS[colour][1] if colour else "#ff7fa6") for x, y in
                ((34, 16), (56, 12), (80, 13), (98, 20), (44, 28), (68, 27), (90, 30), (24, 28))])])


register("AROUND", chocoball())
register("AROUND_m", chocoball())
register("COLOR_AROUND_m", chocoball(iced=True))
register("COLOR_FIX_AROUND_m", biscuit(icing_square(None, 74)))
register("blocker_around_lemonade_m", jar(None))
for colour, letter in LETTERS.items():
    register(f"COLOR_AROUND_{letter}", chocoball(colour, iced=True))
    register(f"COLOR_FIX_AROUND_{letter}", biscuit(icing_square(colour, 74) + mark(colour, 64, 63, 24)))
    register(f"blocker_around_lemonade_{letter}", jar(colour))
    sauce = None if colour == "gray" else colour
    for life in range(2):
        register(f"CHANGE_LIFE2_AROUND_{letter}_{life}", pudding(sauce, life))

register("FIX_LIFE3_AROUND_0", bitten_biscuit())
register("FIX_LIFE3_AROUND_1", biscuit(chocolate_coin()))
register("FIX_LIFE3_AROUND_2", biscuit(chocolate_coin() + cream_dollop()))
register("FIX_LIFE3_AROUND_m", biscuit(chocolate_coin()))  # As most of them stand on a board.
