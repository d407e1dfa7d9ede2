"""Engine, gearbox, shafts, exhaust, tank and coolers."""

from objects.kit import *
from objects.chassis.running_gear import TRACK


def header(xs, y, s, end, m, z=0.05):
    for x in xs:
        tube(
            [(x, y, z + 0.15), (x, y + s * 0.26, z + 0.15), (x + (end[0] - x) * 0.4, y + s * 0.36, z), end],
            0.062,
            m.pipe,
        )


def engine(c, m):
    """Seen from above, crank along x, belt end at -x. Returns the half length and the exhaust ends."""
    n, kind = c['cylinders'], c['kind']
    ends = []
    if kind == 'I':
        L = 0.36 * n + 0.30
        box((0, 0, 0), (L, 0.74, 0.7), m.cast, 0.05)
        prism(
            fillet([(-L / 2 + 0.04, -0.33), (L / 2 - 0.04, -0.33), (L / 2 - 0.04, 0.33), (-L / 2 + 0.04, 0.33)], 0.09),
            0.35,
            0.60,
            m.accent,
            0.06,
            'z',
            seg=5,
        )
        xs = [(i - (n - 1) / 2) * 0.36 for i in range(n)]
        box((0, 0, 0.60), (L - 0.3, 0.16, 0.05), m.black, 0.02)
        for x in xs:
            box((x, 0, 0.64), (0.15, 0.22, 0.08), m.black, 0.025)
            tube([(x, 0.34, 0.35), (x, 0.62, 0.42), (x, 0.80, 0.46)], 0.075, m.cast)
        cyl((-L / 2 + 0.1, 0.90, 0.46), (L / 2 - 0.05, 0.90, 0.46), 0.16, m.cast, 0.07)
        ends.append((L / 2 + 0.12, -0.78, -0.05))
        header(xs, -0.36, -1, ends[0], m)
        cyl((0.25, -0.20, 0.58), (0.25, -0.20, 0.67), 0.085, m.black, 0.015)
    elif kind == 'R':
        L = 1.4
        for i in range(5):  # two rotor housings between three iron plates
            x = (i - 2) * 0.27
            r = 0.5 if i % 2 else 0.54
            cyl((x - 0.125, 0, 0), (x + 0.125, 0, 0), r, m.accent if i % 2 else m.cast, 0.03)
        for x in (-0.27, 0.27):
            tube([(x, 0.1, 0.5), (x, 0.45, 0.62), (x, 0.78, 0.46)], 0.085, m.alu)
            bolt((x, -0.2, 0.46), (0, -0.4, 1), 0.05, m.steel)
        cyl((-0.55, 0.86, 0.44), (0.6, 0.86, 0.44), 0.17, m.alu, 0.07)
        ends.append((L / 2 + 0.12, -0.78, -0.05))
        header((-0.27, 0.27), -0.42, -1, ends[0], m)
    elif kind == 'V':
        k = n // 2
        L = 0.40 * k + 0.30
        xs = [(i - (k - 1) / 2) * 0.40 for i in range(k)]
        box((0, 0, -0.1), (L, 0.9, 0.6), m.cast, 0.05)
        for s in (-1, 1):
            with at(0, s * 0.56, 0.22, rx=-s * 32):
                box((0, 0, 0), (L, 0.50, 0.36), m.cast, 0.04)
                prism(
                    fillet(
                        [(-L / 2 + 0.03, -0.23), (L / 2 - 0.03, -0.23), (L / 2 - 0.03, 0.23), (-L / 2 + 0.03, 0.23)],
                        0.07,
                    ),
                    0.18,
                    0.34,
                    m.accent,
                    0.05,
                    'z',
                    seg=5,
                )
                for x in xs:
                    box((x, 0, 0.36), (0.14, 0.17, 0.07), m.black, 0.02)
                for x in np.linspace(-L / 2 + 0.12, L / 2 - 0.12, 5):
                    bolt((x, 0.20, 0.32), (0, 0, 1), 0.02, m.steel)
            for x in xs:
                tube([(x, s * 0.34, 0.42), (x, s * 0.26, 0.62), (x, 0, 0.66)], 0.075, m.alu)
            e = (L / 2 + 0.10, s * 1.06, -0.1)
            header(xs, s * 0.72, s, e, m, 0)
            ends.append(e)
        prism(
            fillet([(-L / 2 + 0.12, -0.20), (L / 2 - 0.1, -0.20), (L / 2 - 0.1, 0.20), (-L / 2 + 0.12, 0.20)], 0.12),
            0.60,
            0.84,
            m.alu,
            0.07,
            'z',
            seg=5,
        )
        for y in (-0.08, 0, 0.08):
            box((0.02, y, 0.84), (L - 0.6, 0.025, 0.03), m.black, 0.008)
        cyl((-L / 2 + 0.14, 0, 0.70), (-L / 2 - 0.16, 0, 0.70), 0.15, m.black, 0.02)
    else:
        k = n // 2
        L = 0.44 * k + 0.25
        xs = [(i - (k - 1) / 2) * 0.44 for i in range(k)]
        box((0, 0, 0), (L, 0.62, 0.55), m.cast, 0.06)
        for s in (-1, 1):
            for x in xs:
                for j in range(6):
                    cyl((x, s * (0.36 + j * 0.075), 0), (x, s * (0.385 + j * 0.075), 0), 0.205, m.iron, 0.004, 40)
            box((0, s * 0.94, 0), (L - 0.05, 0.26, 0.44), m.cast, 0.04)
            prism(
                fillet(
                    [
                        (-L / 2 + 0.05, s * 1.05),
                        (L / 2 - 0.05, s * 1.05),
                        (L / 2 - 0.05, s * 1.27),
                        (-L / 2 + 0.05, s * 1.27),
                    ],
                    0.06,
                ),
                -0.18,
                0.20,
                m.accent,
                0.04,
                'z',
            )
            for x in xs:
                tube([(x, s * 0.90, 0.25), (x, s * 0.74, 0.48), (x, s * 0.44, 0.55)], 0.07, m.alu)
            cyl((-L / 2 + 0.12, s * 0.42, 0.55), (L / 2 - 0.12, s * 0.42, 0.55), 0.12, m.alu, 0.05)
            e = (L / 2 + 0.14, s * 0.98, -0.30)
            header(xs, s * 0.95, s, e, m, -0.3)
            ends.append(e)
        if c.get('airCooled'):
            cyl((0, 0, 0.30), (0, 0, 0.62), 0.34, m.black, 0.03, 64)
            ring((0, 0, 0.62), (0, 0, 1), 0.34, 0.035, m.alu, 64)
            for i in range(11):
                with at(0, 0, 0.64, rz=i * 360 / 11):
                    mesh(
                        [(0.08, -0.03, 0.02), (0.31, -0.06, 0.03), (0.31, 0.05, -0.04), (0.08, 0.03, -0.03)],
                        [(0, 1, 2, 3)],
                        m.accent,
                        smooth=0,
                    )
            cyl((0, 0, 0.6), (0, 0, 0.72), 0.09, m.alu, 0.02)
        else:
            box((0, 0, 0.56), (L - 0.3, 0.56, 0.26), m.black, 0.08)
            for y in (-0.14, 0, 0.14):
                box((0, y, 0.70), (L - 0.55, 0.05, 0.03), m.accent, 0.01)
    for y, r in ((0, 0.26), (0.33, 0.13), (-0.30, 0.15)):  # belt drive
        cyl((-L / 2 - 0.04, y, 0), (-L / 2 - 0.15, y, 0), r, m.steel, 0.02)
    box((-L / 2 - 0.095, 0.02, 0.14), (0.07, 0.66, 0.05), m.rubber, 0.01)
    return L / 2, ends


def gearbox(x0, x1, m):
    """From the clutch bell at x0 to the output at x1."""
    d = 1 if x1 > x0 else -1
    L = abs(x1 - x0)
    lathe(
        [
            (0, 0),
            (0.52, 0),
            (0.54, 0.07),
            (0.46, 0.14),
            (0.33, 0.46),
            (0.30, 0.60),
            (0.30, L - 0.42),
            (0.20, L - 0.16),
            (0.14, L),
            (0, L),
        ],
        m.cast,
        (x0, 0, 0),
        (d, 0, 0),
        64,
        smooth=30,
    )
    for i in range(4):
        lathe(
            [(0.30, -0.015), (0.335, -0.01), (0.335, 0.01), (0.30, 0.015)],
            m.cast,
            (x0 + d * (0.70 + i * (L - 1.2) / 3.2), 0, 0),
            (1, 0, 0),
            48,
        )
    for a in range(10):
        t = a * math.pi / 5
        bolt((x0 + d * 0.08, 0.50 * math.cos(t), 0.50 * math.sin(t)), (d, 0, 0), 0.03, m.steel)
    box((x0 + d * L * 0.55, 0, 0.30), (0.34, 0.26, 0.10), m.alu, 0.03)


def shaft(x0, x1, m):
    cyl((x0, 0, 0), (x1, 0, 0), 0.095, m.steel, 0.01)
    for x in (x0, x1, (x0 + x1) / 2):
        cyl((x - 0.09, 0, 0), (x + 0.09, 0, 0), 0.15, m.iron, 0.03)


def driven(x, m, case=True):
    if case:
        lathe(
            [(0, -0.36), (0.14, -0.34), (0.30, -0.14), (0.33, 0), (0.30, 0.14), (0.14, 0.34), (0, 0.36)],
            m.cast,
            (x, 0, 0),
            (0, 1, 0),
            56,
            smooth=50,
        )
        for i in range(5):
            box((x + 0.20, -0.16 + i * 0.08, 0), (0.24, 0.02, 0.42), m.cast, 0.006)
    for s in (-1, 1):
        cyl((x, s * 0.30, 0), (x, s * (TRACK - 0.45), 0), 0.058, m.steel, 0.01)
        for y, r in ((0.46, 0.13), (TRACK - 0.56, 0.13)):
            lathe(
                [
                    (0.06, -0.14),
                    (0.09, -0.12),
                    (0.075, -0.08),
                    (0.11, -0.05),
                    (0.09, -0.01),
                    (0.13, 0.03),
                    (0.13, 0.13),
                    (0.06, 0.14),
                ],
                m.black,
                (x, s * y, 0),
                (0, s if y > 1 else -s, 0),
                40,
            )


def exhaust(ends, x_end, m, lane):
    """Pipes from the collectors through silencers to the tail."""
    two = len(ends) > 1
    for i, e in enumerate(ends):
        s = (1 if e[1] > 0 else -1) if two else -1
        y = s * lane
        tube(
            [
                e,
                (e[0] + 0.3, e[1], -0.12),
                (e[0] + 0.8, y, -0.12),
                (e[0] + 1.2, y, -0.12),
                (x_end - 1.8, y, -0.12),
                (x_end - 1.3, y, -0.1),
                (x_end - 1.05, s * 1.05, -0.08),
                (x_end - 0.85, s * 1.22, -0.05),
            ],
            0.078,
            m.pipe,
        )
        if x_end - e[0] > 5:
            cyl((e[0] + 1.5, y, -0.10), (e[0] + 2.2, y, -0.10), 0.16, m.steel, 0.07)
        z = -0.05
        cyl((x_end - 0.95, s * 1.22, z), (x_end - 0.2, s * 1.22, z), 0.25, m.steel, 0.08)
        for o in (-0.12, 0.12) if two else (0,):
            tube([(x_end - 0.25, s * 1.22 + o, z), (x_end + 0.42, s * 1.22 + o, z)], 0.085, m.alu, False, hollow=0.015)


def tank(x, m, w=1.5, l=0.85):
    prism(
        fillet([(x - l / 2, -w / 2), (x + l / 2, -w / 2), (x + l / 2, w / 2), (x - l / 2, w / 2)], 0.16),
        -0.10,
        0.26,
        m.black,
        0.07,
        'z',
        seg=5,
    )
    for y in (-w * 0.3, w * 0.3):
        box((x, y, 0.265), (l + 0.03, 0.07, 0.02), m.steel, 0.006)
    cyl((x, 0, 0.24), (x, 0, 0.31), 0.15, m.alu, 0.02)
    tube([(x, w * 0.42, 0.2), (x + 0.1, w * 0.62, 0.3), (x + 0.35, w * 0.9, 0.4)], 0.06, m.black)


def cooler(x, y, length, deep, tanks, m, z=0.05):
    """A finned core lying across the car between two tanks."""
    box((x, y, z), (deep - 0.04, length, 0.26), m.black, 0.01)
    for v in np.arange(-length / 2, length / 2, 0.05):
        box((x, y + v, z + 0.02), (deep, 0.022, 0.28), m.alu, 0)
    for s in (-1, 1):
        box((x + s * deep / 2, y, z + 0.03), (0.04, length, 0.3), m.iron, 0.008)
        box((x, y + s * length / 2, z + 0.02), (deep + 0.08, 0.15, 0.34), tanks, 0.04)


def cooling(c, m):
    for y, length in ((-1, 0.8), (1, 0.8)) if c.get('twinRadiators') else ((0, 1.8),):
        cooler(2.0 if y else 2.24, y, length, 0.4, m.black, m, 0.18)
    if c['engine'] == 'front' and not c.get('twinRadiators'):
        for s in (-1, 1):
            tube(
                [(2.3, s * 0.8, 0.2), (2.7, s * 0.78, 0.22), (2.9, s * 0.35, 0.2), (3.5, s * 0.25, 0.1)],
                0.055,
                m.rubber,
            )
    place = c.get('intercooler')
    if place == 'front':
        cooler(1.42, 0, 1.5, 0.34, m.accent, m, 0.18)
        for s in (-1, 1):
            tube(
                [
                    (1.42, s * 0.8, 0.2),
                    (1.45, s * 1.15, 0.2),
                    (2.0, s * 1.2, 0.22),
                    (2.7, s * 1.1, 0.3),
                    (2.95, s * 0.62, 0.42),
                    (3.5, s * 0.6, 0.4),
                ],
                0.07,
                m.alu,
            )
    elif place == 'top':
        with at(4.15, 1.33, 0.6, rz=90):
            cooler(0, 0, 0.8, 0.44, m.accent, m)
    elif place == 'rearSides':
        for s in (-1, 1):
            with at(11.75, s * 1.4, 0.5, rz=90):
                cooler(0, 0, 0.85, 0.42, m.accent, m)


def turbo(x, y, m):
    for dx, housing in ((-0.11, m.alu), (0.11, m.iron)):
        ring((x + dx, y, 0.22), (1, 0, 0), 0.13, 0.09, housing, 32)
    cyl((x - 0.32, y, 0.22), (x + 0.24, y, 0.22), 0.085, m.steel)
