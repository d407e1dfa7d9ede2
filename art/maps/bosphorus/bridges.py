"""The suspension bridges' towers and anchorage, in the game's design units: see `kit/passage.py`."""

from maps.kit import *
from maps.kit.bridge import belt, sill, upright
from maps.kit.develop import radiant_night
from maps.kit.passage import lit_window, passage

DECK = 48  # over the pictures' foot
CONCRETE = '#a9b3c0'


def tower(leg, high, col, belts, plate_high, light):
    """A leg of welded plates between two pilasters, `leg` wide, with a stone foot in the water."""

    def build(L):
        m, side = L / 2, 0.2 * leg
        for row, z in enumerate(np.arange(0, high - 6, plate_high)):
            top = min(z + plate_high, high - 6) - 0.6
            for left, right, front in (
                (m - leg / 2, m - leg / 2 + side, 0),
                (m + leg / 2 - side, m + leg / 2, 0),
                (m - leg / 2 + side, m + leg / 2 - side, 9),
            ):
                tone = mix(col, '#7d8a94', R.uniform(0, 0.16))
                upright(tone, left, right, front, 40, z, top, 5 if front == 0 else 0.5)
            for x in np.arange(m - leg / 2 + side + 3, m + leg / 2 - side - 1, 5):
                box('metal', mix(col, '#59646d', 0.4), x, 8.3, top - 3, 1, 1, 1)
        box('wall', mix(col, '#4a545d', 0.25), m, 14, 0, leg - 4, 30, high - 7)
        for z in np.arange(DECK + 20, high - 40, 7):
            box('metal', '#79858e', m + 0.16 * leg, 7, z, 8, 1, 0.9)
        for dx in (-4, 4):
            box('metal', '#79858e', m + 0.16 * leg + dx, 6.6, DECK + 16, 0.9, 1, high - DECK - 56)
        for z, tall, out in belts:
            belt(col, m, leg + 2 * out, z, tall, out)
        box('wall', mix(col, '#5a656e', 0.3), m, -2, high - 7, 0.62 * leg, 26, 7)
        for row, z in enumerate((0, 15)):
            for x in np.arange(m - leg / 2 - 3, m + leg / 2, 22):
                wide = min(22, m + leg / 2 + 3 - x)
                tone = mix('#a39f94', '#6c6a66', R.uniform(0, 0.35))
                box('stone', tone, x + wide / 2, -10, z, wide - 0.7, 30, 14.4)
        for x in (-0.3, 0.3):
            lamp(m + x * leg, -34, DECK + 14, light, 46000, 16)
            lamp(m + x * leg, -44, 0.62 * high, light, 30000, 20)

    return passage(build, night=radiant_night)


TIP, TOE, HEEL, FOOT = 160, 146, -46, 52


def anchorage(L):
    """The block that holds a cable's end. Its long slope faces the bridge."""

    def edge(reach, z):
        return FOOT + reach * (1 - z / TIP)

    for row, z in enumerate(np.arange(0, TIP, 20)):
        top = min(z + 19.3, TIP)
        cuts = [-99, *(np.arange(-60 + 17 * (row % 2), 170, 34) + FOOT), 999]
        for a, b in zip(cuts, cuts[1:]):
            foot = max(a, edge(HEEL, z)), min(b - 0.7, edge(TOE, z))
            head = max(a, edge(HEEL, top)), min(b - 0.7, edge(TOE, top))
            if foot[1] - foot[0] < 6:
                continue
            outline = [(foot[0], z), (foot[1], z), (max(foot[0], head[1]), top), (min(foot[1], head[0]), top)]
            prism('wall', mix(CONCRETE, '#6e747c', R.uniform(0, 0.22)), outline, 0, 40)
    middle = [(edge(HEEL, 0) + 2, 0), (edge(TOE, 0) - 2, 0), (FOOT, TIP - 3)]
    prism('wall', mix(CONCRETE, '#4c525a', 0.4), middle, 3, 38)
    for share in (0.2, 0.44, 0.68):
        left, right = FOOT + share * TOE, FOOT + share * TOE + 13
        outline = [(left, 0), (right, 0), (right, TIP * (1 - (right - FOOT) / TOE) - 2), (left, TIP * (1 - share) - 2)]
        prism('wall', mix(CONCRETE, '#ffffff', 0.12), outline, -9, 5)
    # Copings, on which snow lies.
    for reach, thick in ((TOE, 5), (HEEL, -4)):
        far = FOOT + reach
        slope = [(far - thick, 0), (far, 0), (FOOT + thick, TIP + 2), (FOOT, TIP - 4)]
        prism('wall', mix(CONCRETE, '#ffffff', 0.3), slope, -12, 42)
        up = 4 if reach > 0 else 1
        front = [(FOOT + thick, TIP + 2 - up), (far, -up)]
        (xa, za), (xb, zb) = front
        face('wall', mix(CONCRETE, '#ffffff', 0.35), (xa, -13, za), (xb, -13, zb), (xb, -5, zb + up), (xa, -5, za + up))
    box('wall', mix(CONCRETE, '#ffffff', 0.05), FOOT, -15, TIP - 14, 34, 44, 22)
    for wide, top in ((38, TIP - 13), (40, TIP + 12)):
        sill(mix(CONCRETE, '#ffffff', 0.3), FOOT, wide, -18, top)
    for dx in (-10, 0, 10):
        box('wall', mix(CONCRETE, '#3a4048', 0.6), FOOT + dx, -15.4, TIP - 9, 5, 1, 12)
    lit_window(FOOT - 12, 40, 7, 11, -0.5)
    for x, z, watt in ((FOOT + 20, 26, 42000), (FOOT + 84, 16, 36000), (FOOT - 14, 70, 20000)):
        lamp(x, -46, z, '#ffe2b8', watt, 14)


render = layers(
    kule0=tower(82, 358, '#c6d9f4', ((336, 16, 6), (241, 11, 4), (154, 14, 5)), 44, '#eaf2ff'),
    kule1=tower(112, 320, '#a3b6cc', ((298, 16, 6), (154, 14, 5)), 52, '#dfeaff'),
    ankraj=passage(anchorage, night=radiant_night),
)
