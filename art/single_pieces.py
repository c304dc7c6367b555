"""Blockers of one cell."""

from look import COLOURS, LETTERS, SYMBOLS, cracks, face, heart
from svgkit import blur, circle, clip, ellipse, group, linear, path, place, radial, rect, register


def biscuit(life=3):
    """Square butter biscuit; loses its icing, then cracks."""
    bumps = ""
    for i in range(5):
        t = 17 + i * 23.5
        bumps += "".join(circle(x, y, 13) for x, y in ((t, 17), (t, 109), (17, t - 1), (111, t - 1)))
    shape = rect(12, 12, 104, 104, 8) + bumps
    dots = "".join(circle(x, y, 4.5, fill="#a85a18") + circle(x, y + 1.5, 3, fill="#c97a2e")
                   for x, y in ((30, 30), (64, 26), (98, 30), (30, 98), (64, 102), (98, 98), (26, 64), (102, 64)))
    art = [
        group(shape, fill="#9a4f14", transform="translate(0 5)"),
        group(shape, fill="#eda54a"),
        rect(12, 12, 104, 104, 18, fill=linear((0, "#ffdf98"), (1, "#f0a848"))),
        dots,
    ]
    if life >= 2:
        art += [rect(32, 35, 64, 64, 20, fill="#a3133f"),
                rect(32, 31, 64, 64, 20, fill=linear((0, "#ff8fae"), (.5, "#ff4f7d"), (1, "#e0295f"))),
                path("M40 50Q40 38 52 38H76Q88 38 88 50Q64 42 40 50Z", fill="#ffffff", opacity=.6)]
    else:
        art += [path(heart(64, 64, 20), fill="#c97a2e"), path(heart(64, 66, 18), fill="#f7c070")]
    if life >= 3:
        art += [path(heart(64, 63, 17), fill="#ffffff")]
    return "".join(art) + (cracks(2, "#8a4512") if life == 1 else "")


def ice(inside=""):
    """An ice block with something frozen in it; only items break it."""
    return "".join([
        rect(4, 8, 120, 117, 24, fill="#2a7fc9"),
        rect(4, 3, 120, 115, 24, fill=linear((0, "#d9f8ff"), (.5, "#8fdcff"), (1, "#4fb4f5"))),
        rect(14, 13, 100, 93, 16, fill=linear((0, "#a8e8ff"), (1, "#6fc8fa"))),
        place(inside, 17, 12, 94) if inside else "",
        rect(14, 13, 100, 93, 16, fill=linear((0, "#ffffff", .05), (1, "#8fdcff", .25))),
        path("M22 60V30Q22 20 32 20H62Z", fill="#ffffff", opacity=.45),
        path("M26 82L88 20H100L28 92Z", fill="#ffffff", opacity=.28),
        path("M4 40L14 30M114 100L124 108M14 106L8 114M114 13L120 9", stroke="#ffffff", stroke_width=3, opacity=.8),
        circle(100, 92, 5, fill="#ffffff", opacity=.8), circle(90, 99, 3, fill="#ffffff", opacity=.7),
    ])


def cloud():
    puffs = circle(36, 70, 30) + circle(66, 46, 38) + circle(98, 70, 26) + rect(14, 66, 106, 42, 21)
    return "".join([
        group(puffs, fill="#5f74cf", transform="translate(0 8)"),
        group(puffs, fill="#a9bdf7", transform="translate(0 3)"),
        group(puffs, fill="#eaf1ff", transform="translate(0 -2)"),
        group(ellipse(64, 108, 60, 16, fill="#a9bdf7", opacity=.9, filter=blur(6)), clip_path=clip(puffs)),
        ellipse(50, 24, 14, 7, -25, fill="#ffffff"),
        face(64, 68, 1),
    ])


def pudding():
    return "".join([
        ellipse(64, 110, 60, 14, fill="#8a9ad0"), ellipse(64, 106, 60, 14, fill=linear((0, "#ffffff"), (1, "#d3dcfa"))),
        path("M32 36L18 92Q18 108 64 108Q110 108 110 92L96 36Z",
             fill=linear((0, "#f0a028"), (.3, "#ffe488"), (.65, "#ffd05a"), (1, "#e08f1a"), x2=1, y2=0)),
        path("M30 36Q30 18 64 18Q98 18 98 36L102 56Q98 68 91 58Q84 50 78 62Q70 76 62 62Q55 52 48 60Q38 70 26 54Z",
             fill=linear((0, "#c2601c"), (1, "#7a2f0a"))),
        ellipse(64, 30, 30, 8, fill="#e08a3a", opacity=.8),
        path("M36 38Q38 26 54 24", fill="none", stroke="#ffe0b0", stroke_width=5, stroke_linecap="round"),
        circle(64, 14, 11, fill=radial((0, "#ff9aa0"), (.5, "#f5304f"), (1, "#b0103a"), cx=.35, cy=.3, r=.75)),
        circle(60, 10, 3, fill="#ffffff"),
        face(64, 84, .72),
    ])


def jar(colour="orange", full=True):
    """Jam jar with a cloth lid."""
    light, main, deep, edge = COLOURS[colour]
    return "".join([
        rect(14, 34, 100, 92, 26, fill="#3f5fa8", opacity=.55),
        rect(14, 30, 100, 91, 26, fill=linear((0, "#f4fdff"), (1, "#bfe2fa"))),
        rect(21, 50, 86, 64, 20, fill=linear((0, light), (.3, main), (1, deep))) if full else "",
        rect(28, 66, 72, 36, 10, fill="#fff6df"), path(SYMBOLS[colour](64, 84, 13), fill=main),
        path("M25 46Q24 40 30 40H40V100Q25 104 25 90Z", fill="#ffffff", opacity=.5),
        path("M8 38Q20 46 30 40Q42 48 52 40Q64 48 76 40Q86 48 98 40Q108 46 120 38L108 10Q64 0 20 10Z", fill="#b01f4a"),
        path("M8 34Q20 42 30 36Q42 44 52 36Q64 44 76 36Q86 44 98 36Q108 42 120 34L108 8Q64 -2 20 8Z",
             fill=linear((0, "#ff8a9f"), (1, "#f0416a"))),
        group(*[circle(x, y, 4, fill="#ffffff", opacity=.9) for x, y in ((34, 16), (56, 12), (80, 13), (98, 20), (44, 28), (68, 27), (90, 30), (24, 27))]),
    ])


def chocoball():
    return "".join([
        circle(64, 68, 56, fill="#2e0f06"),
        circle(64, 63, 56, fill=radial((0, "#c27a4a"), (.45, "#7d3d1d"), (1, "#4a1c0c"), cx=.36, cy=.28, r=.85)),
        path("M20 40Q44 60 64 36Q84 60 108 40", fill="none", stroke="#fff0d8", stroke_width=8, stroke_linecap="round", stroke_linejoin="round"),
        path("M14 66Q38 88 64 62Q90 88 114 66", fill="none", stroke="#fff0d8", stroke_width=8, stroke_linecap="round", stroke_linejoin="round"),
        ellipse(42, 24, 15, 7, -28, fill="#ffffff", opacity=.8),
    ])


def butterfly():
    """Butterfly cookie: opens and folds its wings in turn."""
    wing = "M64 62C70 20 118 4 122 30C125 50 108 64 90 66C112 70 114 100 96 108C78 114 66 90 64 70Z"
    def side(flip):
        t = "matrix(-1 0 0 1 128 0)" if flip else "translate(0 0)"
        return group(path(wing, fill="#8a3f12", transform="translate(0 5)", stroke="#8a3f12", stroke_width=5),
                     path(wing, fill=linear((0, "#ffd58a"), (1, "#e8993f")), stroke="#e8993f", stroke_width=5, stroke_linejoin="round"),
                     path("M76 56C82 32 108 18 111 33C112 46 98 56 76 56Z", fill=linear((0, "#8fe0ff"), (1, "#3a9cf5"))),
                     path("M78 74C96 74 102 90 93 98C84 102 78 88 78 74Z", fill=linear((0, "#ff9ac8"), (1, "#f04f94"))),
                     ellipse(98, 31, 7, 4, -30, fill="#ffffff", opacity=.8), transform=t)
    return "".join([
        side(False), side(True),
        path("M60 34Q52 14 42 14M68 34Q76 14 86 14", fill="none", stroke="#6b2f10", stroke_width=5, stroke_linecap="round"),
        rect(55, 30, 18, 76, 9, fill=linear((0, "#a8562a"), (.4, "#d98a4f"), (1, "#6b2f10"), x2=1, y2=0)),
    ])


def strawberry():
    seeds = "".join(ellipse(x, y, 2.6, 4, fill="#ffe08a") for x, y in ((42, 52), (64, 48), (86, 52), (52, 68), (76, 68), (44, 78), (64, 86), (84, 78), (64, 104)))
    leaves = "M64 40L44 46L46 32L26 30L44 18L60 20L62 4H70L70 20L86 18L102 30L82 32L84 46Z"
    body = "M64 124C40 118 14 76 22 48C28 30 48 32 64 36C80 32 100 30 106 48C114 76 88 118 64 124Z"
    return "".join([
        path(body, fill="#9c0c3a", transform="translate(0 4)"),
        path(body, fill=radial((0, "#ff9a94"), (.45, "#ff4a54"), (1, "#d01a44"), cx=.36, cy=.25, r=.85)), seeds,
        path(leaves, fill="#177a2b", stroke="#177a2b", stroke_width=5, stroke_linejoin="round", transform="translate(0 3)"),
        path(leaves, fill=linear((0, "#b6f27a"), (1, "#3cb832")), stroke="#55cf3a", stroke_width=4, stroke_linejoin="round"),
        ellipse(34, 58, 5, 10, 18, fill="#ffffff", opacity=.8),
    ])


def muffin():
    folds = "".join(path(f"M{x} 74L{64 + (x - 64) * .8:.1f} 122", stroke="#1673ea", stroke_width=4, opacity=.55) for x in (36, 50, 64, 78, 92))
    top = circle(36, 60, 25) + circle(92, 60, 25) + circle(64, 42, 34) + rect(14, 54, 100, 30, 15)
    return "".join([
        path("M20 72H108L96 118Q95 125 86 125H42Q33 125 32 118Z", fill=linear((0, "#0d4fb5"), (.3, "#7fd4ff"), (.6, "#4aaeff"), (1, "#1673ea"), x2=1, y2=0)), folds,
        group(top, fill="#b0245a", transform="translate(0 5)"), group(top, fill="#ff8fbe"),
        group(ellipse(64, 84, 60, 18, fill="#f0559a", opacity=.8, filter=blur(6)), clip_path=clip(top)),
        ellipse(48, 24, 15, 7, -25, fill="#ffffff", opacity=.85),
        "".join(group(rect(-6, -2.5, 12, 5, 2.5, fill=c), transform=f"translate({x} {y}) rotate({t})") for x, y, t, c in
                ((34, 54, 30, "#ffe45a"), (62, 46, -40, "#ffffff"), (86, 36, 50, "#7fd4ff"), (96, 64, -20, "#ffe45a"), (66, 72, 15, "#7fd4ff"), (44, 76, -30, "#ffffff"))),
        circle(66, 10, 10, fill=radial((0, "#ff9aa0"), (.5, "#f5304f"), (1, "#b0103a"), cx=.35, cy=.3, r=.75)), circle(62, 6, 3, fill="#ffffff"),
    ])


register("AROUND", chocoball())
register("FIX_AROUND_VIRUS", cloud())
register("FIX_ITEMMATCH", ice(strawberry()))
for life in range(3):
    register(f"FIX_LIFE3_AROUND_{life}", biscuit(life + 1))
for colour, letter in LETTERS.items():
    register(f"blocker_around_lemonade_{letter}", jar(colour))
