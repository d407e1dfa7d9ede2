"""The sheet of trees and signs that the game strews along the road. It letters the signs of cells 7 to 9 itself."""

from maps.europe.dutch import bicycle
from maps.kit import *


def round_sign(rim, field):
    pole('metal', '#8f9496', (0, 0, 0), (0, 0, 4.6), 0.08)
    for r, col, y in ((1.15, rim, -0.16), (0.92 if field == '#ffffff' else 1.06, field, -0.2)):
        prism('mirror', col, arc(0, 4.3, r, 0, 360, 24), y, y + 0.03)


def cycle_path():
    round_sign('#ffffff', '#2a62b8')
    for x in (-0.45, 0.45):
        line('mirror', '#ffffff', [(p, -0.26, q) for p, q in arc(x, 4.1, 0.3, 0, 360, 12)], 0.045)
    frame = [
        (-0.45, 4.1),
        (-0.18, 4.58),
        (0.3, 4.58),
        (0, 4.1),
        (-0.45, 4.1),
        (0, 4.1),
        (-0.22, 4.72),
        (-0.18, 4.58),
        (0.3, 4.58),
        (0.45, 4.1),
        (0.25, 4.8),
    ]
    line('mirror', '#ffffff', [(x, -0.26, z) for x, z in frame], 0.045)
    put(bicycle('#c8402e'), 0.5, -0.4, 0, 0, 1.5)


def speed_limit():
    round_sign('#c8302a', '#ffffff')
    text('mirror', '#202020', '120', 0, -0.24, 3.92, 0.76, 'narrow', w=1.45)


def willow():
    """A pollard: a thick stump and a head of long rods."""
    r = random.Random(3)
    lathe('wall', '#7a6c58', [(0.55, 0), (0.4, 0.5), (0.42, 1.7), (0.65, 2.1), (0, 2.4)])
    for i in range(70):
        out = 0.95 * math.sqrt(i / 70)
        way = Vector((out * math.cos(i * 2.4), out * math.sin(i * 2.4), 1.05 - out * 0.75)).normalized()
        head = Vector((0, 0, 2.1))
        pole('plain', '#76884c', head, head + way * 2.2, 0.035, 3)
        leaves(
            [(*(head + way * t * r.uniform(0.9, 1.1)), 0.3) for t in (1.5, 2, 2.5, 2.9)],
            420,
            0.14,
            '#8fb474',
            '#6a8450',
            r,
        )


def mossy_rock():
    put(rock(3, 1.5, '#9c9892', '#6a8c3c'), -0.5)
    put(rock(5, 0.9, '#a8a298', '#6a8c3c'), 1.9, -0.8)


def sheet(L):
    trees = [
        cypress(1, 10, '#7aa450', 1.5),
        model(willow, soft(0, 0, 2.2)),
        broad(2, 6.2, '#639444'),
        conifer(4, 7.8, '#4a7648'),
        broad(6, 6.4, '#86a84c', 0.85, '#d8d4c8', 0.3),
    ]
    cells(L, *trees, cycle_path, speed_limit, None, None, None, broad(9, 6.6, '#56864a', 1.2), mossy_rock)


render = layers(euAgac=Layer(sheet, 12.5, slant=(-0.2, 1, -0.05), spp=24, look=MUTED))
