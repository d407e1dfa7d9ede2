"""The fjord's layers from far to near."""

from maps.fjord.mountains import *
from maps.fjord.shores import *
from maps.kit.water import *

FAR = dict(scale=1, slant=(0, 1, -0.002), spp=10, sunlight={**NORTH, 'sun': (-0.8, -0.36, 0.46)}, air=AIR)
WATER = open_water(1, 26, '#78a8c8', '#1c5a84', strength=0.8, squash=2.2)
# The game's rain tint takes away much of the contrast, and what is left must still tell tree from tree.
CRISP = dict(look=dict(contrast=0.5, sat=1.1), exposure=0.98)


def _piece(build, waterline, **developed):
    mirrored = reflection(SCALE, waterline + 4, 0.8)

    def retouch(shot, density):
        # The game adds the lights four times over, three of them blurred: little more than the windows may shine.
        shot['lit'] = shot['shine'] + 0.1 * shot['lit']
        mirrored(shot, density)

    view = dict(
        slant=(-0.2, 1, -0.07),
        spp=12,
        sunlight={**NORTH, 'sun': (-0.6, -0.6, 0.53)},
        air=AIR,
        haze=(0.03, 0.04),
        deep=0.15,
        depth=(0, DEPTH),
    )
    return Layer(build, SCALE, waterline, retouch=retouch, **view, **developed)


render = layers(
    L1=Layer(peaks, haze=(0.26, 0.72), look=dict(warm='#fffaf2'), exposure=0.9, **FAR),
    L2=Layer(
        fjord_walls,
        foot=25,
        haze=(0.1, 0.17),
        deep=0.44,
        depth=(40, 960),
        shore=0.155,
        retouch=WATER,
        look=dict(contrast=0.45),
        **FAR,
    ),
    selaleW=Layer(lambda L: None, 1, look=dict(warm='#ffffff'), retouch=falling_water),
    burunT=_piece(cape, 15),
    koyP=_piece(village, 21, houses=True),
    ormanP=_piece(forest, 8, houses=True, **CRISP),
    selaleP=_piece(valley, 8),
    kiyi=Layer(coast, 9, 5, (-0.2, 1, -0.1), 20, NORTH, exposure=0.72),
)
