"""Three cars wait at a line in the neon of the city"""

from scenes.kit.places import *

road = Path([(0, -20, 0), (0, 60, 0), (3, 160, 0), (14, 320, 0)])
avenue(road, pave(road, 4, wet_street(0.2)), 21, lit_lamps=1, start=28)
chequers(-7, 7, 17)
for model, col, x, y, turn in (
    ('racer', '#1450d8', -3.3, 13.4, -0.1),
    ('wedge', '#e0b010', 0, 12.8, 0),
    ('coupe', '#c0200c', 3.3, 13.4, 0.1),
):
    car(model, col, (x, y), AWAY + turn, tail=5, beam=600, wing=True)
    for i in range(4):
        smoke((x + rnd.uniform(-1.4, 1.4), y + i * 0.4, 0.3), 0.9, i, 0.25)
shine((-4, 5, 5), (0, 13, 0.5), 650, size=9)
shine((8, 8, 3), (2, 13, 0.5), 350, '#ff5a9a')
clouds('#4a3470', '#0a0c22', '#4a3a6c', 0.4, 0.7)
match_camera()
render(48, exposure=1.3, bloom=0.18, fog=0.003, fogColor=[0.13, 0.08, 0.22], vignette=0.45)
