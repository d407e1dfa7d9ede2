"""Blue lights in the mirror"""

from scenes.kit.places import *

road = Path([(0, -220, 0), (0, -60, 0), (0, 60, 0), (-10, 200, 0)])
avenue(road, pave(road, 3, wet_street()), 7, ['#ff3a5c', '#ffa01e'], 0, start=222)
for s in (-1, 1):
    road.rail(s * 6, 0, 215, s)
skyline(-160, 160, -420, 3, 60)
patrol((-0.2, -10.5), AWAY - 0.14, 260, front=9, beam=260)
patrol((3.7, -17), AWAY + 0.1, 260, front=9, beam=0)
patrol((-4.2, -21), AWAY - 0.05, 0, front=9, beam=0)
traffic(road, [(240, 3.6), (252, -3.6), (270, 0)])


def rounded(w, h, r):
    corners = ((w - r, h - r), (r - w, h - r), (r - w + 0.012, r - h), (w - r - 0.012, r - h))
    return [
        (x + r * math.cos(t), z + r * math.sin(t))
        for k, (x, z) in enumerate(corners)
        for t in [(k + i / 8) * math.pi / 2 for i in range(9)]
    ]


def mirror():
    plastic = surface('mirror case', '#3a3d46', 0.35, vary=0)
    prism(surface('mirror', '#f0f2f6', 0, 1, vary=0), rounded(0.135, 0.046, 0.026), -0.001, 0)
    prism(plastic, rounded(0.142, 0.053, 0.032), 0.001, 0.03, 0.004)
    tube(
        surface('bezel', '#70767f', 0.25, 0.6, vary=0),
        [(x, 0, z) for x, z in rounded(0.139, 0.05, 0.03)],
        0.0048,
        closed=True,
        smooth=0,
    )
    tube(plastic, [(0, 0.02, 0.04), (0, 0.04, 0.08), (0, 0.09, 0.17)], 0.011)


# The roof's edge and the dashboard put the viewer into the car.
trim = surface('cabin', '#1c1d22', 0.5, vary=0.1)
span = [i / 20 for i in range(-10, 11)]
prism(trim, [(x, 1.412 - 0.3 * x * x) for x in span] + [(0.5, 1.6), (-0.5, 1.6)], 0.6, 0.62, 0.006)
prism(
    trim,
    [(x, 1.17 - 0.12 * x * x + 0.022 * math.exp(-(((x + 0.17) / 0.1) ** 4))) for x in span] + [(0.5, 1), (-0.5, 1)],
    0.8,
    0.84,
    0.012,
)
move(group(mirror), (0.004, 0.46, 1.305), 0.02)
lamp('#5a86ff', 3.2, (-0.3, 0.1, 1.5), (0, 0.46, 1.3), 0.3).visible_glossy = False
lamp('#ff4050', 1.6, (0.35, 0.15, 1.1), (0, 0.46, 1.3), 0.3).visible_glossy = False
shine((2, -3, 6), (0, -10, 0.6), 400)
lamp('#ffc080', 1600, (0, 16, 9), (0, 16.1, 0), 3)
clouds('#3c2c58', '#0a0c20', '#40305c', 0.4, 0.7, sun=((0, -1, 0.05), '#3a6aff', 1.2, 8))
card_camera((0, 0, 1.3), (0, 10, 1.3), 42, roll=0.04, focus=9, stop=22)
render(
    40, exposure=1.4, bloom=0.22, vignette=0.55, speed=[0.5, 0.5, 0.3, 0.51, 0.48, 0.41, 0.36], calm=label_spots(0.65)
)
