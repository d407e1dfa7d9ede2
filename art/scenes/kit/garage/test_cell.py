"""What a dynamometer cell has besides: hoses, fan, screens, foam."""

from scenes.kit.base import *
from scenes.kit.garage.finishes import BLACK, DARK, paint


def flex(m, pts, r=0.08, rib=0.03, steps=26):
    """Ribbed hose through points"""
    P = [Vector(p) for p in [pts[0], *pts, pts[-1]]]
    path = []
    for a, b, c, d in zip(P, P[1:], P[2:], P[3:]):
        n = max(4, int((c - b).length / rib * 2))
        for i in range(n):
            t = i / n
            path.append(
                0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)
            )
    v, f, n = [], [], 20
    up = Vector((0.3, 1, 0.1)).normalized()
    for i, p in enumerate(path):
        d = (path[min(i + 1, len(path) - 1)] - path[max(i - 1, 0)]).normalized()
        s = d.cross(up).normalized()
        u = s.cross(d)
        q = r * (1 if i % 2 else 0.9)
        v += [p + s * q * math.cos(a) + u * q * math.sin(a) for a in [k * 2 * math.pi / n for k in range(n)]]
        if i:
            f += [((i - 1) * n + k, (i - 1) * n + (k + 1) % n, i * n + (k + 1) % n, i * n + k) for k in range(n)]
    return mesh('hose', v, f, m, smooth=True)


def fan(x, y, z, r=1.0, blades=9):
    """Wall fan with guard; its hub lies at x, y, z"""
    m, k = paint('#39434d', 0.12, 0.3), DARK()
    n = 64
    lathe(
        m,
        [(r, 0.3), (r, -0.1), (r * 1.03, -0.16), (r * 1.1, -0.16), (r * 1.13, -0.1), (r * 1.13, 0.3)],
        (x, y, z),
        'y',
        n,
    )
    lathe(BLACK(), [(0, 0.32), (r * 1.1, 0.32)], (x, y, z), 'y', n)
    v, f = [], []
    for i in range(blades):
        a = 2 * math.pi * i / blades
        b = len(v)
        for j in range(9):
            t = j / 8
            q = r * (0.2 + 0.76 * t)
            tw, wd = 0.95 - 0.5 * t, 0.36 + 0.2 * t
            for s in (-1, 1):
                e = a + s * wd * 0.5 * (1 - 0.35 * t) + 0.35 * t * t
                v.append((q * math.cos(e), 0.05 + s * wd * r * 0.22 * math.sin(tw), q * math.sin(e)))
            if j:
                f.append((b + 2 * j - 2, b + 2 * j - 1, b + 2 * j + 1, b + 2 * j))
    mesh('blades', v, f, surface('blade', '#aeb6bd', 0.28, 0.85, vary=0.12), True, (x, y, z))
    lathe(
        paint('#b9551a', 0.05, 0.6),
        [(0, -0.12), (r * 0.1, -0.11), (r * 0.19, -0.05), (r * 0.21, 0.02), (r * 0.21, 0.2)],
        (x, y, z),
        'y',
    )
    for i in range(1, 7):
        q = r * i / 6.3 + 0.04
        lathe(
            k,
            [(q + 0.007 * math.cos(a), 0.007 * math.sin(a) - 0.17) for a in [k * math.pi / 2 for k in range(5)]],
            (x, y, z),
            'y',
            n,
        )
    for i in range(8):
        a = math.pi * i / 8 + 0.2
        tube(
            k,
            [
                (x - r * 1.08 * math.cos(a), y - 0.165, z - r * 1.08 * math.sin(a)),
                (x + r * 1.08 * math.cos(a), y - 0.165, z + r * 1.08 * math.sin(a)),
            ],
            0.008,
            smooth=0,
        )


def screen(x, y, z, w=1.1, seed=1, turn=0.0):
    """Monitor with power and torque curves; no letters. z: lower edge"""

    def make():
        h = w * 0.58
        box(BLACK(), 0, 0, 0, w + 0.05, 0.05, h + 0.05, 0.012)
        box(glow('#0b2a44', 1.1), 0, -0.028, 0.025, w, 0.003, h, 0)
        for i in range(1, 6):
            box(glow('#1f6a94', 1.2), 0, -0.0305, 0.025 + h * i / 6, w * 0.92, 0.001, 0.004, 0)
        for i in range(1, 9):
            box(glow('#1f6a94', 1.0), -w * 0.46 + w * 0.92 * i / 9, -0.0305, 0.05, 0.004, 0.001, h * 0.9, 0)
        r = random.Random(seed)
        for c, top, peak in (('#ff8a1e', 0.84, 0.86), ('#2fd6ff', 0.66, 0.5)):
            p = []
            for i in range(25):
                t = i / 24
                k = top * (1 - 1.5 * (t - peak) ** 2) * min(1, 0.35 + t * 2.6) + r.uniform(-0.006, 0.006)
                p.append((-w * 0.45 + w * 0.9 * t, -0.034, 0.04 + h * 0.92 * max(0.02, k)))
            tube(glow(c, 6), p, 0.0065 * w / 1.1, smooth=0)

    return move(group(make), (x, y, z), turn)


def foam(x0, x1, y, z0, z1, cell=0.3):
    """Sound-absorbing wedges, turned by turns"""
    m = surface('foam', '#565f69', 0.85, vary=0.25, size=0.8)
    v, f = [], []
    for i in range(round((x1 - x0) / cell)):
        for j in range(round((z1 - z0) / cell)):
            for k in range(3):
                a, b, c = k / 3 * cell, (k + 0.5) / 3 * cell, (k + 1) / 3 * cell
                u, w, n = x0 + i * cell, z0 + j * cell, len(v)
                if (i + j) % 2:
                    v += [
                        (u + a, y, w),
                        (u + b, y - 0.07, w),
                        (u + c, y, w),
                        (u + a, y, w + cell),
                        (u + b, y - 0.07, w + cell),
                        (u + c, y, w + cell),
                    ]
                else:
                    v += [
                        (u, y, w + a),
                        (u, y - 0.07, w + b),
                        (u, y, w + c),
                        (u + cell, y, w + a),
                        (u + cell, y - 0.07, w + b),
                        (u + cell, y, w + c),
                    ]
                f += [(n, n + 1, n + 4, n + 3), (n + 1, n + 2, n + 5, n + 4)]
    return mesh('foam', v, f, m)
