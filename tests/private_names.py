"""private_names.py engine,foundation,...: fails when two files of an area keep the same name to themselves.

Most builds compile an area's files together, a few at a time: such a pair may build until another file comes.
"""
import collections
import pathlib
import re
import sys

ROOT = pathlib.Path(__file__).parent.parent
CONSTANT = re.compile(r"(?:static )?(?:constexpr |const |JsonPref<)")
CONSTANT_NAME = re.compile(r"(?<![.\w])(\w+)(?:\[\w*\])* = ")
CONSTRUCTED_NAME = re.compile(r"(?<=[\w>,] )(?!registered\b|atReset\b)([a-z]\w*)[({]")
OTHER_NAME = re.compile(r"(?:struct|class|enum class|union) (\w+)[^;]*$|(?:static )?\w[\w:<>,*& ]*[ *&](\w+\(.*\))$")


def private_names(code):
    is_private = False
    for line in code.splitlines():
        if line in ("namespace {", "}  // namespace"):
            is_private = line == "namespace {"
        elif not is_private and not line.startswith("static "):
            continue
        elif CONSTANT.match(line):
            yield from CONSTANT_NAME.findall(line) + CONSTRUCTED_NAME.findall(line)
        elif name := OTHER_NAME.match(line):
            yield name[1] or name[2]


found = False
for area in sys.argv[1].split(","):
    users = collections.defaultdict(set)
    for file in sorted((ROOT / area).rglob("[!.]*.cpp")):
        for name in private_names(file.read_text("utf-8")):
            users[name].add(str(file.relative_to(ROOT)))
    for name, files in users.items():
        if len(files) > 1:
            found = True
            print(f"{name} stands in {', '.join(sorted(files))}: they need two names")
sys.exit(found)
