"""Two cars at a fuel station, late at night"""

from scenes.kit.places import *

plain(surface('forecourt', '#4a4c50', 0.22, vary=0.3, size=2, bump=0.06, grain=0.05, joint=(4, 4, 0.012), wet=0.3), 0)
fuel_station(1.5, 34, '#12b0a0', 520)
for i in range(70):
    tree((rnd.uniform(-60, 60), rnd.uniform(52, 85), 0), rnd.uniform(7, 14))
car('wedge', '#8a1ed0', (-2.7, 12.8), math.pi - 0.5, front=7, tail=5, beam=200, steer=0.3)
car('muscle', '#b8140c', (2.8, 13), 0.5, front=7, tail=5, beam=200, steer=-0.3)
shine((0, 7, 5), (0, 13, 0.5), 600, size=12)
clouds('#24386a', '#060a1c', '#26305a', 0.4, 0.7, reach=0.3)
match_camera()
render(40, exposure=1.35, bloom=0.16, fog=0.003, fogColor=[0.04, 0.07, 0.13], vignette=0.45)
