// The rules of blockers whose hits make something on the board.
#pragma once
#include <algorithm>

#include "board/Puzzle.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"

namespace quillow {

// A toaster: each hit counts for its mission, until that is done.
class FixNolifeAroundCollectBlockerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        const BlockKind kind = block.info;
        const auto missions = block.Level().Missions();
        const auto needs = [&](const Mission& mission) { return mission.IsOf(kind) && !mission.IsSuccess(); };
        if (std::ranges::none_of(missions, needs)) return;
        block.Look().PlayHit();
        AddScore(block);
        CountMissions(block);
        if (std::ranges::none_of(missions, needs)) block.Grid().StopSpawners(kind);
    }
};

// A marshmallow does the same, but the board removes it when its mission is done.
class FixNolifePolygonAroundCollectCtrl : public FixNolifeAroundCollectBlockerCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override
    {
        if (!block.isFinished) return FixNolifeAroundCollectBlockerCtrl::OnDestroy(block, rootColor);
        PlayEffect("AccordionCrash", block);
        Remove(block);
    }
};

// Makes one piece a hit, as long as a mission needs more of them than there are.
class SpawnerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor) const override
    {
        int needed = 0;
        for (const Mission& mission : block.Level().Missions())
            if (IsFor(mission)) needed = std::max(needed, mission.Count());
        if (CountPieces(block.Grid()) < needed && Spawn(block)) block.Look().PlayHit();
        if (CountPieces(block.Grid()) >= needed) block.Grid().StopSpawners(block.info);
    }

protected:
    virtual bool IsFor(const Mission& mission) const = 0;
    virtual int CountPieces(const BlockGrid& board) const = 0;  // With those on their way.
    virtual bool Spawn(BlockHandler& spawner) const = 0;        // False: there is no free cell.
};

// Throws chocoballs.
class FixNolifeAroundSpawnpieceBlockerCtrl : public SpawnerCtrl {
    bool IsFor(const Mission& mission) const override { return mission.IsOf(BlockBlocker::AROUND); }
    int CountPieces(const BlockGrid& board) const override { return board.GetChocoballCount(); }
    bool Spawn(BlockHandler& box) const override
    {
        const Points free = box.Grid().GetNormalOrEmptyPoints();
        if (free.empty()) return false;
        box.Level().ThrowChocoball(box.point, PickRandom(free, gameRandom));
        return true;
    }
};

// Blows bubbles.
class FixNolifeAroundSpawnlayerBlockerCtrl : public SpawnerCtrl {
    bool IsFor(const Mission& mission) const override { return mission.IsOf(LayerType::FIX_MATCH_COVER); }
    int CountPieces(const BlockGrid& board) const override { return board.GetBubbleCount(); }
    bool Spawn(BlockHandler& maker) const override
    {
        const Layers free = maker.Grid().GetTargetPositionBubbles();
        if (free.empty()) return false;
        PickRandom(free, gameRandom)->PlayBubblePosition(maker.point);
        return true;
    }
};

// Bubble gum bursts into bubbles on its own cell and those around it.
class AroundSpawnmultilayerBlockerCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& gum, BlockColor) const override
    {
        for (LayerHandler* target : gum.Grid().GetTargetBathBubbles(gum.point)) target->PlayBath(gum.point);
        for (Mission& mission : gum.Level().Missions()) mission.IncreaseBubbleMission(gum.Grid().GetBubbleCount());
        CountMissions(gum);
        Remove(gum);
    }
};

// A gingerbread house turns into an item after its last life.
class CookieHouseCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& house, BlockColor) const override
    {
        if (--house.info.blockLife < 0)
            house.info = MakeBlock(BlockItem(gameRandom.Between(int(BlockItem::COL), int(BlockItem::POP))));
        Recreate(house);
    }
};

}  // namespace quillow
