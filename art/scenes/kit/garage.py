"""Things that stand in a workshop. Each takes the place of its foot: x, y and, where it hangs, z."""

from scenes.kit.base import *

MUTED = ['#7a1f18', '#23415c', '#8a6a2c', '#2b2d31', '#7d8387', '#2f4a3a', '#3a3d42', '#94603a']
STEEL = lambda: surface('steel', '#8d9195', 0.34, 1, vary=0.15, size=0.3)
DARK = lambda: surface('dark steel', '#1b1d20', 0.42, 0.3, vary=0.3, size=0.4, worn=0.12, worn_col='#5a5c5e')
CHROME = lambda: surface('chrome', '#d5d8da', 0.12, 1, vary=0.06, size=0.2)
RUBBER = lambda: surface('rubber', '#0b0b0c', 0.62, vary=0.4, size=0.2, bump=0.3, grain=0.01)
WOOD = lambda: surface('wood', '#6b4323', 0.45, vary=0.5, size=0.25, stretch=(0.12, 1, 1), bump=0.25, grain=0.03)
RED = lambda: surface('red paint', '#a3120d', 0.26, coat=0.7, vary=0.14, size=0.5, worn=0.1, worn_col='#3a3a3a')
BLACK = lambda: surface('black plastic', '#101114', 0.4, vary=0.3, size=0.2)


def paint(col, worn=0.1, coat=0.4):
    return surface('paint ' + col, col, 0.3, coat=coat, vary=0.16, size=0.6, worn=worn, worn_col='#45464a')


def strip(x, y, z, length=2.4, col='#dcecff', watt=120, along='x', power=9.0, down=True):
    """Strip light: housing, tube, and a hidden lamp that does the lighting without noise"""
    w, d = (length, 0.11) if along == 'x' else (0.11, length)
    box(surface('housing', '#c7ccd1', 0.4), x, y, z, w + 0.06 * (along == 'x'), d + 0.06 * (along != 'x'), 0.05)
    g = box(glow(col, power), x, y, z - 0.03, w, d, 0.032, 0.012)
    g.visible_diffuse = False
    if watt:
        l = lamp(col, watt, (x, y, z - 0.06), (x, y, 0), w, size_y=d)
        l.visible_glossy = False
        l.data.spread = 2.6


def pendant(x, y, z, top, col='#ffc98a', watt=70):
    """Industrial lamp shade on a cable"""
    sh = surface('shade', '#12252b', 0.3, coat=0.6, vary=0.1)
    lathe(
        sh,
        [(0.03, 0.2), (0.05, 0.2), (0.07, 0.13), (0.2, 0.07), (0.27, 0), (0.255, 0.0), (0.19, 0.055), (0.05, 0.11)],
        (x, y, z),
    )
    g = lathe(glow(col, 26), [(0, 0), (0.05, 0.01), (0.06, 0.05), (0.03, 0.1)], (x, y, z - 0.005), n=20)
    g.visible_diffuse = False
    tube(BLACK(), [(x, y, z + 0.2), (x, y, top)], 0.008)
    l = lamp(col, watt, (x, y, z - 0.03), (x, y, 0), 0.08, kind='SPOT', spread=2.2)
    l.visible_glossy = False


def shutter(x, y, w, h, col='#5b6770'):
    """Roller shutter in its frame"""
    m = paint(col, 0.16, 0.1)
    p = 0.115
    pts = [(0, 0)]
    n = int(h / p)
    for i in range(n):
        z = i * p
        pts += [
            (-0.004, z + 0.012),
            (-0.03, z + 0.03),
            (-0.036, z + 0.06),
            (-0.03, z + 0.09),
            (-0.004, z + 0.105),
            (0, z + p),
        ]
    pts += [(0.02, n * p), (0.02, 0)]
    o = prism(m, [(y + a, b) for a, b in pts], x - w / 2, x + w / 2, axis='x')
    f = DARK()
    for s in (-1, 1):
        box(f, x + s * (w / 2 + 0.05), y - 0.05, 0, 0.12, 0.16, h + 0.05)
    box(f, x, y - 0.12, h - 0.02, w + 0.3, 0.42, 0.42, 0.03)
    box(BLACK(), x, y - 0.045, 0.0, w, 0.05, 0.09)
    for s in (-0.25, 0.25):
        box(STEEL(), x + s * w, y - 0.06, 0.22, 0.16, 0.04, 0.035, 0.01)
    return o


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


def lift_post(x, y, side=1, col='#b3160f', h=3.6):
    """Post of a two-post lift; side: where its arms point"""
    m = paint(col, 0.18, 0.5)
    box(m, x, y, 0, 0.55, 0.6, 0.03)
    prism(
        m,
        [
            (x - side * 0.16, y - 0.17),
            (x + side * 0.05, y - 0.17),
            (x + side * 0.05, y - 0.12),
            (x - side * 0.1, y - 0.12),
            (x - side * 0.1, y + 0.12),
            (x + side * 0.05, y + 0.12),
            (x + side * 0.05, y + 0.17),
            (x - side * 0.16, y + 0.17),
        ],
        0,
        1,
    )
    o = list(S.collection.objects)[-1]
    o.data.transform(Matrix(((1, 0, 0, 0), (0, 0, 1, 0), (0, h, 0, 0), (0, 0, 0, 1))))
    k = DARK()
    box(k, x + side * 0.02, y, 0.1, 0.1, 0.22, 0.8)
    for v in (-1, 1):
        p0, p1 = (x + side * 0.08, y + v * 0.06), (x + side * 0.95, y + v * 0.62)
        L = math.dist(p0, p1)
        box(
            m,
            (p0[0] + p1[0]) / 2,
            (p0[1] + p1[1]) / 2,
            0.13,
            L,
            0.11,
            0.09,
            0.008,
            math.atan2(p1[1] - p0[1], p1[0] - p0[0]),
        )
        cyl(RUBBER(), p1[0], p1[1], 0.2, 0.07, 0.05, n=20)
    box(BLACK(), x - side * 0.06, y - 0.2, 1.25, 0.14, 0.06, 0.2)
    for i, c in enumerate(('#20c050', '#d01a10')):
        cyl(glow(c, 1.2), x - side * 0.06, y - 0.245, 1.32 + i * 0.07, 0.014, 0.02, 'y', 14)


def hazard(x, y, z, w, h, deep=0.01, pitch=None):
    """Black and yellow slanted stripes on an upright face"""
    box(paint('#d79a0e', 0.2, 0.2), x, y, z, w, deep, h, 0.001)
    p = pitch or min(w, h) * 0.9
    t = -h
    while t < w:
        # the strip t <= u - v < t + p/2 of the rectangle
        q = [(0, 0), (w, 0), (w, h), (0, h)]
        for sign, lim in ((1, t), (-1, -t - p / 2)):
            out = []
            for a, b in zip(q, q[1:] + q[:1]):
                da, db = sign * (a[0] - a[1]) - lim, sign * (b[0] - b[1]) - lim
                if da >= 0:
                    out.append(a)
                if da * db < 0:
                    k = da / (da - db)
                    out.append((a[0] + (b[0] - a[0]) * k, a[1] + (b[1] - a[1]) * k))
            q = out
            if not q:
                break
        if len(q) > 2:
            prism(BLACK(), [(x - w / 2 + u, z + v) for u, v in q], y - deep / 2 - 0.002, y - deep / 2)
        t += p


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


def duct(x0, x1, y, z, r=0.2):
    m = surface('duct', '#7d8387', 0.36, 0.9, vary=0.12, size=0.4)
    n = int((x1 - x0) / 1.1)
    p = [(r, 0)]
    for i in range(n):
        a = (x1 - x0) * (i + 1) / n
        p += [(r, a - 0.03), (r + 0.018, a - 0.025), (r + 0.018, a), (r, a + 0.005)]
    lathe(m, p, (x0, y, z), 'x', 32)


def room(w, d, h, wall, floor, ceiling, low=None, low_h=1.2, line=None, gate=None):
    """Floor, ceiling, back wall at y=0 and side walls; the lower part of the wall may have its own paint.
    gate=(width, height) leaves an opening in the middle of the back wall"""
    mesh('floor', [(-w, -d, 0), (w, -d, 0), (w, 0.3, 0), (-w, 0.3, 0)], [(0, 1, 2, 3)], floor)
    mesh('ceiling', [(-w, -d, h), (w, -d, h), (w, 0.3, h), (-w, 0.3, h)], [(3, 2, 1, 0)], ceiling)
    gw, gh = gate or (0, 0)
    for x0, y0, x1, y1, z in (
        (-w / 2, 0, -gw / 2, 0, 0),
        (gw / 2, 0, w / 2, 0, 0),
        (-gw / 2, 0, gw / 2, 0, gh),
        (-w / 2, -d, -w / 2, 0, 0),
        (w / 2, 0, w / 2, -d, 0),
    ):
        mesh('wall', [(x0, y0, z), (x1, y1, z), (x1, y1, h), (x0, y0, h)], [(0, 1, 2, 3)], wall)
    for s in (-1, 1):
        k = w / 2 - gw / 2
        if low:
            box(low, s * (gw / 2 + k / 2), -0.01, 0, k, 0.03, low_h, 0.002)
        if line:
            box(line, s * (gw / 2 + k / 2), -0.012, low_h, k, 0.032, 0.06, 0.002)


def column(x, y, h, col='#20262d', w=0.26):
    """Steel I-beam with a hazard band at its foot"""
    m = paint(col, 0.1, 0.2)
    a, b, t = w / 2, w * 0.55, 0.018
    p = [
        (-a, -b),
        (a, -b),
        (a, -b + t),
        (t, -b + t),
        (t, b - t),
        (a, b - t),
        (a, b),
        (-a, b),
        (-a, b - t),
        (-t, b - t),
        (-t, -b + t),
        (-a, -b + t),
    ]
    o = prism(m, [(u, v) for u, v in p], 0, 1)
    o.data.transform(Matrix(((1, 0, 0, x), (0, 0, 1, y), (0, h, 0, 0), (0, 0, 0, 1))))
    box(m, x, y, 0, w + 0.12, w + 0.12, 0.025)
    for s in (-1, 1):
        for v in (-1, 1):
            cyl(STEEL(), x + s * (w / 2 + 0.02), y + v * (w / 2 + 0.02), 0.025, 0.016, 0.02, n=6)
    hazard(x, y - b - 0.004, 0.35, w, 0.9)


def beams(w, d, h, pitch=2.6):
    """Roof girders and purlins"""
    m = surface('girder', '#3a4149', 0.5, vary=0.2)
    y = 0.0
    while y > -d:
        box(m, 0, y - 0.2, h - 0.32, w, 0.03, 0.3, 0)
        for z in (h - 0.33, h - 0.04):
            box(m, 0, y - 0.2, z, w, 0.2, 0.025, 0)
        y -= pitch


def window(x, y, z, w, h, nx=4, ny=3, col='#27486e', power=0.5):
    """Steel window with frosted panes and night behind it"""
    m = DARK()
    g = bpy.data.materials.get('pane') or bpy.data.materials.new('pane')
    if not g.use_nodes:
        g.use_nodes = True
        t = g.node_tree
        pos = node(t, 'SeparateXYZ', {0: node(t, 'NewGeometry').outputs['Position']})
        n = node(t, 'TexNoise', {'Scale': 1.3, 'Detail': 3.0}).outputs[0]
        f = math_(t, 'MULTIPLY', ramp(t, pos.outputs[2], z + h, z, 0.25, 1.0), ramp(t, n, 0.3, 0.7, 0.5, 1.3))
        b = t.nodes['Principled BSDF']
        b.inputs['Roughness'].default_value = 0.18
        b.inputs['Base Color'].default_value = (0.02, 0.03, 0.04, 1)
        t.links.new(
            mixc(t, 1.0, lin(col), node(t, 'CombineColor', {0: f, 1: f, 2: f}).outputs[0], 'MULTIPLY'),
            b.inputs['Emission'],
        )
        b.inputs['Emission Strength'].default_value = power
    box(g, x, y, z, w, 0.02, h, 0)
    for i in range(nx + 1):
        box(m, x - w / 2 + w * i / nx, y - 0.02, z, 0.035 if i % nx else 0.07, 0.05, h, 0.003)
    for i in range(ny + 1):
        box(m, x, y - 0.02, z + h * i / ny - 0.015, w + 0.07, 0.055, 0.035 if i % ny else 0.07, 0.003)
    box(surface('sill', '#4a4f55', 0.6), x, y - 0.06, z - 0.07, w + 0.2, 0.18, 0.05)


def hose_reel(x, y, z, col='#c65a12', r=0.24):
    cyl(DARK(), x, y - 0.03, z, r * 0.45, 0.06, 'y')
    for i in range(5):
        lathe(
            paint(col, 0, 0.3),
            [(r - 0.03 * i + 0.014 * math.cos(a), 0.014 * math.sin(a)) for a in [k * math.pi / 3 for k in range(7)]],
            (x, y - 0.07 - 0.012 * (i % 2), z),
            'y',
            40,
        )
    box(paint('#2a3036'), x, y + 0.02, z - 0.06, 0.12, 0.1, 0.12)
    tube(
        paint(col, 0, 0.3),
        [
            (x + r, y - 0.07, z),
            (x + r + 0.01, y - 0.07, z - 0.4),
            (x + r - 0.1, y - 0.09, z - 0.75),
            (x + r - 0.14, y - 0.08, z - 0.55),
        ],
        0.013,
    )


def switch_box(x, y, z, w=0.34, h=0.46, top=4.0):
    m = surface('cabinet', '#7c838a', 0.4, vary=0.12, coat=0.2)
    box(m, x, y, z, w, 0.14, h, 0.01)
    box(m, x, y - 0.075, z + 0.015, w - 0.03, 0.012, h - 0.03, 0.006)
    cyl(BLACK(), x + w * 0.32, y - 0.085, z + h * 0.5, 0.014, 0.02, 'y', 12)
    for s in (-0.25, 0, 0.25):
        tube(STEEL(), [(x + s * w, y + 0.03, z + h), (x + s * w, y + 0.03, top)], 0.011, smooth=0)
    for i, c in enumerate(('#30d060', '#e02a18', '#e0a010')):
        cyl(glow(c, 1.5), x - w * 0.25 + i * 0.045, y - 0.083, z + h * 0.82, 0.008, 0.01, 'y', 10)


def mark(pts, width=0.09, col='#c99a1c', closed=False):
    """Worn paint line on the floor"""
    m = surface('mark ' + col, col, 0.25, vary=0.2, worn=0.35, worn_col='#3b4046')
    for a, b in zip(pts, pts[1:] + (pts[:1] if closed else [])):
        d = (Vector(b) - Vector(a)).normalized() * width / 2
        n = Vector((-d.y, d.x))
        a, b = Vector(a) - d, Vector(b) + d
        mesh('mark', [(*(a - n), 0.002), (*(b - n), 0.002), (*(b + n), 0.002), (*(a + n), 0.002)], [(0, 1, 2, 3)], m)


def fill_light(y=-11, power=60, col='#9fb8d8', z=3.2):
    """Large weak lamp behind the viewer, so that metal has something to mirror"""
    lamp(col, power, (-3.5, y, z), (0, 0, 1.2), 5, 2.2)
    lamp(col, power * 0.6, (4.5, y, z), (0, 0, 1.2), 2.5, 2.2)


def flex(m, pts, r=0.08, rib=0.03, steps=26):
    """Ribbed hose through points"""
    P = [Vector(p) for p in [pts[0], *pts, pts[-1]]]
    path = []
    for a, b, c, d in zip(P, P[1:], P[2:], P[3:]):
        n = max(4, int((c - b).length / rib * 2))
        for i in range(n):
            t = i / n
            path.append(
                0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)
            )
    v, f, n = [], [], 20
    up = Vector((0.3, 1, 0.1)).normalized()
    for i, p in enumerate(path):
        d = (path[min(i + 1, len(path) - 1)] - path[max(i - 1, 0)]).normalized()
        s = d.cross(up).normalized()
        u = s.cross(d)
        q = r * (1 if i % 2 else 0.9)
        v += [p + s * q * math.cos(a) + u * q * math.sin(a) for a in [k * 2 * math.pi / n for k in range(n)]]
        if i:
            f += [((i - 1) * n + k, (i - 1) * n + (k + 1) % n, i * n + (k + 1) % n, i * n + k) for k in range(n)]
    return mesh('hose', v, f, m, smooth=True)


def fan(x, y, z, r=1.0, blades=9):
    """Wall fan with guard; its hub lies at x, y, z"""
    m, k = paint('#39434d', 0.12, 0.3), DARK()
    n = 64
    lathe(
        m,
        [(r, 0.3), (r, -0.1), (r * 1.03, -0.16), (r * 1.1, -0.16), (r * 1.13, -0.1), (r * 1.13, 0.3)],
        (x, y, z),
        'y',
        n,
    )
    lathe(BLACK(), [(0, 0.32), (r * 1.1, 0.32)], (x, y, z), 'y', n)
    v, f = [], []
    for i in range(blades):
        a = 2 * math.pi * i / blades
        b = len(v)
        for j in range(9):
            t = j / 8
            q = r * (0.2 + 0.76 * t)
            tw, wd = 0.95 - 0.5 * t, 0.36 + 0.2 * t
            for s in (-1, 1):
                e = a + s * wd * 0.5 * (1 - 0.35 * t) + 0.35 * t * t
                v.append((q * math.cos(e), 0.05 + s * wd * r * 0.22 * math.sin(tw), q * math.sin(e)))
            if j:
                f.append((b + 2 * j - 2, b + 2 * j - 1, b + 2 * j + 1, b + 2 * j))
    mesh('blades', v, f, surface('blade', '#aeb6bd', 0.28, 0.85, vary=0.12), True, (x, y, z))
    lathe(
        paint('#b9551a', 0.05, 0.6),
        [(0, -0.12), (r * 0.1, -0.11), (r * 0.19, -0.05), (r * 0.21, 0.02), (r * 0.21, 0.2)],
        (x, y, z),
        'y',
    )
    for i in range(1, 7):
        q = r * i / 6.3 + 0.04
        lathe(
            k,
            [(q + 0.007 * math.cos(a), 0.007 * math.sin(a) - 0.17) for a in [k * math.pi / 2 for k in range(5)]],
            (x, y, z),
            'y',
            n,
        )
    for i in range(8):
        a = math.pi * i / 8 + 0.2
        tube(
            k,
            [
                (x - r * 1.08 * math.cos(a), y - 0.165, z - r * 1.08 * math.sin(a)),
                (x + r * 1.08 * math.cos(a), y - 0.165, z + r * 1.08 * math.sin(a)),
            ],
            0.008,
            smooth=0,
        )


def screen(x, y, z, w=1.1, seed=1, turn=0.0):
    """Monitor with power and torque curves; no letters. z: lower edge"""

    def make():
        h = w * 0.58
        box(BLACK(), 0, 0, 0, w + 0.05, 0.05, h + 0.05, 0.012)
        box(glow('#0b2a44', 1.1), 0, -0.028, 0.025, w, 0.003, h, 0)
        for i in range(1, 6):
            box(glow('#1f6a94', 1.2), 0, -0.0305, 0.025 + h * i / 6, w * 0.92, 0.001, 0.004, 0)
        for i in range(1, 9):
            box(glow('#1f6a94', 1.0), -w * 0.46 + w * 0.92 * i / 9, -0.0305, 0.05, 0.004, 0.001, h * 0.9, 0)
        r = random.Random(seed)
        for c, top, peak in (('#ff8a1e', 0.84, 0.86), ('#2fd6ff', 0.66, 0.5)):
            p = []
            for i in range(25):
                t = i / 24
                k = top * (1 - 1.5 * (t - peak) ** 2) * min(1, 0.35 + t * 2.6) + r.uniform(-0.006, 0.006)
                p.append((-w * 0.45 + w * 0.9 * t, -0.034, 0.04 + h * 0.92 * max(0.02, k)))
            tube(glow(c, 6), p, 0.0065 * w / 1.1, smooth=0)

    return move(group(make), (x, y, z), turn)


def neon(pts, col, power=9.0, r=0.014, watt=0, to=None):
    """Thin line of light"""
    t = tube(glow(col, power), pts, r, smooth=0)
    t.visible_diffuse = False
    if watt:
        a, b = Vector(pts[0]), Vector(pts[-1])
        c = (a + b) / 2
        l = lamp(col, watt, c, to or (c.x, c.y - 1, c.z), (b - a).length, 0.05)
        l.visible_glossy = False


def foam(x0, x1, y, z0, z1, cell=0.3):
    """Sound-absorbing wedges, turned by turns"""
    m = surface('foam', '#565f69', 0.85, vary=0.25, size=0.8)
    v, f = [], []
    for i in range(round((x1 - x0) / cell)):
        for j in range(round((z1 - z0) / cell)):
            for k in range(3):
                a, b, c = k / 3 * cell, (k + 0.5) / 3 * cell, (k + 1) / 3 * cell
                u, w, n = x0 + i * cell, z0 + j * cell, len(v)
                if (i + j) % 2:
                    v += [
                        (u + a, y, w),
                        (u + b, y - 0.07, w),
                        (u + c, y, w),
                        (u + a, y, w + cell),
                        (u + b, y - 0.07, w + cell),
                        (u + c, y, w + cell),
                    ]
                else:
                    v += [
                        (u, y, w + a),
                        (u, y - 0.07, w + b),
                        (u, y, w + c),
                        (u + cell, y, w + a),
                        (u + cell, y - 0.07, w + b),
                        (u + cell, y, w + c),
                    ]
                f += [(n, n + 1, n + 4, n + 3), (n + 1, n + 2, n + 5, n + 4)]
    return mesh('foam', v, f, m)
