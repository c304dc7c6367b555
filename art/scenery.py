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


def bakery():
    """Gingerbread shop, 640 wide, its door on the ground at (320, 600)."""
    roof = rounded_polygon([(320, 10), (640, 290), (0, 290)], 46)
    icing = "M30 276" + "".join(f"Q{30 + i * 58 + 29} {330 if i % 2 else 350} {30 + (i + 1) * 58} 276" for i in range(10)) + "Z"
    window = lambda x: (
        rect(x, 372, 130, 120, 26, fill="#7a3d0f")
        + rect(x, 364, 130, 120, 26, fill="#ffffff")
        + rect(x + 12, 376, 106, 96, 18, fill=linear((0, "#fff6c0"), (1, "#ffc860")))
        + rect(x + 58, 376, 14, 96, fill="#ffffff")
        + rect(x + 12, 418, 106, 12, fill="#ffffff")
    )
    strips = "".join(
        path(f"M{240 + i * 32} 330H{272 + i * 32}V372A16 15 0 0 1 {240 + i * 32} 372Z", fill="#ff4f7d" if i % 2 == 0 else "#ffffff")
        for i in range(5)
    )
    sweets = "".join(
        circle(x, y + 5, 24, fill="#5a1030", opacity=0.35)
        + circle(x, y, 24, fill=colour)
        + ellipse(x - 8, y - 9, 8, 5, -30, fill="#ffffff", opacity=0.8)
        for x, y, colour in (
            (170, 214, "#ffcf26"),
            (245, 150, "#55cf3a"),
            (395, 150, "#7fd4ff"),
            (470, 214, "#b457f5"),
            (320, 76, "#ff4a54"),
        )
    )
    return "".join(
        [
            rect(430, 30, 70, 150, 14, fill="#c9762a"),
            rect(420, 16, 90, 36, 16, fill="#ffffff"),
            rect(64, 250, 512, 350, 34, fill="#9a4f14"),
            rect(64, 250, 512, 340, 34, fill=linear((0, "#ffdf98"), (1, "#eda54a"))),
            path(roof, fill="#8f1d4d", transform="translate(0 16)"),
            path(roof, fill=linear((0, "#ffb3c8"), (1, "#ff4f7d"))),
            path(icing, fill="#e2a0b8", transform="translate(0 8)"),
            path(icing, fill="#ffffff"),
            sweets,
            circle(320, 218, 52, fill="#ffffff"),
            circle(320, 218, 40, fill=linear((0, "#b9ecff"), (1, "#4fb4f5"))),
            path("M320 180V256M282 218H358", stroke="#ffffff", stroke_width=10),
            window(92),
            window(418),
            path("M256 600V440A64 62 0 0 1 384 440V600Z", fill="#7a3d0f"),
            path("M270 600V444A50 48 0 0 1 370 444V600Z", fill=linear((0, "#c27a4a"), (1, "#7d3d1d"))),
            circle(352, 520, 8, fill="#ffe45a"),
            group(strips, opacity=0.3, transform="translate(0 8)"),
            strips,
            rect(232, 318, 176, 22, 11, fill="#e0295f"),
        ]
    )


def village():
    """The bakery that the main page opens on, a path leading up to its door."""
    way = "M470 1310Q420 1420 560 1500Q720 1600 380 1920H860Q1000 1620 740 1480Q600 1400 610 1310Z"
    return "".join(
        [
            sky(),
            cloud(-40, 300, 1.6),
            cloud(820, 220, 1.7),
            cloud(560, 560, 1),
            cloud(40, 640, 1.2),
            hill(130, 1330, 560, 430, "#d9a6ff", "#b27af0"),
            hill(990, 1330, 560, 400, "#ffa9d6", "#e879bd"),
            hill(540, 1800, 1000, 580, "#a8efc0", "#4fc3a1"),
            path(way, fill="#fff0d0"),
            path(way, fill="none", stroke="#ffffff", stroke_width=12, opacity=0.7),
            lolly_tree(120, 1180, 1.5, "#7fd4ff", 0.01),
            lolly_tree(970, 1200, 1.4, "#ffc93a", 0.01),
            group(bakery(), transform="translate(188 668) scale(1.1)"),
            lolly_tree(90, 1480, 1.3, "#ff6f9f", 0.01),
            lolly_tree(1000, 1500, 1.3, "#b457f5", 0.01),
            sparkles(26, 200),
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
register("backdrop_home", village(), WIDTH, HEIGHT, file="own")
