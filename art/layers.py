"""What covers a cell: bubbles, cages, picnic cloths."""

from look import COLOURS, mark
from svgkit import CELL, circle, clip, group, linear, outline, path, radial, rect, register


def bubble(middle=0):
    """Cover drawn over a tile, also a round one: its white rim tells it apart. middle tints it where no tile lies below."""
    return "".join(
        [
            circle(
                64,
                64,
                60,
                fill=radial(
                    (0, "#c8f0ff", middle), (0.7, "#dff6ff", 0.06 + middle), (0.88, "#b8ecff", 0.35 + middle * 0.6), (1, "#ffffff", 0.9)
                ),
            ),
            circle(64, 64, 53, fill="none", stroke=linear((0, "#8ff0ff"), (0.5, "#ff9fe8"), (1, "#6fdcff"), x2=1), stroke_width=3.5, opacity=0.9),
            circle(64, 64, 58, fill="none", stroke="#ffffff", stroke_width=8),
            path("M22 52C27 35 40 25 55 22", fill="none", stroke="#ffffff", stroke_width=10, stroke_linecap="round"),
            circle(69, 21.5, 5, fill="#ffffff"),
            path("M105 80C101 92 94 99 85 104", fill="none", stroke="#ffffff", stroke_width=6, stroke_linecap="round", opacity=0.9),
        ]
    )


def cage():
    """Golden cage over a tile; the symbol stays readable between the bars."""
    gold = linear((0, "#fff2a8"), (0.35, "#ffc93a"), (1, "#c9780f"))
    bar = linear((0, "#b86a0a"), (0.35, "#fff0a0"), (0.6, "#ffc02f"), (1, "#a85c06"), x2=1, y2=0)
    bars = "".join(rect(x + 3, 12, 9, 98, 4, fill="#1c0f4a", opacity=0.3) + rect(x, 8, 9, 102, 4, fill=bar) for x in (9, 110))
    return "".join(
        [
            bars,
            rect(1, 108, 126, 18, 9, fill="#8f4f05"),
            rect(1, 104, 126, 18, 9, fill=gold),
            rect(1, 0, 126, 19, 9, fill="#8f4f05"),
            rect(1, -5, 126, 19, 9, fill=gold),  # A bunny's ears end behind it.
            rect(49, 104, 30, 24, 8, fill="#8f4f05"),
            rect(49, 100, 30, 24, 8, fill=gold),
            circle(64, 109, 4, fill="#5a2f00"),
            rect(62, 110, 4, 8, 2, fill="#5a2f00"),
            rect(8, -2, 112, 4.5, 2.2, fill="#ffffff", opacity=0.65),
        ]
    )


def picnic_cloth():
    """Checked cloth over 3 x 3 cells, with a scalloped hem; larger cloths repeat its middle."""
    side, check = 3 * CELL, CELL / 4
    along = [12 + i * 16.36 for i in range(23)]
    hem = "".join(circle(t, 11, 9.5) + circle(t, side - 17, 9.5) + circle(11, t - 3, 9.5) + circle(side - 11, t - 3, 9.5) for t in along)
    cloth = path(outline([(c, r) for c in range(3) for r in range(3)], CELL, 0, 0, -12, 16), transform="translate(0 -3)")
    stripes = "".join(rect(i * check * 2, 0, check, side) + rect(0, i * check * 2, side, check) for i in range(6))
    crossings = "".join(rect(c * check * 2, r * check * 2, check, check) for c in range(6) for r in range(6))
    # Folds run down the outer columns only: the middle repeats.
    lit = linear((0, "#ffffff", 0), (0.4, "#ffffff", 0.5), (0.6, "#8f1238", 0.25), (1, "#8f1238", 0), x2=1, y2=0)
    folds = "".join(path(f"M{x} -20H{x + 40}V{side + 20}H{x}Z", fill=lit) for x in (66, side - 92))
    sag = linear((0, "#8f1238", 0), (1, "#8f1238", 0.35))
    return "".join(
        [
            group(hem, fill="#8f1238", transform="translate(0 6)"),
            group(hem, fill="#ffffff"),
            group(
                rect(0, 0, side, side, fill="#fff4f4"),
                group(stripes, fill="#ff5c74", opacity=0.5),
                group(crossings, fill="#e8274f", opacity=0.55),
                folds,
                rect(0, side - 62, side, 50, fill=sag),
                clip_path=clip(cloth),
            ),
        ]
    )


def countdown(colour):
    """Badge on a cloth, into which it sinks: the colour it collects above, room for the number below."""
    light, main, deep, edge = COLOURS[colour]
    return "".join(
        [
            circle(80, 88, 92, fill=radial((0, "#6a0a2a", 0.75), (0.72, "#6a0a2a", 0.6), (1, "#6a0a2a", 0))),
            circle(80, 87, 70, fill=edge),
            circle(80, 79, 70, fill="#ffffff"),
            circle(80, 79, 61, fill=linear((0, light), (0.5, main), (1, deep))),
            mark(colour, 80, 50, 22),
        ]
    )


register("FIX_MATCH_COVER", bubble())
register("FIX_MATCH_COVER_m", group(  # Goals stand on cream.
    circle(64, 64, 60, fill=radial((0, "#e4f8ff"), (.55, "#a9e2ff"), (.85, "#6cc4f7"), (1, "#4fb4f5"))), bubble(),
    circle(64, 64, 60, fill="none", stroke="#3c9fe6", stroke_width=5)))
register("FIX_AROUND_COVER", cage(), margin=8)
register("FIX_AROUND_COVER_m", group(rect(6, 4, 116, 110, 10, fill="#5642a6"), cage(), transform="translate(3 6) scale(.95)"))
for number in range(9):
    row, column = divmod(number, 3)
    register(f"foodcover0{number + 1}", group(picnic_cloth(), transform=f"translate({-column * CELL} {-row * CELL})"), margin=1)
for colour in ("blue", "red", "purple", "yellow", "green", "orange"):
    register(f"foodcover_{colour}", countdown(colour), width=160, height=160, margin=24)
