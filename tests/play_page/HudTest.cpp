/*
 * Drives the play page's top bar with a small board and checks what a player would read off it:
 * score bar, stars, moves left, mission numbers and the level sign. Cases that need other missions
 * change `level` first and then call Open, which loads the board and hands the puzzle to the bar.
 * The puzzle counts at once, while much of the bar follows only after an animation, so Wait steps
 * the game loop between a change and the check of it. The last two cases need no board and
 * instantiate the mission parts of popups and rows alone.
 */
#include <doctest/doctest.h>

#include "engine/draw/Particles.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "play_page/MissionRootPartsHandler.h"
#include "play_page/PuzzleMission.h"
#include "play_page/PuzzleProgress.h"
#include "play_page/TopUIHandler.h"
#include "tests/board/BoardFixture.h"

using namespace quillow;

namespace {

struct HudFixture : BoardFixture {
    HudFixture()
    {
        Node& canvas = Node::Root().AddChild("Hud");
        canvas.Add<UiCanvas>();
        hud = Resources::Instantiate("TopUI", canvas).Find<TopUIHandler>();
        level.starCondition = {1000, 2000, 4000};
    }

    // Load comes first because Init reads the puzzle that it makes. A change to `level` has to be
    // made before this call to be seen. Calling it a second time stands for the next play with the
    // same bar.
    void Open()
    {
        Load("BB RR");
        hud->Init(*puzzle);
        GameLoop::Step();
    }

    // Of the first mission: its number, or "done" under the tick.
    std::string Shown() const
    {
        Node& slot = *hud->GetNode().FindNode("Bar/Panels/Missions/Root/Slot0");
        return slot.FindNode("Check")->IsActive() ? "done" : slot.FindNode("Count")->Find<Label>()->text;
    }

    // The 0.5 rounds to the nearest step and the 1 adds a step, so the time has really passed.
    // With steps of 0.02 s, 0.3 s would give int(15 + 1.5) = 16 steps.
    static void Wait(double seconds) { GameLoop::Steps(int(seconds / GameLoop::stepSeconds + 1.5)); }

    TopUIHandler* hud;
};

}  // namespace

TEST_CASE_FIXTURE(HudFixture, "stars stand at their scores and light up when they are reached")
{
    Open();
    Node& bar = *hud->GetNode().FindNode("Bar/Score");
    // A known width makes the places easy to work out: the bar ends at the last star's score, so
    // 1000 of 4000 stands at 426 / 4 = 106.5 and 2000 at 213.
    bar.Rect()->SetSize({426, 34});
    bar.Find<PuzzleProgress>()->Init(level.starCondition);
    const float places[] = {106.5f, 213, 426};
    for (int i = 0; i < 3; ++i)
        CHECK(bar.FindNode("Star" + std::to_string(i))->Rect()->AnchoredPosition().x == doctest::Approx(places[i]));

    // The rows build on each other, so their order matters. 2500 of 4000 fills 0.625 and lights
    // two stars; at 1500 the bar falls back to 0.375, but the second star stays lit. 9000 is
    // beyond the last star and fills no more than 1.
    const struct {
        int score;
        float filled;
        const char* lit;
        bool isNextLevel = false;
    } cases[]{{999, 0.24975f, "---"},
              {2500, 0.625f, "**-"},
              {1500, 0.375f, "**-"},
              {9000, 1, "***"},
              {1000, 0.25f, "*--", true}};
    for (const auto& [score, filled, lit, isNextLevel] : cases) {
        CAPTURE(score);
        // Only a new Init puts the stars out. Without it the row for 1000 would still find the
        // three that 9000 lit.
        if (isNextLevel) hud->Init(*puzzle);
        hud->SetProgress({.score = score});
        Wait(0.3);
        CHECK(bar.Find<Slider>()->Value() == doctest::Approx(filled));
        std::string shown;
        // A star counts as lit once its Lit node has been scaled up from zero, hence the wait
        // before this.
        for (const char* star : {"Star0/Lit", "Star1/Lit", "Star2/Lit"})
            shown += bar.FindNode(star)->LocalScale().x > 0 ? '*' : '-';
        CHECK(shown == lit);
    }
}

TEST_CASE_FIXTURE(HudFixture, "moves go down at once and are counted up")
{
    Open();
    const auto shows = [this](const char* moves) { return hud->remainCount->text == moves; };
    CHECK(shows("20"));
    // No step of the loop lies between this and the check, so the lower number has to be written
    // directly.
    hud->UpdateRemainCount(0);
    CHECK(shows("0"));
    hud->UpdateRemainCount(5);
    CHECK(shows("0"));
    // Partway through the count from 0 to 5, so the label must hold something in between.
    Wait(0.25);
    CHECK_FALSE(shows("0"));
    CHECK_FALSE(shows("5"));
    hud->UpdateRemainCount(4);  // A tap while they are still being counted.
    // Long enough for the count to 5 to have ended as well. Had it gone on beside the new one, it
    // could have written over the 4.
    Wait(1);
    CHECK(shows("4"));
}

TEST_CASE_FIXTURE(HudFixture, "a mission's number goes down when the icon arrives")
{
    // Drops the missions the fixture came with, so that the one added next is at index 0 and in
    // Slot0, where Shown looks.
    level.missionInfo = {};
    AddMission(BlockType::NORMAL, 2, BlockColor::BLUE);
    Open();
    CHECK(Shown() == "2");
    Crush({0, 1});
    CHECK(puzzle->Missions()[0].IsSuccess());
    // The mission is already fulfilled in the puzzle, but the slot keeps its 2 until the icon
    // lands, between 0.7 and 0.8 s after the crush.
    Wait(0.7);
    CHECK(Shown() == "2");
    Wait(0.1);
    CHECK(Shown() == "done");
}

TEST_CASE_FIXTURE(HudFixture, "the number counts what arrives together, and forgets an earlier level's icons")
{
    level.missionInfo = {};
    AddMission(BlockType::NORMAL, 9);
    Open();
    // Three pieces from different places in the same frame. Their icons land together, so the slot
    // goes from 9 straight to 6.
    const auto collectThree = [this] {
        for (float x : {0.0f, 3.0f, 6.0f})
            puzzle->Missions()[0].UpdateMission(MakeBlock(BlockType::NORMAL), {.position = {x, 0}});
    };
    collectThree();
    Wait(0.7);
    CHECK(Shown() == "9");
    Wait(0.1);
    CHECK(Shown() == "6");
    const auto& stars = *hud->GetNode().FindNode("Bar/Panels/Missions/Root/Slot0/Sparkles")->Find<Particles>();
    int burst = 0;
    // The particles of one burst, added up over the emitters of the effect. A burst for each icon
    // would give three times as many.
    for (const ParticleEmitter& emitter : stars.GetEffect().emitters) burst += emitter.count;
    CHECK(stars.Count() == burst);  // One for all three.

    collectThree();
    // Init takes the number from the puzzle, 6 - 3 = 3, while three icons are still in the air. If
    // these counted on landing, the slot would drop below 3 during the next second.
    hud->Init(*puzzle);
    CHECK(Shown() == "3");
    Wait(1);
    CHECK(Shown() == "3");
}

TEST_CASE_FIXTURE(HudFixture, "no stars fall out from under the description of a tool")
{
    Open();
    Node& slot = *hud->GetNode().FindNode("Bar/Panels/Missions/Root/Slot0");
    // Covered goes first, as a burst from the uncovered round could still be playing when the
    // other is checked.
    for (const bool isCovered : {true, false}) {
        hud->GetNode().FindNode("Bar/ItemInfo")->SetActive(isCovered);
        puzzle->Missions()[0].UpdateMission(MakeBlock(BlockType::NORMAL), {});
        Wait(0.9);
        CHECK(slot.FindNode("Sparkles")->Find<Particles>()->IsPlaying() != isCovered);
    }
}

TEST_CASE_FIXTURE(HudFixture, "icons of the play before count no more")
{
    level.missionInfo = {};
    AddMission(BlockType::NORMAL, 5);
    Open();
    Crush({0, 1});
    // Shorter than the flight of about 0.7 s, so the icons are still under way when the second
    // play opens.
    Wait(0.4);
    Open();
    Wait(1);
    CHECK(Shown() == "5");
}

TEST_CASE_FIXTURE(HudFixture, "each level shows its own missions and its own sign, and none of the one before")
{
    // Up to four and back to one, so that slots left over from the longer list would be found in
    // the last round. Only the middle level is hard, which makes the signs change both ways.
    for (const int missions : {1, 4, 1}) {
        level.missionInfo = {};
        for (int i = 0; i < missions; ++i) AddMission(BlockType::NORMAL, 5, BlockColor(i + 1));
        level.isHardLevel = missions > 1;
        Open();
        CHECK(hud->GetNode().FindAllInChildren<PuzzleMission>().size() == size_t(missions));
        CHECK(hud->GetNode().FindNode("Sign")->IsActive() != level.isHardLevel);
        CHECK(hud->GetNode().FindNode("HardSign")->IsActive() == level.isHardLevel);
        const char* text = level.isHardLevel ? "HardSign/Text" : "Sign/Text";
        CHECK(hud->GetNode().FindNode(text)->Find<Label>()->text == "Level 10");
    }
}

TEST_CASE_FIXTURE(HudFixture, "what does not fly is counted at once")
{
    level.missionInfo = {};
    AddMission(BlockBlocker::FIX_AROUND_VIRUS, 4);
    Open();
    Mission& clouds = puzzle->Missions()[0];
    clouds.UpdateMission(MakeBlock(BlockBlocker::FIX_AROUND_VIRUS), {});
    // Checked without a Wait: no icon flies for this blocker, so nothing would come later to lower
    // the number.
    CHECK(Shown() == "3");
    clouds.IncreaseCloudMission();
    CHECK(Shown() == "4");
}

TEST_CASE_FIXTURE(HudFixture, "bubbles have no tick while the bath can make more")
{
    level.missionInfo = {};
    MissionInfo bubbles;
    bubbles.missionType = MissionType::LAYER;
    bubbles.type = int(LayerType::FIX_MATCH_COVER);
    bubbles.missionCount = 1;
    level.missionInfo.push_back(bubbles);
    AddMission(BlockBlocker::AROUND_SPAWNMULTILAYER, 1);
    Open();
    puzzle->Missions()[0].UpdateMission(MakeLayer(LayerType::FIX_MATCH_COVER), {});
    // The bubbles are at zero, yet the bath's own mission is still open and new bubbles may be
    // asked for, so the slot shows 0 instead of the tick.
    CHECK(Shown() == "0");
    puzzle->Missions()[0].IncreaseBubbleMission(1);
    CHECK(Shown() == "1");
    puzzle->Missions()[0].UpdateMission(MakeLayer(LayerType::FIX_MATCH_COVER), {});
    // This changes the second mission, but the tick is looked for in the first slot: the end of
    // the bath has to reach the bubbles' slot too.
    puzzle->Missions()[1].UpdateMission(MakeBlock(BlockBlocker::AROUND_SPAWNMULTILAYER), {});
    CHECK(Shown() == "done");
}

TEST_CASE("a popup shows what a play has left of a mission")
{
    Node& canvas = Node::Root().AddChild("Popup");
    canvas.Add<UiCanvas>();
    auto& slot = *Resources::Instantiate("MissionSlot", canvas).Find<PuzzleMission>();
    const auto shows = [&](const char* part) { return slot.GetNode().FindNode(part)->IsActive(); };
    const MissionInfo three{.missionType = MissionType::PIECE, .type = int(BlockType::SINKER), .missionCount = 3};
    slot.Init(three, 0);
    CHECK(slot.GetNode().FindNode("Count")->Find<Label>()->text == "3");
    using Type = PuzzleMission::PopupType;
    for (const Type type : {Type::READY, Type::FAIL})
        for (const int left : {0, 2}) {
            slot.popupType = type;
            // Gives the plain picture first: a tick at 0, the number otherwise.
            // UpdateFailAndCheckIcon then changes it by popup type: READY loses its tick, while
            // FAIL keeps it at 0 and shows the fail mark at 2.
            slot.SetCountChange(left);
            CHECK(shows("Check") == (left == 0));
            CHECK(shows("Count") == (left > 0));
            slot.UpdateFailAndCheckIcon();
            CHECK(shows("Check") == (type == Type::FAIL && left == 0));
            CHECK(shows("Fail") == (type == Type::FAIL && left > 0));
        }
}

TEST_CASE("after a clear all missions are ticked, whichever comes first")
{
    Node& canvas = Node::Root().AddChild("Popup");
    canvas.Add<UiCanvas>();
    auto& row = *Resources::Instantiate("MissionRow", canvas).Find<MissionRootPartsHandler>();
    const MissionInfo bubbles{
        .missionType = MissionType::LAYER, .type = int(LayerType::FIX_MATCH_COVER), .missionCount = 5};
    const MissionInfo bath{.missionType = MissionType::PIECE,
                           .type = int(BlockType::BLOCKER),
                           .detailType = int(BlockBlocker::AROUND_SPAWNMULTILAYER),
                           .missionCount = 2};
    LevelData level;
    // The bubbles' tick depends on the bath's count, so it must also come when the bath stands
    // later in the list and its slot is filled after theirs.
    for (const auto& missions : {std::vector{bubbles, bath}, std::vector{bath, bubbles}}) {
        level.missionInfo.assign(missions.begin(), missions.end());
        row.SetMissionBy(level, {0, 0});
        for (size_t i = 0; i < missions.size(); ++i)
            CHECK(row.GetNode().FindAllInChildren<PuzzleMission>()[i]->GetNode().FindNode("Check")->IsActive());
    }

    // What a damaged file asks for is shown as it is played.
    MissionInfo unknown = bath, colored = bath;
    unknown.type = 77;
    colored.blockColor = BlockColor(-100);
    level.missionInfo.assign({unknown, colored});
    // Two missions but one count, in a row that showed two slots a moment ago. Just one slot may
    // stay active.
    row.SetMissionBy(level, {2});
    const auto slots = row.GetNode().FindAllInChildren<PuzzleMission>();
    CHECK(std::ranges::count_if(slots, [](auto* slot) { return slot->GetNode().IsActiveSelf(); }) == 1);
}
