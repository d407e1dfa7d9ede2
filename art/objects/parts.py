"""Part pictures of the garage: seven parts, each at level 0 (stock) to 3 (racing) in four quadrants."""

from objects.kit import *

ACCENT = ['#5d6166', '#1f62c9', '#c3161d', '#d8a02f']


class P:
    """Materials of one level."""

    def __init__(s, l):
        s.l = l
        s.iron = mat(
            ['#5c554f', '#55585c', '#4a4d52', '#33363b'][l],
            0.75,
            [0.62, 0.55, 0.48, 0.42][l],
            bump=0.5,
            scale=45,
            dirt=[0.5, 0.25, 0.1, 0][l],
        )
        s.cast = mat(
            ['#84868a', '#a9acb0', '#c3c6ca', '#d2d4d8'][l],
            0.9,
            [0.52, 0.42, 0.3, 0.2][l],
            bump=[0.4, 0.25, 0.08, 0.03][l],
            scale=60,
            dirt=[0.35, 0.1, 0, 0][l],
        )
        s.steel = mat(['#8b8d90', '#b3b6ba', '#cdd0d4', '#dfe2e6'][l], 1, [0.4, 0.3, 0.2, 0.14][l])
        s.mach = mat('#d5d8dc', 1, [0.34, 0.27, 0.2, 0.14][l], brushed=0.04, scale=6)
        s.black = mat('#141518', 0, 0.42, bump=0.15, scale=80)
        s.rubber = mat('#101113', 0, 0.6)
        s.accent = mat(ACCENT[l], 1 if l else 0.5, [0.5, 0.28, 0.26, 0.22][l], coat=0.6 if l else 0)
        s.gloss = mat(ACCENT[l], 0.3, 0.3, coat=1)
        s.brass = mat('#c99a45', 1, 0.26)
        s.bolt = mat(['#6a6c70', '#c4c7cb', '#d8dade', '#e9c86a'][l], 1, 0.25)
        s.carbon = carbon()
        s.dark = mat('#050506', 0, 0.8)


def stage(l):
    settle()
    frame((1.9, -6.2, 1.9), [0.74, 0.78, 0.82, 0.86][l], 4 / 3)
    c = corners()
    k = max(np.ptp(c[:, 0]), np.ptp(c[:, 2])) / 2  # light grows with the part
    h = float(np.ptp(c[:, 2])) / 2
    world(0.55, 'studio', 70)
    g = mat('#1d1f23', 0, 0.5)
    g.node_tree.nodes['Principled BSDF'].inputs['Specular'].default_value = 0.3
    prof = (
        [(-30, 0), (2.8, 0)]
        + [(2.8 + 1.6 * math.sin(a / 8 * math.pi / 2), 1.6 - 1.6 * math.cos(a / 8 * math.pi / 2)) for a in range(1, 9)]
        + [(4.4, 14)]
    )
    v = [(x, y, z) for x in (-20, 20) for y, z in prof]
    n = len(prof)
    mesh(v, [(i, n + i, n + i + 1, i + 1) for i in range(n - 1)], g, smooth=80)
    S = lambda p, w, hh, e, col='#ffffff': softbox([q * k for q in p], (0, 0, h), w * k, hh * k, e * k * k, col)
    S((-2.2, -3.0, 3.6), 2.4, 1.6, 330)
    S((2.6, -3.4, 1.6), 0.8, 2.4, 90, '#dfe9ff')
    S((3.0, 1.7, 2.6), 0.8, 2.8, 230, '#cfe0ff')
    S((-3.2, 3.0, 3.4), 0.6, 2.6, 120, '#fff0dc')
    softbox((0, 1.6, 5.2), (0, 4.2, 1.2), 1.6, 0.8, 60)


def bolts(n, R, p, d, r, m, a0=0):
    """Ring of bolts round an axis."""
    F = frame_to(p, d)
    for x, y in circle(n, R, a0):
        bolt(F @ Vector((x, y, 0)), d, r, m)


def clamp(p, d, r, m, w=0.05):
    """Hose clamp with its screw."""
    lathe([(r, -w / 2), (r + 0.012, -w / 2), (r + 0.012, w / 2), (r, w / 2)], m, p, d, 48, closed=True)
    F = frame_to(p, d)
    cyl(F @ Vector((-0.05, r + 0.025, 0)), F @ Vector((0.05, r + 0.025, 0)), 0.02, m, 0.004)


# ---------------------------------------------------------------- turbo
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


# ---------------------------------------------------------------- brakes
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


# ---------------------------------------------------------------- clutch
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


# ---------------------------------------------------------------- gearbox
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


# ---------------------------------------------------------------- radiator and intercooler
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


# ---------------------------------------------------------------- engine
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


ALL = dict(engine=engine, turbo=turbo, clutch=clutch, gearbox=gearbox, brakes=brakes, radiator=radiator, inter=inter)


def render(name):
    sheet = np.zeros((768, 1024, 4), np.uint8)
    for level in range(4):
        reset()
        ALL[name.removeprefix('grid_')](level)
        stage(level)
        y, x = level // 2 * 384, level % 2 * 512
        sheet[y : y + 384, x : x + 512] = shoot(
            512, 384, 60, alpha=False, exposure=1.15, shoulder=0.5, sat=1.08, contrast=0.25, r=4
        )
    sheet[..., 3] = 255
    save(sheet)
