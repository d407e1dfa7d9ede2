"""Sheet metal as a height field with its own colours."""

import bpy
import numpy as np

from objects.kit.materials import lin
from objects.kit.solids import fillet
from objects.kit.space import mats, stack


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
