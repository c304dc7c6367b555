/*
 * Plays tutorials in the running game and checks when a step appears, which taps it lets through,
 * what it lights and when it counts as shown. Most tests write steps of their own into the data of
 * level 1, open the level by script and then look at the popup, its masks and the count of taps on
 * the board. Several set isShowTutorial before they open a level again, so that an earlier play
 * can't hold the steps back. The last two go through all loaded levels instead and check the steps
 * that these bring along.
 */
#include "board/BlockKinds.h"
#include "editor/level/EditPalette.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "foundation/Root.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "play_page/TutorialPopup.h"
#include "puzzle/PuzzleCtrl.h"
#include "puzzle/TapRatings.h"
#include "scripting/SceneView.h"
#include "tests/PlayedGame.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"

using namespace quillow;

namespace {

using Touch = TutorialModel::TutorialTouchType;
using Shown = TutorialModel::TutorialDetailType;

struct TutorialFixture : PlayedGame {
    TutorialFixture() { Do("tutorials"); }

    PuzzleCtrl& Puzzle() const { return *Node::Root().FindInChildren<PuzzleCtrl>(); }
    LevelData& Level(int number) const { return Root::Data()->levelData.at(size_t(number - 1)); }
    // Null when no popup is open, and also when the top one is of another kind, so it can be used
    // as a test for an open tutorial.
    static TutorialPopup* Popup() { return dynamic_cast<TutorialPopup*>(PopupManager::CurrentPopup()); }
    // Needs an open tutorial, because it uses Popup() without asking whether it is null.
    static std::vector<TutorialMaskHandler*> Masks()
    {
        return Popup()->GetNode().FindAllInChildren<TutorialMaskHandler>();
    }
    // Asked from the data, so that the tests follow when the tool is moved to another level.
    static int HammerLevel() { return Tool::Of(UseItem::DRILL).UnlockLevel(Root::Data()); }
    // Only for a level whose tutorial is due, as it waits for the popup. Tests that may see none
    // use the script's "level" command directly.
    void Open(int number) { Do("level " + std::to_string(number) + "\nuntil TutorialPopup\nframes 20"); }
    void TapCell(Point p) { Do("cell " + std::to_string(p.x) + " " + std::to_string(p.y)); }

    // Gives level 1 two steps of the first turn, both on its lower right corner, and one of the second.
    void Teach(Touch touch)
    {
        TutorialModel step;
        step.touchType = touch;
        step.message = "Tutorial.Group";
        step.pointArray = {{4, 0}, {5, 0}};
        Level(1).tutorial = {step, step, step};
        // A turn is the number of taps played before. The first two steps keep turn 0, and the
        // third can only come after one tap on the board.
        Level(1).tutorial[2].turn = 1;
        Open(1);
    }
};

}  // namespace

TEST_CASE_FIXTURE(TutorialFixture, "a step plays what is tapped on its cells, and nothing else")
{
    Teach(Touch::INTERACTION);
    CHECK(SceneView::TextOf("TutorialPopup/Form/Bubble") == LocalizationHelper::GetString("Tutorial.Group"));
    // This cell isn't one of the step's two, and the next tap goes to a button outside the board.
    // Both must be swallowed: the popup stays and no tap is counted.
    TapCell({0, 5});
    Do("tap now BottomUI/Panel/Settings\nframes 30");
    CHECK(Popup());
    CHECK(Puzzle().Score().touchCount == 0);
    // One of the step's own cells: the tap goes through to the board, counts as a move and closes
    // the step.
    TapCell({5, 0});
    CHECK_FALSE(Popup());
    CHECK(Puzzle().Score().touchCount == 1);
}

TEST_CASE_FIXTURE(TutorialFixture, "a step that is set up twice looks as if it were once")
{
    // Opens the level and returns the number of masks and the height of the form. Both would
    // differ if a second setup added masks again or moved the form once more.
    const auto look = [this] {
        Root::Data()->levelData[0].Record().isShowTutorial = true;
        Level(1).tutorial[0].position = 2;
        Open(1);
        return std::pair(Masks().size(), SceneView::Find("TutorialPopup/Form")->LocalPosition().y);
    };
    Teach(Touch::INTERACTION);
    const auto once = look();
    auto& maker = ComponentClasses().at("TutorialPopup");
    // Screens make their components by type name, so another maker under the same name puts the
    // test's class in the popup's place. The usual one is kept to be restored.
    const ComponentMaker usual = std::exchange(maker, ComponentClasses().at("TestTutorialPopup"));
    Resources::SetFolder(Resources::DefaultFolder());
    const auto twice = look();
    // Shows that the exchange took effect. Without it the comparison could be between two ordinary
    // popups and prove nothing.
    CHECK(dynamic_cast<TestTutorialPopup*>(Popup()));
    CHECK(once == twice);
    // The table of makers is shared with the tests that follow, so the usual maker has to return.
    maker = usual;
    Resources::SetFolder(Resources::DefaultFolder());
}

TEST_CASE_FIXTURE(TutorialFixture, "who leaves while a tool is announced is taught later")
{
    const LevelRecord& record = Level(HammerLevel()).Record();
    // Open() won't do here: it waits for the tutorial, which comes only after the announcement has
    // been answered.
    Root::Data()->currentLevel = &Level(HammerLevel());
    Do("page PlayPage\nuntil ItemUnlockPopup\nframes 60");
    // The flag is still set during the announcement and falls only when the tutorial itself opens.
    // Whoever leaves in between therefore loses nothing.
    CHECK(record.isShowTutorial);
    Do("tap ItemUnlockPopup/Body/Content/Ok\nuntil TutorialPopup");
    CHECK_FALSE(record.isShowTutorial);
}

TEST_CASE_FIXTURE(TutorialFixture, "a step waits until the board is still, and keeps taps away until then")
{
    Teach(Touch::INTERACTION);
    TapCell({5, 0});
    // The tap in each round also lets the game run on, so the popup can come at last. The limit
    // turns a popup that never comes into a failure instead of an endless loop.
    for (int frame = 0; !Popup(); ++frame) {
        REQUIRE(frame < 600);
        CHECK_FALSE(Puzzle().IsWaitingForTap());
        TapCell({2, 2});
    }
    CHECK(Puzzle().IsStill());
    // Only the tap before the loop has counted, none of those tried while the board was moving.
    CHECK(Puzzle().Score().touchCount == 1);
}

TEST_CASE_FIXTURE(TutorialFixture, "what is only to be read ends with any tap, and the next step follows")
{
    Teach(Touch::BUTTON);
    // Both steps of turn 0 come one after the other. The first is tapped on its cell and the
    // second far from it, and either way the tap ends the step without reaching the board.
    for (int step = 0; step < 2; ++step) {
        REQUIRE(Popup());
        step == 0 ? TapCell({5, 0}) : TapCell({0, 5});
        Do("frames 20");
    }
    CHECK_FALSE(Popup());
    CHECK(Puzzle().Score().touchCount == 0);
    // With no step open this tap is a real move. It makes the turn 1, and so the third step
    // appears.
    TapCell({0, 0});
    Do("until TutorialPopup");
}

TEST_CASE_FIXTURE(TutorialFixture, "who skips a step hears no more until he plays the level again")
{
    for (const char* skip : {"key back", "tap Skip"}) {
        CAPTURE(skip);
        // Opens the level afresh, which also shows that skipping in the round before doesn't hold
        // for a new play.
        Teach(Touch::INTERACTION);
        Do(skip);
        Do("frames 20");
        CHECK_FALSE(Popup());
        CHECK(Puzzle().IsWaitingForTap());
        // Turn 1 begins with this tap, and its step would appear now if skipping ended only the
        // step on the screen.
        TapCell({0, 0});
        Do("until settled\nframes 20");
        CHECK(Puzzle().Score().touchCount == 1);
        CHECK_FALSE(Popup());
    }
}

TEST_CASE_FIXTURE(TutorialFixture, "a step that something else closes leaves the board to the player")
{
    Teach(Touch::INTERACTION);
    // Closes the popup from outside, without the tap or the skip that a step knows of. The board
    // must not stay locked.
    PopupManager::Close();
    Do("frames 20");
    CHECK_FALSE(Popup());
    CHECK(Puzzle().IsWaitingForTap());
}

TEST_CASE_FIXTURE(TutorialFixture, "a step about pieces that an earlier one has cleared is left out")
{
    Teach(Touch::INTERACTION);
    // Without the step of turn 1, only the second step can be what opens after the tap.
    Level(1).tutorial.pop_back();
    TutorialModel& second = Level(1).tutorial[1];
    second.tutorialType = Shown::BLOCKTYPE;
    second.blockInfoArray = {MakeBlock(BlockBlocker::AROUND)};
    for (const bool isThere : {true, false}) {
        Level(1).Record().isShowTutorial = true;
        Open(1);
        // The piece is put on the open board, not into the level's data, so the rounds differ only
        // in whether the second step finds its piece.
        if (isThere) Puzzle().Grid().CreateBlock({0, 5}, MakeBlock(BlockBlocker::AROUND));
        TapCell({5, 0});
        Do("frames 200");
        CHECK(bool(Popup()) == isThere);
    }
    // The piece is still named in the step and isn't on the board, but a step about the mission
    // doesn't ask for it and must appear.
    second.tutorialType = Shown::MISSION;  // The editor keeps what the step was about before.
    Level(1).Record().isShowTutorial = true;
    Open(1);
    TapCell({5, 0});
    Do("until TutorialPopup");
}

TEST_CASE_FIXTURE(TutorialFixture, "a step that marks nothing still says its text, and points nowhere")
{
    TutorialModel step;
    step.isFinger = true;
    // Each kind gets nothing to point at: no cells, an item of index -1, no pieces or layers.
    // MISSION comes last, since its round clears the level's goals.
    for (const Shown shown : {Shown::POINT, Shown::ITEM, Shown::BLOCKTYPE, Shown::LAYERTYPE, Shown::MISSION}) {
        CAPTURE(int(shown));
        step.tutorialType = shown;
        step.message = "Tutorial.Goal";
        step.itemIndexArray = {-1};
        Level(1).tutorial = {step};
        Level(1).Record().isShowTutorial = true;
        if (shown == Shown::MISSION) Level(1).missionInfo.clear();
        Open(1);
        CHECK(SceneView::Find("Form/Bubble/Text"));
        // The step asks for a finger, but without a marked place there is nowhere to put it.
        CHECK_FALSE(SceneView::Find("Lit/Finger"));
        CHECK(Masks().empty());
        Do("key back\nframes 5");
    }
}

TEST_CASE_FIXTURE(TutorialFixture, "a step that names a piece lights all its cells")
{
    // The number beside each piece is how many cells it covers, and so how many masks are
    // expected: 4 for a square of two by two, 2 for a pair.
    const std::pair<BlockInfo, size_t> pieces[] = {
        {MakeBlock(BlockBlocker::FIX_LIFE8_SQUARE_AROUND, 7), 4},
        {MakeBlock(BlockBlocker::FIX_LIFE2_RECT_AROUND, 1, BlockColor(RECT_DIRECTION::COL)), 2},
        {MakeBlock(BlockRocket::RIGHT, 10, BlockColor::RED), 2},
        {MakeBlock(BlockSinker::SQUARE_ARRIVE), 4},
    };
    for (const auto& [piece, cells] : pieces) {
        CAPTURE(BlockKinds::DetailName(piece));
        LevelData& level = Level(1);
        const auto place = [&level](Point p, const BlockInfo& block) {
            // Cells are stored column by column. In a level 9 high, the cell (2, 3) has the index
            // 3 + 2 * 9 = 21.
            level.blockInfo.at(size_t(p.y + p.x * level.height)) = block;
        };
        // Clears the level of other pieces first, so that nothing but the one placed below can be
        // lit.
        for (BlockInfo& block : level.blockInfo) block = MakeBlock(BlockType::NORMAL);
        place({2, 3}, piece);
        // A large piece stands in the data as one main cell and parts around it. The parts need
        // the neighbour kind that belongs to the piece, in its colour.
        for (const Point offset : BlockKinds::OtherCells(piece))
            place({2 + offset.x, 3 + offset.y}, MakeBlock(BlockKinds::Get(piece).neighbor, 0, piece.blockColor));
        TutorialModel step;
        step.touchType = Touch::BUTTON;
        step.tutorialType = Shown::BLOCKTYPE;
        step.message = "Tutorial.Goal";
        step.blockInfoArray = {MakeBlock(piece)};
        level.tutorial = {step};
        Open(1);
        CHECK(Masks().size() == cells);
        Do("key back\nframes 5");
    }
}

TEST_CASE_FIXTURE(TutorialFixture, "a tool is taught once, other things until the level is cleared")
{
    Root::Data()->tutorialdata.Record().isUnlockHammer = true;
    for (const int number : {HammerLevel(), 1}) {
        for (int play = 0; play < 2; ++play) {
            CAPTURE(number);
            Do("level " + std::to_string(number) + "\nframes 60");
            // The tool's level teaches in the first play only. Level 1 does so in both, because it
            // hasn't been cleared between them.
            CHECK((Popup() != nullptr) == (number == 1 || play == 0));
        }
    }
    Level(1).Record().isClear = true;
    Do("level 1\nframes 60");
    CHECK_FALSE(Popup());
}

TEST_CASE_FIXTURE(TutorialFixture, "what is new is explained in the level where it comes first")
{
    // Pairs of block type and detail seen so far. Layers are entered with 0 as type, and the
    // message below uses that 0 to tell them from blocks.
    std::set<std::pair<int, int>> known;
    for (const LevelData& level : Root::Data()->levelData) {
        const auto before = known;
        for (const BlockInfo& block : level.blockInfo)
            if (block.blockType == BlockType::BLOCKER || block.blockType == BlockType::SINKER)
                known.emplace(int(block.blockType), block.detailType);
        for (const LayerInfo& layer : level.layerInfo)
            if (layer.layerType != LayerType::EMPTY) known.emplace(0, int(layer.layerType));
        for (const TutorialModel& step : level.tutorial)
            for (const int item : step.itemIndexArray) {
                // A step's item is a place in the tool bar, and this is the bar's order. Each item
                // has to lie between 0 and 3.
                constexpr UseItem bar[] = {UseItem::DRILL, UseItem::ROW, UseItem::COL, UseItem::SHUFFLE};
                const int unlocked = Tool::Of(bar[item]).UnlockLevel(Root::Data());
                CHECK_MESSAGE(unlocked == level.stage + 1, "level ", level.stage + 1, " teaches a tool of level ",
                              unlocked, ": see \"UnlockLevel\" in the editor's panel \"Environment\"");
            }
        // A level with any step counts as explaining what is new in it. What the step is about
        // isn't compared.
        if (!level.tutorial.empty()) continue;
        // Only what this level added is reported, so a kind is named once, at the level where it
        // first comes. The check doesn't stop the test, and one run lists every gap.
        for (const auto& [type, detail] : known)
            if (!before.contains({type, detail}))
                FAIL_CHECK("level ", level.stage + 1, " has ",
                           type ? EditPalette::LabelOf(BlockKind(BlockType(type), detail))
                                : EditPalette::LabelOf(LayerType(detail)),
                           ", which no level has explained yet");
    }
}

// Whatever chance brings: each step says a sentence of the tables, marks something, and each tap on it does something.
TEST_CASE_FIXTURE(TutorialFixture, "every step of every level can be followed")
{
    TutorialRecord& record = Root::Data()->tutorialdata.Record();
    record.isUnlockHammer = record.isUnlockFirerocketRow = record.isUnlockFirerocketCol = record.isUnlockShuffle = true;
    const size_t plays = 3;  // Each taps another of the marked cells.
    for (LevelData& level : Root::Data()->levelData) {
        for (size_t play = 0; play < (level.tutorial.empty() ? 0 : plays); ++play) {
            level.Record().isShowTutorial = true;
            // The seed makes each play repeatable, while the three plays still see different
            // chances.
            Do("seed " + std::to_string(play) + "\nlevel " + std::to_string(level.stage + 1));
            for (const TutorialModel& step : level.tutorial) {
                CAPTURE(level.stage + 1);
                CAPTURE(step.message);
                for (const BlockInfo& kind : step.blockInfoArray)
                    CHECK_FALSE(BlockKinds::Get(kind).isPart);  // The editor has no such kind to choose.
                CHECK(LocalizationHelper::Manager().Find(step.message));
                // A step of a later turn needs a move first. Just one is played, so the turns of
                // successive steps may not run ahead by more than one.
                if (Puzzle().Score().touchCount < step.turn) {
                    Do("until settled");
                    TapRatings::TapBest(Puzzle());
                }
                Do("until TutorialPopup\nframes 15");
                const auto masks = Masks();
                REQUIRE_FALSE(masks.empty());
                const int touches = Puzzle().Score().touchCount;
                const UseItem tool = Puzzle().CurrentUseItem();
                // Spreads the plays over the masks from first to last: with 5 masks they tap 0, 2
                // and 4, with a single one always 0. The list must not be empty, since size() - 1
                // would wrap.
                const Node& tapped = masks[play * (masks.size() - 1) / (plays - 1)]->GetNode();
                script.Tap(Camera::WorldToPixel(tapped.Position().XY()));
                Do("frames 2");
                if (step.touchType == Touch::BUTTON) continue;
                // A tap on the board raises the count, and a tap on a tool changes the chosen one.
                // Either is enough.
                CHECK((Puzzle().Score().touchCount > touches || Puzzle().CurrentUseItem() != tool));
            }
        }
    }
}
