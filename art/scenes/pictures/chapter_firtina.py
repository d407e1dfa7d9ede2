"""Cloudburst: lightning over a flooded road"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 30, 0), (-4, 90, 0), (-20, 180, 0), (-60, 300, 0)])
edge = pave(road, 2, wet_street(0.62))
plain(surface('meadow', '#1c2a1c', 0.7, vary=0.5, size=3, bump=0.6, grain=0.2, wet=0.3))
for s in (-1, 1):
    road.rail(s * (edge + 0.3), side=s)
woods(road, 15, 70, 260, 3, 75)
mountains(700, 130, 2.5)
car('racer', '#c9ced6', (1.7, 9.4), AWAY - 0.14, front=9, tail=9, beam=900)
traffic(road, [(70, -1.8)], True, front=9)
for s in (-1, 1):  # the wheels throw up two wings of water
    for i in range(12):
        t = i / 11
        smoke((1.6 + s * (1 + t * 1.5), 9.6 - t * 2.2, 0.1 + 0.7 * t - 0.35 * t * t), 0.3 + t * 0.6, i, 0.5, '#dfe9f5')
lightning((-18, 420, 150), (-52, 420, 0), 5, 0.8)
clouds('#4a6078', '#141c2a', '#0c1119', 0.85, 1.0, 0.8, sun=((-0.08, 1, 0.24), '#a9c0ff', 0.9, 40), reach=0.35)
lamp('#b8ccff', 1.0, (-20, 100, 70), (0, 0, 0), 0.3, kind='SUN')
shine((-3, 2, 5), (1.7, 9, 0.5), 260)
card_camera((-0.9, 0.4, 1.25), (0.2, 20, 2.3), 32, roll=-0.02)
render(
    36,
    exposure=1.5,
    bloom=0.2,
    fog=0.0016,
    fogColor=[0.07, 0.1, 0.15],
    fogSky=0.1,
    vignette=0.45,
    rain=2.6,
    calm=label_spots(0.3),
)
