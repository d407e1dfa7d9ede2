"""The workshop with the lights half down and a car up on the lift"""

from scenes.kit.cars import car
from scenes.kit.garage import *

camera(1040, 440, (0, -11.5, 1.5), focal=820, horizon=250)
wall = surface('wall', '#4a525a', 0.6, vary=0.2, size=2.2, brick=(0.42, 0.21), bump=0.35, grain=0.012)
floor = surface('floor', '#44474a', 0.16, vary=0.35, size=1.6, bump=0.02, grain=0.05, joint=(3.4, 3.4, 0.005), spec=0.6)
room(
    17.5,
    12,
    4.9,
    wall,
    floor,
    surface('ceiling', '#2c3238', 0.7),
    surface('wall low', '#1a2129', 0.38),
    1.25,
    surface('stripe', '#b9551a', 0.35),
)
shutter(0, -0.04, 3.4, 3.1, '#59626b')
pegboard(-4.9, -0.06, 1.42, 2.6, 1.15, '#39434d')
bench(-5.1, -0.45, 2.3, 0.7)
clutter(-4.9, -0.4, 0.91, 1.3, 0.3, 5, 0.22)
lockers(4, -0.28, 4, '#2d4a5e')
shelf(6.5, -0.3, 1.6, 2.3, 4, 3)
tool_chest(-3.5, -3.2)
tyre_stack(3.6, -3.6, 3)
for s in (-1, 1):
    lift_post(s * 2.65, -3.6, -s, '#a3230f', 3.3)
    box(DARK(), s * 1.55, -3.9, 0.86, 2.1, 0.16, 0.1)
car('coupe', '#e88a10', (0, -4), 0, front=0, tail=0, z=0.78, wing=True)
strip(0, -5.2, 3.3, 3.6, '#ffe2c0', 170)
strip(-4.9, -0.35, 2.85, 1.8, '#ffc184', 60, power=6)
pendant(4.6, -1, 3.3, 4.8, watt=200)
lamp('#3a8cff', 60, (0, -1.6, 0.3), (0, 0, 1.6), 3, 0.3)
lamp('#9fb8d8', 130, (0, -4, 4.6), (0, 0, 1), 12, 0.5)
environment('workshop', 0.9, math.pi)
render(48, exposure=2, bloom=0.12, vignette=0.6)
