"""The plains: wheat to the horizon, red barns and silos, grain elevators, a white church, oil pumps, cattle."""

from maps.kit import *
from maps.usa.boulevard import bungalow, diner
from maps.usa.ranch import *
from maps.usa.towers import water_tower

CROPS = ['#dcb858', '#d2a84a', '#e2c674', '#8aa648', '#6f9440', '#c9a458', '#a3b054']


def yard_light(x, y, h=9, watt=2600):
    """A sodium lamp on a mast, with its pool of light."""
    pole('plain', '#6b5f52', (x, y, -0.5), (x, y, h), 0.13)
    box('lampglass', '#ffd9a0', x, y - 0.6, h, 1.1, 0.6, 0.4)
    lamp(x, y - 2, h - 0.8, '#ffb45c', watt, 1)


def silo_lights(x, y, h, r=2.6):
    """Along the ladder, and a red one on top."""
    for z in np.arange(2.5, h, 3):
        plate('spark', '#ffe6b8', x, y - r - 0.2, z, 0.5, 0.5)
    beacon(x, y - r, h + r, 0.9)
    lamp(x, y - r - 5, h * 0.45, '#ffe2b8', 1500, 1)


def streamliner(coaches):
    """A passenger train from x = 0 to the right, its windows lit."""
    for i in range(coaches):
        with at(i * 21):
            box('metal', '#c4cace', 10, 0, 1, 20, 3, 3.2)
            box('wall', '#a8392e', 10, -0.05, 1.5, 20, 0.1, 0.5)
            box('metal', '#9aa2a8', 10, 0.3, 4.2, 19.4, 2.4, 0.5)
            box('plain', '#2c2e32', 10, 0.4, 0.3, 17, 2.2, 0.8)
            for x in np.arange(1.6, 19, 2.1):
                plate('shop', '#fff', x, -0.08, 2.4, 1.5, 1.05)
    with at(coaches * 21):
        prism('metal', '#c4cace', [(0, 1), (15, 1), (15, 2.2), (11, 4.3), (0, 4.3)], 0, 3)
        box('wall', '#a8392e', 7, -0.05, 1.5, 14, 0.1, 0.5)
        box('lampglass', '#fff0c8', 14.8, 0, 1.9, 0.5, 0.6, 0.6)
        lamp(21, -2, 2, '#fff0c8', 1800)


def farmstead(trees):
    """From x = 0 to about 60."""
    with at(0, 4):
        bungalow(11, WHITE, '#6f7a74')
    with at(24, 6):
        barn()
    silo(41, 12, 14)
    silo(46.5, 15, 11, 2.3, '#4f6f94')
    grain_bin(54, 8)
    with at(16, 14):
        wind_pump(13)
    fence(-6, 22, -2)
    auto(17, 0, '#3f6f8a', 'pickup')
    for x, y in ((-6, 10), (-1, 20), (9, 22), (20, 26), (62, 20)):
        plant(trees, x, y)
    for x in (14, 36, 52):
        yard_light(x, -1)
    for x, y, h in ((41, 12, 14), (46.5, 15, 11)):
        silo_lights(x, y, h)


def chapel():
    """White boards, with a steeple over the door at x = 0."""
    with at(2, 1):
        box('board', WHITE, 6, 0, -2, 12, 7, 7)
        pitched(12, 7, 5, 3.2, '#5f6f6a', WHITE)
        for x in (2.4, 6, 9.6):
            window(x, 1.4, 1.2, 2.6)
    box('board', WHITE, 0, 0, -2, 4.2, 4.2, 12)
    box('plain', WHITE, 0, -0.25, 10, 4.7, 4.7, 0.3)
    box('board', WHITE, 0, 0.6, 10, 3, 3, 3)
    plate('plain', '#3a3c40', 0, 0.55, 10.8, 1.2, 1.7)
    spire(3, 6.5, '#5f6f6a', 13, 0, 0.6)
    door(0, 2.6, 1.6, BARN_RED)
    window(0, 5.6, 1.1, 2)
    lamp(2, -8, 7, '#ffe6c0', 3200, 1.5)


def oil_pump(nod):
    """Its beam is tilted by so many degrees."""
    steel = '#3a4046'
    box('plain', steel, -0.6, 0, -1, 9, 1.6, 1.5)
    line('plain', steel, [(-1.3, 0.8, 0), (0, 0.8, 5.4), (1.3, 0.8, 0)], 0.18)
    with at(0, 0.5, 5.5, ry=nod):
        box('plain', steel, 0, 0, -0.25, 7.4, 0.5, 0.55)
        prism('wall', '#c8502e', [(3.3, 1.1), (4.2, 0.8), (4.6, -0.4), (4.3, -1.7), (3.3, -0.6)], -0.1, 0.6)
    lift = math.sin(math.radians(nod))
    pole('plain', steel, (4.4, 0.7, 0), (4.4, 0.7, 5 - 4.4 * lift), 0.09)
    pole('plain', steel, (-3, 0.3, 1.8), (-3.5, 0.7, 5.5 + 3.5 * lift), 0.13)
    prism('wall', '#c8502e', arc(-3, 2, 1.4, 150, 330, 8), 0, 0.3)


def sunflowers():
    """A model of two square metres."""

    def make():
        for _ in range(9):
            x, y, top = R.uniform(-1, 1), R.uniform(-1, 1), R.uniform(1.7, 2.5)
            face('crop', '#4f8034', (x - 0.4, y, 0), (x + 0.4, y, 0), (x, y, top))
            prism('bloom', '#f6c018', arc(x, top, 0.34, 0, 360, 8), y - 0.06, y - 0.02)
            prism('bloom', '#5a3a1c', arc(x, top, 0.14, 0, 360, 6), y - 0.09, y - 0.06)

    return model(make)


def far(L):
    """Fields on long low waves, shelter belts, a town round its elevator, wind turbines."""

    def height(x, y):
        return step(0, 900, y) * 52 * patches(x, y, L, 440, 3, 2)

    ground = terrain(L, -130, 1300, height, lambda x, y, z, up, r: parcels(x, y, L, (190, 130), CROPS, 2), 1400, 400)
    trees = [puff(1, 8), puff(2, 10, '#46703e'), puff(3, 7, '#6a8f44')]
    for x, y, _ in spots(ground, 52, (0, L), (100, 1200)):
        scatter(trees, ground, R.randint(6, 26), (x, x + R.uniform(30, 130)), (y, y + 10), size=(0.5, 1))
    for x, y, z in spots(ground, 13, (0, L), (250, 1000)):
        with at(x, y, z, s=0.7):
            barn()
            silo(17, 4, 15)
            silo_lights(17, 4, 15)
            for dx in (-6, 8, 24):
                street_light(dx, -7, size=1.8, watt=5200)
    for f in (0.16, 0.66):
        x = f * L
        with at(x, 700, float(ground(x, 700)[0])):
            elevator()
        with at(x + 90, 720, float(ground(x + 90, 720)[0])):
            water_tower(28, '#e6e8e6')
        scatter([model(lambda: cottage(9, 7, 4, WHITE, '#7a7470'))], ground, 26, (x - 70, x + 130), (560, 700), turn=20)
        for dx in np.arange(-70, 140, 16):
            lit = x + dx, 555 + dx * 0.1
            street_light(*lit, float(ground(*lit)[0]), 1.4, 5200)
    with at(0.4 * L, 420, float(np.max(ground(np.linspace(0.4, 0.53, 20) * L, 420 + np.zeros(20))[0])) + 0.6, s=1.25):
        streamliner(8)
    for f in (0.3, 0.335, 0.365, 0.41, 0.44, 0.48, 0.82, 0.86, 0.89, 0.93):
        y = R.uniform(1000, 1280)
        with at(f * L, y, float(ground(f * L, y)[0])):
            turbine(R.uniform(24, 28))


def crop(col, ear, h):
    """A model of two square metres of stalks."""

    def make():
        for _ in range(90):
            x, y, lean, top = R.uniform(-1, 1), R.uniform(-1, 1), R.uniform(-0.1, 0.25), h * R.uniform(0.8, 1.1)
            face('crop', col, (x - 0.05, y, 0), (x + 0.05, y, 0), (x + lean, y, top))
            plate('crop', ear, x + lean, y - 0.02, top * 0.8, 0.09 * h, 0.22 * h)

    return model(make, lambda v: Vector((-0.2, -0.4, 0.9)))


def middle(L):
    """Along the road: wheat round a church, a farm, pasture, sunflowers and maize, the elevator, a mown field."""
    edges, tints = (0.17, 0.33, 0.5, 0.62, 0.8), ('#d8b456', '#7f9f48', '#8ca84c', '#6a8c3c', '#96a458', '#dcc07a')

    def colour(x, y, z, up, r):
        near = np.array([lin(c) for c in tints])[np.searchsorted(edges, x / L)]
        return lerp(near, parcels(x, y, L, (90, 40), CROPS, 5), step(78, 80, y))

    def height(x, y):
        knoll = 4.5 * mound(x, y, L, (0.04 * L, 110), (70, 90))
        return knoll + 5 * patches(x, y, L, 110, 2, 2) * step(60, 160, y)

    ground = terrain(L, -100, 170, height, colour, 900, 270, 'grass')
    trees = [broad(1, 12, wide=1.2), broad(2, 14, '#4f7f40'), broad(3, 10, '#7a9a44', 1.3)]
    scatter([crop('#d8b04c', '#ecd07c', 1.1)], ground, 3000, (0, 0.17 * L), (-8, 76), turn=20, sink=0)
    scatter([crop('#5f8f3a', '#a9b854', 2.2)], ground, 900, (0.5 * L, 0.62 * L), (60, 96), turn=20, sink=0)
    scatter([sunflowers(), sunflowers()], ground, 700, (0.56 * L, 0.63 * L), (-4, 44), turn=20, sink=0)
    with at(0.03 * L, 96, float(ground(0.03 * L, 96)[0])):
        chapel()
    with at(0.508 * L, 18, 0.2):
        box('pave', '#a09a8c', 12, -8, -0.6, 40, 26, 0.5)
        diner(18, '#39a7a0', 'DINER')
        for x, kind in ((22, 'pickup'), (27.5, 'sedan')):
            auto(x, -2, R.choice(PAINTS), kind)
        yard_light(-3, -3)
        yard_light(31, -3)
        lamp(9, -4, 3, '#ffdcb0', 900, 1)
    with at(0.338 * L, 84, 0.4):
        streamliner(3)
    with at(0.575 * L, 52, s=1.5):
        billboard(0, 2, 13, 4.6, '#2f6a8a', '#c8502e', 'PRAIRIE DINER', 'slab')
        for x in (-4.9, 0, 4.9):
            pole('plain', '#4d5356', (x, 2.3, 0), (x, 2.3, 2), 0.12)
    for f, y, nod in ((0.845, 70, -14), (0.915, 56, 12)):
        with at(f * L, y, float(ground(f * L, y)[0]), s=1.55):
            oil_pump(nod)
            lamp(0, -5, 4, '#ffd9a0', 1600, 1)
            beacon(0, -0.4, 6, 0.5)
    for x in (0, 8.5):
        grain_bin(0.945 * L + x, 70)
    with at(0.39 * L, 70, 0.5):
        wind_pump(16)
    with at(0.195 * L, 22):
        farmstead(trees)
    scatter(
        [cow('#2f2a28'), cow('#7a4630', WHITE), cow('#2f2a28', WHITE, False)],
        ground,
        26,
        (0.35 * L, 0.48 * L),
        (0, 60),
        size=(1.2, 1.4),
        sink=0,
    )
    fence(0.33 * L, 0.5 * L, -2, 1.4, '#a08a6a', 3)
    with at(0.65 * L, 50):
        elevator('GRAIN')
        for x in (4, 15, 26):
            lamp(x, -9, 7, '#ffe2b0', 260, 1.5)
        yard_light(-4, -6)
        yard_light(40, -6)
        with at(66, 8):
            water_tower(24, '#e2e6e6', 'ALDEN')
        with at(-4, -14):
            freight_train(4)
    scatter([bale()], ground, 44, (0.81 * L, 0.99 * L), (0, 76), size=(1, 1.2), sink=0, turn=30)
    with at(0.825 * L, 8, s=1.3):
        tractor()
    with at(0.44 * L, 66):
        barn(10, 12, '#8a7460')
    for f, n in ((0.1, 5), (0.4, 3), (0.56, 9), (0.995, 5)):
        scatter(trees, ground, n, (f * L - n * 3, f * L + n * 3), (100, 150), size=(0.55, 0.9))
    scatter(
        [shrub(1, 1.2, '#6f9040'), shrub(2, 1.3, '#6f9040', '#f2cc3a')], ground, 150, (0, L), (-10, -5), size=(0.5, 1.1)
    )
    telegraph(L, -3)


render = layers(
    krsU=Layer(far, 1.0, 2, (-0.1, 1, -0.031), haze=(0.16, 0.16), deep=0.34, depth=(200, 1300)),
    krsO=Layer(middle, 4.0, 12, (-0.25, 1, -0.033), look=MUTED, haze=(0.06, 0.06), deep=0.18, depth=(0, 170)),
)
