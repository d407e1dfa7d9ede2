"""Workshop at night, open to the city; the middle is free for a car in side view"""

from scenes.kit.garage import *
from scenes.kit.road import building, sign, lamp_post

camera(1376, 768, (0, -13.5, 1.25), focal=1130, horizon=440)
H, GW, GH = 4.6, 6.6, 3.35
wall = surface(
    'wall',
    '#4a525a',
    0.55,
    vary=0.25,
    size=2.2,
    brick=(0.42, 0.21),
    bump=0.35,
    grain=0.012,
    worn=0.12,
    worn_col='#343a40',
)
low = surface('wall low', '#1a2027', 0.4, vary=0.3, size=1.2, coat=0.2, worn=0.12, worn_col='#444a50')
floor = surface(
    'floor',
    '#3f4246',
    0.11,
    vary=0.35,
    size=1.6,
    bump=0.012,
    grain=0.05,
    joint=(3.4, 3.4, 0.005),
    spec=0.65,
    worn=0.12,
    worn_col='#26282b',
)
room(
    15.2,
    14,
    H,
    wall,
    floor,
    surface('ceiling', '#2c3238', 0.7),
    low,
    1.1,
    surface('stripe', '#b9551a', 0.35, coat=0.3, vary=0.1, worn=0.1),
    (GW, GH),
)
beams(16, 14, H)

# the open gate: frame, rolled-up shutter, and the town behind
k = DARK()
for s in (-1, 1):
    box(k, s * (GW / 2 + 0.06), 0.02, 0, 0.16, 0.3, GH)
    hazard(s * (GW / 2 + 0.06), -0.135, 0, 0.16, 1.0)
box(k, 0, 0.02, GH, GW + 0.3, 0.34, 0.5, 0.04)
mesh(
    'street',
    [(-60, 0.3, -0.02), (60, 0.3, -0.02), (60, 90, -0.02), (-60, 90, -0.02)],
    [(0, 1, 2, 3)],
    surface('street', '#3a3b40', 0.25, vary=0.3, size=3, bump=0.1),
)
r = random.Random(12)
x = -34
while x < 34:
    w = r.uniform(8, 13)
    building(x + w / 2, 44 + r.uniform(0, 6), w - 0.6, 12, r.uniform(9, 26), r.randrange(99), 0.6, power=3.4, shop=1.8)
    x += w
for x in (-2.6, 5.2):
    lamp_post((x, 26, 0), 0, 7, 1.6, '#ffb871', 1500, 14)
for x, c in ((-6.4, '#ff3a5c'), (3.3, '#2fd6ff'), (8.5, '#ffa01e')):
    sign(x, 36, 3.6, 2.6, 1, c, 4)

for s in (-1, 1):
    lift_post(s * 3.75, -4.6, -s, '#a3230f', 3.75)
box(paint('#a3230f', 0.18, 0.5), 0, -4.6, 3.72, 7.9, 0.28, 0.17)
# left
tool_chest(-4.15, -0.55)
bench(-5.75, -0.5, 2.0, 0.7)
pegboard(-5.35, -0.06, 1.6, 2.6, 1.15, '#39434d')
clutter(-5.5, -0.45, 0.91, 1.0, 0.3, 5, 0.22)
tyre_stack(-6.7, -3.0, 4)
barrel(-6.85, -4.2, '#2b4152')
# right
lockers(3.95, -0.3, 4, '#2d4a5e')
shelf(6.4, -0.35, 1.7, 2.5, 4, 3)
clutter(4.5, -0.25, 2.0, 1.3, 0.3, 8, 0.26)
compressor(6.4, -3.0)
hose_reel(4.4, -0.1, 3.0)
extinguisher(-3.6, -0.16, 1.2)

duct(-7.6, -3.7, -0.6, 4.05, 0.2)
duct(3.7, 7.6, -0.6, 4.05, 0.2)
for y in (-3.4, -6.8):
    strip(0, y, H - 0.45, 5.2, '#dbeaff', 150)
for x in (-2.65, 2.65):
    strip(x, -5.1, H - 0.45, 3.3, '#dbeaff', 100, along='y')
for s in (-1, 1):
    strip(s * 5.4, -1.25, 3.85, 2.4, '#ffd9ae', 270)
    strip(s * 6, -4.6, H - 0.45, 3.4, '#dbeaff', 130, along='y')
    neon([(s * 7.55, -13, 1.13), (s * 7.55, -0.1, 1.13)], '#ff7a1a', 8, 0.014, 60, (0, -6, 0))
fill_light(-13, 90)
sky('#22365e', '#0a1228', 0.7)
render(40, exposure=1.85, bloom=0.11, fog=0.004, fogColor=[0.05, 0.09, 0.17], fogSky=0, vignette=0.45, saturation=1.04)
