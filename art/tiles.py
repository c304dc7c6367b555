"""The coloured tiles, in five looks and with the hint of the item their group would make."""

import math

from look import COLOURS, LETTERS, SYMBOLS, mark
from svgkit import circle, clip, group, linear, mix, path, radial, rect, register

# Corner radius of the cushion for each of the five looks, which change from level to level.
THEMES = {"d": 30, "j": 46, "t": 16, "f": 38, "b": 57}


def tile_body(light, main, deep, edge, theme="d"):
    """The glossy cushion under every coloured tile."""
    r = THEMES[theme]
    extra = ""
    if theme == "j":  # Jelly: bubbles inside.
        extra = "".join(circle(x, y, s, fill="#ffffff", opacity=.45) for x, y, s in
                        ((20, 76, 6), (31, 94, 4), (107, 72, 5), (101, 92, 8), (16, 58, 3.5), (82, 106, 4)))
    elif theme == "t":  # Toy brick: four studs.
        extra = "".join(circle(x, y + 3, 9, fill=edge, opacity=.7) +
                        circle(x, y, 9, fill=linear((0, mix(light, "#ffffff", .5)), (1, main)))
                        for x, y in ((19, 18), (109, 18), (19, 97), (109, 97)))
    elif theme == "f":  # Fruit drop: sugar grains along the rim.
        grains = [(math.radians(i * 137.5), 44 + i * 7 % 10) for i in range(38)]
        extra = "".join(circle(round(64 + 1.06 * r * math.cos(a), 1), round(60 + r * math.sin(a), 1), 2 + i % 3 * .7,
                               fill="#ffffff", opacity=.8)
                        for i, (a, r) in enumerate(grains))
    elif theme == "b":  # Sweet button: inner ring.
        extra = (circle(64, 58, 47, fill="none", stroke=edge, stroke_width=5, opacity=.55) +
                 circle(64, 61, 47, fill="none", stroke=mix(light, "#ffffff", .4), stroke_width=3.5))
    gloss = ("M16 34Q18 14 38 13H90Q110 14 112 34Q112 42 104 38Q64 24 24 38Q16 42 16 34Z" if r < 45 else
             "M22 38Q36 13 64 13Q92 13 106 38Q106 44 98 39Q64 24 30 39Q22 44 22 38Z")
    return "".join([
        rect(4, 12, 120, 113, r, fill=linear((.6, edge), (1, mix(edge, "#1a0a3a", .4)))),
        rect(4, 3, 120, 113, r, fill=linear((0, mix(main, light, .55)), (.5, main), (1, deep))),
        rect(4, 3, 120, 113, r, fill=radial((0, light, .9), (1, light, 0), cx=.5, cy=.95, r=.55)),
        rect(6.5, 5.5, 115, 108, r - 2.5, fill="none", stroke_width=5,
             stroke=linear((0, mix(light, "#ffffff", .6)), (.3, light, .5), (.75, light, 0), (1, light, .55))),
        path(gloss, fill=linear((0, "#ffffff", .7), (1, "#ffffff", .12))),
        extra,
    ])


def embossed(d, colour):
    """A symbol that stands on its tile: drop below it, dark rim, light face, lit upper edge."""
    light, main, deep, edge = COLOURS[colour]
    rim = mix(deep, edge, .5)
    return "".join([
        path(d, fill=edge, opacity=.45, transform="translate(0 6)", stroke=edge, stroke_width=6, stroke_linejoin="round"),
        path(d, fill=rim, stroke=rim, stroke_width=7, stroke_linejoin="round"),
        path(d, fill=linear((0, "#ffffff"), (.5, mix(light, "#ffffff", .8)), (1, mix(light, "#ffffff", .15)))),
    ])

HINTS = {
    "line": "M64 17Q86 30 86 56V68L102 84Q104 95 93 93L84 90Q80 100 64 102Q48 100 44 90L35 93Q24 95 26 84L42 68V56Q42 30 64 17Z",
    "bomb": "M26 70A33 33 0 0 1 66 38L70 30L79 34Q86 17 102 22L99 31Q92 28 88 39L92 41L88 50A33 33 0 1 1 26 70Z",
    "cube": "M64 24A38 38 0 1 1 63.9 24Z",
}
HINT_MARK = {"line": (64, 67), "bomb": (59, 74), "cube": (64, 64)}  # Where the colour's own symbol stands on them.


def tile(colour, hint=None, theme="d"):
    """A coloured tile; hint shows the item that its group would make."""
    light, main, deep, edge = COLOURS[colour]
    if not hint:
        return tile_body(light, main, deep, edge, theme) + embossed(SYMBOLS[colour](64, 62, 34), colour)
    symbol = SYMBOLS[colour](*HINT_MARK[hint], 22)  # Large enough to tell the colour on a small phone.
    petals = "".join(path("M64 34V24", transform=f"rotate({a} 64 62)") for a in range(30, 390, 60)) if hint == "cube" else ""
    return "".join([
        tile_body(light, main, deep, edge, theme),
        group(embossed(HINTS[hint], colour),
              group(petals, stroke=main, stroke_width=6, stroke_linecap="round", opacity=.75),
              transform="translate(64 62) scale(1.1) translate(-64 -61)"),
        path(symbol, fill="#ffffff", stroke="#ffffff", stroke_width=10, stroke_linejoin="round"),
        path(symbol, fill=mix(deep, edge, .4))])


def collected(colour):
    """What flies to a goal when a tile is crushed: its symbol, as a sweet of its own."""
    light, main, deep, edge = COLOURS[colour]
    d = SYMBOLS[colour](64, 62, 42)
    return "".join([
        path(d, fill=edge, stroke=edge, stroke_width=16, stroke_linejoin="round", transform="translate(0 5)"),
        path(d, fill="#ffffff", stroke="#ffffff", stroke_width=16, stroke_linejoin="round"),
        path(d, fill=deep, stroke=deep, stroke_width=3, stroke_linejoin="round"),
        path(d, fill=linear((0, light), (.45, main), (1, deep))),
        path("M44 46Q50 34 60 32", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round", opacity=.85,
             clip_path=clip(path(d)))])


def any_tile(theme):
    """What a mission shows that counts tiles of every colour."""
    corners = {"red": (2, 2), "yellow": (66, 2), "green": (2, 66), "blue": (66, 66)}
    return "".join(group(tile(colour, theme=theme), transform=f"translate({x} {y}) scale(.47)")
                   for colour, (x, y) in corners.items())


register("block_gray", tile("gray"))
for colour in COLOURS:
    for theme in THEMES:
        register(f"block_{colour}_{theme}", any_tile(theme) if colour == "gray" else tile(colour, theme=theme))
        for hint in HINTS:
            register(f"block_{colour}_{hint}_{theme}", tile(colour, hint, theme))
    register(f"block_state_{LETTERS[colour]}", mark(colour, 32, 32, 24), 64, 64)
    register(f"collected_{LETTERS[colour]}", collected(colour))
