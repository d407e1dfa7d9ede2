"""The river gorge: steep vineyards, slate cliffs, half-timbered villages, barges, a castle on every spur."""

from maps.europe.landmarks import *
from maps.kit import *

ROCK = '#8a8078'


def woods():
    return [puff(1, 7), puff(2, 8, '#46703e'), puff(3, 6.5, '#6f9444')]


def crag(cx, cy, reach, top, trees):
    """A cliff of slate with a flat top, on a wooded skirt."""
    L = 2 * reach[0]

    def height(x, y):
        swell = mound(x, y, 9 * L, (0, 0), reach)
        rock = step(0.5, 0.84, swell + 0.3 * (worn(x, y, L, 18, 3, 4, 0.1, 0.9) - 0.6))
        broken = 3 * (worn(x + y, y, L, 6, 5, 3, 0.1, 1) - 0.5) * step(0.3, 0.6, swell)
        return -4 + top * 0.55 * swell + (top * 0.45 + 3) * rock + broken

    def colour(x, y, z, up, r):
        beds = lerp('#6f6c6c', '#a09a90', patches(x, z * 5 + x, L, 9, 4))
        return lerp(beds, lerp('#547a40', '#74944a', r), step(0.68, 0.86, up))

    with at(cx, cy):
        ground = terrain(L, -reach[1], 24, height, colour, 560, 240, 'crag', -reach[0], False)
        xs, ys = (12 - reach[0], reach[0] - 18), (-reach[1], 22)
        scatter(trees, ground, 520, xs, ys, lambda x, y, z, up: (z > -2) * (z < top - 6) * (up > 0.74), (0.55, 1))


def far(L):
    """Wooded heights, one behind the other."""

    def height(x, y):
        front = step(0, 420, y) * step(900, 450, y) * (45 + 75 * patches(x, y, L, 420, 2, 2))
        return gullied(x, y, front + step(500, 1200, y) * (70 + 70 * patches(x, y, L, 640, 6, 2)), L, 220, 0.16, 3)

    def wooded(x, y, z, up):
        return patches(x, y, L, 160, 3) + z / 330 > 0.58

    def colour(x, y, z, up, r):
        return lerp(parcels(x, y, L, (70, 45), ['#8caa50', '#a2b25c', '#789c4c']), '#42623c', wooded(x, y, z, up) * 1.0)

    ground = terrain(L, -200, 1250, height, colour, 1100, 330)
    scatter(woods(), ground, 22000, (0, L), (120, 1250), wooded, (0.9, 1.3), 2)
    for f in (0.15, 0.48, 0.8):
        with at(f * L, 400, float(ground(f * L, 400)[0]) + 8, s=0.9):
            castle()


def middle(L):
    """The river, its far bank with three villages, and the vineyards over them."""
    grove = woods()
    villages, crags, pitch = (0.12, 0.45, 0.74), (0.29, 0.9), L / 640

    def wooded(x, y, *_):
        by_a_crag = np.max([mound(x, y, L, (f * L, 40), (90, 90)) for f in crags], 0)
        return (patches(x, y, L, 70, 6) + step(115, 155, y) * 0.6 + by_a_crag > 0.74) & (y > 22)

    def vines(x, y):
        """1 on a row of vines, which run up the slope from terrace to terrace."""
        planted = (y > 30) & ~wooded(x, y) & (terrace(x, y) % 1 > 0.2)
        return planted * ((x + y * 0.5 * np.sign(patches(x, 0 * y, L, 130, 1, 1) - 0.5)) / pitch % 1 < 0.55)

    def terrace(x, y):
        return y / 24 + 1.6 * patches(x, y, L, 160, 9, 2)

    def height(x, y):
        slope = step(16, 165, y) ** 0.85 * (4 + 19 * step(0.2, 0.8, patches(x, 0 * y, L, 300, 4, 2)))
        walls = 1.5 * (step(0, 0.07, terrace(x, y) % 1) - terrace(x, y) % 1) * step(24, 34, y)
        return 1.5 + slope + walls + vines(x, y) * 0.9

    def colour(x, y, z, up, r):
        leaf = lerp(parcels(x, y, L, (46, 24), ['#5a8c3c', '#6f9c40', '#4f8440', '#86a040'], 3), '#4a7434', r * 0.5)
        c = lerp(lerp('#7f9c50', '#a09468', step(26, 32, y)), leaf, vines(x, y))
        c = lerp(c, '#9c968a', (terrace(x, y) % 1 < 0.09) * (y > 30) * 1.0)
        return lerp(c, '#42623c', wooded(x, y) * 1.0)

    ground = terrain(L, 0, 165, height, colour, 3840, 250)
    water(L, -300, 0, '#4f94b8')
    box('stone', '#a8988a', L / 2, -0.6, -1, L, 1, 2.6)
    scatter(woods(), ground, 9000, (0, L), (20, 165), lambda x, y, z, up: wooded(x, y) * (up > 0.55), (0.6, 1), 1)
    houses = village_houses([SLATE, SLATE, TILES], 0.65, 20)

    def open_bank(x, *_):
        return np.min([np.abs(x - f * L) for f in villages], 0) > 100

    scatter(woods() + [cypress(1, 13, '#6a9448', 1.6)], ground, 330, (0, L), (2, 12), open_bank, (0.6, 1))
    for f in villages:
        for y, reach in ((6, 100), (19, 76), (32, 44)):
            x = f * L - reach
            while x < f * L + reach:
                size, foot = R.choice([0.75, 0.9, 1, 1.15, 1.35]), float(ground(x, y)[0]) + y * 0.04
                if R.random() < 0.13:
                    for _ in range(4):
                        plant(grove, x + R.uniform(0, 8), y + R.uniform(0, 5), foot, (0.6, 1))
                else:
                    put(R.choice(houses), x + 4.6 * size, y + R.uniform(0, 4), foot, R.uniform(-10, 10), size)
                if y < 10 and R.random() < 0.5:
                    street_light(x, 1, 1.5, 0.45, 900)
                x += 9.2 * size + R.choice([0, 0, 0, 1.5])
        with at(f * L - 10, 30, 4, s=1.05):
            church('#f2e6d0', SLATE, trim='#b5604a')
        round_tower(f * L + 104, 5, 3.2, 17, '#b0a08a', SLATE)
    for f in crags:
        crag(f * L, 38, (70, 46), 29, woods())
    with at(crags[0] * L, 38, 30, s=0.62):
        ruin()
    with at(crags[1] * L, 38, 30, s=(-0.5, 0.5, 0.5)):
        castle('#b5806a')
    with at(0.6 * L, -50, s=0.8):
        toll_castle()
    for f, y, boat, turn in (
        (0.05, -90, barge, 0),
        (0.21, -50, river_steamer, 0),
        (0.37, -110, barge, 180),
        (0.52, -70, barge, 0),
        (0.8, -100, river_steamer, 0),
        (0.94, -60, barge, 0),
    ):
        with at(f * L, y, s=(-1 if turn else 1, 1, 1)):
            boat()


def toll_castle():
    """White and red, like a ship of stone in mid-river."""
    taper('crag', ROCK, 0, -8, -0.5, 60, 24, 1.6, 48, 16)
    with at(-18, -2):
        cottage(36, 10, 10, '#f6f0e2', SLATE, 0.3, bay=4.5, floor=4.5, share=(0.2, 0.25))
    box('plain', '#b5503c', 0, -2.2, 7.6, 36.3, 0.2, 0.5)
    for x in (-18, -6, 8, 18):
        round_tower(x, -2, 1.7, 11.5, '#f6f0e2', SLATE, 'wall', 1)
    box('wall', '#f6f0e2', 0, 1, 0, 8, 7, 22)
    onion(4, 22, SLATE, 0, 4.5)
    lamp(0, -14, 8, '#ffd9a0', 3000, 2)


def headland(L):
    """The castle on a rock of its own, close by."""
    crag(L * 0.48, 10, (L * 0.46, 60), 21, [broad(1, 7), broad(2, 6, '#6f9444', 1.2), shrub(1, 2.4), shrub(2, 2)])
    with at(L * 0.48, 10, 22, s=0.8):
        castle()


render = layers(
    renU=Layer(far, 0.86, 2, (-0.1, 1, -0.024), sunlight=RAKING, haze=(0.26, 0.36), deep=0.28, depth=(200, 1200)),
    renO=Layer(
        middle,
        2.2,
        26,
        (-0.2, 1, -0.045),
        exposure=0.88,
        haze=(0.12, 0.12),
        deep=0.16,
        depth=(0, 170),
        retouch=mirrored_lights(26),
    ),
    sato=Layer(headland, 3.1, 0, (-0.25, 1, -0.03), spp=16, look=MUTED, haze=(0.04, 0.08)),
)
