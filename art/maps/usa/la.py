"""Los Angeles: palm streets, low shops, the towers downtown, dry hills"""

from maps.kit import *
from maps.usa.boulevard import *
from maps.usa.towers import skyscraper


def near(L):
    """Three blocks of a palm boulevard."""
    palms = [palm(i, h) for i, h in enumerate((9.5, 11, 12.5))] + [palm(7, 8, 'date')]
    trees = [broad(1, 6), broad(2, 5.5, '#b6a4e2'), broad(3, 6.5, '#6a8a3c')]
    green = [shrub(1), shrub(2, 1.0, '#6a8a44', '#d8466a'), shrub(3, 1.4, '#4c7a3c')]
    box('pave', '#c3baa8', L / 2, -3, -4, L, 7, 4)
    box('pave', '#d8d2c4', L / 2, -3.2, -0.5, L, 0.4, 0.52)
    box('grass', '#7d8a48', L / 2, 4, -2.5, L, 26, 2.48)

    lots = [
        (
            19,
            lambda w: shops(
                w,
                [
                    ('TACOS', '#c8362b', '#ffe9b8', '#d8483a', 'slab'),
                    ('RECORDS', '#23323a', '#ffd25a', None, 'narrow'),
                    ('SURF', '#1f8a92', '#ffffff', '#2a9aa2', 'round'),
                ],
                '#f0dcb4',
            ),
        ),
        (17, lambda w: spanish(w, 2)),
        (27, lambda w: motel(w - 4)),
        (15, lambda w: dingbat(w)),
        (19, lambda w: diner(w - 1)),
        (13, lambda w: bungalow(w - 1)),
        (18, lambda w: theatre(w - 1)),
        (
            16,
            lambda w: shops(
                w,
                [
                    ('COFFEE', '#4a2f22', '#ffe2b0', '#7a4a30', 'round'),
                    ('BOOKS', '#2f5a48', '#fff2d8', '#3f7a60', 'slab'),
                ],
                '#c9795a',
                brick='brick',
                up=1,
            ),
        ),
        (24, lambda w: fuel(w - 1)),
        (17, lambda w: spanish(w, 3, '#f6d9b8', shut='#7a4a36')),
        (15, lambda w: loft(w)),
        (
            20,
            lambda w: shops(
                w,
                [
                    ('LIQUOR', '#20262c', '#ff6a5a', None, 'narrow'),
                    ('DONUTS', '#f08ab0', '#ffffff', '#f2a0c0', 'round'),
                    ('LAUNDRY', '#2f6fa8', '#ffffff', '#3f86c2', 'sans'),
                ],
                '#e4e0d2',
            ),
        ),
        (13, lambda w: bungalow(w - 1, '#d9a55c', '#8a7c70')),
        (16, lambda w: dingbat(w, '#f0b49a', 'Casa Luna')),
        (
            18,
            lambda w: shops(
                w,
                [
                    ('GUITARS', '#8a2f25', '#ffdc8a', '#a83c30', 'slab'),
                    ('PHARMACY', '#f4f1e6', '#2a8a5a', '#3aa06c', 'sans'),
                ],
                '#9fb7b4',
                up=1,
            ),
        ),
        (14, lambda w: loft(w, 2, '#c49c78', 'STUDIO')),
        (22, lambda w: motel(w - 4, '#cfe0d2', '#d2573c', 'INN')),
        (15, lambda w: spanish(w, 2, '#f4cfa4', shut='#5a6f8a')),
        (12, lambda w: bungalow(w - 1, '#b9c49a', '#96664f')),
        (
            17,
            lambda w: shops(
                w,
                [
                    ('PIZZA', '#2f6a3a', '#ffffff', '#c8362b', 'slab'),
                    ('VINTAGE', '#e0a33a', '#3a2a20', '#e0a33a', 'round'),
                ],
                '#f2e2c8',
                up=1,
            ),
        ),
        (15, lambda w: tower(w, 12, 13, '#e9dcc2', 0.55)),
        (18, lambda w: diner(w - 1, '#e08a3a', 'Burgers')),
        (14, lambda w: dingbat(w, '#e8d08a', 'Seabreeze')),
        (
            18,
            lambda w: shops(
                w,
                [
                    ('SKATE', '#22272c', '#7dffc0', None, 'narrow'),
                    ('BARBER', '#f4f1e6', '#c8362b', '#3f6fa8', 'slab'),
                    ('SUSHI', '#8a2f25', '#ffffff', None, 'sans'),
                ],
                '#d8b08a',
            ),
        ),
        (16, lambda w: loft(w, 3, '#9a5a4a', 'HOTEL')),
        (13, lambda w: bungalow(w - 1, '#e6dcc6', '#7c8890')),
        (23, lambda w: fuel(w - 1, '#2f8a8a')),
        (
            18,
            lambda w: shops(
                w,
                [('JUICE', '#e8862c', '#ffffff', '#7aa83c', 'round'), ('TATTOO', '#22272c', '#ff8ab0', None, 'slab')],
                '#e8dcc8',
            ),
        ),
    ]
    gaps = [4, 9, 3, 5, 12, 4, 5, 3, 9, 4, 5, 3, 6, 4, 11, 3, 5, 4, 9, 3, 5, 4, 10, 3, 4, 5, 5, 6]
    k = (L - sum(w for w, _ in lots)) / sum(gaps)
    x = 3
    for (w, make), g in zip(lots, gaps):
        with at(x, R.uniform(4.2, 5.2), 0):
            make(w)
        x += w
        g *= k
        if g > 8:  # an open yard with cars
            wall(x, x + g, 17, 2.2, '#d8b48a')
            box('pave', '#7d7c7a', x + g / 2, 4, 0, g, 13, 0.02)
            for i in range(int(g / 5.6)):
                auto(x + 3.2 + i * 5.6, R.uniform(6, 9), R.choice(PAINTS))
            put(R.choice(palms), x + g * 0.5, 12, 0, R.uniform(0, 360))
            put(R.choice(trees), x + g * 0.85, 14, 0, R.uniform(0, 360))
        else:
            put(R.choice(trees), x + g / 2, R.uniform(9, 15), 0, R.uniform(0, 360), 0.9)
            put(R.choice(green), x + g / 2, 5.5, 0, R.uniform(0, 360), 1.1)
        x += g
    x = 0
    while x < L:  # green behind the houses hides where the ground ends
        put(R.choice(trees + green * 5), x, R.uniform(19, 25), 0, R.uniform(0, 360), R.uniform(0.8, 1.2))
        if R.random() < 0.07:
            put(R.choice(palms), x, 22, 0, R.uniform(0, 360))
        x += R.uniform(1.5, 3.5)
    n = round(L / 34)
    for i in range(n):  # power line
        x, y, h = L * i / n, 17, 10.5
        pole('bark', '#6b5442', (x, y, 0), (x, y, h), 0.15)
        for z in (h - 0.5, h - 1.6):
            box('bark', '#6b5442', x, y - 0.08, z, 2.4, 0.16, 0.16)
        for a, z in ((-1, h - 0.25), (0.2, h - 0.25), (1, h - 1.35)):
            q = [(x + a + L / n * t / 8, y, z - 1.1 * math.sin(math.pi * t / 8)) for t in range(9)]
            for b, c in zip(q, q[1:]):
                pole('wall', '#2c2e32', b, c, 0.025, 3)
    x = 2
    while x < L:  # pavement
        c = R.random()
        if c < 0.22:
            bench(x, 1.6)
        elif c < 0.4:
            hydrant(x, 0.2)
        elif c < 0.65:
            planter(x, 1.8, 2.6, R.choice(green))
        elif c < 0.75:
            put(palms[3], x, 1.5, 0, R.uniform(0, 360), 0.8)
        x += R.uniform(5, 12)


def middle(L):
    """Streets climbing towards the hills: flats, shops, a few towers, trees between them"""
    palms = [palm(i, h) for i, h in enumerate((12, 14, 17))]
    trees = [broad(1, 9), broad(2, 8, '#b6a4e2'), broad(3, 10, '#5d7d34'), cypress(1, 11)]
    box('pave', '#a8a294', L / 2, -5, -6, L, 200, 5.9)
    green = [shrub(1, 2.0), shrub(2, 1.6, '#6a8a44', '#d8466a')]
    homes = [
        lambda w: spanish(w, R.choice([2, 3]), R.choice(['#f2e6cf', '#f4d3ae', '#e9b995'])),
        lambda w: dingbat(w, R.choice(['#8fc6bd', '#f0b49a', '#e8d9a0']), 'Vista'),
        lambda w: shops(
            w,
            [('MARKET', '#c8362b', '#fff', '#d8483a', 'sans'), ('CAFE', '#2f5a48', '#fff', '#3f7a60', 'sans')],
            R.choice(['#e4d0ac', '#c9795a', '#cfd4cc']),
            up=R.choice([1, 2, 2]),
        ),
        lambda w: loft(w, R.choice([2, 3, 4]), R.choice(['#a85f45', '#b98a62', '#8f4f40'])),
        lambda w: tower(
            w, 14, R.uniform(10, 16), R.choice(['#e2d6c0', '#c7cdd0', '#d8b99a']), R.choice([0.5, 0.62, 0.9])
        ),
    ]
    for row, (y, z) in enumerate(((4, 0), (46, 2.5), (92, 4))):
        x = 4 + row * 7
        while x < L - 18:
            w = R.uniform(13, 19)
            if R.random() < (0.85, 0.8, 0.6)[row]:
                with at(x, y + R.uniform(0, 6), z):
                    R.choice(homes if row else homes[:4])(w)
                if R.random() < 0.18:
                    with at(x + w / 2, y + 2, z + 9):
                        billboard(
                            0,
                            0,
                            9,
                            3.6,
                            R.choice(['#1f6f8a', '#d8483a', '#2a2f45']),
                            R.choice(['#f2a93a', '#f4e2b8', '#3fb0a8']),
                            R.choice(['SUNSET FM', 'OCEAN', 'FIZZ', 'NIGHT RUN']),
                        )
            x += w + R.choice([1, 2, 5, 9])
        box('grass', '#8f8a58', L / 2, y + 26, z - 6, L, 30, 6 + (1.5, 2, 1)[row])
        for _ in range(int(L / 7)):
            put(R.choice(green), R.uniform(0, L), y - 2, z, R.uniform(0, 360), R.uniform(0.7, 1.4))
        for _ in range(int(L / 26)):
            with at(R.uniform(0, L), y - 5, z - 0.1):
                auto(0, 0, R.choice(PAINTS))
        for _ in range(int(L / 5)):
            put(
                R.choice(trees),
                R.uniform(0, L),
                y + R.uniform(22, 38),
                z + R.uniform(0, 2),
                R.uniform(0, 360),
                R.uniform(0.7, 1.2),
            )
        for _ in range(int(L / 13)):
            put(R.choice(palms), R.uniform(0, L), y + R.choice([-2, 30]), z, R.uniform(0, 360), R.uniform(0.8, 1.1))


def chaparral(x, y, z, up, r):
    c = lerp('#bba26a', '#ad975e', r)
    c = lerp(c, '#6c7642', step(0.95, 0.8, up) * 0.6)
    return lerp(c, '#b09070', step(0.7, 0.55, up))


def villas():
    """Models of houses on a slope."""

    def villa(col):
        with at(-9):
            cottage(18, 12, 6.5, col, '#b0644a', 0.25, cellar=8, bay=5, share=(0.6, 0.5))

    return [model(lambda: villa(col)) for col in ('#f6ecd8', '#ecd6b4', '#e2dccc')]


def far(L):
    """Dry mountains, deeply folded, with the city lapping at their feet."""

    def height(x, y):
        ranges = step(100, 800, y) * step(1300, 800, y) * (20 + 95 * worn(x, y, L, 700, 2, 3)) + step(700, 1900, y) * (
            60 + 115 * worn(x, y, L, 1100, 5, 3, 0.5, 0.6)
        )
        return gullied(x, y, ranges, L, 380, 0.2, 4)

    ground = terrain(L, -300, 2000, height, chaparral, 1500, 440)
    scatter(
        [puff(1, 7, '#566a3a', 1.4), puff(2, 9, '#4c6a3c')],
        ground,
        4000,
        (0, L),
        (-150, 600),
        lambda x, y, z, up: step(50, 0, z),
        sink=2,
    )
    scatter(villas(), ground, 1500, (0, L), (-150, 700), lambda x, y, z, up: step(65, 0, z), (0.6, 1), turn=20)


def lettered_hill(L):
    """A ridge with a word in white letters, a mast, and a domed observatory."""
    word, row, ledge = 'GOLDENVALE', 235, 86

    def height(x, y):
        tops = ((0.43, 330, 104, 0.38), (0.57, 340, 34, 0.2), (0.27, 300, 16, 0.16), (0.73, 170, 46, 0.17))
        z = sum(h * mound(x, y, 9 * L, (f * L, q), (reach * L, 330)) for f, q, h, reach in tops)
        z = gullied(x, y, z, L, 90, 0.17, 3)
        return (
            z
            + (ledge - z) * mound(x, y, 9 * L, (L * 0.45, row), (L * 0.3, 40))
            - 3
            - 14 * step(14, 0, z) * step(0, 200, y)
        )

    ground = terrain(L, -60, 420, height, chaparral, 1000, 420, closed=False)
    scatter(
        [puff(1, 3.4, '#566a3a', 1.5), puff(2, 4, '#65743c', 1.3)],
        ground,
        3600,
        (30, L - 60),
        (-40, 380),
        lambda x, y, z, up: (z > 0) * step(0.3, 0.7, patches(x, y, L, 45, 3)),
        sink=1,
    )
    scatter(villas(), ground, 90, (60, L - 90), (0, 130), lambda x, y, z, up: (z > 2) & (z < 34), (0.4, 0.6), turn=20)
    for i, letter in enumerate(word):
        x, z = L * 0.45 + (i - 4.5) * 15, ledge + R.uniform(-1, 1)
        text('plain', (1.5, 1.55, 1.7), letter, x, row - 16, z, 17, 'narrow', 1)
        for side in (-3.5, 3.5):
            pole('plain', '#6a665e', (x + side, row - 14, z - 22), (x + side, row - 14, z + 10), 0.35, 4)
        lamp(x, row - 30, z + 8, '#fff2d8', 1700, 3)
    with at(L * 0.56, 330, float(ground(L * 0.56, 330)[0])):
        for i in range(6):
            pole('plain', '#f4f0e8' if i % 2 else '#c8503c', (0, 0, i * 3), (0, 0, i * 3 + 3), 0.9 - i * 0.1, 4)
        beacon(0, 0, 18, 1.3)
    with at(L * 0.74, 150, float(ground(L * 0.74, 150)[0]) + 1):
        with at(-20):
            block(40, 10, 6, '#f8f4e8', cellar=9, bay=3, floor=5, share=(0.3, 0.6))
        for x, r in ((-18, 3.2), (0, 6), (18, 3.2)):
            lathe('plain', '#f8f4e8', [(r, 0), (r, 5 + r * 0.6)], x, 4, n=14)
            lathe('plain', '#6a7468', arc(0, 5 + r * 0.6, r, 0, 90, 5), x, 4, n=14)
        lamp(0, -14, 4, '#ffe2b0', 5000, 2)


def downtown(L):
    """Glass and stone towers, the tallest in the middle under a round crown."""
    for row in (2, 1, 0):
        x = 30 + row * 25
        while x < L - 150:
            w, swell = R.uniform(36, 58), math.sin(math.pi * x / (L - 100)) ** 1.6
            with at(x, 10 + row * 80):
                skyscraper(w, R.uniform(0.68, 1) * (40 + 235 * swell) * (0.66, 0.92, 1)[row], 0.45)
            x += w + R.uniform(2, 16)
    with at(L * 0.47, 70):
        for r, low, high in ((27, 0, 210), (22, 210, 262), (16, 262, 292)):
            lathe('plain', '#e2ddd0', [(r, low), (r, high), (0, high)], n=16)
            for turn in range(-90, 113, 22):
                with at(rz=turn), at(-r * 0.17, -r):
                    panes(r * 0.34, low, high, r, 6, (0.7, 0.6), '#6f94a8')
        lathe('glow', '#bfe6e0', [(14, 292), (15, 304)], n=16)
    scatter([puff(1, 20), puff(3, 24, '#5d7d34')], level(-3), 240, (30, L - 40), (-6, 4), size=(0.6, 1.1))


def smooth(points, n=14):
    """A curve through the points."""
    p = [Vector(q) for q in points]
    return [
        0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)
        for a, b, c, d in zip([p[0]] + p, p, p[1:], p[2:] + [p[-1]])
        for t in np.arange(n) / n
    ] + [p[-1]]


def flyover(points, w):
    """A concrete ramp on posts, with its traffic and lamps."""
    col, way = '#d6cfc0', smooth(points)
    section = [
        (-0.5, 0.7),
        (-0.5, -0.6),
        (-0.3, -1.4),
        (0.3, -1.4),
        (0.5, -0.6),
        (0.5, 0.7),
        (0.46, 0.7),
        (0.46, 0),
        (-0.46, 0),
        (-0.46, 0.7),
    ]
    k = len(section)
    corners = [p + Vector((0, -w * a, b)) for p in way for a, b in section]
    add(
        'wall',
        col,
        corners,
        [
            (i + j, i + (j + 1) % k, i + k + (j + 1) % k, i + k + j)
            for i in range(0, len(corners) - k, k)
            for j in range(k)
        ],
    )
    for i, (p, q) in enumerate(zip(way, way[1:])):
        if p.z > 4 and i % 9 == 4:
            box('wall', mix(col, '#8a8272', 0.3), p.x, p.y - 0.9, -1, 1.6, 1.8, p.z - 0.6)
            box('wall', col, p.x, p.y - 2.4, p.z - 2.2, 2.4, 4.8, 1)
        if p.z > 1 and i % 5 == 2 and R.random() < 0.7:
            with at(
                *p,
                math.degrees(math.atan2(q.y - p.y, q.x - p.x)),
                ry=-math.degrees(math.atan2(q.z - p.z, (q - p).xy.length)),
            ):
                auto(0, -w * 0.4, R.choice(PAINTS), left=True)
        if p.z > 2 and i % 12 == 6:
            with at(*p):
                lamp_post(0, w * 0.45, 4, '#8a9094', 1)


def flyovers(L):
    """Motorway bridges stacked over each other; every ramp comes down to the ground inside the picture."""
    flyover([(6, 50, -6), (34, 50, 6), (62, 46, 13.5), (92, 43, 12.5), (116, 42, 4), (134, 42, -6)], 7)
    flyover([(2, 24, -4), (24, 24, 3), (48, 24, 7), (84, 24, 7.4), (112, 24, 3), (138, 24, -4)], 9)
    flyover([(14, 40, -5), (36, 36, 5), (60, 24, 12), (88, 12, 10.5), (116, 7, 4), (144, 5, -3)], 7)

    def bank(x, y):
        return -6 + step(0, 14, x) * step(L - 8, L - 30, x) * step(-2, 1, y) * (5.5 + worn(x, y, L, 30, 3, 4))

    ground = terrain(L, -2, 58, bank, chaparral, 300, 100, 'grass', closed=False)
    with at(40, 19, 6):
        for x in (-5.8, 5.8):
            pole('metal', '#9aa0a2', (x, 0, 0), (x, 0, 6), 0.14)
        for x, words in ((-3, 'DOWNTOWN'), (3, 'BEACHES')):
            board(x, 3.6, 5.4, 2.2, words, '#1f7a4c', '#ffffff')
    scatter(
        [broad(1, 6), shrub(1, 2.4), shrub(2, 2, '#6a8a44', '#d8466a')], ground, 40, (10, L - 24), (0, 3), size=(0.5, 1)
    )
    scatter([palm(2, 13), palm(4, 11)], ground, 9, (14, L - 36), (52, 56))


render = layers(
    laU=Layer(far, 0.5, 3, (-0.1, 1, -0.025), sunlight=RAKING, haze=(0.2, 0.5), depth=(0, 2000), deep=0.3),
    hwd=Layer(lettered_hill, 1.1, 0, (-0.1, 1, -0.03), sunlight={'sun': (-0.8, -0.45, 0.42)}, haze=(0.14, 0.55)),
    ladt=Layer(downtown, 0.5, 0, (-0.2, 1, -0.03), haze=(0.2, 0.48), deep=0.16, depth=(0, 260)),
    laO=Layer(middle, 3.1, 6, (-0.25, 1, -0.045), haze=(0.18, 0.22), deep=0.22, depth=(0, 150)),
    kavsak=Layer(flyovers, 7, 2, (-0.25, 1, -0.06), haze=(0.08, 0.14), deep=0.15, depth=(0, 90)),
    laY=Layer(near, 7.3, 22, (-0.3, 1, -0.1), look=MUTED, exposure=0.95, under=14, deep=0.1, depth=(0, 60)),
)
