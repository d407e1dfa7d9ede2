"""The materials of each level, the stage, bolts and clamps."""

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
