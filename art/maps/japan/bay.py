"""The far side of the bay: towers, a big wheel, container cranes, tanks, and at last the hills."""

from maps.japan.plants import *
from maps.japan.skyline import *
from maps.kit.relief import massif
from maps.kit.water import reflection

SCALE = 0.8
RAINBOW = ('#ff4060', '#ffa030', '#f8e840', '#40e090', '#40a8ff', '#b060ff')


@kind_of('fairground')
def _fairground(s):
    s.at_night(s.times(s.col, 1.3))
    return s.matt('#eceef0')


def big_wheel(r=50.0):
    hub = Vector((0, 0, r + 9))
    for share in (1, 0.88, 0.5):
        rim = [(x, 0, z) for x, z in arc(0, hub.z, r * share, 0, 360, 36)]
        for i in range(36):
            pole('fairground', RAINBOW[i // 6], rim[i], rim[i + 1], 0.45, 4)
            if share == 1:
                pole('fairground', RAINBOW[i % 6], hub, rim[i], 0.25, 3)
                box('lightbox', RAINBOW[i // 6], rim[i][0], -2, rim[i][2] - 3.6, 3, 3, 3)
    for side in (-1, 1):
        pole('silvered', '#e4e6e8', hub, (side * 22, -4, 0), 1.2)


def crane():
    """Red and white, its boom raised."""
    for x in (-11, 11):
        pole('ablaze', '#d8482e', (x, 0, 0), (x, 0, 42), 1.1, 4)
    line('ablaze', '#d8482e', [(-11, 0, 14), (11, 0, 14), (-11, 0, 40), (11, 0, 64), (11, 0, 42)], 0.8)
    box('gilded', '#eceae4', -8, -2, 40, 44, 4, 3)
    box('gilded', '#eceae4', -17, -3, 43, 13, 6, 5)
    foot, tip = Vector((13, 0, 42)), Vector((R.choice([(32, 0, 88), (58, 0, 43)])))
    for i in range(5):
        pole('gilded', ('#d8482e', '#eceae4')[i % 2], foot.lerp(tip, i / 5), foot.lerp(tip, (i + 1) / 5), 1.3, 4)
    line('plain', '#8a8e94', [(-28, 0, 43), (11, 0, 64), foot.lerp(tip, 0.8)], 0.3)
    lamp(0, -14, 24, '#ffa850', 9000, 4)


def containers(x0, x1, y, z=2.0):
    for x in np.arange(x0, x1, 12.6):
        for tier in range(R.randint(1, 5)):
            box(
                'plain',
                R.choice(['#b8483a', '#38689c', '#d8d4c8', '#3c8468', '#d8903a']),
                x,
                y,
                z + tier * 2.7,
                12,
                8,
                2.55,
            )


def freighter():
    prism('plain', '#2c3c54', [(-84, -1), (76, -1), (92, 12), (-88, 10)], 0, 24)
    containers(-50, 66, 1, 10)
    with at(-68, 2, 10):
        box('silvered', '#eceae4', 0, 0, 0, 15, 18, 21)
        box('plain', '#c8402e', -3, 6, 21, 5, 5, 6)


def pleasure_boat():
    """Long and low, hung with red lanterns."""
    prism('plain', '#e8e2d4', [(-14, -1), (13, -1), (18, 2.4), (-15, 1.8)], 0, 5)
    box('glow', '#e8d0a0', -1, 0.4, 1.8, 22, 4, 2)
    taper('plain', '#3c6458', -1, -0.5, 3.8, 25, 6, 1.4, 21, 1)
    for x in np.arange(-12, 11, 2.4):
        box('glow', '#ff4830', x, -0.6, 2.7, 1, 0.6, 1.1)


def _works(x0, x1):
    for x in np.arange(x0, x1, 44):
        r = R.uniform(11, 17)
        round_tank = R.random() < 0.35
        profile = arc(0, r + 2, r, -90, 90, 10) if round_tank else [(r * 1.2, 0), (r * 1.2, 17), (0, 20)]
        lathe('silvered', '#cfe0d4' if round_tank else '#e4e4de', profile, x, 30, 2, 18)
        if R.random() < 0.3:
            for i in range(7):
                pole(
                    'gilded',
                    ('#d8482e', '#eceae4')[i % 2],
                    (x + 20, 80, i * 12),
                    (x + 20, 80, i * 12 + 12),
                    3.2 - i * 0.2,
                    8,
                )
            box('spark', '#ff2818', x + 20, 76, 83, 1.6, 1, 1.6)


def shore(L):
    box('stone', '#b4b2a8', L / 2, 0, -1, L + 200, 200, 3.4)

    summits = [(x, 400, R.uniform(0.6, 1) * (35 + 60 * step(0.4, 0.8, x / L))) for x in np.arange(L * 0.4, L, 170)]

    def hills(x, y):
        return np.maximum(massif(x, y, summits, 0.8, 0.3), 6) * step(200, 260, y)

    with at(-100):  # the slant moves what is this far away to the right
        terrain(L + 80, 200, 440, hills, lambda x, y, z, up, r: lerp('#3c5c48', '#587452', r), 2200, 120, 'plain')
    city_rows(-60, L * 0.46, ((50, 16, 40, 44, 8), (100, 30, 70, 40, 14)), 4.4, signs=0.15)
    city_rows(-60, L * 0.43, ((160, 70, 116, 42, 24),), 4.4, lambda x: 1 - 0.35 * step(0.2, 0.43, x / L))
    city_rows(L * 0.46, L, ((120, 14, 44, 50, 10),), 4.4)
    with at(L * 0.3, 20, 2):
        big_wheel()
    for x in np.arange(L * 0.47, L * 0.62, 92):
        with at(x + R.uniform(-10, 10), 12, 2):
            crane()
    containers(L * 0.46, L * 0.64, 30)
    _works(L * 0.66, L * 0.84)
    for share in (0.52, 0.74):
        with at(L * share, -70):
            freighter()
    for share in (0.17, 0.235, 0.27, 0.35, 0.4, 0.6, 0.88):
        with at(L * share, R.uniform(-190, -90), s=1.2):
            pleasure_boat()
    for xs in ((0, L * 0.455), (L * 0.84, L)):
        scatter([*evergreens()[:3], cherries()[0]], level(2.4), int((xs[1] - xs[0]) / 6), xs, (4, 18), size=(0.9, 1.4))
    for x in np.arange(0, L, 26):
        box('spark', '#ffc880', x, 0, 8, 1, 1, 1)
        lamp(x, -4, 7, '#ffb860', 700, 1.5)


VIEW = dict(slant=(-0.2, 1, -0.035), spp=8, sunlight=MORNING, haze=(0.16, 0.2), deep=0.4, depth=(0, 380))
render = layers(koy=Layer(shore, SCALE, 28, retouch=reflection(SCALE, 26, 0.55), **VIEW))
