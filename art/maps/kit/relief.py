"""Rock: walls that face the viewer, and mountains grown from their ridges."""

import math

import numpy as np

from maps.kit.land import grid_mesh, patches, speckle, waves
from maps.kit.materials import material
from maps.kit.shapes import Model, R, paint, put


def facets(x, y, L, size, seed=0):
    """Broken stone: flat pieces, each lifted and tilted a little. About -1 to 1; repeats after L in x."""
    n = max(1, round(L / size))
    u, v = x / L * n, y / size + 1000
    nearest, lift = np.full(np.shape(u), 9.0), np.zeros(np.shape(u))
    for di, dj in np.ndindex(3, 3):
        i, j = np.floor(u) + di - 1, np.floor(v) + dj - 1
        a, b, c = (speckle(i % n, j, seed * 3 + k) for k in range(3))
        du, dv = u - i - a, v - j - b
        apart = du * du + dv * dv
        tilted = c - 0.5 + du * (b * 17 % 2 - 1) + dv * (a * 17 % 2 - 1)
        lift, nearest = np.where(apart < nearest, tilted, lift), np.minimum(apart, nearest)
    return lift


def crags(x, y, L, size, seed=0, octaves=3):
    """`facets` within facets, as high as they are broad."""
    x = x + size * 0.3 * patches(x, y, L, size, seed + 9, 2)
    return sum(facets(x, y, L, size / 2.4**o, seed + o) * size / 2.4**o for o in range(octaves))


def ribs(x, y, L, size, seed=0, octaves=4):
    """Sharp buttresses between round gullies, about 0 to 1."""
    x = x + size * 0.5 * patches(x, y, L, size * 0.7, seed + 5)
    return sum((1 - np.abs(2 * waves(x, y, L, size / 2**o, seed + o)[0] - 1)) / 2**o for o in range(octaves)) / 2


def skyline(points, soften=0.0):
    """A function of x through (x, height) points, rounded over `soften` to either side."""
    xs, heights = zip(*points)
    return lambda x: np.mean([np.interp(x + d, xs, heights) for d in np.linspace(-soften, soften, 7)], 0)


def surface(X, Y, Z, colour, kind='plain'):
    """A mesh through a grid of points, coloured like `terrain`. Returns its points and their `up`, in rows."""
    P = np.stack([X, Y, Z], -1)
    normal = np.cross(np.gradient(P, axis=1), np.gradient(P, axis=0))
    up = normal[..., 2] / (np.linalg.norm(normal, axis=-1) + 1e-9)
    mesh = grid_mesh(P)
    corners = [a[:-1, :-1] for a in (X, Y, Z, up)]
    paint(mesh, colour(*corners, np.random.RandomState(4).rand(*corners[0].shape)))
    mesh.materials.append(material(kind))
    put(Model(mesh), 0)
    return np.stack([X, Y, Z, up], -1).reshape(-1, 4)


def rock_wall(x0, x1, top, distance, colour, grain, foot=0.0):
    """A wall up to `top(x)` that stands `distance(x, z, t)` away, t being the share of its height; see `surface`."""
    xs = np.linspace(x0, x1, round((x1 - x0) / grain) + 1)
    heights = np.maximum(top(xs), foot + 1e-3)
    X, T = np.meshgrid(xs, np.linspace(0, 1, round((heights.max() - foot) / grain) + 2))
    Z = foot + T * (heights - foot)
    return surface(X, distance(X, Z, T), Z, colour)


def overgrow(things, points, n, where, size, sink=0.0):
    """Tries n of a `surface`'s points and plants there with the chance `where(x, y, z, up)`."""
    rolls = np.random.RandomState(R.randrange(2**31))
    tried = points[rolls.randint(len(points), size=n)]
    for x, y, z, _ in tried[rolls.rand(n) < where(*tried.T)].tolist():
        put(R.choice(things), x, y, z - sink, R.uniform(0, 360), R.uniform(*size))


def _ridge(x, y, z, heading, fall, pace, order):
    """Points along a ridge that falls from a summit, and along the spurs that leave it."""
    for _ in range(400 if order == 0 else 60 // order):
        heading += R.gauss(0, 0.13)
        x, y = x + pace * math.cos(heading), y + pace * math.sin(heading)
        z -= pace * fall * R.uniform(-0.5, 2.5)
        if z < 4 * pace:
            return
        yield x, y, z
        if order < 2 and R.random() < 0.09:
            yield from _ridge(x, y, z, heading + R.choice([-1, 1]) * R.uniform(0.7, 1.3), fall * 1.3, pace, order + 1)


def massif(X, Y, summits, steep, fall=0.55):
    """Heights over a grid that repeats in x: ridges fall from each (x, y, z) with that slope, their flanks `steep`."""
    Z = np.zeros_like(X)
    columns, dx = X.shape[1] - 1, X[0, 1] - X[0, 0]
    for summit in summits:
        headings = (R.uniform(-0.3, 0.3), R.uniform(2.8, 3.4), R.uniform(4.0, 4.5), R.uniform(4.9, 5.4))
        falls = (fall * R.uniform(0.7, 1.3), fall * R.uniform(0.7, 1.3), fall * 1.15, fall * 1.15)
        points = [p for way in zip(headings, falls) for p in _ridge(*summit, *way, 1.6 * dx, 0)]
        for x, y, z in [summit, *points]:
            reach = min(z / steep, 45 * dx)
            i = np.arange(int((x - reach) / dx), int((x + reach) / dx) + 1)
            rows = slice(*np.searchsorted(Y[:, 0], (y - reach, y + reach)))
            cone = z - steep * np.hypot(i * dx - x, Y[rows, :1] - y)
            Z[rows, i % columns] = np.maximum(Z[rows, i % columns], cone)
        away = np.hypot((X - summit[0] + X[0, -1] / 2) % X[0, -1] - X[0, -1] / 2, Y - summit[1])
        Z = np.maximum(Z, summit[2] * 0.72 - away * fall)
    Z[:, -1] = Z[:, 0]
    return Z
