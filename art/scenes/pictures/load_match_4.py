"""On the grid, with the red lights on"""

from scenes.kit.places import *

circuit('#1450b8', gantry=60)
for model, col, x, y in (
    ('wedge', '#c0200c', -2.5, 13),
    ('racer', '#d8dadc', 2.3, 14),
    ('coupe', '#e0b010', -0.9, 24),
    ('muscle', '#14161a', 5.6, 22),
    ('compact', '#1668b8', -6, 27),
):
    car(model, col, (x, y), AWAY, front=0, tail=4, spill=False, wing=y < 20)
    box(white_paint(), x, y + 2.7, 0.012, 2.6, 0.16, 0.002, 0)
clouds('#ffb070', '#2c5aa8', '#ffc8a8', 0.55, 0.9, reach=0.3, sun=((0, 1, 0.04), '#ffa050', 1.8, 60))
lamp('#ffc890', 3, (-16, -14, 13), (0, 0, 0), 0.06, kind='SUN')
match_camera()
render(28, exposure=1.1, contrast=1.13, bloom=0.12, fog=0.0022, fogColor=[0.7, 0.45, 0.32], fogSky=0, vignette=0.45)
