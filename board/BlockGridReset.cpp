// A board on which no tap would crush anything gets new colours or a new order.
#include <algorithm>

#include "board/BlockGrid.h"
#include "engine/data/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"

namespace quillow {
namespace {

constexpr int shuffleTries = 100;
constexpr double shuffleSeconds = 1, hintSeconds = 0.6;
constexpr float overshoot = 1.2f;

}  // namespace

bool BlockGrid::IsMovable(Point p) const
{
    const BlockHandler* block = ExtantBlock(p);
    return block && block->Type() == BlockType::NORMAL && !IsInCage(*block);
}

// Whether two neighbours stand there that pass the test. Looking to the right and up finds each pair once.
template <class Test>
bool BlockGrid::HasPair(Test test) const
{
    // IsMovable comes first for both cells, so a test may use their blocks without asking whether
    // they exist.
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y)
            for (const Point next : {Point{x + 1, y}, {x, y + 1}})
                if (IsMovable({x, y}) && IsMovable(next) && test(Point{x, y}, next)) return true;
    return false;
}

bool BlockGrid::CheckValid() const
{
    // Two neighbours of one colour are the smallest group that a tap crushes.
    return HasPair([this](Point a, Point b) { return Block(a)->Color() == Block(b)->Color(); });
}

bool BlockGrid::IsExistNeighborBlock() const
{
    return HasPair([](Point, Point) { return true; });
}

bool BlockGrid::IsExistSameColor() const
{
    std::array<int, size_t(BlockColor::COUNT)> counts{};
    // Stops at the first colour that is met a second time, wherever on the board the two stand.
    return std::ranges::any_of(blocks, [&](const BlockHandler* block) {
        return block && IsMovable(block->point) && ++counts[size_t(block->info.blockColor)] == 2;
    });
}

bool BlockGrid::IsGameOverBoard() const
{
    return !IsExistItemBlock() && !IsPossibleShuffle();
}

void BlockGrid::ResetBlock()
{
    for (BlockHandler* block : blocks) {
        if (!block || !IsMovable(block->point)) continue;
        // SetData draws a colour only for a block that is RANDOM, so the old one has to go before
        // the block is made again.
        block->info.blockColor = BlockColor::RANDOM;
        Recreate(*block);
        block->Look().Play(BlockMotion::Appear);
    }
}

// No coroutine itself: the new order is in the grid when the call returns, and the returned task
// only shows it.
Task<> BlockGrid::CoShuffle()
{
    Blocks movable;
    for (BlockHandler* block : blocks)
        if (block && IsMovable(block->point)) movable.push_back(block);
    // Stays in this order for all tries while movable is shuffled; the block at index i goes to
    // the cell at index i.
    Points cells;
    for (const BlockHandler* block : movable) cells.push_back(block->point);
    for (int i = 0; i < shuffleTries && !movable.empty(); ++i) {
        Shuffle(movable, gameRandom);
        Place(cells, movable);
        if (CheckValid()) break;
    }
    // Reached also when all tries have failed. MakePair changes nothing if no two blocks share a
    // colour.
    if (!CheckValid()) MakePair(movable);
    return CoShowNewPlaces(std::vector<Handle<BlockHandler>>(movable.begin(), movable.end()));
}

// The order must hold just the blocks that stand on these cells, each once, or the grid would lose
// one. Nodes stay where they are until CoShowNewPlaces moves them.
void BlockGrid::Place(const Points& cells, const Blocks& order)
{
    for (size_t i = 0; i < cells.size(); ++i) {
        blocks[size_t(Index(cells[i]))] = order[i];
        order[i]->point = cells[i];
    }
}

// Chance has not brought two of a colour together, so it is done by hand where it can be done.
void BlockGrid::MakePair(const Blocks& movable)
{
    for (const BlockHandler* first : movable)
        for (const BlockHandler* second : movable) {
            if (first == second || first->Color() != second->Color()) continue;
            // HasPair serves as a search here: the test accepts the first two movable neighbours
            // and, before it ends the search, brings the two blocks there. The second point is
            // read after the first exchange, which may have moved that block.
            HasPair([&](Point a, Point b) {
                Exchange(a, first->point);
                Exchange(b, second->point);
                return true;
            });
            // One pair is enough for a valid board.
            return;
        }
}

// Both cells must hold a block. The points are passed by value, since the callers often give the
// point of a block that changes here.
void BlockGrid::Exchange(Point a, Point b)
{
    std::swap(blocks[size_t(Index(a))], blocks[size_t(Index(b))]);
    Block(a)->point = a;
    Block(b)->point = b;
}

Task<> BlockGrid::CoShowNewPlaces(std::vector<Handle<BlockHandler>> moved)
{
    // Moving blocks come nearer than usual, so bubbles are put in front of them until the end.
    for (LayerHandler* layer : layers)
        if (layer && layer->IsBubble()) layer->Look().SetInFront(true);
    for (const auto& block : moved) {
        Vector3 end = PositionByOrder(block->point);
        end.z -= 1;  // Nearer than the blocks that stay.
        Node& node = block->GetNode();
        // The depth changes at once, and only x and y take part in the motion.
        node.SetLocalPosition({node.LocalPosition().XY(), end.z});
        LocalMoveTo(node, end.XY(), shuffleSeconds).SetEase(Ease::InOutBack, overshoot);
    }
    // Hints appear after 0.6 seconds, while the blocks still have 0.4 to go.
    co_await Seconds(hintSeconds);
    SetBlockState();
    co_await Seconds(shuffleSeconds - hintSeconds);
    // Brings back the usual depth. A block may have gone during the waits, so each handle is
    // tested.
    for (const auto& block : moved)
        if (block) block->GetNode().SetLocalPosition(PositionByOrder(block->point));
    for (LayerHandler* layer : layers)
        if (layer && layer->IsBubble()) layer->Look().SetInFront(false);
}

}  // namespace quillow
