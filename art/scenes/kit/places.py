"""Whole settings that several pictures share. Roads run away from the viewer."""

from scenes.kit.props import *

AWAY = math.pi / 2
NEON = ['#ff3a5c', '#2fd6ff', '#ffa01e', '#b04aff']


def wet_street(wet=0.0):
    return surface('street', '#333439', 0.24, vary=0.3, size=2.5, bump=0.14, grain=0.05, wet=wet, spec=0.6)


def pave(road, lanes, mat, width=3.6, shoulder=0.8):
    """Surface and markings. Returns the offset of the road's edge."""
    half = lanes * width / 2
    road.ribbon(mat, -half - shoulder, half + shoulder)
    for i in range(1, lanes):
        road.line(-half + i * width, 0.14, 3, 6, white_paint())
    for s in (-1, 1):
        road.line(s * half, 0.15, mat=white_paint())
    return half + shoulder


def avenue(road, edge, seed, signs=NEON, lit_lamps=2, watt=2600, start=16):
    """Pavements, shops, tall houses and street lamps on both sides"""
    r = random.Random(seed)
    slabs = surface('pavement', '#5b5a58', 0.5, vary=0.25, size=1.5, joint=(1.2, 1.2, 0.01))
    for s in (-1, 1):
        road.sweep(slabs, s * edge, [(0, 0), (0.02, 0.14), (0.25, 0.16), (9, 0.16)], side=s)
        d = start
        while d < road.length - 20:
            w = r.uniform(12, 22)
            p, _ = road.at(d + w / 2, s * (edge + 13))
            building(p.x, p.y, 16, w - 0.6, r.uniform(16, 50), r.randrange(99), 0.4, power=2.2)
            for k in range(int(w / 4.5)):
                box(
                    shop_window(r.choice(['#ffb45e', '#ffd9a0', '#bfdcff']), r.choice((0.5, 1.0, 1.6))),
                    p.x - s * 8,
                    p.y - w / 2 + 2.6 + k * 4.5,
                    0.7,
                    0.12,
                    3.4,
                    2.4,
                    0,
                )
            sign(p.x - s * 9, p.y, r.uniform(4, 9), 1.4, r.uniform(2.6, 4.6), r.choice(signs), 4.5)
            d += w
        for k in range(9):
            p, a = road.at(start + 12 + k * 26, s * (edge + 0.8))
            lamp_post(p, a + math.pi * (s < 0), 8.5, 2.8, '#ffc080', watt if k < lit_lamps else 0, 40)


def skyline(x0, x1, y, seed, tall=110, z=0.0):
    r = random.Random(seed)
    x = x0
    while x < x1:
        w = r.uniform(14, 28)
        middle = 1 - abs(2 * (x - x0) / (x1 - x0) - 1)
        building(
            x,
            y + r.uniform(0, 90),
            w,
            w,
            tall * r.uniform(0.3, 1) * (0.35 + 0.65 * middle),
            r.randrange(99),
            0.45,
            power=3,
            z=z,
        )
        x += w * 0.7


def mountains(y, h, seed, col='#46573c', snow_from=None):
    mat = ground(
        f'range {seed}', col, '#6f6a68', 0.8, 0.15, bump=0.5, grain=4, top=snow_from and '#eef2f8', top_z=snow_from or 0
    )
    terrain(
        -1.3 * y,
        1.3 * y,
        y,
        y * 1.7,
        lambda u, v: h * (ridge(u, v, y * 0.55, seed) * min(1, (v - y) / (y * 0.3) + 0.1) - 0.2),
        mat,
        y / 70,
    )


def plain(mat, z=-0.05):
    mesh('plain', [(-4000, -100, z), (4000, -100, z), (4000, 5000, z), (-4000, 5000, z)], [(0, 1, 2, 3)], mat)


def woods(road, near, far, count, seed, start=30, snow=0.0, sides=(-1, 1)):
    r = random.Random(seed)
    for _ in range(count):
        p, _ = road.at(r.uniform(start, road.length), r.choice(sides) * (near + r.random() ** 1.5 * (far - near)), -0.2)
        tree(p, r.uniform(6, 13), snow, r)


def tunnel(road, edge, col, line, lamps=(), watt=500):
    """A tiled vault with two rows of lights; those at the distances `lamps` really shine"""
    tiles = surface('tiles', '#7d7a74', 0.25, vary=0.25, size=2, joint=(50, 2.4, 0.02))
    road.sweep(
        tiles,
        0,
        [((edge + 0.5) * math.cos(i * math.pi / 24), 6.4 * math.sin(i * math.pi / 24) ** 0.6) for i in range(24)]
        + [(-edge - 0.5, 0)],
    )
    for s in (-1, 1):
        road.sweep(surface('kerb', '#55565a', 0.5), s * (edge - 0.3), [(0, 0), (0.04, 0.25), (0.9, 0.25)], side=s)
        road.sweep(glow(line, 5), s * (edge + 0.3), [(0, 1), (0, 1.07)])
        for d in range(0, int(road.length), 5):
            p, a = road.at(d, s * edge * 0.52, 5.45)
            box(glow(col, 12), *p, 2.4, 0.3, 0.08, 0, a).visible_diffuse = False
    for d in lamps:
        lamp(col, watt, road.at(d, 0, 5.3)[0], road.at(d + 0.01)[0], edge * 1.2, 1.2)


def grandstand(x, y0, y1, rows=10):
    """Rises away from the middle of the track, full of people"""
    s = 1 if x > 0 else -1
    coats = ['#3a5578', '#a82a1e', '#c9c4b8', '#20262e', '#d09a22', '#1f6a8e', '#c9c4b8']

    def spectator(col):
        coat = lathe(
            surface('coat ' + col, col, 0.8), [(0.2, 0), (0.25, 0.5), (0.2, 0.64), (0.05, 0.7)], (0, 0, -9), n=8
        )
        return coat, ball(surface('skin', '#a87252', 0.6), (0, 0, -9), 0.115)

    people = [spectator(col) for col in coats]
    for row in range(rows):
        u, z = x + s * row * 0.9, 1.2 + row * 0.6
        box(surface('stand', '#3a3f46', 0.7), u, (y0 + y1) / 2, 0, 0.9, y1 - y0, z, 0)
        for k in range(int((y1 - y0) / 0.7)):
            if rnd.random() < 0.85:
                coat, head = rnd.choice(people)
                y, up = y0 + k * 0.7 + rnd.uniform(0, 0.3), rnd.uniform(-0.1, 0.2)
                again(coat, (u, y, z + up))
                again(head, (u, y, z + up + 0.8))
    back, roof = x + s * rows * 0.9, 4.6 + rows * 0.6
    box(surface('stand roof', '#b8bcc0', 0.5), back - s * 3.4, (y0 + y1) / 2, roof, 7.5, y1 - y0, 0.25, 0)
    for y in range(int(y0), int(y1) + 1, 10):
        box(dark_steel(), back, y, 0, 0.3, 0.3, roof, 0)


def circuit(colour, lights='#ff1a10', gantry=34):
    """A start straight between grandstands, with its grid and a gantry of start lights"""
    road = Path([(0, -30, 0), (0, 100, 0), (0, 400, 0)])
    road.ribbon(surface('track', '#424348', 0.36, vary=0.3, size=2.5, bump=0.1, grain=0.05), -30, 30)
    for s in (-1, 1):
        road.line(s * 7.6, 0.2, mat=white_paint())
        for k in range(40):
            col = (colour, '#d8dadc')[k % 2]
            box(surface('board ' + col, col, 0.4, vary=0.08), s * 9, k * 5, 0, 0.3, 4.95, 1.05, 0.02)
        grandstand(s * 12, 16, 110)
        box(dark_steel(), s * 9.6, gantry, 0, 0.5, 0.5, 7.6, 0.02)
    chequers(-7.5, 7.5, gantry - 8, 3)
    for i in range(39):
        for j in range(3):
            col = ('#101114', '#e0e0dc')[(i + j) % 2]
            box(surface('banner ' + col, col, 0.6, vary=0), -9.5 + i * 0.5, gantry, 6.4 + j * 0.5, 0.5, 0.3, 0.5, 0)
    for i in range(5):
        box(surface('black', '#0a0a0b', 0.4), (i - 2) * 0.95, gantry - 0.3, 5.1, 0.75, 0.3, 1.4, 0.04)
        for z in (5.45, 6.1):
            ball(glow(lights, 9), ((i - 2) * 0.95, gantry - 0.4, z), 0.24)


def fuel_station(x, y, col='#ff3a1e', watt=900, rot=0.0):
    """Lit roof over two pumps, a shop behind and a sign on a mast to the left"""

    def make():
        white = surface('station', '#d8dadc', 0.35, vary=0.08)
        box(white, 0, 0, 4.5, 15, 9, 0.9, 0.05)
        box(glow(col, 2.6), 0, 0, 4.85, 15.1, 9.1, 0.34, 0)
        box(glow('#fff4e0', 3), 0, 0, 4.62, 15.08, 9.08, 0.07, 0)
        for u in (-3.8, 3.8):
            for v in (-2.6, 0, 2.6):
                box(glow('#eaf4ff', 6), u, v, 4.47, 2.4, 0.5, 0.03, 0).visible_diffuse = False
            lamp('#eaf4ff', watt, (u, 0, 4.4), (u, 0.01, 0), 3, 5).visible_glossy = False
            box(surface('kerb', '#55565a', 0.5), u, 1, 0, 3.2, 1.2, 0.16, 0.04)
            box(white, u + 1, 1, 0, 0.4, 0.4, 4.5, 0.03)
            box(surface('pump', col, 0.3, coat=0.6, vary=0.05), u - 0.3, 1, 0.16, 1, 0.55, 1.85, 0.06)
            box(white, u - 0.3, 1, 1.1, 0.84, 0.58, 0.75, 0.02)
            box(glow('#9fe8ff', 1.5), u - 0.3, 1, 1.45, 0.55, 0.6, 0.24, 0)
            tube(dark_steel(), [(u - 0.82, 0.9, 1.8), (u - 1.1, 0.8, 0.6), (u - 0.84, 0.8, 1.2)], 0.025)
        box(white, 1, 11, 0, 13, 6, 3.8, 0.03)
        for k in range(5):
            box(shop_window('#ffd9a0', 1.8), -3.6 + k * 2.3, 7.98, 0.5, 2.15, 0.05, 2.4, 0)
        box(dark_steel(), -9.5, -3, 0, 0.3, 0.3, 7, 0)
        box(glow(col, 1.6), -9.5, -3, 6.6, 2.3, 0.35, 2.5, 0.15)
        drop = [
            (-9.5 + 0.6 * math.sin(t), 7.55 + 0.6 * math.cos(t))
            for t in [1 + i * (2 * math.pi - 2) / 16 for i in range(17)]
        ]
        prism(glow('#fff4e0', 3), drop + [(-9.5, 8.75)], -3.22, -3.18)

    return move(group(make), (x, y, 0), rot)


def car_park(back, col, lamps, watt=260):
    """A concrete deck whose back wall is `back` metres away; `lamps` are the (x, y) of the lights that really shine"""
    concrete = surface('concrete', '#6a6e72', 0.7, vary=0.25, size=2, bump=0.2)
    band = surface('deck band', col, 0.4, vary=0.1)
    plain(surface('deck', '#484c50', 0.17, vary=0.35, size=1.6, bump=0.02, grain=0.05, spec=0.6), 0)
    box(concrete, 0, back + 0.2, 0, 80, 0.4, 3.4, 0)
    box(band, 0, back, 0, 80, 0.04, 1.1, 0)
    box(glow(col, 6), 0, back - 0.03, 1.14, 80, 0.03, 0.04, 0)
    for x in range(-20, 21, 8):
        box(concrete, x, back - 1.2, 0, 0.7, 0.7, 3.4, 0.03)
        box(band, x, back - 1.2, 0, 0.72, 0.72, 1.1, 0.03)
    for x, y in lamps:
        lamp('#e4efff', watt, (x, y, 3.1), (x, y + 0.01, 0), 2.6, 0.25).visible_glossy = False


def shine(at, to, watt, col='#cfe0ff', size=6.0):
    """A long soft light that draws a line of gloss along the cars"""
    lamp(col, watt, at, to, size, size / 5)
