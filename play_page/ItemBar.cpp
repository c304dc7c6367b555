/*
 * Runs the row of tools below the board: what is locked, how many are owned, which one is in the
 * hand. A tap either hands the tool to the puzzle, opens the store, or explains the lock; the
 * puzzle's event then reports the use, and the tool is paid for and put down. Slots are known by
 * their index, shared by the buttons, the click actions and the tutorial. A tool that the level
 * teaches costs nothing. `Init` must come before any tap, as it sets the pointers that the rest
 * works on.
 */
#include "play_page/ItemBar.h"

#include "board/PuzzleCtrlEventHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "foundation/DataRoot.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/ItemSlot.h"
#include "play_page/LevelLog.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<ItemBar> registered("ItemBar");

// `choose` is the puzzle's own method for the tool, so one path in `ToggleItem` serves all four.
struct Slot {
    UseItem item;
    bool (PuzzleCtrl::*choose)();
    const char* icon;

    const Tool& GetTool() const { return Tool::Of(item); }
};
// The order must match `gameItems`, the numbers in the click actions and the tutorial's item
// indices.
constexpr Slot slots[] = {
    {UseItem::DRILL, &PuzzleCtrl::UseItemDrill, "hammer"},
    {UseItem::ROW, &PuzzleCtrl::UseItemRow, "ns_arrow_row"},
    {UseItem::COL, &PuzzleCtrl::UseItemCol, "ns_arrow_col"},
    {UseItem::SHUFFLE, &PuzzleCtrl::UseItemShuffle, "ns_cube"},
};
constexpr double curtainSeconds = 0.15;
constexpr double secondsToNotice = 0.4;        // That a tool was bought and is in the hand.
// Slots in the order of asking: if ROW and COL were due at the same level, COL in slot 2 would be
// announced before ROW in slot 1.
constexpr size_t announcing[] = {0, 2, 1, 3};  // Of those that one level unlocks, the first.

}  // namespace

void ItemBar::Describe(Fields& fields)
{
    fields("bottomUI", bottomUI);
    fields("gameItems", gameItems);
    fields("itemCurtain", itemCurtain);
    fields("itemInfo", itemInfo);
    fields("itemInfoIcon", itemInfoIcon);
    fields("itemInfoTitle", itemInfoTitle);
    fields("itemInfoDesc", itemInfoDesc);
    fields.Action("OnClickItemDrill", [this] { OnClickItem(0); });
    fields.Action("OnClickItemRow", [this] { OnClickItem(1); });
    fields.Action("OnClickItemCol", [this] { OnClickItem(2); });
    fields.Action("OnClickItemShuffle", [this] { OnClickItem(3); });
}

void ItemBar::Created()
{
    auto& events = PuzzleCtrlEventHandler::played;
    // The wallet's callback refreshes the counts, so neither buying nor using has to do it.
    subscriptions = {events.onUseItem.Subscribe([this](UseItem item) { OnUseItem(item); }),
                     events.onPuzzleStart.Subscribe([this] { ItemInfinityAnimation(true); }),
                     Wallet::itemChangedCallback.Subscribe([this](auto&&...) { SetItemCount(); })};
}

// The three objects are kept by pointer and must outlive their use here. Unlocks are brought up to
// date before the locks are drawn, and the taught slot is found before the counts, which depend on
// it. The last call comes after `SetItemCheck`, which has just switched the animation on; it
// should wait for the puzzle's start.
void ItemBar::Init(PuzzleCtrl& played, DataRoot& dataRoot, const LevelData& opened)
{
    puzzleCtrl = &played;
    data = &dataRoot;
    level = &opened;
    ConvertBoosterUnlockTutorialToRootData();
    SetItemTutorialIndex();
    SetItemActive();
    SetItemCount();
    SetItemCheck(UseItem::NONE);
    ItemInfinityAnimation(false);
}

// Who is past a tool's level already needs no announcement.
void ItemBar::ConvertBoosterUnlockTutorialToRootData()
{
    TutorialRecord& record = data->tutorialdata.Record();
    const int lastLevel = data->LastLevel();
    for (const Slot& slot : slots) {
        const Tool& tool = slot.GetTool();
        // A tool of level 10 is marked for a player whose last level is 12. At last level 10 it is
        // left alone, so that `CoCloseRibbonPopup` can announce it.
        if (tool.IsUnlocked(*data) || tool.UnlockLevel(data) >= lastLevel) continue;
        record.*tool.unlocked = true;
        data->tutorialdata.SaveContext();
    }
}

// Changes the tools from `firstLevel` on and leaves earlier ones as they are, with a single save
// after the loop.
void ItemBar::SetUnlocked(DataRoot& data, int firstLevel, bool isUnlocked)
{
    for (const Slot& slot : slots)
        if (const Tool& tool = slot.GetTool(); tool.UnlockLevel(&data) >= firstLevel)
            data.tutorialdata.Record().*tool.unlocked = isUnlocked;
    data.tutorialdata.SaveContext();
}

Task<> ItemBar::CoCloseRibbonPopup()
{
    const auto isDue = [&](size_t slot) {
        const Tool& tool = slots[slot].GetTool();
        // Stages count from 0, so a tool of level 10 is due at stage 9, if it is still locked.
        return tool.UnlockLevel(data) == level->stage + 1 && !tool.IsUnlocked(*data);
    };
    const auto due = std::ranges::find_if(announcing, isDue);
    if (due == std::end(announcing)) co_return;
    // Saved before the popup opens, so the tool stays unlocked even if the app ends while it is
    // showing. The button itself opens after the popup has closed.
    data->tutorialdata.Record().*slots[*due].GetTool().unlocked = true;
    data->tutorialdata.SaveContext();
    co_await PopupManager::QueueAsync("ItemUnlockPopup", slots[*due].item);
    SetItemActive();
    gameItems[*due]->AnimateUnlock();
}

void ItemBar::SetItemTutorialIndex()
{
    // Cleared first, or a level that teaches no tool would keep the last one's.
    itemTutorialIndex.reset();
    for (const TutorialModel& step : level->tutorial) {
        const bool teaches = step.touchType == TutorialModel::TutorialTouchType::INTERACTION &&
                             step.tutorialType == TutorialModel::TutorialDetailType::ITEM;
        if (!teaches || step.itemIndexArray.empty()) continue;
        // The first fitting step decides; later ones are not looked at.
        itemTutorialIndex = size_t(step.itemIndexArray.front());
        return;
    }
}

// The taught tool can be used with none in the wallet, but it must be unlocked like the others. An
// empty `itemTutorialIndex` equals no index, so without a tutorial the wallet alone decides.
bool ItemBar::CanUse(UseItem item) const
{
    const auto index = size_t(std::ranges::find(slots, item, &Slot::item) - slots);
    const Tool& tool = Tool::Of(item);
    return tool.IsUnlocked(*data) && (index == itemTutorialIndex || Wallet::Has(tool.id));
}

void ItemBar::SetItemActive()
{
    // `gameItems` must not be longer than `slots`, as it sets the bounds here and in the loops
    // below.
    for (size_t i = 0; i < gameItems.size(); ++i) gameItems[i]->SetLocked(!slots[i].GetTool().IsUnlocked(*data));
}

void ItemBar::SetItemCount()
{
    for (size_t i = 0; i < gameItems.size(); ++i) {
        const int count = Wallet::GetItemCount(slots[i].GetTool().id);
        gameItems[i]->SetCount(count, i == itemTutorialIndex || IsInfinite(count));
    }
}

void ItemBar::ItemInfinityAnimation(bool isActive)
{
    for (size_t i = 0; i < gameItems.size(); ++i)
        gameItems[i]->SetInfinityAnimation(isActive && i == itemTutorialIndex);
}

// Puts the whole bar in line with the tool in the hand. `NONE` hides curtain and info, lets the
// taught button move again, and ends at the failed search below.
void ItemBar::SetItemCheck(UseItem item)
{
    bottomUI->SetSelectedItemInUseActivate(item);
    itemCurtain->GetNode().SetActive(item != UseItem::NONE);
    itemInfo->SetActive(item != UseItem::NONE);
    ItemInfinityAnimation(item == UseItem::NONE);
    const auto slot = std::ranges::find(slots, item, &Slot::item);
    if (slot == std::end(slots)) return;
    // Starts from clear at each choice, also when the last fade was cut short.
    itemCurtain->color.a = 0;
    FadeTo(*itemCurtain, 1, curtainSeconds).SetEase(Ease::Linear);
    itemInfoIcon->SetSprite(slot->icon);
    itemInfoTitle->SetText(std::string("Item.") + slot->GetTool().name);
    itemInfoDesc->SetText(std::string("PlayPage.") + slot->GetTool().name);
}

void ItemBar::OnClickItem(size_t slot)
{
    // The order matters: a locked tool explains itself even while the board is busy, but a tool
    // can be chosen or bought only when the puzzle waits for a tap.
    if (puzzleCtrl->isClearBlocker) return;
    if (const Tool& tool = slots[slot].GetTool(); !tool.IsUnlocked(*data))
        return MessageSystem::ShowMessage(MessageSystem::MessageType::MustOpenLevel,
                                          std::to_string(tool.UnlockLevel(data)));
    if (!puzzleCtrl->IsWaitingForTap()) return;
    SoundHelper::Play("button_click");
    if (CanUse(slots[slot].item))
        ToggleItem(slot);
    else
        StartRoutine(CoBuy(slot));
}

void ItemBar::ToggleItem(size_t slot)
{
    (puzzleCtrl->*slots[slot].choose)();
    // The puzzle is asked what is in the hand now, since the same button takes a tool up and puts
    // it down.
    SetItemCheck(puzzleCtrl->CurrentUseItem());
}

void ItemBar::PutBack()
{
    // With an empty hand the same call would pick up the drill.
    if (puzzleCtrl->CurrentUseItem() != UseItem::NONE) ToggleItem(0);  // Any button does.
}

Task<> ItemBar::CoBuy(size_t slot)
{
    const ScreenValue answer = co_await PopupManager::QueueAsync("ItemStorePopup", slots[slot].item);
    if (!answer.Or(false)) co_return;
    // What was just bought goes straight into the hand, without another tap on its button.
    ToggleItem(slot);
    // Held until the coroutine ends, so taps stay locked for those 0.4 seconds.
    const TurnLock::Hold hold = puzzleCtrl->tapLock.Take();  // Who goes on tapping means the button that was there.
    co_await Seconds(secondsToNotice);
}

void ItemBar::OnUseItem(UseItem item)
{
    const auto slot = std::ranges::find(slots, item, &Slot::item);
    // The taught tool is neither taken from the wallet nor logged as used, to match `CanUse`,
    // which lets it through without stock.
    if (slot != std::end(slots) && size_t(slot - slots) != itemTutorialIndex) {
        Wallet::Grant([&] { Wallet::Use(slot->GetTool().id, 1, WHERE::PLAYSCENE); });
        LevelLog::AddUsedItem(slot->GetTool().id, level->stage);
    }
    // Paid for or not, the tool has left the hand.
    SetItemCheck(UseItem::NONE);
}

}  // namespace quillow
