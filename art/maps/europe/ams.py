"""The canal city: gabled houses shoulder to shoulder, elms, bicycles, houseboats, bridges, towers with open crowns."""

from maps.europe.dutch import *
from maps.europe.landmarks import church, clock, lancet, village_houses
from maps.kit import *

QUAY, FRONT = 1.3, 6.5  # the street's height over the water, and the y of the house fronts
SHOPS = [
    ('KAAS', '#8a6420'),
    ('CAFÉ', '#3a2620'),
    ('BLOEMEN', BOTTLE),
    ('FIETSEN', '#27405e'),
    ('BAKKERIJ', '#7a2c28'),
    ('ANTIEK', '#2c2e34'),
    ('HOTEL', '#27405e'),
]


def quay(a, b):
    box('brick', '#7a5244', (a + b) / 2, 0, -1, b - a, 20, QUAY + 0.9)
    box('pave', '#a08c7c', (a + b) / 2, 0.4, QUAY - 0.1, b - a, 19, 0.1)
    box('plain', '#c2bcb0', (a + b) / 2, -0.1, QUAY - 0.12, b - a, 0.5, 0.16)


def terrace(a, b):
    """Houses that fill the street from a to b exactly."""
    widths = np.array([R.choice([4.6, 5.2, 5.6, 6, 6, 8]) for _ in range(max(1, round((b - a) / 5.9)))])
    for w in widths * (b - a) / widths.sum():
        with at(a, FRONT + R.uniform(0, 0.3), QUAY):
            canal_house(w, R.choice([3, 3, 3, 4, 4, 2]), R.choice(SHOPS) if R.random() < 0.2 else None)
        a += w


def near(L):
    """Three stretches of canal side; all end in the same few houses, so that they meet in any order."""
    water(L, -38, 12, '#5a94a4')
    elms = [broad(1, 10, '#7a9c48', stem=0.34), broad(2, 11, '#6a9444', 0.9, stem=0.34)]
    bikes = [bicycle(c) for c in ('#22262a', '#22262a', '#c8402e', '#3f86b8', '#e8c040')]
    blooms = [shrub(i, 0.7, flowers=c) for i, c in enumerate(BLOOMS)]

    def street(a, b, clear=(4, 4)):
        quay(a, b)
        terrace(a, b)
        a, b = a + clear[0], b - clear[1]
        for x in np.arange(a + 6, b - 4, 31):
            plant(elms, x, 1.4, QUAY, (0.85, 1.05))
            with at(x + 9, 0, QUAY):
                lamp_post(0, 0.8, 3.6, BOTTLE)
        for x, y, z in spots(level(QUAY), round((b - a) / 3), (a, b), (0.5, 1.1)):
            put(R.choice(bikes), x, y, z, R.choice([0, 180]) + R.uniform(-25, 25), 1.1)
        for x, y, z in spots(level(QUAY), round((b - a) / 12), (a, b), (2, 4)):
            with at(x, y, z):
                walker()
        for x in np.arange(a + 18, b - 10, 44):
            with at(x + R.uniform(-4, 4), -4.6):
                houseboat(blooms)

    def crossing(a, spans, width=8):
        with at(a):
            deck = arched_bridge(spans, width, QUAY, 1.5 if spans > 1 else 1.2)
            for x in np.arange(2, spans * width - 1, 2.6):
                if R.random() < 0.6:
                    put(R.choice(bikes), x, 0.2, deck(x), R.choice([0, 180]))
                else:
                    plant(blooms, x, -0.4, deck(x) + 0.6)

    def joint():
        quay(-16, 14)
        for a, b in ((-16, -0.25 * FRONT), (-0.25 * FRONT, 14)):  # the tile's edge falls between two houses
            terrace(a, b)

    joints(L, 3, joint)
    tile = L / 3
    for i, gaps in enumerate((((90, 3), (230, 5)), ((60, 5), (190, 3), (280, 3)), ((50, 3), (130, 0), (270, 3)))):
        x = i * tile + 14
        for start, spans in gaps:
            start += i * tile
            street(x, start)
            if spans:
                crossing(start, spans)
            else:
                crossing(start, 4)
                with at(start + 47, s=1.15):
                    drawbridge(14, QUAY + 0.5)
                crossing(start + 62, 4)
            x = start + (spans * 8 or 94)
        street(x, (i + 1) * tile - 16)


def crowned_tower(h, crown):
    """Brick, then ever smaller storeys of stone and lead, and a crown or a bulb of that colour."""
    with at(s=h / 60):
        box('brick', '#96604c', 0, -4.5, 0, 9, 9, 29)
        for x in (-2, 2):
            lancet(x, -4.6, 21, 1.6, 5.5)
        for w, z, tall, col in ((7, 29, 9, '#d8ccb0'), (5.2, 38, 8, '#a9b2b8'), (3.6, 46, 6, '#a9b2b8')):
            box('plain', WHITE, 0, -w / 2 - 1.2, z, w + 2.4, w + 2.4, 0.7)
            box('wall', col, 0, -w / 2, z, w, w, tall)
            lancet(0, -w / 2 - 0.05, z + 1.4, w * 0.36, tall * 0.65, 'plain')
            for x in (-1, 1):
                lathe('plain', WHITE, [(0.4, 0), (0.3, 2), (0, 3.2)], x * (w / 2 + 0.7), -w / 2 - 0.7, z, 6)
            lamp(0, -w / 2 - 4, z + 3, '#ffd9a0', 300, 1)
        clock(0, -2.7, 42.6, 1.8, '#a82c28', '#f0c850')
        lathe('paint', crown, [(1.5, 52), (2.3, 53.6), (2.1, 55), (0.5, 56.2)])
        lathe('paint', '#e8c050', [(0.5, 56.2), (0.7, 56.8), (0.1, 57.5), (0.06, 60)])


def station():
    """Red brick and pale stone under steep slate, with two towers."""
    with at(-45):
        cottage(90, 14, 17, '#a85c46', '#747c8a', 0.6, bay=3.4, floor=5, share=(0.4, 0.6))
    for z in (5.5, 11, 16.6):
        box('plain', '#e6dac0', 0, -0.2, z, 90, 0.2, 0.5)
    for x in (-34, 0, 34):
        with at(x - 6, -1):
            cottage(12, 10, 19, '#b0644c', '#747c8a', 0.8, True, floor=5.5)
    for x in (-11, 11):
        with at(x - 3.6, -2):
            block(7.2, 7.2, 29, '#b0644c', floor=7, share=(0.25, 0.4))
        clock(x, -2.1, 25.5, 2.2)
        spire(7.2, 13, '#747c8a', 29, x, -2)
        lamp(x, -12, 22, '#ffd9a0', 1500, 1)


def domed_church():
    with at(-12):
        cottage(24, 16, 20, '#8a6450', '#747c8a', floor=9, share=(0.3, 0.6))
    for x, y, r, z in ((0, 10, 6, 33), (-9, 0, 2.6, 29), (9, 0, 2.6, 29)):
        lathe('brick', '#8a6450', [(r, 0), (r, z), (r * 1.1, z)], x, y, n=8)
        lathe(
            'wall', '#6a9c88', [*arc(0, z, r, 0, 78, 5, r * 1.2), (r * 0.2, z + r * 1.7), (0, z + r * 2.2)], x, y, n=12
        )
        lancet(x, y - r, z - 5, r * 0.4, 4)
    lamp(0, -10, 30, '#ffd9a0', 2400, 1)


def middle(L):
    """The next canals, and the towers over their roofs."""
    water(L, -220, 0, '#5a94a4')
    box('brick', '#7a5244', L / 2, -4, -1, L, 100, 2)
    houses = [model(lambda: canal_house(6, R.choice([3, 4, 4]))) for _ in range(22)]
    for y in (6, 40):
        for x in np.linspace(0, L, round(L / 6), endpoint=False):
            put(R.choice(houses), x, y, 1 + y * 0.04)
    scatter([puff(1, 10, '#6a9444'), puff(2, 12, '#5f8a44')], level(1), 50, (0, L), (-2, 2))
    for x in np.arange(0, L, 16):
        street_light(x, -3, size=0.4, watt=70)
    sights = (
        (0.1, lambda: crowned_tower(46, '#3f6ac0')),
        (0.34, station),
        (0.55, lambda: crowned_tower(40, '#6a9c88')),
        (0.78, domed_church),
    )
    for f, make in sights:
        with at(f * L, 60, 0, s=0.95):
            make()


def far(L):
    """A haze of roofs with spires and mills."""
    box('plain', '#7a7468', L / 2, -500, -9, L, 950, 9)
    scatter(village_houses(['#a8664e', '#747c8a']), level(), 1700, (0, L), (0, 420), size=(1.1, 1.7), turn=20)
    scatter([puff(1, 18)], level(), 400, (0, L), (-30, 400))
    for f, bulb in ((0.08, False), (0.3, True), (0.47, False), (0.84, False)):
        with at(f * L, 300, s=2.5):
            church('#a5705a', '#747c8a', '#6a9c88' if bulb else '#747c8a', bulb, h=24)
    with at(0.68 * L, 300):
        crowned_tower(100, '#6a9c88')
    with at(0.95 * L, 200, 20, s=2.4):
        windmill(staged=True)


def canal_boat(L):
    """Low enough for the bridges, with a roof of glass; it faces right."""
    with at(L / 2 - 0.15):
        hull(16.6, 3, 0.75, '#f4f2ea')
        box('plain', '#27508a', -0.9, -0.04, 0.18, 12, 0.1, 0.22)
        prism('plain', '#f4f2ea', [(-6.4, 0.7), (5.8, 0.7), (4.6, 2), (-6.2, 2)], 0.25, 2.75)
        for x in np.arange(-5.4, 4.4, 1.32):
            plate('shop', '#fff', x, 0.22, 0.95, 1.14, 0.9)
        box('paint', '#b8402e', -0.8, 0.15, 2, 11.2, 2.7, 0.12)
        pole('plain', '#ddd', (-7, 1, 0.8), (-7.3, 1, 2.5), 0.04)
        for i, col in enumerate(('#27508a', '#ffffff', '#c8302a')):
            plate('plain', col, -7.7, 1, 1.8 + i * 0.22, 0.9, 0.22)


render = layers(
    amsU=Layer(far, 1.1, 22, (-0.2, 1, -0.05), haze=(0.4, 0.5), deep=0.14, depth=(0, 400)),
    amsO=Layer(
        middle, 3, 29, (-0.25, 1, -0.05), haze=(0.18, 0.32), deep=0.08, depth=(0, 80), retouch=mirrored_lights(28)
    ),
    amsY=Layer(
        near,
        5.7,
        22,
        (-0.25, 1, -0.12),
        look=MUTED,
        exposure=1.0,
        haze=(0.02, 0.03),
        deep=0.1,
        depth=(5, 40),
        houses=True,
        retouch=mirrored_lights(22),
    ),
    tekne=Layer(canal_boat, 7, 0.5, (-0.1, 1, -0.1), spp=32),
)
