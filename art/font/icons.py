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
}
