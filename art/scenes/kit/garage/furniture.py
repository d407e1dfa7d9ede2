"""Chests, benches and shelves, with the tools and stores on them."""

from scenes.kit.base import *
from scenes.kit.garage.finishes import BLACK, CHROME, DARK, MUTED, RED, RUBBER, STEEL, WOOD, paint


def lockers(x, y, n=4, col='#27496b', w=0.38, h=1.9):
    m, d = paint(col), DARK()
    box(d, x + (n - 1) * w / 2, y, 0, n * w + 0.03, 0.48, 0.1)
    for i in range(n):
        u = x + i * w
        box(m, u, y, 0.1, w, 0.46, h)
        box(m, u, y - 0.24, 0.13, w - 0.03, 0.025, h - 0.06, 0.008)
        for k in range(5):
            for z in (h - 0.22, 0.35):
                box(BLACK(), u, y - 0.2535, z + k * 0.032, w * 0.5, 0.004, 0.011, 0.001)
        box(CHROME(), u + w * 0.34, y - 0.262, h * 0.56, 0.022, 0.02, 0.13, 0.004)
        box(surface('label', '#c9c4b4', 0.6), u, y - 0.254, h - 0.38, 0.12, 0.003, 0.05, 0.001)


def drawers(x, y, z, w, h, d, rows, m, wheels=False):
    if wheels:
        for s in (-1, 1):
            for v in (-1, 1):
                cyl(RUBBER(), x + s * (w / 2 - 0.09) - 0.02, y + v * (d / 2 - 0.1), z + 0.065, 0.065, 0.04, 'x', 20)
        z += 0.14
    box(m, x, y, z, w, d, h, 0.012)
    box(BLACK(), x, y, z + h, w - 0.03, d - 0.03, 0.012)
    total = sum(rows)
    u = z + 0.025
    for r in rows:
        k = (h - 0.05) * r / total
        box(m, x, y - d / 2 - 0.008, u + 0.006, w - 0.05, 0.022, k - 0.012, 0.006)
        prism(
            CHROME(),
            [(y - d / 2 - 0.045, u + k - 0.034), (y - d / 2 - 0.02, u + k - 0.016), (y - d / 2 - 0.018, u + k - 0.04)],
            x - w / 2 + 0.05,
            x + w / 2 - 0.05,
            axis='x',
        )
        u += k
    return u


def tool_chest(x, y, m=None):
    """Roller cabinet with a top chest"""
    m = m or RED()
    top = drawers(x, y, 0, 1.0, 0.74, 0.5, [3, 2, 2, 1.4, 1.4], m, True)
    drawers(x, y + 0.04, top + 0.03, 0.94, 0.42, 0.4, [1.6, 1.2, 1, 1], m)
    tube(
        CHROME(),
        [(x + 0.53, y - 0.18, 0.75), (x + 0.6, y - 0.18, 0.75), (x + 0.6, y + 0.18, 0.75), (x + 0.53, y + 0.18, 0.75)],
        0.014,
    )


def spanner(m, x, y, z, length, w=None):
    w = w or length * 0.16
    r = w * 0.72
    head = [(r * math.cos(a), r * math.sin(a)) for a in [math.radians(q) for q in range(-58, 239, 33)]]
    jaw = [(-w * 0.3, w * 0.55), (-w * 0.3, -w * 0.05), (w * 0.3, -w * 0.05), (w * 0.3, w * 0.55)]
    prism(m, [(x + a, z + length / 2 + b) for a, b in head[0:10] + jaw], y - 0.012, y, 0.003)
    box(m, x, y - 0.006, z - length / 2, w * 0.42, 0.009, length, 0.003)
    lathe(
        m, [(w * 0.28, 0), (w * 0.62, 0), (w * 0.62, 0.012), (w * 0.28, 0.012)], (x, y - 0.012, z - length / 2), 'y', 16
    )


def driver(x, y, z, length, col):
    lathe(
        paint(col, 0, 0.8),
        [(0, 0), (0.013, 0), (0.018, 0.02), (0.014, 0.07), (0.018, 0.1), (0.01, 0.12), (0, 0.12)],
        (x, y, z),
        n=14,
    )
    cyl(CHROME(), x, y, z - length + 0.12, 0.004, length - 0.11, n=8)


def pegboard(x, y, z, w=2.4, h=1.1, col='#2a3138'):
    """Tool wall: a sheet with rows of spanners, drivers, pliers, hammers and saws"""
    m = surface('board ' + col, col, 0.45, vary=0.1, size=0.8)
    box(m, x, y, z, w, 0.03, h, 0.006)
    box(DARK(), x, y - 0.004, z + h, w + 0.04, 0.06, 0.035)
    box(DARK(), x, y - 0.004, z - 0.035, w + 0.04, 0.06, 0.035)
    y -= 0.028
    c, k = CHROME(), STEEL()
    n = int(w * 0.42 / 0.085)
    for i in range(n):
        spanner(c, x - w / 2 + 0.1 + i * 0.085, y, z + h - 0.27 + i * 0.006, 0.34 - i * 0.016)
    for i in range(int(w * 0.42 / 0.07)):
        driver(
            x + 0.12 + i * 0.07,
            y - 0.005,
            z + h - 0.2,
            0.2 + 0.05 * (i % 3),
            ['#d98a10', '#c11a12', '#1660a8'][i // 3 % 3],
        )
    for i in range(4):  # hammers
        u = x - w / 2 + 0.16 + i * 0.16
        cyl(WOOD(), u, y - 0.01, z + 0.12, 0.014, 0.3, n=12)
        box([k, DARK(), RED(), k][i], u, y - 0.012, z + 0.4, 0.12 - 0.01 * i, 0.03, 0.04, 0.008)
    for i in range(5):  # pliers
        u = x - w / 2 + 0.86 + i * 0.13
        g = paint(['#b3160f', '#d98a10', '#1660a8', '#b3160f', '#333333'][i], 0, 0.6)
        for s in (-1, 1):
            tube(
                g,
                [
                    (u + s * 0.01, y - 0.01, z + 0.33),
                    (u + s * 0.035, y - 0.01, z + 0.26),
                    (u + s * 0.025, y - 0.01, z + 0.15),
                ],
                0.01,
            )
        prism(
            k,
            [(u - 0.02, z + 0.32), (u - 0.018, z + 0.38), (u, z + 0.44), (u + 0.018, z + 0.38), (u + 0.02, z + 0.32)],
            y - 0.018,
            y,
            0.004,
        )
    u = x + w / 2 - 0.42  # saw
    prism(k, [(u - 0.3, z + 0.2), (u + 0.12, z + 0.16), (u + 0.12, z + 0.3), (u - 0.3, z + 0.25)], y - 0.006, y)
    prism(
        WOOD(),
        [(u + 0.1, z + 0.14), (u + 0.24, z + 0.12), (u + 0.26, z + 0.3), (u + 0.12, z + 0.33)],
        y - 0.02,
        y,
        0.01,
    )
    for i in range(7):  # sockets on a rail
        cyl(c, x + 0.14 + i * 0.055, y - 0.03, z + 0.46, 0.014 + 0.0018 * i, 0.045, n=14)
    box(DARK(), x + 0.31, y - 0.02, z + 0.445, 0.44, 0.05, 0.014)


def can(x, y, z, r=0.05, h=0.14, col='#b3160f'):
    lathe(
        paint(col, 0, 0.5), [(0, 0), (r, 0), (r, h * 0.86), (r * 0.55, h * 0.95), (r * 0.3, h), (0, h)], (x, y, z), n=20
    )


def carton(x, y, z, w, d, h, col='#8a6238'):
    box(surface('card ' + col, col, 0.8, vary=0.2, size=0.3), x, y, z, w, d, h, 0.006, rnd.uniform(-0.06, 0.06))


def clutter(x, y, z, w, deep=0.25, seed=1, tall=0.3):
    """A row of cans, bottles and boxes on a shelf w wide"""
    r = random.Random(seed)
    u = x - w / 2 + 0.06
    while u < x + w / 2 - 0.08:
        q = r.random()
        if q < 0.4:
            a = r.uniform(0.035, 0.06)
            can(u + a, y + r.uniform(-0.3, 0.3) * deep, z, a, r.uniform(0.12, min(0.24, tall)), r.choice(MUTED))
            u += 2 * a + 0.015
        elif q < 0.8:
            a = r.uniform(0.12, 0.3)
            if u + a > x + w / 2:
                break
            carton(
                u + a / 2,
                y,
                z,
                a - 0.01,
                deep * 0.8,
                r.uniform(0.1, tall),
                r.choice(['#8a6a48', '#6e523a', '#2b4152', '#31363c', '#8a6a48', '#5c2a22', '#9a9488']),
            )
            u += a + 0.02
        else:
            u += r.uniform(0.05, 0.14)


def shelf(x, y, w=1.6, h=2.0, levels=4, seed=1, d=0.42, wheels=False):
    m = DARK()
    for s in (-1, 1):
        for v in (-1, 1):
            box(m, x + s * w / 2, y + v * d / 2, 0, 0.04, 0.04, h, 0.003)
    for i in range(levels):
        z = 0.12 + i * (h - 0.2) / (levels - 1)
        box(STEEL(), x, y, z, w, d, 0.03, 0.004)
        if wheels and i < 2:
            for k in range(int(w / 0.24)):
                tyre(x - w / 2 + 0.13 + k * 0.24, y, z + 0.35, 0.31, 0.2, 'x')
        elif i < levels - 1 or h < 2.4:
            clutter(x, y, z + 0.03, w - 0.06, d * 0.7, seed * 10 + i, min(0.34, (h - 0.3) / levels - 0.08))


def tyre(x, y, z, r=0.32, w=0.22, axis='y', rim='#8d9195'):
    """Tyre with its wheel, middle at x, y, z"""
    k = r * 0.64
    p = [(k, -w * 0.42), (k * 1.06, -w * 0.5), (r * 0.93, -w * 0.5), (r * 0.985, -w * 0.42)]
    for i in range(5):
        a = -w * 0.36 + i * w * 0.18
        p += [(r, a - w * 0.06), (r, a + w * 0.05), (r * 0.978, a + w * 0.06), (r * 0.978, a + w * 0.11)]
    p += [(r * 0.985, w * 0.42), (r * 0.93, w * 0.5), (k * 1.06, w * 0.5), (k, w * 0.42)]
    a = lathe(RUBBER(), p, (x, y, z), axis, 48)
    m = surface('wheel ' + rim, rim, 0.25, 1, vary=0.08)
    lathe(m, [(k, -w * 0.45), (k * 0.96, -w * 0.44), (k * 0.9, -w * 0.2), (k * 0.9, w * 0.4)], (x, y, z), axis, 40)
    lathe(m, [(0, -w * 0.3), (k * 0.18, -w * 0.3), (k * 0.24, -w * 0.22), (k * 0.24, 0)], (x, y, z), axis, 20)
    for i in range(5):
        t = i * 2 * math.pi / 5 + 0.3
        q = [(-0.035, 0), (0.035, 0), (0.045, 1), (-0.045, 1)]
        v = []
        for dep in (-w * 0.27, -w * 0.1):
            for s, f in q:
                rr = k * (0.2 + 0.74 * f)
                c = (
                    math.cos(t) * rr - math.sin(t) * s * (r / 0.32),
                    math.sin(t) * rr + math.cos(t) * s * (r / 0.32),
                    dep,
                )
                v.append(c if axis == 'z' else (c[0], c[2], c[1]) if axis == 'y' else (c[2], c[0], c[1]))
        mesh('spoke', v, BOX, m, at=(x, y, z), bevel=0.008)
    return a


def tyre_stack(x, y, n=4, r=0.33):
    for i in range(n):
        tyre(x + rnd.uniform(-0.02, 0.02), y + rnd.uniform(-0.02, 0.02), 0.12 + i * 0.235, r, 0.23, 'z')


def bench(x, y, w=2.2, d=0.65):
    m = paint('#2b3a46', 0.2)
    for s in (-1, 1):
        for v in (-1, 1):
            box(m, x + s * (w / 2 - 0.06), y + v * (d / 2 - 0.06), 0, 0.07, 0.07, 0.84)
    box(m, x, y, 0.18, w - 0.1, d - 0.1, 0.03)
    box(m, x, y - d / 2 + 0.05, 0.74, w - 0.1, 0.04, 0.1)
    box(WOOD(), x, y, 0.84, w, d, 0.07, 0.01)
    drawers(x + w / 2 - 0.34, y, 0.42, 0.5, 0.4, d - 0.1, [1, 1], m)
    v = paint('#1c5288', 0.15)  # vice
    u = x - w * 0.32
    box(v, u, y - 0.1, 0.91, 0.16, 0.2, 0.05)
    box(v, u, y - 0.06, 0.96, 0.13, 0.07, 0.13)
    box(v, u, y - 0.2, 0.98, 0.13, 0.06, 0.11)
    cyl(CHROME(), u, y - 0.42, 1.0, 0.013, 0.26, 'y', 12)
    cyl(CHROME(), u - 0.09, y - 0.4, 1.0, 0.007, 0.18, 'x', 10)


def extinguisher(x, y, z=0.9):
    m = RED()
    lathe(
        m,
        [(0, 0), (0.07, 0), (0.075, 0.02), (0.075, 0.36), (0.05, 0.42), (0.025, 0.44), (0.025, 0.47), (0, 0.47)],
        (x, y, z),
        n=24,
    )
    box(BLACK(), x, y, z + 0.47, 0.03, 0.12, 0.03)
    tube(BLACK(), [(x, y - 0.05, z + 0.46), (x + 0.1, y - 0.04, z + 0.38), (x + 0.085, y - 0.02, z + 0.14)], 0.011)


def compressor(x, y):
    m = paint('#b3160f', 0.15, 0.6)
    lathe(
        m,
        [(0, 0), (0.12, 0.015), (0.19, 0.07), (0.2, 0.1), (0.2, 1.0), (0.19, 1.03), (0.12, 1.085), (0, 1.1)],
        (x - 0.55, y, 0.42),
        'x',
        36,
    )
    box(DARK(), x - 0.05, y, 0.63, 0.8, 0.3, 0.04)
    cyl(DARK(), x - 0.3, y, 0.84, 0.13, 0.34, 'x')
    box(paint('#22262b'), x + 0.2, y, 0.67, 0.2, 0.24, 0.34)
    for i in range(6):
        box(STEEL(), x + 0.2, y, 0.74 + i * 0.045, 0.25, 0.29, 0.014, 0.003)
    lathe(DARK(), [(0.02, 0), (0.15, 0), (0.15, 0.04), (0.02, 0.04)], (x + 0.2, y - 0.2, 0.86), 'y')
    for s in (-0.35, 0.35):
        cyl(RUBBER(), x + s, y - 0.2, 0.12, 0.12, 0.06, 'y')
        box(m, x + s, y, 0.1, 0.05, 0.3, 0.16)


def barrel(x, y, col='#1c4f86', h=0.88, r=0.29):
    p = [(0, 0), (r, 0), (r, 0.02)]
    for z in (0.3, 0.58):
        p += [(r, z - 0.02), (r + 0.012, z), (r, z + 0.02)]
    lathe(
        paint(col, 0.22, 0.4),
        p + [(r, h - 0.02), (r + 0.008, h), (r - 0.01, h), (r - 0.015, h - 0.02), (0, h - 0.02)],
        (x, y, 0),
        n=40,
    )
