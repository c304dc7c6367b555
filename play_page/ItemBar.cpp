#include "play_page/ItemBar.h"

#include "board/PuzzleCtrlEventHandler.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "play_page/BottomUIHandler.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/SoundHelper.h"
#include "ui/localization/LocalizationText.h"

namespace quillow {
namespace {

const Registered<ItemBar> registered("ItemBar");

constexpr int usesInLevel = 3;

struct Slot {
    UseItem item;
    bool (PuzzleCtrl::*choose)();
    const char *icon, *description;
};
constexpr Slot slots[] = {
    {UseItem::DRILL, &PuzzleCtrl::UseItemDrill, "hammer", "PlayPage.Drill"},
    {UseItem::ROW, &PuzzleCtrl::UseItemRow, "ns_arrow_row", "PlayPage.Row"},
    {UseItem::COL, &PuzzleCtrl::UseItemCol, "ns_arrow_col", "PlayPage.Column"},
    {UseItem::SHUFFLE, &PuzzleCtrl::UseItemShuffle, "ns_cube", "PlayPage.Shuffle"},
};

}  // namespace

void ItemBar::Describe(Fields& fields)
{
    fields("bottomUI", bottomUI);
    fields("countTexts", countTexts);
    fields("itemCurtain", itemCurtain);
    fields("itemInfo", itemInfo);
    fields("itemInfoIcon", itemInfoIcon);
    fields("itemInfoDesc", itemInfoDesc);
    fields.Action("OnClickItemDrill", [this] { OnClickItem(0); });
    fields.Action("OnClickItemRow", [this] { OnClickItem(1); });
    fields.Action("OnClickItemCol", [this] { OnClickItem(2); });
    fields.Action("OnClickItemShuffle", [this] { OnClickItem(3); });
}

void ItemBar::Created()
{
    uses = PuzzleCtrlEventHandler::onUseItem.Subscribe([this](UseItem item) { OnUseItem(item); });
}

void ItemBar::Init(PuzzleCtrl& played)
{
    puzzleCtrl = &played;
    counts.fill(usesInLevel);
    SetItemCount();
    SetItemCheck(UseItem::NONE);
}

bool ItemBar::CanUse(UseItem item) const
{
    return counts[size_t(std::ranges::find(slots, item, &Slot::item) - slots)] > 0;
}

void ItemBar::OnClickItem(size_t slot)
{
    if (puzzleCtrl->IsTouchBlocking() || counts[slot] < 1) return;
    SoundHelper::Play("button_click");
    (puzzleCtrl->*slots[slot].choose)();
    SetItemCheck(puzzleCtrl->CurrentUseItem());
}

void ItemBar::OnUseItem(UseItem item)
{
    for (size_t i = 0; i < counts.size(); ++i)
        if (slots[i].item == item) --counts[i];
    SetItemCount();
    SetItemCheck(UseItem::NONE);
}

void ItemBar::SetItemCount()
{
    for (size_t i = 0; i < counts.size(); ++i) countTexts[i]->text = std::to_string(counts[i]);
}

void ItemBar::SetItemCheck(UseItem item)
{
    bottomUI->SetSelectedItemInUseActivate(item);
    itemCurtain->SetActive(item != UseItem::NONE);
    itemInfo->SetActive(item != UseItem::NONE);
    for (const auto& slot : slots) {
        if (slot.item != item) continue;
        itemInfoIcon->SetSprite(slot.icon);
        itemInfoDesc->SetText(slot.description);
    }
}

}  // namespace quillow
