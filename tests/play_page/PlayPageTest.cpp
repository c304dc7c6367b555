/*
 * Plays the whole game by script, from taps on the board to popups, store and main page, and
 * checks the outcome in the scene, the saved records and the wallet. Do takes commands separated
 * by line breaks and runs them in order; "until" waits for something to show or for the board to
 * settle, so each next tap finds its target. The fixture first replaces levels 3 to 10 by plain
 * ones, so the cases don't depend on the shipped design. Cases about being killed also open
 * Preferences in a temporary folder and read back what reached the disk.
 */
#include <doctest/doctest.h>
#include <fmt/format.h>

#include <filesystem>
#include <set>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "board_view/BlockAnimation.h"
#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "engine/data/SafeFile.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/Mask.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Root.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "puzzle/PuzzleCtrl.h"
#include "scripting/SceneView.h"
#include "scripting/TemporaryFolder.h"
#include "shell/MainPage.h"
#include "tests/PlayedGame.h"
#include "tests/RunAndKill.h"
#include "ui/PopupManager.h"
#include "ui/sound/SoundHelper.h"

using namespace quillow;

namespace {

struct GameFixture : PlayedGame {
    // Levels 3 to 10 are tiles in four colours, whatever designers make of the real ones. Level 11 gives their lessons.
    GameFixture()
    {
        DataRoot& data = *Root::Data();
        // Puts the unlock levels back to their defaults, as cases below count on the drill opening
        // at level 7.
        data.itemUnlockLevel = ItemUnlockLevel();
        // Indices count from 0, so 2 to 9 are levels 3 to 10. Each gets 9 x 9 = 81 cells, and both
        // lists must have that length to match width and height.
        for (size_t i = 2; i < 10; ++i) {
            LevelData& level = data.levelData[i];
            level.width = level.height = 9;
            level.blockInfo.assign(81, MakeBlock(BlockType::NORMAL));
            level.layerInfo.assign(81, LayerInfo());
            level.missionInfo.assign(1, {.missionType = MissionType::PIECE,
                                         .type = int(BlockType::NORMAL),
                                         .blockColor = BlockColor::BLUE,
                                         .missionCount = 99});
            // One weight for each colour. The two zeros leave four colours that can come.
            level.rate = {10, 10, 10, 0, 10, 0};
            level.touchLimit = 18;
            // The lessons are moved to the end of level 11's list instead of being dropped. After
            // the move the elements left behind are empty shells, so clear has to follow.
            std::ranges::move(level.tutorial, std::back_inserter(data.levelData[10].tutorial));
            level.tutorial.clear();
            level.spawnInfo.clear();
        }
    }

    // Looked up at each call, because loading a level or changing the page may put another puzzle
    // in its place. Don't hold the reference across such a step.
    PuzzleCtrl& Puzzle() const { return *Node::Root().FindInChildren<PuzzleCtrl>(); }

    // Taps the largest group, one that counts for a mission first.
    void TapGroup()
    {
        const BlockGrid& grid = Puzzle().Grid();
        const BlockHandler* best = nullptr;
        size_t most = 1;
        for (BlockHandler* block : grid.GetBlockTypes(BlockType::NORMAL)) {
            size_t size = grid.GetNormalMatchBlock(*block).size();
            const auto counts = [&](const Mission& mission) { return mission.IsCheckMission(block->info); };
            // The bonus is more than the 81 cells of a plain board, so a pair that helps a
            // mission, 102, beats the largest group that doesn't. Single tiles are kept out of it,
            // or a lone one would score 101 and be tapped.
            if (size > 1 && std::ranges::any_of(Puzzle().Missions(), counts)) size += 100;
            if (size > most) most = size, best = block;
        }
        // No group of two or more is on the board. There is nothing to tap, so the case ends here.
        REQUIRE(best);
        Do("cell " + std::to_string(best->point.x) + " " + std::to_string(best->point.y));
    }
    void PlayTurn()
    {
        TapGroup();
        Do("until settled");
    }
};

}  // namespace

TEST_CASE_FIXTURE(GameFixture, "a level is played to its end, and two taps lead to the next")
{
    CHECK(Puzzle().CurrentLevel().stage == 0);
    LevelClear told;
    // The subscription lasts as long as `telling`, which is declared after `told` and so is gone
    // before the variable it writes to.
    const Subscription telling =
        PuzzleCtrlEventHandler::played.onPuzzleClear.Subscribe([&](const LevelClear& clear, int) { told = clear; });
    // The cap of 100 turns ends the loop if the level is never cleared. When the moves run out,
    // the free continue is taken and play goes on with the same board.
    for (int turn = 0; turn < 100 && Puzzle().GetOutcome() != PuzzleCtrl::Outcome::Clear; ++turn) {
        PlayTurn();
        if (Puzzle().GetOutcome() == PuzzleCtrl::Outcome::Fail) Do("until Free\ntap Free\nuntil settled");
    }
    // Read now, because the taps below load the next level and its score starts anew.
    const int score = Puzzle().Score().score;
    Do("until Next\ntap Next\nuntil ReadyPopup\ntap Content/Play\nuntil gone ReadyPopup\nframes "
       "60");
    CHECK(Puzzle().CurrentLevel().stage == 1);
    const LevelRecord& record = Root::Data()->levelData[0].Record();
    CHECK(record.isClear);
    CHECK(record.bestScore == score);
    CHECK(record.starCount > 0);
    CHECK_FALSE(told.before.isClear);  // Though it is saved by then: whoever rewards first clears must know.
    CHECK(told.after.isClear);
    CHECK(SceneView::Find("BottomUI/Panel")->Find<CanvasGroup>()->alpha == 1);
    Do("until settled\ntap BottomUI/Panel/Settings\nuntil Settings/Exit");
}

TEST_CASE_FIXTURE(GameFixture, "developers get a picture of each level, with nothing in front of it")
{
    constexpr int count = 10;  // The seventh announces a tool.
    const TemporaryFolder folder;
    const auto picture = [&](const std::string& name) { return ReadWholeFile(folder / (name + ".png")).value_or(""); };
    // Fewer levels mean fewer pictures to take, and the small window keeps each of them quick to
    // draw and compare.
    Root::Data()->levelData.resize(count);
    Do("size 180 320\nlevel-pictures " + folder.string() + "\nshot " + (folder / "Seen.png").string());
    // A set keeps equal pictures only once, so two levels that look the same, as behind one popup,
    // would make it smaller than ten.
    std::set<std::string> pictures;
    for (int number = 1; number <= count; ++number) pictures.insert(picture(fmt::format("Level_{}", number)));
    CHECK(pictures.size() == count);
    // The shot taken afterwards has to match one of the pictures byte for byte, so they show what
    // is really on the screen.
    CHECK(pictures.contains(picture("Seen")));
    CHECK(Root::Data()->levelData[6].Record().isShowTutorial);  // It is still to teach the player.
    CHECK_FALSE(PopupManager::CurrentPopup());
}

TEST_CASE_FIXTURE(GameFixture, "who is killed right after the last piece has cleared the level with all that it brings")
{
    const TemporaryFolder folder;
    Preferences::Open(folder);
    Root::Data()->gamedata.Record().easyStep = 3;
    // Noted before the level is fulfilled. All of these moves are still unused, so the saved score
    // must be this number times the points of a move, although the show that adds them up has
    // hardly begun.
    const int moves = Puzzle().TouchLimit();
    const Score& points = DudeDadovConstant::Instance().score;
    const int pointsOfMove = points.skipScoreTouchLimitMultiplyValue1 + points.skipScoreTouchLimitMultiplyValue2;
    Do("fulfil\nframes 1");
    // Stands for the kill: what was only in memory is gone, and the records below are read from
    // the folder again. The postfix has to be set again as well.
    ResetAll();
    Preferences::Open(folder);
    Root::SetPostfix("MASTER");
    DataRoot& data = *Root::Data();
    CHECK(data.levelData[0].Record().isClear);
    CHECK(data.levelData[0].Record().bestScore == moves * pointsOfMove);
    CHECK(data.levelData[0].Record().starCount == 3);
    CHECK_FALSE(data.levelData[1].Record().locked);
    // Was set to 3 above, so the clear has also put the count of losses back.
    CHECK(data.gamedata.Record().easyStep == 1);
    CHECK(data.gamedata.Record().hardStep == 1);
    // The folder is removed at the end of this scope, before the fixture is torn down, so the
    // preferences must let go of it first.
    Preferences::Close();
}

TEST_CASE_FIXTURE(GameFixture, "whoever dies as he clears a level has won it and kept his life, or plays it still")
{
    namespace fs = std::filesystem;
    const TemporaryFolder folder;
    Preferences::Open(folder / "saved");
    Do("level 1\nuntil settled");
    // Saving goes on in the background, so the copy has to wait or it could miss the start of this
    // level.
    Preferences::WaitForDisk();
    fs::copy(folder / "saved", folder / "before");
    int kills = 0;
    // Each round starts from the same saved state and is killed a little later, with 0, 2, 4 and
    // so on passed as the point. The first run that gets through unkilled ends the loop, and its
    // result is checked too.
    for (bool wasKilled = true; wasKilled; kills += wasKilled) {
        fs::copy(folder / "before", folder / "saved", fs::copy_options::overwrite_existing);
        wasKilled = RunAndKill(2 * kills, [] { PuzzleCtrlEventHandler::played.onMissionSuccess.Raise({}); });
        const std::string saved = SafeFile(folder / "saved/preferences").Read([](auto&) { return true; });
        const bool hasWon = saved.find("\"isClear\":true") != std::string::npos;
        const bool plays = saved.find("\"isPlaying\":true") != std::string::npos;
        // Just one of the two must be true. Both would mean a won level that is still being
        // played, neither a level lost without a win.
        REQUIRE(hasWon != plays);
    }
    // Makes sure that the kills really fell at several points and the loop did not end after a few
    // rounds.
    CHECK(kills > 5);
    Preferences::Close();
}

TEST_CASE_FIXTURE(GameFixture, "after the show no move is left, also when a tap ended it")
{
    Do("level 2\nuntil settled");
    // The tap comes while the show still turns the left moves into points. Five frames later the
    // counter must be at 0, not at the number it had reached.
    Do("fulfil\nuntil TapToSkip\ntap 540 900\nframes 5");
    CHECK(Puzzle().GetOutcome() == PuzzleCtrl::Outcome::Clear);
    CHECK(SceneView::TextOf("Moves/Count") == "0");
}

TEST_CASE_FIXTURE(GameFixture, "a level goes on when another set is loaded, and is saved in its own")
{
    // Loaded in the middle of level 1, whose record belongs to the set it was started with.
    Root::SetPostfix("ABSENT");
    Root::Reload();
    Do("fulfil\nuntil Next\ntap Next\nuntil MainPage");  // Now the other set is asked for.
    // Back to the first set, to see that the clear was written there.
    Root::SetPostfix("MASTER");
    CHECK(Root::Data()->levelData[0].Record().isClear);
}

TEST_CASE_FIXTURE(GameFixture, "who loses often gets more of the same colours")
{
    // One loss below the step where help begins, so the rates read next are still the plain ones.
    Root::Data()->gamedata.Record().easyStep = 7;
    OptionalList<LevelData>& levels = Root::Data()->levelData;
    const auto level = std::ranges::find(levels, 0, &LevelData::cascade);  // The others favour colours already.
    const std::string open = "level " + std::to_string(level->stage + 1) + "\nuntil settled";
    Do(open);
    // A copy, since the puzzle it comes from is replaced when the level is played again.
    const std::vector<int> rates = Puzzle().Grid().rates;
    // Quitting counts as a loss and brings the step to 8. The largest rate is then doubled, so 10
    // would become 20.
    Do("tap BottomUI/Panel/Settings\ntap Settings/Exit\nuntil QuitPopup\ntap Quit\nuntil "
       "FailPopup\ntap FailPopup/Body/Content/Play\nuntil settled");
    CHECK(Root::Data()->gamedata.Record().easyStep == 8);
    CHECK(std::ranges::max(Puzzle().Grid().rates) == 2 * std::ranges::max(rates));

    // With a custom rate of 0 the help is off, even though the step still stands at 8.
    MainPage::customEasyRate = 0;
    Do(open);
    CHECK(Puzzle().Grid().rates == rates);
}

TEST_CASE_FIXTURE(GameFixture,
                  "the back key folds the settings, then asks whether to quit, but not while an item is chosen")
{
    Do("tap BottomUI/Panel/Settings\nuntil Settings/Exit\nkey back\nuntil gone Settings/Exit");
    Do("tap BottomUI/Panel/Settings\ntap 20 20\ntap 20 20\nuntil gone Settings/Exit 60");  // Beside them.
    Do("key back\nuntil QuitPopup\nkey back\nuntil gone QuitPopup");
    Root::Data()->tutorialdata.Record().isUnlockHammer = true;
    Wallet::Gain("item_drill", 1, "test");
    // The 20 frames give a popup the time to appear, so that finding none means something.
    Do("tap Drill\nkey back\nframes 20");
    CHECK(PopupManager::CurrentPopup() == nullptr);
    CHECK(Puzzle().CurrentUseItem() == UseItem::DRILL);
    Do("tap BottomUI/Panel/Settings\ntap Settings/Exit\nuntil QuitPopup");  // The menu puts it back.
}

TEST_CASE_FIXTURE(GameFixture, "new tiles are never seen above the board, also when an item is made")
{
    Do("level 5\nuntil settled");
    // Five blue tiles in a row, x 1 to 5, make a group large enough to leave an item when it is
    // tapped at 2 2.
    for (const int x : {1, 2, 3, 4, 5})
        Puzzle().Grid().CreateBlock({x, 2}, MakeBlock(BlockType::NORMAL, 0, BlockColor::BLUE));
    Do("cell 2 2");
    // Rows go from 0 to height - 1, so this is where the first row above the board would be.
    const float top = Puzzle().Grid().PuzzleToWorld(Point{0, Puzzle().Grid().height}).y;
    int framesAbove = 0;
    for (int frame = 0; frame < 60; ++frame) {
        GameLoop::Step();
        const bool isAbove = std::ranges::any_of(Puzzle().Grid().AllCells(), [&](Point p) {
            const BlockHandler* block = Puzzle().Grid().Block(p);
            return block && block->GetNode().LocalPosition().y > top;
        });
        framesAbove += isAbove;
        // Tiles may be above the edge while they fall in, but only in frames in which the mask
        // cuts them off.
        if (isAbove) CHECK(Puzzle().Grid().GetNode().Find<Mask>()->IsEnabled());
    }
    // Without this the case would also pass if no tile ever came from above and the check in the
    // loop never ran.
    CHECK(framesAbove > 0);
}

TEST_CASE_FIXTURE(GameFixture, "the player's choice of sounds is kept with his options, and the sounds follow it")
{
    Do("tap BottomUI/Panel/Settings\ntap Music");
    CHECK_FALSE(Root::Data()->options.Record().bgm);
    // The saved text is checked as well as the record, right after the tap, so the choice must not
    // wait for a later save.
    CHECK(Preferences::GetText("options").find("\"bgm\":false") != std::string::npos);
    CHECK_FALSE(SoundHelper::IsPlayingBGM());
    Do("tap Music");
    CHECK(Root::Data()->options.Record().bgm);
    CHECK(SoundHelper::IsPlayingBGM());
    // The popup has a switch of its own for the same option, so it is tried too.
    PopupManager::Show("PlaySettingPopup");
    Do("tap Content/Music");
    CHECK_FALSE(Root::Data()->options.Record().bgm);
    CHECK_FALSE(SoundHelper::IsPlayingBGM());
}

TEST_CASE_FIXTURE(GameFixture, "who gives up a level finds the main page, and from there the level anew")
{
    // One move is spent first. Otherwise the full number of moves at the end would not show that
    // the level began anew.
    PlayTurn();
    Do("tap BottomUI/Panel/Settings\ntap Settings/Exit\nuntil QuitPopup\ntap Quit\nuntil "
       "FailPopup\ntap Close\nuntil MainPage\nframes 60");
    CHECK(SoundHelper::IsPlaying("bgm_main"));
    Do("tap Play/Look\nuntil ReadyPopup\ntap ReadyPopup/Body/Content/Play\nuntil PlayPage\nuntil settled");
    CHECK(Puzzle().CurrentLevel().stage == 0);
    CHECK(Puzzle().TouchLimit() == Puzzle().CurrentLevel().touchLimit);
    CHECK_FALSE(SceneView::Find("MainSceneOverlay"));
    CHECK_FALSE(Root::Data()->levelData[0].Record().isClear);
}

TEST_CASE_FIXTURE(GameFixture, "what still flies when a level is left is not seen in the next")
{
    Do("level 3\nuntil settled");
    // This reference is used again after two changes of page, so it relies on the effects living
    // outside the pages.
    auto& effects = *Node::Root().FindInChildren<BlockAnimation>();
    for (const char* name : {"RocketCrash", "ColorFixNolifeRectCollectRocket", "BonusTrail"})
        effects.Play({.name = name, .info = MakeBlock(BlockRocket::UP, 0, BlockColor::RED), .seconds = 1});
    // The effects last a second and the page is left after 5 frames, so they are cut off in
    // flight. The 200 frames at the end give any leftover time to show up.
    Do("frames 5\npage MainPage\nframes 20\npage PlayPage\nlevel 4\nuntil settled\nframes 200");
    CHECK(effects.GetNode().Children().empty());
}

TEST_CASE_FIXTURE(GameFixture, "a tool comes with its level, from the wallet, and more of it from the store")
{
    // Still on level 1, where the drill is locked: the tap gives a message and chooses nothing.
    Do("tap Drill\nframes 30");
    CHECK(SceneView::TextOf("Messages/Message/Text") == "It will open at level 7");

    Do("level 7\nuntil ItemUnlockPopup\ntap ItemUnlockPopup/Body/Content/Ok\nuntil gone ItemUnlockPopup");
    Do("until settled");
    CHECK_FALSE(SceneView::Find("Drill/Lock"));
    CHECK(SceneView::Find("Row/Lock"));
    Wallet::Gain("item_drill", 3, "test");  // As from the shop, which may open in the middle of a level.
    // TapGroup doesn't wait for the board to settle, so the next tap falls while blocks are still
    // moving.
    TapGroup();
    Do("tap now Drill");
    CHECK(Puzzle().CurrentUseItem() == UseItem::NONE);  // Not while blocks fall.
    Do("until settled");
    // The badge goes 3, 2, 1 as each use takes one from the wallet. After the loop none is left,
    // which is why the next tap opens the store.
    for (int left = 3; left > 0; --left) {
        CHECK(SceneView::TextOf("Drill/Item/Badge/Count") == std::to_string(left));
        Do("tap Drill");
        CHECK(Puzzle().CurrentUseItem() == UseItem::DRILL);
        Do("cell 4 4\nuntil settled");
    }
    const int coins = Wallet::GetItemCount("coin");
    Do("tap Drill\nuntil ItemStorePopup\ntap Buy\nuntil gone ItemStorePopup");
    CHECK(Puzzle().CurrentUseItem() == UseItem::DRILL);
    CHECK(Wallet::GetItemCount("item_drill") == 3);
    CHECK(Wallet::GetItemCount("coin") == coins - Tool::Of(UseItem::DRILL).price);
    for (const int left : {3, 2}) {  // A second tap on the button that was there is not for the board.
        // The first tap comes straight after the popup has closed and uses nothing, so 3 stay. The
        // 40 frames let that pause run out, and the second tap takes one, leaving 2.
        Do("cell 4 4\nframes 40\nuntil settled");
        CHECK(Wallet::GetItemCount("item_drill") == left);
    }

    Root::Data()->tutorialdata.Record().isUnlockFirerocketRow = true;
    // Enough coins for the second purchase, whatever the first one left.
    Wallet::Gain("coin", 5000, "test");
    Do("tap Row\nuntil ItemStorePopup\ntap Buy\nuntil gone ItemStorePopup");
    CHECK(Puzzle().CurrentUseItem() == UseItem::ROW);
    CHECK(SceneView::TextOf("ItemInfo/Text") == "Tap any tile to remove everything in that row!");
    Do("until settled\ntap Drill");
    CHECK(Puzzle().CurrentUseItem() == UseItem::NONE);  // Another tool only puts it back, too.

    Do("level 7\nuntil settled");  // It is announced only once.
    CHECK(PopupManager::CurrentPopup() == nullptr);
}

TEST_CASE_FIXTURE(GameFixture, "the level that teaches a tool gives it for nothing, and no other does")
{
    LevelData& level = Root::Data()->levelData[6];
    level.tutorial.resize(1);
    level.tutorial[0].touchType = TutorialModel::TutorialTouchType::INTERACTION;
    level.tutorial[0].tutorialType = TutorialModel::TutorialDetailType::ITEM;
    // Index 0 is the drill, the tool that the lesson hands out here.
    level.tutorial[0].itemIndexArray = {0};
    Root::Data()->tutorialdata.Record().isUnlockHammer = true;
    Wallet::Gain("item_drill", 1, "test");
    // The wallet holds one drill and still does after the lesson. In level 8 the same taps use it
    // up.
    Do("level 7\nuntil settled\ntap Drill\ncell 4 4\nuntil settled");
    CHECK(Wallet::GetItemCount("item_drill") == 1);
    Do("level 8\nuntil settled\ntap Drill\ncell 4 4\nuntil settled");
    CHECK(Wallet::GetItemCount("item_drill") == 0);
}
