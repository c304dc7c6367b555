/*
 * Add counts the touching items in three groups, and Result turns the counts into the one item
 * they make.
 */
#pragma once
#include "board/BlockTypes.h"

namespace quillow {

// What touching items make together; only the basic ones count.
class Composition {
public:
    void Add(BlockItem item)
    {
        if (item == BlockItem::POP) ++pops;
        if (item == BlockItem::BOMB) ++bombs;
        if (item == BlockItem::COL || item == BlockItem::ROW) ++lines;
    }

    BlockItem Result(BlockItem otherwise) const
    {
        // The first match wins, so the order matters: one pop, one bomb and two lines give
        // EXTENDBOMB, not COLROW.
        if (pops >= 2) return BlockItem::BIGPOP;
        if (pops == 1 && bombs > 0) return BlockItem::EXTENDBOMB;
        if (pops == 1 && lines > 0) return BlockItem::EXTENDCOLROW;
        if (bombs >= 2) return BlockItem::BIGBOMB;
        if (bombs == 1 && lines > 0) return BlockItem::BIGCOLROW;
        if (lines >= 2) return BlockItem::COLROW;
        return otherwise;
    }

private:
    int pops = 0, bombs = 0, lines = 0;
};

}  // namespace quillow
