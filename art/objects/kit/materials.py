"""Paint, metal, glass and carbon."""

import math
import bpy

from objects.kit.space import mats


def lin(c):
    """'#rrggbb' to linear light."""
    if not isinstance(c, str):
        return tuple(c)
    v = [int(c[i : i + 2], 16) / 255 for i in (1, 3, 5)]
    return tuple(x / 12.92 if x < 0.04045 else ((x + 0.055) / 1.055) ** 2.4 for x in v)


def mat(col, metal=0, rough=0.4, coat=0, bump=0, scale=60, emit=0, glass=0, brushed=0, ior=1.45, sheen=0, dirt=0):
    """A principled material. bump: cast grain; brushed: turning marks; dirt: darker patches."""
    key = (str(col), metal, rough, coat, bump, scale, emit, glass, brushed, ior, sheen, dirt)
    if key in mats:
        return mats[key]
    m = bpy.data.materials.new('m')
    m.use_nodes = True
    nt = m.node_tree
    b = nt.nodes['Principled BSDF']
    c = lin(col)
    for k, v in dict(Metallic=metal, Roughness=rough, Clearcoat=coat, Transmission=glass, IOR=ior, Sheen=sheen).items():
        b.inputs[k].default_value = v
    b.inputs['Clearcoat Roughness'].default_value = 0.04
    b.inputs['Base Color'].default_value = (*c, 1)
    if emit:
        b.inputs['Emission'].default_value = (*c, 1)
        b.inputs['Emission Strength'].default_value = emit
    new, link = nt.nodes.new, nt.links.new
    if bump or brushed or dirt:
        geo = new('ShaderNodeTexCoord')
        n = new('ShaderNodeTexNoise')
        n.inputs['Scale'].default_value = scale
        n.inputs['Detail'].default_value = 4
        src = geo.outputs['Object']
        if brushed:
            mp = new('ShaderNodeMapping')
            mp.inputs['Scale'].default_value = (1, 1, 40)
            link(src, mp.inputs['Vector'])
            src = mp.outputs['Vector']
        link(src, n.inputs['Vector'])
        if bump or brushed:
            bp = new('ShaderNodeBump')
            bp.inputs['Strength'].default_value = bump or brushed
            bp.inputs['Distance'].default_value = 0.01
            link(n.outputs['Fac'], bp.inputs['Height'])
            link(bp.outputs['Normal'], b.inputs['Normal'])
        if dirt:
            n2 = new('ShaderNodeTexNoise')
            n2.inputs['Scale'].default_value = 4
            n2.inputs['Detail'].default_value = 6
            link(geo.outputs['Object'], n2.inputs['Vector'])
            r = new('ShaderNodeValToRGB')
            r.color_ramp.elements[0].position = 0.35
            r.color_ramp.elements[1].position = 0.65
            r.color_ramp.elements[0].color = (*[x * (1 - dirt) for x in c], 1)
            r.color_ramp.elements[1].color = (*c, 1)
            link(n2.outputs['Fac'], r.inputs['Fac'])
            link(r.outputs['Color'], b.inputs['Base Color'])
    mats[key] = m
    return m


def ramp_mat(stops, a, b, axis=2, metal=1, rough=0.22):
    """Metal whose colour runs through stops between the local coordinates a and b: heat-tinted steel."""
    m = bpy.data.materials.new('ramp')
    m.use_nodes = True
    nt = m.node_tree
    new, link, bs = nt.nodes.new, nt.links.new, nt.nodes['Principled BSDF']
    bs.inputs['Metallic'].default_value, bs.inputs['Roughness'].default_value = metal, rough
    tc, sx, mr, r = (
        new('ShaderNodeTexCoord'),
        new('ShaderNodeSeparateXYZ'),
        new('ShaderNodeMapRange'),
        new('ShaderNodeValToRGB'),
    )
    mr.inputs['From Min'].default_value, mr.inputs['From Max'].default_value = a, b
    link(tc.outputs['Object'], sx.inputs[0])
    link(sx.outputs[axis], mr.inputs['Value'])
    link(mr.outputs[0], r.inputs['Fac'])
    link(r.outputs['Color'], bs.inputs['Base Color'])
    e = r.color_ramp.elements
    while len(e) < len(stops):
        e.new(0.5)
    for i, c in enumerate(stops):
        e[i].position, e[i].color = i / (len(stops) - 1), (*lin(c), 1)
    return m


def carbon(scale=26):
    """Woven carbon under clear lacquer."""
    if 'carbon' in mats:
        return mats['carbon']
    m = mats['carbon'] = bpy.data.materials.new('carbon')
    m.use_nodes = True
    nt = m.node_tree
    new, link, b = nt.nodes.new, nt.links.new, nt.nodes['Principled BSDF']
    tc, mp, ck = new('ShaderNodeTexCoord'), new('ShaderNodeMapping'), new('ShaderNodeTexChecker')
    mp.inputs['Rotation'].default_value = (0.01, 0.01, math.pi / 4)
    ck.inputs['Scale'].default_value = scale
    ck.inputs['Color1'].default_value, ck.inputs['Color2'].default_value = (
        (0.008, 0.009, 0.011, 1),
        (0.055, 0.06, 0.068, 1),
    )
    link(tc.outputs['Object'], mp.inputs['Vector'])
    link(mp.outputs['Vector'], ck.inputs['Vector'])
    link(ck.outputs['Color'], b.inputs['Base Color'])
    for k, v in dict(Metallic=0.4, Roughness=0.35, Clearcoat=1).items():
        b.inputs[k].default_value = v
    return m
