"""The rows of the list of episodes, and the shelves on which their levels stand."""

from kit import NIGHT, board
from popups import BOARD, register_around
from svgkit import blur, linear, radial, circle, rect, register


def locked(x, y, w, h):
    return "".join(
        [
            rect(x + 6, y + 26, w - 12, h, 46, fill=NIGHT, opacity=0.3, filter=blur(12)),
            rect(x, y + 12, w, h, 46, fill="#67619a"),
            rect(x, y, w, h, 46, fill=linear((0, "#f0edfb"), (1, "#c6c0e4"))),
            rect(x + 5, y + 5, w - 10, h - 10, 41, fill="none", stroke="#ffffff", stroke_width=5, opacity=0.8),
        ]
    )


HEAD = 160
for state, family in (("open", "play"), ("closed", "question")):
    register_around(f"episode_{state}", lambda x, y: board(x, y, 160, HEAD, family, 50, 14), 160, HEAD, BOARD, (60, 0, 60, 0))
register_around("episode_locked", lambda x, y: locked(x, y, 160, HEAD), 160, HEAD, BOARD, (60, 0, 60, 0))
register(
    "shelf",
    rect(0, 6, 96, 26, 10, fill="#8a4a1a") + rect(0, 0, 96, 24, 10, fill=linear((0, "#ffd9a0"), (1, "#e39a50"))) + rect(6, 3, 84, 5, 2.5, fill="#ffffff", opacity=0.4),
    96,
    34,
    border=(14, 0, 14, 0),
)
register("list_fade", rect(0, 0, 16, 40, fill=linear((0, "#5a2fb5", 0.5), (0.3, "#5a2fb5", 0.2), (1, "#5a2fb5", 0))), 16, 40)
register("level_glow", circle(100, 100, 100, fill=radial((0.5, "#ffc21a"), (0.75, "#ffd95e", 0.7), (1, "#ffe27a", 0))), 200, 200)
