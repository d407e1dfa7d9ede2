"""Tokyo: narrow houses hung with signs, low streets of eating houses, a railway on stilts, towers behind."""

from maps.japan.plants import *
from maps.japan.skyline import *
from maps.japan.temples import *

CLADDING = ['#e8e6e0', '#d4d2cc', '#c0a48c', '#eee4cc', '#a8b8c4', '#9a7464', '#dce4e6', '#747c88', '#e0c0b0']
STOREY = 3.1


@kind_of('glazing')
def _glazing(s):
    """A glass front, across which the sky runs in slanting bands."""
    bands = s.noise(5, 1, (1, 0, 0.6))
    s.at_night(
        s.times(s.blend(s.dice[1], '#ffd08a', '#d4e8ff'), s.calc('LESS_THAN', s.dice[0], 0.45), s.mottle(1, 0.15, 0.5))
    )
    return s.painted(
        s.blend(s.ramp(s.calc('MULTIPLY_ADD', s.dice[2], 0.1, bands), 0.4, 0.75), '#35607e', '#a8d0e8'), 0.85
    )


def _shop_front(w):
    window(-w * 0.12, 0.4, w * 0.6, 2.1, '#34363a', 2, False, 'shop')
    door(w * 0.34, 2.4, 1.1, '#4a5056', '#34363a')
    fascia(0, -1, 2.85, w - 0.5, 1.45)
    if R.random() < 0.45:
        awning(0, w - 0.6, 2.9, R.choice(INKS)[0], y=-1.1, out=0.8, drop=0.3)
    for i in range(R.choice([0, 0, 2, 3])):
        banner(i * 1.3 - w * 0.4, -2.3)
    lamp(0, -1.8, 2.4, '#ffe0b0', 70)


def _ribbon_floor(w, z, wall):
    n = max(2, int(w / 2.6))
    for i in range(n):
        window((w - 1) * ((i + 0.5) / n - 0.5), z + 1, (w - 1) / n - 0.2, 1.5, '#7a8086', 1, False)
    if z > 5 and R.random() < 0.5:
        fascia(-0.4, 0, z - 0.35, w * 0.72, 1.2)


def _balcony_floor(w, z, wall):
    n = max(2, int(w / 3.6))
    for i in range(n):
        x = w * ((i + 0.5) / n - 0.5)
        window(x, z + 0.3, w / n - 1.3, 2.1, '#8a8e92', 1, False)
        box('wall', wall, x - w / n / 2 + 0.08, -1.1, z, 0.16, 1.1, STOREY)
        if R.random() < 0.3:
            box('plain', R.choice(['#f0ece4', '#e8a8b0', '#8cb0d8']), x, -1.3, z + 0.45, 1.2, 0.2, 0.75)
    box('wall', mix(wall, '#ffffff', 0.4), 0, -1.2, z - 0.1, w, 1.2, 1.15)


def _punched_floor(w, z, wall):
    n = max(2, int(w / 2.5))
    for i in range(n):
        x = w * ((i + 0.5) / n - 0.5)
        window(x, z + 0.95, 1.35, 1.45, '#c8c8c4')
        if R.random() < 0.3:
            box('metal', '#e0e0da', x + 0.4, -0.4, z + 0.1, 0.85, 0.4, 0.6)


def _glass_floor(w, z, wall):
    n = max(3, int(w / 1.8))
    for i in range(n):
        box(
            'glazing',
            '#ffffff',
            (w - 0.5) * ((i + 0.5) / n - 0.5),
            -0.08,
            z + 0.35,
            (w - 0.5) / n - 0.12,
            0.1,
            STOREY - 0.5,
        )


def _outside_stairs(x, floors, col):
    for floor in range(1, floors):
        z, side = 4.2 + (floor - 1) * STOREY, (-1) ** floor
        box('metal', col, x, -1.3, z - 0.1, 3.4, 1.3, 0.12)
        rail(x - 1.7, x + 1.7, z, -1.3, 1, col, 0.42)
        if floor > 1:
            pole('metal', col, (x - side * 1.4, -1, z - STOREY), (x + side * 1.4, -1, z), 0.16, 4)


def _roof_top(w, h, wall, hoarding):
    box('wall', mix(wall, '#ffffff', 0.25), 0, -0.15, h, w + 0.3, 11.3, 0.4)
    box('wall', wall, w * 0.2, 5, h, w * 0.35, 4, 2.5)
    if hoarding:
        for x in np.linspace(-0.35, 0.35, 4):
            pole('metal', '#50555a', (w * x, 1, h), (w * x, 1, h + 2), 0.09)
        poster(0, 0.8, h + 1.3, w * 0.88, R.uniform(3.6, 4.8))
    else:
        rail(-w / 2, w / 2, h + 0.4, 0, 0.9, '#8a9096', 0.7)
        lathe('metal', '#dcd4b8', [(0.9, 0.4), (0.9, 2.2), (0, 2.6)], -w * 0.25, 2.5, h)
        line('metal', '#70757a', [(w * 0.25, 6, h), (w * 0.25, 6, h + 5.5)], 0.05)


def narrow_house(w, floors, hoarding):
    wall, h = R.choice(CLADDING), 4.2 + (floors - 1) * STOREY
    box('wall', wall, 0, 0, 0, w, 11, h)
    _shop_front(w)
    storey = R.choice([_ribbon_floor, _ribbon_floor, _balcony_floor, _punched_floor, _glass_floor])
    for floor in range(floors - 1):
        storey(w, 4.2 + floor * STOREY, wall)
        with at(w / 2, 5.5, rz=90):
            for x in (-2.5, 2.5):
                window(x, 5.3 + floor * STOREY, 1.2, 1.2, '#b8b8b4', 0, False)
    if w > 10.8 and floors > 4 and storey is not _balcony_floor:
        poster(-0.6, -0.2, h - 9.4, w * 0.62, 7.6)
    if storey is _punched_floor and w <= 10:
        _outside_stairs(1.9 - w / 2, floors, R.choice(['#e4e0d4', '#8a4a3a']))
    pole('plain', '#d8d4c8', (0.25 - w / 2, -0.12, 4.2), (0.25 - w / 2, -0.12, h), 0.07)
    top = h - R.uniform(0, 1.5)
    while top > 9.5 and storey is not _balcony_floor:
        top = upright_sign(w / 2 - 0.7, -1.3, top, R.uniform(1.5, 2)) - 0.5
    _roof_top(w, h, wall, hoarding and floors < 7)


def eating_house(w):
    with at(s=1.12):
        town_house(w / 1.12, cloth=R.choice(['#2c4a7a', '#b8302a', '#e8e0cc']))
    fascia(0, -0.5, 4.3, w * 0.6, 1.4, R.choice(['ラーメン', '寿司', '居酒屋', 'そば', '焼鳥', 'うなぎ']))
    for x in np.arange(0.6 - w / 2, w / 2, 1.1):
        paper_lantern(x, -1.6, 2.3, 0.25)


def corner_shop(w):
    box('wall', '#e8e6e0', 0, 0, 0, w, 10, 5)
    window(0, 0.3, w - 1.5, 2.6, '#b8bcc0', 6, False, 'shop')
    for i, col in enumerate(('#f4f4f0', '#28a8c8', '#f0b828')):
        box('lightbox', col, 0, -0.3, (3.2, 4.2, 4.6)[i], w, 0.3, (1, 0.4, 0.4)[i])
    text('glow', '#1c78b0', 'コンビニ 24', 0, -0.35, 3.38, 0.7, 'kana')
    for i, col in enumerate(('#c8302c', '#2c62b0')):
        vending_machine(w / 2 - 1 - i * 1.2, -1, col)
    lamp(0, -2.5, 2.8, '#e8f4ff', 220)


def shrine(w, blossom):
    with at(y=7, s=0.72):
        hall(15, timber=VERMILION, roof=COPPER, d=10)
    torii(7.5)
    for side in (-1, 1):
        with at(side * 4.6, 0):
            stone_lantern()
        plant(blossom, side * (w / 2 - 3.5), 4, size=(0.95, 1.15))


def _power_line(x0, x1):
    poles = np.linspace(x0, x1, 13)
    for x in poles:
        pole('plain', '#9a9a94', (x, -2.4, 0), (x, -2.4, 10), 0.15)
        lathe('metal', '#8a9094', [(0, 0), (0.34, 0), (0.34, 1), (0, 1)], x + 0.45, -2.4, 7.3)
        box('plain', '#6a6c70', x, -2.5, 9.3, 1.8, 0.1, 0.12)
    for a, b in zip(poles, poles[1:]):
        for z in (9.45, 8.6, 6.8):
            line('plain', '#303236', sagging((a, -2.5, z), (b, -2.5, z), 0.7), 0.03, 3)


def _street(x0, x1, low, blossom, green):
    x = x0
    # What stands only once in a tile: from which x on, how wide, and what.
    rare = [(x0 + R.uniform(40, 130), 15, corner_shop)]
    if low:
        rare.append((x0 + R.uniform(200, 300), 22, lambda w: shrine(w, blossom)))
    while x < x1 - 6:
        roll, w = R.random(), R.uniform(6.5, 12.5)
        special = None
        if rare and x > rare[0][0]:
            _, w, special = rare.pop(0)
        elif x1 - x - w < 6:
            w = x1 - x
        edge = min(x - x0, x1 - x - w) < 12
        with at(x + w / 2, R.uniform(0, 0.8)):
            if special:
                special(w)
            elif roll < (0.3 if low else 0.07):
                eating_house(w)
            else:
                floors = R.choice([2, 2, 2, 3] if low or edge else [3, 4, 4, 5, 5, 6, 7, 8])
                narrow_house(w, floors, R.random() < (0.15 if low else 0.45))
        x += w + 0.4
        if x < x1 - 25 and R.random() < 0.22:
            plant(blossom + green, x + 3.5, 3, size=(0.85, 1.1))
            vending_machine(x + 1, 0, R.choice(['#c8302c', '#e8e8e4']))
            x += 8


def near(L):
    """Three tiles of tall houses, then two of low ones. The same eating house stands across every edge."""
    tile = L / 5
    blossom, green = cherries(), [broad(1, 8, '#7fa040'), broad(2, 8)]
    box('plain', '#8c8a86', L / 2, -4, -2, L, 30, 2)
    for i in range(5):
        _street(i * tile + 7, (i + 1) * tile - 7, i > 2, blossom, green)
        if i > 2:
            _power_line(i * tile + 9, (i + 1) * tile - 9)
    joints(L, 5, lambda: eating_house(9))


def _commuter_train(x, y, z, stripe):
    for car in range(8):
        with at(x + car * 20, y, z):
            box('metal', '#c8ccd0', 0, 0, 0.6, 19.4, 3, 3.2)
            plate('plain', stripe, 0, -0.03, 1.3, 19.4, 0.6)
            for i in range(8):
                plate('glow', '#9cb4bc', (i - 3.5) * 2.3, -0.05, 2.1, 1.6, 1)


def middle(L):
    """Blocks of flats and offices behind a railway on stilts."""
    box('plain', '#7c8084', L / 2, -20, -5, L, 260, 5)
    box('plain', '#9a9ea2', L / 2, 200, 0, L, 10, 12)  # closes the gaps between the houses
    city_rows(0, L - 14, ((10, 18, 38, 26, 2), (50, 30, 56, 30, 12)), 3.6, signs=0.4)
    city_rows(0, L - 30, ((120, 50, 82, 34, 60),), 3.6)
    box('wall', '#bcbab2', L / 2, -12, 8, L, 8, 2)
    for x in np.linspace(0, L, 130, endpoint=False):
        box('wall', '#a8a69e', x, -10, 0, 2, 4, 8)
        pole('plain', '#6a7076', (x, -6, 10), (x, -6, 16.5), 0.18, 4)
    for share, stripe in ((0.12, '#58b048'), (0.62, '#e8782c')):
        _commuter_train(L * share, -11, 10, stripe)
    scatter([*evergreens()[:3], *cherries()[:2]], level(), 330, (0, L), (-19, -14))


def far(L):
    box('plain', '#8a9098', L / 2, -20, -10, L, 700, 36)
    city_rows(0, L, ((0, 60, 120, 56, 3), (100, 100, 190, 64, 14)), 6)
    city_rows(0, L - 40, ((260, 190, 300, 76, 40),), 6, lambda x: 0.7 + 0.3 * math.sin(3 * math.pi * x / L) ** 2)


def _dark_below(units):
    """A `retouch`: the lowest storeys, which nearer houses hide, stay unlit and so keep the files small."""

    def retouch(shot, density):
        shot['lit'] *= step(units - 14, units, np.arange(len(shot['lit']))[::-1] / density)[:, None, None]

    return retouch


def _standing(make, haze):
    def build(L):
        with at(L / 2, s=0.9):
            make()

    return Layer(build, 1, 0, (-0.1, 1, -0.01), 24, MORNING, haze=haze)


render = layers(
    tkU=Layer(
        far, 0.4, 0, (-0.2, 1, -0.004), 6, MORNING, haze=(0.5, 0.68), deep=0.12, depth=(0, 300), retouch=_dark_below(48)
    ),
    tkO=Layer(
        middle,
        1.4,
        1,
        (-0.25, 1, -0.02),
        8,
        MORNING,
        haze=(0.22, 0.32),
        deep=0.2,
        depth=(0, 150),
        retouch=_dark_below(24),
    ),
    gokagaci=_standing(white_tower, (0.12, 0.3)),
    kule=_standing(red_tower, (0.05, 0.2)),
    tkY=Layer(
        near,
        5.4,
        4,
        (-0.28, 1, -0.05),
        10,
        MORNING,
        0.9,
        dict(sat=1.04, warm='#fff8ec'),
        haze=(0.06, 0.04),
        snowlight=1.4,
        houses=True,
        under=12,
    ),
)
