"""Paint that knows where in space each of its pixels lies."""

import os

import numpy as np
from PIL import Image, ImageDraw, ImageFont
from scipy.ndimage import gaussian_filter, map_coordinates

from lib.order import ART

FONT = os.path.join(ART, '../public/assets/fonts/text-700.woff2')

rng = np.random.default_rng(7)
CLOUDS = gaussian_filter(rng.standard_normal((64, 64, 64)), 1.2, mode='wrap')
CLOUDS /= np.abs(CLOUDS).max()


def rgb(colour):
    return np.array([int(colour[i : i + 2], 16) / 255 for i in (1, 3, 5)])


def noise(p, stretch, octaves=3):
    """Soft noise from about -1 to 1 in space; `stretch` is the size of its largest blots, for each axis."""
    total = 0
    for octave in range(octaves):
        at = p / np.array(stretch) * 5 * 2**octave + 11 * octave
        total = total + map_coordinates(CLOUDS, np.moveaxis(at, -1, 0), order=1, mode='grid-wrap') / 1.7**octave
    return total


def ramp(a, b, v):
    t = np.clip((v - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)


def lettering(text, across, up, height, soft):
    """How much of each point a text covers. They are measured from its middle, in its own direction, like `soft`."""
    font = ImageFont.truetype(FONT, 160)
    left, top, right, bottom = font.getbbox(text)
    image = Image.new('L', (right - left + 80, bottom - top + 80))
    ImageDraw.Draw(image).text((40 - left, 40 - top), text, font=font, fill=255)
    scale = (bottom - top) / height
    at = [image.height / 2 - up * scale, image.width / 2 + across * scale]
    return map_coordinates(gaussian_filter(np.asarray(image, float) / 255, soft * scale), at, order=1)


class Coat:
    """The colours of one sheet. `p` is where its pixels lie."""

    def __init__(s, p, base):
        s.p = p
        s.x, s.y, s.z = np.moveaxis(p, -1, 0)
        s.near = s.y <= 0
        s.c = np.broadcast_to(rgb(base), p.shape).copy()
        # What half a pixel measures, so that edges are as sharp as the atlas allows.
        s.pixel = 0.5 * np.linalg.norm(np.diff(p, axis=1), axis=-1).max()

    def mask(s, inside):
        """From a distance in metres, positive within."""
        return np.clip(0.5 + inside / (2 * s.pixel), 0, 1)

    def paint(s, inside, colour, strength=1):
        return s.blend(s.mask(inside) * strength, colour)

    def shade(s, factor):
        s.c *= np.asarray(factor)[..., None]
        return s

    def line(s, distance, width=0.018, depth=0.38):
        """A joint between two plates: a dark line, with light on its lower lip."""
        s.shade(1 - depth * np.clip(1.2 - np.abs(distance) / (width + s.pixel), 0, 1))
        return s

    def box(s, x0, z0, x1, z1, radius=0.0):
        """The distance into a rectangle on the plane's sides."""
        dx = np.abs(s.x - (x0 + x1) / 2) - (x1 - x0) / 2 + radius
        dz = np.abs(s.z - (z0 + z1) / 2) - (z1 - z0) / 2 + radius
        return radius - np.hypot(np.maximum(dx, 0), np.maximum(dz, 0)) - np.minimum(np.maximum(dx, dz), 0)

    def polygon(s, points):
        """The distance into a convex polygon on the sides, whose corners go round clockwise."""
        inside = np.full(s.x.shape, 9.0)
        for (ax, az), (bx, bz) in zip(points, points[1:] + points[:1]):
            length = np.hypot(bx - ax, bz - az)
            inside = np.minimum(inside, ((bz - az) * (s.x - ax) - (bx - ax) * (s.z - az)) / length)
        return inside

    def lettering(s, text, x, z, height, colour, slant=0.12):
        """Reads from the left on both sides of the plane. (x, z) is its middle."""
        across = (s.x - slant * (s.z - z) - x) * np.where(s.near, 1, -1)
        return s.blend(lettering(text, across, s.z - z, height, 0.8 * s.pixel), colour)

    def blend(s, cover, colour):
        s.c += (rgb(colour) - s.c) * np.clip(cover, 0, 1)[..., None]
        return s

    def wear(s, amount=1.0):
        """Faded patches, and dirt that the wind has drawn backwards and the rain downwards."""
        s.shade(1 + 0.045 * amount * noise(s.p, (6, 4, 4)))
        s.shade(1 - 0.24 * amount * ramp(0.15, 0.95, noise(s.p, (0.5, 2, 5))))
        s.shade(1 - 0.2 * amount * ramp(0.3, 1, noise(s.p, (9, 0.8, 0.5))))
        return s
