"""Hunted across a bridge, under a searchlight"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 100, 0), (0, 420, 0)])
edge = pave(road, 4, wet_street())
sea(-50, 3000, z=-14)
skyline(-330, 330, 470, 4, 120, -14)
tower = surface('tower', '#8a3020', 0.5)
for s in (-1, 1):
    road.rail(s * edge, side=s)
    box(tower, s * 9.4, 120, -14, 1.8, 2.4, 56, 0.1)
    for k in range(-14, 15):
        y, z = 120 + k * 8, 2 + 38 * (1 - abs(k) / 14.5) ** 2
        tube(glow('#6a86c8', 0.6), [(s * 9.2, y, 0), (s * 9.2, y, z)], 0.04, 4, smooth=0)
        ball(glow('#ffd9a0', 14), (s * 9.2, y, z), 0.16)
for z in (15, 28):
    box(tower, 0, 120, z, 18, 1.6, 2, 0.1)
car('wedge', '#d8c010', (0.4, 15.5), AWAY - 0.12, tail=8, beam=700)
patrol((3.7, 9.6), AWAY + 0.12, beam=500)
patrol((-2.7, 11.2), AWAY - 0.14, beam=500)
SEARCHLIGHT, TARGET = Vector((7, 30, 20)), Vector((0.4, 15.5, 0))
lamp('#e8f1ff', 22000, SEARCHLIGHT, TARGET, 0.2, kind='SPOT', spread=0.3).visible_glossy = False
light_shaft(SEARCHLIGHT, TARGET, 2.9)
shine((0, 0, 6), (0, 10, 0.5), 300)
clouds('#2c3c70', '#060a1c', '#26305a', 0.5, 0.7, reach=0.3)
card_camera((0.2, -0.6, 2.3), (0.3, 16, 1.9), 32, roll=-0.04)
render(40, exposure=1.35, bloom=0.2, fog=0.0012, fogColor=[0.05, 0.08, 0.18], vignette=0.45, calm=label_spots())
