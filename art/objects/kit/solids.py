"""Boxes, prisms, turned and bent parts, and the outlines they are made from."""

import math
import bpy
import numpy as np
from mathutils import Matrix, Vector

from objects.kit.space import stack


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
