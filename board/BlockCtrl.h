// How blocks behave. Rule objects have no state and serve all blocks of their kinds; most answers are columns of the
// kind's row in BlockKinds.cpp, so a rule overrides only what no column can say.
#pragma once
#include "board/Mission.h"
#include "foundation/Point.h"

namespace quillow {

class BlockGrid;
class BlockHandler;
class Puzzle;

class BlockCtrl {
public:
    virtual ~BlockCtrl() = default;

    virtual bool CanDestroyWithSpecialBlock(const BlockHandler& block) const;  // By items, boosters and tools.
    virtual bool IsFixedBlock(const BlockInfo& block) const;

    // Who takes the hit when a block beside this one is crushed: itself, the root of its piece, or none.
    virtual BlockHandler* OnAroundMatch(BlockHandler& crushed, BlockHandler& block) const;

    // How often a mission for that colour, RANDOM for any, counts such a block until it is gone, however it is hit.
    virtual int CountsFor(const BlockInfo& block, BlockColor color) const;

    // One hit. `rootColor` is the colour of the group or item that caused it, RANDOM when that has none.
    virtual void OnDestroy(BlockHandler& block, BlockColor rootColor) const = 0;

protected:
    // The steps that hits are made of.
    static void AddScore(const BlockHandler& block);
    static void CountMissions(const BlockHandler& block, int part = 0);  // The icon starts at that part of its look.
    static void PlayEffect(const char* name, const BlockHandler& block);
    static void Recreate(BlockHandler& block);  // Binds it to its changed record.
    static void Remove(BlockHandler& block);    // With the other cells of its piece.
};

// Loses a life with each hit, and leaves the board with the last one. The row says which hits score and count.
class DefaultCtrl : public BlockCtrl {
public:
    void OnDestroy(BlockHandler& block, BlockColor rootColor) const override;
};

template <class T>
const BlockCtrl& Rule()
{
    static const T rule;
    return rule;
}

}  // namespace quillow
