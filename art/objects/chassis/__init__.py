"""A car's chassis from above, made from a few facts about the car. Nose to the left, axles at a quarter and three quarters.

Engine, clutch, gearbox and coolers lie where the garage's schematic has them, because it sets its chips on this picture.
"""

from objects.kit import *
from objects.chassis.machinery import cooling, driven, engine, exhaust, gearbox, shaft, tank, turbo
from objects.chassis.running_gear import ENGINE_X, FRONT, MID, REAR, corner, frame_, look, tyre


def transverse_drive(c, m):
    k = 0.8
    with at(ENGINE_X['front'], 0.62, 0.25, rz=-90, s=k):
        half, _ = engine(c, m)
        gearbox(half, half + 1.3, m)
    driven(FRONT, m, False)
    if c['drive'] == 'awd':
        shaft(FRONT + 1, REAR - 0.3, m)
        driven(REAR, m)
    exhaust([(4.3, -0.5, -0.1)], 12.45, m, 0.36)
    if c.get('intercooler'):
        turbo(4.85, -0.45, m)
    tank(REAR - 1.1, m)


def lengthwise_engine(c, m):
    """Places the engine. Returns where its clutch begins and where its exhaust pipes do."""
    x, turn = ENGINE_X[c['engine']], -1 if c['engine'] == 'rear' else 1
    n = c['cylinders']
    natural = dict(I=0.36 * n + 0.3, V=0.2 * n + 0.3, F=0.22 * n + 0.25, R=1.4)[c['kind']] / 2
    half = min(natural, 0.98 if n > 6 else 0.92)  # long engines are squeezed into the schematic's box
    with at(x, 0, 0.10, rz=0 if turn > 0 else 180):
        stack[-1] = stack[-1] @ Matrix.Diagonal((half / natural, 1, 1, 1))
        _, ends = engine(c, m)
    ends = [(x + turn * a * half / natural, turn * y, z + 0.1) for a, y, z in ends]
    if c.get('intercooler'):
        for a, y, _ in ends:
            turbo(a + turn * 0.15, y, m)
    return x + turn * half, ends


def front_drive(c, m):
    clutch, ends = lengthwise_engine(c, m)
    if c.get('transaxle'):
        shaft(clutch, 8.9, m)
        gearbox(8.95, REAR, m)
    else:
        gearbox(clutch, clutch + 2.1, m)
        shaft(clutch + 2.1, REAR - 0.30, m)
    driven(REAR, m)
    if c['drive'] == 'awd':
        driven(FRONT, m)
    exhaust(ends, 12.45, m, 0.56)
    tank(REAR + 1.12, m, 1.3, 0.8)


def rear_drive(c, m):
    clutch, ends = lengthwise_engine(c, m)
    behind = c['engine'] == 'rear'
    output = clutch + (-1.75 if behind else 1.75)
    gearbox(clutch, output, m)
    driven(REAR, m, not behind)
    if c['drive'] == 'awd':
        shaft(output if behind else 7.2, FRONT + 0.30, m)
        driven(FRONT, m)
    if behind:
        for s in (-1, 1):
            cyl((12.3, s * 0.25, 0.16), (12.3, s * 1.15, 0.16), 0.17, m.steel, 0.08)
            for o in (-0.11, 0.11):
                tube([(12.3, s * 0.85 + o, 0.16), (13.05, s * 0.85 + o, 0.16)], 0.085, m.alu, False, hollow=0.015)
    else:
        exhaust(ends, 12.45, m, 0.62)
    tank(4.45, m, 1.3, 0.7)


def chassis(c):
    m = look()
    frame_(m)
    for x in (FRONT, REAR):
        for s in (-1, 1):
            tyre(x, s, m)
            corner(x, s, m, x == FRONT)
    with at(0, MID, 0.02):
        cyl((FRONT + 0.62, -0.45, 0.05), (FRONT + 0.62, 0.45, 0.05), 0.07, m.alu, 0.015)  # steering rack
        for x, arm in ((FRONT - 0.72, 0.5), (REAR + 0.72, -0.5)):  # anti-roll bars
            tube(
                [(x + arm, -1.42, 0.16), (x, -1.25, 0.16), (x, 1.25, 0.16), (x + arm, 1.42, 0.16)],
                0.04,
                m.accent,
                False,
            )
        (transverse_drive if c.get('across') else front_drive if c['engine'] == 'front' else rear_drive)(c, m)
        cooling(c, m)
        box((12.02 if c['engine'] == 'front' else 5.5, 0.6, 0.12), (0.30, 0.42, 0.34), m.black, 0.03)  # battery


def render(layout):
    reset()
    chassis(layout)
    floor = mat('#272e3a', 0, 1)
    floor.node_tree.nodes['Principled BSDF'].inputs['Specular'].default_value = 0
    box((6.88, 3.84, -0.98), (60, 60, 0.1), floor, 0)
    world(0.55, col='#dfe7f2')
    softbox((6.9, 5.4, 14), (6.9, 3.84, 0), 15, 4, 520)
    softbox((2.5, 13, 10), (6.9, 3.84, 0), 12, 3, 640)
    softbox((11, -6, 8), (6.9, 3.84, 0), 12, 3, 520, '#dbe7ff')
    ortho(13.76, 7.68, 6.88, 3.84, top=True)
    px = shoot(1376, 768, 20, alpha=False, sat=1.08, contrast=0.3, r=2, bounces=4)
    px[..., 3] = 255
    save(px)
