"""Fails when one of the levels' tables, levels/MASTER/README.md and RESULTS.md, tells of other levels than there are."""
import json
import pathlib
import re
import sys

MASTER = pathlib.Path(__file__).parent.parent / "levels/MASTER"
LEVELS = MASTER / "000_NORMAL/000_NORMAL"


def rows(table):
    """The number and the next column of each line, up to the end of the first table."""
    text = (MASTER / table).read_text().split("\n\n## ")[0]
    return re.findall(r"^\| (\d+(?:, hard)?) \| ([^|]+) \|", text, re.M)


def mark(text):
    """As the solver prints it: without the number of an old place, and the id."""
    value = 2166136261
    for byte in re.sub(rb',\n\t"id": .*', b"", text[text.find(b"touchLimit"):]):
        value = (value ^ byte) * 16777619 % 2**32
    return f"{value % 65536:04x}"


def outdated():
    lines = re.findall(r"^\| (\d+) \|.* (\w+) \|$", (MASTER / "RESULTS.md").read_text(), re.M)
    for number, measured in lines:
        file = LEVELS / f"{int(number) - 1}.txt"
        if file.exists() and mark(file.read_bytes()) != measured:
            yield f"Level {number} has changed since the solver measured it for RESULTS.md."


def faults():
    levels = [json.loads((LEVELS / f"{i}.txt").read_text()) for i in range(len(list(LEVELS.glob("*.txt"))))]
    names = [f"{i}, hard" if level.get("isHardLevel") else str(i) for i, level in enumerate(levels, 1)]
    moves = [f"{i} with {level['touchLimit']} moves" for i, level in enumerate(levels, 1)]
    for table, wanted, found in (("README.md", names, [name for name, _ in rows("README.md")]),
                                 ("RESULTS.md", moves, [" with ".join(row) + " moves" for row in rows("RESULTS.md")])):
        if len(found) != len(wanted):
            yield f"{table} lists {len(found)} levels, and there are {len(wanted)}."
        yield from (f"{table} has level {f}, but it is {w}." for f, w in zip(found, wanted) if f != w)


told = [*faults(), *outdated()]
print("\n".join(told))
sys.exit(bool(told))
