"""Colours of the structures, for each vertex."""

import numpy as np

from plane.paint import lettering, noise, ramp, rgb

#: The fuel stations: name, and the colours of fascia, stripe and lettering.
BRANDS = {'teal': ('ARDIÇ', '#0f6f73', '#f3a51d', '#f6f7f4'), 'red': ('SOLVA', '#b3262b', '#f1f1ee', '#f6f7f4')}

PLAIN = {
    **{
        'inside': '#6d7478',
        'bowl': '#b7c1c6',
        'deck': '#b0a89c',
        'rail': '#c9bfb0',
        'leg': '#d6cbbd',
        'brace': '#c4b8a9',
    },
    **{
        'pipe': '#9fb0ba',
        'foot': '#b5b3ae',
        'column': '#e4e6e6',
        'lamp': '#fff6dc',
        'island': '#c9c7c1',
        'slab': '#8f918f',
    },
}


def mixed(colours, cover, colour):
    """Takes a colour for the ground, or colours that are there already."""
    ground = rgb(colours) if isinstance(colours, str) else colours
    return ground + (rgb(colour) - ground) * np.clip(cover * 1.0, 0, 1)[..., None]


def tank(p, _):
    rust = 0.75 * ramp(0.15, 0.8, noise(p, (0.7, 0.7, 6))) * ramp(10.4, 8.2, p[:, 2])
    return mixed(mixed('#dfe7eb', np.abs(p[:, 2] - 8.85) < 0.42, '#2f6ea3'), rust, '#9a5a36')


def cone(p, _):
    return mixed('#a9b4ba', 0.7 * ramp(0.2, 0.9, noise(p, (1.5, 1.5, 1.5))), '#8d4f30')


def fascia(p, brand):
    share = (p[:, 2] - p[:, 2].min()) / np.ptp(p[:, 2])
    return mixed(brand[1], np.abs(share - 0.25) < 0.12, brand[2])


def rooftop(p, _):
    seams = 0.35 * (np.abs((p[:, 0] / 1.27) % 1 - 0.5) > 0.4)
    return mixed(mixed('#a9aeaf', seams, '#5c6468'), 0.6 * ramp(0.1, 0.9, noise(p, (3, 5, 3))), '#6d6a62')


def sign(p, brand):
    middle = (p[:, 2].min() + p[:, 2].max()) / 2
    return mixed(brand[1], lettering(brand[0], p[:, 0], p[:, 2] - middle, 0.85, 0.02) * (p[:, 1] < -1.1), brand[3])


def edge(p, brand):
    return mixed(brand[1], np.zeros(len(p)), brand[1])


def marked(p, _):
    return mixed('#e03a35', (p[:, 2] / 1.57 + 0.5) % 1 < 0.5, '#f4f4f4')


def pump(p, brand):
    return mixed(mixed(brand[3], p[:, 2] > 1.55, brand[1]), np.abs(p[:, 2] - 1.2) < 0.2, '#27343d')


def shop(p, _):
    x, y, z = p.T
    return mixed('#d9d5c9', (z < 2.9) & (z > 0.35) & (np.abs((x / 2) % 1 - 0.5) < 0.43) & (y < 12.7), '#6f97a8')


PAINTS = {paint.__name__: paint for paint in (tank, cone, fascia, rooftop, sign, edge, marked, pump, shop)}


def colours(name, p, brand):
    """The colours of one kind of surface at the points `p`."""
    if name in PAINTS:
        out = PAINTS[name](p, BRANDS.get(brand))
    else:
        out = np.broadcast_to(rgb(PLAIN[name]), p.shape)
    return np.clip(out * (1 + 0.09 * noise(p, (2.5, 2.5, 2.5)))[..., None], 0, 1)
