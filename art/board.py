"""What the tiles stand on: the board's ground with its rim, and the floor of a cell."""

from svgkit import blur, linear, rect, register


def ground(size=256, rim=17, radius=46):
    """A square board; the game stretches it and keeps the corners."""
    inside = lambda grow, r, **look: rect(40 - grow, 40 - grow, size + 2 * grow, size + 2 * grow, r, **look)
    return "".join(
        [
            inside(14, 44, fill="#1c0f4a", opacity=0.45, filter=blur(10), transform="translate(0 12)"),
            inside(rim, radius, fill="#b98aff", transform="translate(0 6)"),
            inside(rim, radius, fill="#ffffff"),
            inside(rim - 7, radius - 6, fill="#1d1050"),
            inside(rim - 11, radius - 10, fill="#33227a"),
        ]
    )


register("board_ground", ground(), 336, 336, border=(90, 90, 90, 90))
for number, colour in enumerate(("#5642a6", "#4a3698")):
    register(f"board_cell_{number}", rect(2, 2, 124, 124, 22, fill=colour))
register("board_shadow", rect(14, 96, 100, 18, 9, fill="#1c0f4a", opacity=0.4, filter=blur(4)))


def cell_ring(grow, **look):
    """What one cell adds to the rim around the board; the rings of neighbours grow together."""
    return rect(32 - grow, 32 - grow, 128 + 2 * grow, 128 + 2 * grow, grow + 5, **look)


register("board_ring_shadow", cell_ring(16, fill="#1c0f4a", opacity=0.3, filter=blur(8), transform="translate(0 14)"), 192, 192)
register("board_ring_edge", cell_ring(19, fill="#b98aff", transform="translate(0 7)"), 192, 192)
register("board_ring_rim", cell_ring(19, fill="#ffffff"), 192, 192)
register("board_ring_inside", cell_ring(11, fill="#33227a"), 192, 192)
