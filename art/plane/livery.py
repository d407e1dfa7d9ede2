"""The livery of the cargo plane. Metres, as in `sheets`."""

import numpy as np

from plane.paint import Coat, noise, ramp
from plane.shape import (
    BACK,
    BELLY,
    ELEVATOR,
    ENGINES,
    HALF_SPAN,
    HINGE,
    HUB,
    MAIN_WHEEL,
    NOSE_WHEEL,
    RUDDER,
    WING,
)

WHITE, SLATE, ORANGE = '#b7bbb9', '#2a3b4c', '#e5771e'
METAL, GLASS, BLACK, SOOT = '#9aa0a4', '#18242e', '#1d1f23', '#26221f'


def swoosh(x):
    """The height at which the dark belly ends."""
    return 2.02 + 0.55 * ramp(24, 30, x) + 6.2 * ramp(13.5, -1.5, x) ** 1.6


def plates(coat):
    """The skin's plates, each a shade of its own, with rows of rivets along their joints."""
    height = BACK(coat.x) - BELLY(coat.x)
    share = (coat.z - BELLY(coat.x)) / height
    rows = (0.16, 0.42, 0.66, 0.88)
    column, row = np.floor((coat.x - 2.4) / 1.83), np.searchsorted(rows, share)
    coat.shade(1 + 0.035 * np.sin(37.7 * column + 91.3 * row + 5 * coat.near))
    for x in np.arange(2.4, 29, 1.83):
        coat.line(coat.x - x, depth=0.3)
        for side in (-0.09, 0.09):
            rivets = np.minimum(0.02 - np.abs(coat.x - x - side), np.cos(coat.z * 60) * 0.02)
            coat.paint(rivets, BLACK, 0.22)
    for at in rows:
        coat.line((share - at) * height, depth=0.24)


def hatch(coat, x0, z0, x1, z1, radius=0.18):
    edge = coat.box(x0, z0, x1, z1, radius)
    coat.line(edge, 0.03, 0.55)
    coat.paint(0.02 - np.abs(edge + 0.05), '#ffffff', 0.25)


def shell(coat):
    edge = swoosh(coat.x)
    coat.paint(edge - coat.z, SLATE)
    coat.paint(0.13 - np.abs(coat.z - edge - 0.13), ORANGE)
    coat.paint(0.035 - np.abs(coat.z - edge - 0.4), ORANGE)
    coat.paint(coat.x - 28.95, BLACK, 0.92)
    plates(coat)
    coat.lettering('POYRAZ', 9.25, 4.37, 1.02, SLATE)
    coat.lettering('HAVA KARGO', 23.1, 3.16, 0.42, SLATE)
    coat.lettering('PYZ-07', 22.4, 1.66, 0.32, '#e8eae8', 0)
    # Doors, with the red line where the propellers turn.
    hatch(coat, 25.15, 1.62, 25.95, 3.35)
    hatch(coat, 10.9, 1.75, 11.9, 3.5)
    hatch(coat, 19.7, 2.55, 20.35, 3.45, 0.2)
    coat.paint(np.minimum(0.05 - np.abs(coat.x - HUB[0]), coat.z - 1.4), '#c3251d')
    for x in (12.6, 13.5, 22.6, 23.5, 24.4):
        pane = coat.box(x - 0.17, 3.72, x + 0.17, 4.14, 0.15)
        coat.paint(pane + 0.05, METAL).paint(pane, GLASS)
    # The cockpit's panes, side by side from the door forward.
    frame = coat.polygon([(26.05, 3.95), (26.25, 4.86), (27.1, 4.86), (28.32, 3.98), (28.15, 3.74), (26.2, 3.74)])
    coat.paint(frame + 0.05, BLACK)
    coat.paint(frame, GLASS)
    for x in (26.72, 27.42):
        coat.paint(0.05 - np.abs(coat.x - x - 0.25 * (4.2 - coat.z)) + np.minimum(0, frame), BLACK)
    coat.paint(np.minimum(frame - 0.04, 0.1 - np.abs(coat.z - 4.42 - 0.2 * (coat.x - 27))), '#86a5b8', 0.55)
    coat.paint(np.minimum(0.05 - np.abs(coat.y), coat.x - 26.5), BLACK)
    grime = ramp(3.1, 1.1, coat.z) * (0.45 + 0.55 * noise(coat.p, (5, 1, 0.7)))
    coat.shade(1 - 0.3 * np.clip(grime, 0, 1))
    return coat.wear()


def fin(coat):
    # Parallel to the front edge.
    bands = coat.x + 0.5 * (coat.z - 6.1)
    for at, half in ((5.35, 0.3), (4.7, 0.14), (4.3, 0.06)):
        coat.paint(half - np.abs(bands - at), ORANGE)
    wind(coat, 2.45, 9.3, 1.15)
    for z in np.arange(6.6, 11.6, 1.25):
        coat.line(coat.z - z)
    coat.line(coat.x - RUDDER - 0.45)
    coat.paint(np.minimum(bands - 6.52, coat.z - 6.2), METAL, 0.9)
    return coat.wear(0.8)


def wind(coat, x, z, size):
    """The emblem: three gusts."""
    for row, (start, end) in enumerate(((-0.75, 0.75), (-1.0, 0.45), (-0.6, 0.15))):
        u, v = (coat.x - x) / size, (coat.z - z) / size
        bow = v - 0.42 * (1 - row) - 0.16 * np.sin(2.6 * u + 0.7)
        thick = 0.12 * np.clip((u - start) / (end - start) * 1.2, 0, 1) ** 0.6
        coat.paint(np.minimum(thick - np.abs(bow), np.minimum(u - start, end - u)) * size, '#f3f4f2')


def wing(coat):
    along, *edges = np.array(WING).T
    front, back = (np.interp(np.abs(coat.y), along, edge) for edge in edges[:2])
    share = (front - coat.x) / (front - back)
    for at in (0.16, 0.44, 0.7):
        coat.line((share - at) * (front - back), 0.03, 0.45)
    for y in np.arange(2.6, 19, 1.9):
        coat.line(np.abs(coat.y) - y, 0.03, 0.3)
    coat.paint(0.055 - share, BLACK, 0.85)
    for y in ENGINES:
        trail = ramp(1.3, 0.2, np.abs(np.abs(coat.y) - y)) * ramp(0.15, 0.7, share)
        coat.blend(0.65 * trail, SOOT)
    coat.paint(np.abs(coat.y) - HALF_SPAN + 0.4, ORANGE)
    return coat.wear()


def engine(coat):
    coat.paint(0.16 - np.abs(coat.x - 20.1), ORANGE)
    coat.paint(coat.x - 20.62, METAL)
    scoop = np.minimum(coat.x - 20.78, 4.2 - coat.z)
    coat.paint(scoop, BLACK)
    for x in (19.6, 18.1, 16.7):
        coat.line(coat.x - x, 0.025, 0.5)
    coat.line(coat.z - HUB[1] + 0.02, 0.02, 0.4)
    vent = coat.box(18.5, 4.72, 19.2, 4.88, 0.05)
    coat.paint(vent, BLACK, 0.8)
    pipe = coat.box(16.0, 4.2, 16.9, 4.5, 0.14)
    coat.paint(pipe + 0.05, METAL).paint(pipe, '#0e0d0c')
    smoke = ramp(17, 15.2, coat.x) * ramp(0.75, 0.1, np.abs(coat.z - 4.45 - 0.25 * (16.5 - coat.x)))
    coat.blend(0.85 * smoke * (0.8 + 0.3 * noise(coat.p, (3, 0.5, 0.3))), SOOT)
    return coat.wear(1.1)


def sponson(coat):
    edge = swoosh(coat.x)
    coat.paint(0.13 - np.abs(coat.z - edge - 0.13), ORANGE)
    for x in (13.9, 16.2, 18.4):
        coat.line(coat.x - x, 0.02, 0.45)
    coat.line(coat.z - 1.55, 0.02, 0.45)
    hatch(coat, 14.2, 1.05, 18.1, 1.5, 0.05)
    vent = coat.box(18.55, 1.7, 19.1, 2.0, 0.08)
    coat.paint(vent, BLACK, 0.85)
    coat.shade(1 - 0.35 * ramp(1.7, 1.0, coat.z) * (0.6 + 0.5 * noise(coat.p, (4, 1, 0.5))))
    return coat.wear()


def belly(coat):
    for x in np.arange(2.4, 29, 1.83):
        coat.line(coat.x - x, 0.03)
    coat.shade(0.86 + 0.12 * noise(coat.p, (6, 0.6, 1)))
    return coat


def ramp_deck(coat):
    along = np.hypot(coat.x - HINGE[0], coat.z - HINGE[1])
    coat.shade(0.8 + 0.2 * (np.abs((along * 2.6) % 1 - 0.5) > 0.12))
    stripe = ((coat.x + coat.y) * 2.2 % 1 > 0.5) * 1.0
    rim = np.maximum(np.abs(coat.y) - 1.2, along - 3.7)
    coat.paint(rim, '#d9a514').paint(np.minimum(rim, stripe - 0.5), BLACK)
    return coat


def rail(coat):
    return coat.paint(np.where(coat.x * 1.7 % 1 > 0.5, 1.0, -1.0), BLACK)


def wheel(coat, hub, radius):
    r = np.hypot(coat.x - hub, coat.z - radius) / radius
    coat.paint((0.6 - r) * radius, '#8d9296').paint((0.2 - r) * radius, '#54585c')
    bolts = np.cos(8 * np.arctan2(coat.z - radius, coat.x - hub)) > 0.4
    coat.paint(np.minimum(0.06 - np.abs(r - 0.4), bolts - 0.5) * radius, BLACK, 0.8)
    coat.line((r - 0.62) * radius, 0.02, 0.6)
    return coat


def plain(coat):
    return coat.wear(0.7)


def tailplane(coat):
    return coat.line(coat.x - ELEVATOR[0], 0.04).paint(coat.x - 5.2, BLACK).wear()


#: How each sheet is painted, and on what ground.
COATS = {
    'shell': (shell, WHITE),
    'fin near': (fin, SLATE),
    'rudder near': (fin, SLATE),
    'wing top': (wing, '#a3a9ab'),
    'wing under': (wing, '#a3a9ab'),
    'stabiliser top': (tailplane, '#8d9599'),
    'stabiliser under': (tailplane, '#8d9599'),
    'elevator top': (tailplane, '#8d9599'),
    'elevator under': (tailplane, '#8d9599'),
    'engine': (engine, SLATE),
    'sponson': (sponson, SLATE),
    'belly': (belly, SLATE),
    'ramp': (ramp_deck, '#6b7177'),
    'rail': (rail, '#d9a514'),
    'main wheel': (lambda coat: wheel(coat, *MAIN_WHEEL), '#232427'),
    'nose wheel': (lambda coat: wheel(coat, *NOSE_WHEEL), '#232427'),
    'bay': (plain, '#23272b'),
    'spinner': (plain, ORANGE),
    'leg': (plain, '#b9bdc0'),
    'door': (plain, SLATE),
    'hump': (plain, WHITE),
    'beacon': (plain, '#c3251d'),
}


def painted(name, p):
    """The colours of one sheet of the plane, whose pixels lie at `p`."""
    paint, ground = COATS[name]
    return paint(Coat(p, ground)).c
