/*
 * Switches the parts of one tool button to match its lock, stock and endless state. The setters
 * don't touch each other's parts, so the caller brings each of them up to date.
 */
#include "play_page/ItemSlot.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<ItemSlot> registered("ItemSlot");

void ItemSlot::Describe(Fields& fields)
{
    fields("itemObj", itemObj);
    fields("lockObj", lockObj);
    fields("imageCountBg", imageCountBg);
    fields("infinityIcon", infinityIcon);
    fields("infinityAnimation", infinityAnimation);
    fields("countText", countText);
}

void ItemSlot::SetLocked(bool isLocked)
{
    itemObj->SetActive(!isLocked);
    lockObj->SetActive(isLocked);
}

void ItemSlot::AnimateUnlock()
{
    // From() takes the present scale as the end and 0.4 as the start, so an earlier tween must
    // reach its end first.
    Tweens::Complete(*itemObj);
    ScaleTo(*itemObj, 0.4f, 0.4).SetEase(Ease::OutBack).From();
}

void ItemSlot::SetCount(int count, bool isEndless)
{
    // With 0 left the plus sprite shows and the number hides; an endless tool hides its number
    // even with 3 in stock.
    imageCountBg->SetSprite(count < 1 && !isEndless ? "btn_count_+" : "btn_count_item");
    countText->GetNode().SetActive(count > 0 && !isEndless);
    countText->text = std::to_string(count);
    infinityIcon->SetActive(isEndless);
}

void ItemSlot::SetInfinityAnimation(bool isOn)
{
    infinityAnimation->SetActive(isOn);
}

}  // namespace quillow
