"""The wall of the tunnel under the strait, lit by its own lamps. Built in design units, like `kit/passage.py`."""

from maps.kit import *
from maps.kit.develop import radiant_night
from maps.kit.passage import FRONT

PER_METRE = 22
LAMP_STEP = 132
# How the vault bends over the road: (towards the viewer, height).
VAULT = [(0, 112), (-5, 158), (-20, 212), (-48, 266), (-90, 322), (-108, 346)]


def _vault(L, col):
    for x in np.arange(0, L, 44):
        tone = mix(col, '#6a7484', R.uniform(0, 0.14))
        for (ya, za), (yb, zb) in zip(VAULT, VAULT[1:]):
            prism('wall', tone, [(ya, za), (yb, zb), (yb + 6, zb), (ya + 6, za)], x + 0.7, x + 43.3, 'x')
    box('plain', '#14181e', L / 2, 12, 100, L, 2, 250)
    for z, r in ((116, 1.1), (119.5, 0.8), (122, 0.8)):
        line('plain', '#1a1e24', [(0, -3, z), (L, -3, z)], r)


def _panels(L, enamel):
    box('plain', '#4c545e', L / 2, 3, 28, L, 3, 74)
    for x in np.arange(0, L, 88):
        wide = min(88, L - x)
        for z, h in ((30, 34.4), (66, 34)):
            col = mix(enamel, '#8a96a4', R.uniform(0, 0.12))
            box('wall', col, x + wide / 2, 0, z, wide - 1.6, 4, h - 1.2)
            for dx in (4, wide - 4):
                for dz in (3, h - 5):
                    box('metal', '#8f98a2', x + dx, -0.5, z + dz, 1.4, 0.6, 1.4)


def wall(vault, enamel, glass, light, band, exposure):
    def build(L):
        with at(s=1 / PER_METRE):
            L = L * PER_METRE
            _vault(L, vault)
            _panels(L, enamel)
            box('metal', band, L / 2, -5, 100, L, 8, 12)
            for x in np.arange(8) * LAMP_STEP + 55:
                box('lampglass', glass, x, -7, 103, 50, 3, 5)
                for dx in (-14, 14):
                    lamp(x + dx, -44, 98, light, 52000, 16)
                    lamp(x + dx, -60, 150, light, 26000, 20)
            box('wall', '#878f98', L / 2, -12, 12, L, 14, 18)
            box('wall', '#aab2ba', L / 2, -13, 28, L, 4, 2.4)
            box('wall', '#686f78', L / 2, -20, -1, L, 22, 13.5)
            for x in np.arange(0, L, 55):
                box('plain', '#5a626c', x + 40, -12.4, 12, 0.8, 1, 18)
                plate('mirror', '#f2b23a', x + 13, -13, 19, 6, 3)
            plate('glow', '#2e8a4e', 549, -1, 81, 18, 9)
            plate('glow', '#e8f4ec', 549, -1.4, 84, 10, 3)

    look = dict(warm='#ffffff', cool='#101c30')
    return Layer(build, PER_METRE, slant=FRONT, spp=14, exposure=exposure, look=look, retouch=lamplit)


def _headwall():
    """Where the wall ends, under the eave of the canopy outside."""
    concrete = '#aab1b6'
    box('wall', mix(concrete, '#4a525a', 0.3), 75, 6, -1, 90, 30, 342)
    for row, z in enumerate(np.arange(24, 340, 34)):
        for i, x in enumerate((57, 83, 108)):
            tone = mix(concrete, '#7a838a', R.uniform(0, 0.22))
            box('wall', tone, x, 2, z + 1, 25.2 if i < 2 else 23, 6, 31.5)
    box('wall', mix(concrete, '#5a636b', 0.25), 37, -3, -1, 14, 12, 342)
    box('wall', mix(concrete, '#ffffff', 0.2), 43.5, -5, -1, 2, 12, 342)
    box('wall', '#5f666d', 75, -8, -1, 90, 14, 25)
    box('metal', '#6a7279', 20, -22, 144, 40, 26, 16)
    box('metal', '#9aa2a9', 20, -23, 158, 40, 27, 2.4)
    box('lampglass', '#fff0cc', 19, -20, 141, 30, 8, 3)
    lamp(34, -44, 120, '#ffd9a0', 40000, 14)
    lamp(80, -50, 60, '#ffd9a0', 22000, 16)


def lamplit(shot, density):
    """No sun comes in."""
    shot['light'] = shot['albedo'] * (0.1 + 0.05 * shot['normal'][..., 2:]) + shot['lit']


def mouth(L):
    with at(s=1 / PER_METRE):
        _headwall()


render = layers(
    agiz=Layer(mouth, PER_METRE, slant=FRONT, spp=24, look=MUTED, night=radiant_night),
    tunel=wall('#39424c', '#e4e9ee', '#fff6e4', '#fff5e8', '#30363e', 1.25),
    tunelD=wall('#14284c', '#cfdff0', '#9cd0ff', '#84bcff', '#0f2852', 0.9),
)
