"""Shared kit: solids, reliefs, materials, light and rendering for all object pictures (Blender, Cycles).

Axes: x to the right, z up, the viewer looks along +y. Vehicles are modelled in hundredths of a picture pixel.
"""

import math
import os
from contextlib import contextmanager
import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image
from scipy.ndimage import uniform_filter

from lib.order import PREVIEW, THREADS, WORK, light_probe

stack = [Matrix()]
mats = {}


def lin(c):
    """'#rrggbb' to linear light."""
    if not isinstance(c, str):
        return tuple(c)
    v = [int(c[i : i + 2], 16) / 255 for i in (1, 3, 5)]
    return tuple(x / 12.92 if x < 0.04045 else ((x + 0.055) / 1.055) ** 2.4 for x in v)


def reset():
    bpy.ops.wm.read_factory_settings(use_empty=True)
    mats.clear()
    stack[:] = [Matrix()]


@contextmanager
def at(x=0, y=0, z=0, rx=0, ry=0, rz=0, s=1):
    """Everything made inside is moved, turned (degrees) and scaled."""
    m = Matrix.Translation((x, y, z))
    for a, ax in ((rz, 'Z'), (ry, 'Y'), (rx, 'X')):
        m = m @ Matrix.Rotation(math.radians(a), 4, ax)
    stack.append(stack[-1] @ m @ Matrix.Scale(s, 4))
    yield
    stack.pop()


# ---------------------------------------------------------------- materials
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


# ---------------------------------------------------------------- solids
def mesh(v, f, m, bevel=0, smooth=35, seg=3, sub=0):
    me = bpy.data.meshes.new('o')
    me.from_pydata([tuple(p) for p in v], [], f)
    me.validate()
    me.materials.append(m)
    if smooth:
        me.polygons.foreach_set('use_smooth', [True] * len(me.polygons))
        me.use_auto_smooth = True
        me.auto_smooth_angle = math.radians(smooth)
    o = bpy.data.objects.new('o', me)
    o.matrix_world = stack[-1]
    bpy.context.scene.collection.objects.link(o)
    if bevel:
        b = o.modifiers.new('b', 'BEVEL')
        b.width, b.segments, b.limit_method, b.angle_limit = bevel, seg, 'ANGLE', math.radians(32)
        b.harden_normals = True
    if sub:
        o.modifiers.new('s', 'SUBSURF').render_levels = sub
    return o


def box(c, s, m, bevel=0.02, **k):
    x, y, z = c
    a, b, h = (q / 2 for q in s)
    v = [(x + i * a, y + j * b, z + l * h) for l in (-1, 1) for i, j in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    return mesh(v, [(3, 2, 1, 0), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)], m, bevel, **k)


def area(p):
    return sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(p, p[1:] + p[:1])) / 2


def prism(poly, y0, y1, m, bevel=0.02, axis='y', **k):
    """Polygon extruded along an axis: 'y': (x, z) points, 'z': (x, y), 'x': (y, z)."""
    poly = list(poly)
    n = len(poly)
    put = {'y': lambda p, d: (p[0], d, p[1]), 'z': lambda p, d: (p[0], p[1], d), 'x': lambda p, d: (d, p[0], p[1])}[
        axis
    ]
    if area(poly) < 0:
        poly.reverse()
    v = [put(p, d) for d in (y0, y1) for p in poly]
    f = [tuple(range(n)), tuple(range(2 * n - 1, n - 1, -1))] + [
        (i, n + i, n + (i + 1) % n, (i + 1) % n) for i in range(n)
    ]
    if (axis != 'y') != (y1 < y0):
        f = [q[::-1] for q in f]
    return mesh(v, f, m, bevel, **k)


def frame_to(p, d):
    return Matrix.Translation(p) @ Vector(d).to_track_quat('Z', 'Y').to_matrix().to_4x4()


def lathe(profile, m, p=(0, 0, 0), d=(0, 0, 1), n=64, bevel=0, closed=False, a0=0, a1=360, smooth=35, wob=None):
    """Profile of (radius, height) turned about the axis d through p. wob(angle) scales the radius."""
    full = abs(a1 - a0) >= 360
    k = n if full else n + 1
    v, f, L = [], [], len(profile)
    for i in range(k):
        t = math.radians(a0 + (a1 - a0) * i / n)
        w = wob(t) if wob else 1
        v += [(r * w * math.cos(t), r * w * math.sin(t), h) for r, h in profile]
    for i in range(n):
        j = (i + 1) % k
        for q in range(L if closed else L - 1):
            e = (q + 1) % L
            f.append((i * L + q, j * L + q, j * L + e, i * L + e))
    stack.append(stack[-1] @ frame_to(p, d))
    o = mesh(v, f, m, bevel, smooth)
    stack.pop()
    return o


def cyl(p0, p1, r, m, bevel=0.02, n=48, r1=None):
    d = Vector(p1) - Vector(p0)
    h, r1 = d.length, r if r1 is None else r1
    b = min(bevel, r * 0.45, r1 * 0.45, h * 0.45)
    pr = [
        (0, 0),
        (r - b, 0),
        (r - b * 0.3, b * 0.3),
        (r, b),
        (r1, h - b),
        (r1 - b * 0.3, h - b * 0.3),
        (r1 - b, h),
        (0, h),
    ]
    return lathe(pr, m, p0, d, n, smooth=40)


def ring(p, d, R, r, m, n=64, k=12, sz=1):
    return lathe(
        [(R + r * math.cos(2 * math.pi * i / k), sz * r * math.sin(2 * math.pi * i / k)) for i in range(k)],
        m,
        p,
        d,
        n,
        closed=True,
        smooth=80,
    )


def tube(pts, r, m, smooth=True, cyclic=False, radii=None, res=10, hollow=0):
    cu = bpy.data.curves.new('t', 'CURVE')
    cu.dimensions, cu.bevel_depth, cu.bevel_resolution, cu.use_fill_caps = '3D', r, 6, not hollow
    s = cu.splines.new('NURBS' if smooth else 'POLY')
    s.points.add(len(pts) - 1)
    for i, p in enumerate(pts):
        s.points[i].co = (*p, 1)
        s.points[i].radius = radii[i] if radii else 1
    s.use_cyclic_u = cyclic
    if smooth:
        s.order_u, s.use_endpoint_u, s.resolution_u = min(4, len(pts)), not cyclic, res
    cu.materials.append(m)
    o = bpy.data.objects.new('t', cu)
    if hollow:
        o.modifiers.new('s', 'SOLIDIFY').thickness = hollow
    o.matrix_world = stack[-1]
    bpy.context.scene.collection.objects.link(o)
    return o


def bolt(p, d, r, m, h=None):
    """Hexagon head on a washer."""
    h = h or r * 0.9
    lathe([(0, 0), (r * 1.45, 0), (r * 1.45, h * 0.2), (0, h * 0.2)], m, p, d, 24)
    stack.append(stack[-1] @ frame_to(p, d))
    prism(
        [(r * math.cos(i * math.pi / 3), r * math.sin(i * math.pi / 3)) for i in range(6)], h * 0.2, h, m, r * 0.12, 'z'
    )
    stack.pop()


def gear(p, d, r, w, n, m, twist=0, bevel=0.004):
    """Toothed wheel; twist (radians) makes it helical."""
    h, L = 4.4 * r / n, 7 if twist else 2
    v, f, k = [], [], 4 * n
    for l in range(L):
        u = l / (L - 1)
        for i in range(n):
            for q, rr in ((0.22, r - h), (0.38, r), (0.62, r), (0.78, r - h)):
                t = (i + q) * 2 * math.pi / n + twist * u
                v.append((rr * math.cos(t), rr * math.sin(t), w * u))
    for l in range(L - 1):
        f += [(l * k + i, l * k + (i + 1) % k, (l + 1) * k + (i + 1) % k, (l + 1) * k + i) for i in range(k)]
    f += [tuple(range(k))[::-1], tuple(range((L - 1) * k, L * k))]
    stack.append(stack[-1] @ frame_to(p, d))
    o = mesh(v, f, m, bevel, 30, 2)
    stack.pop()
    return o


def circle(n, r, a0=0, cx=0, cy=0):
    return [
        (cx + r * math.cos(a0 + 2 * math.pi * i / n), cy + r * math.sin(a0 + 2 * math.pi * i / n)) for i in range(n)
    ]


def fillet(pts, r=None, n=6):
    """Closed polygon with rounded corners; a third number in a point is its own radius."""
    out, N = [], len(pts)
    for i, p in enumerate(pts):
        q = r if len(p) < 3 else p[2]
        P, A, B = np.array(p[:2]), np.array(pts[i - 1][:2]), np.array(pts[(i + 1) % N][:2])
        a, b = A - P, B - P
        la, lb = np.hypot(*a), np.hypot(*b)
        if not q or la < 1e-6 or lb < 1e-6:
            out.append(tuple(P))
            continue
        a, b = a / la, b / lb
        half = math.acos(np.clip(a @ b, -1, 1)) / 2
        t = min(q / max(math.tan(half), 1e-4), la * 0.49, lb * 0.49)
        for j in range(n + 1):
            s = j / n
            out.append(tuple(P + a * t * (1 - s) ** 2 + b * t * s**2))
    return out


# ---------------------------------------------------------------- reliefs
def ss(a, b, x):
    t = np.clip((x - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


class Relief:
    """A finely gridded skin seen from the front: y is carved and coloured by distance fields."""

    def __init__(s, outline, step=0.007, base='#888888', metal=0, rough=0.4, coat=0):
        s.outline, s.step = outline, step
        p = np.array(outline)
        x0, z0, x1, z1 = *(p.min(0) - 2 * step), *(p.max(0) + 2 * step)
        s.X, s.Z = np.meshgrid(np.arange(x0, x1, step), np.arange(z0, z1, step))
        s.d = s.sdf(outline)
        s.y = np.zeros_like(s.X)
        s.c = np.zeros(s.X.shape + (3,)) + lin(base)
        s.q = np.zeros(s.X.shape + (3,)) + (metal, rough, coat)
        s.e = np.zeros_like(s.X)

    def line(s, pts, closed=False):
        """Distance to a polyline."""
        best = np.full(s.X.shape, 1e9)
        pts = list(pts)
        for a, b in zip(pts, pts[1:] + pts[:1] if closed else pts[1:]):
            ax, az, bx, bz = *a[:2], *b[:2]
            dx, dz = bx - ax, bz - az
            t = np.clip(((s.X - ax) * dx + (s.Z - az) * dz) / (dx * dx + dz * dz + 1e-12), 0, 1)
            best = np.minimum(best, (s.X - ax - t * dx) ** 2 + (s.Z - az - t * dz) ** 2)
        return np.sqrt(best)

    def sdf(s, poly):
        """Distance to the edge, positive inside."""
        ins = np.zeros(s.X.shape, bool)
        for (ax, az), (bx, bz) in zip(poly, poly[1:] + poly[:1]):
            if az != bz:
                ins ^= ((az > s.Z) != (bz > s.Z)) & (s.X < (bx - ax) * (s.Z - az) / (bz - az) + ax)
        return s.line(poly, True) * np.where(ins, 1, -1)

    def m(s, d, soft=None):
        return ss(-(soft or s.step), soft or s.step, d)

    def rect(s, x0, z0, x1, z1, r=0):
        return s.sdf(
            fillet([(x0, z0), (x1, z0), (x1, z1), (x0, z1)], r) if r else [(x0, z0), (x1, z0), (x1, z1), (x0, z1)]
        )

    def disc(s, x, z, r):
        return r - np.hypot(s.X - x, s.Z - z)

    def edge(s, r, d=None):
        """Round the rim with radius r."""
        t = np.clip(r - (s.d if d is None else d), 0, r)
        s.y += r - np.sqrt(np.maximum(r * r - t * t, 0))

    def paint(s, d, col, metal=None, rough=None, coat=None, emit=None, soft=None, k=1):
        w = (s.m(d, soft) if d.dtype != bool else d * 1.0)[..., None] * k
        s.c = s.c * (1 - w) + np.array(lin(col)) * w
        for i, v in enumerate((metal, rough, coat)):
            if v is not None:
                s.q[..., i] = s.q[..., i] * (1 - w[..., 0]) + v * w[..., 0]
        if emit is not None:
            s.e = s.e * (1 - w[..., 0]) + emit * w[..., 0]
        return s

    def sink(s, d, depth, soft=0.02):
        """Depth > 0 goes in, < 0 comes out."""
        s.y += depth * ss(-soft, soft, d)
        return s

    def groove(s, pts, w=0.008, depth=0.012, dark='#0a0a0b', k=0.8, closed=False):
        d = s.line(pts, closed)
        s.y += depth * np.exp(-((d / w) ** 2))
        if dark:
            s.paint(w * 0.6 - d, dark, k=k, coat=0, metal=0)
        return s

    def build(s, y=0):
        gz, gx = np.gradient(s.d, s.step)
        g = np.hypot(gx, gz) + 1e-6
        out = np.minimum(s.d, 0)
        X, Z = s.X - out * gx / g, s.Z - out * gz / g
        keep = s.d > -s.step * 1.1
        idx = np.cumsum(keep.ravel()).reshape(keep.shape) - 1
        q = keep[:-1, :-1] & keep[1:, :-1] & keep[:-1, 1:] & keep[1:, 1:]
        F = np.stack([idx[:-1, :-1][q], idx[:-1, 1:][q], idx[1:, 1:][q], idx[1:, :-1][q]], 1)
        V = np.stack([X[keep], (s.y + y)[keep], Z[keep]], 1)
        me = bpy.data.meshes.new('r')
        me.vertices.add(len(V))
        me.vertices.foreach_set('co', V.ravel())
        me.loops.add(F.size)
        me.loops.foreach_set('vertex_index', F.ravel().astype(np.int32))
        me.polygons.add(len(F))
        me.polygons.foreach_set('loop_start', np.arange(0, F.size, 4, dtype=np.int32))
        me.polygons.foreach_set('loop_total', np.full(len(F), 4, np.int32))
        me.polygons.foreach_set('use_smooth', np.ones(len(F), bool))
        me.update(calc_edges=True)
        one = np.ones((len(V), 1))
        for name, a in (('col', s.c[keep]), ('pbr', s.q[keep]), ('emi', np.repeat(s.e[keep][:, None], 3, 1))):
            me.attributes.new(name, 'FLOAT_COLOR', 'POINT').data.foreach_set('color', np.hstack([a, one]).ravel())
        me.materials.append(relief_mat())
        o = bpy.data.objects.new('r', me)
        o.matrix_world = stack[-1]
        bpy.context.scene.collection.objects.link(o)
        return o


def relief_mat():
    if 'relief' in mats:
        return mats['relief']
    m = bpy.data.materials.new('relief')
    m.use_nodes = True
    nt = m.node_tree
    b = nt.nodes['Principled BSDF']
    b.inputs['Clearcoat Roughness'].default_value = 0.04
    b.inputs['Specular'].default_value = 0.8

    def attr(n):
        a = nt.nodes.new('ShaderNodeAttribute')
        a.attribute_name = n
        return a

    c, p, e = attr('col'), attr('pbr'), attr('emi')
    sep = nt.nodes.new('ShaderNodeSeparateColor')
    nt.links.new(p.outputs['Color'], sep.inputs[0])
    nt.links.new(c.outputs['Color'], b.inputs['Base Color'])
    nt.links.new(c.outputs['Color'], b.inputs['Emission'])
    nt.links.new(e.outputs['Fac'], b.inputs['Emission Strength'])
    for i, k in enumerate(('Metallic', 'Roughness', 'Clearcoat')):
        nt.links.new(sep.outputs[i], b.inputs[k])
    mats['relief'] = m
    return m


# ---------------------------------------------------------------- light and camera
def softbox(p, target, w, h, power, col='#ffffff'):
    l = bpy.data.lights.new('l', 'AREA')
    l.shape, l.size, l.size_y, l.energy, l.color = 'RECTANGLE', w, h, power, lin(col)
    o = bpy.data.objects.new('l', l)
    o.location = p
    o.rotation_euler = (Vector(target) - Vector(p)).to_track_quat('-Z', 'Y').to_euler()
    bpy.context.scene.collection.objects.link(o)
    return o


def world(strength=0.3, hdri=None, turn=0, col='#ffffff'):
    w = bpy.data.worlds.new('w')
    bpy.context.scene.world = w
    w.use_nodes = True
    bg = w.node_tree.nodes['Background']
    bg.inputs['Color'].default_value = (*lin(col), 1)
    bg.inputs['Strength'].default_value = strength
    if hdri:
        new, link = w.node_tree.nodes.new, w.node_tree.links.new
        e, mp, tc = new('ShaderNodeTexEnvironment'), new('ShaderNodeMapping'), new('ShaderNodeTexCoord')
        e.image = bpy.data.images.load(light_probe(hdri))
        mp.inputs['Rotation'].default_value[2] = math.radians(turn)
        link(tc.outputs['Generated'], mp.inputs['Vector'])
        link(mp.outputs['Vector'], e.inputs['Vector'])
        hs = new('ShaderNodeHueSaturation')
        hs.inputs['Saturation'].default_value = 0.35
        link(e.outputs['Color'], hs.inputs['Color'])
        link(hs.outputs['Color'], bg.inputs['Color'])


def ortho(w, h, cx, cz, top=False):
    c = bpy.data.cameras.new('c')
    c.type, c.ortho_scale, c.clip_end = 'ORTHO', max(w, h), 200
    o = bpy.data.objects.new('c', c)
    o.location = (cx, cz, 50) if top else (cx, -50, cz)
    o.rotation_euler = (0, 0, 0) if top else (math.pi / 2, 0, 0)
    bpy.context.scene.collection.objects.link(o)
    bpy.context.scene.camera = o


def lens(p, target, mm=70, focus=None, fstop=8):
    c = bpy.data.cameras.new('c')
    c.lens = mm
    o = bpy.data.objects.new('c', c)
    o.location = p
    o.rotation_euler = (Vector(target) - Vector(p)).to_track_quat('-Z', 'Y').to_euler()
    if focus is not None:
        c.dof.use_dof, c.dof.aperture_fstop = True, fstop
        c.dof.focus_distance = (Vector(focus) - Vector(p)).length
    bpy.context.scene.collection.objects.link(o)
    bpy.context.scene.camera = o


def studio(L, H):
    """Light of the car pictures for a vehicle of length L and height H.

    The low box straight behind the viewer mirrors itself in flat flanks: it draws their glossy upper half."""
    world(0.26, col='#dfe7f2')
    mid = (L / 2, 0, H * 0.45)
    softbox((L / 2, -10, H + 6), mid, L * 1.5, 3, 1500)
    softbox((L / 2, -13, H * 0.9), (L / 2, 0, H * 0.9), L * 2, H * 0.5, 75)
    softbox((L / 2, -1.2, H + 4.5), (L / 2, -0.7, 0), L * 1.4, 2.6, 620)
    softbox((L + 6, -4, 2.6), mid, 3, 4, 300)
    softbox((-6, -4, 2.6), mid, 3, 4, 300)
    o = box((L / 2, 3, -0.05), (60, 40, 0.1), mat('#2c2e32', rough=0.7), 0)
    o.visible_camera = False


def corners():
    """Points of everything as it will be rendered."""
    dg = bpy.context.evaluated_depsgraph_get()
    out = []
    for o in bpy.data.objects:
        if o.type in ('MESH', 'CURVE'):
            e = o.evaluated_get(dg)
            me = e.to_mesh()
            v = np.empty(len(me.vertices) * 3, np.float32)
            me.vertices.foreach_get('co', v)
            m = np.array(o.matrix_world)
            out.append(v.reshape(-1, 3) @ m[:3, :3].T + m[:3, 3])
            e.to_mesh_clear()
    return np.concatenate(out)


def settle():
    """Everything made so far comes to rest on the ground, centred."""
    c = corners()
    d = Vector((*(-(c.min(0) + c.max(0))[:2] / 2), -c[:, 2].min()))
    for o in bpy.data.objects:
        o.matrix_world = Matrix.Translation(d) @ o.matrix_world


def frame(view, fill, aspect, mm=76, pts=None):
    """Camera looking along -view that shows all objects, filling the given share of the picture."""
    c = corners() if pts is None else pts
    v = Vector(view).normalized()
    right = Vector((0, 0, 1)).cross(v).normalized()
    up = v.cross(right)
    a, b = c @ np.array(right), c @ np.array(up)
    t = right * (a.min() + a.max()) / 2 + up * (b.min() + b.max()) / 2 + v * float((c @ np.array(v)).mean())
    need = max(np.ptp(a), np.ptp(b) * aspect) / fill
    lens(t + v * need * mm / 36, t, mm)


# ---------------------------------------------------------------- rendering
def denoise(A, B, guide, r=5, k=0.55):
    """Two half renders clean each other: non-local means whose weights come from the other half, led by albedo and normal."""
    f32 = lambda x: x.astype(np.float32)
    A, B, guide = f32(np.minimum(A, 6)), f32(np.minimum(B, 6)), f32(guide)
    box3 = lambda x, n=3: uniform_filter(x, (n, n) + (0,) * (x.ndim - 2) if x.ndim == 2 else (n, n, 1))
    var = box3(((A - B) ** 2)[..., :3] / 2, 7) + 1e-6
    out = []
    for F, G in ((A, B), (B, A)):
        acc, ws = np.zeros_like(F), np.zeros(F.shape[:2] + (1,), np.float32)
        for dy in range(-r, r + 1):
            for dx in range(-r, r + 1):
                S = lambda a: np.roll(a, (dy, dx), (0, 1))
                v = S(var)
                d = ((G[..., :3] - S(G)[..., :3]) ** 2 - var - np.minimum(var, v)) / (k * k * (var + v) + 1e-5)
                d = box3(d.mean(-1))
                w = np.exp(-np.maximum(d, 0) - ((S(guide) - guide) ** 2).sum(-1) / 0.004)[..., None]
                acc += S(F) * w
                ws += w
        out.append(acc / ws)
    return (out[0] + out[1]) / 2


def tone(c, exposure=1, shoulder=0.55):
    """Linear light to sRGB with a soft shoulder, as the cars have it."""
    c = c * exposure
    k = 1 - shoulder
    c = np.where(c > shoulder, shoulder + k * (1 - np.exp(-(c - shoulder) / k)), c)
    return np.where(c < 0.0031308, c * 12.92, 1.055 * np.maximum(c, 1e-9) ** (1 / 2.4) - 0.055)


def shoot(w, h, spp=160, alpha=True, exposure=1, r=5, shoulder=0.55, sat=1, bounces=6, contrast=0):
    """Renders the scene; returns an 8-bit RGBA array."""
    s = bpy.context.scene
    s.render.engine = 'CYCLES'
    s.render.threads_mode, s.render.threads = 'FIXED', THREADS
    s.render.resolution_x, s.render.resolution_y = w, h
    s.render.film_transparent = alpha
    cy = s.cycles
    cy.use_denoising = False
    cy.samples, cy.use_adaptive_sampling = max(4, spp // (10 if PREVIEW else 2)), False
    cy.sample_clamp_indirect, cy.caustics_reflective, cy.caustics_refractive = 4, False, False
    cy.max_bounces, cy.transparent_max_bounces, cy.filter_width = bounces, 8, 1.3
    vl = s.view_layers[0]
    vl.use_pass_normal = vl.use_pass_diffuse_color = True
    s.use_nodes = True
    nt = s.node_tree
    nt.nodes.clear()
    rl = nt.nodes.new('CompositorNodeRLayers')
    f = os.path.join(WORK, 'passes')
    o = nt.nodes.new('CompositorNodeOutputFile')
    o.base_path, o.format.file_format, o.format.color_depth = f, 'OPEN_EXR', '32'
    o.file_slots.clear()
    for n in ('Image', 'Normal', 'DiffCol'):
        o.file_slots.new(n)
        nt.links.new(rl.outputs[n], o.inputs[n])
    s.render.filepath = f + '.png'
    s.render.use_persistent_data = True

    def load(n):
        p = f'{f}/{n}{s.frame_current:04d}.exr'
        im = bpy.data.images.load(p)
        im.colorspace_settings.name = 'Non-Color'
        a = np.empty(w * h * 4, np.float32)
        im.pixels.foreach_get(a)
        bpy.data.images.remove(im)
        os.remove(p)
        return a.reshape(h, w, 4)[::-1].astype(np.float64)

    half = []
    for seed in (1, 2):
        cy.seed = seed
        bpy.ops.render.render(write_still=False)
        half.append((load('Image'), load('Normal')[..., :3] * 0.5, load('DiffCol')[..., :3]))
    os.rmdir(f)
    (A, n0, d0), (B, n1, d1) = half
    c = denoise(A, B, np.concatenate([n0 + n1, d0 + d1], -1) / 2, r).astype(np.float64) if r else (A + B) / 2
    a = np.clip(c[..., 3:], 0, 1)
    rgb = tone(np.maximum(c[..., :3], 0) / np.maximum(a, 1e-3), exposure, shoulder)
    l = rgb @ np.array([0.3, 0.59, 0.11])
    rgb = l[..., None] + (rgb - l[..., None]) * sat
    rgb = rgb + contrast * (rgb * rgb * (3 - 2 * rgb) - rgb)
    return (np.clip(np.concatenate([rgb, a], -1), 0, 1) * 255 + 0.5).astype(np.uint8)


def save(px):
    """Hands over the finished RGBA array."""
    Image.fromarray(px[..., :3] if px[..., 3].min() == 255 else px).save(os.path.join(WORK, 'picture.png'))
