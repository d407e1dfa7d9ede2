"""The tunnel, cut open along the road: its blasted wall, the two mouths, and the spruces that hide the land behind."""

from maps.fjord.nature import *

SCALE = 22
FLAT = (0, 1, -0.001)
# Heights in metres of the vault's crown, the lamps, and where the arch begins to bend. Above 5 m there is only
# rock, for the game mirrors that part upwards.
CROWN, LAMPS, SPRING = 4.42, 3.75, 2
# How far into the tunnel the arch leans as it comes towards the viewer, and the thickness of its concrete.
LEAN, COLLAR = 2.2, 0.54
CONCRETE = '#b4b2aa'


def _fittings(L):
    box('pave', '#9a968c', L / 2, -1, 0, L, 0.6, 0.4)
    box('pave', '#b8b4a8', L / 2, -0.7, 0.4, L, 0.4, 0.62)
    box('plain', '#4a4c50', L / 2, -1.7, LAMPS + 0.22, L, 0.3, 0.1)
    for z in (2.78, 2.92):
        for i in range(16):
            line('plain', '#26282c', sagging((L * i / 16, -0.9, z), (L * (i + 1) / 16, -0.9, z), 0.1, 5), 0.03)
    for i in range(16):
        plate('mirror', '#ffe9b0', L * (i + 0.5) / 16, -0.72, 0.72, 0.22, 0.12)
    for i in range(4):
        x = L * (i + 0.5) / 4
        box('plain', '#5a5c60', x, -1.9, LAMPS + 0.08, 1.5, 0.4, 0.16)
        box('lampglass', '#ffd68a', x, -1.92, LAMPS - 0.08, 1.3, 0.4, 0.16)
        lamp(x, -2.4, LAMPS - 0.8, '#ffb65c', 340, 0.7)
    box('wall', '#c8482c', L / 4, -1.1, 0.7, 0.8, 0.5, 1.1)
    plate('glow', '#2a62b8', L / 4, -1.1, 1.92, 1.3, 0.62)
    text('glow', '#ffffff', 'SOS', L / 4, -1.15, 2.04, 0.38)
    plate('glow', '#1c8a50', L * 0.75, -1.1, 2, 1.3, 0.55)
    arrow = [(-0.45, 0.2), (0.1, 0.2), (0.1, 0.08), (0.48, 0.27), (0.1, 0.47), (0.1, 0.35), (-0.45, 0.35)]
    prism('glow', '#ffffff', [(L * 0.75 + x, 2 + z) for x, z in arrow], -1.15, -1.12)


def lining(L):
    def distance(x, z, t):
        vault = 1.5 * step(2.7, CROWN, z) + 1.2 * step(CROWN - 0.15, CROWN + 0.05, z + 0.2 * facets(x, 0 * z, L, 1.2))
        return -vault - 0.2 * crags(x, z + 0.2 * np.sin(x / L * math.tau * 4), L, 1.9, 2)

    def colour(x, y, z, up, r):
        return gneiss(x, z, L, 0.6) * (1 - 0.45 * step(CROWN - 0.2, CROWN + 0.1, z))[..., None]

    rock_wall(0, L, lambda x: 0 * x + 7.8, distance, colour, 0.04, -0.2)
    _fittings(L)


def lamplit(shot, density):
    """No sun comes in. Half of the lamps' light is in the wall's picture; the game adds the rest."""
    shot['lit'] *= step(CROWN + 0.3, CROWN - 0.2, shot['place'][..., 2:])
    shot['light'] = shot['albedo'] * (0.2 + 0.16 * shot['normal'][..., 2:]) * np.float32((0.85, 0.9, 1.05))
    shot['light'] += shot['albedo'] * 0.1 * -shot['normal'][..., :1] + 0.55 * shot['lit']
    shot['lit'] = np.maximum(shot['lit'] * 0.4 - 0.004, 0)


def _arch(grow):
    """The far half of the mouth as (metres into the tunnel, height), `grow` metres outside the opening."""
    return [(-grow, -0.3), *arc(LEAN, SPRING, LEAN + grow, 180, 90, 14, CROWN - SPRING + grow)]


def _mouth(L, edge, inward):
    """A cliff with a concrete portal at x = edge. What lies inside is left open for the lining's picture."""

    def on(points):
        return [(edge + inward * u, z) for u, z in points]

    # The game mirrors the top third upwards, so the cliff's outline is upright there.
    outline = skyline(((-13.8, -0.3), (-12.2, 0.9), (-10.2, 1.7), (-9, 3.4), (-8.5, 4.4), (-8.2, 8), (30, 8)))

    def distance(x, z, t):
        return 0.4 - 0.3 * crags(x, z * 0.6 + 0.15 * x, L, 2.8, 4, 4) + 0.2 * z + 0.1 * np.abs((x - edge) * inward + 2)

    def colour(x, y, z, up, r):
        mossy = step(0.3, 0.45, up + 0.9 * (patches(x, z, L, 1.6, 5, 4) - 0.55))
        return lerp(gneiss(x, z, L, 0.7), moss(x, z, L, 1.5), mossy)

    points = rock_wall(
        0, L, lambda x: outline((x - edge) * inward) + 0.2 * facets(x, 0 * x, L, 0.7), distance, colour, 0.04, -0.4
    )
    ferns = [shrub(i, 0.7, c) for i, c in enumerate(('#5f8a3c', '#7a9a44'))]
    overgrow(
        ferns,
        points,
        900,
        lambda x, y, z, up: (up > 0.5) * (z < 4.3) * ((x - edge) * inward < -1.5) * (np.abs(x - L / 2) < L / 2 - 1.6),
        (0.5, 1.2),
        0.15,
    )
    inner, outer = on(_arch(0)), on(_arch(COLLAR))
    for i in range(len(inner) - 1):
        prism('wall', mix(CONCRETE, '#8a8880', i // 2 % 2 * 0.3), [*inner[i : i + 2], *outer[i : i + 2][::-1]], -1.6, 2)
    for i in range(4):
        box('wall', CONCRETE, edge + inward * (LEAN + 1 + i * 2), -1.6 + 0.1 * i, CROWN, 1.96, 3, COLLAR)
    for i in range(7):
        plate('plain', ('#f0c030', '#26282c')[i % 2], edge - inward * COLLAR / 2, -1.62, i * 0.3, COLLAR * 0.7, 0.3)
    x = edge - inward * 3.4
    for side in (-1.2, 1.2):
        pole('metal', '#8f9496', (x + side, -1.5, -0.3), (x + side, -1.5, 2.6), 0.06)
    plate('plain', '#f4f4f0', x, -1.6, 1.9, 3.7, 1.25)
    plate('plain', '#24559c' if inward > 0 else '#f0c030', x, -1.62, 1.98, 3.54, 1.09)
    words, ink = ('Ørnetunnel', '#ffffff') if inward > 0 else ('Solvik 1', '#202020')
    text('plain', ink, words, x, -1.63, 2.28, 0.52, depth=0.005, w=3.2)


def mouth(column, inward):
    def cut_open(shot, density):
        """Clears the tunnel's inside but for the daylight that falls in, and lets the cliff fade into the lining."""
        rows, columns = np.indices(shot['alpha'].shape[:2]) + 0.5
        u, z = (columns / density - column) * inward / SCALE, (len(rows) - rows) / density / SCALE
        radius = np.hypot(np.minimum(u - LEAN, 0) / LEAN, np.maximum(z - SPRING, 0) / (CROWN - SPRING))
        inside = step(1.01, 0.99, radius)[..., None]
        kept = (1 - inside) * step(19, 9, u)[..., None]
        shade = inside * 0.75 * step(0.72, 1.05, radius)[..., None] * step(12, 3, u)[..., None]
        daylight = inside * 0.16 * (step(11, 0, u + 1.1 * z))[..., None]
        shot['light'] = shot['light'] * kept * (1 - 0.85 * step(2, 13, u))[..., None] + daylight * np.float32(
            (0.7, 0.85, 1)
        )
        shot['alpha'] = np.clip(shot['alpha'] * kept + shade + daylight, 0, 1)

    return Layer(lambda L: _mouth(L, column / SCALE, inward), SCALE, 0, FLAT, 20, NORTH, retouch=cut_open)


def curtain(towards):
    """Spruces that grow taller and denser towards the mouth, which lies on the right for `towards` = 1."""

    def build(L):
        trees = [conifer(i, 14, c, 1.15) for i, c in enumerate(('#2f5636', '#294c34', '#3a623a', '#33583a'))]
        bushes = [shrub(i, 1.2, c) for i, c in enumerate(('#4f7a38', '#6a8c40'))]
        stones = [boulder(i) for i in range(3)]

        def along(share):
            return L * (share if towards > 0 else 1 - share)

        for y, first, pitch, tall in (
            (12, 0.3, 0.02, 1),
            (8, 0.2, 0.026, 0.95),
            (4, 0.12, 0.05, 0.85),
            (1, 0.06, 0.09, 0.5),
        ):
            for share in np.arange(first, 0.95, pitch):
                size = tall * (0.45 + 0.72 * step(0, 0.6, share))
                plant(trees, along(share + R.uniform(-0.01, 0.01)), y + R.uniform(-1, 1), -1.4, (size * 0.8, size))
        for share in (0.1, 0.33, 0.62):
            put(birch(int(share * 10), 6 + 4 * share), along(share), -1, -0.2)
        for share in np.arange(0.025, 0.975, 0.012):
            plant(bushes if R.random() < 0.8 else stones, along(share), R.uniform(-3, -1.5), -0.2, (0.5, 1.1))
        thicket = [(along(0.3), 0), (along(0.45), 6.5), (along(0.6), 9), (along(0.93), 9), (along(0.93), 0)]
        prism('plain', '#16281e', thicket, 14, 14.1)

    return Layer(build, 15, 0, FLAT, 16, NORTH, deep=0.12, depth=(0, 14), air=AIR)


render = layers(
    tici=Layer(lining, SCALE, 0, FLAT, retouch=lamplit),
    tgiris=mouth(308, 1),
    tcikis=mouth(440, -1),
    perdeG=curtain(1),
    perdeC=curtain(-1),
)
