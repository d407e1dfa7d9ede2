"""The icons of the game font: outlines in colours, in a square of 1000 units that stands on -100."""
import math


def around(radii, steps, drop=0):
    """A clockwise outline round an icon's middle, whose corners take the radii in turn."""
    corners = ((radii[i % len(radii)], math.tau * i / steps) for i in range(steps))
    return [(round(500 + r * math.sin(a)), round(350 - drop + r * math.cos(a))) for r, a in corners]


def disc(x, y, radius, steps=32):
    return [(x + a - 500, y + b - 350) for a, b in around([radius], steps)]


def plate(left, bottom, right, top, radius=0):
    """A rectangle, whose corners are rounded off."""
    if not radius:
        return [(left, bottom), (left, top), (right, top), (right, bottom)]
    x, y = (left + radius, right - radius), (bottom + radius, top - radius)
    corners = [(x[0], y[1]), (x[1], y[1]), (x[1], y[0]), (x[0], y[0])]
    turns = [(corner, math.tau * (3 + corner + step / 5) / 4) for corner in range(4) for step in range(6)]
    return [(round(corners[i][0] + radius * math.sin(a)), round(corners[i][1] + radius * math.cos(a))) for i, a in turns]


def coin():
    return [
        ('#a8690f', around([460], 48, 14)),
        ('#ffd95e', around([450], 48)),
        ('#e8a422', around([345], 48)),
        ('#fff3bd', around([250, 105], 10)),
    ]


def racing_car():
    wheels = [(235, 225, 155), (765, 215, 145)]
    body = [(50, 190), (50, 400), (260, 510), (330, 645), (400, 645), (450, 500)]
    body += [(620, 450), (945, 285), (990, 185), (965, 150), (90, 150)]
    return [
        ('#8c1420', plate(30, 550, 230, 635, 20), plate(110, 370, 160, 570), plate(870, 120, 990, 185, 20)),
        ('#e5323f', body),
        ('#ffffff', [(85, 275), (85, 325), (560, 370), (905, 255), (925, 215), (560, 310)]),
        ('#ffc93c', disc(530, 525, 90)),
        ('#26303f', plate(545, 490, 630, 555, 20)),
        ('#232a35', *(disc(x, y, r) for x, y, r in wheels)),
        ('#c4cedb', *(disc(x, y, r * 0.48) for x, y, r in wheels)),
        ('#5c6879', *(disc(x, y, r * 0.2, 12) for x, y, r in wheels)),
    ]


def monitor():
    return [
        ('#7f8da0', [(390, -20), (420, 180), (580, 180), (610, -20)]),
        ('#b9c5d4', plate(280, -80, 720, -10, 25)),
        ('#aab7c8', plate(30, 130, 970, 790, 50)),
        ('#1f5fb8', plate(85, 190, 915, 735, 15)),
        ('#3f94ea', [(85, 330), (85, 735), (915, 735), (915, 620)]),
        ('#8cc8ff', [(85, 600), (85, 735), (560, 735)]),
    ]


def bin_with_lid():
    return [
        ('#7f8ea3', [(220, -90), (140, 570), (860, 570), (780, -90), (740, -110), (260, -110)]),
        ('#a9b7c9', [(260, -60), (185, 570), (470, 570), (470, -60)]),
        ('#56657a', [(330, -30), (295, 500), (355, 500), (385, -30)], plate(472, -30, 528, 500)),
        ('#56657a', [(615, -30), (645, 500), (705, 500), (670, -30)]),
        ('#d3dde9', plate(370, 680, 430, 790, 10), plate(570, 680, 630, 790, 10), plate(370, 740, 630, 800, 25)),
        ('#d3dde9', plate(80, 580, 920, 680, 35)),
    ]


def skyline():
    floors = {110: 3, 200: 3, 415: 5, 525: 5, 745: 4, 835: 4}
    windows = [(x, 100 + 120 * floor) for x, count in floors.items() for floor in range(count)]
    return [
        ('#3a4a86', plate(250, -80, 760, 420)),
        ('#5f7fd1', plate(60, -80, 330, 470, 12)),
        ('#8a6fe0', plate(365, -80, 645, 720, 12), plate(490, 700, 520, 800)),
        ('#4f9fd8', plate(690, -80, 945, 600, 12)),
        ('#ffe08a', *(plate(x, y, x + 60, y + 65) for x, y in windows)),
        ('#26304a', plate(20, -110, 980, -50, 15)),
    ]


def painting():
    return [
        ('#a8690f', plate(30, -80, 970, 780, 20)),
        ('#ffc94d', plate(60, -50, 940, 750, 15)),
        ('#7cc4f5', plate(150, 40, 850, 660)),
        ('#fff0a8', disc(670, 520, 75)),
        ('#4f8f6a', [(150, 40), (150, 230), (380, 480), (600, 180), (690, 40)]),
        ('#2f6b52', [(430, 40), (680, 330), (850, 170), (850, 40)]),
    ]


def folded_map():
    route = [(110, 90), (150, 130), (420, 260), (560, 190), (800, 470), (845, 430), (570, 110), (420, 190), (160, 60)]
    return [
        ('#e9dfb8', [(40, -20), (40, 700), (345, 610), (345, -110)], [(655, -20), (655, 700), (960, 610), (960, -110)]),
        ('#cfc193', [(345, -110), (345, 610), (655, 700), (655, -20)]),
        ('#6fb98a', [(40, 330), (40, 700), (345, 610), (345, 480)], [(655, -20), (655, 200), (960, 260), (960, -110)]),
        ('#5aa9e0', [(345, 280), (345, 480), (655, 560), (655, 400)]),
        ('#e5323f', route, disc(815, 480, 75)),
    ]


def sliders():
    slots = [(250, 480), (500, 200), (750, 380)]
    return [
        ('#46546a', plate(40, -90, 960, 790, 70)),
        ('#1c2431', *(plate(x - 25, 20, x + 25, 680, 20) for x, _ in slots)),
        ('#42d6cd', *(plate(x - 25, 20, x + 25, y, 20) for x, y in slots)),
        ('#f1f5fa', *(plate(x - 90, y - 50, x + 90, y + 50, 25) for x, y in slots)),
        ('#8a9bb0', *(plate(x - 60, y - 8, x + 60, y + 8) for x, y in slots)),
    ]


def slider():
    return [
        ('#a8690f', plate(210, -110, 790, 800, 90)),
        ('#ffc94d', plate(235, -80, 765, 780, 70)),
        ('#3a2a10', plate(455, 0, 545, 700, 45)),
        ('#e5323f', plate(455, 0, 545, 420, 45)),
        ('#f1f5fa', plate(310, 340, 690, 510, 40)),
        ('#8a9bb0', plate(360, 410, 640, 440)),
    ]


def rain():
    cloud = [(270, 460, 190), (480, 580, 210), (720, 480, 200)]
    return [
        ('#9fb0c6', *(disc(x, y - 30, r) for x, y, r in cloud), plate(90, 250, 910, 450, 90)),
        ('#dbe5f1', *(disc(x, y, r) for x, y, r in cloud), plate(90, 290, 910, 480, 90)),
        ('#4fa8f0', *([(x, -90), (x + 60, 190), (x + 125, 190), (x + 65, -90)] for x in (170, 420, 670))),
    ]


def tools():
    bow = [(200, degrees) for degrees in range(65, 386, 20)] + [(80, degrees) for degrees in range(365, 84, -20)]
    jaws = [(round(720 + r * math.sin(math.radians(a))), round(560 + r * math.cos(math.radians(a)))) for r, a in bow]
    return [
        ('#a9b7c9', [(150, 20), (620, 490), (700, 410), (230, -60)], disc(215, 5, 80)),
        ('#a9b7c9', jaws),
        ('#a8690f', [(700, -90), (250, 430), (340, 505), (790, -15)]),
        ('#d3dde9', [(60, 440), (300, 760), (410, 690), (480, 560), (240, 300)]),
        ('#7f8ea3', [(60, 440), (110, 505), (290, 365), (240, 300)]),
    ]


def ballot_box():
    return [
        ('#f1f5fa', [(300, 380), (390, 800), (700, 735), (610, 315)]),
        ('#42a86b', [(385, 580), (430, 625), (500, 555), (620, 690), (655, 655), (505, 485)]),
        ('#7f9ae6', [(110, 280), (210, 440), (790, 440), (890, 280)]),
        ('#26304a', plate(270, 335, 730, 385, 15)),
        ('#5474c9', plate(70, -90, 930, 300, 30)),
        ('#3f5aa8', plate(70, 220, 930, 260)),
    ]


def clamp():
    return [
        ('#7f8ea3', [(110, -90), (110, 770), (760, 770), (760, 610), (270, 610), (270, 70), (760, 70), (760, -90)]),
        ('#a9b7c9', [(140, -60), (140, 740), (240, 740), (240, -60)]),
        ('#e5323f', plate(430, 80, 790, 300, 20)),
        ('#ff7a6e', plate(430, 230, 790, 300, 20)),
        ('#d3dde9', plate(560, 350, 660, 800), plate(470, 300, 750, 370, 20)),
        ('#7f8ea3', *(plate(560, y, 660, y + 24) for y in (420, 480, 540))),
        ('#ffc94d', plate(400, 780, 820, 850, 30)),
    ]


def chain():
    link = lambda x, y: [plate(x, y, x + 420, y + 330, 160), plate(x + 95, y + 95, x + 325, y + 235, 68)[::-1]]
    return [
        ('#6d7b90', *link(20, 170), *link(560, 170)),
        ('#b9c5d4', *link(20, 195), *link(560, 195)),
        ('#6d7b90', plate(320, 285, 680, 395, 55)),
        ('#e6edf5', plate(320, 320, 680, 415, 46)),
    ]


def stopwatch():
    return [
        ('#7f8ea3', plate(430, 690, 570, 820, 20), [(770, 640), (840, 710), (890, 660), (820, 590)]),
        ('#e5323f', disc(500, 320, 410, 48)),
        ('#f1f5fa', disc(500, 320, 315, 48)),
        ('#8a9bb0', *(plate(x - 18, y - 18, x + 18, y + 18) for x, y in [(500, 580), (760, 320), (500, 60), (240, 320)])),
        ('#26303f', [(475, 320), (490, 540), (510, 540), (525, 320)], [(500, 345), (665, 440), (680, 415), (515, 300)]),
        ('#26303f', disc(500, 320, 45)),
    ]


def scales():
    pan = lambda x, y: [(x - 190, y), (x + 190, y), (x + 120, y - 110), (x - 120, y - 110)]
    cords = lambda x, y: [[(x - 12, y + 330), (x + 12, y + 330), (x + 165, y), (x + 135, y)],
                          [(x - 12, y + 330), (x + 12, y + 330), (x - 135, y), (x - 165, y)]]
    return [
        ('#a8690f', plate(460, -40, 540, 760), plate(270, -100, 730, -20, 30)),
        ('#ffc94d', [(190, 590), (190, 660), (810, 730), (810, 660)], disc(500, 740, 70)),
        ('#d3dde9', *cords(215, 290), *cords(785, 350)),
        ('#ffd95e', pan(215, 290), pan(785, 350)),
        ('#e8a422', plate(25, 270, 405, 300), plate(595, 330, 975, 360)),
    ]


def swords():
    blade = [(60, 800), (190, 790), (700, 280), (620, 200), (70, 670)]
    edge = [(60, 800), (190, 790), (700, 280), (660, 240)]
    guard = [(530, 190), (600, 260), (760, 420), (820, 360), (590, 130)]
    grip = [(680, 200), (740, 260), (930, 70), (870, 10)]
    other = lambda points: [(1000 - x, y) for x, y in reversed(points)]
    return [
        ('#8a9bb0', blade),
        ('#dbe5f1', edge),
        ('#8a9bb0', other(blade)),
        ('#dbe5f1', other(edge)),
        ('#a8690f', grip, other(grip)),
        ('#ffc94d', guard, other(guard), disc(910, 30, 60), disc(90, 30, 60)),
    ]


def aeroplane():
    """Seen from above, on its way to the upper right."""
    turn = lambda points: [(round(500 + (x + y) * 0.71), round(350 + (y - x) * 0.71)) for x, y in points]
    both = lambda points: [turn(points), turn([(-x, y) for x, y in reversed(points)])]
    hull = [(-60, -440), (-65, 300), (-40, 450), (0, 520), (40, 450), (65, 300), (60, -440)]
    return [
        ('#7f9ae6', *both([(40, 130), (480, -120), (480, -210), (40, -80)])),
        ('#5474c9', *both([(30, -320), (210, -420), (210, -480), (30, -430)])),
        ('#f1f5fa', turn(hull)),
        ('#c4cedb', turn([(0, -440), (0, 520), (40, 450), (65, 300), (60, -440)])),
        ('#26303f', turn([(-40, 390), (-25, 440), (25, 440), (40, 390)])),
        ('#e5323f', turn([(-14, -470), (-14, -300), (14, -300), (14, -470)])),
    ]


def motorway():
    return [
        ('#4f8f6a', plate(30, -90, 970, 420, 20)),
        ('#7cc4f5', plate(30, 400, 970, 790, 20)),
        ('#fff0a8', disc(500, 430, 110)),
        ('#2f6b52', [(30, 400), (200, 520), (420, 430), (640, 540), (970, 400), (970, 380), (30, 380)]),
        ('#3b4454', [(110, -90), (455, 420), (545, 420), (890, -90)]),
        ('#f1f5fa', [(150, -90), (463, 400), (472, 400), (200, -90)], [(800, -90), (528, 400), (537, 400), (850, -90)]),
        ('#ffd95e', [(470, -90), (478, 50), (522, 50), (530, -90)], [(482, 130), (487, 230), (513, 230), (518, 130)],
         [(490, 290), (493, 360), (507, 360), (510, 290)]),
    ]


def mountain():
    return [
        ('#5c6f8c', [(330, -80), (680, 620), (990, -80)]),
        ('#7b8fae', [(10, -80), (390, 760), (790, -80)]),
        ('#5c6f8c', [(390, 760), (790, -80), (430, -80), (470, 250), (400, 420)]),
        ('#f1f5fa', [(265, 485), (390, 760), (520, 485), (455, 540), (400, 450), (330, 545)]),
        ('#dbe5f1', [(607, 475), (680, 620), (744, 475), (690, 520)]),
    ]


def shield():
    rim = [(500, -110), (210, 80), (90, 360), (90, 690), (320, 710), (500, 800)]
    half = [(500, -50), (250, 115), (145, 370), (145, 640), (335, 660), (500, 735)]
    return [
        ('#a9b7c9', rim + [(1000 - x, y) for x, y in reversed(rim[1:-1])]),
        ('#3f94ea', half + [(1000 - x, y) for x, y in reversed(half[1:-1])]),
        ('#1f5fb8', [(1000 - x, y) for x, y in reversed(half)]),
        ('#ffd95e', [(x, y + 20) for x, y in around([210, 90], 10)]),
    ]


def cloud():
    puffs = [(250, 250, 190), (480, 400, 240), (740, 280, 200)]
    return [
        ('#9fb0c6', *(disc(x, y - 35, r) for x, y, r in puffs), plate(70, 20, 940, 250, 100)),
        ('#e6edf5', *(disc(x, y, r) for x, y, r in puffs), plate(70, 60, 940, 280, 100)),
    ]


def medal():
    return [
        ('#e5323f', [(220, 800), (480, 800), (600, 420), (400, 420)]),
        ('#5474c9', [(520, 800), (780, 800), (600, 420), (440, 420)]),
        ('#a8690f', disc(500, 190, 300, 40)),
        ('#ffd95e', disc(500, 205, 280, 40)),
        ('#e8a422', disc(500, 205, 215, 40)),
        ('#fff3bd', [(x, y - 145) for x, y in around([170, 72], 10)]),
    ]


def scissors():
    blade = [(170, 800), (230, 800), (620, 230), (540, 170)]
    other = lambda points: [(1000 - x, y) for x, y in reversed(points)]
    ring = lambda x: [disc(x, 70, 170), disc(x, 70, 95)[::-1]]
    return [
        ('#a9b7c9', other(blade)),
        ('#dbe5f1', blade),
        ('#e5323f', *ring(250), *ring(750)),
        ('#e5323f', [(540, 170), (620, 230), (700, 190), (640, 100)], [(300, 190), (380, 230), (460, 170), (360, 100)]),
        ('#5c6879', disc(500, 300, 38, 16)),
    ]


# Most devices have these in one colour only, or each in a look of its own. The layers of an icon run from back to front.
ICONS = {
    '🪙': coin,
    '🏎': racing_car,
    '🖥': monitor,
    '🗑': bin_with_lid,
    '🏙': skyline,
    '🖼': painting,
    '🗺': folded_map,
    '🎛': sliders,
    '🎚': slider,
    '🌧': rain,
    '🛠': tools,
    '🗳': ballot_box,
    '🗜': clamp,
    '⛓': chain,
    '⏱': stopwatch,
    '⚖': scales,
    '⚔': swords,
    '✈': aeroplane,
    '🛣': motorway,
    '⛰': mountain,
    '🛡': shield,
    '☁': cloud,
    '🎖': medal,
    '✂': scissors,
}
