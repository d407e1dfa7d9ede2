"""The second championship: floodlights, fireworks and a greater cup"""

from scenes.kit.places import *

circuit('#6a1ec0', '#1eff5a', 44)
for model, col, x, y in (
    ('wedge', '#8a1ed0', -2.9, 10.5),
    ('wedge', '#d8dadc', 3.6, 11),
    ('racer', '#10a0b8', -5, 18),
    ('coupe', '#c0200c', 5, 19),
):
    car(model, col, (x, y), AWAY, tail=5, beam=0, spill=y < 15, wing=True)
for s in (-1, 1):
    floodlight(s * 11, 26, 13, 5000, (s * 6, 14, 0))

    lamp('#b060ff', 5000, (0, 40, 9), (s * 16, 45, 3), 6).visible_glossy = False
    shine((s * 2, 1.8, 2.4), (0, 3.6, 1.8), 46, '#e8e0ff' if s < 0 else '#d070ff', 2.6)
for at, radius, col in (((-24, 150, 30), 14, '#ff5ad0'), ((26, 150, 32), 15, '#5ac8ff'), ((3, 170, 44), 11, '#ffd166')):
    firework(at, radius, col)
cyl(surface('podium', '#14161a', 0.25, coat=1), 0, 3.6, 0, 0.42, 1.05)
lathe(glow('#c86bff', 6), [(0.425, 1), (0.425, 1.025)], (0, 3.6, 0))
trophy((0, 3.6, 1.05), '#ffe0a0', 1.2)
confetti(200, (-4, 4), (3, 10), (0.8, 4.5), ['#c86bff', '#ffffff', '#5ac8ff'])
lamp('#fff0e8', 70, (0.4, -1, 2), (0, 3.6, 1.7), 5, 4)
shine((0, -2, 5), (0, 8, 0.6), 700, '#dcd0ff', 9)
clouds('#5a2c8c', '#0c0a28', '#4a2c7c', 0.4, 0.7, reach=0.3)
card_camera((0, 0, 1.6), (0, 20, 2.3), 32, focus=3.7, stop=1.6)
render(40, exposure=1.3, bloom=0.18, fog=0.002, fogColor=[0.14, 0.07, 0.26], vignette=0.45, calm=label_spots(0.5))
