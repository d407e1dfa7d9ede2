"""Colours are '#rrggbb' as a painter picks them, or (r, g, b) in linear light."""

from functools import cache

import numpy as np


@cache
def srgb(c):
    """'#rrggbb' or '#rgb' as three shares of 1."""
    digits = c[1:] if len(c) == 7 else ''.join(k * 2 for k in c[1:])
    return tuple(int(digits[i : i + 2], 16) / 255 for i in (0, 2, 4))


def lin(c):
    """A colour in linear light."""
    if not isinstance(c, str):
        return tuple(c)
    return tuple(v / 12.92 if v <= 0.04045 else ((v + 0.055) / 1.055) ** 2.4 for v in srgb(c))


def mix(a, b, t):
    return tuple(p + (q - p) * t for p, q in zip(lin(a), lin(b)))


def lerp(a, b, t):
    """Colours, or arrays of them, mixed by an array."""
    a, b = (np.array(lin(c)) if isinstance(c, (str, tuple)) else c for c in (a, b))
    return a + (b - a) * np.clip(t, 0, 1)[..., None]


def step(a, b, t):
    """Rises smoothly from 0 at a to 1 at b; a may be the greater."""
    t = np.clip((t - a) / (b - a), 0, 1)
    return t * t * (3 - 2 * t)
