"""The daily wheel: what stands, what turns, and the light that stays. At rest a border between two slices points up."""

import math

from icons import coin, gold_star
from kit import NIGHT, slab
from look import COLOURS
from svgkit import blur, circle, ellipse, group, linear, mix, path, place, radial, register, rounded_polygon

RIM, DISC, HUB = 920, 764, 216  # Widths.
LAMPS = 416  # From the middle.
SLICES = 8
PASTEL = [COLOURS[name] for name in ("red", "yellow", "green", "blue")]
GOLDEN = [("#fff0c4", "#ffd95e", "#ffe07a", "#e0a020"), ("#ffcf3a", "#f79a12", "#ffb31f", "#c97a0a")]


def at(middle, radius, turn):
    """A point as the clock's hand shows it."""
    angle = math.radians(turn)
    return round(middle + radius * math.sin(angle), 2), round(middle - radius * math.cos(angle), 2)


def sector(middle, radius, start, end):
    (x0, y0), (x1, y1) = at(middle, radius, start), at(middle, radius, end)
    return f"M{middle} {middle}L{x0} {y0}A{radius} {radius} 0 0 1 {x1} {y1}Z"


def lamp(x, y, edge, light):
    """While it is out."""
    return circle(x, y + 3, 18, fill=edge, opacity=0.55) + circle(x, y, 17, fill=linear((0, mix(light, "#ffffff", 0.5)), (1, light)))


def lamplight():
    glow = radial((0, "#ffffff"), (0.3, "#fff3a8", 0.85), (0.6, "#ffd95e", 0.3), (1, "#ffd95e", 0))
    return circle(40, 40, 40, fill=glow) + circle(40, 40, 17, fill="#ffffff")


def rim(light, main, deep, edge):
    middle, outer = RIM / 2, RIM / 2 - 8
    ring = lambda r, width, **look: circle(middle, middle, r, fill="none", stroke_width=width, **look)
    return "".join(
        [
            circle(middle, middle + 17, outer, fill=mix(edge, NIGHT, 0.35)),
            circle(middle, middle, outer, fill=linear((0, light), (0.45, main), (1, deep))),
            ring(outer - 5, 6, stroke=linear((0, "#ffffff", 0.95), (0.5, "#ffffff", 0.35), (1, "#ffffff", 0.1))),
            ring(outer - 36, 50, stroke=linear((0, deep, 0.3), (1, light, 0.35))),
            circle(middle, middle + 4, DISC / 2 + 12, fill=edge),
            ring(DISC / 2 + 5, 12, stroke=linear((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#c9780f"))),
            *[lamp(*at(middle, LAMPS, turn * 22.5 + 11.25), edge, light) for turn in range(16)],
        ]
    )


def disc(colours):
    """With a peg at each border, which flicks the pointer."""
    middle, radius, turn = DISC / 2, DISC / 2 - 4, 360 / SLICES
    slices, pegs = [], []
    for i in range(SLICES):
        light, main, deep, edge = colours[i % len(colours)]
        slices.append(path(sector(middle, radius, i * turn, (i + 1) * turn), fill=mix(light, "#ffffff", 0.22)))
        slices.append(path(sector(middle, radius, i * turn, i * turn + 5), fill=main, opacity=0.22))
        x, y = at(middle, radius, i * turn)
        slices.append(f'<line x1="{middle}" y1="{middle}" x2="{x}" y2="{y}" stroke="#ffffff" stroke-width="7"/>')
        x, y = at(middle, radius - 16, i * turn)
        pegs.append(circle(x, y + 4, 12, fill="#8f4f05") + circle(x, y, 12, fill=radial((0, "#fffbe0"), (0.5, "#ffc93a"), (1, "#d98a10"), cx=0.4, cy=0.3)))
    shade = radial((0, "#ffffff", 0.55), (0.42, "#ffffff", 0.1), (0.72, "#ffffff", 0), (0.88, "#5a2a6e", 0.03), (1, "#5a2a6e", 0.34))
    return "".join(slices) + circle(middle, middle, radius, fill=shade) + "".join(pegs)


def gloss():
    """The room's light on the disc."""
    middle, radius = DISC / 2, DISC / 2 - 12
    (x0, y0), (x1, y1) = at(middle, radius, -76), at(middle, radius, 76)
    crescent = f"M{x0} {y0}A{radius} {radius} 0 0 1 {x1} {y1}Q{middle} {middle - 330} {x0} {y0}Z"
    return path(crescent, fill=linear((0, "#ffffff", 0.5), (1, "#ffffff", 0.04)))


def wedge():
    """Lights up the slice that wins."""
    middle, radius, half = DISC / 2, DISC / 2 - 4, 180 / SLICES
    light = radial((0, "#ffffff", 0.2), (0.6, "#fff6c0", 0.75), (1, "#ffffff", 1), cx=0.5, cy=1, r=1)
    return group(path(sector(middle, radius, -half, half), fill=light), transform=f"translate({160 - middle} 0)")


def hub(sign):
    return "".join(
        [
            circle(108, 124, 96, fill=NIGHT, opacity=0.28, filter=blur(8)),
            circle(108, 118, 98, fill="#8f4f05"),
            circle(108, 106, 98, fill=linear((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#e08a10"))),
            circle(108, 106, 94, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.6),
            circle(108, 108, 77, fill="#c9780f"),
            circle(108, 110, 75, fill=linear((0, "#ffffff"), (1, "#ffeccf"))),
            place(sign, 46, 44, 124),
        ]
    )


def pointer():
    """Hangs on its star and points down."""
    drop = rounded_polygon([(12, 22), (112, 22), (62, 136)], 24)
    return "".join(
        [
            path(drop, fill=NIGHT, opacity=0.35, transform="translate(0 14)", filter=blur(5)),
            path(drop, fill="#8f1238", stroke="#8f1238", stroke_width=14, stroke_linejoin="round", transform="translate(0 7)"),
            path(drop, fill=linear((0, "#ff9a94"), (1, "#e32343")), stroke="#ffffff", stroke_width=9, stroke_linejoin="round"),
            place(gold_star(), 30, 14, 64),
        ]
    )


def foot():
    leg = "M190 0Q180 130 96 214H504Q420 130 410 0Z"
    return "".join(
        [
            ellipse(300, 268, 300, 22, fill=NIGHT, opacity=0.55, filter=blur(9)),
            path(leg, fill=linear((0, "#a32d5c"), (0.6, "#ff7fa6"), (1, "#ff9dbf"))),
            slab(20, 196, 560, 54, "yellow", 27),
        ]
    )


def small_wheel(rim_colours, colours, sign):
    wheel = (
        place(rim(*rim_colours), 0, 0, 128 * 128 / RIM)
        + place(disc(colours), 64 - 64 * DISC / RIM, 64 - 64 * DISC / RIM, 128 * 128 / RIM)
        + place(hub(sign), 40, 41, 48 * 128 / HUB)
    )
    return place(wheel, 2, 1, 124)  # With room for its lower lip.


PINK_RIM, PURPLE_RIM = ("#ffc4d6", "#ff7fa6", "#f0457f", "#a31f52"), ("#e3c8ff", "#a877ff", "#7a45e0", "#4a2499")

for name, rim_colours, colours, sign in (("daily", PINK_RIM, PASTEL, gold_star()), ("bonus", PURPLE_RIM, GOLDEN, coin())):
    register({"daily": "spin_bg", "bonus": "spinbonus_bg"}[name], rim(*rim_colours), RIM, RIM + 20, file="own")
    register(f"spin_{name}", disc(colours), DISC, DISC, file="own")
    register(f"spin_center_{name}", hub(sign), HUB, 236)
    register({"daily": "icon_dailyspin", "bonus": "icon_coinspin"}[name], small_wheel(rim_colours, colours, sign))
register("spin_gloss", gloss(), DISC, DISC / 2, file="own")
register("spin_wedge", wedge(), 320, DISC / 2)
register("spin_foot", foot(), 600, 292)
register("spin_lamp", lamplight(), 80, 80)
register("spin_pin", pointer(), 124, 160)
