"""What joins the regions: the tunnels' mouths, the bridge over the road, and the great bridge's anchorage."""

from maps.kit import *
from maps.kit.passage import *
from maps.kit.relief import overgrow, skyline

CONCRETE = '#cdc7b8'


def hill_mouth(L):
    """A dry hillside with sage and live oaks."""
    face = OVERHANG + 206
    outline = skyline(((0, 0), (8, 6), (OVERHANG, 20), (212, 210), (230, 339), (300, 339)), 7)

    def colour(x, y, z, up, r):
        grass = lerp('#c2a260', '#a08a4e', 0.7 * patches(x, z, 900, 44, 4, 4) + 0.3 * r)
        rock = lerp('#8c6c4c', '#b8946a', patches(x, z * 4, 900, 30, 7, 4))
        return lerp(grass, rock, step(0.64, 0.5, up) + 0.5 * step(210, 260, z))

    points = hillside(face + 17, outline, colour, rough=9)
    sage = [shrub(i, 9, c) for i, c in enumerate(('#7f8850', '#6d7a48', '#9a9458'))]
    oaks = [broad(i, h, c, 1.35, stem=0.2) for i, (h, c) in enumerate(((44, '#5a6e3a'), (36, '#4c6234')))]
    overgrow(sage, points, 620, lambda x, y, z, up: (x > 12) * ((x < face - 18) | (z > 180)), (0.5, 1.3), 1)
    overgrow(oaks, points, 60, lambda x, y, z, up: (x > 30) * ((x < face - 44) | (z > 190)), (0.6, 1.05), 2)
    pier(face, 160, CONCRETE)


def wall_mouth(L):
    """The wall that holds a city back, with ivy over its top."""
    left, right = OVERHANG + 136, OVERHANG + 226
    box('wall', '#a8a397', (left + right) / 2, 4, -1, right - left, 60, TALL + 1)
    for row, z in enumerate(np.arange(0, TALL, 36)):
        for i in range(3):
            tone = mix('#bdb8ac', '#8f8a7e', R.uniform(0, 0.3))
            box('wall', tone, left + 15 + i * 30, 1.5, z + 0.7, 29, 4, 34.6)
    for x in (left + 2, left + 46):
        box('wall', '#c8c3b7', x, -3, 0, 7, 8, TALL)
    box('wall', '#b0aba0', (left + right) / 2, -11, -1, right - left, 15, 12)
    ivy = [shrub(i, 13, c) for i, c in enumerate(('#4c7040', '#5f8448'))]
    for x in np.arange(left + 8, right - 40, 8):
        put(R.choice(ivy), x, -4, 9, R.uniform(0, 360), R.uniform(0.6, 1))
        for z in np.arange(TALL - 8, TALL - R.uniform(30, 90), -9):
            put(R.choice(ivy), x + R.uniform(-3, 3), 0, z, R.uniform(0, 360), R.uniform(0.5, 0.9))
    pier(OVERHANG + 206, 160, CONCRETE)


def freeway_bridge(L):
    def ice_plant(points):
        mats = [shrub(i, 3.2, '#6f8a48', c) for i, c in enumerate(('#d65a82', '#e0c050', '#d65a82'))]
        overgrow(mats, points, 420, lambda x, y, z, up: (z < 40) * (x > 4) * (x < 336), (0.7, 1.2))

    sage = [shrub(i, 8, c) for i, c in enumerate(('#7f8850', '#6d7a48', '#8f9058'))]
    oaks = [broad(i, h, c, 1.25, stem=0.2) for i, (h, c) in enumerate(((40, '#5a7038'), (32, '#4c6434')))]
    overpass(ice_plant, slopes=((sage, 260, (0.5, 1.2), 6), (oaks, 26, (0.6, 1), 22)))


def anchorage(L):
    """Stepped concrete, as high as the picture."""
    middle = L / 2
    box('wall', CONCRETE, middle, 10, -1, 190, 60, 402)
    for i in range(7):
        x = middle - 84 + 28 * i
        box('wall', mix(CONCRETE, '#ffffff', 0.12), x, 4, 38, 17, 8, 364)
    for z, w, h, out in ((0, 198, 14, 14), (14, 194, 26, 10), (140, 200, 10, 14), (182, 172, 8, 11), (216, 132, 7, 9)):
        box('wall', mix(CONCRETE, '#ffffff', 0.22) if z else '#aaa494', middle, 10 - out, z, w, 20, h)
        box('wall', mix(CONCRETE, '#6a655a', 0.35), middle, 11 - out, z - 2, w - 6, 18, 2)
    for x, z in ((-55, 57), (55, 57), (0, 167)):
        lit_window(middle + x, z, 6, 9, 3)
    for x in (-60, 60):
        lamp(middle + x, -46, 40, '#ffcf96', 16000, 14)


render = layers(
    agizY=passage(hill_mouth, retouch=mouth_shadow(OVERHANG + 224)),
    agizD=passage(wall_mouth, retouch=mouth_shadow(OVERHANG + 224)),
    ust=passage(freeway_bridge),
    ankraj=passage(anchorage),
)
