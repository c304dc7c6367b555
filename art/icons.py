"""Small pictures on buttons, counters and rows."""

from kit import close_button
from look import COLOURS, heart
from svgkit import circle, ellipse, group, linear, mix, path, place, rect, register, rounded_polygon, star_points
from tiles import tile

PURPLE_EDGE = "#5a2fb5"


def sign(*shapes, edge=PURPLE_EDGE, width=0):
    """White sign that stands on a coloured button."""
    body = "".join(shapes)
    line = {"stroke_width": width, "stroke_linecap": "round", "stroke_linejoin": "round", "fill": "none"} if width else {}
    dark = {"stroke": edge} if width else {"fill": edge}
    white = {"stroke": "#ffffff"} if width else {"fill": "#ffffff"}
    return group(body, **line, **dark, opacity=0.55, transform="translate(0 6)") + group(body, **line, **white)


def gold_star(lit=True):
    shape = rounded_polygon(star_points(64, 68, 62, 33), 17)
    if not lit:
        return path(shape, fill="#3b2470", transform="translate(0 5)") + path(shape, fill=linear((0, "#6c58b0"), (1, "#8d7ad0")))
    return "".join(
        [
            path(shape, fill="#b35a00", stroke="#b35a00", stroke_width=8, stroke_linejoin="round", transform="translate(0 6)"),
            path(shape, fill="#ffffff", stroke="#fff3a8", stroke_width=6, stroke_linejoin="round"),
            path(shape, fill=linear((0, "#fff07a"), (0.5, "#ffcc26"), (1, "#ff9a12"))),
            path("M62 18L50 46L22 50Q40 54 56 50Z", fill="#ffffff", opacity=0.75),
        ]
    )


def coin():
    return "".join(
        [
            circle(64, 70, 56, fill="#a85a00"),
            circle(64, 63, 56, fill=linear((0, "#fff3a0"), (0.5, "#ffc92e"), (1, "#f09410"))),
            circle(64, 63, 43, fill="#d98207"),
            circle(64, 66, 42, fill=linear((0, "#ffb81f"), (1, "#ffdc5e"))),
            path(heart(64, 66, 21), fill="#c97200", transform="translate(0 -3)"),
            path(heart(64, 66, 21), fill="#fff2a8"),
            path("M22 44A46 46 0 0 1 56 17", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round"),
        ]
    )


def life_heart(endless=False, broken=False):
    light, main, deep, edge = COLOURS["red"]
    shape = heart(64, 66, 54)
    loop = "M64 66C54 50 36 50 36 66C36 82 54 82 64 66C74 50 92 50 92 66C92 82 74 82 64 66Z"
    return "".join(
        [
            path(shape, fill=edge, transform="translate(0 7)"),
            path(shape, fill=linear((0, light), (0.5, main), (1, deep))),
            path(loop, fill="none", stroke=edge, stroke_width=18) + path(loop, fill="none", stroke="#ffffff", stroke_width=10)
            if endless
            else "",
            path("M64 22L54 46L72 62L56 82L66 112", fill="none", stroke=edge, stroke_width=9, stroke_linejoin="round", stroke_linecap="round")
            if broken
            else "",
            ellipse(36, 36, 15, 8, -38, fill="#ffffff", opacity=0.85),
        ]
    )


def gear():
    teeth = "".join(group(rect(51, 3, 26, 30, 8), transform=f"rotate({a} 64 64)") for a in range(0, 360, 45))
    gear = lambda colour, **attrs: group(teeth + circle(64, 64, 30, fill="none", stroke=colour, stroke_width=28), fill=colour, **attrs)
    return gear("#1c0f4a", opacity=0.45, transform="translate(0 6)") + gear("#ffffff")


def leave():
    """Out of the door: ends a level."""
    way = "M58 64H106M86 42L108 64L86 86"
    return "".join(
        [
            group(
                path("M66 28V22Q66 14 58 14H32Q22 14 22 24V104Q22 114 32 114H58Q66 114 66 106V100", fill="none", stroke_width=14),
                path(way, fill="none", stroke_width=15),
                stroke=colour,
                stroke_linecap="round",
                stroke_linejoin="round",
                transform=f"translate(0 {depth})",
            )
            for colour, depth in (("#8c0c2c", 7), ("#ffffff", 0))
        ]
    )


def tick(x, y, s=1):
    return group(
        circle(0, 3, 25, fill="#177a2b"),
        circle(0, 0, 25, fill="#ffffff"),
        circle(0, 0, 21, fill="#4cc936"),
        path("M-10 1L-3 8L11 -7", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round", stroke_linejoin="round"),
        transform=f"translate({x} {y}) scale({s})",
    )


def lock(light="#fff2a8", main="#ffc93a", deep="#e08a10", edge="#8f4f05", keyhole="#5a2f00", bow_edge="#5f6688"):
    return "".join(
        [
            path("M40 62V42A24 24 0 0 1 88 42V62", fill="none", stroke=bow_edge, stroke_width=22),
            path("M40 60V42A24 24 0 0 1 88 42V60", fill="none", stroke=mix(bow_edge, "#ffffff", 0.55), stroke_width=12),
            rect(20, 60, 88, 64, 18, fill=edge),
            rect(20, 54, 88, 62, 18, fill=linear((0, light), (0.4, main), (1, deep))),
            circle(64, 80, 9, fill=keyhole),
            rect(60, 82, 8, 20, 4, fill=keyhole),
            rect(32, 59, 52, 7, 3.5, fill="#ffffff", opacity=0.7),
        ]
    )


def crossed_out(art):
    """The same sign, switched off."""
    return (
        group(art, opacity=0.75)
        + path("M22 108L106 20", stroke="#a80f35", stroke_width=22, stroke_linecap="round")
        + path("M22 106L106 18", stroke="#ff6b74", stroke_width=13, stroke_linecap="round")
    )


def clock():
    return "".join(
        [
            circle(64, 70, 54, fill="#0d4fb5"),
            circle(64, 64, 54, fill=linear((0, "#7fd4ff"), (1, "#1673ea"))),
            circle(64, 64, 41, fill="#ffffff"),
            path("M64 38V66L82 76", fill="none", stroke="#5a2a6e", stroke_width=10, stroke_linecap="round", stroke_linejoin="round"),
        ]
    )


def shop():
    stripes = "".join(
        path(f"M{x} 26H{x + 24}V58A12 11 0 0 1 {x} 58Z", fill="#ff4f7d" if i % 2 == 0 else "#ffffff")
        for i, x in enumerate((4, 28, 52, 76, 100))
    )
    return "".join(
        [
            rect(14, 54, 100, 68, 10, fill="#7a3d0f"),
            rect(14, 50, 100, 66, 10, fill=linear((0, "#fffaf0"), (1, "#ffe0b8"))),
            rect(26, 76, 30, 40, 6, fill="#c9762a"),
            rect(66, 74, 36, 26, 6, fill="#6fc8fa"),
            path("M70 96L88 76", stroke="#ffffff", stroke_width=6, opacity=0.7),
            group(stripes, transform="translate(0 5)", opacity=0.35),
            stripes,
            rect(4, 16, 120, 16, 8, fill="#e0295f"),
        ]
    )


def home():
    """Gingerbread house."""
    roof = rounded_polygon([(64, 4), (124, 62), (4, 62)], 9)
    return "".join(
        [
            rect(20, 54, 88, 70, 10, fill="#7a3d0f"),
            rect(20, 50, 88, 68, 10, fill=linear((0, "#ffdf98"), (1, "#f0a848"))),
            path(roof, fill="#a31f52", transform="translate(0 6)"),
            path(roof, fill=linear((0, "#ffb3c8"), (1, "#ff4f7d"))),
            path(
                "M12 60Q20 72 28 60Q36 72 46 60Q55 72 64 60Q73 72 82 60Q92 72 100 60Q108 72 116 60",
                fill="#ffffff",
                stroke="#ffffff",
                stroke_width=5,
                stroke_linejoin="round",
            ),
            path("M50 118V94A14 14 0 0 1 78 94V118Z", fill="#9a4f14"),
            circle(72, 102, 3, fill="#ffe45a"),
            path(heart(64, 38, 10), fill="#ffffff"),
        ]
    )


def level_map():
    """Three stops on a path."""
    way = "M22 106Q16 76 54 74Q112 72 104 42Q98 24 66 22"
    return "".join(
        [
            path(way, fill="none", stroke="#177a2b", stroke_width=24, stroke_linecap="round", transform="translate(0 5)"),
            path(way, fill="none", stroke="#b6f27a", stroke_width=22, stroke_linecap="round"),
            path(way, fill="none", stroke="#ffffff", stroke_width=6, stroke_linecap="round", stroke_dasharray="1 14"),
            *[
                circle(x, y + 4, 18, fill=COLOURS[c][3]) + circle(x, y, 18, fill="#ffffff") + circle(x, y, 13, fill=COLOURS[c][1])
                for x, y, c in ((24, 104, "blue"), (84, 70, "yellow"))
            ],
            place(gold_star(), 26, -2, 60),
        ]
    )


def switched_off(art):
    return group(art, opacity=0.7)


def play_sign():
    return rounded_polygon([(40, 24), (104, 64), (40, 104)], 12)


def film():
    return (
        rect(10, 26, 108, 80, 18, fill="#0d4fb5")
        + rect(10, 20, 108, 80, 18, fill=linear((0, "#7fd4ff"), (1, "#1673ea")))
        + path(rounded_polygon([(48, 36), (90, 60), (48, 84)], 8), fill="#ffffff")
    )


def pointing_hand():
    """Taps what the player should tap."""
    hand = "M44 14A11 11 0 0 1 66 14V52Q78 46 84 56Q96 50 101 62Q114 60 114 76V92Q114 122 82 122H64Q48 122 38 106L18 76Q12 64 24 60Q34 58 44 72Z"
    return "".join(
        [
            path(hand, fill="#8f4f3a", stroke="#8f4f3a", stroke_width=10, stroke_linejoin="round", transform="translate(0 4)"),
            path(hand, fill=linear((0, "#ffffff"), (1, "#ffe0cc")), stroke="#5a2a4e", stroke_width=5, stroke_linejoin="round"),
            path("M66 52V72M84 58V74M101 64V78", stroke="#d9a48c", stroke_width=5, stroke_linecap="round"),
        ]
    )


def pointing_arrow():
    """Points down at what the player should look at."""
    arrow = rounded_polygon([(42, 10), (86, 10), (86, 58), (118, 58), (64, 120), (10, 58), (42, 58)], 10)
    return "".join(
        [
            path(arrow, fill="#8f4f03", stroke="#8f4f03", stroke_width=14, stroke_linejoin="round", transform="translate(0 6)"),
            path(arrow, fill="#ffffff", stroke="#ffffff", stroke_width=14, stroke_linejoin="round"),
            path(arrow, fill=linear((0, "#fff08a"), (0.5, "#ffc93a"), (1, "#f59a12"))),
            rect(50, 17, 11, 40, 5.5, fill="#ffffff", opacity=0.7),
        ]
    )


def envelope():
    return "".join(
        [
            rect(8, 30, 112, 84, 16, fill="#c93a6e"),
            rect(8, 24, 112, 84, 16, fill=linear((0, "#ffffff"), (1, "#ffe0ea"))),
            path(
                "M14 34L58 70Q64 75 70 70L114 34",
                fill="none",
                stroke="#ff7fa6",
                stroke_width=9,
                stroke_linecap="round",
                stroke_linejoin="round",
            ),
            path(heart(64, 74, 15), fill="#ff4f7d"),
        ]
    )


def moves_sign():
    """One step along the board: a tapped tile."""
    return place(tile("yellow"), 4, 2, 84) + place(pointing_hand(), 44, 46, 82)


MUSIC = circle(38, 96, 17) + circle(92, 86, 17) + path("M45 96V34L99 22V86H87V46L57 53V96Z")
SPEAKER = rounded_polygon([(14, 46), (36, 46), (66, 20), (66, 108), (36, 82), (14, 82)], 6)
WAVES = "M84 46Q96 64 84 82M100 32Q122 64 100 96"
BELL = path("M64 12Q74 12 74 22Q98 30 98 60V82L110 98H18L30 82V60Q30 30 54 22Q54 12 64 12Z", stroke_linejoin="round") + path(
    "M50 104H78A14 14 0 0 1 50 104Z"
)

register("star", gold_star(), margin=8)
register("star_off", gold_star(lit=False))
register("coin_s", coin())
register("heart", life_heart())
register("heart03", life_heart(endless=True))
register("heart_broken", life_heart(broken=True))
register("gear", gear())
register("leave", leave())
register("tick", tick(32, 32, 1.1), width=64, height=68)
register("close", close_button(64, 60))
register("clock", clock())
register("film", film())
register("hand", pointing_hand(), margin=8)
register("tutorial_arrow", pointing_arrow(), margin=8)
register("envelope", envelope())
register("play", sign(path(play_sign())))
register("plus", sign(path("M64 28V100M28 64H100"), width=26))
register("back", sign(path("M78 26L40 64L78 102"), width=22))
register("icon_arrow_open", sign(path("M28 48L64 84L100 48"), width=22))
register("icon_lock", lock())
register("icon_lock_pale", lock("#f3ecff", "#d3c3f0", "#b7a2de", "#8f78bd", "#6a5596", "#a08cc9"))
register("icon_infinity", sign(path("M64 64C48 38 14 38 14 64S48 90 64 64C80 38 114 38 114 64S80 90 64 64"), width=19))

signs = {"bgm": sign(MUSIC), "sfx": sign(path(SPEAKER)) + sign(path(WAVES), width=10), "push": sign(BELL)}
for name, art in signs.items():
    register(f"icon_{name}", art)
    register(f"icon_{name}_off", crossed_out(art))
for name, art in {"shop": shop(), "home": home(), "level": level_map()}.items():
    register(f"icon_{name}_on", art)
    register(f"icon_{name}_off", switched_off(art))
