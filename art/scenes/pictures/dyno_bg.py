"""Dynamometer room. The game shows the middle 627 to 1083 columns and draws car and rollers on row 505."""

from scenes.kit.garage import *

# 115 px to the metre at the car's plane
camera(1408, 768, (0, -13.4, 1.5), focal=1150, horizon=332)
CAR = -3.4
wall = surface('wall', '#4c555f', 0.55, vary=0.2, size=2, worn=0.05)
floor = surface(
    'floor',
    '#42464a',
    0.18,
    vary=0.35,
    size=1.4,
    bump=0.02,
    grain=0.05,
    spec=0.6,
    worn=0.15,
    worn_col='#282b2e',
    joint=(4.2, 4.2, 0.005),
)
room(22, 14, 4.5, wall, floor, surface('ceiling', '#2c3238', 0.7))
beams(22, 14, 4.5)
foam(-10.8, 10.8, -0.02, 1.2, 4.2)
box(surface('plinth', '#36424e', 0.35, coat=0.3, vary=0.2, worn=0.1), 0, -0.03, 0, 22, 0.1, 1.16)
neon([(-10.8, -0.1, 1.2), (10.8, -0.1, 1.2)], '#ff7a1a', 7, 0.013, 60, (0, -3, 0))

# the middle: fan between two screens
fan(0, -0.25, 2.72, 1.0)
ring = [(1.22 * math.cos(i * math.pi / 32), -0.2, 2.72 + 1.22 * math.sin(i * math.pi / 32)) for i in range(65)]
neon(ring, '#35c8ff', 7, 0.016)
lamp('#35c8ff', 30, (0, -0.9, 2.72), (0, 0, 2.72), 1.2).visible_glossy = False
for s in (-1, 1):
    screen(s * 1.98, -0.32, 2.55, 1.12, 3 + s, -s * 0.12)
    screen(s * 1.98, -0.3, 1.72, 1.12, 8 + s, -s * 0.12)
plate = surface('deck', '#55595e', 0.34, 0.9, vary=0.25, size=0.6, bump=0.15, grain=0.04, worn=0.1)
box(plate, 0, CAR, -0.012, 5.9, 2.3, 0.02, 0.003)
mark([(-3.2, CAR - 1.35), (3.2, CAR - 1.35), (3.2, CAR + 1.35), (-3.2, CAR + 1.35)], 0.08, closed=True)
for s in (-1, 1):  # straps' anchor rails
    box(STEEL(), s * 3.05, CAR, -0.01, 0.12, 2.3, 0.02, 0.004)

# exhaust hoses from the ceiling, ducts, cabinets
hose = surface('hose', '#c9801a', 0.5, vary=0.2, size=0.3)
duct(-11, 11, -1.0, 4.08, 0.2)
flex(hose, [(-2.95, -1.0, 3.9), (-2.95, -1.05, 2.6), (-2.75, -1.5, 1.2), (-2.45, -2.2, 0.45)], 0.09)
flex(
    surface('hose 2', '#23262a', 0.45, vary=0.2),
    [(-3.3, -1.0, 3.9), (-3.32, -1.0, 2.4), (-3.2, -1.2, 1.0), (-3.0, -1.6, 0.3)],
    0.075,
)
drawers(3.2, -0.55, 0, 0.8, 0.95, 0.55, [1, 1, 1, 2], RED(), True)
screen(3.15, -0.62, 1.2, 0.6, 5)
switch_box(-3.05, -0.12, 1.35, 0.34, 0.5, 4)
for x in (-7.5, 6.5):
    fan(x, -0.25, 2.6, 0.8)
    tool_chest(x - 1.9, -0.5)
shelf(8.6, -0.4, 1.6, 2.2, 4, 5)
barrel(5.0, -0.6)
lockers(-6.1, -0.3, 3, '#2d4a5e')

for y in (-2.2, -5.6):
    strip(-1.7, y, 4.15, 2.6, '#e4efff', 90)
    strip(1.7, y, 4.15, 2.6, '#e4efff', 90)
for x in (-3.2, 3.2):
    strip(x, -3.9, 4.15, 3.2, '#e4efff', 90, along='y')
for x in (-8, 8):
    strip(x, -2.5, 4.15, 3, '#e4efff', 90)
for x in (-5.2, -1.75, 1.75, 5.2):  # these wash the wall
    strip(x, -1.15, 4.2, 2.6, '#ffe2c0', 260)
environment('workshop', 0.9, math.pi)
render(32, exposure=2.35, bloom=0.1, vignette=0.2, saturation=1.02)
