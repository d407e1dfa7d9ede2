"""The orange bridge's towers, in the game's design units: see `kit/passage.py`."""

from maps.kit import *
from maps.kit.bridge import belt, upright
from maps.kit.passage import lit_window, passage

ORANGE, SHADE = '#b6523a', '#5c2416'
LEG, HIGH, PLATE = 170, 404, 44
GROOVES = (-60, -20, 20, 60)


def rivets(left, right, front, z):
    for x in np.arange(left + 5.5, right - 4, 4.2):
        box('plain', mix(ORANGE, SHADE, 0.5), x, front - 0.8, z, 1.4, 1, 1.4)


def rib(left, right, front):
    """One of the leg's five flutes, riveted together from plates."""
    for z in np.arange(0, HIGH, PLATE):
        tone = mix(ORANGE, SHADE, R.uniform(0, 0.24))
        upright(tone, left, right, front, 50, z, z + PLATE - 0.7, 4)
        rivets(left, right, front, z + 2.4)
        rivets(left, right, front, z + PLATE - 4.6)


def beam(middle, z):
    """A cross-beam's end, over stepped brackets between the ribs."""
    belt(ORANGE, middle, LEG + 8, z, 17, 5, 0)
    for x in GROOVES:
        for step, wide in enumerate((20, 14, 8)):
            box('wall', mix(ORANGE, SHADE, 0.1), middle + x, -6 + 2.5 * step, z - 3 - 9 * (step + 1), wide, 20, 9)


def tower(L):
    middle = L / 2
    box('wall', mix(ORANGE, SHADE, 0.6), middle, 16, 0, LEG - 1, 30, HIGH)
    edges = (-LEG / 2 - 4, *GROOVES, LEG / 2 + 4)
    for n, (left, right) in enumerate(zip(edges, edges[1:])):
        # The middle one stands out furthest.
        rib(middle + left + 4, middle + right - 4, 5 - 2.5 * min(n, 4 - n))
    beam(middle, 156)
    beam(middle, 330)
    box('wall', mix(ORANGE, SHADE, 0.45), middle, -8, 0, LEG + 14, 40, 30)
    box('wall', SHADE, middle, -0.8, 30, 17, 2, 38)
    lit_window(middle, 53, 7, 9, -1.4)
    for x in (-0.36, 0, 0.36):
        lamp(middle + x * LEG, -36, 34, '#ffe2bc', 24000, 16)
        lamp(middle + x * LEG, -40, 184, '#ffe2bc', 16000, 18)


render = layers(kopruKule=passage(tower))
