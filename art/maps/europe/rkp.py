"""The far bank from the river bridge: the old town under its cathedral, a harbour, then meadows and vineyard hills."""

from maps.europe.landmarks import *
from maps.kit import *
from maps.kit.water import reflection

SCALE, WATERLINE = 1.3, 26
PLASTERS = [
    '#efe6d2',
    '#e2d8c6',
    '#cfc8ba',
    '#d9a48e',
    '#e0c47c',
    '#aebf9e',
    '#f2ecdc',
    '#a9b8c4',
    '#c98f6c',
    '#b4675a',
]
ROOFS = [SLATE, SLATE, '#5f646e', '#8a5a4a', TILES]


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


def burgher_house():
    """Narrow and steep, or broad and low: no two neighbours are alike. Returns its width."""
    sort, roof = R.random(), R.choice(ROOFS)
    wall = mix(R.choice(PLASTERS), '#8a8078', R.uniform(0, 0.25))
    if sort < 0.5:
        w = R.uniform(6, 9)
        cottage(w, 12, R.uniform(9, 18), wall, roof, R.uniform(0.7, 1.1), True, bay=2.4, floor=3)
    elif sort < 0.72:
        w = R.uniform(8, 11)
        half_timbered(w, R.choice([3, 4]), wall, roof, R.choice(['#5c3a2c', '#6e4434']), 12)
    else:
        w = R.uniform(13, 22)
        cottage(w, 13, R.uniform(8, 14), wall, roof, R.uniform(0.4, 0.6), bay=2.8, floor=3.4)
    return w


def warehouse():
    """Brick, with three gables and a hoist in each."""
    for i in range(3):
        with at(i * 11):
            cottage(11, 16, 15, '#9c5a48', '#5f646e', 0.75, True, kind='brick', bay=2.7, floor=3.6, share=(0.35, 0.5))
            box('plain', '#4a3a34', 5.5, -1.6, 17.6, 0.5, 1.6, 0.5)
    return 33


def offices():
    w, h = R.uniform(16, 26), R.uniform(17, 26)
    block(w, 16, h, R.choice(['#b8c0c4', '#d2cec4', '#8fa0a8']), bay=2.2, floor=3.4, share=(0.78, 0.6))
    box('wall', '#9aa0a2', w * 0.6, 4, h, w * 0.4, 7, 2.6)
    return w


def crane(h=26):
    """A quay crane on four legs, its boom over the water."""
    steel = '#3f7a86'
    for x, y in ((-4, 0), (4, 0), (-4, 7), (4, 7)):
        pole('plain', steel, (x, y, 0), (x * 0.6, 3.5, h * 0.5), 0.5, 4)
    box('plain', steel, 0, 1, h * 0.5, 7, 5, 4)
    line('plain', steel, [(1, 3, h * 0.55), (17, -10, h), (1, 3, h * 0.8), (-6, 6, h * 0.62)], 0.4)
    pole('plain', '#3a3c40', (17, -10, h), (17, -10, 6), 0.1, 3)
    beacon(17, -10, h + 0.6, 1)
    lamp(0, -9, h * 0.6, '#fff0d0', 4500, 2)


def harbour():
    """Containers in stacks under two cranes, and a silo."""
    for i in range(34):
        with at(R.uniform(0, 96), R.uniform(4, 26)):
            for k in range(R.choice([1, 2, 3, 3])):
                box(
                    'wall',
                    R.choice(['#b4503c', '#3f6f9a', '#c9a04a', '#5f8a6a', '#8f9498']),
                    0,
                    0,
                    k * 2.7,
                    12,
                    2.5,
                    2.6,
                )
    for x in (22, 74):
        with at(x, -2):
            crane()
    for i in range(4):
        lathe('wall', '#ddd8cc', [(5, -1), (5, 27), (0, 29)], 112 + i * 9, 16, n=16)
    box('wall', '#cfcabc', 125, 14, 27, 34, 6, 5)


def bank(L):
    """It rises out of the water at the left end."""

    def height(x, y):
        hills = step(0.56, 0.74, x / L) * step(40, 330, y) * (24 + 44 * worn(x, y, L, 360, 3, 4))
        land = step(0.008, 0.06, x / L - y / L * 0.1) * step(-8, 0, y)
        return gullied(x, y, hills, L, 110, 0.12, 2) + land * (4 + y * 0.03 + 14) - 14

    def wooded(x, y, z, up):
        return (z > 2) * (patches(x, y, L, 110, 4) + z / 150 > 0.6)

    def colour(x, y, z, up, r):
        return parcels(x, y, L, (60, 40), ['#86a44c', '#9cb058', '#74984a', '#b0ac64'], 2)

    ground = terrain(L, -10, 340, height, colour, 1600, 200, closed=False)
    trees = [puff(1, 11), puff(2, 13, '#46703e'), puff(3, 10, '#6a8f44'), puff(4, 12, '#7c9a48', 1.2)]
    houses = village_houses([SLATE, SLATE, TILES], 0.2)
    town = (0.1 * L, 0.47 * L)
    # A quay on two levels, with plane trees and lamps along the upper one.
    box('stone', '#a8987f', sum(town) / 2, -3, -1, town[1] - town[0], 8, 3.4)
    box('stone', '#b8aa92', sum(town) / 2, 3, 0, town[1] - town[0], 8, 5)
    for x in np.arange(town[0] + 6, town[1] - 6, 10.5):
        if R.random() < 0.82:
            plant(trees, x + R.uniform(-1.5, 1.5), 5, 4.6, (0.45, 0.72))
    for x in np.arange(town[0] + 4, town[1], 21):
        street_light(x, -2, 2.4, 0.55, 420)
    x, stay = town[0] + 24, rounds(['houses', 'houses', 'square', 'houses', 'offices', 'houses', 'warehouse', 'square'])
    while x < town[1] - 60:
        kind = next(stay)
        if kind == 'square':
            for _ in range(7):
                plant(trees, x + R.uniform(2, 20), R.uniform(14, 26), 4.6, (0.7, 1.05))
            x += 24
            continue
        for _ in range(R.randint(5, 9) if kind == 'houses' else 1):
            with at(x, 15 + R.uniform(0, 4), 4.6):
                x += {'houses': burgher_house, 'offices': offices, 'warehouse': warehouse}[kind]() + R.uniform(0, 0.8)
    for x, y, z in spots(ground, 900, town, (36, 190)):
        put(R.choice(houses), x, y, z + y * 0.05, R.uniform(-20, 20), R.uniform(0.9, 1.5))
    for x, y, z in spots(ground, 260, town, (34, 150)):
        plant(trees, x, y, z + y * 0.05, (0.7, 1.1))
    scatter(trees, ground, 420, (0.02 * L, 0.105 * L), (4, 170), lambda x, y, z, up: z > 1)
    scatter(trees, ground, 9000, (0.57 * L, L), (4, 330), wooded, (0.5, 0.85))
    scatter(
        trees,
        ground,
        1500,
        (0.47 * L, 0.6 * L),
        (130, 330),
        lambda x, y, z, up: patches(x, y, L, 90, 8) + y / 900 > 0.62,
        (0.6, 1),
    )
    for f in (0.64, 0.77, 0.92):
        scatter(houses, ground, 44, (f * L - 70, f * L + 70), (8, 60), turn=15)
        with at(f * L, 34, 5):
            church(roof=SLATE)
    for f, y, h, wall in ((0.15, 130, 40, '#c9ccc8'), (0.162, 150, 52, '#9fb0b8'), (0.178, 120, 34, '#d8d2c4')):
        with at(f * L, y, 6):
            block(15, 14, h, wall, bay=2.6, floor=3.3, share=(0.7, 0.6))
            beacon(7, 0, h + 1, 1.2)
    with at(0.29 * L, 100, 7, s=0.5):
        cathedral()
    with at(0.225 * L, 44, 5, s=0.8):
        romanesque()
    with at(0.37 * L, 50, 6, s=1.3):
        church('#d8ccb4', SLATE, COPPER, True)
    with at(0.41 * L, 44, 6, s=1.25):
        church('#b5806a', SLATE)
    with at(0.445 * L, 170):
        radio_tower(84)
    with at(0.487 * L, 3, 3):
        harbour()
    with at(0.84 * L, 230, float(ground(0.84 * L, 230)[0]) + 2, s=0.6):
        castle()
    for f, y, size, boat in (
        (0.14, -20, 1.2, river_steamer),
        (0.26, -34, 1.7, river_steamer),
        (0.38, -18, 1.1, river_steamer),
        (0.52, -24, 1.9, barge),
        (0.66, -30, 1.6, barge),
        (0.81, -22, 1.5, river_steamer),
    ):
        with at(f * L, y, 0.3, s=size):
            boat()


render = layers(
    rkpK=Layer(
        bank,
        SCALE,
        WATERLINE,
        (-0.15, 1, -0.02),
        spp=16,
        exposure=0.9,
        haze=(0.12, 0.18),
        deep=0.2,
        depth=(0, 340),
        retouch=reflection(SCALE, WATERLINE, 0.6),
    )
)
