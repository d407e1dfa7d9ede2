"""The road along a path, with its lamps."""

import bisect

from scenes.kit.base import *


class Path:
    """Smooth line through points (x, y, z); everything beside the road is placed by distance along and offset to the right"""

    def __init__(s, pts, step=1.5):
        P = [Vector(p) for p in pts]
        P = [2 * P[0] - P[1], *P, 2 * P[-1] - P[-2]]
        s.p = []
        for a, b, c, d in zip(P, P[1:], P[2:], P[3:]):
            n = max(2, int((c - b).length / step))
            for i in range(n):
                t = i / n
                s.p.append(
                    0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t**3)
                )
        s.p.append(P[-2])
        s.d = [0.0]
        for a, b in zip(s.p, s.p[1:]):
            s.d.append(s.d[-1] + (b - a).length)
        s.length = s.d[-1]

    def at(s, dist, off=0.0, up=0.0):
        """Position and heading"""
        i = min(max(bisect.bisect(s.d, dist) - 1, 0), len(s.p) - 2)
        a, b = s.p[i], s.p[i + 1]
        t = (dist - s.d[i]) / max(1e-6, s.d[i + 1] - s.d[i])
        u = (s.p[min(i + 2, len(s.p) - 1)] - a).lerp(b - s.p[max(i - 1, 0)], 1 - t) if 0 <= t <= 1 else b - a
        n = Vector((u.y, -u.x, 0)).normalized()
        return a.lerp(b, t) + n * off + Vector((0, 0, up)), math.atan2(u.y, u.x)

    def ribbon(s, mat, a, b, up=0.0, d0=0.0, d1=None, step=None, up_b=None):
        """Strip from offset a to b"""
        d1 = s.length if d1 is None else min(d1, s.length)
        n = max(1, int((d1 - d0) / (step or 1.5)))
        v = []
        for i in range(n + 1):
            d = d0 + (d1 - d0) * i / n
            v += [s.at(d, a, up)[0], s.at(d, b, up if up_b is None else up_b)[0]]
        return mesh('ribbon', v, [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(n)], mat, True)

    def line(s, off, width=0.14, on=0.0, gap=0.0, mat=None, d0=0.0, d1=None):
        m = mat or surface('road paint', '#c9c9c2', 0.45, vary=0.15, size=0.8, worn=0.3, worn_col='#3c3d3f')
        d1 = d1 or s.length
        if not on:
            return s.ribbon(m, off - width / 2, off + width / 2, 0.012, d0, d1)
        while d0 < d1:
            s.ribbon(m, off - width / 2, off + width / 2, 0.012, d0, min(d0 + on, d1))
            d0 += on + gap

    def sweep(s, mat, off, profile, up=0.0, d0=0.0, d1=None, step=1.5, side=1):
        """Profile of (offset, height) drawn along the road"""
        d1 = s.length if d1 is None else min(d1, s.length)
        n, k = max(1, int((d1 - d0) / step)), len(profile)
        v = [s.at(d0 + (d1 - d0) * i / n, off + side * o, up + h)[0] for i in range(n + 1) for o, h in profile]
        return mesh(
            'sweep',
            v,
            [(i * k + j, i * k + j + 1, (i + 1) * k + j + 1, (i + 1) * k + j) for i in range(n) for j in range(k - 1)],
            mat,
            True,
        )

    def rail(s, off, d0=0.0, d1=None, side=1, gap=4.0):
        """Steel guard rail; side 1 faces a road on its left"""
        m = surface('rail', '#a9afb4', 0.36, 0.85, vary=0.25, size=1.2)
        s.sweep(
            m,
            off,
            [
                (0.02, 0.42),
                (-0.06, 0.46),
                (-0.06, 0.52),
                (0, 0.56),
                (0, 0.6),
                (-0.06, 0.64),
                (-0.06, 0.7),
                (0.02, 0.74),
            ],
            0,
            d0,
            d1,
            side=side,
        )
        d = d0 + gap / 2
        post = None
        while d < (d1 or s.length):
            p, a = s.at(d, off + side * 0.09)
            post = again(post, p, a) if post else box(m, *p, 0.12, 0.07, 0.72, 0.004, a)
            d += gap


def asphalt(wet=0.0, col='#38393c'):
    return surface(
        f'asphalt {wet}',
        col,
        0.62 if wet < 0.3 else 0.35,
        vary=0.3,
        size=2.2,
        bump=0.55,
        grain=0.035,
        wet=wet,
        spec=0.5,
    )


def lamp_post(p, heading, h=7.5, arm=2.0, col='#ffb469', watt=900, power=60, two=False):
    """Street lamp whose arm reaches to the left of the heading"""
    m = surface('post', '#2a2e33', 0.4, 0.5, vary=0.1)

    def make():
        lathe(m, [(0.14, 0), (0.14, 0.7), (0.09, 0.75), (0.055, h), (0, h)], (0, 0, 0), n=14)
        for s in (1, -1)[: 1 + two]:
            tube(m, [(0, 0, h - 0.3), (0, s * arm * 0.3, h + 0.1), (0, s * arm, h + 0.2)], 0.045)
            box(m, 0, s * (arm + 0.25), h + 0.16, 0.3, 0.75, 0.1, 0.03)
            g = box(glow(col, power), 0, s * (arm + 0.27), h + 0.12, 0.33, 0.82, 0.07, 0.02)
            g.visible_diffuse = False
            g.visible_glossy = bool(watt)  # far lamps would only make the road glitter
            if watt:
                l = lamp(
                    col, watt, (0, s * (arm + 0.28), h + 0.1), (0, s * (arm + 0.5), 0), 0.25, kind='SPOT', spread=2.3
                )
                l.visible_glossy = False

    return move(group(make), p, heading)
