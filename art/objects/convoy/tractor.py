"""The tractor: a bonneted cab with a sleeper in front of a low frame. Its wheels are a picture of their own."""

from objects.convoy.livery import AMBER, CREAM, INK, RED, kestrel, lettering, weather
from objects.kit import *
from objects.lorries.fittings import (
    M,
    NEAR,
    arch,
    axle,
    bogie,
    chassis,
    glass,
    handle,
    mirror,
    mudflap,
    tank,
    under,
    well,
)

PIXELS = 200  # of the picture to one length of the model


def place(measures):
    """The measures in lengths of the model: x from the picture's left edge, z up from the road."""
    x = lambda column: column / PIXELS
    z = lambda row: (measures['zemin'] - row) / PIXELS
    return x, z, measures['yuvaR'] / PIXELS, [x(w['x']) for w in measures['tekerler']]


def bodywork(rear, nose, roof, hub, r):
    m = M()
    g = r + 0.055  # radius of the arch
    out = [
        (rear, 0.64, 0.03),
        (rear, roof - 0.12, 0.08),
        (rear + 0.12, roof, 0.10),
        (rear + 1.02, roof - 0.01, 0.35),
        (rear + 1.60, roof - 0.50, 0.30),
        (rear + 1.72, roof - 0.72, 0.05),
        (rear + 2.04, 1.54, 0.04),
        (rear + 2.60, 1.49, 0.30),
        (nose - 0.13, 1.36, 0.16),
        (nose - 0.03, 0.66, 0.06),
        (nose - 0.05, 0.52, 0.03),
    ]
    out += [(*p, 0) for p in arch(hub, g, r, 16, 154)] + [(hub - g - 0.12, 0.58, 0.03), (rear + 0.06, 0.58, 0.03)]
    R = Relief(fillet(out, 0), 0.005, RED, 0.25, 0.24, 1)
    X, Z = R.X, R.Z
    cowl = rear + 2.02
    R.edge(0.05)
    R.y += 0.20 * ss(cowl, cowl + 0.12, X) * ss(1.02, 1.24, Z)  # the bonnet is narrower than the mudguards
    R.y += 0.14 * ss(1.1, 1.55, Z) ** 2 * ss(cowl, cowl + 0.1, X) + 0.30 * ss(nose - 0.5, nose + 0.05, X) ** 2
    R.y += 0.26 * ss(roof - 0.85, roof + 0.02, Z) ** 2
    flare = np.abs(np.hypot(X - hub, Z - r) - g - 0.05)
    R.y -= 0.07 * np.exp(-((flare / 0.06) ** 2)) * ss(cowl - 0.05, cowl + 0.1, X)
    # Livery: the container's sweep, running into the bonnet.
    sweep = 0.86 + 0.34 * ss(rear, nose, X)
    R.paint(np.minimum(Z - sweep, sweep + 0.13 - Z), CREAM).paint(
        np.minimum(Z - sweep + 0.055, sweep - 0.02 - Z), AMBER
    )
    R.paint(lettering(R, 'KESTRUNE', rear + 0.11, 1.58, 0.122), CREAM)
    R.paint(lettering(R, 'LOGISTIC', rear + 0.11, 1.46, 0.062), CREAM)
    R.paint(kestrel(R, rear + 0.16, 1.88, 0.42), AMBER)
    # Door, sleeper's locker and window
    d0, d1 = rear + 1.14, rear + 1.96
    R.groove([(d0 - 0.07, 0.6), (d0 - 0.07, roof - 0.05)], 0.006, 0.010, k=0.6)
    door = [(d0, 0.62), (d0, 2.13), (d0 + 0.50, 2.13), (d1, 1.56), (d1, 0.80), (d1 - 0.1, 0.62)]
    R.groove(fillet(door, 0.05), 0.006, 0.012, closed=True)
    glass(R, [(d0 + 0.07, 1.50), (d0 + 0.07, 2.05), (d0 + 0.47, 2.05), (d1 - 0.09, 1.50)], 0.035, (d0 + 0.26, 0.44))
    glass(R, [(d1 + 0.02, 1.60), (d0 + 0.60, 2.16), (d0 + 0.66, 2.20), (d1 + 0.09, 1.60)], 0.008)
    glass(R, [(rear + 0.72, 1.94), (rear + 0.72, 2.18), (rear + 0.98, 2.18), (rear + 0.98, 1.94)], 0.05)
    locker = [(rear + 0.10, 0.66), (rear + 0.10, 0.83), (d0 - 0.16, 0.83), (d0 - 0.16, 0.66)]
    R.groove(fillet(locker, 0.02), 0.005, 0.008, closed=True)
    handle(R, d0 + 0.07, 1.36, 0.13)
    handle(R, rear + 0.78, 1.36, 0.09)
    R.groove([(rear + 0.04, 2.34), (rear + 1.30, 2.34)], 0.005, 0.009, k=0.6)
    # Bonnet: its seam, louvres, and the lamp in the mudguard
    R.groove([(cowl + 0.02, 1.50), (cowl + 0.02, 0.98), (hub - g - 0.10, 0.62)], 0.006, 0.012)
    R.groove([(cowl + 0.04, 1.16), (nose - 0.1, 1.06)], 0.005, 0.008, k=0.5)
    for i in range(7):
        d = R.rect(cowl + 0.14 + i * 0.055, 1.23, cowl + 0.17 + i * 0.055, 1.37, 0.012)
        R.paint(d, INK, metal=0, coat=0).sink(d, 0.025, 0.01)
    lens_ = R.sdf(fillet([(nose - 0.34, 0.83), (nose - 0.30, 1.02), (nose - 0.08, 0.98), (nose - 0.03, 0.80)], 0.04))
    R.paint(lens_ + 0.016, '#0b0c0e', metal=0).paint(lens_, '#c8d2dc', metal=0.4, rough=0.1, coat=1, emit=0.12)
    R.paint(R.disc(nose - 0.14, 0.90, 0.055), '#f7faff', metal=0.2, emit=0.45, soft=0.02)
    R.paint(np.minimum(lens_, nose - 0.26 - X), '#ff9010', metal=0, emit=0.3)
    R.paint(0.66 - Z, '#5a1113', k=0.5)
    weather(R, 50, wear=0.45, rust=0)
    R.build(NEAR + 0.02)
    box((rear + 0.84, 0, 1.5), (1.44, 1.1, 1.6), m.dark, 0.05)
    well(hub, r, r, g)


def front_end(nose):
    """Grille, bumper and tow hook."""
    m = M()
    grille = fillet([(nose - 0.10, 0.62), (nose - 0.13, 1.33), (nose - 0.07, 1.31), (nose - 0.015, 0.62)], 0.02)
    prism(grille, -0.42, 0.42, m.chrome, 0.012)
    pts = [(nose - 0.42, 0.25), (nose - 0.42, 0.55), (nose, 0.55), (nose, 0.33), (nose - 0.05, 0.25)]
    R = Relief(fillet(pts, 0.05), 0.005, '#dfe2e6', 1, 0.1)
    R.edge(0.025)
    R.y += 0.11 * ((R.Z - 0.40) / 0.15) ** 2 + 0.2 * ss(nose - 0.25, nose + 0.02, R.X) ** 2
    d = R.rect(nose - 0.34, 0.36, nose - 0.16, 0.45, 0.03)
    R.sink(d, 0.03, 0.01).paint(d, '#f4f7ff', metal=0.2, emit=0.25)
    R.build(NEAR + 0.01)
    prism(fillet(pts, 0.05), NEAR + 0.2, 0.6, m.chrome, 0.02)
    box((nose - 0.40, NEAR + 0.03, 0.66), (0.03, 0.03, 0.05), m.amber, 0.008)


def between_axles(rear, hub, r):
    """Tank, steps and battery box under the cab."""
    m = M()
    tank(rear + 0.02, rear + 1.16, 0.40, 0.205, m.alu, -0.44)
    end = hub - r - 0.14
    R = Relief(
        fillet([(rear + 1.24, 0.20), (rear + 1.24, 0.62), (end, 0.62), (end - 0.03, 0.20)], 0.03),
        0.005,
        '#b9bdc2',
        0.9,
        0.3,
    )
    R.edge(0.02)
    for z in (0.27, 0.45):
        d = R.rect(rear + 1.29, z, end - 0.07, z + 0.10, 0.02)
        R.sink(d, 0.09, 0.012).paint(d, '#0a0b0c', metal=0).paint(np.minimum(d, z + 0.028 - R.Z), '#d5d8dc', metal=0.9)
    R.build(NEAR + 0.02)
    box(((rear + 1.24 + end) / 2, -0.25, 0.41), (end - rear - 1.3, 0.6, 0.38), m.frame, 0.01)
    for z in (0.30, 0.48):
        box((rear + 0.60, NEAR + 0.02, z), (0.34, 0.06, 0.02), m.steel, 0.004)


def frame_end(tail, rear, top, plate, hubs, r):
    """The bare frame behind the cab: coupling, deck, lines, lamps."""
    m = M()
    chassis(tail + 0.03, rear + 3.0, top - 0.055, 0.11)
    under(tail + 0.2, rear, 0.56, top - 0.05)
    for x in hubs:
        axle(x, r)
    bogie(hubs, r * 0.92, top - 0.1)
    left, right, height = plate
    prism(
        fillet([(left, top - 0.01), (left + 0.03, height - 0.004), (right - 0.02, height), (right, top - 0.01)], 0.01),
        -0.46,
        0.46,
        mat('#3b3d40', metal=0.7, rough=0.35, dirt=0.5),
        0.006,
    )
    mid = (hubs[0] + hubs[1]) / 2
    for x in (left + 0.1, right - 0.1):
        box((x, -0.40, top - 0.03), (0.12, 0.08, 0.1), m.frame, 0.01)
    # The guards stay below the frame's top, where the trailer comes to lie.
    box((mid, NEAR + 0.16, 0.60), (hubs[1] - hubs[0] - 2 * r + 0.10, 0.2, 0.024), m.plastic, 0.006)
    box((rear - 0.24, -0.1, top - 0.005), (0.44, 0.95, 0.012), m.alu, 0.003)
    cyl((rear - 0.42, -0.50, 0.52), (rear - 0.02, -0.50, 0.52), 0.095, m.plastic, 0.02)  # air tanks
    cyl((rear - 0.42, -0.50, 0.30), (rear - 0.02, -0.50, 0.30), 0.095, m.plastic, 0.02)
    for i, colour in enumerate(('#b01a1a', '#1f4fa8', '#c79a18')):
        y, sag = -0.34 + i * 0.1, 0.95 + 0.05 * i
        line = [(rear, y, 1.42), (rear - 0.10, y, 1.30), (rear - 0.14, y, sag), (rear - 0.30, y, top + 0.06)]
        tube(line, 0.012, mat(colour, rough=0.4))
    for y in (-0.56, 0.56):
        cyl((rear - 0.08, y, 0.82), (rear - 0.08, y, 2.70), 0.040, m.chrome, 0.004)
        cyl((rear - 0.08, y - 0.002, 0.98), (rear - 0.08, y - 0.002, 1.98), 0.064, m.chrome, 0.014)
        tube(
            [(rear - 0.08, y, 2.68), (rear - 0.08, y, 2.78), (rear - 0.11, y, 2.85), (rear - 0.18, y, 2.90)],
            0.040,
            m.chrome,
        )
    mudflap(tail + 0.07, 0.10, 0.72)
    box((tail + 0.05, -0.1, 0.70), (0.09, 1.06, 0.12), m.frame, 0.012)
    box((tail + 0.04, -0.56, 0.70), (0.075, 0.1, 0.085), m.red, 0.012)


def tractor(measures):
    x, z, r, hubs = place(measures)
    tail, top_row, nose, _ = measures['bbox']
    tail, nose, roof = x(tail), x(nose), z(top_row)
    rear, top = x(measures['kabinArka']), z(measures['saseUst'])
    plate = measures['plaka']
    frame_end(tail, rear, top, (x(plate['x0']), x(plate['x1']), z(plate['ust'])), hubs[:2], r)
    between_axles(rear, hubs[2], r)
    bodywork(rear, nose, roof, hubs[2], r)
    front_end(nose)
    m = M()
    for i in range(3):
        box((rear + 0.50 + i * 0.16, -0.36, roof - 0.008), (0.06, 0.05, 0.034), m.amber, 0.008)
    visor = [(rear + 1.68, 2.25), (rear + 1.71, 2.30), (rear + 1.91, 2.08), (rear + 1.86, 2.04)]
    prism(fillet(visor, 0.012), -0.52, 0.52, mat('#14171b', rough=0.2, coat=1), 0.008)
    mirror(rear + 1.94, 1.76, 0.42, m.chrome, w=0.10)
