"""High-rises for the far skylines. Each stands on x = 0 to w with its front at y = 0."""

from maps.kit import *

STONES = ['#dccfb6', '#cbb79a', '#e4dfd2', '#b99f86', '#b08a72', '#c5c2ba']
GLASSES = ['#5f87a6', '#7aa5b8', '#4d6a86', '#8ba6bc', '#3f5668']


def _masonry(w, h, col):
    """Piers of stone with ribbons of windows between them."""
    block(w, w * 0.9, h, col, 'plain', 6, bay=5.0, floor=5.5, share=(0.46, 0.72), col=mix(PANE, col, 0.15))
    box('plain', mix(col, '#fff', 0.2), w / 2, -0.4, h, w + 0.8, w * 0.9 + 0.8, 1.2)


def stepped(w, h, col, steps=((1, 0.62), (0.76, 0.22), (0.5, 0.16))):
    """Masonry that steps back as it rises; steps of (share of width, share of height)."""
    z = 0
    for wide, tall in steps:
        with at(w * (1 - wide) / 2, w * (1 - wide) * 0.45, z):
            _masonry(w * wide, h * tall, col)
        z += h * tall


def curtain_wall(w, h, col):
    """Glass that mirrors more sky the higher it is."""
    box('plain', mix(col, '#1c2630', 0.35), w / 2, 0, -6, w, w * 0.9, h + 6)
    for z in np.arange(0, h - 5, 5.0):
        for x, turn, side in ((0, 0, w), (w, 90, w * 0.9)):
            with at(x, rz=turn):
                panes(side, z, z + 5, 7, 5, (0.93, 0.72), mix(col, '#cfe4f2', 0.45 * (z / h) ** 2))


def skyscraper(w, h, stone=0.5):
    """Any tower; `stone` is the chance of masonry."""
    if R.random() > stone:
        col = R.choice(GLASSES)
        curtain_wall(w, h, col)
        if h > w * 2.5 and R.random() < 0.2:
            prism('plain', mix(col, '#cfe4f2', 0.4), [(0, h), (w, h), (R.choice([0, w]), h + w * 0.45)], 0, w * 0.9)
        else:
            box('plain', '#a9b0b4', w / 2, w * 0.2, h, w * 0.6, w * 0.5, 4)
    elif h > w * 2 and R.random() < 0.7:
        stepped(w, h, R.choice(STONES))
        if R.random() < 0.25:
            taper(
                'plain',
                R.choice(['#6fa594', '#8a8f96', '#c9a85a']),
                w / 2,
                w * 0.22,
                h + 1,
                w * 0.5,
                w * 0.45,
                w * 0.55,
            )
            lamp(w / 2, -w * 0.1, h + w * 0.2, '#ffe2b0', w * w * 5, 3)
    else:
        _masonry(w, h, R.choice(STONES))
        box('plain', '#9c968c', w * R.uniform(0.3, 0.7), w * 0.3, h, w * 0.3, w * 0.3, 5)
    if h > w * 4:
        beacon(w / 2, 0, h + 2, 2)


def water_tower(h, col, words=None):
    """A round tank on four braced legs, round the origin."""
    r = h * 0.17
    for i in range(3):
        low, high = ((r * (1.25 - 0.12 * k), h * 0.24 * k) for k in (i, i + 1))
        for side in (-1, 1):
            for y in (-0.7, 0.7):
                pole(
                    'plain',
                    col,
                    (side * low[0], y * low[0], low[1]),
                    (side * high[0], y * high[0], high[1]),
                    h * 0.009,
                    4,
                )
            pole(
                'plain',
                col,
                (side * low[0], -0.7 * low[0], low[1]),
                (-side * high[0], -0.7 * high[0], high[1]),
                h * 0.004,
                3,
            )
    pole('plain', col, (0, 0, 0), (0, 0, h * 0.7), h * 0.016)
    lathe('wall', col, [(0, h * 0.62), (r * 0.7, h * 0.65), (r, h * 0.72), (r, h * 0.92)], n=18)
    lathe('wall', mix(col, '#a5402f', 0.85), [(r * 1.1, h * 0.91), (0, h * 1.03)], n=18)
    if words:
        text('plain', '#27405e', words, r * 0.2, -r * 1.02, h * 0.78, h * 0.075, 'narrow', w=r * 1.5)
        lamp(0, -r * 2.2, h * 0.7, '#fff0d0', h * h * 0.5, 1)
