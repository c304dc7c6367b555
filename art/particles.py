"""What bursts are made of: crumbs, splinters, drops, sparks."""

from svgkit import circle, path, radial, register, rounded_polygon, star_points

WHITE_SPARK = rounded_polygon(star_points(32, 32, 30, 12, 4), 4)

register("particle_spark", path(WHITE_SPARK, fill="#ffffff"), width=64, height=64)
register("particle_glow", circle(32, 32, 32, fill=radial((0, "#ffffff"), (1, "#ffffff", 0))), width=64, height=64)
