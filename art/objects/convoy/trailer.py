"""The trailer: a bare frame with four posts for a container. Its wheels are a picture of their own."""

from objects.convoy.livery import AMBER, CREAM, RED, lettering, weather
from objects.kit import *
from objects.lorries.fittings import M, NEAR, axle, bogie, fender, mudflap, tape, toolbox

PIXELS = 160  # of the picture to one length of the model


def beam(x0, x1, low, high, ribs):
    """The side of the main beam: flanges, web and ribs."""
    R = Relief([(x0, low), (x1, low), (x1, high), (x0, high)], 0.0055, RED, 0.2, 0.36, 0.6)
    web = R.rect(x0 + 0.02, low + 0.035, x1 - 0.02, high - 0.035, 0.01)
    R.sink(web, 0.05, 0.01)
    for x in ribs:
        d = np.minimum(0.014 - np.abs(R.X - x), web)
        R.sink(d, -0.04, 0.006)
    R.paint(np.minimum(lettering(R, 'KESTRUNE', 2.98, low + 0.068, 0.098), web), CREAM)
    R.paint(np.minimum(lettering(R, 'KT 14', 4.10, low + 0.068, 0.098), web), AMBER)
    weather(R, 70, wear=0.8, rust=0.35)
    R.build(-0.52)
    m = M()
    for y in (-0.38, 0.38):
        box(((x0 + x1) / 2, y, (low + high) / 2), (x1 - x0 - 0.01, 0.14, high - low - 0.01), m.frame, 0.004)


def post(x0, x1, low, high):
    """A cross beam with a lock for the container's corner at its end."""
    m = M()
    w = x1 - x0
    R = Relief(fillet([(x0, low), (x0, high), (x1, high), (x1, low)], 0.008), 0.004, '#e0a01c', 0.2, 0.4, 0.4)
    R.edge(0.008)
    R.paint(0.017 - np.abs((R.X - R.Z) % 0.075 - 0.037), '#17191c')
    R.build(NEAR)
    box(((x0 + x1) / 2, 0, (low + high) / 2), (w, -2 * NEAR - 0.02, high - low), m.frame, 0.006)
    box(((x0 + x1) / 2, NEAR + 0.01, low - 0.035), (w * 0.5, 0.05, 0.05), m.steel, 0.006)
    tube([(x1 - 0.03, NEAR, low - 0.04), (x1 + 0.07, NEAR - 0.01, low - 0.075)], 0.009, m.steel, False)


def tail_end(x, low):
    """Bumper, lamps and plate."""
    m = M()
    box((x + 0.065, 0, 0.52), (0.13, 1.24, 0.075), m.steel, 0.012)
    for y in (-0.42, 0.42):
        box((x + 0.10, y, (0.5 + low) / 2), (0.06, 0.05, low - 0.5), m.frame, 0.008)
    box((x + 0.055, NEAR + 0.05, low - 0.05), (0.11, 0.08, 0.10), m.frame, 0.01)
    box((x + 0.045, NEAR + 0.008, low - 0.035), (0.08, 0.02, 0.05), m.red, 0.006)
    box((x + 0.045, NEAR + 0.008, low - 0.08), (0.08, 0.02, 0.025), m.amber, 0.005)


def trailer(measures):
    m = M()
    x = lambda column: column / PIXELS
    z = lambda row: (measures['zemin'] - row) / PIXELS
    r = measures['yuvaR'] / PIXELS
    hubs = [x(wheel['x']) for wheel in measures['tekerler']]
    tail, _, nose, _ = (x(side) for side in measures['bbox'])
    low, high, top = z(measures['kirisAlt']), z(measures['kirisUst']), z(measures['postUst'])
    posts = [[x(side) for side in sides] for sides in measures['postlar']]
    ribs = np.linspace(tail + 0.3, nose - 0.25, 15)
    beam(tail, nose, low, high, ribs)
    for x0, x1 in posts:
        post(x0, x1, high - 0.05, top)
    for at_x in np.linspace(tail + 0.45, nose - 0.4, 9):
        box((at_x, 0, (low + high) / 2), (0.05, 0.8, 0.09), m.frame, 0.005)
    tail_end(tail, low)
    for hub in hubs:
        axle(hub, r)
        fender(hub, r + 0.014, r, a0=150, a1=30, t=0.014)
    bogie(hubs, r, low)
    mudflap(hubs[0] - r - 0.10, 0.08, low)
    pin = measures['kingpin']
    box((x(pin['x']), 0, z(pin['y']) + 0.02), (0.9, 0.8, 0.03), m.steel, 0.004)
    cyl((x(pin['x']), 0, z(pin['ucY'])), (x(pin['x']), 0, z(pin['y']) + 0.02), 0.03, m.steel, 0.006)
    cyl((3.12, -0.36, 0.66), (3.78, -0.36, 0.66), 0.115, m.alu, 0.025)  # air tank
    for at_x in (3.26, 3.64):
        box((at_x, -0.36, 0.72), (0.03, 0.25, 0.24), m.frame, 0.004)
    toolbox(3.96, 4.56, 0.46, low - 0.02, '#24272b')
    tube(
        [(2.9, -0.3, low - 0.03), (3.6, -0.34, low - 0.05), (4.8, -0.3, low - 0.02), (5.5, -0.25, low)],
        0.012,
        m.plastic,
    )
    tape(tail + 0.12, nose - 0.1, high - 0.018, -0.532, 12)
    for at_x in (2.1, 4.75, nose - 0.04):
        box((at_x, -0.535, low + 0.02), (0.05, 0.02, 0.022), m.amber, 0.004)
