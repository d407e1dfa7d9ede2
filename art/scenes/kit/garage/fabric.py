"""The room itself: walls, gate, windows, lamps and what is fixed to them."""

from scenes.kit.base import *
from scenes.kit.garage.finishes import BLACK, DARK, RUBBER, STEEL, paint


def strip(x, y, z, length=2.4, col='#dcecff', watt=120, along='x', power=9.0, down=True):
    """Strip light: housing, tube, and a hidden lamp that does the lighting without noise"""
    w, d = (length, 0.11) if along == 'x' else (0.11, length)
    box(surface('housing', '#c7ccd1', 0.4), x, y, z, w + 0.06 * (along == 'x'), d + 0.06 * (along != 'x'), 0.05)
    g = box(glow(col, power), x, y, z - 0.03, w, d, 0.032, 0.012)
    g.visible_diffuse = False
    if watt:
        l = lamp(col, watt, (x, y, z - 0.06), (x, y, 0), w, size_y=d)
        l.visible_glossy = False
        l.data.spread = 2.6


def pendant(x, y, z, top, col='#ffc98a', watt=70):
    """Industrial lamp shade on a cable"""
    sh = surface('shade', '#12252b', 0.3, coat=0.6, vary=0.1)
    lathe(
        sh,
        [(0.03, 0.2), (0.05, 0.2), (0.07, 0.13), (0.2, 0.07), (0.27, 0), (0.255, 0.0), (0.19, 0.055), (0.05, 0.11)],
        (x, y, z),
    )
    g = lathe(glow(col, 26), [(0, 0), (0.05, 0.01), (0.06, 0.05), (0.03, 0.1)], (x, y, z - 0.005), n=20)
    g.visible_diffuse = False
    tube(BLACK(), [(x, y, z + 0.2), (x, y, top)], 0.008)
    l = lamp(col, watt, (x, y, z - 0.03), (x, y, 0), 0.08, kind='SPOT', spread=2.2)
    l.visible_glossy = False


def shutter(x, y, w, h, col='#5b6770'):
    """Roller shutter in its frame"""
    m = paint(col, 0.16, 0.1)
    p = 0.115
    pts = [(0, 0)]
    n = int(h / p)
    for i in range(n):
        z = i * p
        pts += [
            (-0.004, z + 0.012),
            (-0.03, z + 0.03),
            (-0.036, z + 0.06),
            (-0.03, z + 0.09),
            (-0.004, z + 0.105),
            (0, z + p),
        ]
    pts += [(0.02, n * p), (0.02, 0)]
    o = prism(m, [(y + a, b) for a, b in pts], x - w / 2, x + w / 2, axis='x')
    f = DARK()
    for s in (-1, 1):
        box(f, x + s * (w / 2 + 0.05), y - 0.05, 0, 0.12, 0.16, h + 0.05)
    box(f, x, y - 0.12, h - 0.02, w + 0.3, 0.42, 0.42, 0.03)
    box(BLACK(), x, y - 0.045, 0.0, w, 0.05, 0.09)
    for s in (-0.25, 0.25):
        box(STEEL(), x + s * w, y - 0.06, 0.22, 0.16, 0.04, 0.035, 0.01)
    return o


def lift_post(x, y, side=1, col='#b3160f', h=3.6):
    """Post of a two-post lift; side: where its arms point"""
    m = paint(col, 0.18, 0.5)
    box(m, x, y, 0, 0.55, 0.6, 0.03)
    prism(
        m,
        [
            (x - side * 0.16, y - 0.17),
            (x + side * 0.05, y - 0.17),
            (x + side * 0.05, y - 0.12),
            (x - side * 0.1, y - 0.12),
            (x - side * 0.1, y + 0.12),
            (x + side * 0.05, y + 0.12),
            (x + side * 0.05, y + 0.17),
            (x - side * 0.16, y + 0.17),
        ],
        0,
        1,
    )
    o = list(S.collection.objects)[-1]
    o.data.transform(Matrix(((1, 0, 0, 0), (0, 0, 1, 0), (0, h, 0, 0), (0, 0, 0, 1))))
    k = DARK()
    box(k, x + side * 0.02, y, 0.1, 0.1, 0.22, 0.8)
    for v in (-1, 1):
        p0, p1 = (x + side * 0.08, y + v * 0.06), (x + side * 0.95, y + v * 0.62)
        L = math.dist(p0, p1)
        box(
            m,
            (p0[0] + p1[0]) / 2,
            (p0[1] + p1[1]) / 2,
            0.13,
            L,
            0.11,
            0.09,
            0.008,
            math.atan2(p1[1] - p0[1], p1[0] - p0[0]),
        )
        cyl(RUBBER(), p1[0], p1[1], 0.2, 0.07, 0.05, n=20)
    box(BLACK(), x - side * 0.06, y - 0.2, 1.25, 0.14, 0.06, 0.2)
    for i, c in enumerate(('#20c050', '#d01a10')):
        cyl(glow(c, 1.2), x - side * 0.06, y - 0.245, 1.32 + i * 0.07, 0.014, 0.02, 'y', 14)


def hazard(x, y, z, w, h, deep=0.01, pitch=None):
    """Black and yellow slanted stripes on an upright face"""
    box(paint('#d79a0e', 0.2, 0.2), x, y, z, w, deep, h, 0.001)
    p = pitch or min(w, h) * 0.9
    t = -h
    while t < w:
        # the strip t <= u - v < t + p/2 of the rectangle
        q = [(0, 0), (w, 0), (w, h), (0, h)]
        for sign, lim in ((1, t), (-1, -t - p / 2)):
            out = []
            for a, b in zip(q, q[1:] + q[:1]):
                da, db = sign * (a[0] - a[1]) - lim, sign * (b[0] - b[1]) - lim
                if da >= 0:
                    out.append(a)
                if da * db < 0:
                    k = da / (da - db)
                    out.append((a[0] + (b[0] - a[0]) * k, a[1] + (b[1] - a[1]) * k))
            q = out
            if not q:
                break
        if len(q) > 2:
            prism(BLACK(), [(x - w / 2 + u, z + v) for u, v in q], y - deep / 2 - 0.002, y - deep / 2)
        t += p


def duct(x0, x1, y, z, r=0.2):
    m = surface('duct', '#7d8387', 0.36, 0.9, vary=0.12, size=0.4)
    n = int((x1 - x0) / 1.1)
    p = [(r, 0)]
    for i in range(n):
        a = (x1 - x0) * (i + 1) / n
        p += [(r, a - 0.03), (r + 0.018, a - 0.025), (r + 0.018, a), (r, a + 0.005)]
    lathe(m, p, (x0, y, z), 'x', 32)


def room(w, d, h, wall, floor, ceiling, low=None, low_h=1.2, line=None, gate=None):
    """Floor, ceiling, back wall at y=0 and side walls; the lower part of the wall may have its own paint.
    gate=(width, height) leaves an opening in the middle of the back wall"""
    mesh('floor', [(-w, -d, 0), (w, -d, 0), (w, 0.3, 0), (-w, 0.3, 0)], [(0, 1, 2, 3)], floor)
    mesh('ceiling', [(-w, -d, h), (w, -d, h), (w, 0.3, h), (-w, 0.3, h)], [(3, 2, 1, 0)], ceiling)
    gw, gh = gate or (0, 0)
    for x0, y0, x1, y1, z in (
        (-w / 2, 0, -gw / 2, 0, 0),
        (gw / 2, 0, w / 2, 0, 0),
        (-gw / 2, 0, gw / 2, 0, gh),
        (-w / 2, -d, -w / 2, 0, 0),
        (w / 2, 0, w / 2, -d, 0),
    ):
        mesh('wall', [(x0, y0, z), (x1, y1, z), (x1, y1, h), (x0, y0, h)], [(0, 1, 2, 3)], wall)
    for s in (-1, 1):
        k = w / 2 - gw / 2
        if low:
            box(low, s * (gw / 2 + k / 2), -0.01, 0, k, 0.03, low_h, 0.002)
        if line:
            box(line, s * (gw / 2 + k / 2), -0.012, low_h, k, 0.032, 0.06, 0.002)


def column(x, y, h, col='#20262d', w=0.26):
    """Steel I-beam with a hazard band at its foot"""
    m = paint(col, 0.1, 0.2)
    a, b, t = w / 2, w * 0.55, 0.018
    p = [
        (-a, -b),
        (a, -b),
        (a, -b + t),
        (t, -b + t),
        (t, b - t),
        (a, b - t),
        (a, b),
        (-a, b),
        (-a, b - t),
        (-t, b - t),
        (-t, -b + t),
        (-a, -b + t),
    ]
    o = prism(m, [(u, v) for u, v in p], 0, 1)
    o.data.transform(Matrix(((1, 0, 0, x), (0, 0, 1, y), (0, h, 0, 0), (0, 0, 0, 1))))
    box(m, x, y, 0, w + 0.12, w + 0.12, 0.025)
    for s in (-1, 1):
        for v in (-1, 1):
            cyl(STEEL(), x + s * (w / 2 + 0.02), y + v * (w / 2 + 0.02), 0.025, 0.016, 0.02, n=6)
    hazard(x, y - b - 0.004, 0.35, w, 0.9)


def beams(w, d, h, pitch=2.6):
    """Roof girders and purlins"""
    m = surface('girder', '#3a4149', 0.5, vary=0.2)
    y = 0.0
    while y > -d:
        box(m, 0, y - 0.2, h - 0.32, w, 0.03, 0.3, 0)
        for z in (h - 0.33, h - 0.04):
            box(m, 0, y - 0.2, z, w, 0.2, 0.025, 0)
        y -= pitch


def window(x, y, z, w, h, nx=4, ny=3, col='#27486e', power=0.5):
    """Steel window with frosted panes and night behind it"""
    m = DARK()
    g = bpy.data.materials.get('pane') or bpy.data.materials.new('pane')
    if not g.use_nodes:
        g.use_nodes = True
        t = g.node_tree
        pos = node(t, 'SeparateXYZ', {0: node(t, 'NewGeometry').outputs['Position']})
        n = node(t, 'TexNoise', {'Scale': 1.3, 'Detail': 3.0}).outputs[0]
        f = math_(t, 'MULTIPLY', ramp(t, pos.outputs[2], z + h, z, 0.25, 1.0), ramp(t, n, 0.3, 0.7, 0.5, 1.3))
        b = t.nodes['Principled BSDF']
        b.inputs['Roughness'].default_value = 0.18
        b.inputs['Base Color'].default_value = (0.02, 0.03, 0.04, 1)
        t.links.new(
            mixc(t, 1.0, lin(col), node(t, 'CombineColor', {0: f, 1: f, 2: f}).outputs[0], 'MULTIPLY'),
            b.inputs['Emission'],
        )
        b.inputs['Emission Strength'].default_value = power
    box(g, x, y, z, w, 0.02, h, 0)
    for i in range(nx + 1):
        box(m, x - w / 2 + w * i / nx, y - 0.02, z, 0.035 if i % nx else 0.07, 0.05, h, 0.003)
    for i in range(ny + 1):
        box(m, x, y - 0.02, z + h * i / ny - 0.015, w + 0.07, 0.055, 0.035 if i % ny else 0.07, 0.003)
    box(surface('sill', '#4a4f55', 0.6), x, y - 0.06, z - 0.07, w + 0.2, 0.18, 0.05)


def hose_reel(x, y, z, col='#c65a12', r=0.24):
    cyl(DARK(), x, y - 0.03, z, r * 0.45, 0.06, 'y')
    for i in range(5):
        lathe(
            paint(col, 0, 0.3),
            [(r - 0.03 * i + 0.014 * math.cos(a), 0.014 * math.sin(a)) for a in [k * math.pi / 3 for k in range(7)]],
            (x, y - 0.07 - 0.012 * (i % 2), z),
            'y',
            40,
        )
    box(paint('#2a3036'), x, y + 0.02, z - 0.06, 0.12, 0.1, 0.12)
    tube(
        paint(col, 0, 0.3),
        [
            (x + r, y - 0.07, z),
            (x + r + 0.01, y - 0.07, z - 0.4),
            (x + r - 0.1, y - 0.09, z - 0.75),
            (x + r - 0.14, y - 0.08, z - 0.55),
        ],
        0.013,
    )


def switch_box(x, y, z, w=0.34, h=0.46, top=4.0):
    m = surface('cabinet', '#7c838a', 0.4, vary=0.12, coat=0.2)
    box(m, x, y, z, w, 0.14, h, 0.01)
    box(m, x, y - 0.075, z + 0.015, w - 0.03, 0.012, h - 0.03, 0.006)
    cyl(BLACK(), x + w * 0.32, y - 0.085, z + h * 0.5, 0.014, 0.02, 'y', 12)
    for s in (-0.25, 0, 0.25):
        tube(STEEL(), [(x + s * w, y + 0.03, z + h), (x + s * w, y + 0.03, top)], 0.011, smooth=0)
    for i, c in enumerate(('#30d060', '#e02a18', '#e0a010')):
        cyl(glow(c, 1.5), x - w * 0.25 + i * 0.045, y - 0.083, z + h * 0.82, 0.008, 0.01, 'y', 10)


def mark(pts, width=0.09, col='#c99a1c', closed=False):
    """Worn paint line on the floor"""
    m = surface('mark ' + col, col, 0.25, vary=0.2, worn=0.35, worn_col='#3b4046')
    for a, b in zip(pts, pts[1:] + (pts[:1] if closed else [])):
        d = (Vector(b) - Vector(a)).normalized() * width / 2
        n = Vector((-d.y, d.x))
        a, b = Vector(a) - d, Vector(b) + d
        mesh('mark', [(*(a - n), 0.002), (*(b - n), 0.002), (*(b + n), 0.002), (*(a + n), 0.002)], [(0, 1, 2, 3)], m)


def fill_light(y=-11, power=60, col='#9fb8d8', z=3.2):
    """Large weak lamp behind the viewer, so that metal has something to mirror"""
    lamp(col, power, (-3.5, y, z), (0, 0, 1.2), 5, 2.2)
    lamp(col, power * 0.6, (4.5, y, z), (0, 0, 1.2), 2.5, 2.2)


def neon(pts, col, power=9.0, r=0.014, watt=0, to=None):
    """Thin line of light"""
    t = tube(glow(col, power), pts, r, smooth=0)
    t.visible_diffuse = False
    if watt:
        a, b = Vector(pts[0]), Vector(pts[-1])
        c = (a + b) / 2
        l = lamp(col, watt, c, to or (c.x, c.y - 1, c.z), (b - a).length, 0.05)
        l.visible_glossy = False
