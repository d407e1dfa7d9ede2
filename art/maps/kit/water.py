"""Water, painted into a layer's passes after the render: far cheaper than mirroring rays, and it may be see-through."""

import numpy as np
from scipy.ndimage import gaussian_filter, map_coordinates

from maps.kit.colours import lerp

MIRRORED = ('light', 'lit', 'alpha')


def _ripples(shape, density, seed):
    """Long flat wavelets of about -1 to 1."""
    noise = gaussian_filter(np.random.RandomState(seed).randn(*shape), (0.45 * density, 5 * density), mode='wrap')
    return noise / (2 * noise.std())


def _drown(shot, per_metre):
    """Takes away what lies below z = 0."""
    dry = np.clip(shot['place'][..., 2:] * per_metre + 0.5, 0, 1)
    for name in MIRRORED:
        shot[name] = shot[name] * dry


def _mirror_image(shot, density, squash):
    """Each column turned over at its lowest solid pixel. Returns the passes, and the depth of each pixel in units."""
    solid = shot['alpha'][..., 0] > 0.5
    rows, columns = np.indices(solid.shape, float)
    line = np.where(solid.any(0), len(solid) - solid[::-1].argmax(0) - 0.5, len(solid))
    under = np.maximum(rows - line + 1, 0) / density
    sway = _ripples(solid.shape, density, 1) * np.minimum(under * 0.35, 2.2) * density
    source = [line - under * density * squash, (columns + sway) % (solid.shape[1] - 1)]
    image = {}
    for name in MIRRORED:
        turned = np.stack([map_coordinates(c, source, order=1) for c in np.moveaxis(shot[name], -1, 0)], -1)
        smear = (2.2 if name == 'lit' else 0.6) * density
        image[name] = gaussian_filter(turned, (smear, 0.4 * density, 0), mode='wrap') * (under > 0)[..., None]
    image['place'] = shot['place'][np.clip(line - 1, 0, len(solid) - 1).astype(int), np.arange(solid.shape[1])]
    return image, under[..., None]


def reflection(scale, reach, strength=0.7, squash=1.6, tint=(0.5, 0.64, 0.72)):
    """A `retouch` for land that stands in the game's own water: its image, which fades out over `reach` units."""

    def retouch(shot, density):
        _drown(shot, scale * density)
        image, under = _mirror_image(shot, density, squash)
        broken = np.clip(0.85 + 0.45 * _ripples(under.shape[:2], density, 2), 0, 1)[..., None]
        share = (1 - shot['alpha']) * strength * broken * np.clip(1 - under / reach, 0, 1) ** 0.7
        shot['place'] = np.where(under > 1, image['place'], shot['place'])
        for name, factor in zip(MIRRORED, (tint, 2.4, 1)):
            shot[name] = shot[name] + image[name] * share * np.float32(factor)

    return retouch


def open_water(scale, rows, far, near, **mirror):
    """A `retouch` that fills the lowest `rows` units with water, in which the land is mirrored."""
    mirrored = reflection(scale, 2.2 * rows, **mirror)

    def retouch(shot, density):
        mirrored(shot, density)
        n = round(rows * density)
        wind = 1 + 0.13 * _ripples((n, shot['alpha'].shape[1]), density, 3)[..., None]
        water = lerp(far, near, np.linspace(0, 1, n)[:, None] ** 0.6) * wind
        shot['light'][-n:] += water * (1 - shot['alpha'][-n:])
        shot['alpha'][-n:] = 1
        shot['place'][1 - n :] = 0  # the same haze all along

    return retouch
