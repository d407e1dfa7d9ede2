"""The measures and materials of a chassis, its frame, springs and wheels."""

from objects.kit import *

FRONT, REAR, MID, TRACK, TYRE = 3.44, 10.32, 3.84, 2.0, 0.86

ENGINE_X = dict(front=3.99, mid=8.26, rear=11.49)
ACCENT_KEY = '#00c800'  # chassis.ts swaps this green for each car's own colour


def look():
    class m:
        frame = mat('#4b525c', 0.5, 0.34, coat=0.6)
        floor = mat('#343a44', 0.5, 0.42)
        black = mat('#111215', 0, 0.45)
        rubber = mat('#15161a', 0, 0.7, bump=0.1, scale=40)
        cast = mat('#a9adb2', 0.95, 0.36, bump=0.2, scale=14)
        steel = mat('#c4c7cb', 1, 0.26)
        iron = mat('#6c6f74', 0.9, 0.42)
        pipe = mat('#b7a894', 1, 0.26)
        accent = mat(ACCENT_KEY, 0.2, 0.3, coat=1)
        alu = mat('#b4b8bd', 1, 0.36)

    return m


def tyre(x, s, m):
    """Wheel from above with treads, disc and caliper on its inner side."""
    y = MID + s * TRACK
    w = 0.30
    cyl((x, y - w, 0), (x, y + w, 0), TYRE - 0.035, m.rubber, 0.10, 96)
    for o in (-0.235, 0.235):
        gear((x, y + o - 0.055, 0), (0, 1, 0), TYRE - 0.005, 0.11, 54, m.rubber, 0.12, 0)
    for o in (-0.10, 0, 0.10):
        cyl((x, y + o - 0.035, 0), (x, y + o + 0.035, 0), TYRE, m.rubber, 0.008, 96)
    i = y - s * (w + 0.07)
    cyl((x, i - 0.025, 0), (x, i + 0.025, 0), 0.50, m.steel, 0.008, 64)
    prism(
        fillet([(x + 0.14, i - 0.10), (x + 0.14, i + 0.10), (x + 0.52, i + 0.10), (x + 0.52, i - 0.10)], 0.04),
        0.12,
        0.42,
        m.accent,
        0.03,
        'z',
    )
    cyl((x, i - s * 0.02, 0), (x, i - s * 0.20, 0), 0.17, m.cast, 0.03)


def spring(x, y, m, lean=0):
    """Coil-over seen from the top, leaning inwards."""
    pts = [
        (x + 0.15 * math.cos(t), y + 0.15 * math.sin(t) - lean * t / 30, 0.15 + t * 0.022)
        for t in np.linspace(0, 34, 110)
    ]
    tube(pts, 0.034, m.accent, res=2)
    z = 0.95
    cyl((x, y - lean * 1.15, z), (x, y - lean * 1.2, z + 0.06), 0.20, m.alu, 0.02)
    for a in range(3):
        t = a * 2.094 + 0.5
        bolt((x + 0.13 * math.cos(t), y - lean * 1.2 + 0.13 * math.sin(t), z + 0.06), (0, 0, 1), 0.026, m.steel)


def corner(x, s, m, steer):
    y = MID + s * TRACK
    inn, out = MID + s * 0.98, y - s * 0.44
    for dx in (-0.50, 0.50):  # wishbones
        tube([(x + dx, inn, 0.06), (x, out, 0)], 0.055, m.alu, False)
        tube([(x + dx * 0.7, inn, 0.34), (x, out, 0.30)], 0.042, m.iron, False)
        cyl((x + dx - 0.07, inn, 0.06), (x + dx + 0.07, inn, 0.06), 0.085, m.black, 0.02)
    spring(x - 0.02, MID + s * 1.32, m, s * 0.12)
    if steer:
        tube([(x + 0.62, MID + s * 0.62, 0.05), (x + 0.42, out - s * 0.03, 0.05)], 0.035, m.steel, False)
        cyl((x + 0.62, MID + s * 0.62, 0.05), (x + 0.62, MID + s * 0.34, 0.05), 0.075, m.rubber, 0.02)


def frame_(m):
    for s in (-1, 1):
        p = [(1.15, 0.86), (4.55, 0.86), (5.35, 1.36), (8.5, 1.36), (9.25, 0.86), (12.5, 0.86)]
        o = [(x, MID + s * (y + 0.10)) for x, y in p] + [(x, MID + s * (y - 0.10)) for x, y in p][::-1]
        prism(fillet(o, 0.12, 4), -0.16, 0.10, m.frame, 0.03, 'z')
        for x in np.linspace(5.6, 8.3, 9):
            cyl((x, MID + s * 1.36, 0.09), (x, MID + s * 1.36, 0.103), 0.045, m.black, 0.002, 20)
    for x, h in ((1.25, 0.86), (4.9, 1.1), (9.0, 1.0), (12.35, 0.86)):
        box((x, MID, -0.06), (0.17, 2 * h, 0.14), m.frame, 0.03)
    for x, d in ((1.10, -1), (12.56, 1)):  # bumper beams
        u = np.linspace(-1, 1, 17)
        bow = lambda o: [(x + d * (o + 0.22 * (1 - q * q)), MID + q * 1.62) for q in u]
        prism(bow(0.09) + bow(-0.05)[::-1], -0.12, 0.10, m.frame, 0.03, 'z')
    R = [
        (5.05, MID - 1.24),
        (5.45, MID - 1.26),
        (8.45, MID - 1.26),
        (8.95, MID - 0.9),
        (8.95, MID + 0.9),
        (8.45, MID + 1.26),
        (5.45, MID + 1.26),
        (5.05, MID + 1.24),
    ]
    prism(fillet(R, 0.1), -0.22, -0.16, m.floor, 0.01, 'z')
    for s in (-1, 1):
        for i in range(4):
            box((6.9, MID + s * (0.50 + i * 0.19), -0.155), (2.7 - i * 0.1, 0.07, 0.03), m.floor, 0.014)
