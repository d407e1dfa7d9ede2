"""Los Angeles: palm boulevards, low shops and motels, flyovers, the towers downtown, white letters on dry hills."""

from maps.kit import *
from maps.usa.boulevard import *
from maps.usa.ranch import telegraph
from maps.usa.towers import skyscraper

# Words, sign colour, letter colour, awning colour or None, face.
SHOPS = {
    words: (words, *rest)
    for words, *rest in (
        ('TACOS', '#c8362b', '#ffe9b8', '#d8483a', 'slab'),
        ('RECORDS', '#23323a', '#ffd25a', None, 'narrow'),
        ('SURF', '#1f8a92', '#ffffff', '#2a9aa2', 'round'),
        ('COFFEE', '#4a2f22', '#ffe2b0', '#7a4a30', 'round'),
        ('BOOKS', '#2f5a48', '#fff2d8', '#3f7a60', 'slab'),
        ('LIQUOR', '#20262c', '#ff6a5a', None, 'narrow'),
        ('DONUTS', '#f08ab0', '#ffffff', '#f2a0c0', 'round'),
        ('LAUNDRY', '#2f6fa8', '#ffffff', '#3f86c2', 'sans'),
        ('GUITARS', '#8a2f25', '#ffdc8a', '#a83c30', 'slab'),
        ('PHARMACY', '#f4f1e6', '#2a8a5a', '#3aa06c', 'sans'),
        ('PIZZA', '#2f6a3a', '#ffffff', '#c8362b', 'slab'),
        ('VINTAGE', '#e0a33a', '#3a2a20', '#e0a33a', 'round'),
        ('SKATE', '#22272c', '#7dffc0', None, 'narrow'),
        ('BARBER', '#f4f1e6', '#c8362b', '#3f6fa8', 'slab'),
        ('SUSHI', '#8a2f25', '#ffffff', None, 'sans'),
        ('JUICE', '#e8862c', '#ffffff', '#7aa83c', 'round'),
        ('TATTOO', '#22272c', '#ff8ab0', None, 'slab'),
    )
}


def stores(w, names, wall, up=0, kind='wall'):
    shops(w, [SHOPS[name] for name in names.split()], wall, brick=kind, up=up)


# The boulevard: the gap after a house as a share of what is left over, its builder, its width, other arguments.
LOTS = [
    (4, stores, 19, 'TACOS RECORDS SURF', '#f0dcb4'),
    (9, spanish, 17),
    (5, motel, 23),
    (5, dingbat, 15),
    (12, diner, 18),
    (4, bungalow, 12),
    (5, theatre, 17),
    (4, stores, 16, 'COFFEE BOOKS', '#c9795a', 1, 'brick'),
    (9, fuel, 23),
    (4, spanish, 17, 3, '#f6d9b8'),
    (5, loft, 15),
    (3, stores, 20, 'LIQUOR DONUTS LAUNDRY', '#e4e0d2'),
    (6, bungalow, 12, '#d9a55c', '#8a7c70'),
    (4, dingbat, 16, '#f0b49a', 'Casa Luna'),
    (11, stores, 18, 'GUITARS PHARMACY', '#9fb7b4', 1),
    (5, loft, 14, 2, '#c49c78', 'STUDIO'),
    (6, motel, 18, '#cfe0d2', '#d2573c', 'INN'),
    (4, spanish, 15, 2, '#f4cfa4'),
    (9, bungalow, 11, '#b9c49a', '#96664f'),
    (3, stores, 17, 'PIZZA VINTAGE', '#f2e2c8', 1),
    (5, tower, 15, 12, 10.5, '#e9dcc2', 0.55),
    (4, diner, 17, '#e08a3a', 'Burgers'),
    (10, dingbat, 14, '#e8d08a', 'Seabreeze'),
    (3, stores, 18, 'SKATE BARBER SUSHI', '#d8b08a'),
    (4, loft, 16, 3, '#9a5a4a', 'HOTEL'),
    (5, bungalow, 12, '#e6dcc6', '#7c8890'),
    (5, fuel, 22, '#2f8a8a'),
    (6, stores, 18, 'JUICE TATTOO', '#e8dcc8'),
]


def yard(x, w):
    """Cars between two houses."""
    wall(x, x + w, 17, 2.2, '#d8b48a')
    box('pave', '#7d7c7a', x + w / 2, 4, 0, w, 13, 0.02)
    for i in range(int(w / 5.6)):
        if R.random() < 0.75:
            auto(x + 3.2 + i * 5.6, R.uniform(6, 9), R.choice(PAINTS))


def pavement(L, bushes, date_palm):
    box('pave', '#c3baa8', L / 2, -3, -4, L, 7, 4)
    for x, y, _ in spots(level(), 110, (0, L), (0.5, 2)):
        with at(x, y):
            R.choices((walker, lambda: bench(0, 0), lambda: planter(0, 0, 2.6, R.choice(bushes))), (3, 1, 2))[0]()
    scatter([date_palm], level(), 5, (0, L), (1, 2), size=(0.7, 0.9))


def near(L):
    """Three blocks of a palm boulevard."""
    palms = [palm(i, h) for i, h in enumerate((9.5, 11, 12.5))] + [palm(7, 8, 'date')]
    trees = [broad(1, 6), broad(2, 5.5, '#b6a4e2'), broad(3, 6.5, '#6a8a3c')]
    bushes = [shrub(1), shrub(2, 1.0, '#6a8a44', '#d8466a'), shrub(3, 1.4, '#4c7a3c')]
    pavement(L, bushes, palms[3])
    box('grass', '#7d8a48', L / 2, 4, -2.5, L, 26, 2.48)
    x, spare = 0, (L - sum(lot[2] for lot in LOTS)) / sum(lot[0] for lot in LOTS)
    for share, make, w, *arguments in LOTS:
        with at(x, R.uniform(4.2, 5.2)):
            make(w, *arguments)
        gap = share * spare
        if share > 5:
            yard(x + w, gap)
            plant(palms, x + w + gap / 2, 12)
        else:
            plant(trees, x + w + gap / 2, R.uniform(9, 15))
            plant(bushes, x + w + gap / 2, 5.5)
        x += w + gap
    scatter(trees + bushes * 5, level(), 330, (0, L), (19, 25), sink=0)  # they hide where the ground ends
    scatter(palms, level(), 22, (0, L), (20, 24), size=(0.85, 1.1))
    telegraph(L, 17, 10.5)


def city_block(w, high):
    """Any house of the streets behind."""
    choices = [
        lambda: spanish(w, R.choice([2, 3]), R.choice(['#f2e6cf', '#f4d3ae', '#e9b995'])),
        lambda: dingbat(w, R.choice(['#8fc6bd', '#f0b49a', '#e8d9a0']), 'Vista'),
        lambda: stores(w, 'COFFEE PIZZA', R.choice(['#e4d0ac', '#f2e2c8', '#cfd4cc']), R.choice([1, 2])),
        lambda: loft(w, R.choice([2, 3, 4]), R.choice(['#b5785c', '#c9a67c', '#dcc8a8'])),
        lambda: tower(w, 14, R.uniform(10, 16), R.choice(['#e2d6c0', '#c7cdd0']), R.choice([0.5, 0.62, 0.9])),
    ]
    R.choice(choices if high else choices[:4])()


HOARDINGS = [
    ('#1f6f8a', '#f2a93a', 'SUNSET FM'),
    ('#d8483a', '#f4e2b8', 'FIZZ'),
    ('#2a2f45', '#3fb0a8', 'NIGHT RUN'),
    ('#3a8ab0', '#f4e2b8', 'OCEAN'),
]


def middle(L):
    """Three streets that climb towards the hills, with trees and hoardings between them."""
    palms = [palm(i, h) for i, h in enumerate((12, 14, 17))]
    trees = [broad(1, 9), broad(2, 8, '#b6a4e2'), broad(3, 10, '#5d7d34'), cypress(1, 11)]
    hoardings = rounds(HOARDINGS)
    box('pave', '#a8a294', L / 2, -5, -6, L, 200, 5.9)
    for row, (y, z, built) in enumerate(((4, 0, 0.85), (46, 2.5, 0.8), (92, 4, 0.6))):
        x = 4 + row * 7
        while x < L - 18:
            w = R.uniform(13, 19)
            with at(x, y + R.uniform(0, 6), z):
                if R.random() < built:
                    city_block(w, row > 0)
                    if R.random() < 0.1:
                        billboard(w / 2, 7, 9, 3.6, *next(hoardings))
            x += w + R.choice([1, 2, 5, 9])
        box('grass', '#8f8a58', L / 2, y + 26, z - 6, L, 30, 7.5)
        scatter(trees, level(z + 1), int(L / 6), (0, L), (y + 22, y + 38), size=(0.7, 1.2))
        scatter(palms, level(z), int(L / 15), (0, L), (y - 3, y - 1), size=(0.8, 1.1))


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
    laY=Layer(
        near, 7.3, 22, (-0.3, 1, -0.1), look=MUTED, exposure=0.95, houses=True, under=14, deep=0.1, depth=(0, 60)
    ),
)
