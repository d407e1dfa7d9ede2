"""What joins the regions: the tunnels' green mouths, the bridge over the road, and the towers of the river bridge."""

from maps.kit import *
from maps.kit.bridge import sill
from maps.kit.passage import *
from maps.kit.relief import overgrow

FACE, WIDE = OVERHANG + 256, (26, 28)


def _outline(wobble):
    """From the road's edge to the top of the picture above the mouth."""

    def height(x):
        u = np.asarray(x, float) - OVERHANG
        t = np.clip(u / 234, 0, 1)
        swell = (1 - t) * (5 * np.sin(0.11 * u + 2 * wobble) + 2.5 * np.sin(0.29 * u + 1))
        slope = 12 + 326 * (0.6 * t * t * (3 - 2 * t) + 0.4 * t**0.7) - swell
        return np.where(u < 0, np.maximum(12 + u * 0.36, 0.1), np.minimum(slope, 339))

    return height


def _slope(wobble, colour, plants, rough):
    points = hillside(FACE + 26, _outline(wobble), colour, rough=rough)
    for things, n, size, clear in plants:
        overgrow(
            things,
            points,
            n,
            lambda x, y, z, up: (up > 0.4) * (x > clear) * ((x < FACE - 28 - clear) | (z > 190)),
            size,
            1,
        )
    box('stone', '#a8a294', FACE / 2 - 14, -14, -1, FACE - 28, 5, 10)
    box('wall', '#c4bfb2', FACE / 2 - 14, -15, 9, FACE - 26, 7, 2)


def lowland_mouth(L):
    leafy = [broad(i, h, c, 1.1) for i, (h, c) in enumerate(((42, '#6a9444'), (34, '#7fa04c'), (48, '#56844a')))]
    bushes = [shrub(i, 10, c) for i, c in enumerate(('#5f8a40', '#78984a'))]
    _slope(0, turf('#5c8a42', '#86a854'), [(leafy, 130, (0.6, 1.05), 16), (bushes, 420, (0.5, 1.2), 6)], 3)
    pier(FACE, 170, '#c9c5b8', reach=WIDE)


def rocky_mouth(L):
    firs = [conifer(i, h, c) for i, (h, c) in enumerate(((62, '#35603c'), (50, '#2f5636'), (42, '#3f6a40')))]
    bushes = [shrub(i, 9, c) for i, c in enumerate(('#4c7838', '#64883e'))]

    def colour(x, y, z, up, r):
        rock = lerp('#6f6d6a', '#a19c90', patches(x + z * 0.4, z * 4, 900, 40, 4, 4))
        return lerp(rock, lerp('#466a38', '#6c8c46', patches(x, z, 900, 40, 2, 4)), step(0.5, 0.66, up))

    _slope(1, colour, [(firs, 210, (0.55, 1.05), 13), (bushes, 380, (0.5, 1.2), 6)], 16)
    pier(FACE, 170, '#969082', (13, 22), WIDE)


def alpine_mouth(L):
    firs = [conifer(i, h, c) for i, (h, c) in enumerate(((58, '#3c6a42'), (44, '#457448')))]
    flowers = [shrub(i, 5, '#6f9a44', c) for i, c in enumerate(('#f6f6ee', '#f0a6c0', '#b9a0e0', '#f2d23c'))]
    stones = [rock(i, 6, '#a09c94', '#7a9448') for i in range(3)]
    plants = [(firs, 70, (0.6, 1.1), 14), (stones, 40, (0.5, 1.3), 12), (flowers, 520, (0.5, 1.1), 5)]
    _slope(2, turf('#588050', '#7f9c62', '#8f8b80'), plants, 6)
    pier(FACE, 170, '#b8b2a2', (13, 22), WIDE)


def motorway_bridge(L):
    def grow(points):
        bushes = [shrub(i, 7, c) for i, c in enumerate(('#4f7a3c', '#6a9048'))]
        overgrow(bushes, points, 60, lambda x, y, z, up: (z < 36) * (x > 12) * (x < 328), (0.6, 1.2))

    leafy = [broad(i, h, c, 1.1) for i, (h, c) in enumerate(((40, '#5f8f40'), (32, '#74994a')))]
    bushes = [shrub(i, 9, c) for i, c in enumerate(('#4f7a3c', '#6a9048'))]
    overpass(grow, slopes=((bushes, 260, (0.5, 1.2), 6), (leafy, 26, (0.6, 1), 22)))


SANDSTONE = '#a4897c'


def bridge_tower(L):
    """Weathered sandstone over a dark passage. The game adds the river's name."""
    middle = L / 2
    arch = [
        (middle - 45, 0),
        (middle - 45, 88),
        *arc(middle, 88, 45, 180, 0, 18, 26),
        (middle + 45, 88),
        (middle + 45, 0),
    ]
    outer = [(middle - 95, -1), (middle - 95, 402), (middle + 95, 402), (middle + 95, -1)]
    prism('wall', mix(SANDSTONE, '#4a3c36', 0.4), [*outer, *arch[::-1]], 6, 40)
    box('wall', '#5a4a42', middle, 90, -1, 120, 6, 130)
    box('wall', '#77645a', middle + 42, 30, -1, 8, 70, 110)

    def free(x, z):
        u = abs(x - middle)
        return u > 49 or z > 92 + 26 * math.sqrt(max(0, 1 - (u / 49) ** 2))

    for row, z in enumerate(np.arange(0, 400, 11)):
        for x in np.arange(middle - 95 - (row % 2) * 10, middle + 95, 20):
            a, b = max(x, middle - 95), min(x + 20, middle + 95)
            if b - a > 2 and free((a + b) / 2, z) and free(a, z + 1) and free(b, z + 1):
                tone = mix(SANDSTONE, R.choice(['#cdb8a8', '#6d5c54', '#a8745e']), R.uniform(0, 0.34))
                box('wall', tone, (a + b) / 2, 2, z, b - a - 0.6, 6, 10.4)
    ring = arc(middle, 88, 47, 180, 0, 18, 28)
    for (xa, za), (xb, zb) in zip(ring, ring[1:]):
        out = [(middle + (x - middle) * 1.13, 88 + (z - 88) * 1.26) for x, z in ((xb, zb), (xa, za))]
        prism('wall', mix(SANDSTONE, '#e6d6c6', R.uniform(0.2, 0.45)), [(xa, za), (xb, zb), *out], -1, 6)
    for side in (-1, 1):
        for row, z in enumerate(np.arange(0, 400, 22)):
            wide = 17 if row % 2 else 11
            box('wall', mix(SANDSTONE, '#e6d6c6', 0.25), middle + side * (96 - wide / 2), 0, z, wide, 6, 21.2)
    for z, high, out in ((195, 10, 9), (312, 8, 8)):
        box('wall', mix(SANDSTONE, '#e6d6c6', 0.2), middle, 4 - out, z, 202, 20, high)
        sill(mix(SANDSTONE, '#e6d6c6', 0.45), middle, 202, 1 - out, z + high + 2)
    for x, z, w, h in ((-45, 160, 10, 22), (45, 160, 10, 22), (0, 266, 12, 26)):
        lit_window(middle + x, z, w, h, 1)
        sill(mix(SANDSTONE, '#e6d6c6', 0.4), middle + x, w + 8, -5, z)
    lamp(middle, 40, 90, '#ffc888', 9000, 10)
    for x in (-70, 70):
        lamp(middle + x, -40, 30, '#ffc888', 12000, 14)


render = layers(
    agiz0=passage(lowland_mouth, retouch=mouth_shadow(FACE + 28)),
    agiz1=passage(rocky_mouth, retouch=mouth_shadow(FACE + 28)),
    agiz2=passage(alpine_mouth, retouch=mouth_shadow(FACE + 28)),
    ust=passage(motorway_bridge),
    ankraj=passage(bridge_tower),
)
