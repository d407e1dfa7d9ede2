"""The cargo plane's mesh, its atlas, and where its lights are."""

import base64
import json
import os

import numpy as np
from PIL import Image
from scipy.ndimage import distance_transform_edt

from lib.order import WORK
from plane.light import skylight
from plane.livery import painted
from plane.shape import BLADE, ELEVATOR, ENGINES, HINGE, HUB, RUDDER, anchors, plane
from plane.sheets import chart_of, charted, lay_out, octahedral

ATLAS = (2048, 1024)
#: Metres in a unit of the mesh, and where the tip of its tail and the ground lie.
UNIT, TAIL, GROUND = 16.53, 0.908, -0.365
PARTS = ('govde', 'rampa', 'elevator', 'dumen', 'takim_ana', 'takim_on')
#: These lie in the dark of the closed ramp, or are too small to bake.
UNSHADED = ('bay', 'ramp', 'rail', 'leg', 'door')


def to_mesh(points):
    return np.stack([TAIL - points[..., 0] / UNIT, points[..., 2] / UNIT + GROUND, points[..., 1] / UNIT], -1)


def packed(sheets, level):
    runs = {i: [s.triangles(level) for s in sheets if s.part == part] for i, part in enumerate(PARTS)}
    corners = np.concatenate([t for run in runs.values() for t in run]).reshape(-1, 8)
    points = to_mesh(corners[:, :3])
    low, high = points.min(0), points.max(0)
    data = np.zeros(len(corners), [('p', '<i2', 3), ('n', 'i1', 2), ('u', '<u2', 2)])
    data['p'] = np.round(((points - low) / (high - low) * 2 - 1) * 32767)
    normals = corners[:, 3:6] * (-1, 1, 1)
    data['n'] = np.round(octahedral(normals[:, [0, 2, 1]]) * 127)
    data['u'] = np.round(corners[:, 6:] / ATLAS * 65535)
    counts = [3 * sum(map(len, run)) for run in runs.values()]
    starts = np.cumsum([0, *counts])
    return {
        'v': base64.b64encode(data.tobytes()).decode(),
        'n': len(corners),
        'mn': low.round(6).tolist(),
        'mx': high.round(6).tolist(),
        'p': {str(i): [int(start), count] for i, (start, count) in enumerate(zip(starts, counts))},
    }


def atlas(sheets, own):
    shaded = [s for s in own if s.name not in UNSHADED]
    triangles = lambda some: np.concatenate([s.triangles('baked') for s in some])
    light = skylight(triangles(shaded), triangles([s for s in sheets if s not in shaded]), *ATLAS)
    for s in own:
        if s.name in UNSHADED:
            light[chart_of(s)] = 0.8
    image = np.full((ATLAS[1], ATLAS[0], 3), -1.0)
    for s in own:
        image[chart_of(s)] = painted(s.name, charted(s))
    # The game's own light is dim in hollows already; paint is stored as the eye sees it.
    shade = np.clip(0.3 + 0.78 * light, 0, 1.04) ** (1 / 1.6)
    # Seen from afar the gaps between the charts would bleed into them.
    nearest = distance_transform_edt(image[..., 0] < 0, return_distances=False, return_indices=True)
    image = (np.clip(image * shade[..., None], 0, 1) * 255 + 0.5).astype(np.uint8)
    return Image.fromarray(image[tuple(nearest)])


def render(_):
    sheets = list(plane())
    own = lay_out(sheets, *ATLAS)
    atlas(sheets, own).save(os.path.join(WORK, 'picture.png'))
    point = lambda x, z: to_mesh(np.array([x, 0, z])).round(4).tolist()
    hub = point(*HUB)
    mesh = {
        'yuksek': packed(sheets, 'fine'),
        'dusuk': packed(sheets, 'coarse'),
        'parca': dict(enumerate(PARTS)),
        'mentese': {'rampa': point(*HINGE), 'elevator': point(*ELEVATOR), 'dumen': point(RUDDER, 0)},
        'pervane': {
            **{'x': hub[0], 'y': hub[1], 'r': round(BLADE / UNIT, 4)},
            'z': [round(side * y / UNIT, 4) for side in (-1, 1) for y in ENGINES],
        },
        **{'birimM': UNIT, 'kuyrukX': TAIL, 'tabanY': GROUND},
    }
    for name, value in (('mesh', mesh), ('anchors', anchors())):
        with open(os.path.join(WORK, name + '.json'), 'w') as file:
            json.dump(value, file, separators=(',', ':'))
