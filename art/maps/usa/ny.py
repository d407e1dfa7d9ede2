"""The great eastern city: a wall of towers with two spires, a stone bridge, water tanks, fire escapes, yellow cabs."""

from maps.kit import *
from maps.usa.boulevard import diner, theatre
from maps.usa.brownstones import *
from maps.usa.towers import *

SHOPS = [
    ('DELI & GROCERY', '#f2c230', '#b02820', '#2f7a4a', 'sans'),
    ('PIZZA  99¢', '#b8302a', '#ffffff', None, 'slab'),
    ('BAGELS', '#24405e', '#ffe2a0', '#3f6fa8', 'round'),
    ('JAZZ CLUB', '#1c1e2c', '#7ad0ff', None, 'round'),
    ('HARDWARE', '#2f5a48', '#fff2d8', None, 'narrow'),
    ('LAUNDROMAT', '#e8e6dc', '#2a62b0', None, 'sans'),
    ('FRUIT MARKET', '#2f6a3a', '#ffffff', '#c8362b', 'slab'),
    ('PAWN & LOAN', '#22262a', '#ffd25a', None, 'slab'),
    ('NOODLES', '#a82c28', '#ffe08a', None, 'round'),
    ('Tailor', '#3a2c24', '#f6e2b8', None, 'script'),
    ('COFFEE SHOP', '#7a3428', '#ffe9c8', '#7a3428', 'narrow'),
]


def ball_court(w):
    box('pave', '#5f7f78', w / 2, -1, 0, w, 9, 0.05)
    for x in np.linspace(0, w, round(w / 3) + 1):
        pole('plain', '#4a5256', (x, -1, 0), (x, -1, 3), 0.05)
    rail(0, w, 0, -1, 3, '#5a6266', 1.5)
    wall(0, w, 8, 2.6, '#a5674c', kind='brick')
    text('plain', '#9fe8e0', 'Uptown', w * 0.45, 7.9, 0.8, 1.5, 'script')
    pole('plain', '#555', (w * 0.8, 5, 0), (w * 0.8, 5, 3.6), 0.08)
    plate('plain', '#f4f2ec', w * 0.8, 4.8, 3, 1.7, 1.1)
    lathe('plain', '#e8642c', [(0.15, -0.3), (0.3, 0)], w * 0.8, 4.4, 3.1)
    lamp_post(1, 2, 5)


def near(L):
    """Two tiles of blocks, each standing free, with low things between them that let the skyline through."""
    box('pave', '#b2aea6', L / 2, -3, -4, L, 7, 4)
    trees, wares = [broad(1, 8, '#6f9a44'), broad(2, 9, '#d09a3c'), broad(4, 7.5, '#c0682f')], rounds(SHOPS)
    hedge = [shrub(1, 1.3), shrub(2, 1.1, '#6f8f40')]

    def garden(w):
        box('grass', '#6a8c46', w / 2, -1, -1, w, 8, 1.1)
        rail(0, w, 0, -1.1, 1.2, IRON, 0.25)
        for x in np.arange(1, w - 1, 1.7):
            plant(hedge, x, R.uniform(3, 6))
        plant(trees, w * 0.3, 3)
        bench(w * 0.6, -2)
        lamp_post(w * 0.8, -1.6, 4)

    def terrace(n):
        return [(6.2, brownstone)] * n

    def flats(*floors, mural=None):
        return [(R.choice([9.5, 11]), lambda w, f=f: tenement(w, f, next(wares), mural)) for f in floors]

    tiles = [
        [
            *flats(3, 2, 4, mural='ICE CO.'),
            (26, garden),
            *terrace(6),
            (22, ball_court),
            *flats(2, 3),
            (10, firehouse),
            *flats(3),
        ]
        + [
            (5, None),
            (18, lambda w: diner(w - 1, '#b9c0c4', 'Skyline')),
            (24, garden),
            *terrace(4),
            *flats(3, 2, mural='SODA'),
            (20, garden),
            *flats(2, 3),
        ],
        [
            *terrace(5),
            (28, garden),
            *flats(2, 4, 3),
            (17, lambda w: theatre(w, '#d8c8a8', 'LYRIC', 'THE BIG CITY MUSICAL')),
        ]
        + [
            *flats(3, mural='HOTEL'),
            (30, garden),
            *terrace(3),
            *flats(2),
            (20, ball_court),
            *flats(3, 2, 3, mural='PIANOS'),
            (18, garden),
            *terrace(3),
        ],
    ]
    for i, lots in enumerate(tiles):
        x, end = i * L / 2 + 2, (i + 1) * L / 2 - 7
        for w, make in [*lots, (end - x - sum(w for w, _ in lots), garden)]:
            if make and w > 5:
                with at(x, 4.5):
                    make(w)
            x += w
        for f in (0.13, 0.62):
            subway_stairs((i + f) * L / 2, 0.5)
            food_cart((i + f + 0.2) * L / 2, 0.5)
        for x, y, _ in spots(level(), 34, (i * L / 2 + 3, end), (0, 2)):
            with at(x, y):
                R.choices((walker, lambda: hydrant(0, 0)), (6, 1))[0]()


def midrise(w, h):
    """Brick or stone with a water tank on top."""
    col = R.choice(BRICKS + STONES[:3])
    block(w, 16, h, col, cellar=2, bay=2.6, floor=3.1, share=(0.48, 0.56))
    for z in (4, h - 3.4, h):
        box('plain', mix(col, '#f4ecd8', 0.5), w / 2, -0.35, z, w + 0.6, 16.6, 0.45)
    if R.random() < 0.45:
        with at(w * 0.18, 3, h):
            midrise(w * 0.64, R.uniform(6.6, 10)) if w > 15 else tank(w * 0.3, 2, 0, 1.3)
    else:
        tank(w * R.uniform(0.25, 0.75), 4, h, 1.4)


def middle(L):
    """Blocks of middling height that sink towards the river at both ends."""
    box('plain', '#77767a', L / 2, -10, -6, L, 60, 6)
    for row, y in enumerate((90, 48, 6)):
        x = 8
        while x < L - 52:
            w = R.uniform(13, 23)
            swell = min(1, x / 110 + 0.3, (L - x) / 150 + 0.1) * (0.72 + 0.28 * math.sin(x / 38 + row))
            with at(x, y):
                midrise(w, max(7, R.uniform(0.6, 1) * swell * (36, 30, 22)[row]))
            x += w + R.choice([0.2, 0.2, 0.2, 7])
    scatter([puff(1, 9), puff(2, 8, '#c9943c')], level(), 70, (8, L - 10), (-4, 1))
    for x in np.arange(10, L - 10, 17):
        street_light(x, -3)


def tiered_spire(h):
    """The tallest of the old towers: shoulder upon shoulder, then a mast."""
    w = h * 0.22
    stepped(w, h * 0.8, '#ddd2bc', ((1, 0.16), (0.78, 0.14), (0.6, 0.56), (0.47, 0.09), (0.33, 0.05)))
    lathe(
        'metal',
        '#c9ced2',
        [(w * 0.1, 0), (w * 0.055, h * 0.03), (w * 0.05, h * 0.1), (1, h * 0.12), (0.4, h * 0.2)],
        w / 2,
        w * 0.45,
        h * 0.8,
    )
    for z, col in ((0.72, '#ffe6b8'), (0.84, '#ff9ac0')):
        lamp(w / 2, -w * 0.15, h * z, col, h * h * 0.4, 4)


def crowned_spire(h):
    """Arches of steel, each smaller than the last, under a needle."""
    w = h * 0.15
    stepped(w, h * 0.7, '#d6d4cc', ((1, 0.3), (0.74, 0.7)))
    for i in range(6):
        r, z, y = w * 0.37 * (1 - i / 6.6), h * (0.7 + 0.031 * i), w * (0.12 + 0.05 * i)
        prism(
            'metal', '#dfe6ea', [(w / 2 + r, z - 4), *arc(w / 2, z, r, rz=h * 0.055), (w / 2 - r, z - 4)], y, y + 2 * r
        )
        for p, q in arc(w / 2, z, r * 0.75, 20, 160, 4, h * 0.042):
            plate('spark', '#fff4dc', p, y - 0.2, q - 1, 1, 2)
    pole('metal', '#dfe6ea', (w / 2, w * 0.45, h * 0.88), (w / 2, w * 0.45, h), 1.5, 5, 0.3)


def glass_obelisk(h):
    w, top = h * 0.15, h * 0.82
    face('pane', '#6f9cc0', (0, 0, 0), (w, 0, 0), (w / 2, 0, top))
    face('plain', '#a9cce4', (0, 0, 0), (w / 2, 0, top), (w * 0.08, w / 2, top))
    face('plain', '#5f84a8', (w, 0, 0), (w * 0.92, w / 2, top), (w / 2, 0, top))
    for z in np.arange(0, top - 20, 5.5):
        with at(w / 2 * z / top, -0.3):
            panes(w * (1 - z / top), z, z + 5.5, 6, 5, (0.95, 0.8), '#6f9cc0')
    pole('metal', '#dfe6ea', (w / 2, w / 3, top), (w / 2, w / 3, h), 1.4, 5, 0.4)
    beacon(w / 2, w / 3, h - 2, 2.2)


def statue(h):
    """A green figure with a torch on a stone pedestal, on an islet of her own."""
    green = '#79b8a2'
    with at(s=h):
        taper('plain', '#6f8f50', 0, -0.3, -0.02, 1.7, 0.6, 0.05, 1.5, 0.5)
        taper('plain', '#b9b09c', 0, -0.25, 0, 0.6, 0.5, 0.11, 0.55, 0.45)
        taper('plain', '#d2c6ae', 0, -0.11, 0.1, 0.24, 0.22, 0.33, 0.15, 0.15)
        lathe('plain', green, [(0.07, 0.43), (0.055, 0.62), (0.06, 0.75), (0.018, 0.79), (0.03, 0.82), (0, 0.86)])
        pole('plain', green, (-0.04, 0, 0.74), (-0.075, 0, 0.94), 0.022, 5, 0.011)
        box('plain', green, 0.065, -0.05, 0.66, 0.04, 0.02, 0.09)
        for x, z in arc(0, 0.84, 0.06, 10, 170, 4):
            pole('plain', green, (0, 0, 0.83), (x, 0, z), 0.008, 3, 0.002)
        lathe('lampglass', '#ffd060', [(0.02, 0.94), (0.016, 0.97), (0, 1)], -0.077)
        lamp(0, -0.35, 0.6, '#e0ffe8', 7, 0.03)


def far(L):
    """The skyline over the river, in two humps, and the harbour between its ends."""
    water(L, -700, 0, '#4f7c98')
    box('plain', '#8a8a86', L / 2, 0, -2, L, 400, 5)

    def swell(x):
        return 0.3 + sum(
            k * float(mound(x, 0, L, (f * L, 0), (r * L, 1))) for f, r, k in ((0.24, 0.3, 0.72), (0.66, 0.27, 0.76))
        )

    for row, y in enumerate((330, 250, 170, 90, 12)):
        x = row * 9
        while x < L - 20:
            w = R.uniform(24, 42)
            with at(x, y):
                skyscraper(w, max(12, R.uniform(0.6, 1) * swell(x) * (215, 210, 185, 130, 62)[row]), 0.62)
            x += w + R.uniform(2, 26)
    for f, tower_of, h in ((0.19, tiered_spire, 268), (0.33, crowned_spire, 250), (0.66, glass_obelisk, 264)):
        with at(f * L, 70):
            tower_of(h)
    with at(0.93 * L, -150):
        statue(190)
    for f in (0.1, 0.45, 0.8):
        with at(f * L, -200):
            hull(52, 12, 4, '#e8862c')
            with at(-20, 1, 4):
                block(38, 10, 7.5, '#f0a040', bay=3.5, floor=3.4, share=(0.7, 0.5))


def gothic_pier(h, deck):
    """Granite with two pointed arches, turned so that they show."""
    stone, w, spring = '#9c8770', h * 0.4, h * 0.66
    with at(rz=-10):
        box('stone', stone, 0, -4, -2, w, 8, deck + 2)
        for x in (-0.42, 0, 0.42):
            box('stone', stone, x * w, -4, 0, w * 0.17, 5, h * 0.93)
            taper('stone', mix(stone, '#fff', 0.1), x * w, -5.6, -2, w * 0.15, 3, h * 0.86, w * 0.1, 1)
        for x in (-0.21, 0.21):
            for side in (-1, 1):
                curve = [(x * w + side * w * 0.13 * (1 - t * t), spring + h * 0.16 * t) for t in np.linspace(0, 1, 7)]
                prism('stone', stone, [*curve, (x * w, h * 0.93), (x * w + side * w * 0.13, h * 0.93)], -3.5, 1)
        for z, out, tall in ((0.89, 1, 0.015), (0.93, 0.4, 0.045), (0.975, 1.4, 0.025)):
            box('wall', mix(stone, '#fff', 0.15), 0, -4 - out, h * z, w + 2 * out, 8 + 2 * out, h * tall)
    flag(0, h - 0.3)
    for z in (deck * 0.5, deck + 10, h * 0.8):
        lamp(-6, -22, z, '#ffd9a0', 5200, 2)


def stone_bridge(L):
    """Two gothic piers, a web of stays, and arches that come down to the banks."""
    h, deck, steel = 72, 25, '#5f564c'
    piers, anchors = (0.33 * L, 0.67 * L), (0.15 * L, 0.85 * L)

    def roadway(x):
        return (deck + 2) * min(1 - (2 * x / L - 1) ** 2 * 0.45, (0.5 - abs(x / L - 0.5)) * 5.6 - 0.1)

    for x in piers:
        with at(x):
            gothic_pier(h, deck)
    stations = np.linspace(anchors[0], anchors[1], 151)
    for dz, r in ((0, 0.7), (2.8, 0.3)):
        line('plain', steel, [(x, -7, roadway(x) + dz) for x in stations], r)
    line('plain', steel, [(x, -7, roadway(x) + 2.8 * (i % 2)) for i, x in enumerate(stations)], 0.22, 3)
    tops = [
        (anchors[0], roadway(anchors[0])),
        (piers[0], h * 0.93),
        (piers[1], h * 0.93),
        (anchors[1], roadway(anchors[1])),
    ]
    for (xa, za), (xb, zb) in zip(tops, tops[1:]):
        for dx, y in ((9, -7), (-9, 7)):
            cable = sagging((xa + dx, y, za), (xb + dx, y, zb), 37 if za == zb else 8, round((xb - xa) / 5))
            line('plain', '#5f564c', cable, 0.36)
            for i, p in enumerate(cable if y < 0 else ()):
                pole('plain', '#5f564c', p, (p.x, y, roadway(p.x)), 0.1, 3)
                if i % 2:
                    plate('spark', '#f4f8ff', p.x, y - 0.6, p.z, 0.7, 0.7)
    for x in piers:
        for reach in (*range(-72, -8, 9), *range(18, 80, 9)):
            pole('plain', '#5f564c', (x + 9, -7, h * 0.92), (x + reach, -7, roadway(x + reach)), 0.1, 3)
    for ends in ((0.02 * L, anchors[0] + 12), (anchors[1] - 2, 0.98 * L)):
        arches = np.linspace(*ends, 8)
        for a, b in zip(arches, arches[1:]):
            rise = min(roadway(a), roadway(b))
            opening = (
                [(a + 2, -2), *arc((a + b) / 2, rise - 7, (b - a) / 2 - 2, 180, 0), (b - 2, -2)] if rise > 8 else []
            )
            prism('stone', '#948068', [(a, -2), *opening, (b, -2), (b, roadway(b) + 1), (a, roadway(a) + 1)], -8, 6)
    for x in np.arange(0.17 * L, 0.84 * L, 14):
        with at(x + R.uniform(0, 6), -5, roadway(x) + 0.6):
            auto(0, 0, R.choice(PAINTS[:3] + ['#f6bc1c'] * 3))
        street_light(x, -7.5, roadway(x), 0.5, 150)


def taxi(L):
    cab(L / 2 - 0.1, 0)
    lamp(L / 2, -4, 3, '#ffe2b0', 200)  # the street's light, or it would be grey at night


render = layers(
    nyU=Layer(
        far, 0.61, 15, (-0.22, 1, -0.04), haze=(0.14, 0.36), deep=0.26, depth=(0, 380), retouch=mirrored_lights(15)
    ),
    bk=Layer(stone_bridge, 1.95, 2, (-0.1, 1, -0.03), spp=20, haze=(0.05, 0.12)),
    nyO=Layer(middle, 2.2, 3, (-0.28, 1, -0.045), haze=(0.16, 0.22), deep=0.16, depth=(0, 110)),
    nyY=Layer(
        near,
        5.9,
        21.5,
        (-0.3, 1, -0.11),
        exposure=0.95,
        look=MUTED,
        haze=(0.03, 0.03),
        houses=True,
        under=14,
        deep=0.08,
        depth=(0, 30),
    ),
    taksi=Layer(taxi, 9.4, 0.3, (-0.12, 1, -0.08), spp=32),
)
