"""Lists how loud each sound and each piece of music is, and fails for one that is missing, clipped or uneven.

check.py --names    only says which are missing, and needs no tools
"""
import pathlib
import re
import sys
from concurrent.futures import ThreadPoolExecutor

import loudness
import music
import packages
import sounds

ROOT = pathlib.Path(__file__).parent.parent
PLAYED = re.compile(r'SoundHelper::Play\w*\(\s*"(\w+)"')
IN_SCREENS = re.compile(r'"sounds": *\[([^]]*)\]')
WANTED = {name: family.heard for family in sounds.FAMILIES for name in family.sounds}


def names_in_game():
    code = (file for file in ROOT.glob("*/**/*.cpp") if file.relative_to(ROOT).parts[0] not in ("build", "tests"))
    played = {name for file in code for name in PLAYED.findall(file.read_text("utf-8"))}
    lists = [names for file in ROOT.glob("assets/templates/**/*.json") for names in IN_SCREENS.findall(file.read_text("utf-8"))]
    return played | {name for names in lists for name in re.findall(r'"([^"]+)"', names)}


def tell_missing(files):
    missing = sorted((WANTED.keys() | music.SONGS.keys() | names_in_game()) - {file.stem for file in files})
    print("missing:", ", ".join(missing) or "none")
    return bool(missing)


def faults(file, measured):
    name = file.stem
    if measured.peak > -.5:
        yield "clipped"
    if name in music.SONGS:
        if abs(loudness.measure_music(file) - music.LOUDNESS) > .5:
            yield "should be as loud as other music"
    elif name not in WANTED:
        yield "has no recipe"
    elif abs(measured.heard - WANTED[name]) > 3:
        yield f"should be heard at {WANTED[name]}"


def main():
    files = sorted(sounds.TARGET.glob("*.ogg")) + sorted(music.TARGET.glob("*.ogg"))
    if sys.argv[1:] == ["--names"]:
        sys.exit(tell_missing(files))
    packages.need("sox")
    with ThreadPoolExecutor() as pool:
        measured = dict(zip(files, pool.map(loudness.measure, files)))

    failed = False
    print("name                  heard  average   peak  seconds")
    for file, values in measured.items():
        found = list(faults(file, values))
        failed |= bool(found)
        print(f"{file.stem:20}  {values.heard:5.1f}  {values.average:7.1f}  {values.peak:5.1f}  {values.seconds:7.2f}  {', '.join(found)}")

    sys.exit(tell_missing(files) or failed)


if __name__ == "__main__":
    main()
