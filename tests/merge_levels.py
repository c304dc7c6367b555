"""Two clones change the levels of one set, and tools/merge-levels puts both sides together."""
import json
import os
import pathlib
import re
import shutil
import subprocess
import sys
import tempfile
import zlib

PROJECT = pathlib.Path(__file__).resolve().parent.parent
SET, NEXT = pathlib.Path("levels/SET"), pathlib.Path("levels/NEXT")
ENVIRONMENT = {name: value for name, value in os.environ.items() if not name.startswith("GIT_")} | {
    "GIT_CONFIG_GLOBAL": "/dev/null", "GIT_CONFIG_NOSYSTEM": "1", "GIT_EDITOR": "true",
    **{f"GIT_{who}_{what}": "a@b" for who in ("AUTHOR", "COMMITTER") for what in ("NAME", "EMAIL")}}


def run(*command):
    done = subprocess.run(command, capture_output=True, text=True, env=ENVIRONMENT)
    return done.returncode, done.stdout + done.stderr


def write(levels, note="A note."):
    """As the editor and a designer leave them. "b2X" is level b with 2 moves and board X. After a | comes NEXT."""
    end = levels.index("|") if "|" in levels else len(levels)
    write_set(SET, levels[:end], note)
    write_set(NEXT, levels[end + 1:] or ["u"], note)


def write_set(place, levels, note):
    shutil.rmtree(place, ignore_errors=True)
    folder = place / "000_NORMAL/000_NORMAL"
    folder.mkdir(parents=True)
    names = [re.match("[a-z]+", level)[0] for level in levels]
    for i, (level, name) in enumerate(zip(levels, names)):
        moves, board = re.fullmatch(r"(\d*)([A-Z]*)", level[len(name):]).groups()
        members = {"stage": i, "touchLimit": moves, "blockInfo": [{"blockType": board}], "author": name,
                   "starCondition": moves + board}
        if name.startswith("tool"):
            members["tutorial"] = [{"tutorialType": "ITEM", "itemIndexArray": [0]}]
        text = json.dumps(members | {"id": f"{zlib.crc32(name.encode()):08x}"}, indent="\t")
        (folder / f"{i}.txt").write_text(text)
    if note:
        table = f"| Level | Idea |\n|--:|---|\n{rows(names)}"
        (place / "README.md").write_text(f"# Levels\n{table}\n{note}\n\n| 5 | stays |\n")


def set_moves(number, moves):
    file = SET / f"000_NORMAL/000_NORMAL/{number}.txt"
    file.write_text(re.sub('(?<="touchLimit": ")[0-9]*', str(moves), file.read_text()))


def rows(names):
    return "".join(f"| {number} | {name} |\n" for number, name in enumerate(names, 1))


def read():
    following = read_set(NEXT)
    return read_set(SET) + (f" | {following}" if following != "u" else "")


def read_set(place):
    files = place.glob("000_NORMAL/000_NORMAL/*.txt")
    texts = [file.read_text() for file in sorted(files, key=lambda file: int(file.stem))]
    levels = [json.loads(text) for text in texts]
    check([json.dumps(level, indent="\t") for level in levels], texts)
    check(len({level["id"] for level in levels}), len(levels))
    return " ".join(level["author"] + level["touchLimit"] + level["blockInfo"][0]["blockType"] for level in levels)


def commit(branch, start, levels, **table):
    run("git", "checkout", "-qB", branch, start)
    write(levels.split(), **table)
    run("git", "add", "-A")
    run("git", "commit", "-qm", branch)


def part_and_merge(base, theirs, ours):
    """On the branch "ours", as git does it."""
    commit("base", "start", base)
    commit("theirs", "base", theirs)
    commit("ours", "base", ours)
    run("git", "merge", "theirs")


def check(found, wanted):
    if found != wanted:
        sys.exit(f"wanted: {wanted}\nfound:  {found}")


def bring_together(way):
    """On the branch "ours", whatever git finds. Returns what goes on from there."""
    if way == "merge":
        run("git", "merge", "theirs")
    elif way == "committed":  # Too early.
        run("git", "merge", "theirs")
        run("git", "commit", "-qam", "both")
    elif way == "squash":
        run("git", "merge", "--squash", "theirs")
    elif way == "rebase":
        run("git", "rebase", "theirs")
        return "rebase", "--continue"
    elif way == "cherry-pick":
        run("git", "checkout", "-q", "theirs")
        run("git", "cherry-pick", "ours")
        return "cherry-pick", "--continue"
    elif way == "stash":
        run("git", "reset", "-q", "base")
        run("git", "stash", "-u")
        run("git", "merge", "theirs")
        run("git", "stash", "pop")
    return "commit", "-qm", "both"


def main():
    run("git", "init", "-q")
    pathlib.Path("tools").mkdir()
    shutil.copy(PROJECT / "tools/merge-levels", "tools")
    shutil.copy(PROJECT / ".gitattributes", ".")
    run("git", "add", "-A")
    run("git", "commit", "-qm", "start")
    run("git", "branch", "start")
    who = {"committed": ("the merged branch", "this branch"), "cherry-pick": ("this branch", "the picked commit")}
    all_ways, merge = ("merge", "committed", "squash", "rebase", "cherry-pick", "stash"), ("merge",)
    stays = "Level {} stays: {{0}} deleted it, {{1}} changed it."
    back = "Level {} is back: {{1}} deleted it, {{0}} changed it."
    versions = ("Levels {} and {} are two versions of one: the first is from {{0}}, the second from {{1}}. "
                "Delete the one that you don't want.")
    commit("base", "start", "a b c d e f")
    for theirs, ours, wanted, note, ways in (
            ("a new b c d e f", "a b c d2 e f", "a new b c d2 e f", "", merge),
            ("a c d e f last", "a b c new d e2 f", "a c new d e2 f last", "", merge),
            ("b a c d e f", "a2 b c d e", "b a2 c d e", "", merge),
            ("a b c d e2 f", "e a b c d f new", "e2 a b c d f new", "", merge),
            ("a c d e f", "a b d e f", "a d e f", "", merge),
            ("b c a d e f", "b c d e a f", "b c a d e f",
             "Level 3 was moved by both sides: look at the order of the levels.", merge),
            ("c b a d e f", "a b e d c f", "c b e d a f",
             "Level 1 was moved by both sides: look at the order of the levels.", merge),
            ("d b c a e f", "a c b d e2 f new", "d c b a e2 f new", "", merge),
            ("c b a d e f", "c b a d e2 f", "c b a d e2 f", "", merge),
            ("a b d2 e f", "a b c d2 e f", "a b d2 e f", "", merge),
            ("a b new d2 e f", "a b c new d e f", "a b new d2 e f", "", merge),
            ("a new b c d e f", "a b c d e f new2", "a new new2 b c d e f", versions.format(2, 3), merge),
            ("a c d e f", "a b2 c d e f", "a b2 c d e f", stays.format(2), all_ways),
            ("a b c d e f2", "a b c d e", "a b c d e f2", back.format(6), ("committed",)),
            ("a b2 c d e f", "a c2 d e f", "a b2 c2 d e f", back.format(2), merge),
            ("a b2 c d e f", "a new b3 c d e f", "a new b2 b3 c d e f", versions.format(3, 4), all_ways),
            ("a b c d e | u x", "a b c d e f2", "a b c d e f2 | u x", stays.format(6), all_ways),
            ("a b2 c d e f", "a bX c d e f", "a b2X c d e f",
             "Level 2 has the changes of both sides: count its stars, and play it.", merge),
            ("a b2X c d e f", "a b2Y c d e f", "a b2X b2Y c d e f", versions.format(2, 3), merge)):
        for way in ways:
            commit("theirs", "base", theirs, note="Their note.")
            commit("ours", "base", ours)
            go_on = bring_together(way)
            failed, told = run("tools/merge-levels")
            check((failed, read()), (0, wanted))
            expected = note.format(*who.get(way, ("the other side", "you")))
            if way == "cherry-pick":  # Which brings one's own back to where it was deleted.
                expected = expected.replace("stays", "is back")
            check("\n".join(re.findall("^Level.*", told, re.M)), expected)
            check((SET / "README.md").read_text().split("|--:|---|\n")[1],
                  f"{rows(re.findall('[a-z]+', wanted.split('|')[0]))}\nTheir note.\n\n| 5 | stays |\n")
            if run("git", "status", "--porcelain")[1]:
                check(run("git", *go_on)[0], 0)
            check(run("git", "status", "--porcelain"), (0, ""))

    # A level of a copied set may be taken for one that was moved there.
    commit("base", "start", "a b c d e f")
    commit("theirs", "base", "a b new c d e f")
    run("git", "checkout", "-qB", "ours", "base")
    shutil.copytree(SET, "levels/COPY")
    write("a c d e f".split())
    copied = read_set(pathlib.Path("levels/COPY"))
    run("git", "add", "-A")
    run("git", "commit", "-qm", "ours")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(read_set(pathlib.Path("levels/COPY")), copied)
    run("git", "reset", "-q", "--hard")

    # A set keeps what it needs, also where one side has deleted it. One that was renamed stays as git has merged it.
    for change, wanted in (("rm", "-rq", str(SET)), "a2"), (("mv", str(SET), "levels/EASTER"), ""):
        commit("base", "start", "a b c")
        for name in "Data.Root.txt", "itemUnlockLevel.txt":
            (SET / name).write_text(name)
        run("git", "add", "-A")
        run("git", "commit", "-qm", "base")
        run("git", "branch", "-f", "base")
        run("git", "checkout", "-qB", "theirs")
        run("git", *change)
        run("git", "commit", "-qm", "theirs")
        run("git", "checkout", "-qB", "ours", "base")
        set_moves(0, 2)
        run("git", "commit", "-qam", "ours")
        run("git", "merge", "theirs")
        run("tools/merge-levels")
        check(read_set(SET), wanted)
        check((SET / "Data.Root.txt").exists(), bool(wanted))
        check(wanted or read_set(pathlib.Path("levels/EASTER")), wanted or "a2 b c")
        run("git", "reset", "-q", "--hard")
        run("git", "clean", "-fdq")

    # What a designer has done between this and the commit isn't taken for a fault.
    part_and_merge("a b c d e f", "a new b2 c d e f", "a b3 c d e last f")
    run("tools/merge-levels")
    check(read(), "a new b2 b3 c d e last f")
    folder = SET / "000_NORMAL/000_NORMAL"
    for number in range(3, 8):  # The second version goes, and a level is changed.
        (folder / f"{number + 1}.txt").rename(folder / f"{number}.txt")
    set_moves(0, 9)
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    for name in [], ["HEAD"]:
        told = run("tools/merge-levels", *name)[1]
        check(told.startswith("The last merge has no levels to put together."), True)
    run("git", "reset", "-q", "--hard")

    # So does a level that was made meanwhile, also at the place of another.
    part_and_merge("a b c d e f", "a b d e f", "a b c2 d e f")
    folder = SET / "000_NORMAL/000_NORMAL"
    made = (folder / "0.txt").read_text().replace('"author": "a"', '"author": "made"')
    (folder / "5.txt").write_text(re.sub('"id": ".*"', '"id": "12345678"', made))
    run("tools/merge-levels")
    check(read(), "a b c2 d e f made")
    run("git", "reset", "-q", "--hard", "HEAD^")

    run("git", "merge", "theirs")
    last = len(list(folder.glob("*.txt")))
    for number in range(last, 2, -1):  # Inserted, as the editor does it.
        (folder / f"{number - 1}.txt").rename(folder / f"{number}.txt")
    (folder / "2.txt").write_text(re.sub('"id": ".*"', '"id": "12345678"', made))
    run("tools/merge-levels")
    check(sorted(read().split()), sorted("a b c2 d e f made".split()))
    run("git", "reset", "-q", "--hard")
    run("git", "clean", "-fdq")

    # Where a merge by numbers has made two of one level, the one that was changed since then stays.
    part_and_merge("a b c d e f g", "a c d e f b g", "a b c d e f2 g")
    run("git", "checkout", "--ours", ".")
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    set_moves(5, 3)
    run("git", "commit", "-qam", "later")
    mending = re.search("tools/merge-levels (.+)", run("tools/merge-levels")[1])
    run("tools/merge-levels", mending[1])
    check(read(), "a c d e f3 b g")
    commit("theirs", "base", "a new b c d e f g")  # And else the one that was meant.
    commit("ours", "base", "a b2 c d e f g")
    run("git", "merge", "theirs")
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    set_moves(0, 7)
    run("git", "commit", "-qam", "later")
    run("tools/merge-levels", "HEAD^")
    check(read(), "a7 new b2 c d e f g")

    # What was saved since the pull goes along with its level.
    part_and_merge("a b c d e f", "a new b c d e f", "a b c last d e")
    third = SET / "000_NORMAL/000_NORMAL/2.txt"
    mine = run("git", "show", f"HEAD:{third}")[1]
    third.write_text(mine.replace('"touchLimit": ""', '"touchLimit": "7"'))
    run("tools/merge-levels")
    check(read(), "a new b c7 last d e")
    check(run("git", "status", "--porcelain"), (0, ""))
    run("git", "reset", "-q", "--hard")

    # Tools are unlocked where the levels teach them, also when another one has taken that place, or as somebody chose.
    for base, their, number, place in ((3, "new a b tool d", 4, 5), (3, "a b toolnew d tool", 3, 4),
                                       (3, "a b tool d", 7, 7), (3, "a b d", 2, 3), (4, "a b tool d2", 4, 5)):
        for side, levels, unlock in (("base", "a b tool d", base), ("theirs", their, number),
                                     ("ours", "a last b tool d", base + 1)):  # It has moved along.
            commit(side, "start" if side == "base" else "base", levels)
            (SET / "itemUnlockLevel.txt").write_text(f'{{"drill": {unlock}}}')
            run("git", "add", "-A")
            run("git", "commit", "-qm", side)
        run("git", "merge", "theirs")
        run("tools/merge-levels")
        check((SET / "itemUnlockLevel.txt").read_text(), f'{{"drill": {place}}}')
        run("git", "reset", "-q", "--hard")

    # Where git takes a level back that isn't the last one any more, the later ones move up.
    commit("base", "start", "a b c", note="")
    commit("ours", "base", "a b c d", note="")
    run("git", "checkout", "-q", "ours")
    write("a b c d e".split(), note="")
    run("git", "add", "-A")
    run("git", "commit", "-qm", "later")
    check(run("git", "revert", "--no-edit", "HEAD^")[0], 0)
    check((run("tools/merge-levels")[0], read()), (0, "a b c e"))
    run("git", "reset", "-q", "--hard")

    # Where two branches were merged into each other, both merges count as what went before.
    commit("base", "start", "a b c d e f")
    commit("summer", "base", "a x b c d e f")
    commit("main", "base", "a b c d e new f")
    for branch, other in ("both", "main"), ("main", "summer"):
        run("git", "checkout", "-qB", branch, "summer" if branch == "both" else "main")
        run("git", "merge", other)
        run("tools/merge-levels")
        run("git", "commit", "-qam", "both")
    set_moves(1, 2)
    run("git", "commit", "-qam", "later")
    run("git", "checkout", "-q", "both")
    run("git", "merge", "main")
    run("tools/merge-levels")
    check(read(), "a x2 b c d e new f")
    run("git", "reset", "-q", "--hard")

    # Git finds no conflict in these, and is wrong.
    commit("base", "start", "a b c d e f", note="")
    for theirs, wanted in (("a c d e f", "a d e f"), ("a b c d e f new", "a b d e f new")):
        commit("theirs", "base", theirs, note="")
        commit("ours", "base", "a b d e f", note="")
        check(run("git", "merge", "theirs")[0], 0)
        for merged in "HEAD", "HEAD^":  # Once, and after this was taken back.
            run("git", "reset", "-q", "--hard", merged)
            check((run("tools/merge-levels")[0], read()), (0, wanted))
        write("a d e f".split(), note="")  # Whoever deletes one now finds it deleted.
        run("tools/merge-levels")
        check(read(), "a d e f")
        run("git", "reset", "-q", "--hard")

    # Who has solved the conflicts, with this or without it, is not overruled.
    commit("theirs", "base", "a new b c d e f")
    commit("ours", "base", "a b c d f")
    for tool in "tools/merge-levels", "true":
        run("git", "checkout", "-qB", "both", "ours")
        run("git", "merge", "theirs")
        run(tool)
        write("a new b c d".split())
        run("git", "add", "-A")
        run("git", "commit", "-qm", "both")
        failed, told = run("tools/merge-levels")
        check((failed, "To mend it: tools/merge-levels " in told, read()), (0, tool == "true", "a new b c d"))

    # A merge that was solved without this is mended at any time, and later work stays.
    for solving in ("add", "levels"), ("checkout", "--ours", "."):
        for name in "HEAD", "theirs", "HEAD~1":
            run("git", "checkout", "-qB", "both", "ours")
            run("git", "merge", "theirs")
            run("git", *solving)
            run("git", "commit", "-qam", "both")
            wanted = "a new b c d f"
            if name != "HEAD":
                set_moves(0, 7)
                run("git", "commit", "-qam", "later")
                wanted = "a7 new b c d f"
            check((run("tools/merge-levels", name)[0], read()), (0, wanted))
            run("git", "commit", "-qm", "mended")
            check(run("git", "status", "--short"), (0, ""))

    # A deleted level that somebody has changed and saved while he solved conflicts isn't taken for a fault.
    commit("theirs", "base", "a c d e f")
    commit("ours", "base", "a b c d2 e f")
    run("git", "merge", "theirs")
    write("a c d2 e f b3".split())
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    check("To mend it" in run("tools/merge-levels")[1], False)

    # Also after the next merge.
    commit("theirs", "base", "a new b c d e f")
    commit("ours", "base", "a b c d f")
    run("git", "merge", "theirs")
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    commit("later", "theirs", "a new b2 c d e f")
    run("git", "checkout", "-q", "ours")
    run("git", "merge", "later")
    run("tools/merge-levels")
    run(*re.search("tools/merge-levels .+", run("tools/merge-levels")[1])[0].split())
    check(read(), "a new b2 c d f")
    check("To mend it" in run("tools/merge-levels")[1], False)

    # Git's marks in a table's text are never committed.
    commit("theirs", "base", "a new b c d e f", note="Their note.")
    commit("ours", "base", "a b c d f", note="My note.")
    run("git", "merge", "theirs")
    run("git", "checkout", "HEAD", "--", *(str(place / "README.md") for place in (SET, NEXT)))
    run("git", "add", "-A")
    run("git", "commit", "-qm", "both")
    run("tools/merge-levels", "HEAD")
    check("<<<<<<<" in run("git", "show", f"HEAD:{SET}/README.md")[1], False)
    check(read(), "a new b c d f")
    run("git", "reset", "-q", "--hard")

    # Where both have changed a level's line in a table, both stay with it.
    commit("base", "start", "a b c")
    table = SET / "README.md"
    for side in "theirs", "ours":
        commit(side, "base", "a b c")
        table.write_text(table.read_text().replace("| a |", f"| {side} |"))
        run("git", "commit", "-qam", side)
    run("git", "merge", "theirs")
    check("Level 1 has 2 lines in README.md." in run("tools/merge-levels")[1], True)
    run("git", "commit", "-qam", "both")
    run("git", "checkout", "-qb", "solved")  # By hand, which others' runs leave so.
    table.write_text(table.read_text().replace("| 1 | ours |\n", "").replace("A note", "A better note"))
    run("git", "commit", "-qa", "--amend", "-m", "solved")
    run("tools/merge-levels")
    check(run("git", "status", "--porcelain"), (0, ""))
    commit("later", "theirs", "new a b c")
    run("git", "merge", "ours")
    run("tools/merge-levels")
    check(re.findall(r"(\d) \| ([bc]) ", table.read_text()), [("3", "b"), ("4", "c")])
    run("git", "reset", "-q", "--hard")

    # A table that nobody has changed follows the levels.
    commit("base", "start", "a b c d e")
    for side, levels in ("theirs", "a new b c d e"), ("ours", "a b c last d e"):
        commit(side, "base", levels)
        run("git", "checkout", "base", str(table))
        run("git", "commit", "-qa", "--amend", "-m", side)
    run("git", "merge", "theirs")
    check("lines in" in run("tools/merge-levels")[1], False)
    check(re.findall(r"(\d) \| ([a-e]) ", table.read_text()), [*zip("13467", "abcde")])

    # So does one whose lines were not all numbered anew.
    run("git", "checkout", "-qB", "theirs", "base")
    write("a new b c e".split())
    table.write_text("| 1 | a |\n| 2 | new |\n| 2 | b |\n| 3 | c |\n| 5 | e |\n")
    run("git", "commit", "-qam", "theirs")
    commit("ours", "base", "a b c last d e")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(re.findall(r"(\d) \| (\w+) ", table.read_text()), [*zip("123456", "a new b c last e".split())])

    # One that was put right since then stays so.
    run("git", "checkout", "-q", "base")
    write("a b new c d e".split())
    run("git", "checkout", "base", str(table))
    run("git", "commit", "-qam", "late")
    run("git", "branch", "-f", "late")
    commit("theirs", "late", "a b new c d e")
    run("git", "checkout", "-qB", "ours", "late")
    set_moves(0, 2)
    table.write_text(table.read_text().replace("| 1 | a |", "| 1 | a new a |"))
    run("git", "commit", "-qam", "ours")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(re.findall(r"\d \| (\w+) ", table.read_text())[:6], "a b new c d e".split())

    # So does the line of a level whose place another version took.
    commit("base", "start", "a b c")
    run("git", "checkout", "-qB", "theirs", "base")
    write("a new c".split())
    run("git", "checkout", "base", str(table))
    run("git", "commit", "-qam", "theirs")
    commit("ours", "base", "a b c2")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(re.findall(r"\d \| (\w+) ", table.read_text())[:3], [*"abc"])

    # Also where the last level has no line yet.
    commit("base", "start", "a b c d e")
    commit("theirs", "base", "a2 b c d e")
    run("git", "checkout", "-qB", "ours", "base")
    write("a version d e new".split())
    table.write_text("| 1 | a |\n| 2 | c |\n| 3 | d |\n| 4 | e |\n")
    run("git", "commit", "-qam", "ours")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(re.findall(r"\d \| (\w+) ", table.read_text()), [*"acde"])

    # Also where only tables have a conflict, this says what it has done.
    commit("base", "start", "a b c")
    for side, idea in ("theirs", "c"), ("ours", "b"):
        run("git", "checkout", "-qB", side, "base")
        table.write_text(table.read_text().replace(f"| {idea} |", f"| a new {idea} |"))
        run("git", "commit", "-qam", side)
    run("git", "merge", "theirs")
    check("tables are merged.\nThis is committed." in run("tools/merge-levels")[1], True)

    # Where each side deletes another version of a level, both stay.
    commit("base", "start", "a b c", note="")
    commit("theirs", "base", "a b2 c", note="")
    commit("ours", "base", "a b3 c", note="")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    run("git", "commit", "-qam", "both")
    run("git", "branch", "versions")
    for side, moves in ("theirs", ("21", "32")), ("ours", ("32",)):
        run("git", "checkout", "-qB", side, "versions")
        for number, place in moves:
            (SET / f"000_NORMAL/000_NORMAL/{number}.txt").replace(SET / f"000_NORMAL/000_NORMAL/{place}.txt")
        run("git", "commit", "-qam", side)
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(read(), "a b3 b2 c")
    run("git", "reset", "-q", "--hard")

    # A deleted set comes back for a changed level, wherever git has put that.
    commit("theirs", "base", "a b c x", note="")
    shutil.rmtree(NEXT)
    run("git", "commit", "-qa", "--amend", "-m", "theirs")
    commit("ours", "base", "a b c | u2", note="")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(read(), "a b c x | u2")
    run("git", "reset", "-q", "--hard")

    # What stands in no commit is kept.
    part_and_merge("a b c d e f", "a b2 c d e f", "new a b c d e f")
    edited = SET / "000_NORMAL/000_NORMAL/2.txt"
    edited.write_text("unsaved")
    check(run("tools/merge-levels")[0], 1)
    check(edited.read_text(), "unsaved")
    run("git", "reset", "-q", "--hard")

    # So is what somebody works on while others' levels come.
    commit("theirs", "base", "a b2 c d e f")
    run("git", "checkout", "-qB", "ours", "base")
    run("git", "branch", "-qu", "theirs")
    write("a b c d f".split())
    run("git", "pull", "-q")
    run("tools/merge-levels")
    check(read(), "a b2 c d f")
    run("git", "reset", "-q", "--hard")
    write("a b2 c d e f new".split())
    run("git", "checkout", "-q", "--", str(table))
    run("git", "stash", "-u")
    commit("theirs", "theirs", "a b2 c d e")
    run("git", "checkout", "-q", "ours")
    run("git", "pull", "-q")
    run("git", "stash", "pop")
    run("tools/merge-levels")
    check((SET / "000_NORMAL/000_NORMAL/5.txt").exists(), True)
    run("git", "reset", "-q", "--hard")
    run("git", "clean", "-fdq")

    # So is a new file that a commit has left out, also for who puts it into the merge.
    for theirs in "a b2 c d e f", "a x b c d e":
        commit("theirs", "base", theirs)
        run("git", "checkout", "-qB", "ours", "base")
        write("new a b c d e f".split())
        run("git", "commit", "-qam", "ours")
        run("git", "merge", "theirs")
        run("git", "add", str(SET / "000_NORMAL/000_NORMAL/6.txt"))
        check((run("tools/merge-levels")[0], read()), (0, "new a" + theirs[1:]))
        run("git", "reset", "-q", "--hard")

    commit("theirs", "base", "a b2 c d e f")
    for wanted in "new a b2 c d e f", "a b2 c d2 e f":
        commit("ours", "base", "a b c d2 e f")
        if "new" in wanted:
            run("git", "reset", "-q", "--hard", "base")
        write("new a b c d e f".split())
        if "new" in wanted:
            run("git", "commit", "-qam", "ours")
        else:  # Taken back, which leaves the last one there twice.
            run("git", "restore", "levels")
        run("git", "merge", "theirs")
        run("tools/merge-levels")
        check(read(), wanted)
        check(f"| {len(wanted.split())} | f |" in (SET / "README.md").read_text(), True)
    run("git", "reset", "-q", "--hard")
    run("git", "clean", "-fdq")

    # Two branches that have merged each other may each take back what the other has brought.
    part_and_merge("a b c d e f", "a b2 c d e f", "a b c2 d e f")
    run("git", "checkout", "-q", "theirs")
    run("git", "merge", "ours^1")
    commit("theirs", "theirs", "a b2 c d e f")
    commit("ours", "ours", "a b c2 d e f")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    check(read(), "a b c d e f")
    run("git", "reset", "-q", "--hard")

    # A stash without new files lacks the last level where one came before it. The editor adds them to git.
    last = SET / "000_NORMAL/000_NORMAL/6.txt"
    for is_added in True, False:
        commit("theirs", "base", "a b2 c d e f")
        run("git", "checkout", "-qB", "ours", "base")
        run("git", "branch", "-qu", "theirs")
        write("a new b c d e f".split())
        if is_added:
            run("git", "add", str(last))
        run("git", "stash")
        check(last.exists(), not is_added)
        last.unlink(missing_ok=True)
        run("git", "pull", "-q")
        run("git", "stash", "pop")
        run("tools/merge-levels")
        check(read(), "a new b2 c d e f")
        check("| 7 | f |" in (SET / "README.md").read_text(), True)
        run("git", "reset", "-q", "--hard")


with tempfile.TemporaryDirectory() as place:
    os.chdir(place)
    main()
    os.chdir("/")
