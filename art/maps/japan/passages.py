"""What joins the regions: the tunnels' mouths in town and in the hills, and the white bridge's anchorages."""

from maps.japan.plants import *
from maps.kit.bridge import belt, sill, upright
from maps.kit.passage import *
from maps.kit.relief import overgrow, skyline

FACE = OVERHANG + 206
CONCRETE = '#b4b8b8'


def hill_mouth(L):
    """A cedar wood over a slope that a concrete grid holds."""
    outline = skyline(((0, 0), (8, 5), (OVERHANG, 18), (FACE - 12, 200), (FACE - 2, 339), (300, 339)), 5)
    points = hillside(FACE + 17, outline, turf('#4c7a38', '#6c9a4a', '#7a7262'), rough=2)
    steep = 0.85
    for x in np.arange(OVERHANG + 21, FACE - 12, 21.5):
        top = float(outline(x)) - 4
        pole('wall', '#b9bdb2', (x, -4, 0), (x, steep * top - 1, top), 1.5, 4)
    for z in np.arange(20, 190, 22):
        x = float(np.interp(z, (18, 200), (OVERHANG, FACE - 12))) + 6
        pole('wall', '#b9bdb2', (x, steep * z - 4, z), (FACE - 14, steep * z - 4, z), 1.5, 4)
    cedars = [conifer(i, h, c, 0.9) for i, (h, c) in enumerate(((66, '#335c3c'), (56, '#3c6844'), (48, '#2c5236')))]
    leafy = [broad(1, 42, '#54823e'), maple(3, 36, MAPLE[0]), spreading(2, 36, BLOSSOM[1])]

    def crest(x, y, z, up):
        return (z > outline(x) - 26) * (x > 22) * (x < FACE - 4) + (z > 150) * 0.6 * (x < FACE + 2)

    overgrow(cedars, points, 1100, crest, (0.55, 1), 3)
    overgrow(leafy, points, 220, lambda x, y, z, up: (z > outline(x) - 16) * (x > 22) * (x < FACE - 30), (0.6, 1), 2)
    ferns = [shrub(i, 6, c) for i, c in enumerate(('#5c8a40', '#78a04c'))]
    overgrow(ferns, points, 320, lambda x, y, z, up: (x > 8) * (x < FACE - 20), (0.5, 1), 1)
    box('wall', CONCRETE, FACE / 2, -12, -1, FACE, 6, 9)
    pier(FACE, 160, '#bcb9ae')


def town_mouth(L):
    """Panels, a hedge on top, and the louvres that let the light in slowly."""
    left, right = OVERHANG + 136, OVERHANG + 226
    box('wall', '#a4a8a8', (left + right) / 2, 4, -1, right - left, 60, TALL + 1)
    for z in np.arange(0, TALL, 36):
        for i in range(3):
            box('wall', mix('#b9bcba', '#84888a', R.uniform(0, 0.25)), left + 15 + i * 30, 1.5, z + 0.7, 29, 4, 34.6)
    hedge = [shrub(i, 14, c) for i, c in enumerate(('#4c7a40', '#5c8a48', '#446e3a'))]
    for x in np.arange(left, right, 7):
        put(R.choice(hedge), x, -6, TALL - 22 + R.uniform(-2, 2), R.uniform(0, 360), R.uniform(0.8, 1.1))
    box('wall', CONCRETE, (left + right) / 2, -8, TALL - 30, right - left + 6, 20, 10)
    top = 122
    for i in range(10):
        x = FACE - 14 - 11 * i
        prism('metal', '#9ca2a8', [(x, top), (x - 5, top), (x - 13, top - 18), (x - 8, top - 18)], -16, 0)
    box('metal', '#8a9096', FACE - 66, -18, top, 118, 20, 5)
    for x in (FACE - 122, FACE - 70):
        box('metal', '#8a9096', x, -14, 0, 4, 4, top)
    lamp(FACE - 60, -26, 90, '#ffe0b0', 6000, 10)
    pier(FACE, 160, '#bcb9ae')


def anchorage(bridge, green=False):
    """The block that holds the cables' ends, as cool a white as the towers. The bridge lies left (-1) or right (1) of it."""
    wall, dark = '#b4c2d2', '#6f7c8b'

    def build(L):
        middle = L / 2
        box('wall', mix(wall, dark, 0.6), middle, 12, -1, 180, 50, 382)
        for z in np.arange(22, 380, 43):
            for i in range(4):
                box('wall', mix(wall, dark, R.uniform(0, 0.3)), middle - 51 + 34 * i, 9, z + 0.8, 33.2, 6, 41.6)
                for x, up in ((-10, 8), (10, 8), (-10, 32), (10, 32)):
                    box('plain', mix(wall, dark, 0.7), middle - 51 + 34 * i + x, 8.6, z + up, 1.6, 1, 1.6)
        for side in (-1, 1):
            x = middle + side * 79
            upright(wall, x - 11, x + 11, -1, 30, -1, 381, 5)
        box('wall', mix(wall, dark, 0.75), middle, 2, -1, 186, 30, 22)
        sill(mix(wall, '#ffffff', 0.4), middle, 186, 0, 23)
        belt(wall, middle, 184, 152, 12, 2)
        # The plant behind the louvres keeps the cables dry.
        box('wall', mix(wall, '#ffffff', 0.3), middle, 5, 60, 76, 8, 66)
        box('wall', '#3a444f', middle, 4, 64, 68, 2, 58)
        for z in np.arange(65, 121, 6):
            prism('metal', '#93a1b0', [(-1, z), (4, z + 5), (5, z + 5), (0, z)], middle - 33, middle + 33, 'x')
        for x in (-58, 58):
            lit_window(middle + x, 88, 6, 11, 8)
        # The collar in which the cable ends.
        x = middle + bridge * 84
        box('wall', mix(wall, '#ffffff', 0.35), x, -9, 36, 19, 20, 27)
        sill('#e4ecf5', x, 21, -11, 65)
        pole('metal', '#dfe6ee', (x, -4, 48), (x + bridge * 14, -4, 51), 6, 12, 4)
        for x in (-62, 62):
            lamp(middle + x, -46, 40, '#dfe8ff', 20000, 14)
        hedge = [shrub(i, 13, c) for i, c in enumerate(('#4c7a40', '#64904a'))]
        for x in np.arange(-86, 87, 5) if green else ():
            put(
                R.choice(hedge),
                middle + x,
                -16 + R.uniform(-4, 4),
                R.uniform(0, 5),
                R.uniform(0, 360),
                R.uniform(0.7, 1),
            )

    return passage(build)


render = layers(
    agizT=passage(town_mouth, retouch=mouth_shadow(OVERHANG + 224)),
    agizK=passage(hill_mouth, retouch=mouth_shadow(OVERHANG + 224)),
    ankraj0=anchorage(1),
    ankraj1=anchorage(-1, green=True),
)
