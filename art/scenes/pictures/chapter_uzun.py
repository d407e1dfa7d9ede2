"""A road to the horizon, and the last fuel station"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 200, 0), (0, 1500, 0)], 8)
edge = pave(road, 2, surface('street', '#46464c', 0.4, vary=0.3, size=2.5, bump=0.1, grain=0.05))
plain(surface('desert', '#96805a', 0.9, vary=0.4, size=4, bump=0.7, grain=0.2))
box(surface('forecourt', '#62625f', 0.35, joint=(4, 4, 0.02)), 17, 42, -0.04, 25, 36, 0.04, 0)
fuel_station(16.5, 42, watt=700)
mountains(2200, 330, 8.4, '#7a4a34')
for k in range(16):
    y = 26 + k * 32
    cyl(dark_steel(), -9, y, 0, 0.12, 8, n=8)
    box(dark_steel(), -9, y, 7.2, 2, 0.12, 0.12, 0)
    for dx in (-0.9, 0.9):
        tube(dark_steel(), [(-9 + dx, y, 7.35), (-9 + dx, y + 16, 6.7), (-9 + dx, y + 32, 7.35)], 0.018, 4)
for i in range(220):
    rock(
        (rnd.choice((-1, -1, 1)) * rnd.uniform(6, 70), rnd.uniform(8, 22) if i % 5 == 0 else rnd.uniform(62, 200), 0),
        rnd.uniform(0.1, 0.6),
        i,
    )
car('muscle', '#d8dadc', (1.5, 11.6), AWAY, tail=7, beam=900)
clouds('#ff9448', '#142456', '#b04a62', 0.4, 0.9, reach=0.22, sun=((-0.04, 1, 0.02), '#ffb060', 1.5, 90), stars=2)
lamp('#ff9c6a', 1.6, (-60, 60, 22), (0, 0, 0), 0.2, kind='SUN')
shine((-3, 2, 6), (2, 11, 0.5), 260, '#ffc8b0')
card_camera((-1, -0.5, 1.9), (2.4, 40, 2.9), 34)
render(
    32, exposure=1.45, bloom=0.16, fog=0.0004, fogColor=[0.42, 0.2, 0.2], fogSky=0, vignette=0.4, calm=label_spots(0.25)
)
