"""What popups are made of. All but the awnings stretch; shadows and lips stand outside the size that the game gives."""

from kit import FAMILIES, NIGHT, awning, board, card, close_button, counter, doily, dots, rays, round_button, slab, toggle, video
from look import COLOURS
from svgkit import group, linear, mix, place, rect, register

# How far the pictures reach beyond their body: left, top, right, bottom.
BOARD = (52, 20, 52, 82)
SLAB = (22, 6, 22, 48)
AWNING = (40, 4, 40, 46)


def register_around(name, draw, width, height, room, border):
    """`border` is the part of the body that keeps its size."""
    left, top, right, bottom = room
    register(
        name,
        draw(left, top),
        width + left + right,
        height + top + bottom,
        border=tuple(own + outside for own, outside in zip(border, room)) if border else (),
    )


for family, colours in FAMILIES.items():
    register_around(f"popup_{family}", lambda x, y: board(x, y, 200, 240, family), 200, 240, BOARD, (80, 80, 80, 80))
    register_around(f"awning_{family}", lambda x, y: awning(x, y, 1008, family), 1008, 118, AWNING, ())
    register(f"paper_{family}", dots(13.5, 13.5, 54, 54, colours[3]), 54, 54)

for colour in COLOURS:
    register_around(f"slab_{colour}", lambda x, y: slab(x, y, 140, 130, colour), 140, 130, SLAB, (60, 60, 60, 50))

register_around("tag_green", lambda x, y: slab(x, y, 168, 56, "green", 28), 168, 56, SLAB, ())

register_around("card_white", lambda x, y: card(x, y, 96, 96, r=34), 96, 96, (0, 0, 0, 8), (40, 40, 40, 40))
register_around("counter", lambda x, y: counter(x, y, 120), 120, 76, (12, 4, 12, 28), (44, 38, 44, 38))
register("rays", rays(320), 640, 640)

# A booster's button before a level. Blue: it is chosen.
for name, fill, edge in (("booster", "#f8d9a8", "#d99a50"), ("booster_on", "#a0e8ff", "#2f9bff")):
    register(
        f"card_{name}",
        rect(0, 12, 260, 236, 44, fill=edge)
        + rect(0, 0, 260, 236, 44, fill="#ffffff")
        + rect(10, 10, 240, 216, 35, fill=linear((0, mix(fill, "#ffffff", 0.55)), (1, fill))),
        260,
        248,
    )
register("doily", place(doily(64, 60, 55), 0, 0, 256), 256, 256)  # Popups show it large.
register("video", video())
register("round_purple", round_button(56, 56, 54, "purple"), 112, 128)
for state in ("on", "off"):
    register(f"toggle_{state}", toggle(100, 46, state == "on"), 200, 100)

# Darker at the top, where the counters stand over the page's own signs, and below, where its large button is.
DEEP, PLAIN, LOW = 0.9535, 0.8, 0.9
CURTAIN = ((0, DEEP), (168, 0.907), (298, PLAIN), (328, PLAIN), (350, LOW))
register(
    "curtain",
    rect(-2, -2, 20, 380, fill=linear(*(((y + 2) / 380, NIGHT, alpha / DEEP) for y, alpha in CURTAIN))),
    16,
    378,
    border=(6, 310, 6, 8),
)
register("dash_paper", rect(0, 0, 68, 8, 4, fill="#ffffff"), 68, 8)
# The band that slides over the board before a level. Its awning repeats to both sides.
register(
    "goal_band",
    rect(0, 0, 80, 120, fill=linear((0, NIGHT, 0.45), (0.75, NIGHT, 0.45), (1, NIGHT, 0)))
    + rect(0, -40, 80, 124, 20, fill="#c93a6e")
    + rect(0, -40, 80, 114, 20, fill=linear((0, "#ff7fa6"), (1, "#ffb3c8")))
    + rect(18, 0, 44, 56, fill=linear((0, "#fffaf0"), (1, "#ffe9d2"))),
    80,
    120,
    border=(30, 8, 30, 66),
)
register("goal_awning", awning(-360, AWNING[1], 900, "play"), 120, 118 + AWNING[1] + AWNING[3], goes_on=True)
register("pill", rect(0, 0, 104, 100, 50, fill="#ffffff"), 104, 100, border=(50, 0, 50, 0))
