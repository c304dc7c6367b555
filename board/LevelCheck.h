#pragma once
#include <optional>
#include <string>
#include <vector>

#include "board/BlockTypes.h"
#include "foundation/LevelData.h"
#include "foundation/Point.h"

namespace quillow {

// A level's data, checked once and made safe to play: lists have their full length, kinds are known, pieces are whole.
// Whoever loads, builds or edits levels asks here.
class LevelCheck {
public:
    static constexpr int fullSide = 9;  // Of a full board, in cells.
    static constexpr int maxSide = 16;  // Designers may go beyond it; all has an end.

    enum class Purpose { Play, Edit };  // A level that is still being made may lack what a play needs.
    explicit LevelCheck(const LevelData& level, Purpose purpose = Purpose::Play);

    int width = 0, height = 0;
    int touchLimit = 0;
    std::vector<LayerInfo> layers;  // Of cell (x, y) at y + x * height.
    std::vector<BlockInfo> blocks;
    std::vector<MissionInfo> missions;
    std::vector<SpawnInfo> spawnRules;
    std::vector<int> rates;
    int cascade = 0;

    std::vector<std::string> problems;  // One line each, with the cell: "level 12, cell [3,4]: ..."

    // What missions may ask for: any block or layer. The level editor brings the names that designers see.
    static bool IsKnown(const MissionInfo& target);
    static std::string NameOf(const MissionInfo& target);
    static inline std::string (*editorNameOf)(const MissionInfo& target) = nullptr;  // None in a release.

    // --- LevelTraps.cpp
    std::vector<std::string> FindTraps() const;       // Without any, enough moves and tools always win.
    int SupplyFor(const MissionInfo& mission) const;  // The most that the level gives for it.

private:
    void ReadCells();
    void CheckLayer(LayerInfo& layer, Point p);
    void CheckBlock(BlockInfo& block, Point p);
    void CheckPieces();
    void OpenCells();
    void CheckCovers();
    void OpenPieces();
    void ReadMissions();
    void ReadSpawnRules();
    void CheckTutorial();
    void ReadColumns(SpawnInfo& rule, const std::string& name);
    void ReadRates();

    // Traps
    void FindSpawnTraps(std::vector<std::string>& traps) const;
    int CountOpenCells() const;
    int CellsTakenBy(const SpawnInfo& rule) const;
    bool Fills(const SpawnInfo& rule) const;
    const char* TrapAt(Point p) const;
    bool HasFirstMove() const;
    bool IsStillToCome(const MissionInfo& mission) const;
    bool IsAsked(MissionType missionType, int type) const;
    bool Comes(BlockColor color) const;
    bool CanSpawn(const MissionInfo& mission) const;
    bool Holds(BlockKind kind) const;

    bool LetsIn(int column, BlockKind block) const;
    bool IsClosed(int column, int firstRow, int lastRow) const;  // By a block that never leaves.
    bool StaysForEver(BlockKind block) const;

    bool IsOnBoard(Point p) const;
    bool IsCell(Point p) const;  // No hole.
    BlockInfo* Block(Point p);
    const BlockInfo* Block(Point p) const { return const_cast<LevelCheck*>(this)->Block(p); }
    const LayerInfo* Layer(Point p) const;

    static std::string NameOf(BlockKind block);

    // Reports a number that is out of bounds, and takes the nearest that isn't.
    void Limit(int& number, std::string_view field, int least, int greatest, std::optional<Point> cell = {});
    void LimitColor(BlockColor& color, const char* field, std::optional<Point> cell = {});
    void Report(const std::string& text, std::optional<Point> cell = {}) { problems.push_back(Line(text, cell)); }
    std::string Line(const std::string& text, std::optional<Point> cell = {}) const;

    const LevelData& level;
};

}  // namespace quillow
