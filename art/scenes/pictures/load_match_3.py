"""A meeting on a parking deck"""

from scenes.kit.places import *

car_park(21, '#1478e0', [(-4.5, 11.5), (0, 11), (4.5, 11.5), (-5, 17.5), (5, 17.5)], 150)
concrete = surface('concrete', '#6a6e72')
box(concrete, 0, 10, 3.4, 80, 30, 0.2, 0)
for y in (8, 12, 16, 20):
    box(concrete, 0, y, 3.15, 80, 0.4, 0.25, 0.02)
    for x in (-9, -4.5, 0, 4.5, 9):
        box(glow('#e4efff', 5), x, y - 0.6, 3.2, 2.4, 0.1, 0.05, 0).visible_diffuse = False
for k in range(-4, 5):
    box(white_paint(), k * 3.3 + 1.65, 14, 0, 0.1, 6, 0.004, 0)
for model, col, x in (('compact', '#d8dadc', -3.45), ('coupe', '#f08a10', 0.3), ('wedge', '#3aa818', 3.95)):
    car(model, col, (x, 13.3), 0.85, front=6, tail=4, beam=60, wing=model == 'coupe', steer=0.3)
shine((2, 4, 2), (0, 13, 0.5), 170, size=10)
sky('#000000', '#000000')
match_camera()
render(48, exposure=1.45, bloom=0.12, vignette=0.5)
