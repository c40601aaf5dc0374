"""Imported before what may be missing: says so in one line, and where to read on."""
import shutil
import sys
from importlib.util import find_spec

MODULES = ("numpy", "soundfile")
PROGRAMS = ("RHVoice-test", "festival", "praat", "fluidsynth", "opusenc", "oggenc")

missing = [name for name in MODULES if not find_spec(name)] + [name for name in PROGRAMS if not shutil.which(name)]
if missing:
    sys.exit(f"Missing: {', '.join(missing)}. tools/sound/README.md lists the packages.")
