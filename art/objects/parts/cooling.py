"""Radiator and intercooler."""

from objects.kit import *
from objects.parts.common import P, clamp


def core(x0, z0, x1, z1, row, col, y, pitch=0.022, rough=0.35):
    """Cooling matrix: flat tubes with folded fins between them."""
    f = Relief([(x0, z0), (x1, z0), (x1, z1), (x0, z1)], 0.0055, col, 0.85, rough)
    v = (f.Z - z0) % row
    t = row * 0.17 - np.abs(v - row / 2)
    fold = np.abs(((f.X / pitch + np.where(((f.Z - z0) // row) % 2, 0.5, 0)) % 1) - 0.5) * 2
    slope = np.abs(fold - (v / row))
    f.y += 0.05 * (1 - ss(-0.006, 0.006, t))
    f.paint(-t, '#1b1d20', k=1.0)
    f.paint(np.minimum(0.30 - slope, -t / 0.05), col, k=0.8)
    f.y -= 0.03 * ss(0.35, 0.1, slope) * (t < 0)
    f.build(y)


def fan(x, z, r, y, p, l):
    ring((x, y, z), (0, -1, 0), r, 0.03, p.black if l < 3 else p.gloss, 72, 10, 1.6)
    for i in range(9 if l < 3 else 11):
        with at(x, y, z, ry=i * 360 / (9 if l < 3 else 11)):
            o = mesh(
                [
                    (0.07, 0.03, -0.03),
                    (r * 0.6, 0.045, -0.075),
                    (r * 0.96, 0.045, -0.05),
                    (r * 0.97, -0.03, 0.04),
                    (r * 0.6, -0.045, 0.03),
                    (0.07, -0.035, 0.03),
                ],
                [(0, 1, 2, 3, 4, 5)],
                p.black,
                smooth=0,
            )
            o.modifiers.new('s', 'SOLIDIFY').thickness = 0.008
    lathe(
        [(0, 0.07), (0.08, 0.065), (0.10, 0.04), (0.10, -0.03), (0, -0.03)],
        p.black if l < 3 else p.steel,
        (x, y, z),
        (0, -1, 0),
    )
    for a in (20, 140, 260):
        a = math.radians(a)
        tube([(x, y + 0.07, z), (x + r * math.cos(a), y + 0.07, z + r * math.sin(a))], 0.014, p.black, False)


def radiator(l):
    p = P(l)
    w, h, d = [0.72, 0.78, 0.84, 0.92][l], [1.0, 1.08, 1.14, 1.22][l], [0.10, 0.15, 0.20, 0.27][l]
    tankm = [p.black, p.cast, mat('#ccd0d4', 1, 0.24, brushed=0.05), mat('#dfe2e6', 1, 0.15)][l]
    with at(0, 0, 0.10, rz=-10):
        core(-w, 0.04, w, h, 0.062 if l else 0.05, ['#6b6d70', '#9b9ea2', '#b9bcc0', '#c9ccd0'][l], -d / 2)
        box((0, 0.02, h / 2), (2 * w, d - 0.08, h - 0.06), p.dark, 0)
        for z in (0.02, h + 0.02):
            box((0, 0, z), (2 * w + 0.02, d + 0.03, 0.05), tankm if l else p.steel, 0.01)
        for s in (-1, 1):
            with at(s * (w + 0.09), 0, 0):
                prism(
                    fillet(
                        [
                            (-0.10, -d / 2 - 0.03),
                            (-0.10, d / 2 + 0.03),
                            (0.10, d / 2 + 0.01),
                            (0.13, 0),
                            (0.10, -d / 2 - 0.01),
                        ],
                        0.04,
                    ),
                    -0.02,
                    h + 0.06,
                    tankm,
                    0.025,
                    'z',
                    seg=4,
                )
                if l == 0:
                    for i in range(10):
                        box((0, -d / 2 - 0.015, 0.06 + i * h / 10), (0.16, 0.03, 0.018), p.black, 0.005)
                elif l > 1:
                    for z in (-0.02, h + 0.06):
                        tube([(-0.1, -d / 2 - 0.03, z), (0.1, -d / 2 - 0.01, z)], 0.010, p.steel, False)
        # filler neck, hoses
        x = w + 0.07
        cyl((-x, 0, h + 0.05), (-x, 0, h + 0.12), 0.07, tankm, 0.01)
        lathe(
            [(0, 0.06), (0.05, 0.06), (0.09, 0.05), (0.10, 0.0), (0.095, -0.02)],
            [p.black, p.steel, p.gloss, p.accent][l],
            (-x, 0, h + 0.13),
            (0, 0, 1),
        )
        hose = [p.rubber, mat('#1b3f94', 0, 0.35), mat('#b3151c', 0, 0.32), mat('#a9adb2', 1, 0.35, bump=1, scale=170)][
            l
        ]
        for s, z in ((-1, h - 0.16), (1, 0.16)):
            a = Vector((s * (w + 0.17), 0, z))
            cyl(a, a + Vector((s * 0.12, 0, 0)), 0.082, tankm, 0.01)
            tube(
                [
                    a + Vector((s * 0.06, 0, 0)),
                    a + Vector((s * 0.2, 0, 0)),
                    a + Vector((s * 0.32, 0, 0)),
                    a + Vector((s * 0.36, -0.06, 0.02)),
                    a + Vector((s * 0.37, -0.26, 0.04)),
                ],
                0.09,
                hose,
                hollow=0.018,
            )
            (clamp if l < 3 else lambda q, e, r, m: cyl(q - e * 0.05, q + e * 0.05, r + 0.025, p.accent, 0.01, 6))(
                a + Vector((s * 0.12, 0, 0)), Vector((s, 0, 0)), 0.092, p.steel
            )
        if l >= 2:
            r = min(w / 2 - 0.04, h / 2 - 0.1)
            for s in (-1, 1):
                fan(s * w / 2, h / 2 + 0.02, r, -d / 2 - 0.10, p, l)
                for q in (-1, 1):
                    box((s * w / 2, -d / 2 - 0.06, h / 2 + 0.02 + q * (r + 0.06)), (0.10, 0.05, 0.1), p.black, 0.01)
        for x in (-w * 0.6, w * 0.6):
            box((x, 0, -0.05), (0.1, 0.1, 0.08), p.rubber, 0.02)


def inter(l):
    p = P(l)
    w, h, d = [0.50, 0.66, 0.78, 0.90][l], [0.56, 0.66, 0.78, 0.94][l], [0.20, 0.26, 0.32, 0.40][l]
    tankm = [p.black, p.cast, mat('#ccd0d4', 1, 0.24, brushed=0.05), mat('#e3e5e8', 1, 0.12)][l]
    with at(0, 0, 0.3, rz=-8):
        core(
            -w, 0, w, h, [0.062, 0.075, 0.085, 0.095][l], ['#85888c', '#a9acb0', '#c3c6ca', '#d0d3d7'][l], -d / 2, 0.026
        )
        box((0, 0.03, h / 2), (2 * w, d - 0.10, h - 0.02), p.dark, 0)
        for z in (-0.012, h + 0.012):
            box((0, 0, z), (2 * w + 0.01, d + 0.01, 0.028), tankm if l else p.steel, 0.006)
        for s in (-1, 1):
            # cast end tank narrowing to the pipe
            v = []
            for x, hh, dd, zc in (
                (0, h / 2 + 0.02, d / 2 + 0.012, h / 2),
                (0.10, h / 2 + 0.01, d / 2 + 0.008, h / 2),
                (0.22, 0.19, 0.16, h * 0.64),
                (0.27, 0.15, 0.15, h * 0.66),
            ):
                for i in range(24):
                    t = 2 * math.pi * i / 24
                    e = 6 if x < 0.2 else 2.6
                    q = (abs(math.cos(t)) ** e + abs(math.sin(t)) ** e) ** (-1 / e)
                    v.append((s * (w + x), dd * q * math.cos(t), zc + hh * q * math.sin(t)))
            f = [
                (i * 24 + j, i * 24 + (j + 1) % 24, (i + 1) * 24 + (j + 1) % 24, (i + 1) * 24 + j)
                for i in range(3)
                for j in range(24)
            ]
            f = [q[::s] for q in f]
            mesh(v, f, tankm, smooth=50, sub=2)
            r = 0.125 + 0.012 * l
            a = Vector((s * (w + 0.24), 0, h * 0.66))
            X = Vector((s, 0, 0))
            cyl(a, a + X * 0.14, r, tankm, 0.01)
            hose = [
                p.rubber,
                mat('#1747a8', 0, 0.3, coat=0.3),
                mat('#b3151c', 0, 0.3, coat=0.3),
                mat('#15171a', 0, 0.3, coat=0.3),
            ][l]
            cyl(a + X * 0.07, a + X * 0.30, r + 0.016, hose, 0.012)
            for q in (0.12, 0.25):
                clamp(a + X * q, X, r + 0.018, p.steel if l < 3 else p.accent)
            pipe = (
                p.black
                if l == 0
                else tankm
                if l < 3
                else ramp_mat(['#3a62b8', '#8a55a8', '#d9a441', '#dcdfe3'], -0.2, 0.9)
            )
            b = a + X * 0.24
            tube(
                [
                    b,
                    b + X * 0.10,
                    b + X * 0.24,
                    b + X * 0.27 + Vector((0, 0, 0.05)),
                    b + X * 0.28 + Vector((0, 0, 0.24)),
                ],
                r,
                pipe,
                hollow=0.012,
            )
        for x in (-w * 0.7, w * 0.7):
            box((x, 0, h + 0.06), (0.07, 0.05, 0.09), p.steel, 0.01)
            bolt((x, -0.025, h + 0.07), (0, -1, 0), 0.018, p.bolt)
        for x in (-w * 0.8, w * 0.8):
            box((x, 0, -0.05), (0.1, d * 0.8, 0.06), p.rubber, 0.015)
