"""What the city on the bay and the view from its bridge share: white houses on hills, the towers, a long bridge."""

from maps.kit import *
from maps.usa.towers import skyscraper

PASTELS = ['#f6f0e2', '#f6f0e2', '#f2e4c8', '#ecd2b0', '#e6bcac', '#c4d6dc', '#dfe2d2', '#efdca0', '#b9cdb8']


def row_houses(n=18, **windows):
    """Models of small flat-roofed houses, a few with tiles."""

    def house():
        w, h, col = R.uniform(7, 11), R.choice([6.6, 6.6, 9.6]), R.choice(PASTELS)
        with at(-w / 2):
            block(w, 10, h, col, cellar=8, **windows)
            with at(w * 0.5, -0.9, 2.6):
                block(w * 0.42, 1, h - 2.9, mix(col, '#fff', 0.35), bay=1.6, share=(0.6, 0.55))
            box('plain', mix(col, '#fff', 0.5), w / 2, -0.5, h, w + 0.4, 0.8, 0.4)
            if R.random() < 0.3:
                taper('roof', R.choice(['#b5654a', '#6a6670']), w / 2, -0.4, h + 0.4, w + 0.6, 10.8, 2.2, w * 0.5, 1)
            else:
                box('plain', '#a29c96', w / 2, 0.3, h, w - 0.3, 9.5, 0.1)

    return [model(house) for _ in range(n)]


def pyramid(h):
    """The white needle that crowns the skyline."""
    w = h * 0.2
    taper('plain', '#f2eee4', 0, 0, 0, w, w, h)
    for z in np.arange(h * 0.06, h * 0.76, h / 42):
        k = 1 - (z + h / 200) / h
        for i in range(4):
            plate('pane', '#7a8898', (i - 1.5) * w * k * 0.22, w * (1 - k) / 2 - 0.5, z, w * k * 0.2, h / 100)
    lamp(0, w * 0.2, h * 0.86, '#fff2d8', h * h * 0.12, h * 0.02)
    beacon(0, w / 2, h, h * 0.012)


def financial_district(width, tallest):
    """Towers round x = 0."""
    for row in range(3):
        x = -width / 2 + row * 11
        while x < width / 2 - 30:
            w = R.uniform(26, 42)
            swell = math.cos(math.pi * x / width) ** 1.5
            with at(x, 130 - row * 60):
                skyscraper(w, tallest * R.uniform(0.5, 0.95) * (0.22 + 0.62 * swell) * (1 - row * 0.17), stone=0.6)
            x += w + R.uniform(2, 16)
    with at(-width * 0.16, -40):
        pyramid(tallest)
    with at(width * 0.14, 100):
        profile = [(tallest * 0.085 * (1 - (i / 30) ** 4 * 0.5), tallest * 0.96 * i / 30) for i in range(31)]
        lathe('plain', '#c4d4dc', profile, n=12)
        for r, z in profile[:-1]:
            for turn in range(-90, 91, 30):
                with at(rz=turn):
                    plate('pane', '#8fb0c6', 0, -r, z, r * 0.48, tallest * 0.022)


def lookout(h):
    """A fluted white column on a hill."""
    r = h * 0.13
    box('wall', '#f2ecdc', 0, -r * 1.8, -h * 0.3, r * 4, r * 3.6, h * 0.45)
    lathe('wall', '#f6f0e0', [(r * 1.08, 0), (r, h * 0.86), (r * 0.82, h * 0.87), (r * 0.82, h), (0, h)], n=16)
    for turn in range(-90, 91, 30):
        with at(rz=turn):
            plate('pane', '#3a4450', 0, -r * 1.03, h * 0.73, r * 0.27, h * 0.1)
            box('plain', '#fbf6e8', r * 0.27, -r * 1.1, 0, r * 0.1, r * 0.2, h * 0.7)
    lamp(-r, -r * 4.5, h * 0.45, '#ffe2b0', h * h * 5, r)


def _portal_tower(h, deck, col, leg, gap):
    """Two stepped legs tied by struts. It is turned a little, so that its openings show."""
    with at(rz=-32):
        for side in (-gap, gap):
            for top, k in ((0.45, 1), (0.66, 0.88), (0.84, 0.76), (1, 0.64)):
                box('plain', col, side, -leg * k / 2, 0, leg * k, leg * k, h * top)
            beacon(side, -leg / 2, h, leg * 0.45)
        for t in (0.45, 0.66, 0.84, 0.985):
            box('plain', col, 0, -leg * 0.25, h * (t - 0.05), gap * 2, leg * 0.5, h * 0.05)
        for side in (-gap, gap):
            pole('plain', col, (side, 0, h * 0.05), (-side, 0, deck * 0.9), leg * 0.2, 4)
        box('wall', '#bdb6a6', 0, -leg, -2, gap * 2 + leg * 2.2, leg * 2, h * 0.055)
    for z in (deck * 1.3, h * 0.7):
        lamp(0, -h * 0.2, z, '#ffb070', h * h * 1.5, h * 0.04)


def suspension_bridge(piers, h, deck, col, wire):
    """piers: x of the first anchor, the towers, and the last anchor. wire: the radius of a hanger."""
    gap, left, right = h * 0.07, piers[0], piers[-1]
    tops = [(x, deck if x in (left, right) else h * 0.99) for x in piers]
    for x in piers[1:-1]:
        with at(x):
            _portal_tower(h, deck, col, h * 0.05, gap)
    for (xa, za), (xb, zb) in zip(tops, tops[1:]):
        for side in (-1, 1):
            dx, y = side * gap * 0.85, -side * gap * 0.53
            sag = (h - deck) * (0.94 if za == zb else 0.14)
            cable = sagging((xa + dx, y, za), (xb + dx, y, zb), sag, round((xb - xa) / (h * 0.075)))
            line('plain', col, cable, wire * 3.2)
            for p in cable[1:-1] if side > 0 else ():
                pole('plain', col, p, (p.x, y, deck), wire, 3)
    depth = h * 0.04
    for z in (deck, deck - depth):
        box('plain', col, (left + right) / 2, -gap * 0.6, z, right - left, gap * 1.2, depth * 0.32)
    stations = np.arange(left, right, depth)
    line('plain', col, [(x, -gap * 0.6, deck - depth * (i % 2)) for i, x in enumerate(stations)], wire * 1.5, 3)
    for x in stations[::4]:
        plate('spark', '#ffc070', x, -gap * 0.7, deck + depth * 0.5, wire * 4, wire * 4)


def headland(x, y, z, up, r, L):
    """Golden grass, dark scrub in the folds, brown cliffs."""
    c = lerp('#c2aa68', '#8c9656', step(0.2, 0.8, patches(x, y, L, 260, 5, 5)))
    c = lerp(c, '#4f6a42', step(0.5, 0.75, patches(x, y, L, 60, 8, 5) + 0.2 * r - 0.1) * 0.8)
    return lerp(c, '#96765c', step(0.72, 0.55, up))
