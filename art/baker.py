"""The bear who runs the bakery: welcomes, explains, cheers and comforts."""

from look import heart
from svgkit import circle, ellipse, group, linear, path, place, radial, rect, register

WIDTH, HEIGHT = 256, 320
FUR = radial((0, "#ffd79a"), (0.6, "#e9a352"), (1, "#c9762a"), cx=0.4, cy=0.3, r=0.85)
FUR_EDGE = "#8a4512"


def hat():
    puffs = circle(92, 42, 30) + circle(128, 37, 34) + circle(164, 42, 30) + rect(84, 40, 88, 50, 8)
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


# Where the left arm begins, bends and ends, and how its paw is turned; the right one mirrors it.
ARMS = {"cheer": ((88, 240), (34, 240), (25, 182), -24), "sad": ((84, 232), (44, 248), (48, 284), 170)}
HANGING = (84, 232), (42, 240), (36, 274), 196


def arm(shoulder, elbow, hand, turn, is_open):
    """It grows wider towards the paw; an open paw shows its pads, a closed one its toes."""
    (sx, sy), (ex, ey), (x, y) = shoulder, elbow, hand
    limb = f"M{sx} {sy}Q{ex} {ey} {x} {y}"
    pads = (
        ellipse(0, 5, 10, 8, fill="#ffd9a8") + "".join(circle(dx, dy, 4.2, fill="#ffd9a8") for dx, dy in ((-11, -6), (0, -11), (11, -6)))
        if is_open
        else path("M-7 -20V-13M7 -20V-13", stroke=FUR_EDGE, stroke_width=4.5, stroke_linecap="round")
    )
    return "".join(
        [
            group(path(limb, fill="none", stroke_width=33, stroke_linecap="round"), circle(x, y, 23, stroke="none"),
                  stroke=FUR_EDGE, fill=FUR_EDGE, transform="translate(0 5)"),
            path(limb, fill="none", stroke="#e0984a", stroke_width=33, stroke_linecap="round"),
            circle(x, y, 23, fill=radial((0, "#ffcb86"), (1, "#e0984a"), cx=0.4, cy=0.35, r=0.7)),
            group(pads, transform=f"translate({x} {y}) rotate({turn})"),
        ]
    )


def apron():
    """Tied round the neck and the waist, with a pocket."""
    bib = "M97 206H159L165 240Q190 246 186 284Q180 309 128 309Q76 309 70 284Q66 246 91 240Z"
    return "".join(
        [
            path("M101 212L84 186M155 212L172 186", stroke="#ff7fa6", stroke_width=10, stroke_linecap="round"),
            path(bib, fill="#d98aa8", transform="translate(0 4)"),
            path(bib, fill=linear((0, "#ffffff"), (1, "#ffe0ea"))),
            path("M82 288Q128 306 174 288", fill="none", stroke="#ff9ab8", stroke_width=6, stroke_linecap="round"),
            path("M93 241Q128 250 163 241", fill="none", stroke="#ff7fa6", stroke_width=6, stroke_linecap="round"),
            path(heart(128, 270, 17), fill="#ff4f7d"),
        ]
    )


def baker(mood):
    reach = ARMS.get(mood, HANGING)
    left = arm(*reach, is_open=mood == "cheer")
    return "".join(
        [
            ellipse(128, 254, 70, 62, fill=FUR_EDGE),
            ellipse(128, 250, 70, 62, fill=radial((0, "#f7bb6c"), (1, "#d98f40"), cx=0.45, cy=0.3, r=0.8)),
            left,
            group(left, transform="matrix(-1 0 0 1 256 0)"),
            apron(),
            head(mood),
            hat(),
        ]
    )


for mood in ("happy", "blink", "cheer", "sad"):
    register(f"baker_{mood}", place(baker(mood), 0, 0, 192), WIDTH * 1.5, HEIGHT * 1.5)  # As large as popups show him.
