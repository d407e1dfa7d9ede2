"""Houses, shops and signs."""

from scenes.kit.base import *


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
