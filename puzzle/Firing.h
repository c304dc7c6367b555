#pragma once
#include <vector>

#include "board/BlockTypes.h"
#include "engine/data/Handle.h"
#include "engine/data/Vector.h"
#include "engine/scene/Routine.h"
#include "foundation/Point.h"

namespace quillow {

class BlockHandler;
class PuzzleCtrl;

// An item, a bottle or a tool that goes off: whom it reaches, and when each of them is hit. Hits run outwards from
// where it stood; an item that is hit goes off in turn.
class Firing {
public:
    // A tool acts from the tapped block on.
    Firing(PuzzleCtrl& puzzle, BlockHandler& source, UseItem tool = UseItem::NONE);

    Task<> CoRun();  // Until its last hit.

private:
    void FindHits(BlockHandler& source);
    void AddPiece(BlockHandler& part, const std::vector<BlockHandler*>& targets);
    void PlayTool() const;
    Task<> CoPrepare();  // What is seen before the first hit.
    Task<> CoPop();
    double DelayOf(Point p, size_t number) const;

    PuzzleCtrl& puzzle;
    const UseItem tool;
    const BlockInfo info;  // Of the item as it was.
    const BlockItem item;  // NONE for bottles and tools.
    const Point start;
    const Vector3 position;  // In the world.
    std::vector<Handle<BlockHandler>> hits;
};

}  // namespace quillow
