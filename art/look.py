"""What all pictures share: colours, their symbols, faces, the glow of items, cracks."""

from svgkit import blur, circle, ellipse, group, linear, path, rounded_polygon, star_points

COLOURS = {
    "blue": ("#8fe2ff", "#35b4ff", "#1a86ee", "#0d58b8"),
    "red": ("#ff8f92", "#ee2f48", "#cc1a3d", "#8c0c2c"),
    "purple": ("#d08cff", "#9a3fe0", "#7626c0", "#4c1490"),
    "yellow": ("#fff4a0", "#ffd52e", "#fbb012", "#cc7a00"),
    "green": ("#cdf793", "#78dc50", "#45b83a", "#187028"),
    "orange": ("#ffb47a", "#ff7414", "#e85808", "#a83a02"),
    "gray": ("#e6e9f5", "#b4bad2", "#8d94b3", "#5f6688"),  # Has no colour yet.
}

# How sprite names end for a colour.
LETTERS = {"blue": "b", "red": "r", "purple": "p", "yellow": "y", "green": "g", "orange": "o", "gray": "w"}


def heart(cx, cy, s):
    return (f"M{cx} {cy + s * .92}C{cx - s * 1.5} {cy} {cx - s * 1.08} {cy - s * .95} {cx - s * .5} {cy - s * .88}"
            f"C{cx - s * .2} {cy - s * .84} {cx} {cy - s * .62} {cx} {cy - s * .44}"
            f"C{cx} {cy - s * .62} {cx + s * .2} {cy - s * .84} {cx + s * .5} {cy - s * .88}"
            f"C{cx + s * 1.08} {cy - s * .95} {cx + s * 1.5} {cy} {cx} {cy + s * .92}Z")


def drop(cx, cy, s):
    return (f"M{cx} {cy - s * 1.05}C{cx + s * .3} {cy - s * .5} {cx + s * .8} {cy - s * .1} {cx + s * .8} {cy + s * .3}"
            f"A{s * .8} {s * .75} 0 0 1 {cx - s * .8} {cy + s * .3}"
            f"C{cx - s * .8} {cy - s * .1} {cx - s * .3} {cy - s * .5} {cx} {cy - s * 1.05}Z")


def star(cx, cy, s):
    return rounded_polygon(star_points(cx, cy + s * .06, s * 1.12, s * .6), s * .3)


def moon(cx, cy, s):
    return (f"M{cx + s * .25} {cy - s * .98}A{s} {s} 0 1 0 {cx + s * .95} {cy + s * .42}"
            f"A{s * .82} {s * .82} 0 0 1 {cx + s * .25} {cy - s * .98}Z")


def clover(cx, cy, s):
    g, r = s * .17, s * .48
    return (f"M{cx} {cy - g}A{r} {r} 0 1 1 {cx + g} {cy}A{r} {r} 0 1 1 {cx} {cy + g}"
            f"A{r} {r} 0 1 1 {cx - g} {cy}A{r} {r} 0 1 1 {cx} {cy - g}Z")


def diamond(cx, cy, s):
    return rounded_polygon([(cx, cy - s * 1.1), (cx + s * .95, cy), (cx, cy + s * 1.1), (cx - s * .95, cy)], s * .32)


def question(cx, cy, s):
    return (f"M{cx - s * .72} {cy - s * .38}A{s * .72} {s * .66} 0 1 1 {cx + s * .36} {cy + s * .13}"
            f"Q{cx + s * .22} {cy + s * .2} {cx + s * .22} {cy + s * .34}H{cx - s * .22}V{cy + s * .22}"
            f"Q{cx - s * .22} {cy - s * .1} {cx + s * .06} {cy - s * .2}"
            f"A{s * .3} {s * .27} 0 1 0 {cx - s * .3} {cy - s * .38}Z"
            f"M{cx - s * .27} {cy + s * .78}A{s * .27} {s * .27} 0 1 1 {cx + s * .27} {cy + s * .78}"
            f"A{s * .27} {s * .27} 0 1 1 {cx - s * .27} {cy + s * .78}Z")

SYMBOLS = {"blue": drop, "red": heart, "purple": moon, "yellow": star, "green": clover, "orange": diamond,
           "gray": question}


def glaze(colour):
    """Shine of a colour from top to bottom; without a colour all of them side by side."""
    if colour:
        light, main, deep, _ = COLOURS[colour]
        return linear((0, light), (.45, main), (1, deep))
    names = ["red", "orange", "yellow", "green", "blue", "purple"]
    return linear(*[(i / 5, COLOURS[name][1]) for i, name in enumerate(names)], x2=1, y2=0)


def mark(colour, cx, cy, size):
    """The symbol by which a coloured thing is known, white with a rim; nothing when any colour will do."""
    if not colour:
        return ""
    d, edge = SYMBOLS[colour](cx, cy, size), COLOURS[colour][3]
    return path(d, fill=edge, stroke=edge, stroke_width=7, stroke_linejoin="round") + path(d, fill="#ffffff")


def raised(d, fill, edge, depth=6):
    """A solid body: the same shape in the edge colour looks out below it."""
    return (path(d, fill=edge, transform=f"translate(0 {depth})") + path(d, fill=fill))


def gloss(cx, cy, rx, ry, turn=-28):
    return ellipse(cx, cy, rx, ry, turn, fill="#ffffff", opacity=.8)


def halo(*shapes):
    """Cream rim and soft glow that lift an item off the board."""
    body = "".join(shapes)
    return (group(body, fill="#fff3a8", stroke="#fff3a8", stroke_width=16, stroke_linejoin="round", opacity=.55,
                  filter=blur(5))
            + group(body, fill="#ffffff", stroke="#ffffff", stroke_width=9, stroke_linejoin="round"))


def face(cx, cy, s=1, cheeks="#ff9db5"):
    """Shared character face: eyes with a light, smile, cheeks."""
    eyes = "".join(ellipse(cx + dx * s, cy, 6 * s, 8 * s, fill="#3a2450") +
                   circle(cx + (dx - 1.5) * s, cy - 3 * s, 2.4 * s, fill="#ffffff")
                   for dx in (-17, 17))
    blush = "".join(ellipse(cx + dx * s, cy + 11 * s, 7 * s, 4.5 * s, fill=cheeks, opacity=.8) for dx in (-29, 29))
    smile = path(f"M{cx - 8 * s} {cy + 6 * s}Q{cx} {cy + 18 * s} {cx + 8 * s} {cy + 6 * s}Z", fill="#a8234f",
                 stroke="#3a2450", stroke_width=3 * s, stroke_linejoin="round")
    return blush + eyes + smile
