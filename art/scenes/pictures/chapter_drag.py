"""Drag strip at night: two cars wait for the start tree"""

from scenes.kit.road import *

r = random.Random(8)
strip = Path([(0, -30, 0), (0, 100, 0), (0, 420, 0)])
strip.ribbon(surface('strip', '#47484c', 0.42, vary=0.3, size=2.5, bump=0.1, grain=0.05, spec=0.5), -9.5, 9.5)
rubber = surface('rubber marks', '#17171a', 0.3, vary=0.5, size=1.2)
for o in (-4.3, -2.9, 2.9, 4.3):
    strip.line(o, 0.42, mat=rubber, d1=200)
white = surface('line', '#d8d8d2', 0.4, vary=0.1, worn=0.15, worn_col='#3c3d3f')
for o in (-8.6, 0, 8.6):
    strip.line(o, 0.16, mat=white)
mesh('start', [(-8.6, 1.2, 0.014), (8.6, 1.2, 0.014), (8.6, 1.5, 0.014), (-8.6, 1.5, 0.014)], [(0, 1, 2, 3)], white)
wall = surface('barrier', '#a8abad', 0.5, vary=0.2, size=3, bump=0.2)
for s in (-1, 1):
    strip.sweep(wall, s * 9.6, [(0, 0), (0.12, 0.25), (0.16, 1.0), (0.34, 1.0)], side=s)
    strip.sweep(surface('band', '#b3200e', 0.4), s * 9.74, [(0, 0.72), (0, 0.92)], side=s)
    for k in range(26):  # lights along the wall
        box(
            glow('#ff8a2a' if s < 0 else '#2fb6ff', 16), s * 9.78, 6 + k * 9, 1.02, 0.1, 1.1, 0.05, 0
        ).visible_diffuse = False
    # stands with a crowd
    for row in range(9):
        y0, y1 = 10, 92
        box(
            surface('stand', '#3a3f46', 0.7),
            s * (13.5 + row * 0.95),
            (y0 + y1) / 2,
            0,
            0.95,
            y1 - y0,
            1.0 + row * 0.55,
            0,
        )
        for k in range(90):
            if r.random() < 0.78:
                c = r.choice(['#4a5568', '#7a2a22', '#9a9488', '#20262e', '#8a6a2c', '#2b4a66'])
                y = y0 + 1 + k * 0.9 + r.uniform(-0.2, 0.2)
                o = box(
                    surface('coat ' + c, c, 0.8), s * (13.5 + row * 0.95), y, 1.0 + row * 0.55, 0.35, 0.5, 0.75, 0.08
                )
                lathe(
                    surface('skin', '#8a5a42', 0.6),
                    [(0, -0.13), (0.1, -0.05), (0.11, 0.04), (0, 0.14)],
                    (s * (13.5 + row * 0.95), y, 1.95 + row * 0.55),
                    n=8,
                )
    for k in range(5):
        floodlight(s * 12, 12 + k * 34, 12, 5200 if k < 3 else 0, (s * 2, 4 + k * 34, 0))
move(group(lambda: start_tree(0, 0, ('stage', 'amber'))), (0, 4.6, 0), scale=1.42)
lamp('#dfe9ff', 1900, (-3, -13, 6.5), (0, 0, 0.7), 9, 2.5)  # draws the shine on roofs and boots
car('muscle', '#8a0f0c', (-2.75, -1.3), math.pi / 2, tail=2.6, beam=260)
car('coupe', '#0f4f9a', (2.75, -1.1), math.pi / 2, tail=2.6, beam=260)
for x in (-2.75, 2.75):
    for i in range(9):
        smoke((x + r.uniform(-1.5, 1.5), -2.9 + r.uniform(0, 2.5), r.uniform(0.1, 0.5)), r.uniform(0.7, 1.5), i, 0.45)
# gantry with boards
k = surface('girder', '#1c2025', 0.5, 0.4)
for s in (-1, 1):
    box(k, s * 10.3, 60, 0, 0.5, 0.5, 8.9, 0.02)
box(k, 0, 60, 8.4, 21, 0.5, 0.9, 0.02)
for s in (-1, 1):
    box(glow('#081626', 1), s * 5, 59.6, 7.0, 7, 0.1, 1.5, 0)
    for i in range(5):
        box(glow('#bfe0ff', 2.2), s * 5 - 2.4 + i * 1.2, 59.5, 7.3, 0.75, 0.05, 0.9, 0)
clouds('#27375c', '#060a18', '#31436c', 0.4, 0.5, stars=3)
camera(1360, 672, (-0.7, -13.2, 2.2), (-1.3, 20, 2.2), lens=34)
render(
    40,
    exposure=1.3,
    bloom=0.2,
    fog=0.0022,
    fogColor=[0.09, 0.13, 0.22],
    vignette=0.45,
    calm=[[0.0, 0.0, 0.3, 0.28, 0.45], [1, 0, 0.3, 0.28, 0.45], [0.08, 1, 0.32, 0.3, 0.35]],
)
