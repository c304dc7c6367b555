"""The inside of the bakery, in which levels are played: a wall with a window, shelves of sweets, and the counter.

The board hides its middle. It is free to be cut at its sides, and soft, so that nothing in it is as bright as a tile."""

from kit import picture
from look import heart
from street import HEIGHT, WIDTH, cloud, half, peak
from svgkit import blur, circle, clip, ellipse, group, linear, path, radial, rect, register

COUNTER = 1480  # Where its top begins.
SHELVES = (
    (590, ("blocker_around_lemonade_r", "LIFE2_AROUND_0"), ("ITEMMATCH", "blocker_around_lemonade_y")),
    (850, ("macaron_g", "blocker_around_lemonade_b"), ("LIFE2_AROUND_0", "macaron_p")),
    (1110, ("ITEMMATCH", "macaron_y"), ("blocker_around_lemonade_g", "MOVABLE_LIFE2_AROUND_1")),
    (1370, ("MOVABLE_LIFE2_AROUND_1", "macaron_r"), ("macaron_b", "ITEMMATCH")),
)


def wall():
    stripes = "".join(rect(x, 0, 60, HEIGHT) for x in range(-60, WIDTH + 60, 120))
    return "".join([
        rect(0, 0, WIDTH, HEIGHT, fill=linear((0, "#b9a2f8"), (.35, "#dfb9f7"), (.8, "#ffc9e2"))),
        group(stripes, fill="#ffffff", opacity=.16),
        circle(540, 800, 760, fill=radial((0, "#fffbe6", .8), (1, "#fffbe6", 0)))])


def window():
    """Round at its top, with the street's mountains behind it."""
    pane = "M300 1300V760Q300 520 540 520Q780 520 780 760V1300Z"
    view = group(
        rect(280, 500, 520, 820, fill=linear((0, "#6fc2ff"), (.6, "#cfe0ff"), (1, "#ffd6ea"))),
        peak(400, 1300, 420, 430, "#c0a0f0", "#ffffff"), peak(690, 1300, 460, 500, "#f0a6d4", "#ffffff"),
        cloud(320, 640, .9), cloud(600, 760, .7), clip_path=clip(path(pane)))
    bars = path("M540 520V1300M300 880H780", fill="none", stroke="#ffffff", stroke_width=16)
    return view + bars + path(pane, fill="none", stroke="#e6b8dc", stroke_width=34) + path(
        pane, fill="none", stroke="#ffffff", stroke_width=22)


def shelf(left, y, goods):
    board = rect(left, y, 300, 26, 10, fill="#b8743a") + rect(left, y - 6, 300, 22, 10, fill=linear((0, "#ffdca6"), (1, "#e0a060")))
    return ellipse(left + 150, y + 34, 150, 16, fill="#6a3f9a", opacity=.18) + board + "".join(
        picture(name, left + 80 + i * 140, y - 66, 132) for i, name in enumerate(goods))


def lamp(x, y):
    return "".join([
        circle(x, y + 70, 190, fill=radial((0, "#fff6c0", .9), (1, "#fff6c0", 0))), rect(x - 4, 0, 8, y, fill="#8a5fd0"),
        path(f"M{x - 70} {y + 60}Q{x - 60} {y} {x} {y}Q{x + 60} {y} {x + 70} {y + 60}Z", fill=linear((0, "#ff9cc4"), (1, "#f0558f"))),
        ellipse(x, y + 60, 70, 12, fill="#fff6c0")])


def counter():
    """Its front goes on to the lower edge, also of the longest phones."""
    panels = "".join(
        rect(x, COUNTER + 130, 150, 400, 30, fill="#ffffff", opacity=.28) + path(heart(x + 75, COUNTER + 340, 40), fill="#ff9cc4", opacity=.75)
        for x in range(-75, WIDTH, 180))
    icing = "".join(f"Q{x + 30} {COUNTER + (120 if i % 2 else 94)} {x + 60} {COUNTER + 62}" for i, x in enumerate(range(-60, WIDTH + 60, 60)))
    return "".join([
        rect(-10, COUNTER, WIDTH + 20, HEIGHT, fill=linear((0, "#7fd8cf"), (.35, "#5fc0c4"), (1, "#5a9fd0"))), panels,
        path(f"M-60 {COUNTER + 20}V{COUNTER + 62}{icing}V{COUNTER + 20}Z", fill="#ff9cc4", transform="translate(0 8)"),
        path(f"M-60 {COUNTER + 20}V{COUNTER + 62}{icing}V{COUNTER + 20}Z", fill="#fff4fa"),
        rect(-20, COUNTER - 26, WIDTH + 40, 70, 20, fill="#b8743a"),
        rect(-20, COUNTER - 34, WIDTH + 40, 64, 20, fill=linear((0, "#ffe6b8"), (1, "#e8ac6a")))])


def inside():
    shelves = "".join(shelf(-30, y, left) + shelf(810, y, right) for y, left, right in SHELVES)
    room = group(wall(), window(), shelves, lamp(130, 330), lamp(950, 330), counter())
    # The sharp room fills the edges, where there is nothing beyond the picture to blur with.
    return room + group(room, filter=blur(3)) + rect(0, 0, WIDTH, HEIGHT, fill="#c9a8ff", opacity=.2)


register("backdrop_play", half(inside()), WIDTH / 2, HEIGHT / 2, file="own")
