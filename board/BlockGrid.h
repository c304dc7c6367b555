#pragma once
#include <span>
#include <vector>

#include "board/BoardCells.h"
#include "engine/data/Event.h"

namespace quillow {

class Mission;
class Puzzle;

// The board of one level as it changes: it is built, blocks fall and new ones follow, and blockers act.
class BlockGrid : public Component, public BoardCells {
public:
    Puzzle* level = nullptr;  // That is played here. Blocks fall and refill without one, too.

    BoardView* view = &BoardView::unseen;  // From the next level on.
    int stage = 0;                         // The level's number; normal blocks look different in each.

    // --- Building: BlockGridBuild.cpp. In this order: Init, layers, blocks, Join.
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
    void RefreshLayer();         // Renews the looks of all layers.

    // --- Colours: BlockGridColors.cpp
    std::vector<int> rates;  // How often each colour comes, from BLUE on.
    int cascade = 0;         // By how many percent the colours around a new block count more, and the others less.
    enum class OwnColor { Allowed, Excluded };
    BlockColor DrawColor(const BlockHandler& block, OwnColor own = OwnColor::Allowed) const;
    std::vector<int> ColorWeights(Point p) const;

    // --- Hints: BlockGridHints.cpp
    void SetBlockState();                       // Renews the hints of the whole board.
    void SetBlockState(BlockHandler& removed);  // Those around a block that has just left.
    void InitBlockState();                      // Shows none.

    // --- Items: BlockGridItems.cpp
    // Collects it, and puts the item in its place that a POP brings to it.
    BlockItem Extend(BlockHandler& block, BlockItem extension);
    BlockItem GetRocketValue();  // COL or ROW, at most three times in a row the same.
    void Compose(BlockHandler& item, const Blocks& joined);

    // --- Falling: BlockGridFall.cpp
    int runningPopCount = 0;   // POP items that are going off; until they are done, nothing falls.
    void SetMoveBlockPoint();  // All fall into the gaps below them.
    void SetRemainMoveBlockPoint(std::vector<int>& spawnIntervals, std::span<const SpawnInfo> rules,
                                 std::span<const Mission> missions);  // New blocks enter from above.
    bool IsMovingBlock() const;                                       // Or one is on its way out.
    bool IsDroppingBlocks() const;                                    // Also hidden ones.
    bool IsDoingActionLayer() const;                                  // A bubble is on its way.
    bool IsMoveSinker() const;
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
    BlockHandler* GetRocketIce(BlockColor color) const;  // The one to fill: not full, but the closest to it.
    LayerHandler* GetFoodCover(BlockColor color) const;
    Blocks GetFullLifeSodaBottle() const;
    Layers GetFullLifeFoodCover() const;

private:
    void FixedUpdate() override;

    // Building
    void ReturnLeaving();
    void JoinCovers();
    void JoinBlocks();
    void FindColumns();

    // Hints
    void ShowGroup(const BlockHandler& start);
    void ShowComposition(const BlockHandler& item);
    static void ShowHint(BlockHandler& block, BlockItem item);

    // Colours
    BlockColor NextColor(BlockColor color) const;  // Of the level; after the last comes blue, whether it has it or not.
    int GetCascadeRate(bool isAround) const { return isAround ? cascade : -cascade; }  // Percent.
    std::vector<BlockColor> GetAroundColors(Point p) const;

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

    // Blockers
    bool IsSpreadingCloud(Point p) const;
    bool IsValidMoveBubble(Point p) const;
    bool IsCutOff(Point p) const;

    bool areShapesStale = false;  // Of blocks that grow together.
    Blocks leaving;               // Off the board, and back in their pool with the next frame.
    std::vector<Points> columns;  // Those that have cells, each from its highest one down to row 0.
    std::vector<Handle<BlockHandler>> lastCreatedBlocks;  // The last one that entered each of them.
    std::vector<BlockItem> prevRocketList;                // The latest ones, all of them the same.
    Use use = Use::Play;
};

}  // namespace quillow
