"""What Blender starts with: makes `art/` importable and runs the module named in the order."""

import importlib
import os
import sys

sys.dont_write_bytecode = True
sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))

from lib.order import ORDER

module = importlib.import_module(ORDER['module'])
if 'subject' in ORDER:
    module.render(ORDER['subject'])
