"""Roads, landscape, town and weather."""

import bisect

from scenes.kit.base import *
from mathutils import noise
from scenes.kit.cars import *


# ---------------------------------------------------------------- road along a curve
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


# ---------------------------------------------------------------- town
def facade(seed, col='#3a3a40', lit=0.35, power=2.2, floor=3.2, pitch=1.9):
    """Wall with windows, some of them lit; the pattern follows the place in the world"""
    key = f'facade {seed} {col} {lit} {power}'
    if key in bpy.data.materials:
        return bpy.data.materials[key]
    m = bpy.data.materials.new(key)
    m.use_nodes = True
    t = m.node_tree
    b = t.nodes['Principled BSDF']
    g = node(t, 'NewGeometry').outputs
    o = node(t, 'TexCoord').outputs['Object']
    p = node(t, 'SeparateXYZ', {0: o}).outputs
    n = node(t, 'SeparateXYZ', {0: g['Normal']}).outputs
    flat = math_(t, 'GREATER_THAN', math_(t, 'ABSOLUTE', n[2]), 0.7)
    side = math_(t, 'GREATER_THAN', math_(t, 'ABSOLUTE', n[0]), 0.7)
    u = math_(t, 'ADD', math_(t, 'MULTIPLY', p[1], side), math_(t, 'MULTIPLY', p[0], math_(t, 'SUBTRACT', 1.0, side)))
    u = math_(t, 'ADD', math_(t, 'DIVIDE', u, pitch), 100.5)
    v = math_(t, 'DIVIDE', p[2], floor)
    fu, fv = math_(t, 'FRACT', u), math_(t, 'FRACT', v)
    du, dv = math_(t, 'ABSOLUTE', math_(t, 'SUBTRACT', fu, 0.5)), math_(t, 'ABSOLUTE', math_(t, 'SUBTRACT', fv, 0.52))
    ins = math_(t, 'MULTIPLY', ramp(t, du, 0.27, 0.29, 1, 0), ramp(t, dv, 0.27, 0.285, 1, 0))
    bars = math_(
        t,
        'MULTIPLY',
        ramp(t, du, 0.012, 0.024),
        ramp(t, math_(t, 'ABSOLUTE', math_(t, 'SUBTRACT', fv, 0.64)), 0.008, 0.016),
    )
    ins = math_(t, 'MULTIPLY', ins, bars)
    ins = math_(t, 'MULTIPLY', ins, math_(t, 'SUBTRACT', 1.0, flat))
    cell = node(
        t,
        'CombineXYZ',
        {
            0: math_(t, 'FLOOR', u),
            1: math_(t, 'FLOOR', v),
            2: math_(t, 'ADD', math_(t, 'MULTIPLY', side, 7.0), float(seed)),
        },
    ).outputs[0]
    w = node(t, 'TexWhiteNoise', {'Vector': cell})
    on = math_(t, 'LESS_THAN', w.outputs['Value'], lit)
    hue = node(t, 'SeparateColor', {0: w.outputs['Color']}).outputs
    warm = mixc(t, hue[1], lin('#ff9a3c'), lin('#ffe2b4'))
    warm = mixc(t, math_(t, 'GREATER_THAN', hue[2], 0.82), warm, lin('#bfe0ff'))
    # curtains at the sides, bright ceiling, things in the room
    room = node(
        t, 'TexNoise', {'Vector': node(t, 'VectorMath', {0: o, 1: cell}).outputs[0], 'Scale': 1.5, 'Detail': 4.0}
    ).outputs[0]
    shade = math_(t, 'MULTIPLY', math_(t, 'ADD', 0.12, math_(t, 'POWER', hue[0], 1.6)), math_(t, 'ADD', 0.3, fv))
    shade = math_(
        t,
        'MULTIPLY',
        shade,
        math_(t, 'MULTIPLY', ramp(t, room, 0.36, 0.62, 0.25, 1.4), ramp(t, du, 0.1, 0.25, 1.0, 0.5)),
    )
    e = math_(t, 'MULTIPLY', math_(t, 'MULTIPLY', ins, on), shade)
    big = node(t, 'TexNoise', {'Vector': o, 'Scale': 0.5, 'Detail': 5.0}).outputs[0]
    wall = mixc(
        t,
        1.0,
        lin(col),
        node(t, 'CombineColor', {k: ramp(t, big, 0.3, 0.7, 0.65, 1.2) for k in range(3)}).outputs[0],
        'MULTIPLY',
    )
    L = t.links.new
    L(mixc(t, ins, wall, (0.012, 0.016, 0.022, 1)), b.inputs['Base Color'])
    L(ramp(t, ins, 0, 1, 0.7, 0.08), b.inputs['Roughness'])
    L(warm, b.inputs['Emission'])
    L(math_(t, 'MULTIPLY', e, power), b.inputs['Emission Strength'])
    h = math_(t, 'SUBTRACT', 0.0, ins)
    L(node(t, 'Bump', {'Strength': 0.6, 'Distance': 0.12, 'Height': h}).outputs[0], b.inputs['Normal'])
    return m


def shop_window(col='#ffc27a', power=2.0):
    """Lit shop: bright ceiling, shelves and goods behind the glass"""
    key = f'shop {col} {power:.1f}'
    if key in bpy.data.materials:
        return bpy.data.materials[key]
    m = bpy.data.materials.new(key)
    m.use_nodes = True
    t = m.node_tree
    b = t.nodes['Principled BSDF']
    g = node(t, 'NewGeometry').outputs['Position']
    p = node(t, 'SeparateXYZ', {0: g}).outputs
    u = math_(t, 'ADD', p[0], p[1])
    q = node(t, 'CombineXYZ', {0: u, 1: p[2]}).outputs[0]
    goods = node(
        t,
        'TexBrick',
        {
            'Vector': q,
            'Scale': 1.0,
            'Brick Width': 0.27,
            'Row Height': 0.46,
            'Mortar Size': 0.035,
            'Mortar Smooth': 0.3,
            'Bias': -0.1,
            'Color1': (1.0, 0.95, 0.85, 1),
            'Color2': (0.10, 0.07, 0.06, 1),
            'Mortar': (0.05, 0.04, 0.035, 1),
        },
        offset=0.37,
    )
    soft = node(t, 'TexNoise', {'Vector': q, 'Scale': 0.5, 'Detail': 1.0}).outputs[0]
    hue = mixc(
        t,
        0.5,
        goods.outputs[0],
        mixc(t, 1.0, goods.outputs[0], node(t, 'TexNoise', {'Vector': q, 'Scale': 3.0}).outputs[1], 'MULTIPLY'),
    )
    low = ramp(t, p[2], 2.5, 2.35)  # goods on shelves below, ceiling light above
    c = mixc(t, low, (1, 1, 1, 1), hue)
    c = mixc(t, 1.0, c, lin(col), 'MULTIPLY')
    e = math_(
        t,
        'MULTIPLY',
        math_(t, 'MULTIPLY', ramp(t, soft, 0.3, 0.7, 0.25, 1.2), ramp(t, p[2], 0.4, 2.8, 0.35, 1.1)),
        power,
    )
    t.links.new(c, b.inputs['Emission'])
    t.links.new(e, b.inputs['Emission Strength'])
    b.inputs['Base Color'].default_value = (0.02, 0.02, 0.02, 1)
    b.inputs['Roughness'].default_value = 0.08
    return m


def building(x, y, w, d, h, seed=0, lit=0.35, col=None, power=2.2, shop=None, z=0.0):
    r = random.Random(seed)
    col = col or r.choice(['#4a4440', '#3a3f48', '#5a4a3e', '#34373d', '#54504a'])
    box(facade(seed % 7, col, lit, power), x, y, z, w, d, h, 0)
    trim = surface('trim', '#26282c', 0.6, vary=0.2)
    box(trim, x, y, z + h, w + 0.5, d + 0.5, 0.35, 0.02)
    if r.random() < 0.6:
        box(trim, x + r.uniform(-0.25, 0.25) * w, y, z + h, w * 0.3, d * 0.3, r.uniform(2, 4), 0)
    if shop:  # lit ground floor facing the viewer
        box(trim, x, y, z + 3.3, w + 0.3, d + 0.3, 0.5, 0.02)
        n = max(1, int(w / 4))
        for i in range(n):
            u = x - w / 2 + w * (i + 0.5) / n
            box(
                shop_window(r.choice(['#ffb45e', '#ffd9a0', '#bfdcff', '#ff9a5a']), shop * r.choice((0.4, 0.8, 1.2))),
                u,
                y - d / 2 - 0.03,
                z + 0.6,
                w / n - 0.8,
                0.05,
                2.3,
                0,
            )
            for k in (-1, 0, 1):
                box(trim, u + k * (w / n - 0.8) / 3, y - d / 2 - 0.06, z + 0.6, 0.06, 0.08, 2.3, 0)
            if r.random() < 0.6:  # awning
                c = r.choice(['#7a1f18', '#1f4a3a', '#27496b', '#8a6a2c'])
                prism(
                    surface('awning ' + c, c, 0.7, vary=0.2),
                    [
                        (y - d / 2, z + 3.3),
                        (y - d / 2 - 1.3, z + 2.75),
                        (y - d / 2 - 1.3, z + 2.6),
                        (y - d / 2, z + 3.1),
                    ],
                    u - w / n / 2 + 0.25,
                    u + w / n / 2 - 0.25,
                    axis='x',
                )


def sign(x, y, z, w, h, col, power=5.0, d=0.2, rot=0.0):
    """Lit board without letters: a glowing frame and bars"""

    def make():
        box(surface('black', '#0a0a0b', 0.4), 0, 0, 0, w, d, h, 0.03)
        r = min(w, h) * 0.09
        e = d / 2 + 0.02
        q = [(-w / 2 + r, -e, r), (w / 2 - r, -e, r), (w / 2 - r, -e, h - r), (-w / 2 + r, -e, h - r)]
        tube(glow(col, power), q + q[:1], r * 0.35, smooth=0)
        n = 3
        for i in range(n):
            if w > h:
                box(glow(col, power * 0.5), w * (-0.28 + 0.28 * i), -e, h * 0.32, w * 0.19, 0.02, h * 0.36, 0)
            else:
                box(glow(col, power * 0.5), 0, -e, h * (0.16 + 0.26 * i), w * 0.5, 0.02, h * 0.17, 0)

    return move(group(make), (x, y, z), rot)


# ---------------------------------------------------------------- country
def terrain(x0, x1, y0, y1, fn, mat, step=4.0, z=0.0):
    """Ground whose height is fn(x, y)"""
    nx, ny = int((x1 - x0) / step) + 1, int((y1 - y0) / step) + 1
    v = [(x0 + i * step, y0 + j * step, z + fn(x0 + i * step, y0 + j * step)) for j in range(ny) for i in range(nx)]
    f = [
        (j * nx + i, j * nx + i + 1, (j + 1) * nx + i + 1, (j + 1) * nx + i)
        for j in range(ny - 1)
        for i in range(nx - 1)
    ]
    return mesh('terrain', v, f, mat, True)


def ridge(x, y, size=120.0, seed=0.0, octaves=7):
    """Mountain shape, 0 to about 1"""
    return noise.ridged_multi_fractal(Vector((x / size + seed, y / size, seed)), 0.95, 2.1, octaves, 1.0, 2.0) / 2.4


def ground(name, flat, steep, limit=0.75, soft=0.12, rough=0.85, bump=0.6, grain=0.5, top=None, top_z=0.0):
    """Flat parts get one colour, steep parts another, and above top_z a third (snow)"""
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    m = surface(name, flat, rough, vary=0.35, size=6, bump=bump, grain=grain)
    t = m.node_tree
    b = t.nodes['Principled BSDF']
    g = node(t, 'NewGeometry').outputs
    pos = node(t, 'SeparateXYZ', {0: g['Position']}).outputs
    n = node(t, 'TexNoise', {'Vector': g['Position'], 'Scale': 0.25, 'Detail': 8.0, 'Roughness': 0.7}).outputs[0]
    up = math_(
        t,
        'ADD',
        node(t, 'SeparateXYZ', {0: g['Normal']}).outputs[2],
        math_(t, 'MULTIPLY', math_(t, 'SUBTRACT', n, 0.5), 0.35),
    )
    old = b.inputs['Base Color'].links[0].from_socket
    rock = mixc(
        t,
        1.0,
        lin(steep),
        node(t, 'CombineColor', {k: ramp(t, n, 0.3, 0.7, 0.5, 1.4) for k in range(3)}).outputs[0],
        'MULTIPLY',
    )
    if top:
        cold = ramp(t, math_(t, 'ADD', pos[2], math_(t, 'MULTIPLY', n, top_z * 0.5)), top_z * 1.1, top_z * 1.4)
        old = mixc(t, cold, old, lin(top))
    t.links.new(mixc(t, ramp(t, up, limit - soft, limit + soft), rock, old), b.inputs['Base Color'])
    return m


def conifer_mesh(seed=0, h=9.0, snow=0.0):
    """Whorls of drooping branches, each a spine with jagged twigs on both sides"""
    r = random.Random(seed)
    v, f = [], []
    n = int(h * 4.6)
    for i in range(n):
        t = i / n
        z = h * (0.07 + 0.93 * t)
        R = h * 0.19 * (1 - t) ** 0.8 + 0.1
        k = 10 if t < 0.8 else 6
        a0 = r.uniform(0, 6.28)
        for j in range(k):
            a = a0 + 6.283 * j / k + r.uniform(-0.3, 0.3)
            L = R * r.uniform(0.7, 1.18)
            droop = L * r.uniform(0.22, 0.5)
            c, s = math.cos(a), math.sin(a)

            def put(u, e, w=0.0):
                x, y = L * u, L * e
                v.append((x * c - y * s, x * s + y * c, z - droop * u * u + L * w))
                return len(v) - 1

            m = 12 if t < 0.7 else 6
            for q in range(m):
                u0, u1 = q / m, (q + 1) / m
                W = 0.3 * (1 - abs((q + 0.5) / m - 0.42) * 1.25)
                for e in (1, -1):
                    tip = W * r.uniform(0.7, 1.25)
                    f.append((put(u0, 0), put(u1 - 0.01, 0), put(u1 + tip * 0.6, e * tip, -r.uniform(0.02, 0.1))))
    b = len(v)
    for z, R in ((0, h * 0.018), (h * 0.95, 0.01)):
        v += [(R * math.cos(a), R * math.sin(a), z) for a in (0, 2.1, 4.2)]
    f += [(b + i, b + (i + 1) % 3, b + 3 + (i + 1) % 3, b + 3 + i) for i in range(3)]
    me = bpy.data.meshes.new('conifer')
    me.from_pydata(v, [], f)
    key = f'needles {snow}'
    m = bpy.data.materials.get(key)
    if not m:
        m = surface(key, '#16301c', 0.8, vary=0.5, size=1.2)
        if snow:
            t = m.node_tree
            b = t.nodes['Principled BSDF']
            g = node(t, 'NewGeometry').outputs
            n = node(t, 'TexNoise', {'Vector': g['Position'], 'Scale': 2.2, 'Detail': 4.0}).outputs[0]
            up = math_(t, 'ABSOLUTE', node(t, 'SeparateXYZ', {0: g['True Normal']}).outputs[2])
            fac = ramp(t, math_(t, 'ADD', math_(t, 'MULTIPLY', up, 0.6), n), 1.15 - snow * 0.5, 1.3 - snow * 0.5)
            t.links.new(
                mixc(t, fac, b.inputs['Base Color'].links[0].from_socket, lin('#dfe8f2')), b.inputs['Base Color']
            )
    me.materials.append(m)
    return me


TREES = {}


def tree(p, h=9.0, snow=0.0, r=None):
    r = r or rnd
    k = r.randrange(4)
    if (k, snow) not in TREES:
        TREES[k, snow] = conifer_mesh(k, 9.0, snow)
    return obj(
        TREES[k, snow], at=p, rot=(0, 0, r.uniform(0, 6.28)), scale=(h / 9 * r.uniform(0.85, 1.1),) * 2 + (h / 9,)
    )


def rock(p, size=1.0, seed=0, mat=None):
    v, f = [], []
    n = 14
    for j in range(n + 1):
        for i in range(n * 2):
            a, b = math.pi * i / n, math.pi * (j / n - 0.5)
            d = Vector((math.cos(a) * math.cos(b), math.sin(a) * math.cos(b), math.sin(b) * 0.7))
            v.append(
                d
                * size
                * (
                    0.75
                    + 0.5 * noise.noise(d * 1.3 + Vector((seed * 3.1, 0, 0)))
                    + 0.2 * noise.cell(d * 2.2 + Vector((seed, 5, 0)))
                )
            )
    for j in range(n):
        for i in range(n * 2):
            f.append(
                (j * 2 * n + i, j * 2 * n + (i + 1) % (2 * n), (j + 1) * 2 * n + (i + 1) % (2 * n), (j + 1) * 2 * n + i)
            )
    return mesh(
        'rock', v, f, mat or surface('stone', '#57524c', 0.85, vary=0.5, size=0.6, bump=0.6, grain=0.08), True, p
    )


def clouds(low, high, cloud, cover=0.5, power=1.0, size=1.0, sun=None, stars=0.0, reach=0.6):
    """Sky with clouds; sun as in sky()"""
    sky(low, high, power, reach=reach, sun=sun)
    t = world.node_tree
    bg = next(n for n in t.nodes if n.type == 'BACKGROUND')
    base = bg.inputs['Color'].links[0].from_socket
    d = node(
        t, 'VectorMath', {0: node(t, 'NewGeometry').outputs['Incoming'], 1: (-1, -1, -1)}, operation='MULTIPLY'
    ).outputs[0]
    p = node(t, 'SeparateXYZ', {0: d}).outputs
    z = math_(t, 'ADD', math_(t, 'MAXIMUM', p[2], 0.0), 0.12)
    q = node(t, 'CombineXYZ', {0: math_(t, 'DIVIDE', p[0], z), 1: math_(t, 'DIVIDE', p[1], z)}).outputs[0]
    n = node(
        t, 'TexNoise', {'Vector': q, 'Scale': 0.9 / size, 'Detail': 9.0, 'Roughness': 0.58, 'Distortion': 0.25}
    ).outputs[0]
    f = math_(t, 'MULTIPLY', ramp(t, n, 0.62 - 0.3 * cover, 0.86 - 0.3 * cover), ramp(t, p[2], 0.0, 0.12))
    if stars:
        s = node(t, 'TexVoronoi', {'Vector': d, 'Scale': 170.0}).outputs['Distance']
        s = math_(t, 'MULTIPLY', math_(t, 'POWER', ramp(t, s, 0.13, 0.0), 2.0), stars)
        w = node(
            t, 'TexWhiteNoise', {'Vector': node(t, 'TexVoronoi', {'Vector': d, 'Scale': 170.0}).outputs['Position']}
        ).outputs['Value']
        s = math_(t, 'MULTIPLY', math_(t, 'MULTIPLY', s, math_(t, 'POWER', w, 5.0)), ramp(t, p[2], 0.02, 0.2))
        base = mixc(t, 1.0, base, node(t, 'CombineColor', {k: s for k in range(3)}).outputs[0], 'ADD')
    t.links.new(mixc(t, f, base, lin(cloud)), bg.inputs['Color'])


def sea(y0, y1, w=4000, z=0.0, chop=0.35, size=2.5):
    """Water that mirrors the sky in streaks"""
    m = surface('sea', '#02070d', 0.12, vary=0, size=60, spec=0.6)
    t = m.node_tree
    b = t.nodes['Principled BSDF']
    p = node(t, 'Mapping', {'Vector': node(t, 'NewGeometry').outputs['Position'], 'Scale': (0.35, 1, 1)}).outputs[0]
    a = node(t, 'TexNoise', {'Vector': p, 'Scale': 1 / size, 'Detail': 4.0, 'Roughness': 0.55}).outputs[0]
    c = node(t, 'TexNoise', {'Vector': p, 'Scale': 0.09 / size, 'Detail': 3.0}).outputs[0]
    t.links.new(
        node(
            t,
            'Bump',
            {'Strength': chop, 'Distance': size * 0.5, 'Height': math_(t, 'ADD', a, math_(t, 'MULTIPLY', c, 2.0))},
        ).outputs[0],
        b.inputs['Normal'],
    )
    b.inputs['Roughness'].links and t.links.remove(b.inputs['Roughness'].links[0])
    b.inputs['Roughness'].default_value = 0.16
    return mesh('sea', [(-w, y0, z), (w, y0, z), (w, y1, z), (-w, y1, z)], [(0, 1, 2, 3)], m)


def smoke(p, size, seed=0, density=0.5, col='#c9ccd2', flat=0.6):
    """Soft puff that faces the viewer"""
    key = f'smoke {density} {col}'
    m = bpy.data.materials.get(key)
    if not m:
        m = bpy.data.materials.new(key)
        m.use_nodes = True
        t = m.node_tree
        t.nodes.clear()
        o = node(t, 'TexCoord').outputs['Object']
        d = node(t, 'VectorMath', {0: o}, operation='LENGTH').outputs['Value']
        n = node(
            t,
            'TexNoise',
            {
                'Vector': node(t, 'VectorMath', {0: o, 1: node(t, 'ObjectInfo').outputs['Location']}).outputs[0],
                'Scale': 1.6,
                'Detail': 5.0,
                'Roughness': 0.55,
            },
        ).outputs[0]
        a = math_(t, 'MULTIPLY', math_(t, 'MULTIPLY', ramp(t, d, 1.0, 0.1), ramp(t, n, 0.3, 0.75)), density)
        e = node(t, 'BsdfTranslucent', {'Color': lin(col)})
        w = node(t, 'AddShader', {0: e.outputs[0], 1: node(t, 'BsdfDiffuse', {'Color': lin(col)}).outputs[0]})
        t.links.new(
            node(t, 'MixShader', {0: a, 1: node(t, 'BsdfTransparent').outputs[0], 2: w.outputs[0]}).outputs[0],
            node(t, 'OutputMaterial').inputs[0],
        )
    o = mesh('smoke', [(-1, 0, -1), (1, 0, -1), (1, 0, 1), (-1, 0, 1)], [(0, 1, 2, 3)], m, at=p)
    o.scale = (size, size, size * flat)
    o.visible_shadow = False
    return o


def start_tree(x, y, lit=('amber',), h=2.9, power=7):
    """Drag-strip start tree; lit: any of stage, amber, green, red"""
    k = surface('tree box', '#111316', 0.4)
    cyl(surface('post', '#2a2e33', 0.4, 0.5), x, y, 0, 0.06, h, n=16)
    box(surface('tree foot', '#c9961a', 0.4), x, y, 0, 0.7, 0.5, 0.3, 0.03)
    box(k, x, y, 0.85, 0.34, 0.16, h - 0.85, 0.03)
    rows = [
        ('stage', '#eaf2ff', 0.05),
        ('stage', '#eaf2ff', 0.05),
        ('amber', '#ff9a10', 0.095),
        ('amber', '#ff9a10', 0.095),
        ('amber', '#ff9a10', 0.095),
        ('green', '#1eff5a', 0.095),
        ('red', '#ff1a10', 0.095),
    ]
    z = h - 0.13
    for kind, c, r in rows:
        z -= r * 1.15
        for s in (-1, 1):
            on = kind in lit
            lathe(
                k,
                [(r * 1.15, 0.12), (r * 1.15, -0.02), (r * 1.05, -0.02), (r * 1.05, 0.12)],
                (x + s * 0.23, y - 0.14, z),
                'y',
                20,
            )
            lathe(
                glow(c, power) if on else surface('off ' + c, tuple(v * 0.12 for v in lin(c)[:3]), 0.3, coat=0.5),
                [(0, -0.03), (r * 0.6, -0.015), (r, 0.03)],
                (x + s * 0.23, y - 0.1, z),
                'y',
                20,
            )
            box(k, x + s * 0.23, y, z - r, r * 2.2, 0.12, r * 2, 0.02)
            if on and kind != 'stage':
                lamp(c, 40, (x + s * 0.23, y - 0.3, z), (x + s * 1.2, y - 4, 0), 0.12).visible_glossy = False
        z -= r * 1.15


def floodlight(x, y, h=13, watt=4000, to=(0, 0, 0), n=4, power=90):
    m = surface('post', '#2a2e33', 0.4, 0.5)
    lathe(m, [(0.2, 0), (0.1, h), (0, h)], (x, y, 0), n=12)
    box(m, x, y, h, n * 0.85, 0.2, 0.12)
    for i in range(n):
        for k in range(2):
            u = x + (i - (n - 1) / 2) * 0.82
            box(m, u, y + 0.05, h + 0.15 + k * 0.72, 0.7, 0.25, 0.6, 0.03)
            o = box(glow('#e8f1ff', power), u, y - 0.09, h + 0.2 + k * 0.72, 0.58, 0.03, 0.48, 0.02)
            o.visible_diffuse = o.visible_glossy = False
    if watt:
        lamp('#e8f1ff', watt, (x, y - 0.3, h + 0.6), to, n * 0.8, 1.4).visible_glossy = False
