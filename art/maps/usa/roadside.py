"""The two sheets of trees, desert plants and signs that the game strews along the road."""

from maps.kit import *

STEEL, SIGN_GREEN = '#8f9496', '#1f7a4c'


def panel(w, z, h, col, rim, lines, posts=(0,)):
    """A sign on posts; lines of (words, height above its lower edge, size)."""
    for x in posts:
        pole('metal', STEEL, (x, 0, 0), (x, 0, z + h * 0.9), 0.1)
    box('mirror', rim, 0, -0.16, z, w, 0.04, h)
    plate('mirror', col, 0, -0.2, z + 0.1, w - 0.2, h - 0.2)
    for words, dz, size in lines:
        text('mirror', rim, words, 0, -0.24, z + dz, size, 'sans', w=w * 0.82)


def speed_limit(miles):
    panel(2.4, 3, 3, '#ffffff', '#202020', (('SPEED', 2.2, 0.48), ('LIMIT', 1.55, 0.48), (miles, 0.3, 1)))


def guide(first, second):
    panel(7.6, 3.6, 3.4, SIGN_GREEN, '#ffffff', ((first, 2, 0.8), (second, 0.65, 0.8)), (-2.5, 2.5))


def shield(number):
    pole('metal', STEEL, (0, 0, 0), (0, 0, 6.4), 0.1)
    half = [(0, 0), (0.9, 0.4), (1.5, 1.2), (1.6, 2.3), (1.35, 3), (0.6, 2.85), (0, 3.05)]
    outline = half + [(-x, z) for x, z in half[-2:0:-1]]
    for k, col, y in ((1.1, '#ffffff', -0.14), (1, '#24508f', -0.18)):
        prism('mirror', col, [(x * k, 5.1 + (z - 1.5) * k) for x, z in outline], y, y + 0.03)
    plate('mirror', '#c02f2a', 0, -0.2, 5.8, 2.8, 0.62)
    text('mirror', '#ffffff', number, 0, -0.22, 4.3, 1.2, 'narrow')


def bend_ahead():
    pole('metal', STEEL, (0, 0, 0), (0, 0, 5), 0.1)
    for r, col, y in ((1.75, '#202020', -0.14), (1.6, '#f6c428', -0.18)):
        prism('mirror', col, arc(0, 4.6, r, 0, 270, 3), y, y + 0.03)
    line('mirror', '#202020', [(-0.2, -0.3, 3.8), (-0.2, -0.3, 4.6), (0.25, -0.3, 5.1)], 0.15)
    prism('mirror', '#202020', [(-0.1, 5.35), (0.55, 4.8), (0.55, 5.45)], -0.32, -0.3)


def _yucca_arm(start, way, length, depth, r):
    end = start + way * length
    pole('bark', '#8f7a5c', start, end, 0.13 + 0.07 * depth, 7, 0.1 + 0.06 * depth)
    if depth:
        for side in (-1, 1):
            bent = (way + Vector((side * r.uniform(0.5, 1.1), r.uniform(-0.5, 0.5), 0.25))).normalized()
            _yucca_arm(end, bent, length * r.uniform(0.55, 0.85), depth - r.choice([1, 1, depth]), r)
        return
    for _ in range(110):
        out = (Vector([r.gauss(0, 1) for _ in range(3)]).normalized() + way * 0.35).normalized()
        pole('plain', '#7f9a4c' if out.dot(way) > -0.3 else '#a89462', end, end + out * 0.75, 0.05, 3, 0.005)


def joshua_trees():
    r = random.Random(4)
    for x, length, depth in ((-0.7, 2.1, 3), (1.9, 1.3, 1)):
        _yucca_arm(Vector((x, 0, 0)), Vector((0.05, 0, 1)), length, depth, r)


def agave():
    for i in range(40):
        with at(rz=i * 137.5, ry=-(12 + 1.9 * i)):
            for side in (-1, 1):
                face('plain', '#86ab94', (0, 0, 0), (0.9, side * 0.2, 0.12), (2.3, 0, 0.1), (0.9, 0, 0))


def boulders():
    put(rock(3, 1.35, '#b8927a'), -0.6)
    put(rock(7, 0.75, '#ad846a'), 1.4, -0.8)


def street_tree(tree):
    """With an iron guard round its stem."""
    put(tree, 0)
    for x, y in arc(0, 0, 0.3, 0, 360, 8):
        pole('plain', '#2d3236', (x, y, 0), (x, y, 0.9), 0.018, 3)


def west(L):
    jacaranda = broad(2, 6.4, '#b9a4e8', 1.1)
    plants = [palm(3, 11.6), palm(5, 9, 'date'), jacaranda, joshua_trees, shrub(4, 1.8, '#87935c', '#c9bc6c')]
    cells(
        L,
        *plants,
        lambda: shield('10'),
        lambda: speed_limit('65'),
        lambda: guide('Pacific Ave', 'Harbor Blvd'),
        agave,
        boulders,
    )


def east(L):
    trees = [broad(11, 7, '#5a8a4c', 1.1), broad(12, 5.4, '#6a9442', 1.45), broad(13, 6.4, '#4f7f52', 1.4, stem=0.45)]
    trees += [conifer(2, 11), broad(14, 6.2, '#7fa04c', 0.85, '#9c937c', 0.42), shrub(5, 1.9, '#6a9040')]
    signs = [lambda: guide('Downtown  2', 'Airport  14'), bend_ahead, lambda: speed_limit('55')]
    # The game draws the last two 1.82 times as large.
    small = [broad(15, 4.6, '#6a9a44', 0.95, stem=0.42), broad(16, 4.1, '#86a846', 1.05, stem=0.42)]
    cells(L, *trees, *signs, *(lambda tree=tree: street_tree(tree) for tree in small))


render = layers(
    laAgac=Layer(west, 12.5, slant=(-0.2, 1, -0.05), spp=24, look=MUTED),
    usAgac=Layer(east, 12.1, slant=(-0.2, 1, -0.05), spp=24, look=MUTED),
)
