// The rules of blockers that cover several cells.
#pragma once
#include <algorithm>
#include <array>

#include "board/BlockGrid.h"
#include "board/BlockHandler.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"

namespace quillow {

// A tray, crate or layer cake hops when it is hit.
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
        block.Look().Play(BlockMotion::Hop);
        block.Look().PlayHit();
    }
};

// A crate of bottles, each of another colour. A hit takes the one of its colour, an item's hit any that is left.
class MultiFixLife5SquareAroundBlockerCtrl : public SquareBlockerCtrl {
public:
    int CountsFor(const BlockInfo& crate, BlockColor color) const override
    {
        const auto end = order.begin() + crate.blockLife + 1;
        return color == BlockColor::RANDOM ? crate.blockLife + 1 : int(std::count(order.begin(), end, color));
    }
    void OnDestroy(BlockHandler& crate, BlockColor color) const override
    {
        AddScore(crate);
        const std::vector<BlockColor> left = ColorsLeft(crate);
        if (color == BlockColor::RANDOM) color = PickRandom(left, gameRandom);
        if (std::ranges::count(left, color) == 0) return;

        const int bottle = int(std::ranges::find(order, color) - order.begin());
        crate.info.blockColor = color;  // A mission may ask for one colour only.
        CountMissions(crate, bottle);
        crate.Grid().view->Play({.name = "MushroomCrash", .position = crate.PartPosition(bottle), .info = crate.info});
        crate.usedParts |= 1 << bottle;
        if (left.size() > 1) return ShowHit(crate);
        PlayEffect("MushroomHouseCrash", crate);
        Remove(crate);
    }

private:
    static constexpr std::array order{BlockColor::RED, BlockColor::YELLOW, BlockColor::GREEN, BlockColor::BLUE,
                                      BlockColor::PINK};

    static std::vector<BlockColor> ColorsLeft(const BlockHandler& crate)
    {
        std::vector<BlockColor> left;
        for (int i = 0; i <= crate.info.blockLife; ++i)
            if ((crate.usedParts >> i & 1) == 0) left.push_back(order.at(size_t(i)));
        return left;
    }
};

// A board with a cookie on each half. A hit takes that of its half, if it is still there.
class FixLife2RectAroundBlockerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& half, BlockColor) const override
    {
        BlockHandler* board = half.Grid().GetRoot(half);
        const int cookie = board == &half ? 0 : 1;
        if (!board || board->usedParts >> cookie & 1) return;
        board->usedParts |= 1 << cookie;

        AddScore(*board);
        CountMissions(*board, cookie);
        if (--board->info.blockLife >= 0) {
            board->Look().PlayHit();
            return;
        }
        PlayEffect("MugrackCrash", *board);
        Remove(*board);
    }
};

}  // namespace quillow
