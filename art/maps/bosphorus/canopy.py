"""The wave of steel and glass that roofs the road outside the tunnel, in design units. The mouth is on its right."""

from maps.kit import *
from maps.kit.develop import radiant_night
from maps.kit.passage import FRONT

PER_METRE = 22
MARGIN, REACH, POSTS = 10, 880, 8
PANES = 3  # from post to post
STEEL, SHADE = '#a8c0d2', '#74899a'
# The beam's face from its upper edge down: (towards the viewer, share of its depth).
SECTION = [(10, 0), (0, 0.03), (-7, 0.16), (-10, 0.36), (-10, 0.62), (-6, 0.86), (2, 1)]
SILL = 33  # the glass stands on a rail at this height


def _outward(x):
    """The share of the way out from the mouth."""
    return np.clip((MARGIN + REACH - np.asarray(x, float)) / REACH, 0, 1)


def _roof(x):
    """The upper edge of the beam."""
    t = _outward(x)
    return 160 - 86 * t**1.6 + 10 * np.sin(2.2 * np.pi * t) * (1 - t)


def _depth(x):
    return 13 + 6 * (1 - _outward(x))


def _under(x):
    return float(_roof(x) - _depth(x))


def _along(kind, col, section, x0, x1, step=11):
    """A strip through points (y, height), each given for an x."""
    xs = np.linspace(x0, x1, max(2, round((x1 - x0) / step) + 1))
    for a, b in zip(xs, xs[1:]):
        for (ya, za), (yb, zb) in zip(section, section[1:]):
            face(kind, col, (a, yb, zb(a)), (b, yb, zb(b)), (b, ya, za(b)), (a, ya, za(a)))


def _beam():
    def row(share):
        return lambda x: float(_roof(x) - share * _depth(x))

    rows = [(y, row(share)) for y, share in SECTION]
    end, mouth = MARGIN - 5, 2 * MARGIN + REACH
    _along('wall', STEEL, rows[:4], end, mouth)
    _along('wall', mix(STEEL, SHADE, 0.25), rows[3:5], end, mouth)
    _along('wall', SHADE, rows[4:], end, mouth)
    # Its plates are joined at the ribs.
    for i in range(1, 28):
        x = MARGIN + REACH * i / 28
        wide = 0.7 if i % 2 else 1.8
        _along('metal', mix(SHADE, '#2c343c', 0.5 if i % 2 else 0.2), [(y - 0.5, z) for y, z in rows[1:]], x, x + wide)
    prism('wall', SHADE, [(y, row(share)(end)) for y, share in SECTION], end - 1, end, 'x')


def _posts():
    """The outermost carries the free end, and is the stoutest."""
    for i in range(1, POSTS + 1):
        last = i == POSTS
        x = MARGIN + REACH * (1 - i / POSTS)
        top, r = _under(x), 4.2 if last else 2
        pole('paint', STEEL, (x, 3, 0), (x, 3, top - 8), r, 12, 0.8 * r)
        for side in (-1, 1):
            head = x + side * (5 if last else 9)
            pole('paint', STEEL, (x, 3, top - 14), (head, 3, _under(head) + 2), 0.5 * r, 8)
        lathe('wall', '#8d9499', [(r + 3.6, -1), (r + 3.6, 3), (r + 0.8, 5.5), (0, 5.5)], x, 3, n=12)


def _glazing():
    middle = MARGIN + REACH / 2
    for z, h, dark in ((SILL - 3, 3, 0.4), (SILL + 30, 1, 0)):
        box('metal', mix(STEEL, SHADE, dark), middle, 4, z, REACH, 2, h)
    for i in range(PANES * POSTS):
        if i % PANES:
            x = MARGIN + REACH * i / (PANES * POSTS)
            box('metal', mix(STEEL, SHADE, 0.4), x, 4, SILL, 1.1, 1.5, _under(x) - SILL)


def _panes(shot, density):
    """Clear glass: little more than the slanting light that each pane mirrors."""
    h, w = shot['alpha'].shape[:2]
    x = (np.arange(w) + 0.5)[None, :] / density
    z = (h - np.arange(h) - 0.5)[:, None] / density
    pane = REACH / POSTS / PANES
    number = np.floor((x - MARGIN) / pane)
    lean = ((x - MARGIN) / pane - number + 0.006 * z + 0.37 * np.sin(5.1 * number)) % 1
    streak = step(0.1, 0.22, lean) * step(0.5, 0.4, lean) + 0.6 * step(0.56, 0.6, lean) * step(0.68, 0.64, lean)
    inside = (x > MARGIN) * (x < MARGIN + REACH) * (z > SILL) * (z < _roof(x) - _depth(x) + 1)
    clear = inside * (0.035 + 0.085 * streak * step(SILL, 110, z))
    share = (clear[..., None] * (1 - shot['alpha'])).astype(np.float32)
    shot['alpha'] = shot['alpha'] + share
    shot['light'] = shot['light'] + share * np.array([1.3, 1.5, 1.6], np.float32)


def canopy(L):
    with at(s=1 / PER_METRE):
        _beam()
        _posts()
        _glazing()
        for i in range(1, POSTS):
            x = MARGIN + REACH * (1 - i / POSTS) + 14
            box('lampglass', '#ffe2a8', x, -5, _under(x) - 1.4, 9, 4, 2)
            lamp(x, -24, _under(x) - 16, '#ffcf8a', 9000, 12)


render = layers(
    kanopi=Layer(canopy, PER_METRE, slant=FRONT, spp=24, look=MUTED, night=radiant_night, retouch=_panes),
)
