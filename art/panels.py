"""Panels, buttons and icons around the board."""

from look import COLOURS, heart
from svgkit import blur, circle, group, linear, mix, path, place, rect, register, rounded_polygon, star_points
from tiles import tile


def panel(x, y, w, h, r=40, rim="#ff7fa6", rim_dark="#c93a6e", fill=("#fffaf0", "#ffe9d2")):
    """Cream card with a candy rim and a dark lower lip."""
    return "".join([
        rect(x + 4, y + 18, w - 8, h, r, fill="#1c0f4a", opacity=.28, filter=blur(9)),
        rect(x, y + 9, w, h, r, fill=rim_dark),
        rect(x, y, w, h, r, fill=linear((0, mix(rim, "#ffffff", .35)), (.5, rim), (1, mix(rim, rim_dark, .35)))),
        rect(x + 5, y + 4, w - 10, h - 10, r - 4, fill="none", stroke="#ffffff", stroke_width=3, opacity=.55),
        rect(x + 14, y + 13, w - 28, h - 28, r - 12, fill=rim_dark, opacity=.45),
        rect(x + 14, y + 16, w - 28, h - 31, r - 12, fill=linear((0, fill[0]), (1, fill[1]))),
    ])


def button(x, y, w, h, colour="green", r=36):
    light, main, deep, edge = COLOURS[colour]
    return "".join([
        rect(x + 3, y + 16, w - 6, h, r, fill="#1c0f4a", opacity=.3, filter=blur(7)),
        rect(x, y + 10, w, h, r, fill=edge),
        rect(x, y, w, h, r, fill=linear((0, mix(light, main, .3)), (.55, main), (1, deep))),
        rect(x + 4, y + 4, w - 8, h - 8, r - 4, fill="none", stroke=linear((0, "#ffffff", .9), (.5, light, .3), (1, light, .5)), stroke_width=4),
        rect(x + 14, y + 10, w - 28, h * .3, min(r - 12, h * .15), fill="#ffffff", opacity=.28),
    ])


def gold_star(lit=True):
    shape = rounded_polygon(star_points(64, 68, 62, 33), 17)
    if not lit:
        return path(shape, fill="#3b2470", transform="translate(0 5)") + path(shape, fill=linear((0, "#6c58b0"), (1, "#8d7ad0")))
    return "".join([
        path(shape, fill="#b35a00", stroke="#b35a00", stroke_width=8, stroke_linejoin="round", transform="translate(0 6)"),
        path(shape, fill="#ffffff", stroke="#fff3a8", stroke_width=6, stroke_linejoin="round"),
        path(shape, fill=linear((0, "#fff07a"), (.5, "#ffcc26"), (1, "#ff9a12"))),
        path("M62 18L50 46L22 50Q40 54 56 50Z", fill="#ffffff", opacity=.75),
    ])


def coin():
    return "".join([
        circle(64, 70, 56, fill="#a85a00"),
        circle(64, 63, 56, fill=linear((0, "#fff3a0"), (.5, "#ffc92e"), (1, "#f09410"))),
        circle(64, 63, 43, fill="#d98207"), circle(64, 66, 42, fill=linear((0, "#ffb81f"), (1, "#ffdc5e"))),
        path(heart(64, 66, 21), fill="#c97200", transform="translate(0 -3)"), path(heart(64, 66, 21), fill="#fff2a8"),
        path("M22 44A46 46 0 0 1 56 17", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round"),
    ])


def gear():
    teeth = "".join(group(rect(51, 3, 26, 30, 8), transform=f"rotate({a} 64 64)") for a in range(0, 360, 45))
    body = teeth + circle(64, 64, 44)
    hole = circle(64, 64, 17, fill="#177a2b")
    return group(body, fill="#177a2b", opacity=.6, transform="translate(0 6)") + group(body, fill="#ffffff") + hole


def hammer():
    return group(
        rect(56, 44, 18, 84, 8, fill=linear((0, "#8a4a1a"), (.35, "#e8a860"), (1, "#8a4a1a"), x2=1, y2=0)),
        rect(53, 100, 24, 26, 9, fill=linear((0, "#b01f4a"), (.35, "#ff7f9a"), (1, "#b01f4a"), x2=1, y2=0)),
        rect(14, 12, 102, 46, 17, fill="#6a1fa8"),
        rect(14, 7, 102, 46, 17, fill=linear((0, "#e3a6ff"), (.5, "#b457f5"), (1, "#8f35dc"))),
        rect(12, 5, 24, 50, 11, fill=linear((0, "#fff3a0"), (.5, "#ffc92e"), (1, "#e08a10"))),
        rect(94, 5, 24, 50, 11, fill=linear((0, "#fff3a0"), (.5, "#ffc92e"), (1, "#e08a10"))),
        rect(42, 12, 46, 9, 4.5, fill="#ffffff", opacity=.65),
        transform="rotate(32 64 64) translate(6 4) scale(.94)")


def sweep(turn=0):
    """Whisk-like double arrow that clears a row (turn 0) or a column (turn 90)."""
    arrow = "M4 64L40 30V50H88V30L124 64L88 98V78H40V98Z"
    return group(
        path(arrow, fill="#0d4fb5", stroke="#0d4fb5", stroke_width=12, stroke_linejoin="round", transform="translate(0 5)" if turn == 0 else "translate(5 0)"),
        path(arrow, fill="#ffffff", stroke="#ffffff", stroke_width=12, stroke_linejoin="round"),
        path(arrow, fill=linear((0, "#7fd4ff"), (1, "#1673ea")), stroke="#2f9bff", stroke_width=2, stroke_linejoin="round"),
        transform=f"rotate({turn} 64 64) translate(10 10) scale(.84)")


def shuffle():
    small = []
    for name, x, y, turn in (("red", 6, 8, -14), ("green", 62, 2, 12), ("yellow", 4, 62, 10), ("blue", 62, 62, -10)):
        small.append(place(tile(name), x, y, 62, turn))
    return "".join(small)


def tick(x, y, s=1):
    return group(circle(0, 3, 25, fill="#177a2b"), circle(0, 0, 25, fill="#ffffff"), circle(0, 0, 21, fill="#4cc936"),
                 path("M-10 1L-3 8L11 -7", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round", stroke_linejoin="round"),
                 transform=f"translate({x} {y}) scale({s})")


register("panel", panel(12, 4, 160, 160, 56), width=184, height=196, border=(76, 68, 76, 84))
for colour in COLOURS:
    register(f"button_{colour}", button(12, 4, 160, 120, colour), width=184, height=154, border=(56, 48, 56, 64))
register("star", gold_star(), margin=8)
register("star_off", gold_star(lit=False))
register("coin_s", coin())
register("gear", gear())
register("hammer", hammer())
register("ns_arrow_row", sweep())
register("ns_arrow_col", sweep(90))
register("ns_cube", shuffle())
register("tick", tick(32, 32, 1.1), width=64, height=68)
