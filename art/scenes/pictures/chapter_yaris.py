"""Street race at night"""

from scenes.kit.road import *

r = random.Random(5)
road = Path([(0, -20, 0), (0, 40, 0), (-3, 110, 0), (-16, 210, 0), (-44, 330, 0)])
road.ribbon(surface('street', '#303136', 0.27, vary=0.3, size=2.5, bump=0.25, grain=0.05, spec=0.6), -8, 8)
road.line(0, 0.14, 3, 6)
for o in (-4, 4):
    road.line(o, 0.12, 3, 6)
for o in (-7.6, 7.6):
    road.line(o, 0.14)
barrier = surface('barrier', '#8f9498', 0.5, vary=0.2, size=3, bump=0.2)
for s in (-1, 1):
    road.sweep(barrier, s * 8.3, [(0, 0), (0.15, 0.3), (0.2, 0.95), (0.42, 0.95), (0.45, 0)], side=s)
    for k in range(34):
        p, a = road.at(22 + k * 8, s * 8.42)
        box(
            glow('#ff3d6a' if s < 0 else '#29c8ff', 9), p.x, p.y, 0.97, 0.07, 3.6, 0.06, 0, a - math.pi / 2
        ).visible_diffuse = False
    d = 10
    while d < 320:
        w, h = r.uniform(12, 22), r.uniform(20, 60)
        p, a = road.at(d + w / 2, s * (22 + r.uniform(0, 6)))
        building(p.x, p.y, 16, w - 1, h, r.randrange(99), 0.38, power=2.4)
        if r.random() < 0.8:
            p, a = road.at(d + 1, s * 13)
            sign(
                p.x,
                p.y,
                r.uniform(4, 12),
                1.6,
                r.uniform(3, 5),
                r.choice(['#ff3a5c', '#2fd6ff', '#ffa01e', '#b04aff']),
                4.5,
            )
        d += w
    for k in range(8):
        p, a = road.at(26 + k * 28, s * 9.2)
        lamp_post(p, a + (math.pi if s < 0 else 0), 9, 3, '#ffc080', 4200 if k < 4 else 0, 60)
h = math.pi / 2
car('coupe', '#c9ced6', (1.5, 8.2), h - 0.04, front=26, tail=9, beam=2600, steer=0.05)
car('wedge', '#16aebe', (-2.3, 12.4), h - 0.1, front=26, tail=9, beam=2600)
lamp('#b4d0ff', 900, (-7, 2, 4.5), (0, 10, 0.4), 5, 1.2)
lamp('#ff4a8a', 900, (8, 4, 3), (2, 10, 0.4), 4, 1)
clouds('#3a2c5c', '#070b1c', '#4a3a6c', 0.4, 0.6)
camera(1360, 672, (-1.7, 0.6, 1.15), (0.35, 11, 1.0), lens=31, roll=0.03)
render(
    40,
    exposure=1.25,
    bloom=0.2,
    fog=0.003,
    fogColor=[0.12, 0.08, 0.2],
    vignette=0.45,
    speed=[0.45, 0.45, 0.16, 0.52, 0.62, 0.34, 0.34],
    calm=[[0.0, 0.0, 0.3, 0.3, 0.7], [1, 0, 0.3, 0.3, 0.7], [0.08, 1, 0.32, 0.3, 0.35]],
)
