"""Japanese timber buildings. Each stands round x = 0 with its front at y = 0."""

from maps.kit import *
from maps.kit.floodlight import *

TILES, COPPER, BARK, WOOD, PLASTER, VERMILION, GOLD = (
    '#5c636e',
    '#62988a',
    '#5a4638',
    '#70503a',
    '#f0ebde',
    '#d8482a',
    '#e8b838',
)


@kind_of('tiles')
def _tiles(s):
    ribs = s.ramp(s.calc('SINE', s.calc('MULTIPLY', s.x, math.tau / 0.7)), -1, 1, 0.72, 1.12)
    return s.matt(s.times(s.col, ribs, s.mottle(3, 0.84, 1.14)))


@kind_of('paper')
def _paper(s):
    """Screens and lanterns, which glow in their own colour."""
    s.at_night(s.times(s.blend(1.0, s.col, '#ffb868', 'MULTIPLY'), s.ramp(s.dice[0], 0, 1, 0.25, 1.1)))
    return s.matt(s.col)


@kind_of('ridge')
def _ridge(s):
    """Tiles on edge. Snow lies on them so high that it hides their side."""
    s.snow = (1, 0, 1)
    return s.matt(s.col)


def swept_roof(y, z, w, d, rise, top_w, top_d, col=TILES, lift=0.06, kind='tiles', edge='#d8cdb4'):
    """Hollow slopes on four sides whose corners turn up; y is its middle."""
    corners = ((-1, -1), (1, -1), (1, 1), (-1, 1))

    def point(side, u, t):
        (ax, ay), (bx, by) = corners[side], corners[(side + 1) % 4]
        curl = lift * min(w, d) * abs(2 * u - 1) ** 3 * (1 - t) ** 2
        x, back = (ax + (bx - ax) * u) * (w + (top_w - w) * t) / 2, (ay + (by - ay) * u) * (d + (top_d - d) * t) / 2
        return Vector((x, y + back, z + rise * (0.45 * t + 0.55 * t * t) + curl))

    down = Vector((0, 0, 0.12 + 0.012 * min(w, d)))
    for side, i in np.ndindex(4, 10):
        a, b = i / 10, (i + 1) / 10
        for j in range(4):
            face(
                kind,
                col,
                point(side, a, j / 4),
                point(side, b, j / 4),
                point(side, b, j / 4 + 0.25),
                point(side, a, j / 4 + 0.25),
            )
        face(
            'gilded' if lift > 0.04 else 'plain',
            edge,
            point(side, a, 0) - down,
            point(side, b, 0) - down,
            point(side, b, 0),
            point(side, a, 0),
        )
    for side in range(4):
        line('ridge', mix(col, '#ffffff', 0.1), [point(side, 0, j / 4) for j in range(5)], down.z * 0.7)


def hip_and_gable(y, z, w, d, rise, col=TILES, lift=0.06, kind='tiles'):
    """A swept skirt under a gabled top with a heavy ridge."""
    top_w, top_d, z1 = w - d * 0.5, d * 0.5, z + rise * 0.42
    swept_roof(y, z, w, d, rise * 0.42, top_w, top_d, col, lift, kind)
    section = [(y - top_d / 2, z1), (y, z + rise), (y + top_d / 2, z1)]
    prism(kind, col, section, -top_w / 2, top_w / 2, 'x')
    prism(
        'plain',
        PLASTER,
        [(y + (a - y) * 0.7, z1 + (b - z1) * 0.7) for a, b in section],
        -top_w / 2 - 0.05,
        top_w / 2 + 0.05,
        'x',
    )
    box('ridge', mix(col, '#20242a', 0.4), 0, y - 0.25, z + rise - 0.2, top_w + 0.4, 0.5, rise * 0.1)
    for side in (-1, 1):
        box('ridge', mix(col, '#20242a', 0.4), side * top_w / 2, y - 0.25, z + rise, 0.5, 0.5, rise * 0.15)


def framed(y, z, w, d, h, timber=WOOD, panel=PLASTER, kind='gilded'):
    """A storey of posts and beams with panels between; y is its middle."""
    box(kind, panel, 0, y - d / 2, z, w, d, h)
    n = max(3, round(w / 2.6)) | 1
    for x in np.linspace(-w / 2, w / 2, n + 1):
        box(kind, timber, x, y - d / 2 - 0.15, z, 0.42, d + 0.3, h)
    for share, thick in ((0, 0.08), (0.55, 0.06), (0.8, 0.2)):
        box(kind, timber, 0, y - d / 2 - 0.12, z + h * share, w + 0.5, d + 0.24, h * thick)
    for i in range(1, n - 1):
        plate(
            'paper',
            '#c8a878' if i % 2 else '#4a3828',
            w * ((i + 0.5) / n - 0.5),
            y - d / 2 - 0.05,
            z,
            w / n - 0.5,
            h * 0.55,
        )


def balcony(y, z, w, d, col):
    box('gilded', col, 0, y - d / 2, z - 0.2, w, d, 0.25)
    box('gilded', col, 0, y - d / 2, z + 0.7, w, 0.1, 0.13)
    for x in np.linspace(-w / 2, w / 2, int(w / 0.9)):
        box('gilded', col, x, y - d / 2, z, 0.12, 0.1, 0.8)


def footing(w, d, h=1.0):
    taper('stone', '#a8a498', 0, -1.5, h - 7, w + 3, d + 3, 7, w, d)


def pagoda(storeys=5, timber=VERMILION, w=6.4):
    footing(w + 3, w + 3)
    for i in range(storeys):
        size, z = w * (1 - 0.08 * i), 1 + i * 4.1
        framed(w / 2, z, size, size, 3.2, timber)
        balcony(w / 2, z + 0.3, size + 1.6, size + 1.6, timber)
        last = i == storeys - 1
        swept_roof(
            w / 2, z + 2.8, size + 6, size + 6, 2.8 if last else 1.6, *[0.6 if last else size * 0.8] * 2, lift=0.075
        )
    top = 2.4 + storeys * 4.1
    rings = [(r, 1 + i * 0.5 + dz) for i in range(9) for r, dz in ((0.12, 0), (0.55 - i * 0.03, 0.15), (0.12, 0.3))]
    lathe('gilded', '#b8963c', [(0.7, 0), (0.5, 0.8), *rings, (0.3, 6.2), (0, 7.4)], 0, w / 2, top, 8)


def hall(w=24.0, tiers=1, timber=WOOD, roof=TILES, d=13.0):
    """A temple's hall, or with two tiers and little depth its gate."""
    footing(w + 3, d + 3)
    framed(d / 2, 1, w, d, 5, timber)
    z = 5.4
    if tiers == 2:
        swept_roof(d / 2, z, w + 6, d + 6, 2, w - 2, d - 2, roof)
        framed(d / 2, z + 1.6, w - 2, d - 2, 3.8, timber)
        balcony(d / 2, z + 2, w + 0.5, d + 0.5, timber)
        z += 4.9
    hip_and_gable(d / 2, z, w + 6, d + 6, d * 0.42 + 1, roof)
    for side in (-1, 1):
        paper_lantern(side * w * 0.2, -1.2, 3.2, 0.55, '#fff0d8')


def golden_pavilion():
    framed(4.5, 0.5, 12, 9, 3.4)
    for z, size in ((3.9, 12), (8.2, 6.4)):
        framed(4.5, z, size, size * 0.75, 3.1, '#d8a020', '#f4c838')
        balcony(4.5, z, size + 2.2, size * 0.75 + 2.2, GOLD)
    swept_roof(4.5, 6.7, 17, 14, 1.6, 7, 6, BARK, kind='wall', edge=GOLD)
    swept_roof(4.5, 11, 11.4, 10, 2.7, 0.4, 0.4, BARK, kind='wall', edge=GOLD)
    prism('gilded', GOLD, [(0, 13.6), (0.7, 14.9), (0.1, 14.5), (-0.3, 15.2), (-0.7, 14.6)], 4.4, 4.6)


def stage_temple():
    """A hall whose terrace stands out from the hill on a scaffold of great posts."""
    with at(y=6):
        hall(27, roof=BARK)
    balcony(3, 1, 24, 10, '#8a6a48')
    for x, y in np.ndindex(9, 2):
        box('gilded', '#7a5a3c', (x - 4) * 2.9, y * 3 - 1.8, -14, 0.55, 0.55, 15)
    for z in np.arange(-12, 0, 2.2):
        box('gilded', '#7a5a3c', 0, -1.9, z, 25, 0.3, 0.35)


def castle():
    taper('stone', '#a09a8c', 0, -3, -4, 28, 22, 9, 21, 16)
    for i in range(4):
        w, d, z = 20 - i * 3.8, 15 - i * 2.6, 5 + i * 4.5
        box('silvered', PLASTER, 0, 8 - d / 2, z, w, d, 4)
        for x in np.linspace(1.6 - w / 2, w / 2 - 1.6, 7 - i):
            plate('plain', '#30343a', x, 7.95 - d / 2, z + 1.3, 0.8, 1.1)
        if i == 3:
            hip_and_gable(8, z + 3.2, w + 4, d + 4, 4.4)
            break
        swept_roof(8, z + 3.2, w + 3.6, d + 3.6, 1.9, w - 4, d - 3)
        for x in (-w / 4, w / 4) if i == 0 else (0,):
            prism('silvered', PLASTER, [(x - 3, z + 3.6), (x + 3, z + 3.6), (x, z + 6)], 7 - d / 2, 8)
            line(
                'plain',
                TILES,
                [
                    (x + dx, 6.9 - d / 2, z + dz)
                    for dx, dz in ((-3.8, 3.5), (-1.7, 4.6), (0, 6.3), (1.7, 4.6), (3.8, 3.5))
                ],
                0.3,
            )


def torii(h=6.0, col=VERMILION):
    with at(s=h / 6):
        for side in (-1, 1):
            pole('gilded', col, (side * 2.3, 0, -1), (side * 2.05, 0, 5.3), 0.3, 8)
            pole('plain', '#26262a', (side * 2.3, 0, -1), (side * 2.25, 0, 0.7), 0.36, 8)
        box('gilded', col, 0, -0.15, 4, 5.9, 0.3, 0.38)
        box('gilded', col, 0, -0.2, 4.3, 0.5, 0.3, 1)
        for shade, z, half in ((col, 5.1, 3.3), ('#26262a', 5.5, 3.6)):
            beam = [(half * t, z + 0.45 * abs(t) ** 2.5) for t in np.linspace(-1, 1, 9)]
            prism('gilded', shade, [*beam, *((x * 1.04, b + 0.4) for x, b in beam[::-1])], -0.35, 0.35)


def paper_lantern(x, y, z, r=0.3, col='#e8402c'):
    lathe('glow', col, [(r * 0.5, 0), (r, r * 0.6), (r, r * 1.9), (r * 0.5, r * 2.5)], x, y, z, 8)
    lamp(x, y - 0.6, z, mix(col, '#ffb060', 0.6), 260 * r * r + 12)


def stone_lantern():
    stone = '#a5a398'
    lathe(
        'wall',
        stone,
        [(0.62, 0), (0.62, 0.2), (0.42, 0.36), (0.22, 0.42), (0.2, 1.2), (0.52, 1.42), (0.52, 1.56), (0, 1.56)],
        n=6,
    )
    box('wall', stone, 0, -0.3, 1.56, 0.64, 0.6, 0.56)
    plate('lampglass', '#c89a58', 0, -0.31, 1.66, 0.34, 0.36)
    swept_roof(0, 2.12, 1.35, 1.35, 0.45, 0.2, 0.2, '#86907a', 0.1, 'wall', stone)
    lathe('wall', stone, [(0.1, 0), (0.19, 0.14), (0, 0.42)], z=2.55)
    lamp(0, -0.8, 1.7, watt=26)


def town_house(w=7.0, timber=WOOD, cloth='#2c4a7a'):
    """A merchant's house: lattice below a skirt roof, a low upper floor, a curtain and a lantern at the door."""
    upper = R.uniform(4.8, 6.6)
    box('wall', R.choice([PLASTER, '#dcc69c', '#c9a878']), 0, 0, -3, w, 9, upper + 3)
    box('wall', timber, 0, -0.06, -3, w, 0.1, 5.8)
    for x, z, wide, high in ((-w * 0.17, 0.7, w * 0.52, 1.7), (0, 3.7, w * 0.7, upper - 4.3)):
        plate('paper', '#d8c09a', x, -0.1, z, wide, high)
        for u in np.linspace(-wide / 2, wide / 2, int(wide / 0.5)):
            plate('plain', timber, x + u, -0.14, z, 0.22, high)
    plate('plain', '#241c18', w * 0.3, -0.1, 0, 1.6, 2.3)
    plate('plain', cloth, w * 0.3, -0.2, 1.4, 1.7, 1)
    prism('tiles', TILES, [(-1.3, 2.7), (0, 3.5), (0, 2.7)], -w / 2, w / 2, 'x')
    prism(
        'tiles',
        mix(TILES, '#8a8e94', R.random() * 0.5),
        [(-1, upper - 0.2), (4.5, upper + 2.2), (10, upper - 0.2)],
        -w / 2 - 0.2,
        w / 2 + 0.2,
        'x',
    )
    box('ridge', '#3c424a', 0, 4.3, upper + 2.1, w + 0.5, 0.4, 0.35)
    paper_lantern(w * 0.1, -1, 1.7, col=R.choice(['#e8402c', '#e8402c', '#fff0d8']))


def storehouse(w=6.0):
    """Thick white walls over a black skirt, its gable to the street."""
    prism('wall', PLASTER, [(-w / 2, -3), (w / 2, -3), (w / 2, 6), (0, 6 + w * 0.28), (-w / 2, 6)], 0, 8)
    box('board', '#3a3836', 0, -0.08, -3, w + 0.16, 8, 5)
    plate('paper', '#6a5c48', 0, -0.05, 4, 1, 1.2)
    for side in (-1, 1):
        eave = side * (w / 2 + 0.7)
        prism('plain', TILES, [(0, 6 + w * 0.28), (eave, 5.6), (eave, 6.05), (0, 6.5 + w * 0.28)], -0.6, 8.6)


def farmhouse(w=13.0, roof=TILES, thatched=False, floors=1):
    box('wall', '#8a867c', 0, 0, -3, w, 8, 3)
    framed(4, 0, w, 8, 3, kind='wall')
    if thatched:
        taper('grass', '#9a8258', 0, -1.2, 2.7, w + 2.4, 10.4, 5.2, w * 0.55, 0.6)
        box('plain', '#4a4238', 0, 3.4, 7.6, w * 0.6, 1.2, 0.7)
    elif floors == 2:
        swept_roof(4, 2.8, w + 2, 10, 1.2, w * 0.66, 6, roof, 0.02)
        framed(4, 3.6, w * 0.66, 6, 2.5, kind='wall')
        hip_and_gable(4, 5.9, w * 0.66 + 2, 8, 2.4, roof, 0.03)
    else:
        hip_and_gable(4, 2.8, w + 2.2, 10.2, 3.4, roof, 0.03)
    lamp(0, -2, 2.2, watt=60)


def precinct_wall(x0, x1):
    """Ochre plaster with white lines, under its own little roof."""
    box('wall', '#d8b878', (x0 + x1) / 2, 0, -1, x1 - x0, 0.6, 3.5)
    for z in (0.9, 1.4, 1.9):
        plate('plain', PLASTER, (x0 + x1) / 2, -0.03, z, x1 - x0, 0.13)
    prism('tiles', TILES, [(-0.6, 2.4), (0.3, 3.2), (1.2, 2.4)], x0, x1, 'x')
