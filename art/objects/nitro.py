"""What the shop's nitro comes in: a bottle, a set of them, and a television for those who watch an ad."""

from objects.kit import *

BLUE, BRASS = '#1768e0', '#d9a441'


def bottle(x=0, y=0, tilt=0, h=1.3, r=0.29):
    """It stands on its foot; the valve is on top, its outlet to the right."""
    brass, steel = mat(BRASS, 0.9, 0.34, emit=0.12), mat('#cfd6de', 1, 0.24)
    with at(x, y, 0, ry=tilt):
        body = [(0, 0), (r - 0.05, 0), (r, 0.06), (r, h - 0.32), (0.82 * r, h - 0.14), (0.36 * r, h - 0.04), (0, h)]
        lathe(body, mat(BLUE, 0.25, 0.16, coat=1), n=96, smooth=50)
        for z in (0.30, 0.70):
            ring((0, 0, z), (0, 0, 1), r, 0.022, steel, 80)
        lathe([(r + 0.004, 0.34), (r + 0.01, 0.36), (r + 0.01, 0.64), (r + 0.004, 0.66)], mat('#f4f7fb', 0, 0.35), n=96)
        bolt = [(0.04, 0.635), (-0.11, 0.475), (-0.015, 0.475), (-0.04, 0.365), (0.11, 0.525), (0.015, 0.525)]
        prism(bolt, -r - 0.03, -r + 0.04, mat('#1250b8', 0, 0.3), 0.004)
        cyl((0, 0, h - 0.05), (0, 0, h + 0.16), 0.085, brass, 0.015)
        cyl((0, 0, h + 0.05), (0.24, 0, h + 0.05), 0.05, brass, 0.012)
        cyl((0.20, 0, h + 0.05), (0.28, 0, h + 0.05), 0.072, steel, 0.012, 6)
        cyl((0, 0, h + 0.16), (0, 0, h + 0.25), 0.15, mat('#d92231', 0, 0.2, coat=1), 0.03)


def television():
    case, trim = mat('#2a3346', 0, 0.25, coat=1), mat('#cfd6de', 1, 0.24)
    box((0, 0, 0.70), (1.70, 0.62, 1.16), case, 0.14, seg=7)
    prism(fillet([(-0.72, 0.26), (0.36, 0.26), (0.36, 1.14), (-0.72, 1.14)], 0.14), -0.36, -0.2, trim, 0.03)
    prism(
        fillet([(-0.65, 0.33), (0.29, 0.33), (0.29, 1.07), (-0.65, 1.07)], 0.11),
        -0.385,
        -0.2,
        mat('#0d7a4a', 0, 0.08, coat=1, emit=0.7),
        0.02,
    )
    arrow = fillet([(-0.32, 0.48), (0.06, 0.70), (-0.32, 0.92)], 0.04)
    prism(arrow, -0.44, -0.38, mat('#ffffff', 0, 0.3, emit=0.9), 0.012)
    for z in (0.96, 0.68):
        cyl((0.59, -0.40, z), (0.59, -0.28, z), 0.095, trim, 0.02)
    for i in range(3):
        box((0.59, -0.32, 0.34 + 0.07 * i), (0.24, 0.03, 0.03), trim, 0.008)
    for s in (-1, 1):
        cyl((s * 0.05, 0, 1.26), (s * 0.46, 0, 1.74), 0.02, trim, 0.004)
        cyl((s * 0.55, 0, 0), (s * 0.50, 0, 0.16), 0.05, trim, 0.01)


def render(name):
    reset()
    if name == 'nitro_1':
        bottle(0, 0, 9, 1.34, 0.32)
    elif name == 'nitro_2':
        bottle(-0.50, 0.20, -7)
        bottle(0.50, 0.20, 7)
        bottle(0, -0.28, 0, 1.34, 0.30)
    else:
        television()
    settle()
    frame((0.25, -6, 2.1), 0.78, 1, 90)
    world(0.7, 'studio', 200)
    softbox((-2.5, -3.5, 4), (0, 0, 0.6), 2, 2, 120)
    softbox((3, 1.5, 3), (0, 0, 0.6), 1, 3, 130)
    save(shoot(224, 224, 240, exposure=0.74, sat=1.1, contrast=0.3, r=2))
