"""The Low Countries: canal houses, bicycles, boats, bridges and windmills."""

from maps.kit import *

BRICKS = ['#8f5240', '#744436', '#a5644a', '#5a4038', '#3c3e44', '#96604c', '#6a3a34', '#b0845e', '#3a4644', '#d8d2c2']
WHITE, BOTTLE, FLOOR = '#f6f2e6', '#24483a', 2.75
BLOOMS = ['#e0405a', '#f080a8', '#f4f0ea', '#f0b838']


def _half_gable(style, w):
    """From the eaves up to the middle: (distance from the middle, height)."""
    r = w / 2
    if style == 'step':
        return [(r * (1 - (i + k) * 0.21), 0.95 * (i + 1)) for i in range(4) for k in (0, 1)] + [
            (r * 0.16, 4.7),
            (0, 4.7),
        ]
    if style == 'neck':
        return [(r, 0.3), (r * 0.45, 0.3), (r * 0.45, 3.5), *arc(0, 3.5, r * 0.56, 0, 90, 4, 0.85)]
    if style == 'bell':
        return [*arc(r, 3, r * 0.56, 270, 180, 5, 2.7), *arc(0, 3, r * 0.44, 0, 90, 4, 1.1)]
    return [(r, 0.2), (r * 0.2, 3.7), (r * 0.2, 4.4), (0, 4.4)]


def _gable(style, w, h, brick):
    half = _half_gable(style, w)
    outline = [(w / 2 + x, h + z) for x, z in half] + [(w / 2 - x, h + z) for x, z in half[-2::-1]]
    prism('brick', brick, [(w, h), *outline, (0, h)], 0, 0.35)
    line('plain', WHITE, [(x, -0.04, z) for x, z in outline], 0.13)
    for side in (-1, 1) if style == 'neck' else ():
        scroll = [
            (w / 2 + side * x, h + z)
            for x, z in [(w * 0.225, 0.3), *arc(w * 0.48, 2.9, w * 0.255, 270, 180, 5, 2.1), (w * 0.48, 0.3)]
        ]
        prism('wall', WHITE, [scroll[0], scroll[-1], *scroll[1:-1]], -0.05, 0.3)
    window(w / 2, h + 0.6, 0.95, 1.4, WHITE)
    box('plain', WHITE, w / 2, -1, h + 2.7, 0.2, 1, 0.2)


def canal_house(w, floors, shop=None):
    """Narrow, tall, nearly all window, and never quite upright."""
    brick, h = R.choice(BRICKS), 1 + floors * FLOOR + 0.3
    style = R.choice(['step', 'neck', 'neck', 'bell', 'bell', 'spout'] if w < 6.6 else ['cornice'])
    shutters = R.choice(['#a82c28', BOTTLE]) if style in ('spout', 'step') and R.random() < 0.7 else None
    with at(ry=R.uniform(-0.7, 0.7)):
        box('brick', brick, w / 2, 0, -1.5, w, 9, h + 1.5)
        box('wall', '#4a4a4c', w / 2, -0.05, -1.5, w, 0.1, 2.5)
        n = 2 if shutters or w < 5 else 3 if w < 7.5 else 4
        for f in range(1 if shop else 0, floors):
            for i in range(n):
                x = w * (i + 0.5) / n
                if f == 0 and i == 0:
                    door(x, 2.4, 0.95, BOTTLE, WHITE, z=0.9)
                    box('wall', '#8a8c8e', x + 0.3, -0.9, 0, 1.8, 0.9, 0.9)
                else:
                    window(x, 1.45 + f * FLOOR, 1.05, 2.0 - f * 0.16, WHITE, 1, False, shut=shutters)
        if shop:
            words, col = shop
            box('wall', col, w / 2, -0.12, 0, w - 0.1, 0.1, 3.7)
            window(w / 2, 0.6, w - 1.2, 2.1, WHITE, 2, False, 'shop', -0.12)
            board(w / 2, 2.85, w * 0.8, 0.85, words, col, '#ffe9b8', 'slab', -0.12)
            lamp(w / 2, -1.8, 2.2, watt=45)
        tiles = R.choice(['#b5664a', '#74787e', '#a05a44'])
        if style == 'cornice':
            box('plain', WHITE, w / 2, -0.2, h - 0.3, w + 0.1, 0.4, 0.7)
            box('plain', WHITE, w / 2, -0.5, h + 0.4, w + 0.4, 0.7, 0.22)
            taper('roof', tiles, w / 2, 0.2, h + 0.4, w, 9, 2.6, w * 0.5, 4)
            box('plain', WHITE, w / 2, 0.4, h + 0.6, 1.5, 2, 1.6)
            plate('glass', '#fff', w / 2, 0.38, h + 0.9, 1, 1)
        else:
            with at(y=0.4):
                gabled(w, 8.6, h - 0.3, 3.3, tiles, brick, 0)
            _gable(style, w, h, brick)
        box('brick', '#7a4c3e', w - 0.4, 5, h, 0.6, 0.9, 2.6)


def bicycle(col):
    def make():
        for x in (-0.55, 0.55):
            line('plain', '#1e2022', [(p, 0, q) for p, q in arc(x, 0.36, 0.35, 0, 360, 10)], 0.035, 3)
        frame = [(-0.55, 0.36), (-0.2, 0.9), (0, 0.33), (0.42, 0.85), (0.55, 0.36), (0.38, 1.1), (0.15, 1.1)]
        line('plain', col, [(x, 0, z) for x, z in frame], 0.04, 3)
        box('plain', '#3a2a20', -0.24, -0.08, 0.92, 0.3, 0.16, 0.08)

    return model(make)


def houseboat(blooms):
    length, col = R.uniform(15, 20), R.choice(['#2f6a58', '#35567e', '#9c4234', '#e6dcc2', '#8a6240'])
    hull(length, 4, 0.9, R.choice(['#24282c', '#24384a']), sheer=0.6)
    box('board', col, -1, 0.4, 0.8, length * 0.62, 3.2, 1.75)
    box('plain', WHITE, -1, 0.2, 2.55, length * 0.65, 3.6, 0.14)
    for x in np.linspace(-0.25, 0.25, 5) * length - 1:
        window(x, 1.4, 1.1, 0.8, WHITE, 0, False, y=0.4)
    for x in (-0.43, -0.2, 0.1, 0.3, 0.36):
        plant(blooms, x * length, 1.4, 2.6 if -0.3 < x < 0.2 else 0.9, (0.6, 0.9))


def arched_bridge(spans, width, top, rise):
    """Brick arches from x = 0, each ringed with bulbs at night. The street rises from `top` by `rise`."""
    length = spans * width

    def deck(x):
        return top + rise * math.sin(math.pi * x / length)

    for i in range(spans):
        a, b, middle = i * width, (i + 1) * width, (i + 0.5) * width
        bow = arc(middle, 0, width * 0.4, 180, 0, 14, deck(middle) - 0.6)
        prism(
            'brick',
            '#8f5644',
            [
                (a, -1),
                (bow[0][0], -1),
                *bow,
                (bow[-1][0], -1),
                (b, -1),
                (b, deck(b)),
                (middle, deck(middle)),
                (a, deck(a)),
            ],
            -0.3,
            5,
        )
        line('plain', '#dcd4c2', [(x, -0.35, z) for x, z in bow], 0.17)
        for x, z in bow:
            plate('spark', '#ffd890', x, -0.6, z, 0.22, 0.22)
        lamp(middle, -1.5, 1.2, watt=50)
    way = [(x, deck(x)) for x in np.linspace(0, length, spans * 12 + 1)]
    for dz, r, col in ((0, 0.14, '#dcd4c2'), (1, 0.05, BOTTLE)):
        line('plain', col, [(x, -0.3, z + dz) for x, z in way], r)
    for x, z in way:
        pole('plain', BOTTLE, (x, -0.3, z), (x, -0.3, z + 1), 0.035, 3)
    return deck


def drawbridge(span, top):
    """White timber round x = 0: two gates whose beams lift the two leaves."""
    for side in (-1, 1):
        with at(s=(side, 1, 1)):
            x, high = span / 2, top + span * 0.48
            prism('plain', WHITE, [(0, top + 0.3), (x + 6, top - 0.4), (x + 6, top), (0, top + 0.65)], -0.3, 5)
            box('brick', '#8f5644', x + 3.2, -0.2, -1, 6, 5, top + 0.7)
            for y in (0, 4.6):
                beam = [(x * 0.16, y, high + 1.3), (x + span * 0.36, y, high - 0.7)]
                strut = [(x + 4.6, y, top), (x, y, high - 1.8)]
                for points, r in (([(x, y, 0), (x, y, high)], 0.3), (beam, 0.25), (strut, 0.16)):
                    line('plain', WHITE, points, r)
                    for p in sagging(*points, 0, 10) if y == 0 else ():
                        plate('spark', '#ffd890', p.x, -0.45, p.z, 0.22, 0.22)
                pole('plain', '#2a2c2e', beam[0], (x * 0.16, y, top + 0.6), 0.05)
            box('plain', WHITE, x, 0, high - 0.7, 0.5, 4.6, 0.6)
            box('plain', '#55585c', x + span * 0.33, 0, high - 1.1, 1.2, 4.6, 0.7)
            rail(0, x + 6, top + 0.4, -0.3, 1, WHITE, 0.9)
            lamp(x, -2.5, top + 3, watt=110)


def _sail(length, cloth):
    """It points up from the hub."""
    w = length * 0.2
    pole('plain', '#4a3a2c', (0, 0, 0), (0, 0, length), length * 0.016, 4)
    for z in np.linspace(0.2, 1, 13) * length:
        pole('plain', '#efe8d6', (-w * 0.2, 0, z), (w, 0, z), length * 0.006, 3)
    for x in (-0.2, 0.5, 1):
        pole('plain', '#efe8d6', (x * w, 0, length * 0.2), (x * w, 0, length), length * 0.006, 3)
    if cloth:
        plate('wall', cloth, w * 0.5, 0.1, length * 0.2, w, length * 0.8)


def windmill(body='#8f7c5c', staged=False, cloth='#efe4cc', turn=25, phase=40):
    """An eight-sided mill about 26 m to the tips of its sails, or 30 on its stage."""
    foot = 5.5 if staged else 2
    lathe('brick', '#96584a', [(4.9, -1), (4.6, foot)], n=8)
    lathe('grass', body, [(4.9, foot - 0.2), (3.7, foot + 3), (2.9, foot + 7), (2.5, foot + 11)], n=8)
    lathe('plain', WHITE, [(2.7, foot + 10.7), (2.75, foot + 11.2)], n=8)
    lathe('grass', mix(body, '#333', 0.3), arc(0, foot + 11.2, 3, 0, 90, 4, 3.1), n=8)
    with at(rz=22.5):
        door(0, 2, 1.1, BOTTLE, WHITE, -4.55)
        for z, y in ((foot + 2.4, -3.7), (foot + 6.6, -2.85)):
            window(0, z, 0.7, 0.9, WHITE, y=y)
    if staged:
        lathe('plain', BOTTLE, [(4.6, foot - 0.3), (7.2, foot - 0.3), (7.2, foot), (4.6, foot)], n=8)
        ring = arc(0, 0, 7.2, 0, 360, 24)
        line('plain', WHITE, [(x, y, foot + 1) for x, y in ring], 0.07)
        for x, y in ring:
            line('plain', WHITE, [(x, y, foot + 1), (x, y, foot), (x * 0.66, y * 0.66, foot - 3)], 0.06, 3)
    with at(z=foot + 12.4, rz=-turn), at(y=-3.9, rx=-8):
        pole('plain', '#b8302a', (0, 2, 0), (0, -0.4, 0), 0.45)
        for i in range(4):
            with at(ry=phase + 90 * i):
                _sail(12, cloth)
    lamp(-2, -10, 5, '#ffd9a0', 800, 1)


def timber_house(w=7, col='#2f6a48'):
    """Green boards and a white-edged gable."""
    box('board', col, w / 2, 0, -1, w, 9, 4.2)
    gabled(w, 9, 3.2, w * 0.6, '#c0684a', col)
    line('plain', WHITE, [(-0.4, -0.45, 2.9), (w / 2, -0.45, 3.4 + w * 0.6), (w + 0.4, -0.45, 2.9)], 0.2)
    for x, z in ((0.25, 1), (0.75, 1), (0.5, 3.9)):
        window(w * x, z, 1.2, 1.4, WHITE)
    lamp(w / 2, -1.5, 2.4, watt=40)
