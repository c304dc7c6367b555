/*
 * Drives the developers' cheat pad from the three-finger gesture that opens it to what its keys do
 * to the saved data, the wallet, the solver and the recorded rows. PadFixture starts a session and
 * allows or forbids cheats; scripts given to Do change pages and choose tabs, and Click then taps
 * a key by its label. Keys are looked up in the tab that is shown, so a test has to open the pad
 * and choose the tab before it clicks. Frames are stepped by hand in between, because pages, tabs
 * and popups need some to follow.
 */
#include "ads/consent/ConsentHelper.h"
#include "devtools/cheatpad/CheatPadManager.h"
#include "devtools/solver/SolverManager.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "foundation/Cheat.h"
#include "foundation/TaskManager.h"
#include "meta/HeartSystem.h"
#include "meta/PlannerBuild.h"
#include "meta/gifts/PostSystem.h"
#include "meta/offers/PiggyBank.h"
#include "platform/Profile.h"
#include "platform/net/ServerTime.h"
#include "platform/servers/MakerServers.h"
#include "tests/shell/SessionFixture.h"
#include "ui/OverlayManager.h"
#include "ui/PopupManager.h"

using namespace quillow;

namespace {

struct PadFixture : SessionFixture {
    PadFixture() { Start(); }

    // Only the cheat bit is added to the default level, so Allow(false) goes back to exactly that
    // default.
    static void Allow(bool on) { Profile::SetUserLv(Profile::defaultUserLv | (on ? 1 << Profile::cheatBit : 0)); }
    // Leaves the fingers down when it returns, so that a test can look at the pad during the
    // gesture. LetGo has to follow before the next gesture can count.
    static void Hold(int fingers, double seconds)
    {
        for (int finger = 0; finger < fingers; ++finger) Input::Press({1, 1}, finger);
        // The cast cuts off a part of a step, so the hold is never longer than asked.
        GameLoop::Steps(int(seconds / GameLoop::stepSeconds));
    }
    static void LetGo()
    {
        // Lifts three fingers however many Hold put down, so it fits after each Hold here.
        for (int finger = 0; finger < 3; ++finger) Input::Release({1, 1}, finger);
        GameLoop::Steps(2);
    }
    // The buttons that the open tab shows.
    static std::vector<Button*> Keys() { return SceneView::Find("Views")->FindAllInChildren<Button>(); }
    // Joins the labels in the order of the keys, with a slash after each one, the last included.
    // That is why expected texts end in a slash.
    static std::string Labels()
    {
        std::string all;
        for (const Button* key : Keys()) all += key->GetNode().FindInChildren<Label>()->text + "/";
        return all;
    }
    // Calls the key's handler itself instead of sending a touch, so the key's place on the screen
    // doesn't matter. The label has to match in full, colour tags included, and the first match
    // wins. A label that isn't there fails the test but lets it go on.
    void Click(const std::string& label)
    {
        for (Button* key : Keys()) {
            if (key->GetNode().FindInChildren<Label>()->text != label) continue;
            PointerEvent event;
            key->OnTap(event);
            // Leaves the loop at once, because the tap may have changed the very keys that it
            // walks through.
            return Do("frames 2");
        }
        FAIL_CHECK("no key " << label);
    }
    template <class T>
    static T* Get(const char* path)
    {
        return SceneView::Find(path)->Find<T>();
    }
    // Takes the number that players see, while the saved data counts from 0: OpenLevel(2) gives
    // stage 1 and levelData[1].
    void OpenLevel(int number)
    {
        Do("level " + std::to_string(number) + "\nuntil settled\ncheats");
        // Without the pad the clicks that follow would search for keys that nobody shows, so the
        // test stops here.
        REQUIRE(CheatPadManager::IsActive());
    }
};

}  // namespace

TEST_CASE_FIXTURE(PadFixture, "three fingers that stay open the pad, once, and only for developers")
{
    Hold(3, 1);
    LetGo();
    CHECK_FALSE(SceneView::Find("CheatPadObject"));
    int pads = 0;
    const auto count = [&] { ++pads; };
    CheatPadManager::RegisterOnCreateCheatPadObject(count);
    // Registering alone calls nobody as long as there is no pad object. The permission creates it,
    // and that calls whoever has registered.
    CHECK(pads == 0);
    Allow(true);
    CHECK(pads == 1);
    // The object exists by now, so this one is called at once and the count goes from 1 to 2.
    CheatPadManager::RegisterOnCreateCheatPadObject(count);
    CHECK(pads == 2);
    GameLoop::SetTimeScale(0);  // Fingers are quick enough in any game.
    Hold(2, 1);
    CHECK_FALSE(CheatPadManager::IsActive());
    LetGo();
    // The gesture needs a time between 0.4 and 0.6 seconds; the two holds lie on either side of
    // it.
    Hold(3, 0.4);
    LetGo();
    CHECK_FALSE(CheatPadManager::IsActive());
    // With the switch off, even a hold that is long enough does nothing.
    CheatPadManager::isGestureActive = false;
    Hold(3, 0.6);
    LetGo();
    CHECK_FALSE(CheatPadManager::IsActive());
    CheatPadManager::isGestureActive = true;
    Hold(3, 0.6);
    CHECK(CheatPadManager::IsActive());
    CheatPadManager::CloseCheatPad();
    // The three fingers are still down. A second is more than the gesture needs, yet the pad stays
    // closed until they have been lifted.
    GameLoop::Steps(60);
    CHECK_FALSE(CheatPadManager::IsActive());
    LetGo();
    Hold(3, 0.6);
    CHECK(CheatPadManager::IsActive());
    LetGo();
    Do("key back");
    CHECK_FALSE(CheatPadManager::IsActive());
    // The back key is used up by the pad and doesn't reach the page below, which would ask whether
    // to quit.
    CHECK(Popup() != "QuitPopup");
    Allow(false);
    Hold(3, 0.6);
    CHECK_FALSE(CheatPadManager::IsActive());
}

TEST_CASE_FIXTURE(PadFixture, "the play page offers its cheats")
{
    OpenLevel(2);
    // Labels are compared as the keys spell them, so a changed spelling has to be changed here and
    // in the clicks below.
    CHECK(Labels() == "Clear/ClearWtihClearPopup/FailWithFailPopup/AllClear/Move to 1/Window Side/");
    // A reference into the live data: later checks through it see what the clicks have changed.
    // Each subcase runs the test again from its top, with a new fixture.
    const DataRoot& data = *Root::Data();

    SUBCASE("the next level opens, and no life is at stake")
    {
        Click("Clear");
        // Level 2 was open, so stage 2 is level 3, and levelData[1] is the record of the level
        // just won.
        CHECK(data.currentLevel->stage == 2);
        CHECK(Root::Data()->levelData[1].Record().isClear);
        CHECK_FALSE(Root::Data()->gamedata.Record().isPlaying);
        CHECK(CheatPadManager::IsActive());
        Do("until settled");
        Click("AllClear");
        // The last level, counted from 0. Clearing it leaves no next level to open, so the main
        // page comes instead.
        CHECK(data.currentLevel->stage == PlannerBuild::LastLevelNumber() - 1);
        Do("until settled");
        Click("Clear");
        Do("frames 200");
        CHECK(Page() == "MainPage");
    }
    SUBCASE("a popup takes the place of the pad")
    {
        // Counted before the click, so the check holds for any number of hearts that a session
        // starts with.
        const int lives = HeartSystem::HeartCount();
        Click("FailWithFailPopup");
        CHECK(Popup() == "ContinuePopup");
        CHECK_FALSE(CheatPadManager::IsActive());
        CHECK(HeartSystem::HeartCount() == lives);
    }
    SUBCASE("a level is won once")
    {
        Click("ClearWtihClearPopup");
        CHECK(Popup() == "ClearPopup");
        Do("cheats");
        Click("Clear");
        // The level was already won with the popup. A second win doesn't move on, so level 2 is
        // still the current one.
        CHECK(data.currentLevel->stage == 1);
        CHECK(Root::Data()->levelData[1].Record().isClear);
    }
    SUBCASE("the pad goes to the other edge, whatever side the main page has chosen")
    {
        const RectTransform& panel = *SceneView::Find("CheatPadObject/Canvas/Panel")->Rect();
        CHECK(panel.AnchorMin().x == 0);
        // The panel starts at the left edge, with anchor 0. One click takes it to 1 and the next
        // back to 0, while the saved side stays RIGHT throughout.
        for (const float edge : {1.0f, 0.0f}) {
            Click("Window Side");
            CHECK(panel.AnchorMin().x == edge);
            CHECK(CheatPadManager::side == CheatPadManager::SIDE::RIGHT);
        }
    }
    SUBCASE("a run of the solver without any level costs no life either")
    {
        Do("tap Tabs/Solver\nframes 2");
        // No level can be read from this list, so the run ends before it plays one and goes to the
        // main page.
        Get<InputField>("Levels/Keys/List")->SetText("x");
        Click("Solve");
        Do("until MainPage");
        CHECK_FALSE(Root::Data()->gamedata.Record().isPlaying);
    }
    SUBCASE("players can't reach them")
    {
        Allow(false);
        // The key is still found, or Click would fail. It is the tap that has to do nothing once
        // the permission is gone.
        Click("Clear");
        CHECK(data.currentLevel->stage == 1);
    }
}

TEST_CASE_FIXTURE(PadFixture, "tabs and buttons can be added, and leave when they are removed")
{
    // The key's action holds a pointer to this local object, so the tool has to be taken out
    // before the test ends.
    struct Tool {
        int uses = 0;
        void Describe(Fields& fields)
        {
            Cheat::Describe(fields, "Use", [this] { ++uses; });
        }
    } tool;
    Do("page MainPage\nframes 90\ncheats");
    // Adding the same tool twice must still give a single key, as the labels below show.
    for (int time = 0; time < 2; ++time) Cheat::AddCheatButtons(tool);
    // The last argument makes the new tab the chosen one. The second view is added without it and
    // doesn't take the choice away.
    CheatPadManager::AddCheatPadView("More", "CheatPad/CheatView", "tool", true);
    CheatPadManager::AddCheatPadView("Others", "CheatPad/CheatView", "other");
    Do("frames 2");
    CHECK(Get<Toggle>("Tabs/More")->IsOn());
    CHECK(Labels() == "<color=red>Add30MinInfiniteHeart</color>/<color=red>Minus30MinInfiniteHeart</color>/Use/");
    Click("Use");
    Cheat::RemoveCheatButtons(&tool);
    // No frame has passed since the removal, so the key is still on show. Its tap must no longer
    // reach the tool, and the count stays at 1.
    Click("Use");
    CHECK(tool.uses == 1);
    CheatPadManager::RemoveCheatPadView("tool");
    Do("frames 2");
    CHECK_FALSE(SceneView::Find("Tabs/More"));
    CHECK(SceneView::Find("Tabs/Others"));
    // The chosen tab is gone, so the choice falls back to the main one.
    CHECK(Get<Toggle>("Tabs/Main")->IsOn());
}

TEST_CASE_FIXTURE(PadFixture, "the main page's tab changes what the player has")
{
    Do("page MainPage\nframes 90\ncheats\ntap Tabs/Main\nframes 2");
    // Brings an item to an exact count, whatever there was before, by using up all of it and then
    // gaining the count. The numbers below rest on that.
    const auto set = [](const char* item, int count) {
        Wallet::Grant([&] {
            Wallet::Use(item, Wallet::GetItemCount(item), "test");
            Wallet::Gain(item, count, "test");
        });
    };
    set("heart", 4);
    Click("+1");
    Do("frames 5");
    CHECK(HeartSystem::HeartCount() == 5);
    CHECK(SceneView::Find("PlayPopupOverlay"));
    // Hearts are at five already, so this one arrives as a post and the count stays.
    Click("+1");
    Do("frames 200");
    CHECK(HeartSystem::HeartCount() == 5);
    REQUIRE(PostSystem::Posts().size() == 1);
    CHECK(PostSystem::Posts()[0].message == "Editor");
    CHECK_FALSE(SceneView::Find("PlayPopupOverlay"));

    set("coin", 12'000);
    Click("-10000");
    CHECK(Wallet::GetItemCount("coin") == 2000);
    // 12,000 less 10,000 leaves 2,000. That is too little for a second time, and nothing is taken
    // rather than the rest.
    Click("-10000");
    CHECK(Wallet::GetItemCount("coin") == 2000);

    Click("Half");
    CHECK(PiggyBank::PiggyBankCount() == 2000);

    // Jumps add up: three days are 259,200 seconds, and an hour less makes 255,600.
    for (const char* step : {"+1 d", "+1 d", "+1 d", "-1 h"}) Click(step);
    CHECK(ServerTime::jumpSec == 255'600);
    Click("Set back to server time");
    CHECK(ServerTime::jumpSec == 0);

    Click("RIGHT");
    // The click itself writes LeftSide on the key. Only when the tab is opened again does it read
    // LEFT, and the next test relies on that difference.
    CHECK(Labels().ends_with("LeftSide/"));
    Do("tap Tabs/Cheat\ntap Tabs/Main\nframes 2");
    CHECK(Labels().ends_with("LEFT/"));

    Click("+10000");
    OverlayManager::Close("PlayPopupOverlay");  // As a popup does that leaves; the coins have nowhere to fly to.
    Do("frames 20");
    CHECK(Wallet::GetItemCount("coin") == 12'000);
}

TEST_CASE_FIXTURE(PadFixture, "a tab that is offered no more sleeps when the pad opens")
{
    Do("page MainPage\nframes 90\ncheats\ntap Tabs/Main\nframes 2");
    // The reference outlives the closing of the pad, because the tab sleeps and isn't destroyed.
    const Label& side = *Keys().back()->GetNode().FindInChildren<Label>();
    Click("RIGHT");
    CheatPadManager::CloseCheatPad();
    Do("page PlayPage\nuntil settled\ncheats");
    // Had the tab woken up on the play page, the label would read LEFT by now.
    CHECK(side.text == "LeftSide");  // Whoever wakes names it anew.
}

TEST_CASE_FIXTURE(PadFixture, "another consent window takes the place of the one that the game waits for")
{
    bool isOver = false;
    // The flag is passed as a parameter because the lambda is gone at the end of this statement,
    // and a capture would go with it. The routine goes on after that.
    TaskManager::StartRoutine([](bool& isOver) -> Task<> {
        co_await ConsentHelper::ShowWindow(ConsentHelper::WindowType::ConsentKR);
        isOver = true;
    }(isOver));
    Do("cheats\ntap Tabs/Consent\ntap Window/Keys/Choice\nframes 2");
    Click("TargetingAds");
    Do("frames 5");
    CHECK(ConsentHelper::Shown() == ConsentHelper::WindowType::TargetingAds);
    CHECK_FALSE(CheatPadManager::IsActive());
    // The first window has been replaced, not answered. The routine waits on until the second one
    // is agreed to.
    CHECK_FALSE(isOver);
    Do("tap Agree\nframes 5");
    CHECK(isOver);
    CHECK_FALSE(ConsentHelper::Shown());
}

TEST_CASE_FIXTURE(PadFixture, "the solver's tab keeps what was entered and counts the runs")
{
    const char* open = "page MainPage\nframes 90\ncheats\ntap Tabs/Solver\nframes 2";
    Do(open);
    CHECK(Get<InputField>("Levels/Keys/List")->Text() == "1-" + std::to_string(PlannerBuild::LastLevelNumber() - 1));
    // The slider snaps, so 1.25 becomes 1.2 and 1.35 becomes 1.4. The case with 2 has to stay
    // last, because the run below is expected to take over that factor.
    const struct {
        float wanted, value;
        const char* text;
    } cases[] = {{1.25f, 1.2f, "x1.2"}, {1.35f, 1.4f, "x1.4"}, {2, 2, "x2.0"}};
    for (const auto& one : cases) {
        Get<Slider>("Factor/Track")->SetValue(one.wanted);
        CHECK(Get<Slider>("Factor/Track")->Value() == one.value);
        CHECK(TextOf("Factor/Number") == one.text);
    }
    CHECK(TextOf("Random/Keys/Count/Number") == "x10");

    Get<InputField>("Job/Keys/Date")->SetText("20250101");
    Get<InputField>("Names/Keys/Label")->SetText("mix");
    Get<InputField>("Names/Keys/Operator")->SetText("qa");
    Get<InputField>("Levels/Keys/List")->SetText("3");
    Get<InputField>("Plays/Keys/Count")->SetText("4");
    Do("frames 2");
    // Put together from date, number, label and operator; the number is still 1 here.
    CHECK(TextOf("Sheet/Value") == "20250101#1&mix@qa");
    Click("Solve");
    CHECK(SolverManager::IsActive());
    CHECK(SolverManager::Setting().levels == "3");
    CHECK(SolverManager::Setting().playCount == 4);
    CHECK(SolverManager::Setting().allowedMoveMultiplier == 2);
    // What was entered can't be edited while a run is on.
    CHECK_FALSE(Get<InputField>("Levels/Keys/List")->isInteractable);
    Click("Stop");
    CHECK_FALSE(SolverManager::IsActive());

    Get<Slider>("Scale/Track")->SetValue(8);
    for (int run = 0; run < 2; ++run) {  // Between them, the main page has its own time.
        Click("Solve");
        CHECK(GameLoop::TimeScale() == 8);
        Click("Stop");
        Do("until MainPage\nframes 90");
        CHECK(GameLoop::TimeScale() == 1);
    }

    Start();
    Do(open);
    // Three runs have been started, one above and two in the loop, so the number went from 1 to 4.
    // It outlasts the session, as label and factor do.
    CHECK(Get<InputField>("Job/Keys/Number")->Text() == "4");
    CHECK(Get<InputField>("Names/Keys/Label")->Text() == "mix");
    CHECK(Get<Slider>("Factor/Track")->Value() == 2);
}

TEST_CASE_FIXTURE(PadFixture, "a run of the solver that is asked for while the game loads begins with the first page")
{
    Start("loading");
    Do("cheats");
    Get<Toggle>("Tabs/Solver")->SetOn(true);
    Do("frames 2");
    Get<InputField>("Levels/Keys/List")->SetText("3");
    Click("Solve");
    // No page is open yet, so the run has to wait. Level 3, which is stage 2, opens once there is
    // one.
    CHECK(Page() == "");
    Do("until PlayPage\nframes 90");
    CHECK(SolverManager::IsActive());
    CHECK(Root::Data()->currentLevel->stage == 2);
}

TEST_CASE_FIXTURE(PadFixture, "levels that are played by hand are recorded, each in a row")
{
    OpenLevel(2);
    Do("tap Tabs/Record\nframes 2");
    Click("Start recording");
    Do("tap Tabs/Cheat\nframes 2");
    Click("ClearWtihClearPopup");
    OpenLevel(3);
    Do("tap Tabs/Cheat\nframes 2");
    // Leaving level 3 unfinished is recorded as well, as CANCEL.
    Click("Move to 1");
    CheatPadManager::CloseCheatPad();
    Do("key back\nuntil QuitPopup\ntap QuitPopup/Body/Content/Quit\nframes 30");
    std::vector<std::string> rows = MakerServers::InsideGame().Received();
    // The server hears other requests too; only those that write a row are kept.
    std::erase_if(rows, [](const std::string& line) { return line.find("order=setRow") == line.npos; });
    REQUIRE(rows.size() == 2);
    CHECK(rows[0].find("row=2") != rows[0].npos);
    CHECK(rows[0].find("WIN") != rows[0].npos);
    CHECK(rows[1].find("row=3") != rows[1].npos);
    CHECK(rows[1].find("CANCEL%22%2C%220%22") != rows[1].npos);  // The first play of that level.
}

TEST_CASE_FIXTURE(PadFixture, "what is saved of a level can be changed, and taken back")
{
    Do("page MainPage\nframes 90\ncheats\ntap Tabs/Level\nframes 2");
    Get<InputField>("Level/Keys/Number")->SetText("14");
    Click("Select");
    CHECK(Root::Data()->currentLevel->stage == 13);
    // A reference to the live record, so the checks after Save see what was written.
    LevelRecord& record = Root::Data()->levelData[13].Record();
    // Changed behind the tab's back after Select. Save writes back the whole record as the tab
    // holds it, so this value is lost.
    record.locked = false;
    Get<Toggle>("Cleared/Keys/Switch")->SetOn(true);
    Get<InputField>("Score/Keys/Best")->SetText("700");
    Click("Save");
    CHECK(record.isClear);
    CHECK(record.bestScore == 700);
    CHECK(record.locked);  // As it was when the level was chosen.

    TutorialRecord& tools = Root::Data()->tutorialdata.Record();
    // These are level numbers as players count them. Locking from 14 keeps the tool of level 13
    // and takes the one of level 18; locking from 13 takes the first as well.
    Root::Data()->itemUnlockLevel = ItemUnlockLevel{.row = 13, .shuffle = 18};
    tools.isUnlockFirerocketRow = tools.isUnlockShuffle = true;
    Click("Lock this and all later levels");
    CHECK_FALSE(record.isClear);
    CHECK(tools.isUnlockFirerocketRow);
    CHECK_FALSE(tools.isUnlockShuffle);
    Get<InputField>("Level/Keys/Number")->SetText("13");
    Click("Lock this and all later levels");
    CHECK_FALSE(tools.isUnlockFirerocketRow);
}
