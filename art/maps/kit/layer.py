"""A layer from its scene to its files."""

import os
import random
from dataclasses import dataclass, field
from typing import Callable

import bpy
import numpy as np
from mathutils import Matrix, Vector
from PIL import Image

from lib.order import PREVIEW, WORK
from maps.kit import develop
from maps.kit.negatives import kept
from maps.kit.shapes import Model, Stage, at, dice, put
from maps.kit.shoot import camera, daylight, link, shoot

__all__ = ['Layer', 'cells', 'joints', 'layers']


@dataclass
class Layer:
    """How a layer is built and seen. Its keys and its frame, in design units, are in the map's `table.ts`.

    A point (x, y, z) shows at x - slant[0] * y from the left edge and z - slant[2] * y over the ground line.
    """

    build: Callable  # gets the length in metres of all the layer's pictures together
    scale: float  # design units per metre
    foot: float = 0  # units of the picture that lie below z = 0 at y = 0
    slant: tuple = (-0.3, 1, -0.13)  # where the viewer looks: right-hand walls and a little ground come into sight
    spp: int = 12  # samples per pixel
    sunlight: dict = field(default_factory=dict)  # see `shoot.daylight`
    exposure: float = 0.8
    look: dict = field(default_factory=dict)  # see `develop.grade`
    haze: tuple = (0, 0)  # its share at the top and at the foot of the picture
    deep: float = 0  # haze that is added across `depth`
    depth: tuple = (0, 200)  # from y to y
    air: str = develop.HAZE_DAY  # the colour of the haze by day
    shore: float = 0  # share of the height, at the foot, that is spared the low haze
    snowlight: float = 1  # how bright its snow is, as a share of the usual
    houses: bool = False  # it shows some so near that in winter the colour of their shaded walls matters
    under: float = 0  # units of a street's edge that the road covers: no light may show there, and snow lies on it
    night: Callable = develop.night  # or `develop.radiant_night`
    retouch: Callable = None  # gets the passes, 'lit' among them, and the pixels per unit; may paint on them


def joints(L, tiles, make):
    """Builds the very same thing round every tile's edge, so that the tiles meet in any order."""
    for i in range(tiles):
        with at(L * i / tiles), dice(0):
            make()


def cells(L, *things):
    """Fills a sheet: in the middle of each cell a model, what a function builds, or None."""
    for i, thing in enumerate(things):
        with at(L * (i + 0.5) / len(things)):
            if isinstance(thing, Model):
                put(thing, 0)
            elif thing:
                thing()


def _set_up(L, tiled, slant):
    """Makes the objects. A tiled scene repeats on both sides, so that it joins itself and shadows cross the seam."""
    placed = Stage.placed + ([(Stage.heap.mesh(), Matrix())] if Stage.heap.faces else [])
    extent = {}
    for mesh, matrix in placed:
        link(mesh, matrix)
        if not tiled:
            continue
        if mesh not in extent:
            points = np.empty(len(mesh.vertices) * 3, np.float32)
            mesh.vertices.foreach_get('co', points)
            extent[mesh] = 3 * float(np.abs(points).max())
        seen = matrix.translation.x - slant[0] * matrix.translation.y
        margin = extent[mesh] * max(matrix.to_scale())
        for shift in (-L, L):
            if -margin < seen + shift < L + margin:
                link(mesh, Matrix.Translation((shift, 0, 0)) @ matrix)
    shifts = (-L, 0, L) if tiled else (0,)
    return [(place + Vector((shift, 0, 0)), power, size) for place, power, size in Stage.lamps for shift in shifts]


def _save(name, colour, alpha):
    pixels = (np.clip(np.concatenate([colour, alpha], -1), 0, 1) * 255 + 0.5).astype(np.uint8)
    Image.fromarray(pixels).save(os.path.join(WORK, name + '.png'), compress_level=1)


def _exposed(layer, shot, density):
    """What a development starts from: the scene's colours, their alpha, the share of haze, and what shines at night."""
    shot['lit'] = shot['shine'] + shot['albedo'] * shot['thrown']
    if layer.retouch:
        layer.retouch(shot, density)
    alpha = shot['alpha']
    cover = np.maximum(alpha, 1e-3)
    share = develop.haze_share(shot['place'][..., 1:2], layer.haze, layer.deep, layer.depth, layer.shore)
    lights = np.clip(develop.tone(shot['lit'] / cover * 0.9), 0, 1) * (1 - share * 0.45)
    return shot['light'] / cover * layer.exposure, alpha, share, lights


def _render(layer, name, negative, width, height, density, tiled):
    """Writes day.png, night.png, winter.png, lights.png and lamps.png, each with all of its pictures side by side."""
    bpy.ops.wm.read_factory_settings(use_empty=True)
    random.seed(sum(map(ord, name)))
    scale, slant, L = layer.scale, layer.slant, width / layer.scale
    layer.build(L)
    lamps = _set_up(L, tiled, slant)
    daylight(**layer.sunlight)
    camera((L / 2, 0, (height / 2 - layer.foot) / scale), L, slant, max(300, 3000 / scale))
    samples = 4 if PREVIEW else layer.spp

    def pixel_of(p):
        row = height - layer.foot - (p.z - slant[2] * p.y) * scale
        return row * density, (p.x - slant[0] * p.y) * scale * density

    def take():
        shot = shoot(round(width * density), round(height * density), samples)
        cover = np.maximum(shot['alpha'], 1e-3)
        shot['light'] = develop.clean(shot)
        shot['place'] = shot['place'] / cover
        shot['thrown'] = develop.lamplight(shot['place'], shot['normal'] / cover, lamps, pixel_of, scale * density)
        return shot

    shot = kept(negative + '-preview' * PREVIEW, (width, height, density, samples, lamps), take)
    winter = develop.snowed(shot, density, layer.snowlight, layer.under > 0, layer.houses)
    colour, alpha, share, lights = _exposed(layer, shot, density)
    _save('day', develop.day(colour, share, layer.look, layer.air), alpha)
    _save('night', layer.night(colour, share, lights), alpha)
    _save('lamps', lights * alpha, np.ones_like(alpha))
    glow, strength = develop.halo(lights, alpha, density)
    strength[len(strength) - round(layer.under * density) :] = 0
    _save('lights', glow, strength)
    colour, alpha, share, lights = _exposed(layer, winter, density)
    _save('winter', develop.winter(colour, share, lights), alpha)


def layers(**by_name):
    """A region's `render`, from its layers by name."""
    return lambda subject: _render(by_name[subject['name']], **subject)
