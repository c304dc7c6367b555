"""The main page around its street: wallpaper of the side tabs, and the bar of tabs at the lower edge. The open one stands
higher than the bar; both go on below the edge, for phones that keep some room there."""

from kit import NIGHT, doily, dots
from street import HEIGHT, WIDTH, half
from svgkit import blur, circle, ellipse, group, linear, path, radial, rect, register

BAR, RISE = 172, 26  # Height of the bar, and how far the open tab looks out above it.
SHADOW, BELOW = 40, 120


def wallpaper():
    """Calm, because lists lie on it."""
    stripes = "".join(rect(i * 120, 0, 60, HEIGHT) for i in range(9))
    return "".join(
        [
            rect(0, 0, WIDTH, HEIGHT, fill=linear((0, "#a77bf5"), (0.35, "#cfa4f8"), (1, "#ffc6e4"))),
            group(stripes, fill="#ffffff", opacity=0.11),
            group(dots(30, 200, 1020, 1550, "#ffffff", 120), opacity=0.22),
        ]
    )


def bar():
    return "".join(
        [
            rect(-2, 0, 132, SHADOW, fill=linear((0, NIGHT, 0), (0.5, NIGHT, 0.08), (1, NIGHT, 0.32))),
            rect(-2, SHADOW + BAR - 1, 132, BELOW + 3, fill="#4a2499"),
            rect(-2, SHADOW, 132, BAR, fill=linear((0, "#7a4fd0"), (1, "#4a2499"))),
            rect(-2, SHADOW, 132, 6, fill="#b98aff"),
        ]
    )


def open_tab(width=368):
    height = BAR + RISE + BELOW
    shape = f"M4 {height + 9}V44Q4 4 44 4H{width - 44}Q{width - 4} 4 {width - 4} 44V{height + 9}"
    return path(shape, fill=linear((0, "#dcbcff"), ((BAR + RISE) / height, "#9f6bff"))) + path(shape, fill="none", stroke="#ffffff", stroke_width=6, opacity=0.9)


def plate():
    return "".join(
        [
            circle(78, 85, 74, fill="#b35a00"),
            circle(78, 76, 74, fill="#ffffff"),
            circle(78, 76, 66, fill=linear((0, "#fff08a"), (0.5, "#ffcf26"), (1, "#fba90f"))),
        ]
    )


def event_plate():
    """On it lies what a feature's icon shows."""
    return (
        ellipse(100, 184, 66, 14, fill=NIGHT, opacity=0.22, filter=blur(6))
        + doily(100, 98, 84)
        + circle(100, 98, 69, fill=radial((0, "#fff4fb"), (1, "#ffd9ec")))
    )


def pill(width, height, top, low):
    return "".join(
        [
            rect(1, 5, width - 2, height - 5, (height - 5) / 2, fill=NIGHT, opacity=0.35),
            rect(0, 0, width, height - 4, (height - 4) / 2, fill="#ffffff"),
            rect(5, 5, width - 10, height - 14, (height - 14) / 2, fill=linear((0, top), (1, low))),
        ]
    )


def bar_fill(width, height, light, main, deep):
    return rect(0, 0, width, height, height / 2, fill=linear((0, light), (0.5, main), (1, deep))) + rect(
        height / 3, height / 6, width - height / 1.5, height / 4, height / 8, fill="#ffffff", opacity=0.65
    )


register("event_plate", event_plate(), 200, 200)
register("event_pill", pill(80, 42, "#6a42c9", "#4a2499"), 80, 42, border=(24, 0, 24, 0))
register("event_bar", pill(80, 46, "#2a1a66", "#46309a"), 80, 46, border=(26, 0, 26, 0))
register("event_bar_fill", bar_fill(60, 32, "#fff08a", "#ffcf26", "#fba90f"), 60, 32, border=(18, 0, 18, 0))
register("pill_time", pill(100, 58, "#6a42c9", "#4a2499"), 100, 58, border=(32, 0, 32, 0))
register("progress", pill(100, 62, "#2a1a66", "#46309a"), 100, 62, border=(34, 0, 34, 0))
register("progress_fill", bar_fill(80, 46, "#fff08a", "#ffcf26", "#fba90f"), 80, 46, border=(25, 0, 25, 0))
register("bottombar", bar(), 128, SHADOW + BAR + BELOW, border=(8, 0, 8, 0))
register("bottomtab_on", open_tab(), 368, BAR + RISE + BELOW, border=(60, 0, 60, 0))
register("bottomtab_off", "", 8, 8)
register("tab_btn_on", plate(), 156, 164)
register("tab_btn_off", "", 8, 8)
register("wallpaper", half(wallpaper()), WIDTH / 2, HEIGHT / 2, file="own")
