"""What bursts are made of: each tells what broke. Those drawn in white and grey take their colour in the game."""

import math

from look import COLOURS, heart, mark
from svgkit import circle, clip, ellipse, group, linear, path, radial, rect, register, rounded_polygon, star_points

SIZE = 64


def chunk(points, light, main, edge, radius=5):
    """A piece with a dark lower lip and a light on its upper left."""
    shape = rounded_polygon(points, radius)
    (ax, ay), (bx, by) = points[0], points[1]
    return "".join(
        [
            path(shape, fill=edge, transform="translate(0 4)"),
            path(shape, fill=linear((0, light), (1, main))),
            path(
                f"M{ax * .8 + 32 * .2:.1f} {ay * .8 + 32 * .2:.1f}L{bx * .8 + 32 * .2:.1f} {by * .8 + 32 * .2:.1f}",
                stroke="#ffffff",
                stroke_width=4,
                stroke_linecap="round",
                opacity=0.6,
            ),
        ]
    )


def splinter(points, light="#ffffff", main="#8fdcff", edge="#4fb4f5"):
    """Sharp and clear, with one facet in a second tone."""
    shape = rounded_polygon(points, 1.5)
    facet = rounded_polygon([points[0], points[1], (32, 34)], 1)
    return path(shape, fill=linear((0, light), (1, main)), stroke=edge, stroke_width=2.5, stroke_linejoin="round") + path(
        facet, fill="#ffffff", opacity=0.85
    )


CHUNKS = [
    [(10, 18), (38, 8), (56, 24), (50, 48), (22, 54), (8, 38)],
    [(16, 12), (48, 16), (54, 40), (32, 54), (12, 40)],
    [(12, 26), (34, 10), (54, 34), (34, 52)],
]
SPLINTERS = [[(14, 6), (40, 14), (54, 58), (20, 40)], [(30, 4), (44, 30), (34, 60), (20, 34)], [(8, 22), (34, 10), (56, 30), (30, 50)]]


def bead():
    """A drop of syrup on its way."""
    return (
        circle(32, 32, 27, fill="#a8a8c0")
        + circle(32, 30, 26, fill=radial((0, "#ffffff"), (0.6, "#f0f0f6"), (1, "#ccccdc"), cx=0.4, cy=0.35, r=0.75))
        + ellipse(23, 20, 8, 5, -35, fill="#ffffff")
    )


def petal():
    return path("M32 4C56 14 60 42 32 60C4 42 8 14 32 4Z", fill=linear((0, "#ffffff"), (1, "#c8c8d8"))) + path(
        "M32 16Q30 34 32 50", fill="none", stroke="#b0b0c4", stroke_width=3, stroke_linecap="round"
    )


def leaf():
    return path("M6 50C6 20 28 6 58 8C58 38 40 58 6 50Z", fill=linear((0, "#b6f27a"), (1, "#2fab2f"))) + path(
        "M10 48Q30 36 48 18", fill="none", stroke="#177a2b", stroke_width=3.5, stroke_linecap="round"
    )


def chocolate_chip():
    body = "M32 6C36 18 58 30 56 44C54 56 44 58 32 58C20 58 10 56 8 44C6 30 28 18 32 6Z"
    return (
        path(body, fill="#2e0f06", transform="translate(0 3)")
        + path(body, fill=radial((0, "#c27a4a"), (0.5, "#7d3d1d"), (1, "#4a1c0c"), cx=0.35, cy=0.4, r=0.8))
        + ellipse(23, 36, 4, 8, 25, fill="#ffffff", opacity=0.75)
    )


def wrapper():
    """A twisted sweet paper."""
    ends = "M22 32L4 16Q10 32 4 48ZM42 32L60 16Q54 32 60 48Z"
    return (
        path(ends, fill="#c8c8d8", stroke="#c8c8d8", stroke_width=4, stroke_linejoin="round")
        + ellipse(32, 32, 17, 15, fill=linear((0, "#ffffff"), (1, "#d4d4e2")))
        + path("M24 20Q30 32 24 44M36 18Q42 32 36 46", fill="none", stroke="#a8a8c0", stroke_width=4, stroke_linecap="round")
    )


def jelly():
    """A bit of a coloured tile."""
    return (
        rect(4, 8, 56, 54, 17, fill="#a6a6bc")
        + rect(4, 2, 56, 54, 17, fill=linear((0, "#ffffff"), (0.4, "#f0f0f6"), (1, "#dcdce8")))
    )


def cream():
    return (
        circle(22, 38, 16, fill="#e8c8a8")
        + circle(42, 38, 17, fill="#e8c8a8")
        + circle(33, 24, 17, fill="#fffaf0")
        + circle(22, 35, 15, fill="#fffaf0")
        + circle(42, 35, 16, fill="#fffaf0")
    )


def smoke():
    puffs = ((22, 38, 17), (42, 40, 16), (32, 24, 18), (48, 26, 11), (16, 24, 10))
    return "".join(
        circle(x, y, r, fill=radial((0, "#ffffff"), (0.6, "#ffffff", 0.85), (1, "#ffffff", 0), cx=0.42, cy=0.38, r=0.6))
        for x, y, r in puffs
    )


def bar():
    """Broken off a golden cage."""
    return group(
        rect(24, 4, 16, 56, 7, fill="#8f4f05"),
        rect(24, 3, 14, 54, 7, fill=linear((0, "#e08a10"), (0.35, "#fff2a8"), (1, "#c9780f"), x2=1, y2=0)),
        transform="rotate(30 32 32)",
    )


def bubble():
    return (
        circle(32, 32, 28, fill=radial((0, "#ffffff", 0), (0.7, "#dff6ff", 0.2), (1, "#ffffff", 0.8)))
        + circle(32, 32, 27, fill="none", stroke="#ffffff", stroke_width=3)
        + path("M14 28Q17 16 28 13", fill="none", stroke="#ffffff", stroke_width=5, stroke_linecap="round")
    )


def sprinkle():
    return rect(22, 6, 20, 52, 10, fill="#b8b8cc") + rect(22, 6, 17, 50, 8.5, fill=linear((0, "#ffffff"), (1, "#dcdce8")))


def cloth_scrap():
    checks = rect(8, 8, 24, 24, fill="#ff8a9c") + rect(32, 32, 24, 24, fill="#ff8a9c") + rect(32, 8, 24, 24, fill="#e8274f")
    return group(rect(8, 8, 48, 48, 4, fill="#ffffff"), checks, transform="rotate(14 32 32)")


FOUR_RAYS = rounded_polygon(star_points(32, 32, 31, 9, 4), 3)
FIVE_RAYS = rounded_polygon(star_points(32, 34, 29, 16), 8)

PARTICLES = {
    **{f"crumb_{i}": chunk(points, "#ffdf98", "#e8993f", "#9a4f14") for i, points in enumerate(CHUNKS)},
    **{f"chocolate_{i}": chunk(points, "#b06a40", "#5c2812", "#2e0f06") for i, points in enumerate(CHUNKS)},
    **{f"shell_{i}": chunk(points, "#ffffff", "#ffe9d2", "#d9a878") for i, points in enumerate(CHUNKS)},
    **{f"icing_{i}": chunk(points, "#ffffff", "#d4d4e2", "#9090ac") for i, points in enumerate(CHUNKS)},
    **{f"ice_{i}": splinter(points) for i, points in enumerate(SPLINTERS)},
    **{f"wood_{i}": splinter(points, "#ffdf98", "#c9762a", "#7a3d0f") for i, points in enumerate(SPLINTERS)},
    "bead": bead(),
    "petal": petal(),
    "leaf": leaf(),
    "chocolate_chip": chocolate_chip(),
    "wrapper": wrapper(),
    "jelly": jelly(),
    "cream": cream(),
    "smoke": smoke(),
    "cage_bar": bar(),
    "bubble": bubble(),
    "sprinkle": sprinkle(),
    "cloth": cloth_scrap(),
    "heart": path(heart(32, 33, 24), fill=linear((0, "#ffffff"), (1, "#d4d4e2"))),
    "star": path(FIVE_RAYS, fill=linear((0, "#ffffff"), (1, "#dcdce8"))),
    "spark": path(FOUR_RAYS, fill="#ffffff"),
    "circle": circle(32, 32, 28, fill="none", stroke="#ffffff", stroke_width=5),
    "dot": circle(32, 32, 26, fill="#ffffff"),
    "glow": circle(32, 32, 32, fill=radial((0, "#ffffff"), (0.35, "#ffffff", 0.55), (1, "#ffffff", 0))),
}
PARTICLES |= {f"symbol_{colour}": mark(colour, 32, 32, 24) for colour in COLOURS}
# Bits of a tile, in its colour.
PARTICLES |= {f"shard_{i}_{colour}": chunk(points, light, main, edge, 9) + ellipse(24, 20, 8, 4, -25, fill="#ffffff", opacity=0.85)
              for colour, (light, main, _, edge) in COLOURS.items() for i, points in enumerate(CHUNKS)}
for name, art in PARTICLES.items():
    register(f"particle_{name}", art, SIZE, SIZE)



def splash():
    """What is left for a moment where something liquid was."""
    arms = ""
    for i in range(9):
        angle, reach, size = i * math.tau / 9, (44, 32, 48, 37)[i % 4], (12, 9, 8, 13)[i % 4]
        x, y = 64 + reach * math.cos(angle), 64 + reach * math.sin(angle)
        arms += path(f"M64 64L{x:.1f} {y:.1f}", stroke_width=size * 1.3, stroke_linecap="round") + circle(f"{x:.1f}", f"{y:.1f}", size, stroke="none")
    body = circle(64, 64, 36, stroke="none") + arms
    return (
        group(body, fill="#b0b0c6", stroke="#b0b0c6", transform="translate(0 4)")
        + group(body, fill="#ececf4", stroke="#ececf4")
        + ellipse(50, 48, 14, 8, -35, fill="#ffffff")
    )


# Larger than the rest, as they are shown over a cell or several.
register("particle_splash", splash())
ring = radial((0, "#ffffff", 0), (0.72, "#ffffff", 0), (0.86, "#ffffff"), (0.9, "#ffffff"), (1, "#ffffff", 0))
register("particle_ring", circle(128, 128, 128, fill=ring), 256, 256)
register(
    "particle_flash",
    circle(128, 128, 128, fill=radial((0, "#ffffff"), (0.2, "#ffffff", 0.9), (0.5, "#ffffff", 0.3), (1, "#ffffff", 0))),
    256,
    256,
)
rays = "".join(path("M128 128L108 0H148Z", transform=f"rotate({turn} 128 128)") for turn in range(0, 360, 30))
register(
    "particle_rays",
    circle(128, 128, 128, fill=radial((0, "#ffffff"), (0.4, "#ffffff", 0.7), (1, "#ffffff", 0)), clip_path=clip(rays)),
    256,
    256,
)
# Points to the right, is stretched to its length, and ends in a tip.
register(
    "particle_beam",
    path("M0 8L128 26V38L0 56Z", fill=linear((0, "#ffffff", 0), (0.3, "#ffffff", 0.7), (0.5, "#ffffff"), (0.7, "#ffffff", 0.7), (1, "#ffffff", 0))),
    128,
    64,
)
register("particle_trail", path("M128 10A22 22 0 0 1 128 54L0 32Z", fill=linear((0, "#ffffff", 0), (1, "#ffffff"), x2=1, y2=0)), 150, 64)
