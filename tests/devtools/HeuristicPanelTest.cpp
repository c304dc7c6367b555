/*
 * Opens the panel with the solver's weights by holding a key and checks that what is typed there
 * reaches the shared settings.
 */
#include "devtools/solver/HeuristicRoriduRodedezuz.h"
#include "foundation/Root.h"
#include "tests/editor/PanelScene.h"

using namespace quillow;

TEST_CASE_FIXTURE(PanelScene, "sets of weights come and go at the end of their list")
{
    Root::SetPostfix("MASTER");
    HeuristicScriptable& setting = HeuristicScriptable::Instance();
    // The settings are one shared object, so sets left by others have to go first.
    setting.heuristicChoice.clear();
    HeuristicRoriduRodedezuz::Start();
    GameLoop::Steps(2);
    CHECK(!Node::Root().FindNode("Heuristics"));  // Made only for those who ask for it.
    Input::Press(Key::LeftAlt);
    GameLoop::Steps(30);
    Input::Release(Key::LeftAlt);

    Write("Setting Length", "2");
    REQUIRE(setting.heuristicChoice.size() == 2);
    CHECK(setting.heuristicChoice[1].heuristicSpecialTypes.size() == 11);
    Write("MissionMul", "5");  // Of the first.
    // Shortening cuts from the end, so the first set keeps its 5.
    In<InputField>("Setting Length").SetText("1");
    GameLoop::Steps(2);
    REQUIRE(setting.heuristicChoice.size() == 1);
    CHECK(setting.heuristicChoice[0].missionMul == 5);
    // The list grows from 11 to 12, and the new entry starts with a rate of 1.
    Write("SpecailTypeCount", "12");
    CHECK(setting.heuristicChoice[0].heuristicSpecialTypes.back().rate == 1);
}
