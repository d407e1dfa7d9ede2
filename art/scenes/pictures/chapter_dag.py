"""Mountain pass on a late afternoon"""

from scenes.kit.road import *

r = random.Random(2)
road = Path(
    [
        (9, -30, -1.6),
        (5, -8, -0.6),
        (5, 10, 0),
        (10, 28, 0.9),
        (13, 46, 2.0),
        (4, 66, 3.4),
        (-14, 84, 5),
        (-24, 108, 7.5),
        (-14, 134, 11),
        (14, 150, 15),
        (50, 160, 20),
    ]
)
road.ribbon(asphalt(0, '#55555a'), -4.2, 4.2)
road.line(0, 0.13, mat=surface('yellow line', '#d09a1c', 0.45, vary=0.15, worn=0.15, worn_col='#4c4d4f'))
for o in (-3.8, 3.8):
    road.line(o, 0.14)
near = [(p, road.at(road.d[i])[1]) for i, p in enumerate(road.p) if i % 3 == 0]


def height(x, y):
    """A slope that rises to the right of the road and falls into the valley on its left"""
    q, a = min(near, key=lambda e: (e[0].x - x) ** 2 + (e[0].y - y) ** 2)
    d = math.hypot(q.x - x, q.y - y)
    if d < 4.9:
        return q.z - 0.15 - 0.3 * (d < 4)
    right = (x - q.x) * math.sin(a) - (y - q.y) * math.cos(a) > 0
    k = d - 4.9
    n = ridge(x, y, 46, 3) - 0.35
    return q.z - 0.15 + (k * 0.82 + 13 * n * min(1, k / 14) if right else -k * 0.8 + 9 * n * min(1, k / 12))


rocky = ground('mountain', '#55602c', '#857463', 0.76, 0.1, bump=1.0, grain=0.7)
terrain(-110, 130, -34, 230, height, rocky, 1.5)
for i, (y, h, s, top) in enumerate(((420, 210, 420, 170), (1100, 560, 700, 300), (2400, 1050, 1100, 480))):
    far = ground(f'far {i}', '#46573c', '#6f6a68', 0.8, 0.15, bump=0.5, grain=4, top='#eef2f8', top_z=top)
    terrain(
        -1.1 * y - 300,
        1.0 * y,
        y,
        y * 1.9,
        lambda x, v: -120 - 0.05 * y + h * ridge(x, v, s, 7.3 + i) * min(1, (v - y) / (y * 0.35) + 0.1),
        far,
        y / 70,
    )
road.rail(-4.75, 0, side=-1)
for i in range(420):
    d, o = r.uniform(0, road.length), r.uniform(9, 70) * r.choice((-1, 1, 1))
    p, a = road.at(d, o)
    if min((q.x - p.x) ** 2 + (q.y - p.y) ** 2 for q, _ in near) > 60 and p.y > 14:
        p.z = height(p.x, p.y) - 0.3
        tree(p, r.uniform(5, 10), r=r)
for i in range(90):
    p, a = road.at(r.uniform(20, 200), r.uniform(5.4, 9))
    p.z = height(p.x, p.y)
    rock(p, r.uniform(0.15, 0.8), i)
p, a = road.at(45.5, -1.8)
car('coupe', '#c0200c', (p.x, p.y), a + math.pi - 0.04, front=3, tail=2, beam=0, steer=0.1, z=p.z)
p, a = road.at(112, 1.9)
car('hatch', '#d8dadc', (p.x, p.y), a, front=2, beam=0, z=p.z)
sun = (-0.42, 1, 0.2)
clouds('#ffd2a0', '#3a78c0', '#fff0dc', 0.6, 0.9, reach=0.4, sun=(sun, '#ffb870', 1.6, 22))
lamp('#ffcf96', 5.5, (-90, 70, 48), (0, 20, 0), 0.012, kind='SUN')
camera(1360, 672, (3.4, -2.2, 2.7), (4.6, 40, 3.9), lens=33)
render(
    28,
    exposure=1.05,
    contrast=1.14,
    saturation=1.16,
    bloom=0.07,
    fog=0.0004,
    fogColor=[0.72, 0.62, 0.62],
    fogSky=0,
    vignette=0.35,
    calm=[[0.0, 0.0, 0.3, 0.25, 0.25], [1, 0, 0.3, 0.25, 0.25], [0.1, 1, 0.4, 0.3, 0.3]],
)
