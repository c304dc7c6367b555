/*
 * Checks that changes to numbered level files happen as a whole or not at all, even when the
 * process is killed, a system call fails, or someone else writes at the same time. Levels are
 * marked by their number of moves, and a short text of places and moves is compared before and
 * after a change. The kill and failure cases run the change under a system call filter, then open
 * the folder again as the next start would, since opening it puts right what was left half done.
 * The remaining cases cover links, protected files, gaps, splitting and the levels that unlock
 * items.
 */
#include <doctest/doctest.h>
#include <linux/filter.h>
#include <linux/seccomp.h>
#include <sys/prctl.h>
#include <sys/stat.h>
#include <sys/syscall.h>

#include <thread>

#include "engine/data/SafeFile.h"
#include "level_data/FolderChange.h"
#include "tests/RunAndKill.h"
#include "tests/level_data/LevelSet.h"

using namespace quillow;
namespace fs = std::filesystem;

namespace {

// Levels are told apart by their moves.
LevelData Level(int moves)
{
    LevelData level;
    level.touchLimit = moves;
    return level;
}

// "0:5 1:7" are two levels with five and seven moves.
std::string Show(const LevelSet& set)
{
    // The digit stands 13 characters after the start of touchLimit: ten letters, a quote, a colon
    // and a space. Just one character is taken, so tests that use this must keep moves below 10. A
    // file that is missing or has no touchLimit is left out.
    std::string text;
    for (const auto* name : {"0", "1", "2", "3", "4"}) {
        const std::string level = set.Get(set.levels + name + ".txt");
        const size_t moves = level.find("touchLimit");
        if (moves != level.npos) text += name + std::string(":") + level.substr(moves + 13, 1) + " ";
    }
    return text;
}

// For this process: a disk that writes at once, and that may not let two folders change places in one step.
void UseDisk(bool canExchange)
{
    // The fifth argument of renameat2, args[4], holds its flags. With ~0u as the forbidden value
    // no real call matches, so exchanging stays possible.
    constexpr auto number = offsetof(seccomp_data, nr), flags = offsetof(seccomp_data, args[4]);
    const unsigned forbidden = canExchange ? ~0u : RENAME_EXCHANGE;
    // Jumps count from the following rule. fsync skips four, to the rule that returns error 0: the
    // call reports success without being run. renameat2 goes on to compare its flags and gets
    // EINVAL if they match, as from a file system that cannot exchange. Everything else lands on
    // the last rule and is allowed. Adding or removing a rule means counting the jumps again.
    sock_filter rules[] = {
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, number),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_fsync, 4, 0),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, SYS_renameat2, 0, 4),
        BPF_STMT(BPF_LD | BPF_W | BPF_ABS, flags),
        BPF_JUMP(BPF_JMP | BPF_JEQ | BPF_K, forbidden, 0, 2),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | EINVAL),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ERRNO | 0),
        BPF_STMT(BPF_RET | BPF_K, SECCOMP_RET_ALLOW),
    };
    const sock_fprog program{std::size(rules), rules};
    // The kernel takes a filter from an ordinary user only after the no-new-privileges flag is
    // set, so the order matters. A filter cannot be taken off again, so this belongs in a process
    // that ends soon after.
    if (prctl(PR_SET_NO_NEW_PRIVS, 1, 0, 0, 0) != 0 || prctl(PR_SET_SECCOMP, SECCOMP_MODE_FILTER, &program) != 0)
        _exit(2);
}

}  // namespace

TEST_CASE("levels are inserted, deleted and swapped, or all stays as it was")
{
    struct Case {
        std::string what;
        std::function<void(LevelSet&)> prepare;
        std::function<bool(const LevelFiles&)> change;
        bool isDone;
        const char* after;  // Before: "0:5 1:6 2:7 "
    };
    const auto nothing = [](LevelSet&) {};
    const auto insert = [](const LevelFiles& files) { return files.Insert(1, Level(9)); };
    const auto swap = [](const LevelFiles& files) { return files.Swap(0, 2); };
    const auto remove = [](const LevelFiles& files) { return files.Delete(0); };
    // Something that is no level stands where the last one would go.
    const auto block = [](LevelSet& set) { set.Put(set.levels + "3.txt/x", ""); };
    // As on a drive that is not there now.
    const auto hide = [](LevelSet& set) { fs::create_symlink("nowhere", set.folder / (set.levels + "3.txt")); };
    // Refused changes expect the starting text again, which shows that no file was moved before
    // the refusal. In the last case level 4 lies behind a gap, so deleting level 0 moves 1 and 2
    // down and leaves 4 in its place.
    const Case cases[] = {
        {"insert", nothing, insert, true, "0:5 1:9 2:6 3:7 "},
        {"insert at the end", nothing, [](auto& files) { return files.Insert(3, Level(9)); }, true, "0:5 1:6 2:7 3:9 "},
        {"insert after a gap", nothing, [](auto& files) { return files.Insert(4, Level(9)); }, false, "0:5 1:6 2:7 "},
        {"insert without room", block, insert, false, "0:5 1:6 2:7 "},
        {"insert before a level out of reach", hide, insert, false, "0:5 1:6 2:7 "},
        {"merge without a level out of reach", hide, [](auto& files) { return files.Merge(); }, false, "0:5 1:6 2:7 "},
        {"insert beside another editor's lock",
         [](LevelSet& set) { fs::create_symlink("nowhere", set.folder / (set.levels + ".#1.txt")); }, insert, true,
         "0:5 1:9 2:6 3:7 "},
        {"swap", nothing, swap, true, "0:7 1:6 2:5 "},
        {"swap with itself", nothing, [](auto& files) { return files.Swap(1, 1); }, true, "0:5 1:6 2:7 "},
        {"swap with none", nothing, [](auto& files) { return files.Swap(0, 3); }, false, "0:5 1:6 2:7 "},
        {"delete", nothing, remove, true, "0:6 1:7 "},
        {"delete the last", nothing, [](auto& files) { return files.Delete(2); }, true, "0:5 1:6 "},
        {"delete none", nothing, [](auto& files) { return files.Delete(3); }, false, "0:5 1:6 2:7 "},
        {"split without room",
         [&](LevelSet& set) {
             // The fourth listed level would have to become 3.txt, where a folder now stands.
             // Levels 0 to 2 could be written, but must stay as they were too.
             block(set);
             set.Put(set.levels + "levelData.txt", "[{}, {}, {}, {}]");
         },
         [](auto& files) { return files.Split(); }, false, "0:5 1:6 2:7 "},
        {"delete before a gap", [](LevelSet& set) { set.files.Write(4, Level(8)); }, remove, true, "0:6 1:7 4:8 "},
    };
    for (const Case& test : cases) {
        CAPTURE(test.what);
        LevelSet set;
        for (int i = 0; i < 3; ++i) set.files.Write(i, Level(5 + i));
        test.prepare(set);
        CHECK(test.change(set.files) == test.isDone);
        CHECK(Show(set) == test.after);
    }
}

TEST_CASE("a change that is killed or fails at any step loses no level")
{
    for (const bool canExchange : {true, false}) {
        CAPTURE(canExchange);
        const auto check = [&](const auto& run) {
            LevelSet set;
            for (int i = 0; i < 3; ++i)
                set.Put(set.levels + std::to_string(i) + ".txt", "{\"touchLimit\": " + std::to_string(5 + i) + "}");
            const auto told = run([&] {
                UseDisk(canExchange);
                return set.files.Insert(1, Level(9));
            });
            // Opening the folder repairs what a killed change left behind, so this has to come
            // before the levels are looked at.
            const LevelFiles nextStart(set.folder);
            const std::string after = Show(set);
            const bool isChanged = after == "0:5 1:9 2:6 3:7 ";
            // The second pair of parentheses is needed, as doctest cannot take apart an expression
            // with || in it.
            CHECK((isChanged || after == "0:5 1:6 2:7 "));
            // The folder of levels must be the one entry here: no working copy and no set-aside
            // folder may be left over.
            CHECK(std::distance(fs::directory_iterator(set.folder / "000_NORMAL"), {}) == 1);
            return std::pair(told, isChanged);
        };
        // Each round lets the work get further before it is killed, in strides of 7, until a run
        // comes to its end by itself. That run must have made the change.
        for (int stops = 0;; stops += 7) {
            CAPTURE(stops);
            const auto [wasKilled, isChanged] = check([&](const auto& work) { return RunAndKill(stops, work); });
            if (wasKilled) continue;
            CHECK(isChanged);
            break;
        }
#ifdef __x86_64__
        for (int call = 0;; ++call) {
            CAPTURE(call);
            const auto [told, isChanged] = check([&](const auto& work) { return RunAndFail(call, work); });
            // No answer means that the work made fewer calls than this number, so every call has
            // had its turn to fail.
            if (!told) break;
            // Success must mean that the level is in, and a reported failure that nothing changed.
            // If the work could tell nothing, either state will do, and the check above has
            // already ruled out a mixture.
            if (*told != Told::Nothing) CHECK(isChanged == (told == Told::Success));
        }
#endif
    }
}

TEST_CASE_FIXTURE(LevelSet, "what others put beside the levels stays, and so does a folder that they made anew")
{
    const std::string theirs[] = {"000_NORMAL/000_NORMAL.old/0.txt", "000_NORMAL/000_NORMAL.new/0.txt"};
    for (const std::string& backup : theirs) Put(backup, "backup");
    CHECK(files.Insert(0, Level(5)));
    Put("000_NORMAL/.000_NORMAL.quillow-old/0.txt", "not saved elsewhere");  // As left by a death between two renames.
    Put("000_NORMAL/.000_NORMAL.quillow-new/0.txt", "unfinished");
    // Opening finds both a folder of levels and one set aside by an earlier change. The present
    // one is kept, and the other gets the name 000_NORMAL.before and an error in the log, as it
    // may hold the only copy.
    CHECK(LevelFiles(folder).Count() == 1);
    CHECK(Show(*this) == "0:5 ");
    CHECK(Get("000_NORMAL/000_NORMAL.before/0.txt") == "not saved elsewhere");
    CHECK(errors.size() == 1);
    for (const std::string& backup : theirs) CHECK(Get(backup) == "backup");
}

TEST_CASE_FIXTURE(LevelSet, "what others save in the middle of a change is not lost")
{
    for (int i = 0; i < 2; ++i) files.Write(i, Level(5 + i));
    std::this_thread::sleep_for(std::chrono::milliseconds(20));  // Folders know their time no better.
    // The callback works on a copy, while Put writes to the real folder behind its back. The
    // callback itself returns true, so the refusal comes from the foreign write, and the removal
    // of 0.txt is dropped with the copy.
    CHECK_FALSE(ChangeFolder(folder / "000_NORMAL/000_NORMAL", [&](const fs::path& copy) {
        Put(levels + "2.txt", "pulled");
        return fs::remove(copy / "0.txt");
    }));
    CHECK(Get(levels + "2.txt") == "pulled");
    CHECK(Show(*this) == "0:5 1:6 ");
}

TEST_CASE_FIXTURE(LevelSet, "links stay links, and what is protected or no file stays as it is")
{
    Put("elsewhere/0.txt", "old");
    Put("elsewhere/protected", "old");
    fs::permissions(folder / "elsewhere/protected", fs::perms(0444));
    fs::permissions(folder / "elsewhere/0.txt", fs::perms(0640));
    // Opening a pipe to read waits until somebody writes to it, so code that did not look at the
    // kind of file first would hang here instead of failing.
    REQUIRE(mkfifo((folder / "pipe").c_str(), 0600) == 0);
    Put("file.new", "of others");
    fs::create_symlink("elsewhere/0.txt", folder / "file");
    fs::create_symlink("protected", folder / "elsewhere/1.txt");
    CHECK(ReplaceFile(folder / "file", "new"));
    CHECK(Get("elsewhere/0.txt") == "new");
    CHECK(fs::status(folder / "file").permissions() == fs::perms(0640));
    // A neighbour whose name looks like that of a temporary file must not be used as one.
    CHECK(Get("file.new") == "of others");
    CHECK_FALSE(ReplaceFile(folder / "pipe", "new"));
    CHECK(!ReadWholeFile(folder / "pipe"));

    fs::permissions(folder / "elsewhere", fs::perms(0775));  // Of a team.
    fs::create_directories(folder / "000_NORMAL");
    fs::create_directory_symlink("../elsewhere/", folder / "000_NORMAL/000_NORMAL");
    // 1.txt is a link to the protected file, so writing the level would have to go through to it.
    CHECK_FALSE(files.Write(1, Level(5)));
    CHECK_FALSE(files.Delete(1));
    // Swapping exchanges the names and not the contents. The texts here are no JSON, and the link
    // itself moves to 0.txt, still leading to the protected file beside it.
    CHECK(files.Swap(0, 1));
    CHECK(Get("elsewhere/0.txt") == "old");
    CHECK(Get("elsewhere/1.txt") == "new");
    CHECK(fs::is_symlink(folder / "elsewhere/0.txt"));
    CHECK(fs::is_symlink(folder / "000_NORMAL/000_NORMAL"));
    CHECK(fs::status(folder / "elsewhere").permissions() == fs::perms(0775));
    CHECK(fs::status(folder / "elsewhere/protected").permissions() == fs::perms(0444));
}

TEST_CASE_FIXTURE(LevelSet, "two programs that change the levels at once lose none, and no save")
{
    for (int i = 0; i < 3; ++i) files.Write(i, Level(5 + i));
    std::vector<pid_t> programs;
    for (int program = 0; program < 2; ++program) {
        programs.push_back(fork());
        if (programs.back() != 0) continue;
        bool isDone = true;
        // The swap stands before && so that it runs even after an earlier one failed. The partner
        // alternates between levels 1 and 2.
        for (int i = 0; i < 100; ++i) isDone = LevelFiles(folder).Swap(0, 1 + i % 2) && isDone;
        // Leaves at once, so that the child neither goes on with the rest of the tests nor runs
        // the destructors of the fixture it shares with its parent.
        _exit(isDone ? 0 : 1);
    }
    for (int i = 0; i < 100; ++i) {
        // The other programs do not swap level 3, but they change the folder that it lies in. A
        // save that fell between their copying and their renaming would be lost, and the read
        // below would find an older number.
        CHECK(files.Write(3, Level(i)));
        LevelData saved;
        CHECK((files.Read(3, saved) && saved.touchLimit == i));
    }
    for (const pid_t program : programs) {
        int status = 0;
        waitpid(program, &status, 0);
        CHECK(status == 0);
    }
    std::vector<int> moves;
    for (int i = 0; i < files.Count(); ++i) {
        LevelData level;
        files.Read(i, level);
        moves.push_back(level.touchLimit);
    }
    // Which of the levels 0 to 2 ends up where depends on how the two programs took turns, so only
    // the set of moves is certain. 99 is the last save.
    std::ranges::sort(moves);
    CHECK(moves == std::vector{5, 6, 7, 99});
}

TEST_CASE_FIXTURE(LevelSet, "a level is read from a file of any tool")
{
    // The misspelt key is passed over without an error, and the touch type is given by its name.
    Put(levels + "0.txt", "{\"touchLimit\": 5, \"widht\": 7, \"tutorial\": [{\"touchType\": \"BUTTON\"}]}");
    LevelData level;
    CHECK(files.Read(0, level));
    CHECK(level.tutorial.at(0).touchType == TutorialModel::TutorialTouchType::BUTTON);
    CHECK_FALSE(files.Read(1, level));
    // A failed read must not leave the 5 of the level that was read before.
    CHECK(level.touchLimit == 0);
    CHECK(errors == std::vector<std::string>{"There is no file " + files.PathOf(1).string()});
}

TEST_CASE_FIXTURE(LevelSet, "who leaves a gap between levels is told")
{
    for (const char* name : {"0.txt", "2.txt", "2 (copy).txt", "notes.txt"}) Put(levels + name, "{}");
    // Counting stops at the first missing number, so 2.txt does not count.
    CHECK(files.Count() == 1);
    files.MakeSet();
    CHECK_FALSE(files.Collect());
    // The copy and the notes are not named, as only a plain number makes a file a level.
    CHECK(errors == std::vector<std::string>{"2.txt is left out: there is no 1.txt"});
}

TEST_CASE_FIXTURE(LevelSet, "splitting writes the listed levels over those that stand there")
{
    for (int i = 0; i < 3; ++i) files.Write(i, Level(5 + i));
    // There is no levelData.txt yet to split.
    CHECK_FALSE(files.Split());
    Put(levels + "levelData.txt", R"([{"key": "0", "stage": 7, "touchLimit": 1}, {"touchLimit": 2}])");
    CHECK(files.Split());
    // The list holds two levels, so 0 and 1 are overwritten and level 2 keeps its 7 moves.
    CHECK(Show(*this) == "0:1 1:2 2:7 ");
    // The key is gone and the stage is 0, not the 7 from the list: the place in the list decides.
    CHECK(Get(levels + "0.txt").starts_with("{\n\t\"stage\": 0,\n\t\"touchLimit\": 1,\n"));
}

TEST_CASE_FIXTURE(LevelSet, "the levels that unlock items are made with the first level")
{
    CHECK_FALSE(files.ReadOrMakeUnlockLevel());
    CHECK(errors == std::vector<std::string>{"You MUST have more then one 'Level Data' at least."});
    files.Write(0, Level(5));
    CHECK(files.ReadOrMakeUnlockLevel()->shuffle == 18);
    ItemUnlockLevel items;
    items.drill = 3;
    CHECK(files.WriteUnlockLevel(items));
    // Once written, the values are read back and not made afresh.
    CHECK(files.ReadOrMakeUnlockLevel()->drill == 3);
}
