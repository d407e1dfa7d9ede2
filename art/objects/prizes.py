"""Gem packs (pouch to chest) and league medals."""

import random
import bmesh
from objects.kit import *

CUTS = ['#03642a', '#0a9a42', '#18c95c', '#74f0a2']  # facets from dark to bright


def gem(p, r, turn=(0, 0, 0), i=0):
    """Brilliant cut: table, crown, girdle and pavilion as the hull of a few rings."""
    pts = []
    for n, R, z, a in ((8, 0.58, 0.40, 0), (8, 1, 0.06, 0.5), (8, 1, 0, 0.5), (8, 0.50, -0.48, 0), (1, 0, -0.92, 0)):
        pts += [(R * math.cos((k + a) * 2 * math.pi / n), R * math.sin((k + a) * 2 * math.pi / n), z) for k in range(n)]
    bm = bmesh.new()
    for q in pts:
        bm.verts.new(q)
    bmesh.ops.convex_hull(bm, input=bm.verts)
    bmesh.ops.dissolve_limit(bm, angle_limit=0.02, verts=bm.verts, edges=bm.edges)
    me = bpy.data.meshes.new('g')
    bm.to_mesh(me)
    bm.free()
    for c in CUTS:
        me.materials.append(mat(c, 0.2, 0.12, coat=1, emit=0.06))
    for k, q in enumerate(me.polygons):  # neighbouring facets differ, as if light broke inside
        q.material_index = 2 if q.normal.z > 0.9 else (k * 7 + i) % 4 if q.normal.z > 0 else (k * 5 + i) % 3
    o = bpy.data.objects.new('g', me)
    with at(*p, *turn, s=r):
        o.matrix_world = stack[-1]
    bpy.context.scene.collection.objects.link(o)


def heap(n, R, c, z0, h, r, seed=1, sy=1):
    """Gems lying on a mound."""
    rnd = random.Random(seed)
    for i in range(n):
        q = math.sqrt((i + 0.5) / n)
        a = i * 2.39996
        x, y = q * R * math.cos(a), q * R * sy * math.sin(a)
        gem(
            (c[0] + x, c[1] + y, z0 + h * (1 - q * q)),
            r * rnd.uniform(0.8, 1.25),
            (rnd.uniform(0, 50), rnd.uniform(-40, 40), rnd.uniform(0, 90)),
            i,
        )


def sack(r, h, neck, flare, m, cord, y=0):
    """Cloth bag with folds that deepen towards the tied neck."""
    n, k = 40, 120
    v = []
    for i in range(n + 1):
        u = i / n
        if u < 0.72:
            w = u / 0.72
            R = r * (0.62 + 0.46 * math.sin(math.pi * min(1, w * 0.95 + 0.1)) ** 0.8) * (
                1 - ss(0.55, 1, w)
            ) + neck * ss(0.55, 1, w)
            R *= min(1, 0.55 + w * 5)
        else:
            R = neck + (flare - neck) * ((u - 0.72) / 0.28) ** 0.8
        amp = 0.02 + 0.16 * ss(0.35, 0.72, u)
        for j in range(k):
            t = 2 * math.pi * j / k
            f = 1 + amp * (math.cos(11 * t) * 0.7 + math.cos(7 * t + 1 + u * 2) * 0.4)
            v.append((R * f * math.cos(t), y + R * f * math.sin(t), h * u + 0.03 * ss(0.8, 1, u) * math.cos(5 * t)))
    f = [
        (i * k + j, i * k + (j + 1) % k, (i + 1) * k + (j + 1) % k, (i + 1) * k + j) for i in range(n) for j in range(k)
    ]
    mesh(v, f, m, smooth=80).modifiers.new('s', 'SOLIDIFY').thickness = 0.02
    for dz in (-0.025, 0.025):
        ring((0, y, h * 0.72 + dz), (0, 0, 1), neck * 1.08, 0.028, cord, 60)


def chest(w, d, h, wood, gold, lid=105):
    """Planked chest with metal bands; the lid stands open."""
    t = 0.07
    for s in (-1, 1):
        for i in range(3):
            z = h * (i + 0.5) / 3
            box((0, s * (d / 2 - t / 2), z), (w - 0.02, t, h / 3 - 0.012), wood, 0.014)
            box((s * (w / 2 - t / 2), 0, z), (t, d - 0.02, h / 3 - 0.012), wood, 0.014)
    box((0, 0, t / 2), (w - 0.05, d - 0.05, t), wood, 0.01)
    for x in (-w / 2 + 0.06, -w * 0.2, w * 0.2, w / 2 - 0.06):
        box((x, -d / 2 - 0.006, h / 2), (0.12, 0.03, h + 0.03), gold, 0.01)
        for z in (0.09, h / 2, h - 0.09):
            lathe([(0, 0.03), (0.02, 0.025), (0.032, 0)], gold, (x, -d / 2 - 0.02, z), (0, -1, 0), 20)
    for z in (0.04, h - 0.03):
        box((0, -d / 2 - 0.008, z), (w + 0.03, 0.035, 0.09), gold, 0.012)
    for s in (-1, 1):
        box((s * (w / 2 + 0.006), 0, h - 0.03), (0.035, d + 0.02, 0.09), gold, 0.012)
    prism(
        fillet([(-0.13, h - 0.30), (0.13, h - 0.30), (0.15, h + 0.05), (-0.15, h + 0.05)], 0.05),
        -d / 2 - 0.075,
        -d / 2 - 0.01,
        gold,
        0.016,
    )
    cyl((0, -d / 2 - 0.085, h - 0.11), (0, -d / 2 - 0.06, h - 0.11), 0.034, mat('#120d06', rough=0.6), 0.004)
    with at(0, d / 2, h, rx=-lid + 40):
        arc = [(-d / 2 - d / 2 * math.cos(a * math.pi / 12), d * 0.42 * math.sin(a * math.pi / 12)) for a in range(13)]
        inner = [(-d / 2 + (y + d / 2) * 0.87, z * 0.85) for y, z in arc]
        prism(arc + inner[::-1], -w / 2, w / 2, wood, 0.012, 'x')
        for x in (-w / 2 + 0.05, -w * 0.2, w * 0.2, w / 2 - 0.05):
            o = [(-d / 2 + (y + d / 2) * 1.04, z * 1.05) for y, z in arc]
            i = [(-d / 2 + (y + d / 2) * 0.85, z * 0.83) for y, z in arc]
            prism(o + i[::-1], x - 0.06, x + 0.06, gold, 0.01, 'x')


def gems(l):
    gold = mat('#e9b13b', 1, 0.2)
    velvet = mat('#5a1f9c', 0, 0.62, sheen=1, bump=0.25, scale=120)
    wood = mat('#7a4018', 0, 0.42, coat=0.35, dirt=0.55, bump=0.25, scale=30)
    if l == 0:
        sack(0.62, 1.25, 0.20, 0.46, velvet, gold)
        for p, r, t, i in (
            ((-0.42, -0.66, 0.17), 0.21, (24, 10, 0), 0),
            ((0.10, -0.80, 0.15), 0.19, (20, -12, 20), 1),
            ((0.52, -0.58, 0.18), 0.22, (28, 24, 0), 2),
        ):
            gem(p, r, t, i)
    elif l == 1:
        sack(0.80, 1.05, 0.66, 0.80, velvet, gold)
        heap(22, 0.62, (0, 0), 0.98, 0.34, 0.20, 3)
        for p, r, t, i in (
            ((-0.72, -0.62, 0.17), 0.21, (22, 16, 0), 0),
            ((-0.26, -0.92, 0.17), 0.21, (18, -8, 20), 1),
            ((0.30, -0.90, 0.18), 0.22, (24, 8, 0), 2),
            ((0.78, -0.58, 0.17), 0.21, (22, -20, 0), 0),
        ):
            gem(p, r, t, i)
    elif l == 2:
        box((0, 0, 0.30), (1.7, 1.06, 0.60), mat('#23262c', 0.3, 0.35, coat=1), 0.05, seg=5)
        for z in (0.06, 0.57):
            box((0, 0, z), (1.75, 1.11, 0.07), gold, 0.016)
        for x in (-0.83, 0.83):
            for y in (-0.51, 0.51):
                box((x, y, 0.31), (0.10, 0.10, 0.6), gold, 0.02)
        prism(fillet([(-0.15, 0.26), (0.15, 0.26), (0.15, 0.52), (-0.15, 0.52)], 0.05), -0.60, -0.53, gold, 0.016)
        heap(34, 0.74, (0, 0), 0.62, 0.44, 0.20, 5, 0.6)
        for p, r, t, i in (
            ((-0.66, -0.86, 0.17), 0.22, (22, 16, 0), 0),
            ((-0.20, -0.96, 0.17), 0.21, (18, -8, 20), 1),
            ((0.62, -0.88, 0.18), 0.24, (24, 8, 0), 2),
        ):
            gem(p, r, t, i)
    else:
        chest(2.0, 1.2, 0.80, wood, gold)
        heap(46, 0.90, (0, -0.02), 0.74, 0.50, 0.21, 7, 0.58)
        gem((0, -0.16, 1.42), 0.44, (20, 6, 0), 1)
        for p, r, t, i in (
            ((-0.96, -0.86, 0.17), 0.22, (22, 16, 0), 0),
            ((-0.50, -1.02, 0.18), 0.23, (18, -8, 20), 1),
            ((0.46, -0.98, 0.18), 0.23, (24, 8, 0), 2),
            ((0.95, -0.82, 0.19), 0.25, (20, -18, 0), 0),
        ):
            gem(p, r, t, i)


def numeral(R, n):
    """Distance to the strokes of a bold 1, 2 or 3."""
    k = 1.42
    arc = lambda cx, cz, r, a, b: [
        (cx + r * math.cos(math.radians(a + (b - a) * i / 14)), cz + r * math.sin(math.radians(a + (b - a) * i / 14)))
        for i in range(15)
    ]
    p = {
        1: [(-0.15, 0.17), (0.03, 0.29), (0.03, -0.29)],
        2: arc(0, 0.12, 0.17, 170, -35) + [(-0.17, -0.28), (0.20, -0.28)],
        3: arc(-0.01, 0.145, 0.145, 155, -75) + [(-0.02, 0.005)] + arc(-0.01, -0.145, 0.155, 75, -155),
    }[n]
    if n == 1:
        p += [(-0.13, -0.29), (0.19, -0.29)]
    return 0.105 - R.line([(x * k, z * k) for x, z in p])


def medal(n):
    c, dark, rib = [
        ('#f2b632', '#6b3f08', '#c3161d'),
        ('#d3d9e0', '#4a525c', '#1f56b8'),
        ('#d2834a', '#54260d', '#1c8a50'),
    ][n - 1]
    metal = mat(c, 1, 0.2)
    R = Relief(fillet(circle(160, 0.90)), 0.0062, c, 0.85, 0.24)
    q, t = np.hypot(R.X, R.Z), np.arctan2(R.Z, R.X)
    field = 0.74 - q
    R.edge(0.04)
    # Dark behind the figure, which must be read on a medal 24 units high.
    R.paint(field, dark, metal=0.3, rough=0.5, k=0.95).sink(field, 0.06, 0.014)
    a = t % (2 * math.pi / 40) - math.pi / 40
    R.sink(0.018 - np.hypot(q - 0.80, a * q), -0.025, 0.012)
    leaves = np.full(q.shape, -9.0)
    for s in (-1, 1):
        for i in range(6):
            b = math.radians(-52 + i * 22)
            for side in (-1, 1):
                x, z = 0.60 * math.cos(b), 0.60 * math.sin(b)
                e = b + math.pi / 2 + side * 0.62
                u = (R.X * s - x) * math.cos(e) + (R.Z - z) * math.sin(e) - 0.075
                v = -(R.X * s - x) * math.sin(e) + (R.Z - z) * math.cos(e)
                leaves = np.maximum(leaves, 0.042 * (1 - (u / 0.095) ** 2) - np.abs(v))
    num = numeral(R, n)
    for d, h, k in ((leaves, 0.04, 0.45), (num, 0.07, 1)):
        R.paint(d, c, metal=0.8, rough=0.16, k=k).sink(d, -h, 0.024)
    for s in (-1, 1):  # ribbon
        T = Relief([(s * 0.10, 0.80), (s * 0.34, 0.80), (s * 0.86, 1.78), (s * 0.34, 1.78)], 0.0062, rib, 0, 0.55)
        u = ((T.X * s) - 0.10 - (T.Z - 0.80) * 0.245) / (0.24 + (T.Z - 0.8) * 0.285)
        T.paint(0.15 - np.abs(u - 0.5), '#f4f5f7').paint(0.012 - np.abs(np.abs(u - 0.5) - 0.44), '#f0c457')
        T.y = -0.03 * np.sin(u * math.pi) + 0.004 * np.sin(T.Z * 260)
        T.build(0.06 + 0.03 * s)
    R.build(-0.06)
    lathe([(0.90, -0.02), (0.90, 0.06), (0, 0.06)], metal, (0, 0, 0), (0, 1, 0), 96)
    ring((0, 0.0, 0.945), (0, 1, 0), 0.085, 0.03, metal, 40)


def render(name):
    number = int(name[-1])
    reset()
    if name.startswith('gem_'):
        gems(number - 1)
        settle()
        frame((0.25, -6, 2.5), 0.70 + 0.04 * number, 1, 90)
        world(0.7, 'studio', 200)
        softbox((-2.5, -3.5, 4), (0, 0, 0.6), 2, 2, 120)
        softbox((3, 1.5, 3), (0, 0, 0.6), 1, 3, 130)
        save(shoot(224, 224, 240, exposure=0.74, sat=1.1, contrast=0.3, r=2))
    else:
        medal(number)
        ortho(2.2, 2.73, 0, 0.44)
        world(0.6, 'studio', 120)
        softbox((0, -9, 2.0), (0, 0, 0.3), 9, 4, 330)  # the flat faces mirror this one
        softbox((-2.2, -2.4, 3.4), (0, 0, 0.2), 1.6, 1.2, 60)
        save(shoot(332, 400, 160, exposure=1.1, sat=1.15, contrast=0.3, r=3))
