"""The pylons of the cable-stayed bridges: slender concrete, cast in lifts."""

from maps.kit import *
from maps.kit.bridge import belt, upright
from maps.kit.passage import lit_window, passage

CONCRETE, LEG, HIGH = '#a3b0c0', 56, 368


def pylon(L):
    middle = L / 2
    left, right = middle - LEG / 2, middle + LEG / 2
    for z in np.arange(0, HIGH, 27):
        tone = mix(CONCRETE, '#747f8b', R.uniform(0, 0.2))
        upright(tone, left, right, 0, 40, z, min(z + 26.5, HIGH), 9)
        for x in (-0.3, 0, 0.3):
            box('plain', '#6d7782', middle + x * LEG, -0.4, z + 13, 1.2, 1, 1.2)
    upright(mix(CONCRETE, '#4a545e', 0.4), left + 1, right - 1, 1, 38, 0, HIGH - 1, 9)
    # The stays leave it through steel boxes, one over the other.
    for z in np.arange(HIGH - 70, HIGH - 14, 9):
        box('metal', '#7b8692', middle, -2, z, 12, 3, 5)
    belt(CONCRETE, middle, LEG + 6, HIGH - 172, 11, 2)
    lit_window(middle, HIGH - 152, 7, 13, -0.6)
    for x in (-14, 14):
        lamp(middle + x, -40, HIGH - 254, '#dce8ff', 30000, 16)


render = layers(pilon=passage(pylon, spp=32))
