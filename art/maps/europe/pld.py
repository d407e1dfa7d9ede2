"""The polder: flat green cut by ditches, stripes of tulips, black and white cows, green cottages, windmills."""

from maps.europe.dutch import *
from maps.europe.landmarks import TILES, church, village_houses
from maps.kit import *

PASTURE = ['#74a048', '#8ab052', '#5f8e44', '#a2bc60']
TULIPS = ['#d8303a', '#f2c630', '#ee7aa8', '#f4eee4', '#e8742c', '#8a4ab0', '#d8303a', '#f2c630']


def flat(x, y):
    return 0 * x


def far(L):
    """Pasture to the horizon: rows of poplars, villages under their towers, mills old and new."""
    colours = PASTURE * 3 + TULIPS[:3]
    ground = terrain(L, -130, 1500, flat, lambda x, y, z, up, r: parcels(x, y, L, (260, 90), colours, 4), 600, 300)
    poplars, trees = [cypress(1, 15, '#5f8a48', 1.8)], [puff(1, 9), puff(2, 11, '#46703e')]
    for x, y, _ in spots(ground, 11, (0, L), (900, 1450)):
        for i in range(R.randint(8, 20)):
            plant(poplars, x + i * 6, y, 0, (0.9, 1.1))
    scatter(trees, ground, 700, (0, L), (1380, 1500), lambda x, y, z, up: patches(x, y, L, 120, 2) > 0.45, (0.5, 0.9))
    houses = village_houses([TILES, '#747c8a'])
    for f in (0.12, 0.47, 0.8):
        scatter(houses + trees * 4, ground, 44, (f * L - 70, f * L + 80), (1100, 1300), size=(0.6, 0.85), turn=25)
        with at(f * L, 1250, s=1.1):
            church('#a5705a', '#747c8a')
    for f, y in ((0.26, 1100), (0.3, 1200), (0.335, 1300), (0.62, 1150), (0.66, 1280), (0.95, 1200)):
        with at(f * L, y):
            windmill(phase=R.uniform(0, 90))
    for i in range(6):
        with at((0.53 + i * 0.012 + (i > 2) * 0.15) * L, 1490):
            turbine(30)


def tulips(col):
    """A model of four metres of a bed."""

    def make():
        for _ in range(150):
            x, y, h = R.uniform(-2, 2), R.uniform(-1.2, 1.2), R.uniform(0.15, 0.4)
            plate('crop', '#5f9450', x, y + 0.02, 0, 0.14, h)
            box('bloom', mix(col, '#fff', R.uniform(0, 0.08)), x, y, h, 0.26, 0.26, 0.26)

    return model(make)


def bulb_field(a, b, beds):
    """Bands of colour that run a little askew into the distance."""
    for y in np.arange(-10, 130, 20):
        bed = next(beds)
        for dy in (0, 4, 8):
            for x in np.arange(a, b, 3.9):
                put(bed, x + y * 0.25, y + dy + (x - a) * 0.12)


def farm(trees):
    """All under one great pyramid of thatch and tiles."""
    block(17, 15, 3.2, '#a5644a', 'brick', bay=2.8, floor=2.6)
    taper('grass', '#94805c', 8.5, -0.6, 3.2, 18.2, 16.2, 9.5, 1, 0.5)
    with at(5, -1.5):
        timber_house(6)
    for x, y in ((-5, 8), (22, 12), (27, 4)):
        plant(trees, x, y)


def middle(L):
    ground = terrain(
        L, -40, 165, flat, lambda x, y, z, up, r: parcels(x, y, L, (120, 30), PASTURE, 1), 300, 90, 'grass'
    )
    beds = rounds([tulips(c) for c in TULIPS[:6]])
    bulb_field(0.0, 0.22 * L, beds)
    bulb_field(0.55 * L, 0.74 * L, beds)
    trees = [broad(1, 11, '#6a9648'), broad(2, 9, '#7fa458', 1.2)]
    willows = [broad(5, 4.4, '#94ac6c', 1.2, stem=0.4)]
    for a, b in ((0.27 * L, 0.55 * L), (0.79 * L, L)):
        for y, wide in ((16, 16), (84, 10)):
            with at(z=0.03):
                face(
                    'water',
                    '#6f9ab4',
                    (a + y * 0.25, y, 0),
                    (b + y * 0.25 - 8, y, 0),
                    (b + y * 0.25 - 3, y + wide, 0),
                    (a + y * 0.25 + 5, y + wide, 0),
                )
        for x in np.arange(a + 30, b, 9):
            plant(willows, x, 98)
        herd = [cow('#2a2828', '#f6f2ea'), cow('#f6f2ea', '#2a2828', False), cow('#f6f2ea', '#2a2828')]
        scatter(herd, ground, 9, (a + 4, b - 6), (-6, 12), size=(1.2, 1.35), sink=0)
        scatter(herd, ground, 9, (a + 24, b - 6), (40, 78), size=(1.1, 1.2), sink=0)
    with at(0.33 * L, 104):
        farm(trees)
    for i, col in enumerate(('#2f6a48', '#35567e', '#2f6a48', '#4a8058')):
        with at(0.83 * L + i * 10, 38):
            timber_house(7, col)
    with at(0.83 * L + 56, 24, s=0.75):
        drawbridge(10, 1.4)
    for f, y, size in ((0.47, 110, 0.8), (0.13, 160, 0.66), (0.775, 120, 0.72)):
        with at(f * L, y, s=size):
            windmill(phase=R.uniform(20, 70))
    for f in (0.25, 0.53, 0.95):
        scatter(trees, ground, 5, (f * L - 14, f * L + 14), (135, 160), size=(0.55, 0.85))
    with at(0.43 * L, 22, s=0.8):
        yacht('#a8543a')


def mills(L):
    """Three mills on a dike, with reeds at its foot."""

    def height(x, y):
        return -7 + step(2, 22, x) * step(L - 8, L - 30, x) * (7 + 2.4 * step(-4, 4, y))

    ground = terrain(
        L, -30, 26, height, lambda x, y, z, up, r: lerp('#6f9c48', '#88ac54', r), 300, 60, 'grass', closed=False
    )
    for f, y, size, body, staged, phase in (
        (0.2, 20, 0.8, '#8f7c5c', False, 20),
        (0.47, 6, 1, '#3f7050', True, 42),
        (0.77, 14, 0.92, '#8f7c5c', False, 58),
    ):
        with at(f * L, y, 2.3, s=size):
            windmill(body, staged, '#b8643e' if staged else '#efe4cc', phase=phase)
    for f in (0.3, 0.55, 0.6):
        with at(f * L, 9, 2.3, s=0.85):
            timber_house(7, '#35567e' if f == 0.6 else '#2f6a48')
    scatter([broad(5, 6, '#94ac6c', 1.2)], ground, 7, (26, L - 34), (20, 25))
    for y, col in zip((-1.6, 0.4, 2.4), TULIPS):
        bed = tulips(col)
        for x in np.arange(22, L - 32, 3.9):
            put(bed, x, y, float(ground(x, y)[0]))
    with at(z=2.4):
        fence(0.26 * L, 0.42 * L, 4, 1, WHITE, 0.5)


render = layers(
    pldU=Layer(far, 1.15, 2, (-0.1, 1, -0.032), haze=(0.14, 0.14), deep=0.28, depth=(300, 1500)),
    pldO=Layer(
        middle, 3.9, 8, (-0.25, 1, -0.062), look=MUTED, exposure=0.92, haze=(0.05, 0.05), deep=0.16, depth=(0, 170)
    ),
    dgr=Layer(mills, 4.8, 7, (-0.25, 1, -0.06), look=MUTED, exposure=0.92, spp=20, haze=(0.03, 0.05), houses=True),
)
