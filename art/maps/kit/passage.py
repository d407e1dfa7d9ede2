"""Where a road enters a hill or passes under another. Lengths are design units: x from the picture's left edge, z up.

Seen straight from the front, so that what the game draws beside these pictures meets them to the unit.
"""

from contextlib import contextmanager

import numpy as np
from mathutils import Vector

from maps.kit.bridge import sill
from maps.kit.colours import lerp, mix, step
from maps.kit.develop import MUTED
from maps.kit.land import patches
from maps.kit.layer import Layer
from maps.kit.materials import OPEN, kind_of
from maps.kit.relief import facets, overgrow, rock_wall
from maps.kit.shapes import Stage, at, box, face, lamp, plate, prism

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
    # Its coping slopes towards the viewer, who else would see no snow on it.
    edges = (
        ((0, 134), (23, 134), (70, 50)),
        ((0, 136), (24.4, 136), (71.8, 51.4)),
        ((0, 140), (27, 140), (75, 54)),
    )
    inner, middle, outer = ([(end + side * x, z) for x, z in edge] for edge in edges)
    prism('wall', '#e2ddd0', inner + middle[::-1], -9, 14)
    for (ax, az), (bx, bz), (cx, cz), (dx, dz) in zip(middle, middle[1:], outer[1:], outer):
        face('wall', '#e2ddd0', (ax, -9, az), (bx, -9, bz), (cx, 2, cz), (dx, 2, dz))


def overpass(plant=None, grass=('#4f7a3c', '#6f9a4c'), slopes=()):
    """The side of a concrete bridge, 340 wide and 190 high, between two slopes. The game hangs its sign on the middle.

    `slopes` are the plants on them: the models, how many are tried, their sizes, and the metres that each needs.
    """
    with at(WING):
        _bridge(plant, grass)
        for side in (-1, 1):
            _wing(side, grass, slopes)


@contextmanager
def receding(x, z, distance):
    """What is made inside shrinks towards the point (x, z) behind it, as for somebody who stands that far away."""
    heap, frame = Stage.heap, Stage.frames[-1]
    first = len(heap.points)
    yield
    for i in range(first, len(heap.points)):
        p = frame.inverted() @ Vector(heap.points[i])
        k = distance / (distance + p.y)
        heap.points[i] = (frame @ Vector((x + (p.x - x) * k, p.y, z + (p.z - z) * k)))[:]


@kind_of('sheltered')
def _sheltered(s):
    """Concrete under a bridge, where no snow falls. Sunlit ground lights it from below, the less the further in."""
    s.snow = OPEN
    colour = s.times(s.col, s.mottle(3, 0.8, 1.1), s.mottle(0.7, 0.86, 1.05, 0, (1, 1, 0.15)))
    bounced = s.calc('MULTIPLY', s.ramp(s.up, -1, 1, 0.4, 0.17), s.ramp(s.y, 0, 17, 1, 0.27))
    return s.out('AddShader', {0: s.matt(colour), 1: s.painted(s.blend(1.0, colour, '#ffeacc', 'MULTIPLY'), bounced)})


def _under_bridge(left, right, high):
    """What is seen between a bridge's columns: its girders from below, and the paved slope up to its far wall."""
    wide, middle, deep, toe, crest = right - left, (left + right) / 2, 190, 44, 56
    concrete = '#a39d90'
    with receding(middle, 27, 170):
        box('sheltered', '#8f897d', middle, 0, -1, wide, deep, 1)
        for z, h, tone in ((crest, 3, 0.2), (crest + 3, high - crest - 3, 0)):
            box('sheltered', mix(concrete, '#ffffff', tone), middle, deep - 4, z, wide, 6, h)
        for x in np.arange(left + 13, right, 26):
            box('sheltered', '#5f5b53', x, deep - 4.6, crest + 3, 1, 1, high - crest)
        # The slope's slabs, in courses.
        for row in range(5):
            (ya, za), (yb, zb) = ((toe + (deep - toe) * t, crest * t) for t in (row / 5, (row + 0.94) / 5))
            for x in np.arange(left - 13 * (row % 2), right, 26):
                a, b = max(x, left), min(x + 25, right)
                if b - a > 2:
                    tone = mix(concrete, '#6f6a60', np.sin(12.9898 * x + 78.233 * row) * 43758.5453 % 1 * 0.5)
                    face('sheltered', tone, (a, ya, za), (b, ya, za), (b, yb, zb), (a, yb, zb))
        bed = ((left, toe, 0), (right, toe, 0), (right, deep, crest), (left, deep, crest))
        face('sheltered', '#2e2b27', *((x, y + 1, z - 1) for x, y, z in bed))
        for x, side in ((left, -1), (right, 1)):
            box('sheltered', concrete, x + side * 2, 0, -1, 4, deep, high + 2)
            for y in np.arange(30, deep, 40):
                box('sheltered', '#69645b', x, y, 0, 0.8, 1, high)
        for y in np.arange(16, deep - 8, 30):
            box('sheltered', '#6e695f', middle, y + 4, high - 11, wide, 5, 12)
            box('sheltered', mix(concrete, '#ffffff', 0.22), middle, y, high - 14, wide, 13, 4)
        box('sheltered', '#4c4841', middle, 0, high, wide, deep, 3)
    for x, y, z in ((left + 50, 30, 66), (right - 50, 30, 66), (middle, 80, 52)):
        lamp(x, y, z, '#ffcf8a', 15000, 14)


def _bridge(plant, grass):
    wide, concrete = 340, '#cfcabe'
    _under_bridge(40, 300, 92)
    box('wall', '#9a968b', wide / 2, 2, 94, wide, 200, 10)

    def bank(x):
        return 5 + 3 * patches(x, 0 * x, 900, 30, 2)

    verge = rock_wall(41, 299, bank, lambda x, z, t: 5 + 2 * z, turf(*grass), 1.6)
    if plant:
        plant(verge)
    for x in (25, 315):
        box('wall', concrete, x, 2, -1, 30, 22, 86)
        box('wall', mix(concrete, '#ffffff', 0.2), x, -2, 84, 38, 30, 6)
    box('wall', concrete, wide / 2, 0, 98, wide, 8, 36)
    for x in np.arange(0, wide, 68):
        box('wall', mix(concrete, '#55524c', 0.5), x, -0.4, 98, 1, 1, 36)
    box('wall', mix(concrete, '#6a675f', 0.2), wide / 2, -4, 90, wide, 12, 8)
    sill(mix(concrete, '#ffffff', 0.25), wide / 2, wide, -9, 136)
    box('wall', mix(concrete, '#6a675f', 0.25), wide / 2, -1, 136, wide, 9, 8)
    sill(mix(concrete, '#ffffff', 0.1), wide / 2, wide, -3, 147)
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
