"""The white bridge's towers, in the game's design units: see `kit/passage.py`."""

from maps.kit import *
from maps.kit.bridge import belt, sill, upright
from maps.kit.passage import lit_window, passage

STEEL, SHADE = '#cfe0f6', '#76879c'
LEG, HIGH, SECTION = 132, 384, 64


def splice(left, right, z):
    """The bolted plates that hold one section on the other."""
    box('wall', mix(STEEL, SHADE, 0.2), (left + right) / 2, -1, z - 8, right - left, 2, 16)
    for x in np.arange(left + 2.2, right - 1, 4.3):
        for dz in (-5.4, -0.6, 4.2):
            box('plain', mix(STEEL, SHADE, 0.65), x, -1.8, z + dz, 1.3, 1, 1.3)


def gallery(middle, wide, z):
    """A walk round the leg, on brackets."""
    belt(STEEL, middle, wide, z, 10, 8)
    for x in np.linspace(-wide / 2 + 1, wide / 2 - 1, 9):
        box('plain', '#a9b8ca', middle + x, -15, z + 10, 1.6, 1.6, 21)
    for high in (10, 20):
        box('plain', '#b8c6d6', middle, -15.4, z + 10 + high, wide, 1.2, 1.5)


def tower(L):
    """Two smooth flanks of welded steel, and between them a recess with the ladder."""
    middle = L / 2
    left, right = middle - LEG / 2, middle + LEG / 2
    box('wall', mix(STEEL, SHADE, 0.8), middle, 20, 0, LEG - 2, 30, HIGH)
    for z in np.arange(-10, HIGH, SECTION):
        for a, b, front, chamfer in (
            (left, middle - 18, 0, 15),
            (middle + 18, right, 0, 15),
            (middle - 18, middle + 18, 13, 1),
        ):
            tone = mix(STEEL, SHADE, R.uniform(0, 0.16))
            upright(tone, a, b, front, 50, z, z + SECTION - 0.8, chamfer)
        splice(left + 15, middle - 33, z)
        splice(middle + 33, right - 15, z)
    for z in np.arange(72, HIGH, 7):
        box('plain', '#7d8b9c', middle, 9, z, 10, 1, 1)
    for dx in (-5, 5):
        box('plain', '#7d8b9c', middle + dx, 8.6, 68, 1.1, 1, HIGH)
    gallery(middle, LEG + 10, 150)
    gallery(middle, LEG + 10, 310)
    box('wall', '#8f99a6', middle, -7, -1, LEG + 8, 40, 27)
    sill('#b5c0cc', middle, LEG + 10, -9, 28)
    box('wall', '#66727f', middle, 12.6, 27, 17, 2, 38)
    lit_window(middle, 50, 7, 9, 12)
    for x in (-0.36, 0.36):
        lamp(middle + x * LEG, -32, 30, '#e4ecff', 17000, 16)
        lamp(middle + x * LEG, -34, 178, '#e4ecff', 13000, 18)


render = layers(kopruKule=passage(tower))
