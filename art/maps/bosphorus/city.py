"""The city on its hills: houses under red roofs, wooden mansions on the water, planes, cypresses and Judas trees."""

from maps.bosphorus.monuments import *
from maps.kit.develop import radiant_night
from maps.kit.relief import skyline
from maps.kit.water import reflection

LIGHT = dict(sunlight=dict(sun=(-0.7, -0.5, 0.5), col='#ffe2bc'), air='#a8c8e8', night=radiant_night)
PLASTER = ['#efe6d2', '#e8d2a8', '#e6b894', '#f2eee4', '#d8a890', '#cfd2cc', '#e4c47c', '#c9b8a0', '#9fbcc8', '#a9c0a4']
TIMBER = ['#9a3a2c', '#f2ede0', '#e2b866', '#f2ede0', '#d89a8c', '#7a4a36', '#a8c0b4', '#b8503a']


@kind_of('parlour')
def _parlour(s):
    """A window of a pixel or two, which must be bright to be seen at all."""
    s.at_night(s.times(s.blend(s.dice[1], '#ffa040', '#ffe0a0'), s.calc('LESS_THAN', s.dice[0], 0.3), 1.5))
    return s.matt(s.col)


def home(wall, w, floors, bay):
    """A house with a hipped roof; `bay`: its upper floors jut out in the middle."""
    h = floors * 3
    box('plain', wall, 0, 0, -9, w, 10, h + 9)
    taper(
        'wall',
        mix(TILE, R.choice(['#c98a5c', '#6a4a3e', '#8a7468']), R.random()),
        0,
        -0.8,
        h,
        w + 1.6,
        11.6,
        2.6,
        max(w - 9, 0),
    )
    box('plain', '#b8a898', w * 0.25, 4, h, 0.8, 0.8, 3.2)
    if bay:
        box('plain', mix(wall, '#ffffff', 0.15), 0, -1.1, 3, w * 0.4, 1.1, h - 3)
    n = int(w / 2.1)
    for i, floor in np.ndindex(n, floors):
        x = w * ((i + 0.5) / n - 0.5)
        y = -1.1 if bay and floor and abs(x) < w * 0.17 else 0
        plate('plain', '#f4f0e6', x, y - 0.04, floor * 3 + 0.75, 1.4, 1.9)
        plate('parlour', '#3e4c5a', x, y - 0.08, floor * 3 + 0.9, 1, 1.6)
    for i, floor in np.ndindex(3, floors):
        with at(w / 2, 2 + 3 * i, rz=90):
            plate('pane', '#3e4c5a', 0, -0.05, floor * 3 + 0.9, 1, 1.6)


def homes():
    return [
        model(lambda: home(R.choice(PLASTER), R.uniform(8, 15), R.choice([2, 3, 3, 4, 5]), i % 2)) for i in range(40)
    ]


def umbrella_pine():
    def make():
        pole('bark', '#6a4c38', (0, 0, 0), (0.5, 0, 10), 0.35)
        leaves(
            [
                (4 * math.cos(i * 2.4) * (i / 9) ** 0.5, 4 * math.sin(i * 2.4) * (i / 9) ** 0.5, 11.5 - i * 0.14, 2)
                for i in range(10)
            ],
            30,
            0.55,
            '#3f6236',
            flat=0.6,
        )

    return model(make, soft(0, 0, 8))


def trees():
    greens = [puff(i, 11, c, 1.2) for i, c in enumerate(('#4c7438', '#5f8440', '#3f6638', '#6f8c44'))]
    return [*greens, *greens, puff(7, 9, '#d884b4', 1.2), cypress(1, 15), cypress(2, 13), umbrella_pine()]


class Hills:
    """Land `depth` metres deep that rises from the water to `outline`, (column, height), both in design units."""

    def __init__(self, L, scale, outline, depth=150, quay=True):
        self.L, self.scale, self.depth, self.taken = L, scale, depth, []
        line = skyline([(x / scale, z / scale) for x, z in outline], 30 / scale)
        self.ends = outline[0][0] / scale, outline[-1][0] / scale

        def height(x, y):
            hill = line(x) * step(depth * 0.08, depth, y) ** 0.85 * (0.8 + 0.4 * patches(x, y, L, 150 / scale, 3))
            return hill + np.clip(line(x) * 14, 0, 17.5) * step(-2, 0, y) - 16

        def colour(x, y, z, up, r):
            return lerp('#a8a090', lerp('#4a6238', '#77804a', patches(x, y, L, 30, 2)), step(1.6, 2.6, z))

        self.ground = terrain(L, -2, depth + 10, height, colour, 1400, 70, 'plain', closed=False)
        if quay:
            self._quay()

    def _quay(self):
        x0, x1 = self.ends[0] + 12, self.ends[1] - 12
        box('stone', '#c4bca8', (x0 + x1) / 2, -3, -1, x1 - x0, 6, 2.6)
        for x in np.arange(x0, x1, 17):
            pole('plain', DARK, (x, -2.5, 1.6), (x, -2.5, 6.4), 0.1, 3)
            box('lampglass', '#ffe0a8', x, -2.8, 6.4, 0.7, 0.6, 0.6)
            lamp(x, -4, 5.5, '#ffb860', 420, 1)

    @contextmanager
    def site(self, column, y, half, deep=40, s=1.0, lift=0.0):
        """Builds there and keeps `half` metres to either side clear, from well before it to `deep` behind."""
        x = column / self.scale
        self.taken.append((x, y, half * s, deep * s))
        with at(x, y, max(1.6, float(self.ground(x, y + 8)[0])) + lift, s=s):
            yield

    def _free(self, x, y, before):
        free = self.ground(x, y)[0] > 1.2
        for site_x, site_y, half, deep in self.taken:
            free = free & ((np.abs(x - site_x) > half + 4) | (y > site_y + deep) | (y < site_y - before))
        return free

    def settle(self, density, size=1.0, rows=9):
        """Rows of houses with trees between them. `density(column, share of the depth)` is the houses' share."""
        houses, green = homes(), trees()
        for y in np.linspace(5, self.depth, rows):
            for x in np.arange(*self.ends, 13 * size):
                x, back = x + R.uniform(-3, 3) * size, y + R.uniform(-4, 4)
                if self._free(x, back, 45) and R.random() < density(x * self.scale, y / self.depth):
                    put(
                        R.choice(houses),
                        x,
                        back,
                        float(self.ground(x, back)[0]),
                        R.uniform(-24, 14),
                        size * R.uniform(0.8, 1.05),
                    )
                    if R.random() < 0.14:
                        lamp(
                            x + 6 * size,
                            back - 4 * size,
                            float(self.ground(x, back)[0]) + 5 * size,
                            '#ffa850',
                            520 * size**2,
                            size,
                        )

        def wooded(x, y, z, up):
            return self._free(x, y, 8) * (1.1 - 0.75 * density(x * self.scale, y / self.depth))

        count = int((self.ends[1] - self.ends[0]) * rows / (5.5 * size))
        scatter(
            green, self.ground, count, self.ends, (4, self.depth + 8), wooded, (0.65 * size, 1.1 * size), 1.5 * size
        )

    def mansions(self, first, last):
        """Wooden summer houses with their feet in the water, between two columns."""
        column = first
        while column < last:
            w = R.uniform(13, 22)
            with self.site(column + w * self.scale / 2, -4, w / 2 - 3, 14, 1.12):
                home(R.choice(TIMBER), w, R.choice([2, 3, 3]), True)
                lamp(0, -5, 3, '#ffc890', 700, 1.5)
            column += (w * 1.12 + R.choice([2, 3, 12])) * self.scale

    def moor(self, ferries, boats):
        for column in ferries:
            with at(column / self.scale, -34):
                ferry()
        for column in boats:
            with at(column / self.scale, R.uniform(-50, -14), s=R.uniform(0.8, 1.3)):
                prism('plain', MARBLE, [(-4, -0.3), (3.4, -0.3), (5, 1.4), (-4.2, 1)], 0, 3)
                box('plain', R.choice([MARBLE, '#3f78a8', '#b8503a']), -0.8, 0.4, 1, 3.2, 2, 1.6)
                plate('cabin', DARK, -0.8, 0.3, 1.7, 2.4, 0.6)

    def mole(self, first, last):
        """A breakwater with a light at `last`."""
        x0, x1 = first / self.scale, last / self.scale
        box('stone', '#a8a090', (x0 + x1) / 2, -3.5, -1, abs(x1 - x0) + 6, 5, 2.8)
        lathe('silvered', MARBLE, [(1.8, 0), (1.2, 12), (2, 12.4), (0, 12.5)], x1)
        lathe('lampglass', '#ffe9b0', [(1, 12.5), (1, 14), (0, 15)], x1)


def quarters(points):
    """A `density` from (column, share of houses) points, which thins out up the hill."""
    along = skyline(points)
    return lambda column, back: along(column) * (1 - 0.35 * back)


def shore(build):
    view = dict(slant=(-0.22, 1, -0.04), spp=8, haze=(0.09, 0.13), deep=0.22, depth=(0, 170))
    return Layer(build, 1.6, 25, retouch=reflection(1.6, 25, 0.62), **view, **LIGHT)


def far(build, scale, haze):
    """Its foot lies behind the game's sea."""
    return Layer(build, scale, 4, (-0.1, 1, -0.004), 8, haze=(haze, haze + 0.16), deep=0.12, depth=(0, 600), **LIGHT)
