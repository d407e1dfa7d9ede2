"""The Asian shore: the railway terminus, piers under mosques, wooden mansions below woods, the tower in the sea."""

from maps.bosphorus.city import *

CHALK, SEA_LEAD = '#f8fcff', '#4f6c8c'


def waterfront(L):
    outline = ((180, 0), (330, 8), (700, 24), (1050, 30), (1400, 24), (1800, 44), (2150, 24), (2450, 42), (2800, 26))
    land = Hills(L, 1.6, (*outline, (3250, 24), (3600, 38), (3950, 34), (4250, 40), (4520, 20), (4720, 0)))
    with land.site(430, 0, 38, 24, 1.15):
        terminus()
    with land.site(820, 80, 78, 22, lift=3):
        barracks(150, '#e6cf9c')
    for column, y, r, lift in ((1180, 8, 10.5, 0), (1480, 90, 12, 2), (2720, 84, 11.5, 2), (3620, 8, 11, 0)):
        with land.site(column, y, r * 2.6, r * 4, lift=lift):
            mosque(r, ((-2.4, 2), (2.5, 2)), tall=5.4)
    for column, y in ((620, 30), (1720, 2), (2290, 0), (3160, 50), (4330, 2)):
        with land.site(column, y, 12, 18, lift=y / 16):
            small_mosque(7.5, R.choice([(-1.6,), (-1.6, 1.6)]), MARBLE)
    with land.site(2500, 1, 38, 22):
        palace(74)
    with land.site(3300, 2, 64, 22):
        barracks(120)
    for column in (1900, 4150):
        with land.site(column, 120, 2, 2):
            flag(0, 0, 0, 42, 11)
    for first, last in ((1780, 2230), (2620, 3120), (3720, 4270)):
        land.mansions(first, last)
    with land.site(4450, 6, 24, 16):
        battlement((-22, 0, 0), (22, 0, 0), 7)
        for x, y, r, h in ((-22, 1, 3.6, 11), (22, 1, 3.6, 11), (2, 10, 6, 20)):
            bastion(x, y, 0, r, h)
    land.moor((640, 1050, 1330, 2380, 3480), (300, 900, 1600, 1630, 2000, 2700, 2950, 3850, 4100, 4600, 4950))
    land.mole(220, 90)
    land.settle(
        quarters(
            (
                (200, 0.2),
                (500, 1),
                (1550, 1.1),
                (1850, 0.2),
                (2250, 0.6),
                (2500, 0.15),
                (2800, 0.8),
                (3300, 0.2),
                (3600, 0.8),
                (4000, 0.25),
                (4700, 0.1),
            )
        )
    )


def ridge(L):
    """Two high hills, one with a great mosque and one with the television tower."""
    outline = ((50, 0), (220, 40), (480, 62), (680, 48), (860, 54), (1000, 46), (1150, 56), (1330, 30), (1490, 0))
    land = Hills(L, 0.55, outline, 500, False)
    with land.site(480, 440, 70, 80, lift=6):
        mosque(17, ((-4.4, 2), (-4.0, 2), (-2.6, 3), (-2.2, 3), (2.4, 3), (2.8, 3)), MARBLE)
    with land.site(840, 460, 8):
        lathe('silvered', '#e4e8ec', [(6, -20), (3.6, 44), (7.5, 56), (8.5, 68), (5, 80), (1.4, 86), (0.4, 108)], n=12)
        for z in (57, 63, 69):
            lathe('festive', '#ff5a6a', [(8.7, z), (8.7, z + 2)], n=12)
    for column in (1110, 1140, 1180):
        with land.site(column, 470, 2):
            pole('plain', '#c8685a', (0, 0, 0), (0, 0, R.uniform(50, 70)), 1.8, 4, 0.4)
    land.settle(quarters(((100, 0.2), (480, 0.4), (700, 1), (860, 0.5), (1000, 1), (1490, 0.3))), 1.1, 12)


def _whitewashed(x, y, w, d, floors, storey):
    box('silvered', CHALK, x, y, 0, w, d, floors * storey)
    for floor in range(floors):
        arcade(x, y, (floor + 0.25) * storey, w - 1.5, storey * 0.52, 2.2, 'cabin', '#34465a')
        box('silvered', '#c4ccd4', x, y - 0.35, (floor + 1) * storey - 0.35, w + 0.7, d, 0.4)
    for side in (-1, 1):
        box('silvered', '#d4dae0', x + side * (w / 2 - 0.25), y - 0.15, 0, 0.7, 0.8, floors * storey)


def _softly_lit(shot, density):
    """Under the full floodlight white walls would burn out."""
    shot['lit'] *= 0.5
    reflection(4, 10)(shot, density)


def sea_tower(L):
    """A house with a lantern tower on a reef: white and blue, and cold light at night, before a warm shore."""
    stones = [rock(i, 1.7, '#4c4c4a') for i in range(3)]
    with at(L / 2 - 1):
        box('stone', '#8a8a86', 0, 0, -1, 46, 18, 2.8)
        for _ in range(50):
            plant(stones, R.uniform(-25, 25), R.uniform(-2, 0), -0.7, (0.5, 1.1))
        with at(z=1.8):
            _whitewashed(-5, 4, 24, 11, 1, 5.2)
            taper('wall', SEA_LEAD, -5, 3.6, 5.3, 25, 11.8, 3, 14)
            _whitewashed(7, 3, 8, 8, 3, 4.3)
            box('silvered', CHALK, 7, 2, 12.9, 10, 10, 0.4)
            rail(2, 12, 13.3, 2, 1, gap=0.6)
            lathe('silvered', CHALK, [(3.2, 13), (3.2, 18), (3.8, 18.3)], 7, 7, n=8)
            for _ in around(7, 7, 3.2, 4):
                arched(0, 0, 14, 1.3, 3.2, 'cabin')
            lathe('silvered', SEA_LEAD, [(3.8, 18.3), (3.1, 20.2), (1.4, 21.6), (0.5, 22.6), (0.15, 25)], 7, 7, n=16)
            flag(7, 7, 24, 6.5, 2.2)
            lathe('plain', MARBLE, [(0.7, 0), (0.5, 6), (0.9, 6.2)], 19, 3)
            lathe('lampglass', '#ff6a50', [(0.5, 6.2), (0.5, 7), (0, 7.6)], 19, 3)
            for x in (-20, -8, 14):
                lamp_post(x, 1, 3)


render = layers(
    asyO=shore(waterfront),
    asyU=far(ridge, 0.55, 0.42),
    kiz=Layer(
        sea_tower,
        4,
        10,
        (-0.25, 1, -0.05),
        24,
        look=dict(warm='#ffffff'),
        retouch=_softly_lit,
        **{**LIGHT, 'sunlight': {**LIGHT['sunlight'], 'col': '#fff4e6'}},
    ),
)
