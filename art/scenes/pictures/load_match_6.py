"""Side by side at the top of a pass, in the first light"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 30, 0), (10, 70, 0), (44, 110, 0), (110, 140, 0)])
edge = pave(road, 3, wet_street(0.15))
plain(surface('snow', '#dfe8f2', 0.6, vary=0.08, size=3, bump=0.35, grain=0.12))
for s in (-1, 1):
    road.rail(s * (edge + 0.3), side=s)
woods(road, 13, 60, 230, 5, 55, 1.0)
mountains(1200, 480, 4.4, snow_from=20)
chequers(-5.5, 5.5, 17.5)
car('saloon', '#1450d8', (-2.2, 13), AWAY - 0.4, tail=4, beam=300, wing=True)
car('compact', '#c0200c', (2.5, 13.2), AWAY - 0.3, tail=4, beam=300)
clouds('#ffc8a8', '#2c5aa8', '#ffd8c8', 0.5, 0.75, reach=0.3)
lamp('#ffb890', 3, (60, -14, 16), (0, 0, 0), 0.03, kind='SUN')
match_camera()
render(28, exposure=1.1, contrast=1.12, bloom=0.1, fog=0.0003, fogColor=[0.5, 0.5, 0.66], fogSky=0, vignette=0.45)
