// The rules of blocks that fill one cell.
#pragma once
#include "board/BlockGrid.h"
#include "board/Puzzle.h"
#include "engine/scene/Node.h"

namespace quillow {

// Flies to a bottle or a food cover of its colour, if there is one.
class NormalCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        AddScore(block);
        CountMissions(block);
        block.Level().events->onCollectBlockEvent.Raise(block.Color());
        if (!block.Level().isClearBlocker) {
            const Vector3 from = block.GetNode().Position();
            if (BlockHandler* bottle = block.Grid().GetRocketIce(block.Color())) bottle->CollectNormalBlock(from);
            if (LayerHandler* cover = block.Grid().GetFoodCover(block.Color())) cover->CollectNormalBlock(from);
        }
        Remove(block);
    }
};

// A cloud. None spreads after a turn in which one went in.
class FixAroundVirusBlockerCtrl : public DefaultCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        DefaultCtrl::OnDestroy(block, rootColor);
        if (block.info.blockLife < 1) ++block.Level().cloudCount;
    }
};

// A honey pot falls until it is opened.
class MovableLife2AroundBlockerCtrl : public DefaultCtrl {
public:
    bool IsFixedBlock(const BlockInfo& block) const override { return block.blockLife < 1; }
};

// Cherries fall once their ice is gone.
class CherryIceCubeCtrl : public DefaultCtrl {
public:
    bool IsFixedBlock(const BlockInfo& block) const override { return block.blockLife > 0; }
};

// An oven or butterfly heals after a turn in which it wasn't hit.
class DualattackBlockerCtrl : public DefaultCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        block.wasHitThisTurn = true;
        DefaultCtrl::OnDestroy(block, rootColor);
    }
};

// A pudding takes the colour of what hits it; on its last life only that colour reaches it.
class ChangeLife2AroundBlockerCtrl : public DefaultCtrl {
public:
    BlockHandler* OnAroundMatch(BlockHandler& crushed, BlockHandler& block) const override
    {
        const bool isOpen = block.info.blockLife > 0 || block.Color() == BlockColor::RANDOM;
        return isOpen || block.Color() == crushed.Color() ? &block : nullptr;
    }
    int CountsFor(const BlockInfo&, BlockColor color) const override { return color == BlockColor::RANDOM ? 1 : 0; }
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        if (rootColor != BlockColor::RANDOM) block.info.blockColor = rootColor;
        if (block.Color() == BlockColor::RANDOM) block.SetRandomColor();
        PlayEffect("PuddingCrash", block);
        DefaultCtrl::OnDestroy(block, rootColor);
    }
};

// Items and small cakes leave with the first hit, whatever life a level gives them.
class OneHitCtrl : public DefaultCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        block.info.blockLife = 0;
        DefaultCtrl::OnDestroy(block, rootColor);
    }
};

// An ice pop that breaks takes along those that touch it, one after another.
class IcePopCtrl : public DefaultCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        if (block.info.blockLife > 0) {
            PlayEffect("IcePopOneCrash", block);
            return DefaultCtrl::OnDestroy(block, rootColor);
        }
        PlayEffect("IcePopChainCrash", block);
        PlayEffect("IcePopFish", block);
        block.Level().DestroyIcePop(block);
    }
};

// Doughnut boards stay until all that touch each other are done; then the board removes them together.
class FixNolifePolygonAroundBlockerCtrl : public BlockCtrl {
public:
    bool CanDestroyWithSpecialBlock(const BlockHandler& block) const override { return block.info.blockLife > 0; }
    BlockHandler* OnAroundMatch(BlockHandler&, BlockHandler& block) const override
    {
        return block.info.blockLife > 0 ? &block : nullptr;
    }
    int CountsFor(const BlockInfo& block, BlockColor color) const override
    {
        return BlockCtrl::CountsFor(block, color) > 0 ? block.blockLife : 0;  // The last hit leaves it standing.
    }
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        if (block.info.blockLife < 1) return;
        --block.info.blockLife;
        Recreate(block);
        CountMissions(block);
    }
};

}  // namespace quillow
