"""The cargo plane: a high wing, four propellers, and a ramp under the tail. Metres, as in `sheets`."""

import numpy as np
from scipy.interpolate import PchipInterpolator

from plane.sheets import Sheet, strut, unit

HINGE, TIP = (11.505, 1.19), (7.736, 2.529)
HUB, BLADE = (20.994, 4.513), 1.967
ENGINES = (5.0, 10.3)
HALF_SPAN = 19.4
ELEVATOR, RUDDER = (2.35, 4.98), 2.55
#: The wheels' place and radius; the main gear has a second one behind.
NOSE_WHEEL, MAIN_WHEEL, SECOND = (26.0, 0.43), (15.3, 0.56), 17.1
#: Along the span: front edge, rear edge, height, thickness.
WING = [(0, 18.9, 13.3, 5.62, 0.86), (5.5, 18.9, 13.5, 5.66, 0.8), (HALF_SPAN, 17.75, 14.9, 5.86, 0.4)]


def curve(*points):
    return PchipInterpolator(*np.array(sorted(points)).T)


# fmt: off
# Heights of belly and back, and half the width, from the tail to the nose.
BELLY = curve(
    (0, 4.72), (1.5, 4.42), (3.2, 4.02), (5.6, 3.29), TIP, (9.6, 1.867), HINGE, (12.3, 1.12), (26, 1.12),
    (27.6, 1.22), (28.8, 1.5), (29.5, 1.87), (29.88, 2.25), (30, 2.56),
)
BACK = curve(
    (0, 4.84), (0.5, 5.02), (2, 5.25), (6, 5.36), (25, 5.36), (26.2, 5.28), (27, 4.98), (27.75, 4.36),
    (28.2, 4.02), (28.9, 3.7), (29.5, 3.3), (29.88, 2.88), (30, 2.57),
)
WIDTH = curve(
    (0, 0.02), (0.4, 0.3), (2, 0.72), (5, 1.4), (8, 1.95), (10.5, 2.14), (25, 2.14), (26.8, 1.98),
    (28.2, 1.55), (29.2, 0.98), (29.8, 0.45), (30, 0.02),
)
# fmt: on
#: The ramp's half width, and how many lines of a ring lie below its edge.
SILL, BELOW = 1.45, 32
ROUND = 160


def half_rings(xs):
    """From the middle of the belly over the far side to the middle of the back."""
    t = np.linspace(0, np.pi, 721)
    low_half = t < np.pi / 2
    rings = []
    for x in xs:
        low, high, half = BELLY(x), BACK(x), WIDTH(x)
        middle = low + (high - low) * 0.47
        boxy = 2.15 + 1.5 * np.clip((x - 3) / 6, 0, 1) * np.clip((29.4 - x) / 4, 0, 1)
        power = np.where(low_half, 2 / boxy, 2 / 2.15)
        y = half * np.sin(t) ** power
        reach = np.where(low_half, middle - low, high - middle)
        z = middle - np.sign(np.cos(t)) * reach * np.abs(np.cos(t)) ** power
        length = np.concatenate([[0], np.cumsum(np.hypot(np.diff(y), np.diff(z)))])
        sill = length[np.searchsorted(y[:361], min(SILL, 0.68 * half))]
        at = np.concatenate([np.linspace(0, sill, BELOW + 1)[:-1], np.linspace(sill, length[-1], ROUND)])
        rings.append(np.stack([np.full_like(at, x), np.interp(at, length, y), np.interp(at, length, z)], -1))
    return np.array(rings).swapaxes(0, 1)


def fuselage():
    """The shell above the sills, and the belly in three lengths, of which the middle one is the ramp."""
    nose = 30 - 0.35 * np.linspace(0, 1, 16) ** 2
    xs = np.unique(np.concatenate([nose, np.linspace(0, 29.65, 420), [TIP[0], HINGE[0]]]))
    far = half_rings(xs)
    whole = np.concatenate([far, far[-2:0:-1] * (1, -1, 1)])
    closed = np.concatenate([whole[-1:], whole, whole[:1]])
    facing = unit(np.cross(np.gradient(closed, axis=0), np.gradient(closed, axis=1)))[1:-1]
    facing *= np.sign(facing[ROUND // 2, :, 1].mean())
    facing[:, 0], facing[:, -1] = (-1, 0, 0), (1, 0, 0)
    above = slice(BELOW, len(whole) - BELOW + 1)
    shell = Sheet(whole[above], 'shell', (23, 62), (11, 28), normals=facing[above], density=54)
    under = np.r_[len(whole) - BELOW : len(whole), 0 : BELOW + 1]
    cuts = np.searchsorted(xs, [0, TIP[0], HINGE[0], 30])
    # Belly and shell meet without a gap only where both have a line.
    for keep in shell.keep.values():
        keep[1] = np.union1d(keep[1], cuts)
    yield shell
    for part, start, end in zip(('govde', 'rampa', 'govde'), cuts, cuts[1:]):
        at = np.ix_(under, np.arange(start, end + 1))
        belly = Sheet(whole[at], 'belly', (5, 2), (3, 2), part, normals=facing[at], density=24)
        for level, (_, lines) in shell.keep.items():
            belly.keep[level][1] = lines[(lines >= start) & (lines <= end)] - start
        yield belly


def cargo_bay():
    """Dark walls behind the ramp's opening, its floor, and the deck that cars climb."""
    ring = half_rings(np.linspace(4.6, 15, 40))[BELOW:]
    inner = np.concatenate([ring, ring[-2::-1] * (1, -1, 1)])
    middle = (0, 0, 1) * inner.mean(0)
    inner = middle + (inner - middle) * (1, 0.9, 0.9)
    yield Sheet(inner, 'bay', (11, 6), (7, 4), outward=1, density=12)
    plate = lambda at, a, b: np.array([[at(p, q) for q in b] for p in a])
    few = np.linspace(-1, 1, 8)
    yield Sheet(plate(lambda y, x: (13.2 + 1.8 * x, 1.9 * y, 1.34), few, few), 'bay', (2, 2), (2, 2), density=14)
    yield Sheet(plate(lambda z, y: (15, 2 * y, 3.2 + 2 * z), few, few), 'bay', (2, 2), (2, 2), density=8)
    for y in (-1.28, 1.28):
        yield from strut('rail', 'rampa', (HINGE[0], y, HINGE[1] + 0.22), (TIP[0], y * 0.9, TIP[1] + 0.2), 0.05, 0.08)
    rise = lambda y, x: (x, y * min(SILL, 0.68 * WIDTH(x)), BELLY(x) + 0.15)
    yield Sheet(plate(rise, few, np.linspace(TIP[0], HINGE[0], 30)), 'ramp', (2, 5), (2, 3), 'rampa', density=40)


def foil(name, stations, hinge=None, moving=False, upright=False, part='govde', detail=((6, 11), (3, 7)), density=18):
    """Both faces of a wing, or the near one of a fin; or of what moves behind its hinge. A station is (place along the
    span, front edge, rear edge, how far off the middle, thickness)."""
    rows = np.array(stations, float)
    along = np.linspace(rows[0, 0], rows[-1, 0], 90)
    front, back, off, thick = (np.interp(along, rows[:, 0], column)[:, None] for column in rows[:, 1:].T)
    thick = thick * np.sqrt(np.clip((rows[-1, 0] - along) / 0.35, 0, 1))[:, None]
    cut = (front - hinge) / (front - back) if hinge else 1
    run = np.linspace(0, 1, 60)
    share = cut + (1 - cut) * run if moving else cut * run**1.8
    half = 5 * thick * (0.2969 * share**0.5 - 0.126 * share - 0.3516 * share**2 + 0.2843 * share**3 - 0.1036 * share**4)
    if moving:
        half = half * np.sqrt(np.clip(run / 0.06, 0, 1))
    x = front + (back - front) * share
    span = np.broadcast_to(along[:, None], x.shape)
    for side, face in ((-1, 'near'),) if upright else ((-1, 'under'), (1, 'top')):
        skin = off + side * half
        grid = np.stack([x, skin, span] if upright else [x, span, skin], -1)
        facing = unit(np.cross(np.gradient(grid, axis=0), np.gradient(grid, axis=1)))
        facing *= np.sign(np.median(facing[..., 1 if upright else 2])) * side
        yield Sheet(
            grid, f'{name} {face}', *detail, part, normals=facing, density=density, axes=[0, 2 if upright else 1]
        )


def wing():
    yield from foil('wing', WING)
    # The hump on the fuselage that carries it.
    xs, angle = np.linspace(11.6, 20.6, 80), np.linspace(0, np.pi, 40)[:, None]
    swell = np.sqrt(np.clip(1 - np.abs((xs - 16.1) / 4.5) ** 2.6, 0, 1))
    across, high = np.cos(angle) * (0.5 + 1.15 * swell), 5 + np.sin(angle) * (0.2 + 0.95 * swell)
    yield Sheet(np.stack([np.broadcast_to(xs, high.shape), across, high], -1), 'hump', (8, 12), (5, 6), density=40)


def tail():
    fin = [(5.1, 9.4, 0.75, 0, 0.46), (5.45, 7.9, 0.78, 0, 0.5), (6.1, 6.75, 0.82, 0, 0.55)]
    fin += [(11.2, 4.2, 1.4, 0, 0.32), (11.6, 3.9, 1.46, 0, 0.3), (11.79, 3.3, 1.6, 0, 0.28)]
    options = {'upright': True, 'density': 46}
    yield from mirrored(foil('fin', fin, RUDDER, detail=((10, 7), (6, 4)), **options))
    yield from mirrored(foil('rudder', fin, RUDDER, moving=True, part='dumen', detail=((6, 4), (4, 3)), **options))
    plane = [(0.2, 5.3, 0.25, 4.95, 0.5), (6.6, 3.5, 1.15, 5.05, 0.24)]
    yield from foil('stabiliser', plane, ELEVATOR[0], detail=((4, 7), (3, 4)))
    plane[0] = (0.9, *plane[0][1:])
    yield from foil('elevator', plane, ELEVATOR[0], moving=True, part='elevator', detail=((3, 4), (2, 3)))


def tube(name, xs, radius, centre, detail, bulge=0, **options):
    """A body of round rings along x, with a chin."""
    angle = np.linspace(-np.pi / 2, 1.5 * np.pi, 65)[:, None]
    y = centre[0] + radius * np.cos(angle)
    z = centre[1] + (radius + bulge * np.clip(-np.sin(angle), 0, 1) ** 4) * np.sin(angle)
    return Sheet(np.stack([np.broadcast_to(xs, y.shape), y, z], -1), name, *detail, **options)


def engine():
    """The inner one; the other three are its copies."""
    xs = np.linspace(14.2, 20.86, 90)
    radius = curve((14.2, 0.02), (15, 0.3), (16.6, 0.6), (18.6, 0.76), (20.2, 0.7), (20.75, 0.56), (20.86, 0.42))(xs)
    rise = curve((14.2, 5.35), (15.6, 5.05), (17.5, 4.62), (19, HUB[1]), (20.86, HUB[1]))(xs)
    chin = 0.3 * np.clip((xs - 17) / 1.6, 0, 1) * np.clip((20.8 - xs) / 0.25, 0, 1) ** 0.5
    yield tube('engine', xs, radius, (ENGINES[0], rise), ((15, 12), (8, 7)), chin, density=52)
    xs = np.linspace(0, 1, 30)
    cone = 0.4 * np.sqrt(np.clip(1 - xs**2, 0, 1))
    yield tube('spinner', 20.84 + 0.95 * xs, cone, (ENGINES[0], HUB[1]), ((10, 5), (6, 3)), density=40)


def sponson():
    """It houses the main gear."""
    xs, angle = np.linspace(12.4, 19.9, 90), np.linspace(0, 2 * np.pi, 65)[:, None]
    swell = np.clip(1 - np.abs((xs - 16.15) / 3.75) ** 3, 0, 1) ** 0.6
    soft = lambda v: np.sign(v) * np.abs(v) ** 0.8
    y, z = 1.62 + 1.32 * swell * soft(np.cos(angle)), 1.88 + 0.9 * swell * soft(np.sin(angle))
    yield Sheet(np.stack([np.broadcast_to(xs, y.shape), y, z], -1), 'sponson', (13, 12), (7, 7), density=46)


def wheel(name, part, x, y, radius, width):
    profile = np.array(
        [(0, 0.3), (0.42, 0.3), (0.56, 0.42), (0.6, 0.5), (0.9, 0.5), (1, 0.32), (1, -0.32), (0.9, -0.5), (0, -0.4)]
    )
    steps = np.linspace(0, len(profile) - 1, 60)
    r, side = (np.interp(steps, np.arange(len(profile)), column) for column in profile.T)
    angle = np.linspace(0, 2 * np.pi, 49)[:, None]
    grid = [
        x + radius * r * np.cos(angle),
        np.broadcast_to(y - width * side, (49, 60)),
        radius * (1 + r * np.sin(angle)),
    ]
    return Sheet(np.stack(grid, -1), name, (15, 7), (9, 5), part, density=60)


def antennas():
    for x, low, high in ((23.6, 5.3, 5.75), (10.2, 5.3, 5.65), (22.6, 1.2, 0.85)):
        yield from strut('door', 'govde', (x, 0, low), (x - 0.2, 0, high), 0.08, 0.03)
    for x, z in ((17.4, 6.14), (20.4, 1.1)):
        yield tube(
            'beacon',
            x + np.linspace(-0.2, 0.2, 12),
            0.14 * np.sqrt(1 - np.linspace(-1, 1, 12) ** 2),
            (0, z),
            ((7, 5), (5, 3)),
        )


def gear():
    first = wheel('main wheel', 'takim_ana', MAIN_WHEEL[0], -1.72, MAIN_WHEEL[1], 0.5)
    yield first
    yield from (
        first.moved(shift)
        for shift in ((SECOND - MAIN_WHEEL[0], 0, 0), (0, 3.44, 0), (SECOND - MAIN_WHEEL[0], 3.44, 0))
    )
    for x in (MAIN_WHEEL[0], SECOND):
        for y in (-1.34, 1.34):
            yield from strut('leg', 'takim_ana', (x, y, 0.5), (x, y, 1.5), 0.11)
    x, radius = NOSE_WHEEL
    small = wheel('nose wheel', 'takim_on', x, -0.34, radius, 0.3)
    yield small
    yield small.moved((0, 0.68, 0))
    yield from strut('leg', 'takim_on', (x, 0, 0.42), (x + 0.15, 0, 1.4), 0.1)
    yield from strut('leg', 'takim_on', (x, 0, 0.6), (x - 0.9, 0, 1.35), 0.06)
    for y in (-0.6, 0.6):
        yield from strut('door', 'takim_on', (x + 0.9, y, 0.98), (x - 0.8, y, 0.98), 0.3, 0.03)


def mirrored(sheets):
    for sheet in sheets:
        yield sheet
        yield sheet.moved(mirrored=True)


def plane():
    """All its sheets."""
    yield from fuselage()
    yield from cargo_bay()
    for sheet in wing():
        yield sheet
        if sheet.name.startswith('wing'):
            yield sheet.moved(mirrored=True)
    for sheet in tail():
        yield sheet
        if sheet.name.startswith(('stabiliser', 'elevator')):
            yield sheet.moved(mirrored=True)
    yield from mirrored(sponson())
    for sheet in engine():
        outer = sheet.moved((0, ENGINES[1] - ENGINES[0], 0))
        yield from mirrored([sheet, outer])
    yield from antennas()
    yield from gear()


def anchors():
    """Where the game adds lights and moving parts, seen from the side: metres ahead of the tail's tip and above the road."""
    return {
        'pervane': [HUB],
        'pervaneR': BLADE,
        'elevatorMentese': ELEVATOR,
        'rudderMentese': (RUDDER, 5.2),
        'kanatFirar': (13.45, 5.6),
        'kanatUcu': (17.3, 5.86),
        'kuyrukUcu': (0.05, 4.78),
        'egzoz': [(16.1, 4.35), (15.2, 4.55)],
        'beaconUst': (17.4, 6.22),
        'beaconAlt': (20.4, 1.02),
        'farlar': (27.7, 1.28),
        'bolme': [HINGE, TIP, (TIP[0], 2.83), (9.6, 2.2), (HINGE[0], 1.5)],
    }
