"""Cherries, maples, pines and bamboo."""

from maps.kit import *

BLOSSOM = ('#fbd0de', '#f7b8d0', '#fde2ea')
MAPLE = ('#cc5a44', '#e0904a', '#d8b04c')


@kind_of('petal')
def _petal(s):
    """Blossom lets so much light through that its shade stays pink."""
    s.snow = GONE
    colour = s.times(s.col, s.ramp(s.dice[0], 0, 1, 0.62, 0.9))
    return s.out('AddShader', {0: s.matt(colour), 1: s.painted(s.blend(1.0, colour, '#ffc0e0', 'MULTIPLY'), 0.32)})


def _boughs(start, way, length, radius, forks, bark):
    """Wood that forks and spreads. Yields points along its outer branches."""
    end = start + way * length
    elbow = start.lerp(end, 0.5) + any_way(R) * length * 0.1
    pole('wall', bark, start, elbow, radius, 6, radius * 0.85)
    pole('wall', bark, elbow, end, radius * 0.85, 6, radius * 0.7)
    if forks < 2:
        yield from (elbow, end)
    turn = R.uniform(0, math.tau)
    for i in range(3 if forks else 0):
        out = Vector((math.cos(turn + i * 2.1), math.sin(turn + i * 2.1), R.uniform(-0.4, 0.35)))
        yield from _boughs(
            end,
            (way + out * R.uniform(0.6, 1.1)).normalized(),
            length * R.uniform(0.68, 0.92),
            radius * 0.6,
            forks - 1,
            bark,
        )


def spreading(seed, h, col, kind='petal', flat=0.7, weep=0.1, fine=1.0):
    """A cherry, or in flat tiers of leaves a maple. `fine` below 1 gives fewer and larger petals, for far away."""

    def make():
        size = h * 0.014 / fine
        for twig in list(_boughs(Vector((0, 0, -0.14 * h)), Vector((0.08, 0, 1)), h * 0.33, h * 0.046, 4, '#46362f')):
            shade = mix(col, '#ffffff' if kind == 'petal' else '#f0b040', R.uniform(0, 0.22))
            hang = weep * h * R.random() * (twig.xy.length > h * 0.2)
            for _ in range(round(64 * fine * fine)):
                p = (
                    twig
                    + any_way(R) * Vector((1, 1, flat)) * h * R.uniform(0.01, 0.078)
                    - Vector((0, 0, hang * R.random()))
                )
                face(kind, shade, *(p + any_way(R) * size * 1.3 for _ in range(3)))

    with dice(seed):
        return model(make, soft(0, 0, h * 0.35))


def maple(seed, h, col, fine=1.0):
    return spreading(seed, h, col, 'leaf', 0.35, fine=fine * 1.1)


def cherries():
    return [spreading(i, 8, col, fine=0.5) for i, col in enumerate(BLOSSOM)]


def black_pine(seed=0, h=7.0):
    """A winding trunk with its needles in flat clouds."""

    def trunk(t):
        return Vector((h * 0.1 * math.sin(t * 5.5 + seed) * (1 - t * 0.4), 0, h * 0.9 * t))

    blobs = []

    def make():
        for i in range(12):
            pole('bark', '#54443a', trunk(i / 12), trunk((i + 1.1) / 12), h * 0.04 * (1 - i / 15), 7)
        for i in range(9):
            t = 0.36 + 0.08 * i
            end = trunk(t) + Vector(
                ((-1) ** i * h * 0.55 * (1 - t) * R.uniform(0.8, 1.15), R.uniform(-0.1, 0.1) * h, 0)
            )
            line(
                'wall', '#54443a', [trunk(t - 0.04), trunk(t).lerp(end, 0.5), end - Vector((0, 0, h * 0.02))], h * 0.011
            )
            blobs.extend((*(end + any_way(R) * Vector((1, 1, 0.12)) * h * 0.1), h * 0.075) for _ in range(7))
        leaves(blobs, 30000 / h**2, h * 0.015, '#3f6a3c', flat=0.45)

    with dice(seed):
        return model(make, lambda p: Vector((p.x * 0.1, -0.4, 1)).normalized())


def bamboo(seed=0, h=13.0):
    """A clump of pale canes that nod under their feathery tops."""

    def make():
        for _ in range(7):
            foot, nod = Vector((R.uniform(-2, 2), R.uniform(-2, 2), -1)), any_way(R) * Vector((1.8, 1.8, 0))
            cane = [foot + nod * t**3 + Vector((0, 0, h * t)) for t in np.linspace(0, R.uniform(0.85, 1.1), 8)]
            line('plain', '#9ab860', cane, 0.1)
            for _ in range(150):
                p = R.choice(cane[4:]) + any_way(R) * R.uniform(0.2, 1.2)
                face('leaf', '#8fb04c', *(p + any_way(R) * 0.36 for _ in range(3)))

    with dice(seed):
        return model(make, soft(0, 0, h * 0.5))


def evergreens():
    return [
        puff(1, 10, '#48703c', 1.2),
        puff(2, 11, '#5c8440', 1.1),
        puff(3, 9, '#3c6238', 1.2),
        spike(1, 15),
        spike(2, 13, '#406640'),
    ]
