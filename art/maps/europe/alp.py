"""The high mountains: snow peaks, a green lake, a cable car, a red train on a stone viaduct, a village of wood."""

from maps.europe.alpine import *
from maps.europe.landmarks import SLATE, church
from maps.kit import *

# Share of the tile, height, steepness.
SUMMITS = [
    (0.055, 1560, 0.6), (0.125, 1500, 0.5), (0.2, 1690, 0.9), (0.285, 1500, 0.5), (0.36, 1640, 0.62),
    (0.44, 1480, 0.45), (0.51, 1680, 0.7), (0.58, 1520, 0.55), (0.645, 1600, 0.6), (0.73, 1200, 0.5),
    (0.815, 1690, 1.1), (0.9, 1120, 0.5), (0.97, 1330, 0.55),
]  # fmt: skip
SPURS = [((i + 0.5) / 9, top, 0.6) for i, top in enumerate((820, 640, 900, 700, 860, 740, 560, 480, 700))]
PATCH_TOP = 1200  # metres, as the camera shows them
VIADUCT_SCALE, DECK = 4.6, (326, 874, 96.76)  # the game runs its train from x to x at this height, in units
RED = '#c8302a'


def peaks(L):
    """Dark spurs before the main ridge. Along its left two thirds no pass is low, for the table's `patch`."""

    def height(x, y):
        rough = worn(x, y, L, 900, 21, 5, 0.05, 1, 0.58)
        teeth = np.abs(patches(x, 0 * y, L, 800, 5, 3) - 0.5)
        passes = step(0, 0.025, x / L) * step(0.74, 0.67, x / L)
        ridge = passes * (1150 + 520 * teeth + 90 * rough) * np.interp(y, (2600, 4500, 4800), (0, 1, 0.9))
        high = np.maximum(massif(x, y, L, SUMMITS, 3500) * (0.82 + 0.18 * rough), ridge)
        z = np.maximum(high, massif(x, y, L, SPURS, 1600) * (0.8 + 0.3 * rough)) * step(0, 900, y)
        lowest_pass = step(0.02, 0.035, x / L) * step(0.69, 0.665, x / L) * (1215 + 50 * rough) * step(3900, 4500, y)
        return np.maximum(gullied(x, y, z, L, 700, 0.17, 5) * step(0, 200, y), lowest_pass) + 12 * step(0, 60, y) - 6

    def colour(x, y, z, up, r):
        """Snow lies only above the patch, and comes lower beside it."""
        beside = step(0.67, 0.72, x / L) * step(1, 0.98, x / L)
        snowy = mountainside(L, 600, 900)(x, y, z + beside * 150 * step(600, 1000, z), up, r)
        bare = mountainside(L, 680, 9000)(x, y, z, np.minimum(up, 0.72), r)
        tongues = 210 * np.clip(patches(x, y * 0.35, L, 150, 9, 3) * 1.5 - 0.3, 0, 1) + 110 * step(0.8, 0.55, up)
        above = step(0, 24, z + 0.012 * y - PATCH_TOP - tongues * 0.8)
        return lerp(bare, snowy, np.maximum(above, step(0, 0.4, beside)))

    terrain(L, 0, 4800, height, colour, 2600, 720)
    water(L, -12000, 100, '#3c8c9c', 'lake')


def cable_car(a, b):
    """A red cabin between two stations."""
    for x, y, z in (a, b):
        with at(x - 4, y, z - 9):
            cottage(8, 7, 9.5, '#dcd6c8', '#8f8a86', 0.15, cellar=6)
    for dz in (0, 1.2):
        rope = sagging((a[0], a[1], a[2] - dz), (b[0], b[1], b[2] - dz), 3, 20)
        line('plain', '#3a3e44', rope, 0.08, 3)
    for x, y, z in (rope[7], rope[14]):
        pole('plain', '#3a3e44', (x, y, z + 1), (x, y, z - 2), 0.14)
        box('paint', RED, x, y - 1, z - 4.8, 4, 2, 2.8)
        plate('shop', '#fff', x, y - 1.05, z - 3.5, 3.4, 1.1)


def slopes(L):
    """Pastures and dark woods behind a lake."""

    def height(x, y):
        hills = step(10, 300, y) * (2 + 15 * step(0.2, 0.9, patches(x, y, L, 330, 4, 2)))
        return gullied(x, y, hills, L, 90, 0.14, 2) + 3 * step(-8, 14, y - 26 * patches(x, 0 * y, L, 130, 2)) - 1.4

    def wooded(x, y, z, up):
        return (z > 1) * (patches(x, y, L, 120, 31, 4) + y / 2400 > 0.62)

    def colour(x, y, z, up, r):
        c = lerp('#74a04a', '#9cb458', patches(x, y, L, 50, 8, 4))
        return lerp(lerp(c, '#3c5c38', wooded(x, y, z, up) * 1.0), '#c2bca8', step(0.5, 0.1, z))

    ground = terrain(L, -10, 300, height, colour, 1700, 260, 'grass')
    water(L, -340, 40, '#3c9ca8')
    scatter(firs(6), ground, 21000, (0, L), (10, 300), wooded, (0.7, 1.2))
    scatter(firs(6), ground, 300, (0, L), (20, 300), lambda x, y, z, up: z > 1)
    farms = [model(lambda: chalet(12, 2)) for _ in range(3)] + [model(hay_barn)]
    scatter(
        farms,
        ground,
        110,
        (0, L),
        (24, 220),
        lambda x, y, z, up: (z > 1.2) * (1 - wooded(x, y, z, up)),
        (0.55, 0.7),
        turn=25,
    )
    for f in (0.27, 0.8):
        with at(L * f, 26, 1.6, s=0.7):
            church(roof=SLATE, cap='#a8503c')
        scatter(farms[:3], level(1.6), 7, (L * f - 50, L * f + 56), (28, 44), size=(0.6, 0.7), turn=15)
    top = max(np.linspace(0.45, 0.65, 30) * L, key=lambda x: float(ground(x, 270)[0]))
    cable_car((top - 130, 30, 11), (top, 270, float(ground(top, 270)[0]) + 11))


def village(L):
    """Two groups of houses, each on a meadow that runs out before the edges of its tile."""
    tile = L / 2
    trees = [conifer(1, 11), conifer(2, 13, '#2f5238'), conifer(3, 8, '#456c3e'), conifer(7, 10, '#86a04c')]
    bushes = [
        shrub(1, 1, '#5f8f3c', '#e05a7a'),
        shrub(2, 1.2),
        rock(1, 0.7, '#a09c96'),
        shrub(3, 0.6, '#7aa048', '#f4e060'),
    ]

    def height(x, y):
        inland = step(1, 20, x % tile) * step(tile - 9, tile - 30, x % tile)
        return -6 + inland * (6 + step(2, 24, y) * 1.2 * patches(x, y, L, 50, 3))

    ground = terrain(
        L,
        -40,
        24,
        height,
        lambda x, y, z, up, r: lerp(lerp('#6f9848', '#88a850', r), '#e8dc70', (r > 0.975) * 0.8),
        1800,
        170,
        'grass',
    )

    def house(floors=2, words=None):
        return 9 + floors * 1.4, lambda w: chalet(w, floors, words=words)

    def chapel(_):
        with at(2, s=0.6):
            church(roof='#8f8a86', cap='#a8503c')

    def pasture(w):
        scatter(herd(), level(0.2), 4, (0, w), (-3, 2), sink=0, turn=30, size=(1, 1.1))

    barn, field = (8, hay_barn), (30, pasture)
    groups = (
        [
            barn,
            house(),
            field,
            house(),
            house(3, 'Hotel Alpenrose'),
            (14, chapel),
            house(2, 'Käserei'),
            field,
            barn,
            house(),
        ],
        [house(), barn, field, house(3), house(2, 'Bergbahn'), field, house(), house(3, 'Gasthaus'), field, barn],
    )
    for i, lots in enumerate(groups):
        x, gap = i * tile + 22, (tile - 54 - sum(w for w, _ in lots)) / (len(lots) - 1)
        for w, make in lots:
            with at(x, 6, float(ground(x + w / 2, 6)[0])):
                make(w)
            scatter(trees, ground, R.choice([0, 1, 2]), (x, x + w), (18, 23), size=(0.7, 1.05))
            x += w + gap
        scatter(bushes, ground, 70, (i * tile + 18, (i + 1) * tile - 28), (-1, 4), sink=0.1)


def _arches(left, right, top, stone):
    n, pale = 7, mix(stone, '#fff', 0.25)
    w = (right - left) / n
    r, spring = w * 0.39, top - 2.6 - w * 0.39
    for a in np.arange(n) * w + left:
        bow = arc(a + w / 2, spring, r, 180, 0, 14)
        prism('stone', stone, [(a, spring), *bow, (a + w, spring), (a + w, top - 0.8), (a, top - 0.8)], 0, 5)
        line('wall', pale, [(x, 0, z) for x, z in bow], 0.4)
    for x in np.arange(n + 1) * w + left:
        taper('stone', stone, x, -0.6, -6, w * 0.22 + 1.8, 6.2, spring + 6, w * 0.22, 5)
        box('wall', pale, x, -0.4, spring - 0.3, w * 0.26, 5.8, 0.5)
        lamp(x, -7, spring - 2, '#ffd9a0', 420, 1)
    box('wall', pale, (left + right) / 2, -0.4, top - 0.8, right - left, 5.8, 0.8)
    rail(left, right, top, 4.8, 1.1, '#5a5f62', 1.6)


def _tunnel_mouth(top, stone):
    """The train vanishes at x = 0, the left edge of the dark arch."""
    prism('stone', stone, [(-4, top - 8), (4.6, top - 8), (4.6, top + 6.2), (-4, top + 7.4)], 1, 8)
    line('wall', mix(stone, '#fff', 0.25), [(-4.3, 0.8, top + 7.5), (5, 0.8, top + 6.2)], 0.4)
    mouth = [(3.6, top), *arc(1.8, top + 3.6, 1.8), (0, top)]
    prism('plain', '#08090c', mouth, 0.9, 1)
    line('wall', mix(stone, '#fff', 0.25), [(x, 0.9, z) for x, z in mouth], 0.3)


def viaduct(L):
    """Stone arches between two crags."""
    left, right, top = (units / VIADUCT_SCALE for units in DECK)
    stone = '#b8b0a2'

    def height(x, y):
        inward = np.minimum(x, L - x) / left
        flank = step(0.03, 0.85, inward) * step(1.28, 1.02, inward + step(6, -2, y) * 0.12) * step(-30, 5, y) ** 0.7
        z = flank * (top + 12.5 + 7 * (worn(x, y, L, 26, 7, 5, 0.2, 0.9) - 0.6))
        return gullied(x, y, z, L, 13, 0.2, 3) - 4

    def colour(x, y, z, up, r):
        return lerp(
            lerp('#807e80', '#aaa6a0', patches(x, z * 3, L, 8, 2)), lerp('#5f8844', '#7c9c4c', r), step(0.55, 0.74, up)
        )

    ground = terrain(L, -30, 20, height, colour, 1200, 240, 'crag', closed=False)
    trees = [conifer(1, 8), conifer(2, 9, '#2f5238'), conifer(3, 6, '#456c3e'), conifer(7, 7, '#86a04c')]
    scatter(
        trees,
        ground,
        1300,
        (6, L - 9),
        (-28, 19),
        lambda x, y, z, up: (z > -2) * (up > 0.58) * ((np.minimum(x, L - x) < left - 8) | (z < 6)),
        (0.5, 0.85),
    )
    _arches(left, right, top, stone)
    for x, side in ((left, 1), (right, -1)):
        with at(x, s=(side, 1, 1)):
            _tunnel_mouth(top, stone)


def train(L):
    """An engine and three panorama cars; it faces right."""
    w = (L - 1) / 4
    for i in range(4):
        engine = i == 3
        with at(0.3 + i * w):
            nose = (
                [(w - 1.4, 3.6), (w - 0.4, 2.4), (w - 0.2, 0.7)]
                if engine
                else [(w - 0.4, 3.6), (w - 0.15, 3.3), (w - 0.15, 0.7)]
            )
            prism('paint', RED, [(0.15, 0.7), (0.15, 3.3), (0.4, 3.6), *nose], 0, 2.6)
            plate('plain', '#f2efe6', w / 2, -0.02, 1.3, w - 0.8, 0.18)
            box('metal', '#c2c4c4', w / 2 - 0.3, 0.1, 3.6, w - 2, 2.4, 0.2)
            for x in (1.6, w - 2.2) if engine else np.linspace(1.6, w - 1.6, 7):
                plate('shop', '#fff', x, -0.03, 1.8, 1.6, 1.35)
            for x in (w * 0.2, w * 0.8):
                box('plain', '#26292c', x, 0.1, 0.25, 2.8, 2.4, 0.5)
                for dx in (-0.9, 0.9):
                    pole('plain', '#1a1c1e', (x + dx, 0.1, 0.42), (x + dx, 0, 0.42), 0.42, 12)
            if engine:
                line('plain', '#33363a', [(4, 1, 3.8), (5.4, 1, 4.3), (4.2, 1, 4.8)], 0.07)
                box('lampglass', '#fff0c8', w - 0.35, -0.05, 1.5, 0.3, 0.3, 0.3)


render = layers(
    alpU=Layer(
        peaks,
        0.085,
        10,
        (-0.05, 1, -0.012),
        sunlight={**RAKING, 'col': '#ffeedd'},
        haze=(0.07, 0.42),
        shore=0.07,
        deep=0.2,
        depth=(800, 4200),
        air='#a9c8e6',
    ),
    alpO=Layer(
        slopes, 2.0, 14, (-0.15, 1, -0.022), haze=(0.12, 0.13), deep=0.22, depth=(0, 300), retouch=mirrored_lights(14)
    ),
    vya=Layer(viaduct, VIADUCT_SCALE, 0, (-0.15, 1, -0.02), look=MUTED, haze=(0.06, 0.14)),
    tren=Layer(train, VIADUCT_SCALE, 0, (-0.1, 1, -0.03), spp=32, haze=(0.05, 0.05)),
    alpY=Layer(
        village,
        6.6,
        15,
        (-0.3, 1, -0.06),
        sunlight={'col': '#ffe9d0'},
        look=MUTED,
        houses=True,
        under=8,
        deep=0.08,
        depth=(0, 40),
    ),
)
