"""Meshes of falling structures, in rigid parts with colours of their own."""

import base64
import json
import os

import numpy as np
from mathutils.bvhtree import BVHTree

from lib.order import WORK
from structures.model import fuel_station, water_tower
from structures.paint import colours

#: By file: the parts, and whose colours they wear.
SUBJECTS = {
    'tower': lambda: (water_tower(), None),
    'canopy': lambda: (fuel_station(4.7, False), 'teal'),
    'canopy_b': lambda: (fuel_station(4.45, True), 'red'),
}
RAYS, REACH = 40, 4.0


def corners_of(sheets, level):
    """Corners as (position, normal), and the name of each one's sheet."""
    runs = [(s.name, s.triangles(level)[..., :6].reshape(-1, 6)) for s in sheets]
    return np.concatenate([run for _, run in runs]), np.concatenate([[name] * len(run) for name, run in runs])


def skylight(points, normals, tree):
    """How much of the sky and of the lit ground each vertex sees, 0 to 1."""
    rng = np.random.default_rng(3)
    ways = rng.standard_normal((RAYS, 3))
    ways /= np.linalg.norm(ways, axis=1, keepdims=True)
    light = np.empty(len(points))
    for i, (p, n) in enumerate(zip(points, normals)):
        turned = ways * np.where(ways @ n < 0, -1, 1)[:, None]
        start = p + n * 0.03
        free = [tree.ray_cast(start.tolist(), way.tolist(), REACH)[0] is None for way in turned]
        light[i] = (turned @ n)[free].sum() / (turned @ n).sum()
    return light


def octahedral(n):
    a, b, c = np.moveaxis(n / np.abs(n).sum(-1, keepdims=True), -1, 0)
    away = lambda p, q: (1 - np.abs(q)) * np.where(p < 0, -1, 1)
    return np.stack([np.where(c < 0, away(a, b), a), np.where(c < 0, away(b, a), b)], -1)


def to_game(v):
    """From x, away, up to x, up, towards the viewer."""
    return np.stack([v[..., 0], v[..., 2], -v[..., 1]], -1)


def render(name):
    parts, brand = SUBJECTS[name]()
    parts = list(parts)
    levels = [[corners_of(part.sheets, 'fine') for part in parts], [corners_of(part.plain, 'coarse') for part in parts]]
    everything = np.concatenate([corners for corners, _ in levels[0]])
    tree = BVHTree.FromPolygons(everything[:, :3].tolist(), np.arange(len(everything)).reshape(-1, 3).tolist())
    data, starts = [], 0
    lists = []
    for level in levels:
        records = []
        for part, (corners, names) in zip(parts, level):
            points, normals = corners[:, :3], corners[:, 3:]
            paint = np.empty((len(points), 3))
            for sheet in set(names):
                paint[names == sheet] = colours(sheet, points[names == sheet], brand)
            unique, back = np.unique(np.round(corners, 4), axis=0, return_inverse=True)
            light = skylight(unique[:, :3], unique[:, 3:], tree)[back]
            paint = paint * (0.42 + 0.58 * light[:, None]) ** 0.7
            at = to_game(points)
            low, high = at.min(0), at.max(0)
            records.append({
                'tip': part.kind,
                'c': ((low + high) / 2).round(4).tolist(),
                'R': [1, 0, 0, 0, 1, 0, 0, 0, 1],
                'e': ((high - low) / 2).round(4).tolist(),
                'r': [[starts, len(at)]],
            })
            starts += len(at)
            data.append((at, to_game(normals), paint))
        lists.append(records)
    at, normals, paint = (np.concatenate(column) for column in zip(*data))
    low, high = at.min(0), at.max(0)
    packed = np.zeros(len(at), [('p', '<i2', 3), ('n', 'i1', 2), ('c', 'u1', 4)])
    packed['p'] = np.round(((at - low) / (high - low) * 2 - 1) * 32767)
    packed['n'] = np.round(octahedral(normals) * 127)
    packed['c'][:, :3] = np.round(np.clip(paint, 0, 1) * 255)
    vertices, indices = np.unique(packed, return_inverse=True)
    if len(vertices) > 65535:
        raise ValueError(f'{len(vertices)} vertices')
    text = lambda array: base64.b64encode(array.tobytes()).decode()
    mesh = {
        **{'mn': low.round(5).tolist(), 'mx': high.round(5).tolist(), 'nV': len(vertices), 'nI': len(indices)},
        **{'v': text(vertices), 'i': text(indices.astype('<u2')), 'P': lists[0], 'G': lists[1]},
    }
    with open(os.path.join(WORK, 'mesh.json'), 'w') as file:
        json.dump(mesh, file, separators=(',', ':'))
