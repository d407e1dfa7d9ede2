"""Things for the middle and far distance, where a window is a pixel or two, and the fog between them."""

import numpy as np

from maps.kit.colours import lerp, mix, step
from maps.kit.land import patches
from maps.kit.shapes import R, at, box, face, lamp, lathe, line, plate, pole, prism, sagging, taper

PANE = '#46586a'


def panes(w, z0, z1, bay=3.0, floor=3.2, share=(0.45, 0.52), col=PANE, y=-0.06):
    """Rows of windows on the wall from x = 0 to w. share: how much of a bay and of a floor is glass."""
    n, m = max(1, round(w / bay)), max(1, int((z1 - z0) / floor))
    for j in range(m):
        z = z0 + (z1 - z0) * (j + (1 - share[1]) * 0.6) / m
        for i in range(n):
            plate('pane', col, w * (i + 0.5) / n, y, z, w / n * share[0], (z1 - z0) / m * share[1])


def block(w, d, h, wall, kind='wall', cellar=0.0, **windows):
    """A box on x = 0 to w with `panes` on its three seen sides. cellar: bare wall below z = 0, for slopes."""
    box(kind, wall, w / 2, 0, -cellar, w, d, h + cellar)
    for x, y, rz, side in ((0, 0, 0, w), (w, 0, 90, d), (0, d, -90, d)):
        with at(x, y, rz=rz):
            panes(side, 0, h - 0.3, **windows)


def pitched(w, d, z, rise, col, wall, eaves=0.4, kind='roof'):
    """A roof whose ridge runs along the road, with its two gables."""
    prism('wall', wall, [(0, z), (d, z), (d / 2, z + rise)], 0, w, 'x')
    low, thick = z - eaves * rise / (d / 2), 0.28
    edge = [(-eaves, low), (d / 2, z + rise), (d + eaves, low)]
    prism(kind, col, edge + [(y, q + thick) for y, q in reversed(edge)], -eaves, w + eaves, 'x')


def gabled(w, d, z, rise, col, wall, eaves=0.4, kind='roof'):
    """A roof whose gable faces the road."""
    with at(w, rz=90):
        pitched(d, w, z, rise, col, wall, eaves, kind)


def cottage(w, d, h, wall, roof, pitch=0.45, gable=False, cellar=3.0, kind='wall', **windows):
    """A plain house under a pitched roof, with a chimney."""
    block(w, d, h, wall, kind, cellar, **windows)
    rise = (w if gable else d) * pitch
    (gabled if gable else pitched)(w, d, h, rise, roof, wall)
    if gable and rise > 2.5:
        plate('pane', PANE, w / 2, -0.06, h + rise * 0.15, 1.1, 1.2)
    box('wall', mix(wall, '#6a4a3c', 0.6), w * 0.62, d * 0.5, h + rise * 0.6, 0.7, 0.7, rise * 0.4 + 0.9)


def street_light(x, y, z=0.0, size=0.5, watt=120, col='#ffc884'):
    """A far lamp: a spark and a pool of light."""
    plate('spark', col, x, y, z + size * 9, size, size)
    lamp(x, y - size * 2, z + size * 9, col, watt, size * 2)


def beacon(x, y, z, size):
    plate('lampglass', '#ff4030', x, y - size, z, size, size)


def turbine(h):
    """A wind turbine, its blades standing anyhow."""
    pole('plain', '#eef0f0', (0, 0, -h * 0.1), (0, 0, h), h * 0.022, 8, h * 0.012)
    box('plain', '#e4e8ea', 0, -h * 0.04, h * 0.985, h * 0.04, h * 0.11, h * 0.04)
    beacon(0, -h * 0.04, h * 1.03, h * 0.022)
    phase = R.uniform(0, 120)
    for i in range(3):
        with at(0, -h * 0.05, h, s=h, ry=phase + 120 * i):
            prism('plain', '#f6f8f8', [(-0.008, 0), (0.008, 0), (0.03, 0.1), (0.004, 0.5), (-0.004, 0.5)], 0, 0.006)


def pylons(L, n, y, h, ground, r=0.12, col='#7c868c'):
    """A power line on n lattice masts that closes after L."""
    feet = [(L * (i + 0.3) / n, float(ground(L * (i + 0.3) / n, y)[0])) for i in range(n + 1)]
    arms = ((0.62, 0.2), (0.76, 0.26), (0.9, 0.16))
    for (x, z), (x1, z1) in zip(feet, feet[1:]):
        levels = [(h * (0.085 * (1 - t) ** 1.6 + 0.008), z + h * t) for t in np.linspace(0, 1, 10)]
        for side in (-1, 1):
            line('plain', col, [(x + side * w, y, q) for w, q in levels], r * 1.3)
            line('plain', col, [(x + side * w * (-1) ** i, y, q) for i, (w, q) in enumerate(levels)], r * 0.7)
            for t, reach in arms:
                tip = x + side * reach * h
                line('plain', col, [(x, y, z + h * t), (tip, y, z + h * t), (x, y, z + h * (t + 0.05))], r)
                wire = sagging((tip, y, z + h * (t - 0.03)), (tip + x1 - x, y, z1 + h * (t - 0.03)), h * 0.14, 16)
                line('plain', col, wire, r * 0.35, 3)


def hull(length, beam, h, col, deck='#b9b2a2', sheer=0.3):
    """A ship's body round x = 0 with its bow to the right and its near side at y = 0."""
    stations = [(-0.5, 0.7, 0.3), (-0.42, 1, 0.1), (0.25, 1, 0), (0.41, 0.65, 0.5), (0.5, 0.02, 1)]
    ribs = []
    for t, width, lift in stations:
        near, far, top = beam * (1 - width) / 2, beam * (1 + width) / 2, h * (1 + sheer * lift)
        keel = t * length * 0.93
        ribs.append(
            [(keel, near + beam * 0.06, -0.2), (t * length, near, top), (t * length, far, top), (keel, far, -0.2)]
        )
    for a, b in zip(ribs, ribs[1:]):
        for i, paint in enumerate((col, deck, col)):
            face('wall', paint, a[i], b[i], b[i + 1], a[i + 1])
    face('wall', col, *ribs[0])


def yacht(sail='#fbf8f0'):
    hull(10, 3, 1, R.choice(['#f4f2ec', '#f4f2ec', '#27466a']))
    box('plain', '#f4f2ec', -0.4, 0.7, 1, 3.4, 1.6, 0.6)
    pole('plain', '#d8d8d4', (0.7, 1.5, 1), (0.7, 1.5, 14), 0.09, 4)
    face('plain', '#fbf8f0', (0.6, 1.5, 2.2), (0.6, 1.5, 13.6), (-2.2, 0.7, 8), (-4.2, 0.4, 2.4))
    face('plain', sail, (0.9, 1.5, 12.4), (3.6, 0.9, 6.4), (4.9, 1.5, 1.5), (1, 0.4, 2))
    plate('spark', '#fff0d0', 0.7, 1.3, 14, 0.7, 0.7)


def spire(w, h, col, z=0.0, x=0.0, y=0.0, n=8):
    """A church tower's steeple on a square of w whose front is at y."""
    taper('roof', col, x, y - w * 0.06, z, w * 1.12, w * 1.12, h * 0.14, w * 0.6, w * 0.6)
    lathe('roof', col, [(w * 0.48, 0), (0.03, h)], x, y + w / 2, z, n)


def fog(*banks):
    """A `Layer`'s retouch that lays banks of fog into the picture, from far to near.

    A bank is (y, foot, top, left, right): it hides what lies behind y, between those heights and columns in design
    units. Without left and right it comes and goes all along a tiled layer.
    """

    def retouch(shot, density):
        h, w = shot['alpha'].shape[:2]
        u, v = np.meshgrid(np.arange(w) / density, np.arange(h)[::-1] / density)
        for seed, (y, foot, top, *ends) in enumerate(banks):

            def billows(dx=0.0, dz=0.0):
                return patches(u + dx, (v + dz) * 3, w / density, 90, 50 + 9 * seed, 5)

            if ends:
                body = step(0, 0.3, (u - ends[0]) / (ends[1] - ends[0])) * step(
                    1, 0.7, (u - ends[0]) / (ends[1] - ends[0])
                )
            else:
                body = step(0.3, 0.65, patches(u, 0 * v, w / density, 450, seed + 3, 2))
            rolls, height = billows(), (v - foot) / (top - foot)
            thick = (
                step(0, 0.4, body**0.6 * (0.5 + 0.7 * rolls) - height) * step(-0.25, 0.2, height) * step(0, 0.5, body)
            )
            before = shot['alpha'] * (shot['place'][..., 1:2] < y)
            veil = (thick[..., None] * 0.93 * (1 - before)).astype(np.float32)
            colour = lerp((0.66, 0.76, 0.9), (1.45, 1.4, 1.3), 0.2 + 0.55 * height + 2.2 * (rolls - billows(-2, 2)))
            alpha = shot['alpha'] + veil * (1 - shot['alpha'])
            shot['place'][..., 1:2] += (y - shot['place'][..., 1:2]) * veil / np.maximum(alpha, 1e-3)
            shot['light'] += (colour - shot['light']) * veil
            shot['lit'] *= 1 - veil * 0.85
            shot['alpha'] = alpha

    return retouch


def mirrored_lights(waterline):
    """A `Layer`'s retouch: the night's lights shimmer in the water that lies below so many units."""

    def retouch(shot, density):
        lit = shot['lit']
        edge = len(lit) - round(waterline * density)
        rolls = np.random.RandomState(1)
        for row in range(edge, len(lit)):
            source = max(0, edge - (row - edge + 1) * 3)
            streak = np.roll(lit[source : source + 6].mean(0), round(rolls.normal(0, 1.2) * density), 0)
            lit[row] += (
                streak * rolls.uniform(0.1, 0.5) * (np.abs(shot['place'][row, :, 2:]) < 0.02) * shot['alpha'][row]
            )

    return retouch
