"""The tow truck."""

from objects.kit import *
from objects.lorries.cabs import us_medium
from objects.lorries.fittings import M, NEAR, arch, axle, chassis, handle, under, well, wheel


def tow_truck():
    """Recovery truck; the rope hangs from the boom tip at (1.068, 2.284)."""
    m, col = M(), '#f4ae16'
    r, x = 0.45, 1.98
    chassis(0.5, 6.3, 0.62, 0.13)
    under(0.5, 4.3, 0.58, 0.75)
    axle(x, r)
    wheel(x, r, rim='#dcdee1', bright=0.5)
    well(x, r, r, 0.56)
    out = [(0.42, 0.58, 0.03), (0.42, 1.13, 0.05), (4.24, 1.13, 0.04), (4.24, 0.46, 0.04)] + [
        (*p, 0) for p in arch(x, 0.56, r, 1, 167)
    ]
    R = Relief(fillet(out, 0), 0.0075, col, 0.2, 0.26, 1)
    X, Z = R.X, R.Z
    R.edge(0.03)
    f = 0.62 - np.hypot(X - x, Z - r)
    R.sink(f, -0.05, 0.02)
    for a, b in ((2.70, 3.42), (3.50, 4.14)):
        R.groove(fillet([(a, 0.54), (a, 1.0), (b, 1.0), (b, 0.54)], 0.03), 0.007, 0.012, closed=True)
        handle(R, (a + b) / 2 - 0.05, 0.90, 0.1)
    R.groove(
        fillet([(0.55, 0.66), (0.55, 1.0), (1.2, 1.0), (1.32, 0.82), (1.36, 0.66)], 0.03), 0.007, 0.012, closed=True
    )
    st = np.minimum(np.minimum(Z - 0.70, 0.84 - Z), -0.0 - f)
    R.paint(st, '#17191c')
    R.paint(
        np.minimum(np.minimum(Z - 0.715, 0.825 - Z), np.minimum(-f, 0.045 - np.abs((X - Z) % 0.18 - 0.09))), '#f3f4f5'
    )
    R.paint(Z - 1.06, '#b9bdc2', metal=0.85, rough=0.35, coat=0)
    R.paint(R.rect(0.44, 0.88, 0.50, 1.03, 0.01), '#d0121a', coat=1, emit=0.5).paint(
        R.rect(0.44, 0.81, 0.50, 0.87, 0.01), '#ff9a18', coat=1, emit=0.4
    )
    R.build(NEAR + 0.03)
    box((2.33, 0, 0.95), (3.75, 1.1, 0.3), m.dark, 0.01)
    # deck, headboard, amber lights
    box((2.3, 0, 1.15), (3.8, 1.24, 0.035), m.alu, 0.008)
    for y in (-0.55, 0.55):
        box((4.16, y, 1.62), (0.07, 0.07, 0.95), m.frame, 0.012)
        box((4.02, y, 1.36), (0.05, 0.05, 0.42), m.frame, 0.01)
    box((4.16, 0, 2.10), (0.08, 1.2, 0.06), m.frame, 0.01)
    for z in (1.45, 1.7, 1.93):
        box((4.16, 0, z), (0.04, 1.1, 0.03), m.frame, 0.006)
    cyl((4.14, -0.55, 2.03), (4.06, -0.55, 2.01), 0.055, m.lamp, 0.012)
    # turret, boom in two stages, ram, winch with rope
    P, T = Vector((3.66, 0, 1.50)), Vector((1.135, 0, 2.30))
    d = (T - P).normalized()
    nrm = Vector((-d.z, 0, d.x))
    if nrm.z < 0:
        nrm = -nrm

    def beam(t0, t1, h0, h1, y, mt, b=0.012):
        a, c = P + d * t0, P + d * t1
        q = [a - nrm * h0, a + nrm * h0, c + nrm * h1, c - nrm * h1]
        prism([(v.x, v.z) for v in q], -y, y, mt, b)

    L = (T - P).length
    yel = mat(col, rough=0.25, coat=1, metal=0.2)
    prism(fillet([(3.0, 1.16), (3.2, 1.62), (3.80, 1.68), (3.95, 1.16)], 0.06), -0.30, -0.18, yel, 0.02)
    prism(fillet([(3.0, 1.16), (3.2, 1.62), (3.80, 1.68), (3.95, 1.16)], 0.06), 0.18, 0.30, yel, 0.02)
    beam(-0.12, L * 0.62, 0.135, 0.115, 0.16, yel)
    beam(L * 0.5, L * 0.93, 0.085, 0.08, 0.12, m.steel)
    for t in (0.1, 0.22, 0.34, 0.46):
        a = P + d * L * t
        prism(
            [(a.x + 0.05, a.z - 0.03), (a.x + 0.02, a.z + 0.07), (a.x - 0.09, a.z + 0.095), (a.x - 0.06, a.z)],
            -0.164,
            -0.15,
            mat('#17191c', rough=0.4),
            0,
        )
    beam(L * 0.60, L * 0.635, 0.125, 0.125, 0.17, m.frame)
    cyl(P + Vector((0, -0.33, 0)), P + Vector((0, 0.33, 0)), 0.055, m.alu, 0.012)
    # sheave head
    prism(
        fillet(
            [
                (T.x + 0.16, T.z - 0.13),
                (T.x + 0.16, T.z + 0.04),
                (T.x, T.z + 0.09),
                (T.x - 0.085, T.z + 0.03),
                (T.x - 0.05, T.z - 0.08),
            ],
            0.04,
        ),
        -0.12,
        -0.07,
        yel,
        0.012,
    )
    cyl(T + Vector((0, -0.16, 0)), T + Vector((0, 0.1, 0)), 0.067, m.steel, 0.012)
    cyl(T + Vector((0, -0.17, 0)), T + Vector((0, -0.1, 0)), 0.025, m.chrome, 0.006)
    cyl((3.04, -0.20, 1.18), (2.72, -0.20, 1.50), 0.062, m.frame, 0.01)
    cyl((2.72, -0.20, 1.50), (2.44, -0.20, 1.78), 0.034, m.chrome, 0.004)
    cyl((3.62, -0.36, 1.30), (3.62, 0.3, 1.30), 0.13, m.steel, 0.02)
    cyl((3.62, -0.38, 1.30), (3.62, -0.34, 1.30), 0.17, m.frame, 0.02)
    tube(
        [P + d * 0.1 + nrm * 0.18 + Vector((0, -0.06, 0)), T + nrm * 0.075 + Vector((0, -0.06, 0))],
        0.011,
        m.steel,
        False,
    )
    # folded wheel lift, chains, rear bar
    prism(fillet([(0.06, 0.40), (0.06, 0.50), (1.25, 0.60), (1.25, 0.44)], 0.02), -0.12, 0.12, m.frame, 0.014)
    box((0.12, 0, 0.50), (0.12, 1.15, 0.1), m.steel, 0.015)
    for y in (-0.52, 0.52):
        prism(
            fillet([(0.03, 0.42), (0.03, 0.78), (0.10, 0.78), (0.16, 0.56), (0.42, 0.52), (0.42, 0.42)], 0.03),
            y - 0.05,
            y + 0.05,
            yel,
            0.012,
        )
    for i in range(9):
        ring((2.18 + i * 0.055, -0.60, 1.185 + 0.01 * (i % 2)), (0, 1, 0.6 * (-1) ** i), 0.026, 0.009, m.steel, 20, 8)
    k = 0.95
    with at(6.965 - 9.96 * k, 0, 0, s=k):
        us_medium(col, '#17191c')
    # light bar
    for i, c in enumerate((m.amber, m.lamp, m.amber)):
        box((4.80 + i * 0.13, 0, 2.43), (0.125, 0.95, 0.09), c, 0.025)
    box((4.93, 0, 2.375), (0.44, 0.9, 0.03), m.plastic, 0.008)
