"""What covers a cell: bubbles, cages, cloths."""

from svgkit import circle, linear, path, radial, rect, register


def bubble():
    """Cover drawn over a tile."""
    return "".join([
        circle(64, 64, 61, fill=radial((0, "#ffffff", .02), (.62, "#dff6ff", .12), (.86, "#b8ecff", .5), (1, "#ffffff", .85))),
        circle(64, 64, 59.5, fill="none", stroke=linear((0, "#ffffff"), (.5, "#ffc8f4"), (1, "#8ff0ff"), x2=1), stroke_width=4),
        path("M17 52C22 30 38 17 56 14", fill="none", stroke="#ffffff", stroke_width=9, stroke_linecap="round"),
        circle(70, 13.5, 4.5, fill="#ffffff"),
        path("M112 80C108 94 99 104 88 110", fill="none", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=.8),
    ])


def cage():
    """Golden cage over a tile; the symbol stays readable between the bars."""
    gold = linear((0, "#fff2a8"), (.35, "#ffc93a"), (1, "#c9780f"))
    bar = linear((0, "#b86a0a"), (.35, "#fff0a0"), (.6, "#ffc02f"), (1, "#a85c06"), x2=1, y2=0)
    bars = "".join(rect(x + 3, 18, 9, 92, 4, fill="#1c0f4a", opacity=.3) + rect(x, 14, 9, 96, 4, fill=bar) for x in (6, 29, 90, 113))
    return "".join([
        bars,
        rect(1, 108, 126, 18, 9, fill="#8f4f05"), rect(1, 104, 126, 18, 9, fill=gold),
        rect(1, 6, 126, 18, 9, fill="#8f4f05"), rect(1, 2, 126, 18, 9, fill=gold),
        rect(50, 96, 28, 30, 8, fill="#8f4f05"), rect(50, 92, 28, 30, 8, fill=gold),
        circle(64, 104, 4.5, fill="#5a2f00"), rect(62, 105, 4, 9, 2, fill="#5a2f00"),
        rect(8, 5, 112, 4.5, 2.2, fill="#ffffff", opacity=.65),
    ])


register("FIX_MATCH_COVER", bubble())
register("FIX_AROUND_COVER", cage())
