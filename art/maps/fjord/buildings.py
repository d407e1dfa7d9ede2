"""Norwegian timber buildings and boats. Each stands round x = 0 with its front at y = 0."""

from maps.kit import *

WHITE, RED, OCHRE, SLATE, TURF, TAR = '#f2efe6', '#a3301f', '#d9a23c', '#4a4f58', '#5a7040', '#4a3222'
PAINT = [WHITE, WHITE, WHITE, RED, RED, OCHRE, OCHRE, '#6f94ac', '#dcd0a8']


def sash(x, z, y=0, w=0.95, h=1.2):
    plate('plain', WHITE, x, y - 0.06, z - 0.16, w + 0.36, h + 0.32)
    plate('homely', '#2c3c4a', x, y - 0.09, z, w, h)


@kind_of('homely')
def _homely(s):
    """In a village nearly every window has a lamp in it."""
    s.at_night(s.times(s.blend(s.dice[1], '#ff8a20', '#ffbc58'), s.calc('LESS_THAN', s.dice[0], 0.72)))
    return s.matt(s.col)


def gable(w, d, z, rise, wall, roof, trim=WHITE, over=0.45):
    """A roof whose gable faces the viewer."""
    prism('wall', wall, [(-w / 2, z), (w / 2, z), (0, z + rise)], 0, d)
    eave = z - over * 2 * rise / w
    for side in (-1, 1):
        edge = [(0, z + rise), (side * (w / 2 + over), eave), (side * (w / 2 + over), eave + 0.34), (0, z + rise + 0.4)]
        prism('grass' if roof == TURF else 'wall', roof, edge, -over, d + over)
        prism('plain', trim, edge, -over - 0.05, -over)


def house(w=7.0, d=10.0, floors=2, wall=WHITE, roof=SLATE, pitch=0.45, trim=WHITE):
    """Windows on the gable and on both long sides, so that it may be turned."""
    h = 2.6 * floors + 0.3
    box('stone', '#8a8984', 0, 0.05, -3, w - 0.1, d - 0.1, 3.2)
    box('wall', wall, 0, 0, 0.2, w, d, h - 0.2)
    gable(w, d, h, w * pitch, wall, roof, trim)
    sash(0, h + 0.2, h=0.9)
    box('brick', '#9a8478', 0, d * 0.4, h + w * pitch - 0.5, 0.7, 0.7, 1.6)
    for turn, x, y, length in ((0, 0, 0, w), (90, w / 2, d / 2, d), (-90, -w / 2, d / 2, d)):
        with at(x, y, rz=turn):
            n = max(2, int(length / 2.3))
            for i, floor in np.ndindex(n, floors):
                sash(length * ((i + 0.5) / n - 0.5), 1.1 + 2.6 * floor)
            for side in (-1, 1):
                plate('plain', trim, side * (length / 2 - 0.12), -0.04, 0.2, 0.26, h - 0.2)
    lamp(1, -1.6, 2.6, watt=16)


def stilts(w, d, h):
    box('board', '#8f8270', 0, -1.5, h - 0.25, w + 2, d + 1.5, 0.25)
    for x, y in np.ndindex(int(w / 1.6) + 2, 3):
        foot = Vector((-w / 2 - 0.8 + x * (w + 1.6) / (int(w / 1.6) + 1), -1.3 + y * 2.5, -0.5))
        pole('plain', '#6a5c4c', foot, foot + Vector((0, 0, h + 0.3)), 0.13, 4)


def rorbu(wall=RED):
    """A fisherman's cabin on stilts."""
    stilts(5.4, 8, 2)
    with at(z=2):
        box('wall', wall, 0, 0, 0, 5.4, 8, 2.8)
        gable(5.4, 8, 2.8, 2.1, wall, R.choice([SLATE, SLATE, TURF]))
        for x in (-1.3, 1.3):
            sash(x, 1)
            plate('plain', WHITE, x * 2, -0.04, 0, 0.24, 2.8)
        lamp(0, -1.4, 2.4, watt=20)


def warehouse(w, wall):
    """One of the tall gabled stores along a wharf, with its hoist."""
    house(w, 13, R.choice([2, 3, 3]), wall, R.choice([SLATE, '#9a4a32']), 0.62)
    plate('board', mix(wall, '#000000', 0.6), 0, -0.12, 0.2, 1.7, 2.3)


def church():
    with at(15, 0.5, rz=90):
        house(7.5, 14, 2, WHITE, SLATE, 0.55)
    box('wall', WHITE, 0, 1.5, -2, 4, 4, 14)
    plate('plain', RED, 0, 1.4, 0, 1.5, 2.6)
    for z in (4.6, 9):
        sash(0, z, 1.5, h=1.7)
    taper('wall', '#4f7468', 0, 1.1, 12, 4.8, 4.8, 1.3, 2.6, 2.6)
    taper('wall', '#4f7468', 0, 2.2, 13.3, 2.6, 2.6, 7)
    pole('plain', '#d8b860', (0, 3.5, 20), (0, 3.5, 21.6), 0.1)
    for x in (-1, 8):
        lamp(x, -5, 4, '#ffdca8', 170, 1)


def stave_church():
    """Roof upon tarred roof, with dragon heads on the ridges."""
    for w, d, z, h, rise in (
        (17, 11, 0, 2.2, 2.2),
        (13, 8, 3.6, 2.2, 2.2),
        (9, 5, 7.2, 2.4, 3.6),
        (3.4, 3, 12.6, 1.6, 1.9),
    ):
        y = (11 - d) / 2
        box('wall', '#5e3c22', 0, y + 0.5, z, w - 1.2, d - 1, h)
        taper('board', '#5a4636', 0, y - 0.3, z + h, w + 0.6, d + 0.6, rise, w - 4 * (z < 7), (d - 3.5) * (z < 7))
        with at(0, y - 0.5):
            gable(w * 0.24, 3, z + h, rise * 0.9, '#7a4c28', TAR, '#a9763c', 0.3)
        for side in (-1, 1) if z > 7 else ():
            neck = [
                (side * (w / 2 + dx), 5.5, z + h + rise + dz)
                for dx, dz in ((0, -0.2), (1.1, 0.5), (1.4, 1.6), (2.1, 1.9))
            ]
            line('plain', TAR, neck, 0.22)
    for x in range(-7, 8):
        plate('homely', '#1c140e', x * 1.05, 0.44, 1 if x else 0, 0.6, 0.9 if x else 2.1)
    taper('board', '#5a4636', 0, 4.5, 15.8, 2, 2, 6)
    # Tarred wood drinks up the light.
    for x, y, z in ((-7, -7, 3), (0, -9, 4), (7, -7, 3), (-4, -5, 9), (4, -5, 9), (0, -4, 14)):
        lamp(x, y, z, '#ffdca8', 5000, 2)


def lighthouse():
    for i in range(5):
        lathe(
            'plain', (WHITE, '#c0362a')[i % 2], [(2.1 - i * 0.14, i * 2.4 - 2), (1.96 - i * 0.14, i * 2.4 + 0.4)], n=16
        )
    lathe('plain', '#33383c', [(1.3, 9.8), (2.1, 10.1), (2.1, 10.4), (0, 10.4)], n=16)
    lathe('lampglass', '#ffeebb', [(1, 10.4), (1, 12)])
    lathe('plain', '#c0362a', [(1.5, 12), (0.3, 13.3), (0, 14.2)])


def flagpole(h=9.0):
    pole('plain', WHITE, (0, 0, -1), (0, 0, h), 0.09)
    with at(1.5, 0, h - 2.1):
        plate('plain', '#c8202e', 0, 0, 0, 2.8, 2)
        for col, y, bar in ((WHITE, -0.02, 0.56), ('#1c3470', -0.04, 0.28)):
            plate('plain', col, 0, y, 1 - bar / 2, 2.8, bar)
            plate('plain', col, -0.4, y - 0.005, 0, bar, 2)


def fish_rack(w=14.0):
    """Cod drying on poles."""
    for x in np.linspace(-w / 2, w / 2, 6):
        for side in (-1, 1):
            pole('plain', '#8f8472', (x + side * 0.9, 2 + side * 2, -1), (x - side * 0.15, 2, 5.4), 0.11, 4)
    for row in range(4):
        y, z = 0.4 + row * 0.4, 1.6 + row * 1.05
        pole('plain', '#8f8472', (-w / 2, y, z), (w / 2, y, z), 0.07, 4)
        for x in np.arange(-w / 2, w / 2, 0.5):
            plate('plain', mix('#c9b48a', '#7a6a50', R.random()), x, y - 0.1, z - 0.75, 0.3, 0.75)


def striped_hull(length, height, col, stripe=WHITE):
    """Its bow is on the right."""
    sheer = [(length * (t - 0.5), height * (1 + 1.7 * (t - 0.35) ** 2)) for t in np.linspace(1, 0, 8)]
    prism('plain', col, [(-length * 0.46, -0.2), (length * 0.4, -0.2), *sheer], 0, length * 0.22)
    prism('plain', stripe, [*sheer, *((x, z - height * 0.22) for x, z in sheer[::-1])], -0.05, 0)


def cutter(col='#2f5f8f'):
    striped_hull(12, 1.5, col)
    box('plain', WHITE, -2.2, 0.4, 1.4, 3.2, 1.9, 2.5)
    box('plain', RED, -2.2, 0.2, 3.9, 3.7, 2.3, 0.25)
    for x in (-3, -2.1, -1.2):
        plate('homely', '#2c3c4a', x, 0.35, 2.8, 0.65, 0.75)
    line('plain', '#d8c8a4', [(2, 1.3, 1.5), (2, 1.3, 7.4)], 0.12)
    line('plain', '#d8c8a4', [(2, 1.3, 2.6), (-0.6, 1.3, 5.4)], 0.08)
    line('plain', '#5a5f66', [(5.8, 1.3, 2.6), (2, 1.3, 7.2), (-4.3, 1.3, 6), (-4.3, 1.3, 1.6)], 0.04)
    prism('plain', '#b5552e', [(-4.4, 2.6), (-6.2, 2.8), (-4.4, 5.9)], 1.3, 1.35)
    box('lampglass', '#fff0c8', 2, 1.1, 7.3, 0.3, 0.3, 0.3)


def coastal_steamer():
    striped_hull(46, 3.4, '#20262e', '#b8302a')
    for deck, (x, w) in enumerate(((-2, 36), (-2, 31), (1, 20))):
        z = 3.4 + deck * 2.2
        box('plain', WHITE, x, 0.3 + deck * 0.4, z, w, 8, 2.2)
        box('plain', '#c8ccd0', x, deck * 0.4 - 0.3, z + 2.05, w + 2, 9, 0.18)
        for u in np.arange(1 - w / 2, w / 2 - 0.5, 1.5):
            plate('homely', '#2c3c4a', x + u, 0.25 + deck * 0.4, z + 0.8, 0.9, 0.8)
    taper('plain', '#20262e', -4, 3, 10, 4.4, 3, 3.4, 3.4, 2.6)
    box('plain', '#b8302a', -4, 2.9, 11.4, 4.1, 3, 0.9)
    pole('plain', WHITE, (7, 4, 10), (6.4, 4, 16), 0.16)
    for p in sagging((6.4, 4, 16), (22.6, 4, 6), 0.8, 9) + sagging((6.4, 4, 16), (-22, 4, 5), -1.6, 14):
        box('lampglass', '#ffe2a8', *p, 0.26, 0.26, 0.26)
    for x in (-12, -7):
        box('plain', '#e8742a', x, -0.6, 7.9, 3.8, 1.2, 1)
