"""Churches, castles and villages, for the middle and far distance."""

from maps.kit import *

SLATE, TILES, COPPER = '#747c8a', '#b8664a', '#6a9c88'
PLASTER = ['#f6f0e2', '#f6f0e2', '#f0e2c2', '#f8f6f0', '#f8f6f0', '#ecd8b0', '#e8ccc0', '#dfe2d4']


def half_timbered(w, floors, wall, roof, beams='#5c3a2c', d=9):
    """A steep gable to the road, beams over plaster."""
    h, rise, n = floors * 2.8, w * 0.68, max(3, round(w / 1.7))
    box('wall', wall, w / 2, 0, -3, w, d, h + 3)
    gabled(w, d, h, rise, roof, wall)
    for f in range(1, floors + 1):
        box('plain', beams, w / 2, -0.1, f * 2.8 - 0.15, w, 0.1, 0.3)
    for i, x in enumerate(np.linspace(0.1, w - 0.1, n + 1)):
        box('plain', beams, x, -0.08, 2.8, 0.22, 0.1, h - 2.8 + rise * (1 - abs(2 * x / w - 1)))
        for f in range(floors) if i < n else ():
            if f and i in (0, n - 1):
                ends = (x, x + w / n) if i else (x + w / n, x)
                pole('plain', beams, (ends[0], -0.05, f * 2.8 + 2.8), (ends[1], -0.05, f * 2.8), 0.12, 4)
            else:
                window(x + w / n / 2, f * 2.8 + 0.9, 0.85, 1.25, sill=False)
    box('plain', beams, w / 2, -0.1, h + rise * 0.45, w * 0.55, 0.1, 0.26)


def village_houses(roofs, framed=0.0, n=14):
    """Models round the origin; `framed` is the share with timber frames."""

    def house():
        w, wall, roof = R.uniform(7, 11), R.choice(PLASTER), R.choice(roofs)
        with at(-w / 2):
            if R.random() < framed:
                half_timbered(w * 0.85, R.choice([2, 3]), wall, roof, R.choice(['#5c3a2c', '#8f3a2c']))
            else:
                cottage(w, 8, R.choice([3.6, 6.2, 6.2]), wall, roof, 0.55, R.random() < 0.45, bay=2.4, floor=2.8)

    return [model(house) for _ in range(n)]


def lancet(x, y, z, w, h, kind='pane', col='#3a4454'):
    face(
        kind,
        col,
        (x - w / 2, y, z),
        (x + w / 2, y, z),
        (x + w / 2, y, z + h - w),
        (x, y, z + h),
        (x - w / 2, y, z + h - w),
    )


def clock(x, y, z, r, dial='#f6f0dc', hands='#30343a'):
    prism('mirror', dial, arc(x, z, r, 0, 360, 14), y - 0.12, y)
    line('plain', hands, [(x, y - 0.2, z + r * 0.8), (x, y - 0.2, z), (x + r * 0.5, y - 0.2, z - r * 0.25)], r * 0.09)


def onion(r, z, col=COPPER, x=0.0, y=0.0):
    shape = [
        (0.8, 0),
        (1.1, 0.35),
        (1.2, 0.75),
        (1, 1.2),
        (0.5, 1.6),
        (0.2, 1.95),
        (0.3, 2.2),
        (0.08, 2.55),
        (0.02, 3.4),
    ]
    lathe('wall', col, [(r * a, r * b) for a, b in shape], x, y, z, 14)


def church(wall='#f6f2e6', roof=TILES, cap=SLATE, bulb=False, trim='#d8c8a0', h=17):
    """A tower on x = 0 under a spire or an onion, and a nave to its right."""
    with at(2.5, 0.5):
        box('wall', wall, 8, 0, -3, 16, 8, 10.5)
        pitched(16, 8, 7.5, 5, roof, wall)
        for x in (2.6, 6.2, 9.8, 13.4):
            lancet(x, -0.04, 2.1, 1.7, 4.3, 'plain', trim)
            lancet(x, -0.08, 2.4, 1.1, 3.6, 'glass')
    box('wall', wall, 0, -0.5, -3, 5, 5, h + 3)
    for x in (-2.3, 2.3):
        box('plain', trim, x, -0.6, -3, 0.55, 0.3, h + 3)
    for z in (h * 0.45, h):
        box('plain', trim, 0, -0.75, z, 5.5, 5.5, 0.35)
    for x in (-0.7, 0.7):
        lancet(x, -0.55, h - 3, 0.9, 2.3, 'plain')
    clock(0, -0.5, h * 0.64, 1.25)
    door(0, 2.8, 1.6, '#6a4430', trim, -0.5)
    if bulb:
        lathe('wall', wall, [(2.3, 0), (2.3, 1.6)], 0, 2, h, 8)
        onion(2.5, h + 1.6, cap, 0, 2)
    else:
        spire(5, 12, cap, h + 0.3, 0, -0.5)
    lamp(-1, -8, h * 0.5, '#ffd9a0', 900, 1)


def battlements(x, y, z, w, d, col):
    box('stone', col, x, y - 0.4, z - 0.8, w + 0.8, d + 0.8, 1.4)
    for u in np.linspace(-w / 2, w / 2, max(2, round(w / 2)) + 1):
        for v in (y - 0.4, y + d - 0.2):
            box('stone', col, x + u, v, z + 0.6, 1, 0.6, 1)


def round_tower(x, y, r, h, wall, cap=None, kind='stone', foot=-12):
    """Under a pointed cap of that colour, or with battlements."""
    lathe(
        kind,
        wall,
        [(r * 0.3, foot - r * 1.5), (r, foot), (r, h - r), (r * 1.18, h - r * 0.6), (r * 1.18, h), (0, h)],
        x,
        y,
        n=14,
    )
    if cap:
        lathe('roof', cap, [(r * 1.35, 0), (r * 0.7, r * 1.3), (0.06, r * 3.4), (0.03, r * 4)], x, y, h, 14)
    for p, q in () if cap else arc(x, y, r * 1.08, 0, 360, 9):
        box(kind, wall, p, q - r * 0.12, h, r * 0.36, r * 0.24, r * 0.36)
    for z in np.arange(max(foot, 0) + 2, h - r - 1, 5):
        lancet(x + r * 0.15, y - r - 0.05, z, 0.7, 1.7)


def castle(stone='#c2b6a2', plaster='#eee2c8'):
    """A keep, a hall and a ring wall, about 56 m wide round the origin."""
    for x, y, w, h in ((0, -8, 48, 5), (-20, -13, 22, -1.5)):
        box('stone', stone, x, y, -16, w, 18, h + 16)
        battlements(x, y, h, w, 18, stone)
    round_tower(-24, -8, 2.8, 10, stone, SLATE)
    round_tower(24, -8, 3, 9, stone)
    round_tower(-31, -13, 2, 2, stone, SLATE)
    with at(-2, -3):
        cottage(20, 9, 15, plaster, SLATE, 0.75, bay=3.2, floor=3.6, share=(0.32, 0.42))
    with at(-18, -4):
        half_timbered(8, 4, plaster, SLATE, '#8f3a2c')
    for x in (-2, 18):
        round_tower(x, -3, 1.3, 17, plaster, SLATE, 'wall', 11)
    box('stone', stone, -6.5, 1, 0, 7.5, 7.5, 25)
    battlements(-6.5, 1, 25, 7.5, 7.5, stone)
    round_tower(-6.5, 4.7, 2.3, 32, plaster, kind='wall', foot=24)
    pole('plain', '#555', (-6.5, 4.7, 32), (-6.5, 4.7, 37), 0.1)
    for i, col in enumerate(('#f0c030', '#c8302a')):
        plate('plain', col, -4.9, 4.7, 35 + i, 3.2, 1)
    for x, z in ((-18, 3), (12, 4), (-6, 20)):
        lamp(x, -22 + z * 0.5, z, '#ffc888', 2600, 2)


def ruin(stone='#c9b49c'):
    """A round keep, and the roofless wall of a hall with the sky in its windows."""
    box('stone', stone, 0, -8, -14, 46, 16, 17)
    battlements(0, -8, 3, 46, 16, stone)
    round_tower(-13, 0, 4.4, 27, stone)
    round_tower(22, -8, 2.6, 8, stone, TILES)
    for i, h in enumerate((13, 17, 21, 18, 12, 8)):
        x = -5 + i * 4
        box('stone', stone, x, -2, 0, 2.2, 1.5, h)
        for z in np.arange(3, h - 3, 5.5):
            box('stone', stone, x + 2, -2, z, 2, 1.5, 2.8)
    for x in (-14, 8):
        lamp(x, -18, 10, '#ffc888', 3000, 2)


def _pinnacle(x, y, z, w, h, col):
    box('crag', col, x, y - w / 2, z - h, w, w, h)
    taper('plain', col, x, y - w / 2, z, w, w, w * 4.5)


def _gothic_tower(stone):
    """157 m; round the origin."""
    for w, low, high in ((25, 0, 48), (22, 48, 76), (16, 76, 100)):
        box('crag', stone, 0, -w / 2, low, w, w, high - low)
        for turn in (0, -90, 90):
            with at(rz=turn):
                box('plain', mix(stone, '#fff', 0.12), 0, -w / 2 - 0.8, high - 1.5, w, 1, 1.5)
                for z in np.arange(low + 3, high - 15, 23):
                    for x in (-w * 0.2, w * 0.2):
                        lancet(x, -w / 2 - 0.2, z, w * 0.2, 19, 'plain', '#2c3038')
                for x in (-w / 2, 0, w / 2):
                    _pinnacle(x, -w / 2, high, 3 if x else 1.4, high - low, stone)
    lathe('crag', stone, [(8.4, 100), (0.6, 152), (1.8, 153), (0, 157)], n=8)
    for z in np.arange(103, 150, 3.4):
        for x, y in arc(0, 0, 8.9 - (z - 100) * 0.15, 0, 315, 7):
            box('plain', stone, x, y - 0.5, z, 1, 1, 1.2)


def cathedral():
    """Dark gothic stone with twin spires. It stands askew, so that both show with the nave to their right."""
    stone, lead = '#8a8276', '#8f9aa4'
    with at(rz=52):
        for y in (-19, 19):
            with at(0, y):
                _gothic_tower(stone)
        box('crag', stone, 76, -24, 0, 140, 48, 22)
        with at(-9, -8):
            box('crag', stone, 76, 0, 0, 152, 16, 47)
            pitched(152, 16, 47, 15, lead, stone)
        with at(-9.3, 0, rz=-90):
            lancet(0, 0, 24, 8, 22, 'glow', '#6a6a80')
        with at(74, -36):
            box('crag', stone, 9, 0, 0, 18, 72, 47)
            gabled(18, 72, 47, 15, lead, stone)
            lancet(9, -0.3, 18, 9, 26, 'plain', '#2c3038')
        for x in np.arange(18, 148, 9.2):
            _pinnacle(x, -24, 36, 2.4, 36, stone)
            _pinnacle(x, -8.5, 49, 1.6, 28, stone)
            pole('plain', stone, (x, -24, 29), (x, -8, 41), 0.8, 4)
            lancet(x + 4.6, -8.3, 26, 5, 18, 'plain', '#2c3038')
            lancet(x + 4.6, -24.3, 4, 5, 15)
        lathe('plain', lead, [(3, 58), (2.6, 76), (0, 106)], 83, 0, n=8)
    for x, y, z in ((-25, -55, 65), (-10, -55, 120), (70, 10, 48)):
        lamp(x, y, z, '#e4f4e0', 1.1e5, 8)


def radio_tower(h):
    with at(s=h):
        lathe(
            'plain',
            '#dcdcd6',
            [
                (0.028, 0),
                (0.014, 0.6),
                (0.075, 0.64),
                (0.08, 0.665),
                (0.014, 0.68),
                (0.013, 0.72),
                (0.045, 0.725),
                (0.012, 0.74),
                (0.009, 0.84),
            ],
            n=16,
        )
        lathe('glow', '#5f88b0', [(0.079, 0.643), (0.082, 0.657)], n=16)
        for i in range(4):
            pole('plain', '#f4f0e8' if i % 2 else '#c8503c', (0, 0, 0.84 + 0.04 * i), (0, 0, 0.88 + 0.04 * i), 0.005, 4)
        beacon(0, 0, 0.99, 0.01)


def barge():
    """A long low freighter with its wheelhouse at the stern."""
    hull(62, 9, 1.6, R.choice(['#26303a', '#7a2c28', '#24485e']), sheer=0.7)
    for x in np.arange(-15, 22, 6):
        taper('grass', R.choice(['#3a3a3e', '#3a3a3e', '#b9a078']), x, 1, 1.6, 7.5, 7, 2, 1.5, 1)
    for x, z, w in ((-29, 1.6, 9), (-25, 4.2, 4.4)):
        with at(x, 1, z):
            block(w, 6, 2.6, '#f6f4ee', bay=1.6, floor=2, share=(0.7, 0.5))
    lamp(-20, -2, 5, watt=120)


def river_steamer():
    hull(56, 9, 1.8, '#f4f2ec')
    box('plain', '#b8302a', -1, -0.1, 0.2, 46, 0.3, 0.45)
    for x, z, w in ((-23, 1.8, 42), (-17, 4.5, 30)):
        with at(x, 0.6, z):
            box('plain', '#f8f6f0', w / 2, 0, 0, w, 7.6, 2.5)
            box('plain', '#f8f6f0', w / 2 - 1, -0.5, 2.5, w + 4, 8.6, 0.2)
            for u in np.arange(1.4, w - 1, 2.2):
                plate('shop', '#fff', u, -0.05, 0.9, 1.6, 1.1)
    pole('plain', '#e8b838', (-2, 4, 7), (-2.8, 4, 11), 1, 10)
    for p in sagging((-26, 3, 5), (8, 3, 12), 1.5, 14) + sagging((8, 3, 12), (27, 3, 3), 0.8, 8):
        plate('spark', '#ffe0a0', *p, 0.4, 0.4)
    pole('plain', '#ddd', (8, 3, 7), (8, 3, 12), 0.12)
