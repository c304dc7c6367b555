/*
 * Dresses the daily wheel, turns it to a slot that the caller has chosen, and makes the pointer
 * answer to its pegs. Init fills the slots and darkens the wedge; Spin then brings the angle back
 * below one turn, starts the long tween and awaits it. Each update of that tween calls MoveStick,
 * which reads the wheel's angle and compares it with lastPeg to notice a peg that went by. The
 * lamps blink on after Spin has ended, until StopLights or the next Init.
 */
#include "meta/daily/SpinWheel.h"

#include <cmath>

#include "board_view/BlockSpriteName.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<SpinWheel> registered("SpinWheel");

constexpr float slotDegrees = 360.0f / DailySpin::ItemCount;
// The rest has to stay below flickFrom (22 against 35), so that the pointer is let go when the
// wheel stands still.
constexpr float wholeTurns = 3 * 360, restInSlot = 22;  // Degrees; a little past the middle.
constexpr double spinSeconds = 3.6;

constexpr float flickFrom = 35;  // Degrees within a slot: then the next peg reaches the pointer.
constexpr float flicked = -65;
constexpr double flickSeconds = 0.1, returnSeconds = 0.3;

// Of the pegs in turn: C, E, G and A.
constexpr float pitches[] = {1, 1.26f, 1.498f, 1.682f};
constexpr float pegVolume = 0.7f;

constexpr double wedgeSeconds = 0.07;

// In the slot, from the wheel's middle.
constexpr float iconAlone = 256, iconWithText = 276;
constexpr float sizeAlone = 176, sizeWithText = 136;
constexpr float countSize = 48, jackpotSize = 32;

}  // namespace

void SpinWheel::Slot::Describe(Fields& fields)
{
    fields("icon", icon);
    fields("count", count);
    fields("badge", badge);
    fields("badgeCount", badgeCount);
}

void SpinWheel::Describe(Fields& fields)
{
    fields("imageBoardBg", imageBoardBg);
    fields("imageBoardInnerBg", imageBoardInnerBg);
    fields("imageBoardCenter", imageBoardCenter);
    fields("lamps", lamps);
    fields("trWheel", trWheel);
    fields("trStick", trStick);
    fields("imageWedge", imageWedge);
    fields("slots", slots);
}

std::string SpinWheel::GetSpriteName(const Item& item)
{
    return item.itemName == ITEMNAME::COIN ? "reward_coin_single" : BlockSpriteName::GetItemName(item.itemName);
}

void SpinWheel::Slot::Show(const DailySpin::Slot& items) const
{
    // A slot needs at least one item. More than one makes it a jackpot, which gets its own box and
    // word in place of the first item's icon and count.
    const Item& item = items.front();
    const bool isJackpot = items.size() > 1,
               isTool = item.itemName != ITEMNAME::COIN && item.itemName != ITEMNAME::INFINITY_HEART;
    const std::string text = CommonFunc::GetItemText(item, CommonFunc::Count::AsFactor);
    icon->SetSprite(isJackpot ? "box_jackpot" : GetSpriteName(item));
    badge->SetActive(isTool && !text.empty());
    badgeCount->text = text;
    count->text = isJackpot ? "<color=#ffea19>JACKPOT</color>" : isTool ? "" : text;
    count->size = isJackpot ? jackpotSize : countSize;
    const bool hasText = !count->text.empty();
    const float size = hasText ? sizeWithText : sizeAlone;
    icon->GetNode().Rect()->SetAnchoredPosition({0, hasText ? iconWithText : iconAlone});
    icon->GetNode().Rect()->SetSizeDelta({size, size});
}

void SpinWheel::Init(bool isFree, std::span<const DailySpin::Slot> items)
{
    imageBoardBg->SetSprite(isFree ? "spin_bg" : "spinbonus_bg");
    imageBoardInnerBg->SetSprite(isFree ? "spin_daily" : "spin_bonus");
    imageBoardCenter->SetSprite(isFree ? "spin_center_daily" : "spin_center_bonus");
    // A bonus spin leaves the wheel at the angle where the last one stopped.
    if (isFree) trWheel->SetLocalRotation({});
    // There must be an entry in `items` for each slot of the layout, as nothing checks the length
    // here.
    for (size_t i = 0; i < slots.size(); ++i) slots[i].Show(items[i]);
    imageWedge->color.a = 0;
    StopLights();
}

Task<> SpinWheel::Spin(int slot)
{
    // The same look with a smaller number: 1462 degrees become 22. Without this a second spin to
    // the same slot would start at its own end and not move.
    const float start = std::fmod(trWheel->LocalRotation().z, 360.0f);
    trWheel->SetLocalRotation({0, 0, start});
    // The peg behind the pointer at the start counts as passed, so it makes no sound.
    lastPeg = int(start / slotDegrees);
    Sequence()  // It is heavy, and is pushed.
        .Append(ScaleTo(GetNode(), 0.975f, 0.08))
        .Append(ScaleTo(GetNode(), 1, 0.25).SetEase(Ease::OutBack))
        .SetTarget(GetNode());
    imageWedge->color.a = 0;
    lamps->Play("blinking");
    // Slot 0 ends at 1080 + 360 + 22 = 1462 degrees, and each later slot one slotDegrees sooner.
    // As the start is below 360, the wheel makes more than two turns for every slot.
    const float end = wholeTurns + float(DailySpin::ItemCount - slot) * slotDegrees + restInSlot;
    co_await RotateTo(*trWheel, end, spinSeconds).SetEase(Ease::OutQuad).OnUpdate([this] { MoveStick(); });
    // Three fades of a yoyo go 0 to 1, to 0, and to 1 again, so the wedge stays lit. An even
    // number would leave it dark. Spin does not wait for this.
    FadeTo(*imageWedge, 1, wedgeSeconds).SetLoops(3, Loop::Yoyo);
}

void SpinWheel::MoveStick()
{
    const float turned = trWheel->LocalRotation().z, inSlot = std::fmod(turned, slotDegrees);
    if (const int peg = int(turned / slotDegrees); peg != lastPeg) {
        SoundHelper::Play("daily_wheel_peg", {.volume = pegVolume, .pitch = pitches[size_t(peg) % std::size(pitches)]});
        lastPeg = peg;
    }
    if (inSlot > flickFrom) {
        returning.Kill();
        // The return is stopped first, or both tweens would pull at the stick.
        RotateTo(*trStick, flicked, flickSeconds);
    } else if (!returning.IsPlaying()) {
        returning = RotateTo(*trStick, 0, returnSeconds).SetEase(Ease::OutQuad);
    }
}

void SpinWheel::StopLights()
{
    lamps->Play("still");
}

}  // namespace quillow
