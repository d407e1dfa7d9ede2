"""Trees, palms, shrubs and rocks. Each function makes one model; `put` places it often."""

import math
import random

from mathutils import Vector, kdtree, noise

from maps.kit.colours import mix
from maps.kit.shapes import add, at, face, lathe, model, pole

GOLDEN_ANGLE = 2.4


def any_way(r):
    return Vector((r.gauss(0, 1), r.gauss(0, 1), r.gauss(0, 1))).normalized()


def leaves(blobs, n, size, col, dark=None, r=None, flat=1.0, kind='leaf'):
    """Leaves on the skins of round blobs (x, y, z, radius), n for each square metre of radius, over a dark heart."""
    r = r or random
    for *middle, radius in blobs:
        points = []
        for _ in range(int(n * radius * radius)):
            out = any_way(r)
            p = Vector(middle) + Vector((out.x, out.y, out.z * flat)) * radius * r.uniform(0.7, 1.15)
            facing = (out + any_way(r) * 0.7).normalized()
            along = facing.cross(any_way(r)).normalized() * size * r.uniform(0.6, 1.25)
            across = facing.cross(along) * 0.5
            points += [p - along, p - across, p + along, p + across]
        shade = mix(col, r.choice(['#b8c05a', '#24422c']), r.uniform(0, 0.16))
        add(kind, shade, points, [range(k, k + 4) for k in range(0, len(points), 4)])
        heart = [
            (0.66 * radius * q, 0.66 * radius * flat * z) for q, z in ((0, -1), (0.7, -0.7), (1, 0), (0.7, 0.7), (0, 1))
        ]
        lathe('plain', dark or mix(col, '#0a140a', 0.5), heart, *middle, 6)


def soft(cx, cy, cz, k=1.0):
    """Normals of a round crown about the given middle."""
    middle = Vector((cx, cy, cz))
    return lambda v: ((v - middle) * Vector((1, 1, k))).normalized()


def clumped(blobs, crown):
    """Normals that show both the crown and the blobs it is made of."""
    tree = kdtree.KDTree(len(blobs))
    for i, blob in enumerate(blobs):
        tree.insert(blob[:3], i)
    tree.balance()
    return lambda v: (crown(v) + (v - tree.find(v)[0]).normalized() * 0.9 + Vector((0, 0, 0.25))).normalized()


def broad(seed=0, h=8.0, col='#5a8a3a', wide=1.0, trunk='#6b5644', stem=0.24):
    """A leafy tree: boughs that fork, each ending in a cloud of leaves. stem: the bare share of its height."""
    r = random.Random(seed)
    rise = h * (0.93 - stem) / 2
    middle, spread = Vector((0, 0, h * stem + rise)), Vector((h * 0.31 * wide, h * 0.31 * wide, rise))
    fork = Vector((r.uniform(-0.03, 0.03) * h, 0, h * stem))
    boughs = []
    for i in range(11):
        z = 0.95 - 1.6 * i / 10
        flat, turn = math.sqrt(1 - z * z), i * GOLDEN_ANGLE + r.uniform(-0.4, 0.4)
        end = middle + Vector((flat * math.cos(turn), flat * math.sin(turn), z)) * spread * r.uniform(0.6, 0.9)
        boughs.append((end, [end + any_way(r) * spread * 0.3 for _ in range(round(5 * wide))]))
    blobs = [(*twig, h * r.uniform(0.055, 0.095)) for _, twigs in boughs for twig in twigs]
    blobs.append((*middle, h * 0.17 * min(wide, 1)))

    def make():
        pole('wall', trunk, (0, 0, -0.05 * h), fork, h * 0.03, 7, h * 0.02)
        for end, twigs in boughs:
            elbow = fork.lerp(end, 0.5) + any_way(r) * h * 0.03
            pole('wall', trunk, fork, elbow, h * 0.014, 5, h * 0.008)
            for twig in twigs[:2]:
                pole('wall', trunk, elbow, twig, h * 0.007, 4, h * 0.003)
        leaves(blobs, 22000 / h**2, h * 0.019, col, r=r, flat=0.75)

    return model(make, clumped(blobs, soft(0, 0, middle.z - rise * 0.3)))


def shrub(seed=0, h=1.2, col='#55803a', flowers=None):
    r = random.Random(seed)
    blobs = []
    for i in range(13):
        out, turn = 0.75 * math.sqrt(i / 12), i * GOLDEN_ANGLE
        top = (0.72 - 0.55 * out**1.5) * r.uniform(0.85, 1.1)
        blobs.append((h * out * math.cos(turn), h * out * math.sin(turn) * 0.8, h * top, h * r.uniform(0.22, 0.34)))

    def make():
        leaves(blobs, 1500 / h**2, h * 0.048, col, r=r)
        if flowers:
            leaves([(x, y, z, q * 1.04) for x, y, z, q in blobs], 420 / h**2, h * 0.04, flowers, col, r, kind='crop')

    return model(make, clumped(blobs, soft(0, 0, 0)))


def cypress(seed=0, h=9.0, col='#3c6034', wide=1.0):
    """A slim column of leaves; wider and paler it is a poplar."""
    r = random.Random(seed)
    blobs = []
    for i in range(44):
        t = i / 43
        girth = h * wide * (0.07 * math.sin(math.pi * (0.12 + 0.86 * t) ** 0.7) + 0.008)
        turn = i * GOLDEN_ANGLE
        blobs.append(
            (
                girth * 0.55 * math.cos(turn),
                girth * 0.55 * math.sin(turn),
                h * (0.14 + 0.83 * t),
                girth * r.uniform(0.5, 0.75),
            )
        )

    def make():
        pole('wall', '#6a5846', (0, 0, -0.3), (0, 0, h * 0.3), h * 0.015)
        leaves(blobs, 42000 / h**2 / wide, h * 0.014, col, r=r, flat=1.5)

    return model(make, clumped(blobs, soft(0, 0, h * 0.4, 0.1)))


def _frond(fan, rise, length, col, hang):
    """A bent rib along x with leaflets on both sides."""

    def rib(t):
        return length * t * math.cos(rise), 0, length * (t * math.sin(rise) - hang * t * t)

    for i in range(5 if fan else 1, 14):
        t = i / 13
        x, _, z = rib(t)
        leaflet = length * (0.42 * (1.05 - 0.3 * abs(t - 0.7)) if fan else 0.3 * math.sin(min(1, t * 1.15) * 2.7) + 0.1)
        for side in (-1, 1):
            tip = (x + leaflet * 0.62, side * leaflet * 0.75, z - leaflet * 0.32)
            face('leaf', col, (x - length * 0.035, 0, z), (x + length * 0.035, 0, z), tip)
    pole('plain', '#7d8a44', rib(0), rib(0.5), 0.035, 3)


def palm(seed=0, h=13.0, kind='fan'):
    """fan: tall and slim with a skirt of dry leaves; date: a thick trunk and long feathers."""
    r, fan = random.Random(seed), kind == 'fan'
    lean = r.uniform(-0.05, 0.05) * h
    girth, bark, fronds, length = (0.2, '#8c7a66', 34, 1.9) if fan else (0.34, '#77644c', 40, 3.4)

    def make():
        for i in range(8):
            a, b = ((lean * (k / 8) ** 2, 0, h * k / 8) for k in (i, i + 1))
            pole('bark', bark, a, b, girth * (1.25 - 0.05 * i), 8, girth * (1.15 - 0.05 * i))
        for i in range(fronds):
            with at(lean, 0, h, math.degrees(i * GOLDEN_ANGLE)):
                green = r.choice(['#6f9c48', '#83ad54', '#5f8c44'])
                _frond(
                    fan,
                    1.35 - 2 * i / fronds,
                    length * r.uniform(0.9, 1.1),
                    green,
                    0.25 + 0.3 * i / fronds if fan else 0.45,
                )
        for i in range(14 if fan else 6):
            with at(lean, 0, h, math.degrees(i * GOLDEN_ANGLE + 1)):
                _frond(fan, -1 - 0.35 * r.random(), 1.5, '#a08a58', 0.2)

    return model(make, soft(lean, 0, h - 1.2))


def _spray(length, col, r):
    """A drooping branch along x, its twigs longer near the stem."""
    for i in range(5):
        near, far = i / 5, (i + 1.3) / 5
        for side in (-1, 1):
            w = length * 0.26 * (1.15 - near) * r.uniform(0.7, 1.2) * side
            corners = ((near, 0, 0.02), (far, w * 0.25, 0), (far + 0.1, w, -0.2), (near + 0.12, w * 0.75, -0.16))
            face('leaf', col, *((length * u, y, length * (dz - 0.42 * u * u)) for u, y, dz in corners))


def conifer(seed=0, h=14.0, col='#35593a', full=1.0):
    """Whorls of drooping branches."""
    r = random.Random(seed)

    def make():
        pole('bark', '#5b4636', (0, 0, -0.05 * h), (0, 0, h * 0.9), h * 0.016, 6, 0.03)
        for i in range(22):
            t = i / 22
            reach = (h * 0.2 * full * (1 - t) ** 0.85 + h * 0.008) * (1 if i % 2 else 0.78)
            n = max(6, int(15 * (1 - t)))
            for j in range(n):
                with at(z=h * (0.15 + 0.87 * t + r.uniform(-0.012, 0.012)), rz=360 * (j + r.random()) / n):
                    _spray(reach * r.uniform(0.62, 1.2), mix(col, '#86a050', r.uniform(0, 0.16)), r)
        lathe(
            'plain',
            mix(col, '#0a140c', 0.5),
            [(h * 0.1 * full, h * 0.15), (h * 0.05 * full, h * 0.5), (0, h * 0.93)],
            n=8,
        )

    return model(make, lambda v: Vector((v.x, v.y, 0.5 * math.hypot(v.x, v.y) + 0.02 * h)).normalized())


def rock(seed=0, size=1.0, col='#8a8680', moss=None):
    """A boulder with broken faces, and perhaps moss on top."""
    r = random.Random(seed)
    cuts = [(any_way(r), r.uniform(0.62, 0.9)) for _ in range(16)]

    def point(i, j):
        turn, down = math.tau * j / 28, math.pi * i / 16
        out = Vector((math.sin(down) * math.cos(turn), math.sin(down) * math.sin(turn), math.cos(down)))
        reach = min([1.1] + [depth / out.dot(way) for way, depth in cuts if out.dot(way) > 0.1])
        p = out * reach * (1 + 0.07 * noise.noise(out * 4))
        return Vector((p.x * 1.45, p.y * 1.1, 0.45 + p.z * 0.9)) * size

    def make():
        for i in range(16):
            for j in range(28):
                corners = [point(i + a, j + b) for a, b in ((0, 0), (1, 0), (1, 1), (0, 1))]
                grown = moss and corners[0].z / size + 0.5 * noise.noise(corners[0] * 2 / size) > 0.8
                face('wall', mix(moss if grown else col, '#3a342c', r.uniform(0, 0.15)), *corners)

    return model(make)


def puff(seed=0, h=10.0, col='#52783c', wide=1.0):
    """A leafy tree for far away, where its crown is a few pixels."""
    r = random.Random(seed)
    blobs = [
        (*(Vector((0, 0, 0.52 * h)) + any_way(r) * Vector((wide, wide, 1.15)) * h * 0.25), h * r.uniform(0.14, 0.24))
        for _ in range(12)
    ]

    def make():
        pole('plain', '#5a4a3a', (0, 0, -0.1 * h), (0, 0, h * 0.5), h * 0.03, 4)
        leaves(blobs, 1500 / h**2, h * 0.06, col, r=r)

    return model(make, clumped(blobs, soft(0, 0, h * 0.35)))


def spike(seed=0, h=14.0, col='#35593a'):
    """A conifer for far away: a few ragged skirts."""
    r = random.Random(seed)

    def make():
        for i in range(6):
            reach, foot = h * 0.2 * (1 - i / 6.6), h * (0.02 + 0.145 * i)
            ring = [(math.tau * (j + i / 2) / 10, reach * r.uniform(0.7, 1.15)) for j in range(10)]
            points = [(q * math.cos(a), q * math.sin(a), foot + r.uniform(-0.02, 0.02) * h) for a, q in ring]
            add('leaf', col, [*points, (0, 0, foot + h * 0.29)], [(j, (j + 1) % 10, 10) for j in range(10)])

    return model(make)
