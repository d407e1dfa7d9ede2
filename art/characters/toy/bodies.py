"""Vinyl and metal, and the rounded bodies and limbs made of them."""

from scipy.interpolate import PchipInterpolator

from objects.kit import *


def dim(c, k=0.8):
    """White paint at full strength would burn out."""
    return tuple(x * k for x in lin(c))


def vinyl(c, rough=0.4, coat=0.35, glow=0.05):
    return mat(dim(c), 0, rough, coat=coat, emit=glow)


def gloss(c, glow=0.04):
    return mat(dim(c), 0, 0.16, coat=1, emit=glow)


def steel(c='#c9d2dc', rough=0.2):
    return mat(c, 1, rough)


def gold(rough=0.2):
    return mat('#f5b62e', 1, rough)


def glow(c, k=3):
    return mat(c, 0, 0.4, emit=k)


def blob(c, s, m, p=2, top=1, n=72, k=48, px=None):
    """Rounded body with half sizes s: p 2 is an egg, 4 a soft box (px: seen from above); top narrows or widens it upwards."""
    s = (s,) * 3 if isinstance(s, (int, float)) else s
    f = lambda t, e: math.copysign(abs(t) ** (2 / e), t)
    v, q = [(c[0], c[1], c[2] - s[2])], px or p
    for i in range(1, k):
        a = math.pi * (i / k - 0.5)
        z, w = f(math.sin(a), p), f(math.cos(a), p)
        w *= 1 + (top - 1) * (z + 1) / 2
        for j in range(n):
            t = 2 * math.pi * j / n
            v.append((c[0] + s[0] * w * f(math.cos(t), q), c[1] + s[1] * w * f(math.sin(t), q), c[2] + s[2] * z))
    v.append((c[0], c[1], c[2] + s[2]))
    e = len(v) - 1
    F = [(0, 1 + (j + 1) % n, 1 + j) for j in range(n)] + [(e, e - n + j, e - n + (j + 1) % n) for j in range(n)]
    for i in range(k - 2):
        F += [
            (1 + i * n + j, 1 + i * n + (j + 1) % n, 1 + (i + 1) * n + (j + 1) % n, 1 + (i + 1) * n + j)
            for j in range(n)
        ]
    return mesh(v, F, m, smooth=180)


def soft(pts, n=48):
    """A smooth profile through (radius, height) points, for lathe."""
    p = np.array(pts, float)
    t = np.r_[0, np.cumsum(np.hypot(*np.diff(p, axis=0).T))]
    return [tuple(q) for q in PchipInterpolator(t, p)(np.linspace(0, t[-1], n))]


def cap(c, r, d, half, m, flat=1, n=44, k=14):
    """Part of a ball around the direction d, half its opening in degrees; flat squeezes it along y."""
    M = Vector(d).to_track_quat('Z', 'Y').to_matrix()
    v = []
    for i in range(k + 1):
        a = math.radians(half) * i / k
        for t in (2 * math.pi * j / n for j in range(n if i else 1)):
            p = M @ Vector((math.sin(a) * math.cos(t), math.sin(a) * math.sin(t), math.cos(a))) * r
            v.append((c[0] + p.x, c[1] + p.y * flat, c[2] + p.z))
    f = [(0, 1 + j, 1 + (j + 1) % n) for j in range(n)]
    f += [
        (1 + i * n + j, 1 + (i + 1) * n + j, 1 + (i + 1) * n + (j + 1) % n, 1 + i * n + (j + 1) % n)
        for i in range(k - 1)
        for j in range(n)
    ]
    return mesh(v, f, m, smooth=180)


def limb(pts, r, m, r1=None, **k):
    """Soft arm, tail or horn from radius r to r1 with round ends."""
    r1 = r if r1 is None else r1
    n = len(pts) - 1
    tube(pts, r, m, radii=[1 + (r1 / r - 1) * i / n for i in range(n + 1)], **k)
    blob(pts[0], r, m, n=32, k=20)
    blob(pts[-1], r1, m, n=32, k=20)


def hand(p, m, r=0.13, side=1, up=1):
    """Mitten with a thumb: side -1 or 1 tells where the thumb points."""
    blob(p, (r, r * 0.8, r * 1.05), m)
    limb(
        [(p[0] + side * r * 0.5, p[1] - r * 0.3, p[2]), (p[0] + side * r * 1.15, p[1] - r * 0.4, p[2] + up * r * 0.75)],
        r * 0.38,
        m,
    )
