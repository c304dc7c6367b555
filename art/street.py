"""The bakery's street, on which the main page and the loading screen stand. All at 1080 x 1920 units."""

import math
import random

from kit import NIGHT, awning, picture, slab, sparkle, text
from look import COLOURS
from svgkit import blur, circle, clip, ellipse, group, linear, mix, path, radial, rect, register, rounded_polygon

WIDTH, HEIGHT = 1080, 1920


def sky(low="#ffd0e4"):
    beams = "".join(
        f"M760 -60L{760 + 2600 * math.cos(a):.0f} {-60 + 2600 * math.sin(a):.0f}L{760 + 2600 * math.cos(a + 0.09):.0f} {-60 + 2600 * math.sin(a + 0.09):.0f}Z"
        for a in (0.55 + i * 0.24 for i in range(10))
    )
    return "".join(
        [
            rect(0, 0, WIDTH, HEIGHT, fill=linear((0, "#1f8fff"), (0.2, "#4fb0ff"), (0.4, "#a6b8ff"), (0.56, "#f0b8f5"), (0.7, low))),
            circle(760, -60, 1300, fill=radial((0, "#ffffff"), (0.12, "#fffdf0", 0.75), (0.4, "#ffffff", 0.28), (1, "#ffffff", 0))),
            path(beams, fill="#ffffff", opacity=0.1),
        ]
    )


def cloud(x, y, size, opacity=0.95):
    puffs = "".join(circle(*c) for c in ((40, 74, 34), (84, 48, 46), (138, 38, 56), (192, 60, 42), (226, 80, 26))) + rect(
        14, 72, 236, 34, 17
    )
    lit = "".join(circle(*c) for c in ((42, 66, 26), (86, 40, 38), (138, 30, 46), (190, 52, 33)))
    return group(
        group(puffs, fill="#d8d4ff"),
        group(puffs, fill="#ffffff", transform="translate(0 -7)"),
        group(lit, fill="#ffffff"),
        transform=f"translate({x} {y}) scale({size})",
        opacity=opacity,
    )


def peak(x, y, w, h, cone, icing):
    """A mountain of ice cream."""
    body = rounded_polygon([(x - w / 2, y), (x, y - h), (x + w / 2, y)], w * 0.12)
    a = 0.3  # How far the icing comes down.
    left, right, low = x - w / 2 * a, x + w / 2 * a, y - h * (1 - a)
    drips = "".join(
        f"Q{left + (i + 0.5) * (right - left) / 5:.0f} {low + h * (0.14 if i % 2 else 0.08):.0f} {left + (i + 1) * (right - left) / 5:.0f} {low:.0f}"
        for i in range(5)
    )
    cap = f"M{left} {low}{drips}L{x + w * 0.05} {y - h + w * 0.04}Q{x} {y - h - w * 0.02} {x - w * 0.05} {y - h + w * 0.04}Z"
    return path(body, fill=linear((0, mix(cone, "#ffffff", 0.4)), (1, cone))) + path(
        cap, fill=icing, stroke=icing, stroke_width=10, stroke_linejoin="round"
    )


def floss_tree(x, y, size, colour, dark):
    """Candyfloss on a striped stick; (x, y) is its foot."""
    puffs = ((0, -150, 58), (-48, -122, 44), (48, -122, 44), (-26, -182, 42), (30, -184, 40), (0, -104, 48))
    return group(
        ellipse(0, 0, 60, 12, fill=NIGHT, opacity=0.2),
        rect(-9, -110, 18, 112, 9, fill=linear((0, "#f3c9de"), (1, "#ffffff"), x2=1, y2=0)),
        *[rect(-9, -84 + i * 26, 18, 10, fill=colour, opacity=0.8) for i in range(3)],
        group(*[circle(*p) for p in puffs], fill=dark, transform="translate(0 8)"),
        group(*[circle(*p) for p in puffs], fill=colour),
        *[circle(px - r * 0.15, py - r * 0.2, r * 0.72, fill=mix(colour, "#ffffff", 0.28)) for px, py, r in puffs[:5]],
        *[ellipse(px - r * 0.3, py - r * 0.45, r * 0.3, r * 0.18, -30, fill="#ffffff", opacity=0.75) for px, py, r in puffs[:5]],
        transform=f"translate({x} {y}) scale({size})",
    )


def lolly(x, y, size, colour, dark):
    """(x, y) is the foot of its stick."""
    turns = [(i * 3.4, i * 0.42) for i in range(1, 16)]
    spiral = "M0 -170" + "".join(f"L{r * math.cos(a):.1f} {-170 + r * math.sin(a):.1f}" for r, a in turns)
    return group(
        ellipse(0, 0, 40, 9, fill=NIGHT, opacity=0.2),
        rect(-7, -130, 14, 132, 7, fill=linear((0, "#e6cfe6"), (0.6, "#ffffff"), x2=1, y2=0)),
        circle(0, -164, 58, fill=dark),
        circle(0, -170, 58, fill=linear((0, mix(colour, "#ffffff", 0.45)), (1, colour))),
        path(spiral, fill="none", stroke="#ffffff", stroke_width=10, stroke_linecap="round", stroke_linejoin="round", opacity=0.9),
        path("M-42 -192Q-30 -216 -4 -220", fill="none", stroke="#ffffff", stroke_width=9, stroke_linecap="round", opacity=0.85),
        transform=f"translate({x} {y}) scale({size})",
    )


def bush(x, y, size, seed=1, colour="#5fd08a"):
    chance = random.Random(seed)
    puffs = ((-70, -26, 38), (-30, -52, 48), (24, -58, 50), (70, -30, 40), (0, -24, 50))
    blossoms = [(chance.randint(-84, 84), chance.randint(-86, -16)) for _ in range(9)]
    return group(
        ellipse(0, 4, 108, 16, fill=NIGHT, opacity=0.18),
        group(*[circle(*p) for p in puffs], rect(-104, -30, 208, 32, 16), fill=mix(colour, "#0d6a5a", 0.45), transform="translate(0 4)"),
        group(*[circle(*p) for p in puffs], fill=colour),
        *[circle(px - 5, py - 9, r * 0.72, fill=mix(colour, "#e8ff9a", 0.35)) for px, py, r in puffs],
        *[
            group(
                *[
                    circle(bx + 6 * math.cos(k * 1.257), by + 6 * math.sin(k * 1.257), 5, fill=("#ffffff", "#ff8fc0", "#fff08a")[i % 3])
                    for k in range(5)
                ],
                circle(bx, by, 4, fill="#ffb02e"),
            )
            for i, (bx, by) in enumerate(blossoms)
            if any(math.hypot(bx - px, by - py) < r - 8 for px, py, r in puffs)
        ],
        transform=f"translate({x} {y}) scale({size})",
    )


def lamp(x, y, size=1):
    return group(
        circle(0, -262, 120, fill=radial((0, "#fff3b0", 0.8), (1, "#fff3b0", 0))),
        ellipse(0, 0, 34, 8, fill=NIGHT, opacity=0.2),
        rect(-7, -230, 14, 230, 7, fill=linear((0, "#6a3fc0"), (0.4, "#b48cff"), (1, "#5a2fb5"), x2=1, y2=0)),
        rect(-20, -18, 40, 18, 8, fill="#5a2fb5"),
        rect(-24, -240, 48, 14, 7, fill="#5a2fb5"),
        circle(0, -266, 32, fill=radial((0, "#ffffff"), (0.6, "#fff0a0"), (1, "#ffc94a"))),
        path("M-26 -292Q0 -324 26 -292Z", fill="#5a2fb5", stroke="#5a2fb5", stroke_width=8, stroke_linejoin="round"),
        transform=f"translate({x} {y}) scale({size})",
    )


def bunting(x0, y0, x1, y1, sag, count):
    at = lambda t: (x0 + (x1 - x0) * t, y0 + (y1 - y0) * t + 4 * sag * t * (1 - t))
    flags = ""
    names = ("red", "yellow", "blue", "purple", "green", "orange")
    for i in range(count):
        (ax, ay), (bx, by) = at((i + 0.12) / count), at((i + 0.88) / count)
        mx, my = (ax + bx) / 2, (ay + by) / 2 + 42
        light, main = COLOURS[names[i % 6]][:2]
        flags += path(rounded_polygon([(ax, ay), (bx, by), (mx, my)], 5), fill=linear((0, main), (1, light)))
    line = "M" + "L".join(f"{px:.1f} {py:.1f}" for px, py in (at(i / 24) for i in range(25)))
    return path(line, fill="none", stroke="#ffffff", stroke_width=6, stroke_linecap="round") + flags


def frosting(cx, top, low, w, drips, light, main, deep, seed=3, dome=24):
    """One tier of piped cream with a dripping hem."""
    chance = random.Random(seed)
    h, x0, x1, step = low - top, cx - w / 2, cx + w / 2, w / drips
    hem = "".join(f"A{step / 2:.1f} {chance.randint(18, 46)} 0 0 1 {x1 - (i + 1) * step:.1f} {low}" for i in range(drips))
    shape = (
        f"M{x0} {low}C{x0 - 34} {low - h * 0.55:.0f} {x0 + w * 0.06:.0f} {top + h * 0.12:.0f} {x0 + w * 0.26:.0f} {top}Q{cx} {top - dome} {x1 - w * 0.26:.0f} {top}"
        f"C{x1 - w * 0.06:.0f} {top + h * 0.12:.0f} {x1 + 34} {low - h * 0.55:.0f} {x1} {low}{hem}Z"
    )
    folds = ""
    for i in range(1, 6):
        x, lean = x0 + i * w / 6, w * 0.07 * (1 - abs(i - 2.6) / 6)
        folds += f"M{x - 10:.0f} {low + 50}Q{x + lean * 0.4:.0f} {top + h * 0.42:.0f} {x + lean * 2:.0f} {top + 14}Q{x + lean * 1.1:.0f} {top + h * 0.5:.0f} {x + 20:.0f} {low + 50}Z"
    return "".join(
        [
            path(shape, fill=mix(deep, "#5a1040", 0.35), transform="translate(0 13)"),
            path(shape, fill=linear((0, light), (0.45, main), (1, deep))),
            group(
                path(folds, fill=deep, opacity=0.45),
                path(folds, fill="#ffffff", opacity=0.4, transform="translate(-13 0)"),
                clip_path=clip(path(shape)),
            ),
            path(
                f"M{x0 + 14} {low - 30}Q{x0 + 14} {top + h * 0.42:.0f} {x0 + w * 0.2:.0f} {top + 24}",
                fill="none",
                stroke="#ffffff",
                stroke_width=14,
                stroke_linecap="round",
                opacity=0.85,
            ),
        ]
    )


def sprinkles(cx, top, low, w, count, seed):
    chance, out = random.Random(seed), ""
    colours = ("#ffffff", "#fff08a", "#7fd4ff", "#b6f27a", "#e3a6ff", "#ffc58a")
    for i in range(count):
        x, y = cx - w / 2 + (i + chance.random()) * w / count, chance.uniform(top, low)
        out += rect(x - 12, y - 5, 24, 10, 5, fill=colours[i % 6], transform=f"rotate({chance.randint(0, 170)} {x:.0f} {y:.0f})")
    return out


def shop_window(x, y, w, h, goods):
    """Warm light, two shelves of what the bakery sells."""
    shelves = ""
    for row, names in enumerate(goods):
        base = y + h * (row + 1) / 2 - 16
        shelves += rect(x + 12, base, w - 24, 10, 5, fill="#b0692a") + rect(x + 12, base, w - 24, 4, 2, fill="#e9a860")
        shelves += "".join(
            picture(name, x + 12 + (i + 0.5) * (w - 24) / len(names), base - size * 0.46, size) for i, (name, size) in enumerate(names)
        )
    return "".join(
        [
            rect(x - 14, y - 10, w + 28, h + 30, 30, fill="#8a4a1a"),
            rect(x - 14, y - 16, w + 28, h + 30, 30, fill=linear((0, "#ffffff"), (1, "#f5dcef"))),
            rect(x, y, w, h, 20, fill=linear((0, "#ffe9a0"), (0.6, "#ffcf70"), (1, "#ffb850"))),
            circle(x + w / 2, y + h * 0.3, w * 0.6, fill=radial((0, "#fffbe0", 0.9), (1, "#fff0b0", 0))),
            shelves,
            path(f"M{x + 14} {y + h - 20}L{x + w * 0.55} {y + 6}H{x + w * 0.8}L{x + 14} {y + h - 4}Z", fill="#ffffff", opacity=0.2),
            rect(x - 26, y + h + 8, w + 52, 34, 12, fill="#a34a7a"),
            rect(x - 26, y + h + 2, w + 52, 32, 12, fill=linear((0, "#ffa6c8"), (1, "#f0629a"))),
            *[circle(x - 8 + i * (w + 16) / 7, y + h + (0 if i % 2 else -7), 15, fill="#4fc380") for i in range(8)],
            *[circle(x + 2 + i * (w - 4) / 6, y + h - 9 + (i % 2) * 6, 9, fill=("#ffffff", "#ffd83a", "#ff6f9f")[i % 3]) for i in range(7)],
        ]
    )


def bakery(name):
    """Stands on the ground at (540, 1340); 860 wide, 830 high with its cherry."""
    pink, rose, cream = ("#ffd3e2", "#ff9dbf", "#f2679b"), ("#ffc2d6", "#ff86ae", "#e4508a"), ("#ffffff", "#fff1f8", "#f3c6e0")
    corner = lambda x: "".join(circle(x, y, 17, fill="#e9c0d8") + circle(x, y - 4, 17, fill="#ffffff") for y in range(960, 1330, 30))
    door = "M468 1336V1150A72 74 0 0 1 612 1150V1336Z"
    return "".join(
        [
            ellipse(540, 1340, 470, 34, fill=NIGHT, opacity=0.28, filter=blur(10)),
            rect(170, 880, 740, 462, 30, fill="#8a4413"),
            rect(170, 880, 740, 452, 30, fill=linear((0, "#e0944a"), (0.3, "#f7c37c"), (1, "#e9a04e"))),
            *[rect(200 + i * 96 + (j % 2) * 48, 1030 + j * 62, 64, 8, 4, fill="#d18838", opacity=0.5) for j in range(5) for i in range(7)],
            corner(176) + corner(904),
            rect(150, 1312, 780, 34, 14, fill="#8f5ac0") + rect(150, 1306, 780, 30, 14, fill=linear((0, "#e6d0ff"), (1, "#b98aff"))),
            shop_window(
                222,
                1078,
                186,
                176,
                ([("macaron_r", 62), ("macaron_y", 62), ("macaron_b", 62)], [("ITEMMATCH", 82), ("LIFE2_AROUND_1", 78)]),
            ),
            shop_window(
                672, 1078, 186, 176, ([("cookie", 60), ("doughnut", 62), ("cookie", 60)], [("LIFE2_AROUND_1", 78), ("ITEMMATCH", 82)])
            ),
            path(door, fill="#7a3d0f", stroke="#ffffff", stroke_width=22, stroke_linejoin="round"),
            path(door, fill=linear((0, "#ffdf9a"), (0.5, "#ffc060"), (1, "#d9803a"))),
            path("M486 1336V1152A54 56 0 0 1 594 1152V1336Z", fill="#b04a7a", opacity=0.25),
            # Roof: three tiers of cream and a cherry.
            frosting(540, 770, 930, 880, 11, *pink, seed=5),
            sprinkles(540, 810, 900, 780, 13, 4),
            frosting(540, 650, 800, 640, 8, *cream, seed=8),
            sprinkles(540, 690, 775, 540, 9, 6),
            frosting(540, 548, 684, 390, 6, *rose, seed=2, dome=50),
            circle(540, 510, 62, fill="#8f0f35"),
            circle(540, 503, 62, fill=radial((0, "#ff9aa4"), (0.45, "#f5304f"), (1, "#b00f38"), cx=0.36, cy=0.3, r=0.8)),
            ellipse(516, 478, 18, 11, -35, fill="#ffffff", opacity=0.9),
            path("M544 450Q552 400 596 384", fill="none", stroke="#4a8a2a", stroke_width=10, stroke_linecap="round"),
            path("M560 416Q590 430 616 408Q592 388 560 416Z", fill="#6fce4a"),
            awning(150, 966, 780, strip=60, height=112),
            slab(325, 896, 430, 118, "purple", 40),
            text(540, 955, name, 74, COLOURS["purple"][3]),
        ]
    )


def ground():
    way = "M430 1330Q440 1420 330 1520Q160 1680 120 1940H960Q920 1680 750 1520Q640 1420 650 1330Z"
    chance = random.Random(11)
    stones = "".join(
        ellipse(x, y, 34 * s, 15 * s, fill="#f3d2b0", opacity=0.8)
        for x, y, s in (
            (540, 1372, 0.7),
            (480, 1410, 0.8),
            (606, 1424, 0.85),
            (532, 1460, 0.9),
            (420, 1490, 1),
            (660, 1500, 1),
            (540, 1540, 1.1),
            (380, 1590, 1.2),
            (700, 1610, 1.2),
            (530, 1660, 1.3),
            (300, 1720, 1.4),
            (770, 1730, 1.4),
            (530, 1790, 1.5),
        )
    )
    blades = "".join(
        path(
            f"M{x} {y}q3 -16 8 -20M{x} {y}q-3 -14 -9 -16M{x} {y}v-20",
            fill="none",
            stroke="#3fb07a",
            stroke_width=4,
            stroke_linecap="round",
            opacity=0.6,
        )
        for x, y in ((chance.choice((chance.randint(20, 230), chance.randint(850, 1060))), chance.randint(1400, 1880)) for _ in range(26))
    )
    return "".join(
        [
            ellipse(540, 1940, 1150, 680, fill=linear((0, "#b4f2b0"), (0.25, "#7fdda0"), (0.8, "#3fb98e"))),
            ellipse(540, 1940, 1150, 680, fill="none", stroke="#dcffd0", stroke_width=8, opacity=0.7),
            path(way, fill="#dcae86", transform="translate(0 6)"),
            path(way, fill=linear((0, "#fff3dc"), (1, "#ffe0bd"))),
            stones,
            blades,
        ]
    )


def backdrop():
    """All of the street but sky, clouds and baker: as wide as the screen, standing on its lower edge."""
    return "".join(
        [
            peak(90, 1330, 560, 600, "#b48af0", "#ffffff"),
            peak(980, 1330, 600, 660, "#f08fca", "#ffffff"),
            peak(300, 1330, 420, 420, "#d6a0f0", "#ffffff"),
            ellipse(120, 1400, 520, 250, fill=linear((0, "#dcb6ff"), (1, "#b78af0"))),
            ellipse(980, 1400, 520, 270, fill=linear((0, "#ffc0e0"), (1, "#f08cc8"))),
            *[
                floss_tree(x, y, s, *c)
                for x, y, s, c in (
                    (44, 1240, 0.62, ("#ffc2de", "#d982b8")),
                    (128, 1215, 0.5, ("#d8c2ff", "#a98ae0")),
                    (1010, 1230, 0.6, ("#c2e6ff", "#88b8e8")),
                    (930, 1200, 0.46, ("#ffd9b0", "#e0a878")),
                )
            ],
            ground(),
            floss_tree(70, 1420, 1.12, "#ff9fc8", "#c95a98"),
            floss_tree(1016, 1430, 1.12, "#b99aff", "#7a58cc"),
            bakery("Quillow"),
            bunting(30, 1060, 170, 960, 26, 4),
            bunting(910, 960, 1050, 1060, 26, 4),
            lamp(30, 1470, 1.5),
            lamp(1050, 1470, 1.5),
            bush(210, 1368, 0.85, 2),
            bush(880, 1368, 0.85, 5),
            lolly(150, 1560, 0.9, "#ffcf26", "#cf7600"),
            lolly(940, 1570, 0.9, "#2f9bff", "#0d4fb5"),
            bush(60, 1700, 1.25, 7, "#57c98c"),
            bush(1030, 1710, 1.3, 9, "#57c98c"),
            *[
                sparkle(x, y, s, opacity=0.8)
                for x, y, s in ((250, 470, 18), (840, 520, 22), (700, 400, 14), (380, 560, 14), (160, 860, 14), (930, 840, 18))
            ],
        ]
    )


def bear(x, y, size, mood="happy"):
    """(x, y) is where it stands."""
    foot = (
        lambda dx: ellipse(x + dx * size, y - size * 0.045, size * 0.15, size * 0.085, fill="#8a4512")
        + ellipse(x + dx * size, y - size * 0.065, size * 0.15, size * 0.085, fill="#e9a352")
        + ellipse(x + dx * size, y - size * 0.055, size * 0.08, size * 0.045, fill="#ffd9a8")
    )
    return (
        ellipse(x, y, size * 0.4, size * 0.05, fill=NIGHT, opacity=0.35, filter=blur(5))
        + picture(f"baker_{mood}", x, y - size * 0.66, size)
        + foot(-0.16)
        + foot(0.16)
    )


def half(art):
    """For soft pictures that the game shows twice as large."""
    return group(art, transform="scale(0.5)")


TOP = 360  # Above it the street has nothing but sky.
register("sky_home", half(sky()), WIDTH / 2, HEIGHT / 2, file="own")
register("street", group(backdrop(), transform=f"translate(0 {-TOP})"), WIDTH, HEIGHT - TOP, file="own")
register("cloud", cloud(4, 28, 1, 1), 260, 140)
register("baker_standing", bear(140, 335, 250), 280, 352)
register("baker_standing_blink", bear(140, 335, 250, "blink"), 280, 352)
