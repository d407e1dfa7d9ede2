"""A smooth ride past a grand hotel, with a guest in the back"""

from scenes.kit.places import *

plain(wet_street(), 0)
stone = surface('hotel', '#b09a78', 0.6, vary=0.12)
gold = surface('brass', '#d8a846', 0.25, 1, vary=0.05)
box(surface('pavement', '#6a645c', 0.3, joint=(1.2, 1.2, 0.01)), 0, 12, 0, 60, 16, 0.14, 0.02)
box(stone, 0, 12.5, 0, 60, 1, 12, 0)
for k in range(-6, 7):
    x = k * 3.2 + 0.6
    arch = [(x + math.cos(i * math.pi / 12), 3.1 + math.sin(i * math.pi / 12)) for i in range(13)]
    prism(glow('#ffb560', 0.5 if k else 0.9), [(x + 1, 0.3), *arch, (x - 1, 0.3)], 11.9, 11.95)
    for dx in (-0.35, 0.35):
        box(dark_steel(), x + dx, 11.85, 0.3, 0.05, 0.05, 3.7, 0)
    box(dark_steel(), x, 11.85, 3, 2, 0.05, 0.07, 0)
    cyl(stone, x + 1.6, 11.3, 0, 0.3, 5.2)
    ball(glow('#ffe2b4', 9), (x + 1.6, 10.8, 2.9), 0.15)
box(stone, 0, 11.5, 5.2, 60, 1.4, 0.6, 0.04)
carpet = surface('carpet', '#8e0c14', 0.9, vary=0.1)
box(carpet, 0.6, 8, 0.14, 3, 8, 0.02, 0)
box(carpet, 0.6, 8.6, 3.75, 5.6, 5.6, 0.42, 0.05)
for i in range(19):
    ball(glow('#ffd9a0', 12), (-2.1 + i * 0.3, 5.8, 3.72), 0.045)
for x in (-2.1, 3.3):
    cyl(gold, x, 6, 0, 0.05, 3.8)
for x in (-6, 7):
    lamp('#ffbe78', 260, (x, 8, 0.4), (x, 12, 4), 5, 1)
lamp('#ffcf96', 380, (0.6, 7, 3.6), (0.6, 6.9, 0), 4, 3)
car('estate', '#182238', (0.75, 0), -0.06, front=9, tail=3, beam=300, guest=(-0.78, 1.2))
shine((0, -3, 6.5), (0.7, 0, 0.6), 620, size=9)
shine((-7, -5, 1.6), (0, 0, 0.6), 160, '#c8a0ff')
sky('#39406a', '#141a34', 0.7)
card_camera((-0.9, -7.6, 1.25), (0.35, 0, 1.25), 36, focus=7.2, stop=0.45)
render(
    40, exposure=1.35, bloom=0.16, vignette=0.5, speed=[3, 0.5, 0.006, 0.55, 0.66, 0.38, 0.25], calm=label_spots(0.6)
)
