"""The surfaces of a workshop."""

from scenes.kit.base import *

MUTED = ['#7a1f18', '#23415c', '#8a6a2c', '#2b2d31', '#7d8387', '#2f4a3a', '#3a3d42', '#94603a']
STEEL = lambda: surface('steel', '#8d9195', 0.34, 1, vary=0.15, size=0.3)
DARK = lambda: surface('dark steel', '#1b1d20', 0.42, 0.3, vary=0.3, size=0.4, worn=0.12, worn_col='#5a5c5e')
CHROME = lambda: surface('chrome', '#d5d8da', 0.12, 1, vary=0.06, size=0.2)
RUBBER = lambda: surface('rubber', '#0b0b0c', 0.62, vary=0.4, size=0.2, bump=0.3, grain=0.01)
WOOD = lambda: surface('wood', '#6b4323', 0.45, vary=0.5, size=0.25, stretch=(0.12, 1, 1), bump=0.25, grain=0.03)
RED = lambda: surface('red paint', '#a3120d', 0.26, coat=0.7, vary=0.14, size=0.5, worn=0.1, worn_col='#3a3a3a')
BLACK = lambda: surface('black plastic', '#101114', 0.4, vary=0.3, size=0.2)


def paint(col, worn=0.1, coat=0.4):
    return surface('paint ' + col, col, 0.3, coat=coat, vary=0.16, size=0.6, worn=worn, worn_col='#45464a')
