"""Tokyo from afar: office towers, and the two towers of steel."""

from maps.japan.signs import *
from maps.kit.floodlight import *

CONCRETE = ['#d8d6d0', '#c4c8cc', '#e4ded0', '#b4b8bc', '#cbbba6', '#a89a90', '#e8e8e6']
GLASS = ['#6c94b4', '#82a8c0', '#54789c', '#7ca4a8']
MORNING = dict(sun=(-0.62, -0.6, 0.5), col='#ffeacc')


@kind_of('office')
def _office(s):
    """Like a pane, but lit by tubes."""
    tube = s.blend(s.calc('GREATER_THAN', s.dice[1], 0.55), '#ffd08a', '#d4e8ff')
    s.at_night(s.times(tube, s.calc('LESS_THAN', s.dice[0], 0.42), s.ramp(s.dice[2], 0, 1, 0.25, 0.8)))
    return s.matt(s.times(s.col, s.ramp(s.dice[2], 0, 1, 0.8, 1.2)))


def _storeys(w, d, z, h, wall, pane, fill, floor):
    box('plain', wall, 0, 0, z, w, d, h)
    for turn, x, y, length in ((0, 0, 0, w), (90, w / 2, d / 2, d)):
        n = max(2, int(length / floor))
        with at(x, y, z, turn):
            for i, j in np.ndindex(n, int(h / floor)):
                plate(
                    'office',
                    pane,
                    length * 0.94 * ((i + 0.5) / n - 0.5),
                    -0.06,
                    (j + 0.2) * floor,
                    length * 0.94 / n * fill[0],
                    floor * fill[1],
                )


def high_rise(w, h, floor=3.6):
    """In bands, piers, a grid or all glass; the tall ones step back and carry red lights."""
    glassy = h > 12 * floor and R.random() < 0.5
    wall = R.choice(GLASS if glassy else CONCRETE)
    pane = mix(wall, '#284868', 0.35) if glassy else '#4c647a'
    fill = (0.9, 0.8) if glassy else R.choice([(1, 0.45), (0.55, 0.92), (0.66, 0.55)])
    d, lower = w * 0.8, h * R.choice([1, 1, 0.82, 0.68])
    _storeys(w, d, -floor, lower + floor, wall, pane, fill, floor)
    if lower < h:
        w *= 0.68
        with at(y=d * 0.1):
            _storeys(w, d * 0.7, lower, h - lower, wall, pane, fill, floor)
    if glassy and R.random() < 0.5:
        prism('silvered', wall, [(-w / 2, h), (w / 2, h), (R.choice([-w, w]) / 2, h + w * 0.4)], d * 0.1, d * 0.8)
        return
    box('plain', mix(wall, '#70747a', 0.4), R.uniform(-0.15, 0.15) * w, d * 0.2, h, w * 0.45, d * 0.4, floor)
    for side in (-1, 1) if h > 14 * floor else ():
        box('spark', '#ff2818', side * w * 0.46, d * 0.1, h, floor * 0.3, floor * 0.3, floor * 0.3)


def lattice(radius, heights, colour, bar, sides=4, kind='gilded'):
    """A mast of crossed bars; `radius(z)` and `colour(z)` give its shape and paint."""

    def node(i, z):
        turn = math.tau * (i + 0.62) / sides
        return radius(z) * math.cos(turn), radius(z) * math.sin(turn), z

    for low, high in zip(heights, heights[1:]):
        for i in range(sides):
            pole(kind, colour(low), node(i, low), node(i, high), bar * 1.7, 4)
            for a, b in (
                (node(i, low), node(i + 1, high)),
                (node(i + 1, low), node(i, high)),
                (node(i, high), node(i + 1, high)),
            ):
                pole(kind, colour(low), a, b, bar * 0.7, 3)


def _deck(r, z, h, kind, n):
    lathe(kind, '#f0f0ec', [(r * 0.7, -h * 0.5), (r, 0), (r * 1.08, h), (r * 0.6, h * 1.25), (0, h * 1.25)], z=z, n=n)
    for share in (0.15, 0.58):
        lathe('glow', '#8cb4d0', [(r * 1.05, h * share), (r * 1.09, h * (share + 0.24))], z=z, n=n)


@kind_of('ablaze')
def _ablaze(s):
    """Steel that is lit orange from within."""
    s.at_night(s.times(s.blend(0.7, s.col, '#ff8a24'), s.ramp(s.dice[0], 0, 1, 0.7, 1.3)))
    return s.matt(s.col)


@kind_of('aglow')
def _aglow(s):
    """White steel, lit from violet at the foot to ice blue."""
    s.at_night(s.times(s.blend(s.ramp(s.z, 50, 140), '#9a5cff', '#70d0ff'), s.ramp(s.dice[0], 0, 1, 0.45, 1)))
    return s.matt(s.col)


def red_tower():
    """182 high, in bands of orange and white."""

    def paint_at(z):
        return '#f2efe8' if 92 < z < 104 or 116 < z < 128 else '#e2482a'

    heights = (0, 20, 36, 50, 62, 73, 84, 93, 101, 109, 117, 124, 131, 138, 144)
    lattice(lambda z: 2.2 + 44 * math.exp(-z / 46), heights, paint_at, 0.55, kind='ablaze')
    lattice(lambda z: 2, range(0, 80, 8), lambda z: '#c8c8c4', 0.3, kind='ablaze')
    _deck(13.5, 76, 8, 'gilded', 8)
    _deck(5.4, 134, 4.5, 'gilded', 10)
    for i in range(5):
        pole('ablaze', ('#e2482a', '#f2efe8')[i % 2], (0, 0, 142 + i * 8), (0, 0, 150 + i * 8), 1.5 - i * 0.26)
    box('spark', '#ff2818', 0, -0.5, 181, 1.2, 1, 1.2)


def white_tower():
    """196 high: a slender net of steel round a core, with two saucers."""
    lattice(lambda z: 3.4 + 11 * math.exp(-z / 62), range(0, 154, 7), lambda z: '#e4ecf2', 0.3, 8, 'aglow')
    lathe('plain', '#aab6c2', [(3.6, 0), (2.2, 154)])
    _deck(9.5, 108, 8, 'silvered', 16)
    _deck(6.4, 140, 4.5, 'silvered', 16)
    lathe('aglow', '#e4ecf2', [(2.4, 150), (1.5, 160), (1.2, 188), (2, 190), (2, 192), (0.3, 193), (0.2, 196)])


def city_rows(x0, x1, rows, floor, envelope=lambda x: 1, signs=0.0):
    """Rows of (y, lowest, highest, widest, gap) buildings; `envelope(x)` scales their heights."""
    for y, lowest, highest, widest, gap in rows:
        x = x0 + R.uniform(0, gap)
        while x < x1:
            w, h = (
                widest * R.uniform(0.55, 1),
                max(2 * floor, (lowest + (highest - lowest) * R.random() ** 1.8) * envelope(x)),
            )
            with at(x + w / 2, y + R.uniform(0, widest * 0.5)):
                high_rise(w, h, floor)
                if h < 12 * floor and R.random() < signs:
                    poster(0, 0, h + 1, w * 0.75, R.uniform(5, 8))
                elif 5 * floor < h < 14 * floor and R.random() < signs:
                    upright_sign(w * 0.4, -1, h - 1, 3.2)
            x += w + gap * R.uniform(0.1, 1.9)
