"""Things that stand in a workshop. Each takes the place of its foot: x, y and, where it hangs, z."""

from scenes.kit.garage.fabric import *
from scenes.kit.garage.finishes import *
from scenes.kit.garage.furniture import *
from scenes.kit.garage.test_cell import *
