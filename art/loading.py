"""The screen that a start shows: the logo, the baker, and what the game is made of."""

import math

import street
from kit import FONT, NIGHT, picture
from look import COLOURS
from street import HEIGHT, WIDTH, half
from svgkit import blur, circle, ellipse, group, linear, mix, path, radial, rect, register

LOGO = "Quillow"
ADVANCES = {"Q": 0.77, "u": 0.63, "i": 0.37, "l": 0.37, "o": 0.64, "w": 0.82}  # Of the letters, in parts of their size.


def width(letters, size):
    return sum(ADVANCES[letter] for letter in letters) * size


def logo(x, y, size=236):
    """Seven sweets on an arc, one colour of the board each."""
    names = ("red", "orange", "yellow", "green", "blue", "purple", "red")
    left, letters = x - width(LOGO, size) / 2, []
    for i, letter in enumerate(LOGO):
        step = width(letter, size)
        middle = left + step / 2
        lean = (middle - x) / (width(LOGO, size) / 2)
        letters.append((letter, middle, y + 46 * lean * lean, lean * 9, COLOURS[names[i]]))
        left += step

    def layer(look, drop=0):
        return "".join(
            f'<text x="{mx:.1f}" y="{my + size * 0.36 + drop:.1f}" transform="rotate({turn:.1f} {mx:.1f} {my:.1f})" font-family="{FONT}" font-weight="900" '
            f'font-size="{size}" text-anchor="middle" stroke-linejoin="round" {look(colour)}>{letter}</text>'
            for letter, mx, my, turn, colour in letters
        )

    rim = lambda colour, width: lambda _: f'fill="{colour}" stroke="{colour}" stroke-width="{width}"'
    sweet = lambda c: f'fill="{linear((0.2, mix(c[0], "#ffffff", 0.55)), (0.48, c[0]), (0.56, c[1]), (0.95, c[2]))}"'
    return "".join(
        [
            group(layer(rim(NIGHT, 76), 28), opacity=0.3, filter=blur(8)),
            layer(rim("#3d1560", 80), 20),
            layer(rim("#6d2a9a", 80)),
            layer(rim("#ffffff", 54)),
            ellipse(*letters[0][1:3], 24, 36, fill="#ffffff"),  # The rim leaves a hole in the widest letter.
            layer(lambda c: f'fill="{c[3]}" stroke="{c[3]}" stroke-width="8"', 5),
            layer(sweet),
        ]
    )


def beams(x, y, r, count=14, turn=6):
    """Light behind the baker."""
    shape = ""
    for i in range(count):
        a, half_width = math.radians(turn + i * 360 / count), math.radians(90 / count)
        shape += f"M{x} {y}" + "".join(
            f"L{x + r * math.cos(a + d):.1f} {y + r * math.sin(a + d):.1f}" for d in (-half_width, half_width)
        )
    return path(shape, fill="#ffffff", opacity=0.2) + circle(
        x, y, r * 0.5, fill=radial((0, "#ffffff", 0.9), (0.3, "#ffe9f6", 0.75), (0.65, "#ffc0e8", 0.3), (1, "#ffffff", 0))
    )


def sweets():
    """They whirl around the baker."""
    whirl = (
        ("block_blue_d", 130, 760, 96, -18),
        ("block_yellow_d", 955, 790, 104, 14),
        ("macaron_r", 190, 1010, 92, 12),
        ("doughnut", 905, 1040, 104, -14),
        ("linebreaker", 120, 1240, 128, -10),
        ("bomb", 965, 1265, 120, 12),
        ("block_red_d", 300, 820, 74, 16),
        ("cookie", 800, 850, 76, 0),
        ("block_green_d", 60, 960, 64, 20),
        ("block_purple_d", 1020, 980, 64, -16),
    )
    return "".join(picture(name, x, y, size, turn) for name, x, y, size, turn in whirl)


def baker():
    return picture("whisk", 792, 1120, 250, 204) + street.bear(540, 1530, 560, "cheer") + picture("LIFE2_AROUND_m", 296, 1160, 170, -12)


def hills():
    return "".join(
        [
            ellipse(540, 1900, 1000, 520, fill=linear((0, "#ffc0e0"), (1, "#f08cc8"))),
            ellipse(540, 1990, 1100, 520, fill=linear((0, "#b4f2b0"), (0.3, "#7fdda0"), (1, "#3fb98e"))),
            street.bush(100, 1530, 1.2, 3),
            street.bush(980, 1530, 1.2, 8),
        ]
    )


register("sky_loading", half(street.sky("#ffb3d9") + beams(540, 1050, 1250)), WIDTH / 2, HEIGHT / 2, file="own")
register("hills_loading", group(hills(), transform="translate(0 -1360)"), WIDTH, HEIGHT - 1360, file="own")
register("baker_loading", group(sweets(), baker(), transform="translate(0 -690)"), WIDTH, 870, file="own")
register("logo", logo(540, 172), WIDTH, 400, file="own")

# Of a bar 66 high; the lit one lies in the dark one.
TRACK = "".join(
    [
        rect(0, 4, 120, 66, 33, fill=NIGHT, opacity=0.25),
        rect(0, 0, 120, 66, 33, fill="#ffffff"),
        rect(5, 5, 110, 56, 28, fill=linear((0, "#2a1a66"), (1, "#46309a"))),
    ]
)
LIGHT, MAIN, DEEP, _ = COLOURS["yellow"]
FILL = rect(0, 0, 96, 56, 28, fill=linear((0, LIGHT), (0.5, MAIN), (1, DEEP))) + rect(18, 10, 60, 13, 6, fill="#ffffff", opacity=0.65)
register("loading_bar", TRACK, 120, 70, border=(40, 0, 40, 0))
register("loading_bar_fill", FILL, 96, 56, border=(34, 0, 34, 0))
