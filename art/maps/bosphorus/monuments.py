"""Mosques, towers, palaces and ferries. Each stands round x = 0 with its front at y = 0, on a deep footing."""

from maps.kit import *
from maps.kit.floodlight import *

STONE, MARBLE, LEAD, GOLD, TILE, DARK = '#d6ccb8', '#efe9dc', '#7f8c9a', '#e0b850', '#b4593a', '#38404a'


def arched(x, y, z, w, h, kind='plain', col=DARK):
    face(kind, col, *((a, y, b) for a, b in [(x + w / 2, z), *arc(x, z + h - w / 2, w / 2, n=4), (x - w / 2, z)]))


def arcade(x, y, z, w, h, pitch, kind='plain', col=DARK):
    n = max(1, int(w / pitch))
    for i in range(n):
        arched(x + w * ((i + 0.5) / n - 0.5), y - 0.08, z, pitch * 0.48, h, kind, col)


def around(x, y, radius, n):
    """Frames on the near half of a circle, each facing outwards."""
    for i in range(n):
        with at(x, y, rz=180 * (i + 0.5) / n - 90), at(0, -radius):
            yield


def dome(x, y, z, r, wall=STONE, flat=0.78):
    """Lead over a drum of windows, with a gilt finial."""
    drum = r * 0.3
    lathe('gilded', wall, [(r * 1.05, -r), (r * 1.05, drum), (r * 1.1, drum), (r, drum + 0.3)], x, y, z, 20)
    lathe('gilded', LEAD, arc(0, drum, r, 0, 90, 7, r * flat), x, y, z, 20)
    pole('gilded', GOLD, (x, y, z + drum + r * flat), (x, y, z + drum + r * (flat + 0.36)), r * 0.035, 4, 0.05)
    for _ in around(x, y, r * 1.07, 10 if r > 5 else 0):
        arched(0, 0, z + drum * 0.12, r * 0.14, drum * 0.7)


def minaret(x, y, h, galleries=2, col=MARBLE):
    r = 0.55 + h * 0.014
    lathe('gilded', col, [(r * 1.6, -12), (r * 1.6, h * 0.2), (r, h * 0.27), (r * 0.78, h * 0.82)], x, y)
    lathe('gilded', '#66727f', [(r * 0.92, h * 0.82), (0.08, h * 0.98), (0.05, h)], x, y)
    for i in range(galleries):
        z = h * (0.71 - 0.135 * i)
        lathe('gilded', col, [(r * 0.8, -2), (r * 1.65, -0.3), (r * 1.65, 0.7), (0, 0.7)], x, y, z)
        lathe('lampglass', '#f4e6c4', [(r * 1.7, 0.3), (r * 1.7, 0.8)], x, y, z)


def mosque(r=12.0, minarets=((-2.5, 2), (2.5, 2)), wall=STONE, tall=5.0):
    """Domes that fall in steps from the great one, whose radius is r. A minaret is (place in radii, galleries)."""
    mid = r * 2
    for w, z0, z1 in ((4.3, -1.5, 0.85), (3.2, 0.85, 1.3), (2.2, 1.3, 1.95)):
        y = mid - w * r * 0.46
        box('gilded', wall, 0, y, z0 * r, w * r, w * r * 0.92, (z1 - z0) * r)
        box('gilded', LEAD, 0, y - 0.4, z1 * r, w * r + 0.8, w * r * 0.92, 0.45)
        arcade(0, y, (z1 - 0.34) * r, w * r * 0.94, r * 0.24, r * 0.26, 'pane')
    arcade(0, mid - 1.98 * r, r * 0.04, r * 4.1, r * 0.38, r * 0.46)
    for x in np.linspace(-2.07, 2.07, 4) * r:
        box('gilded', wall, x, mid - 2.1 * r, -r, r * 0.16, r * 0.2, r * 1.95)
    dome(0, mid, r * 1.98, r, wall)
    for dx, dy in ((-1.05, 0), (1.05, 0), (0, -1.05)):
        dome(dx * r, mid + dy * r, r * 1.32, r * 0.64, wall, 0.7)
    for side in (-1, 1):
        dome(side * r * 1.05, mid - r * 1.05, r * 2.02, r * 0.19, wall, 1.1)
        dome(side * r * 1.72, mid - r * 1.5, r * 0.92, r * 0.38, wall)
        dome(side * r * 0.85, mid - r * 1.65, r * 0.9, r * 0.3, wall)
    court = min(place for place, _ in minarets)
    if court < -3:
        w = (-court - 2.15) * r
        box('gilded', wall, court * r + w / 2, r * 0.3, -r * 1.5, w, r * 3, r * 2.1)
        arcade(court * r + w / 2, r * 0.3, r * 0.1, w, r * 0.34, r * 0.42)
        for x in np.arange(court * r + r * 0.35, -2.2 * r, r * 0.46):
            dome(x, r * 0.6, r * 0.62, r * 0.2, wall)
    for i, (place, galleries) in enumerate(minarets):
        minaret(place * r, r * (0.1 + i % 2 * 1.2), r * tall * (0.76 + 0.08 * galleries), galleries)


def small_mosque(r=6.0, minarets=(-1.6,), wall=STONE, tall=5.6):
    """One dome on a cube with a great arch of windows."""
    box('gilded', wall, 0, 0, -8, r * 2.3, r * 2.3, 8 + r * 1.9)
    arched(0, -0.05, 0.5, r * 1.7, r * 1.75, 'gilded', mix(wall, '#6a6254', 0.35))
    for z in (0.2, 0.85):
        arcade(0, -0.05, r * z, r * 1.45, r * 0.5, r * 0.45, 'pane')
    dome(0, r * 1.15, r * 1.9, r, wall)
    for side in (-1, 1):
        lathe('gilded', wall, [(r * 0.17, 0), (r * 0.17, r * 2.2), (0, r * 2.55)], side * r * 1.12, 0, n=8)
    for place in minarets:
        minaret(place * r, r * 0.6, r * tall, 1)


def old_basilica():
    """A low dome between huge buttresses, in faded rose."""
    rose = '#d9a088'
    mosque(15, ((-2.9, 1), (-2.3, 1), (2.4, 1), (3, 1)), rose, 4.7)
    for side in (-1, 1):
        prism(
            'gilded',
            '#dcb898',
            [(-3, -10), (-3, 19), (5, 27), (16, 28), (16, -10)],
            side * 13 - 3.4,
            side * 13 + 3.4,
            'x',
        )
        arched(side * 13, -3.1, 9, 2.6, 7)


def watch_tower():
    """The round stone tower over the harbour quarter, with a gallery under a pointed cap."""
    lathe(
        'gilded',
        '#c4b092',
        [(8, -12), (7.6, 36), (8.2, 36.5), (7.7, 37), (7.7, 43), (9, 44), (9, 45), (6.6, 45), (6.6, 50)],
        0,
        8,
        n=20,
    )
    lathe('gilded', '#66727f', [(7.6, 49.6), (0.3, 62), (0.1, 65)], 0, 8, n=20)
    for radius, z, w, h, n in (
        (7.8, 37.8, 2.1, 4.4, 7),
        (6.7, 45.8, 1.4, 2.8, 7),
        (7.8, 31, 1.1, 2.2, 7),
        (7.95, 20, 0.8, 2, 3),
    ):
        for _ in around(0, 8, radius, n):
            arched(0, -0.05, z, w, h, 'pane')


def wing(x, y, w, floors, wall=MARBLE, roof=LEAD, storey=5.0, d=16):
    """A wing of a palace: rows of tall windows between cornices."""
    box('gilded', wall, x, y, -8, w, d, 8 + floors * storey)
    for floor in range(floors):
        arcade(x, y, (floor + 0.22) * storey, w - 1, storey * 0.58, storey * 0.62, 'pane', '#4a5866')
        box('gilded', mix(wall, '#ffffff', 0.4), x, y - 0.4, (floor + 1) * storey - 0.4, w + 0.8, d, 0.5)
    taper('wall', roof, x, y, floors * storey, w, d, 3, max(w - d, 0))


def palace(w=190.0):
    """White marble along the quay, with a high hall in the middle."""
    wing(0, 4, w, 2, storey=6)
    for share, wide, floors in ((0, 0.19, 4), (-0.26, 0.1, 3), (0.26, 0.1, 3), (-0.46, 0.08, 2), (0.46, 0.08, 2)):
        storey = 6.6 if floors == 2 else 5.4
        wing(share * w, 0, wide * w, floors, storey=storey)
        half = wide * w * 0.3
        prism(
            'gilded',
            MARBLE,
            [(share * w + dx, floors * storey + dz) for dx, dz in ((-half, 0), (half, 0), (0, 3.4))],
            -0.5,
            2,
        )
        for x in np.linspace(-half, half, 6):
            pole('gilded', '#fffaf0', (share * w + x, -1, 0), (share * w + x, -1, floors * storey), 0.4)


def square_tower(x, y, w, floors, wall=MARBLE, cap=9.0):
    wing(x, y, w, floors, wall, d=w)
    taper('gilded', '#66727f', x, y - 0.4, floors * 5, w + 0.8, w + 0.8, cap)


def barracks(w=150.0, wall=MARBLE):
    """A long front with a pointed tower at each end."""
    wing(0, 2, w, 3, wall, TILE, 4.6)
    wing(0, 0, 22, 4, wall, TILE, 4.6)
    for side in (-1, 1):
        square_tower(side * w / 2, 0, 7.5, 6, wall, 11)
    flag(0, 6, 20, 12, 4)


def terminus():
    """The railway station on the water: sandstone, a steep slate roof, two round turrets and a clock."""
    sand = '#d2b484'
    wing(0, 2, 62, 4, sand, storey=5.2)
    taper('gilded', '#56606e', 0, 2, 21, 62, 16, 10, 54, 3)
    prism('gilded', sand, [(-6, 20), (6, 20), (6, 26), (0, 31), (-6, 26)], 1, 6)
    prism('glow', '#fff6dc', arc(0, 25, 2.1, 0, 360, 14), 0.8, 1)
    for side in (-1, 1):
        lathe('gilded', sand, [(5, -4), (5, 26), (5.6, 26.6)], side * 31, 3, n=14)
        lathe('gilded', '#56606e', [(5.6, 26.6), (2.6, 32), (0.1, 40)], side * 31, 3, n=14)
        for _ in around(side * 31, 3, 5.05, 3):
            for floor in range(5):
                arched(0, 0, 1.2 + floor * 5, 1.5, 3, 'pane')


def flag(x, y, z, h, size):
    """Red, with a white crescent and star."""
    pole('plain', MARBLE, (x, y, z - 6), (x, y, z + h), 0.05 * size, 5)
    with at(x, y, z + h - size, s=size):
        edge = [(1.5 * t, 0.05 * math.sin(t * 7) - 0.08 * t) for t in np.linspace(0, 1, 10)]
        prism('mirror', '#dc2028', [*edge, *((a, b + 1) for a, b in edge[::-1])], 0, 0.01)
        prism('mirror', '#ffffff', arc(0.52, 0.48, 0.26, 0, 360, 16), -0.01, 0)
        prism('mirror', '#dc2028', arc(0.59, 0.48, 0.21, 0, 360, 16), -0.02, 0)
        star = [arc(0.84, 0.47, (0.13, 0.05)[i % 2], 180, 540, 10)[i] for i in range(10)]
        prism('mirror', '#ffffff', star, -0.03, 0)


def battlement(a, b, h, col='#b8a88c'):
    """A wall with merlons between two points of the ground."""
    a, b = Vector(a), Vector(b)
    n = max(1, round(abs(b.x - a.x) / 2.6))
    for i in range(n):
        p, w = a.lerp(b, (i + 0.5) / n), abs(b.x - a.x) / n
        box('rampart', col, p.x, p.y, p.z - 8, w, 3, h + 8)
        box('rampart', col, p.x, p.y, p.z + h, w * 0.55, 0.8, 1.4)


def bastion(x, y, z, r, h, col='#b8a88c'):
    lathe('rampart', col, [(r * 1.05, -10), (r, h - 1.5), (r * 1.04, h - 1.2), (r * 1.04, h), (0, h)], x, y, z, 20)
    for _ in around(x, y, r * 1.04, int(r * 1.2)):
        box('rampart', col, 0, 0, z + h, 1.4, 0.8, 1.5)
    for _ in around(x, y, r * 1.04, 3):
        arched(0, 0, z + h * R.uniform(0.4, 0.75), 0.8, 1.8)


@kind_of('rampart')
def _rampart(s):
    """Rubble stone, floodlit at night."""
    colour = s.times(s.col, s.mottle(7, 0.72, 1.12, 2, (1, 1, 0.4)), s.mottle(0.7, 0.72, 1.18, 1, (0.7, 0.7, 1.6)))
    s.at_night(s.times(s.blend(1.0, colour, '#ffa850', 'MULTIPLY'), s.mottle(12, 0.12, 0.6, 0)))
    return s.matt(colour)


def ferry():
    """The white city ferry with its yellow funnel."""
    prism('silvered', MARBLE, [(-22, -0.5), (21, -0.5), (25, 3.2), (-24, 2.6)], 0, 9)
    box('plain', '#24282c', -0.5, -0.1, -0.5, 44, 0.2, 1.2)
    for x, w, z in ((-1, 38, 2.6), (-1, 31, 5.1), (9, 6, 7.6)):
        box('plain', MARBLE, x, 0.4, z, w, 8, 2.5)
        box('plain', '#d9a62e', x, -0.1, z + 2.3, w + 3, 9, 0.28)
        for u in np.arange(1.2 - w / 2, w / 2 - 0.6, 1.7):
            plate('cabin', '#34424e', x + u, 0.3, z + 0.9, 1.2, 1)
    lathe('plain', '#e8b428', [(1.5, 7.6), (1.4, 12)], -1, 4)
    lathe('plain', '#24282c', [(1.45, 12), (1.4, 13)], -1, 4)
    for x in (14, -15):
        pole('plain', MARBLE, (x, 4, 7), (x - 0.6, 4, 15), 0.16)


@kind_of('cabin')
def _cabin(s):
    s.at_night(s.blend(s.dice[0], '#ffc878', '#fff0c8'))
    return s.matt(s.col)


def suspension_bridge(span, h, deck, light):
    """Far off and from the side. Its cables carry lights of that colour."""
    box('plain', '#c4ccd2', 0, 0, deck, span * 1.5, 4, h * 0.035)
    plate('glow', '#ffd9a0', 0, -0.1, deck + h * 0.035, span * 1.5, h * 0.008)
    main = sagging((-span / 2, 0, h), (span / 2, 0, h), h - deck - 3, 36)
    line('festive', light, main, h * 0.011)
    for p in main:
        pole('festive', light, p, (p.x, 0, deck), h * 0.003, 3)
    for side in (-1, 1):
        box('silvered', '#dfe4e8', side * span / 2, -1, -2, h * 0.05, 4, h + 3)
        pole('festive', light, (side * span / 2, 0, h), (side * span * 0.75, 0, deck), h * 0.011)


@kind_of('festive')
def _festive(s):
    """Grey steel by day, its own colour at night."""
    s.at_night(s.times(s.col, 1.4))
    return s.matt('#e8ecf0')
