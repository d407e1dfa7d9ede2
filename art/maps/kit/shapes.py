"""Shapes, each of one kind of material and one colour. They gather in one mesh until the scene is rendered."""

import glob
import math
import random
from contextlib import contextmanager

import bpy
import numpy as np
from mathutils import Matrix, Vector

from maps.kit.colours import lin
from maps.kit.materials import LEAFY, material

R = random


class Heap:
    """Faces that will become one mesh."""

    def __init__(self):
        self.points, self.faces, self.colours, self.kinds = [], [], [], []

    def mesh(self, normal=None):
        """`normal(point)` shades the leaves like the round crown they belong to."""
        mesh = bpy.data.meshes.new('shapes')
        mesh.from_pydata(self.points, [], self.faces)
        paint(mesh, np.array(self.colours, np.float32))
        kinds = sorted(set(self.kinds))
        for kind in kinds:
            mesh.materials.append(material(kind))
        mesh.polygons.foreach_set('material_index', [kinds.index(kind) for kind in self.kinds])
        if normal:
            leafy = [kind in LEAFY for kind in self.kinds]
            mesh.polygons.foreach_set('use_smooth', leafy)
            mesh.use_auto_smooth = True
            # For each corner of a face: by points, a stem would be rounded off at the ends of its pieces too.
            corners = [(i, leaf) for face, leaf in zip(self.faces, leafy) for i in face]
            normals = [normal(Vector(self.points[i])) if leaf else (0, 0, 0) for i, leaf in corners]
            mesh.normals_split_custom_set(normals)
        return mesh


class Stage:
    """The scene being built."""

    heap = Heap()
    frames = [Matrix()]
    placed = []  # (mesh, matrix)
    lamps = []  # (place, colour times watts, radius)


def paint(mesh, colours):
    """One colour for each face."""
    rgba = np.concatenate([colours.reshape(-1, 3), np.ones((len(mesh.polygons), 1))], 1).astype(np.float32)
    mesh.attributes.new('col', 'FLOAT_COLOR', 'FACE').data.foreach_set('color', rgba.ravel())


def _frame(x, y, z, rz, s, ry=0, rx=0):
    turn = Matrix.Rotation(math.radians(rz), 4, 'Z')
    if ry or rx:
        turn = turn @ Matrix.Rotation(math.radians(ry), 4, 'Y') @ Matrix.Rotation(math.radians(rx), 4, 'X')
    size = Matrix.Diagonal((*s, 1)) if isinstance(s, tuple) else Matrix.Scale(s, 4)
    return Stage.frames[-1] @ Matrix.Translation((x, y, z)) @ turn @ size


@contextmanager
def at(x=0, y=0, z=0, rz=0, s=1, ry=0, rx=0):
    """Everything made inside is moved, turned (degrees) and scaled (by one number or three)."""
    Stage.frames.append(_frame(x, y, z, rz, s, ry, rx))
    yield
    Stage.frames.pop()


@contextmanager
def dice(seed):
    """Everything made inside throws dice of its own: the same seed gives the same thing anywhere."""
    state = random.getstate()
    random.seed(seed)
    yield
    random.setstate(state)


def add(kind, col, points, faces):
    heap, frame = Stage.heap, Stage.frames[-1]
    first = len(heap.points)
    heap.points += [(frame @ Vector(p))[:] for p in points]
    heap.faces += [[first + i for i in face] for face in faces]
    heap.colours += [lin(col)] * len(faces)
    heap.kinds += [kind] * len(faces)


def face(kind, col, *points):
    add(kind, col, points, [range(len(points))])


def plate(kind, col, x, y, z, w, h):
    """An upright rectangle that faces the viewer. x: middle, z: foot."""
    face(kind, col, (x - w / 2, y, z), (x + w / 2, y, z), (x + w / 2, y, z + h), (x - w / 2, y, z + h))


_BOX = [(0, 3, 2, 1), (4, 5, 6, 7), (0, 1, 5, 4), (1, 2, 6, 5), (2, 3, 7, 6), (3, 0, 4, 7)]
_CORNERS = ((-1, 0), (1, 0), (1, 1), (-1, 1))


def box(kind, col, x, y, z, w, d, h):
    """x: middle, y: front, z: foot."""
    add(kind, col, [(x + i * w / 2, y + j * d, z + k * h) for k in (0, 1) for i, j in _CORNERS], _BOX)


def taper(kind, col, x, y, z, w, d, h, top_w=0.0, top_d=0.0):
    """A box whose top is smaller: a pyramid, a hipped roof, a battered wall."""
    levels = ((w, d, z), (top_w, top_d, z + h))
    add(kind, col, [(x + i * a / 2, y + d / 2 + (j - 0.5) * b, c) for a, b, c in levels for i, j in _CORNERS], _BOX)


def prism(kind, col, outline, a, b, axis='y'):
    """An outline of (x, z) drawn from y = a to b; along 'x' it is of (y, z), along 'z' of (x, y)."""
    n, along = len(outline), 'xyz'.index(axis)
    points = [(*p[:along], t, *p[along:]) for t in (a, b) for p in outline]
    sides = [(i, n + i, n + (i + 1) % n, (i + 1) % n) for i in range(n)]
    add(kind, col, points, [range(n), range(2 * n - 1, n - 1, -1), *sides])


def arc(x, z, r, start=0, end=180, n=10, rz=None):
    """Points of an outline on a circle, or with `rz` on an ellipse; degrees from the right, anticlockwise."""
    angles = (math.radians(start + (end - start) * i / n) for i in range(n + 1))
    return [(x + r * math.cos(a), z + (r if rz is None else rz) * math.sin(a)) for a in angles]


def lathe(kind, col, profile, x=0, y=0, z=0, n=10):
    """A turned body from a profile of (radius, height)."""
    k = len(profile)
    angles = [math.tau * i / n for i in range(n)]
    points = [(x + r * math.cos(a), y + r * math.sin(a), z + h) for a in angles for r, h in profile]
    rings = [(i * k + j, (i + 1) % n * k + j) for i in range(n) for j in range(k - 1)]
    add(kind, col, points, [(p, q, q + 1, p + 1) for p, q in rings])


def pole(kind, col, a, b, r, n=6, r1=None):
    """A round bar from a to b, where its radius is r1."""
    a, b = Vector(a), Vector(b)
    turn = (b - a).to_track_quat('Z', 'Y').to_matrix()
    ring = [turn @ Vector((math.cos(math.tau * i / n), math.sin(math.tau * i / n), 0)) for i in range(n)]
    points = [end + q * radius for end, radius in ((a, r), (b, r if r1 is None else r1)) for q in ring]
    add(kind, col, points, [(i, (i + 1) % n, n + (i + 1) % n, n + i) for i in range(n)] + [range(n, 2 * n)])


def line(kind, col, points, r, n=4):
    for a, b in zip(points, points[1:]):
        pole(kind, col, a, b, r, n)


def sagging(a, b, sag, n=10):
    """Points of a rope hung from a to b."""
    return [Vector(a).lerp(Vector(b), i / n) - Vector((0, 0, 4 * sag * i / n * (1 - i / n))) for i in range(n + 1)]


FACES = {
    'sans': 'NimbusSans-Bold.otf',
    'narrow': 'NimbusSansNarrow-Bold.otf',
    'round': 'URWGothic-Demi.otf',
    'script': 'Z003-MediumItalic.otf',
    'slab': 'C059-Bold.otf',
}


def _font(name):
    files = glob.glob(f'/usr/share/fonts/**/{FACES[name]}', recursive=True)
    if not files:
        raise FileNotFoundError(f'The font {FACES[name]} is missing: see art/maps/README.md')
    return bpy.data.fonts.load(files[0], check_existing=True)


def text(kind, col, words, x, y, z, h, face='sans', depth=0.06, w=None):
    """Letters of height h, centred on x, standing on z, no wider than w."""
    curve = bpy.data.curves.new('text', 'FONT')
    curve.body, curve.font, curve.extrude, curve.resolution_u = words, _font(face), depth / 2, 3
    holder = bpy.data.objects.new('text', curve)
    mesh = holder.to_mesh()
    points, faces = [p.co.copy() for p in mesh.vertices], [tuple(p.vertices) for p in mesh.polygons]
    bpy.data.objects.remove(holder)
    left, right, k = min(p.x for p in points), max(p.x for p in points), h / max(p.y for p in points)
    kx = min(k, w / (right - left)) if w else k
    add(kind, col, [(x + (p.x - (left + right) / 2) * kx, y - p.z, z + p.y * k) for p in points], faces)


def lamp(x, y, z, col='#ffc070', watt=60, size=0.3):
    """A light that is on at night. It casts no shadows and costs next to nothing; the lamp itself is not seen."""
    frame = Stage.frames[-1]
    scale = frame.median_scale
    Stage.lamps.append((frame @ Vector((x, y, z)), np.array(lin(col)) * watt * scale**2, size * scale))


class Model:
    """A thing to be placed many times, with its lamps."""

    def __init__(self, mesh, lamps=()):
        self.mesh, self.lamps = mesh, lamps


def model(make, normal=None):
    """What `make` builds round the origin, kept for `put`. It may not itself `put` anything."""
    outer = Stage.heap, Stage.frames, Stage.lamps
    Stage.heap, Stage.frames, Stage.lamps = Heap(), [Matrix()], []
    make()
    made = Model(Stage.heap.mesh(normal), Stage.lamps)
    Stage.heap, Stage.frames, Stage.lamps = outer
    return made


def put(thing, x, y=0, z=0, rz=0, s=1):
    frame = _frame(x, y, z, rz, s)
    Stage.placed.append((thing.mesh, frame))
    scale = frame.median_scale
    Stage.lamps += [(frame @ place, power * scale**2, size * scale) for place, power, size in thing.lamps]


def plant(things, x, y, z=0, size=(0.8, 1.2)):
    """One of several models, turned any way and a little larger or smaller."""
    put(R.choice(things), x, y, z, R.uniform(0, 360), R.uniform(*size))


def rounds(things):
    """Deals the things out for ever, shuffled anew each round, so that few neighbours are alike."""
    while True:
        yield from R.sample(things, len(things))
