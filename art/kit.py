"""The parts of menus and popups: paper, awnings, slabs of buttons, small signs. Each function returns a piece of SVG."""

import math

from look import COLOURS
from svgkit import blur, circle, ellipse, group, linear, mix, path, radial, rect, rounded_polygon, sprites

NIGHT = "#1c0f4a"  # Of all shadows.
FONT = "'Rounded Mplus 1c'"

# Of each family of popups: awning light and deep; rim light, main and dark; paper above and below.
FAMILIES = {
    "play": ("#ff7fa0", "#e8305f", "#ffb3c8", "#ff7fa6", "#c93a6e", "#fffaf0", "#ffe9d2"),
    "gift": ("#ffd24a", "#f79a12", "#ffe08a", "#ffc02f", "#c9780f", "#fffaf0", "#ffeecb"),
    "question": ("#b98aff", "#8146e0", "#d0b0ff", "#a273ff", "#5a2fb5", "#fbf7ff", "#e6d9ff"),
}


def slab(x, y, w, h, colour, r=44):
    """Body of a button, made as the tiles of the board are: lip, glaze, inner light, gloss. Around its middle, which low
    buttons leave out, no colour changes from top to bottom."""
    light, main, deep, edge = COLOURS[colour]
    lip = 14
    gloss = min(h * 0.34, 44)
    return "".join(
        [
            rect(x + 4, y + lip + 8, w - 8, h, r, fill=NIGHT, opacity=0.3, filter=blur(8)),
            rect(x, y + lip, w, h, r, fill=linear((0.5, edge), (1, mix(edge, "#1a0a3a", 0.4)))),
            rect(x, y, w, h, r, fill=linear((0, mix(main, light, 0.6)), (0.45, main), (0.63, main), (1, mix(deep, light, 0.55)))),
            rect(
                x + 3,
                y + 3,
                w - 6,
                h - 6,
                r - 3,
                fill="none",
                stroke_width=5,
                stroke=linear((0, mix(light, "#ffffff", 0.75)), (0.45, light, 0.35), (0.63, light, 0.35), (1, light, 0.6)),
            ),
            rect(x + 13, y + 11, w - 26, gloss, min(r - 10, gloss / 2), fill=linear((0, "#ffffff", 0.62), (1, "#ffffff", 0.1))),
        ]
    )


def round_button(x, y, r, colour):
    light, main, deep, edge = COLOURS[colour]
    return "".join(
        [
            circle(x, y + 18, r - 3, fill=NIGHT, opacity=0.3, filter=blur(7)),
            circle(x, y + 9, r, fill=mix(edge, "#1a0a3a", 0.15)),
            circle(x, y, r, fill="#ffffff"),
            circle(x, y, r * 0.88, fill=linear((0, mix(main, light, 0.7)), (0.5, main), (1, deep))),
            circle(x, y, r * 0.88, fill=radial((0, light, 0.8), (1, light, 0), cy=1.05, r=0.55)),
            ellipse(x, y - r * 0.5, r * 0.58, r * 0.26, fill=linear((0, "#ffffff", 0.65), (1, "#ffffff", 0.1))),
        ]
    )


def close_button(x, y, r=52):
    light, main, deep, edge = COLOURS["red"]
    a = r * 0.33
    cross = f"M{x - a} {y - a}L{x + a} {y + a}M{x + a} {y - a}L{x - a} {y + a}"
    return round_button(x, y, r, "red") + "".join(
        path(cross, fill="none", stroke=colour, stroke_width=r * 0.27, stroke_linecap="round", transform=f"translate(0 {d})")
        for colour, d in ((edge, 5), ("#ffffff", 0))
    )


def toggle(x, y, on=True):
    """A switch says its state three times: by side, by colour, by sign."""
    light, main, deep, edge = COLOURS["green" if on else "gray"]
    knob = x + (46 if on else -46)
    sign = (
        f"M{x - 62} {y + 1}L{x - 48} {y + 15}L{x - 24} {y - 12}"
        if on
        else f"M{x + 34} {y - 12}L{x + 58} {y + 12}M{x + 58} {y - 12}L{x + 34} {y + 12}"
    )
    return "".join(
        [
            rect(x - 92, y - 40, 184, 80, 40, fill=edge),
            rect(x - 88, y - 32, 176, 70, 35, fill=linear((0, deep), (1, main))),
            path(sign, fill="none", stroke="#ffffff", stroke_width=11, stroke_linecap="round", stroke_linejoin="round", opacity=0.95),
            circle(knob, y + 7, 45, fill=edge),
            circle(knob, y - 1, 45, fill=linear((0, "#ffffff"), (1, "#ece2f5"))),
            ellipse(knob, y - 20, 24, 11, fill="#ffffff"),
        ]
    )


def awning(x, y, w, family="play", strip=60, height=118):
    """Roof of a popup; an odd number of strips keeps both ends coloured."""
    light, deep, rim_light, rim, dark = FAMILIES[family][:5]
    count = round(w / strip)
    count -= 1 - count % 2
    strip, parts, shades = w / count, "", ""
    for i in range(count):
        left, r = x + i * strip, strip / 2
        shape = (
            f"M{left:.1f} {y + 14}H{left + strip:.1f}V{y + height - r:.1f}A{r:.1f} {r * 0.95:.1f} 0 0 1 {left:.1f} {y + height - r:.1f}Z"
        )
        fill = (
            linear((0, deep), (0.75, light), (1, mix(light, "#ffffff", 0.15)))
            if i % 2 == 0
            else linear((0, "#e9d3e6"), (0.55, "#ffffff"), (1, "#ffffff"))
        )
        shades += path(shape, fill=dark if i % 2 == 0 else "#c9a8cf", transform="translate(0 8)")
        parts += path(shape, fill=fill) + (
            path(f"M{left + 7:.1f} {y + 30}V{y + height - r:.1f}", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=0.3)
            if i % 2 == 0
            else ""
        )
    return "".join(
        [
            rect(x + 10, y + 40, w - 20, height - 20, 30, fill=NIGHT, opacity=0.45, filter=blur(12)),
            shades,
            parts,
            rect(x - 8, y + 6, w + 16, 34, 17, fill=dark),
            rect(x - 8, y, w + 16, 34, 17, fill=linear((0, rim_light), (0.5, rim), (1, deep))),
            rect(x + 8, y + 5, w - 16, 8, 4, fill="#ffffff", opacity=0.6),
        ]
    )


def dots(x, y, w, h, colour, step=54):
    """Printed paper: faint dots, every second row moved by half a step."""
    return "".join(
        circle(x + i * step + (j % 2) * step / 2, y + j * step / 2, 7, fill=colour)
        for j in range(int(h / step * 2) + 1)
        for i in range(int((w - (j % 2) * step / 2) / step) + 1)
    )


def board(x, y, w, h, family="play", r=58, rim_width=20):
    """Card with a candy rim; its upper left corner is (x, y)."""
    _, _, rim_light, rim, dark, top, low = FAMILIES[family]
    b = rim_width
    paper = (x + b, y + b, w - 2 * b, h - 2 * b, r - b + 4)
    return "".join(
        [
            rect(x + 6, y + 30, w - 12, h, r, fill=NIGHT, opacity=0.45, filter=blur(16)),
            rect(x, y + 15, w, h, r, fill=mix(dark, "#1a0a3a", 0.15)),
            rect(x, y, w, h, r, fill=linear((0, rim_light), (0.3, rim), (1, mix(rim, dark, 0.35)))),
            rect(x + 5, y + 5, w - 10, h - 10, r - 5, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.6),
            rect(*paper, fill=mix(dark, rim, 0.3)),
            rect(paper[0], paper[1] + 5, paper[2], paper[3] - 5, paper[4], fill=linear((0, top), (1, low))),
        ]
    )


def card(x, y, w, h, fill="#ffffff", edge="#e8c39e", r=34):
    """White card on the paper, for one thing among several."""
    return "".join(
        [
            rect(x, y + 8, w, h, r, fill=edge),
            rect(x, y, w, h, r, fill=fill),
            rect(x + 4, y + 4, w - 8, h - 8, r - 4, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.8),
        ]
    )


def tick(x, y, r=30):
    light, main, deep, edge = COLOURS["green"]
    d = f"M{x - r * 0.42} {y + r * 0.04}L{x - r * 0.1} {y + r * 0.36}L{x + r * 0.46} {y - r * 0.3}"
    line = dict(fill="none", stroke_linecap="round", stroke_linejoin="round")
    return "".join(
        [
            circle(x, y + 5, r, fill=edge),
            circle(x, y, r, fill="#ffffff"),
            circle(x, y, r * 0.85, fill=linear((0, light), (0.5, main), (1, deep))),
            path(d, stroke=edge, stroke_width=r * 0.3, transform="translate(0 3)", **line),
            path(d, stroke="#ffffff", stroke_width=r * 0.3, **line),
        ]
    )


def doily(x, y, r, fill="#ffffff", edge="#dcbcea", count=14):
    """Paper lace under everything that is served: event icons, rewards, days."""
    at = lambda i, far: (round(x + far * math.cos(2 * math.pi * i / count), 1), round(y + far * math.sin(2 * math.pi * i / count), 1))
    size = round(r * math.pi / count, 1)
    shape = "".join(circle(*at(i, r * 0.87), size) for i in range(count)) + circle(x, y, r * 0.9)
    holes = "".join(circle(*at(i, r * 0.9), round(size * 0.26, 1)) for i in range(count))
    return group(shape, fill=edge, transform="translate(0 7)") + group(shape, fill=fill) + group(holes, fill=edge, opacity=0.45)


def video():
    """Stands on every button that starts a film."""
    sign = rounded_polygon([(50, 42), (88, 64), (50, 86)], 8)
    return (
        rect(6, 26, 116, 84, 22, fill="#0d4fb5")
        + rect(6, 20, 116, 84, 22, fill="#ffffff")
        + path(sign, fill="#1673ea", transform="translate(0 -2)")
    )


def counter(x, y, w, h=76):
    """The pill of lives and coins."""
    return "".join(
        [
            rect(x, y + 8, w, h, h / 2, fill=NIGHT, opacity=0.3, filter=blur(5)),
            rect(x, y + 7, w, h, h / 2, fill="#4a2499"),
            rect(x, y, w, h, h / 2, fill="#ffffff"),
            rect(x + 6, y + 6, w - 12, h - 12, h / 2 - 6, fill=linear((0, "#4a2f9e"), (1, "#6a48c8"))),
            rect(x + 30, y + 11, w - 60, 12, 6, fill="#ffffff", opacity=0.16),
        ]
    )


def text(x, y, words, size, edge):
    """White letters with a rim and a drop, around the middle (x, y). For signs that no language changes."""
    look = f'x="{x}" font-family="{FONT}" font-weight="900" font-size="{size}" text-anchor="middle" stroke-linejoin="round"'
    rim = f'stroke="{edge}" stroke-width="{size * 0.2:.1f}" fill="{edge}"'
    base = y + size * 0.36
    return "".join(
        [
            f'<text y="{base + size * 0.07:.1f}" {look} {rim}>{words}</text>',
            f'<text y="{base:.1f}" {look} {rim}>{words}</text>',
            f'<text y="{base:.1f}" {look} fill="#ffffff">{words}</text>',
        ]
    )


def rays(r, count=14):
    """Light behind what the player has won. Its beams are a lighter curtain; only the core is warm. Drawn with glow."""
    beams = ""
    for i in range(count):
        middle, half = math.radians(i * 360 / count), math.radians(90 / count)
        corners = (f"L{r + r * math.cos(middle + d):.1f} {r + r * math.sin(middle + d):.1f}" for d in (-half, half))
        beams += f"M{r} {r}" + "".join(corners) + "Z"
    core = radial((0, "#ffffff", 0.9), (0.3, "#ffd98a", 0.75), (0.65, "#ff8ad0", 0.3), (1, "#b268ff", 0))
    light = radial((0, "#d9b4ff", 0.6), (0.35, "#b268ff", 0.6), (1, "#b268ff", 0))
    return path(beams, fill=light) + circle(r, r, r * 0.5, fill=core)


def picture(name, x, y, size, turn=0, **attrs):
    """A picture of the game around the middle (x, y); size is its width without the room for its glow."""
    art = sprites[name]
    scale = size / (art.width + 2 * art.left)
    drawn = art.draw(x - art.width * scale / 2, y - art.height * scale / 2, scale)
    if turn:
        attrs["transform"] = f"rotate({turn} {x} {y})"
    return group(drawn, **attrs) if attrs else drawn


def sparkle(x, y, s, fill="#ffffff", opacity=1):
    d = f"M{x} {y - s}Q{x + s * 0.14} {y - s * 0.14} {x + s} {y}Q{x + s * 0.14} {y + s * 0.14} {x} {y + s}Q{x - s * 0.14} {y + s * 0.14} {x - s} {y}Q{x - s * 0.14} {y - s * 0.14} {x} {y - s}Z"
    return path(d, fill=fill, opacity=opacity)
