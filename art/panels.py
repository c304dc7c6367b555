"""Panels, buttons and bars: all stretch, keeping their borders."""

from look import COLOURS, star
from svgkit import blur, circle, group, linear, mix, path, rect, register

CREAM, LILAC = ("#fffaf0", "#ffe9d2"), ("#f4ecff", "#dccbff")


def panel(x, y, w, h, r=40, rim="#ff7fa6", rim_dark="#c93a6e", fill=CREAM):
    """Cream card with a candy rim and a dark lower lip."""
    return "".join(
        [
            rect(x + 4, y + 18, w - 8, h, r, fill="#1c0f4a", opacity=0.28, filter=blur(9)),
            rect(x, y + 9, w, h, r, fill=rim_dark),
            rect(x, y, w, h, r, fill=linear((0, mix(rim, "#ffffff", 0.35)), (0.5, rim), (1, mix(rim, rim_dark, 0.35)))),
            rect(x + 5, y + 4, w - 10, h - 10, r - 4, fill="none", stroke="#ffffff", stroke_width=3, opacity=0.55),
            rect(x + 14, y + 13, w - 28, h - 28, r - 12, fill=rim_dark, opacity=0.45),
            rect(x + 14, y + 16, w - 28, h - 31, r - 12, fill=linear((0, fill[0]), (1, fill[1]))),
        ]
    )


def button(x, y, w, h, colour="green", r=36):
    light, main, deep, edge = COLOURS[colour]
    return "".join(
        [
            rect(x + 3, y + 16, w - 6, h, r, fill="#1c0f4a", opacity=0.3, filter=blur(7)),
            rect(x, y + 10, w, h, r, fill=edge),
            rect(x, y, w, h, r, fill=linear((0, mix(light, main, 0.3)), (0.55, main), (1, deep))),
            rect(
                x + 4,
                y + 4,
                w - 8,
                h - 8,
                r - 4,
                fill="none",
                stroke=linear((0, "#ffffff", 0.9), (0.5, light, 0.3), (1, light, 0.5)),
                stroke_width=4,
            ),
            rect(x + 12, y + 9, w - 24, h * 0.42, min(r - 10, h * 0.21), fill=linear((0, "#ffffff", 0.55), (1, "#ffffff", 0))),
        ]
    )


def locked_button(x, y, w, h, r=36):
    """As pale as the panel on which it lies: what is locked asks for nothing."""
    return "".join(
        [
            rect(x, y + 10, w, h, r, fill="#b9a4dc"),
            rect(x, y, w, h, r, fill=linear((0, "#f6f0ff"), (1, "#d9caf3"))),
            rect(x + 4, y + 4, w - 8, h - 8, r - 4, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.7),
        ]
    )


def round_button(colour):
    light, main, deep, edge = COLOURS[colour]
    return "".join(
        [
            circle(64, 70, 56, fill=edge),
            circle(64, 62, 56, fill="#ffffff"),
            circle(64, 62, 50, fill=linear((0, light), (0.5, main), (1, deep))),
            path("M24 48Q32 20 64 20Q96 20 104 48Q64 30 24 48Z", fill="#ffffff", opacity=0.35),
        ]
    )


def count_badge(colour, plus=False):
    light, main, deep, edge = COLOURS[colour]
    cross = path("M32 20V44M20 32H44", stroke="#ffffff", stroke_width=8, stroke_linecap="round") if plus else ""
    return (
        circle(32, 36, 28, fill=mix(edge, "#1c0f4a", 0.25))
        + circle(32, 32, 28, fill="#ffffff")
        + circle(32, 32, 23, fill=linear((0, light), (1, main)))
        + cross
    )


def ribbon(colour, stars=False):
    """Title band with folded ends; only its middle stretches."""
    light, main, deep, edge = COLOURS[colour]
    tail = "M2 40H80V122H2L26 81Z"
    tails = "".join(
        group(
            path(tail, fill=edge, transform="translate(0 5)", stroke=edge, stroke_width=4, stroke_linejoin="round"),
            path(tail, fill=deep, stroke=deep, stroke_width=4, stroke_linejoin="round"),
            path("M44 104H80V122Z", fill=edge),
            transform=mirror,
        )
        for mirror in ("translate(0 0)", "matrix(-1 0 0 1 320 0)")
    )
    ornaments = "".join(path(star(x, 58, 15), fill="#ffffff", opacity=0.9) for x in (74, 246)) if stars else ""
    return "".join(
        [
            tails,
            rect(40, 13, 240, 95, 20, fill=edge),
            rect(40, 6, 240, 95, 20, fill=linear((0, light), (0.5, main), (1, deep))),
            rect(48, 14, 224, 79, 13, fill="none", stroke="#ffffff", stroke_width=4, opacity=0.6),
            ornaments,
        ]
    )


def bar(fill, r=22, height=44):
    """Round-ended bar; the lit one lies in the dark one."""
    return rect(0, 0, 96, height, r, fill="#ffffff") + rect(5, 5, 86, height - 10, r - 5, fill=fill)


def bar_filling(light, main, deep):
    return rect(0, 0, 64, 34, 17, fill=linear((0, light), (0.5, main), (1, deep))) + rect(11, 4, 42, 9, 4.5, fill="#ffffff", opacity=0.65)


def speech_bubble():
    return rect(0, 8, 144, 136, 40, fill="#c93a6e") + rect(0, 0, 144, 136, 40, fill="#ff7fa6") + rect(8, 8, 128, 120, 32, fill="#fffaf0")


def speech_tail():
    """Begins inside the bubble's rim. Templates turn it to point left: its lip lies below then."""
    tail = "M8 0H56L32 34Z"
    return "".join(
        [
            path(tail, fill="#c93a6e", stroke="#c93a6e", stroke_width=12, stroke_linejoin="round", transform="translate(8 0)"),
            path(tail, fill="#ff7fa6", stroke="#ff7fa6", stroke_width=12, stroke_linejoin="round"),
            path("M6 -10H58L32 27Z", fill="#fffaf0"),
        ]
    )


def register_panel(name, **look):
    register(name, panel(12, 4, 160, 160, 56, **look), width=184, height=196, border=(76, 68, 76, 84))


register_panel("panel")
register_panel("panel_purple", rim="#9f6bff", rim_dark="#5a2fb5", fill=LILAC)
register(
    "card",
    rect(0, 6, 96, 90, 30, fill="#e2b48a") + rect(0, 0, 96, 90, 30, fill="#ffffff") + rect(4, 4, 88, 82, 26, fill="#fff4e2"),
    96,
    96,
    border=(34, 34, 34, 40),
)
register("speech_bubble", speech_bubble(), 144, 144, border=(44, 44, 44, 52))
register("speech_tail", speech_tail(), 72, 52)
for colour in COLOURS:
    register(f"button_{colour}", button(12, 4, 160, 120, colour), width=184, height=154, border=(56, 48, 56, 64))

register("button_locked", locked_button(12, 4, 160, 120), width=184, height=154, border=(56, 48, 56, 64))

for colour in ("purple", "red"):  # As high as it is shown, so that nothing of it is squeezed.
    register(f"sign_{colour}", button(12, 4, 160, 84, colour), width=184, height=118, border=(56, 0, 56, 0))

register("btn_y_circle", round_button("yellow"))
register("btn_g_circle", round_button("green"))
register("btn_p_circle", round_button("purple"))
register("btn_r_circle", round_button("red"))
register("btn_grey_circle", round_button("gray"))
register("btn_count_item", count_badge("red"), 64, 66, border=(31, 0, 31, 0))
register("btn_count_+", count_badge("green", plus=True), 64, 66)

register("ribbon_yellow", ribbon("yellow"), 320, 132, border=(100, 0, 100, 0))
register("ribbon_pink_star", ribbon("red", stars=True), 320, 132, border=(100, 0, 100, 0))

register("clear_ribbon", group(ribbon("yellow"), transform="scale(2)"), 640, 264, border=(200, 0, 200, 0))

register("bar", bar("#33207a"), 96, 44, border=(24, 0, 24, 0))
register("bar_yellow", bar_filling("#fff08a", "#ffc426", "#ff8f12"), 64, 34, border=(18, 0, 18, 0))

register("white", rect(-2, -2, 20, 20, fill="#ffffff"), 16, 16, border=(4, 4, 4, 4))

# For developers: flat, and tinted where they are used.
register("tool_slab", rect(0, 0, 40, 40, 12, fill="#ffffff"), 40, 40, border=(14, 14, 14, 14))
register("tool_key", rect(0, 0, 40, 40, 12, fill="#ffffff") + rect(0, 0, 40, 35, 12, fill="#b4b4b4"), 40, 40, border=(14, 14, 14, 18))
