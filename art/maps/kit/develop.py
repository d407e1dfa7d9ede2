"""From a render's passes to four pictures: day, night, winter, and the lights alone.

Every filter wraps round from the right edge to the left, where a tiled layer goes on.
"""

import math

import numpy as np
from scipy.ndimage import gaussian_filter

from maps.kit.colours import srgb

HAZE_DAY, HAZE_NIGHT, HAZE_WINTER = '#b4d2e8', '#2b3560', '#4a5a86'
MOONLIGHT = np.array([0.13, 0.19, 0.37], np.float32)
SNOWLIGHT = np.array([0.25, 0.37, 0.64], np.float32)  # the moon's, where snow returns much of it
SNOW = np.array([0.74, 0.79, 0.86], np.float32)
WITHERED = np.array([0.76, 0.7, 0.67], np.float32)  # times a leaf's brightness
LUMA = np.array([0.3, 0.59, 0.11], np.float32)
# A look for what stands near the road, so that it does not outshine the cars.
MUTED = {'sat': 0.98, 'contrast': 0.16}
FAINTEST = 0.004  # a lamp's light on white, below which it is left out


def _rgb(colour):
    return np.array(srgb(colour), np.float32)


def _blur(picture, radius):
    return gaussian_filter(picture, (radius, radius, 0), mode=('constant', 'wrap', 'constant'), truncate=3)


def clean(shot, rounds=3, grip=0.5):
    """Smooths the light that falls on things but never their colours, and only along like surfaces."""
    base = shot['albedo'] + 0.03 * shot['alpha'] + 1e-4
    light = np.minimum(shot['light'] / base, 40)
    guide = np.concatenate([shot['normal'] * 1.6, shot['albedo'] * 1.2, shot['alpha'] * 2], -1) / math.sqrt(0.03)
    for k in range(rounds):
        s = 1 << k
        level = np.log(light.mean(-1, keepdims=True) + 0.05) * (1 + k) / grip
        traits = np.concatenate([guide, level], -1)
        total, weights = light.copy(), np.ones_like(level)
        for dy, dx in ((0, s), (s, 0), (s, s), (s, -s)):
            apart = np.roll(traits, (dy, dx), (0, 1)) - traits
            weight = np.exp(-np.einsum('ijk,ijk->ij', apart, apart))[..., None]
            total += np.roll(light, (dy, dx), (0, 1)) * weight + np.roll(light * weight, (-dy, -dx), (0, 1))
            weights += weight + np.roll(weight, (-dy, -dx), (0, 1))
        light = total / weights
    return light * base


def tone(c, shoulder=0.6):
    """Linear light to the screen's, with a soft shoulder."""
    k = 1 - shoulder
    c = np.where(c > shoulder, shoulder + k * (1 - np.exp(-np.maximum(c - shoulder, 0) / k)), np.maximum(c, 0))
    return np.where(c < 0.0031308, c * 12.92, 1.055 * np.maximum(c, 1e-9) ** (1 / 2.4) - 0.055)


def grade(c, sat=1.12, contrast=0.25, cool='#16243c', warm='#fff0d8'):
    """A gentle S curve, cool shadows, warm lights: one look for all layers."""
    luma = (c @ LUMA)[..., None]
    c = luma + (c - luma) * sat
    c = c + contrast * (c * c * (3 - 2 * c) - c)
    c = c + (1 - luma) ** 3 * _rgb(cool) * 0.25
    return np.clip(c * (1 + (_rgb(warm) - 1) * luma * 0.6), 0, 1)


def lamplight(place, normal, lamps, pixel_of, per_metre):
    """The light that the lamps throw on each pixel's surface."""
    light = np.zeros_like(place)
    for where, power, size in lamps:
        strength = (power / (4 * math.pi**2)).astype(np.float32)
        reach = math.sqrt(strength.max() / FAINTEST)
        spans = (slice(max(0, int(c - reach * per_metre)), max(0, int(c + reach * per_metre))) for c in pixel_of(where))
        near = tuple(spans)
        ray = np.array(where, np.float32) - place[near]
        squared = np.einsum('ijk,ijk->ij', ray, ray)
        facing = np.maximum(np.einsum('ijk,ijk->ij', ray, normal[near]) / np.sqrt(squared + 1e-6), 0)
        fall = np.maximum(1 / (squared + 4 * size * size) - 1 / reach**2, 0)
        light[near] += ((0.1 + 0.9 * facing) * fall)[..., None] * strength
    return light


def haze_share(y, haze, deep, depth, shore):
    """How much air lies before each pixel, whose distance is y."""
    rows = np.linspace(0, 1, y.shape[0], dtype=np.float32)[:, None, None]
    low = np.where(rows > 1 - shore, 0, rows**1.5)
    far = np.clip((y - depth[0]) / (depth[1] - depth[0]), 0, 1)
    return np.clip(haze[0] + (haze[1] - haze[0]) * low + deep * far, 0, 0.95).astype(np.float32)


def night(colour, share, lights):
    """Moonlight has the day's shadows, little colour, and is blue."""
    moonlit = tone(((colour @ LUMA)[..., None] * 0.62 + colour * 0.38) * MOONLIGHT)
    moonlit += (_rgb(HAZE_NIGHT) - moonlit) * share * 0.9
    return 1 - (1 - moonlit) * (1 - lights * 0.8)


def _rise(a, b, t):
    t = np.clip((t - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def _glimmering(light, paint):
    """Where no moon falls, walls have the glimmer of sky and snow, except in deep corners.

    Dark paint gets more of it, since `winter` darkens that further.
    """
    glimmer = 0.28 / np.sqrt(paint @ LUMA + 0.02)[..., None] * light / (light + 0.05)
    return (light**6 + glimmer**6) ** (1 / 6)


def snowed(shot, density, snowlight=1.0, street=False, houses=False):
    """The same scene after a snowfall: leaves have lost their green, and snow lies on all that faces up.

    `snowlight` is how bright that is, where the usual would be lost against the sky. A `street` ends in an upright edge
    below z = 0, which shows where the road falls away from it, and goes on there as level ground. With `houses`, shaded
    walls keep their colour.
    """
    alpha = np.maximum(shot['alpha'], 1e-3)
    (up, withers, buried), albedo = (shot['snow'][..., i : i + 1] / alpha for i in range(3)), shot['albedo'] / alpha
    if street:
        buried = np.maximum(buried, _rise(0, -0.1, shot['place'][..., 2:]))
    luma = (albedo @ LUMA)[..., None]
    bare = albedo + (luma * WITHERED - albedo) * 0.75 * withers
    # Far woods are but dark patches of green on a slope: much of them looks out of the snow.
    wooded = _rise(0.16, 0.05, luma) * _rise(0, 0.03, albedo[..., 1:2] - albedo.max(-1, keepdims=True) + 0.03)
    white = np.maximum(_rise(0.2 - 0.3 * withers, 0.62 - 0.2 * withers, up) * (1 - 0.5 * wooded), 0.9 * buried)
    fallen = np.minimum(shot['light'] / (shot['albedo'] + 0.03 * shot['alpha'] + 1e-4), 6)
    # Snow throws so much light about that its shadows are shallow, and it takes no colour from what it covers.
    on_snow = snowlight * 1.4 * ((fallen @ LUMA)[..., None] / 1.4) ** 0.6
    # Over what is buried lies one smooth sheet, without the shadows between stalks.
    sheet = _blur(on_snow * buried, 4 * density) / (_blur(buried, 4 * density) + 1e-3)
    on_snow = on_snow + (1.1 * sheet - on_snow) * buried
    # `light` holds what surfaces give off by themselves too, which stays as it is where nothing lies.
    light = shot['light'] + fallen * (bare - albedo) * shot['alpha']
    if houses:
        light = light + (_glimmering(fallen, bare) - fallen) * bare * (1 - withers) * shot['alpha']
    light = light + (on_snow * SNOW * shot['alpha'] - light) * white
    kept = {name: values.copy() for name, values in shot.items()}
    return {**kept, 'albedo': (bare + (SNOW - bare) * white) * shot['alpha'], 'light': np.maximum(light, 0)}


def winter(colour, share, lights):
    """Moonlight over snow, in which the lamps are lit: no veil lies over this picture."""
    luma = (colour @ LUMA)[..., None]
    moonlit = tone((luma * 0.65 + colour * 0.35) * np.minimum(luma, 1.2) ** 0.35 * SNOWLIGHT)
    moonlit += (_rgb(HAZE_WINTER) - moonlit) * share * 0.9
    return 1 - (1 - moonlit) * (1 - lights * 0.9)


def radiant_night(colour, share, lights):
    """For a map without light pictures: a darker night, in which the lights are at full strength and glow."""
    dark = night(colour * 0.5, share, 0) * (1 - lights.max(-1, keepdims=True))
    return dark + np.maximum(lights * 1.3 - 0.06, 0) ** 1.2 + 0.2 * _blur(lights**2, 4)


def halo(lights, alpha, density):
    """What the game adds over its night veil: the lights, glowing beyond their outlines. Returns colour and alpha."""
    lights = lights * alpha
    glow = 0.2 * _blur(lights, 2.5 * density) + 0.22 * _blur(lights, 9 * density)
    lights = 0.36 * lights**2 + glow
    peak = lights.max(-1, keepdims=True)
    return lights / np.maximum(peak, 1e-3), np.clip(peak - 0.008, 0, 1)


def day(colour, share, look, air):
    graded = grade(tone(colour), **look)
    return graded + (_rgb(air) - graded) * share
