"""The city on the bay: painted wooden houses up and down the hills, cable cars, piers, a white needle, a red bridge."""

from maps.kit import *
from maps.usa.bay import *
from maps.usa.victorians import *

SHOPS = [
    ('SOURDOUGH', '#b8503c'),
    ('CAFFE LUNA', '#2f6a4a'),
    ('FOG BOOKS', '#31506e'),
    ('CRAB HOUSE', '#c8452f'),
    ('FLOWERS', '#c86a8a'),
    ('DIM SUM', '#b8302a'),
]


class Street:
    """Lays out the near band from left to right."""

    def __init__(self):
        self.x = 0
        self.schemes, self.fronts, self.shops = rounds(SCHEMES), rounds(SCHEMES), rounds(SHOPS)
        self.trees = [broad(1, 6.5), broad(3, 7.5, '#6a9440'), broad(5, 6, '#e9a9bd'), broad(6, 7, '#4f7f44', 1.2)]
        self.bushes = [shrub(1, 1.1), shrub(2, 1.2, '#5f8a44', '#d84a8a'), shrub(3, 1, '#5f8a44', '#8f9ae6')]

    def hill(self, styles, rise):
        """Houses along a street that climbs behind a retaining wall and comes down again."""
        w, n = 6.8, len(styles)
        ramp = 9
        length = n * w + 2 * ramp

        def z(u):
            return rise * math.sin(math.pi * u / length) ** 2

        with at(self.x):
            crest = [(u, z(u)) for u in np.linspace(0, length, 41)]
            for (a, za), (b, zb) in zip(crest, crest[1:]):
                prism('stone', '#b3aa9a', [(a, -1), (b, -1), (b, zb), (a, za)], 1, 1.4)
                prism('plain', '#c9c2b4', [(a, za), (b, zb), (b, zb + 0.16), (a, za + 0.16)], 0.9, 8)
                line('metal', '#33403c', [(a, 1, za), (a, 1, za + 1), (b, 1, zb + 1)], 0.04)
            for i, style in enumerate(styles):
                u = ramp + i * w
                with at(u, 7, z(u + 1.3) + 0.1):
                    victorian(w, style, next(self.schemes))
                if R.random() < 0.6:
                    plant(self.bushes, u + 3.1, 5.4, z(u + 3))
                if i % 3 == 1:
                    with at(u + 4, 1.8, z(u + 4) + 0.16, ry=-math.degrees(math.atan(z(u + 4.5) - z(u + 3.5)))):
                        auto(0, 0, R.choice(PAINTS))
            for u in (ramp - 4, length - ramp + 4):
                plant(self.trees, u, 8, z(u) - 0.2)
            for u in np.arange(ramp, length - ramp, 5):
                plant(self.bushes, u + R.uniform(-2, 2), 0.3, 0, (0.6, 1.1))
        self.x += length

    def shop(self, floors=2):
        with at(self.x, 5):
            corner_shop(10, next(self.fronts), *next(self.shops), floors)
        self.x += 10

    def terrace(self, *styles):
        for style in styles:
            with at(self.x, 6):
                victorian(6.8, style, next(self.schemes))
            plant(self.bushes, self.x + 3.1, 4.4)
            self.x += 6.8

    def park(self, w):
        """A lawn with a view."""
        box('grass', '#6f9448', self.x + w / 2, 3, -1, w, 9, 1.25)
        rail(self.x + 0.5, self.x + w - 0.5, 0.2, 2.9, 0.9, '#33403c', 0.35)
        for u in np.arange(2, w - 1, 1.6):
            plant(self.bushes, self.x + u, R.uniform(9, 12), 0, (0.8, 1.5))
        plant(self.trees, self.x + w * 0.25, 8)
        bench(self.x + w * 0.6, 2)
        lamp_post(self.x + w * 0.75, 2.4, 4)
        self.x += w

    def gate(self):
        """The gate of the Chinese quarter, with green tiles and red lanterns."""
        with at(self.x + 9, 4):
            for x, w, h in ((0, 7, 6.2), (-5.4, 4, 4), (5.4, 4, 4)):
                for side in (-1, 1):
                    box('wall', '#b8352c', x + side * w * 0.42, 0, 0, 0.5, 0.5, h)
                box('wall', '#d2a24c', x, -0.1, h - 1, w, 0.7, 1)
                eaves = [(x + w * 0.68 * t, h + 0.7 * abs(t) ** 4) for t in np.linspace(-1, 1, 11)]
                prism(
                    'roof',
                    '#3f8a6c',
                    [
                        *eaves,
                        (x + w * 0.42, h + 1),
                        (x + w * 0.44, h + 1.7),
                        (x - w * 0.44, h + 1.7),
                        (x - w * 0.42, h + 1),
                    ],
                    -0.9,
                    1.4,
                )
            board(0, 5.25, 3.4, 0.8, 'JADE ST', '#1f3f6a', '#ffd97a', 'slab', -0.1)
            for y in (1, 6):
                string = sagging((-7, y, 3.6), (7, y, 3.6), 0.5, 10)
                line('plain', '#3a3230', string, 0.02)
                for p in string:
                    lathe('glow', '#e8442c', [(0, -0.7), (0.3, -0.55), (0.3, -0.2), (0, -0.05)], *p, 8)
            lamp(0, -2.5, 4, '#ff9a6a', 150)
            box('pave', '#8d8a86', 0, -1, -1, 18, 9, 1.02)
        self.x += 18


hill, shop, terrace, park, gate = Street.hill, Street.shop, Street.terrace, Street.park, Street.gate
G, F, T = 'gable', 'flat', 'turret'
# fmt: off
BLOCKS = [
    [(hill, [G] * 7, 2.6), (park, 20), (shop, 2), (terrace, F, G, T), (park, 22), (hill, [F, G, F, F, G, T], 3),
     (shop, 1), (terrace, F, F, G, F), (shop, 1)],
    [(terrace, G, F), (shop, 2), (gate,), (shop, 1), (shop, 2), (park, 24), (hill, [F, F, G, G, G, F, G, T], 3.4),
     (park, 22), (terrace, G, G, F, F, G, T), (shop, 1), (terrace, F, G)],
    [(shop, 1), (shop, 2), (terrace, F, F), (park, 20), (hill, [G, G, F, F, T], 2.4), (park, 26),
     (hill, [F, G, G, G, G, F], 3), (terrace, F, G, F, T), (shop, 2), (shop, 1), (terrace, G, F)],
]
# fmt: on


def near(L):
    """Three blocks, each standing free between the edges of its tile."""
    box('pave', '#bdb6a8', L / 2, -3, -4, L, 8.6, 4)
    street = Street()
    for i, lots in enumerate(BLOCKS):
        street.x = i * L / 3 + 2
        for lot, *arguments in lots:
            lot(street, *arguments)
        street.park((i + 1) * L / 3 - 8 - street.x)


def pier(w):
    """A shed on piles with an arched front."""
    col = R.choice(['#e9dfc8', '#dcd8cc', '#c9d2cc'])
    box('wall', '#77706a', w / 2, -16, 1, w + 6, 30, 0.7)
    for x in np.arange(-2, w + 3, 2.2):
        pole('plain', '#4a4038', (x, -15.6, -1), (x, -15.6, 1), 0.25, 4)
    with at(0, -12, 1.7):
        cottage(w, 22, 5, col, '#8d9498', 0.18, True, 0, floor=4.5)
        prism('shop', '#fff', [(w / 2 + 2.2, 0), *arc(w / 2, 3.2, 2.2), (w / 2 - 2.2, 0)], -0.3, 0)
    street_light(w + 2, -15, 1.7)


def ferry_hall():
    """A long arcade under a clock tower."""
    with at(-30, -6, 1.5):
        cottage(60, 12, 8, '#e4dccb', '#8a9296', 0.2, bay=2.6, floor=3.8, share=(0.5, 0.65))
    for w, z, h in ((6, 0, 23), (4.6, 23, 4), (3.2, 27, 3.2)):
        with at(-w / 2, -4 - w / 2, z):
            block(w, w, h, '#efe8d8', bay=1.6, floor=min(h - 0.4, 14), share=(0.3, 0.6))
        box('plain', '#fbf6ea', 0, -4.4 - w / 2, z + h, w + 0.8, w + 0.8, 0.4)
    lathe('plain', '#b9c4c0', [(1.4, 0), (1, 1.4), (0.1, 2.2), (0.05, 5)], 0, -4, 30.6)
    prism('glow', '#fff4d8', arc(0, 19.5, 1.9, 0, 360, 16), -7.2, -7)
    line('plain', '#30343a', [(0, -7.3, 21), (0, -7.3, 19.5), (1, -7.3, 19)], 0.14)
    lamp(0, -14, 16, '#ffdca8', 1500, 1)


def middle(L):
    """The waterfront, and hills packed with pale houses."""
    tops = ((0.1, 24, 190), (0.33, 13, 150), (0.57, 22, 200), (0.8, 15, 150))

    def height(x, y):
        return 1.6 + sum(h * mound(x, y, L, (f * L, 120), (reach, 135)) for f, h, reach in tops)

    def wooded(x, y):
        return patches(x, y, L, 70, 3) + mound(x, y, L, (0.1 * L, 110), (60, 60)) > 0.76

    ground = terrain(L, 0, 130, height, lambda x, y, z, up, r: lerp('#6f8a4c', '#8a8f78', r), 700, 60)
    box('stone', '#a9a294', L / 2, -1, -1, L, 1.5, 2.8)
    water(L, -160, 0, '#3f7896')
    houses, trees = row_houses(), [puff(1, 9), puff(2, 11, '#46703e'), puff(3, 8, '#6a8f44'), cypress(1, 12)]
    for y in range(10, 125, 14):
        for x in np.arange(0, L, 9.6) + R.uniform(0, 9):
            z = float(ground(x, y)[0])
            if wooded(x, y) or R.random() < 0.1:
                plant(trees, x, y + R.uniform(0, 8), z - 1)
            else:
                put(R.choice(houses), x, y + R.uniform(0, 3), z, R.uniform(-6, 6), 0.9)
            if R.random() < 0.12:
                street_light(x + 4, y - 3, z, 0.45, 150)
    with at(0.1 * L, 116, 27):
        lookout(21)
    for f in (0.53, 0.575, 0.6, 0.79, 0.33):
        with at(f * L, 100, float(ground(f * L, 100)[0])):
            block(12, 12, R.uniform(15, 20), R.choice(PASTELS), cellar=5, bay=2.4, floor=2.8)
    with at(0.2 * L):
        ferry_hall()
    for f in (0.03, 0.13, 0.15, 0.26, 0.28, 0.42, 0.44, 0.46, 0.68, 0.71, 0.73, 0.89, 0.91):
        with at(f * L):
            pier(R.uniform(14, 18))
    scatter([palm(2, 9, 'date')], level(1.6), 110, (0, L), (2, 5))
    scatter([model(yacht) for _ in range(3)], level(), 22, (0, L), (-60, -22), size=(0.55, 0.8), sink=0, turn=25)


def far(L):
    """Hills under a carpet of houses, the towers downtown, a three-legged mast in the fog."""
    tops = ((0.08, 120, 600), (0.5, 105, 560), (0.66, 125, 480), (0.74, 112, 420), (0.92, 90, 500))

    def height(x, y):
        hills = np.max([h * mound(x, y, L, (f * L, 700), (reach, 760)) for f, h, reach in tops], 0)
        return 2 + step(0, 500, y) * 22 + hills * (0.72 + 0.3 * worn(x, y, L, 300, 2, 6))

    ground = terrain(L, 0, 800, height, lambda *a: headland(*a, L), 900, 200)
    water(L, -1400, 1, '#4f86a4', 'lake')
    scatter(
        row_houses(bay=4.5), ground, 6500, (0, L), (5, 700), lambda x, y, z, up: step(125, 80, z), (0.9, 1.4), turn=12
    )
    scatter(
        [puff(1, 14), puff(2, 17, '#46703e')],
        ground,
        2200,
        (0, L),
        (5, 750),
        lambda x, y, z, up: patches(x, y, L, 200, 4) > 0.55,
    )
    with at(0.29 * L, 60):
        financial_district(800, 222)
    with at(0.7 * L, 700, float(ground(0.7 * L, 700)[0]) - 4):
        for side in (-1, 0, 1):
            for i in range(8):
                a, b = ((side * (6 + 12 * abs(t - 0.62) ** 1.3), 0, t * 92) for t in (i / 8, (i + 1) / 8))
                pole('plain', '#f4f0e8' if i % 2 else '#c8503c', a, b, 1.3, 4)
            beacon(side * 9, 0, 92, 2.4)
        for z, w in ((30, 20), (55, 14), (72, 22)):
            box('plain', '#c8503c', 0, -1, z, w, 2, 2.4)


def red_bridge(L):
    """The bridge from afar, between two headlands. A wall of fog hides the city's hills behind it."""

    def height(x, y):
        capes = 150 * mound(x, y, 9 * L, (L * 0.85, 60), (L * 0.135, 330)) + 105 * mound(
            x, y, 9 * L, (L * 0.13, 60), (L * 0.125, 300)
        )
        return gullied(x, y, capes * (0.6 + 0.3 * worn(x, y, L, 160, 4, 4, 0.6, 0.4)), L, 110, 0.2, 3) - 6

    terrain(L, -280, 300, height, lambda *a: headland(*a, L), 800, 240, closed=False)
    water(3 * L, -3000, 900, kind='void', x0=-L)
    suspension_bridge([L * f for f in (0.14, 0.31, 0.66, 0.83)], 235, 78, '#d24a2a', 0.5)


def cable_car(L):
    """Open at the front, a cabin behind; it faces left."""
    maroon, cream, wood = '#9c2f2c', '#f2e6c4', '#b07a44'
    with at(L / 2 - 0.15):
        for x in (-2.9, -1.8, 1.8, 2.9):
            pole('plain', '#24262a', (x, 0.3, 0.36), (x, 0.1, 0.36), 0.36, 14)
        box('plain', '#33302e', 0, -0.2, 0.45, 8.6, 2.6, 0.16)
        box('wall', maroon, 1.3, 0, 0.6, 4.2, 2.2, 1.05)
        box('wall', cream, 1.3, 0, 1.65, 4.2, 2.2, 1.25)
        box('plain', '#5f93b4', 1.3, -0.02, 1.5, 4.2, 0.02, 0.16)
        text('plain', '#f6d98a', 'BAY & HILL', 1.3, -0.03, 0.92, 0.36, 'slab', 0.02)
        for i in range(5):
            x = -0.3 + i * 0.8
            prism('shop', '#fff', [(x + 0.3, 1.8), *arc(x, 2.45, 0.3), (x - 0.3, 1.8)], -0.03, 0)
        for x in (-4.1, 4.1):
            box('wall', maroon, x, 0, 0.6, 0.3, 2.2, 1.1)
        box('board', wood, -2.3, 0.3, 0.6, 2.9, 1.6, 0.55)
        for x in (-4.1, -3.05, -1.95, 4.1):
            pole('plain', cream, (x, -0.05, 0.6), (x, -0.05, 2.95), 0.055)
        for x, col in ((-3.5, '#33486a'), (-2.5, '#d9a02e'), (-1.4, '#5f9a8c'), (3.75, '#33486a')):
            with at(x, 0, 0.6):
                walker(col)
        prism('wall', cream, [(-4.45, 2.85), (4.45, 2.85), (4.2, 3.1), (-4.2, 3.1)], -0.2, 2.4)
        box('wall', maroon, 0, 0.3, 3.1, 6.6, 1.6, 0.34)
        box('wall', '#d8d2c4', 0, 0.15, 3.44, 7, 1.9, 0.12)
        for i in range(10):
            plate('glow', '#ffe2a6', -2.9 + i * 0.64, 0.28, 3.17, 0.42, 0.2)
        box('lampglass', '#fff0c8', -4.3, -0.04, 1.15, 0.2, 0.3, 0.3)
        lamp(-2.4, -0.8, 2.5, watt=14)


render = layers(
    sfU=Layer(far, 0.6, 20, (-0.2, 1, -0.03), haze=(0.34, 0.5), deep=0.2, depth=(0, 800), retouch=fog((560, 58, 100))),
    ggUz=Layer(
        red_bridge,
        0.55,
        10,
        (-0.1, 1, -0.03),
        haze=(0.24, 0.36),
        retouch=fog((400, 8, 128, 4, 896), (300, 8, 125, 40, 860), (200, 8, 110, 60, 840), (-60, 8, 44, 120, 780)),
    ),
    sfO=Layer(
        middle, 1.9, 15, (-0.25, 1, -0.06), haze=(0.2, 0.18), deep=0.2, depth=(0, 130), retouch=mirrored_lights(14)
    ),
    sfY=Layer(near, 6.9, 29.5, look=MUTED, exposure=0.95, houses=True, under=24, deep=0.08, depth=(0, 30)),
    tramvay=Layer(cable_car, 10.2, 0.5, (-0.15, 1, -0.06), spp=32),
)
