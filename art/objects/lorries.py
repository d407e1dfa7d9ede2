"""Six lorries and the tow truck, side view. Lengths in hundredths of a picture pixel, ground at z = 0."""

import json
from objects.kit import *

BLACK = dict(col='#0b0c0e', rough=0.45)
NEAR = -0.66  # the flank towards the viewer


marks = {}  # what the game must know of a picture, in model lengths


def mark(kind, *at):
    marks.setdefault(kind, []).append(at)


def M():
    """Materials that all vehicles share."""

    class m:
        rubber = mat('#131416', rough=0.75)
        frame = mat('#17191c', rough=0.5)
        plastic = mat('#1b1d20', rough=0.5)
        dark = mat('#08090a', rough=0.8)
        alu = mat('#c9ccd0', metal=1, rough=0.24)
        chrome = mat('#dfe2e6', metal=1, rough=0.09)
        steel = mat('#8d9196', metal=0.9, rough=0.38)
        amber = mat('#ff9a18', rough=0.25, coat=1, emit=0.5)
        red = mat('#d0121a', rough=0.2, coat=1, emit=0.35)
        lamp = mat('#eef4ff', rough=0.08, coat=1, emit=0.35)
        mirror = mat('#202226', rough=0.3, coat=0.6)

    return m


def wheel(x, r, kind='drive', rim='#c4c7cb', y=NEAR + 0.02, bright=1):
    m = M()
    mark('wheels', x, r)
    lathe(
        [
            (r * 0.5, -0.05),
            (r * 0.6, 0),
            (r * 0.66, 0.018),
            (r * 0.84, 0.022),
            (r * 0.95, 0.005),
            (r * 0.99, -0.02),
            (r, -0.05),
            (r, -0.2),
            (r * 0.5, -0.2),
        ],
        m.rubber,
        (x, y, r),
        (0, -1, 0),
        96,
        smooth=50,
    )
    R = Relief(fillet(circle(72, r * 0.6)), 0.0042, rim, metal=0.85 * bright, rough=0.3)
    q = np.hypot(R.X, R.Z) / r
    t = np.arctan2(R.Z, R.X)
    if kind == 'steer':  # disc bulges out, hub cap in the middle
        R.y = -0.02 + 0.05 * ss(0.57, 0.50, q) - 0.055 * ss(0.46, 0.26, q) - 0.03 * ss(0.19, 0.15, q)
        hole, at_r, hub = 0.052, 0.40, 0.17
    else:  # twin tyres: deep dish with the hub standing out
        R.y = -0.02 + 0.11 * ss(0.57, 0.36, q) - 0.11 * ss(0.20, 0.16, q)
        hole, at_r, hub = 0.052, 0.425, 0.18
    n = 10
    a = (t + math.pi / n) % (2 * math.pi / n) - math.pi / n
    R.paint((hole - np.hypot(q * np.cos(a) - at_r, q * np.sin(a) * 0.85)) * r, '#050506', metal=0, rough=0.9)
    n2 = 10
    a2 = t % (2 * math.pi / n2) - math.pi / n2
    nut = (0.024 - np.hypot(q * np.cos(a2) - 0.285, q * np.sin(a2))) * r
    R.paint(nut, '#f2f3f5', metal=0.9, rough=0.2).sink(nut, -0.012, 0.004)
    R.paint((np.abs(q - hub) < 0.012), '#2a2c30', metal=0.5)
    R.paint(np.where(q > 0.573, 1.0, -1.0), '#dfe1e4', metal=1, rough=0.15)
    with at(x, y - 0.004, r):
        R.build()


def arch(x, r, z, a0=200, a1=-20, n=20):
    """Points of an arch from left to right over the wheel at x."""
    return [
        (x + r * math.cos(math.radians(a0 + (a1 - a0) * i / n)), z + r * math.sin(math.radians(a0 + (a1 - a0) * i / n)))
        for i in range(n + 1)
    ]


def glass(R, poly, r=0.03, seat=None, rim=0.012):
    """Side window: seal, bluish pane with a gradient, seat silhouette, slanted reflections."""
    p = fillet(poly, r)
    d = R.sdf(p)
    xs, zs = [q[0] for q in p], [q[1] for q in p]
    mark('glass', min(xs), max(zs), max(xs), min(zs))
    lo, hi = min(zs), max(zs)
    R.paint(d + rim, '#0a0b0c', metal=0, rough=0.5, coat=0)
    R.sink(d, 0.012, 0.008)
    g = np.clip((R.Z - lo) / (hi - lo), 0, 1)[..., None]
    pane = np.array(lin('#4b6076')) * (1 - g) + np.array(lin('#1c2733')) * g
    w = R.m(d)[..., None]
    R.c = R.c * (1 - w) + pane * w
    R.q = R.q * (1 - w) + np.array([0, 0.08, 0.6]) * w
    if seat:
        x, h = seat
        for s in (
            [
                (x - 0.1, lo - 0.1),
                (x - 0.12, lo + h * 0.62),
                (x - 0.09, lo + h * 0.7),
                (x + 0.02, lo + h * 0.66),
                (x + 0.05, lo - 0.1),
            ],
            [(x - 0.085, lo + h * 0.74), (x - 0.09, lo + h), (x - 0.0, lo + h), (x + 0.01, lo + h * 0.74)],
        ):
            R.paint(np.minimum(d, R.sdf(fillet(s, 0.025))), '#0d1218', soft=0.01)
        R.paint(np.minimum(d, 0.007 - R.line([(x + 0.3, lo - 0.02), (x + 0.21, lo + 0.16)])), '#0d1218')
    u = (R.X - R.Z * 0.45) % 0.46
    R.paint(np.minimum(d - 0.01, np.minimum(u - 0.07, 0.15 - u)), '#7d93a8', soft=0.02, k=0.16)


def handle(R, x, z, w=0.09, col='#d5d8dc', metal=1):
    d = R.rect(x, z, x + w, z + 0.022, 0.01)
    R.paint(d + 0.014, '#0c0d0f', metal=0, rough=0.5, k=0.7).sink(d + 0.014, 0.015, 0.01).sink(d, -0.03, 0.008)
    R.paint(d, col, metal=metal, rough=0.2)


def panels(R, every, x0=0, w=0.006, depth=0.006, rivets=True, k=0.4):
    """Upright seams with a row of rivets on both sides."""
    u = (R.X - x0 + every / 2) % every - every / 2
    u = np.where(R.d > 0.058, u, 9)
    R.y += depth * np.exp(-((u / w) ** 2))
    R.paint(w * 0.7 - np.abs(u), '#20242a', k=k)
    if rivets:
        v = (R.Z % 0.04) - 0.02
        for s in (-0.022, 0.022):
            d = 0.0055 - np.hypot(u - s, v)
            R.paint(d, '#5d646d', k=0.35).sink(d, -0.004, 0.004)


def box_body(x0, z0, x1, z1, col, rail='#c6cace', art=None, every=0.3, r=0.015, coat=0.7, rivets=True, metal=0):
    """Cargo box: panelled skin, aluminium rails above and below, corner posts."""
    mark('cargo', x0, z1, x1, z0)
    R = Relief([(x0, z0), (x1, z0), (x1, z1), (x0, z1)], 0.0075, col, metal, 0.32, coat)
    R.edge(r)
    if art:
        art(R)
    panels(R, every, x0 + 0.04, rivets=rivets)
    for d, w in ((R.Z - z0, 0.055), (z1 - R.Z, 0.04), (R.X - x0, 0.045), (x1 - R.X, 0.045)):
        R.paint(w - d, rail, metal=0.5, rough=0.4, coat=0).sink(w - d, -0.02, 0.012)
        R.paint(0.004 - np.abs(d - w), '#17191c', k=0.6)
    R.build(NEAR)
    box(
        ((x0 + x1) / 2, 0, (z0 + z1) / 2),
        (x1 - x0 - 0.01, -2 * NEAR - 0.06, z1 - z0 - 0.01),
        mat(rail, metal=0.6, rough=0.5),
        0.01,
    )
    return R


def markers(xs, z, kind='amber', y=NEAR - 0.02, w=0.03, h=0.014):
    for x in xs:
        box((x, y, z), (w, 0.02, h), getattr(M(), kind), 0.004)


def tape(x0, x1, z, y=NEAR - 0.016, n=None):
    """Red and white reflecting strips."""
    n = n or round((x1 - x0) / 0.22)
    w = (x1 - x0) / n
    for i in range(n):
        for j, c in ((0, '#b8161c'), (1, '#eceef0')):
            box(
                (x0 + (i + 0.04 + j * 0.3) * w + w * 0.14, y, z),
                (w * 0.28, 0.006, 0.014),
                mat(c, rough=0.3, coat=0.5),
                0,
            )


def chassis(x0, x1, z=0.42, h=0.09, y=-0.32):
    m = M()
    for s in (y, -y):
        box(((x0 + x1) / 2, s, z), (x1 - x0, 0.07, h), m.frame, 0.008)
    n = int((x1 - x0) / 0.5)
    for i in range(n + 1):
        box((x0 + (x1 - x0) * i / n, 0, z), (0.05, 0.6, h * 0.8), m.frame, 0.005)


def axle(x, r):
    m = M()
    cyl((x, -0.6, r), (x, 0.6, r), 0.05, m.frame)
    cyl((x + 0.12, -0.3, r + 0.1), (x + 0.12, -0.3, r - 0.02), 0.05, m.plastic)  # air spring
    with at(0, 1.2, 0):
        cyl((x, -0.02, r), (x, -0.14, r), r * 0.98, m.rubber)


def well(x, r, z, R):
    """Black wheel house behind a wheel."""
    prism(arch(x, R * 1.04, z, 190, -10), -0.45, 0.45, M().dark, 0)


def under(x0, x1, z0, z1):
    """Shaded machinery between frame and load."""
    m = M()
    box(((x0 + x1) / 2, 0, (z0 + z1) / 2), (x1 - x0, 0.5, z1 - z0), m.dark, 0.01)
    n = max(2, int((x1 - x0) / 0.3))
    for i in range(n):
        box((x0 + (x1 - x0) * (i + 0.5) / n, -0.28, (z0 + z1) / 2), (0.05, 0.1, z1 - z0), m.frame, 0.006)


def bogie(xs, r, z):
    """Springs, hangers and arms between the wheels of an axle group."""
    m = M()
    for x in xs:
        prism(
            [(x - r * 1.1, z), (x - r * 0.55, r * 0.8), (x + r * 0.55, r * 0.8), (x + r * 1.1, z)],
            -0.36,
            -0.26,
            m.frame,
            0.01,
        )
        prism(
            [(x - r * 1.1, z), (x - r * 0.5, r * 0.95), (x + r * 0.5, r * 0.95), (x + r * 1.1, z)],
            -0.2,
            0.4,
            m.dark,
            0.01,
        )


def skirt(x0, x1, z0, z1, col, y=NEAR + 0.035):
    """Side panel that closes the gap between the axles."""
    R = Relief(fillet([(x0, z1), (x1, z1), (x1 - 0.04, z0), (x0 + 0.12, z0)], 0.05), 0.008, col, 0.1, 0.35, 0.6)
    R.edge(0.012)
    n = max(1, round((x1 - x0) / 0.7))
    for i in range(1, n):
        x = x0 + (x1 - x0) * i / n
        R.groove([(x, z0), (x, z1)], 0.006, 0.008, k=0.6)
    R.paint(z0 + 0.035 - R.Z, '#15171a', metal=0, coat=0)
    R.build(y)


def tank(x0, x1, z, r, m, y=-0.42, straps=3):
    """Round fuel tank with straps and a filler."""
    cyl((x0, y, z), (x1, y, z), r, m, 0.035, 72)
    for i in range(straps):
        x = x0 + (x1 - x0) * (i + 0.5) / straps
        lathe(
            [(r + 0.001, -0.015), (r + 0.008, -0.013), (r + 0.008, 0.013), (r + 0.001, 0.015)],
            M().steel,
            (x, y, z),
            (1, 0, 0),
            64,
        )
    cyl((x1 - 0.09, y - r * 0.7, z + r * 0.62), (x1 - 0.09, y - r * 0.95, z + r * 0.85), 0.026, M().plastic, 0.006)


def mudflap(x, z0=0.06, z1=0.42, y=NEAR + 0.12):
    box((x, y, (z0 + z1) / 2), (0.026, 0.2, z1 - z0), M().rubber, 0.004)


def fender(x, r, z, y=NEAR + 0.02, a0=175, a1=5, w=0.22, m=None, t=0.018):
    """Mudguard over a wheel."""
    o, i = arch(x, r + t, z, a0, a1), arch(x, r, z, a0, a1)
    prism(o + i[::-1], y, y + w, m or M().plastic, 0.005, smooth=50)


def mirror(x, z, h=0.2, col=None, y=NEAR - 0.09, w=0.055):
    m = M()
    tube(
        [
            (x - 0.02, NEAR + 0.02, z + h * 0.6),
            (x + 0.02, y, z + h * 0.62),
            (x + 0.02, y, z - h * 0.55),
            (x - 0.02, NEAR + 0.02, z - h * 0.5),
        ],
        0.008,
        m.plastic,
        False,
    )
    prism(
        fillet([(x, z - h / 2), (x + w, z - h / 2 + 0.015), (x + w + 0.01, z + h / 2 - 0.015), (x, z + h / 2)], 0.018),
        y - 0.03,
        y + 0.05,
        col or m.mirror,
        0.012,
    )


def landing_gear(x, z=0.62):
    m = M()
    box((x, -0.45, (z + 0.14) / 2), (0.06, 0.06, z - 0.14), m.steel, 0.008)
    box((x, -0.45, 0.1), (0.13, 0.12, 0.022), m.frame, 0.006)
    tube([(x, -0.42, z - 0.05), (x + 0.22, -0.38, z + 0.03)], 0.012, m.frame, False)
    box((x - 0.045, -0.5, z - 0.12), (0.05, 0.05, 0.09), m.frame, 0.006)


def side_guard(x0, x1, zs, m=None):
    for z in zs:
        box(((x0 + x1) / 2, NEAR + 0.03, z), (x1 - x0, 0.02, 0.04), m or M().alu, 0.006)
    for x in (x0 + 0.06, (x0 + x1) / 2, x1 - 0.06):
        box((x, NEAR + 0.06, sum(zs) / len(zs)), (0.025, 0.03, max(zs) - min(zs) + 0.12), M().frame, 0.003)


def toolbox(x0, x1, z0, z1, col='#c9ccd0', y=NEAR + 0.03):
    """Metal locker under the load, with a lid and a lock."""
    bright = lin(col)[0] > 0.3
    R = Relief(
        fillet([(x0, z0), (x0, z1), (x1, z1), (x1, z0)], 0.03),
        0.007,
        col,
        0.9 if bright else 0.1,
        0.3,
        0 if bright else 0.5,
    )
    R.edge(0.02)
    R.groove(
        fillet([(x0 + 0.04, z0 + 0.04), (x0 + 0.04, z1 - 0.04), (x1 - 0.04, z1 - 0.04), (x1 - 0.04, z0 + 0.04)], 0.02),
        0.006,
        0.01,
        closed=True,
    )
    handle(R, (x0 + x1) / 2 - 0.04, z1 - 0.1, 0.08)
    R.build(y)
    box(((x0 + x1) / 2, -0.3, (z0 + z1) / 2), (x1 - x0 - 0.04, 0.56, z1 - z0 - 0.04), M().frame, 0.01)


def rear(x, z, m=None, y=NEAR + 0.06):
    """Underrun bar and tail lamp at the tail."""
    k = M()
    mark('tail', x + 0.035, z)
    prism(
        [(x + 0.02, z - 0.14), (x + 0.02, z + 0.12), (x + 0.16, z + 0.12), (x + 0.07, z - 0.14)],
        y + 0.02,
        y + 0.08,
        k.frame,
        0.006,
    )
    box((x + 0.04, 0, z - 0.15), (0.07, -2 * NEAR - 0.1, 0.055), m or k.steel, 0.01)
    box((x + 0.035, y, z + 0.02), (0.06, 0.06, 0.075), k.red, 0.012)
    box((x + 0.035, y - 0.004, z - 0.035), (0.06, 0.06, 0.03), k.amber, 0.006)


# ---------------------------------------------------------------- cabs
def bumper(pts):
    """Chrome end of a bumper, curved so that it mirrors sky and road."""
    z = [p[1] for p in pts]
    R = Relief(fillet(pts, 0.035), 0.007, '#dfe2e6', 1, 0.09)
    R.edge(0.02)
    R.y += 0.11 * ((R.Z - (min(z) + max(z)) / 2) / (max(z) - min(z)) * 2) ** 2
    R.build(NEAR + 0.02)
    prism(fillet(pts, 0.035), NEAR + 0.2, 0.6, M().chrome, 0.02)


def us_long(col, stripe):
    """Long square hood, high sleeper."""
    m = M()
    x, r = 9.356, 0.272
    out = (
        [
            (6.98, 0.46),
            (6.98, 2.04, 0.07),
            (7.1, 2.12, 0.1),
            (7.72, 2.12, 0.2),
            (8.18, 1.76, 0.1),
            (8.38, 1.70, 0.05),
            (8.54, 1.17, 0.02),
            (9.1, 1.15, 0.3),
            (9.80, 1.04, 0.05),
            (9.83, 0.46, 0.02),
        ]
        + [(*p, 0) for p in arch(x, 0.345, 0.27, 34, 146)]
        + [(8.98, 0.40, 0.03), (8.52, 0.40, 0.02), (8.52, 0.46)]
    )
    R = Relief(fillet(out, 0), 0.0062, col, 0.25, 0.25, 1)
    X, Z = R.X, R.Z
    hood = fillet([(8.52, 0.3), (8.54, 1.5), (9.95, 1.5), (9.95, 0.3)], 0.0)
    hd = R.sdf(hood)
    R.edge(0.05)
    R.y += 0.17 * ss(0, 0.06, hd) * ss(0.60, 0.74, Z)  # hood narrower than the fenders
    R.y += 0.10 * ss(0.86, 1.16, Z) ** 2 * ss(0, 0.05, hd)
    R.y += 0.10 * ss(9.60, 9.86, X) ** 2
    R.y += 0.22 * ss(1.70, 2.13, Z) ** 2  # roof narrows
    # sleeper and door
    R.groove([(7.92, 0.46), (7.92, 1.9)], 0.008)
    door = fillet([(7.96, 0.50), (7.96, 1.62), (8.32, 1.62), (8.49, 1.10), (8.49, 0.50)], 0.03)
    R.groove(door, 0.006, 0.01, closed=True)
    glass(R, [(8.01, 1.10), (8.01, 1.56), (8.30, 1.56), (8.45, 1.10)], 0.025, (8.14, 0.36))
    glass(R, [(7.38, 1.30), (7.38, 1.56), (7.70, 1.56), (7.70, 1.30)], 0.04)
    R.groove(fillet([(7.08, 0.52), (7.08, 0.92), (7.62, 0.92), (7.62, 0.52)], 0.03), 0.006, 0.008, closed=True)
    handle(R, 8.01, 0.97)
    handle(R, 7.3, 0.86, 0.07)
    # colour bands
    sweep = 1.015 - 0.09 * ss(7.2, 9.9, X)
    R.paint(np.minimum(Z - sweep + 0.07, sweep - Z) - 0.0, stripe, k=1.0)
    R.paint(np.minimum(Z - sweep + 0.10, sweep - 0.085 - Z), '#e9eaec')
    # hood: louvres, latch, trim
    for i in range(5):
        d = R.rect(8.74 + i * 0.055, 0.82, 8.77 + i * 0.055, 0.93, 0.012)
        R.paint(d, '#0a0b0c', metal=0, coat=0).sink(d, 0.02, 0.01)
    R.groove([(8.55, 1.14), (8.55, 0.42)], 0.007)
    R.groove([(8.56, 0.76), (9.84, 0.70)], 0.006, 0.008, k=0.5)
    R.build(NEAR + 0.02)
    # grille, bumper, lamps
    prism(fillet([(9.80, 0.44), (9.80, 1.06), (9.86, 1.05), (9.885, 0.44)], 0.02), -0.42, 0.42, m.chrome, 0.012)
    bumper([(9.62, 0.17), (9.62, 0.42), (9.965, 0.42), (9.965, 0.22), (9.93, 0.17)])
    box((9.8, -0.47, 0.60), (0.11, 0.13, 0.12), m.chrome, 0.03)
    mark('head', 9.87, 0.60)
    box((9.865, -0.47, 0.60), (0.03, 0.1, 0.09), m.lamp, 0.01)
    box((9.76, -0.55, 0.50), (0.05, 0.03, 0.03), m.amber, 0.01)
    prism(
        fillet([(8.34, 1.715), (8.35, 1.67), (8.53, 1.58), (8.55, 1.605), (8.40, 1.72)], 0.01),
        -0.5,
        0.5,
        mat(col, coat=1, rough=0.25),
        0.006,
    )  # visor
    well(x, r, r, 0.345)
    for i in range(3):
        box((7.88 + i * 0.12, -0.36, 1.995 - i * 0.090), (0.035, 0.04, 0.022), m.amber, 0.006)
    # stack, air filter, tanks, steps
    for y in (-0.60, 0.6):
        cyl((7.88, y, 0.95), (7.88, y, 2.02), 0.036, m.chrome, 0.004)
        cyl((7.88, y - 0.001, 0.98), (7.88, y - 0.001, 1.62), 0.052, m.chrome, 0.012)
        tube([(7.88, y, 2.0), (7.88, y, 2.12), (7.87, y, 2.2), (7.81, y, 2.27)], 0.036, m.chrome)
    cyl((8.64, -0.56, 0.88), (8.64, -0.56, 1.14), 0.075, m.chrome, 0.02)
    cyl((8.64, -0.56, 1.14), (8.64, -0.56, 1.2), 0.045, m.chrome, 0.01)
    tank(7.2, 7.94, 0.36, 0.145, m.alu)
    tank(8.0, 8.62, 0.36, 0.145, m.alu, straps=2)
    for z in (0.30, 0.44):
        box((8.25, -0.60, z), (0.4, 0.05, 0.018), m.steel, 0.004)
    mirror(8.47, 1.34, 0.26, m.chrome)
    wheel(x, r, 'steer', '#d6d8dc')


def us_cabover(col, stripe):
    """Flat-faced American cab over the engine, sleeper behind."""
    m = M()
    x, r = 8.72, 0.33
    out = [
        (7.16, 0.62),
        (7.16, 2.2, 0.06),
        (7.28, 2.3, 0.1),
        (8.97, 2.3, 0.25),
        (9.49, 2.06, 0.1),
        (9.77, 1.32, 0.08),
        (9.83, 0.62, 0.03),
    ]
    out += [(*p, 0) for p in arch(x, 0.42, 0.33, 42, 138)]
    R = Relief(fillet(out, 0), 0.0066, col, 0.25, 0.25, 1)
    X, Z = R.X, R.Z
    R.edge(0.05)
    R.y += 0.3 * ss(9.47, 9.97, X + (Z - 1.3) * 0.33) ** 2 + 0.2 * ss(1.95, 2.32, Z) ** 2
    R.groove(
        fillet([(8.69, 0.80), (8.69, 2.0), (9.33, 2.0), (9.59, 1.3), (9.59, 0.82), (9.53, 0.66), (8.87, 0.66)], 0.04),
        0.007,
        0.011,
        closed=True,
    )
    glass(R, [(8.76, 1.40), (8.76, 1.93), (9.29, 1.93), (9.5, 1.40)], 0.03, (8.97, 0.42))
    glass(R, [(7.66, 1.50), (7.66, 1.86), (8.16, 1.86), (8.16, 1.50)], 0.05)
    glass(R, [(9.57, 1.42), (9.45, 1.80), (9.48, 1.94), (9.53, 1.94), (9.73, 1.42)], 0.01)
    R.groove(fillet([(7.26, 0.72), (7.26, 1.2), (8.3, 1.2), (8.3, 0.72)], 0.03), 0.006, 0.009, closed=True)
    handle(R, 8.78, 1.22)
    handle(R, 7.6, 1.12, 0.08)
    sw = 1.08 + 0.2 * ss(7.2, 9.8, X) ** 2
    R.paint(np.minimum(Z - sw + 0.15, sw - 0.04 - Z), stripe)
    R.paint(np.minimum(Z - sw + 0.19, sw - 0.165 - Z), '#f0f1f3')
    R.build(NEAR + 0.02)
    box((8.3, 0, 1.3), (2.2, 1.1, 1.3), m.dark, 0.05)
    well(x, r, r, 0.42)
    prism(fillet([(9.67, 0.60), (9.8, 0.66), (9.86, 1.22), (9.78, 1.28)], 0.02), -0.4, 0.4, m.chrome, 0.01)
    bumper([(9.60, 0.22), (9.60, 0.60), (9.95, 0.60), (9.96, 0.30), (9.91, 0.22)])
    mark('head', 9.92, 0.49)
    box((9.9, -0.46, 0.49), (0.06, 0.16, 0.1), m.lamp, 0.014)
    box((9.77, NEAR + 0.03, 0.50), (0.07, 0.03, 0.05), m.amber, 0.01)
    for i in range(3):
        box((9.06 + i * 0.1, -0.36, 2.285 - i * 0.045), (0.045, 0.05, 0.028), m.amber, 0.008)
    cyl((7.06, -0.56, 1.0), (7.06, -0.56, 2.42), 0.042, m.chrome, 0.004)
    cyl((7.06, -0.561, 1.0), (7.06, -0.561, 1.9), 0.06, m.chrome, 0.014)
    tank(7.34, 8.26, 0.46, 0.185, m.alu)
    for z in (0.30, 0.46):
        box((9.38, NEAR + 0.05, z), (0.40, 0.05, 0.022), m.steel, 0.004)
    box((9.38, NEAR + 0.16, 0.44), (0.50, 0.12, 0.40), m.plastic, 0.02)
    mirror(9.61, 1.58, 0.34, m.chrome)
    wheel(x, r, 'steer', '#d6d8dc')


def us_medium(col, stripe=None):
    """Short sloping hood of a delivery truck."""
    m = M()
    x, r = 8.919, 0.47
    out = [
        (7.16, 0.86),
        (7.16, 2.36, 0.10),
        (7.34, 2.48, 0.14),
        (7.84, 2.46, 0.2),
        (8.38, 1.80, 0.05),
        (9.2, 1.60, 0.3),
        (9.78, 1.36, 0.2),
        (9.90, 0.80, 0.05),
        (9.86, 0.62, 0.02),
    ]
    out += [(*p, 0) for p in arch(x, 0.58, 0.47, 18, 150)] + [(8.22, 0.62, 0.03), (7.20, 0.62, 0.03)]
    R = Relief(fillet(out, 0), 0.0076, col, 0.2, 0.26, 1)
    X, Z = R.X, R.Z
    R.edge(0.07)
    R.y += 0.16 * ss(8.34, 8.5, X) * ss(1.16, 1.34, Z) + 0.22 * ss(1.3, 1.7, Z) ** 2 * ss(8.3, 8.5, X)
    R.y += 0.35 * ss(9.4, 10.0, X) ** 2 + 0.2 * ss(2.1, 2.5, Z) ** 2
    fl = np.abs(np.hypot(X - x, Z - 0.47) - 0.62)
    R.y -= 0.05 * np.exp(-((fl / 0.07) ** 2)) * ss(8.1, 8.3, X)
    R.groove(
        fillet([(7.30, 0.72), (7.30, 2.28), (7.82, 2.28), (8.28, 1.68), (8.28, 0.98), (8.2, 0.72)], 0.05),
        0.008,
        0.012,
        closed=True,
    )
    glass(R, [(7.40, 1.60), (7.40, 2.20), (7.78, 2.20), (8.20, 1.62)], 0.04, (7.62, 0.46))
    glass(R, [(8.27, 1.82), (7.86, 2.33), (7.90, 2.37), (8.33, 1.85)], 0.006)
    if stripe:
        sw = 1.12 + 0.1 * ss(7.1, 9.9, X)
        R.paint(np.minimum(Z - sw, sw + 0.16 - Z), stripe).paint(np.minimum(Z - sw + 0.09, sw - 0.04 - Z), '#27313c')
    handle(R, 7.40, 1.42, 0.12, '#0d0e10', 0)
    R.groove([(8.36, 1.78), (8.38, 1.1), (8.36, 0.98)], 0.008)
    d = R.rect(8.60, 1.30, 8.84, 1.42, 0.03)
    R.paint(d, '#0b0c0e', metal=0, coat=0).sink(d, 0.03, 0.02)
    for i in range(4):
        R.paint(0.005 - np.abs(Z - 1.325 - i * 0.025) + np.minimum(d, 0), '#4a4d52')
    lens_ = R.sdf(fillet([(9.46, 1.02), (9.50, 1.22), (9.83, 1.16), (9.90, 0.98)], 0.04))
    R.paint(lens_ + 0.012, '#0b0c0e', metal=0).paint(lens_, '#c8d2dc', metal=0.4, rough=0.1, coat=1, emit=0.1)
    mark('head', 9.72, 1.08)
    R.paint(R.disc(9.72, 1.08, 0.055), '#f7faff', metal=0.2, emit=0.4, soft=0.02)
    R.paint(np.minimum(lens_, 9.56 - X), '#ff9010', metal=0, emit=0.25)
    R.build(NEAR + 0.02)
    box((7.55, 0, 1.35), (0.7, 1.1, 1.5), m.dark, 0.05)
    well(x, r, r, 0.58)
    prism(
        fillet([(9.40, 0.36), (9.40, 0.66), (9.95, 0.70), (9.96, 0.44), (9.90, 0.36)], 0.05),
        NEAR + 0.05,
        0.6,
        m.plastic,
        0.04,
    )
    for i in range(3):
        box((7.5 + i * 0.12, -0.36, 2.50 - i * 0.006), (0.05, 0.05, 0.03), m.amber, 0.008)
    tank(7.26, 7.98, 0.42, 0.16, m.alu, straps=2)
    box((8.1, NEAR + 0.05, 0.40), (0.18, 0.08, 0.3), m.plastic, 0.01)
    mirror(8.26, 1.86, 0.34, w=0.08)
    wheel(x, r, 'steer', '#dcdee1', bright=0.5)


def eu_cab(x0, x1, H, x, r, col, stripe, sleeper=True, lo=0.33):
    """Upright European cab: door over the wheel, steps in the dark bumper, raised roof."""
    m = M()
    w, g = x1 - x0, r * 1.22  # g: radius of the arch
    zf = r + g + 0.07  # lower edge of the painted cab
    zw = zf + 0.66  # window sill
    zt = zw + 0.66  # top of the window
    a = math.degrees(math.asin((lo - r) / g))
    out = [
        (x0, lo + 0.06, 0.03),
        (x0, H - 0.16, 0.08),
        (x0 + 0.14, H - 0.03, 0.14),
        (x1 - w * 0.46, H, 0.3),
        (x1 - 0.30, zt + 0.26, 0.22),
        (x1 - 0.17, zt, 0.05),
        (x1 - 0.02, zw, 0.12),
        (x1, zf, 0.1),
        (x1, lo + 0.06, 0.09),
        (x1 - 0.08, lo, 0.05),
    ]
    out += [(*p, 0) for p in arch(x, g, r, a, 180 - a)] + [(x0 + 0.06, lo, 0.03)]
    R = Relief(fillet(out, 0), 0.0072, col, 0.22, 0.25, 1)
    X, Z = R.X, R.Z
    R.edge(0.05)
    R.y += 0.34 * ss(x1 - 0.36, x1 + 0.08, X + ss(zw, H, Z) * 0.24) ** 2 + 0.26 * ss(zt + 0.05, H + 0.03, Z) ** 2
    R.y += 0.02 * ss(zw - 0.1, zw - 0.5, Z)
    low = zf - 0.16 * ss(x + g, x1, X) - Z
    R.paint(low, '#191b1e', metal=0, rough=0.42, coat=0.1).sink(low, 0.02, 0.01)
    flare = g + 0.06 - np.hypot(X - x, Z - r)
    R.paint(flare, '#191b1e', metal=0, rough=0.42, coat=0.1).sink(flare, -0.045, 0.014)
    for i, z in enumerate((lo + 0.05, lo + 0.27)):  # steps
        d = R.rect(x + g + 0.09, z, x1 - 0.33 + i * 0.02, z + 0.15, 0.03)
        R.paint(d, '#050506', coat=0).sink(d, 0.08, 0.012)
        R.paint(np.minimum(d, z + 0.03 - Z), '#a9adb2', metal=0.8, rough=0.4)
    d0, d1 = (x1 - w * 0.66 if sleeper else x0 + 0.12), x1 - 0.15
    R.groove(
        fillet(
            [
                (d0, zf + 0.01),
                (d0, zt + 0.05),
                (d1 - 0.10, zt + 0.05),
                (d1, zw),
                (d1 + 0.01, zf - 0.1),
                (x + g + 0.08, zf - 0.1),
                (x + g * 0.8, zf + 0.01),
            ],
            0.04,
        ),
        0.007,
        0.012,
        closed=True,
    )
    glass(
        R,
        [
            (d0 + 0.06, zw + 0.05),
            (d0 + 0.06, zt),
            (d1 - 0.14, zt),
            (d1 - 0.045, zw + 0.07),
            (d1 - 0.11, zw - 0.08),
            (d1 - 0.42, zw - 0.08),
            (d1 - 0.56, zw + 0.05),
        ],
        0.035,
        (d0 + 0.36, 0.52),
    )
    glass(R, [(x1 - 0.08, zw + 0.03), (x1 - 0.20, zt), (x1 - 0.13, zt + 0.02), (x1 + 0.03, zw + 0.03)], 0.006)
    if sleeper:
        R.groove([(d0 - 0.07, zf), (d0 - 0.07, H - 0.1)], 0.006, 0.009, k=0.5)
        R.groove(
            fillet(
                [(x0 + 0.09, zf + 0.06), (x0 + 0.09, zf + 0.46), (d0 - 0.14, zf + 0.46), (d0 - 0.14, zf + 0.06)], 0.03
            ),
            0.006,
            0.009,
            closed=True,
        )
    handle(R, d0 + 0.06, zw - 0.13, 0.11, '#0d0e10', 0)
    R.groove([(x0 + 0.03, zt + 0.12), (x1 - 0.2, zt + 0.12)], 0.006, 0.01, k=0.6)
    sw = zf + 0.12 + 0.26 * ss(x0, x1, X) ** 1.6
    R.paint(np.minimum(Z - sw, sw + 0.05 + 0.14 * ss(x1, x0, X) - Z), stripe)
    mark('head', x1 - 0.08, lo + 0.21)
    lens_ = R.sdf(
        fillet([(x1 - 0.26, lo + 0.10), (x1 - 0.30, lo + 0.27), (x1 + 0.02, lo + 0.33), (x1 + 0.02, lo + 0.12)], 0.03)
    )
    R.paint(lens_ + 0.014, '#08090a', rough=0.2).paint(lens_, '#aeb9c4', metal=0.5, rough=0.1, coat=1, emit=0.1).paint(
        R.disc(x1 - 0.08, lo + 0.21, 0.05), '#ffffff', emit=0.6, soft=0.02
    )
    R.paint(np.minimum(lens_, x1 - 0.205 - X), '#ff9010', metal=0, emit=0.3)
    R.build(NEAR + 0.02)
    box((x0 + w * 0.38, 0, (zf + H) / 2 - 0.1), (w * 0.62, 1.05, H - zf - 0.4), m.dark, 0.05)
    well(x, r, r, g)
    prism(
        fillet([(x1 - 0.22, zt + 0.06), (x1 - 0.22, zt + 0.13), (x1 + 0.02, zt - 0.02), (x1 + 0.02, zt - 0.07)], 0.012),
        -0.52,
        0.52,
        mat('#14171b', rough=0.2, coat=1),
        0.008,
    )
    tube([(x1 - 0.14, NEAR, zt - 0.02), (x1 - 0.02, NEAR - 0.1, zt - 0.03)], 0.014, m.plastic, False)
    for z0, h in ((zw + 0.16, 0.42), (zw - 0.02, 0.15)):
        prism(
            fillet([(x1 - 0.09, z0), (x1 - 0.10, z0 + h), (x1 - 0.015, z0 + h), (x1 + 0.0, z0)], 0.028),
            NEAR - 0.13,
            NEAR - 0.02,
            m.plastic,
            0.02,
        )
    wheel(x, r, 'steer', '#cfd2d6')


# ---------------------------------------------------------------- the lorries
def wedge(R, pts, col, k=1, **kw):
    R.paint(R.sdf(pts), col, k=k, **kw)


def us_tir_1_uzunburun():
    m = M()

    def art(R):
        u = 1.05 + 0.12 * np.sin((R.X - 1) * 0.55)
        R.paint(np.minimum(R.Z - u, u + 0.20 + 0.1 * np.cos(R.X * 0.5) - R.Z), '#a51c22')
        R.paint(np.minimum(R.Z - u + 0.075, u - 0.025 - R.Z), '#2a3038')

    box_body(0.03, 0.68, 6.93, 2.37, '#e6e8ea', art=art, every=0.345)
    tape(0.1, 6.85, 0.705)
    markers([0.1, 3.5, 6.85], 2.35)
    chassis(0.1, 2.9, 0.60, 0.08)
    chassis(5.2, 9.7, 0.43, 0.10)
    rear(0.03, 0.56)
    for x in (1.652, 2.296):
        axle(x, 0.245)
        wheel(x, 0.245)
    for x in (5.845, 6.529):
        axle(x, 0.258)
        wheel(x, 0.258)
    mudflap(1.345, 0.07, 0.6)
    mudflap(5.53, 0.07, 0.5)
    landing_gear(4.9, 0.68)
    under(0.12, 2.9, 0.56, 0.69)
    bogie((1.652, 2.296), 0.245, 0.6)
    bogie((5.845, 6.529), 0.258, 0.42)
    skirt(2.72, 4.72, 0.22, 0.68, '#d9dcdf')
    prism([(5.5, 0.47), (5.7, 0.67), (6.7, 0.67), (6.9, 0.47)], -0.4, 0.4, m.frame, 0.01)
    tube([(6.9, -0.2, 1.0), (6.96, -0.25, 0.8), (7.0, -0.2, 0.95)], 0.012, mat('#b01a1a'))
    us_long('#a3141c', '#1a1d22')


def reefer(x, z0, z1, w=0.34):
    """Cooling unit on the trailer's nose."""
    m = M()
    R = Relief(fillet([(x, z0), (x, z1), (x + w, z1 - 0.05), (x + w, z0 + 0.06)], 0.05), 0.007, '#e9ebed', 0, 0.35, 0.5)
    R.edge(0.04)
    for i in range(9):
        d = R.rect(x + 0.05, z0 + 0.14 + i * 0.045, x + w - 0.06, z0 + 0.165 + i * 0.045, 0.01)
        R.paint(d, '#15181b').sink(d, 0.02, 0.01)
    R.paint(R.rect(x + 0.05, z1 - 0.24, x + w - 0.06, z1 - 0.13, 0.015), '#23282e', rough=0.2)
    R.build(-0.5)
    box((x + w / 2, 0, (z0 + z1) / 2), (w - 0.04, 0.9, z1 - z0 - 0.1), m.plastic, 0.02)


def us_tir_2_frigo():
    m = M()

    def art(R):
        X, Z = R.X, R.Z
        c = 0.98 + 0.80 * ss(2.2, 7.6, X) ** 1.2
        R.paint(c - Z, '#0d6e8c').paint(c - 0.16 - Z, '#0a4d69').paint(
            np.minimum(c + 0.07 - Z, Z - c - 0.03), '#f08a1c'
        )
        k = Z < 1.02
        R.paint(1.02 - Z, '#c3c7cc', metal=0.85, rough=0.3, coat=0)
        R.y += np.where(k, 0.01 * np.cos(Z * 2 * math.pi / 0.042), 0)

    box_body(0.03, 0.83, 6.72, 2.735, '#eff1f2', art=art, every=0.42, rivets=False)
    tape(0.1, 6.65, 0.855)
    markers([0.1, 3.4, 6.65], 2.715)
    reefer(6.72, 1.55, 2.66)
    chassis(0.1, 2.6, 0.74, 0.1)
    chassis(4.3, 9.1, 0.52, 0.11)
    rear(0.03, 0.62)
    for x in (1.129, 1.80):
        axle(x, 0.31)
        wheel(x, 0.31)
    for x in (4.95, 5.62):
        axle(x, 0.32)
        wheel(x, 0.32)
    mudflap(0.72, 0.05, 0.74)
    mudflap(4.56, 0.05, 0.62)
    landing_gear(4.1, 0.83)
    under(0.12, 2.6, 0.7, 0.84)
    bogie((1.129, 1.80), 0.31, 0.74)
    bogie((4.95, 5.62), 0.32, 0.52)
    tank(2.62, 3.3, 0.56, 0.17, m.alu, -0.46, 2)
    prism([(4.5, 0.56), (4.75, 0.82), (5.85, 0.82), (6.1, 0.56)], -0.4, 0.4, m.frame, 0.01)
    us_cabover('#0d5f7c', '#f08a1c')


def us_kamyon_kutu():
    def art(R):
        X, Z = R.X, R.Z
        c = 1.25 + 0.75 * ss(1.0, 7.0, X)
        R.paint(c - Z, '#f2a71b').paint(np.minimum(c + 0.16 - Z, Z - c - 0.07), '#27313c')

    box_body(0.22, 0.80, 7.07, 3.80, '#f1f2f2', art=art, every=0.57)
    tape(0.3, 7.0, 0.83)
    markers([0.3, 3.6, 6.98], 3.77, w=0.05, h=0.022)
    chassis(0.25, 9.5, 0.66, 0.12)
    rear(0.22, 0.62)
    x = 3.153
    axle(x, 0.46)
    wheel(x, 0.46, rim='#dcdee1', bright=0.5)
    mudflap(2.64, 0.09, 0.74)
    under(0.3, 7.1, 0.7, 0.81)
    bogie((x,), 0.46, 0.66)
    toolbox(4.3, 5.5, 0.36, 0.74)
    toolbox(5.6, 6.5, 0.36, 0.74, '#24272b')
    skirt(0.5, 2.45, 0.42, 0.76, '#33373c')
    us_medium('#eceeef', '#f2a71b')


def eu_tir_tenteli():
    m = M()
    x0, x1, z0, z1 = 0.03, 7.68, 0.80, 3.33
    R = Relief([(x0, z0), (x1, z0), (x1, z1), (x0, z1)], 0.0085, '#1d4f8f', 0, 0.42, 0.25)
    X, Z = R.X, R.Z
    mark('cargo', x0, z1, x1, z0)
    # curtain: hanging folds, deeper near the straps
    ph = X * 2 * math.pi / 0.34
    R.y += (
        0.014 * np.cos(ph) * (0.5 + 0.5 * ss(z1, z0, Z))
        + 0.007 * np.cos(ph * 2.37 + Z * 1.3)
        + 0.01 * np.sin(X * 2.1 + Z * 0.8)
    )
    wedge(R, [(1.1, z0), (3.3, z1), (4.5, z1), (2.3, z0)], '#e9ebee')
    wedge(R, [(2.55, z0), (4.75, z1), (5.05, z1), (2.85, z0)], '#f07e1d')
    wedge(R, [(0.65, z0), (2.85, z1), (3.05, z1), (0.85, z0)], '#f07e1d')
    for i in range(22):
        x = 0.21 + i * 0.34
        R.paint(np.minimum(0.013 - np.abs(X - x), 0.52 - (Z - z0)), '#0f1216').sink(
            np.minimum(0.013 - np.abs(X - x), 0.52 - (Z - z0)), -0.012, 0.005
        )
        d = R.rect(x - 0.024, z0 + 0.15, x + 0.024, z0 + 0.22, 0.008)
        R.paint(d, '#c9ccd0', metal=0.9, rough=0.3).sink(d, -0.02, 0.006)
    for d, w, c in (
        (z1 - Z, 0.085, '#c9cdd2'),
        (Z - z0, 0.075, '#c9cdd2'),
        (X - x0, 0.07, '#d7dade'),
        (x1 - X, 0.08, '#d7dade'),
    ):
        R.paint(w - d, c, metal=0.7, rough=0.35, coat=0).sink(w - d, -0.03, 0.008).paint(
            0.005 - np.abs(d - w), '#14171b', k=0.7
        )
    R.build(NEAR)
    box(((x0 + x1) / 2, 0.02, (z0 + z1) / 2), (x1 - x0 - 0.02, 1.26, z1 - z0 - 0.02), m.steel, 0.01)
    for i in range(15):
        box((0.3 + i * 0.52, NEAR - 0.035, z0 + 0.037), (0.13, 0.004, 0.022), mat('#f3c21b', rough=0.3, emit=0.1), 0)
    chassis(0.1, 7.2, 0.70, 0.12)
    chassis(5.2, 9.6, 0.56, 0.12)
    rear(0.03, 0.62)
    r = 0.355
    for x in (1.843, 2.668, 3.58):
        axle(x, r)
        wheel(x, r, 'steer', '#c9ccd0')
        fender(x, r + 0.05, r, a0=165, a1=15)
    axle(6.009, 0.37)
    wheel(6.009, 0.37)
    fender(6.009, 0.43, 0.37, a0=178, a1=2)
    mudflap(1.43, 0.1, 0.7)
    side_guard(4.1, 5.2, (0.36, 0.54))
    landing_gear(5.28, 0.8)
    under(0.12, 7.2, 0.74, 0.82)
    bogie((1.843, 2.668, 3.58), r, 0.7)
    bogie((6.009,), 0.37, 0.56)
    toolbox(0.45, 1.2, 0.34, 0.66, '#24272b')
    toolbox(6.56, 7.0, 0.3, 0.72, '#24272b')
    tank(7.04, 7.74, 0.50, 0.21, m.alu, -0.42, 2)
    eu_cab(7.84, 9.93, 3.16, 8.736, 0.395, '#1d4f8f', '#f07e1d')


def eu_tir_tanker():
    m = M()
    # elliptical polished tank with domed ends
    x0, x1, zc, ry, rz = 0.50, 7.0, 1.78, 0.66, 0.72
    mark('cargo', x0, zc + rz, x1, zc - rz)
    tankm = mat('#d9dce0', metal=1, rough=0.2, brushed=0.015, scale=6)
    band = mat('#b9141b', rough=0.3, coat=1)
    n, k = 80, 120

    def shell(xa, xb, grow, mtl, dome=True, sector=(0, 120)):
        v, f = [], []
        ring_ = []
        for i in range(n + 1):
            u = i / n
            x = xa + (xb - xa) * (u + 0.13 * math.sin(2 * math.pi * u) * -1 if dome else u)
            e = min(1, min(x - x0, x1 - x) / 0.30)
            s = (1 - (1 - max(e, 0)) ** 2.6) ** (1 / 2.6) if dome else 1
            ring_.append((x, s))
        for x, s in ring_:
            for j in range(k):
                a = 2 * math.pi * j / k
                q = (abs(math.cos(a)) ** 2.5 + abs(math.sin(a)) ** 2.5) ** (-1 / 2.5)
                v.append((x, math.cos(a) * q * (ry + grow) * s, zc + math.sin(a) * q * (rz + grow) * s))
        for i in range(n):
            for j in range(*sector):
                f.append((i * k + j, i * k + (j + 1) % k, (i + 1) * k + (j + 1) % k, (i + 1) * k + j))
        mesh(v, f, mtl, 0, 60)

    shell(x0 + 0.002, x1 - 0.002, 0, tankm)
    for x in (1.2, 2.1, 3.0, 3.9, 4.8, 5.7, 6.4):
        shell(x - 0.022, x + 0.022, 0.012, m.alu, False)
    shell(1.225, 6.375, 0.008, band, False, (55, 63))
    shell(1.225, 6.375, 0.008, mat('#20262d', rough=0.3, coat=1), False, (64, 65))
    # walkway, rail, lids, ladder
    top = zc + rz
    box((3.75, 0, top + 0.02), (5.3, 0.5, 0.03), m.steel, 0.004)
    for z in (top + 0.14, top + 0.27):
        tube([(1.2, -0.3, z), (6.3, -0.3, z)], 0.010, m.alu, False)
    for i in range(9):
        tube([(1.2 + i * 0.6375, -0.3, top), (1.2 + i * 0.6375, -0.3, top + 0.27)], 0.009, m.alu, False)
    for i in range(5):
        cyl(
            (1.65 + i * 0.9 + (i > 3) * 0.1, 0, top),
            (1.65 + i * 0.9 + (i > 3) * 0.1, 0, top + 0.10),
            0.15,
            m.steel,
            0.02,
        )
    for s in (-0.02, 0.16):
        tube([(0.62 + s, -0.5, 0.9), (0.62 + s, -0.5, zc + 0.4), (0.80 + s, -0.32, top + 0.12)], 0.010, m.alu, False)
    for i in range(9):
        tube([(0.60, -0.5, 1.0 + i * 0.13), (0.78, -0.5, 1.0 + i * 0.13)], 0.008, m.alu, False)
    # frame, valve cabinet, hose tube
    chassis(0.5, 6.9, 0.92, 0.16)
    chassis(5.2, 9.6, 0.62, 0.12)
    for x in (1.0, 3.9, 5.9):
        prism([(x - 0.2, 0.9), (x + 0.2, 0.9), (x + 0.12, 1.25), (x - 0.12, 1.25)], -0.5, 0.5, m.frame, 0.01)
    R = Relief(fillet([(4.02, 0.42), (4.02, 0.98), (4.98, 0.98), (4.98, 0.42)], 0.03), 0.007, '#d4d7db', 0.8, 0.3, 0)
    R.edge(0.02)
    for i in range(11):
        R.groove([(4.06, 0.47 + i * 0.046), (4.94, 0.47 + i * 0.046)], 0.008, 0.008, k=0.25)
    handle(R, 4.45, 0.50, 0.1)
    R.build(NEAR + 0.03)
    box((4.5, -0.25, 0.7), (0.92, 0.6, 0.5), m.frame, 0.01)
    cyl((0.72, -0.52, 0.90), (3.9, -0.52, 0.90), 0.085, m.alu, 0.01)
    rear(0.50, 0.66)
    r = 0.39
    for x in (1.308, 2.351, 3.40):
        axle(x, r)
        wheel(x, r, 'steer', '#c9ccd0')
        fender(x, r + 0.05, r, a0=165, a1=15, m=m.alu)
    axle(5.891, 0.40)
    wheel(5.891, 0.40)
    fender(5.891, 0.46, 0.40, a0=178, a1=2)
    mudflap(0.78, 0.08, 0.7)
    landing_gear(5.16, 0.8)
    box((0.9, NEAR + 0.06, 0.98), (0.16, 0.01, 0.12), mat('#f07a12', rough=0.4, emit=0.15), 0.003)
    under(0.6, 6.9, 0.78, 0.95)
    bogie((1.308, 2.351, 3.40), r, 0.9)
    bogie((5.891,), 0.4, 0.62)
    tank(6.5, 7.5, 0.52, 0.23, m.alu, -0.42)
    eu_cab(7.62, 9.93, 3.05, 8.70, 0.42, '#eceef0', '#b9141b')


def eu_kamyon_kutu():
    m = M()

    def art(R):
        X, Z = R.X, R.Z
        c = 2.1 + 0.55 * np.sin((X - 1.2) * 0.62)
        R.paint(c - Z, '#157a5b').paint(np.minimum(c + 0.20 - Z, Z - c - 0.08), '#7fc241').paint(
            c - 0.55 - Z, '#0f5f49'
        )

    box_body(0.28, 0.78, 7.88, 4.08, '#f3f4f4', art=art, every=1.9, rivets=False)
    markers([0.4, 2.9, 5.4, 7.7], 0.72, w=0.07, h=0.03)
    chassis(0.3, 9.4, 0.66, 0.13)
    rear(0.28, 0.60)
    x = 3.198
    r = 0.46
    axle(x, r)
    wheel(x, r)
    fender(x, r + 0.06, r, a0=175, a1=5)
    mudflap(2.58, 0.08, 0.7)
    side_guard(4.0, 6.0, (0.34, 0.54))
    side_guard(0.9, 2.4, (0.34, 0.54))
    under(0.3, 7.9, 0.7, 0.8)
    bogie((x,), r, 0.66)
    tank(6.2, 7.2, 0.48, 0.21, m.alu, -0.42)
    toolbox(7.26, 7.8, 0.34, 0.76, '#24272b')
    eu_cab(8.02, 9.93, 2.98, 8.86, 0.45, '#157a5b', '#7fc241', sleeper=False)
    R = Relief(
        fillet([(8.06, 2.9), (8.06, 3.93, 0.1), (8.36, 3.90, 0.3), (9.42, 3.0, 0.1), (9.40, 2.9)], 0.02),
        0.0075,
        '#157a5b',
        0.22,
        0.25,
        1,
    )
    R.edge(0.12)
    R.y += 0.3 * ss(2.9, 4.0, R.Z) ** 2
    R.groove([(8.3, 2.9), (8.3, 3.9)], 0.006, 0.01)
    R.build(NEAR + 0.1)


def tow_truck():
    """Recovery truck; the rope hangs from the boom tip at (1.068, 2.284)."""
    m, col = M(), '#f4ae16'
    r, x = 0.45, 1.98
    chassis(0.5, 6.3, 0.62, 0.13)
    under(0.5, 4.3, 0.58, 0.75)
    axle(x, r)
    wheel(x, r, rim='#dcdee1', bright=0.5)
    well(x, r, r, 0.56)
    out = [(0.42, 0.58, 0.03), (0.42, 1.13, 0.05), (4.24, 1.13, 0.04), (4.24, 0.46, 0.04)] + [
        (*p, 0) for p in arch(x, 0.56, r, 1, 167)
    ]
    R = Relief(fillet(out, 0), 0.0075, col, 0.2, 0.26, 1)
    X, Z = R.X, R.Z
    R.edge(0.03)
    f = 0.62 - np.hypot(X - x, Z - r)
    R.sink(f, -0.05, 0.02)
    for a, b in ((2.70, 3.42), (3.50, 4.14)):
        R.groove(fillet([(a, 0.54), (a, 1.0), (b, 1.0), (b, 0.54)], 0.03), 0.007, 0.012, closed=True)
        handle(R, (a + b) / 2 - 0.05, 0.90, 0.1)
    R.groove(
        fillet([(0.55, 0.66), (0.55, 1.0), (1.2, 1.0), (1.32, 0.82), (1.36, 0.66)], 0.03), 0.007, 0.012, closed=True
    )
    st = np.minimum(np.minimum(Z - 0.70, 0.84 - Z), -0.0 - f)
    R.paint(st, '#17191c')
    R.paint(
        np.minimum(np.minimum(Z - 0.715, 0.825 - Z), np.minimum(-f, 0.045 - np.abs((X - Z) % 0.18 - 0.09))), '#f3f4f5'
    )
    R.paint(Z - 1.06, '#b9bdc2', metal=0.85, rough=0.35, coat=0)
    R.paint(R.rect(0.44, 0.88, 0.50, 1.03, 0.01), '#d0121a', coat=1, emit=0.5).paint(
        R.rect(0.44, 0.81, 0.50, 0.87, 0.01), '#ff9a18', coat=1, emit=0.4
    )
    R.build(NEAR + 0.03)
    box((2.33, 0, 0.95), (3.75, 1.1, 0.3), m.dark, 0.01)
    # deck, headboard, amber lights
    box((2.3, 0, 1.15), (3.8, 1.24, 0.035), m.alu, 0.008)
    for y in (-0.55, 0.55):
        box((4.16, y, 1.62), (0.07, 0.07, 0.95), m.frame, 0.012)
        box((4.02, y, 1.36), (0.05, 0.05, 0.42), m.frame, 0.01)
    box((4.16, 0, 2.10), (0.08, 1.2, 0.06), m.frame, 0.01)
    for z in (1.45, 1.7, 1.93):
        box((4.16, 0, z), (0.04, 1.1, 0.03), m.frame, 0.006)
    cyl((4.14, -0.55, 2.03), (4.06, -0.55, 2.01), 0.055, m.lamp, 0.012)
    # turret, boom in two stages, ram, winch with rope
    P, T = Vector((3.66, 0, 1.50)), Vector((1.135, 0, 2.30))
    d = (T - P).normalized()
    nrm = Vector((-d.z, 0, d.x))
    if nrm.z < 0:
        nrm = -nrm

    def beam(t0, t1, h0, h1, y, mt, b=0.012):
        a, c = P + d * t0, P + d * t1
        q = [a - nrm * h0, a + nrm * h0, c + nrm * h1, c - nrm * h1]
        prism([(v.x, v.z) for v in q], -y, y, mt, b)

    L = (T - P).length
    yel = mat(col, rough=0.25, coat=1, metal=0.2)
    prism(fillet([(3.0, 1.16), (3.2, 1.62), (3.80, 1.68), (3.95, 1.16)], 0.06), -0.30, -0.18, yel, 0.02)
    prism(fillet([(3.0, 1.16), (3.2, 1.62), (3.80, 1.68), (3.95, 1.16)], 0.06), 0.18, 0.30, yel, 0.02)
    beam(-0.12, L * 0.62, 0.135, 0.115, 0.16, yel)
    beam(L * 0.5, L * 0.93, 0.085, 0.08, 0.12, m.steel)
    for t in (0.1, 0.22, 0.34, 0.46):
        a = P + d * L * t
        prism(
            [(a.x + 0.05, a.z - 0.03), (a.x + 0.02, a.z + 0.07), (a.x - 0.09, a.z + 0.095), (a.x - 0.06, a.z)],
            -0.164,
            -0.15,
            mat('#17191c', rough=0.4),
            0,
        )
    beam(L * 0.60, L * 0.635, 0.125, 0.125, 0.17, m.frame)
    cyl(P + Vector((0, -0.33, 0)), P + Vector((0, 0.33, 0)), 0.055, m.alu, 0.012)
    # sheave head
    prism(
        fillet(
            [
                (T.x + 0.16, T.z - 0.13),
                (T.x + 0.16, T.z + 0.04),
                (T.x, T.z + 0.09),
                (T.x - 0.085, T.z + 0.03),
                (T.x - 0.05, T.z - 0.08),
            ],
            0.04,
        ),
        -0.12,
        -0.07,
        yel,
        0.012,
    )
    cyl(T + Vector((0, -0.16, 0)), T + Vector((0, 0.1, 0)), 0.067, m.steel, 0.012)
    cyl(T + Vector((0, -0.17, 0)), T + Vector((0, -0.1, 0)), 0.025, m.chrome, 0.006)
    cyl((3.04, -0.20, 1.18), (2.72, -0.20, 1.50), 0.062, m.frame, 0.01)
    cyl((2.72, -0.20, 1.50), (2.44, -0.20, 1.78), 0.034, m.chrome, 0.004)
    cyl((3.62, -0.36, 1.30), (3.62, 0.3, 1.30), 0.13, m.steel, 0.02)
    cyl((3.62, -0.38, 1.30), (3.62, -0.34, 1.30), 0.17, m.frame, 0.02)
    tube(
        [P + d * 0.1 + nrm * 0.18 + Vector((0, -0.06, 0)), T + nrm * 0.075 + Vector((0, -0.06, 0))],
        0.011,
        m.steel,
        False,
    )
    # folded wheel lift, chains, rear bar
    prism(fillet([(0.06, 0.40), (0.06, 0.50), (1.25, 0.60), (1.25, 0.44)], 0.02), -0.12, 0.12, m.frame, 0.014)
    box((0.12, 0, 0.50), (0.12, 1.15, 0.1), m.steel, 0.015)
    for y in (-0.52, 0.52):
        prism(
            fillet([(0.03, 0.42), (0.03, 0.78), (0.10, 0.78), (0.16, 0.56), (0.42, 0.52), (0.42, 0.42)], 0.03),
            y - 0.05,
            y + 0.05,
            yel,
            0.012,
        )
    for i in range(9):
        ring((2.18 + i * 0.055, -0.60, 1.185 + 0.01 * (i % 2)), (0, 1, 0.6 * (-1) ** i), 0.026, 0.009, m.steel, 20, 8)
    k = 0.95
    with at(6.965 - 9.96 * k, 0, 0, s=k):
        us_medium(col, '#17191c')
    # light bar
    for i, c in enumerate((m.amber, m.lamp, m.amber)):
        box((4.80 + i * 0.13, 0, 2.43), (0.125, 0.95, 0.09), c, 0.025)
    box((4.93, 0, 2.375), (0.44, 0.9, 0.03), m.plastic, 0.008)


ALL = dict(
    us_tir_1_uzunburun=239,
    us_tir_2_frigo=281,
    us_kamyon_kutu=382,
    eu_tir_tenteli=335,
    eu_tir_tanker=354,
    eu_kamyon_kutu=410,
)


def measure(name):
    """Positions as shares of the picture, y from the top; the fields are explained in lorries.ts."""
    reset()
    marks.clear()
    globals()[name]()
    h = ALL[name] / 100

    def share(x, z):
        return [round(x / 10, 4), round(1 - z / h, 4)]

    glass = np.array(marks['glass'])
    x0, y0, x1, y1 = share(*marks['cargo'][0][:2]) + share(*marks['cargo'][0][2:])
    return dict(
        oran=round(h / 10, 4),
        kasa=[y0, y1],
        kasaX=[x0, x1],
        cam=share(glass[:, 0].min(), glass[:, 1].max()) + share(glass[:, 2].max(), glass[:, 3].min()),
        far=share(*marks['head'][0]),
        stop=share(*marks['tail'][0]),
        tek=[[*share(x, r), round(r / 10, 4)] for x, r in sorted(marks['wheels'])],
    )


def render(name):
    if name == 'measures':
        with open(os.path.join(WORK, 'measures.json'), 'w') as file:
            json.dump({lorry: measure(lorry) for lorry in ALL}, file)
        return
    w, h = (700, 274) if name == 'cekici' else (1000, ALL[name])
    reset()
    (tow_truck if name == 'cekici' else globals()[name])()
    studio(w / 100, h / 100)
    ortho(w / 100, h / 100, w / 200, h / 200)
    save(shoot(w, h, 100, sat=1.12, contrast=0.25))
