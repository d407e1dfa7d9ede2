"""The desert: red buttes and mesas, an arch, scrub and cactus, a freight train, a lonely filling station."""

from maps.kit import *
from maps.usa.boulevard import diner, fuel, motel
from maps.usa.ranch import freight_train, telegraph, wind_pump
from maps.usa.towers import water_tower

# A butte from its foot up: (share of its height, how far it stands out, how ragged it is). Its top is sunk.
PROFILE = np.array(
    [(-0.05, 1.0, 0.3), (0.07, 0.62, 0.3), (0.11, 0.6, 0.5), (0.24, 0.3, 0.4), (0.28, 0.29, 0.6), (0.42, 0.04, 0.6)]
    + [(0.46, 0.02, 1), (0.86, -0.015, 1), (0.88, -0.05, 0.9), (0.95, -0.06, 0.9), (1, -0.09, 0.9), (0.6, -9, 0)]
)
STRATA = ['#c06a40', '#b25a38', '#cd7d4c', '#a85436', '#c87448', '#d6905c']


def butte(x, y, rx, ry, h, seed):
    """A cliff of rx by ry on a skirt of rubble."""
    turn, rung = np.meshgrid(np.linspace(0, math.tau, 361), np.linspace(0, len(PROFILE) - 1, 111))
    t, skirt, ragged = (np.interp(rung, range(len(PROFILE)), PROFILE[:, i]) for i in range(3))
    round_way = math.tau * (rx + ry) / 2
    along = turn / math.tau * round_way
    bays = patches(along, t * h * 0.1, round_way, min(h * 0.7, round_way / 4), seed, 2) - 0.5
    flutes = np.abs(patches(along, t * h * 0.14, round_way, h * 0.13, seed + 5, 3) - 0.5)
    out = h * (skirt * 1.15 + ragged * flutes * 0.2) + bays * min(h, ry * 1.6) * 0.4
    px, py = (np.maximum(r + out, 0) * f(turn) for r, f in ((rx, np.cos), (ry, np.sin)))
    broken = step(0.45, 0.55, patches(px, 0 * py, 9e4, h * 0.4, seed, 2))
    z = h * t * (1 - 0.07 * step(0.5, 1, t) * (1 - broken))
    band = speckle(np.floor(t * 34 + bays * 1.5), seed)
    colour = np.array([lin(c) for c in STRATA])[(band * 5.99).astype(int)]
    colour = lerp(colour, '#b9623c', step(0.42, 0.5, t) * step(0.9, 0.84, t) * 0.7)
    colour = lerp(colour, '#74402e', step(0.1, 0, flutes) * step(0.4, 0.5, t) * 0.6)
    colour = lerp(colour, '#d29a68', step(0.14, 0, t))
    with at(x, y):
        skin(np.stack([px, py, z], -1), colour[:-1, :-1], 'crag')


def arch(x, y, span, h):
    """A bow of rock, thick at its feet."""
    round_it, t = np.meshgrid(np.linspace(0, math.tau, 61), np.linspace(-0.08, math.pi + 0.08, 161))
    girth = h * (0.085 + 0.15 * np.abs(np.cos(t)) ** 3 + 0.04 * np.cos(t))
    girth *= 0.75 + 0.5 * patches(round_it * 3, t * 14, math.tau * 3, 4, 2)
    px = (span / 2 + girth * np.cos(round_it)) * np.sign(np.cos(t)) * np.abs(np.cos(t)) ** 0.7
    z = (h + girth * np.cos(round_it)) * np.sin(t)
    colour = np.array([lin(c) for c in STRATA])[(speckle(np.floor(z * 0.9), 3) * 5.99).astype(int)]
    with at(x, y):
        skin(np.stack([px, girth * np.sin(round_it) * 1.2, z], -1), colour[:-1, :-1], 'crag')


def cactus(seed, h):
    r = random.Random(seed)

    def limb(points, girth):
        line('plain', '#64834c', points, girth, 8)
        for p in points[1:]:
            lathe(
                'plain',
                '#64834c',
                [(girth * math.cos(a), girth * math.sin(a)) for a in (-1.5, -0.7, 0, 0.7, 1.57)],
                *p,
                8,
            )

    def make():
        limb([(0, 0, 0), (0, 0, h)], h * 0.05)
        for side in (-1, 1, r.choice([-0.55, 0.55]))[: 2 + seed % 2]:
            z, x = h * r.uniform(0.3, 0.55), side * h * 0.2
            limb(
                [
                    (0, 0, z),
                    (x * 0.8, -0.2, z + h * 0.03),
                    (x, -0.2, z + h * 0.12),
                    (x, -0.2, z + h * r.uniform(0.25, 0.4)),
                ],
                h * 0.038,
            )

    return model(make)


def sand(x, y, L, size):
    c = lerp('#d8a670', '#c8875a', step(0.3, 0.7, patches(x, y, L, size, 3, 4)))
    return lerp(c, '#a39a66', step(0.55, 0.8, patches(x, y, L, size * 0.6, 9, 4)) * 0.7)


def far(L):
    """Buttes and mesas on a plain, and a blue rim behind them."""

    def height(x, y):
        rim = step(2300, 2900, y) * (8 + 36 * step(0.45, 0.55, patches(x, y, L, 500, 2, 4)))
        return gullied(x, y, rim, L, 90, 0.3, 2) + 6 * patches(x, y, L, 200, 1)

    ground = terrain(
        L, -800, 3000, height, lambda x, y, z, up, r: lerp(sand(x, y, L, 300), '#b8684a', step(0.97, 0.8, up)), 900, 300
    )
    buttes = [
        (0.04, 900, 62, 50, 178), (0.067, 880, 8, 9, 160), (0.17, 1900, 240, 90, 135), (0.27, 700, 44, 40, 186),
        (0.251, 690, 7, 8, 150), (0.36, 1400, 26, 26, 150), (0.47, 1000, 190, 80, 170), (0.545, 950, 12, 12, 140),
        (0.62, 2100, 130, 70, 120), (0.7, 600, 16, 16, 176), (0.714, 620, 8, 9, 160), (0.724, 600, 10, 10, 184),
        (0.82, 1500, 110, 70, 168), (0.92, 2200, 60, 50, 120),
    ]  # fmt: skip
    for seed, (f, *place) in enumerate(buttes):
        butte(f * L, *place, seed)
    scatter([puff(1, 4, '#7c8450', 1.5)], ground, 2500, (0, L), (-100, 900), size=(0.5, 1.3), sink=1)


def truck_stop():
    box('pave', '#8f8880', 45, -6, -1, 110, 26, 1.1)
    with at(0, 0, 0.1):
        fuel(22, '#2f8a8a')
    with at(29, 2, 0.1):
        diner(17, '#d2573c', 'Last Stop')
    with at(56, 4, 0.1):
        motel(24, '#f2dcb8')
    with at(92, 12):
        water_tower(21, '#e6e0d2', 'MESA')
    for x in (51, 86):
        auto(x, -3, R.choice(PAINTS), 'pickup')


def middle(L):
    """Scrub land with a railway across it and outcrops of red rock."""

    def height(x, y):
        return 2.5 * patches(x, y, L, 70, 4) * step(50, 130, y) + 0.5 * patches(x, y, L, 9, 2) - 0.5

    ground = terrain(L, -110, 190, height, lambda x, y, z, up, r: sand(x, y, L, 40), 1400, 250, 'grass')
    outcrops = [(0.06, 120, 13, 9, 27), (0.082, 112, 2, 2.2, 21), (0.43, 140, 24, 10, 17), (0.57, 90, 2.6, 2.6, 27)]
    outcrops += [(0.581, 96, 4.5, 4, 22), (0.745, 100, 5, 5, 13), (0.9, 150, 9, 8, 20)]
    for seed, (f, *place) in enumerate(outcrops):
        butte(f * L, *place, seed + 20)
    arch(0.772 * L, 90, 26, 21)

    def clear(x, y, z, up):
        return (np.abs(y - 62) > 4) & ((np.abs(x - 0.24 * L - 56) > 72) | (y > 46))

    scrub = [shrub(1, 1.3, '#8d9460'), shrub(2, 1.1, '#a2a878'), shrub(3, 1.5, '#77854c'), shrub(4, 0.9, '#c2ae6c')]
    scatter(scrub, ground, 3000, (0, L), (-80, 188), clear, (0.5, 1.2), 0.1)
    scatter([cactus(i, 7) for i in range(4)], ground, 130, (0, L), (-4, 130), clear, (0.6, 1.25), turn=40)
    scatter([rock(i, 1.2, '#c07c52') for i in range(3)], ground, 260, (0, L), (-6, 150), clear, (0.4, 1.6))
    taper('grass', '#9c8a78', L / 2, 59, -1, L, 8, 2.4, L, 4)
    telegraph(L, 56)
    with at(0.5 * L, 62, 1.4):
        freight_train(14)
    with at(0.24 * L, 18, s=1.25):
        truck_stop()
    with at(0.97 * L, 14):
        wind_pump(12)
    with at(0.15 * L, 4):
        billboard(0, 0, 11, 4.4, '#2a6a78', '#f2a93a', 'GAS  EATS  BEDS')


SUN = {'sun': (-0.8, -0.42, 0.44), 'earth': '#b07850'}
render = layers(
    colU=Layer(
        far, 0.56, 6, (-0.05, 1, -0.024), sunlight=SUN, haze=(0.16, 0.3), deep=0.5, depth=(0, 3000), air='#bfcbe2'
    ),
    colO=Layer(
        middle,
        3.7,
        9,
        (-0.2, 1, -0.027),
        sunlight=SUN,
        look=MUTED,
        haze=(0.05, 0.07),
        deep=0.16,
        depth=(0, 190),
        air='#cfd0dc',
    ),
)
