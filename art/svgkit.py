"""Tiny SVG drawing kit: every picture is a text fragment; a cell of the board is 128 x 128 units.

Gradients are kept once by content, so pictures can be mixed freely in one document."""

import dataclasses
import math
import re

CELL = 128
_defs = {}
sprites = {}


@dataclasses.dataclass
class Sprite:
    """A named picture of the game; its middle is the point by which it is placed."""
    art: str
    left: float
    top: float
    width: float
    height: float
    border: tuple
    file: str
    goes_on: bool

    def document(self, scale, edge=0):
        """With an edge, also what is drawn beyond the bounds, as many pixels wide."""
        units = edge / scale
        shown = dataclasses.replace(self, left=self.left - units, top=self.top - units, width=self.width + 2 * units,
                                    height=self.height + 2 * units)
        return document(shown.draw(0, 0, scale), *(side + 2 * edge for side in self.pixels(scale)))

    def pixels(self, scale):
        return math.ceil(self.width * scale), math.ceil(self.height * scale)

    def draw(self, x, y, scale):
        """The picture with its upper left corner at (x, y), cut at its bounds."""
        return (f'<svg x="{x}" y="{y}" width="{self.width * scale}" height="{self.height * scale}" '
                f'viewBox="{self.left} {self.top} {self.width} {self.height}">{self.art}</svg>')


def register(name, art, width=CELL, height=CELL, margin=0, border=(), file="shared", goes_on=False):
    """Give a picture the name by which the game asks for it.

    margin adds room on all sides for a glow that leaves the cell; border (left, top, right, bottom) is
    the part of a panel that keeps its size when the panel is stretched. All in units.
    A picture as large as the screen has a file of its "own"; so has a "repeating" one, that goes on beyond its edges.
    goes_on is for pictures that are laid side by side: what is drawn beyond their bounds keeps seams from showing."""
    assert name not in sprites, f"{name} is drawn twice"
    sprites[name] = Sprite(art, -margin, -margin, width + 2 * margin, height + 2 * margin, border, file, goes_on)


def _define(body, prefix):
    if body not in _defs:
        _defs[body] = f"{prefix}{len(_defs)}"
    return _defs[body]


def _stops(stops):
    out = []
    for stop in stops:
        offset, colour = stop[0], stop[1]
        alpha = f' stop-opacity="{stop[2]}"' if len(stop) > 2 else ""
        out.append(f'<stop offset="{offset}" stop-color="{colour}"{alpha}/>')
    return "".join(out)


def linear(*stops, x1=0, y1=0, x2=0, y2=1):
    """Vertical gradient by default; coordinates are fractions of the shape's box."""
    body = f'<linearGradient id="@" x1="{x1}" y1="{y1}" x2="{x2}" y2="{y2}">{_stops(stops)}</linearGradient>'
    return f"url(#{_define(body, 'l')})"


def radial(*stops, cx=0.5, cy=0.5, r=0.5):
    body = f'<radialGradient id="@" cx="{cx}" cy="{cy}" r="{r}">{_stops(stops)}</radialGradient>'
    return f"url(#{_define(body, 'r')})"


def blur(amount):
    body = (f'<filter id="@" x="-50%" y="-50%" width="200%" height="200%">'
            f'<feGaussianBlur stdDeviation="{amount}"/></filter>')
    return f"url(#{_define(body, 'f')})"


def recolour(matrix):
    """Filter that mixes the colours of a whole picture; the matrix has a row for red, green, blue and alpha."""
    return "url(#" + _define(f'<filter id="@" x="0" y="0" width="1" height="1" color-interpolation-filters="linearRGB">'
                             f'<feColorMatrix values="{matrix}"/></filter>', "f") + ")"


def clip(shape):
    return "url(#" + _define('<clipPath id="@">' + shape + "</clipPath>", "c") + ")"


def _attrs(attrs):
    return "".join(f' {key.replace("_", "-")}="{value}"' for key, value in attrs.items())


def rect(x, y, w, h, rx=0, **attrs):
    return f'<rect x="{x}" y="{y}" width="{w}" height="{h}" rx="{rx}"{_attrs(attrs)}/>'


def circle(cx, cy, r, **attrs):
    return f'<circle cx="{cx}" cy="{cy}" r="{r}"{_attrs(attrs)}/>'


def ellipse(cx, cy, rx, ry, turn=0, **attrs):
    spin = f' transform="rotate({turn} {cx} {cy})"' if turn else ""
    return f'<ellipse cx="{cx}" cy="{cy}" rx="{rx}" ry="{ry}"{spin}{_attrs(attrs)}/>'


def path(d, **attrs):
    return f'<path d="{d}"{_attrs(attrs)}/>'


def group(*parts, **attrs):
    return f"<g{_attrs(attrs)}>{''.join(parts)}</g>"


def place(art, x, y, size, turn=0):
    """Put a 128-unit sprite at (x, y), scaled to size."""
    scale = size / CELL
    spin = f" rotate({turn} 64 64)" if turn else ""
    return f'<g transform="translate({x} {y}) scale({scale:.5f}){spin}">{art}</g>'


def star_points(cx, cy, outer, inner, count=5, turn=-90):
    points = []
    for i in range(count * 2):
        radius = outer if i % 2 == 0 else inner
        angle = math.radians(turn + i * 180 / count)
        points.append((cx + radius * math.cos(angle), cy + radius * math.sin(angle)))
    return points


def rounded_polygon(points, radius):
    """Closed path through the points with every corner rounded."""
    d = []
    count = len(points)
    for i, (x, y) in enumerate(points):
        corner = []
        for px, py in (points[i - 1], points[(i + 1) % count]):
            length = math.hypot(px - x, py - y)
            step = min(radius, length / 2) / length
            corner.append((x + (px - x) * step, y + (py - y) * step))
        (ax, ay), (bx, by) = corner
        d.append(f"{'L' if d else 'M'}{ax:.2f} {ay:.2f}Q{x:.2f} {y:.2f} {bx:.2f} {by:.2f}")
    return "".join(d) + "Z"


def outline(cells, pitch, left, top, grow, radius):
    """Path around a set of (column, row) cells, grown outward, all corners rounded."""
    cells = set(cells)
    edges = {}
    for c, r in cells:
        for (dc, dr), a, b in (((0, -1), (0, 0), (1, 0)), ((1, 0), (1, 0), (1, 1)), ((0, 1), (1, 1), (0, 1)),
                               ((-1, 0), (0, 1), (0, 0))):
            if (c + dc, r + dr) not in cells:
                edges.setdefault((c + a[0], r + a[1]), []).append((c + b[0], r + b[1]))
    d = ""
    while edges:
        start = next(iter(edges))
        loop, here = [], start
        while True:
            following = edges[here].pop()
            if not edges[here]:
                del edges[here]
            loop.append(here)
            here = following
            if here == start:
                break
        points = []
        for i, (x, y) in enumerate(loop):
            px, py = loop[i - 1]
            nx, ny = loop[(i + 1) % len(loop)]
            if (x - px, y - py) == (nx - x, ny - y):
                continue
            points.append((left + x * pitch + grow * ((y - py) + (ny - y)), top + y * pitch - grow * ((x - px) + (nx - x))))
        d += rounded_polygon(points, radius)
    return d


def mix(a, b, t):
    """Colour between two hex values; t = 0 gives a."""
    pa = [int(a[i:i + 2], 16) for i in (1, 3, 5)]
    pb = [int(b[i:i + 2], 16) for i in (1, 3, 5)]
    return "#" + "".join(f"{round(x + (y - x) * t):02x}" for x, y in zip(pa, pb))


def document(body, width, height):
    """A whole SVG file with only those definitions that its body uses, directly or through another."""
    texts = {name: text for text, name in _defs.items()}
    used, found = set(), set(re.findall(r"url\(#(\w+)\)", body))
    while found:
        used |= found
        found = set(re.findall(r"url\(#(\w+)\)", "".join(texts[name] for name in found))) - used
    defs = "".join(texts[name].replace('id="@"', f'id="{name}"') for name in sorted(used))
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
            f'viewBox="0 0 {width} {height}"><defs>{defs}</defs>{body}</svg>')
