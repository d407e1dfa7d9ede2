"""The houses of a palm boulevard."""

from maps.kit import *


def spanish(w=15, floors=2, wall='#f2e6cf', d=11, tile='#b5573a', shut='#3f6a5c'):
    """White walls, tiled roof, an arcade below and balconies above"""
    h = 3.4 * floors
    box('wall', wall, w / 2, 0, 0, w, d, h)
    n = max(3, int(w / 3.3))
    b = w / n
    for i in range(n):
        x = b * (i + 0.5)
        a = [(x + 0.95 * math.cos(t * math.pi / 8), 1.75 + 0.95 * math.sin(t * math.pi / 8)) for t in range(9)]
        prism(
            'wall',
            mix(wall, '#ffffff', 0.5),
            [(x + 1.12 * math.cos(t * math.pi / 8), 1.75 + 1.12 * math.sin(t * math.pi / 8)) for t in range(9)]
            + [(x - 1.12, 0), (x + 1.12, 0)],
            -0.14,
            0,
        )
        prism('shop' if i != n // 2 else 'wall', '#6a3d28', a + [(x - 0.95, 0), (x + 0.95, 0)], -0.17, -0.14)
        for f in range(1, floors):
            z = 3.4 * f
            if (i + f) % 2:
                window(x, z + 0.1, 1.15, 2.2, shut=shut, sill=False)
                box('wall', mix(wall, '#8a7a60', 0.3), x, -1.0, z - 0.15, 2.6, 1.0, 0.16)
                rail(x - 1.25, x + 1.25, z, -1.0, 0.95)
            else:
                window(x, z + 0.8, 1.15, 1.5, shut=shut)
    o = 0.7
    prism('roof', tile, [(-o, h), (d / 2, h + d * 0.23), (d + o, h), (d + o, h - 0.12), (-o, h - 0.12)], -o, w + o, 'x')
    box('wall', wall, w * 0.22, d * 0.2, h + 0.6, 0.9, 0.9, 2.1)
    box('roof', tile, w * 0.22, d * 0.2 - 0.1, h + 2.7, 1.2, 1.1, 0.18)
    lamp(w / 2, -1.5, 2.5, '#ffc27a', 60)


def dingbat(w=15, wall='#8fc6bd', words='THE PALOMA', d=12):
    """Flats on thin posts over parked cars, a starburst on the wall"""
    box('wall', '#5c5750', w / 2, 4.5, 0, w, d - 4.5, 2.8)
    for i in range(4):
        pole('metal', '#d9d4c6', (0.5 + (w - 1) * i / 3, 0.3, 0), (0.5 + (w - 1) * i / 3, 0.3, 2.8), 0.09)
    box('wall', wall, w / 2, 0, 2.7, w, d, 6.2)
    box('wall', '#f6f1e4', w / 2, -0.25, 2.6, w + 0.3, 0.5, 0.3)
    box('wall', '#f6f1e4', w / 2, -0.4, 8.8, w + 0.8, d, 0.28)
    for f in (0, 1):
        for x in (w * 0.56, w * 0.76, w * 0.92):
            window(x, 3.9 + f * 2.9, 1.7, 1.2, '#f6f1e4', 1)
    text('glow', '#fff3da', words, w * 0.26, -0.1, 3.6, 0.62, 'round', w=w * 0.42)
    for i in range(16):
        a, r = i * math.pi / 8, 1.25 if i % 2 else 0.75
        pole(
            'metal',
            '#f2d58a',
            (w * 0.26, -0.12, 6.6),
            (w * 0.26 + r * math.cos(a), -0.12, 6.6 + r * math.sin(a)),
            0.05,
            4,
        )
    for i, c in zip((0.2, 0.55, 0.85), R.sample(PAINTS, 3)):
        auto(w * i, 1.6, c)
    lamp(w * 0.3, -1.4, 4, '#ffd9a0', 40)
    lamp(w * 0.6, 2.4, 2.3, '#dfeaff', 40)


def diner(w=17, col='#39a7a0', words='DINER'):
    d = 9
    box('wall', '#ece6d8', w / 2, 0, 0, w, d, 4)
    for i in range(3):
        box('metal', '#c9ced0', w / 2, -0.12, 0.25 + i * 0.26, w + 0.1, 0.12, 0.13)
    n = 5
    for i in range(n):
        window(w * 0.08 + (w * 0.72) * (i + 0.5) / n, 1.15, w * 0.72 / n - 0.35, 1.75, '#c9ced0', 0, False, 'shop')
    door(w * 0.9, 2.9, 1.3, '#b8352c', '#c9ced0')
    prism(
        'wall', col, [(-1.1, 3.5), (w * 0.55, 3.35), (w + 1, 4.9), (w + 1, 5.3), (w * 0.55, 3.9), (-1.1, 4.1)], -1.7, d
    )
    neon([(-1.1, 3.8), (w * 0.55, 3.62), (w + 1, 5.1)], '#ff5a8a', 0.06, -1.78)
    pole('metal', '#d8d3c6', (w * 0.28, -0.6, 3.6), (w * 0.28, -0.6, 9.2), 0.13)
    pole('metal', '#d8d3c6', (w * 0.28 + 1.2, -0.6, 3.6), (w * 0.28 + 1.2, -0.6, 8.6), 0.13)
    board(w * 0.28 + 0.6, 5.7, 5.6, 1.5, words, '#c8342c', '#fff2d0', 'script', -0.7, 2)
    for i in range(5):
        a = math.pi * (i + 0.0) / 4
        pole(
            'glow',
            '#ffd25a',
            (w * 0.28 + 0.6, -0.8, 8.1),
            (w * 0.28 + 0.6 + 1.5 * math.cos(a), -0.8, 8.1 + 1.5 * math.sin(a)),
            0.07,
            5,
        )
    lamp(w * 0.3, -2.4, 5.5, '#ff7a6a', 130)
    lamp(w * 0.6, -2.2, 2.6, '#ffdf9e', 90)


def motel(w=24, wall='#f3c9a8', trim='#2f7f86', words='MOTEL'):
    d, h = 9, 6.2
    box('wall', wall, w / 2, 0, 0, w, d, h)
    for f in (0, 1):
        z = 3.1 * f
        n = int(w / 4)
        for i in range(n):
            x = w * (i + 0.5) / n
            door(x - 0.9, 2.1, 0.95, R.choice(['#d2573c', '#2f7f86', '#e0a33a']), '#fbf4e4', 0, z + 0.1)
            window(x + 0.65, z + 0.95, 1.5, 1.2, '#fbf4e4', 1)
    box('wall', '#fbf4e4', w / 2, -1.5, 2.95, w, 1.5, 0.2)
    rail(0.1, w - 0.1, 3.15, -1.45, 0.95, trim)
    for i in range(7):
        box('wall', '#fbf4e4', 0.1 + (w - 0.2) * i / 6, -1.5, 0, 0.14, 0.14, 6.1)
    prism('wall', trim, [(-2.1, h + 0.5), (d, h + 0.15), (d, h - 0.05), (-2.1, h + 0.2)], -0.5, w + 0.5, 'x')
    for i in range(7):
        pole('metal', trim, (w + 0.3 + i * 0.32, -1.3, 0.45 * i), (w + 0.3 + i * 0.32, -0.4, 0.45 * i), 0.1, 4)
    x = -2.2
    for s in (0, 1.1):
        pole('metal', '#ece5d6', (x + s, -1, 0), (x + s, -1, 11), 0.12)
    for i, c in enumerate(words):
        box('wall', '#c8412f', x + 0.55, -1.28, 9.5 - i * 1.25, 1.35, 0.3, 1.18)
        text('glow', '#fff0c8', c, x + 0.55, -1.34, 9.72 - i * 1.25, 0.75, 'round')
    prism('glow', '#ffcf4a', [(x - 1.2, 11.1), (x + 2.6, 11.7), (x + 2.2, 11.2), (x + 2.9, 10.8)], -1.4, -1.2)
    board(x + 0.9, 3.2 - 0.9, 2.7, 0.8, 'VACANCY', '#1d3b40', '#7dffc0', 'narrow', -1.1)
    for i in range(int(w / 6)):
        lamp(3 + i * 6, -1, 2.6, '#ffbe74', 34)
        lamp(3 + i * 6, -1, 5.7, '#ffbe74', 34)
    lamp(x, -2.2, 7.4, '#ff8a5a', 80)


def theatre(w=16, wall='#e6d3ae', words='PALACE', film='DRIVE ALL NIGHT'):
    d, h = 13, 9.5
    box('wall', wall, w / 2, 0, 0, w, d, h)
    for i in range(7):
        q = abs(i - 3)
        box(
            'wall',
            mix(wall, '#ffffff', 0.35),
            w / 2 + (i - 3) * w * 0.12,
            -0.25 - 0.08 * (3 - q),
            3.5,
            w * 0.07,
            0.3,
            h - 2.6 + (3 - q) * 0.8,
        )
    box('wall', '#7c2a24', w / 2, -0.05, 0, w, 0.08, 2.9)
    for x in (0.16, 0.38, 0.62, 0.84):
        window(w * x, 0.2, 2.0, 2.4, '#d8b35c', 1, False, 'shop')
    box('wall', '#8f2a26', w / 2, -2.6, 3.1, w * 0.86, 2.7, 1.7)
    box('glow', '#fff4d8', w / 2, -2.68, 3.35, w * 0.8, 0.08, 1.15)
    text('wall', '#2a1c18', film, w / 2, -2.74, 3.62, 0.62, 'narrow', w=w * 0.7)
    for i in range(int(w * 1.6)):
        box('lampglass', '#ffd98a', w * 0.08 + i * w * 0.84 / int(w * 1.6), -2.72, 3.14, 0.12, 0.08, 0.12)
        box('lampglass', '#ffd98a', w * 0.08 + i * w * 0.84 / int(w * 1.6), -2.72, 4.62, 0.12, 0.08, 0.12)
    box('wall', '#8f2a26', w / 2, -1.2, 5.1, 1.7, 0.9, 8.2)
    for i, c in enumerate(words):
        text('glow', '#ffe9b0', c, w / 2, -1.26, 12.05 - i * 1.2, 0.85, 'round')
    neon([(w / 2 - 0.8, 5.2), (w / 2 - 0.8, 13.2), (w / 2 + 0.8, 13.2), (w / 2 + 0.8, 5.2)], '#ff4f6a', 0.06, -1.28)
    parapet(w, d, h, mix(wall, '#ffffff', 0.15))
    lamp(w / 2, -4.2, 3.0, '#ffdf9e', 200)
    lamp(w / 2 - 1.8, -2, 8.6, '#ff7a70', 130)
    lamp(w / 2 + 1.8, -2, 8.6, '#ff7a70', 130)


def fuel(w=22, col='#d9402f', words='GAS'):
    box('pave', '#a9a59a', w / 2, -2, 0, w, 14, 0.03)
    box('wall', '#efeade', w * 0.78, 6, 0, w * 0.42, 6, 3.8)
    box('wall', col, w * 0.78, 5.8, 3.2, w * 0.44, 0.3, 0.7)
    for x in (0.66, 0.8, 0.92):
        window(w * x, 0.6, 2.0, 2.0, '#5a5a58', 1, False, 'shop', 6)
    box('wall', '#f4f1e8', w * 0.34, 0, 4.7, w * 0.62, 7, 0.9)
    box('glow', col, w * 0.34, -0.06, 4.95, w * 0.62, 0.06, 0.4)
    for x in (0.12, 0.34, 0.56):
        pole('metal', '#e9e6dc', (w * x, 3, 0), (w * x, 3, 4.7), 0.16)
        box('wall', col, w * x, 1.4, 0.15, 0.8, 0.6, 1.5)
        box('wall', '#f4f1e8', w * x, 1.4, 1.65, 0.9, 0.7, 0.35)
        box('glow', '#cfe8ff', w * x, 1.36, 1.15, 0.5, 0.04, 0.35)
        box('lampglass', '#fffbe8', w * x, 0.8, 4.64, 1.5, 1.2, 0.06)
        lamp(w * x, 1.2, 4.2, '#f2f6ff', 130)
    auto(w * 0.23, 0.0, R.choice(PAINTS), 'van')
    pole('metal', '#d8d4c8', (-0.6, -0.8, 0), (-0.6, -0.8, 9), 0.16)
    board(-0.6, 6.6, 3.0, 2.3, words, col, '#ffffff', 'round', -0.9, 2)


def loft(w=14, floors=3, brick='#a85f45', words='LOFTS', d=12):
    h = 3.5 * floors + 0.6
    box('brick', brick, w / 2, 0, 0, w, d, h)
    n = max(3, int(w / 3.2))
    for f in range(floors):
        z = 0.5 + f * 3.5
        for i in range(n):
            x = w * (i + 0.5) / n
            if f == 0:
                window(x, 0.5, w / n - 0.9, 2.5, '#2e3133', 2, False, 'shop')
            else:
                window(x, z + 0.75, w / n - 1.2, 2.0, '#2e3133', 2, True, head=False)
                box('wall', '#d9c9ac', x, -0.12, z + 2.85, w / n - 0.8, 0.13, 0.28)
    board(w / 2, 3.25, w * 0.5, 0.75, words, '#23282b', '#ffd07a', 'narrow')
    for f in range(1, floors):  # fire escape
        z = 0.55 + 3.5 * f
        box('metal', '#2c2f31', w * 0.7, -1.05, z, 4.2, 1.0, 0.07)
        rail(w * 0.7 - 2.1, w * 0.7 + 2.1, z, -1.05, 0.9, '#2c2f31', 0.35)
        if f > 1:
            for s in (-0.35, 0.35):
                pole('metal', '#2c2f31', (w * 0.7 - 1.5, -0.6 + s, z - 3.5), (w * 0.7 + 1.2, -0.6 + s, z), 0.05, 4)
    box('wall', '#d9c9ac', w / 2, -0.35, h, w + 0.5, 0.6, 0.4)
    box('brick', brick, w / 2, -0.1, h + 0.4, w, d, 0.4)
    tank(w * 0.25, 4, h + 0.6, 0.9)
    lamp(w / 2, -1.6, 2.8, '#ffc27a', 70)


def bungalow(w=12, wall='#7fa7b8', roof='#8f7a68'):
    d, h = 9, 3.1
    box('board', wall, w / 2, 0, 0.5, w, d, h)
    box('brick', '#9a6a52', w / 2, -0.05, 0, w + 0.1, d, 0.55)
    o = 0.7
    prism(
        'roof',
        roof,
        [(-2.6, h + 0.35), (d / 2, h + 3.0), (d + o, h + 0.3), (d + o, h + 0.1), (-2.6, h + 0.12)],
        -o,
        w + o,
        'x',
    )
    prism('board', mix(wall, '#ffffff', 0.35), [(w * 0.5, h + 0.6), (w * 0.7, h + 2.3), (w * 0.9, h + 0.6)], -1.2, 3)
    prism(
        'roof',
        roof,
        [
            (w * 0.47, h + 0.55),
            (w * 0.7, h + 2.5),
            (w * 0.93, h + 0.55),
            (w * 0.93, h + 0.8),
            (w * 0.7, h + 2.78),
            (w * 0.47, h + 0.8),
        ],
        -1.5,
        3,
    )
    window(w * 0.7, h + 0.85, 1.0, 0.7, y=-1.2, sill=False)
    for x in (0.03, 0.34, 0.66, 0.97):
        box('wall', '#f4efe4', w * x, -2.3, 0.5, 0.26, 0.26, h - 0.15)
    box('board', '#b9a98c', w / 2, -2.5, 0.3, w, 2.6, 0.22)
    window(w * 0.2, 1.3, 2.0, 1.5)
    window(w * 0.8, 1.3, 2.0, 1.5)
    door(w * 0.5, 2.3, 1.1, '#b8452f', z=0.5)
    lamp(w * 0.5, -1.4, 2.7, '#ffbe74', 40)
