"""The daily wheel: lit rim, eight slices, hub. At rest a border between two slices points up."""

import math

from icons import coin, gold_star
from look import COLOURS
from svgkit import circle, linear, mix, path, place, radial, register

RIM, DISC, HUB = 560, 470, 132  # Widths in units.
PASTEL = [mix(COLOURS[name][0], "#ffffff", 0.25) for name in ("red", "yellow", "green", "blue")]


def rim(light, main, edge):
    middle = RIM / 2
    return "".join(
        [
            circle(middle, middle + 8, middle - 10, fill=edge),
            circle(middle, middle - 2, middle - 10, fill=linear((0, light), (1, main))),
            circle(middle, middle - 2, middle - 16, fill="none", stroke="#ffffff", stroke_width=5, opacity=0.6),
            circle(middle, middle, DISC / 2 + 2, fill=edge),
        ]
    )


def disc(colours):
    middle, radius, slices = DISC / 2, DISC / 2 - 3, []
    for i in range(8):
        x0, y0, x1, y1 = (middle + radius * f(math.radians(i * 45 - 90 + turn)) for turn in (0, 45) for f in (math.cos, math.sin))
        slices.append(
            path(
                f"M{middle} {middle}L{x0:.2f} {y0:.2f}A{radius} {radius} 0 0 1 {x1:.2f} {y1:.2f}Z",
                fill=colours[i % len(colours)],
                stroke="#ffffff",
                stroke_width=4,
            )
        )
    return "".join(slices) + circle(
        middle, middle, radius, fill=radial((0, "#ffffff", 0.5), (0.5, "#ffffff", 0), (0.9, "#5a2a6e", 0), (1, "#5a2a6e", 0.3))
    )


def hub(sign):
    return "".join(
        [
            circle(66, 72, 60, fill="#8f4f05"),
            circle(66, 64, 60, fill=linear((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#e08a10"))),
            circle(66, 64, 47, fill="#ffffff"),
            place(sign, 28, 24, 76),
        ]
    )


def lamp(lit):
    if not lit:
        return circle(16, 16, 11, fill="#ffd0e0")
    return circle(16, 16, 16, fill=radial((0, "#ffffff"), (0.5, "#fff3a8", 0.8), (1, "#fff3a8", 0))) + circle(16, 16, 10, fill="#fffbe0")


def pin():
    """Points down at the slice that wins."""
    drop = "M40 92C20 62 8 52 8 34A32 32 0 0 1 72 34C72 52 60 62 40 92Z"
    return (
        path(drop, fill="#8f1238", transform="translate(0 6)")
        + path(drop, fill=linear((0, "#ff9a94"), (1, "#e32343")), stroke="#ffffff", stroke_width=5)
        + circle(40, 34, 12, fill="#ffffff")
    )


def small_wheel(rim_colours, colours, sign):
    return (
        place(rim(*rim_colours), 0, 0, 128 * 128 / RIM)
        + place(disc(colours), 128 * 45 / RIM, 128 * 45 / RIM, 128 * 128 / RIM)
        + place(hub(sign), 38, 39, 50)
    )


PINK_RIM, PURPLE_RIM = ("#ffb3c8", "#ff4f7d", "#a31f52"), ("#d9b8ff", "#9f6bff", "#5a2fb5")
GOLDEN = ["#fff3b0", "#ffd95e"]

register("spin_bg", rim(*PINK_RIM), RIM, RIM)
register("spinbonus_bg", rim(*PURPLE_RIM), RIM, RIM)
register("spin_daily", disc(PASTEL), DISC, DISC)
register("spin_bonus", disc(GOLDEN), DISC, DISC)
register("spin_center_daily", hub(gold_star()), HUB, 134)
register("spin_center_bonus", hub(coin()), HUB, 134)
register("spin_lamp", lamp(lit=True), 32, 32)
register("spin_lamp_off", lamp(lit=False), 32, 32)
register("spin_pin", pin(), 80, 104)
register("icon_dailyspin", small_wheel(PINK_RIM, PASTEL, gold_star()))
register("icon_coinspin", small_wheel(PURPLE_RIM, GOLDEN, coin()))
