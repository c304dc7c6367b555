// The rules of blockers that cover several cells.
#pragma once
#include <algorithm>
#include <array>

#include "board/Block.h"
#include "board/BlockAnimation.h"
#include "board/BlockGrid.h"
#include "board/BlockHandler.h"
#include "engine/Node.h"
#include "engine/Random.h"

namespace quillow {

// Hops when it is hit.
class SquareBlockerCtrl : public DefaultCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        ShowHit(block);
        DefaultCtrl::OnDestroy(block, rootColor);
    }

protected:
    static void ShowHit(const BlockHandler& block)
    {
        block.Show(BlockMotion::Hop);
        if (Block* view = block.View()) view->Play();
    }
};

// A box of bottles, each of another colour. A hit fills the one of its colour, an item's hit any that is still empty.
class MultiFixLife5SquareAroundBlockerCtrl : public SquareBlockerCtrl {
public:
    void OnDestroy(BlockHandler& box, BlockColor color) const override
    {
        AddScore(box);
        const std::vector<int> empty = EmptyBottles(box);
        if (color == BlockColor::RANDOM) color = order[size_t(empty[size_t(gameRandom.Below(int(empty.size())))])];
        const auto bottle = std::ranges::find_if(empty, [&](int i) { return order[size_t(i)] == color; });
        if (bottle == empty.end()) return;

        box.info.blockColor = int(color);  // A mission may ask for one colour only.
        CountMissions(box, *bottle);
        BlockAnimation::Play({.name = "MushroomCrash", .position = box.PartPosition(*bottle), .info = box.info});
        box.usedParts |= 1 << *bottle;
        if (empty.size() > 1) return ShowHit(box);
        PlayEffect("MushroomHouseCrash", box);
        Remove(box);
    }

private:
    static constexpr std::array order{BlockColor::RED, BlockColor::YELLOW, BlockColor::GREEN, BlockColor::BLUE,
                                      BlockColor::PINK};

    static std::vector<int> EmptyBottles(const BlockHandler& box)
    {
        std::vector<int> empty;
        for (int i = 0; i <= box.info.blockLife; ++i)
            if ((box.usedParts >> i & 1) == 0) empty.push_back(i);
        return empty;
    }
};

// A board with a cookie on each half. A hit takes that of its half, if it is still there.
class FixLife2RectAroundBlockerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& half, BlockColor) const override
    {
        BlockHandler* board = half.Kind().isNeighbor ? Grid().GetRoot(half) : &half;
        const int cookie = board == &half ? 0 : 1;
        if (!board || board->usedParts >> cookie & 1) return;
        board->usedParts |= 1 << cookie;

        AddScore(*board);
        CountMissions(*board, cookie);
        if (--board->info.blockLife >= 0) {
            if (Block* view = board->View()) view->Play();
            return;
        }
        PlayEffect("MugrackCrash", *board);
        Remove(*board);
    }
};

}  // namespace quillow
