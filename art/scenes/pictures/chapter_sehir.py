"""City traffic at dusk"""

from scenes.kit.road import *

r = random.Random(4)
road = Path([(0, -30, 0), (0, 60, 0), (4, 160, 0), (16, 320, 0), (40, 520, 0)])
road.ribbon(surface('street', '#4a4b50', 0.42, vary=0.3, size=2.5, bump=0.08, grain=0.05, spec=0.5), -10.5, 10.5)
for o in (-3.5, 3.5):
    road.line(o, 0.14, 3, 6)
    road.line(2 * o, 0.14, 3, 6)
for o in (-0.12, 0.12):
    road.line(o, 0.1, mat=surface('yellow line', '#c8921a', 0.45, vary=0.15, worn=0.2, worn_col='#3c3d3f'))
pave = surface('pavement', '#5b5a58', 0.7, vary=0.25, size=1.5, joint=(1.2, 1.2, 0.01), bump=0.3, grain=0.03)
for s in (-1, 1):
    road.sweep(pave, s * 10.5, [(0, 0), (0.02, 0.14), (0.25, 0.16), (5.5, 0.16)], side=s)
    d = 4
    while d < 460:
        w, h = r.uniform(14, 26), r.uniform(16, 42) + (d > 120) * r.uniform(0, 30)
        p, a = road.at(d + w / 2 + 20, s * (16 + r.uniform(0, 1.5)))
        building(p.x + s * 9, p.y, 18, w - 0.6, h, r.randrange(99), 0.42, power=2.2)
        # shops face the street
        for k in range(int(w / 4.5)):
            q, a = road.at(d + 20 + 2.5 + k * 4.5, s * 15.9)
            box(
                shop_window(r.choice(['#ffb45e', '#ffd9a0', '#bfdcff', '#ff9a5a']), r.choice((0.8, 1.4, 2.2))),
                q.x,
                q.y,
                0.7,
                0.12,
                3.4,
                2.4,
                0,
            )
        if r.random() < 0.7:
            q, a = road.at(d + 24, s * 15.2)
            sign(
                q.x,
                q.y,
                r.uniform(5, 9),
                1.3,
                r.uniform(2.6, 4.4),
                r.choice(['#ff3a5c', '#2fd6ff', '#ffa01e', '#46ff9a']),
                5,
            )
        d += w
    for k in range(9):
        lamp_post(
            *[
                f(road.at(12 + k * 27 + (s > 0) * 8, s * 11.4))
                for f in (lambda q: q[0], lambda q: q[1] + (math.pi if s < 0 else 0))
            ],
            h=8.5,
            arm=2.6,
            watt=700 if k < 4 else 0,
            power=45,
        )
# traffic: away from us on the right, towards us on the left
cars = [
    ('hatch', '#8e1a14'),
    ('coupe', '#14466e'),
    ('muscle', '#b8bcc0'),
    ('hatch', '#d8dadc'),
    ('hatch', '#1d2126'),
    ('coupe', '#8f9498'),
]
for i, (d, lane) in enumerate(
    [
        (42, 5.0),
        (50, 1.7),
        (61, 5.2),
        (66, 8.6),
        (70, 5.2),
        (80, 1.8),
        (88, 8.7),
        (97, 5.2),
        (112, 1.8),
        (128, 5.2),
        (142, 8.7),
        (165, 1.8),
    ]
):
    p, a = road.at(d, lane + r.uniform(-0.2, 0.2))
    car(*cars[i % 6], (p.x, p.y), a, tail=7 if i % 3 else 14, beam=60 if i < 6 else 0)
for i, (d, lane) in enumerate(
    [(62, -1.8), (74, -5.2), (85, -1.8), (99, -8.7), (108, -5.2), (130, -1.8), (150, -5.2), (180, -1.8)]
):
    p, a = road.at(d, lane)
    car(*cars[(i * 2 + 1) % 6], (p.x, p.y), a + math.pi, front=22, beam=50 if i < 3 else 0)
clouds('#ff9a66', '#34508f', '#e07a8a', 0.5, 1.0, reach=0.38, sun=((0.06, 1, 0.05), '#ff8a3a', 0.9, 60))
lamp('#ff9c5c', 1.6, (0, 400, 40), (0, 0, 0), 0.08, kind='SUN')
camera(1360, 672, (2.4, -0.5, 2.5), (1.8, 60, 2.9), lens=36)
render(
    40,
    exposure=1.35,
    bloom=0.13,
    fog=0.0028,
    fogColor=[0.5, 0.27, 0.24],
    fogSky=0,
    vignette=0.45,
    calm=[[0.0, 0.0, 0.3, 0.25, 0.35], [1, 0, 0.3, 0.25, 0.35], [0.1, 1, 0.4, 0.3, 0.3]],
)
