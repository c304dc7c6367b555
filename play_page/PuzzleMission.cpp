#include "play_page/PuzzleMission.h"

#include "board/BlockKinds.h"
#include "board_view/BlockSound.h"
#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "play_page/MissionFlight.h"
#include "play_page/MissionIconHandler.h"
#include "ui/pools/ObjectPoolManager.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<PuzzleMission> registered("PuzzleMission");

constexpr float numberBump = 1.35f;    // Its scale as a piece arrives.
constexpr double countGap = 0.03;      // Seconds between two steps of the number.
constexpr double departureGap = 0.05;  // Seconds between icons that leave the same cell.

}  // namespace

std::span<const ChoiceName> NamesOf(PuzzleMission::PopupType)
{
    return ChoicesOf<PuzzleMission::PopupType>();
}

void PuzzleMission::Describe(Fields& fields)
{
    fields("popupType", popupType);
    fields("missionText", missionText);
    fields("check", check);
    fields("fail", fail);
    fields.Optional("failText", failText);
    fields.Optional("starParticle", starParticle);
    fields("currentMission", currentMission);
    fields("THRESHOLD_SIZE", THRESHOLD_SIZE);
    fields.Optional("flights", flights);
    fields.Optional("cover", cover);
}

void PuzzleMission::Init(Mission& followed, int levelStage)
{
    StopAllRoutines();
    ++generation;
    onTheWay = 0;
    mission = &followed;
    stage = levelStage;
    bathMission = nullptr;
    emptyingBath = {};
    collecting = followed.onCollect.Subscribe(
        [this](const MissionInfo& collected, const IconStart& start) { StartRoutine(CoSetMission(collected, start)); });
    counting = followed.onSetCount.Subscribe([this] { ShowCount(); });
    currentMission->SetData(followed.Info(), stage);
    ShowCount();
}

void PuzzleMission::Hide()
{
    GetNode().SetActive(false);
    collecting = counting = emptyingBath = {};
    ++generation;
    onTheWay = 0;
}

bool PuzzleMission::IsCollecting() const
{
    return onTheWay > 0 || countingDown.IsRunning();
}

void PuzzleMission::PairBath(std::span<PuzzleMission* const> slots)
{
    const auto isShown = [](const PuzzleMission* slot) { return slot->GetNode().IsActiveSelf(); };
    const auto isBath = [&](const PuzzleMission* slot) {
        return isShown(slot) && slot->mission->IsOf(BlockBlocker::AROUND_SPAWNMULTILAYER);
    };
    const auto bath = std::ranges::find_if(slots, isBath);
    if (bath == slots.end()) return;
    for (PuzzleMission* slot : slots)
        if (isShown(slot) && slot->mission->IsOf(LayerType::FIX_MATCH_COVER)) slot->SetBathMission(*(*bath)->mission);
}

std::vector<int> PuzzleMission::CountsOf(std::span<const Mission> missions)
{
    std::vector<int> counts;
    for (const Mission& mission : missions) counts.push_back(mission.Count());
    return counts;
}

void PuzzleMission::SetBathMission(Mission& makesMore)
{
    bathMission = &makesMore;
    emptyingBath = makesMore.onCollect.Subscribe([this](auto&&...) { ShowMarks(); });
    ShowMarks();
}

void PuzzleMission::Init(const MissionInfo& shown, int levelStage)
{
    own.Init(shown);
    Init(own, levelStage);
}

void PuzzleMission::SetCountChange(int remainCount)
{
    own.SetCount(remainCount);
}

void PuzzleMission::SetStatusChange()
{
    missionText->GetNode().SetActive(false);
    check->SetActive(true);
}

void PuzzleMission::UpdateFailAndCheckIcon()
{
    const bool hasEnded = popupType == PopupType::FAIL;
    if (hasEnded) missionText->GetNode().SetActive(false);
    check->SetActive(hasEnded && mission->IsSuccess());
    fail->SetActive(hasEnded && !mission->IsSuccess());
}

void PuzzleMission::ShowCount()
{
    shownCount = mission->Count() + onTheWay;
    missionText->text = std::to_string(shownCount);
    if (failText) failText->text = missionText->text;
    ShowMarks();
}

void PuzzleMission::ShowMarks()
{
    const bool isDone = mission->IsSuccess() && (!bathMission || bathMission->IsSuccess());
    missionText->GetNode().SetActive(!isDone);
    check->SetActive(isDone);
}

Task<> PuzzleMission::CoSetMission(MissionInfo collected, IconStart start)
{
    ++onTheWay;
    const BlockKind kind(BlockType(collected.type), collected.detailType);
    const IconFlight flight = mission->IsOf(MissionType::PIECE) ? BlockKinds::Get(kind).flight : IconFlight();
    if (flight.way == IconWay::None) {
        Arrive();
        co_return;
    }
    if (const double delay = DelayOf(start); delay > 0) co_await Seconds(delay);
    auto* icon = ObjectPoolManager::Instance().GetObject<MissionIconHandler>("MissionIcon", flights);
    if (!icon) {
        Arrive();
        co_return;
    }
    icon->SetCollected(collected, stage);
    Node& node = icon->GetNode();
    node.SetPosition({start.position.XY(), currentMission->GetNode().Position().z});
    const float unit = flights->World().right.x;  // The icon begins as large as the piece on the board.
    const float scale = start.size * THRESHOLD_SIZE / (Sprite::unitsPerCell * unit);
    node.SetLocalScale({scale, scale, 1});
    node.SetLocalRotation({});
    const auto arrive = [slot = Handle(*this), icon, flown = generation] {
        icon->Undress();
        ObjectPoolManager::Instance().ReturnObject(&icon->GetNode());
        if (slot && slot->generation == flown) slot->Arrive();
    };
    if (flight.sound >= 0) BlockSound::Play(kind, size_t(flight.sound));
    StartMissionFlight(*icon, currentMission->GetNode(), flight).SetId("SetMission").SetOwner(*icon).OnComplete(arrive);
}

// A group that has become an item leaves its cell one by one, not as a pile.
double PuzzleMission::DelayOf(const IconStart& start)
{
    double departure = gameTime.Now() + double(start.delay);
    const bool isSameCell = Length(start.position.XY() - lastStart) < start.size / 2;
    if (isSameCell) departure = std::max(departure, lastDeparture + departureGap);
    lastStart = start.position.XY();
    lastDeparture = departure;
    return departure - gameTime.Now();
}

void PuzzleMission::Arrive()
{
    ShowMarks();
    --onTheWay;
    const bool hasPage = IsRunning();
    if (hasPage && !countingDown.IsRunning()) countingDown = StartRoutine(CoCountDown());
}

// Icons of one group arrive together; each is heard and seen.
Task<> PuzzleMission::CoCountDown()
{
    do {
        shownCount = std::max(shownCount - 1, 0);
        missionText->text = std::to_string(shownCount);
        SoundHelper::Play(shownCount == 0 ? "all_collect" : "mission_arrive");
        Node& number = missionText->GetNode();
        Tweens::Complete(number);
        ScaleTo(number, numberBump, 0.18).SetEase(Ease::OutBack).From();
        if (!cover || !cover->IsActive()) starParticle->Play();
        AnimateScaleMission();
        co_await Seconds(countGap);
    } while (shownCount > mission->Count() + onTheWay);
}

void PuzzleMission::AnimateScaleMission()
{
    Node& icon = currentMission->Icon().GetNode();
    Tweens::Complete(icon);
    const Vector3 rest = icon.LocalScale();
    const auto wobble = [&](Axes axis, float length) {
        const float factor = looksRandom.Below(2) == 0 ? 1.1f : 0.9f;
        Sequence part;
        part.Append(ScaleTo(icon, axis, factor * length, 0.1).SetEase(Ease::OutSine))
            .Append(ScaleTo(icon, axis, length, 0.1).SetEase(Ease::InSine));
        return part;
    };
    Sequence().Append(wobble(Axes::X, rest.x)).Join(wobble(Axes::Y, rest.y)).SetTarget(icon);
}

}  // namespace quillow
