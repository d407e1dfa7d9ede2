"""The bay from the bridge: the city, a grey bridge, the prison island, sails, and golden headlands in the fog."""

from maps.kit import *
from maps.usa.bay import *
from maps.usa.towers import water_tower

SCALE, RISE = 0.6, 0.04
SHORE = 38 / SCALE / RISE  # the y at which the game's water ends


def far_shore(L):
    """From the left: the city, the open bay with hills beyond, the headlands."""
    city, capes = (
        (0.05, 0.14, 0.22),
        ((0.5, 95), (0.585, 135), (0.66, 120), (0.73, 150), (0.82, 125), (0.92, 145), (1, 120)),
    )

    def height(x, y):
        rough = worn(x, y, L, 420, 6, 4, 0.7, 0.2)
        town = np.max([62 * mound(x, y, 9 * L, (f * L, 330), (520, 420)) for f in city], 0)
        wild = np.max([h * mound(x, y, 9 * L, (f * L, 380), (620, 520)) for f, h in capes], 0)
        beyond = step(0, 800, y) * (8 + 50 * rough)
        z = np.maximum(town + wild * (0.5 + 0.7 * rough), beyond)
        return gullied(x, y, z, L, 170, 0.16, 3) + 4 * step(-40, 0, y) - 2

    ground = terrain(L, -140, 820, height, lambda *a: headland(*a, L), 2400, 330, closed=False)
    houses, trees = row_houses(bay=4.5), [puff(1, 8), puff(2, 10, '#3f663c')]
    scatter(houses, ground, 4200, (0, 0.33 * L), (0, 400), size=(0.9, 1.3), turn=12)
    scatter(
        houses,
        ground,
        1500,
        (0.46 * L, L),
        (-40, 220),
        lambda x, y, z, up: (z > 1) * step(50, 5, z) * (patches(x, y, L, 500, 2) > 0.48),
        turn=15,
    )
    scatter(houses, ground, 500, (0.33 * L, 0.47 * L), (30, 400), size=(0.6, 0.9), turn=15)
    scatter(
        trees,
        ground,
        16000,
        (0, L),
        (0, 480),
        lambda x, y, z, up: (z > 5) * (patches(x, y, L, 170, 4) > 0.6) * step(120, 60, z),
    )
    with at(0.265 * L, 40):
        financial_district(640, 190)
    with at(0.2 * L, 240, float(ground(0.2 * L, 240)[0])):
        lookout(46)
    with at(y=-20):
        box('wall', '#bdb6a6', 0.456 * L, -8, 0, 20, 16, 34)
        suspension_bridge([L * f for f in (0.31, 0.335, 0.38, 0.425, 0.456)], 92, 30, '#b4bcc2', 0.36)


def prison_island(L):
    def height(x, y):
        return 30 * np.minimum(mound(x, y, 9 * L, (0, 0), (230, 90)) * 2, 1) * (0.7 + 0.4 * worn(x, y, L, 60, 3, 6)) - 3

    def colour(x, y, z, up, r):
        return lerp('#a38a6c', '#6a8448', step(0.8, 0.95, up) * step(4, 10, z))

    ground = terrain(480, -95, 95, height, colour, 300, 120, 'crag', -240, False)
    scatter([puff(1, 11), puff(2, 9, '#3f663c')], ground, 130, (-170, 170), (-55, 10), lambda x, y, z, up: z > 6)
    for x, y, z, w, h in ((-70, -8, 24, 110, 15), (-25, -14, 24, 26, 21), (70, -48, 6, 56, 14), (-140, -30, 9, 40, 9)):
        with at(x, y, z):
            block(w, 22, h, '#e9dfc6', cellar=9, bay=5.5, floor=7, share=(0.35, 0.6))
        lamp(x + w / 2, y - 16, z + 6, watt=7000, size=3)
    lathe('plain', '#f8f4ea', [(3.2, 0), (2.2, 36), (3.4, 37), (0, 37)], 58, -10, 22)
    lathe('lampglass', '#fff4d0', [(2, 0), (2, 3.5), (0, 6)], 58, -10, 59)
    with at(-105, 0, 20, s=1.15):
        water_tower(28, '#d8d2c4')


def freighter():
    hull(230, 32, 13, '#27405e')
    box('plain', '#a5402f', -4, -0.4, 0, 190, 1, 2.5)
    for x in range(-62, 90, 13):
        for z in range(R.randint(2, 4)):
            box('plain', R.choice(PAINTS), x, 2, 13 + z * 4.4, 12.2, 28, 4.1)
    with at(-92, 3, 13):
        block(18, 26, 26, '#f6f4ee', bay=4, floor=5)
    box('plain', '#c8452f', -101, 10, 13, 7, 9, 31)
    lamp(-60, -12, 34, '#fff0d0', 9000, 3)


def bay(L):
    water(3 * L, -3000, SHORE + 500, kind='void', x0=-L)
    with at(-0.1 * SHORE, SHORE):
        far_shore(L)
    with at(0.39 * L, SHORE * 0.68):
        prison_island(L)
    with at(0.56 * L, SHORE * 0.76):
        freighter()
    boats = [model(lambda: yacht(sail)) for sail in ('#fbf8f0', '#fbf8f0', '#e0583c', '#f0c040', '#4a8ac8')]
    for x, y, _ in spots(level(), 52, (0, L * 0.97), (SHORE * 0.55, SHORE * 0.92)):
        if min(abs(x - f * L) for f in (0.39, 0.56)) < 280:
            continue
        put(R.choice(boats), x, y, 0, R.choice([0, 180]) + R.uniform(-20, 20), 3.6 - 2.6 * y / SHORE)


render = layers(
    ggK=Layer(
        bay,
        SCALE,
        0,
        (-0.1, 1, -RISE),
        sunlight={'sun': (-0.8, -0.42, 0.44)},
        exposure=0.95,
        haze=(0.14, 0.12),
        deep=0.5,
        depth=(SHORE * 0.6, SHORE + 700),
        retouch=fog((SHORE + 300, 60, 125, 2200, 3000), (SHORE + 120, 48, 85, 2900, 3900), (SHORE, 36, 60, 1300, 2100)),
    ),
)
