"""Shared kit: solids, reliefs, materials, light and rendering for all object pictures (Blender, Cycles).

Axes: x to the right, z up, the viewer looks along +y. Vehicles are modelled in hundredths of a picture pixel.
"""

from objects.kit.lighting import *
from objects.kit.materials import *
from objects.kit.relief import *
from objects.kit.rendering import *
from objects.kit.solids import *
from objects.kit.space import *
