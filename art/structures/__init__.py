"""Meshes of falling structures, in rigid parts with colours of their own."""

import base64
import json
import os

import numpy as np
from mathutils.bvhtree import BVHTree

from lib.order import WORK
from plane.sheets import octahedral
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


def to_game(v):
    """From x, away, up to x, up, towards the viewer."""
    return np.stack([v[..., 0], v[..., 2], -v[..., 1]], -1)


def finished(corners, names, brand, tree):
    """A part's corners as the game wants them: places, normals and colours."""
    points, normals = corners[:, :3], corners[:, 3:]
    paint = np.empty((len(points), 3))
    for name in set(names):
        paint[names == name] = colours(name, points[names == name], brand)
    unique, back = np.unique(np.round(corners, 4), axis=0, return_inverse=True)
    light = skylight(unique[:, :3], unique[:, 3:], tree)[back]
    return to_game(points), to_game(normals), paint * (0.42 + 0.58 * light[:, None]) ** 0.7


def record(kind, at, first):
    """A part's box, and its run of indices."""
    low, high = at.min(0), at.max(0)
    middle, half = ((low + high) / 2).round(4).tolist(), ((high - low) / 2).round(4).tolist()
    return {'tip': kind, 'c': middle, 'R': [1, 0, 0, 0, 1, 0, 0, 0, 1], 'e': half, 'r': [[first, len(at)]]}


def packed(at, normals, paint):
    """The vertices, of which no two are alike, and the indices of all corners."""
    low, high = at.min(0), at.max(0)
    data = np.zeros(len(at), [('p', '<i2', 3), ('n', 'i1', 2), ('c', 'u1', 4)])
    data['p'] = np.round(((at - low) / (high - low) * 2 - 1) * 32767)
    data['n'] = np.round(octahedral(normals) * 127)
    data['c'][:, :3] = np.round(np.clip(paint, 0, 1) * 255)
    vertices, indices = np.unique(data, return_inverse=True)
    if len(vertices) > 65535:
        raise ValueError(f'{len(vertices)} vertices')
    text = lambda array: base64.b64encode(array.tobytes()).decode()
    return {
        **{'mn': low.round(5).tolist(), 'mx': high.round(5).tolist(), 'nV': len(vertices), 'nI': len(indices)},
        **{'v': text(vertices), 'i': text(indices.astype('<u2'))},
    }


def render(name):
    parts, brand = SUBJECTS[name]()
    parts = list(parts)
    fine = [corners_of(part.sheets, 'fine') for part in parts]
    coarse = [corners_of(part.plain, 'coarse') for part in parts]
    solid = np.concatenate([corners for corners, _ in fine])[:, :3]
    tree = BVHTree.FromPolygons(solid.tolist(), np.arange(len(solid)).reshape(-1, 3).tolist())
    runs = [finished(corners, names, brand, tree) for corners, names in fine + coarse]
    firsts = np.cumsum([0] + [len(at) for at, _, _ in runs]).tolist()
    records = [record(part.kind, at, first) for part, (at, _, _), first in zip(parts * 2, runs, firsts)]
    mesh = packed(*(np.concatenate(column) for column in zip(*runs)))
    mesh['P'], mesh['G'] = records[: len(parts)], records[len(parts) :]
    with open(os.path.join(WORK, 'mesh.json'), 'w') as file:
        json.dump(mesh, file, separators=(',', ':'))
