"""The sea front of the film, at sunset.

The game ripples rows 303 to 380 except at the two lamps, so nothing else may stand in them.
"""

from scenes.kit.places import *

FOCAL, HORIZON, EYE = 1300, 307, 2.87  # this puts the car's tyres, 10 m away, on row 680
camera(1376, 768, (0, 0, EYE), focal=FOCAL, horizon=HORIZON)
sea(14.5, 9000, 9000, -2.5, chop=0.5, size=1.3)
road = Path([(-30, 9.6, 0), (0, 9.6, 0), (30, 9.6, 0)])
road.ribbon(surface('street', '#5a5a62', 0.55, vary=0.25, size=2.2, bump=0.35, grain=0.03, spec=0.3), -3, 4)
road.line(-1.75, 0.12, mat=white_paint())
road.line(1.05, 0.11, 1.6, 1.6, white_paint())
box(surface('promenade', '#8a8078', 0.6, vary=0.2, joint=(0.8, 0.8, 0.008)), 0, 13, 0, 60, 1.6, 0.14, 0.02)
box(
    surface('sea wall', '#9a8c7c', 0.8, vary=0.3, size=0.8, brick=(0.62, 0.24), bump=0.5), 0, 13.9, -3, 60, 1.1, 3.78, 0
)
for k in range(-8, 9):
    box(surface('coping', '#b0a494', 0.6, vary=0.2, size=0.7, bump=0.2), k * 1.3, 13.87, 0.78, 1.285, 1.26, 0.12, 0.02)
for column in (93.5, 906):
    x = (column - 688) * 13.6 / FOCAL
    lantern(x, 13.6, 0.9, 3.35)
    lamp('#ffc27a', 110, (x, 12.6, 3.6), (x, 12.4, 0), 0.4).visible_glossy = False
headland = glow('#5a3c66', 0.75)  # so far off that only the haze gives it colour
terrain(
    900,
    4200,
    5000,
    6500,
    lambda x, y: -20 + 420 * ridge(x, y, 1700, 2.2, 5) * min(1, (y - 5000) / 600) * min(1, (x - 900) / 1900),
    headland,
    40,
)
sun = ((300 - 688) / FOCAL, 1, 42 / FOCAL)
disc = ball(glow('#ffd890', 7), (sun[0] * 8000, 8000, sun[2] * 8000), 135)
disc.visible_diffuse = False
clouds('#ff8442', '#232c6e', '#d8587a', 0.5, 0.85, reach=0.2, sun=(sun, '#ff9a3c', 1.3, 110))
lamp('#ffe0d0', 1.7, (-6, -10, 9), (0, 0, 0), 0.7, kind='SUN')
render(36, exposure=1.2, bloom=0.12, vignette=0.3, saturation=1.0)
