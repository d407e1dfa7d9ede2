"""The kit of the roadside scenery: shapes, materials, ground, plants, houses, and the way from a scene to its layers.

Metres; x runs along the road, y away from the viewer, z up. A tiled layer is one long scene that repeats after its
last tile. A region's script imports everything from here and ends with `render = layers(...)`.
"""

from maps.kit.colours import *
from maps.kit.develop import MUTED
from maps.kit.far import *
from maps.kit.farm import *
from maps.kit.land import *
from maps.kit.layer import *
from maps.kit.materials import *
from maps.kit.shapes import *
from maps.kit.shoot import RAKING
from maps.kit.street import *
from maps.kit.town import *
from maps.kit.trees import *
