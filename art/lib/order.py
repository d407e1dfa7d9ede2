"""What `blender.ts` asks of this run of Blender."""

import json
import os
import sys

ORDER = json.loads(sys.argv[sys.argv.index('--') + 1])
WORK = ORDER['work']  # an empty folder for the results
PREVIEW = ORDER['preview']
THREADS = ORDER['threads']
ART = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def light_probe(name):
    """The file of a photographed surrounding that lights a scene."""
    return os.path.join(ART, 'light', name + '.exr')
