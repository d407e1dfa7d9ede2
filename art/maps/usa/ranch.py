"""What stands in open country: barns, silos, wind pumps, and the railway with its poles."""

from maps.kit import *

BARN_RED, WHITE = '#a8392e', '#f4efe4'


def wind_pump(h):
    steel = '#8d9094'
    for side in (-1, 1):
        rungs = [(side * h * 0.11 * (1.05 - i / 5), 0, h * i / 5) for i in range(6)]
        line('plain', steel, rungs, 0.08)
        line('plain', steel, [(x * (-1) ** i, y, z) for i, (x, y, z) in enumerate(rungs)], 0.05)
    for i in range(16):
        with at(0, -0.5, h, s=h * 0.17, ry=22.5 * i):
            face('plain', '#dcdedc', (-0.04, 0, 0.3), (0.04, 0, 0.3), (0.14, 0.06, 1), (-0.14, 0, 1))
    prism('plain', BARN_RED, [(0, h), (h * 0.33, h * 0.95), (h * 0.33, h * 1.06), (h * 0.2, h * 1.01)], 0, 0.05)
    lathe('metal', '#9aa2a6', [(1.8, 0), (1.8, 0.9), (0, 0.9)], h * 0.3, -1, n=14)


def telegraph(L, y, h=8):
    n = round(L / 30)
    for x in np.arange(n) * L / n:
        pole('plain', '#6b5442', (x, y, -1), (x, y, h), 0.14)
        for z in (h - 0.5, h - 1.4):
            box('plain', '#6b5442', x, y, z, 2, 0.15, 0.15)
            line('plain', '#4a4644', sagging((x, y, z + 0.2), (x + L / n, y, z + 0.2), 0.8, 6), 0.025, 3)


def _locomotive():
    box('wall', '#e8a02c', 7.5, 0.4, 1.3, 15, 2.2, 2.9)
    prism('wall', '#e8a02c', [(14, 1.3), (19, 1.3), (19, 3.1), (17.4, 3.4), (17, 4.6), (14, 4.6)], 0, 3)
    box('plain', '#8a2f25', 9.5, -0.03, 1.3, 19, 0.5, 0.55)
    box('plain', '#4a4e52', 7, 0.36, 3.5, 13, 2.3, 0.8)
    plate('shop', '#fff', 15.8, -0.04, 3.4, 2, 0.8)
    text('plain', '#8a2f25', 'MESA LINE', 7, 0.34, 2.2, 0.9)
    box('lampglass', '#fff0c8', 19, -0.05, 2.4, 0.4, 0.4, 0.4)
    lamp(23, -1, 2.4, '#fff0c8', 300)


def _wagon():
    col, sort = R.choice(['#8f4632', '#3f6484', '#c9c2b0', '#b86a34', '#4f7060']), R.random()
    if sort < 0.2:
        pole('metal', '#3a3c40', (0.6, 1.5, 2.7), (18.4, 1.5, 2.7), 1.5, 14)
        box('plain', '#3a3c40', 9.5, 1, 4.1, 1.4, 1, 0.6)
        return
    for z, h, paint in ((1.2, 3.4, col),) if sort < 0.6 else ((1.1, 2.4, col), (3.55, 2.4, R.choice(PAINTS))):
        box('wall', paint, 9.5, 0, z, 17.6, 3, h)
        for x in np.arange(1.2, 18, 1.2):
            box('plain', mix(paint, '#000', 0.15), x, -0.1, z, 0.14, 0.1, h)


def freight_train(n):
    """From x = 0 to the right, where its two engines are."""
    for i in range(n):
        with at(i * 19.6):
            box('plain', '#33302e', 9.6, 0.1, 0.85, 19.6, 2.8, 0.4)
            for x in (2, 3.8, 15.2, 17):
                pole('plain', '#26282a', (x, 0.3, 0.5), (x, 0.1, 0.5), 0.5, 10)
            _locomotive() if i >= n - 2 else _wagon()


def barn(w=13, d=16, col=BARN_RED):
    """A gambrel roof, white trim and crossed doors."""
    h = w * 0.36
    roof = [
        (-0.4, h - 0.4),
        (w * 0.17, h + w * 0.33),
        (w / 2, h + w * 0.5),
        (w * 0.83, h + w * 0.33),
        (w + 0.4, h - 0.4),
    ]
    prism('board', col, [(0, -1), (0, h), *roof[1:4], (w, h), (w, -1)], 0, d)
    for (xa, za), (xb, zb) in zip(roof, roof[1:]):
        prism('roof', '#9a9ea2', [(xa, za), (xb, zb), (xb, zb + 0.3), (xa, za + 0.3)], -0.4, d + 0.4)
    line('plain', WHITE, [(x, -0.45, z) for x, z in roof], 0.2)
    for x, z, size in ((w / 2 - 1.6, 0, 3.2), (w / 2 + 1.6, 0, 3.2), (w / 2, h + 0.6, 2)):
        a, b, top = x - size / 2, x + size / 2, z + size
        line(
            'plain',
            WHITE,
            [(p, -0.06, q) for p, q in ((a, z), (b, top), (a, top), (b, z), (a, z), (a, top), (b, top), (b, z))],
            0.11,
        )
    for x in (w * 0.12, w * 0.88):
        window(x, 1.6, 0.9, 1.1)
    lathe('plain', WHITE, [(0.7, 0), (0.7, 1.2), (1, 1.2), (0, 2.3)], w / 2, 4, h + w * 0.5, 4)
    lamp(w / 2, -2, h, '#ffd9a0', 160)


def silo(x, y, h, r=2.6, col='#cfcabe'):
    lathe('wall', col, [(r, -1), (r, h)], x, y, n=18)
    for z in np.arange(1.5, h, 1.8):
        lathe('plain', mix(col, '#555', 0.4), [(r + 0.03, 0), (r + 0.03, 0.12)], x, y, z, 18)
    lathe('metal', '#c4cace', arc(0, h, r + 0.1, 0, 90, 5, r * 0.8), x, y, n=18)


def grain_bin(x, y, r=3.6):
    lathe('board', '#c2c8cc', [(r, -1), (r, r * 1.5)], x, y, n=18)
    lathe('metal', '#b4bcc0', [(r + 0.15, r * 1.5), (0.4, r * 2.1), (0, r * 2.2)], x, y, n=18)


def elevator(words=''):
    """A row of concrete silos under a gallery, with a head house."""
    for i in range(5):
        lathe('wall', '#ece6d8', [(3.1, -1), (3.1, 19), (0, 19)], 3 + i * 5.8, 3, n=18)
    box('wall', '#dcd6c8', 14, 1.5, 19, 27, 3, 2)
    with at(29):
        cottage(7, 7, 26, '#ece6d8', '#8d9296', 0.3, True, bay=3.5, floor=6, share=(0.25, 0.2))
    pole('metal', '#9aa0a4', (36, 2, 23), (44, 2, 8), 0.25)
    grain_bin(44, 2, 4)
    beacon(32.5, 0, 28.5, 0.6)
    lamp(16, -9, 6, '#ffe2b0', 900, 1)
    for i, letter in enumerate(words):
        text('plain', BARN_RED, letter, 4 + i * 5.8, -0.2, 13.5, 3, 'slab', w=2.6)


def tractor(col='#c8402e'):
    for x, r in ((-0.9, 0.95), (1.4, 0.58)):
        pole('plain', '#222426', (x, 0.3, r), (x, -0.2, r), r, 14)
        pole('plain', '#e8e0c8', (x, 0, r), (x, -0.24, r), r * 0.5, 10)
    box('paint', col, 0.5, 0, 0.8, 3, 1.2, 0.9)
    box('plain', '#5f7a8a', -0.6, 0, 1.7, 1.3, 1.2, 1)
    box('paint', col, -0.6, -0.1, 2.7, 1.6, 1.4, 0.14)
    pole('plain', '#333', (1.2, 0.3, 1.7), (1.2, 0.3, 2.7), 0.06)
