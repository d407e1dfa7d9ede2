"""People, and what the figures wear and hold."""

from objects.kit import *
from characters.toy.bodies import blob, gloss, gold, limb, vinyl
from characters.toy.faces import oval, skin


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
