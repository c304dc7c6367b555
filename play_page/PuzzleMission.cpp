/*
 * Keeps one mission slot in step with its mission, both beside the board and in popups. A
 * collected piece starts a routine that sends an icon from the board to the slot, and only its
 * arrival lowers the number. Until then the piece is held in onTheWay, which is added to the
 * mission's own count. Each Init and Hide raises the generation, so icons still flying from before
 * are returned to their pool without being counted. PairBath has to follow the Init of all slots,
 * because Init drops the pairing.
 */
#include "play_page/PuzzleMission.h"

#include "board/BlockKinds.h"
#include "board_view/BlockSound.h"
#include "engine/data/EnumName.h"
#include "engine/data/Random.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/GameLoop.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "play_page/MissionFlight.h"
#include "play_page/MissionIconHandler.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {
namespace {

const Registered<PuzzleMission> registered("PuzzleMission");

constexpr float numberBump = 1.35f;  // Its scale as a piece arrives.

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
    // Ends routines that still wait out their delay for the former mission.
    StopAllRoutines();
    ++generation;
    onTheWay = 0;
    mission = &followed;
    stage = levelStage;
    // The old pairing would tie this mission's tick to a bath of another level.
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

void PuzzleMission::PairBath(std::span<PuzzleMission* const> slots)
{
    // Tested before the mission is read: a slot that was never filled still has a null mission.
    const auto isShown = [](const PuzzleMission* slot) { return slot->GetNode().IsActiveSelf(); };
    const auto isBath = [&](const PuzzleMission* slot) {
        return isShown(slot) && slot->mission->IsOf(BlockBlocker::AROUND_SPAWNMULTILAYER);
    };
    // The first bath found serves all cover slots; with none, they tick on their own count.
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
    // The tick can come due when the bath changes while this slot's own count doesn't, so the
    // marks are checked again here.
    emptyingBath = makesMore.onCollect.Subscribe([this](auto&&...) { ShowMarks(); });
    ShowMarks();
}

void PuzzleMission::Init(const MissionInfo& shown, int levelStage)
{
    // Init keeps a pointer to the mission, so the copy has to live in the slot itself.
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

// Call it after the count is set: ShowCount goes through ShowMarks, which sets the tick and the
// number again.
void PuzzleMission::UpdateFailAndCheckIcon()
{
    const bool hasEnded = popupType == PopupType::FAIL;
    if (hasEnded) missionText->GetNode().SetActive(false);
    check->SetActive(hasEnded && mission->IsSuccess());
    fail->SetActive(hasEnded && !mission->IsSuccess());
}

void PuzzleMission::ShowCount()
{
    // With 4 left in the mission and 1 piece in the air it shows 5, then 4 when that piece lands.
    missionText->text = std::to_string(mission->Count() + onTheWay);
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
    // Counted before the delay, so the number holds still while the icon waits to start. Each path
    // from here has to lead to one Arrive, or the number stays too high.
    ++onTheWay;
    const BlockKind kind(BlockType(collected.type), collected.detailType);
    const IconFlight flight = mission->IsOf(MissionType::PIECE) ? BlockKinds::Get(kind).flight : IconFlight();
    if (flight.way == IconWay::None) {
        Arrive();
        co_return;
    }
    if (start.delay > 0) co_await Seconds(start.delay);
    auto* icon = ObjectPoolManager::Instance().GetObject<MissionIconHandler>("MissionIcon", flights);
    // Without an icon the piece counts at once.
    if (!icon) {
        Arrive();
        co_return;
    }
    icon->SetCollected(collected, stage);
    Node& node = icon->GetNode();
    node.SetPosition({start.position.XY(), currentMission->GetNode().Position().z});
    // Dividing by the holder's world scale cancels it: a holder at 0.5 needs twice the local scale
    // of one at 1.
    const float unit = flights->World().right.x;  // The icon begins as large as the piece on the board.
    const float scale = start.size * THRESHOLD_SIZE / (Sprite::unitsPerCell * unit);
    node.SetLocalScale({scale, scale, 1});
    node.SetLocalRotation({});
    // The slot is held by a handle because it may be gone when the icon lands. The icon goes back
    // to the pool in either case.
    const auto arrive = [slot = Handle(*this), icon, flown = generation] {
        icon->Undress();
        ObjectPoolManager::Instance().ReturnObject(&icon->GetNode());
        if (slot && slot->generation == flown) slot->Arrive();
    };
    if (flight.sound >= 0) BlockSound::Play(kind, size_t(flight.sound));
    StartMissionFlight(*icon, currentMission->GetNode(), flight).SetId("SetMission").SetOwner(*icon).OnComplete(arrive);
}

void PuzzleMission::Arrive()
{
    --onTheWay;
    ShowCount();
    if (!IsRunning()) return;  // Its page has gone.
    BlockSound::Play(mission->Count() + onTheWay == 0 ? "all_collect" : "mission_arrive");
    Node& number = missionText->GetNode();
    // The bump runs from 1.35 back to the present scale, so a bump cut off halfway would leave the
    // number too large.
    Tweens::Complete(number);
    ScaleTo(number, numberBump, 0.18).SetEase(Ease::OutBack).From();
    const int frame = GameLoop::FrameCount();
    // The exchange comes first and notes the frame even under a cover. Three icons landing in one
    // frame give one burst.
    if (std::exchange(burstFrame, frame) != frame && (!cover || !cover->IsActive())) starParticle->Play();
    AnimateScaleMission();
}

void PuzzleMission::AnimateScaleMission()
{
    Node& icon = currentMission->Icon().GetNode();
    Tweens::Complete(icon);
    // Read after the running wobble is completed, or a stretched scale would become the new rest.
    const Vector3 rest = icon.LocalScale();
    const auto wobble = [&](Axes axis, float length) {
        // Each axis draws for itself. A rest length of 2 goes to 2.2 or 1.8 and back.
        const float factor = looksRandom.Below(2) == 0 ? 1.1f : 0.9f;
        Sequence part;
        part.Append(ScaleTo(icon, axis, factor * length, 0.1).SetEase(Ease::OutSine))
            .Append(ScaleTo(icon, axis, length, 0.1).SetEase(Ease::InSine));
        return part;
    };
    Sequence().Append(wobble(Axes::X, rest.x)).Join(wobble(Axes::Y, rest.y)).SetTarget(icon);
}

}  // namespace quillow
