// Boosters come to the board in place of normal blocks.
#include <array>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"
#include "puzzle/PuzzleCtrl.h"

namespace quillow {
namespace {

constexpr double placeSeconds = 0.3;
constexpr double turnDelay = 0.2;  // After what happened before.
constexpr double boxSeconds = 1, boxItemSeconds = 0.5;

}  // namespace

BlockItem PuzzleCtrl::ItemOfSlot(size_t slot)
{
    return std::array{Grid().GetRocketValue(), BlockItem::BOMB, BlockItem::POP}[slot];
}

Blocks PuzzleCtrl::GetValidChangeBlock() const
{
    Blocks valid = Grid().GetBlockTypes(BlockType::NORMAL);
    std::erase_if(valid, [this](const BlockHandler* block) { return Grid().IsInCage(*block); });
    return valid;
}

// Without a free block it is saved for a later turn. One from the wallet is paid for then; the others count no more.
Task<> PuzzleCtrl::CoPlaceBooster(Booster booster)
{
    const Blocks valid = GetValidChangeBlock();
    if (valid.empty()) {
        if (booster.payment != Payment::Wallet) booster.payment = Payment::None;
        play.savedBoosters.push_back(booster);
        co_return;
    }
    const Handle<BlockHandler> block = PickRandom(valid, gameRandom);
    block->info = MakeBlock(booster.isBox ? BlockKind(BlockItemBox::FreeBooster) : booster.item, 0, block->Color());
    Grid().Recreate(*block.Get());
    block->Look().Play(BlockMotion::PlacedByBooster);
    if (booster.isBox) play.itemBox = block;
    co_await Seconds(placeSeconds);
    if (block) ShowItem(*block.Get());
    if (booster.payment != Payment::None)
        events->onPlaceBooster.Raise({.id = StartBoosters::ids[booster.slot], .payment = booster.payment});
}

Task<> PuzzleCtrl::CoChangeBoostersBlock(std::array<BoosterType, 3> slots, Payment ofItems)
{
    co_await Seconds(GetTiming().boosterFirstDelay);
    for (size_t i = 0; i < slots.size(); ++i) {
        const BlockItem item = ItemOfSlot(i);  // Draws a rocket's direction for every slot, used or not.
        if (slots[i] == BoosterType::NONE) continue;
        co_await CoPlaceBooster(
            {.slot = i, .item = item, .payment = slots[i] == BoosterType::VIDEO ? Payment::Video : ofItems});
    }
}

Task<> PuzzleCtrl::CoChangeFreeBooster()
{
    co_await Seconds(turnDelay);
    const auto slot = size_t(play.start.boosters.free);
    co_await CoPlaceBooster({.slot = slot, .item = ItemOfSlot(slot), .isBox = true, .payment = Payment::Free});
}

Task<> PuzzleCtrl::CoChangeSavedBooster()
{
    co_await Seconds(turnDelay);
    for (const Booster& booster : std::exchange(play.savedBoosters, {})) co_await CoPlaceBooster(booster);
    if (play.itemBox) co_await CoOpenItemBox();
}

// The free booster.
Task<> PuzzleCtrl::CoOpenItemBox()
{
    co_await CoSettled();  // Its cell is empty for a while, and nothing must fall into it.
    BlockHandler* box = std::exchange(play.itemBox, {}).Get();
    if (!box) co_return;
    const Point cell = box->point;
    const BlockColor color = box->Color();
    DestroyItemBox(*box);
    co_await Seconds(boxSeconds);
    Grid().CreateBlock(cell, MakeBlock(ItemOfSlot(size_t(play.start.boosters.free)), 0, color));
    co_await Seconds(boxItemSeconds);
}

}  // namespace quillow
