"""The land between the road and the fjord: a cape, a fishing village, a forest, and the waterfall's valley.

Places along a piece are given in columns of its picture.
"""

from maps.fjord.buildings import *
from maps.fjord.nature import *

SCALE = 3.7
DEPTH = 74


class Shore:
    """Land that rises from the water to `outline`, (column, height in units), with bare rock where it is steep."""

    def __init__(self, L, outline, rocky=0.5, heath=0.0):
        self.L, self.taken = L, []
        line = skyline([(x / SCALE, z / SCALE) for x, z in outline], 14)

        def height(x, y):
            top, inland = line(x), y - 7 * patches(x, 0 * y, L, 40, 2)
            hill = top * step(4, DEPTH, inland) ** 0.9 * (0.62 + 0.55 * patches(x, y, L, 46, 3, 4))
            bank = np.clip(top * (0.3 + patches(x, y, L, 9, 8)), 0, 2) * step(-3, 3, inland) * 1.3 - 1
            bare = np.maximum(
                step(0.75 - rocky * 0.4, 0.9 - rocky * 0.4, patches(x, y, L, 34, 6)),
                step(4, 1, np.minimum(inland, top)),
            )
            return hill + bank + 0.17 * crags(x, y, L, 11, 1) * bare * np.clip(top**0.5 / 2.6, 0, 1.6)

        def colour(x, y, z, up, r):
            green = lerp(
                moss(x, y, L, 22), lerp('#6a6638', '#6c5468', r), heath * step(0.5, 0.8, patches(x, y, L, 5, 4))
            )
            bare = np.maximum(step(0.72, 0.6, up), step(1.5, 0.9, z + r * 0.4))
            return lerp(lerp(green, gneiss(x, z, L, 1.6), bare), '#33342e', step(0.55, 0.25, z))

        self.ground = terrain(L, -5, DEPTH + 6, height, colour, int(L * 2), 160, 'grass', closed=False)

    @contextmanager
    def site(self, column, y, clear=8.0, turn=0):
        """Builds on the ground there, and keeps trees from hiding it."""
        x = column / SCALE
        self.taken.append((x, y, clear))
        with at(x, y, max(0.5, float(self.ground(x, y + 2)[0])), turn):
            yield

    def grow(self, things, n, chance, size=(0.5, 0.85)):
        """`chance` gets the column and y."""

        def where(x, y, z, up):
            free = (z > 1.2) & (up > 0.6)
            for site_x, site_y, clear in self.taken:
                free &= (np.abs(x - site_x - 0.2 * (site_y - y)) > clear) | (y > site_y + 9)
            return free * chance(x * SCALE, y)

        scatter(things, self.ground, n, (0, self.L), (2, DEPTH + 4), where, size)

    def groves(self, column, y, cover, seed=0):
        return step(0.95 - cover, 1.1 - cover, patches(column / SCALE, y, self.L, 42, 20 + seed))

    def strew(self, n):
        """Boulders, mostly by the water, and juniper and heather."""
        stones = [boulder(i) for i in range(4)]
        junipers = [puff(i, 1.7, col, 1.9) for i, col in enumerate(('#3f6038', '#5c7a3c', '#74803e', '#7a5c68'))]
        scatter(
            junipers,
            self.ground,
            7 * n,
            (0, self.L),
            (3, DEPTH),
            lambda x, y, z, up: (z > 1.2) * step(0.4, 0.7, patches(x, y, self.L, 13, 7)),
            (0.5, 1.2),
        )
        scatter(
            stones,
            self.ground,
            n,
            (0, self.L),
            (-1, 40),
            lambda x, y, z, up: (z > -0.3) / (1 + y * y / 90),
            (0.4, 1.4),
            0.1,
        )


def _cabin(wall=TAR):
    with at(4, rz=R.choice([90, 75, 10])):
        house(5.5, 8, 1, wall, TURF, 0.34, '#8a6a48' if wall == TAR else WHITE)


def cape(L):
    """Bare skerries with a lighthouse, then woods that climb towards the tunnel."""
    land = Shore(
        L, ((20, 0), (120, 9), (260, 30), (400, 20), (560, 12), (800, 34), (1200, 56), (1700, 76), (2980, 88)), 0.9
    )
    with land.site(215, 30):
        lighthouse()
    with land.site(290, 26, turn=90):
        house(6, 9, 1, WHITE, '#9a4a32')
    with land.site(330, 22, 2):
        flagpole()
    for column, wall in ((600, RED), (640, OCHRE), (1130, RED)):
        with at(column / SCALE, -1):
            rorbu(wall)
    with at(700 / SCALE, -6):
        cutter(RED)
    for column, y, wall in ((930, 18, RED), (1420, 24, TAR)):
        with land.site(column, y):
            _cabin(wall)
    land.grow(spruces(), 2600, lambda c, y: step(620, 1300, c) * land.groves(c, y, 0.62))
    land.grow(birches(), 520, lambda c, y: step(420, 800, c) * land.groves(c, y, 0.55, 1))
    land.strew(700)


def _wharf(column, walls):
    x = column / SCALE
    box('stone', '#8d8a82', x + len(walls) * 3.8 - 3, -3, -1, len(walls) * 7.6 + 10, 16, 2.5)
    for i, wall in enumerate(walls):
        with at(x + i * 7.6, R.uniform(0, 0.8), 1.4):
            warehouse(7, wall)
    for i in range(0, len(walls) + 1, 2):
        with at(z=1.5):
            lamp_post(x + i * 7.6 - 3.8, -2.4, 4)


def _waterfront(land):
    for start, count in ((2290, 4), (2750, 5), (4330, 4), (4960, 6), (5480, 4)):
        for i in range(count):
            with at(start / SCALE + i * 9.5, R.uniform(-3, 0), rz=R.uniform(-22, 6)):
                rorbu(OCHRE if R.random() < 0.18 else RED)
    _wharf(3200, (RED, OCHRE, WHITE, '#b8562a', RED, WHITE, OCHRE, '#7a2a22', WHITE))
    _wharf(3860, (WHITE, RED, OCHRE, '#5f8272', WHITE, RED))
    for column in (2520, 2610, 4620, 4720, 5330):
        with land.site(column, 8):
            fish_rack()
    for column in (2470, 2700, 3030, 3110, 3290, 3560, 4190, 4270, 4540, 4880, 5260, 5420):
        with at(column / SCALE, R.uniform(-14, -8), s=R.uniform(0.65, 0.95)):
            cutter(R.choice(['#2f5f8f', WHITE, RED, '#2f6a58']))
    with at(3720 / SCALE, -14, s=0.95):
        coastal_steamer()


def village(L):
    """Red cabins on stilts, a wharf of gabled stores, and painted houses up the hill round a white church."""
    outline = ((0, 84), (1300, 80), (1900, 44), (2300, 16), (2900, 26), (3550, 48), (4100, 36), (4700, 14), (5200, 30))
    land = Shore(L, (*outline, (5700, 20), (6050, 10), (6200, 0)), 0.45)
    _waterfront(land)
    with land.site(3560, 52, 15):
        church()
    for y, share in ((15, 0.6), (29, 0.7), (44, 0.6), (58, 0.35)):
        for column in range(2330, 5600, 54):
            central = 0.45 + 0.9 * step(1100, 400, abs(column - 3650))
            if R.random() < share * central and not 3520 < column < 3690:
                with land.site(column + R.uniform(-12, 12), y + R.uniform(-3, 3), 4, R.choice([0, -15, 90, 80, 90])):
                    roof = R.choice([SLATE, SLATE, '#9a4a32', '#33363c', TURF])
                    house(R.uniform(6, 7.5), R.uniform(8, 11), R.choice([1, 2, 2]), R.choice(PAINT), roof)
    for column in (2680, 3120, 3860, 4480, 5230):
        with land.site(column, 9, 1):
            flagpole(10)
    land.grow(
        spruces(),
        4200,
        lambda c, y: land.groves(c, y, 0.3 + 0.5 * step(2300, 1700, c) + 0.2 * step(45, 60, y)) * (c < 5950),
    )
    land.grow(birches(), 1700, lambda c, y: land.groves(c, y, 0.55, 1) * (c < 6050), (0.5, 0.8))
    land.strew(1100)


def _elk():
    coat = '#4a382a'
    prism(
        'plain',
        coat,
        [(-1.2, 1.2), (0.9, 1.1), (1.4, 1.8), (2.2, 1.5), (2.3, 1.85), (1.5, 2.35), (0.6, 2.35), (-1.2, 2)],
        0,
        0.7,
    )
    for x in (-1.05, -0.75, 0.5, 0.8):
        pole('plain', '#6a5a48', (x, 0.3, -0.3), (x, 0.3, 1.3), 0.11, 4)
    prism('plain', '#d2c2a0', [(1.5, 2.3), (2.2, 2.9), (1.6, 2.7), (1.3, 3), (0.8, 2.9)], 0.2, 0.4)


def forest(L):
    """Spruce hills with clearings: a stave church, turf-roofed cabins, elk."""
    outline = ((30, 0), (200, 14), (600, 52), (1100, 66), (1600, 32), (2100, 16), (2600, 40), (3100, 72), (3700, 22))
    land = Shore(L, (*outline, (4200, 44), (4800, 80), (5950, 86)), 0.6)
    with land.site(2080, 24, 34), at(s=1.15):
        stave_church()
    for column, y, wall in ((820, 22, RED), (1500, 20, TAR), (3560, 24, TAR), (3640, 30, RED), (4380, 26, TAR)):
        with land.site(column, y, 11):
            _cabin(wall)
    for column in (1180, 2860, 2900):
        with land.site(column, 20, 9), at(s=1.3):
            _elk()
    land.grow(
        spruces(), 9000, lambda c, y: step(120, 520, c) * land.groves(c, y, 0.74) * (0.25 + 0.75 * step(8, 24, y))
    )
    land.grow(birches(), 1300, lambda c, y: step(60, 200, c) * land.groves(c, y, 0.5, 1), (0.6, 0.95))
    land.strew(700)


def _cascade(land, column, width, source):
    """A stream that comes out from under spruces at y = source and down the hill in white steps."""
    Y, U = np.meshgrid(np.linspace(-1, source, 220), np.linspace(-1, 1, 18), indexing='ij')
    X = column / SCALE + 3 * np.sin(Y / 8) + U * width * (1.25 - 0.85 * Y / source + 0.25 * np.sin(Y / 2.3))

    def colour(x, y, z, up, r):
        return lerp('#5f92a8', '#f4fafc', step(0.3, 0.6, patches(x * 3, y * 0.6, 9000, 2, 1) + 1.1 * (0.93 - up)))

    surface(X, Y, land.ground(X, Y)[0] + 0.55 - 0.7 * U**4, colour)
    land.taken.append((column / SCALE, source - 12, width + 9))
    scatter(spruces(), land.ground, 26, (X[-1, 0] - 12, X[-1, 0] + 12), (source - 1, source + 14), size=(0.3, 0.6))
    stones = [boulder(i) for i in range(3)]
    for x, y in zip(X[::4, ::17].ravel(), Y[::4, ::17].ravel()):
        plant(stones, x + R.uniform(-0.6, 0.6), y, float(land.ground(x, y)[0]), (0.4, 1.2))


def _ewe():
    lathe('plain', '#ece6d6', arc(0, 0.6, 0.62, -90, 90, 5, 0.45))
    box('plain', '#3a3430', 0.7, 0, 0.6, 0.36, 0.3, 0.34)


def valley(L):
    """Heath that lies low where the far waterfall shows over it, then crags with streams and a summer farm."""
    outline = ((0, 84), (1000, 80), (1350, 30), (1600, 12), (2500, 11), (2900, 30), (3300, 70), (3600, 84), (4000, 36))
    land = Shore(L, (*outline, (4400, 22), (4750, 56), (5100, 26), (5400, 12), (5540, 0)), 0.6, 0.6)
    for stream in ((2600, 5, 50), (3480, 3.4, 48), (4740, 2.6, 46)):
        _cascade(land, *stream)
    for column, y, wall in ((1900, 24, TAR), (2790, 30, TAR), (4130, 18, TAR), (4210, 30, RED), (4290, 16, TAR)):
        with land.site(column, y):
            _cabin(wall)
    with land.site(4350, 22, 2):
        flagpole()
    for xs in ((2450, 2950), (3950, 4500)):
        scatter([model(_ewe)], land.ground, 22, np.divide(xs, SCALE), (6, 34), sink=0)
    land.grow(
        spruces(), 4200, lambda c, y: land.groves(c, y, 0.36 + 0.6 * step(1350, 1100, c)) * (np.abs(c - 2050) > 700)
    )
    land.grow(
        birches(), 1900, lambda c, y: land.groves(c, y, 0.5, 1) * (np.abs(c - 2050) > 450) * (c < 5350), (0.35, 0.7)
    )
    land.strew(900)


def verge(L, height, x1=None):
    """The bank beside the road, up to `height(x)`: turf, stones, lupins."""

    def colour(x, y, z, up, r):
        return lerp(lerp(moss(x, y, L, 6), gneiss(x, z, L, 0.5), step(0.62, 0.45, up)), '#77746a', step(0.05, -0.25, z))

    def bank(x, y):
        return -0.8 + step(-3, 0.5, y) * (height(x) + 0.25 * patches(x, y, L, 7, 2)) + 0.1 * crags(x, y, L, 2, 1, 2)

    ground = terrain(L, -3, 4, bank, colour, int(L * 8), 50, 'grass', closed=x1 is None)
    xs = (0, L) if x1 is None else (1, x1)

    def clump(col, tip):
        for _ in range(14):
            foot, lean = (
                Vector((R.gauss(0, 0.2), R.gauss(0, 0.2), 0)),
                Vector((R.gauss(0, 0.12), 0, R.uniform(0.3, 0.55))),
            )
            pole('bloom', col, foot, foot + lean, 0.05, 3, 0.02)
            if tip and R.random() < 0.5:
                pole('bloom', tip, foot + lean, foot + lean * 1.6, 0.07, 4, 0.02)

    def in_patches(seed):
        return lambda x, y, z, up: step(0.55, 0.75, patches(x, 0 * y, L, 11, seed))

    scatter([model(lambda: clump(c, None)) for c in ('#6f8f3e', '#9aa256')], ground, int(L * 3), xs, (0, 3), sink=0.05)
    for seed, tip in enumerate(('#8a74c8', '#cf6f9e', '#efe9d2')):
        scatter([model(lambda: clump('#52783a', tip))], ground, int(L * 1.5), xs, (0, 2), in_patches(seed), sink=0.05)
    scatter([boulder(i) for i in range(4)], ground, int(L * 1.2), xs, (-0.5, 3), in_patches(7), (0.2, 0.62), 0.05)
    return ground


def coast(L):
    verge(L, lambda x: 1 + 0 * x)
