"""What is laid on a skin: patches, eyes, brows, mouths."""

from mathutils.bvhtree import BVHTree

from objects.kit import *
from characters.toy.bodies import blob, cap, dim, gloss, glow, vinyl

MISS = 0.35  # depth beside a skin


def skin(*solids):
    """The front of these solids: a function that gives y at (x, z)."""
    dg, inv = bpy.context.evaluated_depsgraph_get(), stack[-1].inverted()
    v, f = [], []
    for o in solids:
        M, me, b = inv @ o.matrix_world, o.evaluated_get(dg).to_mesh(), len(v)
        v += [M @ q.co for q in me.vertices]
        f += [[b + i for i in q.vertices] for q in me.polygons]
    tree = BVHTree.FromPolygons(v, f)

    def y(x, z):
        hit = tree.ray_cast(Vector((x, -9, z)), Vector((0, 1, 0)))[0]
        return hit.y if hit else MISS

    return y


def patch(S, outline, col, h=0.02, step=0.011, **k):
    """A padded patch lying on the skin S; paint it, then build(-h)."""
    R = Relief(outline, step, dim(col), **{'rough': 0.4, 'coat': 0.3, **k})
    for i in map(tuple, np.argwhere(R.d > -step * 2.5)):
        R.y[i] = S(R.X[i], R.Z[i])
        if R.y[i] == MISS:
            R.d[i] = -1
    R.edge(h * 1.4)
    return R


def oval(x, z, a, b, tilt=0, n=48):
    c, s = math.cos(math.radians(tilt)), math.sin(math.radians(tilt))
    return [
        (x + u * c - w * s, z + u * s + w * c)
        for u, w in ((a * math.cos(t), b * math.sin(t)) for t in (2 * math.pi * i / n for i in range(n)))
    ]


def spot(S, x, z, a, b, col, tilt=0, h=0.012, **k):
    patch(S, oval(x, z, a, b, tilt), col, h, **k).build(-h)


def eye(
    S, x, z, r, look=(0, 0), open=70, tilt=0, lid=None, low=None, iris=None, pupil=40, flat=0.7, white='#ffffff', y=None
):
    """Glossy eye. lid and low colour the eyelids; open is the upper lid's height in degrees, tilt its slant."""
    c = (x, (S(x, z) if S else y) + r * flat * 0.25, z)
    d = Vector((look[0], -1, look[1]))
    cap(c, r, d, 180, mat(white, 0, 0.12, coat=1, emit=0.12), flat)
    if iris:
        cap(c, r * 1.012, d, pupil + 15, mat(iris, 0, 0.12, coat=1, emit=0.25), flat)
    cap(c, r * 1.022, d, pupil, mat('#07080c', 0, 0.08, coat=1), flat)
    cap(c, r * 1.045, d.normalized() + Vector((-0.36, 0, 0.38)), 13, glow('#ffffff', 1.2), flat)
    cap(c, r * 1.04, d.normalized() + Vector((0.30, 0, -0.30)), 6, glow('#ffffff', 0.8), flat)
    for col, o, s in ((lid, open, 1), (low, 38, -1)):
        if col:
            o, t = math.radians(o), math.radians(tilt * s)
            cap(
                c,
                r * 1.1,
                (math.sin(t) * math.cos(o), math.sin(o), s * math.cos(t) * math.cos(o)),
                90,
                col if not isinstance(col, str) else vinyl(col),
                flat,
            )


def eyes(S, x, z, r, tilt=0, cx=0, **k):
    """A pair; a positive tilt looks angry, a negative one kind or worried."""
    eye(S, cx - x, z, r, tilt=tilt, **k)
    eye(S, cx + x, z, r, tilt=-tilt, **k)


def stroke(S, pts, r, m, out=0, radii=None):
    """A line drawn on the skin: closed mouths, brows, scars."""
    P = [(x, S(x, z) - out, z) for x, z in pts]
    tube(P, r, m, radii=radii)
    for i in (0, -1):
        blob(P[i], r * (radii[i] if radii else 1), m, n=20, k=12)


def arc(x, z, w, h, n=9):
    """Points of a smile (h > 0) or a frown."""
    return [(x + w * t, z + h * (t * t - 1)) for t in np.linspace(-1, 1, n)]


def brows(S, x, z, w, r, m, tilt=0, out=0.03, cx=0):
    """Thick brows; a positive tilt frowns."""
    for s in (-1, 1):
        stroke(
            S,
            [(cx + s * (x + w * t), z + w * t * tilt + w * 0.3 * (1 - t * t)) for t in (-1, -0.4, 0.3, 1)],
            r,
            m,
            out,
            (0.8, 1.15, 1.1, 0.55),
        )


def grin(S, x, z, w, h, bow=0.25, teeth=0.34, tongue=True, fangs=0, col='#4a0d1a', low=0, gap=0):
    """Open mouth: bow lifts the corners, teeth is their share of the height."""
    T = np.linspace(-1, 1, 25)
    top = lambda t: z + bow * w * t * t
    R = patch(
        S,
        [(x + w * t, top(t)) for t in T] + [(x + w * t, top(t) - h * (1 - t * t) ** 0.5) for t in T[-2:0:-1]],
        col,
        0.016,
        0.009,
        rough=0.3,
    )
    t = (R.X - x) / w
    if tongue:
        d = R.disc(x, z - h * 1.02, w * 0.62)
        R.paint(d, '#f0566a', rough=0.25, coat=0.6).sink(d, -0.014, 0.03)
    if teeth:
        d = np.minimum(R.Z - top(t) + teeth * h, R.d - 0.004)
        if gap:
            d = np.minimum(d, np.abs(R.X - x) - gap)
        R.paint(d, '#ffffff', rough=0.2, coat=0.8, emit=0.1).sink(d, -0.016, 0.014)
    if low:
        d = np.minimum(top(t) - h + low * h - R.Z, R.d - 0.004)
        R.paint(d, '#ffffff', rough=0.2, coat=0.8, emit=0.1).sink(d, -0.016, 0.014)
    R.build(-0.016)
    for s in (-1, 1) if fangs else ():
        fx, fz = x + s * w * 0.55, top(0.55) - 0.01
        cyl(
            (fx, S(fx, fz) - 0.03, fz),
            (fx, S(fx, fz) - 0.05, fz - fangs),
            fangs * 0.36,
            gloss('#ffffff', 0.15),
            r1=0.006,
        )


def moustache(S, x, z, w, r, m, curl=0.3, out=0.05, droop=0.1):
    for s in (-1, 1):
        p = [(x + s * w * t, z - droop * w * math.sin(t * 3.1) + curl * w * t**3) for t in (0, 0.25, 0.5, 0.75, 1)]
        P = [(a, min(S(a, b), S(x + s * w * 0.6, z) + 0.1) - out, b) for a, b in p]
        tube(P, r, m, radii=(0.8, 1.3, 1.15, 0.7, 0.12))
        blob(P[0], r * 0.9, m, n=24, k=16)
