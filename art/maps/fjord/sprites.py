"""Single things: islets and a boat out on the water; trees, rocks and the bank's end beside the road."""

from maps.fjord.shores import *
from maps.kit.water import *

AFLOAT = dict(slant=(-0.15, 1, -0.05), spp=32, sunlight=NORTH, air=AIR, haze=(0.1, 0.1))
ROADSIDE = dict(scale=9, slant=(-0.1, 1, -0.06), spp=48, sunlight=NORTH)


def _skerry(L, high):
    def height(x, y):
        inside = 1 - ((x / L - 0.48) / 0.44) ** 2 - ((y - 14) / 16) ** 2
        return high * np.minimum(inside, 0.85) * (0.6 + 0.6 * patches(x, y, L, 22, 3)) + 0.2 * crags(x, y, L, 8) - 0.6

    def colour(x, y, z, up, r):
        c = lerp(gneiss(x, z, L, 1.5), moss(x, y, L, 9), step(0.85, 0.95, up) * step(1.5, 2.6, z))
        return lerp(c, '#33342e', step(0.7, 0.3, z))

    return terrain(L, -4, 32, height, colour, 300, 90, 'plain', closed=False)


def wooded_islet(L):
    ground = _skerry(L, 6)
    scatter(spruces() + birches(), ground, 60, (L * 0.2, L * 0.58), (8, 20), lambda x, y, z, up: z > 2, (0.3, 0.6))
    with at(L * 0.68, 8, float(ground(L * 0.68, 9)[0]), 75):
        house(5, 8, 1, RED)
    with at(L * 0.8, 1, s=0.8):
        rorbu(WHITE)


def beacon_islet(L):
    ground = _skerry(L, 4.5)
    with at(L * 0.42, 12, float(ground(L * 0.42, 12)[0]), s=0.8):
        lighthouse()
        with at(13, -3, -0.3, 90):
            house(5, 8, 1, WHITE, '#9a4a32')


def boat(L):
    with at(L / 2):
        cutter()


def headland(L):
    """Where the bank ends at a bridge: it rises in a knoll of rock and falls into the water."""
    outline = skyline(((0, 0.9), (L * 0.15, 1.1), (L * 0.45, 2.9), (L * 0.66, 2.4), (L * 0.88, 0.6), (L * 0.97, -1)), 1)
    ground = verge(L, outline, L * 0.8)
    scatter([boulder(i) for i in range(4)], ground, 16, (L * 0.35, L * 0.9), (-1.6, 0.5), size=(0.5, 1.1))


def _alone(make, height):
    """A tree that is `height` metres high, in the middle of its picture."""
    return Layer(lambda L: put(make(height), L / 2), foot=1, **ROADSIDE)


def _rocks(seed, size):
    def build(L):
        put(boulder(seed, size), L * 0.44, 0, -0.1)
        put(boulder(seed + 4, size * 0.45), L * 0.72, -size)

    return Layer(build, **ROADSIDE)


render = layers(
    ada0=Layer(wooded_islet, 2.2, 26, retouch=reflection(2.2, 14), **AFLOAT),
    ada1=Layer(beacon_islet, 1.9, 21, retouch=reflection(1.9, 12), **AFLOAT),
    tekne=Layer(boat, 4.6, 5, retouch=reflection(4.6, 6), **AFLOAT),
    burunK=Layer(headland, 9, 5, (-0.2, 1, -0.1), 32, NORTH, exposure=0.72),
    ladin0=_alone(lambda h: conifer(1, h, '#35603c'), 12.9),
    ladin1=_alone(lambda h: conifer(2, h, '#3f6a3e'), 10.5),
    ladin2=_alone(lambda h: conifer(3, h, '#487444', 1.1), 7.8),
    hus=_alone(lambda h: birch(4, h), 8.8),
    kaya0=_rocks(1, 1.7),
    kaya1=_rocks(2, 1.15),
)
