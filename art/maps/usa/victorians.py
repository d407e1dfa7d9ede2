"""The wooden row houses of the city on the bay: bay windows, high stoops, and three colours each."""

from maps.kit import *

# Wall, trim, accent.
SCHEMES = [
    ('#8fb4cc', '#f8f4ea', '#2f4f78'),
    ('#efd08a', '#fbf6e8', '#a5573c'),
    ('#e3a5a0', '#fbf3ea', '#7c3448'),
    ('#9dbf9f', '#f7f3e2', '#35604e'),
    ('#efe6d2', '#ffffff', '#54707e'),
    ('#ab9cc6', '#f8f2e6', '#54407a'),
    ('#4f7890', '#f4ecd8', '#d2a24c'),
    ('#e8b184', '#fbf4e4', '#3e6a6c'),
    ('#c9d6d8', '#ffffff', '#9c4040'),
]
SLATES = ['#8a8e9a', '#9a8478', '#7f9094']
FLOOR, CELLAR = 3.1, 2.1


def sash(x, z, w, trim, h=1.85):
    box('plain', trim, x, -0.06, z - 0.1, w + 0.22, 0.06, h + 0.24)
    plate('glass', '#fff', x, -0.08, z, w, h)
    box('plain', trim, x, -0.11, z + h * 0.52, w, 0.03, 0.07)


def cornice(x, w, z, trim, accent, y=0.0):
    """A frieze, brackets, and the ledge that they carry."""
    box('plain', accent, x, y - 0.08, z - 0.55, w, 0.1, 0.55)
    n = round(w / 0.6)
    for i in range(n + 1):
        box('plain', trim, x - w / 2 + w * i / n, y - 0.34, z - 0.42, 0.15, 0.3, 0.42)
    box('plain', trim, x, y - 0.5, z, w + 0.4, 0.9, 0.24)


def bay(x, z, floors, scheme, w=3.5, out=0.85):
    """Three faces of windows that stand out from the wall."""
    wall, trim, accent = scheme
    front, slope = w - 2 * out, out * math.sqrt(2)

    def ring(kind, col, z0, h, grow=0.0):
        a, b = w / 2 + grow, front / 2 + grow / 2
        prism(kind, col, [(x - a, 0), (x - b, -out - grow), (x + b, -out - grow), (x + a, 0)], z0, z0 + h, 'z')

    ring('board', wall, z, floors * FLOOR)
    for f in range(floors + 1):
        ring('plain', trim, z + f * FLOOR - 0.14, 0.22, 0.16)
    sides = ((0, -out, 0, front), (-(w - out) / 2, -out / 2, -45, slope), ((w - out) / 2, -out / 2, 45, slope))
    for f in range(floors):
        for dx, dy, turn, width in sides:
            with at(x + dx, dy, z + f * FLOOR, turn):
                sash(0, 0.8, width - 0.5, trim)
                box('plain', accent, 0, -0.04, 0.2, width - 0.45, 0.04, 0.36)


def stoop(x, scheme):
    """Steps up to a door between two columns."""
    _, trim, accent = scheme
    for i in range(8):
        box(
            'wall',
            '#b8b0a4' if i % 2 else '#a59c90',
            x,
            -3.3 + i * 0.3,
            -3,
            1.5,
            3.3 - i * 0.3,
            3 + CELLAR * (i + 1) / 8,
        )
    door(x, 2.3, 1.0, accent, trim, z=CELLAR)
    for side in (-0.85, 0.85):
        prism(
            'plain',
            trim,
            [(-3.4, -3), (-3.4, 0.9), (-1, CELLAR + 0.8), (0, CELLAR + 0.8), (0, -3)],
            x + side - 0.07,
            x + side + 0.07,
            'x',
        )
        pole('plain', trim, (x + side, -1, CELLAR), (x + side, -1, CELLAR + 2.6), 0.1)
    prism(
        'plain',
        trim,
        [
            (x - 1.15, CELLAR + 2.55),
            (x + 1.15, CELLAR + 2.55),
            (x + 1.15, CELLAR + 2.8),
            (x, CELLAR + 3.35),
            (x - 1.15, CELLAR + 2.8),
        ],
        -1.2,
        0,
    )
    lamp(x, -1.6, CELLAR + 2, '#ffbe74', 30)


def gable(w, d, h, scheme):
    """A pointed front of shingles between white boards, with a little window."""
    wall, trim, accent = scheme
    rise = w * 0.48
    with at(0, -0.7):
        gabled(w, d, h, rise, R.choice(SLATES), mix(wall, accent, 0.25), 0.3)
        for side in (0, w):
            edge = side + (0.3 if side else -0.3)
            prism(
                'plain',
                trim,
                [(edge, h - 0.4), (w / 2, h + rise - 0.15), (w / 2, h + rise + 0.3), (edge, h + 0.05)],
                -0.42,
                -0.3,
            )
        prism(
            'plain',
            accent,
            [(w * 0.37, h + rise * 0.68), (w * 0.63, h + rise * 0.68), (w / 2, h + rise * 0.95)],
            -0.3,
            0,
        )
        for dx in (-0.5, 0.5):
            sash(w / 2 + dx, h + 0.55, 0.7, trim, 1.1)
        pole('plain', trim, (w / 2, -0.35, h + rise), (w / 2, -0.35, h + rise + 1), 0.07, 4, 0.02)
    box('brick', '#9a5a48', w * 0.85, d * 0.4, h, 0.6, 0.9, rise * 0.8)


def turret(x, h, scheme):
    """A round corner tower under a witch's hat."""
    wall, trim, accent = scheme
    lathe('board', wall, [(0.4, CELLAR - 0.9), (1.75, CELLAR), (1.75, h + 1.2)], x, 0.3, n=16)
    for z in np.arange(CELLAR, h, FLOOR):
        lathe('plain', trim, [(1.75, -0.14), (1.9, -0.1), (1.9, 0.1), (1.75, 0.14)], x, 0.3, z, 16)
        for turn in (-45, 0, 45, 90) if z < h - 1 else ():
            with at(x, 0.3, z, turn), at(y=-1.75):
                sash(0, 0.8, 0.8, trim)
    lathe('plain', accent, [(1.8, 0), (1.8, 0.6)], x, 0.3, h + 0.5, 16)
    lathe('roof', R.choice(SLATES), [(1.7, 0), (2.15, 0), (1.1, 1.7), (0.05, 3.7), (0, 4.5)], x, 0.3, h + 1.1, 16)


def _body(w, d, h, scheme):
    wall, trim, _ = scheme
    box('board', wall, w / 2, 0, -4, w - 0.06, d, h + 4)
    box('wall', '#8d8a86', w / 2, 0.2, h, w - 0.3, d - 0.4, 0.05)
    for x in (0.14, w - 0.14):
        box('plain', trim, x, -0.07, 0, 0.22, 0.1, h)
    with at(w, rz=90):
        for z in np.arange(CELLAR, h - 1, FLOOR):
            for y in (2.6, 6.4):
                sash(y, z + 0.8, 0.9, trim)


def victorian(w, style, scheme, floors=2):
    """style: 'gable', 'flat' or 'turret'."""
    wall, trim, accent = scheme
    d, h = 9, CELLAR + floors * FLOOR + 0.6
    _body(w, d, h, scheme)
    box('stone', mix(wall, '#8a8478', 0.5), w / 2, -0.12, -4, w - 0.06, 0.2, 4 + CELLAR)
    box('board', mix(trim, wall, 0.3), w - 2.3, -0.18, 0, 2.5, 0.1, 1.75)
    stoop(1.3, scheme)
    for f in range(1, floors):
        sash(1.3, CELLAR + f * FLOOR + 0.8, 0.95, trim)
    cornice(w / 2, w - 0.2, h, trim, accent)
    if style == 'turret':
        turret(w - 1.7, h, scheme)
        taper('roof', SLATES[0], w / 2, 0, h + 0.2, w, d, 2.4, w * 0.4, d * 0.5)
        return
    bay(w - 2.2, CELLAR, floors, scheme)
    cornice(w - 2.2, 2.4, h, trim, accent, -0.8)
    if style == 'gable':
        gable(w, d, h + 0.2, scheme)
    else:
        box('board', wall, w / 2, 0, h, w - 0.1, 0.25, 0.8)
        prism('plain', trim, arc(w - 2.2, h + 0.2, 1.3, rz=1.0), -0.9, -0.7)
        prism('plain', accent, arc(w - 2.2, h + 0.35, 0.9, rz=0.6), -0.94, -0.9)


def corner_shop(w, scheme, words, cloth, floors=2, face='slab'):
    """Flats with two bays over a shop."""
    _, trim, accent = scheme
    h = 3.9 + floors * FLOOR + 0.6
    _body(w, 9, h, scheme)
    box('wall', accent, w / 2, -0.1, -3, w - 0.1, 0.1, 6.8)
    window(w * 0.38, 0.6, w * 0.62, 1.9, trim, 3, False, 'shop', -0.1)
    door(w * 0.86, 2.4, 1.1, accent, trim, -0.1)
    awning(w / 2, w - 0.6, 2.95, cloth, y=-0.1, drop=0.45)
    board(w / 2, 3.0, w * 0.7, 0.8, words, mix(accent, '#000', 0.3), '#ffe9b8', face, -0.9)
    for x in (w * 0.24, w * 0.76):
        bay(x, 3.95, floors, scheme)
        cornice(x, 2.4, h, trim, accent, -0.8)
    cornice(w / 2, w - 0.2, h, trim, accent)
    lamp(w / 2, -2.2, 2, '#ffcf8a', 70)
