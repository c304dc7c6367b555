#pragma once
#include <vector>

#include "board/BlockHandler.h"
#include "board/Coordinate.h"
#include "board/LayerHandler.h"

namespace quillow {

using Blocks = std::vector<BlockHandler*>;
using Layers = std::vector<LayerHandler*>;
using Points = std::vector<Point>;

// A board as it stands, for those who only ask: what lies where, what belongs together, and what a tap would reach.
// The cells always show how things will settle; on the screen blocks may still be on their way there.
//
// Lists come in the order of a scan, column by column from the left, each from the bottom, unless told otherwise.
// Neighbours are always taken left, right, below, above. Who is hit first and what chance picks depend on it.
class BoardCells : public Coordinate {
public:
    // --- Cells. Off the board there is neither a block nor a layer.
    BlockHandler* Block(Point p) const { return Contains(p) ? blocks[Index(p)] : nullptr; }
    LayerHandler* Layer(Point p) const { return Contains(p) ? layers[Index(p)] : nullptr; }
    BlockHandler* ExtantBlock(Point p) const;  // In play: neither on its way out nor hidden.
    bool IsOnBoard(const BlockHandler& block) const { return Block(block.point) == &block; }
    bool IsInSight(const BlockHandler& block) const;  // Not while it comes from above the board, or crosses a hole.
    bool IsInCage(const BlockHandler& block) const;
    bool IsValidTouchLayer(Point p, UseItem item) const;  // A tap there, or one with that tool, reaches the block.
    bool IsFillable(Point p) const;                       // A block can fall into it.
    Points GetBottomPoints() const;                       // The lowest cell of each column that is no hole.

    // --- Kinds
    int GetBlockTypeCount(BlockKind kind) const;  // Also those on their way out or hidden.
    Blocks GetBlockTypes(BlockKind kind) const;
    Blocks GetBlocksFromTop(BlockType type) const;  // Row by row, each from the left.
    Points GetBlockTypePoints(BlockKind kind) const;
    Points GetLayerTypePoints(LayerType type) const;
    bool IsExistItemBlock() const;  // That can be tapped.
    bool ExistRocketIce() const;    // Also full ones.
    bool ExistRocketIce(BlockColor color) const;
    bool ExistFoodCover() const;

    // --- What lies beside or above
    BlockHandler* GetRoot(const BlockHandler& part) const;       // Of a piece of several cells; else the block itself.
    Layers FindNeighborLayers(const LayerHandler& layer) const;  // The area of its type, itself first.
    bool HasSinkerOnTop(const BlockHandler& block) const;
    Blocks GetNeighborSpecial(Point p) const;   // The items beside a cell.
    bool IsNeighborItem(Point p) const;         // Also one on its way out.
    Layers GetNeighborLayers(Point p) const;    // Its own, and the plain ones in the square around it, itself included.
    std::vector<Blocks> GetBillboards() const;  // Those that touch each other leave together.

    // --- What a tap on a group would do: BoardCellsMatch.cpp
    enum class Items { FromGroups, None };                        // What large groups make.
    Blocks GetNormalMatchBlock(const BlockHandler& start) const;  // Joined to it by colour, itself first.
    Blocks GetAroundMatch(const Blocks& group) const;  // Who takes a hit when the group is crushed; may repeat.
    BlockItem ItemOfGroup(size_t size) const;          // ROW for any rocket.

    // --- What items and tools would reach, themselves first: BoardCellsItems.cpp
    Blocks GetItemMatchBlock(BlockHandler& item) const
    {
        return GetItemMatchBlock(item, BlockItem(item.info.detailType));
    }
    Blocks GetItemMatchBlock(BlockHandler& item, BlockItem as) const;
    Blocks GetUseItemMatchBlock(BlockHandler& touched, UseItem tool) const;
    Blocks GetPopTargetBlockLists(BlockColor color) const;  // Row by row from the top.
    Blocks GetRocketIceTargetBlocks(BlockHandler& bottle) const;
    bool CanDestroyWithSpecialBlock(Point p) const;
    Blocks GetItemCompose(const BlockHandler& item) const;  // The items that touch it and each other.
    BlockItem GetItemComposeType(const BlockHandler& block, BlockItem expected = BlockItem::NONE) const;

protected:
    int Index(Point p) const { return p.y + p.x * height; }

    // Searches: BoardCellsSearch.h
    template <class Joins>
    const Points& FindArea(Point start, Joins joins) const;
    template <class Test>
    Blocks ListBlocks(Test test) const;  // The extant ones that pass.
    template <class Test>
    Layers ListLayers(Test test) const;
    Blocks BlocksAt(const Points& points) const;
    bool IsJoining(Point p, BlockColor color) const;
    const Points& FindGroup(const BlockHandler& start) const;
    const Points& FindItems(const BlockHandler& start) const;

    std::vector<BlockHandler*> blocks;
    std::vector<LayerHandler*> layers;
    Items items = Items::FromGroups;

    // Kept between searches, so that they need no memory of their own.
    mutable Points area;
    mutable std::vector<int> visits;  // For each cell the latest search that came there.
    mutable int search = 0;

private:
    Point GetBottomPoint(int column) const;
    bool CanDestroyWithRocketIce(Point p) const;  // Also strawberries behind their leaves: it opens them.
    void AddTargets(const BlockHandler& item, Point from, Point to, Blocks& targets) const;
    void AddColumn(const BlockHandler& item, int x, Blocks& targets) const;
    void AddRow(const BlockHandler& item, int y, Blocks& targets) const;
    void AddSquare(const BlockHandler& item, int reach, Blocks& targets) const;
    void AddWideCross(const BlockHandler& item, Blocks& targets) const;
};

}  // namespace quillow
