"""What is seen along the water: the horizon, and from each bridge the other one."""

from maps.bosphorus.city import *


def horizon(L):
    def height(x, y):
        return step(0, 700, y) * (10 + 75 * patches(x, y, L, 1100, 4, 4)) + 36 * step(-20, 0, y) - 22

    ground = terrain(L, -20, 760, height, lambda x, y, z, up, r: lerp('#4a6444', '#6a7850', r), 1200, 50, 'plain')
    scatter(
        homes(),
        ground,
        5000,
        (0, L),
        (0, 600),
        lambda x, y, z, up: step(0.4, 0.6, patches(x, y, L, 500, 2)),
        (0.9, 1.4),
        turn=20,
    )
    for x, y, z in spots(ground, 9, (0, L), (300, 600)):
        with at(x, y, z + 10):
            mosque(12)


def _banks(L, outline):
    return Hills(L, 0.45, outline, 400, False)


def northwards(L):
    """Wooded hills close in, and the lower bridge hangs between them."""
    land = _banks(L, ((36, 0), (80, 30), (120, 30), (170, 0), (370, 0), (450, 36), (700, 56), (1000, 36), (1160, 0)))
    with at(270 / 0.45, 300):
        suspension_bridge(520, 140, 56, '#d8ecff')
    for column, r in ((70, 9), (100, 11), (130, 9)):
        with land.site(column, 100, 12):
            bastion(0, 0, 0, r, 30)
    with land.site(560, 160, 14):
        mosque(11)
    land.settle(quarters(((0, 0.3), (1240, 0.5))), 1.1, 9)


def southwards(L):
    """The taller bridge, and beyond it the old city's domes."""
    land = _banks(L, ((36, 0), (80, 28), (120, 28), (170, 0), (370, 0), (450, 28), (700, 26), (1000, 30), (1160, 0)))
    with at(270 / 0.45, 300):
        suspension_bridge(500, 160, 54, '#ff4a6a')
    for column, r in ((540, 19), (660, 21), (800, 18)):
        with land.site(column, 340, 60, 80, lift=10):
            mosque(r, ((-2.9, 2), (-2.3, 3), (2.3, 3), (2.9, 2)))
    land.settle(quarters(((0, 0.7), (1240, 0.9))), 1.1, 9)


render = layers(ufukU=far(horizon, 0.3, 0.62), kuzeyK=far(northwards, 0.45, 0.42), guneyK=far(southwards, 0.45, 0.42))
