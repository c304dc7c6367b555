// How the parts of a board walk over the cells.
#pragma once
#include "board/BoardCells.h"

namespace quillow {

// The cells that are joined to the first, itself included, in the order in which they are reached.
// The list lasts until the next search.
template <class Joins>
const Points& BoardCells::FindArea(Point start, Joins joins) const
{
    ++search;
    visits[size_t(Index(start))] = search;
    area.assign(1, start);
    for (size_t i = 0; i < area.size(); ++i)
        for (const Point next : NeighborsOf(area[i])) {
            if (!Contains(next) || visits[size_t(Index(next))] == search || !joins(next)) continue;
            visits[size_t(Index(next))] = search;
            area.push_back(next);
        }
    return area;
}

template <class Test>
Blocks BoardCells::ListBlocks(Test test) const
{
    Blocks found;
    for (BlockHandler* block : blocks)
        if (block && block->IsExtant() && test(*block)) found.push_back(block);
    return found;
}

template <class Test>
Layers BoardCells::ListLayers(Test test) const
{
    Layers found;
    for (LayerHandler* layer : layers)
        if (layer && test(*layer)) found.push_back(layer);
    return found;
}

}  // namespace quillow
