"""Disc and caliper."""

from objects.kit import *
from objects.parts.common import P


def brakes(l):
    p = P(l)
    R = [0.66, 0.74, 0.82, 0.90][l]
    ceramic = l == 3
    with at(0.10, 0.1, R + 0.03, rz=-12):
        for y in [0] if l == 0 else [0, 0.115]:
            f = Relief(
                fillet(circle(120, R)),
                0.0062,
                ['#9b9895', '#b9bbbe', '#c6c8cb', '#3c3e42'][l],
                0.9 if not ceramic else 0.25,
                0.3 if not ceramic else 0.38,
                0 if not ceramic else 0.35,
            )
            q, t = np.hypot(f.X, f.Z), np.arctan2(f.Z, f.X)
            f.edge(0.012)
            hub = R * 0.50
            if not ceramic:  # turned grooves
                f.y += 0.0009 * np.sin(q * 420)
            else:
                rs = np.random.RandomState(4)
                n = uniform_filter(rs.rand(*f.X.shape), 5)
                f.c *= (0.6 + 1.6 * np.clip((n - 0.42) / 0.16, 0, 1))[..., None]
            if l == 0:
                f.paint(np.minimum(q - hub, hub + 0.05 - q), '#6b4a36', metal=0.3, rough=0.7)
                f.paint(q - R + 0.03, '#6b4a36', metal=0.3, rough=0.7)
            if l in (1, 2):
                for i in range(6 if l == 1 else 8):
                    a0 = i * 2 * math.pi / (6 if l == 1 else 8)
                    pts = [
                        (
                            (hub + 0.05 + (R - hub - 0.08) * u) * math.cos(a0 + 0.45 * u),
                            (hub + 0.05 + (R - hub - 0.08) * u) * math.sin(a0 + 0.45 * u),
                        )
                        for u in np.linspace(0, 1, 7)
                    ]
                    d = 0.011 - f.line(pts)
                    f.paint(d, '#2a2b2d').sink(d, 0.02, 0.006)
            if l >= 2:  # drilled in curved rows
                n = 16 if l == 2 else 20
                for j in range(4):
                    r = hub + (R - hub) * (0.2 + j * 0.21)
                    a = (t - j * 0.12 + math.pi / n) % (2 * math.pi / n) - math.pi / n
                    d = 0.017 - np.hypot(q - r, a * r)
                    f.paint(d, '#020203', metal=0, rough=0.9, coat=0).sink(d, 0.05, 0.005)
            f.paint(hub - q, '#08090a', metal=0)
            f.y += 0.08 * ss(hub + 0.004, hub - 0.004, q)
            f.build(y)
        edge = mat('#4b4744' if l == 0 else '#8d9095' if not ceramic else '#2c2e31', 0.8, 0.5)
        lathe([(R, 0.0), (R, 0.03), (R * 0.6, 0.03)], edge, (0, 0.01, 0), (0, 1, 0), 96)
        if l:
            lathe([(R * 0.6, 0.115), (R, 0.115), (R, 0.155), (R * 0.6, 0.155)], edge, (0, 0.01, 0), (0, 1, 0), 96)
            for i in range(44):
                a = i * 2 * math.pi / 44
                with at(ry=math.degrees(a)):
                    box((R * 0.8, 0.075, 0), (R * 0.36, 0.09, 0.012), edge, 0)
        hub = R * 0.50
        hat = [p.iron, p.black, mat('#1b1c1f', 0.6, 0.35), mat('#d8a02f', 1, 0.24)][l]
        lathe(
            [
                (hub, -0.02),
                (hub + 0.01, 0.02),
                (hub - 0.03, 0.05),
                (hub - 0.06, 0.17),
                (hub - 0.09, 0.19),
                (0.16, 0.19),
                (0.14, 0.17),
                (0.14, 0),
            ],
            hat,
            (0, 0, 0),
            (0, -1, 0),
            96,
            smooth=30,
        )
        for i, (x, z) in enumerate(circle(5, hub * 0.62, 0.3)):
            cyl((x, -0.17, z), (x, -0.44, z), 0.028, p.steel, 0.008)
            ring((x, -0.192, z), (0, -1, 0), 0.040, 0.008, p.steel, 24, 8)
        if l >= 2:
            for x, z in circle(10, hub + 0.012, 0.1):
                cyl((x, -0.012, z), (x, -0.045, z), 0.030, p.steel, 0.006)
        # caliper: hugs the rim at the upper left
        col = [
            mat('#74777b', 0.7, 0.5, bump=0.4, scale=50, dirt=0.4),
            mat('#1f62c9', 0.2, 0.3, coat=1),
            mat('#c3161d', 0.2, 0.3, coat=1),
            mat('#e0a21f', 0.35, 0.26, coat=1),
        ][l]
        a0, a1 = [(112, 172), (108, 178), (102, 184), (96, 190)][l]
        arc = lambda r, a, b, n=16: [
            (r * math.cos(math.radians(a + (b - a) * i / n)), r * math.sin(math.radians(a + (b - a) * i / n)))
            for i in range(n + 1)
        ]
        ro, ri = R + 0.075, R * 0.64
        body = fillet(arc(ro, a0, a1) + arc(ri, a1 - 3, a0 + 3), 0.05, 4)
        prism(body, -0.20, -0.035, col, 0.035, seg=5, smooth=50)
        prism(body, 0.16, 0.30, col, 0.035, seg=5, smooth=50)
        prism(arc(ro + 0.005, a0 + 6, a1 - 6) + arc(R + 0.018, a1 - 6, a0 + 6), -0.10, 0.22, col, 0.02, smooth=50)
        plate = fillet(arc(ro - 0.05, a0 + 5, a1 - 5) + arc(ri + 0.05, a1 - 7, a0 + 7), 0.04, 4)
        prism(plate, -0.225, -0.19, col, 0.016, seg=3, smooth=50)
        n = [1, 2, 2, 3][l]
        for i in range(n):
            a = math.radians(a0 + (a1 - a0) * (i + 0.5) / n)
            r = (ro + ri) / 2 - 0.01
            x, z, q = r * math.cos(a), r * math.sin(a), [0.13, 0.105, 0.115, 0.10][l]
            lathe(
                [
                    (0, 0.0),
                    (q - 0.02, 0),
                    (q, 0.015),
                    (q, 0.035),
                    (q - 0.015, 0.05),
                    (q - 0.035, 0.05),
                    (q - 0.045, 0.035),
                    (0, 0.035),
                ],
                col,
                (x, -0.215, z),
                (0, -1, 0),
                48,
            )
        for a in (a0 + 5, a1 - 5):
            for r in ((ro + ri) / 2 + 0.1, (ro + ri) / 2 - 0.1):
                bolt((r * math.cos(math.radians(a)), -0.20, r * math.sin(math.radians(a))), (0, -1, 0), 0.022, p.bolt)
        a = math.radians((a0 + a1) / 2)
        cyl(
            (ro * math.cos(a), 0.1, ro * math.sin(a)),
            ((ro + 0.07) * math.cos(a), 0.1, (ro + 0.07) * math.sin(a)),
            0.022,
            p.steel,
            0.004,
        )
        hose = p.rubber if l < 2 else mat('#aeb2b7', 1, 0.35, bump=0.9, scale=200)
        tube(
            [
                ((ro + 0.05) * math.cos(a), 0.1, (ro + 0.05) * math.sin(a)),
                ((ro + 0.25) * math.cos(a), 0.15, (ro + 0.22) * math.sin(a)),
                (-R * 1.3, 0.4, R * 0.2),
                (-R * 1.15, 0.6, -R * 0.4),
                (-R * 1.2, 0.7, -R),
            ],
            0.024,
            hose,
        )
