"""Snow and ice: blue hour in the forest"""

from scenes.kit.road import *

r = random.Random(3)
road = Path([(0, -20, 0), (0, 20, 0), (3, 55, 0.3), (14, 95, 1.2), (34, 135, 2.4), (50, 190, 4)])
ice = surface('ice', '#b4c5d6', 0.36, vary=0.2, size=1.3, bump=0.4, grain=0.08)
road.ribbon(ice, -4.4, 4.4)
track = surface('track', '#6f879e', 0.13, vary=0.35, size=0.8, bump=0.1, grain=0.05)
for o in (-2.6, -1.1, 1.1, 2.6):
    road.line(o, 0.34, mat=track)
snow = surface('snow', '#dfe8f2', 0.6, vary=0.08, size=3, bump=0.35, grain=0.12)
near = [(p, i) for i, p in enumerate(road.p) if i % 2 == 0]


def height(x, y):
    d2, z = min(((p.x - x) ** 2 + (p.y - y) ** 2, p.z) for p, _ in near)
    d = math.sqrt(d2)
    bank = 0.62 * math.exp(-(((d - 5.6) / 0.9) ** 2))
    return (
        z
        - 0.06
        + (bank if d > 4.2 else 0)
        + max(0, d - 6) ** 1.2 * 0.09
        + 0.9 * noise.noise(Vector((x / 9, y / 9, 0))) * min(1, max(0, d - 4.6) / 5)
        + 0.12 * noise.noise(Vector((x, y, 3))) * (d > 4.5)
    )


terrain(-60, 90, -22, 210, height, snow, 0.9)
for i in range(420):
    p, a = road.at(r.uniform(4, road.length), r.choice((-1, 1)) * (7.5 + r.uniform(0, 1) ** 1.6 * 45))
    if p.y > 17 and min((q.x - p.x) ** 2 + (q.y - p.y) ** 2 for q, _ in near) > 49:
        p.z = height(p.x, p.y) - 0.3
        tree(p, r.uniform(7, 15), 1.0, r)
post = surface('marker', '#b3200e', 0.5)
for k in range(12):
    for s in (-1, 1):
        p, a = road.at(24 + k * 14, s * 5)
        box(post, p.x, p.y, p.z, 0.07, 0.07, 1.5, 0.01)
p, a = road.at(38, 1.7)
car('hatch', '#a3160f', (p.x, p.y), a + 0.06, tail=16, beam=900)
p, a = road.at(96, -1.9)
car('coupe', '#c8ccd0', (p.x, p.y), a + math.pi, front=45, beam=500, z=p.z)
clouds('#9db4d8', '#1c3564', '#6f86b4', 0.5, 0.55, sun=((0.25, 1, 0.06), '#ffb08a', 0.9, 20))
camera(1360, 672, (-2.6, 3.5, 2.3), (2.6, 50, 2.4), lens=36)
render(
    28,
    exposure=1.75,
    bloom=0.16,
    fog=0.004,
    fogColor=[0.2, 0.29, 0.46],
    fogSky=0.15,
    vignette=0.4,
    snow=1,
    calm=[[0.0, 0.0, 0.3, 0.25, 0.2], [1, 0, 0.3, 0.25, 0.2], [0.1, 1, 0.4, 0.3, 0.3]],
)
