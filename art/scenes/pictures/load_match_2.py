"""Nose to nose in the harbour at dusk"""

from scenes.kit.places import *

plain(surface('quay', '#4a4a4c', 0.3, vary=0.35, size=2, bump=0.1, grain=0.05, joint=(5, 5, 0.015), wet=0.35), 0)
colours = ['#a8321a', '#16568a', '#c98a14', '#1e6a4a', '#8a8e92']
for x, y, high in (
    (-11.5, 24, 2),
    (-17, 30, 3),
    (-12, 38, 2),
    (11, 25, 2),
    (16.5, 31, 3),
    (13, 44, 2),
    (-11, 70, 1),
    (9, 80, 2),
):
    for level in range(high):
        container(x + rnd.uniform(-0.3, 0.3), y, level * 2.6, rnd.choice(colours), rnd.uniform(-0.04, 0.04))
for x, y in ((-16, 190), (46, 230)):
    crane(x, y)
car('muscle', '#e85a08', (-2.65, 13.2), 0.3, front=7, tail=4, beam=200)
car('racer', '#c9ced6', (3.0, 13.2), math.pi - 0.3, front=7, tail=4, beam=200, wing=True)
clouds('#ff9050', '#26407c', '#c8586a', 0.55, 0.9, reach=0.25, sun=((0, 1, 0.02), '#ffa050', 1.6, 70))
shine((0, 6, 5), (0, 12.6, 0.5), 620, '#ffe8d4', 12)
lamp('#a9c4ff', 0.7, (0, -10, 6), (0, 0, 0), 0.6, kind='SUN')
match_camera()
render(36, exposure=1.2, bloom=0.14, fog=0.0022, fogColor=[0.5, 0.24, 0.18], fogSky=0, vignette=0.45)
