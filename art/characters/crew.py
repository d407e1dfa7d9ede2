"""The cargo plane's two voices: the driver in his car and the pilot in his cockpit, each with four mouths."""

from PIL import ImageDraw, ImageFilter

from characters.toy import *

LOOK = dict(exposure=0.84, sat=1.15, contrast=0.25, r=2)
CELL = 160
# Rendered at twice its size, painted at four times.
SHOT, PAINT = 320, 640


def headset(size, trim):
    """Band, cups and a microphone at the corner of the mouth."""
    dark, metal = gloss('#1b2029'), steel('#aeb9c6', 0.25)
    a = np.linspace(math.radians(8), math.radians(172), 25)
    tube([(0.60 * math.cos(t), 0.02, 0.02 + 0.62 * math.sin(t)) for t in a], 0.055 * size, dark)
    for s in (-1, 1):
        with at(s * 0.56, -0.06, -0.02):
            blob((0, 0, 0), (0.11 * size, 0.20 * size, 0.23 * size), dark, 3)
            blob((s * 0.07 * size, -0.01, 0), (0.07 * size, 0.15 * size, 0.17 * size), metal, 3)
            blob((s * 0.08 * size, -0.14 * size, 0.02), 0.025, glow(trim, 2), n=20, k=14)
    tube([(-0.58, -0.16, -0.10), (-0.56, -0.40, -0.30), (-0.34, -0.56, -0.345), (-0.20, -0.60, -0.34)], 0.018, dark)
    blob((-0.17, -0.61, -0.335), (0.07, 0.05, 0.045), dark, n=32, k=20)


def mouth(S, shape, lips):
    """Shut, half open, wide open, round."""
    if shape == 0:
        stroke(S, arc(0.03, -0.285, 0.13, 0.025), 0.02, vinyl(lips))
    elif shape == 1:
        grin(S, 0.03, -0.255, 0.13, 0.075, bow=0.12, teeth=0.5, tongue=False)
    elif shape == 2:
        grin(S, 0.03, -0.23, 0.17, 0.17, bow=0.16, teeth=0.32)
    else:
        spot(S, 0.03, -0.29, 0.085, 0.095, '#4a0d1a', h=0.016, rough=0.3)


def driver(shape):
    sk = '#e0a27a'
    S = human(sk, (0.49, 0.45, 0.53), -0.01, 0.08)
    hair = vinyl('#1d1512', 0.6)
    cap((0, 0.05, 0.07), 0.53, (0, 0.30, 1), 84, hair)
    for i in range(4):
        limb([(-0.26 + i * 0.15, -0.34, 0.36), (-0.18 + i * 0.15, -0.30, 0.52), (-0.06 + i * 0.14, -0.1, 0.60)], 0.09, hair, 0.06)
    eyes(S, 0.19, 0.04, 0.15, tilt=12, lid='#cf9068', open=40, iris='#6b4526')
    brows(S, 0.20, 0.21, 0.14, 0.036, vinyl('#1d1512'), 0.2)
    mouth(S, shape, '#8f4638')
    headset(1, '#41ead9')
    body = bust(gloss('#d8232f'), 0.74, -1.02, 0.48)
    T = skin(body)
    for x in (-0.26, 0.26):
        patch(T, [(x - 0.06, -0.50), (x + 0.06, -0.50), (x + 0.10, -1.1), (x - 0.10, -1.1)], '#f6f7fb', 0.014).build(-0.014)
    ring((0, 0.02, -0.57), (0, 0.1, 1), 0.25, 0.08, gloss('#1c2029'))


def pilot(shape):
    sk = '#f0b893'
    S = human(sk, (0.50, 0.46, 0.54), -0.01, 0.11)
    hair = vinyl('#8d8378', 0.6)
    cap((0, 0.06, 0.06), 0.54, (0, 0.42, 1), 80, hair)
    glasses(S, 0.22, 0.07, 0.205, gold(), gloss('#16202e'), 0.03, 0.055, 0.82)
    brows(S, 0.21, 0.30, 0.13, 0.04, hair, -0.05)
    moustache(S, 0.02, -0.185, 0.24, 0.062, hair, -0.12, 0.03, 0.04)
    with at(0, 0, -0.06):
        mouth(lambda x, z: S(x, z - 0.06), shape, '#a4574a')
    headset(1.15, '#41ead9')
    shirt = vinyl('#dfe8f4', 0.5)
    body = bust(shirt, 0.76, -1.03, 0.48)
    T = skin(body)
    patch(T, [(-0.07, -0.58), (0.07, -0.58), (0.11, -1.1), (-0.11, -1.1)], '#18233a', 0.03).build(-0.03)
    for s in (-1, 1):
        limb([(s * 0.05, -0.30, -0.57), (s * 0.24, -0.16, -0.53)], 0.075, shirt)
        with at(s * 0.58, -0.02, -0.66, ry=s * 24):
            box((0, 0, 0), (0.30, 0.26, 0.07), gloss('#18233a'), 0.03)
            for x in (-0.06, 0.05):
                box((x, -0.01, 0.03), (0.05, 0.28, 0.05), gold(), 0.01)


def painted(draw):
    sheet = Image.new('RGB', (PAINT, PAINT))
    draw(ImageDraw.Draw(sheet))
    return sheet


def fade(d, top, bottom, a, b):
    for y in range(top, bottom):
        t = (y - top) / (bottom - top)
        d.line([(0, y), (PAINT, y)], tuple(int(p + (q - p) * t) for p, q in zip(a, b)))


def car():
    """Seats and a side window, out of focus."""

    def draw(d):
        fade(d, 0, PAINT, (52, 66, 84), (14, 19, 28))
        d.polygon([(380, 40), (640, 20), (640, 330), (440, 330)], (126, 160, 196))
        d.polygon([(380, 40), (640, 20), (640, 60), (386, 78)], (30, 38, 50))
        d.rounded_rectangle([60, 130, 330, 700], 90, (38, 44, 56))
        d.rounded_rectangle([110, 40, 280, 190], 50, (44, 51, 64))

    return painted(draw).filter(ImageFilter.GaussianBlur(14))


def cockpit():
    """Sky through the windscreen, posts, and lit switches overhead."""

    def draw(d):
        fade(d, 0, 420, (74, 142, 208), (206, 230, 244))
        d.ellipse([60, 250, 330, 350], (236, 244, 250))
        d.ellipse([360, 200, 700, 300], (228, 240, 249))
        d.rectangle([0, 400, PAINT, PAINT], (28, 36, 48))
        d.rectangle([0, 0, PAINT, 74], (30, 38, 50))
        for x in (0, 300, 600):
            d.polygon([(x, 0), (x + 40, 0), (x + 40, 420), (x, 420)], (34, 43, 56))

    sheet = painted(draw).filter(ImageFilter.GaussianBlur(6))
    d = ImageDraw.Draw(sheet)
    for i in range(11):
        colour = ((65, 234, 217), (255, 190, 70), (120, 200, 255))[i % 3]
        d.ellipse([34 + i * 56, 26, 50 + i * 56, 42], colour)
    return sheet.filter(ImageFilter.GaussianBlur(2))


def portrait(figure, shape, tint):
    reset()
    with at(0, 0, 0.05, s=1.2):
        figure(shape)
    stage(tint)
    return Image.fromarray(shoot(SHOT, SHOT, 90, **LOOK))


CREW = {'driver': (driver, car, '#ff5a4a'), 'pilot': (pilot, cockpit, '#5ac8ff')}


def render(name):
    figure, behind, tint = CREW[name]
    cells = [behind().convert('RGBA'), *(portrait(figure, shape, tint) for shape in range(4))]
    strip = Image.new('RGBA', (CELL * len(cells), CELL))
    for i, cell in enumerate(cells):
        strip.paste(cell.resize((CELL, CELL), Image.LANCZOS), (i * CELL, 0))
    save(np.array(strip))
