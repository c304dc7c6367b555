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
        transform="translate(-7 3) rotate(32 64 64) translate(14 12) scale(.8)",
    )


def rolling(turn):
    """The pin between two arrows that tell where it rolls: along a row (turn 90) or a column (turn 0)."""
    arrow = "M44 18L64 5L84 18Z"
    arrows = group(path(arrow), path(arrow, transform="rotate(180 64 64)"), stroke_linejoin="round")
    return group(
        group(arrows, fill="#0d4fb5", stroke="#0d4fb5", stroke_width=11),
        group(arrows, fill="#ffffff", stroke="#ffffff", stroke_width=4),
        group(rect(-1, 48, 130, 32, 14), rect(14, 26, 100, 76, 18), fill="#ffffff"),
        group(rolling_pin(), transform="translate(0 27) scale(.4 .62)"),
        transform=f"rotate({turn} 64 64)",
    )


def shuffle():
    small = []
    for name, x, y, turn in (("red", 6, 8, -14), ("green", 62, 2, 12), ("yellow", 4, 62, 10), ("blue", 62, 62, -10)):
        small.append(place(tile(name), x, y, 62, turn))
    return "".join(small)


def rolling_pin():
    """Lies across two and a half cells; rolls along a row, or turned along a column."""
    handle = linear((0, "#ff9ab8"), (0.4, "#ff4f7d"), (1, "#a31f52"))
    return "".join(
        [
            rect(4, 46, 312, 36, 18, fill="#7a1030"),
            rect(4, 42, 312, 36, 18, fill=handle),
            rect(48, 14, 224, 100, 26, fill="#7a3d0f"),
            rect(48, 8, 224, 100, 26, fill=WOOD),
            rect(48, 8, 22, 100, 11, fill="#c9762a", opacity=0.5),
            rect(250, 8, 22, 100, 11, fill="#c9762a", opacity=0.5),
            rect(78, 20, 160, 12, 6, fill="#ffffff", opacity=0.65),
            path("M84 62H170M130 82H236", stroke="#c9762a", stroke_width=5, stroke_linecap="round", opacity=0.5),
        ]
    )


def whisk():
    """Mixes the board's tiles."""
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


register("hammer", hammer())
register("ns_arrow_row", rolling(90))
register("ns_arrow_col", rolling(0))
register("ns_cube", shuffle())
register("rolling_pin", rolling_pin(), width=320)
register("whisk", whisk(), width=256, height=256)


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
