"""What lies behind everything: full-screen pictures, and the awning above the play page."""

import random

from svgkit import blur, circle, ellipse, group, linear, path, radial, rect, register, rounded_polygon

WIDTH, HEIGHT = 1080, 1920
AWNING = 180  # Width of one pink and one white strip.


def sky():
    return rect(0, 0, WIDTH, HEIGHT, fill=linear((0, "#3fb4ff"), (0.3, "#86b4ff"), (0.6, "#c9a2ff"), (1, "#ffb3d9"))) + circle(
        540, 480, 620, fill=radial((0, "#ffffff", 0.55), (1, "#ffffff", 0))
    )


def cloud(x, y, size):
    puffs = circle(50, 60, 32) + circle(92, 42, 42) + circle(136, 62, 28) + rect(18, 50, 146, 42, 21)
    return group(puffs, fill="#ffffff", opacity=0.8, transform=f"translate({x} {y}) scale({size})")


def hill(cx, cy, rx, ry, top, low):
    return ellipse(cx, cy, rx, ry, fill=linear((0, top), (0.6, low)))


def lolly_tree(x, y, size, colour, soft=1.5):
    swirl = "M0 0A26 26 0 0 1 0 -52A52 52 0 0 1 52 0A26 26 0 0 1 0 0M0 0A26 26 0 0 1 0 52A52 52 0 0 1 -52 0A26 26 0 0 1 0 0"
    return group(
        rect(-7, 30, 14, 120, 7, fill="#ffffff"),
        circle(0, 0, 52, fill=colour),
        path(swirl, fill="#ffffff", opacity=0.55),
        transform=f"translate({x} {y}) scale({size})",
        filter=blur(soft),
    )


def sparkles(count, top):
    chance = random.Random(7)
    return "".join(
        circle(
            chance.randint(0, WIDTH),
            chance.randint(top, HEIGHT),
            chance.randint(3, 9),
            fill="#ffffff",
            opacity=round(chance.uniform(0.3, 0.7), 2),
        )
        for _ in range(count)
    )


def valley():
    """Soft candy valley behind the board; nothing in it is as bright or sharp as the board."""
    return "".join(
        [
            sky(),
            cloud(-70, 430, 1.5),
            cloud(890, 452, 1.6),
            cloud(-130, 905, 1.5),
            cloud(985, 800, 1.5),
            hill(150, 1640, 620, 360, "#d9a6ff", "#b27af0"),
            hill(960, 1680, 620, 330, "#ffa9d6", "#e879bd"),
            hill(420, 1960, 900, 330, "#8fe3c0", "#4fc3a1"),
            hill(1020, 1990, 500, 250, "#b5f0a8", "#63cf8a"),
            lolly_tree(60, 1500, 1, "#ff6f9f"),
            lolly_tree(1010, 1480, 0.9, "#ffc93a"),
            lolly_tree(965, 1850, 0.8, "#ff6f9f"),
            lolly_tree(110, 1860, 0.9, "#7fd4ff"),
            sparkles(26, 380),
        ]
    )


def awning():
    pink, white = linear((0, "#e8305f"), (0.6, "#ff5c86"), (1, "#ff7fa0")), linear((0, "#f0d8e4"), (0.6, "#ffffff"), (1, "#ffffff"))
    strips = ((0, pink, "#a81f4d"), (90, white, "#c9a8c8"))
    shape = "M{0} -2H{1}V84A45 40 0 0 1 {0} 84Z"
    return "".join(
        path(shape.format(x, x + 90), fill=edge, transform="translate(0 6)") + path(shape.format(x, x + 90), fill=fill)
        for x, fill, edge in strips
    )


register("awning", awning(), AWNING, 132)
# Goes on above it, behind a camera or a clock.
register("awning_roof", rect(-2, -2, 92, 68, fill="#e8305f") + rect(90, -2, 92, 68, fill="#f0d8e4"), AWNING, 64)
# A fold of the curtain before the bakery's film; repeats to both sides and is stretched downwards.
FOLD = linear((0, "#a81f4d"), (0.25, "#e8305f"), (0.45, "#ff7fa0"), (0.7, "#e8305f"), (1, "#a81f4d"), x2=1, y2=0)
register("film_curtain", rect(-2, -2, 100, 20, fill=FOLD), 96, 16)
register("backdrop_play", valley(), WIDTH, HEIGHT, file="own")
