"""Cars, from the meshes and skins in `cars/`."""

import base64
import os
import struct
from functools import cache

from lib.order import ART
from scenes.kit.base import *

CARS = os.path.join(ART, 'scenes', 'cars')
BRIGHTEST = (9, 3.2)  # head and tail lamps lose their shape and colour above this


def between(t, v, a, b, soft=0.004):
    return math_(t, 'MULTIPLY', ramp(t, v, a - soft, a + soft), ramp(t, v, b + soft, b - soft))


def lit_guest(t, x, z, seat):
    """How bright the rear window is at (x, z): a reading lamp behind someone whose head is at `seat`"""

    def reach(cx, cz, rx, rz):
        offset = node(
            t,
            'CombineXYZ',
            {
                0: math_(t, 'DIVIDE', math_(t, 'SUBTRACT', x, cx), rx),
                1: math_(t, 'DIVIDE', math_(t, 'SUBTRACT', z, cz), rz),
            },
        )
        return node(t, 'VectorMath', {0: offset.outputs[0]}, operation='LENGTH').outputs['Value']

    sx, sz = seat
    light = ramp(t, reach(sx, sz, 0.75, 0.6), 1.0, 0.0)
    for part in (
        (sx, sz, 0.075, 0.088),
        (sx - 0.015, sz - 0.1, 0.04, 0.06),
        (sx - 0.03, sz - 0.24, 0.15, 0.13),
        (sx + 0.005, sz + 0.045, 0.135, 0.014),
        (sx - 0.005, sz + 0.07, 0.076, 0.05),
    ):
        light = math_(t, 'MULTIPLY', light, ramp(t, reach(*part), 0.93, 1.07))
    return light


@cache
def car_material(id, color, lamps, band, guest):
    m = bpy.data.materials.new('car')
    m.use_nodes = True
    t = m.node_tree
    b = t.nodes['Principled BSDF']
    tex = {}
    for k in 'csl':
        im = bpy.data.images.load(f'{CARS}/{id}_{k}.png', check_existing=True)
        im.alpha_mode = 'CHANNEL_PACKED'
        if k != 'c':
            im.colorspace_settings.name = 'Non-Color'
        tex[k] = node(t, 'TexImage', image=im)
    s = node(t, 'SeparateColor', {0: tex['s'].outputs[0]}).outputs
    l = node(t, 'SeparateColor', {0: tex['l'].outputs[0]}).outputs
    L = t.links.new
    x, _, z = node(t, 'SeparateXYZ', {0: node(t, 'TexCoord').outputs['Object']}).outputs
    paint = mixc(t, between(t, z, 0.5, 0.74), lin(color), lin(band)) if band else lin(color)
    L(mixc(t, s[0], tex['c'].outputs[0], paint), b.inputs['Base Color'])
    L(s[1], b.inputs['Roughness'])
    L(math_(t, 'MULTIPLY', s[2], math_(t, 'SUBTRACT', 1.0, math_(t, 'MULTIPLY', s[0], 0.45))), b.inputs['Metallic'])
    L(math_(t, 'MULTIPLY', s[0], 3), b.inputs['Clearcoat'])
    b.inputs['Clearcoat Roughness'].default_value = 0.05
    L(tex['c'].outputs[1], b.inputs['Alpha'])
    e = None
    for ch, col, p in zip(range(2), ('#e8f0ff', '#ff1408'), lamps):
        c = mixc(t, l[ch], (0, 0, 0, 1), (*(v * min(p, BRIGHTEST[ch]) for v in lin(col)[:3]), 1))
        e = c if e is None else mixc(t, 1.0, e, c, 'ADD')
    if guest:
        glass = math_(t, 'MULTIPLY', between(t, s[1], 0.06, 0.1), math_(t, 'GREATER_THAN', z, 0.9))
        e = mixc(t, math_(t, 'MULTIPLY', glass, lit_guest(t, x, z, guest)), e, (1.0, 0.42, 0.1, 1), 'ADD')
    L(e, b.inputs['Emission'])
    b.inputs['Emission Strength'].default_value = 1
    return m


def car(
    id,
    color,
    at=(0, 0),
    heading=0.0,
    front=8.0,
    tail=3.0,
    beam=120.0,
    steer=0.0,
    z=0.0,
    spill=True,
    wing=False,
    band=None,
    guest=None,
    extra=None,
):
    """Car on the ground at `at` (its middle), heading in radians: 0 drives to the right, pi/2 away from the viewer.
    `beam` and `spill` light the road before and behind it; each is a lamp, and every lamp adds noise.
    `extra(top)` adds things in the car's own frame; `top(x)` is the body's height there."""
    d = json.load(open(f'{CARS}/{id}.json'))
    NS, NP, k, C = d['stations'], d['points'], d['pxPerMm'], d['top']
    raw = base64.b64decode(d['mesh'])
    V = struct.unpack(f'<{len(raw) // 2}h', raw)  # tenths of a millimetre: along, up, out
    P = []
    for i in range(NS * NP):
        x, h, w = (v / 10000 for v in V[3 * i : 3 * i + 3])
        P += [(x, -w, h), (x, w, h)]
    q = lambda i, p, s: (i * NP + p) * 2 + s
    F = []
    for i in range(NS - 1):
        for p in range(NP - 1):
            F.append((q(i, p, 0), q(i + 1, p, 0), q(i + 1, p + 1, 0), q(i, p + 1, 0)))
            F.append((q(i, p, 1), q(i, p + 1, 1), q(i + 1, p + 1, 1), q(i + 1, p, 1)))
        F.append((q(i, 0, 0), q(i, 0, 1), q(i + 1, 0, 1), q(i + 1, 0, 0)))
    for i, e in ((0, 0), (NS - 1, 1)):
        for p in range(NP - 1):
            f = (q(i, p, 0), q(i, p + 1, 0), q(i, p + 1, 1), q(i, p, 1))
            F.append(f if e == 0 else f[::-1])

    def top(x):
        return max(v[2] for v in P if abs(v[0] - x) < 0.05)

    def make():
        me = bpy.data.meshes.new('car')
        me.from_pydata(P, [], F)
        uv = me.uv_layers.new()
        for f in me.polygons:
            n = f.normal
            X = f.center.x * 1000
            crown = all(C[v // 2] == '1' for v in f.vertices)
            glass = any(a < X < b for a, b in d['glass'])
            face = 'end' if abs(n.x) > 0.72 and not (crown and glass) else 'top' if crown or n.z > 0.8 else 'side'
            for li in f.loop_indices:
                v = me.vertices[me.loops[li].vertex_index].co
                px, py, pz = d['midPx'] + v.x * 1000 * k, d['groundPx'] - v.z * 1000 * k, -v.y * 1000 * k
                u = (
                    (px, py)
                    if face == 'side'
                    else (px, 1152 + pz)
                    if face == 'top'
                    else (2112 + pz, py + (0 if n.x > 0 else 768))
                )
                uv.data[li].uv = (u[0] / 2816, 1 - u[1] / 1536)
        obj(me, car_material(id, color, (front, tail), band, guest), smooth=True)
        me.auto_smooth_angle = 1.0
        tyre, well = surface('tyre', '#0d0d0e', 0.6, vary=0.3, size=0.1), surface('well', '#020202', 0.9)
        body = surface('body ' + color, color, 0.25, 0.4, coat=1, vary=0)
        rim = bpy.data.materials.get('rim ' + id)
        if not rim:
            rim = bpy.data.materials.new('rim ' + id)
            rim.use_nodes = True
            t = rim.node_tree
            im = node(t, 'TexImage', image=bpy.data.images.load(f'{CARS}/{id}_rim.png'))
            t.links.new(
                mixc(t, 1.0, im.outputs[0], im.outputs[0], 'ADD'), t.nodes['Principled BSDF'].inputs['Base Color']
            )
            t.nodes['Principled BSDF'].inputs['Metallic'].default_value = 0.25
            t.nodes['Principled BSDF'].inputs['Roughness'].default_value = 0.35
        for i, w in enumerate(d['wheels']):
            r, x, h, z = w['r'] / 1000, w['x'] / 1000, w['h'] / 1000, w['z'] / 1000 - 0.015
            for s in (-1, 1):

                def wheel():
                    lathe(
                        tyre,
                        [
                            (r * 0.7, -0.002),
                            (r * 0.9, -0.004),
                            (r * 0.97, 0.012),
                            (r, 0.035),
                            (r, 0.2),
                            (r * 0.95, 0.22),
                            (0, 0.22),
                        ],
                        (0, 0, 0),
                        'y',
                        48,
                    )
                    a = [
                        (r * 0.93 * math.cos(t * math.pi / 20), -0.005, r * 0.93 * math.sin(t * math.pi / 20))
                        for t in range(40)
                    ]
                    o = mesh('rim', a, [tuple(range(40))], rim)
                    u = o.data.uv_layers.new()
                    for li, l in enumerate(o.data.loops):
                        c = a[l.vertex_index]
                        u.data[li].uv = (0.5 + c[0] / r * 0.469, 0.5 + c[2] / r * 0.469)

                g = group(wheel)
                M = Matrix.Translation((x, s * z, h)) @ Matrix.Rotation(
                    (0 if s < 0 else math.pi) + (steer if i else 0), 4, 'Z'
                )
                for o in g:
                    o.matrix_world = M
                R = w['arch'] / 1000 + 0.012
                n = 24
                arc = [(R * math.cos(t * math.pi / n), R * math.sin(t * math.pi / n)) for t in range(n + 1)]
                v = [(a, e, b) for e in (0.03, 0.4) for a, b in arc]
                f = [(j, j + 1, n + 2 + j, n + 1 + j) for j in range(n)] + [tuple(range(n + 1, 2 * n + 2))]
                o = mesh('well', v, f, well)
                o.matrix_world = Matrix.Translation((x, s * (z + 0.0), h)) @ Matrix.Rotation(
                    0 if s < 0 else math.pi, 4, 'Z'
                )
        X, h, z = d['mirror']
        for s in (-1, 1):
            lathe(
                body,
                [(0, -0.1), (0.05, -0.085), (0.078, -0.04), (0.08, 0.02), (0.07, 0.05), (0, 0.05)],
                (X / 1000, s * z / 1000, h / 1000),
                'x',
                20,
            ).scale = (0.9, 1.25, 0.85)
        nose, back = max(v[0] for v in P), min(v[0] for v in P)
        if wing:
            deck = top(back + 0.3)
            for s in (-1, 1):
                box(well, back + 0.28, s * 0.5, deck - 0.08, 0.14, 0.025, 0.26, 0.008)
                box(body, back + 0.22, s * 0.76, deck + 0.13, 0.32, 0.015, 0.1, 0.005)
            box(body, back + 0.22, 0, deck + 0.17, 0.28, 1.52, 0.028, 0.012)
        if front and beam:
            lamp(
                '#dfe9ff', beam * 2, (nose + 0.12, 0, 0.66), (nose + 14, 0, -0.2), 0.05, kind='SPOT', spread=1.0
            ).visible_glossy = False
        if tail and spill:
            lamp('#ff1a0c', tail * 1.6, (back - 0.18, 0, 0.72), (back - 2, 0, 0), 1.2, 0.12).visible_glossy = False
        if extra:
            extra(top)

    return move(group(make), (*at, z), heading)


def taxi_sign(top):
    box(glow('#ffd23a', 4), -0.2, 0, top(-0.2), 0.16, 0.62, 0.15, 0.03)
    box(surface('black', '#0a0a0b', 0.4), -0.2, 0, top(-0.2) - 0.03, 0.2, 0.66, 0.035, 0.01)


def patrol(at, heading, flash=260, **options):
    """Police car with its light bar on; `flash` is the light that it throws around, in watts"""

    def light_bar(top):
        z = top(-0.3)
        box(surface('black', '#0a0a0b', 0.4), -0.3, 0, z - 0.03, 0.24, 1.16, 0.06, 0.015)
        box(glow('#ffffff', 3), -0.3, 0, z + 0.03, 0.2, 0.14, 0.08, 0.02)
        for s, col in ((1, '#1446ff'), (-1, '#ff1420')):
            box(glow(col, 42 if s > 0 else 20), -0.3, s * 0.33, z + 0.03, 0.22, 0.48, 0.1, 0.03)
            if flash:
                lamp(
                    col, flash * (1.3 if s > 0 else 0.45), (-0.3, s * 2, z + 1.2), size=0.2, kind='POINT'
                ).visible_glossy = False

    return car('saloon', '#dfe3e8', at, heading, band='#0c2470', extra=light_bar, spill=False, **options)


EVERYDAY = [
    ('hatch', '#8e1a14'),
    ('estate', '#9aa0a6'),
    ('compact', '#14466e'),
    ('saloon', '#d8dadc'),
    ('compact', '#1d2126'),
    ('estate', '#3c4a3e'),
    ('hatch', '#c9c2b0'),
]


def traffic(road, places, oncoming=False, **options):
    """Everyday cars at (distance, offset) along a road; their lamps glow but light nothing"""
    for i, (d, off) in enumerate(places):
        p, a = road.at(d, off)
        car(
            *EVERYDAY[(i + 3 * oncoming) % len(EVERYDAY)],
            (p.x, p.y),
            a + math.pi * oncoming,
            z=p.z,
            beam=0,
            spill=False,
            **options,
        )
