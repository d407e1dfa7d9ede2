"""Garage room behind the player's car: the floor starts at 70 % of the height"""

from scenes.kit.garage import *

camera(1376, 768, (0, -11, 1.5), focal=1265, horizon=365)
wall = surface(
    'wall',
    '#4a525a',
    0.6,
    vary=0.2,
    size=2.2,
    brick=(0.42, 0.21),
    bump=0.35,
    grain=0.012,
    worn=0.12,
    worn_col='#3a4046',
)
low = surface('wall low', '#1a2129', 0.38, vary=0.3, size=1.2, coat=0.2, worn=0.12, worn_col='#444a50')
floor = surface(
    'floor',
    '#44474a',
    0.16,
    vary=0.35,
    size=1.6,
    bump=0.02,
    grain=0.05,
    joint=(3.4, 3.4, 0.005),
    spec=0.6,
    worn=0.12,
    worn_col='#2a2c2f',
)
room(
    17.5,
    12,
    4.9,
    wall,
    floor,
    surface('ceiling', '#2c3238', 0.7),
    low,
    1.25,
    surface('stripe', '#b9551a', 0.35, coat=0.3, vary=0.1, worn=0.1),
)
beams(18, 12, 4.9)

shutter(0, -0.04, 3.4, 3.1, '#59626b')
hazard(0, -0.16, 0, 3.4, 0.11)
for x in (-2.05, 2.05):
    column(x, -0.2, 4.9)
# left: tool wall and bench
pegboard(-4.05, -0.06, 1.42, 2.6, 1.15, '#39434d')
bench(-4.3, -0.45, 2.3, 0.7)
clutter(-4.0, -0.4, 0.91, 1.3, 0.3, 5, 0.22)
tool_chest(-2.72, -0.5)
shelf(-6.4, -0.3, 1.5, 2.3, 4, 4, wheels=True)
# right: lockers, shelf, window
lockers(2.65, -0.28, 4, '#2d4a5e')
clutter(3.2, -0.25, 2.0, 1.3, 0.3, 8, 0.26)
window(3.25, -0.02, 2.55, 1.7, 0.95)
hose_reel(4.75, -0.1, 1.85)
compressor(4.95, -0.5)
shelf(6.5, -0.3, 1.6, 2.3, 4, 3)
extinguisher(-1.72 - 0.05, -0.16, 1.1)
switch_box(1.78 - 3.55 - 0.02, -0.1, 1.95, 0.26, 0.4, 4.6)
tyre_stack(6.0 - 0.45, -0.75, 3)

duct(-8.5, 8.5, -0.5, 4.2, 0.19)
for z, r, c in ((3.66, 0.028, '#8a3a12'), (3.75, 0.018, '#6d757c'), (3.81, 0.018, '#6d757c')):
    tube(paint(c, 0.1), [(-8.5, -0.07, z), (8.5, -0.07, z)], r, smooth=0)
mark([(-3.4, -5.9), (-3.4, -2.1), (3.4, -2.1), (3.4, -5.9)])

for x in (-5.4, -1.8, 1.8, 5.4):
    strip(x, -1.5, 3.92, 2.4, '#e4efff', 120)
strip(-4.05, -0.35, 2.85, 1.8, '#ffc184', 70, power=6)
pendant(3.25, -1.0, 3.5, 4.8, watt=420)
pendant(6.4, -1.0, 3.3, 4.8, watt=420)
pendant(-6.4, -1.0, 3.3, 4.8, watt=420)
for x in (-3.2, 3.2):
    strip(x, -5.5, 4.6, 3, '#cfe4ff', 110)
environment('workshop', 1.1, math.pi)
render(56, exposure=2.3, bloom=0.08, vignette=0.4, saturation=1.08)
