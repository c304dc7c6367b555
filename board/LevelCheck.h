#pragma once
#include <optional>
#include <string>
#include <vector>

#include "foundation/LevelData.h"
#include "foundation/Point.h"

namespace quillow {

// A level's data, checked once and made safe to play: lists have their full length, kinds are known, pieces are whole.
// Whoever loads, builds or edits levels asks here.
class LevelCheck {
public:
    static constexpr int maxSide = 9;  // Cells.

    explicit LevelCheck(const LevelData& level);

    int width = 0, height = 0;
    int touchLimit = 0;
    std::vector<LayerInfo> layers;  // Of cell (x, y) at y + x * height.
    std::vector<BlockInfo> blocks;
    std::vector<MissionInfo> missions;
    std::vector<SpawnInfo> spawnRules;
    std::vector<int> rates;
    int cascade = 0;

    std::vector<std::string> problems;  // One line each, with the cell: "level 12, cell [3,4]: ..."

private:
    void ReadCells();
    void CheckLayer(LayerInfo& layer, Point p);
    void CheckBlock(BlockInfo& block, Point p);
    void CheckPieces();
    void CheckCovers();
    void ReadMissions();
    void ReadSpawnRules();
    void ReadRates();

    bool IsOnBoard(Point p) const;
    bool IsCell(Point p) const;  // No hole.
    BlockInfo* Block(Point p);
    const LayerInfo* Layer(Point p) const;

    // Reports a number that is out of bounds, and takes the nearest that isn't.
    void Limit(int& number, const char* field, int least, int greatest, std::optional<Point> cell = {});
    void LimitColor(BlockColor& color, const char* field, std::optional<Point> cell = {});
    void Report(const std::string& text, std::optional<Point> cell = {});

    const LevelData& level;
};

}  // namespace quillow
