"""Clutch and gearbox."""

from objects.kit import *
from objects.parts.common import P, bolts


def disc(l, R, puck, p, y=0):
    """Friction disc with damper springs and a splined hub, facing the viewer."""
    f = Relief(fillet(circle(120, R)), 0.0062, '#9a9da1', 1, 0.32)
    q, t = np.hypot(f.X, f.Z), np.arctan2(f.Z, f.X)
    lining = ['#6d4b33', '#4f5a3b', '#a8762f', '#2b2d30'][l]
    if puck:  # sintered pads on a cut-out carrier
        n = 6
        a = (t + math.pi / n) % (2 * math.pi / n) - math.pi / n
        pad = np.minimum(np.minimum(q - R * 0.66, R - q), (0.42 - np.abs(a)) * q)
        gap = np.minimum(q - R * 0.60, (np.abs(a) - 0.44) * q)
        f.d = np.minimum(f.d, -gap)
        f.paint(pad, lining, metal=0.7, rough=0.45).sink(pad, -0.035, 0.01)
        for s in (-0.2, 0.2):
            d = 0.018 - np.hypot(q - R * 0.82, (a - s) * q)
            f.paint(d, '#d8c9a0', metal=1).sink(d, 0.015, 0.004)
    else:
        ringd = np.minimum(q - R * 0.64, R - q)
        f.paint(ringd, lining, metal=0.05, rough=0.75).sink(ringd, -0.03, 0.008)
        a = (t + 0.35 * q) % (math.pi / 12) - math.pi / 24
        g = np.minimum(ringd, 0.008 - np.abs(a) * q)
        f.paint(g, '#2c2018').sink(g, 0.02, 0.005)
        a2 = t % (math.pi / 9) - math.pi / 18
        d = 0.016 - np.hypot(q - R * (0.74), a2 * q)
        f.paint(d, '#c9a35a', metal=1, rough=0.3).sink(d, 0.014, 0.004)
    k = 6 if l else 4
    a = (t + math.pi / k) % (2 * math.pi / k) - math.pi / k
    win = np.minimum(0.062 - np.abs(q * np.cos(a) - R * 0.41), 0.115 - np.abs(q * np.sin(a)))
    f.paint(win, '#050506', metal=0).sink(win, 0.05, 0.006)
    f.sink(0.56 * R - q, -0.02, 0.01)
    f.build(y)
    for i in range(k):  # coil springs in their windows
        b = i * 2 * math.pi / k
        c, s = math.cos(b), math.sin(b)
        pts = []
        for j in range(73):
            w = j / 72 * 6 * 2 * math.pi
            u, r = -0.10 + 0.20 * j / 72, 0.042
            x = R * 0.41 + r * math.cos(w)
            pts.append((x * c - u * s, y - 0.005 + r * math.sin(w), x * s + u * c))
        tube(pts, 0.0135, mat(['#4c5055', '#2b62c4', '#c3161d', '#e0a930'][l], 0.7, 0.3, coat=0.5), res=2)
    gear((0, y + 0.1, 0), (0, -1, 0), R * 0.2, 0.2, 22, p.steel)
    lathe(
        [(R * 0.135, 0.21), (R * 0.19, 0.21), (R * 0.19, 0.23), (R * 0.135, 0.23)],
        p.mach,
        (0, y + 0.1, 0),
        (0, -1, 0),
        64,
        closed=True,
    )
    lathe([(0, 0.212), (R * 0.14, 0.212)], p.dark, (0, y + 0.1, 0), (0, -1, 0))
    lathe(
        [(R * 0.20, 0), (R * 0.26, 0.0), (R * 0.27, 0.015), (R * 0.26, 0.03), (R * 0.2, 0.03)],
        p.steel,
        (0, y - 0.02, 0),
        (0, -1, 0),
    )


def clutch(l):
    p = P(l)
    R = 0.72 + 0.03 * l
    cover = [
        mat('#3b3d40', 0.6, 0.5, bump=0.2, dirt=0.4),
        mat('#1f62c9', 0.6, 0.32, coat=0.7),
        mat('#b3151c', 0.6, 0.3, coat=0.8),
        mat('#dca32c', 1, 0.22),
    ][l]
    with at(0.44, 0.50, R + 0.05, rz=-22):  # flywheel and pressure plate
        gear((0, 0.30, 0), (0, -1, 0), R + 0.08, 0.07, 92, p.steel, bevel=0)
        cyl((0, 0.24, 0), (0, 0.10, 0), R + 0.01, p.mach, 0.015, 96)
        f = Relief(fillet(circle(120, R - 0.01)), 0.0062, '#888888')
        q, t = np.hypot(f.X, f.Z), np.arctan2(f.Z, f.X)
        c = cover.node_tree.nodes['Principled BSDF'].inputs
        f.c[:] = c['Base Color'].default_value[:3]
        f.q[:] = c['Metallic'].default_value, c['Roughness'].default_value, c['Clearcoat'].default_value
        f.y = -0.22 * ss(R * 0.96, R * 0.74, q)
        f.edge(0.01)
        n = 6
        a = (t + math.pi / n) % (2 * math.pi / n) - math.pi / n
        cut = np.minimum(0.05 - np.abs(q - R * 0.80), (0.20 - np.abs(a)) * q)
        f.paint(cut, '#08090a', metal=0, coat=0).sink(cut, 0.06, 0.01)
        nf = 18  # diaphragm fingers
        a = t % (2 * math.pi / nf) - math.pi / nf
        fing = R * 0.62 - q
        f.paint(fing, '#a4a7ab' if l < 3 else '#d7dade', metal=1, rough=0.3, coat=0).sink(fing, 0.05, 0.008)
        f.y -= 0.16 * ss(R * 0.6, R * 0.2, q)
        slot = np.minimum(
            np.minimum(fing - 0.03, q), np.maximum(0.008 - np.abs(a) * q, 0.030 - np.hypot(q - R * 0.52, a * q))
        )
        f.paint(slot, '#030304', metal=0).sink(slot, 0.06, 0.005)
        f.paint(R * 0.2 - q, '#030304', metal=0).sink(R * 0.2 - q, 0.15, 0.006)
        f.build(0.08)
        bolts(6, R * 0.925, (0, 0.075, 0), (0, -1, 0), 0.03, p.bolt, 0.0)
    with at(-0.52, -0.42, R * 0.93 * 0.988 - 0.03, rz=12, rx=-9):
        disc(l, R * 0.93, l >= 2, p)
        if l == 3:
            with at(-0.16, 0.30, 0.0, rz=3):
                disc(l, R * 0.93, True, p)


def gearbox(l):
    p = P(l)
    case = [p.cast, p.cast, mat('#b9bcc1', 1, 0.26, bump=0.05), mat('#c79a3c', 1, 0.3, bump=0.12, scale=70)][l]
    cutm = mat('#c3161d' if l < 3 else '#1b1d20', 0, 0.35, coat=0.6)
    n = [4, 5, 6, 7][l]
    with at(-0.03, 0, 0.80, rz=-4):
        # bell housing on the left, tail on the right; the flank towards the viewer is cut open
        bell = [
            (0.46, 0.62),
            (0.50, 0.36),
            (0.66, 0.04),
            (0.72, 0.04),
            (0.72, -0.04),
            (0.66, -0.04),
            (0.60, 0.04),
            (0.44, 0.34),
            (0.40, 0.62),
        ]
        lathe(bell, case, (-1.05, 0, 0), (1, 0, 0), 96, smooth=30, closed=True)
        for i in range(12):
            with at(-1.05, 0, 0, rx=i * 30):
                prism([(0.02, 0.66), (0.40, 0.48), (0.40, 0.42), (0.02, 0.56)], -0.015, 0.015, case, 0.006)
        bolts(12, 0.69, (-1.09, 0, 0), (-1, 0, 0), 0.024, p.bolt, 0.13)
        F = lambda prof, a, b, m, x=0: lathe(prof, m, (x, 0, 0), (1, 0, 0), 72, a0=a, a1=b, closed=True, smooth=30)
        a, b = 228, 448  # 180 is towards the viewer, 90 is up
        L = 1.28
        F([(0.47, -0.45), (0.47, L - 0.5), (0.42, L - 0.5), (0.42, -0.45)], a, b, case)
        for x in np.linspace(-0.36, L - 0.58, 5):
            F([(0.47, x - 0.012), (0.50, x - 0.012), (0.50, x + 0.012), (0.47, x + 0.012)], a + 2, b - 2, case)
        for s in (a, b):
            F([(0.474, -0.45), (0.474, L - 0.5), (0.416, L - 0.5), (0.416, -0.45)], s - 0.9, s + 0.9, cutm)
        lathe(
            [
                (0, L - 0.5),
                (0.50, L - 0.5),
                (0.50, L - 0.43),
                (0.40, L - 0.40),
                (0.24, L - 0.1),
                (0.20, L + 0.08),
                (0.0, L + 0.08),
            ],
            case,
            (0, 0, 0),
            (1, 0, 0),
            72,
            smooth=30,
        )
        lathe([(0, -0.45), (0.47, -0.45), (0.47, -0.42), (0, -0.42)], case, (0, 0, 0), (1, 0, 0), 72)
        cyl((L + 0.05, 0, 0), (L + 0.16, 0, 0), 0.08, p.steel)
        lathe([(0, 0), (0.19, 0), (0.19, 0.05), (0, 0.05)], p.steel, (L + 0.14, 0, 0), (1, 0, 0), 48)
        bolts(6, 0.145, (L + 0.19, 0, 0), (1, 0, 0), 0.02, p.bolt)
        # shafts and gear pairs
        zu, zl = 0.15, -0.20
        yy = -0.12
        cyl((-1.2, yy, zu), (L - 0.5, yy, zu), 0.055, p.steel)
        gear((-1.22, yy, zu), (1, 0, 0), 0.05, 0.3, 16, p.mach)
        cyl((-0.43, yy, zl), (L - 0.5, yy, zl), 0.055, p.steel)
        span = L - 0.5 + 0.42
        w = span / n
        steel = [mat('#8f8c86', 1, 0.36), mat('#b5b7ba', 1, 0.28), mat('#c9ccd0', 1, 0.2), mat('#dfe1e5', 1, 0.13)][l]
        for i in range(n):
            x = -0.42 + w * (i + 0.12)
            u = i / (n - 1)
            r1 = 0.115 + 0.115 * u
            r2 = 0.35 - r1
            tw = 0 if l == 3 else 0.22
            gear((x, yy, zu), (1, 0, 0), r1 + 0.012, w * 0.52, round(r1 * 130), steel, tw / r1 * 0.2)
            gear((x, yy, zl), (1, 0, 0), r2 + 0.012, w * 0.52, round(r2 * 130), steel, -tw / r2 * 0.2)
            if i < n - 1 or l < 3:
                lathe(
                    [
                        (0.05, 0),
                        (0.13, 0),
                        (0.13, 0.02),
                        (0.115, 0.03),
                        (0.115, 0.05),
                        (0.13, 0.06),
                        (0.13, 0.08),
                        (0.05, 0.08),
                    ],
                    p.brass if l < 3 else p.accent,
                    (x + w * 0.60, yy, zu),
                    (1, 0, 0),
                    40,
                )
        # selector
        cyl((0.25, 0, 0.46), (0.25, 0, 0.62), 0.12, case, 0.02)
        cyl((0.25, 0, 0.6), (0.22, 0, 0.95), 0.022, p.steel)
        lathe(
            [(0, 0.07), (0.05, 0.05), (0.066, 0), (0.05, -0.05), (0, -0.07)],
            [p.black, p.black, p.gloss, p.carbon][l],
            (0.215, 0, 0.99),
            (0, 0, 1),
        )
        box((0.1, 0.05, -0.50), (0.9, 0.5, 0.16), case, 0.04)
