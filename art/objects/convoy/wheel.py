"""The wheel, seen squarely and lit evenly from all around, since it turns."""

from objects.convoy.livery import noise
from objects.kit import *


def tyre(r):
    rubber = mat('#16171a', rough=0.72, bump=0.25, scale=30)
    profile = [
        (0.60, -0.06),
        (0.63, 0.03),
        (0.70, 0.075),
        (0.80, 0.085),
        (0.90, 0.06),
        (0.965, 0.0),
        (1, -0.09),
        (1, -0.4),
    ]
    lathe([(a * r, b * r) for a, b in profile] + [(0.6 * r, -0.4 * r)], rubber, (0, 0, 0), (0, -1, 0), 160, smooth=50)
    for radius in (0.715, 0.885):
        ring((0, -0.077 * r, 0), (0, 1, 0), radius * r, 0.006 * r, rubber, 160, 8)
    for i in range(72):  # shoulder blocks
        a = 2 * math.pi * i / 72
        with at(0.985 * r * math.cos(a), 0.06 * r, 0.985 * r * math.sin(a), ry=-math.degrees(a)):
            box((0, 0, 0), (0.034 * r, 0.2 * r, 0.05 * r), rubber, 0.006 * r, seg=1)


def rim(r):
    """A pressed steel disc with ten holes, ten nuts and a drive hub."""
    R = Relief(circle(120, 0.625 * r), 0.0062 * r, '#b9bdc2', 0.85, 0.30)
    q, t = np.hypot(R.X, R.Z) / r, np.arctan2(R.Z, R.X)
    R.y = (
        0.20 * ss(0.59, 0.50, q) - 0.17 * ss(0.49, 0.30, q) - 0.10 * ss(0.215, 0.175, q) - 0.05 * ss(0.12, 0.09, q)
    ) * r
    step = 2 * math.pi / 10

    def round_spots(at_q, radius, shift=0):
        a = (t + shift) % step - step / 2
        return (radius - np.hypot(q * np.cos(a) - at_q, q * np.sin(a))) * r

    R.paint(round_spots(0.415, 0.056), '#050506', metal=0, rough=0.9)
    R.paint(0.010 * r - np.abs(round_spots(0.415, 0.062)), '#e6e8eb', k=0.6)
    nut = round_spots(0.275, 0.026, step / 2)
    R.paint(nut + 0.012 * r, '#3c3f44', k=0.7).sink(nut, -0.05 * r, 0.004).paint(nut, '#f0f1f3', metal=0.9, rough=0.2)
    R.paint((0.012 - np.abs(q - 0.222)) * r, '#25272b', metal=0.4)
    R.paint((0.205 - q) * r, '#8f1d20', metal=0.3, rough=0.3, coat=0.8)
    R.paint((0.088 - q) * r, '#d9dce0', metal=0.9, rough=0.2)
    R.paint((q - 0.585) * r, '#dfe1e4', metal=1, rough=0.2)
    grime = np.clip(0.5 + 0.5 * noise(R, 90, 0.12 * r), 0, 1) * ss(0.30, 0.58, q)
    R.c *= (1 - 0.35 * grime)[..., None]
    R.build(-0.03 * r)


def wheel(r=1):
    tyre(r)
    rim(r)


def even_light(r):
    """A ring of equal lamps about the line of sight."""
    world(0.75, col='#e9eef6')
    for i in range(8):
        a = 2 * math.pi * i / 8
        softbox((5 * r * math.cos(a), -5 * r, 5 * r * math.sin(a)), (0, 0, 0), 2.5 * r, 2.5 * r, 75 * r * r)
