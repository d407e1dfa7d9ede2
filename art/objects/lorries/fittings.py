"""What lorries share: materials, wheels, glass, bodies and all that hangs on the frame."""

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
