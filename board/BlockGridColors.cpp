// Which colour a new block gets.
#include <algorithm>
#include <cmath>
#include <numeric>

#include "board/BlockGrid.h"
#include "engine/data/Random.h"

namespace quillow {
namespace {

constexpr int greatestWeight = 100;  // Of a colour that its neighbours have changed.

}  // namespace

// Looks around the place where a block that comes into this column will end.
std::vector<BlockColor> BlockGrid::GetAroundColors(Point p) const
{
    // Ends at the lowest cell of the column that holds no block.
    int row = 0;
    while (row < height && Block({p.x, row})) ++row;
    // A full column has no such cell, so the block is taken to stay at its own.
    if (row == height) row = p.y;
    std::vector<BlockColor> colors;
    for (const Point around : {Point{p.x, row - 1}, {p.x - 1, row}, {p.x + 1, row}}) {
        const BlockHandler* block = Block(around);
        if (!block || block->Color() == BlockColor::RANDOM) continue;
        // A colour is listed once however many neighbours have it, so its weight changes only
        // once.
        if (std::ranges::count(colors, block->Color()) == 0) colors.push_back(block->Color());
    }
    return colors;
}

std::vector<int> BlockGrid::ColorWeights(Point p) const
{
    // Index i stands for BlockColor(i + 1), here and in the methods below.
    std::vector<int> weights = rates;
    const std::vector<BlockColor> around = cascade != 0 ? GetAroundColors(p) : std::vector<BlockColor>();
    if (around.empty()) return weights;
    for (size_t i = 0; i < weights.size(); ++i) {
        // The lower bound of 1 below would otherwise bring back a colour that the level leaves
        // out.
        if (weights[i] == 0) continue;
        const int percent = GetCascadeRate(std::ranges::count(around, BlockColor(i + 1)) > 0);
        // With weight 25 and 10 percent the change is 2.5, rounded to 2, and the weight becomes
        // 27.
        const double change = std::nearbyint(percent * weights[i] / 100.0);  // Halves go to the even number.
        weights[i] = std::clamp(weights[i] + int(change), 1, greatestWeight);
    }
    return weights;
}

BlockColor BlockGrid::DrawColor(const BlockHandler& block, OwnColor own) const
{
    std::vector<int> weights = ColorWeights(block.point);
    if (own == OwnColor::Excluded && block.Color() != BlockColor::RANDOM) weights[size_t(block.Color()) - 1] = 0;
    // With weights 20, 30 and 50 a draw of 45 leaves 25, then -5, so the second colour is taken.
    // If all are 0, the draw is 1, nothing brings it down and the block keeps its colour.
    int drawn = gameRandom.Between(1, std::max(1, std::accumulate(weights.begin(), weights.end(), 0)));
    for (size_t i = 0; i < weights.size(); ++i)
        if ((drawn -= weights[i]) <= 0) return BlockColor(i + 1);
    return block.Color();
}

BlockColor BlockGrid::NextColor(BlockColor color) const
{
    // Index size_t(color) already belongs to the colour after the given one. The search doesn't
    // wrap round.
    for (size_t i = size_t(color); i < rates.size(); ++i)
        if (rates[i] != 0) return BlockColor(i + 1);
    return BlockColor::BLUE;
}

}  // namespace quillow
