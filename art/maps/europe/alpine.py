"""What the foothills and the high mountains share: wide-roofed houses, barns, herds, and the peaks themselves."""

from maps.kit import *

WOODS = ['#96663f', '#7c5236', '#a87a50']
SHUTTERS = ['#3f7050', '#9a3c32', '#3f6088', '#6a4630']


def geraniums(x, y, z, w):
    for u in np.arange(-w / 2, w / 2, 0.13):
        col = R.choice(['#dc3448', '#ee6080', '#dc3448', '#4c8a3c', '#4c8a3c'])
        box('leaf', col, x + u, y - R.uniform(0.1, 0.3), z + R.uniform(-0.22, 0.14), 0.2, 0.15, 0.2)


def balcony(x, z, w, wood):
    box('board', mix(wood, '#000', 0.25), x, -1.1, z - 0.1, w, 1.1, 0.18)
    for u in np.arange(-w / 2, w / 2, 0.3):
        box('plain', mix(wood, '#fff', 0.1), x + u + 0.15, -1.15, z, 0.21, 0.06, 0.85)
    geraniums(x, -1.15, z + 0.9, w)


def _wide_roof(w, d, h, wall, roof, kind):
    rise = w * 0.27
    prism(kind, wall, [(0, h), (w, h), (w / 2, h + rise)], -0.04, d)
    for edge in (-1.1, w + 1.1):
        low = h - 0.55
        prism(
            'roof',
            roof,
            [(w / 2, h + rise + 0.05), (edge, low), (edge, low + 0.3), (w / 2, h + rise + 0.35)],
            -1.2,
            d + 0.6,
        )
        pole('plain', '#b58a5a', (w / 2, -1.25, h + rise + 0.1), (edge, -1.25, low + 0.05), 0.16, 4)
    box('wall', '#e2dccc', w * 0.7, d * 0.4, h, 0.8, 0.8, rise + 0.5)


def chalet(w=12, floors=2, plaster=None, words=None, d=10):
    """Plaster below and wood above; with a colour of `plaster` all of it, and garlands painted round the windows."""
    wood, shutters, h = R.choice(WOODS), R.choice(SHUTTERS), 2.8 * floors + 0.4
    box('wall', plaster or '#f4efe2', w / 2, 0, -2, w, d, h + 2)
    box('stone', '#a8a296', w / 2, -0.06, -2, w + 0.1, d, 2.55)
    if not plaster:
        box('board', wood, w / 2, -0.05, 2.8, w + 0.1, d + 0.1, h - 2.8)
    _wide_roof(w, d, h, wood, R.choice(['#b0684c', '#a5604a'] if plaster else ['#8f8a86', '#96786a']), 'board')
    n, paint = max(3, int(w / 2.7)), R.choice(['#d8a858', '#c98a6a', '#8fa8c0'])
    for f in range(floors):
        for i in range(n):
            x, z = w * (i + 0.5) / n, f * 2.8 + 1
            if f == 0 and i == n // 2:
                door(x, 2.2, 1.15, '#5a3a26', wood)
                continue
            window(x, z, 0.95, 1.2, '#f8f4ea', shut=shutters)
            if plaster:
                prism('wall', paint, arc(x, z + 1.3, 0.8, rz=0.5), -0.03, 0)
            if plaster or f == 0:
                geraniums(x, -0.2, z - 0.1, 1.2)
    window(w / 2, h + 0.7, 0.9, 1.1, '#f8f4ea')
    balcony(w / 2, h - 0.2, w * 0.5, wood)
    for f in () if plaster else range(1, floors):
        balcony(w / 2, f * 2.8, w, wood)
    if words:
        board(w / 2, 2.6, w * 0.6, 0.95, words, '#f6ecd0', '#7a2c24', 'slab', -1.25 * (not plaster), False)
    with at(w, rz=90):
        for f in range(floors):
            for y in (2.6, 7):
                window(y, f * 2.8 + 1, 0.95, 1.2, shut=shutters, y=-0.06)
    lamp(w / 2, -2.2, 2.4, '#ffbe74', 70)


def hay_barn(w=8):
    """Sun-blackened logs, with firewood stacked against them."""
    box('stone', '#a09a90', w / 2, 0, -2, w, 7, 2.8)
    box('board', '#74543c', w / 2, -0.1, 0.8, w + 0.2, 7, 2.6)
    _wide_roof(w, 7, 3.4, '#80603f', '#8f8a86', 'board')
    plate('plain', '#2c221a', w * 0.35, -0.14, 0.8, 1.8, 2)
    for x in np.arange(w * 0.6, w * 0.95, 0.26):
        for z in np.arange(0.13, 1.5, 0.25):
            pole('plain', R.choice(['#d8b47c', '#c49c64']), (x, 0, z), (x, -0.7, z), 0.12, 6)


def herd():
    return [cow('#a5714a', '#f2ece2'), cow('#8a6a50'), cow('#b07c50', '#f2ece2', False)]


def firs(h=13):
    return [spike(1, h), spike(2, h * 1.2, '#2f5238'), spike(3, h * 0.85, '#456c3e')]


def massif(x, y, L, summits, line_y):
    """Pyramids with sharp ridges; summits of (share of L, height, steepness)."""
    z = 0 * x
    x, y = (v + 900 * (patches(x, y, L, 1500, seed, 3) - 0.5) for seed, v in enumerate((x, y)))
    for i, (f, top, steep) in enumerate(summits):
        dx, dy = (x - f * L + L / 2) % L - L / 2, y - line_y * (1 + 0.08 * math.sin(i * 2.1))
        turn = np.arctan2(dy, dx)
        faces = np.max([np.cos(turn - i * 1.3 - k * math.tau / 4 - 0.3 * math.sin(i + k * 2)) for k in range(4)], 0)
        z = np.maximum(z, top * np.exp(-np.hypot(dx, dy) * faces * steep * 1.3 / top) * 1.12 - top * 0.12)
    return z


def mountainside(L, tree_line, snow_line):
    """A `terrain`'s colour: forest and meadow, rock above them, snow where it can lie."""

    def colour(x, y, z, up, r):
        ragged = (patches(x, y, L, tree_line, 77, 5) - 0.5) * tree_line * 0.6
        c = lerp(
            '#7a9c50',
            lerp('#2c4c38', '#3f6440', r),
            step(0.42, 0.5, patches(x, y, L, tree_line * 0.9, 5, 5) + 0.25 - z / tree_line * 0.3),
        )
        rock = lerp('#66666e', '#aaa6a2', patches(x, z * 4 + y * 0.3, L, tree_line * 0.4, 3, 5) * 0.8 + r * 0.2)
        c = lerp(c, rock, np.maximum(step(0.66, 0.54, up), step(tree_line, tree_line * 1.35, z + ragged)))
        return lerp(c, (0.95, 1.0, 1.1), step(0, 60, z + ragged - snow_line + (up - 0.72) * snow_line * 1.3))

    return colour
