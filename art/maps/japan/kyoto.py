"""Kyoto: streets of wooden houses, and temples on a hillside of maples."""

from maps.japan.plants import *
from maps.japan.temples import *

SCALE = 3.7
SLANT = (-0.22, 1, -0.05)
# A low sun reaches under the deep eaves.
EVENING = dict(sun=(-0.6, -0.7, 0.4), col='#ffe2bc', power=4.6, fill=0.85)


def _gate_path(ground, x):
    """Vermilion gates, one close behind another, that wind up the hill."""
    for i in range(24):
        along, y = x - 34 + i * 2.9, 10 + i * 1.7 + 4 * math.sin(i / 4)
        with at(along, y, float(ground(along, y)[0]) + 0.5, -32):
            torii(6.6)
            if i % 4 == 0:
                lamp(0, -3, 2, watt=120)


def _great_gate():
    torii(15)
    with at(y=16):
        hall(22, 2, VERMILION, COPPER, 9)


# Share of the length, distance, the metres kept clear to either side, size, and what stands there.
SIGHTS = (
    (0.035, 12, 9, 1.3, lambda: pagoda(5, WOOD)),
    (0.105, 6, 21, 1.3, lambda: hall(24, 2, WOOD, TILES, 9)),
    (0.19, 40, 19, 1.1, stage_temple),
    (0.215, 36, 8, 1.2, lambda: pagoda(3)),
    (0.3, 8, 20, 1.75, golden_pavilion),
    (0.465, 2, 20, 1.3, _great_gate),
    (0.545, 12, 9, 1.3, pagoda),
    (0.575, 12, 21, 1.3, lambda: hall(26, 1, VERMILION)),
    (0.64, 18, 18, 1.3, castle),
    (0.8, 10, 25, 1.25, lambda: hall(32, 2, WOOD, TILES, 15)),
    (0.88, 20, 9, 1.4, lambda: pagoda(3)),
    (0.95, 20, 17, 1.3, lambda: hall(20, 1, VERMILION, COPPER)),
)
GATES, BAMBOO = 0.385, 0.715


def _street(L, clearings, trees):
    """Houses along the road, and a wall wherever a temple stands behind."""
    x = 0.0
    while x < L - 6:
        w = R.uniform(6, 8.5)
        blocked = [y for middle, y, half in clearings if abs(x + w / 2 - middle) < half + 5 and y < 25]
        roll = R.random()
        if not blocked and roll < 0.12:
            with at(x + w / 2, 0.5):
                storehouse(w - 1)
        elif not blocked and roll < 0.76:
            with at(x + w / 2, R.uniform(0, 0.7), s=(1, 1, 1.15)):
                town_house(
                    w,
                    R.choice([WOOD, '#7a5236', '#8a3c2a', '#48362a']),
                    R.choice(['#2c4a7a', '#8a2c3c', '#e8e0cc', '#3c6a4c']),
                )
        elif not blocked:
            precinct_wall(x, x + w)
            plant(trees, x + w / 2, 3)
        elif R.random() < 0.6:
            with at(x + w / 2, s=1.1):
                stone_lantern()
        x += w


def hillside(L):
    def height(x, y):
        hill = step(14, 80, y) * (2 + 17 * step(0.3, 0.85, patches(x, y * 0.3, L, 150, 6)))
        return hill + sum(
            9 * step(14, 46, y) * step(70, 20, np.abs(x - L * share)) * step(130, 46, y) for share in (0.19, GATES)
        )

    ground = terrain(
        L, -4, 84, height, lambda x, y, z, up, r: lerp('#b0a890', '#4c6838', step(5, 9, y)), 1000, 90, 'grass'
    )
    box('stone', '#9a968c', L / 2, -4.2, -3, L, 1, 3.1)
    clearings = [(L * share, y, half) for share, y, half, *_ in SIGHTS] + [
        (L * GATES + dx, 24 + dx * 0.7, 10) for dx in range(-30, 31, 10)
    ]
    for share, y, _, size, make in SIGHTS:
        with at(L * share, y, float(ground(L * share, y + 8)[0]) + (4 if make is stage_temple else 0), s=size):
            make()
    _gate_path(ground, L * GATES)
    maples = [maple(i, 9, MAPLE[i % 3], 0.5) for i in range(4)]
    pines = [black_pine(1, 8), black_pine(2, 7)]
    _street(L, clearings, maples + pines + cherries())

    def free(x, y, z, up):
        chance = np.abs(x - L * BAMBOO) + np.maximum(y - 42, 0) * 9 > 34
        for middle, distance, half in clearings:
            seen = x - middle - SLANT[0] * (y - distance)
            chance = chance & ((np.abs(seen) > half + 2) | (y > distance + 14) | (y < distance - 30))
        return chance

    def autumn(x, y):
        return step(0.42, 0.62, patches(x, y, L, 36, 4))

    scatter(evergreens(), ground, 3400, (0, L), (22, 84), lambda *p: free(*p) * (1.1 - autumn(*p[:2])), (0.6, 0.95))
    scatter(maples, ground, 1900, (0, L), (14, 80), lambda *p: free(*p) * autumn(*p[:2]), (0.75, 1.1))
    scatter(pines + maples, ground, 240, (0, L), (10, 18), free, (0.9, 1.3))
    scatter([bamboo(1, 16), bamboo(2, 14)], ground, 110, (L * BAMBOO - 36, L * BAMBOO + 36), (11, 40), size=(0.7, 1.15))
    undergrowth = [puff(i, 3.4, col, 1.7) for i, col in enumerate(('#4c743c', '#6a8a40', '#3e6438', '#b8542e'))]
    scatter(undergrowth, ground, 5200, (0, L), (12, 84), size=(0.6, 1.1), sink=0.8)
    for x, y, z in spots(ground, 90, (0, L), (12, 50)):
        lamp(x, y - 4, z + 4, '#ffb870', 700, 1.5)


render = layers(kyO=Layer(hillside, SCALE, 5, SLANT, 8, EVENING, haze=(0.05, 0.04), deep=0.36, depth=(14, 90), under=2, snowlight=1.9))
