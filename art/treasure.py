"""The chests, in parts that move by themselves, what flies out of them, and the piggy bank."""

import dataclasses

from icons import coin, gold_star
from kit import NIGHT, doily
from svgkit import blur, circle, clip, ellipse, group, linear, path, place, radial, rect, register

GOLD = ((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#e08a10"))


@dataclasses.dataclass
class Chest:
    wall: tuple
    dome: tuple
    lid: tuple  # Open.
    shine: str
    edge: str
    trim: tuple
    trim_edge: str


PINK = Chest(
    wall=((0, "#ff8ab8"), (0.55, "#f2558f"), (1, "#d12a70")),
    dome=((0, "#ffc1d8"), (0.35, "#ff8fba"), (1, "#f0558f")),
    lid=((0, "#ffc1d8"), (0.5, "#ff7fb0"), (1, "#e0407f")),
    shine="#ff9cc6",
    edge="#7a1846",
    trim=GOLD,
    trim_edge="#8f4f05",
)
GOLDEN = Chest(
    wall=((0, "#ffe680"), (0.55, "#ffc22e"), (1, "#e08a10")),
    dome=((0, "#fff7c8"), (0.35, "#ffdf66"), (1, "#f5aa1e")),
    lid=((0, "#fff7c8"), (0.5, "#ffd548"), (1, "#ea9a12")),
    shine="#fff2a8",
    edge="#8f4f05",
    trim=((0, "#ffa9c8"), (0.5, "#f2457f"), (1, "#b01a58")),
    trim_edge="#7a1846",
)


def strap(x, y, h, trim):
    return rect(x, y, 62, h, 6, fill=linear(*trim)) + rect(x + 9, y + 12, 11, h - 24, 5, fill="#ffffff", opacity=0.5)


def chest_body(look):
    """The front, with its upper edge. 560 x 284."""
    wall = "M26 20H534V208Q534 264 478 264H82Q26 264 26 208Z"
    return "".join(
        [
            path(wall, fill=look.edge, transform="translate(0 16)"),
            path(wall, fill=linear(*look.wall)),
            ellipse(280, 252, 200, 40, fill=radial((0, look.shine, 0.7), (1, look.shine, 0))),
            strap(88, 30, 234, look.trim),
            strap(410, 30, 234, look.trim),
            rect(2, 14, 556, 54, 24, fill=look.trim_edge),
            rect(2, 2, 556, 54, 24, fill=linear(*look.trim)),
            rect(26, 11, 508, 12, 6, fill="#ffffff", opacity=0.7),
        ]
    )


def chest_lid(look):
    """Shut. 580 x 230; its lower edge lies on that of the body."""
    dome = "M12 214V150Q12 14 150 14H430Q568 14 568 150V214Z"
    inside = clip(path(dome))
    return "".join(
        [
            path(dome, fill=look.edge, transform="translate(0 12)"),
            path(dome, fill=linear(*look.dome)),
            group(strap(98, 0, 230, look.trim), strap(420, 0, 230, look.trim), clip_path=inside),
            path("M58 122Q66 52 150 46H262", fill="none", stroke="#ffffff", stroke_width=20, stroke_linecap="round", opacity=0.6),
            path(dome, fill="none", stroke="#ffffff", stroke_width=5, opacity=0.35),
        ]
    )


def chest_lid_open(look):
    """Seen from below, standing behind the body. 620 x 330."""
    lid = "M58 322L12 128Q12 12 122 12H498Q608 12 608 128L562 322Z"
    lining = "M98 322L60 140Q64 62 136 62H484Q556 62 560 140L522 322Z"
    return "".join(
        [
            path(lid, fill=look.edge, transform="translate(0 8)"),
            path(lid, fill=linear(*look.lid)),
            path("M46 128Q52 46 128 42H300", fill="none", stroke="#ffffff", stroke_width=12, stroke_linecap="round", opacity=0.55),
            path(lining, fill=linear((0, "#4a0f30"), (1, "#a8305f"))),
            ellipse(310, 300, 240, 150, fill=radial((0, "#ffe9a0", 0.9), (0.5, "#ffb84a", 0.45), (1, "#ffb84a", 0)), clip_path=clip(path(lining))),
        ]
    )


def chest_coins():
    """Heaped up; the body hides the lower half. 500 x 190."""
    places = ((10, 74), (386, 74), (80, 44), (316, 44), (198, 22), (140, 40), (258, 40), (40, 92), (356, 92), (112, 84), (284, 84), (198, 76))
    return "".join(place(coin(), x, y, 108) for x, y in places)


def prize_card():
    """Flies out of the chest, later into its counter. 272 x 360."""
    return "".join(
        [
            rect(0, 12, 272, 348, 44, fill="#c9780f"),
            rect(0, 0, 272, 348, 44, fill=linear((0, "#fff2a8"), (0.5, "#ffc93a"), (1, "#f0a01a"))),
            rect(14, 14, 244, 320, 32, fill=linear((0, "#ffffff"), (1, "#ffeccf"))),
            doily(136, 146, 104, "#fff6e6", "#f3dcb4"),
        ]
    )


def pig(mood):
    """It is the happier, the more it holds. Its belly is a window; the coins behind it are a picture of their own."""
    light, main, deep, edge = "#ffd6e4", "#ff9dbf", "#f06a9c", "#a31f52"
    leg = lambda x: rect(x, 300, 62, 76, 26, fill=edge) + rect(x, 294, 62, 70, 26, fill=linear((0, main), (1, deep)))
    flap = "M0 0Q-14 -74 -64 -92Q-96 -30 -58 22Z"
    ear = lambda side: group(
        path(flap, fill=edge, transform="translate(0 8)"),
        path(flap, fill=main),
        path("M-16 -8Q-28 -50 -58 -66Q-74 -26 -52 6Z", fill=deep),
        transform=f"translate({200 - side * 64} 96) scale({side} 1)",
    )
    if mood == 3:
        eyes = "".join(
            path(f"M{x - 19} 140Q{x} 110 {x + 19} 140", fill="none", stroke="#3a2450", stroke_width=9, stroke_linecap="round")
            for x in (130, 270)
        )
    else:
        tall = 18 if mood == 1 else 21
        eyes = "".join(ellipse(x, 134, 13, tall, fill="#3a2450") + circle(x - 4, 126, 5.5, fill="#ffffff") for x in (132, 268))
    return "".join(
        [
            ellipse(200, 374, 150, 15, fill=NIGHT, opacity=0.26, filter=blur(6)),
            path("M352 214Q396 214 388 180Q378 156 362 176Q356 196 384 206", fill="none", stroke=deep, stroke_width=13, stroke_linecap="round"),
            leg(84),
            leg(254),
            ear(1),
            ear(-1),
            ellipse(200, 214, 166, 142, fill=edge),
            ellipse(200, 204, 166, 142, fill=radial((0, light), (0.55, main), (1, deep), cx=0.4, cy=0.26, r=0.85)),
            rect(146, 62, 108, 22, 11, fill="#7a1846"),
            eyes,
            *[ellipse(x, 168, 20 + mood * 2, 12 + mood, fill="#ff6f9f", opacity=0.6) for x in (96, 304)],
            ellipse(200, 163, 44, 31, fill=edge),
            ellipse(200, 155, 44, 31, fill=linear((0, "#ffe3ee"), (1, "#ffa9c8"))),
            *[ellipse(x, 155, 7, 11, fill=edge) for x in (184, 216)],
            ellipse(112, 96, 30, 13, -38, fill="#ffffff", opacity=0.75),
            circle(200, 262, 74, fill=linear((0, "#fff4fa"), (1, "#ffd9e8"))),
        ]
    )


def pig_coins():
    """As high as the window twice: it rises as the pig fills."""
    rows = [place(coin(), -14 + i * 32 + row % 2 * 16, row * 26, 48) for row in range(8) for i in range(6)]
    return rect(0, 30, 164, 240, fill="#ffb52e") + "".join(rows)


def pig_window():
    return (
        circle(88, 88, 76, fill="none", stroke="#e0588f", stroke_width=13, transform="translate(0 4)")
        + circle(88, 88, 76, fill="none", stroke="#ffffff", stroke_width=12)
        + path("M36 78Q40 42 74 30", fill="none", stroke="#ffffff", stroke_width=11, stroke_linecap="round", opacity=0.85)
    )


for name, look in (("chest", PINK), ("big_chest", GOLDEN)):
    register(f"{name}_body", chest_body(look), 560, 284)
    register(f"{name}_lid", chest_lid(look), 580, 230)
    register(f"{name}_lid_open", chest_lid_open(look), 620, 334)
register("chest_coins", chest_coins(), 504, 204)
register("chest_star", place(gold_star(), 0, 0, 176), 176, 176)
register("prize_card", prize_card(), 272, 360)
for mood in (1, 2, 3):
    register(f"piggybank0{mood}", pig(mood), 400, 396)
register("piggybank_coins", pig_coins(), 164, 270)
register("piggybank_window", pig_window(), 176, 180)
register("disc", circle(64, 64, 64, fill="#ffffff"))
