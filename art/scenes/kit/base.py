"""Shapes, materials, camera and rendering for every picture. Metres; x right, y away from the viewer, z up."""

import json
import math
import random

import bpy
from mathutils import Matrix, Vector

from lib.order import PREVIEW, THREADS, WORK, light_probe

PREVIEW_WIDTH = 560
rnd = random.Random(7)

bpy.ops.wm.read_factory_settings(use_empty=True)
S = bpy.context.scene
S.render.engine = 'CYCLES'
bpy.context.view_layer.name = 'ViewLayer'
world = S.world = bpy.data.worlds.new('world')
world.use_nodes = True


def lin(c):
    """'#rrggbb' or linear triple to linear rgba"""
    if isinstance(c, str):
        v = [int(c[i : i + 2], 16) / 255 for i in (1, 3, 5)]
        c = [x / 12.92 if x <= 0.04045 else ((x + 0.055) / 1.055) ** 2.4 for x in v]
    return (*c[:3], 1)


# ---------------------------------------------------------------- materials
def node(tree, kind, ins=None, **props):
    n = tree.nodes.new('ShaderNode' + kind)
    for k, v in props.items():
        setattr(n, k, v)
    for k, v in (ins or {}).items():
        if isinstance(v, bpy.types.NodeSocket):
            tree.links.new(v, n.inputs[k])
        else:
            n.inputs[k].default_value = v
    return n


def math_(t, op, a, b=0.0, clamp=False):
    return node(t, 'Math', {0: a, 1: b}, operation=op, use_clamp=clamp).outputs[0]


def ramp(t, v, a, b, lo=0.0, hi=1.0):
    """v from a..b to lo..hi, smooth and clamped"""
    return node(t, 'MapRange', {'Value': v, 1: a, 2: b, 3: lo, 4: hi}, interpolation_type='SMOOTHSTEP').outputs[0]


def mixc(t, f, a, b, mode='MIX'):
    return node(t, 'MixRGB', {'Fac': f, 'Color1': a, 'Color2': b}, blend_type=mode).outputs[0]


def surface(
    name,
    col,
    rough=0.5,
    metal=0.0,
    coat=0.0,
    vary=0.25,
    size=1.5,
    bump=0.0,
    grain=0.02,
    wet=0.0,
    worn=0.0,
    worn_col='#9a9a98',
    joint=None,
    brick=None,
    spec=0.5,
    stretch=(1, 1, 1),
):
    """Everyday material: colour and gloss vary in blotches of `size` m; `grain` m wide bumps; `wet` share of puddles;
    `worn` share of paint scratched off; joint=(pitch x, pitch y, width) cuts joints in a floor; brick=(w, h) for walls."""
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    t = m.node_tree
    b = t.nodes['Principled BSDF'] if 'Principled BSDF' in t.nodes else node(t, 'BsdfPrincipled')
    pos = node(t, 'NewGeometry').outputs['Position']
    if stretch != (1, 1, 1):
        pos = node(t, 'Mapping', {'Vector': pos, 'Scale': stretch}).outputs[0]
    big = node(t, 'TexNoise', {'Vector': pos, 'Scale': 1 / size, 'Detail': 6.0, 'Roughness': 0.62}).outputs[0]
    fine = node(t, 'TexNoise', {'Vector': pos, 'Scale': 1 / grain, 'Detail': 3.0}).outputs[0]
    c = mixc(
        t,
        1.0,
        lin(col),
        node(t, 'CombineColor', {k: ramp(t, big, 0.3, 0.7, 1 - vary, 1 + vary) for k in range(3)}).outputs[0],
        'MULTIPLY',
    )
    r = math_(t, 'MULTIPLY_ADD', ramp(t, big, 0.35, 0.65), rough * 0.5)
    r.node.inputs[2].default_value = rough * 0.75
    height = math_(t, 'MULTIPLY', fine, 1.0)
    if brick:
        w, h = brick
        k = node(
            t,
            'TexBrick',
            {
                'Vector': node(t, 'Mapping', {'Vector': pos, 'Rotation': (math.pi / 2, 0, 0)}).outputs[0],
                'Scale': 1.0,
                'Mortar Size': 0.006,
                'Mortar Smooth': 0.2,
                'Brick Width': w,
                'Row Height': h,
                'Color1': (1, 1, 1, 1),
                'Color2': (0.72, 0.72, 0.72, 1),
                'Mortar': (0.45, 0.45, 0.45, 1),
            },
        )
        c = mixc(t, 1.0, c, k.outputs[0], 'MULTIPLY')
        height = math_(t, 'SUBTRACT', height, math_(t, 'MULTIPLY', k.outputs[1], 3.0))
    if joint:
        px, py, jw = joint
        s = node(t, 'SeparateXYZ', {0: pos})
        gap = None
        for k, p in ((0, px), (1, py)):
            d = math_(
                t,
                'ABSOLUTE',
                math_(
                    t, 'SUBTRACT', math_(t, 'FRACT', math_(t, 'ADD', math_(t, 'DIVIDE', s.outputs[k], p), 1000.0)), 0.5
                ),
            )
            g = ramp(t, d, jw / p, jw / p * 1.8, 1.0, 0.0)
            gap = g if gap is None else math_(t, 'MAXIMUM', gap, g)
        c = mixc(t, math_(t, 'MULTIPLY', gap, 0.75), c, (0.01, 0.01, 0.01, 1))
        r = math_(t, 'ADD', r, math_(t, 'MULTIPLY', gap, 0.4), True)
    if worn:
        sc = node(t, 'TexNoise', {'Vector': pos, 'Scale': 5.0, 'Detail': 12.0, 'Roughness': 0.8}).outputs[0]
        f = ramp(t, sc, 0.5 + 0.28 * (1 - worn), 0.53 + 0.28 * (1 - worn))
        c = mixc(t, f, c, lin(worn_col))
        r = math_(t, 'ADD', r, math_(t, 'MULTIPLY', f, 0.15), True)
    strength = bump
    if wet:
        pool = node(t, 'TexNoise', {'Vector': pos, 'Scale': 0.55, 'Detail': 4.0, 'Roughness': 0.55}).outputs[0]
        f = ramp(t, pool, 0.62 - 0.3 * wet, 0.70 - 0.3 * wet)
        c = mixc(t, f, c, mixc(t, 1.0, c, (0.5, 0.5, 0.52, 1), 'MULTIPLY'))
        r = node(t, 'MixRGB', {'Fac': f, 'Color1': r, 'Color2': (0.035, 0.035, 0.035, 1)}).outputs[0]
        strength = math_(t, 'MULTIPLY', math_(t, 'SUBTRACT', 1.0, f), bump)
    t.links.new(c, b.inputs['Base Color'])
    t.links.new(r, b.inputs['Roughness'])
    b.inputs['Metallic'].default_value = metal
    b.inputs['Specular'].default_value = spec
    b.inputs['Clearcoat'].default_value = coat
    b.inputs['Clearcoat Roughness'].default_value = 0.06
    if bump:
        t.links.new(
            node(t, 'Bump', {'Strength': strength, 'Distance': grain * 0.6, 'Height': height}).outputs[0],
            b.inputs['Normal'],
        )
    return m


def glow(col, power, name=None):
    """Light of its own; power 1 is about as bright as white paper in the picture"""
    name = name or f'glow {col} {power}'
    if name in bpy.data.materials:
        return bpy.data.materials[name]
    m = bpy.data.materials.new(name)
    m.use_nodes = True
    t = m.node_tree
    t.nodes.clear()
    e = node(t, 'Emission', {'Color': lin(col), 'Strength': power})
    t.links.new(e.outputs[0], node(t, 'OutputMaterial').inputs[0])
    return m


# ---------------------------------------------------------------- shapes
def mesh(name, verts, faces, mat=None, smooth=False, at=(0, 0, 0), bevel=0.0, seg=2):
    me = bpy.data.meshes.new(name)
    me.from_pydata([tuple(v) for v in verts], [], faces)
    return obj(me, mat, at, bevel=bevel, seg=seg, smooth=smooth)


def obj(me, mat=None, at=(0, 0, 0), rot=(0, 0, 0), scale=(1, 1, 1), bevel=0.0, seg=2, smooth=False):
    o = bpy.data.objects.new(me.name, me)
    if mat and not me.materials:
        me.materials.append(mat)
    o.location, o.rotation_euler, o.scale = at, rot, scale
    if bevel:
        b = o.modifiers.new('bevel', 'BEVEL')
        b.width, b.segments, b.limit_method = bevel, seg, 'ANGLE'
        smooth = True
    if smooth:
        for p in me.polygons:
            p.use_smooth = True
        me.use_auto_smooth = True
        me.auto_smooth_angle = 0.7
    S.collection.objects.link(o)
    return o


BOX = [(0, 3, 2, 1), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]


def box(mat, x, y, z, w, d, h, bevel=0.006, rot=0.0):
    """x, y: middle; z: bottom"""
    v = [(sx * w / 2, sy * d / 2, sz * h) for sz in (0, 1) for sx, sy in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    o = mesh('box', v, BOX, mat, at=(x, y, z), bevel=min(bevel, w / 4, d / 4, h / 4))
    o.rotation_euler[2] = rot
    return o


def prism(mat, pts, y0, y1, bevel=0.0, axis='y'):
    """Outline pts (x, z) drawn from y0 to y1; with axis 'x' the outline is (y, z) drawn along x"""
    n = len(pts)
    put = (lambda a, b, t: (a, t, b)) if axis == 'y' else (lambda a, b, t: (t, a, b))
    v = [put(a, b, t) for t in (y0, y1) for a, b in pts]
    f = [tuple(range(n)), tuple(range(2 * n - 1, n - 1, -1))] + [
        (i, n + i, n + (i + 1) % n, (i + 1) % n) for i in range(n)
    ]
    return mesh('prism', v, f, mat, bevel=bevel)


def lathe(mat, profile, at, axis='z', n=40, smooth=True):
    """Turned part; profile is a list of (radius, height)"""
    v, f = [], []
    k = len(profile)
    for i in range(n):
        a = 2 * math.pi * i / n
        for r, h in profile:
            p = (r * math.cos(a), r * math.sin(a), h)
            v.append(p if axis == 'z' else (p[0], p[2], p[1]) if axis == 'y' else (p[2], p[0], p[1]))
        for j in range(k - 1):
            q = (i + 1) % n * k
            f.append((i * k + j, q + j, q + j + 1, i * k + j + 1))
    return mesh('lathe', v, f, mat, smooth, at)


def cyl(mat, x, y, z, r, h, axis='z', n=32):
    c = min(r, h) * 0.08
    return lathe(mat, [(0, 0), (r - c, 0), (r, c), (r, h - c), (r - c, h), (0, h)], (x, y, z), axis, n)


def tube(mat, pts, r=0.02, n=10, closed=False, smooth=1):
    """Pipe or cable through points, rounded at the corners"""
    cu = bpy.data.curves.new('tube', 'CURVE')
    cu.dimensions, cu.bevel_depth, cu.bevel_resolution, cu.use_fill_caps = '3D', r, max(1, n // 4), True
    s = cu.splines.new('BEZIER' if smooth else 'POLY')
    P = s.bezier_points if smooth else s.points
    P.add(len(pts) - 1)
    for p, q in zip(P, pts):
        p.co = q if smooth else (*q, 1)
        if smooth:
            p.handle_left_type = p.handle_right_type = 'AUTO'
    s.use_cyclic_u = closed
    o = bpy.data.objects.new('tube', cu)
    cu.materials.append(mat)
    S.collection.objects.link(o)
    return o


def again(o, at, rot=None, scale=None):
    """Another copy that shares the mesh"""
    c = o.copy()
    c.location = at
    if rot is not None:
        c.rotation_euler = rot if hasattr(rot, '__len__') else (0, 0, rot)
    if scale is not None:
        c.scale = scale if hasattr(scale, '__len__') else (scale,) * 3
    S.collection.objects.link(c)
    return c


def group(make):
    """Run make() and return the objects it added"""
    old = set(S.collection.objects)
    make()
    return [o for o in S.collection.objects if o not in old]


def move(objs, at=(0, 0, 0), rot=0.0, scale=1.0):
    m = Matrix.Translation(at) @ Matrix.Rotation(rot, 4, 'Z') @ Matrix.Scale(scale, 4)
    for o in objs:
        o.matrix_world = m @ o.matrix_basis
    return objs


# ---------------------------------------------------------------- light
def lamp(col, watt, at, to=None, size=0.5, size_y=None, spread=None, kind='AREA', seen=False):
    l = bpy.data.lights.new('lamp', kind)
    l.color, l.energy = lin(col)[:3], watt
    if kind == 'AREA':
        l.shape = 'RECTANGLE'
        l.size, l.size_y = size, size_y or size
        if spread:
            l.spread = spread
    elif kind == 'SUN':
        l.angle = size
    else:
        l.shadow_soft_size = size
        if kind == 'SPOT':
            l.spot_size, l.spot_blend = spread or 1.2, 0.6
    o = bpy.data.objects.new('lamp', l)
    o.location = at
    if to:
        o.rotation_euler = (Vector(to) - Vector(at)).to_track_quat('-Z', 'Y').to_euler()
    o.visible_camera = seen
    S.collection.objects.link(o)
    return o


def sky(low, high, power=1.0, horizon=0.0, reach=0.6, sun=None):
    """Gradient from the horizon colour to the zenith colour; sun=(direction, colour, power, sharpness) adds a glow"""
    t = world.node_tree
    t.nodes.clear()
    d = node(t, 'NewGeometry').outputs['Incoming']
    z = math_(t, 'MULTIPLY', node(t, 'SeparateXYZ', {0: d}).outputs[2], -1.0)
    c = mixc(t, math_(t, 'POWER', ramp(t, z, horizon, horizon + reach), 0.6), lin(low), lin(high))
    if sun:
        v, col, p, sharp = sun
        dot = node(t, 'VectorMath', {0: d, 1: -Vector(v).normalized()}, operation='DOT_PRODUCT').outputs['Value']
        g = math_(t, 'MULTIPLY', math_(t, 'POWER', math_(t, 'MAXIMUM', dot, 0.0), sharp), p)
        c = mixc(t, 1.0, c, mixc(t, g, (0, 0, 0, 1), lin(col)), 'ADD')
    bg = node(t, 'Background', {'Color': c, 'Strength': power})
    t.links.new(bg.outputs[0], node(t, 'OutputWorld').inputs[0])


def environment(name, power=1.0, turn=0.0):
    """One of the stored surroundings as light"""
    t = world.node_tree
    t.nodes.clear()
    v = node(t, 'Mapping', {'Vector': node(t, 'TexCoord').outputs['Generated'], 'Rotation': (0, 0, turn)}).outputs[0]
    e = node(t, 'TexEnvironment', {'Vector': v}, image=bpy.data.images.load(light_probe(name)))
    bg = node(t, 'Background', {'Color': e.outputs[0], 'Strength': power})
    t.links.new(bg.outputs[0], node(t, 'OutputWorld').inputs[0])


# ---------------------------------------------------------------- camera and picture
def camera(w, h, at, to=None, focal=None, horizon=None, lens=35.0, roll=0.0, focus=0.0, stop=1.4):
    """Free view with at/to/lens, or, with `horizon` (row) and `focal` (px), a level view whose uprights stay upright"""
    c = bpy.data.cameras.new('camera')
    o = bpy.data.objects.new('camera', c)
    o.location = at
    c.sensor_width, c.sensor_fit, c.clip_end = 36, 'HORIZONTAL', 20000
    if horizon is None:
        o.rotation_euler = (
            (Vector(to) - Vector(at)).to_track_quat('-Z', 'Y') @ Matrix.Rotation(roll, 3, 'Z').to_quaternion()
        ).to_euler()
        c.lens = lens
    else:
        o.rotation_euler = (math.pi / 2, 0, 0)
        c.lens = focal * 36 / w
        c.shift_y = (horizon - h / 2) / w
    if focus:
        c.dof.use_dof, c.dof.focus_distance, c.dof.aperture_fstop = True, focus, stop
    S.collection.objects.link(o)
    S.camera = o
    S.render.resolution_x, S.render.resolution_y = w, h
    return o


def render(samples=64, clamp=3.0, bounces=4, **grade):
    """Two halves with different random numbers: their difference tells the noise remover how noisy each pixel is.
    `grade` goes to finish/grade.ts, which knows what it means."""
    r, c = S.render, S.cycles
    for v in ('normal', 'diffuse_color', 'glossy_color', 'z'):
        setattr(bpy.context.view_layer, 'use_pass_' + v, True)
    r.resolution_percentage = round(100 * PREVIEW_WIDTH / r.resolution_x) if PREVIEW else 100
    r.threads_mode, r.threads = 'FIXED', THREADS
    c.use_denoising = c.use_adaptive_sampling = False
    c.samples = 6 if PREVIEW else round(samples / 2)
    c.max_bounces, c.diffuse_bounces, c.glossy_bounces, c.transmission_bounces = (
        bounces + 2,
        bounces - 1,
        bounces,
        bounces,
    )
    c.sample_clamp_indirect, c.sample_clamp_direct, c.blur_glossy = clamp, 8.0, 0.5
    c.caustics_reflective = c.caustics_refractive = False
    for material in bpy.data.materials:  # glowing things would take the samples that the lamps need
        material.cycles.sample_as_light = False
    c.transparent_max_bounces = 32  # smoke is many sheets
    c.light_sampling_threshold = 0.01
    r.film_transparent = False
    r.use_persistent_data = True
    S.view_settings.view_transform = 'Raw'
    im = r.image_settings
    im.file_format, im.exr_codec, im.color_depth = 'OPEN_EXR_MULTILAYER', 'NONE', '32'
    with open(f'{WORK}/grade.json', 'w') as file:
        json.dump(grade, file)
    for half in 'ab':
        c.seed = ord(half)
        r.filepath = f'{WORK}/{half}.exr'
        bpy.ops.render.render(write_still=True)


def card_camera(at, to, lens=35.0, **options):
    """Chapter cards are rendered at twice their size"""
    return camera(1360, 672, at, to, lens=lens, **options)


def match_camera(at=(0, 0, 1.0), focal=1400):
    """Before a race only rows 315 to 530 are free: cars belong 11 to 16 m from this camera"""
    return camera(1408, 768, at, focal=focal, horizon=400)


def label_spots(strength=0.4):
    """The grade's `calm` for a card: labels lie in both top corners and the lower left"""
    return [[0, 0, 0.3, 0.28, strength], [1, 0, 0.3, 0.28, strength], [0.08, 1, 0.34, 0.3, 0.35]]
