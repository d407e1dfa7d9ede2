"""Keeps what a render yields, so that a picture whose scene has not changed is developed anew without rendering.

The files lie outside the project and may be deleted at any time.
"""

import hashlib
import inspect
import os

import bpy
import numpy as np

from maps.kit import develop, shoot

FOLDER = os.path.expanduser('~/.cache/torvessa-art/maps')


def _recipe(tree):
    """All that a node tree says."""
    for node in tree.nodes:
        settings = [p.identifier for p in node.bl_rna.properties if not p.is_readonly and p.type in ('ENUM', 'STRING')]
        values = [getattr(socket, 'default_value', None) for socket in node.inputs]
        yield node.name, [getattr(node, name) for name in settings]
        yield [tuple(value) if hasattr(value, '__len__') else value for value in values]
    for link in tree.links:
        yield link.from_node.name, link.from_socket.identifier, link.to_node.name, link.to_socket.identifier


def _arrays(mesh):
    """Its corners, faces, colours and materials, and the normals that were given to it."""
    parts = [('vertices', 'co', 3), ('loops', 'vertex_index', 1), ('polygons', 'material_index', 1)]
    if mesh.has_custom_normals:
        mesh.calc_normals_split()
        parts.append(('loops', 'normal', 3))
    for name, trait, width in parts:
        items = getattr(mesh, name)
        values = np.empty(len(items) * width, np.int32 if width == 1 else np.float32)
        items.foreach_get(trait, values)
        yield values
    colours = mesh.attributes['col'].data
    values = np.empty(len(colours) * 4, np.float32)
    colours.foreach_get('color', values)
    yield values


def _stamp(*settings):
    """The whole scene in a few characters."""
    digest = hashlib.sha1(repr(settings).encode())
    for source in (shoot, develop.clean, develop.lamplight):
        digest.update(inspect.getsource(source).encode())
    for mesh in bpy.data.meshes:
        digest.update(repr([material.name for material in mesh.materials]).encode())
        for values in _arrays(mesh):
            digest.update(values)
    for thing in bpy.data.objects:
        digest.update(repr((thing.data and thing.data.name, *map(tuple, thing.matrix_world))).encode())
    for light in bpy.data.lights:
        digest.update(repr((light.energy, tuple(light.color), light.angle)).encode())
    for tree in [material.node_tree for material in bpy.data.materials] + [bpy.data.worlds[0].node_tree]:
        digest.update(repr(list(_recipe(tree))).encode())
    return digest.hexdigest()


def kept(name, settings, make):
    """The arrays that `make` gives by name: from the last time, if the scene and its `settings` are the same."""
    os.makedirs(FOLDER, exist_ok=True)
    file, stamp = os.path.join(FOLDER, name + '.npz'), _stamp(*settings)
    if os.path.exists(file):
        with np.load(file) as last:
            if str(last['stamp']) == stamp:
                return {key: last[key] for key in last.files if key != 'stamp'}
    made = make()
    np.savez(file + '.part.npz', stamp=stamp, **made)
    os.replace(file + '.part.npz', file)
    return made
