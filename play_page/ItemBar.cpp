#include "play_page/ItemBar.h"

#include "board/BlockGrid.h"
#include "board/PuzzleCtrlEventHandler.h"
#include "board_view/BlockPicture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Image.h"
#include "foundation/DataRoot.h"
#include "foundation/Prefs.h"
#include "meta/ItemLog.h"
#include "meta/MessageSystem.h"
#include "meta/Tool.h"
#include "meta/Wallet.h"
#include "play_page/BottomUIHandler.h"
#include "play_page/ItemSlot.h"
#include "play_page/LevelLog.h"
#include "play_page/TutorialInfo.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/PopupManager.h"
#include "ui/localization/LocalizationHelper.h"
#include "ui/localization/LocalizationText.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

const Registered<ItemBar> registered("ItemBar");

struct Slot {
    UseItem item;
    bool (PuzzleCtrl::*choose)();
    const char* icon;

    const Tool& GetTool() const { return Tool::Of(item); }
};
constexpr Slot slots[] = {
    {UseItem::DRILL, &PuzzleCtrl::UseItemDrill, "hammer"},
    {UseItem::ROW, &PuzzleCtrl::UseItemRow, "ns_arrow_row"},
    {UseItem::COL, &PuzzleCtrl::UseItemCol, "ns_arrow_col"},
    {UseItem::SHUFFLE, &PuzzleCtrl::UseItemShuffle, "ns_cube"},
};
constexpr double curtainSeconds = 0.15;
constexpr double secondsToNotice = 0.4;        // That a tool was bought and is in the hand.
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
    fields.Action("OnClickCurtain", [this] { OnClickCurtain(); });
}

void ItemBar::Created()
{
    auto& events = PuzzleCtrlEventHandler::played;
    subscriptions = {events.onUseItem.Subscribe([this](UseItem item) { OnUseItem(item); }),
                     events.onWrongTouch.Subscribe([this](Point cell) { Remind(cell); }),
                     events.onResist.Subscribe([this](Point cell) { ExplainResisting(cell); }),
                     events.onPuzzleStart.Subscribe([this] { ItemInfinityAnimation(true); }),
                     Wallet::itemChangedCallback.Subscribe([this](auto&&...) { SetItemCount(); })};
    for (size_t i = 0; i < gameItems.size(); ++i) {
        const auto isInHand = [this, i] { return puzzleCtrl->CurrentUseItem() == slots[i].item; };
        subscriptions.push_back(gameItems[i]->pulled.Subscribe([=, this] {
            if (!isInHand()) OnClickItem(i);
        }));
        subscriptions.push_back(gameItems[i]->dropped.Subscribe([=, this](Vector2 pixel) {
            if (!isInHand() && !puzzleCtrl->IsButtonWaiting()) return;
            const Point cell = BlockPicture::CellAt(puzzleCtrl->Grid(), pixel);
            if (BlockHandler* tile = puzzleCtrl->Grid().Block(cell))
                puzzleCtrl->TouchDownBlock(*tile, cell);
            else if (puzzleCtrl->Grid().Layer(cell))
                puzzleCtrl->TouchEmptyCell(cell);
        }));
    }
}

void ItemBar::Init(PuzzleCtrl& played, DataRoot& dataRoot, const LevelData& opened, bool isTrial)
{
    puzzleCtrl = &played;
    data = &dataRoot;
    level = &opened;
    triedLevel = isTrial ? opened.stage + 1 : 0;
    explained.clear();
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
        if (tool.IsUnlocked(*data) || tool.UnlockLevel(data) >= lastLevel) continue;
        record.*tool.unlocked = true;
        data->tutorialdata.SaveContext();
    }
}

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
        return tool.UnlockLevel(data) == level->stage + 1 && !tool.IsUnlocked(*data);
    };
    const auto due = std::ranges::find_if(announcing, isDue);
    if (due == std::end(announcing)) co_return;
    data->tutorialdata.Record().*slots[*due].GetTool().unlocked = true;
    data->tutorialdata.SaveContext();
    co_await PopupManager::QueueAsync("ItemUnlockPopup", slots[*due].item);
    SetItemActive();
    gameItems[*due]->AnimateUnlock();
}

void ItemBar::SetItemTutorialIndex()
{
    itemTutorialIndex.reset();
    for (const TutorialModel& step : level->tutorial) {
        const bool teaches = step.touchType == TutorialModel::TutorialTouchType::INTERACTION &&
                             step.tutorialType == TutorialModel::TutorialDetailType::ITEM;
        if (!teaches || step.itemIndexArray.empty()) continue;
        itemTutorialIndex = size_t(step.itemIndexArray.front());
        return;
    }
}

bool ItemBar::CanUse(UseItem item) const
{
    const auto index = size_t(std::ranges::find(slots, item, &Slot::item) - slots);
    const Tool& tool = Tool::Of(item);
    return IsUnlocked(tool) && (index == itemTutorialIndex || Wallet::Has(tool.id));
}

bool ItemBar::IsUnlocked(const Tool& tool) const
{
    return tool.IsUnlocked(*data) || tool.UnlockLevel(data) <= triedLevel;
}

void ItemBar::SetItemActive()
{
    for (size_t i = 0; i < gameItems.size(); ++i) gameItems[i]->SetLocked(!IsUnlocked(slots[i].GetTool()));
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

void ItemBar::SetItemCheck(UseItem item)
{
    const bool wasDark = itemCurtain->GetNode().IsActive();
    bottomUI->SetSelectedItemInUseActivate(item);
    itemCurtain->GetNode().SetActive(item != UseItem::NONE);
    itemInfo->SetActive(item != UseItem::NONE);
    ItemInfinityAnimation(item == UseItem::NONE);
    const auto slot = std::ranges::find(slots, item, &Slot::item);
    if (slot == std::end(slots)) return;
    if (!wasDark) itemCurtain->color.a = 0;
    FadeTo(*itemCurtain, 1, curtainSeconds).SetEase(Ease::Linear);
    itemInfoIcon->SetSprite(slot->icon);
    itemInfoTitle->SetText(std::string("Item.") + slot->GetTool().name);
    itemInfoDesc->SetText(std::string("PlayPage.") + slot->GetTool().name);
}

void ItemBar::OnClickItem(size_t slot)
{
    if (puzzleCtrl->isClearBlocker) return;
    if (const Tool& tool = slots[slot].GetTool(); !IsUnlocked(tool))
        return MessageSystem::ShowMessage(MessageSystem::MessageType::MustOpenLevel,
                                          std::to_string(tool.UnlockLevel(data)));
    SoundHelper::Play("button_click");  // The board may keep the tool waiting.
    const auto choose = [this, slot] {
        if (CanUse(slots[slot].item))
            ToggleItem(slot);
        else
            StartRoutine(CoBuy(slot));
    };
    puzzleCtrl->TouchButton(choose, &gameItems[slot]->GetNode());
}

void ItemBar::ToggleItem(size_t slot)
{
    const UseItem inHand = puzzleCtrl->CurrentUseItem();
    (puzzleCtrl->*slots[slot].choose)();
    if (inHand != UseItem::NONE && inHand != slots[slot].item) (puzzleCtrl->*slots[slot].choose)();  // In its place.
    SetItemCheck(puzzleCtrl->CurrentUseItem());
}

void ItemBar::PutBack()
{
    if (puzzleCtrl->CurrentUseItem() == UseItem::NONE) return;
    puzzleCtrl->UseItemDrill();  // With one in hand, any puts it back.
    SetItemCheck(UseItem::NONE);
}

void ItemBar::OnClickCurtain()
{
    if (!puzzleCtrl->IsWaitingForTap()) return;
    SoundHelper::Play("button_click");
    PutBack();
}

void ItemBar::Remind(Point refused)
{
    const std::string why = FindReason(refused);
    const int moves = puzzleCtrl->Score().touchCount;
    const Refusal last = std::exchange(lastRefusal, {refused, why, moves});
    const bool isAgain = last.cell == refused || (last.why == why && last.moves == moves);
    const BlockHandler* block = puzzleCtrl->Grid().Block(refused);
    const bool isSlip = block && block->Type() == BlockType::NORMAL;  // More often than not.
    const bool isNew = !isSlip && explained.insert(why).second;
    if (!why.empty() && (isAgain || isNew || puzzleCtrl->CurrentUseItem() != UseItem::NONE))
        MessageSystem::ShowMessage(LocalizationHelper::GetString(why));
    Tweens::Complete(*itemInfo);
    Sequence bounce;
    bounce
        .Append(ScaleTo(*itemInfo, Vector2{1.03f, 1.12f}, 0.08))  // Never smaller than what it covers.
        .Append(ScaleTo(*itemInfo, Vector2{1, 1}, 0.4).SetEase(Ease::OutBounce));
    bounce.SetTarget(*itemInfo);
}

void ItemBar::ExplainResisting(Point cell)
{
    const std::string why = FindReason(cell);
    if (why.empty()) return;
    const IntPref times("RESISTED_" + why);
    times.Set(times.Get() + 1);
    if (times.Get() == 2) MessageSystem::ShowMessage(LocalizationHelper::GetString(why));  // Once may be chance.
}

std::string ItemBar::FindReason(Point refused) const
{
    const BlockGrid& grid = puzzleCtrl->Grid();
    const BlockHandler* block = grid.Block(refused);
    const LayerHandler& layer = *grid.Layer(refused);
    const UseItem tool = puzzleCtrl->CurrentUseItem();
    if (block && tool != UseItem::NONE && puzzleCtrl->CanHit(tool, *block)) return "";  // The bar tells how.
    if (!block || layer.IsFixed()) return TutorialInfo::FindLesson(*data, BlockType::NONE, layer.Type());
    if (block->Type() == BlockType::ITEM) return tool != UseItem::NONE ? "PlayPage.NoItem" : "";
    if (block->Type() == BlockType::NORMAL) {
        const bool isLocked = std::ranges::any_of(NeighborsOf(refused), [&](Point next) {
            const BlockHandler* other = grid.Block(next);
            return other && other->info == block->info && grid.Layer(next)->IsFixed();
        });
        return isLocked ? "PlayPage.Locked" : "Tutorial.Group";
    }
    const BlockHandler* root = grid.GetRoot(*block);
    if (puzzleCtrl->IsSpared(root ? *root : *block)) return "PlayPage.NoItem";
    return TutorialInfo::FindLesson(*data, root ? root->info : block->info, LayerType::NONE);
}

Task<> ItemBar::CoBuy(size_t slot)
{
    const ScreenValue answer = co_await PopupManager::QueueAsync("ItemStorePopup", slots[slot].item);
    if (!answer.Or(false)) co_return;
    ToggleItem(slot);
    const TurnLock::Hold hold = puzzleCtrl->tapLock.Take();  // Who goes on tapping means the button that was there.
    co_await Seconds(secondsToNotice);
}

void ItemBar::OnUseItem(UseItem item)
{
    const auto slot = std::ranges::find(slots, item, &Slot::item);
    if (slot != std::end(slots) && size_t(slot - slots) != itemTutorialIndex) {
        Wallet::Grant([&] { Wallet::Use(slot->GetTool().id, 1, WHERE::PLAYSCENE); });
        LevelLog::AddUsedItem(slot->GetTool().id, level->stage);
    }
    SetItemCheck(UseItem::NONE);
}

}  // namespace quillow
