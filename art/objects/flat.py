"""Two flat engines cut open from the front. Bores, crankcase and sump stay empty: the game moves the parts there."""

from objects.kit import *

OPENINGS = {  # picture units, y down: bores and sump as x, y, width, height; crank as x, y, radius
    'eng_boxer_air': dict(L=(96, 170, 102, 56), R=(362, 170, 104, 56), crank=(280, 198, 37), sump=(226, 298, 108, 28)),
    'eng_boxer_water': dict(
        L=(70, 164, 122, 42), R=(368, 164, 120, 42), crank=(280, 185, 46), sump=(194, 286, 172, 44)
    ),
}
HOLE = '#0a0d12'


def P(u, v):
    return u / 100, (400 - v) / 100


def body(pts, col, metal, rough, r=0.1, coat=0):
    R = Relief(fillet([P(*q) for q in pts], r), 0.0075, col, metal, rough, coat)
    R.edge(0.05)
    return R


def hollow(R, s):
    """Cut the spaces for the moving parts, each with a bright machined wall."""
    holes = []
    for k in 'LR':
        x, y, w, h = s[k]
        a, b = P(x, y + h), P(x + w, y)
        holes.append((R.rect(*a, *b), 0.045, '#dfe3e8'))
        # the skirt opens towards the crankcase
        cx = s['crank'][0]
        x0, x1 = (x + w - 8, cx) if k == 'L' else (cx, x + 8)
        a, b = P(x0, y + h - 5), P(x1, y + 5)
        holes.append((R.rect(*a, *b), 0.02, '#878d95'))
    cx, cy, r = s['crank']
    holes.append((R.disc(*P(cx, cy), r / 100), 0.05, '#cfd4da'))
    x, y, w, h = s['sump']
    holes.append((R.rect(*P(x, y + h), *P(x + w, y), 0.05), 0.035, '#b9bec5'))
    for d, t, c in holes:
        R.paint(d + t, c, metal=0.9, rough=0.25).sink(d + t, -0.03, 0.012)
    d = np.max([h[0] for h in holes], 0)
    R.paint(d, HOLE, metal=0, rough=0.7, coat=0, soft=0.006)
    R.y = np.where(d > 0, 0.02, R.y) + 0.14 * ss(0, 0.03, d)


def bolts(pts, r=0.045):
    m = mat('#d5d9de', 1, 0.22)
    for u, v in pts:
        x, z = P(u, v)
        bolt((x, -0.12, z), (0, -1, 0), r, m)


def pipe(pts, r, m, y=0.2, **k):
    tube([(*P(u, v)[:1], y, P(u, v)[1]) for u, v in pts], r, m, **k)


def air():
    s = OPENINGS['eng_boxer_air']
    cast, dark = mat('#b9bdc3', 0.9, 0.4, bump=0.25, scale=22), mat('#1a1c20', 0.2, 0.4, coat=0.5)
    rust = mat('#8d7a6a', 1, 0.36)
    # heads and finned barrels
    for k, sg in (('L', -1), ('R', 1)):
        x, y, w, h = s[k]
        out = x if sg < 0 else x + w
        R = body(
            [(out + sg * 58, 138), (out + sg * 2, 134), (out + sg * 2, 262), (out + sg * 58, 258)],
            '#a7acb3',
            0.9,
            0.36,
            0.08,
        )
        for i in range(8):
            u = (out + sg * (8 + i * 6.4)) / 100
            for z0, z1 in ((134, 160), (236, 262)):
                d = np.minimum(
                    0.016 - np.abs(R.X - u), R.rect(*P(min(out, out + sg * 56), z1), *P(max(out, out + sg * 56), z0))
                )
                R.paint(d, '#22252a', metal=0.3).sink(d, 0.10, 0.01)
        d = R.disc(*P(out + sg * 30, 198), 0.12)
        R.paint(d, '#3a3e45').sink(d, 0.04, 0.01)
        R.build(-0.05)
        prism(
            fillet([P(out + sg * 80, 146), P(out + sg * 58, 142), P(out + sg * 58, 254), P(out + sg * 80, 250)], 0.08),
            -0.12,
            0.3,
            dark,
            0.05,
            seg=5,
        )
        for v in (158, 198, 238):
            a, b = P(out + sg * 80, v)
            bolt((a, -0.0, b), (sg, 0, 0), 0.05, mat('#d5d9de', 1, 0.22))
        for i in range(13):  # fins of the barrel
            u = x + 3 + i * (w - 6) / 12
            box((u / 100, 0.42, P(0, 198)[1]), (0.036, 0.4, 1.22 - 0.10 * (i % 2)), cast, 0.012)
        # exhaust below, intake above
        pipe(
            [
                (out + sg * 30, 258),
                (out + sg * 30, 300),
                (out + sg * 2, 334),
                (out - sg * 50, 340),
                (out - sg * 96, 340),
            ],
            0.13,
            rust,
            0.25,
        )
        pipe(
            [
                (out + sg * 28, 140),
                (out + sg * 26, 104),
                (out - sg * 10, 84),
                (out - sg * 60, 80),
                (out - sg * 150, 82),
            ],
            0.13,
            cast,
            0.3,
        )
        box((*P(out - sg * 88, 340)[:1], 0.3, P(0, 340)[1]), (0.5, 0.4, 0.42), mat('#7e838a', 1, 0.35), 0.12, seg=5)
    # crankcase with the barrels cut open in front
    R = body(
        [
            (92, 164),
            (210, 164),
            (222, 138),
            (338, 138),
            (350, 164),
            (470, 164),
            (470, 232),
            (350, 232),
            (344, 290),
            (352, 296),
            (352, 336),
            (208, 336),
            (208, 296),
            (216, 290),
            (210, 232),
            (92, 232),
        ],
        '#c3c7cc',
        0.85,
        0.38,
        0.06,
    )
    for u in range(228, 340, 13):
        R.groove([P(u, 240 + abs(u - 280) * 0.1), P(u, 288)], 0.014, 0.03, k=0.35)
    hollow(R, s)
    R.build(-0.12)
    bolts([(228, 152), (332, 152), (226, 246), (334, 246), (280, 148), (222, 304), (338, 304), (222, 328), (338, 328)])
    # cooling fan in its shroud
    prism(
        fillet(
            [P(112, 140), P(196, 108), P(222, 92), P(338, 92), P(364, 108), P(448, 140), P(448, 160), P(112, 160)], 0.08
        ),
        0.62,
        0.9,
        dark,
        0.05,
        seg=5,
    )
    x, z = P(280, 76)
    ring((x, 0.0, z), (0, -1, 0), 0.58, 0.075, dark, 96, 16, 1.5)
    cyl((x, 0.30, z), (x, 0.34, z), 0.56, mat('#0a0b0d', rough=0.8), 0.01, 72)
    for i in range(11):
        with at(x, 0.05, z, ry=i * 360 / 11):
            o = mesh(
                [
                    (0.16, 0.06, -0.05),
                    (0.36, 0.07, -0.13),
                    (0.54, 0.05, -0.12),
                    (0.545, -0.08, 0.09),
                    (0.36, -0.06, 0.06),
                    (0.16, -0.06, 0.06),
                ],
                [(0, 1, 2, 3, 4, 5)],
                mat('#cfd3d8', 1, 0.3),
                smooth=0,
            )
            o.modifiers.new('s', 'SOLIDIFY').thickness = 0.018
    lathe(
        [(0, 0.18), (0.10, 0.17), (0.19, 0.10), (0.20, 0), (0.20, -0.1)], mat('#c9cdd2', 1, 0.25), (x, 0, z), (0, -1, 0)
    )
    bolt((x, -0.17, z), (0, -1, 0), 0.06, mat('#e8ebee', 1, 0.18))
    prism(fillet([P(214, 138), P(236, 112), P(324, 112), P(346, 138)], 0.04), 0.02, 0.4, dark, 0.03)


def water():
    s = OPENINGS['eng_boxer_water']
    cast, dark = mat('#c0c4ca', 0.9, 0.32, bump=0.12, scale=22), mat('#1a1c20', 0.2, 0.4, coat=0.5)
    red, rust = mat('#b3151c', 0.2, 0.35, coat=1, bump=0.1, scale=60), mat('#a08a76', 1, 0.3)
    for k, sg in (('L', -1), ('R', 1)):
        x, y, w, h = s[k]
        out = x if sg < 0 else x + w
        R = body(
            [(out + sg * 40, 118), (out - sg * 4, 118), (out - sg * 4, 256), (out + sg * 40, 256)],
            '#b4b9c0',
            0.9,
            0.3,
            0.06,
        )
        for v in (146, 226):
            d = R.disc(*P(out + sg * 20, v), 0.13)
            R.paint(d + 0.03, '#d9dde2').paint(d, '#4d535c', metal=0.9).sink(d, 0.06, 0.012)
            R.paint(R.disc(*P(out + sg * 20, v), 0.05), '#e4e7eb', metal=1)
        R.build(-0.06)
        prism(
            fillet([P(out + sg * 64, 124), P(out + sg * 40, 120), P(out + sg * 40, 254), P(out + sg * 64, 250)], 0.07),
            -0.16,
            0.3,
            red,
            0.05,
            seg=5,
        )
        # curved intake runners and header
        pipe(
            [(out - sg * 2, 122), (out - sg * 4, 92), (out - sg * 30, 66), (out - sg * 80, 58), (out - sg * 130, 58)],
            0.14,
            cast,
            0.2,
        )
        pipe(
            [
                (out - sg * 2, 254),
                (out - sg * 0, 296),
                (out - sg * 22, 330),
                (out - sg * 60, 352),
                (out - sg * 96, 356),
            ],
            0.13,
            rust,
            0.25,
        )
        box((P(out - sg * 118, 0)[0], 0.25, P(0, 356)[1]), (0.62, 0.4, 0.34), mat('#8a8f96', 1, 0.3), 0.12, seg=5)
    R = body(
        [
            (64, 132),
            (214, 132),
            (228, 112),
            (332, 112),
            (346, 132),
            (494, 132),
            (494, 238),
            (352, 238),
            (346, 262),
            (384, 276),
            (384, 342),
            (176, 342),
            (176, 276),
            (214, 262),
            (208, 238),
            (64, 238),
        ],
        '#c6cad0',
        0.85,
        0.34,
        0.07,
    )
    for k in 'LR':  # coolant round the cylinders
        x, y, w, h = s[k]
        for v0, v1 in ((142, 155), (215, 228)):
            d = R.rect(*P(x + 6, v1), *P(x + w - 6, v0), 0.05)
            R.paint(d + 0.02, '#8b9199').paint(d, '#1673b8', metal=0.1, rough=0.12, coat=1, emit=0.12).sink(
                d, 0.07, 0.012
            )
    for u in range(200, 370, 16):
        R.groove([P(u, 268), P(u, 280)], 0.012, 0.02, k=0.3)
    hollow(R, s)
    R.build(-0.14)
    bolts(
        [
            (234, 126),
            (326, 126),
            (224, 246),
            (336, 246),
            (184, 286),
            (376, 286),
            (184, 332),
            (376, 332),
            (72, 140),
            (488, 140),
            (72, 230),
            (488, 230),
            (206, 142),
            (354, 142),
        ]
    )
    # plenum with throttle body
    prism(
        fillet([P(110, 136), P(196, 88), P(364, 88), P(450, 136), P(450, 240), P(110, 240)], 0.1),
        0.55,
        0.9,
        dark,
        0.05,
        seg=5,
    )
    prism(fillet([P(184, 84), P(184, 34), P(376, 34), P(376, 84)], 0.16), -0.08, 0.5, cast, 0.10, seg=6)
    for i in range(4):
        box((2.8, -0.09, P(0, 48 + i * 7.5)[1]), (1.3, 0.03, 0.026), cast, 0.01)
    x, z = P(280, 98)
    cyl((x, 0.1, z - 0.06), (x, 0.1, z + 0.12), 0.2, dark, 0.02)


def render(name):
    reset()
    (air if name == 'eng_boxer_air' else water)()
    world(0.6, 'studio', 120)
    softbox((2.8, -9, 5.5), (2.8, 0, 2), 9, 3, 260)
    softbox((0.2, -4, 6.5), (2.8, 0, 2), 4, 1.4, 190)
    softbox((7.5, -3, 1), (2.8, 0, 2), 1, 4, 60, '#cfe0ff')
    ortho(5.6, 4, 2.8, 2)
    save(shoot(560, 400, 72, sat=1.1, contrast=0.25, r=4))
