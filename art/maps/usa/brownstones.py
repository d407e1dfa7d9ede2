"""The streets of the great eastern city: brownstones, tenements with fire escapes, and what stands before them."""

from maps.kit import *

BRICKS = ['#a5573f', '#8f4a3a', '#b87a54', '#c9a67c', '#9a5f4c', '#d2c4a8']
BROWNS = ['#8a6654', '#775a4e', '#9c7860', '#9a5e50', '#b09a80']
IRON, FLOOR = '#25292c', 2.9


def bracketed_cornice(w, z, col):
    box('plain', col, w / 2, -0.1, z - 0.7, w, 0.3, 0.8)
    for x in np.linspace(0.2, w - 0.2, round(w / 1.1)):
        box('plain', mix(col, '#fff', 0.12), x, -0.45, z - 0.6, 0.22, 0.4, 0.6)
    box('plain', col, w / 2, -0.65, z, w + 0.2, 0.9, 0.28)


def fire_escape(x, z0, floors, w=4.0):
    for f in range(floors):
        z = z0 + f * FLOOR
        box('plain', IRON, x, -1, z, w, 1, 0.09)
        rail(x - w / 2, x + w / 2, z, -1, 0.85, IRON, 0.3)
        if f:
            for dz in (0, 0.6):
                pole('plain', IRON, (x - w * 0.3, -0.7, z - FLOOR + dz), (x + w * 0.3, -0.7, z + dz), 0.06, 4)
    for dx in (-0.2, 0.2):
        pole('plain', IRON, (x + w * 0.36 + dx, -1, z0 - 1.1), (x + w * 0.36 + dx, -1, z0), 0.035, 4)


def _flat_roof(w, d, h):
    box('wall', '#8a8682', w / 2, 0.3, h, w - 0.4, d - 0.5, 0.05)
    box('brick', '#8f5444', w - 0.5, d * 0.4, h, 0.7, 1.6, 1.1)


def brownstone(w=6.2):
    """Three storeys over a high stoop."""
    col, h = R.choice(BROWNS), 1.7 + 3 * FLOOR + 0.6
    trim = mix(col, '#d8b898', 0.2)
    box('wall', col, w / 2, 0, 0, w - 0.05, 9, h)
    box('stone', mix(col, '#000', 0.15), w / 2, -0.1, 0, w - 0.05, 0.1, 1.7)
    for f in range(3):
        for i in range(0 if f else 1, 3):
            window(w * (i + 0.5) / 3, 2.3 + f * FLOOR, 0.95, 1.7, trim, 0, head=True)
    x = w / 6
    door(x, 2.3, 1.1, '#3a261c', trim, z=1.7)
    prism('wall', trim, [(x - 0.95, 4.15), (x + 0.95, 4.15), (x, 4.75)], -0.4, 0)
    for i in range(7):
        box('wall', mix(trim, '#000', 0.25 * (i % 2)), x, -2.8 + i * 0.33, 0, 1.6, 2.8 - i * 0.33, 1.7 * (i + 1) / 7)
    for side in (-0.85, 0.85):
        line('plain', IRON, [(x + side, -2.8, 0), (x + side, -2.8, 1), (x + side, -0.5, 2.6)], 0.06)
    rail(x + 1, w, 0, -2.6, 0.9, IRON)
    bracketed_cornice(w, h, R.choice(['#3a3430', '#33463e', '#4a3428']))
    _flat_roof(w, 9, h)
    lamp(x, -1.3, 3.6, '#ffbe74', 26)


def tenement(w, floors, shop, mural=None):
    """Flats over a shop of (words, sign colour, letter colour, awning colour or None, face)."""
    words, col, ink, cloth, face_name = shop
    brick, h, d = R.choice(BRICKS), 3.9 + floors * FLOOR + 0.7, 10
    box('brick', brick, w / 2, 0, 0, w - 0.05, d, h)
    n = round(w / 2.3)
    for f in range(floors):
        for i in range(n):
            x, z = w * (i + 0.5) / n, 4.5 + f * FLOOR
            window(x, z, 1.0, 1.6, '#d9ccb4', 0, head=True)
            if R.random() < 0.14:
                box('plain', '#c9ccc8', x, -0.5, z, 0.7, 0.4, 0.45)
    fire_escape(w / 2, 4.3, floors, w / n * 1.9)
    box('wall', mix(col, '#202020', 0.6), w / 2, -0.1, 0, w - 0.1, 0.1, 3.8)
    window(w * 0.4, 0.5, w * 0.66, 2, '#2c2e30', 3, False, 'shop', -0.1)
    door(w * 0.87, 2.4, 1.1, '#33383c', '#2c2e30', -0.1)
    board(w / 2, 2.9, w * 0.88, 0.95, words, col, ink, face_name, -0.1)
    if cloth:
        awning(w * 0.4, w * 0.72, 2.85, cloth, y=-0.1, drop=0.45)
        for x in np.arange(1, w * 0.7, 0.9):
            box('board', '#a9845a', x, -1.2, 0, 0.8, 0.7, 0.65)
            box('grass', R.choice(['#e8862c', '#d8402e', '#7aa83c', '#f0cc44']), x, -1.15, 0.65, 0.7, 0.6, 0.2)
    bracketed_cornice(w, h, R.choice(['#3f5f52', '#3a3430', '#c9bca0', '#6a3a30']))
    _flat_roof(w, d, h)
    if floors < 4:
        tank(w * R.uniform(0.3, 0.7), 4, h, 0.85)
    if mural:
        with at(w, rz=90):
            plate('brick', '#2f4f5a', d / 2, -0.03, h - 5.5, d * 0.8, 4)
            text('wall', '#ecdfc0', mural, d / 2, -0.06, h - 4.4, 1.8, 'slab', w=d * 0.7)
    lamp(w / 2, -2.2, 2.2, '#ffcf8a', 70)


def flag(x, z, y=-0.2):
    """Stars and stripes on a staff that leans out from a wall."""
    pole('plain', '#d8d4c8', (x, y, z), (x, y - 1, z + 2.6), 0.04)
    for i in range(7):
        plate('plain', '#f6f2ea' if i % 2 else '#c02f34', x + 1.1, y - 1, z + 1.2 + i * 0.19, 2.2, 0.19)
    plate('plain', '#27407a', x + 0.45, y - 1.02, z + 1.77, 0.9, 0.76)


def firehouse(w=10):
    box('brick', '#a04a38', w / 2, 0, 0, w, 10, 8.6)
    box('stone', '#d2c8b4', w / 2, -0.15, 0, w, 0.2, 4.7)
    for x in (w * 0.27, w * 0.73):
        prism('board', '#c0302a', [(x + 1.6, 0), *arc(x, 2.6, 1.6, rz=1.1), (x - 1.6, 0)], -0.2, 0)
        window(x, 1.9, 2.4, 0.6, '#c0302a', 3, False, 'shop', -0.2)
        window(x, 5.5, 2.2, 1.7, '#d9ccb4', 2, head=True)
    text('plain', '#3a2a22', 'ENGINE 47', w / 2, -0.2, 3.95, 0.5, 'slab')
    bracketed_cornice(w, 8.6, '#d2c8b4')
    flag(w / 2, 5.4)
    lamp(w / 2, -1.8, 3.4, '#ff8a6a', 80)


def subway_stairs(x, y):
    green = '#2c5a44'
    rail(x - 2, x + 2, 0, y, 1.1, green, 0.18)
    board(x, 1.15, 3, 0.6, 'Subway', '#1c1e20', '#ffffff', y=y)
    for dx in (-2, 2):
        pole('metal', green, (x + dx, y, 0), (x + dx, y, 2.5), 0.09)
        lathe('glow', '#8fe8a8', arc(0, 2.7, 0.27, -90, 90, 6), x + dx, y)
    lamp(x, y - 1, 2, '#c8ffd8', 24)


def food_cart(x, y):
    box('metal', '#cfd4d6', x, y, 0.35, 2, 0.9, 0.9)
    board(x, 0.6, 1.8, 0.45, 'HOT DOGS', '#f2c230', '#b02820', 'narrow', y)
    for dx in (-0.6, 0.6):
        pole('plain', '#222', (x + dx, y, 0.25), (x + dx, y - 0.1, 0.25), 0.25, 10)
    parasol(x, y + 0.4, 1.4, '#f2c230', '#2f62b0')


def cab(x, y):
    """It faces left."""
    auto(x, y, '#f6bc1c', 'sedan', True)
    for i in range(16):
        plate('plain', '#1c1c1c' if i % 2 else '#f6f2e6', x - 0.9 + i * 0.13, y - 0.02, 0.8, 0.13, 0.12)
    box('glow', '#fff0b8', x + 0.1, y + 0.6, 1.46, 0.6, 0.4, 0.2)
    plate('lampglass', '#fff6dc', x - 2.16, y - 0.05, 0.68, 0.2, 0.16)
    plate('glow', '#ff3020', x + 2.18, y - 0.05, 0.72, 0.18, 0.16)
