"""A mechanic's yard in the morning, with a slalom of cones"""

from scenes.kit import garage
from scenes.kit.places import *

plain(surface('yard', '#6e6c68', 0.5, vary=0.3, size=2.5, bump=0.15, grain=0.04, joint=(4, 4, 0.012), wet=0.12), 0)
box(surface('bricks', '#8a4a32', 0.8, vary=0.25, brick=(0.42, 0.16), bump=0.3), 4, 24, 0, 25, 8, 4.7, 0)
box(garage.paint('#1f4f6a'), 4, 23.9, 4.7, 25.6, 8.6, 0.55, 0.03)
for x in (-4, 1.5, 7, 12.5):
    garage.shutter(x, 19.94, 3.7, 3.3, '#2f6f92' if x != 1.5 else '#d8a21c')
    ball(glow('#ffd9a0', 6), (x, 19.8, 4.1), 0.12)
for x, y, n in ((-1.3, 19, 4), (-6.8, 19, 5), (-7.4, 18.2, 3), (9.8, 18.6, 4), (7.6, 11, 3), (8.3, 11.5, 4)):
    garage.tyre_stack(x, y, n)
garage.barrel(-2.2, 17.6)
garage.barrel(-2.9, 17.9, '#b3160f')
garage.tool_chest(10.9, 19.2)
for i in range(60):
    tree((rnd.uniform(-50, 45), rnd.uniform(32, 60), 0), rnd.uniform(7, 12))
for x, y in (
    (-0.1, 6.2),
    (-0.7, 7.6),
    (-1.3, 10),
    (-1.4, 12.6),
    (-0.6, 15),
    (1.2, 16.6),
    (3.3, 6),
    (4.2, 7.3),
    (4.2, 9.6),
    (3.6, 12.4),
    (4.6, 14.6),
):
    cone(x, y)
car('hatch', '#1668b8', (1.6, 8.6), AWAY + 0.5, front=0, tail=2, steer=-0.3, spill=False)
clouds('#ffe0b8', '#4a8ad0', '#fff4e4', 0.55, 0.8, reach=0.3)
lamp('#ffd6a0', 4.6, (-30, -12, 15), (0, 0, 0), 0.02, kind='SUN')
card_camera((0, -0.6, 2.1), (0.9, 12, 1.1), 36)
render(
    28,
    exposure=1.1,
    contrast=1.12,
    bloom=0.06,
    fog=0.002,
    fogColor=[0.7, 0.62, 0.55],
    fogSky=0,
    vignette=0.4,
    calm=label_spots(0.35),
)
