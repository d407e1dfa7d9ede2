"""Taxi in the rain"""

from scenes.kit.road import *

r = random.Random(6)
wet = surface('street', '#2c2d31', 0.16, vary=0.3, size=2, bump=0.45, grain=0.09, wet=0.35, spec=0.7)
mesh('street', [(-80, -30, 0), (80, -30, 0), (80, 9, 0), (-80, 9, 0)], [(0, 1, 2, 3)], wet)
road = Path([(-80, 0, 0), (0, 0, 0), (80, 0, 0)])
pave = surface('pavement', '#56555a', 0.3, vary=0.25, size=1.5, joint=(1.2, 1.2, 0.01), wet=0.5)
road.sweep(pave, -9, [(0, 0), (0.02, 0.14), (0.25, 0.16), (7, 0.16)], side=-1)
x = -44
while x < 60:
    w = r.uniform(9, 15)
    building(x + w / 2, 24, w - 0.2, 16, r.uniform(14, 30), r.randrange(99), 0.4, power=1.3, shop=1.25)
    for k in range(2):
        sign(
            x + w * r.uniform(0.2, 0.8),
            15.4,
            r.uniform(4.3, 7),
            *r.choice(((1.1, 3), (3.4, 1), (2.6, 0.9))),
            r.choice(['#ff3a5c', '#2fd6ff', '#ffa01e', '#46ff9a', '#b04aff']),
            7,
        )
    x += w
for k in range(5):
    lamp_post((-30 + k * 15, 9.8, 0.1), 0, 7, 2.4, watt=700, power=50)
    lathe(
        surface('bin', '#23272c', 0.4),
        [(0, 0), (0.26, 0), (0.3, 0.9), (0.2, 1), (0, 1)],
        (-24 + k * 15, 11.2, 0.16),
        n=18,
    )
at, hd = (1.9, 0.3), math.pi + 0.52
car('hatch', '#ffb400', at, hd, front=24, tail=8, beam=500, steer=0.2, extra=taxi_sign)
car('coupe', '#23303e', (-9.5, 6.2), 0, front=14, tail=9, beam=100)
car('muscle', '#5a1014', (13.5, 6.4), 0, front=14, tail=12, beam=100)
car('hatch', '#b8bcc0', (24, 3.5), math.pi, front=30, beam=200)
lamp('#d8e4ff', 900, (-6, -8, 5), (2, 0, 0.6), 4, 2)
lamp('#ffd9a0', 500, (7, -5, 6), (2, 0, 0.6), 3, 2)
sky('#232c48', '#0b1022', 0.5)
camera(1360, 672, (-2.6, -8.2, 1.35), (0.75, 0, 1.3), lens=36, focus=8.6, stop=0.3)
render(
    40,
    exposure=1.35,
    bloom=0.2,
    fog=0.006,
    fogColor=[0.07, 0.09, 0.15],
    vignette=0.45,
    rain=1,
    calm=[[0.0, 0.0, 0.3, 0.28, 0.45], [1, 0, 0.3, 0.28, 0.45], [0.08, 1, 0.35, 0.3, 0.35]],
)
