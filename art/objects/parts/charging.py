"""The turbocharger."""

from objects.kit import *
from objects.parts.common import P, bolts, clamp


def volute(R, r0, r1, y, m, out, a0=200, turn=-335, n=26):
    """Snail of growing section with a straight outlet of length out."""
    pts, rad = [], []
    for i in range(n + 1):
        u = i / n
        t, r = math.radians(a0 + turn * u), r0 + (r1 - r0) * u
        q = R + r * 0.55
        pts.append((q * math.cos(t), y, q * math.sin(t)))
        rad.append(r)
    a, b = Vector(pts[-2]), Vector(pts[-1])
    d = (b - a).normalized()
    pts += [b + d * out * 0.5, b + d * out]
    rad += [r1, r1]
    tube(pts, 1, m, True, radii=rad, res=8)
    return b + d * out, d


def turbo(l):
    p = P(l)
    k = [0.80, 0.88, 0.96, 1.04][l]
    tint = ramp_mat(['#6b4a9a', '#2f5fb0', '#c08a3a', '#8a8078'], -0.5, 0.6) if l == 3 else p.iron
    shell = p.cast if l < 3 else mat('#e3e5e8', 1, 0.11)
    with at(0, 0, 1, rz=-14, s=k):
        # compressor side looks at the viewer
        e, d = volute(0.46, 0.10, 0.235, 0, shell, 0.42)
        cyl(e - d * 0.02, e + d * 0.10, 0.265, shell, 0.03)
        if l:
            cyl(e + d * 0.08, e + d * 0.34, 0.245, mat(['', '#1747a8', '#a8141a', '#15171a'][l], 0, 0.38), 0.02)
            clamp(e + d * 0.15, d, 0.245, p.steel)
        lathe(
            [
                (0.30, -0.10),
                (0.52, -0.06),
                (0.56, 0.02),
                (0.50, 0.12),
                (0.40, 0.20),
                (0.37, 0.30),
                (0.37, 0.40),
                (0.40, 0.42),
                (0.40, 0.48),
                (0.375, 0.50),
                (0.345, 0.48),
                (0.31, 0.38),
                (0.30, 0.10),
            ],
            shell,
            (0, 0, 0),
            (0, -1, 0),
            96,
            smooth=40,
        )
        lathe([(0, 0.02), (0.31, 0.02)], p.dark, (0, 0, 0), (0, -1, 0))
        wheelm = [p.mach, p.mach, p.mach, p.brass][l]
        lathe(
            [(0.30, 0.04), (0.2, 0.07), (0.1, 0.16), (0.06, 0.28), (0.055, 0.40), (0.03, 0.43), (0, 0.43)],
            wheelm,
            (0, 0, 0),
            (0, -1, 0),
        )
        bolt((0, -0.42, 0), (0, -1, 0), 0.035, p.steel)
        n = 6 + (l > 0)
        for j in range(2 * n):
            short = j % 2
            v, f, A, B = [], [], 12, 5
            for a in range(A):
                u = a / (A - 1) * (1 - 0.3 * short)
                for b in range(B):
                    h = 0.055 + 0.24 * u**2.4
                    t = 0.292 + 0.004 * u
                    r = h + (t - h) * b / (B - 1)
                    th = j * math.pi / n + 0.95 * (1 - u) ** 1.4 * (0.6 + 0.4 * b / (B - 1)) + 0.5 * u
                    v.append((r * math.cos(th), -0.38 + 0.33 * u, r * math.sin(th)))
            f = [
                (a * B + b, a * B + b + 1, a * B + B + b + 1, a * B + B + b) for a in range(A - 1) for b in range(B - 1)
            ]
            o = mesh(v, f, wheelm, smooth=80)
            s = o.modifiers.new('s', 'SOLIDIFY')
            s.thickness = 0.009
        # centre housing with oil flange
        lathe(
            [
                (0.5, 0.0),
                (0.56, 0.03),
                (0.56, 0.08),
                (0.5, 0.1),
                (0.30, 0.12),
                (0.24, 0.2),
                (0.24, 0.42),
                (0.34, 0.46),
                (0.46, 0.48),
                (0.46, 0.54),
                (0, 0.54),
            ],
            p.iron,
            (0, 0.02, 0),
            (0, 1, 0),
            72,
        )
        bolts(8, 0.50, (0, -0.035, 0), (0, -1, 0), 0.022, p.bolt, 0.2)
        box((0, 0.32, 0.25), (0.20, 0.16, 0.08), p.iron, 0.015)
        cyl((0, 0.32, 0.28), (0, 0.32, 0.40), 0.05, p.accent, 0.01)
        tube(
            [(0, 0.32, 0.38), (0, 0.32, 0.55), (-0.1, 0.3, 0.72), (-0.35, 0.25, 0.78)],
            0.028,
            p.steel if l < 2 else mat('#9da1a6', 1, 0.4, bump=0.8, scale=220),
        )
        # turbine side
        with at(0, 0.74, 0):
            e, d = volute(0.36, 0.11, 0.22, 0, tint, 0.30, a0=-10, turn=-300)
            box(e, (0.56, 0.34, 0.08), p.iron, 0.02)
            lathe(
                [(0.5, -0.12), (0.5, 0.12), (0.3, 0.2), (0.27, 0.42), (0.34, 0.43), (0.34, 0.49), (0.22, 0.49)],
                tint,
                (0, 0, 0),
                (0, 1, 0),
                72,
            )
        lathe([(0.47, -0.03), (0.52, -0.012), (0.52, 0.012), (0.47, 0.03)], p.steel, (0, 0.55, 0), (0, 1, 0), 72)
        # wastegate can with rod
        with at(-0.62, 0.25, 0.40, ry=-20):
            lathe(
                [
                    (0, 0),
                    (0.15, 0),
                    (0.17, 0.02),
                    (0.17, 0.08),
                    (0.19, 0.09),
                    (0.19, 0.11),
                    (0.17, 0.12),
                    (0.16, 0.2),
                    (0.08, 0.24),
                    (0, 0.24),
                ],
                p.accent if l else p.black,
                (0, -0.06, 0),
                (0, -1, 0),
            )
            cyl((0, -0.06, 0), (0, 0.48, 0), 0.018, p.steel)
        tube(
            [(-0.62, -0.05, 0.40), (-0.60, -0.22, 0.56), (-0.40, -0.2, 0.68), (-0.1, -0.08, 0.66)],
            0.022,
            mat('#b5151c' if l > 1 else '#17181a', 0, 0.4),
        )
