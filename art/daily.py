"""What the popups of each day lie on."""

from kit import card
from svgkit import circle, radial, rect, register

# Fill and lower edge.
CARDS = {
    "done": ("#e2f7d4", "#8ccf6a"),
    "locked": ("#efe6f8", "#b9a4d6"),
    "big": ("#ffe3ef", "#e07aa8"),
}


def framed(fill, edge, rim, width):
    """The card that matters now."""
    return card(8, 8, 96, 96, fill, edge, 36) + rect(
        8 - width / 4, 8 - width / 4, 96 + width / 2, 96 + width / 2, 38, fill="none", stroke=rim, stroke_width=width
    )


for name, (fill, edge) in CARDS.items():
    register(f"card_{name}", card(0, 0, 96, 96, fill, edge), 96, 104, border=(40, 40, 40, 48))
register("card_open", framed("#ffffff", "#e8a64a", "#ffc02f", 9), 112, 120, border=(50, 50, 50, 58))
register("card_today", framed("#fff0a0", "#f09a12", "#ffb01f", 12), 112, 120, border=(50, 50, 50, 58))
register("glow_gold", circle(128, 128, 128, fill=radial((0, "#fff6cc"), (0.4, "#ffd95e", 0.75), (1, "#ffc93a", 0))), 256, 256)
