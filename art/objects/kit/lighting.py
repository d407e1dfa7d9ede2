"""Light and camera."""

import math
import bpy
import numpy as np
from mathutils import Matrix, Vector

from lib.order import light_probe
from objects.kit.materials import lin, mat
from objects.kit.solids import box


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
