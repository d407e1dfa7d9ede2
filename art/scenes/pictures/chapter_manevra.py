"""Into a bay between posts"""

from scenes.kit.places import *

car_park(9, '#12a89a', [(-3.5, 4.5), (0.5, 5), (5.5, 5), (-3, -1.5)], 150)
yellow = surface('bay', '#e0b020', 0.4, vary=0.1, worn=0.1, worn_col='#3c3d3f')
for k in range(-3, 5):
    box(yellow if k in (0, 1) else white_paint(), -0.6 + k * 3, 6.2, 0, 0.12, 5.4, 0.004, 0)
for x in (-0.6, 2.4):
    for y in (3.9, 5.5, 7.1):
        striped_post(x, y)
for x, y in ((4.2, 2.2), (4.6, 0.4), (-3.4, 1.8)):
    striped_post(x, y)
for model, col, x in (
    ('estate', '#8f969c', -2.2),
    ('hatch', '#1c2a44', 4.1),
    ('saloon', '#5a1014', 7),
    ('compact', '#20242a', -5.2),
):
    car(model, col, (x, 6.3), AWAY, front=0, tail=0)
car('compact', '#e86a08', (1.75, 2.0), AWAY + 0.3, front=7, tail=5, beam=60, steer=-0.45)
box(glow('#1450d8', 1.6), 0.9, 8.9, 1.35, 1.15, 0.08, 1.15, 0.06)
bowl = [(0.95 + 0.2 * math.sin(i * math.pi / 8), 8.8, 2.08 + 0.2 * math.cos(i * math.pi / 8)) for i in range(9)]
tube(glow('#ffffff', 3), [(0.7, 8.8, 1.53), (0.7, 8.8, 2.28), *bowl, (0.7, 8.8, 1.88)], 0.055, smooth=0)
sky('#30404c', '#26323c', 0.5)
shine((3, -3, 3), (1, 2.5, 0.5), 130)
card_camera((-1.6, -6.6, 3.3), (0.7, 4, 0.62), 36)
render(36, exposure=1.6, bloom=0.12, vignette=0.55, calm=label_spots(0.55))
