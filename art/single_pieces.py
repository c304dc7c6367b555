"""Other sweets of one cell that stand in the way; each shows how many hits it still takes."""

import math

from look import face, gloss, heart, raised
from svgkit import blur, circle, clip, ellipse, group, linear, path, place, radial, rect, register, rounded_polygon
from coloured_pieces import GOLD, cherry


def cake():
    """Birthday cake on a golden stand; only items light its candle."""
    icing = "M16 62Q16 44 64 44Q112 44 112 62V76Q106 88 98 78Q90 70 82 82Q73 94 64 80Q56 70 47 82Q38 92 30 78Q20 86 16 76Z"
    stripes = "".join(path(f"M58 {y}L70 {y - 7}", stroke="#2f9bff", stroke_width=5) for y in (20, 32, 44))
    return "".join([
        ellipse(64, 116, 58, 10, fill="#8f4f05"), ellipse(64, 112, 58, 10, fill=linear(*GOLD)),
        path("M18 64V102Q20 112 64 112Q108 112 110 102V64Z", fill=linear((0, "#ffd58a"), (1, "#e8993f"))),
        path("M18 88Q64 104 110 88V97Q64 113 18 97Z", fill="#ff5c86"),
        raised(icing, linear((0, "#ffffff"), (1, "#ffd9ea")), "#c9678e", 4),
        ellipse(64, 56, 42, 8, fill="#ffffff"),
        rect(57, 12, 14, 44, 5, fill="#ffffff"), group(stripes, clip_path=clip(rect(57, 12, 14, 44, 5))),
        path("M64 12V4", stroke="#5a2f00", stroke_width=4, stroke_linecap="round"),
        cherry(34, 50, 9), cherry(94, 50, 9)])


def cloud():
    """Sugar cloud that spreads when it is left alone."""
    puffs = circle(36, 70, 30) + circle(66, 46, 38) + circle(98, 70, 26) + rect(7, 62, 116, 46, 23)
    return "".join([
        group(puffs, fill="#4a5cb8", transform="translate(0 8)"),
        group(puffs, fill=linear((0, "#f4f7ff"), (.55, "#cfdcff"), (1, "#8fa5f0"))),
        group(puffs, fill="#e3ebff", transform="translate(0 -2)"),
        group(ellipse(64, 108, 62, 22, fill="#8fa5f0", filter=blur(7)), clip_path=clip(puffs)),
        ellipse(50, 24, 14, 7, -25, fill="#ffffff"),
        face(64, 70, 1)])


def muffin_cup(iced):
    """A muffin in its paper cup, which gets its icing before it is ready."""
    cup = "M18 66H110L98 118Q97 125 88 125H40Q31 125 30 118Z"
    paper = raised(cup, "#fff6e8", "#b8326a", 0) + group(
        *[path(f"M{x} 64H{x + 12}L{64 + (x + 12 - 64) * .8:.0f} 126H{64 + (x - 64) * .8:.0f}Z", fill="#ff8fbe")
          for x in (20, 46, 72, 98)], clip_path=clip(path(cup)))
    dome = "M8 68Q4 48 20 40Q26 12 64 12Q102 12 108 40Q124 48 120 68Q116 82 102 78Q64 92 26 78Q12 82 8 68Z"
    muffin = paper + raised(dome, linear((0, "#fff0bc"), (1, "#f7b85a")), "#b5651d", 5)
    if not iced:
        chips = ((34, 34, 5), (66, 24, 5), (94, 36, 5), (20, 58, 4), (108, 58, 4))
        return muffin + "".join(circle(x, y, r, fill="#6b2f10") for x, y, r in chips) + face(64, 54, 1.1) + gloss(
            44, 23, 12, 5, -22)
    icing = "M10 46Q8 30 24 26Q34 10 64 10Q94 10 104 26Q120 30 118 46Q114 58 102 50Q92 40 82 46Q64 54 46 46Q36 40 26 50Q14 58 10 46Z"
    sprinkles = ((28, 36, 30, "#ffe45a"), (46, 32, -40, "#ffffff"), (84, 30, 50, "#7fd4ff"), (102, 38, -20, "#ffe45a"))
    return "".join([
        muffin, raised(icing, linear((0, "#ffb0d4"), (1, "#ff6fac")), "#b0245a", 4),
        *[group(rect(-6, -2.5, 12, 5, 2.5, fill=c), transform=f"translate({x} {y}) rotate({t})") for x, y, t,
          c in sprinkles],
        gloss(42, 20, 10, 4, -22), cherry(66, 12, 10), face(64, 64, 1.05)])

EGG = "M64 4C96 4 118 50 118 78A54 45 0 0 1 10 78C10 50 32 4 64 4Z"


def egg(life):
    """Whole, then cracked with eyes in the gap, then a chick in half a shell."""
    shell = linear((0, "#ffffff"), (.6, "#fff1d6"), (1, "#f0cf9a"))
    band = group(path("M0 66L16 54L32 66L48 54L64 66L80 54L96 66L112 54L128 66V84L112 72L96 84L80 72L64 84L48 72L32 84L16 72L0 84Z",
                      fill="#43c9b8"),
                 *[circle(x, y, 6, fill="#ff7fa6") for x,
                   y in ((48, 46), (68, 28), (90, 44), (36, 102), (64, 108), (92, 102))],
                 clip_path=clip(path(EGG)))
    if life == 2:
        return raised(EGG, shell, "#c08a4a", 4) + band + gloss(40, 32, 8, 16, 28)
    if life == 1:
        gap = "M4 52L22 44L36 56L52 42L68 56L86 42L102 54L124 44V74L106 82L90 70L74 84L58 70L40 84L24 70L4 78Z"
        eyes = "".join(ellipse(x, 63, 6, 8, fill="#3a2450") + circle(x - 1.5, 60, 2.4, fill="#ffffff") for x in (47, 81))
        return "".join([raised(EGG, shell, "#c08a4a", 4), band,
                        group(path(gap, fill="#ffcf26", stroke="#8a4512", stroke_width=6), clip_path=clip(path(EGG))),
                        eyes, path("M56 65Q64 60 72 65Q64 76 56 65Z", fill="#ff7a1f"), gloss(44, 26, 7, 12, 28)])
    half = "M10 78L26 90L40 76L54 92L70 76L86 92L100 76L118 80A54 45 0 0 1 10 78Z"
    return "".join([
        path("M58 12Q52 0 62 2Q66 -4 70 4Q78 4 70 14Z", fill="#ffb01f"),
        circle(64, 60, 50, fill="#cf7600"), circle(64, 57, 50, fill=linear((0, "#fff08a"), (.6, "#ffd23a"), (1, "#fba90f"))),
        face(64, 50, 1), path("M55 55Q64 48 73 55Q64 68 55 55Z", fill="#ff7a1f"), gloss(38, 24, 11, 6, -35),
        raised(half, shell, "#c08a4a", 4), group(band, clip_path=clip(path(half)))])


def strawberry():
    seeds = "".join(ellipse(x, y, 2.6, 4, fill="#ffe08a") for x, y in
                    ((38, 52), (64, 49), (90, 52), (24, 62), (104, 62), (26, 84), (102, 84), (44, 103), (84, 103), (64, 111)))
    leaves = "M64 40L44 46L46 32L26 30L44 18L60 20L62 4H70L70 20L86 18L102 30L82 32L84 46Z"
    body = "M64 125C34 118 4 76 13 47C21 26 46 30 64 35C82 30 107 26 115 47C124 76 94 118 64 125Z"
    return "".join([
        path(body, fill="#9c0c3a", transform="translate(0 3)"),
        path(body, fill=radial((0, "#ff9a94"), (.45, "#ff4a54"), (1, "#d01a44"), cx=.36, cy=.25, r=.85)), seeds,
        raised(leaves, linear((0, "#b6f27a"), (1, "#3cb832")), "#177a2b", 3), face(64, 74, 1)])


def leaf_bud():
    """A strawberry asleep in its leaves; nothing reaches it."""
    leaf = linear((0, "#9be870"), (.6, "#3fb34a"), (1, "#1f8a4a"))
    side = "M64 8C20 20 2 60 16 96C24 114 46 120 64 112Z"
    front = "M64 20C96 44 108 84 64 122C20 84 32 44 64 20Z"
    flip = "matrix(-1 0 0 1 128 0)"
    lids = "".join(path(f"M{x - 8} 76Q{x} 85 {x + 8} 76", fill="none", stroke="#0d4a2a", stroke_width=4.5,
                        stroke_linecap="round") for x in (48, 80))
    return "".join([
        path("M44 22Q64 -8 84 22Q64 34 44 22Z", fill="#ff4a54"),
        raised(side, leaf, "#0f5a30", 5), group(raised(side, leaf, "#0f5a30", 5), transform=flip),
        path("M30 34C16 54 16 80 28 98M98 34C112 54 112 80 100 98", fill="none", stroke="#c8f5a0", stroke_width=4,
             stroke_linecap="round", opacity=.8),
        path(front, fill="#0f5a30", transform="translate(0 3)"), path(front,
                                                                      fill=linear((0, "#c8f58a"), (.5, "#5fd04f"),
                                                                                  (1, "#2a9c4a"))),
        path("M64 32V60", stroke="#e3ffc0", stroke_width=4, stroke_linecap="round"), lids,
        path("M58 93Q64 97 70 93", fill="none", stroke="#0d4a2a", stroke_width=4, stroke_linecap="round")])


def frost_block():
    """Ice so hard that only items break it."""
    corner = [(30, 3), (98, 3), (125, 30), (125, 92), (98, 119), (30, 119), (3, 92), (3, 30)]
    inner = [(36, 16), (92, 16), (112, 36), (112, 86), (92, 106), (36, 106), (16, 86), (16, 36)]
    arm = "M64 61V30M64 42L54 33M64 42L74 33"
    flake = "".join(path(arm, transform=f"rotate({a} 64 61)") for a in range(0, 360, 60))
    return "".join([
        raised(rounded_polygon(corner, 9), linear((0, "#e9fcff"), (.5, "#9fe2ff"), (1, "#4fb4f5")), "#1f6fb8"),
        path(rounded_polygon(inner, 7), fill=linear((0, "#6fc6f5"), (1, "#a8e8ff"))),
        path("M16 36L36 16H64L16 64ZM112 86L92 106H76L112 70Z", fill="#ffffff", opacity=.4),
        group(flake, fill="none", stroke="#2a7fc9", stroke_width=13, stroke_linecap="round", stroke_linejoin="round"),
        group(flake, fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round", stroke_linejoin="round")])


def cherries():
    leaf = "M66 14Q86 -4 112 10Q96 30 66 14Z"
    return "".join([
        path("M40 78Q44 36 66 14Q80 44 88 76", fill="none", stroke="#2a7a2f", stroke_width=6, stroke_linecap="round"),
        raised(leaf, linear((0, "#b6f27a"), (1, "#3cb832")), "#177a2b", 3),
        circle(38, 94, 28, fill="#7a0a2c"), circle(88, 91, 28, fill="#7a0a2c"), cherry(38, 90, 28), cherry(88, 87, 28)])


def cherry_ice():
    """Cherries in a clear ice cube, that fall once they are out."""
    return "".join([
        rect(5, 14, 118, 112, 20, fill="#2a7fc9"),
        rect(5, 4, 118, 114, 20, fill=linear((0, "#e9fcff"), (1, "#8fdcff"))),
        rect(16, 15, 96, 92, 12, fill="#b8ecff"),
        place(cherries(), 10, 8, 108),
        rect(16, 15, 96, 92, 12, fill=linear((0, "#ffffff", 0), (1, "#6fc8fa", .2))),
        path("M24 54L60 16H78L24 74Z", fill="#ffffff", opacity=.5),
        path("M12 34V22Q12 11 24 11H42", fill="none", stroke="#ffffff", stroke_width=5, stroke_linecap="round")])


def honey_pot(covered):
    """A round pot; without its lid it sticks to its place."""
    pot = "M24 46Q4 62 8 88Q12 122 40 124H88Q116 122 120 88Q124 62 104 46Z"
    honey = linear((0, "#ffe27a"), (.5, "#ffb52a"), (1, "#e07f0a"))
    hexagon = rounded_polygon([(64 + 27 * math.cos(math.radians(a)), 88 + 27 * math.sin(math.radians(a)))
                               for a in range(30, 390, 60)], 5)
    label = raised(hexagon, "#fff6df", "#a85c06", 3) + path(heart(64, 88, 12), fill="#f09410")
    if covered:
        top = "".join([raised("M8 46Q6 14 64 12Q122 14 120 46Q120 54 110 54H18Q8 54 8 46Z",
                              linear((0, "#ffb3cc"), (.5, "#ff7fa6"), (1, "#f0487c")), "#a31f52", 5),
                       *[circle(x, y, 5, fill="#ffffff", opacity=.9) for x, y in ((34, 38), (64, 42), (94, 38), (48, 24), (82, 24))],
                       raised("M52 14Q52 2 64 2Q76 2 76 14Z", "#ffd0e0", "#a31f52", 3)])
    else:
        drip = "M18 42Q18 32 64 32Q110 32 110 42Q112 60 103 60Q95 60 95 52Q92 48 88 54Q86 70 78 68Q70 66 70 56Q66 50 60 54Q56 58 48 54Q40 50 38 60Q34 74 26 68Q18 62 18 42Z"
        dipper = group(rect(59, -26, 9, 66, 4, fill="#a85c24"), rect(50, 22, 27, 8, 4, fill="#c9762a"),
                       transform="translate(16 22) rotate(24 64 30)")
        top = "".join([ellipse(64, 42, 46, 13, fill="#8f4f05"), dipper,
                       raised(drip, linear((0, "#fff2a8"), (1, "#ffc02f")), "#b35a00", 3)])
    return "".join([path(pot, fill="#8f4f05", transform="translate(0 2)"), path(pot, fill=honey), label, top,
                    path("M18 72Q17 84 20 94", fill="none", stroke="#ffffff", stroke_width=7, stroke_linecap="round",
                         opacity=.85)])


def waffle(quarters):
    """A round waffle with butter that is eaten bite by bite, until its plate holds crumbs and the last corner."""
    bites = [(104, 24, 30), (70, 10, 17), (122, 62, 18), (114, 92, 24), (94, 68, 19), (84, 112, 23),
             (76, 36, 19), (44, 12, 27), (14, 30, 22), (62, 112, 13)][:{4: 0, 3: 3, 2: 6, 1: 10}[quarters]]
    plate = "".join([circle(64, 62, 60, fill=linear((0, "#ffffff"), (1, "#ffd3e2"))),
                     circle(64, 62, 47, fill="#ff9dbd"), circle(64, 64, 46, fill="#ffe6ee"),
                     *[circle(x, y, r, fill="#c9762a") for x, y, r in ((98, 40, 5), (86, 28, 3), (100, 86, 4), (82, 94, 5),
                                                                      (92, 66, 3), (52, 28, 4), (38, 20, 3))]])
    grid = "".join(rect(66 + 18 * i, 62 + 18 * j, 14, 14, 4, fill="#b5651d") + rect(67.5 + 18 * i, 68 + 18 * j, 11, 8, 3, fill="#d98a35")
                   for i in range(-4, 4) for j in range(-4, 4))
    syrup = "M28 62Q26 48 42 48Q60 42 70 54Q82 60 76 72Q76 82 68 80V90Q64 98 60 90V84Q50 90 42 84V96Q38 103 34 96V80Q22 74 28 62Z"
    return "".join([
        circle(64, 67, 59, fill="#b8326a"),
        circle(64, 61, 57, fill="#8a4512"), circle(64, 57, 57, fill=linear((0, "#ffdf98"), (1, "#f0a040"))),
        group(grid, clip_path=clip(circle(64, 57, 49))),
        raised(syrup, linear((0, "#d9701c"), (1, "#9a3d0a")), "#6b2606", 3),
        raised("M36 58L58 52L68 66L46 74Z", linear((0, "#fffbd0"), (1, "#ffe14a")), "#d99a10", 5),
        gloss(32, 22, 14, 6, -38),
        group(*[circle(x, y, r + 5, fill="#9a4f14") for x, y, r in bites], clip_path=clip(circle(64, 61, 57))),
        group(plate, clip_path=clip("".join(circle(x, y, r) for x, y, r in bites))) if bites else ""])


def butterfly(spread):
    """Butterfly biscuit: opens its wings, and folds them above its back."""
    if not spread:
        far = "M58 92C50 60 58 14 86 8C110 6 112 38 98 56C88 70 74 82 66 92Z"
        near = "M62 96C26 96 2 66 8 36C14 6 50 4 64 32C74 50 74 76 66 96Z"
        feelers = "M88 72Q86 54 96 46M102 72Q106 56 117 52"
        return "".join([
            raised(far, linear((0, "#f0a848"), (1, "#b86a24")), "#8a3f12", 4),
            raised(near, linear((0, "#ffdf98"), (1, "#e8993f")), "#8a3f12", 4),
            path("M56 84C34 80 18 60 22 40C28 22 48 24 56 42C62 56 62 72 56 84Z", fill=linear((0, "#8fe0ff"), (1, "#3a9cf5"))),
            ellipse(33, 38, 8, 4, -50, fill="#ffffff", opacity=.85),
            path(feelers, fill="none", stroke="#6b2f10", stroke_width=5, stroke_linecap="round"),
            circle(97, 45, 5, fill="#ff7fb0"), circle(118, 51, 5, fill="#ff7fb0"),
            raised("M10 104Q20 90 42 90H90V120H46Q18 120 10 104Z", linear((0, "#e8a860"), (1, "#a8562a")), "#6b2f10", 4),
            path("M38 92V118M56 91V119", stroke="#8a4a1a", stroke_width=5, stroke_linecap="round", opacity=.6),
            circle(96, 97, 27, fill="#6b2f10"), circle(96, 94, 27, fill=radial((0, "#ffd08a"), (1, "#d98a42"), cx=.4, cy=.3, r=.75)),
            face(97, 92, .75)])
    wing = "M64 62C70 20 118 4 122 30C125 50 108 64 90 66C112 70 114 100 96 108C78 114 66 90 64 70Z"
    half = group(path(wing, fill="#8a3f12", transform="translate(0 5)", stroke="#8a3f12", stroke_width=5),
                 path(wing, fill=linear((0, "#ffe6a8"), (1, "#f0a040")), stroke="#f7c070", stroke_width=5,
                      stroke_linejoin="round"),
                 path("M74 58C80 28 112 10 116 31C118 48 100 60 74 58Z", fill=linear((0, "#8fe2ff"), (1, "#1a86ee"))),
                 path("M74 72C98 70 106 92 95 101C82 107 74 90 74 72Z", fill=linear((0, "#ff9ac8"), (1, "#f0358a"))),
                 ellipse(102, 29, 8, 4.5, -30, fill="#ffffff", opacity=.9))
    return "".join([
        *[group(half, transform=f"translate(64 0) scale({side} 1) translate(-64 0)") for side in (1, -1)],
        path("M58 26Q52 8 40 10M70 26Q76 8 88 10", fill="none", stroke="#6b2f10", stroke_width=5, stroke_linecap="round"),
        circle(39, 10, 5, fill="#ff7fb0"), circle(89, 10, 5, fill="#ff7fb0"),
        rect(54, 46, 20, 66, 10, fill=linear((0, "#a8562a"), (.4, "#d98a4f"), (1, "#6b2f10"), x2=1, y2=0)),
        circle(64, 44, 25, fill="#6b2f10"), circle(64, 41, 25, fill=radial((0, "#ffd08a"), (1, "#d98a42"), cx=.4, cy=.3, r=.75)),
        face(64, 39, .72)])


def trifle(layers):
    """A glass of fruit, custard and cream, eaten layer by layer from the top."""
    glass = "M8 8H120L110 84Q105 102 64 102Q23 102 18 84Z"
    levels = [(78, "#f5304f", "#c4143f"), (62, "#ffd23a", "#f09a12"), (46, "#7fdc4a", "#3cab32"), (30, "#ff8fbe", "#f0559a")]
    filled = "".join(path(f"M0 {y}Q32 {y + 7} 64 {y}T128 {y}V104H0Z", fill=linear((0, top), (1, low))) for y, top,
                     low in reversed(levels[:layers]))
    surface = levels[layers - 1][0]
    cream = f"M28 {surface}Q26 {surface - 14} 43 {surface - 11}Q50 {surface - 23} 64 {surface - 18}Q78 {surface - 23} 85 {surface - 11}Q102 {surface - 14} 100 {surface}Q64 {surface + 13} 28 {surface}Z"
    return "".join([
        ellipse(64, 119, 36, 8, fill="#3f6fb8"), ellipse(64, 116, 36, 8, fill="#dff4ff"), rect(56, 96, 16, 20, 6,
                                                                                               fill="#a8dcfa"),
        path(glass, fill="#6fa8dc", transform="translate(0 4)"), path(glass, fill="#cfeeff", opacity=.95),
        group(filled, clip_path=clip(path("M14 10H114L104 82Q100 96 64 96Q28 96 24 82Z"))),
        raised(cream, "#ffffff", "#e0b0d0", 3), cherry(64, surface - 17, 11),
        path("M22 22L29 80", stroke="#ffffff", stroke_width=7, stroke_linecap="round", opacity=.75),
        path(glass, fill="none", stroke="#ffffff", stroke_width=4, opacity=.9)])


def gum():
    """Chewing gum that blows bubbles over its neighbours."""
    eyes = "".join(ellipse(x, 42, 7, 9, fill="#3a2450") + circle(x - 2, 39, 2.8, fill="#ffffff") for x in (40, 88))
    cheeks = "".join(ellipse(x, 57, 8, 5, fill="#ff3f7f", opacity=.8) for x in (26, 102))
    return "".join([
        rect(4, 16, 120, 96, 40, fill="#12736f"),
        rect(4, 6, 120, 98, 40, fill=linear((0, "#c8fff0"), (.5, "#5fdcc0"), (1, "#2aa890"))),
        eyes, cheeks, gloss(34, 19, 14, 6, -14),
        circle(64, 88, 37, fill="#b0246a"), circle(64, 86, 37,
                                                   fill=radial((0, "#ffffff"), (.6, "#ffd0e6"), (1, "#ff9cc8"), cx=.4,
                                                               cy=.35, r=.7)),
        ellipse(50, 69, 9, 5, -38, fill="#ffffff"),
        path("M90 98Q85 110 73 114", fill="none", stroke="#ffffff", stroke_width=5, stroke_linecap="round", opacity=.8)])


def marshmallow(squeezed):
    """Folded like an accordion; a squeeze lets a tune and a sweet out."""
    ridges, height = 4, 13 if squeezed else 22
    top = 118 - ridges * height
    body = "".join(rect(8, top + i * height + 3, 112, height + 3, min(10, height / 2), fill="#a84a86") +
                   rect(8, top + i * height, 112, height, min(10, height / 2), fill=linear((0, "#ffffff"), (1, "#ffe0ee"))
                        if i % 2 else
                        linear((0, "#ffc0dc"), (1, "#ff8fbe"))) for i in range(ridges))
    cap = "".join([rect(14, top - 23, 100, 30, 13, fill="#a84a86"),
                   rect(14, top - 28, 100, 30, 13, fill=linear((0, "#ffffff"), (1, "#ffe0ee"))),
                   gloss(30, top - 20, 8, 4, -15)])
    return body + cap + (face(64, top - 16, .8) if squeezed else face(64, 64, .95))


for name in ("ITEMMATCH", "ITEMMATCH_m"):
    register(name, cake())
for name in ("FIX_AROUND_VIRUS", "FIX_AROUND_VIRUS_m"):
    register(name, cloud())
register("LIFE2_AROUND_1", muffin_cup(iced=False))
for name in ("LIFE2_AROUND_0", "LIFE2_AROUND_m"):
    register(name, muffin_cup(iced=True))
for life in range(3):
    register(f"LIFE3_AROUND_{life}", egg(life))
register("LIFE3_AROUND_m", egg(2))
register("AROUND_SWITCHING_CLOSE", leaf_bud())
for name in ("AROUND_SWITCHING_OPEN", "AROUND_SWITCHING_OPEN_m"):
    register(name, strawberry())
for name in ("FIX_ITEMMATCH", "FIX_ITEMMATCH_m"):
    register(name, frost_block())
register("blocker_around_paperstar_1", cherry_ice())
register("blocker_around_paperstar_0", cherries())
register("MOVABLE_LIFE2_AROUND_0", honey_pot(covered=False))
for name in ("MOVABLE_LIFE2_AROUND_1", "MOVABLE_LIFE2_AROUND_m"):
    register(name, honey_pot(covered=True))
for life in range(4):
    register(f"FIX_LIFE4_AROUND_{life}", waffle(life + 1))
    register(f"blocker_around_fruittrifle_{life}", trifle(life + 1))
register("FIX_LIFE4_AROUND_m", waffle(4))
register("FIX_LIFE2_AROUND_DUALATTACK_0", butterfly(spread=False))
for name in ("FIX_LIFE2_AROUND_DUALATTACK_1", "FIX_LIFE2_AROUND_DUALATTACK_m"):
    register(name, butterfly(spread=True))
register("AROUND_SPAWNMULTILAYER", gum())
for name in ("FIX_NOLIFE_POLYGON_AROUND_COLLECT_0", "FIX_NOLIFE_POLYGON_AROUND_COLLECT_m"):
    register(name, marshmallow(squeezed=False))
register("FIX_NOLIFE_POLYGON_AROUND_COLLECT_squeezed", marshmallow(squeezed=True))
