"""Daylight, the slanted parallel camera, and the render itself."""

import os

import bpy
import numpy as np
from mathutils import Matrix, Vector

from lib.order import THREADS, WORK
from maps.kit.colours import lin
from maps.kit.materials import Nodes

WRITTEN = ('place', 'shine', 'snow')  # by the materials
# The render's passes by our names.
PASSES = {'light': 'Image', 'albedo': 'DiffCol', 'normal': 'Normal', **{name: name for name in WRITTEN}}


def link(data, matrix=None):
    thing = bpy.data.objects.new('thing', data)
    if matrix:
        thing.matrix_world = matrix
    bpy.context.scene.collection.objects.link(thing)
    return thing


# Low and from the side: it brings out the folds of far hills.
RAKING = {'sun': (-0.86, -0.26, 0.42), 'power': 5.4}


def daylight(
    sun=(-0.62, -0.55, 0.56), power=4.9, col='#ffdfb4', sky='#6a9fd8', low='#c6dcec', earth='#80705a', fill=0.72
):
    """sun: where it stands. The sky lights from above, the ground from below."""
    light = bpy.data.lights.new('sun', 'SUN')
    light.color, light.energy, light.angle = lin(col), power, 0.012
    link(light).rotation_euler = Vector(sun).to_track_quat('Z', 'Y').to_euler()
    world = bpy.context.scene.world = bpy.data.worlds.new('world')
    world.use_nodes = True
    n = Nodes(world.node_tree)
    down = n.node('SeparateXYZ', {0: n.node('NewGeometry').outputs['Incoming']}).outputs[2]
    z = n.calc('MULTIPLY', down, -1.0)
    colour = n.blend(n.ramp(z, -0.12, 0.02), earth, n.blend(n.ramp(z, 0, 0.7), low, sky))
    n.node('OutputWorld', {0: n.out('Background', {'Color': colour, 'Strength': fill})})
    world.cycles.sampling_method = 'NONE'  # the sky comes by bounces only, so the sun's share stays free of noise


def camera(middle, width, slant, reach):
    """Looks along `slant` at the point `middle` from `reach` metres. Upright walls stay upright and true to scale."""
    lens = bpy.data.cameras.new('camera')
    lens.type, lens.ortho_scale, lens.sensor_fit = 'ORTHO', width, 'HORIZONTAL'
    lens.clip_start, lens.clip_end = 1, 90000
    p, back = Vector(middle) - Vector(slant) * reach, -Vector(slant).normalized()
    eye = bpy.context.scene.camera = link(lens)
    eye.parent = link(None)
    # A parent's inverse may lean; an object's own matrix may not.
    eye.matrix_parent_inverse = Matrix(((1, 0, back.x, p.x), (0, 0, back.y, p.y), (0, 1, back.z, p.z), (0, 0, 0, 1)))


def _read(path, w, h):
    image = bpy.data.images.load(path)
    image.colorspace_settings.name = 'Non-Color'
    pixels = np.empty(w * h * 4, np.float32)
    image.pixels.foreach_get(pixels)
    bpy.data.images.remove(image)
    return pixels.reshape(h, w, 4)[::-1]


def shoot(w, h, samples):
    """Renders, and returns the `PASSES` and 'alpha' as arrays. All are multiplied by alpha."""
    scene = bpy.context.scene
    r, c, view = scene.render, scene.cycles, scene.view_layers[0]
    r.engine, r.film_transparent = 'CYCLES', True
    r.resolution_x, r.resolution_y, r.resolution_percentage = w, h, 100
    r.threads_mode, r.threads = 'FIXED', THREADS
    scene.view_settings.view_transform = 'Raw'
    c.use_denoising = c.use_adaptive_sampling = c.use_auto_tile = False
    c.samples, c.max_bounces, c.diffuse_bounces, c.glossy_bounces = samples, 2, 1, 1
    c.caustics_reflective, c.sample_clamp_indirect, c.filter_width = False, 2, 1.2
    view.use_pass_normal = view.use_pass_diffuse_color = True
    for name in WRITTEN:
        view.aovs.add().name = name
    scene.use_nodes = True
    tree = scene.node_tree
    tree.nodes.clear()
    source, files = tree.nodes.new('CompositorNodeRLayers'), tree.nodes.new('CompositorNodeOutputFile')
    files.base_path = WORK
    files.format.file_format, files.format.color_depth, files.format.exr_codec = 'OPEN_EXR', '32', 'NONE'
    files.file_slots.clear()
    for name, output in PASSES.items():
        files.file_slots.new(name)
        tree.links.new(source.outputs[output], files.inputs[name])
    bpy.ops.render.render()
    read = {name: _read(os.path.join(WORK, f'{name}{scene.frame_current:04d}.exr'), w, h) for name in PASSES}
    return {'alpha': np.clip(read['light'][..., 3:], 0, 1), **{name: a[..., :3] for name, a in read.items()}}
