"""The far snow peaks, the walls of the fjord and their waterfall. A metre here is a design unit."""

from maps.fjord.nature import *

# Column and height. The three highest hide the sun.
SUMMITS = (
    *((70, 104), (205, 138), (330, 96), (470, 84), (600, 112), (720, 92), (880, 143), (985, 116)),
    *((1130, 82), (1270, 100), (1390, 88), (1530, 131), (1650, 108), (1790, 80), (1930, 98), (2030, 86)),
)

# Each wall from far to near: its distance, then columns and heights over the water.
WALLS = (
    (900, ((180, 0), (330, 44), (520, 58), (760, 40), (900, 0))),
    (900, ((1330, 0), (1460, 38), (1640, 52), (1800, 30), (2000, 46), (2150, 0))),
    (900, ((2900, 0), (3050, 48), (3250, 34), (3420, 56), (3640, 42), (3760, 0))),
    (900, ((4200, 0), (4380, 50), (4560, 36), (4760, 54), (4950, 44), (5100, 0))),
    (450, ((560, 0), (640, 30), (700, 70), (840, 84), (1000, 66), (1150, 0))),
    (450, ((1640, 0), (1730, 26), (1810, 72), (1960, 82), (2200, 70), (2300, 0))),
    (450, ((2700, 0), (2800, 78), (2980, 84), (3060, 62), (3110, 20), (3190, 0))),
    (450, ((3480, 0), (3570, 34), (3650, 78), (3800, 70), (3950, 0))),
    (450, ((4800, 0), (4900, 30), (4990, 74), (5150, 84), (5330, 66), (5480, 0))),
    (0, ((-190, 0), (-110, 24), (-50, 92), (60, 108), (190, 98), (250, 84), (290, 30), (390, 0))),
    (0, ((830, 0), (930, 20), (1000, 84), (1090, 112), (1230, 104), (1330, 78), (1370, 76), (1395, 26), (1500, 0))),
    (0, ((3740, 0), (3830, 22), (3872, 98), (3960, 102), (4080, 116), (4220, 88), (4310, 36), (4440, 0))),
)
FALL_WALL = (
    *((1960, 0), (2060, 22), (2130, 88), (2260, 116), (2390, 118), (2428, 106), (2440, 92)),
    *((2464, 92), (2478, 108), (2540, 120), (2680, 104), (2780, 76), (2840, 24), (2940, 0)),
)
FALL = dict(left=2420, middle=2452, lip=92)


def peaks(L):
    summits = [(x, 150 + R.uniform(-25, 25), z) for x, z in SUMMITS]
    summits += [(x + R.uniform(40, 90), 50, R.uniform(44, 62)) for x, _ in SUMMITS]

    def height(x, y):
        z = massif(x, y, summits, 1.5, 0.44) * step(-50, -25, y) - 1
        return np.maximum(z + 0.16 * crags(x, y, L, 14, 2) * step(5, 40, z), 26 * step(-50, -20, y) - 3)

    def colour(x, y, z, up, r):
        n = patches(x, y, L, 40, 7, 5)
        c = lerp(lerp('#4f6a48', '#66705c', n), lerp('#484e5c', '#77747a', n), step(18, 46, z + 20 * n))
        snow = step(0.55, 0.63, up + 0.4 * (n - 0.5) + (z - 78) * 0.0022) * step(40, 54, z + 26 * (n - 0.5))
        return lerp(c, '#f4f8ff', snow)

    terrain(L, -50, 200, height, colour, 2640, 320, 'plain')


def _wall(L, away, outline, trees, cleft=lambda x: 0):
    line = skyline(outline, 8)
    highest = max(z for _, z in outline)

    def top(x):
        return line(x) * (
            0.95 + (0.3 * ribs(x, 0 * x, L, 110, away, 5) - 0.16) * step(30, 110, np.abs(x - FALL['middle']))
        )

    def distance(x, z, t):
        scree = np.minimum(z, 4 + 28 * patches(x, z * 2, L, 110, 4, 2))
        dipping = z + 46 * patches(x, z * 0.3, L, 170, 6, 4)
        ledges = 9 * step(0.55, 0.95, dipping / 27 % 1) + 9 * (dipping // 27)
        rough = 105 * ribs(x + 0.2 * z, z * 0.45, L, 150, away) + 0.3 * crags(x, z * 0.45, L, 20, 3) * (
            0.3 + step(0, 8, z - scree)
        )
        brow = 0.42 * line(x) * (1 - np.sqrt(1 - 0.98 * t**4))
        return away + (highest - line(x)) * 0.55 + 0.08 * z + scree + ledges + brow - rough + 16 * cleft(x)

    def woods(x, z):
        return step(85, 20, z) * step(0.2, 0.42, patches(x, z * 2, L, 70, 9))

    def colour(x, y, z, up, r):
        n = patches(x, z, L, 16, 5, 4)
        c = lerp(gneiss(x, z, L, 7), moss(x, z * 3, L, 40), step(0.46, 0.6, up + 0.5 * (n - 0.5) - z * 0.001))
        c = lerp(c, '#2b4634', step(0.46, 0.6, up) * woods(x, z) * (0.5 + 0.5 * r))
        c = lerp(
            c, '#eef3fa', step(0.66, 0.7, up) * step(110, 112, z + 60 * (patches(x + 2 * z, z * 2, L, 9, 2) - 0.65))
        )
        thread = np.abs((x + 7 * patches(x, z, L, 14, 1)) % 528 - 240)
        c = lerp(
            c, '#f0f6fa', step(1.1, 0.3, thread - 0.012 * (90 - z)) * step(0.85, 0.7, z / (line(x) + 1)) * (0.4 + n)
        )
        return lerp(c, '#2c333a', np.maximum(0.75 * cleft(x), step(1.6, 0.6, z)))

    def wooded(x, y, z, up):
        return (up > 0.5) * (z > 1.5) * woods(x, z) * (cleft(x) < 0.1)

    x0, x1 = outline[0][0], outline[-1][0]
    points = rock_wall(x0, x1, top, distance, colour, 1, -1)
    size = 0.33 - away / 7000
    overgrow(trees, points, int((x1 - x0) * (11 - away / 120)), wooded, (size * 0.7, size * 1.2), 0.6)
    return points


def _farm(points):
    """A few houses at the water's edge, which tell how high the walls are."""
    shore = points[(np.abs(points[:, 2] - 2.5) < 1) & (points[:, 3] > 0.5)]
    middle = R.choice(shore)[0]
    for x, y, z, _ in R.choices(shore[np.abs(shore[:, 0] - middle) < 26], k=6):
        box('plain', R.choice(['#f4f0e6', '#f4f0e6', '#b03a2a', '#dba848']), x, y - 7, z - 1, 4, 3, 2.6)
        taper('plain', '#4a4c52', x, y - 7.2, z + 1.6, 4.6, 3.4, 1.4, 4.4)


def fjord_walls(L):
    trees = [spike(1), spike(2, 16, '#2c4e36'), spike(3, 12), puff(1, 10, '#5a803e'), puff(2, 9, '#6f8e46')]
    for away, outline in WALLS:
        points = _wall(L, away, outline, trees)
        if not away:
            _farm(points)
    _farm(_wall(L, 0, FALL_WALL, trees, lambda x: step(26, 10, np.abs(x - FALL['middle']))))


def falling_water(shot, density):
    """Paints the waterfall: strands that spread as they fall over two ledges, and spray at the foot."""
    rows, columns = np.indices(shot['alpha'].shape[:2]) / density
    z = rows.max() - rows - 25
    drop = np.clip(1 - z / (FALL['lip'] * 0.95), 0, 1.2)
    half = 7 + 5 * drop + 2.5 * step(0.3, 0.36, drop) + 3.5 * step(0.64, 0.7, drop)
    across = (columns - FALL['middle'] + FALL['left'] - 1.5 * np.sin(drop * 7)) / half
    strands = patches(across * 10 + 50, z * 0.07, 100, 2.2, 3)
    foam = np.maximum(step(0.1, 0, np.abs(drop - 0.37)), step(0.1, 0, np.abs(drop - 0.71)))
    sheet = step(1.1, 0.55, np.abs(across) + 0.7 * (0.5 - strands)) * step(0, 0.02, drop) * step(-1, 2, z)
    spray = np.exp(-(((columns - 32) / 16) ** 2) - ((z - 3) / np.where(z > 3, 13, 4)) ** 2) * 1.2
    image = 0.4 * step(1.0, 0.3, np.abs(across)) * step(-22, 0, z) * (z < 0) * patches(columns * 0.2, z, 100, 1.5, 5)
    alpha = np.clip(sheet * (0.6 + 0.5 * strands + 0.3 * foam) + spray + image, 0, 1)[..., None]
    shot['alpha'] = alpha
    shot['light'] = lerp((0.3, 0.46, 0.62), (1.0, 1.1, 1.2), strands + 0.4 * foam + spray - 0.1) * alpha
