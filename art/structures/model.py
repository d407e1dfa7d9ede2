"""What comes down beside the road: a water tower, and fuel stations. Metres: x along the road, y away from it, z up."""

import numpy as np

from plane.sheets import Sheet, strut


class Part:
    """A rigid piece. `plain` is its coarse form."""

    def __init__(s, kind, sheets, plain=None):
        s.kind, s.sheets = kind, list(sheets)
        s.plain = s.sheets if plain is None else list(plain)


def turned(name, profile, start, end, rows, detail, outward=1):
    """A profile of (radius, height) turned about the middle, from one angle to another."""
    angle = np.linspace(start, end, 25)[:, None]
    steps = np.linspace(0, len(profile) - 1, 8 * (len(profile) - 1) + 1)
    radius, height = (np.interp(steps, np.arange(len(profile)), column) for column in np.array(profile, float).T)
    grid = np.stack([radius * np.cos(angle), radius * np.sin(angle), np.broadcast_to(height, (25, len(height)))], -1)
    return Sheet(grid, name, (detail, rows), (max(2, detail // 2), min(rows, 5)), outward=outward, even=True)


def box(name, low, high, cells=(2, 2, 2), top=None):
    """Six faces, the upper one perhaps by a name of its own. `cells` is the lines each way, for colours that change."""
    low, high = np.array(low, float), np.array(high, float)
    for axis in range(3):
        a, b = [i for i in range(3) if i != axis]
        for side, at in ((-1, low), (1, high)):
            grid = np.zeros((cells[a], cells[b], 3))
            grid[..., axis] = at[axis]
            grid[..., a] = np.linspace(low[a], high[a], cells[a])[:, None]
            grid[..., b] = np.linspace(low[b], high[b], cells[b])
            facing = np.zeros(3)
            facing[axis] = side
            face = top if top and axis == 2 and side > 0 else name
            yield Sheet(
                grid, face, (cells[a], cells[b]), (2, 2), normals=np.broadcast_to(facing, grid.shape), even=True
            )


TANK, BOWL = 2.12, 7.1
LEG_FOOT, LEG_TOP = (1.75, 1.95), (1.3, 1.3)
KNEE = 3.9


def leg_at(x, y, z):
    share = z / BOWL
    return (
        x * (LEG_FOOT[0] + (LEG_TOP[0] - LEG_FOOT[0]) * share),
        y * (LEG_FOOT[1] + (LEG_TOP[1] - LEG_FOOT[1]) * share),
        z,
    )


def panel(one, other, low, high):
    """The bracing between two legs."""
    corner = lambda leg, z: leg_at(*leg, z)
    yield from strut('brace', '', corner(one, low), corner(other, high), 0.045)
    yield from strut('brace', '', corner(other, low), corner(one, high), 0.045)
    yield from strut('brace', '', corner(one, high), corner(other, high), 0.06)


def legs(corners, low, high):
    for corner in corners:
        yield from strut('leg', '', leg_at(*corner, low), leg_at(*corner, high), 0.12)


def water_tower():
    # The viewer is at -y, where the front legs stand.
    left, right = (-1, -1), (1, -1)
    back_left, back_right = (-1, 1), (1, 1)
    for i in range(8):
        start, end = i * np.pi / 4, (i + 1) * np.pi / 4
        wall = [(TANK, 7.55), (TANK, 7.62), (TANK + 0.03, 7.7), (TANK + 0.03, 10.05), (TANK, 10.1)]
        skin = turned('tank', wall, start, end, 26, 9)
        inside = turned('inside', [(TANK - 0.1, 7.55), (TANK - 0.1, 10.1)], start, end, 2, 4, -1)
        yield Part('tank', [skin, inside], [skin, inside])
    for i in range(4):
        start, end = i * np.pi / 2, (i + 1) * np.pi / 2
        roof = turned(
            'cone', [(0.02, 11), (0.3, 10.92), (TANK + 0.22, 10.16), (TANK + 0.22, 10.06)], start, end, 14, 13
        )
        yield Part('cati', [roof])
        bowl = turned('bowl', [(TANK, 7.56), (1.75, 7.2), (1, BOWL - 0.08), (0.02, BOWL - 0.15)], start, end, 7, 8)
        yield Part('dip', [bowl])
    for i in range(6):
        start, end = i * np.pi / 3, (i + 1) * np.pi / 3
        deck = [
            turned('deck', [(TANK + 0.02, 7.52), (2.62, 7.52), (2.62, 7.42), (TANK + 0.02, 7.42)], start, end, 4, 6)
        ]
        rails = []
        for angle in np.linspace(start, end, 4)[:-1]:
            post = (2.58 * np.cos(angle), 2.58 * np.sin(angle))
            rails += strut('rail', '', (*post, 7.5), (*post, 8.5), 0.025)
        for z in (8.02, 8.5):
            rails.append(turned('rail', [(2.6, z - 0.03), (2.6, z + 0.03)], start, end, 2, 5))
        yield Part('pist', deck + rails, deck)
    sides = [(left, back_left), (right, back_right)]
    for one, other in sides:
        upper = list(legs([one, other], KNEE, 7.5)) + list(panel(one, other, KNEE, 7))
        yield Part('kafesU', upper)
    pipe = strut('pipe', '', (0, 0, 0), (0, 0, 7.1), 0.16)
    front = [*panel(left, right, KNEE, 7), *panel(back_left, back_right, KNEE, 7)]
    yield Part('kafesU', front)
    ladder = [
        *strut('rail', '', (-0.2, 1.8, 0), (-0.2, 1.5, 7.5), 0.025),
        *strut('rail', '', (0.2, 1.8, 0), (0.2, 1.5, 7.5), 0.025),
    ]
    for z in np.arange(0.3, 7.4, 0.42):
        ladder += strut('rail', '', (-0.2, 1.8 - 0.04 * z, z), (0.2, 1.8 - 0.04 * z, z), 0.018)
    feet = [sheet for corner in (back_left, back_right) for sheet in box('foot', *foot(corner))]
    lower = [*legs([back_left, back_right], 0, KNEE), *panel(back_left, back_right, 0.2, KNEE), *pipe, *feet]
    yield Part('kafesA', lower + ladder, lower)
    for corner, back in ((left, back_left), (right, back_right)):
        yield Part('kafesAOn', [*legs([corner], 0, KNEE), *box('foot', *foot(corner))])
        yield Part('kafesA', panel(corner, back, 0.2, KNEE))


def foot(corner):
    x, y, _ = leg_at(*corner, 0)
    return (x - 0.3, y - 0.25, 0), (x + 0.3, y + 0.25, 0.22)


def fuel_station(clearance, vaulted):
    """The road is at -y. The roof is made in three lengths, and may be vaulted."""
    half, front, back = 11.4, -0.93, 10.2
    top = clearance + 0.85
    rise = lambda x: 0.75 * np.sqrt(np.clip(1 - (x / half) ** 2, 0, 1)) * vaulted
    for i in range(3):
        x0, x1 = -half + 7.6 * i, -half + 7.6 * (i + 1)
        slab = list(box('fascia', (x0, front, clearance), (x1, back, top), (26, 7, 7), 'rooftop'))
        if vaulted:
            xs = np.linspace(x0, x1, 10)
            over = np.array([[(x, y, top + rise(x)) for x in xs] for y in np.linspace(front, back, 12)])
            edge = np.array([[(x, front, top + k * rise(x)) for x in xs] for k in np.linspace(0, 1, 3)])
            slab.append(Sheet(over, 'rooftop', (12, 10), (2, 4), even=True))
            slab.append(
                Sheet(edge, 'edge', (3, 10), (2, 4), normals=np.broadcast_to((0.0, -1.0, 0.0), edge.shape), even=True)
            )
        if i == 1:
            slab += box('sign', (-3.4, front - 0.3, top - 0.1), (3.4, front - 0.02, top + 1.4), (76, 2, 18))
        lamps = []
        for y in (1.6, 6.4):
            lamps += box('lamp', (x0 + 2.8, y - 0.3, clearance - 0.05), (x0 + 4.8, y + 0.3, clearance + 0.01))
        yield Part('cati', slab + lamps, slab)
    for kind, y in (('kolonOn', -0.3), ('kolonAr', 7.6)):
        for x in (-10.4, -3.5, 3.5, 10.4):
            marked = kind == 'kolonOn' and x < -10
            shaft = list(
                box(
                    'marked' if marked else 'column',
                    (x - 0.17, y - 0.17, 0),
                    (x + 0.17, y + 0.17, clearance),
                    (2, 2, 25),
                )
            )
            yield Part(kind, shaft + list(box('foot', (x - 0.35, y - 0.35, 0), (x + 0.35, y + 0.35, 0.3))), shaft)
    islands, pumps = [], []
    for x in (-7, 0, 7):
        islands += box('island', (x - 2.2, 3, 0), (x + 2.2, 4.4, 0.18), (6, 2, 2))
        for dx in (-1.1, 1.1):
            pumps += box('pump', (x + dx - 0.42, 3.4, 0.18), (x + dx + 0.42, 4, 1.95), (6, 2, 14))
    slab = [*box('slab', (-half, front, 0), (half, 18.8, 0.04), (24, 20, 2))]
    yield Part('zemin', slab + islands + pumps, slab + islands + pumps)
    shop = [
        *box('shop', (-8, 12.6, 0), (8, 18.5, 3.9), (48, 3, 18)),
        *box('fascia', (-8.3, 12.2, 3.3), (8.3, 18.7, 4.2), (40, 3, 8)),
    ]
    yield Part('dukkan', shop)
