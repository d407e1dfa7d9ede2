"""Broken down at dusk, with steam from under the bonnet"""

from scenes.kit.places import *

road = Path([(-60, -22, 0), (-14, -4, 0), (14, 8, 0), (60, 40, 0), (110, 120, 0)])
edge = pave(road, 2, asphalt(0, '#4a4a4e'), shoulder=3)
plain(surface('verge', '#4c4a26', 0.9, vary=0.5, size=1.5, bump=0.8, grain=0.1))
road.rail(-edge - 0.3, side=-1)
woods(road, 26, 80, 130, 6, 40, sides=(-1,))
mountains(900, 230, 5.1)
PAINT = '#b8200e'


def open_bonnet(top):
    hinge = Vector((1.02, 0, top(1.02) - 0.02))
    lid = box(surface('body ' + PAINT, PAINT), 0, 0, 0, 1.05, 1.36, 0.05, 0.024)
    lid.rotation_euler[1] = -0.95
    lid.location = hinge + Vector((math.cos(0.95), 0, math.sin(0.95))) * 0.52
    bay = box(surface('well', '#020202', 0.9), 1.48, 0, top(1.48) - 0.06, 0.82, 1.16, 0.07, 0.02)
    bay.rotation_euler[1] = math.atan2(top(1.1) - top(1.85), 0.75)
    tube(dark_steel(), [(1.8, -0.55, top(1.8) - 0.05), hinge + Vector((0.5, -0.55, 0.7))], 0.01, smooth=0)
    for x in (-2.0, 1.8):
        ball(glow('#ff8a10', 16), (x, -0.68, 0.68), 0.055)
        lamp('#ff8a10', 22, (x * 1.15, -1.1, 0.6), size=0.1, kind='POINT').visible_glossy = False


car('hatch', PAINT, (0, 7.2), 0.4, front=5, tail=4, beam=90, extra=open_bonnet)
for i in range(22):
    t = i / 21
    smoke(
        (1.65 + t * t * 1.5 + rnd.uniform(-0.3, 0.3) * t, 7.5 + i * 0.02, 0.95 + t * 2),
        0.3 + t * 0.85,
        i,
        0.85 - 0.6 * t,
        '#f4f4f6',
        0.9,
    )
warning_triangle(-2.9, 5.6)
clouds('#ff9050', '#22305e', '#8a4a62', 0.55, 0.75, reach=0.25, sun=((-0.3, 1, 0.02), '#ff7a30', 1.0, 30))
shine((0, 0, 5), (0.6, 7, 1), 420, '#ffe2c8')
card_camera((-1.2, -1.4, 1.25), (0.1, 7, 1.3), 37)
render(32, exposure=1.3, bloom=0.15, fog=0.0007, fogColor=[0.3, 0.17, 0.2], fogSky=0, vignette=0.45, calm=label_spots())
