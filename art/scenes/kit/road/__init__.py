"""Roads, landscape, town and weather."""

from scenes.kit.cars import *
from scenes.kit.road.country import *
from scenes.kit.road.racetrack import *
from scenes.kit.road.town import *
from scenes.kit.road.way import *
