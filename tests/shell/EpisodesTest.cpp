/*
 * Drives the list of episodes on the main page as a player would, with level data made to measure.
 * Open writes the progress, waits for the page, clears away popups and enters the list. Row,
 * IsOpen and Tap then work on the rows that exist at that moment, found by their titles. The cases
 * cover scrolling, the number of rows, the chest, choosing a cleared level again and tapping a
 * locked one.
 */
#include <doctest/doctest.h>

#include "board/DudeDadovConstant.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"
#include "foundation/Root.h"
#include "meta/PlannerBuild.h"
#include "meta/Wallet.h"
#include "meta/rewards/RewardChestPopup.h"
#include "play_page/LevelWidget.h"
#include "scripting/SceneView.h"
#include "tests/PlayedGame.h"
#include "ui/PopupManager.h"
#include "ui/lists/OptimizedScrollRect.h"

using namespace quillow;

namespace {

struct Episodes : PlayedGame {
    // Opens the list for a player who has cleared so many of the levels.
    void Open(int levels, int cleared, int lastLevelNumber = 0)
    {
        DudeDadovConstant::Instance().lastLevelNumber = lastLevelNumber;
        auto& data = Root::Data()->levelData;
        data.resize(size_t(levels));
        for (int i = 0; i < levels; ++i) {
            data[size_t(i)].stage = i;
            // Only the level at index cleared is neither clear nor locked. With 3 cleared, indices
            // 0 to 2 are clear, 3 can be played and those from 4 on are locked.
            data[size_t(i)].Record().isClear = i < cleared;
            data[size_t(i)].Record().locked = i > cleared;
        }
        Do("page MainPage\nuntil Buttons/Package 200\nframes 60");
        while (PopupManager::CurrentPopup()) {
            PopupManager::CloseImmediate();
            Do("frames 20");
        }
        Do("tap Buttons/Package\nframes 60");
    }
    // Needs the list to be on the screen: the result of Find isn't checked for null.
    static OptimizedScrollRect& List() { return *SceneView::Find("Package/List")->Find<OptimizedScrollRect>(); }
    // An episode out of the view's reach has no row and gives null, as episode 20 does while the
    // list of 26 stands near its start. Look a row up again after scrolling.
    static Node* Row(int episode)
    {
        for (const auto& row : List().content->Children())
            if (row->FindNode("Head/Row/Title")->Find<Label>()->text == "Episode " + std::to_string(episode))
                return row.get();
        return nullptr;
    }
    // Also false for an episode without a row, so a false answer proves a closed row only where
    // the row is known to exist.
    static bool IsOpen(int episode) { return Row(episode) && Row(episode)->FindNode("Shelves")->IsActive(); }
    void Tap(int episode, const std::string& part)
    {
        // The script finds things by name, so the row gets one of its own for the tap. There must
        // be a row here, but there may be none afterwards.
        Row(episode)->name = "Tapped";
        Do("tap Tapped/" + part + "\nframes 40");
        if (Node* row = Row(episode)) row->name = "Row";
    }
};

}  // namespace

TEST_CASE_FIXTURE(Episodes, "a row that was opened or closed stays so while the list is scrolled")
{
    Open(500, 45);
    CHECK(PlannerBuild::PackageCount() == 26);
    CHECK(IsOpen(4));
    CHECK_FALSE(Row(20));
    Tap(4, "Head");
    CHECK_FALSE(IsOpen(4));
    // Cells count from 0: cell 25 is episode 26.
    List().ScrollToCell(25, 8000);
    Do("frames 300");
    CHECK(Row(26));
    CHECK_FALSE(Row(4));
    List().ScrollToCell(0, 8000);
    Do("frames 300");
    CHECK_FALSE(IsOpen(4));
    Tap(1, "Head");
    CHECK(IsOpen(1));
    CHECK_FALSE(IsOpen(2));
}

TEST_CASE_FIXTURE(Episodes, "the list is there for every number of levels")
{
    // 39 levels give two rows and 40 give three, also when 100 are loaded but players reach only
    // 40.
    const struct {
        int levels, cleared, rows, open, last = 0;  // Of the levels that players reach.
    } cases[] = {{7, 3, 1, 1}, {20, 20, 2, 2}, {39, 30, 2, 2}, {50, 45, 3, 3}, {320, 320, 17, 17}, {100, 40, 3, 3, 40}};
    for (const auto& [levels, cleared, rows, open, last] : cases) {
        CAPTURE(levels);
        Open(levels, cleared, last);
        CHECK(List().totalCount == rows);
        CHECK(IsOpen(open));
        CHECK(Row(rows)->FindNode("ComingSoon")->IsActive());
        Do("page PlayPage\nframes 120");
    }
}

TEST_CASE_FIXTURE(Episodes, "the chest of an episode opens once its last level is cleared, and is gone then")
{
    Open(100, 15, 15);  // The second episode has half of its levels.
    Tap(2, "Head/Row/Chest");
    Do("until PackageRewardPopup");
    // The notice names the full end of the episode, although the levels stop at 15 here.
    CHECK(SceneView::TextOf("PackageRewardPopup/Body/Content/Text") == "Clear Level 20 to open!");
    Do("tap Ok\nuntil gone PackageRewardPopup");
    CHECK(Row(1)->FindNode("Head/Row/Gauge/Text")->Find<Label>()->text == "10 / 10");
    const int coins = Wallet::GetItemCount("coin");
    const Item gift = RewardChestPopup::ChooseRewardItems(9)[1];
    CHECK(gift.itemName == "coin");
    Tap(1, "Head/Row/Chest");
    Do("tap Open\ntap Claim\nuntil gone RewardChestPopup 400\nframes 5");
    CHECK(Wallet::GetItemCount("coin") == coins + gift.itemCount);
    CHECK_FALSE(Row(1)->FindNode("Head/Row/Chest")->IsActive());
}

TEST_CASE_FIXTURE(Episodes, "a level that was cleared can be chosen again")
{
    Open(20, 15);
    List().ScrollToCell(0, 8000);
    Do("frames 60");
    Tap(1, "Head");
    Row(1)->FindAllInChildren<LevelWidget>()[2]->GetNode().name = "Chosen";
    CHECK(SceneView::TextOf("Chosen") == "3");
    Do("tap Chosen\nuntil ReadyPopup\nframes 30");
    CHECK(SceneView::TextOf("ReadyPopup/Body/Sign") == "Level 3");
    CHECK(SceneView::TextOf("ReadyPopup/Body/Content/Missions") ==
          std::to_string(Root::Data()->levelData[2].missionInfo[0].missionCount));
    Do("tap ReadyPopup/Body/Content/Play\nuntil ReadyRibbonPopup\nframes 30");
    CHECK(SceneView::TextOf("TopUI/Sign") == "Level 3");
}

TEST_CASE_FIXTURE(Episodes, "a locked level tells what opens it, and stays closed")
{
    Open(100, 10);
    // Episode 1 holds levels 1 to 10, so the second widget of row 2 is level 12. With 10 cleared,
    // level 11 can be played and 12 is the first locked one.
    Row(2)->FindAllInChildren<LevelWidget>()[1]->GetNode().name = "Locked";
    Do("tap Locked\nframes 40");
    CHECK(SceneView::TextOf("Messages/Message/Text") == "Please clear the previous level first.");
    CHECK_FALSE(PopupManager::CurrentPopup());
}

TEST_CASE_FIXTURE(Episodes, "the notice of a closed chest answers whether it was closed, not read to its button")
{
    Open(100, 10);
    for (const auto& [way, answer] : {std::pair("tap Ok", false), {"tap Close", true}, {"key back", true}}) {
        CAPTURE(way);
        std::optional<bool> given;
        // Without a value, Or gives the opposite of what is expected, so a popup that closes
        // without answering fails the check. So does one that never calls back, as given stays
        // empty.
        PopupManager::Show("PackageRewardPopup", {}, [&](const ScreenValue& value) { given = value.Or(!answer); });
        Do("frames 40\n" + std::string(way) + "\nuntil gone PackageRewardPopup\nframes 5");
        CHECK(given == answer);
    }
}
