#pragma once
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
    std::vector<LayerInfo> layers;  // Of cell (x, y) at y + x * height.
    std::vector<BlockInfo> blocks;
    std::vector<MissionInfo> missions;
    std::vector<SpawnInfo> spawnRules;
    std::vector<int> rates;

    std::vector<std::string> problems;  // One line each, with the cell: "level 12, cell [3,4]: ..."

private:
    void ReadSize();
    void ReadCells();
    void CheckBlock(Point p);
    void CheckPieces();
    void CheckCovers();
    void ReadMissions();
    void ReadSpawnRules();
    void ReadRates();

    bool IsCell(Point p) const;
    BlockInfo* Block(Point p);
    const LayerInfo* Layer(Point p) const;
    void Report(const std::string& text) { problems.push_back(name + ": " + text); }
    void Report(Point p, const std::string& text) { problems.push_back(name + ", cell " + p.ToString() + ": " + text); }

    const LevelData& level;
    std::string name;
};

}  // namespace quillow
