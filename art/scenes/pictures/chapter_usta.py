"""Everything at once, at dawn: cones, a wet bend, forest, the city and snow on the peaks"""

from scenes.kit.places import *

road = Path([(2, -20, 0), (1, 10, 0), (6, 38, 0), (-4, 75, 0), (-26, 120, 0), (-18, 200, 0), (10, 420, 0)])
edge = pave(road, 2, wet_street(0.25))
plain(ground('heath', '#66682c', '#6f6a68', grain=0.2))
road.rail(edge + 0.3)
woods(road, 11, 60, 150, 12, 52, 0.35, (1,))
woods(road, 20, 70, 60, 13, 60, 0.35, (-1,))
skyline(-170, 20, 620, 8, 95)
mountains(1500, 640, 6.2, snow_from=130)
for k in range(9):
    p, _ = road.at(29 + k * 4.5, -3.3)
    cone(p.x, p.y)
car('wedge', '#e0a010', (2.3, 10.4), AWAY - 0.5, tail=6, beam=300, wing=True, steer=0.2)
sun = (-0.13, 1, 0.16)
clouds('#ffb070', '#2c56a0', '#ffb8a0', 0.55, 0.8, reach=0.35, sun=(sun, '#ffb050', 3, 260))
lamp('#ffb878', 5, (-70, 22, 24), (0, 0, 0), 0.03, kind='SUN')
shine((0, 0, 5), (2, 9, 0.5), 330, '#ffe2c8')
card_camera((-0.2, 0.6, 1.6), (0.7, 30, 2.3), 31)
render(
    32,
    exposure=1.15,
    contrast=1.14,
    saturation=1.12,
    bloom=0.14,
    fog=0.00016,
    fogColor=[0.66, 0.42, 0.38],
    fogSky=0,
    vignette=0.4,
    calm=label_spots(0.35),
)
