#include "play_page/ItemSlot.h"

#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace quillow {

static const Registered<ItemSlot> registered("ItemSlot");

void ItemSlot::Describe(Fields& fields)
{
    fields("itemObj", itemObj);
    fields("icon", icon);
    fields("lockObj", lockObj);
    fields("imageCountBg", imageCountBg);
    fields("infinityIcon", infinityIcon);
    fields("infinityAnimation", infinityAnimation);
    fields("countText", countText);
}

void ItemSlot::Created()
{
    iconPlace = icon->LocalPosition();
}

void ItemSlot::PutBack()
{
    icon->SetLocalPosition(iconPlace);
}

void ItemSlot::OnBeginDrag(PointerEvent& event)
{
    GetNode().SetSiblingIndex(int(GetNode().Parent()->Children().size()) - 1);  // Above the other tools.
    pulled.Raise();
    OnDrag(event);
}

void ItemSlot::OnDrag(PointerEvent& event)
{
    icon->SetPosition({Camera::PixelToWorld(event.position, Camera::Of(*icon)), icon->Position().z});
}

void ItemSlot::OnEndDrag(PointerEvent& event)
{
    PutBack();
    dropped.Raise(event.position);
}

void ItemSlot::SetLocked(bool isLocked)
{
    itemObj->SetActive(!isLocked);
    lockObj->SetActive(isLocked);
}

void ItemSlot::AnimateUnlock()
{
    Tweens::Complete(*itemObj);
    ScaleTo(*itemObj, 0.4f, 0.4).SetEase(Ease::OutBack).From();
}

void ItemSlot::SetCount(int count, bool isEndless)
{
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
