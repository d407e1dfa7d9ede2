"""The empty scene, and the place where the next thing is made."""

import math
from contextlib import contextmanager
import bpy
from mathutils import Matrix

stack = [Matrix()]
mats = {}


def reset():
    bpy.ops.wm.read_factory_settings(use_empty=True)
    mats.clear()
    stack[:] = [Matrix()]


@contextmanager
def at(x=0, y=0, z=0, rx=0, ry=0, rz=0, s=1):
    """Everything made inside is moved, turned (degrees) and scaled."""
    m = Matrix.Translation((x, y, z))
    for a, ax in ((rz, 'Z'), (ry, 'Y'), (rx, 'X')):
        m = m @ Matrix.Rotation(math.radians(a), 4, ax)
    stack.append(stack[-1] @ m @ Matrix.Scale(s, 4))
    yield
    stack.pop()
