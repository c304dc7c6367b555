/*
 * Works out missions and star scores from a level and lists what keeps it from being finished.
 * AutoMission counts the targets that stand on the board; LevelCheckMission compares the written
 * missions with that count, leaving out those that makers or spawn rules can feed during play.
 * CheckFinished builds on it, while CheckVaild looks at colours and stars alone. The level is
 * never changed: the checks return texts, and an empty list means that nothing was found.
 */
#include "editor/level/LevelRules.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/BlockScore.h"
#include "board/LevelCheck.h"
#include "editor/level/EditPalette.h"
#include "engine/data/EnumName.h"
#include "foundation/Point.h"

namespace quillow {
namespace {

constexpr int tooWide = 12, tooHigh = 10;
constexpr int mostMoves = 99;
constexpr float secondStar = 0.2f, thirdStar = 0.35f;  // Parts of the moves that are left then,
constexpr float pointsOfMove = 2000;                   // and what each is worth.

// Bubbles count as one kind, whatever makes them.
const MissionInfo bubbles{.missionType = MissionType::LAYER, .type = int(LayerType::FIX_MATCH_COVER)};

MissionInfo MissionFor(BlockKind kind)
{
    return {.missionType = MissionType::PIECE, .type = int(kind.type), .detailType = kind.detail};
}

// Leaves out count, life and colour, so blocks of one kind add up to one mission whatever their
// colour.
bool IsSame(const MissionInfo& a, const MissionInfo& b)
{
    return a.missionType == b.missionType && a.type == b.type && a.detailType == b.detailType;
}

bool IsBlockTypeMission(BlockKind kind)
{
    const KindRow& row = BlockKinds::Get(kind);
    return (kind.type == BlockType::BLOCKER || kind.type == BlockType::SINKER) && row.counts != OnHit::Never;
}

// How often a target counts until it is gone.
int MissionCount(const BlockInfo& block)
{
    // A piece of several cells that counts at every hit gives its life and one more: 8 for a
    // blockLife of 7. Anything else gives 1.
    const KindRow& kind = BlockKinds::Get(block);
    return kind.shape != PieceShape::Single && kind.counts == OnHit::Every ? block.blockLife + 1 : 1;
}

bool Holds(const LevelData& level, BlockKind kind)
{
    return std::ranges::any_of(level.blockInfo, [&](const BlockInfo& block) { return BlockKind(block) == kind; });
}

// Some rule brings more of it. Only numbers count: type 1 is a bubble as well as a normal block.
bool IsExistSpawn(const LevelData& level, const MissionInfo& mission)
{
    return std::ranges::any_of(level.spawnInfo, [&](const SpawnInfo& rule) {
        return rule.spawnCount > 0 && int(rule.blockType) == mission.type && rule.detailType == mission.detailType;
    });
}

// Whether what the mission asks for has to stand on the board from the start.
bool IsCheckMissionValid(const LevelData& level, const MissionInfo& mission)
{
    const BlockKind kind(BlockType(mission.type), mission.detailType);
    if (mission.missionType == MissionType::PIECE) {
        if (kind.type == BlockType::NORMAL) return false;
        // With none on the board the mission is checked and fails, whatever the spawn rules say,
        // as this returns before they are asked.
        if (kind == BlockBlocker::FIX_NOLIFE_AROUND_COLLECT || kind == BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT)
            return !Holds(level, kind);  // One gives without end.
        // The box makes more of these during play, so the number at the start proves nothing. The
        // same goes for bubbles and their two makers below.
        if (kind == BlockBlocker::AROUND && Holds(level, BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE)) return false;
    } else if (IsSame(mission, bubbles)) {
        if (Holds(level, BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER) ||
            Holds(level, BlockBlocker::AROUND_SPAWNMULTILAYER))
            return false;
    }
    return !IsExistSpawn(level, mission);
}

// The palette's. All cells of a piece have that of its root.
std::string EditorNameOf(const MissionInfo& target)
{
    if (target.missionType == MissionType::LAYER) return EditPalette::LabelOf(LayerType(target.type));
    BlockKind kind(BlockType(target.type), target.detailType);
    if (kind.type == BlockType::NORMAL) return EditPalette::LabelOf(target.blockColor);
    // Goes from the kind of a side cell to its root: the row whose neighbor is this kind.
    for (const KindRow& row : BlockKinds::All())
        if (!row.isPart && row.shape != PieceShape::Single && row.neighbor == kind) kind = row.kind;
    const std::string label = EditPalette::LabelOf(kind);
    return label.empty() ? EnumName(kind.type) : label;
}
// The variable is there for its initializer, which hands EditorNameOf to LevelCheck at start-up.
[[maybe_unused]] const auto naming = LevelCheck::editorNameOf = EditorNameOf;

// Cells are stored column by column: with a height of 9, index 13 is column 1, row 4.
Point CellOf(const LevelData& level, size_t index)
{
    const int height = std::max(level.height, 1);  // Files may hold anything.
    return {int(index) / height, int(index) % height};
}

// The other three cells are the next in the column and the same two one column on. With a height
// of 9 and the root at 13 these are 14, 22 and 23; a cell past the end of blockInfo counts as
// lacking.
bool HasWholeSinker(const LevelData& level, size_t root)
{
    const auto height = size_t(level.height);
    return std::ranges::all_of(std::array{root + 1, root + height, root + height + 1}, [&](size_t cell) {
        return cell < level.blockInfo.size() && level.blockInfo[cell] == BlockKind(BlockSinker::BIGSINKER_NEIGHBOR);
    });
}

}  // namespace

// Layers come first, then blocks, each in the order in which the board first shows them.
std::vector<MissionInfo> LevelRules::AutoMission(const LevelData& level)
{
    std::vector<MissionInfo> layers, blocks;
    const auto add = [](std::vector<MissionInfo>& all, const MissionInfo& target, int count) {
        auto found = std::ranges::find_if(all, [&](const MissionInfo& known) { return IsSame(known, target); });
        // Takes the iterator from insert, because growing the vector makes the old one invalid.
        if (found == all.end()) found = all.insert(all.end(), target);
        found->missionCount += count;
    };
    for (const LayerInfo& layer : level.layerInfo)
        if (layer.layerType == LayerType::FIX_MATCH_COVER) add(layers, bubbles, 1);
    for (const BlockInfo& block : level.blockInfo) {
        const BlockKind kind = block;
        // Adds 0, so the mission for bubbles is listed even if none stands there yet. There is no
        // else after it: the maker itself can still become a target below.
        if (kind == BlockBlocker::AROUND_SPAWNMULTILAYER) add(layers, bubbles, 0);
        if (kind == BlockBlocker::FIX_NOLIFE_AROUND_SPAWNLAYER) {
            add(layers, bubbles, 1);
        } else if (kind == BlockBlocker::FIX_NOLIFE_AROUND_SPAWNPIECE) {
            add(blocks, MissionFor(BlockBlocker::AROUND), 1);
        } else if (kind == BlockBlocker::AROUND_SWITCHING_CLOSE) {
            // A shut berry counts as an open one, so both states share one mission.
            add(blocks, MissionFor(BlockBlocker::AROUND_SWITCHING_OPEN), 1);
        } else if (IsBlockTypeMission(kind)) {
            MissionInfo target = MissionFor(kind);
            target.blockLife = block.blockLife;
            add(blocks, target, MissionCount(block));
        }
    }
    layers.insert(layers.end(), blocks.begin(), blocks.end());
    return layers;
}

// Sums the points of the written missions and adds a part of the moves for the second and third
// star. With 10000 points and 20 moves this gives 10000, 18000 and 24000.
std::vector<int> LevelRules::AutoStarCount(const LevelData& level)
{
    int points = 0;
    for (const MissionInfo& mission : level.missionInfo) {
        const BlockInfo block(BlockType(mission.type), mission.detailType, 0, mission.blockColor);
        if (mission.missionType == MissionType::PIECE) points += BlockScore::GetScore(block) * mission.missionCount;
        if (mission.missionType == MissionType::LAYER)
            points += BlockScore::GetLayerScore({.layerType = LayerType(mission.type)}) * mission.missionCount;
    }
    const auto moves = float(level.touchLimit);
    return {points, points + int(moves * secondStar * pointsOfMove), points + int(moves * thirdStar * pointsOfMove)};
}

std::vector<std::string> LevelRules::CheckVaild(const LevelData& level)
{
    std::vector<std::string> faults;
    for (size_t i = 0; i < level.blockInfo.size(); ++i) {
        const int color = int(level.blockInfo[i].blockColor);
        // Skips what has no colour of its own. Pieces of the shape Rect hold their direction in
        // blockColor, which would be taken for a colour here.
        if (color < 1 || color > colorCount || BlockKinds::Get(level.blockInfo[i]).shape == PieceShape::Rect) continue;
        // Rates start at colour 1, so colour 3 reads rate[2]. A list too short for the colour
        // counts as a rate of 0.
        if (size_t(color) <= level.rate.size() && level.rate[size_t(color) - 1] > 0) continue;
        faults.push_back(fmt::format("Color Not Vaild: {} is {}, whose rate is 0", CellOf(level, i).ToString(),
                                     EditPalette::LabelOf(BlockColor(color))));
    }
    for (size_t i = 0; i < level.starCondition.size(); ++i)
        if (level.starCondition[i] < 1)
            faults.push_back(fmt::format("Star Not Vaild: star{} is {}", i + 1, level.starCondition[i]));
    return faults;
}

std::vector<std::string> LevelRules::LevelCheckMission(const LevelData& level)
{
    std::vector<std::string> faults;
    auto targets = AutoMission(level);
    // AutoMission doesn't suggest cages, but a mission may ask for them, so they are counted here.
    const auto cages = std::ranges::count(level.layerInfo, LayerType::FIX_AROUND_COVER, &LayerInfo::layerType);
    if (cages > 0)
        targets.push_back(
            {.missionType = MissionType::LAYER, .type = int(LayerType::FIX_AROUND_COVER), .missionCount = int(cages)});
    for (const MissionInfo& mission : level.missionInfo) {
        const bool isOfBoard = mission.missionType == MissionType::PIECE || mission.missionType == MissionType::LAYER;
        if (!isOfBoard || !IsCheckMissionValid(level, mission)) continue;
        const auto found =
            std::ranges::find_if(targets, [&](const MissionInfo& target) { return IsSame(target, mission); });
        const int count = found == targets.end() ? 0 : found->missionCount;
        // More on the board than asked is fine. The test for a lacking target also catches a
        // mission with a count of 0, which the comparison alone would let pass.
        if (found == targets.end() || count < mission.missionCount)
            faults.push_back(fmt::format("Mission Error: {} {}, but the board gives {}", mission.missionCount,
                                         LevelCheck::NameOf(mission), count));
    }
    return faults;
}

std::vector<std::string> LevelRules::CheckFinished(const LevelData& level)
{
    std::vector<std::string> faults = LevelCheckMission(level);
    // 99 moves still pass, 100 don't.
    if (level.touchLimit > mostMoves)
        faults.push_back(fmt::format("Move Error: {}, {} at most", level.touchLimit, mostMoves));
    for (size_t i = 0; i < level.blockInfo.size(); ++i)
        if (level.blockInfo[i] == BlockKind(BlockSinker::SQUARE_ARRIVE) && !HasWholeSinker(level, i))
            faults.push_back("Big Bunny Error: " + CellOf(level, i).ToString());
    return faults;
}

bool LevelRules::IsBeyondStandard(const LevelData& level)
{
    // Reaching either limit is enough: 11 by 9 is within, 12 by 9 is beyond.
    return level.width >= tooWide || level.height >= tooHigh;
}

}  // namespace quillow
