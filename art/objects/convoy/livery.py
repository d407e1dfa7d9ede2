"""Paint, lettering and wear of the convoy's haulier."""

import os

from PIL import Image, ImageDraw, ImageFont
from scipy.ndimage import gaussian_filter, map_coordinates

from lib.order import ART
from objects.kit import *

RED, CREAM, AMBER, INK = '#7d1a1c', '#e9e2d2', '#e08a1e', '#15171a'
TYPEFACE = os.path.join(ART, '../public/assets/fonts/text-700.woff2')


def lettering(R, text, x, z, height, middle=False):
    """Distance field of a text whose capitals are `height` high, standing on z from x on, or centred on x."""
    size = 160
    font = ImageFont.truetype(TYPEFACE, size)
    left, top, right, bottom = font.getbbox(text)
    image = Image.new('L', (right - left + 20, bottom - top + 20))
    ImageDraw.Draw(image).text((10 - left, 10 - top), text, 255, font)
    scale = (bottom - top) / height
    if middle:
        x -= (right - left) / scale / 2
    column, row = (R.X - x) * scale + 10, (z + height - R.Z) * scale + 10
    inside = map_coordinates(np.array(image) / 255, [row, column], order=1, mode='constant')
    return (inside - 0.5) * 2 * R.step


def kestrel(R, x, z, size):
    """The mark: three feathers that rise to the right."""
    feathers = [
        [(0, 0), (0.62, 0.1), (1.25, 0.52), (0.5, 0.3)],
        [(0.1, 0.3), (0.72, 0.44), (1.42, 0.92), (0.55, 0.62)],
        [(0.26, 0.62), (0.8, 0.78), (1.6, 1.36), (0.68, 0.98)],
    ]
    return np.max([R.sdf([(x + a * size, z + b * size) for a, b in feather]) for feather in feathers], axis=0)


def noise(R, seed, width, height=None):
    """A smooth random field about 0, with a spread of 1, for features of the given size."""
    rows, columns = (max(1, size / R.step / 3) for size in (height or width, width))
    grid = [int(n / coarse) + 4 for n, coarse in zip(R.X.shape, (rows, columns))]
    field = gaussian_filter(np.random.default_rng(seed).standard_normal(grid), 2, mode='wrap')
    row, column = np.arange(R.X.shape[0]) / rows, np.arange(R.X.shape[1]) / columns
    field = map_coordinates(field, np.meshgrid(row, column, indexing='ij'), order=1)
    return field / field.std()


def weather(R, seed, edges=None, wear=1, rust=1):
    """Faded paint, dirt from the road, scratches, and rust that starts at the edges and runs down."""
    low, high = R.Z.min(), R.Z.max()
    R.c *= (1 + 0.05 * noise(R, seed, 0.9) + 0.025 * noise(R, seed + 1, 0.05))[..., None]
    runs = noise(R, seed + 2, 0.02, 0.7)
    R.paint(runs > 1.25, '#2a1a14', rough=0.8, k=0.16 * wear)
    dirt = ss(0.26, 0, (R.Z - low) / (high - low)) * (0.5 + 0.22 * noise(R, seed + 3, 0.12))
    R.c = R.c * (1 - 0.5 * wear * np.clip(dirt, 0, 1)[..., None]) + 0.5 * wear * np.clip(dirt, 0, 1)[
        ..., None
    ] * np.array(lin('#5b5044'))
    near_edge = np.exp(-np.maximum(R.d if edges is None else np.minimum(R.d, np.abs(edges)), 0) / 0.07)
    spots = noise(R, seed + 4, 0.035) + 1.5 * near_edge * rust + 1.2 * (rust - 1)
    R.paint((spots - 2.55) * R.step * 3, '#54290f', metal=0, rough=0.9, coat=0, k=0.85)
    R.paint((spots - 3.1) * R.step * 3, '#2c1509', metal=0, rough=0.95, coat=0, k=0.8)
    for line, shift in ((noise(R, seed + 5, 0.5, 0.012), 2.6), (noise(R, seed + 6, 0.25, 0.009), 2.9)):
        R.paint(line > shift, '#a9a39a', metal=0.3, rough=0.5, k=0.3 * wear)
