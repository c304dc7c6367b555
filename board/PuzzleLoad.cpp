// A level's data becomes a board.
#include <algorithm>

#include "board/BlockGrid.h"
#include "board/LevelCheck.h"
#include "board/Puzzle.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Node.h"
#include "foundation/Sequences.h"

namespace quillow {
namespace {

constexpr int firstStageWithItems = 2;
constexpr int easiestStep = 8;   // From here on colours change.
constexpr size_t itemGroup = 5;  // A hard level begins without groups of that size.
constexpr int colorTries = 100;

// Only steps 2 to 4 can be hard, each more likely than the one before: step 3 takes the threshold
// 40 and is hard when the draw is above it.
bool DrawHardMode(int hardStep)
{
    constexpr int least = 2, thresholds[] = {70, 40, 10};
    if (hardStep < least || hardStep >= least + int(std::size(thresholds))) return false;
    return gameRandom.Between(0, 100) > thresholds[hardStep - least];
}

// The most frequent colours come twice as often: two of four or more, one of three.
void MakeEasier(std::vector<int>& rates)
{
    std::vector<int> sorted = rates;
    std::ranges::sort(sorted, std::greater());
    const auto count = std::ranges::count_if(rates, [](int rate) { return rate > 0; });
    // The sorted copy keeps the old rates. With 30, 30, 20 and 10, one 30 becomes 60, and the
    // second round finds only the other 30, so no colour is doubled twice.
    for (int i = 0; i < std::min(int(count) - 2, 2); ++i) {
        std::vector<size_t> places;
        for (size_t color = 0; color < rates.size(); ++color)
            if (rates[color] == sorted[size_t(i)]) places.push_back(color);
        if (!places.empty()) rates[PickRandom(places, gameRandom)] *= 2;
    }
}

}  // namespace

void Puzzle::LoadLevel(const LevelData& level, PlayerSteps steps)
{
    // Routines of the board before would otherwise go on changing the new one.
    StopAllRoutines();
    const LevelCheck data(level);
    for (const std::string& problem : data.problems) LogError(problem);
    // Only the address is kept, so the level data must outlive the play. BuildBoard already reads
    // it.
    currentLevel = &level;
    grid->stage = level.stage;
    scoreInfo = {};
    touchLimit = data.touchLimit;
    lastAct = gameTime.Now();
    cloudCount = 1;
    isClearBlocker = isTouched = false;
    spawnRules = data.spawnRules;
    spawnIntervals.clear();
    for (const SpawnInfo& rule : spawnRules) spawnIntervals.push_back(rule.interval);
    BuildBoard(data, steps);
    // Missions of an earlier, longer level may remain in the array, but Missions() ends at this
    // count.
    missionCount = data.missions.size();
    for (size_t i = 0; i < missionCount; ++i) missions[i].Init(data.missions[i]);
}

void Puzzle::BuildBoard(const LevelCheck& data, PlayerSteps steps)
{
    grid->width = data.width;
    grid->height = data.height;
    grid->Init(currentLevel->stage < firstStageWithItems ? BlockGrid::Items::None : BlockGrid::Items::FromGroups);
    grid->rates = data.rates;
    grid->cascade = data.cascade;
    if (steps.easy >= easiestStep && grid->cascade == 0) MakeEasier(grid->rates);

    const Points cells = grid->AllCells();
    // Layers and blocks are listed in the order of AllCells, so one index means the same cell in
    // all three.
    for (size_t i = 0; i < cells.size(); ++i) grid->CreateLayer(cells[i], data.layers[i]);
    const auto colorCount = std::ranges::count_if(grid->rates, [](int rate) { return rate > 0; });
    const bool isHard = steps.isHardMode.value_or(DrawHardMode(steps.hard)) && colorCount >= 3;
    const auto isDrawn = [&](size_t i) { return isHard && data.blocks[i] == MakeBlock(BlockType::NORMAL); };
    // Each cell is filled in just one of the two passes, the drawn pieces first.
    for (size_t i = 0; i < cells.size(); ++i)
        if (isDrawn(i)) CreateInSmallGroup(cells[i], data.blocks[i]);
    for (size_t i = 0; i < cells.size(); ++i)
        if (!isDrawn(i)) grid->CreateBlock(cells[i], data.blocks[i]);
    grid->Join();
    grid->SetBlockState();
    CenterBoard(cells);
}

// The group is measured among the blocks placed so far: four are fine, five mean another draw.
// After the last try the block stays as it is, so a board with few choices can't hang the loading.
void Puzzle::CreateInSmallGroup(Point p, const BlockInfo& info)
{
    for (int i = 0; i < colorTries; ++i) {
        const BlockHandler* block = grid->CreateBlock(p, info);
        if (!block || grid->GetNormalMatchBlock(*block).size() < itemGroup) return;
    }
}

void Puzzle::CenterBoard(const Points& cells)
{
    Point least{grid->width, grid->height}, greatest;
    for (const Point p : cells) {
        // Cells without a layer don't widen the board.
        if (!grid->Layer(p)) continue;
        least = {std::min(least.x, p.x), std::min(least.y, p.y)};
        greatest = {std::max(greatest.x, p.x), std::max(greatest.y, p.y)};
    }
    // In a grid 9 wide whose layers fill columns 0 to 6, (9 - 1 - 6 - 0) / 2 moves the board by
    // one cell. With columns 1 to 7 it stays.
    grid->GetNode().SetLocalPosition({grid->sizeX * float(grid->width - 1 - greatest.x - least.x) / 2,
                                      grid->sizeY * float(grid->height - 1 - greatest.y - least.y) / 2});
}

}  // namespace quillow
