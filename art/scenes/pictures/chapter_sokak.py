"""A night race through the traffic of a tunnel"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 25, 0), (5, 70, 0), (24, 120, 0), (70, 170, 0)])
tunnel(road, pave(road, 3, wet_street()), '#ffa850', '#ff2a7a', (23, 32, 43, 58, 80), 330)
car('racer', '#1450d8', (1.1, 7.4), AWAY + 0.2, tail=8, beam=700, wing=True, steer=-0.12)
car('wedge', '#b018c0', (-2.6, 12.6), AWAY - 0.16, tail=8, beam=500)
traffic(road, [(34, 3.7), (42, 0), (52, -3.6), (60, 3.6), (74, 0)])
lamp('#20c8ff', 60, (1.1, 7.4, 0.12), (1.1, 7.41, 0), 1.4, 3.4).visible_glossy = False
shine((-3, 1, 3.4), (1, 8, 0.5), 200)
sky('#000000', '#000000')
card_camera((-1.1, 0.2, 1.2), (0, 12, 1.15), 30, roll=-0.06)
render(
    40,
    exposure=1.4,
    bloom=0.18,
    fog=0.006,
    fogColor=[0.3, 0.12, 0.05],
    vignette=0.5,
    speed=[0.52, 0.47, 0.16, 0.52, 0.6, 0.3, 0.3],
    calm=label_spots(0.65),
)
