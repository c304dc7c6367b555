"""The helpers that a player uses on the board, and what their effects show."""

from look import star
from svgkit import group, linear, path, place, rect, register
from tiles import tile

WOOD = linear((0, "#ffe3a4"), (0.35, "#f0b060"), (1, "#a85c1e"))


def hammer():
    return group(
        rect(56, 44, 18, 84, 8, fill=linear((0, "#8a4a1a"), (0.35, "#e8a860"), (1, "#8a4a1a"), x2=1, y2=0)),
        rect(53, 100, 24, 26, 9, fill=linear((0, "#b01f4a"), (0.35, "#ff7f9a"), (1, "#b01f4a"), x2=1, y2=0)),
        rect(14, 12, 102, 46, 17, fill="#6a1fa8"),
        rect(14, 7, 102, 46, 17, fill=linear((0, "#e3a6ff"), (0.5, "#b457f5"), (1, "#8f35dc"))),
        rect(12, 5, 24, 50, 11, fill=linear((0, "#fff3a0"), (0.5, "#ffc92e"), (1, "#e08a10"))),
        rect(94, 5, 24, 50, 11, fill=linear((0, "#fff3a0"), (0.5, "#ffc92e"), (1, "#e08a10"))),
        rect(42, 12, 46, 9, 4.5, fill="#ffffff", opacity=0.65),
        transform="translate(48 72) rotate(32) scale(.94) translate(-64 -64)",
    )


def row():
    return group(
        group(dart_shape(), fill="#ffffff", stroke="#ffffff", stroke_width=22, stroke_linejoin="round"),
        dart(),
        transform="translate(3 20) scale(.38 .7)",
    )


def column():
    """The barrel between two arrows that tell where it rolls."""
    arrow = "M44 18L64 5L84 18Z"
    arrows = group(path(arrow), path(arrow, transform="rotate(180 64 64)"), stroke_linejoin="round")
    return group(
        group(arrows, fill="#0d4fb5", stroke="#0d4fb5", stroke_width=11),
        group(arrows, fill="#ffffff", stroke="#ffffff", stroke_width=4),
        group(barrel(), transform="translate(4 26) scale(.5 .5)"),
    )


def shuffle():
    return "".join(
        [
            place(tile("red"), 2, 4, 62, -14),
            place(tile("blue"), 64, 62, 62, -10),
            group(wand(), transform="translate(64 62) rotate(42) scale(.56) translate(-128 -134)"),
        ]
    )


def dart_shape():
    return path("M10 10H66L112 46H226L314 60L226 74H112L66 110H10L40 60Z")


def dart():
    """Flies to the right, along a row; two and a half cells long."""
    steel = linear((0, "#ffffff"), (0.5, "#c3cbe6"), (1, "#7a84ad"))
    gold = linear((0, "#fff3a0"), (0.4, "#ffc92e"), (1, "#d07a08"))
    return "".join(
        [
            group(dart_shape(), fill="#7a1030", stroke="#7a1030", stroke_width=8, stroke_linejoin="round"),
            path("M220 50L312 60L220 70Z", fill=steel),
            path("M10 10H66L112 58H40Z", fill=linear((0, "#ffc2d3"), (1, "#ff6f98"))),
            path("M10 110H66L112 62H40Z", fill=linear((0, "#ff4f7d"), (1, "#c92a5c"))),
            rect(96, 42, 132, 36, 14, fill=gold),
            path("M134 44V76M156 44V76M178 44V76", stroke="#b0620a", stroke_width=6, opacity=0.6),
            rect(108, 47, 108, 8, 4, fill="#ffffff", opacity=0.7),
        ]
    )


def barrel():
    """Lies on its side and rolls down a column; not quite two cells wide."""
    body = "M30 14Q120 -6 210 14Q232 76 210 138Q120 158 30 138Q8 76 30 14Z"
    return "".join(
        [
            path(body, fill="#6a300a", stroke="#6a300a", stroke_width=10, stroke_linejoin="round"),
            path(body, fill=WOOD),
            path("M22 46Q120 32 218 46M20 76H220M22 106Q120 120 218 106", fill="none", stroke="#a85c1e", stroke_width=5, opacity=0.6),
            path("M62 7Q48 76 62 145M178 7Q192 76 178 145", fill="none", stroke="#7a1030", stroke_width=26),
            path("M62 7Q48 76 62 145M178 7Q192 76 178 145", fill="none", stroke="#ff4f7d", stroke_width=18),
            path("M82 22Q120 16 158 22", fill="none", stroke="#ffffff", stroke_width=11, stroke_linecap="round", opacity=0.65),
        ]
    )


def whisk():
    """The baker's."""
    wires = "M128 124C60 100 40 40 76 16C100 0 156 0 180 16C216 40 196 100 128 124ZM128 124C92 96 88 40 108 8M128 124C164 96 168 40 148 8"
    return "".join(
        [
            path(wires, fill="none", stroke="#5f6688", stroke_width=13, transform="translate(0 4)"),
            path(wires, fill="none", stroke="#f4f6ff", stroke_width=8),
            rect(112, 116, 32, 132, 16, fill="#6420a8"),
            rect(112, 112, 32, 130, 16, fill=linear((0, "#8f35dc"), (0.35, "#e3a6ff"), (1, "#8f35dc"), x2=1, y2=0)),
            rect(108, 112, 40, 18, 9, fill="#ffc93a"),
            path(star(128, 190, 11), fill="#ffffff"),
        ]
    )


def wand():
    """Shuffles the board's tiles."""
    tip = star(128, 74, 62)
    return "".join(
        [
            rect(110, 104, 36, 148, 18, fill="#ffffff"),
            path(tip, fill="#ffffff", stroke="#ffffff", stroke_width=26, stroke_linejoin="round"),
            rect(115, 108, 26, 138, 13, fill=linear((0, "#8f35dc"), (0.35, "#e3a6ff"), (1, "#8f35dc"), x2=1, y2=0)),
            rect(112, 206, 32, 16, 8, fill="#ffc93a"),
            path(tip, fill="#e08a10", stroke="#e08a10", stroke_width=14, stroke_linejoin="round"),
            path(tip, fill=linear((0, "#fff3a0"), (1, "#ffc92e")), transform="translate(0 -4)"),
        ]
    )


register("hammer", hammer())
register("ns_arrow_row", row())
register("ns_arrow_col", column())
register("ns_cube", shuffle())
register("dart", dart(), width=320)
register("barrel", barrel(), width=240, height=152)
register("whisk", whisk(), width=256, height=256)
register("wand", wand(), width=256, height=256)


def airplane():
    """A doughnut that has grown wings; flies to the right."""
    return "".join(
        [
            path("M24 30L58 62L30 78Z", fill="#c93a6e", stroke="#c93a6e", stroke_width=10, stroke_linejoin="round"),
            path("M24 28L56 60L30 74Z", fill="#ff7fa6", stroke="#ff7fa6", stroke_width=8, stroke_linejoin="round"),
            rect(22, 47, 128, 52, 26, fill="#a8234f"),
            rect(22, 42, 128, 52, 26, fill=linear((0, "#ffc2d3"), (0.5, "#ff7fa6"), (1, "#ff4f7d"))),
            rect(44, 48, 74, 10, 5, fill="#ffffff", opacity=0.7),
            path("M112 48Q142 46 146 64H108Z", fill="#2a7fc9"),
            path("M114 50Q138 49 142 62H110Z", fill=linear((0, "#e6fbff"), (1, "#8fdcff"))),
            path("M96 74L58 116H36L54 74Z", fill="#8f4f05", stroke="#8f4f05", stroke_width=10, stroke_linejoin="round"),
            path("M96 70L58 110H38L54 70Z", fill=linear((0, "#fff2a8"), (1, "#ffc93a")), stroke="#ffc93a", stroke_width=8, stroke_linejoin="round"),
            path(star(74, 84, 11), fill="#ffffff"),
        ]
    )


register("airplane", airplane(), width=170)
