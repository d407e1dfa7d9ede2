"""Curved skins as fine grids, each with its own place in the atlas, and how they become triangles.

Metres: x forward from the tip of the tail, y away from the viewer, z up from the ground.
"""

import numpy as np

#: Pixels that a chart runs on beyond its sheet.
PAD = 3


def unit(v):
    return v / np.maximum(np.linalg.norm(v, axis=-1, keepdims=True), 1e-9)


def octahedral(n):
    """A direction in two numbers from -1 to 1."""
    a, b, c = np.moveaxis(n / np.abs(n).sum(-1, keepdims=True), -1, 0)
    away = lambda p, q: (1 - np.abs(q)) * np.where(p < 0, -1, 1)
    return np.stack([np.where(c < 0, away(a, b), a), np.where(c < 0, away(b, a), b)], -1)


def normals_of(grid, outward):
    """Where a grid runs together in a tip, the next row or column tells which way it faces."""
    across = np.cross(np.gradient(grid, axis=0), np.gradient(grid, axis=1)) * outward
    for turned in (across, across.swapaxes(0, 1)):
        flat = np.linalg.norm(turned, axis=-1).max(1) < 1e-7
        for end, inner in ((0, 1), (-1, -2)):
            if flat[end]:
                turned[end] = turned[inner]
    return unit(across)


def thinned(grid, axis, count, even):
    """The `count` lines of a grid that follow its bends best, or that lie evenly."""
    lines = np.moveaxis(grid, axis, 0)
    if even:
        return np.unique(np.linspace(0, len(lines) - 1, min(count, len(lines))).round().astype(int))
    length = np.linalg.norm(np.diff(lines, axis=0), axis=-1).max(1)
    bend = np.zeros(len(lines) - 1)
    turn = np.linalg.norm(np.diff(unit(np.diff(lines, axis=0)), axis=0), axis=-1).max(1)
    bend[:-1] += turn / 2
    bend[1:] += turn / 2
    cost = np.concatenate([[0], np.cumsum(np.sqrt(bend) + 0.35 * length / length.sum())])
    picks = np.searchsorted(cost, np.linspace(0, cost[-1], count))
    return np.unique(np.clip(picks, 0, len(lines) - 1))


class Sheet:
    """`fine` and `coarse` are the lines kept each way at the two levels of detail; `density` is pixels in a metre. With
    `axes` it is painted flat, as it is seen across those two; else as it unrolls. The lines follow its bends unless they
    are to lie `even`."""

    def __init__(s, grid, name, fine, coarse, part='govde', outward=1, density=40, normals=None, axes=None, even=False):
        s.grid, s.name, s.part, s.density, s.axes = grid, name, part, density, axes
        s.normals = normals_of(grid, outward) if normals is None else normals
        s.keep = {
            level: [thinned(grid, axis, count, even) for axis, count in enumerate(counts)]
            for level, counts in (('fine', fine), ('coarse', coarse), ('baked', (60, 120)))
        }
        s.spot = (0, 0, 1, 1)

    def moved(s, shift=(0, 0, 0), mirrored=False):
        """A copy that wears the same paint."""
        other = object.__new__(Sheet)
        other.__dict__.update(s.__dict__)
        flip = np.array([1, -1 if mirrored else 1, 1])
        other.grid, other.normals, other.original = (
            s.grid * flip + np.array(shift),
            s.normals * flip,
            getattr(s, 'original', s),
        )
        return other

    def size(s):
        """Its chart in metres."""
        if s.axes:
            return np.ptp(s.grid[..., s.axes], axis=(0, 1))
        step = lambda axis: np.linalg.norm(np.diff(s.grid, axis=axis), axis=-1).sum(axis).max()
        return step(1), step(0)

    def places(s):
        """Where the points of its grid lie in the atlas, in pixels."""
        own = getattr(s, 'original', s)
        x, y, w, h = own.spot
        if s.axes:
            flat = own.grid[..., s.axes]
            share = (flat - flat.min((0, 1))) / np.ptp(flat, axis=(0, 1))
        else:
            n, m = s.grid.shape[:2]
            share = np.stack(np.meshgrid(np.linspace(0, 1, m), np.linspace(0, 1, n)), -1)
        return (x + 0.5, y + 0.5) + share * (w - 1, h - 1)

    def triangles(s, level):
        """Corners as (position, normal, u, v), wound to be seen from where their normals point."""
        rows, columns = s.keep[level]
        at = np.ix_(rows, columns)
        corner = np.concatenate([s.grid[at], s.normals[at], s.places()[at]], -1)
        a, b, c, d = corner[:-1, :-1], corner[1:, :-1], corner[1:, 1:], corner[:-1, 1:]
        out = np.concatenate([np.stack(t, 2).reshape(-1, 3, 8) for t in ((a, b, c), (a, c, d))])
        p = out[..., :3]
        face = np.cross(p[:, 1] - p[:, 0], p[:, 2] - p[:, 0])
        out = out[np.linalg.norm(face, axis=-1) > 1e-5]
        face = face[np.linalg.norm(face, axis=-1) > 1e-5]
        back = (face * out[..., 3:6].sum(1)).sum(-1) < 0
        out[back] = out[back][:, ::-1]
        return out


def strut(name, part, start, end, a, b=None):
    """A bar of four sides between two points; `a` and `b` are half its width across and lengthwise."""
    start, end = np.array(start, float), np.array(end, float)
    along = unit(end - start)
    first = unit(np.cross(along, (1, 0, 0) if abs(along[0]) < 0.9 else (0, 0, 1)))
    second = np.cross(along, first) * (b or a)
    first = first * a
    edges = [-first - second, first - second, first + second, second - first]
    for p, q in zip(edges, edges[1:] + edges[:1]):
        side = np.array([[start + p, end + p], [start + q, end + q]])
        facing = np.broadcast_to(unit(p + q), side.shape)
        yield Sheet(side, name, (2, 2), (2, 2), part, normals=facing, density=12)


def lay_out(sheets, width, height):
    """Gives every sheet with paint of its own a rectangle of the atlas, the largest first."""
    own = [s for s in sheets if not hasattr(s, 'original')]
    gap = 2 * PAD
    sizes = {id(s): [max(4, round(length * s.density)) + gap for length in s.size()] for s in own}
    free = [(0, 0, width, height)]
    for s in sorted(own, key=lambda s: -max(sizes[id(s)])):
        w, h = sizes[id(s)]
        fitting = [room for room in free if room[2] >= w and room[3] >= h]
        if not fitting:
            raise ValueError(f'no room for {s.name}: {w} x {h}')
        room = min(fitting, key=lambda room: min(room[2] - w, room[3] - h))
        free.remove(room)
        x, y, across, down = room
        s.spot = (x + PAD, y + PAD, w - gap, h - gap)
        beside = across - w > down - h
        free += [(x + w, y, across - w, down if beside else h), (x, y + h, w if beside else across, down - h)]
    return own


def charted(s):
    """Where on the plane each pixel of a sheet's chart lies. The chart runs on a little beyond the sheet."""
    w, h = s.spot[2:]
    i, j = (np.arange(-PAD, length + PAD) / max(1, length - 1) for length in (h, w))
    if s.axes:
        low, size = s.grid[..., s.axes].min((0, 1)), np.ptp(s.grid[..., s.axes], axis=(0, 1))
        out = np.broadcast_to(s.grid.mean((0, 1)), (len(i), len(j), 3)).copy()
        out[..., s.axes[0]], out[..., s.axes[1]] = low[0] + size[0] * j, low[1] + size[1] * i[:, None]
        return out
    n, m = s.grid.shape[:2]
    i, j = np.clip(i, 0, 1) * (n - 1), np.clip(j, 0, 1) * (m - 1)
    i0, j0 = np.minimum(i.astype(int), n - 2), np.minimum(j.astype(int), m - 2)
    fi, fj = (i - i0)[:, None, None], (j - j0)[None, :, None]
    at = lambda a, b: s.grid[np.ix_(i0 + a, j0 + b)]
    return (at(0, 0) * (1 - fj) + at(0, 1) * fj) * (1 - fi) + (at(1, 0) * (1 - fj) + at(1, 1) * fj) * fi


def chart_of(s):
    """The rows and columns of its chart."""
    x, y, w, h = s.spot
    return slice(y - PAD, y + h + PAD), slice(x - PAD, x + w + PAD)
