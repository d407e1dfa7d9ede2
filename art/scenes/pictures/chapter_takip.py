"""A patrol car close behind a fleeing one"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 40, 0), (-4, 110, 0), (-18, 210, 0), (-46, 330, 0)])
avenue(road, pave(road, 4, wet_street()), 11, ['#ffa01e', '#2fd6ff', '#ffd9a0'], 1)
patrol((1.15, 8.2), AWAY + 0.2, front=9, beam=1500, steer=0.1)
car('muscle', '#e85a08', (-2.3, 13), AWAY + 0.3, tail=8, beam=900, steer=-0.2)
for i in range(6):
    smoke((-2 + rnd.uniform(-0.6, 1.4), 11 - i * 0.25, 0.2), 0.7, i, 0.25)
shine((-6, 3, 4.5), (0, 10, 0.5), 520)
clouds('#5a78b8', '#0e1838', '#2c3a68', 0.5, 0.8, reach=0.3)
card_camera((-1.2, -0.2, 1.45), (-0.5, 12, 1.15), 33, roll=0.04)
render(
    40,
    exposure=1.25,
    bloom=0.22,
    fog=0.003,
    fogColor=[0.1, 0.15, 0.3],
    vignette=0.45,
    speed=[0.48, 0.45, 0.14, 0.56, 0.58, 0.33, 0.32],
    calm=label_spots(0.65),
)
