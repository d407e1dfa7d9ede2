"""Beasts and bales."""

from maps.kit.colours import mix
from maps.kit.shapes import arc, at, lathe, model, pole, prism


def cow(hide='#8a5a3c', patch=None, grazing=True):
    """A model that faces right."""

    def make():
        with at(z=1.05, ry=90):
            lathe('plain', hide, [(0, -0.95), (0.36, -0.85), (0.44, -0.2), (0.42, 0.5), (0.3, 0.85), (0, 0.9)])
        for x in (-0.75, -0.55, 0.5, 0.68):
            pole('plain', hide, (x, 0.15 if x % 0.5 > 0.2 else -0.15, 0), (x, 0, 0.9), 0.06, 5, 0.13)
        crown, muzzle = ((1.2, 0, 0.65), (1.4, 0, 0.15)) if grazing else ((1.15, 0, 1.45), (1.6, 0, 1.2))
        pole('plain', hide, (0.7, 0, 1.1), crown, 0.28, 6, 0.18)
        pole('plain', patch or hide, crown, muzzle, 0.19, 6, 0.11)
        pole('plain', hide, (-0.92, 0, 1.3), (-1.02, 0, 0.55), 0.03, 3)
        for x, z, r in ((-0.45, 1.15, 0.26), (0.25, 0.98, 0.3)) if patch else ():
            prism('plain', patch, arc(x, z, r, 0, 360, 7), -0.45, 0.45)

    return model(make)


def bale(col='#d8b868'):
    """A model of rolled hay."""

    def make():
        for r, shade in ((0.9, 0), (0.62, 0.2), (0.45, 0), (0.2, 0.25)):
            pole('grass', mix(col, '#7a5a28', shade), (0, 1.3, 0.85), (0, r * 0.03, 0.85), r, 14)

    return model(make)
