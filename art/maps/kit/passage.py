"""Where a road enters a hill or passes under another. Lengths are design units: x from the picture's left edge, z up.

Seen straight from the front, so that what the game draws beside these pictures meets them to the unit.
"""

import numpy as np

from maps.kit.colours import lerp, mix, step
from maps.kit.develop import MUTED
from maps.kit.land import patches
from maps.kit.layer import Layer
from maps.kit.materials import OPEN, kind_of
from maps.kit.relief import facets, overgrow, rock_wall
from maps.kit.shapes import at, box, lamp, plate, prism

FRONT = (0, 1, -0.001)
PER_METRE = 12  # for the grain of the materials
TALL = 340
OVERHANG = 36  # room for the trees at the toe of its slope


def passage(build, spp=24, **developed):
    """A layer whose scene is built in design units."""

    def scaled(L):
        with at(s=1 / PER_METRE):
            build(L * PER_METRE)

    return Layer(scaled, PER_METRE, slant=FRONT, spp=spp, look=MUTED, haze=(0.02, 0.04), **developed)


def hillside(reach, outline, colour, steep=0.85, rough=5.0, grain=1.8):
    """A slope from x = 0 to `reach`, as high as `outline(x)`. Returns its points, for `overgrow`."""

    def distance(x, z, t):
        swell = 16 * patches(x, z, 900, 70, 3, 3) + rough * facets(x + 0.3 * z, z, 900, 34, 5)
        return steep * z + swell * step(0, 30, z)

    return rock_wall(0, reach, outline, distance, colour, grain)


def turf(low, high, bare='#8a8272'):
    """Grass that gives way to earth where it is steep."""

    def colour(x, y, z, up, r):
        grass = lerp(low, high, 0.75 * patches(x, z, 900, 60, 4, 4) + 0.25 * r)
        return lerp(grass, lerp(bare, '#a8a090', patches(x, z, 900, 16, 8)), step(0.6, 0.45, up))

    return colour


def courses(kind, x0, x1, z0, z1, high, wide, col, y=-8.0, gap=0.8):
    """Hewn stones, each a little lighter or darker than its neighbours."""
    for row, z in enumerate(np.arange(z0, z1, high)):
        top = min(z + high, z1) - gap
        for x in np.arange(x0 - (row % 2) * wide / 2, x1, wide):
            a, b = max(x, x0), min(x + wide, x1) - gap
            if b - a > gap:
                tone = np.sin(12.9898 * x + 78.233 * row) * 43758.5453 % 1
                box(
                    kind,
                    mix(col, '#ffffff' if tone > 0.5 else '#2c2a30', abs(tone - 0.5) * 0.3),
                    (a + b) / 2,
                    y,
                    z,
                    b - a,
                    3,
                    top - z,
                )


def pier(face, high, col, stones=None, reach=(14, 18)):
    """The masonry round the line `face` on which the tunnel begins, and the cornice over it."""
    left, right = face - reach[0], face + reach[1]
    wide = right - left
    box('wall', mix(col, '#3a3834', 0.45), (left + right) / 2, -7, -1, wide, 30, high + 1)
    if stones:
        courses('wall', left, right, 0, high - 6, *stones, col)
    else:
        for z in np.arange(0, high - 8, 30):
            box('wall', col, (left + right) / 2, -8.5, z, wide - 0.4, 4, min(29, high - 8 - z))
    box('wall', mix(col, '#ffffff', 0.25), left + 2, -10, 0, 4, 4, high - 8)
    box('wall', mix(col, '#ffffff', 0.15), (left + right) / 2, -13, high - 7, wide + 6, 14, 7)
    lamp(right + 14, -34, high * 0.55, '#ffdcae', 9000, 12)


def mouth_shadow(x, reach=44, depth=0.55):
    """A `retouch`: the shadow that a portal throws on the tunnel's wall, from x on."""

    def retouch(shot, density):
        along = (np.arange(shot['alpha'].shape[1]) / density - x) / reach
        shade = depth * np.clip(1 - along, 0, 1) * (along > 0)
        shot['alpha'] = shot['alpha'] + (1 - shot['alpha']) * shade[None, :, None].astype(np.float32)

    return retouch


WING = 130  # the slope on which an overpass ends at either side


def _wing(side, grass, plants):
    """An embankment from the deck down to the ground, and the wall that holds it under the bridge. side: -1 left, 1 right."""

    def inward(x):
        return WING + x if side < 0 else 340 + WING - x

    def height(x):
        t = np.clip(inward(np.asarray(x, float)) / WING, 0, 1)
        return 2 + 138 * (0.35 * t + 0.65 * t * t * (3 - 2 * t)) + 3 * np.sin(0.13 * x) * t * (1 - t)

    def distance(x, z, t):
        return 12 + 0.8 * z + 7 * patches(x, z, 900, 50, 3, 3) * step(0, 20, z)

    left, right = (-WING, 26) if side < 0 else (314, 340 + WING)
    points = rock_wall(left, right, height, distance, turf(*grass), 1.8)
    for things, n, size, tall in plants:
        overgrow(
            things,
            points,
            n,
            lambda x, y, z, up: (inward(x) > tall) * ((inward(x) < WING - tall) | (z > 120)) * (z < 132),
            size,
            1,
        )
    end = 11 if side < 0 else 329
    wall = [(end, 0), (end, 134), (end + side * 24, 134), (end + side * 70, 52), (end + side * 70, 0)]
    prism('wall', '#b9b4a8', wall, -6, 14)
    top = [(0, 140), (27, 140), (75, 54), (70, 50), (23, 134), (0, 134)]
    prism('wall', '#e2ddd0', [(end + side * x, z) for x, z in top], -9, 14)


def overpass(plant=None, grass=('#4f7a3c', '#6f9a4c'), slopes=()):
    """The side of a concrete bridge, 340 wide and 190 high, between two slopes. The game hangs its sign on the middle.

    `slopes` are the plants on them: the models, how many are tried, their sizes, and the metres that each needs.
    """
    with at(WING):
        _bridge(plant, grass)
        for side in (-1, 1):
            _wing(side, grass, slopes)


def _bridge(plant, grass):
    wide, concrete = 340, '#cfcabe'
    box('wall', '#8e8b82', wide / 2, 120, -1, wide, 6, 130)
    for x in np.arange(4, wide, 24):
        box('wall', '#7c7971', x, 118, 0, 3, 3, 60)
    for k in range(5):
        box('wall', '#8a877d', wide / 2, 8 + 22 * k, 84, wide, 9, 12)
    box('wall', '#9a968b', wide / 2, 2, 92, wide, 130, 10)

    def bank(x):
        return 30 + 22 * (1 - ((x - wide / 2) / (wide / 2)) ** 2)

    points = rock_wall(0, wide, bank, lambda x, z, t: 26 + 1.1 * z + 3 * patches(x, z, 900, 20, 3), turf(*grass), 1.6)
    if plant:
        plant(points)
    for x in (25, 315):
        box('wall', concrete, x, 2, -1, 30, 22, 86)
        box('wall', mix(concrete, '#ffffff', 0.2), x, -2, 84, 38, 30, 6)
    box('wall', concrete, wide / 2, 0, 98, wide, 8, 36)
    for x in np.arange(0, wide, 68):
        box('wall', mix(concrete, '#55524c', 0.5), x, -0.4, 98, 1, 1, 36)
    box('wall', mix(concrete, '#6a675f', 0.2), wide / 2, -4, 90, wide, 12, 8)
    box('wall', mix(concrete, '#ffffff', 0.25), wide / 2, -3, 132, wide, 12, 4)
    box('wall', mix(concrete, '#6a675f', 0.25), wide / 2, -1, 136, wide, 9, 10)
    for x in np.arange(5, wide, 20):
        box('metal', '#8f8b81', x, 2, 146, 2.6, 2, 10)
    for z in (150, 155):
        box('metal', '#9a968c', wide / 2, 1.6, z, wide, 2, 2.2)
    barrier = [(0, 130), (0, 152), (26, 200), (wide - 26, 200), (wide, 152), (wide, 130)]
    prism('wall', mix(concrete, '#8a877d', 0.3), barrier, 30, 36)
    for z in (157, 166, 175, 184):
        box('wall', '#a8a397', wide / 2, 29.5, z, wide - 1.1 * (z - 150), 1, 1.4)
    for x in (60, 115, 170, 225, 280):
        box('lampglass', '#fff0c8', x, 3, 86, 9, 3, 2.6)
        lamp(x, 1, 74, '#ffcf8a', 1500, 5)


@kind_of('watchlight')
def _watchlight(s):
    """A dark window by day, behind which a lamp burns all night."""
    s.snow = OPEN
    s.at_night(s.times(s.col, 0.9))
    return s.painted('#28303a')


def lit_window(x, z, w, h, y):
    """In the wall at y."""
    box('wall', '#4a4642', x, y - 0.6, z - 1, w + 2, 1, h + 2)
    plate('watchlight', '#ffd690', x, y - 0.8, z, w, h)
