#pragma once
#include <array>
#include <optional>
#include <span>

#include "board/BoardCells.h"
#include "board/Mission.h"
#include "board/PuzzleCtrlEventHandler.h"

namespace quillow {

class BlockGrid;
class LevelCheck;

// How the player has fared lately makes a level easier or harder.
struct PlayerSteps {
    int easy = 0;
    int hard = 0;                      // Decides how likely a hard board is.
    std::optional<bool> isHardMode{};  // A developer's choice instead.
};

// The level being played, as its board and its rules see it: what was hit, what counts, and how the board settles.
// Who plays it turn by turn derives from it.
class Puzzle : public Component {
public:
    // --- The level: PuzzleLoad.cpp. What is wrong in its data is logged, and the rest is played.
    void LoadLevel(const LevelData& level, PlayerSteps steps = {});
    const LevelData& CurrentLevel() const { return *currentLevel; }
    BlockGrid& Grid() const { return *grid; }
    const BoardCells& Cells() const;                                          // For those who only ask.
    const PuzzleCtrlEventHandler* events = &PuzzleCtrlEventHandler::unheard;  // Who hears what happens here.

    // --- The result so far: Puzzle.cpp
    int TouchLimit() const { return touchLimit; }  // Moves left.
    void SetTouchLimit(int moves);
    const ScoreInfo& Score() const { return scoreInfo; }
    void AddScore(int points);
    int StarsFor(int score) const;
    std::span<Mission> Missions() { return std::span(missions).first(missionCount); }
    bool IsMissionBlock(const BlockInfo& block);  // One still counts it.
    bool IsMissionLayer(const LayerInfo& layer);
    void CountMissions(const BlockInfo& block, IconStart icon);
    void CountMissions(const LayerInfo& layer, IconStart icon);

    bool isTouched = false;       // By the player. Nothing is won before.
    double lastAct = 0;           // A move or a tool, in game time.
    int cloudCount = 1;           // Clouds that went in this turn; with none, one spreads.
    bool isClearBlocker = false;  // The level is over: cleared, with its show still to come, or given up.

    // --- Hits: PuzzleDestroy.cpp
    enum class Crush { Shown, Unseen };
    void DestroyBlock(BlockHandler& block, Crush crush = Crush::Shown, BlockColor rootColor = BlockColor::RANDOM);
    void DestroyLayer(Point p, const BlockInfo& blockAbove);
    void RemoveBlock(Point p);                // Without a hit. Its cage goes with it: nothing would ever reach it.
    void DestroyItemBox(BlockHandler& box);   // It opens, which is no hit.
    void DestroyIcePop(BlockHandler& block);  // And those that touch it, one after another.

    // --- Settling: PuzzleMove.cpp
    void MoveBlock() { StartRoutine(CoMove()); }
    Task<> CoMove();         // Blocks fall, new ones follow, sinkers leave, until nothing moves.
    bool IsSettled() const;  // Nothing of all this is under way.
    void ThrowChocoball(Point from, Point to) { StartRoutine(CoThrowChocoball(from, to)); }

protected:
    void Created() override;

    // --- Asked of the one who plays the turns
    friend class BlockHandler;
    virtual void TouchDownBlock(BlockHandler& block) = 0;
    virtual void FireItem(BlockHandler& item) = 0;  // It was reached, and goes off by itself.

    ScoreInfo scoreInfo;
    int touchLimit = 0;
    int workCount = 0;  // Routines that still change the board.

private:
    void BuildBoard(const LevelCheck& data, PlayerSteps steps);
    void CreateInSmallGroup(Point p, const BlockInfo& info);  // Draws until its group is too small for an item.
    void CenterBoard(const Points& cells);

    bool HitCage(BlockHandler& block);  // Whether the hit ends there.
    Task<> CoBreakIcePop(Handle<BlockHandler> icePop);

    void SetAfterProcessing();
    Task<> CoMoveBlock();
    bool CheckArrivedSinker();
    Task<> CoCollectSinker(Handle<BlockHandler> sinker);
    Task<> CoThrowChocoball(Point from, Point to);

    const LevelData* currentLevel = nullptr;
    BlockGrid* grid = nullptr;
    std::array<Mission, 4> missions;
    size_t missionCount = 0;
    std::vector<SpawnInfo> spawnRules;
    std::vector<int> spawnIntervals;  // For each rule, the refills before it may act again.
};

}  // namespace quillow
