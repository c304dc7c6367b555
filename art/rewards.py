"""What players are given: rewards, chests, savings, and the tasks of the day."""

from icons import coin, gold_star, life_heart, moves_sign
from items import bomb, pop, rocket
from look import COLOURS
from svgkit import circle, ellipse, linear, mix, path, place, radial, rect, register
from tools import column, hammer, row, shuffle

REWARD = 200  # Width of the large pictures; popups show most of them at 0.4 to 0.55.


def register_reward(name, art, size=REWARD):
    edge = size * 0.06  # Room for the glow of items.
    register(name, place(art, edge, edge, size - 2 * edge), size, size)


def coin_pile():
    return "".join(place(coin(), x, y, 66) for x, y in ((2, 58), (60, 58), (31, 48), (12, 26), (52, 26), (32, 0)))


def pair(back, front):
    return place(back, 0, 0, 84) + place(front, 44, 44, 84)


def chest(is_golden=False):
    """A cake-box treasure chest with a star."""
    body = "M10 62H118V104Q118 120 102 120H26Q10 120 10 104Z"
    gold = linear((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#e08a10"))
    pink = linear((0, "#ffc1d8"), (0.5, "#ff7fb0"), (1, "#f0488c"))
    dome, trim, edge, trim_edge = (gold, pink, "#b35a00", "#7a1846") if is_golden else (pink, gold, "#7a1846", "#b35a00")
    wall = linear((0, "#ffd24a"), (1, "#e08a10")) if is_golden else linear((0, "#ff7fb0"), (1, "#d12a70"))
    return "".join(
        [
            path(body, fill=edge, transform="translate(0 6)"),
            path("M8 62Q8 20 40 20H88Q120 20 120 62Z", fill=dome),
            rect(34, 21, 12, 41, fill=trim),
            rect(82, 21, 12, 41, fill=trim),
            ellipse(30, 32, 9, 4, -25, fill="#ffffff", opacity=0.8),
            path(body, fill=wall),
            rect(34, 62, 12, 58, fill=trim),
            rect(82, 62, 12, 58, fill=trim),
            rect(8, 58, 112, 12, 6, fill=trim_edge),
            rect(8, 55, 112, 12, 6, fill=trim),
            place(gold_star(), 40, 36, 48),
        ]
    )


def piggy_bank(coins):
    """The more coins, the fuller the pig."""
    light, main, deep, edge = "#ffd0e0", "#ff9abc", "#f26a98", "#a31f52"
    size = (0.78, 0.9, 1)[coins - 1]
    ears = "M34 34L26 8L56 20ZM80 20L108 10L100 36Z"
    pig = "".join(
        [
            rect(30, 100, 20, 24, 8, fill=edge),
            rect(80, 100, 20, 24, 8, fill=edge),
            path(ears, fill=deep, stroke=deep, stroke_width=7, stroke_linejoin="round"),
            ellipse(66, 74, 56, 46, fill=edge),
            ellipse(66, 68, 56, 46, fill=radial((0, light), (0.5, main), (1, deep), cx=0.38, cy=0.28, r=0.8)),
            rect(48, 22, 36, 9, 4.5, fill="#7a1846"),
            ellipse(50, 76, 19, 14, fill=deep),
            ellipse(50, 73, 19, 14, fill=light),
            ellipse(43, 73, 3.5, 5, fill=edge),
            ellipse(57, 73, 3.5, 5, fill=edge),
            ellipse(30, 56, 5.5, 7.5, fill="#3a2450"),
            circle(28.5, 53, 2.2, fill="#ffffff"),
            ellipse(72, 56, 5.5, 7.5, fill="#3a2450"),
            circle(70.5, 53, 2.2, fill="#ffffff"),
            ellipse(92, 44, 12, 5, 30, fill="#ffffff", opacity=0.7),
        ]
    )
    tokens = "".join(place(coin(), x, y, 40) for x, y in ((88, 88), (2, 90), (46, 94))[:coins])
    return place(coin(), 50, -8, 38) + place(pig, 64 - 64 * size, 124 - 124 * size, 128 * size) + tokens


def glow(colour):
    light = COLOURS[colour][0]
    return circle(128, 128, 128, fill=radial((0, "#ffffff"), (0.35, mix(light, "#ffffff", 0.4), 0.8), (1, light, 0)))


PRIZES = {
    "reward_heart_unlimited": life_heart(endless=True),
    "reward_heart": life_heart(),
    "reward_rocket": place(rocket(45), 8, 3, 117),
    "reward_bomb": bomb(),
    "reward_rainbow": pop(None),
    "reward_hammer": hammer(),
    "reward_cast": column(),
    "reward_dart": row(),
    "reward_magicwand": shuffle(),
    "reward_coin": coin_pile(),
    "reward_coin_single": coin(),
    "box_jackpot": chest(),
}
for name, art in PRIZES.items():
    register_reward(name, art)
register("linebreaker", rocket(45), margin=16)
register("rainbow_rb", pop(None), margin=16)

register("chest", place(chest(), 0, 0, 256), 256, 256, margin=16)
register("big_chest", place(chest(is_golden=True), 0, 0, 256), 256, 256, margin=16)
for number in (1, 2, 3):
    register(f"icon_piggybank0{number}", piggy_bank(number), margin=8)
for name, colour in {"heart": "red", "rocket": "orange", "bomb": "blue", "rainbow": "yellow"}.items():
    register(f"glow_{name}", glow(colour), 256, 256)

TASKS = {
    "rocket": rocket(45),
    "bomb": bomb(),
    "rainbow": pop(None),
    "rocket2": pair(rocket(45), rocket(45)),
    "rocketbomb": pair(rocket(45), bomb()),
    "rocketrainbow": pair(rocket(45), pop(None)),
    "bomb2": pair(bomb(), bomb()),
    "bombrainbow": pair(bomb(), pop(None)),
    "rainbow2": pair(pop(None), pop(None)),
    "moves": moves_sign(),
    "stars": gold_star(),
}
for name, art in TASKS.items():
    register_reward(f"icon_{name}_dm", art, 112)
    register_reward(f"img_{name}_dm", art)
    register_reward(f"icon_{name}_play_dm", art, 112)
