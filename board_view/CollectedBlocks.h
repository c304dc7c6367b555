#pragma once
#include <functional>
#include <vector>

#include "board/BlockTypes.h"
#include "engine/data/Handle.h"
#include "engine/data/Vector.h"

namespace quillow {

class Node;

// Crushed blocks on their way to what collects them.
class CollectedBlocks {
public:
    explicit CollectedBlocks(float shrinking) : shrinking(shrinking) {}  // To this part of their size.

    // It waits where it was for `delay` seconds. `size` is that of its icon, in the world.
    void Fly(BlockColor color, Vector3 from, const Node& to, float size, float delay, std::function<void()> arrive);
    void Return();  // Those in flight are gone at once, and never arrive.

private:
    const float shrinking;
    std::vector<Handle<Node>> flying;
};

}  // namespace quillow
