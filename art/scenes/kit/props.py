"""Single things beside the road."""

from scenes.kit.road import *


def white_paint():
    return surface('line', '#d8d8d2', 0.4, vary=0.1, worn=0.15, worn_col='#3c3d3f')


def dark_steel():
    return surface('post', '#2a2e33', 0.4, 0.5, vary=0.1)


def ball(mat, at, r):
    return lathe(mat, [(r * math.sin(i * math.pi / 8), -r * math.cos(i * math.pi / 8)) for i in range(9)], at, n=16)


def cone(x, y, h=0.62, z=0.0):
    orange, white = surface('cone', '#f04a08', 0.4, vary=0.1), surface('cone band', '#e4e4e0', 0.4, vary=0.05)
    box(orange, x, y, z, h * 0.62, h * 0.62, 0.035, 0.012, rnd.uniform(0, 1.5))
    for mat, a, b in ((orange, 0, 0.42), (white, 0.42, 0.66), (orange, 0.66, 1)):
        lathe(mat, [(h * (0.22 - 0.18 * t), h * t) for t in (a, b)] + [(0, h * b)], (x, y, z), n=20)


def striped_post(x, y, h=1.2):
    cyl(surface('black', '#0a0a0b', 0.4), x, y, 0, 0.2, 0.07)
    for i in range(5):
        cyl(
            surface(f'post stripe {i % 2}', ('#d8180c', '#e4e4e0')[i % 2], 0.35, vary=0.05),
            x,
            y,
            i * h / 5,
            0.06,
            h / 5,
            n=16,
        )


def warning_triangle(x, y, size=0.62):
    corners = [(x - size / 2, y, 0.1), (x + size / 2, y, 0.1), (x, y + 0.06, 0.1 + size * 0.866)]
    tube(glow('#ff1c0a', 2.6), corners, size * 0.06, closed=True, smooth=0)
    for s in (-1, 1):
        tube(dark_steel(), [(x, y, 0.1), (x + s * size * 0.6, y - 0.15, 0)], 0.012, smooth=0)


def chequers(x0, x1, y, rows=2, cell=0.5):
    """A start line across the road"""
    for i in range(round((x1 - x0) / cell)):
        for j in range(i % 2, rows, 2):
            box(white_paint(), x0 + (i + 0.5) * cell, y + j * cell, 0.012, cell, cell, 0.002, 0)


def lightning(top, foot, seed=1, r=1.0, forks=4):
    """A jagged bolt that forks on its way down"""
    rand = random.Random(seed)
    points = [Vector(top), Vector(foot)]
    for _ in range(6):
        middles = [
            (a + b) / 2 + Vector((rand.gauss(0, 0.15), 0, rand.gauss(0, 0.05))) * (a - b).length
            for a, b in zip(points, points[1:])
        ]
        points = [p for pair in zip(points, middles) for p in pair] + points[-1:]
    tube(glow('#cfdcff', 14 * r), points, r, 4, smooth=0).visible_diffuse = False
    for k in range(forks):
        start = points[rand.randrange(8, 44)]
        lightning(
            start,
            start + Vector((rand.uniform(0.25, 0.6) * (-1) ** k, 0, -0.6)) * (start.z - foot[2]),
            seed + k + 1,
            r * 0.42,
            0,
        )


def firework(at, radius, col):
    for _ in range(70):
        d = Vector([rnd.gauss(0, 1) for _ in range(3)]).normalized() * radius
        trail = [Vector(at) + d * t - Vector((0, 0, radius * 0.16 * t * t)) for t in (rnd.uniform(0.3, 0.6), 0.8, 1)]
        tube(glow(col, 4), trail, radius * 0.007, 4).visible_diffuse = False


def confetti(count, x, y, z, colours, size=0.05):
    """Scraps of paper in the air; x, y and z are ranges"""
    for _ in range(count):
        col = rnd.choice(colours)
        scrap = box(
            glow(col, rnd.choice((0.35, 0.7, 1.3))),
            rnd.uniform(*x),
            rnd.uniform(*y),
            rnd.uniform(*z),
            size,
            size * 0.55,
            0.001,
            0,
        )
        scrap.rotation_euler = [rnd.uniform(0, 6.28) for _ in range(3)]


def trophy(at, col, scale=1.0):
    """A cup one metre high on its plinth"""

    def make():
        metal = surface('cup ' + col, col, 0.2, 1, vary=0.04)
        stone = surface('plinth', '#0c0d10', 0.2, coat=1, vary=0)
        lathe(stone, [(0, 0), (0.24, 0), (0.24, 0.05), (0.21, 0.06), (0.2, 0.17), (0, 0.17)], (0, 0, 0), n=48)
        lathe(metal, [(0.208, 0.085), (0.206, 0.145)], (0, 0, 0), n=48)
        foot = [
            (0.17, 0.17),
            (0.165, 0.195),
            (0.11, 0.215),
            (0.055, 0.26),
            (0.035, 0.32),
            (0.035, 0.36),
            (0.07, 0.38),
            (0.07, 0.4),
            (0.04, 0.42),
            (0.05, 0.46),
        ]
        bowl = [
            (0.06 + 0.19 * math.sin(t * math.pi / 24) ** 0.9, 0.47 + 0.44 * (1 - math.cos(t * math.pi / 24)))
            for t in range(13)
        ]
        lathe(metal, foot + bowl + [(0.255, 0.96), (0.285, 1), (0.27, 1), (0.23, 0.94), (0, 0.6)], (0, 0, 0), n=64)
        for s in (-1, 1):
            tube(
                metal,
                [(s * x, 0, z) for x, z in ((0.24, 0.88), (0.35, 0.95), (0.43, 0.84), (0.34, 0.67), (0.17, 0.56))],
                0.02,
            )

    return move(group(make), at, 0, scale)


def container(x, y, z, col, rot=0.0):
    def make():
        steel = surface('container ' + col, col, 0.45, vary=0.3, size=1.2, worn=0.15, worn_col='#4a2c1a')
        box(steel, 0, 0, 0, 6, 2.3, 2.56, 0.02)
        for i in range(20):
            box(steel, -2.85 + i * 0.3, 0, 0.16, 0.14, 2.42, 2.26, 0.03)
        for h in (0, 2.44):
            box(steel, 0, 0, h, 6.06, 2.44, 0.14, 0.01)

    return move(group(make), (x, y, z), rot)


def crane(x, y, h=30.0):
    """A harbour's gantry crane, side on"""
    steel = surface('crane', '#8a2a16', 0.5)
    for dx in (-6, 6):
        box(steel, x + dx, y, 0, 1, 1, h, 0)
    for z, length, shift in ((h * 0.4, 12, 0), (h, 48, -9)):
        box(steel, x + shift, y, z, length, 1, 1.3, 0)
    peak = (x - 5, y, h + 12)
    for a, b in (
        ((x - 6, y, h * 0.4), (x + 6, y, h)),
        ((x - 6, y, h), peak),
        (peak, (x + 13, y, h)),
        (peak, (x - 30, y, h)),
        (peak, (x - 18, y, h)),
    ):
        tube(steel, [a, b], 0.28, 4, smooth=0)
    for dx in range(-30, 15, 8):
        ball(glow('#ffd9a0', 14), (x + dx, y - 1, h - 0.4), 0.3)


def lantern(x, y, z, h):
    """A promenade's cast lamp, at most 0.34 m wide"""
    iron = surface('cast iron', '#15181c', 0.35, 0.3, vary=0.1)
    lathe(
        iron,
        [
            (0.13, 0),
            (0.13, 0.1),
            (0.09, 0.16),
            (0.085, 0.6),
            (0.105, 0.64),
            (0.055, 0.74),
            (0.04, h - 0.85),
            (0.07, h - 0.82),
            (0.03, h - 0.74),
            (0.1, h - 0.64),
            (0, h - 0.64),
        ],
        (x, y, z),
        n=20,
    )
    lathe(glow('#ffcf8a', 2.2), [(0.085, h - 0.64), (0.135, h - 0.28)], (x, y, z), n=6, smooth=False)
    for i in range(6):
        c, s = math.cos(i * math.pi / 3), math.sin(i * math.pi / 3)
        tube(
            iron, [(x + r * c, y + r * s, z + t) for r, t in ((0.088, h - 0.64), (0.138, h - 0.28))], 0.008, 4, smooth=0
        )
    lathe(
        iron,
        [(0, h - 0.28), (0.17, h - 0.28), (0.05, h - 0.13), (0.02, h - 0.1), (0.035, h - 0.06), (0, h)],
        (x, y, z),
        n=6,
        smooth=False,
    )


def light_shaft(source, target, radius, col='#cfe0ff', power=0.06):
    """The visible cone of a searchlight, fading towards its flanks"""
    m = bpy.data.materials.new('shaft')
    m.use_nodes = True
    t = m.node_tree
    t.nodes.clear()
    facing = ramp(t, node(t, 'LayerWeight').outputs['Facing'], 0.9, 0.1, 0, power)
    both = node(
        t,
        'AddShader',
        {
            0: node(t, 'Emission', {'Color': lin(col), 'Strength': facing}).outputs[0],
            1: node(t, 'BsdfTransparent').outputs[0],
        },
    )
    t.links.new(both.outputs[0], node(t, 'OutputMaterial').inputs[0])
    shaft = lathe(m, [(0.1, 0), (radius, (target - source).length * 1.1)], source)
    shaft.rotation_euler = (target - source).to_track_quat('Z', 'Y').to_euler()
    shaft.visible_shadow = shaft.visible_diffuse = shaft.visible_glossy = False
