"""The awning above the play page, and the curtain of the bakery's film."""

from svgkit import linear, path, rect, register

AWNING = 180  # Width of one pink and one white strip.


def awning():
    pink, white = linear((0, "#e8305f"), (0.6, "#ff5c86"), (1, "#ff7fa0")), linear((0, "#f0d8e4"), (0.6, "#ffffff"), (1, "#ffffff"))
    strips = ((-90, white, "#c9a8c8"), (0, pink, "#a81f4d"), (90, white, "#c9a8c8"), (180, pink, "#a81f4d"))
    shape = "M{0} -10H{1}V84A45 40 0 0 1 {0} 84Z"
    return "".join(
        path(shape.format(x, x + 90), fill=edge, transform="translate(0 6)") + path(shape.format(x, x + 90), fill=fill)
        for x, fill, edge in strips
    )


register("awning", awning(), AWNING, 132, goes_on=True)
# Goes on above it, behind a camera or a clock.
register("awning_roof", rect(-10, -10, 200, 84, fill="#f0d8e4") + "".join(rect(x, -10, 90, 84, fill="#e8305f") for x in (0, AWNING)),
         AWNING, 64, goes_on=True)
# A fold of the curtain before the bakery's film; repeats to all sides.
FOLD = linear((0, "#a81f4d"), (0.25, "#e8305f"), (0.45, "#ff7fa0"), (0.7, "#e8305f"), (1, "#a81f4d"), x2=1, y2=0)
register("film_curtain", "".join(rect(x, -10, 97, 36, fill=FOLD) for x in (-96, 0, 96)), 96, 16, goes_on=True)
