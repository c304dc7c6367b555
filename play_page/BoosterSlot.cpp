/*
 * Draws one booster slot as locked, chosen or available. Show sets again everything that ShowLock
 * changes, so the two can follow each other in any order.
 */
#include "play_page/BoosterSlot.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "meta/CoinwickScriptable.h"

namespace quillow {
namespace {

const Registered<BoosterSlot> registered("BoosterSlot");

constexpr float lockedAlpha = 0.4f;
constexpr float newBadgeScale = 0.5f;  // It grows from there.

}  // namespace

void BoosterSlot::Describe(Fields& fields)
{
    fields("card", card);
    fields("icon", icon);
    fields("badge", badge);
    fields("count", count);
    fields("free", free);
    fields("lock", lock);
}

void BoosterSlot::ShowLock()
{
    icon->color.a = lockedAlpha;
    badge->GetNode().SetActive(false);
    lock->SetActive(true);
}

void BoosterSlot::Show(BoosterType choice, int owned)
{
    const bool isChosen = choice != BoosterType::NONE;
    icon->color.a = 1;
    lock->SetActive(false);
    free->SetActive(choice == BoosterType::VIDEO);
    card->SetSprite(isChosen ? "card_booster_on" : "card_booster");

    // Kept to tell whether the badge changes its kind. From 3 to 2 only the text changes, and
    // nothing moves.
    const SpriteRef before = badge->GetSprite();
    badge->GetNode().SetActive(true);
    // Unchosen with 3 owned shows the number, with 0 the plus without text; a chosen one shows the
    // tick, whatever is owned.
    badge->SetSprite(isChosen ? "tick" : owned != 0 ? "btn_count_item" : "btn_count_+");
    count->text = isChosen || owned == 0 ? "" : CountText(owned);
    if (badge->GetSprite() == before) return;
    // The new tween ends at the scale it finds. Cut off halfway, the badge would stay too small.
    Tweens::Complete(badge->GetNode());
    ScaleTo(badge->GetNode(), newBadgeScale, 0.2).SetEase(Ease::OutBack).From();
}

}  // namespace quillow
