"""The engine."""

from objects.kit import *
from objects.parts.common import P


def engine(l):
    p = P(l)
    block = p.iron if l < 2 else p.cast
    cover = [
        p.black,
        mat('#1d5fc4', 0.2, 0.36, coat=1, bump=0.15, scale=120),
        mat('#b9141b', 0.1, 0.42, bump=0.5, scale=160, coat=0.3),
        p.carbon,
    ][l]
    W, xs = 0.86, [-0.60, -0.20, 0.20, 0.60]
    with at(0.02, 0.05, 0.06, rz=41):
        # sump, block with cast ribs and bores, head, cam cover
        prism(
            fillet([(-W, 0.34), (-W * 0.96, 0.10), (-0.1, 0.04), (0.25, 0), (W * 0.9, 0), (W, 0.34)], 0.05),
            -0.30,
            0.30,
            p.cast if l else p.black,
            0.04,
        )
        box((0, 0, 0.36), (2 * W + 0.05, 0.74, 0.05), p.steel, 0.01)
        box((0, 0, 0.62), (2 * W, 0.64, 0.52), block, 0.03)
        for x in xs:
            cyl((x, -0.20, 0.40), (x, -0.20, 0.87), 0.165, block, 0.02)
        for x in (-0.40, 0, 0.40, -0.80, 0.80):
            box((x, -0.34, 0.60), (0.035, 0.08, 0.44), block, 0.012)
        box((0, -0.335, 0.47), (2 * W - 0.06, 0.05, 0.04), block, 0.01)
        box((0, 0, 0.895), (2 * W + 0.02, 0.70, 0.02), p.steel, 0.004)
        box((0, 0, 1.0), (2 * W, 0.66, 0.20), p.cast, 0.02)
        for x in np.linspace(-0.78, 0.78, 9):
            bolt((x, -0.335, 1.0), (0, -1, 0), 0.018, p.bolt)
        for y in (-0.17, 0.17):
            prism(
                fillet(
                    [
                        (y - 0.15, 1.09),
                        (y - 0.15, 1.20),
                        (y - 0.08, 1.30),
                        (y + 0.08, 1.30),
                        (y + 0.15, 1.20),
                        (y + 0.15, 1.09),
                    ],
                    0.05,
                ),
                -W + 0.02,
                W - 0.02,
                cover,
                0.03,
                'x',
                seg=5,
            )
        box((0, 0, 1.16), (1.62, 0.14, 0.10), cover if l < 3 else p.accent, 0.02)
        for i in range(5):
            for y in (-0.17, 0.17):
                box((0, y - 0.06 + i * 0.03, 1.303), (1.3, 0.012, 0.012), cover if l < 3 else p.gloss, 0.004)
        for x in xs:  # coils on the plugs
            cyl((x, 0, 1.16), (x, 0, 1.30), 0.045, p.black if l < 2 else p.gloss, 0.01)
            box((x, 0, 1.31), (0.12, 0.09, 0.05), p.black if l < 2 else p.gloss, 0.012)
        for x in np.linspace(-0.78, 0.78, 6):
            bolt((x, -0.315, 1.12), (0, -0.6, 1), 0.016, p.bolt)
        lathe(
            [(0, 0.06), (0.06, 0.055), (0.075, 0.04), (0.075, 0)],
            [p.black, p.steel, p.steel, p.accent][l],
            (0.55, -0.17, 1.30),
            (0, 0, 1),
        )
        # exhaust side towards the viewer
        ex = [
            p.iron,
            mat('#9b9ea2', 1, 0.3),
            mat('#c9ccd0', 1, 0.2),
            ramp_mat(['#c9ccd0', '#d9a441', '#8a4f9c', '#2f5fb8'], 0.35, 1.0),
        ][l]
        for x in xs:
            box((x, -0.36, 0.99), (0.24, 0.05, 0.17), p.iron if l < 2 else p.steel, 0.02)
            for s in (-0.085, 0.085):
                bolt((x + s, -0.385, 0.99 + s * 0.6), (0, -1, 0), 0.016, p.bolt)
            r = 0.078 if l == 0 else 0.066
            if l == 0:
                tube([(x, -0.36, 0.99), (x, -0.50, 0.97), (x * 0.8, -0.56, 0.86), (x * 0.5, -0.56, 0.78)], r, ex)
            else:
                tube(
                    [
                        (x, -0.36, 0.99),
                        (x, -0.58, 1.0),
                        (x * 0.98, -0.70, 0.86),
                        (x * 0.70 + 0.05, -0.68, 0.62),
                        (0.16 + x * 0.16, -0.62, 0.42),
                        (0.18 + x * 0.13, -0.60, 0.30),
                    ],
                    r,
                    ex,
                    res=14,
                )
        if l == 0:
            tube([(-0.62, -0.55, 0.80), (0, -0.57, 0.78), (0.62, -0.55, 0.80)], 0.095, ex)
            tube([(0.05, -0.57, 0.78), (0.06, -0.58, 0.6), (0.08, -0.56, 0.40), (0.1, -0.5, 0.26)], 0.10, ex)
        else:
            cyl((0.18, -0.60, 0.34), (0.24, -0.56, 0.10), 0.14, ex, 0.02, r1=0.10)
            lathe([(0, 0), (0.17, 0), (0.17, 0.03), (0, 0.03)], p.steel, (0.24, -0.56, 0.10), (0.06, 0.04, -0.24), 40)
        # intake behind: plenum or open trumpets
        for x in xs:
            tube([(x, 0.34, 1.02), (x, 0.50, 1.06), (x, 0.58, 1.2), (x, 0.58, 1.34)], 0.07, p.cast if l else p.black)
            if l == 3:
                lathe(
                    [
                        (0.062, -0.1),
                        (0.066, 0.04),
                        (0.075, 0.10),
                        (0.10, 0.15),
                        (0.115, 0.155),
                        (0.108, 0.145),
                        (0.07, 0.10),
                        (0.058, 0.0),
                    ],
                    mat('#e0b04a', 1, 0.16),
                    (x, 0.56, 1.46),
                    (0, -0.12, 1),
                    48,
                )
                lathe([(0, 0), (0.06, 0)], p.dark, (x, 0.56, 1.46), (0, -0.12, 1))
                cyl((x, 0.58, 1.26), (x, 0.57, 1.40), 0.085, p.mach, 0.01)
        if l < 3:
            cyl((-0.80, 0.56, 1.40), (0.76, 0.56, 1.40), 0.13 + 0.015 * l, p.cast if l else p.black, 0.06)
            cyl((-0.98, 0.56, 1.40), (-0.78, 0.56, 1.40), 0.10, p.mach, 0.01)
        # belt drive on the left end
        pul = [p.steel, p.steel, p.accent, p.accent][l]
        X = Vector((-1, 0, 0))
        box((-W - 0.03, 0, 0.72), (0.06, 0.60, 1.0), p.black if l < 2 else p.carbon if l == 3 else p.cast, 0.02)
        places = [((0, 0.30), 0.17), ((0.21, 0.62), 0.10), ((-0.02, 0.74), 0.085), ((-0.24, 0.58), 0.11)]
        for (y, z), r in places:
            c = Vector((-W - 0.07, y, z))
            lathe(
                [
                    (0, 0),
                    (r, 0),
                    (r + 0.012, 0.01),
                    (r - 0.008, 0.022),
                    (r - 0.008, 0.07),
                    (r + 0.012, 0.082),
                    (r, 0.09),
                    (r * 0.8, 0.09),
                    (r * 0.72, 0.06),
                    (r * 0.3, 0.06),
                    (r * 0.26, 0.10),
                    (0, 0.10),
                ],
                pul,
                c,
                X,
                56,
                smooth=30,
            )
            bolt(c + X * 0.095, X, 0.026, p.bolt)
        hull = []
        for i in range(180):
            t = 2 * math.pi * i / 180
            d = (math.cos(t), math.sin(t))
            b = max(places, key=lambda q: q[0][0] * d[0] + q[0][1] * d[1] + q[1])
            hull.append((b[0][0] + d[0] * b[1], b[0][1] + d[1] * b[1]))
        n = len(hull)
        v = [(x, y, z) for x in (-W - 0.095, -W - 0.145) for y, z in hull]
        mesh(v, [(i, (i + 1) % n, n + (i + 1) % n, n + i) for i in range(n)], p.rubber, smooth=40).modifiers.new(
            's', 'SOLIDIFY'
        ).thickness = 0.014
        # alternator, oil filter, dipstick
        cyl((-W + 0.02, -0.42, 0.62), (-W + 0.34, -0.42, 0.62), 0.12, p.cast, 0.03) if l < 2 else None
        cyl(
            (0.52, -0.34, 0.52),
            (0.56, -0.56, 0.46),
            0.085,
            [
                mat('#d8dadd', 0, 0.3, coat=0.6),
                mat('#1f62c9', 0, 0.3, coat=0.6),
                mat('#d8dadd', 0, 0.3, coat=0.6),
                p.accent,
            ][l],
            0.02,
        )
        tube([(-0.42, -0.36, 0.45), (-0.42, -0.42, 0.8), (-0.40, -0.40, 1.1)], 0.010, p.steel)
        ring((-0.40, -0.40, 1.13), (0, 1, 0), 0.028, 0.008, mat('#e8b51c', 0, 0.4), 24, 8)
