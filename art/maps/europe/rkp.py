"""The far bank from the river bridge: the old town under its cathedral, then meadows and the first vineyard hills."""

from maps.europe.landmarks import *
from maps.kit import *

FRONTS = ['#f4ecd8', '#e6dcc8', '#d8d2c4', '#e8a08c', '#f0d078', '#a9c8a0', '#f4ecd8', '#9cbcd8', '#e8b47c', '#d88a8a']


def romanesque():
    """A massive tower with a turret at each corner."""
    stone = '#cfc2a8'
    with at(-8):
        block(16, 16, 42, stone, 'stone', bay=3, floor=9, share=(0.35, 0.5))
        cottage(52, 16, 20, stone, SLATE, floor=9, share=(0.3, 0.5))
    spire(16, 26, SLATE, 42)
    for x in (-8, 8):
        round_tower(x, 0, 2.3, 47, stone, SLATE)
    lamp(0, -24, 30, '#ffd9a0', 22000, 3)


def bank(L):
    """It rises out of the water at the left end."""

    def height(x, y):
        hills = step(0.5, 0.72, x / L) * step(40, 420, y) * (34 + 66 * worn(x, y, L, 420, 3, 4))
        land = step(0.008, 0.06, x / L - y / L * 0.1) * step(-8, 0, y)
        return gullied(x, y, hills, L, 130, 0.12, 2) + land * (4 + y * 0.02 + 14) - 14

    def wooded(x, y, z, up):
        return (z > 2) * (patches(x, y, L, 130, 4) + z / 200 > 0.6)

    def colour(x, y, z, up, r):
        return parcels(x, y, L, (70, 50), ['#86a44c', '#9cb058', '#74984a', '#b0ac64'], 2)

    ground = terrain(L, -10, 440, height, colour, 1600, 200, closed=False)
    trees, houses = (
        [puff(1, 11), puff(2, 13, '#46703e'), puff(3, 10, '#6a8f44')],
        village_houses([SLATE, SLATE, TILES], 0.2),
    )
    town = (0.12 * L, 0.46 * L)
    box('stone', '#b0a08c', sum(town) / 2, -3, -1, town[1] - town[0], 8, 5.5)
    x = town[0] + 40
    while x < town[1] - 40:
        w = R.uniform(9, 14)
        with at(x, 18, 4):
            cottage(w, 12, R.uniform(11, 23), R.choice(FRONTS), SLATE, 0.85, R.random() < 0.8, bay=2.8)
        x += w + R.choice([0, 0, 0, 0, 9])
    for x in np.arange(*town, 15):
        street_light(x, -2, 4, 0.8, 500)
        plant(trees, x + 7, 4, 3, (0.5, 0.8))
    for x, y, z in spots(ground, 700, town, (40, 200)):
        put(R.choice(houses), x, y, z + y * 0.05, R.uniform(-20, 20), R.uniform(1.1, 1.6))
    scatter(trees, ground, 500, (0.03 * L, 0.125 * L), (4, 200), lambda x, y, z, up: z > 1)
    scatter(trees, ground, 9000, (0.455 * L, L), (4, 440), wooded, (0.55, 0.9))
    for f in (0.6, 0.73, 0.9):
        scatter(houses, ground, 50, (f * L - 90, f * L + 90), (8, 80), turn=15)
        with at(f * L, 40, 5, s=1.3):
            church(roof=SLATE)
    with at(0.27 * L, 120, 8, s=0.78):
        cathedral()
    with at(0.21 * L, 50, 5, s=1.1):
        romanesque()
    with at(0.37 * L, 60, 6, s=1.9):
        church('#d8ccb4', SLATE, COPPER, True)
    with at(0.42 * L, 190):
        radio_tower(128)
    with at(0.82 * L, 300, float(ground(0.82 * L, 300)[0]) + 2, s=0.8):
        castle()
    for f, boat in ((0.16, river_steamer), (0.33, river_steamer), (0.46, barge), (0.56, barge), (0.68, river_steamer)):
        with at(f * L, -16, 0.3, s=1.2):
            boat()


render = layers(
    rkpK=Layer(bank, 0.88, 0.4, (-0.15, 1, -0.02), spp=16, exposure=0.9, haze=(0.18, 0.26), deep=0.22, depth=(0, 440))
)
