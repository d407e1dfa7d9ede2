"""Parts of houses, and two plain ones. A house stands on x = 0 to w with its front wall at y = 0."""

from maps.kit.colours import mix
from maps.kit.shapes import R, at, box, lamp, lathe, pole, prism, text


def window(x, z, w, h, frame='#f3eee2', bars=1, sill=True, kind='glass', y=0, shut=None, head=False):
    """x: middle, z: lower edge"""
    box('wall', frame, x, y - 0.07, z - 0.09, w + 0.2, 0.07, h + 0.18)
    box(kind, '#ffffff', x, y - 0.09, z, w, 0.03, h)
    for i in range(1, bars + 1):
        box('wall', frame, x - w / 2 + w * i / (bars + 1), y - 0.13, z, 0.07, 0.05, h)
    if h > 1.2 and bars:
        box('wall', frame, x, y - 0.13, z + h * 0.55, w, 0.05, 0.07)
    if sill:
        box('wall', mix(frame, '#9a9284', 0.25), x, y - 0.24, z - 0.2, w + 0.4, 0.26, 0.12)
    if head:
        box('wall', frame, x, y - 0.2, z + h + 0.12, w + 0.5, 0.22, 0.16)
    if shut:
        for s in (-1, 1):
            box('board', shut, x + s * (w / 2 + 0.1 + w * 0.24), y - 0.1, z - 0.05, w * 0.45, 0.09, h + 0.1)


def door(x, h=2.2, w=1.05, col='#7a3b2a', frame='#f3eee2', y=0, z=0):
    box('wall', frame, x, y - 0.08, z, w + 0.24, 0.08, h + 0.14)
    box('wall', col, x, y - 0.11, z, w, 0.05, h)
    box('glass', '#ffffff', x, y - 0.13, z + h * 0.55, w * 0.62, 0.03, h * 0.36)


def awning(x, w, z, col, col2='#f6f0e0', out=1.3, drop=0.65, y=0, n=None):
    """Striped cloth over a shop window"""
    n = n or max(3, int(w / 0.5)) | 1
    for i in range(n):
        a, b = x - w / 2 + w * i / n, x - w / 2 + w * (i + 1) / n
        c = col if i % 2 == 0 else col2
        prism(
            'wall',
            c,
            [
                (y, z),
                (y - out, z - drop),
                (y - out, z - drop - 0.28),
                (y - out + 0.04, z - drop - 0.28),
                (y - out + 0.04, z - drop - 0.05),
                (y, z - 0.08),
            ],
            a,
            b,
            'x',
        )


def rail(x0, x1, z, y=-1.2, h=1.0, col='#2d3236', gap=0.22):
    for q in (z + h, z + 0.08):
        box('metal', col, (x0 + x1) / 2, y, q - 0.05, x1 - x0, 0.05, 0.06)
    n = int((x1 - x0) / gap)
    for i in range(n + 1):
        box('metal', col, x0 + (x1 - x0) * i / n, y, z, 0.035, 0.035, h)


def board(x, z, w, h, words, col='#b83227', ink='#fff6e0', face='sans', y=0, lit=True, d=0.16, rim=None):
    """Sign plate with raised letters that shine at night"""
    box('wall', rim or mix(col, '#000000', 0.35), x, y - d, z - 0.06, w + 0.12, d, h + 0.12)
    box('glow' if lit == 2 else 'wall', col, x, y - d - 0.03, z, w, 0.03, h)
    text('glow' if lit else 'wall', ink, words, x, y - d - 0.06, z + h * 0.24, h * 0.52, face, w=w * 0.86)


def neon(pts, col, r=0.05, y=-0.3):
    for a, b in zip(pts, pts[1:]):
        pole('glow', col, (a[0], y, a[1]), (b[0], y, b[1]), r, 5)


def aircon(x, y, z, s=1.0):
    box('metal', '#b9bcba', x, y, z, 1.7 * s, 1.1, 1.0 * s)
    lathe('metal', '#6e7476', [(0.38 * s, 0), (0.38 * s, 0.12), (0, 0.12)], x, y + 0.5, z + s, 10)
    box('wall', '#5a5f60', x - 0.35 * s, y - 0.02, z + 0.2 * s, 0.7 * s, 0.03, 0.6 * s)


def tank(x, y, z, s=1.0):
    for a in (-0.8, 0.8):
        for b in (-0.6, 0.6):
            pole('metal', '#4c443d', (x + a * s, y + b, z), (x + a * 0.9 * s, y + b, z + 1.8 * s), 0.07)
    lathe('board', '#8a6748', [(1.05 * s, 1.7 * s), (1.05 * s, 3.7 * s), (0, 4.6 * s)], x, y, z, 14)


def parapet(w, d, h, col, top=0.45):
    box('wall', col, w / 2, -0.16, h, w + 0.3, 0.3, top)
    box('wall', col, 0.0, 0, h, 0.3, d, top)
    box('wall', col, w, 0, h, 0.3, d, top)
    box('wall', mix(col, '#ffffff', 0.3), w / 2, -0.26, h + top, w + 0.5, 0.45, 0.14)


def billboard(x, z, w, h, col, col2, words, face='sans', y=2):
    """Hoarding on legs, with lamps that light it at night"""
    for s in (-0.38, 0, 0.38):
        pole('metal', '#4d5356', (x + s * w, y + 0.3, z), (x + s * w, y + 0.3, z + 2), 0.09)
    box('metal', '#3c4245', x, y, z + 1.2, w + 0.4, 0.3, h + 0.4)
    box('wall', col, x, y - 0.05, z + 1.4, w, 0.05, h)
    prism(
        'wall',
        col2,
        [(x - w / 2, z + 1.4), (x + w * 0.1, z + 1.4), (x - w * 0.12, z + 1.4 + h), (x - w / 2, z + 1.4 + h)],
        y - 0.08,
        y - 0.05,
    )
    text('wall', '#ffffff', words, x + w * 0.08, y - 0.1, z + 1.4 + h * 0.36, h * 0.34, face, w=w * 0.8)
    for s in (-0.3, 0.3):
        lamp(x + s * w, y - 1.6, z + 1.1, '#fff0d0', 70)


def shops(w, names, wall='#e9d9b8', h=4.6, d=11, brick='wall', up=0):
    """Row of small shops; names: (words, sign colour, letter colour, awning colour or None, face)"""
    box(brick, wall, w / 2, 0, 0, w, d, h + up * 3.3)
    n = len(names)
    b = w / n
    for i, (words, col, ink, aw, face) in enumerate(names):
        x = b * (i + 0.5)
        box('wall', mix(wall, '#4a4038', 0.5), x, -0.05, 0, b - 0.5, 0.06, 0.5)
        window(x - b * 0.13, 0.55, b * 0.56, 2.3, '#39352f', 2, False, 'shop')
        door(x + b * 0.32, 2.75, min(1.15, b * 0.22), R.choice(['#8a2f25', '#1f5d5a', '#31506e', '#3b3a38']), '#39352f')
        if aw:
            awning(x, b - 0.5, 3.45, aw)
        board(x, 3.5, b * 0.74, 0.85, words, col, ink, face)
        for s in (0, 1):
            box(brick, mix(wall, '#ffffff', 0.15), b * (i + s), -0.14, 0, 0.42, 0.16, h)
        lamp(x, -1.6, 2.6, '#ffcf8a', 50)
    H = h
    for f in range(up):
        k = max(2, int(w / 2.9))
        for i in range(k):
            window(w * (i + 0.5) / k, H + 0.85, 1.25, 1.7, head=True, shut=None)
        box('wall', mix(wall, '#ffffff', 0.3), w / 2, -0.2, H, w + 0.2, 0.24, 0.22)
        H += 3.3
    parapet(w, d, H, mix(wall, '#ffffff', 0.12))
    for _ in range(int(w / 7) + 1):
        aircon(R.uniform(1.5, w - 1.5), R.uniform(2, d - 2), H, R.uniform(0.8, 1.1))


def tower(w, d, h, wall='#c9c2b4', glass=0.6, floor=3.4, step=None, kind='wall'):
    """High-rise: bands or a grid of windows"""
    box(kind, wall, w / 2, 0, 0, w, d, h)
    n, m = max(2, int(w / 3.6)), int(h / floor)
    for f in range(m):
        z = f * floor + floor * 0.28
        if glass > 0.8:
            box('glass', '#fff', w / 2, -0.08, z - 0.2, w - 0.5, 0.08, floor * 0.8)
            for i in range(1, n):
                box('wall', wall, w * i / n, -0.14, z - 0.2, 0.18, 0.06, floor * 0.8)
        else:
            for i in range(n):
                box('glass', '#ffffff', w * (i + 0.5) / n, -0.06, z, w / n * glass, 0.06, floor * 0.55)
        k = max(2, int(d / 4))
        for i in range(k):
            box(
                'glass',
                '#ffffff',
                w + 0.04,
                d * (i + 0.5) / k - d / k * glass / 2,
                z,
                0.06,
                d / k * glass,
                floor * 0.55,
            )
    box('wall', mix(wall, '#ffffff', 0.25), w / 2, -0.25, h, w + 0.5, d + 0.4, 0.5)
    if step:
        with at(w * (1 - step) / 2, d * 0.15, h + 0.4):
            tower(w * step, d * 0.7, h * 0.22, wall, glass, floor)
    else:
        aircon(w * 0.3, d * 0.3, h + 0.5, 1.4)
