"""The foothills: painted houses, onion domes, a maypole and beer gardens in white and blue, a fairy-tale castle."""

from maps.europe.alpine import *
from maps.europe.landmarks import *
from maps.kit import *

BLUE, WHITE = '#3f86cc', '#f8f6f0'
LIMEWASH = ['#f8f4e8', '#f8f4e8', '#f4e2ac', '#f2dcc8', '#e2ecd8']


def maypole(h=16):
    """Wound in white and blue, with a wreath and the signs of the trades."""
    for i in range(h * 2):
        pole('plain', BLUE if i % 2 else WHITE, (0, 0, i / 2), (0, 0, i / 2 + 0.5), 0.24 - i * 0.004, 8)
    for z in np.arange(5, h - 4, 1.7):
        reach = 2 - z * 0.08
        box('plain', '#3a3c40', 0, 0, z, reach * 2, 0.06, 0.08)
        for x in (-reach * 0.7, reach * 0.7):
            prism(
                'plain',
                R.choice(PAINTS),
                [(x - 0.4, z), (x + 0.4, z), (x + 0.4, z + 0.6), (x, z + 0.95), (x - 0.4, z + 0.6)],
                -0.05,
                0,
            )
    line('grass', '#3f7a3c', [(x, y, h - 2.6) for x, y in arc(0, 0, 1.1, 0, 360, 12)], 0.2)
    for x in (-1.1, 1.1):
        pole('plain', BLUE, (x, 0, h - 2.6), (0, 0, h - 1), 0.04)
    lathe('leaf', '#3f7a3c', [(0.6, h - 0.2), (0, h + 1.5)])
    lamp(0, -3, 5, '#fff0d0', 160)


def bunting(a, b, y, z):
    string = sagging((a, y, z), (b, y, z), 0.7, round((b - a) / 0.6))
    for i, (p, q) in enumerate(zip(string, string[1:])):
        face('plain', BLUE if i % 2 else WHITE, p, q, (p + q) / 2 - Vector((0, 0, 0.6)))
        if i % 3 == 0:
            plate('spark', '#ffd890', p.x, y - 0.1, p.z, 0.18, 0.18)
    for x in (a, b):
        pole('plain', WHITE, (x, y, 0), (x, y, z + 0.2), 0.07)


def beer_garden(w, chestnuts):
    box('pave', '#cfc4a8', w / 2, -1, -1, w, 11, 1.05)
    for x in np.arange(3, w - 2, 4.2):
        box('plain', '#d08a3c', x, 1, 0.72, 2.6, 0.8, 0.1)
        box('plain', '#d08a3c', x, 0.3, 0.42, 2.6, 0.3, 0.08)
        for dx in (-1, 1):
            box('plain', '#2f5a40', x + dx, 0.4, 0, 0.08, 1.2, 0.72)
            with at(x + dx * R.uniform(0.3, 0.9), 2.1, -0.3):
                walker()
        parasol(x, 2, 1.7, BLUE, WHITE)
        lamp(x, -0.5, 2.2, watt=26)
    plant(chestnuts, w * 0.7, 8)
    bunting(0.5, w - 0.5, -0.6, 4.4)
    for x, z in ((0.9, 0), (1.9, 0), (1.4, 0.85)):
        pole('board', '#96663f', (x - 0.4, -0.2, z + 0.48), (x - 0.4, -1, z + 0.48), 0.48, 12)


def near(L):
    """A village street, with meadows between its groups of houses."""
    box('pave', '#bdb4a2', L / 2, -4, -4, L, 7, 4)
    box('grass', '#78a04c', L / 2, 3, -4, L, 17, 3.98)
    chestnuts = [broad(1, 9, '#558438', 1.25), broad(2, 8, '#6a9440', 1.2)]
    orchard, bushes = (
        [broad(3, 5, '#f0dce0', 1.2), broad(4, 5.5, '#7aa448', 1.2)],
        [shrub(1, 1.1), shrub(2, 1.2, flowers='#e0587a')],
    )
    cows = herd()

    def house(words=None, floors=2):
        return R.uniform(11, 13) + 2 * (floors - 2), lambda w: chalet(w, floors, R.choice(LIMEWASH), words)

    def framed(floors):
        def make(w):
            half_timbered(w, floors, R.choice(LIMEWASH), TILES)
            geraniums(w / 2, -0.1, 3.5, w * 0.6)
            lamp(w / 2, -2, 2.4)

        return 8, make

    def meadow(w):
        fence(0, w, -1, 1.1, '#b09068', 0.9)
        plant(orchard, w * R.uniform(0.2, 0.8), 9)
        scatter(cows, level(), 3, (2, w - 2), (1, 9), sink=0, turn=30, size=(1, 1.1))

    def green(w):
        with at(w * 0.35, 1):
            maypole()
        lathe(
            'stone', '#c2baa8', [(1.8, 0), (1.8, 0.8), (0.25, 0.8), (0.2, 2.4), (0.4, 2.6), (0, 3.2)], w * 0.75, 2, n=8
        )
        bench(w * 0.15, 0)

    def chapel(_):
        with at(3, 2, s=0.72):
            church(WHITE, TILES, COPPER, True, '#e8c878', 16)

    garden = (24, lambda w: beer_garden(w, chestnuts))
    lots = [
        house('Bäckerei'),
        house(),
        (16, green),
        house('Gasthof zur Post', 3),
        garden,
        (30, meadow),
        house(),
        (8, hay_barn),
        (26, meadow),
    ]
    lots += [
        framed(3),
        framed(2),
        (19, chapel),
        house('Metzgerei'),
        (34, meadow),
        house(),
        house('Trachten'),
        (16, green),
        framed(3),
    ]
    lots += [
        house('Brauerei', 3),
        garden,
        (32, meadow),
        (8, hay_barn),
        house(),
        (28, meadow),
        house('Café Edelweiß'),
        framed(2),
        house(),
        (30, meadow),
    ]
    gap, x = (L - sum(w for w, _ in lots)) / len(lots), 0
    for w, make in lots:
        with at(x, 4.5):
            make(w)
        plant(bushes, x + w + gap / 2, 4.5)
        x += w + gap
    for x, y, _ in spots(level(), 36, (0, L), (0.5, 2.5)):
        with at(x, y):
            walker()


def fairy_castle():
    """White limestone and slim towers, about 70 m wide round the origin."""
    white, roof = '#fcf6f6', '#66788c'
    with at(-30):
        cottage(30, 13, 27, white, roof, 0.8, cellar=14, bay=3, floor=4.6, share=(0.36, 0.48))
    with at(0, -2):
        cottage(24, 10, 12, white, roof, 0.5, cellar=14, bay=3, floor=4.6, share=(0.36, 0.48))
    with at(24, -5):
        cottage(13, 10, 11, '#c87c5c', roof, 0.5, True, 14, floor=4.6)
    for x, y, r, h, foot in (
        (-9, -1, 2.4, 43, -12),
        (-21, 12, 2, 39, 0),
        (-30, 0, 1.4, 30, 18),
        (0, 0, 1.4, 31, 18),
        (24, -5, 1.8, 14, -12),
        (37, -5, 1.8, 14, -12),
    ):
        round_tower(x, y, r, h, white, roof, 'wall', foot)
    box('wall', white, 16, 6, 0, 6, 6, 28)
    battlements(16, 6, 28, 6, 6, white)
    round_tower(16, 9, 2, 34, white, roof, 'wall', 27)
    for x in (-18, 14):
        lamp(x, -24, 16, '#ffe6c0', 5500, 2)


def middle(L):
    """Hummocky meadows, a lake, a pilgrims' church, and the castle on its wooded rock."""
    rock = (0.3 * L, 150)

    def height(x, y):
        hills = step(0, 160, y) * 11 * patches(x, y, L, 120, 3) + 0.8
        crag = 19 * step(0, 0.75, mound(x, y, L, rock, (105, 80)))
        return hills + crag - 9 * mound(x, y, L, (0.62 * L, 60), (130, 80))

    def colour(x, y, z, up, r):
        return lerp(parcels(x, y, L, (70, 50), ['#7aa44c', '#8cb054', '#9cb85c']), '#a8a49c', step(0.8, 0.66, up))

    def wooded(x, y, z, up):
        off_the_top = mound(x, y, L, rock, (105, 80)) < 0.62
        return (z > 1) * off_the_top * (patches(x, y, L, 80, 6) + mound(x, y, L, rock, (150, 130)) + y / 900 > 0.76)

    ground = terrain(L, -90, 200, height, colour, 900, 250, 'grass')
    water(L, 0, 150, '#5fa0b4')
    scatter(firs(8) + [puff(1, 7, '#6a9440')], ground, 9000, (0, L), (30, 200), wooded, (0.7, 1.1))
    farms = [model(lambda: chalet(12, 2, '#f8f4e8')) for _ in range(3)] + [model(hay_barn)]
    scatter(
        farms,
        ground,
        30,
        (0, L),
        (10, 150),
        lambda x, y, z, up: (z > 0.7) * (z < 9) * (1 - wooded(x, y, z, up)),
        (0.65, 0.8),
        turn=20,
    )
    with at(*rock, float(ground(*rock)[0]) + 1, s=0.68):
        fairy_castle()
    with at(0.85 * L, 110, float(ground(0.85 * L, 110)[0])):
        church(WHITE, TILES, '#a8503c', True, '#e8c878')


def far(L):
    """The first limestone range, blue with distance."""
    tops = (1000, 1230, 900, 1080, 1290, 980, 860, 1150, 1240, 940, 1060)
    summits = [((i + R.uniform(-0.25, 0.25)) / len(tops), top, R.uniform(0.36, 0.6)) for i, top in enumerate(tops)]

    def height(x, y):
        foothills = step(0, 900, y) * step(2600, 1200, y) * (120 + 380 * patches(x, y, L, 1900, 4, 2))
        z = massif(x, y, L, summits, 3200) * (0.76 + 0.3 * worn(x, y, L, 800, 2, 5, 0.05, 1, 0.55))
        return gullied(x, y, np.maximum(z, foothills + 260 * step(1200, 2600, y)), L, 620, 0.2, 5) * step(-600, 600, y)

    terrain(L, -2400, 3800, height, mountainside(L, 600, 1300), 1900, 560)


render = layers(
    bavU=Layer(
        far,
        0.104,
        2,
        (-0.05, 1, -0.012),
        sunlight={**RAKING, 'col': '#ffeedd'},
        haze=(0.26, 0.46),
        deep=0.2,
        depth=(600, 3400),
        air='#a9c8e6',
    ),
    bavO=Layer(
        middle, 2.2, 6, (-0.2, 1, -0.04), sunlight={'col': '#ffeedd'}, haze=(0.1, 0.12), deep=0.12, depth=(0, 200)
    ),
    bavY=Layer(
        near,
        7,
        18,
        (-0.3, 1, -0.09),
        sunlight={'col': '#ffe9d0'},
        look=MUTED,
        houses=True,
        under=10,
        deep=0.08,
        depth=(0, 30),
    ),
)
