"""The six lorries, each named like its picture."""

from objects.kit import *
from objects.lorries.cabs import eu_cab, us_cabover, us_long, us_medium
from objects.lorries.fittings import *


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
