/*
 * Tests the panel of solver weights and the academy that plays levels with them. Both work on the
 * one HeuristicScriptable instance: the panel's fields write into it, and the academy reads from
 * it which levels to open, and how fast, each time it is reset.
 */
#include "devtools/solver/HeuristicAcademy.h"
#include "editor/solver/HeuristicRoriduRodedezuz.h"
#include "foundation/Root.h"
#include "foundation/Singleton.h"
#include "tests/editor/PanelScene.h"
#include "tests/shell/SessionFixture.h"

using namespace quillow;

TEST_CASE_FIXTURE(PanelScene, "sets of weights come and go at the end of their list")
{
    Root::SetPostfix("MASTER");
    HeuristicScriptable& setting = HeuristicScriptable::Instance();
    setting.heuristicChoice.clear();
    OnlyOne<HeuristicKey>();
    GameLoop::Steps(2);
    CHECK(!Node::Root().FindNode("Heuristics"));  // Made only for those who ask for it.
    Input::Press(Key::LeftAlt);
    GameLoop::Steps(30);
    Input::Release(Key::LeftAlt);

    Write("Setting Length", "2");
    Strike(Key::Enter);
    REQUIRE(setting.heuristicChoice.size() == 2);
    CHECK(setting.heuristicChoice[1].heuristicSpecialTypes.size() == 11);
    // Shrinking the list to one must keep this entry and its 5, which shows that sets are cut off
    // at the end.
    Write("MissionMul", "5");  // Of the first.
    Write("firstLevel", "2");
    Write("lastLevel", "3");
    CHECK(setting.firstLevel == 2);
    CHECK(setting.lastLevel == 3);
    Write("Setting Length", "1");
    Strike(Key::Enter);
    REQUIRE(setting.heuristicChoice.size() == 1);
    CHECK(setting.heuristicChoice[0].missionMul == 5);
    // Refers into the first set, so the list of sets must not change its length from here on.
    const auto& items = setting.heuristicChoice[0].heuristicSpecialTypes;
    // The 1 alone would cut eleven entries down to one. Only the finished 12 counts: the last old
    // rate, 11, is still there and the added entry starts with 1.
    Write("SpecailTypeCount", "1");
    Type("2");
    Strike(Key::Enter);
    REQUIRE(items.size() == 12);
    CHECK(items[10].rate == 11);
    CHECK(items[11].rate == 1);
}

TEST_CASE_FIXTURE(SessionFixture, "the academy leads through its levels again and again")
{
    Start();
    HeuristicScriptable& setting = HeuristicScriptable::Instance();
    const auto open = [](int times) {
        std::vector<int> levels;
        while (times-- > 0) {
            OnlyOne<HeuristicAcademy>().Reset();
            GameLoop::Steps(2);
            // Stages count from zero, the settings from one.
            levels.push_back(Root::Data()->currentLevel->stage + 1);
        }
        return levels;
    };
    setting.firstLevel = 0;  // As a file may have it.
    Node::Root().AddChild("Other").Add<HeuristicAcademy>().Reset();
    CHECK(Root::Data()->currentLevel->stage == 0);
    GameLoop::Steps(2);
    setting.firstLevel = 7;
    setting.lastLevel = 8;
    setting.timeScale = 40;
    // After the last level, 8, it begins again with 7. The wished speed of 40 is held at 15.
    CHECK(open(3) == std::vector{7, 8, 7});
    CHECK(GameLoop::TimeScale() == 15);
    // A first level beyond the end becomes the last one there is, even with a lastLevel below it.
    setting.firstLevel = 100000;  // There is none like it.
    setting.lastLevel = 1;
    CHECK(open(1) == std::vector{int(Root::Data()->levelData.size())});
    setting.firstLevel = 3;
    // Now the current level is played again, whatever firstLevel says.
    setting.isCurrentLevelPlay = true;
    CHECK(open(1) == std::vector{int(Root::Data()->levelData.size())});
}
