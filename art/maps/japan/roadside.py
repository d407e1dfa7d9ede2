"""The sheet of things beside the road: three cherries, two maples, a pine, a stone lantern, vending machines."""

from maps.japan.plants import *
from maps.japan.signs import *
from maps.japan.skyline import MORNING
from maps.japan.temples import *


def sheet(L):
    cell = L / 8
    trees = (
        spreading(1, 6.6, BLOSSOM[0]),
        spreading(5, 6.2, BLOSSOM[2]),
        spreading(3, 6.4, BLOSSOM[1], weep=0.3),
        maple(4, 5.6, MAPLE[0]),
        maple(8, 5.2, MAPLE[1]),
        black_pine(1, 6.4),
    )
    for i, tree in enumerate(trees):
        put(tree, cell * (i + 0.5))
        if i < 5:  # blossom and autumn leaves are lit from below
            lamp(cell * (i + 0.5), -3, 1.4, '#ffd0b8', 130, 0.8)
    with at(cell * 6.5):
        stone_lantern()
    with at(cell * 7.5, s=1.2):
        vending_machine(-0.6, 0, '#c8302c')
        vending_machine(0.6, 0, '#2c62b0')


render = layers(agac=Layer(sheet, 13, 1, (-0.15, 1, -0.05), 24, MORNING, 0.9, MUTED, (0.03, 0.03)))
