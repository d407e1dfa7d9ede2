"""Hills and mountains that repeat after L metres, as grids coloured by slope and height."""

import bpy
import numpy as np
from scipy.ndimage import gaussian_filter

from maps.kit.colours import lin, step
from maps.kit.materials import material
from maps.kit.shapes import Model, R, face, paint, put


def speckle(i, j, seed=0):
    """A random number from 0 to 1 for each pair of whole numbers."""
    k = (np.asarray(i, np.int64) * 374761393 + np.asarray(j, np.int64) * 668265263 + seed * 2147483647) & 0xFFFFFFFF
    k = ((k ^ (k >> 13)) * 1274126177) & 0xFFFFFFFF
    return ((k ^ (k >> 16)) & 0xFFFF) / 65535.0


def waves(x, y, L, size, seed):
    """Smooth random heights from 0 to 1 and their two slopes; they repeat after L in x."""
    n = max(1, round(L / size))
    u, v = x / L * n, y / size + 1000
    i, j = np.floor(u).astype(np.int64), np.floor(v).astype(np.int64)
    a, b, c, d = (speckle((i + di) % n, j + dj, seed) for dj in (0, 1) for di in (0, 1))
    p, q = (t * t * t * (t * (t * 6 - 15) + 10) for t in (u - i, v - j))
    dp, dq = (30 * t * t * (t * (t - 2) + 1) for t in (u - i, v - j))
    k = a - b - c + d
    return a + (b - a) * p + (c - a) * q + k * p * q, dp * (b - a + k * q), dq * (c - a + k * p)


def patches(x, y, L, size, seed=0, octaves=3):
    """Soft patches of about 0 to 1. Unlike `worn` it gives the same at a point whatever else is asked with it."""
    total = sum(waves(x, y + 37.7 * o, L, size / 2**o, seed + o)[0] / 2**o for o in range(octaves))
    return 0.5 + (total / (2 - 2 ** (1 - octaves)) - 0.5) * 1.5


def worn(x, y, L, size, seed=0, octaves=9, wear=1.0, ridge=0.0, gain=0.5):
    """Hills cut by water, stretched to fill 0 to 1: fine detail fades on steep slopes. ridge: sharp crests."""
    z = gx = gy = 0 * x
    for o in range(octaves):
        n, dx, dy = waves(x, y + 37.7 * o, L, size / 2**o, seed + o)
        gx, gy = gx + dx, gy + dy
        n = n + ridge * (1 - np.abs(2 * n - 1) - n)
        z = z + gain**o * n / (1 + wear * (gx * gx + gy * gy))
    return (z - z.min()) / np.ptp(z)


def grid_mesh(points):
    ny, nx = points.shape[0] - 1, points.shape[1] - 1
    i = np.arange(ny * nx).reshape(ny, nx) + np.arange(ny)[:, None]
    corners = np.stack([i, i + 1, i + nx + 2, i + nx + 1], -1).ravel().astype(np.int32)
    mesh = bpy.data.meshes.new('land')
    mesh.vertices.add(points.size // 3)
    mesh.vertices.foreach_set('co', points.astype(np.float32).ravel())
    mesh.loops.add(corners.size)
    mesh.loops.foreach_set('vertex_index', corners)
    mesh.polygons.add(nx * ny)
    mesh.polygons.foreach_set('loop_start', np.arange(0, corners.size, 4, dtype=np.int32))
    mesh.polygons.foreach_set('loop_total', np.full(nx * ny, 4, np.int32))
    mesh.polygons.foreach_set('use_smooth', np.ones(nx * ny, bool))
    mesh.update(calc_edges=True)
    return mesh


def skin(points, colours, kind='land'):
    """A smooth surface through a grid of points, with a colour for each mesh of the grid."""
    mesh = grid_mesh(points)
    paint(mesh, colours)
    mesh.materials.append(material(kind))
    put(Model(mesh), 0)


def terrain(L, y0, y1, height, colour, nx=2000, ny=500, kind='land', x0=0, closed=True):
    """Lays ground from x0 to x0 + L and returns `ground(x, y)`, which gives its height and `up` there.

    `height(x, y)` and `colour(x, y, z, up, r)` work on whole arrays; `up` is 1 on level ground and 0 on a cliff, `r`
    is random. `closed` ground repeats.
    """
    X, Y = np.meshgrid(np.linspace(x0, x0 + L, nx + 1), np.linspace(y0, y1, ny + 1))
    Z = height(X, Y)
    up = 1 / np.sqrt(1 + sum(slope**2 for slope in np.gradient(Z, (y1 - y0) / ny, L / nx)))
    middles = ((a[:-1, :-1] + a[1:, :-1] + a[:-1, 1:] + a[1:, 1:]) / 4 for a in (X, Y, Z, up))
    skin(np.stack([X, Y, Z], -1), colour(*middles, np.random.RandomState(4).rand(ny, nx)), kind)

    def ground(x, y):
        along = np.asarray(x, float) - x0
        i = np.clip((along % L if closed else along) / L * nx + 0.5, 0, nx).astype(int)
        j = np.clip((np.asarray(y, float) - y0) / (y1 - y0) * ny + 0.5, 0, ny).astype(int)
        return Z[j, i], up[j, i]

    return ground


def spots(ground, n, xs, ys, where=None):
    """Up to n random places (x, y, z) on the ground; `where(x, y, z, up)` gives each one's chance, on arrays."""
    rolls = np.random.RandomState(R.randrange(2**31))
    x, y = rolls.uniform(*xs, n), rolls.uniform(*ys, n)
    z, up = ground(x, y)
    keep = rolls.rand(n) < (where(x, y, z, up) if where else 1)
    return np.stack([x, y, z], 1)[keep].tolist()


def scatter(things, ground, n, xs, ys, where=None, size=(0.8, 1.2), sink=0.3, turn=180):
    """Strews models over the `spots`, each turned by up to `turn` degrees."""
    for x, y, z in spots(ground, n, xs, ys, where):
        put(R.choice(things), x, y, z - sink, R.uniform(-turn, turn), R.uniform(*size))


def level(z=0.0):
    """Flat ground for `spots` and `scatter`."""
    return lambda x, y: (np.zeros_like(x, float) + z, np.ones_like(x, float))


def water(L, y0, y1, col='#3d7394', kind='water', x0=0):
    """A sheet of water at z = 0."""
    face(kind, col, (x0, y0, 0), (x0 + L, y0, 0), (x0 + L, y1, 0), (x0, y1, 0))


def mound(x, y, L, middle, reach):
    """1 at the point `middle`, falling softly to 0 at `reach` along x and y. It repeats after L."""
    dx = (x - middle[0] + L / 2) % L - L / 2
    return step(1, 0, np.hypot(dx / reach[0], (y - middle[1]) / reach[1]))


def parcels(x, y, L, size, colours, seed=0):
    """Colours of fields of about `size` along x and y, whose borders wander a little."""
    row = np.floor(y / size[1] + 1.4 * patches(x, y, L, size[0] * 3, seed, 1))
    n = max(1, round(L / size[0]))
    column = np.floor((x + y * (speckle(row, 1) - 0.5)) / L * n + speckle(row, 2) * 9) % n
    return np.array([lin(c) for c in colours])[(speckle(column, row, seed) * (len(colours) - 1e-6)).astype(int)]


def _furrows(x, y, L, size, across, seed):
    """Ridges (1) and gullies (-1) about `size` apart, whose crests run at right angles to the vector `across`."""
    n = max(1, round(L / size))
    u, v = x / L * n, y / size + 1000
    waves_sum, weights = 0, 0
    for di in (0, 1):
        for dj in (0, 1):
            i, j = np.floor(u) + di, np.floor(v) + dj
            weight = step(1, 0, np.abs(u - i)) * step(1, 0, np.abs(v - j))
            phase = (u - i) * across[0] + (v - j) * across[1] + speckle(i % n, j, seed)
            waves_sum, weights = waves_sum + weight * (4 * np.abs(phase % 1 - 0.5) - 1), weights + weight
    return waves_sum / weights


def gullied(x, y, z, L, size, depth=0.2, octaves=4, seed=0):
    """The heights z of a `terrain` with branching gullies down their slopes, `size` apart and `depth` times as deep."""
    cell = (y[1, 0] - y[0, 0], x[0, 1] - x[0, 0])

    def slopes(heights, blur):
        ring = gaussian_filter(heights[:, :-1], [blur / c for c in cell], mode=('nearest', 'wrap'), truncate=2)
        return [slope[:, 1:-1] for slope in np.gradient(np.pad(ring, ((0, 0), (1, 2)), 'wrap'), *cell)]

    # Water cuts the flanks, and spares the crests and the plain.
    strength = np.minimum(np.hypot(*slopes(z, size * 0.1)), 0.7) * depth * size
    for o in range(octaves):
        dy, dx = slopes(z, size * 0.3 / 1.5**o)
        steep = np.hypot(dx, dy) + 1e-6
        z = z + _furrows(x, y, L, size / 2**o, (-dy / steep, dx / steep), seed + o) * strength / 2.3**o
    return z
