"""Coast road at night, for the loading screen. The sea lies in rows 250 to 440, the moon's reflection at column 1230"""

from scenes.kit.road import *

r = random.Random(9)
F, HOR, EYE = 1050, 250, 30.0  # focal length in px, row of the horizon, height above the sea
camera(1408, 768, (0, 0, EYE), focal=F, horizon=HOR)
moon = ((1230 - 704) / F, 1, (HOR - 118) / F)
sea(20, 6000, chop=0.42, size=3)
land = ground('coast', '#27301f', '#3d3a36', 0.75, 0.15, grain=0.4)

road = Path(
    [
        (-52, 22, 10),
        (-36, 37, 10.6),
        (-14, 49, 11.2),
        (8, 53, 11.4),
        (27, 59, 11.2),
        (40, 72, 10.6),
        (46, 90, 9.6),
        (62, 106, 8.6),
        (90, 112, 8),
    ]
)
white = surface('line', '#d8d8d2', 0.5, vary=0.1)
road.ribbon(surface('street', '#3f4148', 0.6, vary=0.2, size=4, spec=0.3), -4.6, 4.6)
road.line(0, 0.3, 3, 4.5, white)
for o in (-4.1, 4.1):
    road.line(o, 0.26, mat=white)
road.rail(-5.2, side=-1)
near = [(p, i) for i, p in enumerate(road.p) if i % 2 == 0]


def height(x, y):
    q, i = min(near, key=lambda e: (e[0].x - x) ** 2 + (e[0].y - y) ** 2)
    d = math.hypot(q.x - x, q.y - y)
    _, a = road.at(road.d[i])
    off = (x - q.x) * math.sin(a) - (y - q.y) * math.cos(a)  # right of the road is this side
    if d < 5.6:
        return q.z - 0.12
    k = d - 5.6
    n = noise.noise(Vector((x / 5, y / 5, 1)))
    return q.z + (-0.1 * k + 0.5 * n * min(1, k / 2) if off > 0 else -1.15 * k + 2.2 * n * min(1, k / 3))


terrain(-90, 130, 14, 140, height, land, 1.0)
# far shore with the town
hills = glow('#101d38', 0.8)  # so far off that only the haze gives them colour
terrain(
    -2600,
    700,
    1500,
    3200,
    lambda x, y: -30 + 190 * ridge(x, y, 900, 2.2, 5) * min(1, (y - 1500) / 700) * min(1, max(0, (650 - x) / 1100)),
    hills,
    32,
)
for i in range(620):
    x = -1500 + 2000 * (r.random() if i % 3 else 0.62 + 0.09 * r.gauss(0, 1))
    y = 1500 + 420 * r.random() ** 2
    c = r.choice(['#ffb45e', '#ffb45e', '#ffd9a0', '#ff9a3c', '#cfe4ff'])
    s = r.uniform(1, 2.4)
    o = box(
        glow(c, r.choice((3, 5, 8))),
        x,
        y - 12,
        5 + (y - 1500) * 0.14 * r.random() * min(1, max(0, (450 - x) / 900)),
        s * 1.4,
        1,
        s,
        0,
    )
    o.visible_diffuse = o.visible_glossy = False
for i in range(60):  # what the water mirrors of it: fewer, larger, dimmer
    o = box(
        glow(r.choice(['#ffb45e', '#ffd0a0', '#ff9a3c']), r.uniform(0.3, 1.3)),
        -1500 + 2000 * r.random(),
        1480,
        4,
        r.uniform(8, 26),
        1,
        r.uniform(14, 40),
        0,
    )
    o.visible_camera = o.visible_diffuse = False
for k in range(8):
    p, a = road.at(14 + k * 21, 5.4)
    lamp_post(p, a, 7.5, 2.2, '#ffb871', 9000, 12)
p, a = road.at(63, 2.2)
car('coupe', '#a3160f', (p.x, p.y), a, front=20, tail=12, beam=500, z=p.z)
p, a = road.at(122, -2.2)
car('hatch', '#c8ccd0', (p.x, p.y), a + math.pi, front=30, beam=0, z=p.z)
for i in range(40):
    p, a = road.at(r.uniform(0, 190), r.uniform(7, 15))
    p.z = height(p.x, p.y)
    rock(p, r.uniform(0.3, 1), i)
clouds('#2c4470', '#070d20', '#3d5684', 0.5, 0.55, sun=(moon, '#bcd2ff', 0.45, 500), stars=3)
lamp('#a9c4ff', 0.5, (moon[0] * 900, 900, moon[2] * 900 + 250), (0, 0, 0), 0.02, kind='SUN')
# the moon itself
o = lathe(glow('#f2f5ff', 7), [(0, 0), (78, 0)], (moon[0] * 5000, 5000, EYE + moon[2] * 5000), 'y', 64)
o.visible_diffuse = o.visible_glossy = False
render(40, despeckle=0, exposure=1.5, bloom=0.1, vignette=0.35)
