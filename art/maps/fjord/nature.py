"""What the fjord's pictures share: the northern light, gneiss, spruces and birches."""

from maps.kit import *
from maps.kit.relief import *

NORTH = dict(sun=(-0.72, -0.42, 0.55), col='#ffe9cc', power=4.9, fill=0.8)
AIR = '#90b4da'


def gneiss(x, z, L, size):
    """Grey rock with warm patches, and dark stains where water runs down."""
    c = lerp('#686f7a', '#a3a09a', patches(x, z, L, size * 5, 3, 4))
    c = lerp(c, '#3c4048', step(0.55, 0.8, patches(x, z * 0.09, L, size * 0.6, 8)) * 0.65)
    return c * (0.85 + 0.3 * patches(x, z + 0.3 * np.sin(x / L * math.tau * 20), L, size * 0.4, 2))[..., None]


def moss(x, y, L, size):
    return lerp('#3d5a36', '#74864a', patches(x, y, L, size, 12, 4))


def spruces():
    return [conifer(i, h, c) for i, (h, c) in enumerate(((14, '#2f5636'), (16, '#294c34'), (12, '#3f663c')))]


def birch(seed=0, h=10.0, col='#86a848'):
    """A white stem with black marks, and a thin crown that hangs."""

    def stem(t):
        return Vector((h * 0.035 * math.sin(t * 4 + seed), 0, h * t))

    def make():
        for i in range(24):
            pole('plain', '#eeeadf', stem(i / 26), stem((i + 1) / 26), h * 0.016 * (1.1 - i / 26))
            if i % 4 == 1:
                pole('plain', '#3a3834', stem(i / 26), stem((i + 0.25) / 26), h * 0.017 * (1.1 - i / 26))
        for i in range(46):
            t = 0.3 + 0.62 * i / 46
            out = h * 0.27 * math.sin((t - 0.12) * 3.4) * R.uniform(0.5, 1)
            tip = stem(t) + Vector((out * math.cos(i * 2.4), out * math.sin(i * 2.4), h * 0.08))
            pole('plain', '#6a6258', stem(t - 0.06), tip, h * 0.003, 3)
            for _ in range(70):
                p = tip + Vector((R.gauss(0, 0.026), R.gauss(0, 0.026), R.gauss(-0.02, 0.04))) * h
                face('leaf', col, *(p + Vector([R.uniform(-0.02, 0.02) * h for _ in range(3)]) for _ in range(3)))

    with dice(seed):
        return model(make, lambda p: (p - Vector((0, 0, h * 0.5))).normalized())


def birches():
    return [birch(1), birch(2, 9, '#9cb24e'), birch(3, 11, '#739a44')]


def boulder(seed=0, size=1.0):
    """A block left by the ice, with moss on its back."""
    around, down = np.meshgrid(np.linspace(0, math.tau, 64), np.linspace(2.2, 0, 32))
    r = 1 + 0.2 * crags(around, down, math.tau, 1.2, seed, 2) * np.sin(down)
    X, Y, Z = 1.3 * r * np.sin(down) * np.cos(around), r * np.sin(down) * np.sin(around), 0.3 + 0.75 * r * np.cos(down)

    def colour(x, y, z, up, r):
        mossy = step(0.55, 0.8, up) * step(0.4, 0.6, patches(x, y, 9, 0.8, seed))
        return lerp(lerp('#74777a', '#9d9a92', patches(x, z, 9, 0.5, seed)), '#66803a', mossy)

    surface(X * size, Y * size, Z * size, colour)
    return Model(Stage.placed.pop()[0])
