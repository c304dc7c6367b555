"""Fails when one of the levels' tables, levels/MASTER/README.md and RESULTS.md, tells of other levels than there are."""
import json
import pathlib
import re
import sys

MASTER = pathlib.Path(__file__).parent.parent / "levels/MASTER"
LEVELS = MASTER / "000_NORMAL/000_NORMAL"


def rows(table):
    """For each level what stands behind its number, up to the end of the first table."""
    text = (MASTER / table).read_text().split("\n\n## ")[0]
    lines = {}
    for number, rest in re.findall(r"^\| (\d+)((?:, hard)? \| [^|]+) \|", text, re.M):
        lines.setdefault(int(number), []).append(rest)
    return lines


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
    ideas, results = rows("README.md"), rows("RESULTS.md")
    for table, lines in ("README.md", ideas), ("RESULTS.md", results):
        for i in sorted({*range(1, len(levels) + 1), *lines}):
            if (count := len(lines.get(i, []))) != (i <= len(levels)):
                yield f"{table} has {count or 'no'} line{'s' * (count > 1)} for level {i}."
    for i, level in enumerate(levels, 1):
        if ideas.get(i, [""])[0].startswith(", hard") != bool(level.get("isHardLevel")) and i in ideas:
            yield f"README.md is wrong about whether level {i} is hard."
        if i in results and results[i][0] != f" | {level['touchLimit']}":
            yield f"RESULTS.md has{results[i][0].replace(' |', '')} moves for level {i}, which has {level['touchLimit']}."


told = [*faults(), *outdated()]
print("\n".join(told))
sys.exit(bool(told))
