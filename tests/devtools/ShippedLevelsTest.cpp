// The solver plays the whole game on its real page, as whoever tests a new version would.
#include <doctest/doctest.h>

#include "board/LevelCheck.h"
#include "devtools/solver/GreedyAgent.h"
#include "devtools/solver/SolverManager.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "engine/scene/GameLoop.h"
#include "puzzle/PuzzleCtrl.h"
#include "tests/shell/SessionFixture.h"
#include "ui/PopupManager.h"

using namespace quillow;

// Plays all levels in one run and compares the saved preferences before and after. Popups are
// counted as well, because a run must not wait for an answer.
TEST_CASE_FIXTURE(SessionFixture, "every level can be won, and the solver asks nobody and leaves no trace")
{
    constexpr int longestPlay = 20 * 60 * 60;  // Steps.
    Start("seed 1");
    Start("seed 1");  // Only the first session begins with a level.
    // All but the time that passes, and the sum that proves the file.
    const auto saved = [this] {
        // Writes out what is still held in memory, or the file would lag behind.
        Preferences::Flush();
        std::istringstream file(ReadWholeFile(folder / "preferences").value_or(""));
        std::string values;
        for (std::string line; std::getline(file, line);)
            if (line.find('\t') != line.npos && line.find("\tAEO_") == line.npos) values += line + "\n";
        return values;
    };
    const std::string before = saved();
    int popups = 0, lastStep = GameLoop::FrameCount();
    const Subscription opening = PopupEvent::onWillEnter.Subscribe([&] { ++popups; });
    std::set<int> won;
    const Subscription playing = GreedyAgent::onResult.Subscribe([&](const CustomSolverResult& result) {
        // A play that ends in an orderly way, won or lost, has no end result; a text here means
        // that it broke off.
        CHECK_MESSAGE(result.endResult.empty(), "level " << result.levelIndex);
        // A set, since a level may be reported more than once.
        if (result.isCleared) won.insert(result.levelIndex);
        lastStep = GameLoop::FrameCount();
    });
    const size_t count = Root::Data()->levelData.size();
    // Each level gets up to three plays and is left after the first win.
    SolverManager::StartSolver({.levels = "1-" + std::to_string(count),
                                .advanceAfterWinning = true,
                                .playCount = 3,  // Who has no luck may try again.
                                .allowedMoveMultiplier = 3});
    while (SolverManager::IsActive()) {
        GameLoop::Step();
        // The 72,000 steps are counted from the last result, so the limit holds for a single play
        // and not for the whole run.
        if (GameLoop::FrameCount() < lastStep + longestPlay) continue;
        FAIL("level " << SolverManager::CurrentLevelIndex() << " stands still");
    }
    for (int level = 1; level <= int(count); ++level) CHECK_MESSAGE(won.contains(level), "level " << level);
    CHECK(popups == 0);
    std::istringstream left(saved()), known(before);
    // The loop stops at the shorter of the two texts. The comparison of sizes catches lines that
    // were added or lost, and the last check rules out that nothing was compared with nothing.
    for (std::string now, then; std::getline(left, now) && std::getline(known, then);) CHECK(now == then);
    CHECK(saved().size() == before.size());
    CHECK_FALSE(before.empty());
    Do("until MainPage");
}

TEST_CASE_FIXTURE(SessionFixture, "a board that freezes costs the solver one play, not the run")
{
    Start("seed 1");
    // As long as this hold lives, the board can't go on. The first result drops it, so the second
    // play runs freely.
    TurnLock::Hold frozen = Node::Root().FindInChildren<PuzzleCtrl>()->ribbonLock.Take();
    std::vector<std::string> ends;
    const Subscription playing = GreedyAgent::onResult.Subscribe([&](const CustomSolverResult& result) {
        ends.push_back(result.endResult);
        frozen = nullptr;
    });
    SolverManager::StartSolver({.levels = "1", .playCount = 2, .allowedMoveMultiplier = 3});
    // The number of steps is bounded, so a solver that doesn't notice the standstill fails the
    // check instead of hanging the test.
    for (int step = 0; step < 20'000 && SolverManager::IsActive(); ++step) GameLoop::Step();
    CHECK(ends == std::vector<std::string>{"STUCK", ""});
}

TEST_CASE_FIXTURE(SessionFixture, "whatever is open when the solver begins goes, and leads nowhere")
{
    Start("seed 1\ntutorials");
    // Each script opens something else that waits for the player: a tutorial, popups before, after
    // and during a level, and a popup with its help.
    for (const char* open : {"until TutorialPopup", "tap Home/Play\nuntil ReadyPopup",
                             "page PlayPage\nlevel 2\nfulfil\nuntil Next\ntap Next\nuntil ReadyPopup",
                             "page PlayPage\nlevel 2\nmoves 1\nauto 1\nuntil ContinuePopup",
                             "page PlayPage\npopup PiggyBankPopup\nframes 40\ntap Help"}) {
        CAPTURE(open);
        Do(open);
        Do("frames 30");
        SolverManager::StartSolver({.levels = "3", .allowedMoveMultiplier = 3});
        Do("frames 200");
        CHECK(Popup() == "");
        CHECK_FALSE(SceneView::Find("PlayPopupOverlay"));
        CHECK(Page() == "PlayPage");
        // Level 3 is stage 2. The popups would have led elsewhere, so this shows that only the
        // solver chose the level.
        CHECK(Root::Data()->currentLevel->stage == 2);
        SolverManager::StopSolver();
        // The next script expects to begin on the main page.
        Do("until MainPage\nframes 90");
    }
    // None of the five rounds may have cost a heart, not even the one that ran out of moves.
    CHECK(Wallet::GetItemCount("heart") == 5);
}

TEST_CASE_FIXTURE(SessionFixture, "a run ends when another data set comes without its level")
{
    Start("seed 1");
    Do("page MainPage\nframes 90");
    PageManager::Change("MainPage");  // The run waits for that.
    SolverManager::StartSolver({.levels = "20"});
    // Comes after StartSolver, while the run still waits for the page. When it gets to level 20,
    // only ten levels are left.
    Root::Data()->levelData.resize(10);
    Do("frames 200");
    CHECK_FALSE(SolverManager::IsActive());
}
