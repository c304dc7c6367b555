/*
 * Counts what a play does for the current daily mission and stores it when the level is cleared.
 * Block events raise `count` in memory; a clear adds it to `prevCount`, caps the sum at the target
 * and writes it, while starting or failing a level drops what was not stored. Once the day is
 * over, `Refresh` draws one mission of each group and begins at the first. `IsDailyMission` can
 * trigger that draw, so even asking may reset the counts. Taking a reward moves the step on, until
 * at `MaxStep` no mission is left for the day.
 */
#include "meta/daily/DailyMission.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "foundation/CommonFunc.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/Sequences.h"
#include "meta/AutomaticPopups.h"
#include "meta/ContentManager.h"
#include "meta/PlannerBuild.h"
#include "meta/daily/DailyDate.h"
#include "meta/daily/DailyMissionObject.h"

namespace quillow {
namespace {

using Type = DailyMission::Type;

// A kind without items is judged by how the level ends, in `OnClear`; the others are counted block
// by block in `OnMade`.
struct Kind {
    DailyMission::Mission mission;
    const char *word, *logWord;
    std::vector<BlockItem> items{};  // Each one that is made, or comes of merging, counts.
};

// In the order of their types. Russian and Arabic inflect their texts (DailyMission.json) for these very numbers.
const std::vector<Kind> kinds = {
    {{Type::CreateRocket, 25}, "rocket", "rocket", {BlockItem::COL, BlockItem::ROW}},
    {{Type::CreateBomb, 10}, "bomb", "bomb", {BlockItem::BOMB}},
    {{Type::CreatePop, 5}, "rainbow", "windmill", {BlockItem::POP}},
    {{Type::Merge2Rocket, 10}, "rocket2", "rocket_rocket", {BlockItem::COLROW}},
    {{Type::MergeRocketBomb, 8}, "rocketbomb", "rocket_bomb", {BlockItem::BIGCOLROW}},
    {{Type::MergeRocketPop, 6}, "rocketrainbow", "rocket_windmill", {BlockItem::EXTENDCOLROW}},
    {{Type::Merge2Bomb, 6}, "bomb2", "bomb_bomb", {BlockItem::BIGBOMB}},
    {{Type::MergeBombPop, 4}, "bombrainbow", "bomb_windmill", {BlockItem::EXTENDBOMB}},
    {{Type::Merge2Pop, 2}, "rainbow2", "windmill_windmill", {BlockItem::BIGPOP}},
    {{Type::RemainedMove5, 2, 5}, "moves", "5moves"},
    {{Type::RemainedMove3, 2, 3}, "moves", "3moves"},
    {{Type::GetStar3, 2}, "stars", "3star"},
};

// Each day has a mission of each.
enum class Group { Create, Merge, Result };
// Relies on the order of `BlockItem`: single items such as BOMB and POP come before COLROW, the
// merged ones from COLROW on.
Group GroupOf(const Kind& kind)
{
    if (kind.items.empty()) return Group::Result;
    return kind.items[0] < BlockItem::COLROW ? Group::Create : Group::Merge;
}

// Indexed by step, so it needs `MaxStep` entries.
const Item rewards[] = {{ITEMNAME::INFINITY_HEART, 15}, {ITEMNAME::COIN, 200}, {ITEMNAME::DRILL, 1}};

const IntPref step("DAILY_MISSION_Step"), storedCount("DAILY_MISSION_COUNT");
const IntPref drawn[] = {IntPref("DAILY_MISSION_1"), IntPref("DAILY_MISSION_2"), IntPref("DAILY_MISSION_3")};
const IntPref isUnlock("DAILY_MISSION_UNLOCK"), isAlarm("DAILY_MISSION_ALARM");
const DailyDate day("DAILY_MISSION_NEXT_TIME");

int prevCount = 0;         // The stored count as it was before this play,
int count = 0;             // and what this one has added.
bool countsLevel = false;  // Not one that was cleared before, unless there is no other.
bool isShowClearPopup = false;
std::vector<Subscription> subscriptions;
const AtReset atReset([] {
    prevCount = count = 0;
    countsLevel = isShowClearPopup = false;
    subscriptions.clear();
});

// The step must be below `MaxStep`, as it indexes `drawn` unchecked. The stored type is clamped
// instead, so a number outside the table still gives a kind.
const Kind& KindOf(int step)
{
    return kinds[size_t(std::clamp(drawn[step].Get(0), 0, int(kinds.size()) - 1))];
}

// Asks neither for the network nor for the date, so a clear can still store its count after the
// connection is lost.
bool HasMission()
{
    return DailyMission::Step() < DailyMission::MaxStep && PlannerBuild::CurrentLevelNumber() > DailyMission::OpenLevel;
}

// Clears the counts in memory too; otherwise what this play did for the old mission would go to
// the new one.
void StartMission(int newStep)
{
    step.Set(newStep);
    storedCount.Set(0);
    prevCount = count = 0;
}

int Draw(Group group)
{
    // The star mission needs three new stars from one level, so it is left out when `IsLastLevel`
    // holds. The two missions for moves keep the group from being empty.
    const bool mayWinStars = !CommonFunc::IsLastLevel(PlannerBuild::LastLevelNumber());
    std::vector<int> types;
    for (const Kind& kind : kinds)
        if (GroupOf(kind) == group && (mayWinStars || kind.mission.type != Type::GetStar3))
            types.push_back(int(kind.mission.type));
    return PickRandom(types, gameRandom);
}

// One of each group, in any order.
void Refresh()
{
    day.SetToday();
    std::vector<int> types = {Draw(Group::Create), Draw(Group::Merge), Draw(Group::Result)};
    for (const IntPref& mission : drawn) {
        const auto chosen = types.begin() + gameRandom.Below(int(types.size()));
        mission.Set(*chosen);
        // Removing the chosen type keeps it from being stored twice.
        types.erase(chosen);
    }
    // The mark is for players who have opened the popup before; the others get the unlock popup
    // instead.
    isAlarm.Set(isUnlock.Get(0));
    StartMission(0);
}

// May be called again when the play has counted more.
void SetMissionCount()
{
    if (count == 0 || !HasMission()) return;
    const int target = DailyMission::CurrMission()->value;
    // Starts from `prevCount` each time, so a second call does not add the same count twice. With
    // 20 stored, 7 counted and a target of 25, it stores 25 and the clear popup is due; with 3
    // counted it stores 23 and it is not.
    storedCount.Set(std::min(prevCount + count, target));
    isShowClearPopup = prevCount + count >= target;
}

bool IsCounting()
{
    // The order matters: `IsDailyMission` makes sure that there is a current mission before it is
    // dereferenced. Only `prevCount` is compared, so a play goes on counting beyond the target.
    return countsLevel && DailyMission::IsDailyMission() && prevCount < DailyMission::CurrMission()->value;
}

void OnMade(const MadeItem& made)
{
    if (!IsCounting()) return;
    const Kind& kind = KindOf(DailyMission::Step());
    if (std::ranges::find(kind.items, made.item) == kind.items.end()) return;
    ++count;
    DailyMissionObject::Show(made.block, "icon_" + kind.mission.GetIconSpriteName() + "_play_dm", made.isDelayed);
}

// Told when the last mission of the level is done, and again at the end of the show, when there may be more stars.
void OnClear(const LevelClear& clear)
{
    if (isUnlock.Get(0) && IsCounting()) {
        const Kind& kind = KindOf(DailyMission::Step());
        const bool hasMoves = kind.mission.movesLeft > 0 && clear.score.remainCount >= kind.mission.movesLeft;
        // All three stars must be new: 3 after 0 counts, 3 after 1 gives 2 and does not.
        const bool hasStars = kind.mission.type == Type::GetStar3 && clear.score.star - clear.before.starCount == 3;
        // Set, not increased, because one clear is told twice. A mission with value 2 therefore
        // takes two clears.
        if (hasMoves || hasStars) count = 1;
    }
    SetMissionCount();
}

// Runs after `OnClear`, so the stored count it sends includes this play.
void SendCustomLog()
{
    const DataRoot* data = Root::Data();
    if (!DailyMission::IsDailyMission() || !data || !data->currentLevel) return;
    const Kind& kind = KindOf(DailyMission::Step());
    AnalyticsHelper::LogEvent(
        "Dailymission", {kind.logWord, count, fmt::format("{}_{}", storedCount.Get(0), kind.mission.value),
                         data->currentLevel->StageText(), DailyMission::Step() + 1, int(DailyMission::IsClear())});
}

}  // namespace

std::string DailyMission::Mission::TextKey() const
{
    // Both missions for moves share one text, whatever number of moves they ask for.
    return "DailyMission." + (movesLeft > 0 ? "RemainedMove" : EnumName(type));
}

std::string DailyMission::Mission::GetIconSpriteName() const
{
    // The type is the index, so the table has to keep the order of the enum.
    return kinds[size_t(type)].word;
}

std::string DailyMission::Mission::Icon() const
{
    return "icon_" + GetIconSpriteName() + "_dm";
}

void DailyMission::Start()
{
    AutomaticPopups::Add("DailyMissionPopup", {.isDue = [] { return IsShowUnlockPopup() || IsShowClearPopup(); },
                                               .endsPlay = IsShowClearPopup});
    subscriptions = {
        ContentManager::onInit.Subscribe([] {
            // Draws without asking for the network, unlike `IsDailyMission`.
            if (day.IsOver()) Refresh();
            InitMissionCount();
        }),
        ContentManager::onInitLevel.Subscribe([] {
            const DataRoot* data = Root::Data();
            // A level that was cleared before counts only when `IsLastLevel` holds.
            countsLevel =
                data && data->currentLevel &&
                (!data->currentLevel->Record().isClear || CommonFunc::IsLastLevel(PlannerBuild::LastLevelNumber()));
            InitMissionCount();
        }),
        ContentManager::onFailLevel.Subscribe(InitMissionCount),
        PuzzleCtrlEventHandler::played.onCreateBlockItem.Subscribe(OnMade),
        PuzzleCtrlEventHandler::played.onMergeBlockItem.Subscribe(OnMade),
        PuzzleCtrlEventHandler::played.onMissionSuccess.Subscribe(OnClear),
        PuzzleCtrlEventHandler::played.onPuzzleClear.Subscribe([](const LevelClear& clear, int) {
            OnClear(clear);
            SendCustomLog();
        }),
    };
}

bool DailyMission::IsDailyMission()
{
    // Comes before the draw, so asking offline leaves yesterday's missions in place.
    if (!Device::Get().facts.hasNetwork) return false;
    if (day.IsOver()) Refresh();
    return HasMission();
}

bool DailyMission::IsClear()
{
    return IsDailyMission() && Count() >= CurrMission()->value;
}

int DailyMission::Step()
{
    // `MaxStep` itself is allowed and means that all rewards of the day were taken.
    return std::clamp(step.Get(0), 0, MaxStep);
}

const DailyMission::Mission* DailyMission::CurrMission()
{
    // Null once the day's missions are done, so callers check it or ask `IsDailyMission` first.
    return Step() < MaxStep ? &KindOf(Step()).mission : nullptr;
}

std::array<DailyMission::Mission, DailyMission::MaxStep> DailyMission::GetMissions()
{
    return {KindOf(0).mission, KindOf(1).mission, KindOf(2).mission};
}

Item DailyMission::GetRewardItem()
{
    return Step() < MaxStep ? rewards[Step()] : Item();
}

void DailyMission::SetNextMission()
{
    StartMission(Step() + 1);
}

TimeSpan DailyMission::GetLeftTime()
{
    return day.TimeLeft();
}

int DailyMission::Count()
{
    return storedCount.Get(0);
}

int DailyMission::PrevCount()
{
    return prevCount;
}

int DailyMission::CurrentCount()
{
    return count;
}

void DailyMission::InitMissionCount()
{
    // Makes both counts equal, which also ends `IsShowAnimation`.
    prevCount = Count();
    count = 0;
}

void DailyMission::ResetMissionCount()
{
    if (IsDailyMission()) InitMissionCount();
}

bool DailyMission::IsShowUnlockPopup()
{
    return !isUnlock.Get(0) && IsDailyMission();
}

bool DailyMission::IsShowClearPopup()
{
    // The flag alone is not enough: after the reward is taken the stored count is 0, and `IsClear`
    // turns false.
    return isShowClearPopup && IsClear();
}

void DailyMission::OnShowPopup()
{
    isUnlock.Set(1);
    isAlarm.Set(0);
    isShowClearPopup = false;
}

bool DailyMission::IsAlarm()
{
    return isAlarm.Get(0);
}

void DailyMission::CheatClear()
{
    if (!IsDailyMission()) return;
    count = CurrMission()->value;
    SetMissionCount();
}

void DailyMission::CheatAllClear()
{
    if (!IsDailyMission()) return;
    // Jumps to the last step, which passes over the earlier rewards.
    StartMission(MaxStep - 1);
    CheatClear();
}

void DailyMission::CheatReset()
{
    Refresh();
}

}  // namespace quillow
