"""Weaving through three lanes on a bright day"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 40, 0), (5, 110, 0), (28, 210, 0), (90, 340, 0)])
edge = pave(road, 3, asphalt(0, '#55565b'))
plain(surface('meadow', '#56682c', 0.9, vary=0.4, size=5, bump=0.6, grain=0.2))
for s in (-1, 1):
    road.rail(s * (edge + 0.3), side=s)
    box(dark_steel(), s * 7.4 + 1, 62, 0, 0.3, 0.3, 7.4, 0)
box(dark_steel(), 1, 62, 6.6, 15, 0.3, 0.3, 0)
for x in (-2.6, 1, 4.6):
    box(surface('road sign', '#0c5a9e', 0.4, vary=0), x, 61.7, 5.6, 3, 0.1, 2.1, 0.04)
    prism(
        glow('#ffffff', 0.9),
        [
            (x + u, 6.6 + v)
            for u, v in ((-0.16, 0.7), (-0.16, 0), (-0.55, 0), (0, -0.65), (0.55, 0), (0.16, 0), (0.16, 0.7))
        ],
        61.6,
        61.62,
    )
woods(road, 13, 70, 320, 9, 45)
mountains(1100, 330, 3.3, snow_from=170)
traffic(road, [(39, -3.6), (35.5, 3.8), (47, 0), (58, 3.6), (68, -3.6), (88, 0), (110, 3.6)], front=0, tail=1.5)
car('coupe', '#08b0a8', (0.3, 11.2), AWAY + 0.22, front=0, tail=3, spill=False, wing=True, steer=-0.15)
trail = Path([(3.4, 1, 0), (2.6, 4.6, 0), (1.1, 8, 0), (0.3, 11.2, 0)], 0.3)
for off in (-0.75, 0.75):
    trail.ribbon(surface('rubber marks', '#26272a', 0.5, vary=0.4), off - 0.11, off + 0.11, 0.016, step=0.3)
clouds('#cfe4f8', '#2c70cc', '#ffffff', 0.5, 0.85, reach=0.25)
lamp('#fff0d8', 4.2, (-30, -14, 32), (0, 0, 0), 0.02, kind='SUN')
card_camera((-0.6, -2.4, 3.7), (0.2, 20, 1.05), 37, roll=0.025)
render(
    24,
    exposure=1.0,
    contrast=1.14,
    saturation=1.12,
    bloom=0.05,
    fog=0.0005,
    fogColor=[0.55, 0.68, 0.85],
    fogSky=0,
    vignette=0.4,
    speed=[0.52, 0.3, 0.07, 0.54, 0.58, 0.32, 0.4],
    calm=label_spots(),
)
