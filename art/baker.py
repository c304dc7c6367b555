"""The bear who runs the bakery: welcomes, explains, cheers and comforts."""

from look import heart
from svgkit import circle, ellipse, group, linear, path, radial, rect, register

WIDTH, HEIGHT = 256, 320
FUR = radial((0, "#ffd79a"), (0.6, "#e9a352"), (1, "#c9762a"), cx=0.4, cy=0.3, r=0.85)
FUR_EDGE = "#8a4512"


def hat():
    puffs = circle(92, 42, 30) + circle(128, 32, 34) + circle(164, 42, 30) + rect(84, 40, 88, 50, 8)
    return "".join(
        [
            group(puffs, fill="#c9b4dc", transform="translate(0 6)"),
            group(puffs, fill="#ffffff"),
            path("M106 62V84M128 58V84M150 62V84", stroke="#e2d4ee", stroke_width=6, stroke_linecap="round"),
            rect(78, 78, 100, 26, 12, fill="#c93a6e"),
            rect(78, 74, 100, 25, 12, fill=linear((0, "#ff9ab8"), (1, "#ff4f7d"))),
        ]
    )


def head(mood):
    ears = "".join(
        circle(x, 98, 25, fill=FUR_EDGE, transform="translate(0 5)")
        + circle(x, 98, 25, fill="#e9a352")
        + circle(x, 100, 13, fill="#ffb3c8")
        for x in (62, 194)
    )
    eyes = {
        "happy": "".join(ellipse(x, 138, 9, 12, fill="#3a2450") + circle(x - 3, 133, 3.8, fill="#ffffff") for x in (98, 158)),
        "blink": path(
            "M88 138Q98 146 108 138M148 138Q158 146 168 138", fill="none", stroke="#3a2450", stroke_width=7, stroke_linecap="round"
        ),
        "cheer": path(
            "M86 142Q98 124 110 142M146 142Q158 124 170 142", fill="none", stroke="#3a2450", stroke_width=8, stroke_linecap="round"
        ),
        "sad": "".join(
            ellipse(x, 142, 9, 12, fill="#3a2450") + circle(x - 3, 137, 3.8, fill="#ffffff") + circle(x + 3, 147, 2.4, fill="#ffffff")
            for x in (98, 158)
        )
        + path("M84 122Q94 114 106 116M172 122Q162 114 150 116", fill="none", stroke=FUR_EDGE, stroke_width=7, stroke_linecap="round"),
    }
    mouths = {
        "happy": path("M114 172Q128 190 142 172Z", fill="#a8234f", stroke="#3a2450", stroke_width=5, stroke_linejoin="round"),
        "cheer": path("M108 170Q128 206 148 170Z", fill="#a8234f", stroke="#3a2450", stroke_width=5, stroke_linejoin="round")
        + ellipse(128, 184, 9, 5, fill="#ff8fae"),
        "sad": path("M114 184Q128 170 142 184", fill="none", stroke="#3a2450", stroke_width=6, stroke_linecap="round"),
    }
    tear = path("M78 152Q66 170 78 174Q90 170 78 152Z", fill="#6fc8fa", stroke="#ffffff", stroke_width=3) if mood == "sad" else ""
    return "".join(
        [
            ears,
            ellipse(128, 146, 84, 66, fill=FUR_EDGE, transform="translate(0 6)"),
            ellipse(128, 146, 84, 66, fill=FUR),
            ellipse(128, 170, 38, 29, fill="#fff4e2"),
            ellipse(128, 156, 12, 8.5, fill="#4a1c0c"),
            ellipse(125, 153, 4, 2.5, fill="#ffffff", opacity=0.8),
            "".join(ellipse(x, 166, 13, 8, fill="#ff8f9f", opacity=0.75) for x in (70, 186)),
            eyes[mood],
            mouths.get(mood, mouths["happy"]),
            tear,
        ]
    )


def baker(mood):
    hanging = "M78 246Q44 252 40 278M178 246Q212 252 216 278"
    arms = {
        "cheer": "M80 250Q42 236 26 204M176 250Q214 236 230 204",
        "sad": "M78 246Q54 268 60 292M178 246Q202 268 196 292",
    }.get(mood, hanging)
    return "".join(
        [
            path(arms, fill="none", stroke=FUR_EDGE, stroke_width=38, stroke_linecap="round", transform="translate(0 5)"),
            rect(64, 196, 128, 122, 50, fill=FUR_EDGE),
            rect(64, 192, 128, 120, 50, fill="#e9a352"),
            path(arms, fill="none", stroke="#e9a352", stroke_width=36, stroke_linecap="round"),
            path("M88 216H168L178 292Q178 308 162 308H94Q78 308 78 292Z", fill=linear((0, "#ffffff"), (1, "#ffe0ea"))),
            path(heart(128, 262, 21), fill="#ff4f7d"),
            head(mood),
            hat(),
        ]
    )


for mood in ("happy", "blink", "cheer", "sad"):
    register(f"baker_{mood}", baker(mood), WIDTH, HEIGHT)
