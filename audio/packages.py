"""What these scripts need beside Python, by the names of Debian's packages."""
import pathlib
import shutil
import sys

import midi

SOUNDFONT = "musescore-general-soundfont-small"
INSTRUMENTS = "fluidsynth", "sox", SOUNDFONT


def need(*packages):
    """Ends the program where one is missing, and says how to get it."""
    missing = [name for name in packages if not (pathlib.Path(midi.SOUNDFONT).exists() if name == SOUNDFONT else shutil.which(name))]
    if missing:
        sys.exit(f"Missing: {', '.join(missing)}. On Debian: apt-get install {' '.join(missing)}")
