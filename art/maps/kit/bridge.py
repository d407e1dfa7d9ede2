"""The legs of towers that a bridge hangs from, in the game's design units: see `passage.py`."""

from maps.kit.colours import mix
from maps.kit.shapes import box, prism


def upright(col, left, right, front, depth, z0, z1, chamfer=5.0):
    """A block with broken edges, of which one takes the sun and the other lies in shade."""
    plan = [
        (left, front + chamfer),
        (left + chamfer, front),
        (right - chamfer, front),
        (right, front + chamfer),
        (right, front + depth),
        (left, front + depth),
    ]
    prism('wall', col, plan, z0, z1, 'z')


def sill(col, middle, wide, front, top):
    """A ledge that slopes towards the viewer, who else would see no snow on it."""
    profile = [(front, top - 4), (front, top - 2.6), (front + 9, top), (front + 20, top), (front + 20, top - 4)]
    prism('wall', col, profile, middle - wide / 2, middle + wide / 2, 'x')


def belt(col, middle, wide, z, high, out, pale=0.3):
    """A beam round a leg, so much paler than `col`, with the shadow under it."""
    box('wall', mix(col, '#3c4650', 0.35), middle, -1 - out, z - 2.5, wide - 6, 12, 2.5)
    box('wall', mix(col, '#ffffff', pale), middle, -6 - out, z, wide, 24, high)
    sill(mix(col, '#ffffff', pale + 0.2), middle, wide + 1, -8 - out, z + high)
