"""Two clones change the levels of one set, and tools/merge-levels puts both sides together."""
import json
import os
import pathlib
import shutil
import subprocess
import sys
import tempfile

PROJECT = pathlib.Path(__file__).resolve().parent.parent
SET = pathlib.Path("levels/SET")
ENVIRONMENT = {name: value for name, value in os.environ.items() if not name.startswith("GIT_")} | {
    "GIT_CONFIG_GLOBAL": "/dev/null", "GIT_CONFIG_NOSYSTEM": "1", "GIT_EDITOR": "true",
    **{f"GIT_{who}_{what}": "a@b" for who in ("AUTHOR", "COMMITTER") for what in ("NAME", "EMAIL")}}


def run(*command):
    done = subprocess.run(command, capture_output=True, text=True, env=ENVIRONMENT)
    return done.returncode, done.stdout + done.stderr


def write(levels, note="A note."):
    """As the editor and a designer leave them: the number in a text is that of the place where it was last saved.
    The first letter is the board."""
    shutil.rmtree(SET, ignore_errors=True)
    folder = SET / "000_NORMAL/000_NORMAL"
    folder.mkdir(parents=True)
    for place, level in enumerate(levels):
        board = {"layerInfo": [], "blockInfo": [{"blockType": level[0]}], "width": 1}
        text = json.dumps({"stage": place, "touchLimit": level, **board}, indent="\t")
        (folder / f"{place}.txt").write_text(text)
    rows = "".join(f"| {number} | {level} |\n" for number, level in enumerate(levels, 1))
    if note:
        (SET / "README.md").write_text(f"# Levels\n| Level | Idea |\n|--:|---|\n{rows}\n{note}\n\n| 5 | stays |\n")


def read():
    texts = sorted(SET.glob("000_NORMAL/000_NORMAL/*.txt"), key=lambda file: int(file.stem))
    assert [file.stem for file in texts] == [str(place) for place in range(len(texts))]
    return " ".join(json.loads(file.read_text())["touchLimit"] for file in texts)


def commit(branch, start, levels, **table):
    run("git", "checkout", "-qB", branch, start)
    write(levels.split(), **table)
    run("git", "add", "-A")
    run("git", "commit", "-qm", branch)


def check(found, wanted):
    if found != wanted:
        sys.exit(f"wanted: {wanted}\nfound:  {found}")


def bring_together(way):
    """On the branch "ours", whatever git finds. Returns what goes on from there."""
    if way == "merge":
        run("git", "merge", "theirs")
        return "commit", "-qm", "both"
    if way == "squash":
        run("git", "merge", "--squash", "theirs")
        return "commit", "-qm", "both"
    if way == "rebase":
        run("git", "rebase", "theirs")
        return "rebase", "--continue"
    if way == "cherry-pick":  # Of one's own work.
        run("git", "checkout", "-q", "theirs")
        run("git", "cherry-pick", "ours")
        return "cherry-pick", "--continue"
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
    all_ways, merge = ("merge", "squash", "rebase", "cherry-pick", "stash"), ("merge",)
    for base, theirs, ours, wanted, note, ways in (
            ("a b c d e f", "a new b c d e f", "a b c d2 e f", "a new b c d2 e f", "", all_ways),
            ("a b c d e f", "a c d e f last", "a b c new d e2 f", "a c new d e2 f last", "", all_ways),
            ("a b c d e f", "b a c d e f", "a2 b c d e", "b a2 c d e", "", all_ways),
            ("a b c d e f", "a c d e f", "a b2 c d e f", "a b2 c d e f", "Level 2 stays:", all_ways),
            ("a b c d e f", "a b2 c d e f", "a b3 c d e f", "a b2 b3 c d e f", "level 2: yours is 3.", all_ways),
            ("a b c d e f", "a b2 c d e f", "b3 c d e f", "b2 b3 c d e f", "level 1: yours is 2.", merge),
            ("a b c d e f", "a b c d2 e f", "a b new d2 e f", "a b new d2 e f", "", merge),
            ("a b b b b f", "a b2 b b b f", "a b b b3 b f new", "a b2 b b3 b f new", "", merge),
            ("a b c d e f", "a c d e f", "a b d e f", "a d e f", "", merge)):
        for way in ways:
            commit("base", "start", base)
            commit("theirs", "base", theirs, note="Their note.")
            commit("ours", "base", ours)
            go_on = bring_together(way)
            failed, told = run("tools/merge-levels", *(["theirs"] if way == "squash" else []))
            check((failed, read()), (0, wanted))
            check((note in told, "evel " in told), (True, note != ""))
            rows = "".join(f"| {number} | {level} |\n" for number, level in enumerate(wanted.split(), 1))
            check((SET / "README.md").read_text().split("|--:|---|\n")[1], f"{rows}\nTheir note.\n\n| 5 | stays |\n")
            if run("git", "status", "--porcelain")[1]:
                check(run("git", *go_on)[0], 0)
            check(run("git", "status", "--porcelain"), (0, ""))

    # Git finds no conflict in these, and is wrong.
    commit("base", "start", "a b c d e f", note="")
    for theirs, wanted in (("a c d e f", "a d e f"), ("a b c d e f new", "a b d e f new")):
        commit("theirs", "base", theirs, note="")
        commit("ours", "base", "a b d e f", note="")
        check(run("git", "merge", "theirs")[0], 0)
        check((run("tools/merge-levels")[0], read()), (0, wanted))
        write("a d e f".split(), note="")  # Whoever deletes one now finds it deleted.
        run("tools/merge-levels")
        check(read(), "a d e f")
        run("git", "reset", "-q", "--hard")

    # A merge that was committed too early can still be put right; what was deleted in it after that stays deleted.
    commit("base", "start", "a b c d e f")
    commit("theirs", "base", "a new b c d e f")
    commit("ours", "base", "a b c d f")
    run("git", "merge", "theirs")
    run("git", "commit", "-qam", "both")
    check((run("tools/merge-levels")[0], read()), (0, "a new b c d f"))
    run("git", "reset", "-q", "--hard", "HEAD^")
    run("git", "merge", "theirs")
    run("tools/merge-levels")
    write("a new b c d".split())
    run("git", "commit", "-qam", "both")
    run("tools/merge-levels")
    check(read(), "a new b c d")

    # What stands in no commit is kept.
    commit("base", "start", "a b c d e f")
    commit("theirs", "base", "a b2 c d e f")
    commit("ours", "base", "new a b c d e f")
    run("git", "merge", "theirs")
    edited = SET / "000_NORMAL/000_NORMAL/2.txt"
    edited.write_text("unsaved")
    check(run("tools/merge-levels")[0], 1)
    check(edited.read_text(), "unsaved")
    run("git", "reset", "-q", "--hard")

    # So is a new file that a commit has left out, also for who puts it into the merge.
    for theirs in "a b2 c d e f", "a x b c d e":
        commit("theirs", "base", theirs)
        run("git", "checkout", "-qB", "ours", "base")
        write("new a b c d e f".split())
        run("git", "commit", "-qam", "ours")
        last = SET / "000_NORMAL/000_NORMAL/6.txt"
        kept = last.read_text()
        run("git", "merge", "theirs")
        run("git", "add", str(last))
        failed, told = run("tools/merge-levels")
        check((failed, "'git reset --merge HEAD'" in told, last.read_text()), (1, True, kept))
        run("git", "reset", "--merge", "HEAD")
        run("git", "add", "levels")
        run("git", "commit", "-qm", "ours")
        run("git", "merge", "theirs")
        check((run("tools/merge-levels")[0], read()), (0, "new a" + theirs[1:]))
        run("git", "reset", "-q", "--hard")


with tempfile.TemporaryDirectory() as place:
    os.chdir(place)
    main()
    os.chdir("/")
