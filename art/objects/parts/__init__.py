"""Part pictures of the garage: seven parts, each at level 0 (stock) to 3 (racing) in four quadrants."""

from objects.kit import *
from objects.parts.braking import brakes
from objects.parts.charging import turbo
from objects.parts.common import stage
from objects.parts.cooling import inter, radiator
from objects.parts.drivetrain import clutch, gearbox
from objects.parts.motor import engine

ALL = dict(engine=engine, turbo=turbo, clutch=clutch, gearbox=gearbox, brakes=brakes, radiator=radiator, inter=inter)


def render(name):
    sheet = np.zeros((768, 1024, 4), np.uint8)
    for level in range(4):
        reset()
        ALL[name.removeprefix('grid_')](level)
        stage(level)
        y, x = level // 2 * 384, level % 2 * 512
        sheet[y : y + 384, x : x + 512] = shoot(
            512, 384, 60, alpha=False, exposure=1.15, shoulder=0.5, sat=1.08, contrast=0.25, r=4
        )
    sheet[..., 3] = 255
    save(sheet)
