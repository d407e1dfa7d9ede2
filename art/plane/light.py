"""How much of the sky reaches each pixel of the atlas."""

import bpy
import numpy as np
from scipy.ndimage import gaussian_filter

from lib.order import PREVIEW, THREADS
from objects.kit.space import reset


def solid(name, corners, width, height):
    """Triangles as a Blender object that knows its place in the atlas."""
    mesh = bpy.data.meshes.new(name)
    points = corners[..., :3].reshape(-1, 3)
    mesh.from_pydata(points.tolist(), [], np.arange(len(points)).reshape(-1, 3).tolist())
    uv = corners[..., 6:].reshape(-1, 2) / (width, height)
    mesh.uv_layers.new().data.foreach_set('uv', np.stack([uv[:, 0], 1 - uv[:, 1]], -1).ravel())
    mesh.normals_split_custom_set(corners[..., 3:6].reshape(-1, 3).tolist())
    mesh.use_auto_smooth = True
    thing = bpy.data.objects.new(name, mesh)
    bpy.context.scene.collection.objects.link(thing)
    return thing


def skylight(baked, others, width, height, reach=5):
    """From 0 to 1 at each pixel of the atlas; `others` only throw shade."""
    reset()
    scene = bpy.context.scene
    scene.render.engine = 'CYCLES'
    scene.render.threads_mode, scene.render.threads = 'FIXED', THREADS
    scene.cycles.samples, scene.cycles.use_denoising = (16 if PREVIEW else 160), False
    scene.world = bpy.data.worlds.new('sky')
    scene.world.light_settings.distance = reach
    target = solid('baked', baked, width, height)
    if len(others):
        solid('others', others, width, height)
    image = bpy.data.images.new('light', width, height, float_buffer=True)
    image.colorspace_settings.name = 'Non-Color'
    material = bpy.data.materials.new('baked')
    material.use_nodes = True
    node = material.node_tree.nodes.new('ShaderNodeTexImage')
    node.image = image
    material.node_tree.nodes.active = node
    target.data.materials.append(material)
    bpy.context.view_layer.objects.active = target
    target.select_set(True)
    bpy.ops.object.bake(type='AO', margin=6)
    pixels = np.empty(width * height * 4, np.float32)
    image.pixels.foreach_get(pixels)
    return gaussian_filter(pixels.reshape(height, width, 4)[::-1, :, 0].astype(float), 1.1)
