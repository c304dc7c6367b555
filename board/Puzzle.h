#pragma once
#include <array>
#include <span>

#include "board/BlockGrid.h"
#include "board/Mission.h"

namespace quillow {

// The level being played, as its board and its rules see it: what was hit, what counts, and how the board settles.
// Who plays it turn by turn derives from it.
class Puzzle : public Component {
public:
    static Puzzle& Current();

    // --- The level
    virtual void LoadLevel(const LevelData& level);
    const LevelData& CurrentLevel() const { return *currentLevel; }
    BlockGrid& Grid() const { return *grid; }
    std::span<Mission> Missions() { return std::span(missions).first(size_t(missionCount)); }

    ScoreInfo scoreInfo;
    void AddScore(int points);
    void CountMissions(const BlockInfo& block, const IconStart& icon);
    void CountMissions(const LayerInfo& layer, const IconStart& icon);

    int cloudCount = 1;           // Clouds that went in this turn; with none, one spreads.
    int runningPopCount = 0;      // POP items that are going off; until they are done, nothing falls.
    bool isClearBlocker = false;  // The level is cleared; the show runs.

    // --- Hits
    enum class Crush { Shown, Unseen };
    void DestroyBlock(BlockHandler& block, Crush crush = Crush::Shown, BlockColor rootColor = BlockColor::RANDOM);
    void DestroyLayer(Point p, const BlockInfo& blockAbove);
    void DestroyIcePop(BlockHandler& block);  // With those that touch it, one after another.

    // --- Settling
    void MoveBlock() { StartRoutine(CoMove()); }
    Task<> CoMove();         // Blocks fall, new ones follow, sinkers leave; until nothing moves.
    bool IsSettled() const;  // Nothing of all this is under way.

    // --- Asked of the one who plays the turns
    virtual void TouchDownBlock(BlockHandler& block) = 0;
    virtual void FireItem(BlockHandler& item) = 0;  // It was reached, and goes off by itself.
    virtual void CheckClear() = 0;                  // A mission may just have been finished.

protected:
    void Created() override;

private:
    const LevelData* currentLevel = nullptr;
    BlockGrid* grid = nullptr;
    std::array<Mission, 4> missions;
    int missionCount = 0;
};

}  // namespace quillow
