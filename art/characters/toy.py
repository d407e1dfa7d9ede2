"""Character kit: rounded bodies, eyes, mouths, hands, hats and tools, the stage and the discs behind the figures.

Axes as in the object kit: x to the right, z up, the viewer looks along +y. The disc is the unit circle.
"""

from objects.kit import *
from mathutils.bvhtree import BVHTree
from scipy.interpolate import PchipInterpolator
from scipy.ndimage import gaussian_filter

MISS = 0.35  # depth beside a skin


# ---------------------------------------------------------------- materials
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


# ---------------------------------------------------------------- bodies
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


# ---------------------------------------------------------------- faces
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


# ---------------------------------------------------------------- people and things
def human(sk, s=(0.50, 0.46, 0.54), z=0, nose=0.09):
    """Head with ears and nose; returns its skin."""
    m = vinyl(sk)
    head = blob((0, -0.05, z), s, m, 2.2)
    for i in (-1, 1):
        blob((i * s[0], 0.0, z - 0.04), (0.09, 0.07, 0.13), m)
    if nose:
        blob((0, -0.07 - s[1], z - 0.07), (nose * 1.1, nose, nose), m)
    return skin(head)


def bust(m, w=0.72, z=-1.02, h=0.46):
    return blob((0, 0.1, z), (w, 0.42, h), m, 2.4)


def glasses(S, x, z, r, frame, lens, t=0.035, out=0.04, h=0.8):
    """Sunglasses or goggles: two soft lenses in a frame."""
    for s in (-1, 1):
        o = fillet(
            [(s * x - r, z - r * h), (s * x + r, z - r * h), (s * x + r, z + r * h), (s * x - r, z + r * h)], r * 0.62
        )
        y = S(s * x * 0.8, z) - out
        prism(o, y, y + 0.1, frame, t)
        prism([(s * x + (a - s * x) * 0.8, z + (b - z) * 0.78) for a, b in o], y - 0.025, y, lens, 0.015)
    cyl((-x * 0.4, S(0, z) - out, z + r * 0.25), (x * 0.4, S(0, z) - out, z + r * 0.25), t * 0.9, frame, 0.01)


def clutch(c, r, bite=0, turn=0):
    """Friction disc with hub and springs; bite takes a piece out of its top."""
    with at(*c, ry=turn):
        o = []
        for i in range(160):
            t = 2 * math.pi * i / 160
            d = abs(t - math.pi / 2)
            k = r * (1 - 0.42 * math.cos(d / bite * 1.5) ** 0.6 - 0.05 * abs(math.sin(d * 9))) if d < bite else r
            o.append((k * math.cos(t), k * math.sin(t)))
        R = Relief(o, r / 60, '#d9772e', 0, 0.45, 0.3)
        q, a = np.hypot(R.X, R.Z), np.arctan2(R.Z, R.X)
        R.edge(r * 0.06)
        R.paint(0.60 * r - q, '#c4d0de', rough=0.25, coat=1).sink(0.60 * r - q, 0.03 * r, 0.03 * r)
        f = (a % (math.pi / 6) - math.pi / 12) * q
        R.paint(np.minimum(0.018 * r - np.abs(f), q - 0.62 * r), '#5a2a10').sink(
            np.minimum(0.018 * r - np.abs(f), q - 0.62 * r), 0.03 * r, 0.02 * r
        )
        R.build(-0.09 * r)
        prism(o, 0.01 * r, 0.08 * r, vinyl('#a8551c'), 0.01)
        for i in range(4):
            with at(0, -0.10 * r, 0, ry=45 + i * 90):
                limb([(-0.12 * r, 0, 0.40 * r), (0.12 * r, 0, 0.40 * r)], 0.085 * r, gloss('#2f6fe0'))
        cyl((0, -0.14 * r, 0), (0, 0, 0), 0.2 * r, gold(), 0.02 * r)


def wheel(c, r, m, hub, t=0.16, spokes=3):
    """Steering wheel."""
    with at(*c):
        ring((0, 0, 0), (0, 1, 0), r, r * t, m, 72)
        for i in range(spokes):
            with at(ry=180 + i * 360 / spokes):
                box((0, 0, r * 0.5), (r * 0.2, r * 0.1, r), hub, r * 0.03)
        cyl((0, -r * 0.14, 0), (0, r * 0.05, 0), r * 0.26, hub, r * 0.05)


def ear(x, z, w, h, m, inner=None, turn=0, y=0.05):
    """Pointed ear, its foot at (x, z)."""
    with at(x, y, z, ry=turn):
        for c, k, d in ((m, 1, 0), (inner, 0.62, -0.07)):
            if c:
                lathe(
                    [
                        (w * k * math.cos(u * 1.57) ** 0.8, h * k * math.sin(u * 1.57) + 0.02)
                        for u in np.linspace(0, 1, 14)
                    ],
                    c,
                    (0, d, 0),
                    n=40,
                    smooth=180,
                    wob=lambda t: 1 - 0.45 * abs(math.sin(t)),
                )


def crown(c, r, h, m, n=5, gem='#e0243a', tilt=0, open=1.12):
    """Band with ball-tipped points and gems."""
    with at(*c, ry=tilt):
        v, f, k = [], [], 12 * n
        for i in range(k):
            t = 2 * math.pi * i / k
            u = abs((i / 12) % 1 - 0.5) * 2  # 1 at a point, 0 between
            z = h * (0.42 + 0.58 * u**1.3)
            v += [
                (r * math.cos(t), r * math.sin(t), 0),
                (r * (1 + (open - 1) * z / h) * math.cos(t), r * (1 + (open - 1) * z / h) * math.sin(t), z),
            ]
        f = [(2 * i, 2 * ((i + 1) % k), 2 * ((i + 1) % k) + 1, 2 * i + 1) for i in range(k)]
        s = mesh(v, f, m, smooth=60).modifiers.new('s', 'SOLIDIFY')
        s.thickness, s.offset = r * 0.12, 0
        ring((0, 0, 0.01), (0, 0, 1), r * 1.02, r * 0.085, m, 64)
        for i in range(n):
            t = 2 * math.pi * i / n
            q = r * open
            blob((q * math.cos(t), q * math.sin(t), h * 1.05), r * 0.13, m, n=24, k=16)
            t += math.pi / n
            blob(
                (r * 1.07 * math.cos(t), r * 1.07 * math.sin(t), h * 0.2),
                (r * 0.11, r * 0.11, r * 0.13),
                gloss(gem, 0.4),
                n=20,
                k=14,
            )


def spanner(p, L, m, turn=0, t=0.06, w=0.1):
    """Open-ended spanner lying in the picture, jaws up."""
    with at(*p, ry=turn):
        j = [
            (-w * 0.5, 0),
            (-w * 0.5, L * 0.62),
            (-w * 1.45, L * 0.78),
            (-w * 1.3, L),
            (-w * 0.62, L * 1.02),
            (-w * 0.62, L * 0.84),
            (w * 0.62, L * 0.84),
            (w * 0.62, L * 1.02),
            (w * 1.3, L),
            (w * 1.45, L * 0.78),
            (w * 0.5, L * 0.62),
            (w * 0.5, 0),
        ]
        prism(fillet(j, w * 0.3), -t / 2, t / 2, m, t * 0.25)
        ring((0, 0, -w * 0.55), (0, 1, 0), w * 0.75, w * 0.34, m, 32)


def puff(c, r, m, seed=0, n=7):
    """A little cloud."""
    blob(c, r, m, n=40, k=28)
    for i in range(n):
        a = seed + 2 * math.pi * i / n
        q = 0.55 + 0.12 * math.sin(i * 5 + seed)
        blob(
            (c[0] + r * 0.8 * math.cos(a), c[1] - r * 0.25 * math.sin(i * 3), c[2] + r * 0.7 * math.sin(a)),
            r * q,
            m,
            n=32,
            k=20,
        )


def flame(c, w, h, turn=0, cols=('#ff4a12', '#ffa51e', '#fff0a0')):
    """Three nested drops of fire."""
    with at(*c, ry=turn):
        for i, col in enumerate(cols):
            k = 1 - 0.3 * i
            pr = [
                (w * k * math.sin(math.pi * u**0.62) ** 0.8 * (1 - 0.25 * u), h * k * u) for u in np.linspace(0, 1, 24)
            ]
            with at(0, -0.07 * i * w * 6, 0):
                lathe(pr, mat(col, 0, 0.35, coat=0.4, emit=0.55 + 0.25 * i), n=40, smooth=180)


GLYPHS = {
    '0': [oval(0.3, 0.5, 0.3, 0.5)],
    '1': [[(0.1, 0.76), (0.36, 1), (0.36, 0)]],
    '2': [[(0.02, 0.72), (0.1, 0.95), (0.34, 1), (0.56, 0.88), (0.56, 0.64), (0.3, 0.3), (0, 0), (0.6, 0)]],
    '3': [
        [
            (0.02, 0.86),
            (0.2, 1),
            (0.5, 0.95),
            (0.56, 0.72),
            (0.25, 0.54),
            (0.56, 0.42),
            (0.56, 0.1),
            (0.25, -0.02),
            (0, 0.12),
        ]
    ],
    '5': [[(0.55, 1), (0.1, 1), (0.04, 0.55), (0.32, 0.62), (0.6, 0.48), (0.58, 0.12), (0.3, -0.02), (0, 0.1)]],
    '7': [[(0, 1), (0.6, 1), (0.22, 0)]],
}


def digits(text, c, h, r, m):
    """Numerals of round rods, centred."""
    w = len(text) * 0.6 + (len(text) - 1) * 0.34
    for i, g in enumerate(text):
        for q in GLYPHS[g]:
            q = np.array(q, float)
            for _ in range(0 if g == '0' else 3):  # round the corners
                q = np.concatenate(
                    [
                        q[:1],
                        np.stack([q[:-1] * 0.75 + q[1:] * 0.25, q[:-1] * 0.25 + q[1:] * 0.75], 1).reshape(-1, 2),
                        q[-1:],
                    ]
                )
            q = [(c[0] + h * (x + i * 0.94 - w / 2), c[1], c[2] + h * (z - 0.5)) for x, z in q]
            tube(q, r, m, smooth=False, cyclic=g == '0')
            for p in (q[0], q[-1]) if g != '0' else ():
                blob(p, r, m, n=20, k=12)


def star(c, r, m, t=0.08, n=5, inner=0.5, turn=0):
    p = [
        (
            r * (1 if i % 2 == 0 else inner) * math.sin(math.pi * i / n + math.radians(turn)),
            r * (1 if i % 2 == 0 else inner) * math.cos(math.pi * i / n + math.radians(turn)),
        )
        for i in range(2 * n)
    ]
    with at(*c):
        prism(fillet(p, r * 0.12), -t / 2, t / 2, m, t * 0.3)


# ---------------------------------------------------------------- stage and discs
def sky(k=1):
    """Something bright for metal to mirror; nothing else sees it."""
    nt = bpy.context.scene.world.node_tree
    new, link = nt.nodes.new, nt.links.new
    tc, sx, mr, r, lp, bg, add = (
        new('ShaderNode' + n)
        for n in ('TexCoord', 'SeparateXYZ', 'MapRange', 'ValToRGB', 'LightPath', 'Background', 'AddShader')
    )
    mr.inputs['From Min'].default_value = -1
    link(tc.outputs['Generated'], sx.inputs[0])
    link(sx.outputs[2], mr.inputs['Value'])
    link(mr.outputs[0], r.inputs['Fac'])
    stops = ((0, 0.08), (0.33, 0.25), (0.42, 1.15), (0.49, 1.0), (0.55, 0.2), (0.70, 0.70), (1, 1.25))
    e = r.color_ramp.elements
    while len(e) < len(stops):
        e.new(0.5)
    for q, (x, v) in zip(e, stops):
        q.position, q.color = x, (v * k, v * k * 1.01, v * k * 1.05, 1)
    link(r.outputs['Color'], bg.inputs['Color'])
    link(lp.outputs['Is Glossy Ray'], bg.inputs['Strength'])
    link(nt.nodes['Background'].outputs[0], add.inputs[0])
    link(bg.outputs[0], add.inputs[1])
    link(add.outputs[0], nt.nodes['World Output'].inputs['Surface'])


def stage(tint, up=0.9, half=1):
    """Camera on the disc, warm key light, soft front light, two edge lights in the disc's colour."""
    lens((0, -7, up), (0, 0, 0), 126 / half)
    world(0.42, 'studio', 150)
    sky()
    softbox((-2.6, -4, 3.6), (0, 0, 0), 2, 2, 125, '#fff0dc')
    softbox((0.6, -9, -0.6), (0, 0, 0), 6, 5, 100, '#f2f6ff').visible_glossy = False
    for x in (-4.2, 4.6):  # streaks on round metal
        softbox((x, -2.6, 0.2), (0, 0, 0), 0.5, 4, 34)
    c = '#%02x%02x%02x' % tuple(int(255 - (255 - int(tint[i : i + 2], 16)) * 0.6) for i in (1, 3, 5))
    softbox((2.6, 2.4, 1.6), (0, 0, 0.1), 1, 3, 230, c)
    softbox((-2.6, 2.4, 1.0), (0, 0, 0.1), 1, 3, 150, c)


def disc(tint, tier, n=384):
    """The painted disc behind a figure: plain, with rays, or deep with rays, by tier."""
    x, y = np.meshgrid((np.arange(n) + 0.5) / n * 2 - 1, (np.arange(n) + 0.5) / n * 2 - 1)
    q, a = np.hypot(x, y), np.arctan2(y, x)
    c = np.array([int(tint[i : i + 2], 16) / 255 for i in (1, 3, 5)])
    deep, bright, rays = {
        'seri': (0.80, 1, 0),
        'nadir': (0.60, 1, 12),
        'efsanevi': (0.34, 0.95, 16),
        'ranked': (0.15, 0.74, 20),
    }[tier]
    k = ss(1.35, 0.15, np.hypot(x * 0.9, y + 0.2))[..., None]
    dark = (
        c * deep * ((1.1, 0.84, 1.06) if c[0] > c[1] or c[2] > 0.6 else (0.72, 0.94, 1.1))
    )  # shade never turns to mud
    rgb = dark * (1 - k) + (c * 0.84 + 0.16) * bright * k
    if rays:
        rgb = rgb * (1 + 0.17 * (ss(-0.25, 0.25, np.sin(a * rays + 0.3)) * ss(0.1, 0.5, q))[..., None])
    return np.clip(rgb, 0, 1)


def rim(tier):
    """Metal frame of the higher tiers, more precious at each step."""
    if tier == 'nadir':
        ring((0, 0, 0), (0, 1, 0), 0.968, 0.036, steel('#a9cdf5', 0.16), 160, 20)
    else:
        best = tier == 'ranked'
        ring((0, 0, 0), (0, 1, 0), 0.955, 0.054 if best else 0.046, gold(0.14), 160, 20)
        for i in range(16 if best else 8):
            a = 2 * math.pi * (i + 0.5) / (16 if best else 8)
            blob(
                (0.95 * math.cos(a), -0.04, 0.95 * math.sin(a)),
                0.046,
                gloss(('#e8243a', '#ffffff')[i % 2] if best else '#a23af0', 0.3),
                n=24,
                k=16,
            )


def compose(px, tint, tier, frame=None):
    """Figure on its disc with a soft shadow; it steps out of the frame at the top and stays behind it below."""
    n = px.shape[0]
    rgb, f, a = disc(tint, tier, n), px[..., :3] / 255, px[..., 3:] / 255.0
    over = np.zeros((n, n, 1))
    if frame is not None:
        r, ra = frame[..., :3] / 255, frame[..., 3:] / 255.0
        over = ra * ss(0.42, 0.62, np.arange(n) / n)[:, None, None]
        rgb = rgb * (1 - 0.45 * gaussian_filter(ra[..., 0], n / 50)[..., None])
        rgb = rgb * (1 - ra) + r * ra
    sh = gaussian_filter(np.roll(a[..., 0], (n // 24, n // 60), (0, 1)), n / 40)[..., None]
    rgb = rgb * (1 - 0.38 * sh * (1 - 0.4 * rgb))
    rgb = rgb * (1 - a) + f * a
    if frame is not None:
        rgb = rgb * (1 - over) + r * over
    return Image.fromarray((np.clip(rgb, 0, 1) * 255 + 0.5).astype(np.uint8))
