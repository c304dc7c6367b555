#pragma once
#include <span>
#include <vector>

#include "board/BlockHandler.h"
#include "board/Coordinate.h"
#include "board/LayerHandler.h"
#include "engine/scene/Event.h"

namespace quillow {

class Mission;
class Puzzle;

using Blocks = std::vector<BlockHandler*>;
using Layers = std::vector<LayerHandler*>;
using Points = std::vector<Point>;

// The board of one level: its cells, the blocks on them, what belongs together, what falls and what follows.
// The cells always show how things will settle; on the screen blocks may still be on their way there.
//
// Lists come in the order of a scan, column by column from the left, each from the bottom, unless told otherwise.
// Neighbours are always taken left, right, below, above. Who is hit first and what chance picks depend on it.
class BlockGrid : public Component, public Coordinate {
public:
    Puzzle* level = nullptr;  // That is played here. Blocks fall and refill without one, too.

    // --- Cells. Off the board there is neither a block nor a layer.
    BlockHandler* Block(Point p) const { return Contains(p) ? blocks[Index(p)] : nullptr; }
    LayerHandler* Layer(Point p) const { return Contains(p) ? layers[Index(p)] : nullptr; }
    BlockHandler* ExtantBlock(Point p) const;  // In play: neither on its way out nor hidden.
    bool IsOnBoard(const BlockHandler& block) const { return Block(block.point) == &block; }
    bool IsInCage(const BlockHandler& block) const;
    bool IsFillable(Point p) const;  // A block can fall into it.
    Points GetBottomPoints() const;

    BoardView* view = &BoardView::unseen;  // From the next level on.
    int stage = 0;                         // The level's number; normal blocks look different in each.

    // --- Building: BlockGridBuild.cpp. In this order: Init, layers, blocks, Join.
    enum class Items { FromGroups, None };
    enum class Use { Play, Edit };  // In the editor nothing draws a colour, and taps go past the blocks.
    void Init(Items itemsOfGroups = Items::FromGroups, Use boardUse = Use::Play);
    bool IsEdit() const { return use == Use::Edit; }
    void CreateLayer(Point p, const LayerInfo& info);
    void LayerDestroy(Point p);                                 // Leaves a hole.
    BlockHandler* CreateBlock(Point p, const BlockInfo& info);  // Changes the block that stands there, if any.
    void Recreate(BlockHandler& block);                         // Binds it to its changed record.
    void BlockDestroy(Point p);  // The cell is empty at once; the object stays for one more frame.
    void Join();                 // Finds what lies together: food covers, doughnut boards, ice pops, columns.
    Event<> onBuilt;             // After that.

    // --- Colours: BlockGridColors.cpp
    std::vector<int> rates;  // How often each colour comes, from BLUE on.
    int cascade = 0;         // By how many percent the colours around a new block count more, and the others less.
    enum class OwnColor { Allowed, Excluded };
    BlockColor DrawColor(const BlockHandler& block, OwnColor own = OwnColor::Allowed) const;
    std::vector<int> ColorWeights(Point p) const;

    // --- Pieces and kinds: BlockGridQueries.cpp
    BlockHandler* GetRoot(const BlockHandler& neighbor) const;  // Of a 2x2 or 2x1 piece, from another of its cells.
    int GetBlockTypeCount(BlockKind kind) const;                // Also those on their way out or hidden.
    Blocks GetBlockTypes(BlockKind kind) const;
    Blocks GetBlocksFromTop(BlockType type) const;  // Row by row, each from the left.
    Points GetBlockTypePoints(BlockKind kind) const;
    Points GetLayerTypePoints(LayerType type) const;
    Layers FindNeighborLayers(const LayerHandler& layer) const;  // The area of its type, itself first.
    bool IsExistItemBlock() const;                               // That can be tapped.
    bool HasSinkerOnTop(const BlockHandler& block) const;
    Blocks GetNeighborSpecial(Point p) const;  // The items beside a cell.
    bool IsNeighborItem(Point p) const;        // Also one on its way out.
    Layers GetNeighborLayers(Point p) const;   // Its own, and the plain ones in the square around it, itself included.
    bool IsValidTouchLayer(Point p, UseItem item) const;
    std::vector<Blocks> GetBillboards() const;  // Those that touch each other leave together.

    // --- Groups: BlockGridMatch.cpp
    Blocks GetNormalMatchBlock(const BlockHandler& start) const;  // Joined to it by colour, itself first.
    Blocks GetAroundMatch(const Blocks& group) const;  // Who takes a hit when the group is crushed; may repeat.
    BlockItem ItemOfGroup(size_t size) const;          // ROW for any rocket.
    void SetBlockState();                              // Renews the hints of the whole board.
    void SetBlockState(BlockHandler& removed);         // Those around a block that has just left.
    void InitBlockState();                             // Shows none.

    // --- Items: BlockGridItems.cpp. Each list begins with the item itself.
    Blocks GetItemMatchBlock(BlockHandler& item) const
    {
        return GetItemMatchBlock(item, BlockItem(item.info.detailType));
    }
    Blocks GetItemMatchBlock(BlockHandler& item, BlockItem as) const;
    Blocks GetUseItemMatchBlock(BlockHandler& touched, UseItem tool) const;
    Blocks GetPopTargetBlockLists(BlockColor color) const;  // Row by row from the top.
    Blocks GetRocketIceTargetBlocks(BlockHandler& bottle) const;
    bool CanDestroyWithSpecialBlock(Point p) const;
    // Collects it, and puts the item in its place that a POP brings to it.
    BlockItem Extend(BlockHandler& block, BlockItem extension);
    BlockItem GetRocketValue();                             // COL or ROW, at most three times in a row the same.
    Blocks GetItemCompose(const BlockHandler& item) const;  // The items that touch it and each other.
    void Compose(BlockHandler& item, const Blocks& joined);
    BlockItem GetItemComposeType(const BlockHandler& block, BlockItem expected = BlockItem::NONE) const;

    // --- Falling: BlockGridFall.cpp
    int runningPopCount = 0;   // POP items that are going off; until they are done, nothing falls.
    void SetMoveBlockPoint();  // All fall into the gaps below them.
    void SetRemainMoveBlockPoint(std::vector<int>& spawnIntervals, std::span<const SpawnInfo> rules,
                                 std::span<const Mission> missions);  // New blocks enter from above.
    bool IsMovingBlock() const;                                       // Or one is on its way out.
    bool IsDroppingBlocks() const;                                    // Also hidden ones.
    bool IsDoingActionLayer() const;                                  // A bubble is on its way.
    bool HasArrived(const BlockHandler& sinker) const;  // It can fall no further, whatever leaves below it.
    Blocks GetArrivedSinkers() const;
    Blocks GetSinkerBlock(BlockSinker kind) const;  // Row by row from the top, but not those on the lowest one.
    void SwapWithTop(BlockHandler& block);          // After the swaps that it is in.

    // --- A board without a move: BlockGridReset.cpp
    bool CheckValid() const;  // Two that touch have the same colour.
    bool IsExistSameColor() const;
    bool IsExistNeighborBlock() const;
    bool IsPossibleShuffle() const { return IsExistSameColor() && IsExistNeighborBlock(); }
    bool IsGameOverBoard() const;  // Neither an item nor a way to shuffle.
    void ResetBlock();             // New colours.
    Task<> CoShuffle();            // New places, so that a group exists where one can.

    // --- What blockers do between turns: BlockGridTurn.cpp
    void SetInitAction();        // All may act again.
    void InitMoveOnThisTouch();  // None has fallen yet.
    Points GetCloudNeighbor() const;
    CloudDirectionType GetCloudDirection(Point p) const;
    Blocks GetActing(BlockKind kind) const;
    Blocks GetUnhit(BlockKind kind) const;
    Blocks ChangeMirror();
    void StopSpawners(BlockKind kind);  // They have nothing left to make.
    Layers GetTargetBathBubbles(Point bath) const;
    Layers GetTargetPositionBubbles() const;
    int GetBubbleCount() const;     // With those on their way.
    int GetChocoballCount() const;  // With those on their way.
    Points GetNormalOrEmptyPoints() const;
    bool ExistRocketIce(BlockColor color) const;
    bool ExistFoodCover() const;
    BlockHandler* GetRocketIce(BlockColor color) const;  // The one to fill: not full, but the closest to it.
    LayerHandler* GetFoodCover(BlockColor color) const;
    Blocks GetFullLifeSodaBottle() const;
    Layers GetFullLifeFoodCover() const;

private:
    int Index(Point p) const { return p.y + p.x * height; }
    void FixedUpdate() override;

    // Searches: BlockGridSearch.h
    template <class Joins>
    const Points& FindArea(Point start, Joins joins) const;
    template <class Test>
    Blocks ListBlocks(Test test) const;  // The extant ones that pass.
    template <class Test>
    Layers ListLayers(Test test) const;
    Blocks BlocksAt(const Points& points) const;

    // Building
    void ReturnLeaving();
    void JoinCovers();
    void JoinBlocks();
    void FindColumns();
    Point GetBottomPoint(int column) const;  // The lowest cell that is no hole.

    // Groups and hints
    bool IsJoining(Point p, BlockColor color) const;
    const Points& FindGroup(const BlockHandler& start) const;
    void ShowGroup(const BlockHandler& start);
    void ShowComposition(const BlockHandler& item);
    static void ShowHint(BlockHandler& block, BlockItem item);

    // Colours
    BlockColor NextColor(BlockColor color) const;  // Of the level; after the last comes blue, whether it has it or not.
    int GetCascadeRate(bool isAround) const { return isAround ? cascade : -cascade; }  // Percent.
    std::vector<BlockColor> GetAroundColors(Point p) const;

    // Items
    bool CanDestroyWithRocketIce(Point p) const;  // Also strawberries behind their leaves: it opens them.
    void AddTargets(const BlockHandler& item, Point from, Point to, Blocks& targets) const;
    void AddColumn(const BlockHandler& item, int x, Blocks& targets) const;
    void AddRow(const BlockHandler& item, int y, Blocks& targets) const;
    void AddSquare(const BlockHandler& item, int reach, Blocks& targets) const;
    void AddWideCross(const BlockHandler& item, Blocks& targets) const;
    const Points& FindItems(const BlockHandler& start) const;

    // Falling
    void SetMovePoint(BlockHandler& block, Points reserved = {});  // After the cells that it has reserved.
    bool CanSwapWithTop(const BlockHandler& block) const;
    void FallSquare(BlockHandler& root);
    bool HasRoomForSquare(Point root) const;
    void Settle(BlockHandler& block, std::span<const Point> path);
    void Refill(size_t column, Blocks& newBlocks);
    int CountLike(BlockKind kind) const;
    void Spawn(const SpawnInfo& rule, int& interval, std::span<const Mission> missions, Blocks& newBlocks);
    static Blocks GetSpawnValidMoveList(const Blocks& newBlocks, const SpawnInfo& rule);
    Task<> CoSwapWithTop(Handle<BlockHandler> block);

    // New order
    bool IsMovable(Point p) const;
    template <class Test>
    bool HasPair(Test test) const;
    void Place(const Points& cells, const Blocks& order);
    void MakePair(const Blocks& movable);
    void Exchange(Point a, Point b);
    Task<> CoShowNewPlaces(std::vector<Handle<BlockHandler>> moved);

    bool IsSpreadingCloud(Point p) const;
    bool IsValidMoveBubble(Point p) const;
    bool IsCutOff(Point p) const;

    std::vector<BlockHandler*> blocks;
    std::vector<LayerHandler*> layers;
    bool areShapesStale = false;  // Of blocks that grow together.
    Blocks leaving;               // Off the board, and back in their pool with the next frame.
    std::vector<Points> columns;  // Those that have cells, each from its highest one down to row 0.
    std::vector<Handle<BlockHandler>> lastCreatedBlocks;  // The last one that entered each of them.
    std::vector<BlockItem> prevRocketList;                // The latest ones, all of them the same.
    Items items = Items::FromGroups;
    Use use = Use::Play;

    // Kept between searches, so that they need no memory of their own.
    mutable Points area;
    mutable std::vector<int> visits;  // For each cell the latest search that came there.
    mutable int search = 0;
};

}  // namespace quillow
