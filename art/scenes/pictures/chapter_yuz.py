"""The championship: a full grid in the evening sun, and the cup"""

from scenes.kit.places import *

circuit('#c0200c')
for model, col, x, y in (
    ('coupe', '#c0200c', -2.6, 11.5),
    ('racer', '#1450d8', 4.6, 13),
    ('wedge', '#e0b010', -4.6, 18),
    ('muscle', '#d8dadc', 3.4, 21),
):
    car(model, col, (x, y), AWAY, front=0, tail=3, spill=False, wing=model != 'muscle')
cyl(surface('podium', '#14161a', 0.25, coat=1), 0.32, 3.6, 0, 0.42, 1.2)
trophy((0.32, 3.6, 1.2), '#ffc850', 1.12)
confetti(260, (-4, 4), (3, 10), (0.8, 4.5), ['#ffd166', '#ffffff', '#ff5a3c'])
clouds('#ffc890', '#3070c4', '#ffe8d0', 0.55, 0.9, reach=0.3, sun=((0.05, 1, 0.08), '#ffb060', 1.4, 30))
lamp('#ffd6a0', 3.6, (-14, -22, 16), (0, 0, 0), 0.1, kind='SUN')
shine((2.4, 1, 2.6), (0.3, 3.6, 1.8), 50, '#fff0dc', 2.5)
card_camera((0, 0, 1.95), (0, 20, 1.7), 34, focus=3.7, stop=1.2)
render(
    28,
    exposure=1.05,
    contrast=1.13,
    bloom=0.12,
    fog=0.002,
    fogColor=[0.75, 0.55, 0.4],
    fogSky=0,
    vignette=0.45,
    calm=label_spots(0.5),
)
