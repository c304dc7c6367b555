#include "board/LevelCheck.h"

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/LayerKinds.h"

namespace quillow {
namespace {

constexpr size_t maxMissions = 4;

std::string NameOf(const BlockInfo& block)
{
    return "block " + std::to_string(block.blockType) + "." + std::to_string(block.detailType);
}

}  // namespace

LevelCheck::LevelCheck(const LevelData& level) : level(level), name("level " + std::to_string(level.stage + 1))
{
    ReadSize();
    ReadCells();
    CheckPieces();
    CheckCovers();
    ReadMissions();
    ReadSpawnRules();
    ReadRates();
}

void LevelCheck::ReadSize()
{
    width = std::clamp(level.width, 1, maxSide);
    height = std::clamp(level.height, 1, maxSide);
    if (width == level.width && height == level.height) return;
    Report("a board of " + std::to_string(level.width) + " x " + std::to_string(level.height) + " cells");
}

void LevelCheck::ReadCells()
{
    const size_t needed = size_t(std::max(level.width, 0)) * size_t(std::max(level.height, 0));
    if (level.layerInfo.size() < needed) Report("layerInfo has fewer entries than the board has cells");
    if (level.blockInfo.size() < needed) Report("blockInfo has fewer entries than the board has cells");
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            const size_t index = size_t(y + x * level.height);
            layers.push_back(index < level.layerInfo.size() ? level.layerInfo[index] : LayerInfo());
            blocks.push_back(index < level.blockInfo.size() ? level.blockInfo[index] : BlockInfo());
            if (!LayerKinds::IsKnown(layers.back().layerType)) {
                Report({x, y}, "unknown layer " + std::to_string(layers.back().layerType));
                layers.back() = {};
            }
            CheckBlock({x, y});
        }
}

void LevelCheck::CheckBlock(Point p)
{
    BlockInfo& block = *Block(p);
    if (block.blockType == int(BlockType::NONE)) return;
    if (!BlockKinds::IsKnown(block)) {
        Report(p, "unknown " + NameOf(block));
        block = {};
        return;
    }
    if (block.blockColor < 0 || block.blockColor > colorCount) {
        Report(p, NameOf(block) + " of unknown colour " + std::to_string(block.blockColor));
        block.blockColor = 0;
    }
    const KindRow& kind = BlockKinds::Get(block);
    const int life = std::clamp(block.blockLife, kind.leastLife, kind.greatestLife);
    if (kind.isNeighbor || life == block.blockLife) return;
    Report(p, NameOf(block) + " with life " + std::to_string(block.blockLife));
    block.blockLife = life;
}

// A piece stands there with all its cells or not at all; nothing would ever remove a half one.
void LevelCheck::CheckPieces()
{
    std::vector<Point> whole;
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            const BlockInfo& root = *Block({x, y});
            const KindRow& kind = BlockKinds::Get(root);
            if (kind.shape == PieceShape::Single || kind.isNeighbor) continue;
            std::vector<Point> cells;
            for (const Point offset : BlockKinds::OtherCells(root)) cells.push_back({x + offset.x, y + offset.y});
            const bool isWhole = std::ranges::all_of(cells, [&](Point p) {
                return IsCell(p) && BlockKind(*Block(p)) == kind.neighbor && std::ranges::count(whole, p) == 0;
            });
            if (!isWhole || !IsCell({x, y})) continue;
            whole.push_back({x, y});
            whole.insert(whole.end(), cells.begin(), cells.end());
        }
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            BlockInfo& block = *Block({x, y});
            if (BlockKinds::Get(block).shape == PieceShape::Single || std::ranges::count(whole, Point{x, y})) continue;
            Report({x, y}, NameOf(block) + " without the rest of its piece");
            block = {};
        }
}

void LevelCheck::CheckCovers()
{
    const auto isCover = [this](int x, int y) {
        return Layer({x, y}) && Layer({x, y})->layerType == int(LayerType::FOODCOVER);
    };
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y)
            if (isCover(x, y) &&
                !((isCover(x - 1, y) || isCover(x + 1, y)) && (isCover(x, y - 1) || isCover(x, y + 1))))
                Report({x, y}, "a food cover is only one cell wide");
}

void LevelCheck::ReadMissions()
{
    for (const MissionInfo& mission : level.missionInfo) {
        const bool isPiece = mission.missionType == int(MissionType::PIECE);
        const bool isLayer = mission.missionType == int(MissionType::LAYER);
        const bool isKnown = (isPiece && BlockKinds::IsKnown({BlockType(mission.type), mission.detailType})) ||
                             (isLayer && LayerKinds::IsKnown(mission.type));
        if (!isKnown)
            Report("an unknown mission " + std::to_string(mission.missionType) + "." + std::to_string(mission.type) +
                   "." + std::to_string(mission.detailType));
        else if (missions.size() == maxMissions)
            Report("more than four missions");
        else
            missions.push_back(mission);
    }
    if (missions.empty()) Report("no mission");
}

void LevelCheck::ReadSpawnRules()
{
    for (const SpawnInfo& rule : level.spawnInfo) {
        const BlockInfo block(rule.blockType, rule.detailType, rule.blockLife, rule.blockColor);
        if (BlockKinds::IsKnown(block) && BlockKinds::Get(block).shape == PieceShape::Single)
            spawnRules.push_back(rule);
        else
            Report("a spawn rule for " + NameOf(block) + ", which cannot fall in");
    }
}

void LevelCheck::ReadRates()
{
    rates = level.rate;
    rates.resize(colorCount);
    for (int& rate : rates) rate = std::max(rate, 0);
    if (std::ranges::any_of(rates, [](int rate) { return rate > 0; })) return;
    Report("no colour has a rate");
    std::ranges::fill(rates, 1);
}

bool LevelCheck::IsCell(Point p) const
{
    return Layer(p) && Layer(p)->layerType != int(LayerType::EMPTY);
}

BlockInfo* LevelCheck::Block(Point p)
{
    const bool isOnBoard = p.x >= 0 && p.x < width && p.y >= 0 && p.y < height;
    return isOnBoard ? &blocks[size_t(p.y + p.x * height)] : nullptr;
}

const LayerInfo* LevelCheck::Layer(Point p) const
{
    const bool isOnBoard = p.x >= 0 && p.x < width && p.y >= 0 && p.y < height;
    return isOnBoard ? &layers[size_t(p.y + p.x * height)] : nullptr;
}

}  // namespace quillow
