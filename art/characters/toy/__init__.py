"""Character kit: rounded bodies, eyes, mouths, hands, hats and tools, the stage and the discs behind the figures.

Axes as in the object kit: x to the right, z up, the viewer looks along +y. The disc is the unit circle.
"""

from characters.toy.backdrop import *
from characters.toy.bodies import *
from characters.toy.faces import *
from characters.toy.props import *
