"""What players fire and what they bring to the bottom row."""

import math

from look import COLOURS, LETTERS, SYMBOLS, face, glaze, halo, star
from svgkit import circle, ellipse, group, linear, mix, path, radial, rect, register, rounded_polygon, star_points


def rocket(turn=0):
    """A firework rocket pointing up; turn it by 90 degrees for the row item."""
    fin_l, fin_r = "M40 66L14 92Q10 106 24 104L46 100Z", "M88 66L114 92Q118 106 104 104L82 100Z"
    body = "M36 50Q36 16 64 6Q92 16 92 50V92Q92 104 80 104H48Q36 104 36 92Z"
    flame = "M46 102Q48 118 64 123Q80 118 82 102Z"
    round_body = dict(x2=1, y2=0)
    turned = {"transform": f"rotate({turn} 64 64)"} if turn else {}
    glow = halo(group(path(body), path(fin_l), path(fin_r), path(flame), **turned))  # Its blur is cut to an upright box.
    art = "".join([
        path(flame, fill=linear((0, "#ff5a1f"), (.5, "#ffb01f"), (1, "#fff2a0"))),
        path(fin_l, fill=linear((0, "#ffb52e"), (1, "#e0700a"))), path(fin_r, fill=linear((0, "#ffb52e"), (1, "#e0700a"))),
        path(body, fill=linear((0, "#b9c6f2"), (.3, "#ffffff"), (.62, "#eef2ff"), (1, "#8c9ad8"), **round_body)),
        path("M36 78H92V92Q92 104 80 104H48Q36 104 36 92Z",
             fill=linear((0, "#c9164a"), (.3, "#ff7f8f"), (.62, "#f53d62"), (1, "#9c0c3a"), **round_body)),
        path("M36 50Q36 16 64 6Q92 16 92 50Q64 58 36 50Z",
             fill=linear((0, "#c9164a"), (.3, "#ff8f98"), (.62, "#f53d62"), (1, "#9c0c3a"), **round_body)),
        circle(64, 66, 13, fill="#ffc92e"), circle(64, 66, 13, fill="none", stroke="#c97a0a", stroke_width=2.5),
        circle(64, 66, 8.5, fill=radial((0, "#d6f6ff"), (.7, "#54c0ff"), (1, "#2a8cf0"), cx=.35, cy=.3, r=.8)),
        ellipse(51, 32, 4.5, 11, 24, fill="#ffffff", opacity=.9),
    ])
    return glow + group(art, **turned)


def bomb():
    spark = rounded_polygon(star_points(107, 20, 19, 9, 8), 3)
    return "".join([
        halo(circle(60, 70, 49), group(rect(66, 16, 32, 19, 5), transform="rotate(32 82 26)"), path(spark)),
        path("M84 30Q92 12 106 18", fill="none", stroke="#8a5a2b", stroke_width=8, stroke_linecap="round"),
        path("M84 30Q92 12 106 18", fill="none", stroke="#e8b878", stroke_width=3.5, stroke_linecap="round"),
        path(spark, fill=radial((0, "#ffffff"), (.4, "#ffe45a"), (1, "#ff7a1f"))),
        circle(60, 70, 49, fill=radial((0, "#8f97ee"), (.35, "#4a50ad"), (.8, "#242468"), (1, "#4747a0"), cx=.36, cy=.3,
                                       r=.75)),
        group(rect(66, 16, 32, 19, 5, fill=linear((0, "#ffe58a"), (.5, "#ffbc2f"), (1, "#d17f0c"))),
              transform="rotate(32 82 26)"),
        path(star(60, 74, 20), fill="#ffc92e", stroke="#c97a0a", stroke_width=3, stroke_linejoin="round"),
        ellipse(40, 44, 14, 8, -38, fill="#ffffff", opacity=.85), circle(27, 62, 4, fill="#ffffff", opacity=.6),
    ])


def pop(colour):
    """The colour-clearing ball: six colour petals around the symbol of its own colour."""
    petals = []
    order = ["red", "orange", "yellow", "green", "blue", "purple"]
    for i, name in enumerate(order):
        a0, a1 = math.radians(i * 60 - 90), math.radians(i * 60 - 30)
        x0, y0, x1, y1 = 64 + 54 * math.cos(a0), 62 + 54 * math.sin(a0), 64 + 54 * math.cos(a1), 62 + 54 * math.sin(a1)
        petals.append(path(f"M64 62Q{64 + 40 * math.cos(a0 + .5):.1f} {62 + 40 * math.sin(a0 + .5):.1f} {x0:.1f} {y0:.1f}"
                           f"A54 54 0 0 1 {x1:.1f} {y1:.1f}"
                           f"Q{64 + 40 * math.cos(a1 + .5):.1f} {62 + 40 * math.sin(a1 + .5):.1f} 64 62Z",
                           fill=COLOURS[name][1]))
    return "".join([
        halo(circle(64, 63, 57)),
        circle(64, 66, 57, fill="#7a3f00"),
        circle(64, 62, 57, fill=linear((0, "#fff3b0"), (.5, "#ffc93a"), (1, "#e08a10"))),
        *petals,
        circle(64, 62, 53, fill=radial((0, "#ffffff", 0), (.72, "#ffffff", 0), (1, "#3a0a5a", .45))),
        circle(64, 62, 29, fill="#ffffff"),
        circle(64, 62, 25, fill=glaze(colour)),
        path((SYMBOLS[colour] if colour else star)(64, 62, 17), fill="#ffffff"),
        path("M18 50C22 24 42 13 64 13C86 13 106 24 110 50C90 34 38 34 18 50Z",
             fill=linear((0, "#ffffff", .75), (1, "#ffffff", .05))),
    ])


def bunny():
    """Sinker: a marshmallow bunny that must reach the bottom row."""
    ear = lambda x, turn: group(ellipse(x, 30, 13, 29, fill="#c9a8d8", transform="translate(0 3)"),
                                ellipse(x, 29, 13, 29, fill="#ffffff"),
                                ellipse(x, 32, 6.5, 20, fill="#ffa8c4"), transform=f"rotate({turn} {x} 56)")
    crown = rounded_polygon([(45, 56), (40, 30), (53, 40), (64, 22), (75, 40), (88, 30), (83, 56)], 3)
    return "".join([
        ear(36, -14), ear(92, 14),
        rect(12, 48, 104, 77, 38, fill="#b892cc"),
        rect(12, 44, 104, 77, 38, fill=linear((0, "#ffffff"), (.6, "#fff4fa"), (1, "#f0cfe6"))),
        path(crown, fill="#b35a00", transform="translate(0 3)"), path(crown,
                                                                      fill=linear((0, "#fff2a8"), (.5, "#ffc93a"),
                                                                                  (1, "#f09410"))),
        face(64, 80, 1.02),
        ellipse(64, 85, 5, 3.6, fill="#ff6f9a"),
    ])


def balloon(colour="red"):
    light, main, deep, edge = COLOURS[colour]
    return "".join([
        path("M64 102Q54 112 64 118Q72 124 62 128", fill="none", stroke="#ffffff", stroke_width=4, stroke_linecap="round"),
        path("M54 108L64 96L74 108Z", fill=edge, stroke=edge, stroke_width=4, stroke_linejoin="round"),
        path("M64 100C34 92 16 66 18 42C20 16 42 2 64 2C86 2 108 16 110 42C112 66 94 92 64 100Z",
             fill=radial((0, mix(light, "#ffffff", .4)), (.4, main), (.85, deep), (1, main), cx=.36, cy=.28, r=.8)),
        ellipse(42, 26, 9, 15, 35, fill="#ffffff", opacity=.85), circle(32, 48, 3.5, fill="#ffffff", opacity=.7),
    ])


def gift():
    """Box that opens to an item."""
    ribbon = linear((0, "#fff2a8"), (.5, "#ffc93a"), (1, "#e08a10"))
    bow = "M64 34Q30 40 28 20Q32 0 64 30Q96 0 100 20Q98 40 64 34Z"
    return "".join([
        halo(rect(14, 52, 100, 70, 14), rect(8, 34, 112, 28, 11), path(bow)),
        rect(14, 52, 100, 70, 14, fill=linear((0, "#ff9ac8"), (1, "#e03a86"))), rect(54, 52, 20, 70, 0, fill=ribbon),
        rect(8, 38, 112, 28, 11, fill="#a81f5d"), rect(8, 34, 112, 26, 11, fill=linear((0, "#ffc0dc"), (1, "#ff6fa8"))),
        rect(52, 34, 24, 26, 0, fill=ribbon),
        path(bow, fill=ribbon, stroke="#c97a0a", stroke_width=4, stroke_linejoin="round"), circle(64, 31, 8, fill="#fff2a8"),
        ellipse(24, 42, 8, 4, fill="#ffffff", opacity=.8),
        path(star(94, 92, 13), fill="#ffffff"), path(star(34, 92, 13), fill="#ffffff")])


register("linebreaker_col", rocket(), margin=16)
register("linebreaker_row", rocket(90), margin=16)
register("bomb", bomb(), margin=16)
register("freebooster", gift(), margin=16)
register("rainbow", pop(None), margin=16)
for colour, letter in LETTERS.items():
    register(f"rainbow_{letter}", pop(colour), margin=16)
for name in ("ARRIVE", "ARRIVE_m"):
    register(name, bunny())
for name in ("sinker_balloon", "sinker_balloon_m"):
    register(name, balloon())
register("whiteBoxPlayScene", "", width=16, height=16)  # The cells of a large piece that its own picture covers.
