"""The European shore: the old city's domes, the harbour quarter under its tower, palaces, and the fortress."""

from maps.bosphorus.city import *

SIX = ((-4.4, 2), (-4.0, 2), (-2.6, 3), (-2.2, 3), (2.4, 3), (2.8, 3))
FOUR = ((-4.2, 2), (-3.8, 2), (-2.3, 3), (2.5, 3))


def _old_city(land):
    with land.site(640, 84, 50, 56, lift=2):
        mosque(13, SIX, '#d2cec4')
    with land.site(930, 84, 44, 60, lift=2):
        old_basilica()
    with land.site(1190, 96, 48, 20, lift=3):
        wing(0, 0, 90, 2, STONE)
        square_tower(-16, 8, 8, 6, MARBLE, 12)
        for x in (-36, 4, 15, 26, 37):
            dome(x, 5, 11.5, 4.2)
    battlement((300 / 1.6, 2, 1.6), (1330 / 1.6, 2, 1.6), 6)
    for column in range(330, 1330, 90):
        bastion(column / 1.6, 3, 1.6, 3.6, 10)
    with land.site(1520, 8, 32, 46):
        mosque(10.5, ((-2.4, 3), (2.5, 3)), '#c8c2b4')
    with land.site(1790, 110, 44, 56, lift=2):
        mosque(12.5, FOUR)


def _new_city(land):
    with land.site(2300, 110, 7, 18, 0.92):
        watch_tower()
    with land.site(2600, 6, 16, 22):
        small_mosque(8.5, (-1.7, 1.7))
    with land.site(2880, 3, 4, 8):
        square_tower(0, 0, 6, 6, MARBLE, 5)
    with land.site(3080, 2, 98, 24):
        palace()
    with land.site(3330, 100, 2, 2):
        flag(0, 0, 0, 42, 11)
    with land.site(3640, -8, 18, 30, 1.15):
        box('stone', '#c4bca8', 0, -2, -3, 44, 20, 3)
        small_mosque(9, (-1.6, 1.6), MARBLE, 5.8)
    land.mansions(3740, 4250)
    for column, y in ((2060, 50), (2760, 110), (4120, 60), (4420, 10)):
        with land.site(column, y, 8, 14, lift=3):
            small_mosque()


def waterfront(L):
    outline = ((200, 0), (330, 10), (600, 26), (1250, 30), (1450, 16), (1800, 29), (2020, 12), (2300, 33), (2700, 30))
    land = Hills(L, 1.6, (*outline, (3100, 26), (3400, 38), (3700, 18), (4100, 38), (4450, 18), (4700, 0)))
    _old_city(land)
    _new_city(land)
    land.moor((1400, 1960, 2440, 3440, 4560), (480, 1100, 1660, 1690, 2150, 2190, 2760, 3560, 3900, 4300, 4900))
    land.mole(4680, 4830)
    land.settle(
        quarters(
            (
                (250, 0),
                (600, 0.5),
                (1000, 0.3),
                (1250, 0.1),
                (1450, 1),
                (2750, 1.2),
                (3000, 0.2),
                (3500, 0.7),
                (4100, 0.4),
                (4650, 0.2),
            )
        )
    )


def _office_tower(w, h):
    glass = R.choice(['#6f94b0', '#8aa8bc', '#5a7c9c', '#a8b4bc'])
    box('plain', glass, 0, 0, -30, w, w, h + 30)
    prism('silvered', glass, [(-w / 2, h), (w / 2, h), (R.choice([-w / 2, 0, w / 2]), h + R.uniform(4, 22))], 0, w)
    for i, floor in np.ndindex(5, int(h / 6)):
        plate('pane', mix(glass, '#203040', 0.4), w * (i - 2) / 5, -0.1, floor * 6, w / 6, 3.6)


def ridge(L):
    """The business quarter's towers over hills full of houses."""
    outline = ((50, 0), (220, 42), (500, 58), (750, 52), (1000, 62), (1250, 40), (1490, 0))
    land = Hills(L, 0.55, outline, 500, False)
    for middle, count in ((440, 11), (950, 16)):
        for _ in range(count):
            off = R.gauss(0, 70)
            with land.site(middle + off, R.uniform(380, 480), 10):
                _office_tower(R.uniform(18, 28), R.uniform(50, 92) * (1 - abs(off) / 320))
    for column in (230, 700, 1230):
        with land.site(column, 400, 20, lift=8):
            mosque(10)
    land.settle(quarters(((100, 0.2), (400, 1), (1200, 1), (1490, 0.2))), 1.1, 12)


def fortress(L):
    """Three great towers and the walls between them, up a wooded hill."""
    scale = 2.3
    land = Hills(L, scale, ((45, 0), (130, 22), (300, 62), (450, 48), (600, 64), (750, 26), (820, 0)), 70)

    def foot(column, y):
        return column / scale, y, float(land.ground(column / scale, y)[0])

    for way in (
        ((270, 52), (350, 66), (450, 70), (530, 64), (610, 52)),
        ((270, 52), (225, 26), (290, 6), (370, 5), (450, 5), (540, 5), (640, 10), (670, 30), (610, 52)),
    ):
        for a, b in zip(way, way[1:]):
            battlement(foot(*a), foot(*b), 9)
            bastion(*foot(*b), 3.8, 13)
    for column, y, r, h in ((270, 52, 11, 23), (610, 52, 11.5, 20), (450, 6, 10.5, 23)):
        x, y, z = foot(column, y)
        bastion(x, y, z, r, h)
        bastion(x, y, z + h - 2, r * 0.62, 8)
        lamp(x - 7, y - r - 9, z + 5, '#ffb860', 7000, 3)
        land.taken.append((x, y, r - 2, r))
    flag(*foot(610, 52), 41, 5)
    land.taken += [(450 / scale, 0, 95, 12), (450 / scale, 60, 60, 14)]
    land.mansions(90, 170)
    land.mansions(700, 720)
    land.moor((), (250, 580))
    land.settle(quarters(((0, 0), (900, 0))), 0.85, 6)


render = layers(
    avrO=shore(waterfront),
    avrU=far(ridge, 0.55, 0.42),
    hisarK=Layer(
        fortress, 2.3, 14, (-0.2, 1, -0.05), 12, deep=0.08, depth=(0, 80), retouch=reflection(2.3, 13), **LIGHT
    ),
)
