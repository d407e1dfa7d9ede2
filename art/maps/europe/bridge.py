"""The river bridge's steel arches and their piers, in the game's design units: see `kit/passage.py`."""

from maps.kit import *
from maps.kit.passage import courses, passage

STEEL, SHADE = '#6aa3a8', '#2a474a'
SPAN, RISE, SPRING, APART = 4180, 78, 18, 14  # the chords' distance
PANELS = 32
LIT = mix(STEEL, '#dff0ff', 0.3)
CUT = 1045  # where the second picture of a half begins


def chord(x, drop=0):
    """The height of the upper chord's middle, or of the lower one's."""
    return SPRING + RISE * 4 * x / SPAN * (1 - x / SPAN) - drop


def tone(n, most=0.3):
    """Neighbouring pieces differ a little, and alike in both pictures."""
    return mix(STEEL, SHADE, most * (np.sin(12.9898 * n) * 43758.5453 % 1))


def bar(col, a, b, thick, front, back):
    """A flat bar from a to b."""
    (xa, za), (xb, zb) = a, b
    length = math.hypot(xb - xa, zb - za)
    dx, dz = (zb - za) / length * thick / 2, (xb - xa) / length * thick / 2
    prism('wall', col, [(xa + dx, za - dz), (xb + dx, zb - dz), (xb - dx, zb + dz), (xa - dx, za + dz)], front, back)


def chord_piece(a, b, drop, colour, thick, out):
    """A short piece of a chord with its upper plate, which slopes: else the viewer would see no snow on it."""
    za, zb = chord(a, drop), chord(b, drop)
    bar(colour, (a, za), (b, zb), thick, out + 3, 10)
    up = 0.4 * thick
    plate = [(a, out, za + up), (b, out, zb + up), (b, out + 6, zb + up + 1.8), (a, out + 6, za + up + 1.8)]
    face('wall', LIT, *plate)


def node(x, z):
    """The riveted plate at which the lattice meets a chord."""
    box('wall', mix(STEEL, SHADE, 0.1), x, -3.4, z - 4.6, 13, 2, 9.2)
    for dx in (-4, 0, 4):
        for dz in (-2.6, 1.4):
            box('plain', SHADE, x + dx, -4, z + dz, 1.1, 1, 1.1)


def hanger(x, top):
    for dx in (-2.4, 2.4):
        box('wall', mix(STEEL, SHADE, 0.15), x + dx, 2, 0, 1.7, 3, top)
    box('wall', mix(STEEL, SHADE, 0.1), x, 0.6, top - 6, 8, 3, 7)
    lamp(x, -30, top - 22, '#fff4e0', 9000, 12)


def panel(n):
    """The n-th part of an arch, with one V of its lattice and the hanger under that."""
    left, wide = n * SPAN / PANELS, SPAN / PANELS
    for i in range(6):
        a, b = left + i * wide / 6, left + (i + 1) * wide / 6 + 0.2
        chord_piece(a, b, 0, tone(n), 8, -5)
        chord_piece(a, b, APART, tone(n + 50), 6, -4)
    middle = left + wide / 2
    low = middle, chord(middle, APART)
    for x in (left, left + wide):
        bar(tone(n + 90, 0.2), (x, chord(x)), low, 3.4, -1.6, 5)
    node(left, chord(left))
    node(*low)
    if low[1] > SPRING + 6:
        hanger(middle, low[1] - 2)


def arch():
    """From the pier to a little beyond the crown, where the same half follows in a mirror."""
    for n in range(PANELS // 2 + 1):
        panel(n)
    # The tie on which the road hangs.
    end = SPAN / 2 + 30
    box('wall', mix(STEEL, SHADE, 0.3), end / 2, 0, 8, end + 4, 8, 8)
    face('wall', LIT, (-2, -4, 16), (end, -4, 16), (end, 2, 17.8), (-2, 2, 17.8))


def half(start):
    def build(L):
        with at(-start):
            arch()

    return passage(build)


def pier(L):
    middle = L / 2
    courses('wall', middle - 14, middle + 14, 0, 34, 8.5, 14, '#b0826c', y=-4)
    box('wall', '#7c5a4a', middle, -2, 0, 27, 20, 33)
    box('wall', '#caa08a', middle, -8, 33, 36, 24, 4)
    face('wall', '#dcc0ae', (middle - 18, -10, 36), (middle + 18, -10, 36), (middle + 18, 2, 38), (middle - 18, 2, 38))


render = layers(kemer0=half(0), kemer1=half(CUT), ayak=passage(pier))
