"""Renders the profile pictures and trophies at twice their size and packs them into atlases."""

from functools import cache

from characters.cast import CAST, TIERS
from characters.toy import *
from characters.trophies import TROPHIES

LOOK = dict(exposure=0.88, sat=1.25, contrast=0.25, r=2)
NORMAL = 40  # the rest of the cast is earned by rank


@cache
def frame_of(tier):
    if tier == 'seri':
        return None
    reset()
    rim(tier)
    stage('#ffffff', 0)
    return shoot(384, 384, 80, **LOOK)


def portrait(member, tier):
    figure, tint, *place = member
    frame = frame_of(tier)
    reset()
    k, dx, dz = place or (1, 0, 0)
    with at(dx, 0, dz, s=k):
        figure()
    stage(tint)
    return compose(shoot(384, 384, 110, **LOOK), tint, tier, frame)


def trophy(make):
    reset()
    make()
    stage('#ffe0a0')
    return Image.fromarray(shoot(320, 320, 110, **{**LOOK, 'exposure': 0.95}))


def pack(cells, size, columns, mode):
    sheet = Image.new(mode, (columns * size, math.ceil(len(cells) / columns) * size))
    for i, cell in enumerate(cells):
        sheet.paste(cell.convert(mode).resize((size, size), Image.LANCZOS), (i % columns * size, i // columns * size))
    save(np.array(sheet.convert('RGBA')))


def render(name):
    if name == 'trophy_atlas':
        return pack([trophy(make) for make in TROPHIES], 160, 4, 'RGBA')
    members = list(zip(CAST, TIERS))
    members = members[:NORMAL] if name == 'ava_normal' else members[NORMAL:]
    pack([portrait(*member) for member in members], 192, 8, 'RGB')
