// Blocks fall straight down, and new ones follow from above.
#include <algorithm>
#include <climits>

#include "board/BlockGrid.h"
#include "board/BoardCellsSearch.h"
#include "board/Puzzle.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"

namespace quillow {
namespace {

constexpr float entryDelay = 0.02f;  // Seconds between two blocks that enter the same column.
constexpr double swapDelay = 0.1, swapSeconds = 0.3;

// The row above the board in which new blocks begin to fall.
int EntryRow(int height)
{
    // For example, a board of 7 rows gets row 9 and one of 9 rows gets row 10; from 10 rows on it
    // is the height itself.
    return height + std::max(0, (11 - height) / 2);
}

// How many of such blocks missions still ask for; without a mission there is no limit. One block counts for all.
int MissionLimit(std::span<const Mission> missions, BlockKind kind)
{
    // Stays -1 only if no mission asks for the kind. A mission with a count of 0 gives the limit
    // 0, which stops new ones.
    int limit = -1;
    for (const Mission& mission : missions)
        if (mission.IsOf(kind)) limit = std::max(limit, mission.Count());
    return limit < 0 ? INT_MAX : limit;
}

}  // namespace

// Each column lists its cells from the top, so the greatest index is its lowest cell. Cells
// without an extant block are passed over.
void BlockGrid::SetMoveBlockPoint()
{
    size_t longest = 0;
    for (const Points& column : columns) longest = std::max(longest, column.size());
    for (size_t i = longest; i-- > 0;)  // From below, so that each finds the cells free that others leave.
        for (const Points& column : columns)
            if (BlockHandler* block = i < column.size() ? ExtantBlock(column[i]) : nullptr) SetMovePoint(*block);
}

// The given path holds steps that come before those found here; Refill uses it for the way to the
// top cell. The block must stand on a cell that has a layer.
void BlockGrid::SetMovePoint(BlockHandler& block, Points path)
{
    if (runningPopCount > 0 || block.IsFixedBlock() || Layer(block.point)->IsFixed() || block.isHeld ||
        block.MoveType() == MoveDirectionType::SWAP)
        return;
    if (block == BlockSinker::SQUARE_ARRIVE) return FallSquare(block);
    const int x = block.point.x;
    // If row 4 is a hole and row 3 is free, a block in row 5 gets the path 4, 3 and both count. If
    // row 3 is taken, the path is cut back to what was given and the block stays above the hole.
    size_t settled = path.size();  // Holes are crossed only when a free cell lies below them.
    for (int y = block.point.y - 1; y >= 0; --y) {
        const LayerHandler* layer = Layer({x, y});
        // A missing layer alone doesn't end the way, only a block or a fixed layer does.
        if (Block({x, y}) || (layer && layer->IsFixed())) break;
        path.push_back({x, y});
        if (layer) settled = path.size();
    }
    path.resize(settled);
    Settle(block, path);
}

// All four cells of the piece fall by the same rows. It never rests on a hole.
void BlockGrid::FallSquare(BlockHandler& root)
{
    // The root is the lower left cell of the piece, so top is the row of its lower half.
    const auto [x, top] = root.point;
    const auto isBlocked = [this](Point p) { return Block(p) || (Layer(p) && Layer(p)->IsFixed()); };
    // SetMovePoint has already looked at the root's own layer. One fixed layer under the other
    // three holds the whole piece.
    if (Layer({x + 1, top})->IsFixed() || Layer({x, top + 1})->IsFixed() || Layer({x + 1, top + 1})->IsFixed()) return;
    Points path;
    for (int y = top - 1; y >= 0; --y) {
        // Looking at the two cells under the piece is enough, since the upper half follows through
        // cells already tested.
        if (isBlocked({x, y}) || isBlocked({x + 1, y})) break;
        // Rows where a part would be over a hole are left out but don't end the fall. With a hole
        // at row 3 under the left half, a piece from row 5 gets the root rows 4 and 1, if nothing
        // is in the way.
        if (HasRoomForSquare({x, y})) path.push_back({x, y});
    }
    if (path.empty()) return;
    // The lower part of each column goes first. In a fall by one row the upper part takes the cell
    // that the lower one leaves, and in the other order it would overwrite the lower one there.
    for (const Point part : {Point{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
        BlockHandler* block = Block({x + part.x, top + part.y});
        Points own = path;
        for (Point& p : own) p = {p.x + part.x, p.y + part.y};
        if (block) Settle(*block, own);
    }
}

bool BlockGrid::HasRoomForSquare(Point root) const
{
    const auto [x, y] = root;
    return Layer({x, y}) && Layer({x + 1, y}) && Layer({x, y + 1}) && Layer({x + 1, y + 1});
}

bool BlockGrid::IsMoveSinker() const
{
    return std::ranges::any_of(GetBlocksFromTop(BlockType::SINKER), &BlockHandler::IsMoving);
}

// Blocks below don't matter, only cells that the sinker could still reach, so holes at the bottom
// of a column count as its end. Since a block's point is the end of its fall from the start, the
// answer can be true while the sinker still moves.
bool BlockGrid::HasArrived(const BlockHandler& sinker) const
{
    if (sinker.Kind().isPart || IsInCage(sinker)) return false;
    const bool isSquare = sinker.Kind().shape == PieceShape::Square;
    for (Point p{sinker.point.x, sinker.point.y - 1}; p.y >= 0; --p.y)
        if (isSquare ? HasRoomForSquare(p) : Layer(p) != nullptr) return false;
    return true;
}

Blocks BlockGrid::GetArrivedSinkers() const
{
    return ListBlocks(
        [this](const BlockHandler& block) { return block.Type() == BlockType::SINKER && HasArrived(block); });
}

Blocks BlockGrid::GetSinkerBlock(BlockSinker kind) const
{
    Blocks sinkers = GetBlocksFromTop(BlockType::SINKER);
    std::erase_if(sinkers, [&](const BlockHandler* sinker) { return *sinker != kind || sinker->point.y == 0; });
    return sinkers;
}

// The grid changes at once, and only the node takes time to follow. Whoever asks for a cell during
// a fall finds the block where it will land.
void BlockGrid::Settle(BlockHandler& block, std::span<const Point> path)
{
    if (path.empty()) return;
    // The old cell must be cleared before the new one is filled: the path of a new block may end
    // in the very cell it was created in, and it would be lost in the other order.
    blocks[size_t(Index(block.point))] = nullptr;
    block.point = path.back();
    blocks[size_t(Index(block.point))] = &block;
    block.Fall(path);
}

// There must be an interval for each rule, and each call counts it down by one. Refilling comes
// first because Spawn only replaces blocks that were created in the same call.
void BlockGrid::SetRemainMoveBlockPoint(std::vector<int>& spawnIntervals, std::span<const SpawnInfo> rules,
                                        std::span<const Mission> missions)
{
    Blocks newBlocks;
    for (size_t i = 0; i < columns.size(); ++i) Refill(i, newBlocks);
    for (size_t i = 0; i < rules.size(); ++i) Spawn(rules[i], --spawnIntervals[i], missions, newBlocks);
}

void BlockGrid::Refill(size_t column, Blocks& newBlocks)
{
    const Point top = columns[column].front();
    Handle<BlockHandler>& last = lastCreatedBlocks[column];
    int waiting = 0;  // How many rows above the entry row this one starts.
    // The first new block lines up behind one that is still falling. If that one is at row 12 and
    // the entry row is 10, waiting is 3 and the new one starts at row 13.
    if (last && last->IsExtant() && last->MoveType() == MoveDirectionType::DOWN)
        waiting = std::max(0, WorldToPuzzle(last->GetNode().LocalPosition()).y + 1 - EntryRow(height));
    // Each block is created in the top cell and SetMovePoint moves it on if it can fall. The loop
    // ends when one stays there.
    while (IsFillable(top)) {
        BlockHandler& block = *CreateBlock(top, MakeBlock(BlockType::NORMAL));
        newBlocks.push_back(&block);
        // Until SetInitAction the block is left out where acting blocks are asked for, as in
        // GetNormalOrEmptyPoints.
        block.action = BlockAction::NONACTION;
        block.moveDelay = float(waiting) * entryDelay;
        block.GetNode().SetLocalPosition(PositionByOrder({top.x, EntryRow(height) + waiting}));
        // With waiting 2 and the top cell in row 8 these are the rows 10, 9 and 8. The top cell is
        // always the last, so the block has a path even if it can't fall any further.
        Points reserved;
        for (int y = top.y + waiting; y >= top.y; --y) reserved.push_back({top.x, y});
        SetMovePoint(block, std::move(reserved));
        // The block that stays in the top cell is the highest of the queue, and the next refill
        // lines up behind it.
        last = Block(top);
        ++waiting;
    }
}

// A strawberry is one, whether its leaf is open or closed.
int BlockGrid::CountLike(BlockKind kind) const
{
    constexpr BlockKind closed = BlockBlocker::AROUND_SWITCHING_CLOSE, open = BlockBlocker::AROUND_SWITCHING_OPEN;
    if (kind == closed || kind == open) return GetBlockTypeCount(closed) + GetBlockTypeCount(open);
    return GetBlockTypeCount(kind);
}

// Turns some of the new blocks into what the level's rule asks for.
void BlockGrid::Spawn(const SpawnInfo& rule, int& interval, std::span<const Mission> missions, Blocks& newBlocks)
{
    const BlockKind kind(rule.blockType, rule.detailType);
    int count = CountLike(kind);
    // One more than the rule says, since the next call counts down before it gets here. The full
    // wait thus begins when the number drops below the maximum.
    if (count >= rule.max) interval = rule.interval + 1;
    // Too few on the board is reason enough not to wait. Otherwise an interval of 3 set by a spawn
    // goes to 2, 1 and 0, and the third call spawns again.
    if (interval >= 1 && count >= rule.min) return;
    const int limit = MissionLimit(missions, kind);
    // With 3 on the board, a maximum of 4 and a spawnCount of 2, only one is made.
    const int spawnCount = std::min(rule.spawnCount, rule.max - count);
    for (int i = 0; i < spawnCount; ++i) {
        if (count >= limit) return;
        const Blocks candidates = GetSpawnValidMoveList(newBlocks, rule);
        // The interval isn't set anew here, so the next call tries again.
        if (candidates.empty()) return;
        BlockHandler& block = *PickRandom(candidates, gameRandom);
        // Neither this rule nor a later one may replace the same block again.
        std::erase(newBlocks, &block);
        // The block that is replaced has already drawn its colour by the rates, so that colour is
        // taken over instead of a new draw.
        const bool keepsColor = rule.spawnColor == SpawnColor::BY_RATE;
        CreateBlock(block.point, BlockInfo(rule.blockType, rule.detailType, rule.blockLife,
                                           keepsColor ? block.info.blockColor : rule.blockColor));
        interval = rule.interval;
        ++count;
    }
}

Blocks BlockGrid::GetSpawnValidMoveList(const Blocks& newBlocks, const SpawnInfo& rule)
{
    // A rule without columns applies to all of them.
    if (rule.cols.empty()) return newBlocks;
    Blocks valid;
    for (const int column : rule.cols)
        std::ranges::copy_if(newBlocks, std::back_inserter(valid),
                             [&](const BlockHandler* block) { return block->point.x == column; });
    return valid;
}

bool BlockGrid::IsMovingBlock() const
{
    return std::ranges::any_of(blocks, [](const BlockHandler* block) {
        return block && (block->Status() == BlockStatus::DESTROY || (block->IsExtant() && block->IsMoving()));
    });
}

bool BlockGrid::IsDroppingBlocks() const
{
    return std::ranges::any_of(blocks, [](const BlockHandler* block) { return block && block->IsMoving(); });
}

bool BlockGrid::IsDoingActionLayer() const
{
    return std::ranges::any_of(layers, [](auto* layer) { return layer && layer->action != LayerAction::NONE; });
}

// A block that has begun to fall since InitMoveOnThisTouch doesn't swap. The partner must be a
// single block in the cell directly above, and neither may be under a fixed layer.
bool BlockGrid::CanSwapWithTop(const BlockHandler& block) const
{
    const BlockHandler* top = ExtantBlock({block.point.x, block.point.y + 1});
    return !block.isMoveOnThisTouch && !Layer(block.point)->IsFixed() && top && !top->isHeld && !top->IsFixedBlock() &&
           top->Kind().shape == PieceShape::Single && !Layer(top->point)->IsFixed() &&
           *top != BlockSinker::BALLOON_SINKER;
}

void BlockGrid::SwapWithTop(BlockHandler& block)
{
    // Only the first request starts the routine. Those that come while it runs raise the count,
    // and its loop serves them one after another, so a block never has two swaps at a time.
    if (++block.waitingSwaps == 1) StartRoutine(CoSwapWithTop(block));
}

Task<> BlockGrid::CoSwapWithTop(Handle<BlockHandler> block)
{
    for (; block && block->waitingSwaps > 0; --block->waitingSwaps) {
        // A request that can't be met is dropped, as continue still lowers the count.
        if (!CanSwapWithTop(*block.Get())) continue;
        const Handle<BlockHandler> top = Block({block->point.x, block->point.y + 1});
        // The cells are exchanged before anything is seen to move, so other falls already reckon
        // with the new order.
        Exchange(block->point, top->point);
        while (top && top->MoveType() == MoveDirectionType::DOWN) co_await NextFrame();
        for (const auto& moved : {block, top})
            if (moved) moved->StartSwap(swapDelay, swapSeconds);
        // Lasts as long as the delay and the motion together, 0.4 seconds.
        co_await Seconds(swapDelay + swapSeconds);
        // SetMovePoint leaves a swapping block where it is, so the swap has to end before the
        // falls below.
        for (const auto& moved : {block, top})
            if (moved) moved->EndSwap();
        bool hasRoom = false;  // Something below has gone meanwhile.
        // The former top block is now the lower one and goes first, so that the other finds its
        // cell free.
        for (const auto& moved : {top, block}) {
            // Either may have been crushed during the waits.
            if (!moved || !IsOnBoard(*moved.Get())) continue;
            SetMovePoint(*moved.Get());
            hasRoom |= moved->IsMoving();
        }
        if (hasRoom) level->MoveBlock();
        if (!block || !IsOnBoard(*block.Get())) co_return;
    }
}

}  // namespace quillow
