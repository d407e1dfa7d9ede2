"""The container. Its front is at the right, its doors at the left; both long sides carry the livery."""

from objects.convoy.livery import AMBER, CREAM, INK, RED, kestrel, lettering, weather
from objects.kit import *

L = 10
POST, SILL, RAIL = 0.27, 0.30, 0.17
CASTING = (0.30, 0.26)


def corrugate(R, panel, pitch, depth=0.055):
    """Folds a sunken panel into upright ribs with flat backs."""
    x0 = R.X[panel > 0].min()
    fold = np.abs(((R.X - x0) / pitch) % 1 - 0.5) * 4 - 1
    R.sink(panel, 0.085, 0.014)
    R.y += depth * np.clip(fold * 1.9, -1, 1) * R.m(panel - 0.02, 0.02)
    R.paint(np.minimum(panel, (fold - 0.55) * 0.05), '#1c0b0a', k=0.22)


def castings(R, width, height):
    w, h = CASTING
    for x in (0, width - w):
        for z in (0, height - h):
            d = R.rect(x, z, x + w, z + h, 0.03)
            R.sink(d, -0.012, 0.008).paint(d, '#4d1416', rough=0.6, coat=0)
            hole = 0.075 - np.hypot((R.X - x - w / 2) * 0.78, R.Z - z - h / 2)
            R.sink(hole, 0.16, 0.012).paint(hole, '#070606', coat=0)


def frame_lines(R, panel):
    R.paint(0.008 - np.abs(panel + 0.012), '#2a0c0c', k=0.7)


def flank(height, step, seed):
    R = Relief([(0, 0), (L, 0), (L, height), (0, height)], step, RED, 0, 0.46, 0.12)
    panel = R.rect(POST, SILL, L - POST, height - RAIL)
    # Livery: a cream field that rises to the front, an amber edge, name and mark.
    rise = 0.78 + 0.86 * ss(3.2, 10.4, R.X)
    R.paint(np.minimum(np.minimum(rise - R.Z, R.Z - rise + 0.30), panel), CREAM)
    R.paint(np.minimum(np.minimum(rise - 0.37 - R.Z, R.Z - rise + 0.46), panel), AMBER)
    R.paint(kestrel(R, 0.72, 1.98, 0.95), AMBER)
    R.paint(lettering(R, 'KESTRUNE', 2.62, 2.36, 0.9), CREAM)
    R.paint(lettering(R, 'LOGISTIC', 2.65, 1.80, 0.34), CREAM)
    R.paint(lettering(R, 'KTNU 204 713', 6.32, height - 0.62, 0.225), CREAM)
    R.paint(lettering(R, '0', 8.72, height - 0.62, 0.225), CREAM)
    box_ = R.rect(8.66, height - 0.67, 8.96, height - 0.35)
    R.paint(0.011 - np.abs(box_), CREAM)
    R.paint(lettering(R, '22G1', 8.33, height - 0.98, 0.19), CREAM)
    corrugate(R, panel, (L - 2 * POST) / 24)
    frame_lines(R, panel)
    for x in (3.2, 6.1):  # fork pockets
        d = R.rect(x, 0.05, x + 0.66, 0.21, 0.02)
        R.sink(d, 0.1, 0.012).paint(d, '#080706', coat=0)
    for x in (0.42, L - 0.78):  # vents
        d = R.rect(x, height - 0.50, x + 0.34, height - 0.30, 0.02)
        R.sink(d, -0.075, 0.01).paint(np.minimum(d - 0.02, 0.011 - np.abs((R.Z - height) % 0.045 - 0.022)), INK)
    castings(R, L, height)
    R.edge(0.025)
    weather(R, seed, panel)
    R.build()


def front(width, height, step, seed):
    R = Relief([(0, 0), (width, 0), (width, height), (0, height)], step, RED, 0, 0.48, 0.1)
    panel = R.rect(POST, SILL, width - POST, height - RAIL)
    R.paint(lettering(R, 'KTNU 204 713 0', width / 2, height - 0.72, 0.2, True), CREAM)
    corrugate(R, panel, (width - 2 * POST) / 12)
    frame_lines(R, panel)
    castings(R, width, height)
    R.edge(0.025)
    weather(R, seed, panel, 1.2)
    R.build()


def doors(width, height, step, seed):
    R = Relief([(0, 0), (width, 0), (width, height), (0, height)], step, RED, 0, 0.46, 0.12)
    panel = R.rect(POST, SILL - 0.05, width - POST, height - RAIL)
    R.sink(panel, 0.10, 0.012)
    mid = width / 2
    for x0, x1 in ((POST + 0.06, mid - 0.03), (mid + 0.03, width - POST - 0.06)):
        for i in range(5):
            z = SILL + 0.12 + i * (height - RAIL - SILL - 0.2) / 5
            d = R.rect(x0 + 0.12, z, x1 - 0.12, z + 0.56, 0.05)
            R.sink(d, 0.035, 0.04)
    R.paint(lettering(R, 'KTNU 204 713 0', mid + 0.14, height - 0.62, 0.17), CREAM)
    for i in range(5):
        R.paint(
            lettering(
                R,
                ('MAX GROSS 30480 KG', 'TARE 2230 KG', 'NET 28250 KG', 'CU CAP 33.2', '22G1')[i],
                mid + 0.62,
                2.9 - i * 0.17,
                0.09,
            ),
            CREAM,
        )
    R.paint(0.013 - np.abs(R.X - mid) + np.minimum(panel, 0), '#070606', coat=0)
    frame_lines(R, panel)
    castings(R, width, height)
    R.edge(0.025)
    weather(R, seed, panel)
    R.build()
    steel, dark = mat('#a7a49e', metal=0.8, rough=0.42, dirt=0.4), mat('#3a1112', rough=0.6)
    for x in (0.62, 1.72, mid + 0.52, mid + 1.62):
        cyl((x, 0.045, 0.16), (x, 0.045, height - 0.10), 0.036, steel, 0.004, 16)
        for z in (0.2, 0.9, 2.2, 3.4, height - 0.16):
            box((x, 0.06, z), (0.15, 0.06, 0.11), dark, 0.012)
        box((x + 0.17, 0.03, 1.52), (0.4, 0.03, 0.06), steel, 0.008)
    for x in (POST + 0.02, width - POST - 0.02):
        for i in range(4):
            box((x, 0.05, 0.62 + i * 1.06), (0.16, 0.05, 0.2), dark, 0.015)


def near_side(height, depth, step):
    with at(-L / 2, -depth / 2):
        flank(height, step, 10)


def container(height, depth, step):
    """Stands on z = 0, centred on the vertical axis."""
    near_side(height, depth, step)
    with at(L / 2, depth / 2, rz=180):
        flank(height, step, 20)
    with at(L / 2, -depth / 2, rz=90):
        front(depth, height, step, 30)
    with at(-L / 2, depth / 2, rz=-90):
        doors(depth, height, step, 40)
    box((0, 0, height / 2), (L - 0.5, depth - 0.5, height - 0.05), mat('#3a1213', rough=0.7), 0)
    box((0, 0, height - 0.06), (L - 0.06, depth - 0.06, 0.1), mat('#5a1719', rough=0.6), 0.01)


def daylight(height):
    """Stays where it is when the container turns: the sun from the upper left, a bright sky, the road's reflection."""
    world(0.42, col='#dbe6f4')
    middle = (0, 0, height * 0.5)
    softbox((-9, -15, height + 9), middle, 7, 7, 5200, '#fff1dc')
    softbox((11, -15, height + 3), middle, 9, 6, 2100, '#dfe9f8')
    softbox((0, 6, height + 9), middle, 16, 5, 900)
    ground = box((0, -2, -0.06), (80, 60, 0.1), mat('#2c2d2f', rough=0.75), 0)
    ground.visible_camera = False
