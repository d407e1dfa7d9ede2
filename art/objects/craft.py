"""Ferry with its layer of lit windows, and the police helicopter."""

from objects.kit import *

WARM = '#ffd68a'
BLUE, STRIPE = '#123a96', '#3fa4ee'


def ferry(lit):
    """320 x 99, waterline at the bottom. lit: windows glow and everything else is dark."""
    S = 0.004
    hull = fillet([(0.06, 0.0), (0.02, 0.30), (0.02, 0.345), (2.62, 0.345), (3.17, 0.40), (3.02, 0.0)], 0.02)
    H = Relief(hull, S, '#15263c', 0.1, 0.3, 0.8)
    H.paint(0.055 - H.Z, '#9c1f1f').paint(np.minimum(H.Z - 0.055, 0.07 - H.Z), '#f2f3f4')
    H.paint(H.Z - 0.285 - 0.05 * ss(2.6, 3.17, H.X), '#f4f5f6')
    H.edge(0.02)
    H.y += 0.25 * ss(2.5, 3.2, H.X) ** 2 + 0.06 * ss(0.2, 0, H.Z)

    def windows(R, x0, x1, z0, z1, w, gap, r=0.01):
        n = int((x1 - x0 + gap) / (w + gap))
        u = (R.X - x0) % (w + gap)
        d = np.minimum(np.minimum(u, w - u), np.minimum(R.Z - z0, z1 - R.Z))
        d = np.where((R.X > x0) & (R.X < x0 + n * (w + gap) - gap), d, -1)
        R.paint(d + 0.005, '#8e99a5', k=0.7)
        R.paint(d, WARM if lit else '#22374c', metal=0, rough=0.08, coat=0.8, emit=1.2 if lit else 0).sink(
            d, 0.012, 0.005
        )

    for x in np.arange(0.35, 2.6, 0.13):
        d = H.disc(x, 0.185, 0.018)
        H.paint(d + 0.006, '#8e99a5').paint(d, WARM if lit else '#1c2c3c', emit=1.2 if lit else 0)
    H.build(-0.30)
    # decks step back towards the top
    for x0, x1, z0, z1, y, win in (
        (0.16, 2.72, 0.345, 0.515, -0.27, (0.22, 2.62, 0.395, 0.468, 0.105, 0.035)),
        (0.30, 2.52, 0.53, 0.675, -0.22, (0.37, 2.42, 0.568, 0.638, 0.085, 0.030)),
    ):
        R = Relief(fillet([(x0, z0), (x0, z1), (x1 - 0.04, z1), (x1, z0)], 0.015), S, '#f3f4f5', 0, 0.4, 0.5)
        R.edge(0.012)
        windows(R, *win)
        R.build(y)
        box(((x0 + x1) / 2, 0, z1 + 0.007), (x1 - x0 + 0.10, -2 * y + 0.06, 0.016), mat('#dfe3e7', rough=0.5), 0.004)
    # wheelhouse
    R = Relief(fillet([(1.98, 0.69), (1.98, 0.845), (2.33, 0.845), (2.40, 0.69)], 0.015), S, '#f3f4f5', 0, 0.4, 0.5)
    R.edge(0.012)
    windows(R, 2.02, 2.36, 0.75, 0.81, 0.06, 0.014)
    R.build(-0.18)
    box((2.18, 0, 0.853), (0.46, 0.4, 0.018), mat('#c8752c', rough=0.4, coat=0.5), 0.005)
    # funnel, boats, rails, masts
    F = Relief(fillet([(1.12, 0.69), (1.07, 0.945), (1.36, 0.945), (1.44, 0.69)], 0.02), S, '#e8a51e', 0.1, 0.35, 0.8)
    F.y = 0.10 * ((F.X - 1.25) / 0.17) ** 2
    F.paint(F.Z - 0.895, '#16181c').paint(np.minimum(F.Z - 0.78, 0.835 - F.Z), '#f4f5f6')
    F.build(-0.12)
    for x in (0.62, 0.90, 1.62):
        lathe(
            [(0, -0.11), (0.022, -0.09), (0.034, -0.03), (0.034, 0.03), (0.022, 0.09), (0, 0.11)],
            mat('#f07a1a', rough=0.4, coat=0.5),
            (x, -0.24, 0.725),
            (1, 0, 0),
            24,
        )
    white = mat('#eef0f2', rough=0.4)
    for x0, x1, z in ((0.16, 0.30, 0.53), (2.52, 2.74, 0.53), (0.32, 1.0, 0.69), (1.5, 1.94, 0.69), (2.72, 3.1, 0.375)):
        for dz in (0.025, 0.05):
            tube([(x0, -0.24, z + dz), (x1, -0.24, z + dz)], 0.0035, white, False)
        for x in np.linspace(x0, x1, max(2, int((x1 - x0) / 0.07))):
            tube([(x, -0.24, z), (x, -0.24, z + 0.05)], 0.0035, white, False)
    tube([(2.10, 0, 0.85), (2.07, 0, 0.975)], 0.008, white, False)
    tube([(2.02, 0, 0.93), (2.13, 0, 0.93)], 0.005, white, False)
    tube([(0.34, 0, 0.69), (0.30, 0, 0.86)], 0.006, white, False)
    tube([(2.98, 0, 0.40), (3.0, 0, 0.56)], 0.006, white, False)


def helicopter():
    """360 x 160. The rotors are drawn by the game: hub at (200, 26), tail rotor at (22, 46), lamp at (296, 116)."""
    P = lambda u, v: (u / 100, (160 - v) / 100)
    metal = mat('#c3c7cc', 1, 0.25)
    dark = mat('#15171b', 0.2, 0.4)
    out = [
        P(14, 40),
        P(26, 50),
        P(40, 57),
        P(120, 56),
        P(150, 42),
        P(178, 34),
        P(232, 34),
        P(262, 44),
        P(296, 64),
        P(326, 84),
        P(334, 98),
        P(318, 112),
        P(280, 120),
        P(190, 122),
        P(152, 112),
        P(124, 82),
        P(40, 70),
        P(18, 66),
    ]
    R = Relief(
        fillet([(*p, 0.10 if i not in (0, 1, 17) else 0.03) for i, p in enumerate(out)], 0, 8),
        0.0042,
        '#f2f3f5',
        0.1,
        0.25,
        1,
    )
    X, Z = R.X, R.Z
    up = lambda v: (160 - v) / 100
    R.edge(0.30)  # round body
    R.y += 0.20 * ss(2.7, 3.4, X) ** 2
    sw = up(92) + 0.22 * ss(1.1, 2.2, X) - 0.34 * ss(2.1, 3.3, X)
    sw = np.where(X < 1.3, up(64), sw)
    R.paint(sw - Z, BLUE).paint(np.minimum(Z - sw - 0.018, sw + 0.045 - Z), STRIPE)
    R.paint(up(110) - Z, '#0b1c4a', k=0.6)
    R.paint(0.30 - X, BLUE)
    for q in (
        [P(262, 52), P(238, 52), P(238, 86), P(296, 90), P(316, 84), P(292, 66)],
        [P(230, 52), P(198, 52), P(198, 86), P(230, 86)],
        [P(190, 52), P(168, 56), P(164, 84), P(190, 86)],
    ):
        p = fillet(q, 0.05)
        d = R.sdf(p)
        R.paint(d + 0.014, '#14161a', metal=0)
        R.sink(d, 0.01, 0.008)
        g = np.clip((Z - up(90)) / 0.4, 0, 1)[..., None]
        w = R.m(d)[..., None]
        R.c = R.c * (1 - w) + w * (np.array(lin('#5c86a6')) * (1 - g) + np.array(lin('#16283a')) * g)
        R.q = R.q * (1 - w) + w * np.array([0, 0.05, 1])
        R.paint(np.minimum(d - 0.01, 0.035 - np.abs((X - Z * 0.5) % 0.5 - 0.2)), '#c4dcec', k=0.25, soft=0.02)
    R.groove(fillet([P(234, 47), P(234, 113), P(194, 113), P(194, 47)], 0.05), 0.006, 0.012, closed=True)
    R.groove([P(242, 88), P(242, 112), P(286, 110)], 0.005, 0.008, k=0.5)
    d = R.rect(*P(200, 95), *P(212, 91), 0.01)
    R.paint(d, '#15171b').sink(d, -0.012, 0.005)
    for row in range(2):  # the chequered band of the police
        for i in range(row, 8, 2):
            R.paint(R.rect(*P(158 + i * 4, 100 + row * 4), *P(162 + i * 4, 96 + row * 4)), '#ffffff', metal=0)
    for i in range(4):
        d = R.rect(*P(150 + i * 6, 70), *P(153 + i * 6, 62), 0.005)
        R.paint(d, '#15171b').sink(d, 0.02, 0.006)
    R.build(-0.30)
    # engine cowl, exhaust, mast and hub
    C = Relief(
        fillet([P(150, 44), P(164, 30), P(228, 29), P(246, 40), P(240, 46), P(150, 48)], 0.05, 8),
        0.0042,
        BLUE,
        0.2,
        0.28,
        1,
    )
    C.edge(0.10)
    C.paint(C.rect(*P(222, 42), *P(236, 34), 0.02), '#0b0c0e', coat=0)
    C.groove([P(192, 30), P(192, 46)], 0.005, 0.01)
    C.build(-0.22)
    cyl((*P(158, 40)[:1], -0.14, P(0, 40)[1]), (P(144, 0)[0], -0.18, P(0, 36)[1]), 0.045, metal, 0.01)
    cyl((2.0, 0, up(32)), (2.0, 0, up(22)), 0.035, metal, 0.006)
    cyl((2.0, 0, up(28)), (2.0, 0, up(24)), 0.085, dark, 0.012)
    # fin, tailplane, tail rotor hub
    F = Relief(fillet([P(10, 20), P(24, 18), P(46, 56), P(40, 68), P(24, 70)], 0.03), 0.0042, BLUE, 0.2, 0.28, 1)
    F.edge(0.03)
    F.paint(F.Z - up(30), STRIPE)
    F.build(-0.05)
    cyl((0.22, -0.16, up(46)), (0.22, 0.0, up(46)), 0.035, metal, 0.008)
    prism(
        fillet([P(52, 60), P(54, 55.5), P(80, 57), P(82, 61)], 0.015), -0.40, 0.40, mat(BLUE, 0.1, 0.3, coat=1), 0.012
    )
    # skids and searchlight
    for y in (-0.30, 0.30):
        tube(
            [
                P(136, 146)[:1] + (y, up(146)),
                (P(150, 0)[0], y, up(150)),
                (P(270, 0)[0], y, up(150)),
                (P(300, 0)[0], y, up(149)),
                (P(314, 0)[0], y, up(138)),
            ],
            0.022,
            dark,
        )
        for u in (182, 256):
            tube(
                [(u / 100, y * 0.6, up(116)), (u / 100 - 0.02, y, up(136)), (u / 100 - 0.03, y, up(150))], 0.018, metal
            )
    a, b = Vector((2.74, -0.34, up(113))), Vector((2.985, -0.37, up(116.5)))
    cyl(a, b, 0.062, dark, 0.015, r1=0.085)
    cyl(b, b + (b - a).normalized() * 0.012, 0.076, mat('#fff5cc', rough=0.1, coat=1, emit=1.0), 0.004)
    cyl((2.82, -0.30, up(104)), (2.82, -0.34, up(113)), 0.02, metal, 0.004)


def render(name):
    reset()
    if name == 'heli_v2':
        helicopter()
        studio(3.6, 1.6)
        ortho(3.6, 1.6, 1.8, 0.8)
        return save(shoot(360, 160, 240, sat=1.12, contrast=0.25, r=3))
    lit = name == 'ferry_lights'
    ferry(lit)
    ortho(3.2, 0.99, 1.6, 0.495)
    if lit:
        world(0)
    else:
        studio(3.2, 0.99)
    px = shoot(320, 99, 300, sat=1.1, contrast=0.2, r=0 if lit else 2, bounces=0 if lit else 6)
    if lit:  # keep only what glows
        rgb = px[..., :3].astype(float)
        light = rgb.max(-1)
        px[..., 3] = np.clip((light - 110) * 2, 0, 255)
        px[..., :3] = np.clip(rgb * 255 / np.maximum(light, 1)[..., None], 0, 255)
    save(px)
