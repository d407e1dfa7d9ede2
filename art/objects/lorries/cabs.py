"""Three American cabs and a European one."""

from objects.kit import *
from objects.lorries.fittings import M, NEAR, arch, glass, handle, mark, mirror, tank, well, wheel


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
