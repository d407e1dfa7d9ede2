"""The motorway country: rape fields and woods, wind turbines, pylons, a white express, and a cathedral city ahead."""

from maps.europe.landmarks import *
from maps.kit import *

CROPS = ['#dcc840', '#dcc840', '#78a048', '#8cae54', '#648f46', '#c9b468', '#9a7c58', '#7fa64c']
# The farthest hills: share of the tile, height, reach.
HILLS = ((0.03, 34, 190), (0.15, 50, 170), (0.26, 36, 150), (0.44, 28, 260), (0.74, 36, 180), (0.87, 32, 200))


def cooling_tower(h):
    waist = [(h * (0.23 + 0.3 * (t - 0.72) ** 2), h * t) for t in np.linspace(0, 1, 10)]
    lathe('wall', '#d4d2cc', waist, n=24)
    beacon(0, -h * 0.25, h, h * 0.03)
    for t in np.linspace(0, 1, 46):
        r = h * (0.07 + 0.1 * math.sin(math.pi * (0.15 + 0.82 * t))) * R.uniform(0.6, 1.1)
        x, z = h * (0.9 * t * t + R.uniform(-0.13, 0.13)), h * (1 + 0.85 * t + R.uniform(-0.03, 0.06))
        lathe('plain', '#f6faff', arc(0, 0, r, -90, 90, 6), x, R.uniform(-3, 3), z)


def far(L):
    """Rolling fields, a wooded ridge full of turbines, blue hills with castles behind it, a power station."""

    def height(x, y):
        fields = step(0, 900, y) * 30 * patches(x, y, L, 480, 3, 2)
        ridge = step(800, 1300, y) * step(1750, 1400, y) * 26 * patches(x, y, L, 420, 8, 3)
        return fields + ridge + sum(top * mound(x, y, L, (f * L, 2000), (reach, 420)) for f, top, reach in HILLS)

    def wooded(x, y, *_):
        return patches(x, y, L, 230, 5) + y / 4200 > 0.78

    def colour(x, y, z, up, r):
        return lerp(parcels(x, y, L, (170, 110), CROPS, 7), '#3c5c3a', wooded(x, y) * 1.0)

    ground = terrain(L, -130, 2050, height, colour, 1400, 480)
    scatter([puff(1, 6), puff(2, 7, '#46703e'), spike(1, 8)], ground, 21000, (0, L), (200, 2050), wooded, sink=1)
    for f, stronghold in ((0.15, castle), (0.74, ruin)):
        with at(f * L, 1960, float(ground(f * L, 1980)[0]) + 6, s=0.5):
            stronghold()
    houses = village_houses([TILES, SLATE])
    for f in (0.2, 0.55, 0.88):
        scatter(houses, ground, 40, (f * L - 70, f * L + 70), (560, 760), size=(0.5, 0.7), turn=25)
        with at(f * L, 680, float(ground(f * L, 680)[0]), s=0.8):
            church(roof=SLATE)
    for f in (0.03, 0.07, 0.1, 0.14, 0.36, 0.39, 0.43, 0.46, 0.5, 0.93, 0.97):
        y = R.uniform(1100, 1400)
        with at(f * L, y, float(ground(f * L, y)[0])):
            turbine(R.uniform(30, 36))
    with at(0.7 * L, 900, float(ground(0.7 * L, 900)[0]) - 2):
        for x in (0, 28, 88):
            with at(x):
                cooling_tower(36)
        with at(46):
            block(26, 20, 26, '#a9b8c4', floor=8, share=(0.8, 0.2))


def express(cars):
    """White with a red line; its nose is at the right."""
    length = cars * 20
    body = [
        (0, 0.6),
        (length + 7, 0.6),
        (length + 6.4, 1.5),
        (length + 2.5, 3),
        (length - 2, 3.8),
        (7, 3.8),
        (3, 3),
        (0.2, 1.4),
    ]
    prism('paint', '#f6f6f4', body, 0, 3)
    plate('plain', '#d0302a', length / 2 + 3.4, -0.04, 1.3, length + 5, 0.32)
    plate('plain', '#242c34', length / 2 + 3.4, -0.03, 2.05, length - 3, 0.85)
    for x in np.arange(7, length, 2):
        plate('shop', '#fff', x, -0.05, 2.15, 1.3, 0.65)
    for x in np.arange(20, length, 20):
        plate('plain', '#8a9094', x + 3, -0.07, 0.6, 0.3, 3.2)
    box('plain', '#3a3c40', length / 2 + 3.4, 0.2, 0, length, 2.6, 0.6)


def lorry(col):
    box('plain', col, 0, 0, 1.1, 11, 2.5, 2.8)
    box('plain', R.choice(PAINTS), -1, -0.03, 2.1, 6, 0.03, 0.8)
    box('paint', R.choice(PAINTS), 6.9, 0, 0.6, 2.3, 2.5, 3)
    plate('plain', '#2a3640', 7.3, -0.03, 2.1, 1.3, 0.9)
    for x in (-4, -2.8, -1.6, 4.4, 7):
        pole('plain', '#222426', (x, 0.3, 0.52), (x, -0.05, 0.52), 0.52, 10)


def services():
    """A filling station under a blue roof, an inn, and lorries at rest."""
    box('pave', '#8d8c8a', 44, -8, -1, 104, 34, 1.1)
    box('plain', '#f2f2ee', 12, 0, 5, 26, 10, 1.2)
    plate('glow', '#2f7ad0', 12, -0.05, 5.2, 26, 0.8)
    for x in (3, 12, 21):
        pole('plain', '#e2e2de', (x, 4, 0), (x, 4, 5), 0.25)
        box('plain', '#2f6ab8', x + 1, 3, 0, 1, 0.6, 1.9)
        auto(x, 0.5, R.choice(PAINTS), 'sedan')
        lamp(x, 1, 4.4, '#eef4ff', 150)
    with at(30, 12):
        cottage(24, 10, 4.2, '#f2ead6', TILES, bay=3, share=(0.8, 0.6))
        board(12, 4, 13, 2, 'RASTHOF', '#b8302a', '#ffffff', y=-0.6)
    for i, col in enumerate(('#f0eee8', '#e8c030', '#3f6a9a')):
        with at(62 + i * 11, 16 - i * 9):
            lorry(col)
        street_light(58 + i * 14, 20, size=0.8, watt=400)


def colliery():
    """A winding tower over its brick hall, a gas holder and a chimney."""
    rust = '#a5503a'
    cottage(26, 10, 7, '#a5664e', SLATE, 0.25, bay=2.6, floor=5.5, share=(0.5, 0.65))
    with at(13, 4):
        for side in (-1, 1):
            line('plain', rust, [(side * 9, 0, 0), (side * 3, 0, 17), (side * 3, 0, 23), (0, 0, 24)], 0.45)
            line('plain', rust, [(side * 1.2, 0, 0), (side * 1.2, 0, 17)], 0.25)
            rim = [(x, -0.6, z) for x, z in arc(side * 2.3, 19.6, 2, 0, 360, 12)]
            line('plain', '#3a3c40', rim, 0.16)
            for p in rim:
                pole('plain', '#3a3c40', (side * 2.3, -0.6, 19.6), p, 0.06, 3)
        for z, w in ((12, 10), (17, 11), (22.4, 8)):
            box('plain', rust, 0, -0.5, z, w, 1, 0.7)
        lamp(0, -7, 16, '#ff9a6a', 1300, 1)
    lathe('brick', '#a5664e', [(1.3, 0), (0.75, 25), (0.95, 25.2), (0.95, 26)], 31, 8)
    beacon(31, 7, 26, 0.6)
    lathe('wall', '#8fa4a0', [(7, 0), (7, 17), (0, 18.5)], 45, 12, n=20)
    for z in (5.5, 11, 16.5):
        lathe('plain', '#62726f', [(7, 0), (7.3, 0), (7.3, 0.35), (7, 0.35)], 45, 12, z, 20)


def _village(ground, L, trees):
    """It climbs its hill to the church, among fruit trees in blossom."""
    houses = village_houses([TILES, TILES, SLATE], 0.6)
    for y, reach in ((72, 50), (96, 40), (120, 27)):
        for x in np.arange(-reach, reach, 8.6) + 0.79 * L - 0.25 * (y - 72):
            put(R.choice(houses), x, y + R.uniform(-4, 4), float(ground(x, y)[0]), R.uniform(-15, 15), 0.72)
        for x in np.arange(-reach, reach, 17) + 0.79 * L:
            street_light(x, y - 6, float(ground(x, y - 6)[0]))
    with at(0.765 * L, 146, float(ground(0.765 * L, 146)[0]) + 1, s=0.85):
        church(roof=SLATE)
    scatter(trees, ground, 22, (0.7 * L, 0.86 * L), (150, 168), size=(0.55, 0.8))
    blossom = [broad(4, 5, '#f2e4e4', 1.3), broad(5, 4.5, '#ecc8d0', 1.3), broad(6, 5, '#8cae54', 1.3)]
    for x in np.arange(0.68 * L, 0.9 * L, 8):
        plant(blossom, x, R.uniform(10, 34), 0, (0.7, 0.95))


def middle(L):
    """Behind the railway a hill of rape, a wooded one, and one with a village."""

    def hill(x, y, f, reach):
        return mound(x, y, L, (f * L, 165), (reach, 104))

    def height(x, y):
        hills = 9 * hill(x, y, 0.1, 105) + 8 * hill(x, y, 0.32, 62) + 9 * hill(x, y, 0.77, 85)
        return 2 * patches(x, y, L, 120, 2, 2) * step(62, 150, y) + hills

    def wooded(x, y, *_):
        return hill(x, y, 0.32, 62) > 0.08

    def colour(x, y, z, up, r):
        tracks = step(0.1, 0.04, np.abs((x - 0.55 * y) / (L / 44) % 1 - 0.5))
        rape = lerp(lerp('#e8cc1c', '#c2b828', r * 0.7), '#6f9440', tracks * 0.75)
        c = lerp(parcels(x, y, L, (85, 46), CROPS, 3), rape, step(0.01, 0.03, hill(x, y, 0.1, 105)))
        c = lerp(c, '#7ca04a', step(0.02, 0.06, hill(x, y, 0.77, 85)))
        return lerp(c, '#3c5c3a', wooded(x, y) * 1.0)

    ground = terrain(L, -160, 170, height, colour, 1800, 300, 'grass')
    trees = [broad(1, 9), broad(2, 10, '#4f7f40'), broad(3, 8, '#7a9a44', 1.2), conifer(1, 11)]
    taper('grass', '#7c9450', L / 2, 50, -1, L, 12, 3.4, L, 5)
    box('plain', '#8a8078', L / 2, 54, 2.4, L, 4, 0.25)
    for x in np.linspace(0, L, 18, endpoint=False):
        line('plain', '#7c868c', [(x, 58, 2), (x, 58, 9), (x, 55, 8.2)], 0.13)
        line('plain', '#5c666c', sagging((x, 56, 8.4), (x + L / 18, 56, 8.4), 0.7, 5), 0.07, 4)
    with at(0.04 * L, 54, 2.6):
        express(5)
    with at(0.42 * L, 6):
        services()
    _village(ground, L, trees)
    scatter(trees, ground, 420, (0.2 * L, 0.44 * L), (66, 168), wooded, (0.55, 0.9))
    poplars = [cypress(i, 15, '#6a9444', 1.5) for i in range(3)]
    for x in np.arange(0.45 * L, 0.55 * L, 6.5):
        plant(poplars, x, 110, 0.5, (0.8, 1))
    for f, n, near, far_side in ((0.56, 9, 80, 150), (0.92, 18, -20, 46), (0.9, 14, 90, 165)):
        scatter(trees, ground, n, (f * L - n, f * L + n), (near, far_side), size=(0.6, 0.95))
    scatter([shrub(1, 1.8), shrub(2, 1.5, '#6f9040', '#f4f0e4')], ground, 170, (0, L), (46, 51))
    pylons(L, 3, 168, 19, level(1), 0.19, '#66727c')
    with at(0.585 * L, 120, 1):
        colliery()
    for f, y, h in ((0.06, 130, 17), (0.17, 150, 18), (0.965, 120, 22)):
        with at(f * L, y, float(ground(f * L, y)[0])):
            turbine(h)
    scatter([bale()], ground, 26, (0.05 * L, 0.25 * L), (-40, 30), sink=0, turn=30)


def city(L):
    """The cathedral over the roofs, with a radio tower and a few high-rises."""
    houses = village_houses([SLATE, SLATE, TILES])
    for x, y, z in spots(level(), 1300, (30, L - 70), (0, 160)):
        swell = math.sin(math.pi * x / L) ** 0.7
        put(R.choice(houses), x, y, z + (swell - 1) * 48 + 18 + y * 0.14, R.uniform(-20, 20), 0.7 + swell * 0.7)
    taper('plain', '#6f7068', L / 2, 10, 0, L * 0.8, 300, 26, L * 0.2, 20)
    with at(L * 0.44, 110, 30, s=0.92):
        cathedral()
    with at(L * 0.2, 150):
        radio_tower(172)
    with at(L * 0.33, 90, 28, s=2):
        church('#d8ccb4', SLATE)
    for f, w, h in ((0.26, 22, 76), (0.66, 26, 98), (0.695, 30, 78), (0.74, 22, 68)):
        with at(f * L, 140):
            block(w, 20, h, '#b4c2cc', bay=4, floor=4, share=(0.85, 0.6), col='#6a8ca8')


render = layers(
    obnU=Layer(far, 1.0, 2, (-0.1, 1, -0.024), haze=(0.14, 0.16), deep=0.46, depth=(200, 2000)),
    mtr=Layer(city, 0.92, 0, (-0.15, 1, -0.03), spp=16, haze=(0.16, 0.4)),
    obnO=Layer(middle, 3.5, 15, (-0.25, 1, -0.03), look=MUTED, haze=(0.06, 0.06), deep=0.18, depth=(0, 170)),
)
