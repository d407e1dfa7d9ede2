"""Hills, trees, rocks, sky and sea."""

from mathutils import noise

from scenes.kit.base import *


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
