"""The country under Fuji: flooded rice fields, villages among cherries and bamboo, the fast train's viaduct."""

from maps.japan.plants import *
from maps.japan.skyline import *
from maps.japan.temples import *
from maps.kit.relief import massif, ribs

ROOFS = [TILES, TILES, TILES, '#48648c', '#8a4c3c', '#70767c']


def fuji(L):
    """A metre here is a design unit."""

    def polar(x, y):
        return np.hypot(x - L / 2, y), np.arctan2(y, x - L / 2)

    def gullies(x, y):
        r, turn = polar(x, y)
        return ribs(turn * 100, r * 0.1, math.tau * 100, 15, 3)

    def height(x, y):
        r, _ = polar(x, y)
        cone = 176 * np.exp(-r / 190) - 10 * r / 580 * 1.1
        rim = 150 + 4 * patches(x, y, L, 11, 1)
        return 0.93 * np.minimum(cone + (gullies(x, y) - 0.6) * 7 * step(330, 90, r) * step(10, 50, r), rim)

    def colour(x, y, z, up, r):
        c = lerp('#3c5c58', '#4c5878', step(25, 70, z + 20 * patches(x, y, L, 30, 4)))
        return lerp(c, '#f8faff', step(91, 95, z - 58 * (gullies(x, y) - 0.55) + 9 * (patches(x, y, L, 4, 2) - 0.5)))

    terrain(L, -420, 40, height, colour, 2000, 620, 'plain', closed=False)


def ridges(L):
    """Wooded ridges, one behind another; a metre here is a design unit."""
    summits = [
        (x + R.uniform(-50, 50), y, R.uniform(*zs))
        for y, zs in ((40, (16, 27)), (170, (28, 48)))
        for x in range(0, 2000, 125)
    ]

    def colour(x, y, z, up, r):
        return lerp('#35563c', '#64824a', patches(x, y, L, 22, 2) * 0.7 + 0.3 * r)

    terrain(
        L,
        -20,
        210,
        lambda x, y: (
            np.maximum(massif(x, y, summits, 0.8, 0.26), 11) * step(-20, -8, y) - 2 + 0.7 * patches(x, y, L, 3, 1)
        ),
        colour,
        2600,
        200,
        'plain',
    )


def distant_city(L):
    def envelope(x):
        return math.sin(math.pi * x / L) ** 2

    city_rows(30, L - 110, ((0, 60, 120, 50, 2), (90, 130, 230, 54, 8)), 7, envelope)
    for share, make, size in ((0.36, red_tower, 1.35), (0.64, white_tower, 1.6)):
        with at(L * share, -30, s=size):
            make()


def fast_train(cars=8):
    """White with a blue line, its long nose to the right."""
    for car in range(cars):
        with at(car * 25):
            nose = (
                [(22, 0.5), (21.4, 1.3), (17, 2), (13, 3.4), (9, 3.9)]
                if car == cars - 1
                else [(12.3, 0.5), (12.3, 3.9)]
            )
            tail = (
                [(-9, 3.9), (-13, 3.4), (-17, 2), (-21.4, 1.3), (-22, 0.5)]
                if car == 0
                else [(-12.3, 3.9), (-12.3, 0.5)]
            )
            prism('plain', '#f6f6f4', nose + tail, 0, 3.3)
            plate('plain', '#2050b0', 0, -0.03, 1.5, 24.6, 0.45)
            for i in range(13):
                plate('shop', '#fff', (i - 6) * 1.4, -0.03, 2.4, 0.8, 0.65)


def _viaduct(x0, x1):
    """It comes out of one wood and runs into the next."""
    box('wall', '#c4c2ba', (x0 + x1) / 2, 0, 6, x1 - x0, 7, 1.5)
    for x in np.arange(x0, x1, 14):
        box('wall', '#b0aea6', x, 1, -3, 1.4, 4, 9)
    for x in np.arange(x0, x1, 28):
        line('plain', '#7a8086', [(x, 6, 7), (x, 6, 13.5), (x, 2, 13)], 0.12)
    with at(x0 + 110, 0.5, 7.3):
        fast_train()


def carp_streamers():
    pole('plain', '#d8d0b8', (0, 0, -1), (0, 0, 12), 0.1)
    for i, col in enumerate(('#30343c', '#d8382c', '#2c6cc0')):
        with at(0.2, 0, 10.8 - i * 1.7, s=1 - i * 0.14, ry=8):
            prism(
                'plain',
                col,
                [
                    (0, -0.4),
                    (1.6, -0.6),
                    (3.6, -0.2),
                    (4.6, -0.6),
                    (4.2, 0),
                    (4.6, 0.6),
                    (3.6, 0.2),
                    (1.6, 0.6),
                    (0, 0.4),
                ],
                0,
                0.1,
            )
            prism('plain', '#ffffff', arc(0.6, 0.1, 0.24, 0, 360, 8), -0.05, 0)


def villages(L):
    def height(x, y):
        return step(-3, 0, y) * 2 - 2 + step(0, 70, y) * (1.5 + 7 * step(0.45, 0.85, patches(x, 0 * y, L, 170, 5)))

    def colour(x, y, z, up, r):
        plot = speckle(x // (L / 90), y // 14, 3)
        fields = lerp(lerp('#62884a', '#8aa452', plot), '#d8c840', plot > 0.86)
        return lerp(fields, lerp('#2c5430', '#5f9040', y % 5 > 2), step(2.5, 3.5, z))

    ground = terrain(L, -3, 76, height, colour, 1500, 160, 'grass')
    blossom, green, canes = cherries(), evergreens(), [bamboo(1), bamboo(2, 11)]
    rail_from, rail_to = L * 0.36, L * 0.36 + 400

    def stand(x, y, turn=0):
        return at(x, y, float(ground(x, y)[0]), turn)

    with at(y=12):
        _viaduct(rail_from, rail_to)
    for x in (rail_from, rail_to):
        scatter(green, ground, 34, (x - 16, x + 16), (5, 24), size=(1, 1.3))
    for share, count in ((0.05, 6), (0.17, 9), (0.29, 4), (0.65, 7), (0.78, 10), (0.92, 5)):
        for i in range(count):
            x = L * share + (i - count / 2) * 15
            with stand(x, (20, 42)[i % 2] + R.uniform(-4, 4), R.uniform(-20, 12)):
                farmhouse(R.uniform(10, 14), R.choice(ROOFS), R.random() < 0.25, R.choice([1, 2]))
            plant(blossom + green[:2], x + 8, R.uniform(30, 54), float(ground(x, 40)[0]), (0.7, 1.05))
        with stand(L * share + 6, 20):
            carp_streamers()
        scatter(canes, ground, 26, (L * share - 40, L * share + 30), (56, 72), size=(0.65, 0.9))
    for share in (0.11, 0.715):
        with stand(L * share, 14):
            torii(7.5)
        with stand(L * share + 20, 40), at(s=0.7):
            hall(16, timber=VERMILION, roof=COPPER) if share < 0.5 else pagoda(3)
    with stand(L * 0.235, 40), at(s=0.62):
        pagoda()
    hedges = [puff(i, 3, col, 1.8) for i, col in enumerate(('#4c743c', '#6a8a40'))]
    scatter(
        hedges, ground, 1500, (0, L), (14, 60), lambda x, y, z, up: step(0.6, 0.7, patches(x, y, L, 24, 7)), sink=0.6
    )
    scatter(
        blossom,
        ground,
        700,
        (0, L),
        (16, 38),
        lambda x, y, z, up: step(0.66, 0.76, patches(x, 0 * y, L, 70, 9)),
        (0.65, 0.95),
    )
    scatter(
        green,
        ground,
        2200,
        (0, L),
        (58, 75),
        lambda x, y, z, up: 0.1 + step(0.42, 0.6, patches(x, 0 * y, L, 110, 2)),
        (0.45, 0.85),
    )


@kind_of('paddy')
def _paddy(s):
    """Still water with the sky in it."""
    return s.matt(s.times(s.col, s.mottle(5, 0.85, 1.1, 1, (0.4, 1, 1))))


def _field(w, d, crop):
    """One plot round x = 0: just planted, grown, or rape in flower."""
    water, leaf, high, pitch = (
        ('#9cc0dc', '#6fa03c', 0.24, 1.15),
        ('#5c8444', '#7cac44', 0.5, 0.5),
        ('#6c8a38', '#e4d038', 0.7, 0.45),
    )[crop]
    box('paddy', water, 0, 0, -1, w, d, 1)
    for x, y in np.ndindex(int(w / pitch), int(d / pitch / 1.6)):
        x, y = (x + 0.5) * pitch - w / 2, (y + 0.6) * pitch * 1.6
        for lean in (-0.16, 0.14):
            face('crop', leaf, (x - 0.08, y, 0), (x + 0.08, y, 0), (x + lean, y + 0.1, high * R.uniform(0.8, 1.2)))
    taper('grass', '#6c8c44', 0, -0.5, -0.1, w + 0.5, 1, 0.36, w, 0.5)
    taper('grass', '#6c8c44', w / 2, 0, -0.1, 1.1, d, 0.38, 0.5, d)


def _scarecrow():
    pole('plain', '#8a7450', (0, 0, 0), (0, 0, 2), 0.05)
    prism(
        'plain',
        '#3c5488',
        [(-0.3, 0.7), (0.3, 0.7), (0.3, 1.3), (0.85, 1.3), (0.85, 1.6), (-0.85, 1.6), (-0.85, 1.3), (-0.3, 1.3)],
        -0.1,
        0.1,
    )
    lathe('plain', PLASTER, [(0.1, 1.6), (0.2, 1.8), (0.15, 2)])
    lathe('plain', '#d8bc74', [(0.55, 1.92), (0, 2.25)])


def _little_truck():
    prism(
        'paint',
        '#eeeeea',
        [(-1.7, 0.35), (1.7, 0.35), (1.7, 1.1), (1.4, 1.85), (0.4, 1.85), (0.4, 1), (-1.7, 1)],
        0,
        1.4,
    )
    prism('plain', '#34444e', [(0.58, 1.15), (1.5, 1.15), (1.3, 1.7), (0.58, 1.7)], -0.02, 0)
    for x in (-1, 1.05):
        pole('plain', '#1c1c1e', (x, 0.2, 0.3), (x, -0.05, 0.3), 0.3, 10)


def _shed():
    box('board', '#7a6048', 0, 0, 0, 4.4, 3, 2.3)
    plate('plain', '#2c241e', -0.7, -0.02, 0, 1.4, 1.9)
    prism('tiles', R.choice(['#9a5440', '#54749c']), [(-0.5, 2.2), (1.5, 3.2), (3.5, 2.2)], -2.6, 2.6, 'x')
    paper_lantern(1, -0.3, 1.5, 0.18, '#fff0d8')


def rice_fields(L):
    box('grass', '#6c8c44', L / 2, -4, -2, L, 28, 1.95)
    for row in range(3):
        edges = np.cumsum([0] + [R.uniform(14, 30) for _ in range(30)])
        edges *= L / edges[-1]
        for a, b in zip(edges, edges[1:]):
            with at((a + b) / 2, row * 7.5, row * 0.2):
                _field(b - a, 7.5, R.choices(range(3), (6, 3, 1))[0])
    box('grass', '#6c8c44', L / 2, 22.3, 0, L, 2, 0.8)
    scatter([shrub(1, 0.9), shrub(2, 0.8, '#6a9040', '#e878a8')], level(0.8), 260, (0, L), (22.5, 24), sink=0.1)
    for i, make in enumerate(
        (_scarecrow, _shed, _little_truck, _scarecrow, lambda: torii(3.4), _shed, _scarecrow, _little_truck, _scarecrow)
    ):
        with at(L * (i + R.uniform(0.2, 0.8)) / 9, *((11, 0.2) if make is _scarecrow else (22, 0.8))):
            make()


render = layers(
    fuji=Layer(
        fuji,
        1,
        0,
        (0, 1, -0.001),
        8,
        dict(sun=(-0.8, -0.35, 0.45), col='#fff0e0'),
        0.85,
        dict(warm='#fffaf6'),
        (0.16, 0.85),
        air='#a4c4e6',
    ),
    kirU=Layer(ridges, 1, 0, (0, 1, -0.001), 6, MORNING, haze=(0.3, 0.46), deep=0.22, air='#a4c4e0'),
    tkUz=Layer(distant_city, 0.3, 0, (-0.2, 1, -0.001), 8, MORNING, haze=(0.42, 0.56)),
    kirO=Layer(villages, 3.4, 2, (-0.2, 1, -0.055), 8, MORNING, haze=(0.08, 0.08), deep=0.18, depth=(0, 76)),
    tarla=Layer(
        rice_fields, 6, 2, (-0.35, 1, -0.125), 10, MORNING, exposure=0.74, look=dict(sat=0.96), deep=0.08, depth=(0, 24)
    ),
)
