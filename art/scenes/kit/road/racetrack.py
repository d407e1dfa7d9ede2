"""Tyre smoke, start lights and floodlights."""

from scenes.kit.base import *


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
