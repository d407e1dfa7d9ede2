"""Parked cars and what else stands in a street."""

from maps.kit.colours import mix
from maps.kit.shapes import R, arc, box, face, lamp, lathe, pole, prism, put

PAINTS = ['#c23a2c', '#e8e4da', '#2f5f93', '#d9a02e', '#3d4448', '#5f9a8c', '#8d2f3c', '#b9c4c8', '#e07a3a']
SHAPES = {  # outline of the body, of the windows; metres from the rear
    'sedan': (
        [
            (0, 0.35),
            (0, 0.85),
            (0.15, 1.0),
            (0.95, 1.04),
            (1.55, 1.45),
            (2.75, 1.46),
            (3.45, 1.02),
            (4.35, 0.88),
            (4.55, 0.7),
            (4.55, 0.35),
        ],
        [(1.1, 1.05), (1.62, 1.38), (2.7, 1.39), (3.3, 1.05)],
    ),
    'van': (
        [(0, 0.35), (0, 1.2), (0.25, 1.95), (3.2, 2.0), (3.95, 1.25), (4.6, 1.08), (4.75, 0.8), (4.75, 0.35)],
        [(0.35, 1.25), (0.5, 1.82), (3.1, 1.86), (3.7, 1.25)],
    ),
    'pickup': (
        [
            (0, 0.45),
            (0, 1.1),
            (1.9, 1.1),
            (1.95, 1.72),
            (3.1, 1.74),
            (3.75, 1.18),
            (4.9, 1.08),
            (5.1, 0.8),
            (5.1, 0.45),
        ],
        [(2.1, 1.2), (2.12, 1.62), (3.05, 1.64), (3.55, 1.2)],
    ),
}


def auto(x, y, col, kind=None, left=None):
    """Parked car, x: middle"""
    kind = kind or R.choice(['sedan', 'sedan', 'van', 'pickup'])
    left = R.random() < 0.5 if left is None else left
    body, win = SHAPES[kind]
    L = body[-1][0]
    f = (lambda p: (x + L / 2 - p[0], p[1])) if left else (lambda p: (x - L / 2 + p[0], p[1]))
    prism('paint', col, [f(p) for p in body], y, y + 1.75)
    prism('paint', '#22303a', [f(p) for p in win], y - 0.02, y + 1.77)
    m = sum(p[0] for p in win) / 4
    prism(
        'paint',
        col,
        [
            f((m - 0.05, 1.02)),
            f((m - 0.05, 1.9 if kind == 'van' else 1.45)),
            f((m + 0.06, 1.9 if kind == 'van' else 1.45)),
            f((m + 0.06, 1.02)),
        ],
        y - 0.03,
        y,
    )
    prism(
        'wall', '#17191b', [f((0.1, 0.28)), f((0.1, 0.45)), f((L - 0.1, 0.45)), f((L - 0.1, 0.28))], y - 0.01, y + 1.7
    )
    for q in (0.85, L - 0.9):
        a = f((q, 0.33))
        pole('wall', '#141516', (a[0], y + 0.2, 0.34), (a[0], y - 0.04, 0.34), 0.36, 14)
        pole('metal', '#aab0b4', (a[0], y, 0.34), (a[0], y - 0.06, 0.34), 0.2, 10)
    for q, c in ((0.04, '#c02018'), (L - 0.06, '#f4f0dc')):
        a = f((q, 0.78))
        box('wall', c, a[0], y - 0.03, 0.72, 0.14, 0.2, 0.16)


def lamp_post(x, y, h=6, col='#33393d', arm=0):
    pole('metal', col, (x, y, 0), (x, y, h), 0.09, 6, 0.05)
    if arm:
        pole('metal', col, (x, y, h), (x + arm, y, h + 0.3), 0.05)
        box('lampglass', '#fff0c8', x + arm, y - 0.1, h + 0.2, 0.6, 0.3, 0.1)
    else:
        lathe('lampglass', '#fff0c8', [(0.1, 0), (0.24, 0.2), (0.2, 0.5), (0, 0.62)], x, y, h, 8)
    lamp(x + arm, y - 0.5, h - 0.2, '#ffc47c', 110)


def bench(x, y):
    box('board', '#8a5f3c', x, y, 0.42, 1.7, 0.45, 0.08)
    box('board', '#8a5f3c', x, y + 0.42, 0.6, 1.7, 0.06, 0.36)
    for s in (-0.7, 0.7):
        box('metal', '#2d3236', x + s, y, 0, 0.08, 0.45, 0.45)


def hydrant(x, y, col='#d8452f'):
    lathe('wall', col, [(0.16, 0), (0.14, 0.5), (0.2, 0.55), (0.12, 0.75), (0, 0.8)], x, y, 0, 8)


def planter(x, y, w, plant, col='#a9a294'):
    box('wall', col, x, y, 0, w, 0.8, 0.5)
    for i in range(int(w / 0.8)):
        put(plant, x - w / 2 + 0.5 + i * 0.8, y + 0.4, 0.35, R.uniform(0, 360), R.uniform(0.6, 0.85))


def wall(x0, x1, y, h, col, cap='#ffffff', kind='wall'):
    box(kind, col, (x0 + x1) / 2, y, 0, x1 - x0, 0.25, h)
    box('wall', mix(col, cap, 0.35), (x0 + x1) / 2, y - 0.08, h, x1 - x0, 0.4, 0.12)


def fence(x0, x1, y, h=1.0, col='#f3eee2', gap=0.28):
    for z in (0.3, h * 0.75):
        box('board', col, (x0 + x1) / 2, y, z, x1 - x0, 0.05, 0.1)
    n = int((x1 - x0) / gap)
    for i in range(n + 1):
        a = x0 + (x1 - x0) * i / n
        prism(
            'wall', col, [(a - 0.07, 0), (a + 0.07, 0), (a + 0.07, h - 0.1), (a, h), (a - 0.07, h - 0.1)], y - 0.05, y
        )


def parasol(x, y, r, a, b):
    """In stripes of the colours a and b."""
    rim = [(x + p, y + q, 2.4) for p, q in arc(0, 0, r, 0, 360, 12)]
    for i in range(12):
        face('plain', a if i % 2 else b, rim[i], rim[i + 1], (x, y, 2.4 + r * 0.45))
    pole('plain', '#e2e0da', (x, y, 0), (x, y, 2.9), 0.04)


def walker(coat=None):
    """Somebody standing at the origin."""
    coat, stride = coat or R.choice(PAINTS), R.uniform(0.06, 0.22)
    for side in (-1, 1):
        pole('plain', '#2f3848', (side * stride, 0, 0), (side * 0.07, 0, 0.9), 0.07, 5, 0.1)
    lathe('plain', coat, [(0.2, 0.8), (0.23, 1.35), (0.06, 1.5)], n=8)
    lathe('plain', R.choice(['#e2b494', '#b9845e', '#7a5238']), [(0.04, 1.46), (0.11, 1.56), (0.11, 1.66)], n=8)
    lathe('plain', R.choice(['#2c2420', '#6a4628', '#c9a860']), [(0.12, 1.64), (0.09, 1.74), (0, 1.77)], n=8)
