"""Colours of the structures, for each vertex."""

import numpy as np
from PIL import Image, ImageDraw, ImageFont
from scipy.ndimage import gaussian_filter, map_coordinates

from plane.livery import FONT, noise, ramp, rgb


def mixed(colours, cover, colour):
    return colours + (rgb(colour) - colours) * np.clip(cover, 0, 1)[..., None]


def banded(p, stripe, on, off):
    return mixed(np.broadcast_to(rgb(off), p.shape), (stripe % 1 < 0.5) * 1.0, on)


# The two fuel stations: name, and the colours of fascia, stripe and lettering.
BRANDS = {'teal': ('ARDIÇ', '#0f6f73', '#f3a51d', '#f6f7f4'), 'red': ('SOLVA', '#b3262b', '#f1f1ee', '#f6f7f4')}


def lettering(text, across, up, height):
    """How much each point, from the middle of a sign, is covered by its text."""
    font = ImageFont.truetype(FONT, 100)
    left, top, right, bottom = font.getbbox(text)
    image = Image.new('L', (right - left + 40, bottom - top + 40))
    ImageDraw.Draw(image).text((20 - left, 20 - top), text, font=font, fill=255)
    scale = (bottom - top) / height
    at = [image.height / 2 - up * scale, image.width / 2 + across * scale]
    return map_coordinates(gaussian_filter(np.asarray(image, float) / 255, 3), at, order=1)

PLAIN = {
    **{'inside': '#6d7478', 'bowl': '#b7c1c6', 'deck': '#b0a89c', 'rail': '#c9bfb0', 'leg': '#d6cbbd', 'brace': '#c4b8a9'},
    **{'pipe': '#9fb0ba', 'foot': '#b5b3ae', 'column': '#e4e6e6', 'lamp': '#fff6dc', 'island': '#c9c7c1', 'slab': '#8f918f'},
}


def colours(name, p, brand=None):
    x, y, z = np.moveaxis(p, -1, 0)
    title, fascia, stripe, letters = BRANDS[brand or 'teal']
    grey = lambda colour: np.broadcast_to(rgb(colour), p.shape).astype(float)
    if name == 'tank':
        out = mixed(grey('#dfe7eb'), (np.abs(z - 8.85) < 0.42) * 1.0, '#2f6ea3')
        out = mixed(out, 0.75 * ramp(0.15, 0.8, noise(p, (0.7, 0.7, 6))) * ramp(10.4, 8.2, z), '#9a5a36')
    elif name == 'roof' and brand is None:
        out = mixed(grey('#a9b4ba'), 0.7 * ramp(0.2, 0.9, noise(p, (1.5, 1.5, 1.5))), '#8d4f30')
    elif name in ('roof', 'fascia'):
        share = (z - z.min()) / np.ptp(z)
        out = mixed(grey(fascia), (np.abs(share - 0.25) < 0.12) * 1.0, stripe)
    elif name == 'rooftop':
        out = mixed(grey('#a9aeaf'), 0.35 * (np.abs((x / 1.27) % 1 - 0.5) > 0.4), '#5c6468')
        out = mixed(out, 0.6 * ramp(0.1, 0.9, noise(p, (3, 5, 3))), '#6d6a62')
    elif name == 'sign':
        out = mixed(grey(fascia), lettering(title, x, z - (z.min() + z.max()) / 2, 0.85) * (y < -1.1), letters)
    elif name == 'edge':
        out = grey(fascia)
    elif name == 'marked':
        out = banded(p, z / 1.57 + 0.5, '#f4f4f4', '#e03a35')
    elif name == 'pump':
        out = mixed(grey(letters), (z > 1.55) * 1.0, fascia)
        out = mixed(out, (np.abs(z - 1.2) < 0.2) * 1.0, '#27343d')
    elif name == 'shop':
        glass = (z < 2.9) * (z > 0.35) * (np.abs((x / 2) % 1 - 0.5) < 0.43) * (y < 12.7)
        out = mixed(grey('#d9d5c9'), glass * 1.0, '#6f97a8')
    else:
        out = grey(PLAIN[name])
    return np.clip(out * (1 + 0.09 * noise(p, (2.5, 2.5, 2.5)))[..., None], 0, 1)
