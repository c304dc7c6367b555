/*
 * Copies a level into lists and numbers that keep to their bounds, and writes a line into problems
 * for what it finds wrong. The constructor does it all, and its order matters: the sizes come
 * first because indexing rests on them, then cells, pieces and rates, where an Edit check ends. A
 * Play check goes on to covers, missions, spawn rules and the tutorial. Missions must be read
 * before spawn rules, since they decide whether a marshmallow shuts a column. The LevelData is
 * never changed, but a reference to it is kept, so it must outlive the check.
 */
#include "board/LevelCheck.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/BlockKinds.h"
#include "board/LayerKinds.h"

namespace quillow {
namespace {

constexpr size_t maxMissions = 4;
constexpr int most = 9999;  // Of anything that is counted.

}  // namespace

LevelCheck::LevelCheck(const LevelData& level, Purpose purpose)
    : width(level.width),
      height(level.height),
      touchLimit(level.touchLimit),
      cascade(level.cascade),
      level(level)
{
    // From here on the members width and height are 1 to 16, while level.width and level.height
    // keep what the level says.
    Limit(width, "width", 1, maxSide);
    Limit(height, "height", 1, maxSide);
    Limit(touchLimit, "touchLimit", 1, most);
    Limit(cascade, "cascade", -100, 100);
    ReadCells();
    CheckPieces();
    ReadRates();
    // After an Edit check missions and spawnRules are still empty.
    if (purpose == Purpose::Edit) return;
    // Goes before CheckCovers, so that a cloth cell taken away here is already missing when its
    // neighbours are measured.
    OpenCells();
    CheckCovers();
    OpenPieces();
    ReadMissions();
    ReadSpawnRules();
    CheckTutorial();
}

void LevelCheck::ReadCells()
{
    // A negative side counts as 0, or it would turn into a huge size_t.
    const size_t needed = size_t(std::max(level.width, 0)) * size_t(std::max(level.height, 0));
    if (level.layerInfo.size() < needed) Report("layerInfo has fewer entries than the board has cells");
    if (level.blockInfo.size() < needed) Report("blockInfo has fewer entries than the board has cells");
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            // The level's lists are laid out by its own height, not by the limited one. With a
            // height of 20, column 1 starts at entry 20 there, but at 16 in layers and blocks.
            const size_t index = size_t(y) + size_t(x) * size_t(level.height);
            // An entry that the level lacks becomes a default one. Pushing column by column is
            // what puts cell (x, y) at y + x * height.
            layers.push_back(index < level.layerInfo.size() ? level.layerInfo[index] : LayerInfo());
            blocks.push_back(index < level.blockInfo.size() ? level.blockInfo[index] : BlockInfo());
            CheckLayer(layers.back(), {x, y});
            CheckBlock(blocks.back(), {x, y});
        }
}

void LevelCheck::CheckLayer(LayerInfo& layer, Point p)
{
    if (!LayerKinds::IsKnown(layer.layerType)) {
        Report("unknown layer " + std::to_string(int(layer.layerType)), p);
        layer = {};
    }
    Limit(layer.layerLife, "layerLife", 0, most, p);
    LimitColor(layer.layerColor, "layerColor", p);
}

void LevelCheck::CheckBlock(BlockInfo& block, Point p)
{
    // An empty cell is no fault, whether or not NONE has a row of its own.
    if (!BlockKinds::IsKnown(block) && block.blockType != BlockType::NONE) {
        Report("unknown " + NameOf(block), p);
        block = {};
    }
    const KindRow& kind = BlockKinds::Get(block);
    LimitColor(block.blockColor, "blockColor", p);
    // The bounds of a life come from the block's kind. The parts of a piece are left as they are.
    if (!kind.isPart) Limit(block.blockLife, "blockLife", kind.leastLife, kind.greatestLife, p);
}

// A piece stands there with all its cells or not at all; nothing would ever remove a half one.
void LevelCheck::CheckPieces()
{
    // The cells of the complete pieces found so far. The first pass gathers them from the roots,
    // the second clears whatever belongs to a larger shape and isn't among them.
    std::vector<Point> whole;
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            const BlockInfo& root = *Block({x, y});
            const KindRow& kind = BlockKinds::Get(root);
            if (kind.shape == PieceShape::Single || kind.isPart) continue;
            std::vector<Point> cells;
            for (const Point offset : BlockKinds::OtherCells(root)) cells.push_back({x + offset.x, y + offset.y});
            // IsCell must be asked first, as Block gives null off the board. A cell serves one
            // piece only: if two roots claim the same neighbour, the one met first has it and the
            // other is cleared below.
            const bool isWhole = std::ranges::all_of(cells, [&](Point p) {
                return IsCell(p) && BlockKind(*Block(p)) == kind.neighbor && std::ranges::count(whole, p) == 0;
            });
            // The root's own cell must not be a hole either.
            if (!isWhole || !IsCell({x, y})) continue;
            whole.push_back({x, y});
            whole.insert(whole.end(), cells.begin(), cells.end());
        }
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            BlockInfo& block = *Block({x, y});
            if (BlockKinds::Get(block).shape == PieceShape::Single || std::ranges::count(whole, Point{x, y})) continue;
            Report(NameOf(block) + " without the rest of its piece", Point{x, y});
            block = {};
        }
}

void LevelCheck::CheckCovers()
{
    // Off the board Layer is null, so an edge counts as no cloth.
    const auto isCover = [this](int x, int y) {
        return Layer({x, y}) && Layer({x, y})->layerType == LayerType::FOODCOVER;
    };
    // Each cloth cell needs another beside it and another above or below. A strip of three by one
    // gives three lines, one for each cell. Nothing is changed here.
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y)
            if (isCover(x, y) &&
                !((isCover(x - 1, y) || isCover(x + 1, y)) && (isCover(x, y - 1) || isCover(x, y + 1))))
                Report("a cloth is at least two cells wide and high", Point{x, y});
}

// What nothing would ever open, and nothing falls past.
void LevelCheck::OpenCells()
{
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            // Layer gives only a const pointer, so the cell is taken from the list itself, by the
            // same index.
            LayerInfo& layer = layers[size_t(y + x * height)];
            const bool isEmpty = Block({x, y})->blockType == BlockType::NONE;
            const char* fault = nullptr;
            if (layer.layerType == LayerType::FIX_AROUND_COVER && isEmpty) fault = "a cage with nothing in it";
            if (layer.layerType == LayerType::FOODCOVER && layer.layerColor == BlockColor::RANDOM)
                fault = "a cloth without a colour";
            if (!fault) continue;
            Report(fault, Point{x, y});
            // Only the layer goes; the block in the cell stays.
            layer = {};
        }
}

// Half a piece under a food cover could neither be seen nor hit, and would close its column.
void LevelCheck::OpenPieces()
{
    for (int x = 0; x < width; ++x)
        for (int y = 0; y < height; ++y) {
            const BlockInfo& root = *Block({x, y});
            std::vector<Point> cells{{x, y}};
            for (const Point offset : BlockKinds::OtherCells(root)) cells.push_back({x + offset.x, y + offset.y});
            // Layer is null off the board, so CheckPieces must have cleared the broken pieces
            // before this.
            const auto isCovered = [this](Point p) { return Layer(p)->layerType == LayerType::FOODCOVER; };
            if (std::ranges::none_of(cells, isCovered) || std::ranges::all_of(cells, isCovered)) continue;
            Report(NameOf(root) + " half under a cloth", Point{x, y});
            // The piece stays and the cloth over it goes: of two cells with one covered, that one
            // is opened.
            for (const Point p : cells)
                if (isCovered(p)) layers[size_t(p.y + p.x * height)] = {};
        }
}

void LevelCheck::ReadMissions()
{
    // A copy, so that the limits below don't touch the level.
    for (MissionInfo mission : level.missionInfo) {
        // Unknown missions are left out and don't use up one of the four places. Of six known
        // ones, the last two are dropped with a line each.
        if (!IsKnown(mission)) {
            Report("a mission for the unknown " + NameOf(mission));
        } else if (missions.size() == maxMissions) {
            Report("more than four missions");
        } else {
            Limit(mission.missionCount, "missionCount", 0, most);
            LimitColor(mission.blockColor, "blockColor");
            missions.push_back(mission);
        }
    }
    if (missions.empty()) Report("no mission");
}

void LevelCheck::ReadSpawnRules()
{
    int count = 0;
    for (SpawnInfo rule : level.spawnInfo) {
        // Rules that are dropped count too, so the number stays the rule's place in the level's
        // list.
        const std::string name = "spawn rule " + std::to_string(++count);  // As the editor counts them.
        const BlockInfo block(rule.blockType, rule.detailType, rule.blockLife, rule.blockColor);
        const KindRow& kind = BlockKinds::Get(block);
        // Only a block of a single cell can come by a rule, and the rule is dropped otherwise.
        if (!BlockKinds::IsKnown(block) || kind.shape != PieceShape::Single) {
            const bool isChosen = block.blockType != BlockType::NONE;
            Report(name + (isChosen ? " brings " + NameOf(block) + ", which cannot fall in" : " brings nothing"));
            continue;
        }
        LimitColor(rule.blockColor, "blockColor");
        Limit(rule.blockLife, "blockLife", kind.leastLife, kind.greatestLife);
        for (int* number : {&rule.min, &rule.max, &rule.spawnCount, &rule.interval})
            Limit(*number, "a number of " + name, 0, most);
        ReadColumns(rule, name);
        // ReadColumns may have taken out all columns. Such a rule must not be kept, for an empty
        // list means all columns in the level's data.
        if (!rule.cols.empty()) spawnRules.push_back(rule);
    }
}

// The player would stand before a dark board, and not know why.
void LevelCheck::CheckTutorial()
{
    using enum TutorialModel::TutorialDetailType;
    int count = 0;
    bool isAsPainted = true;  // Until a step lets the player change the board, or take a tool.
    for (const TutorialModel& step : level.tutorial) {
        const std::string name = "tutorial step " + std::to_string(++count);
        const bool isPlayed = step.touchType == TutorialModel::TutorialTouchType::INTERACTION;
        // Once a step belongs to a later turn, the board may differ from the level's data. Then
        // only holes are still looked for, as they don't depend on the blocks.
        isAsPainted = isAsPainted && step.turn == 0;
        const auto shown = step.tutorialType;
        const bool isLayer = shown == LAYERTYPE || shown == LAYERTYPE2;
        if (step.message.empty()) Report(name + " has no message");
        if ((shown == POINT && step.pointArray.empty()) || (shown == ITEM && step.itemIndexArray.empty()) ||
            (shown == BLOCKTYPE && step.blockInfoArray.empty()) || (isLayer && step.layerInfoArray.empty()))
            Report(name + " lights nothing");
        // Points are looked at only in a step that shows points. IsCell comes first again, so that
        // Block isn't null when it is read.
        for (const auto& [x, y] : step.pointArray) {
            if (shown != POINT) break;
            if (!IsCell({x, y}))
                Report(name + " lights a hole", Point{x, y});
            else if (const BlockInfo& block = *Block({x, y}); isPlayed && isAsPainted &&
                                                              block.blockType != BlockType::NORMAL &&
                                                              block.blockType != BlockType::ITEM)
                Report(name + " lights " + NameOf(block) + ", which no tap plays", Point{x, y});
        }
        // Set after the step's own points were checked. Of two played steps in turn 0, the first
        // is checked for tiles and items, the second for holes only.
        isAsPainted = isAsPainted && !isPlayed;
    }
}

// Leaves those into which such a block can fall. A rule that names none has them all.
void LevelCheck::ReadColumns(SpawnInfo& rule, const std::string& name)
{
    const BlockKind block(rule.blockType, rule.detailType);
    const auto isClosed = [&](int column) { return !LetsIn(column, block); };
    // Done before an empty list is filled, so only columns that the rule names are reported. For a
    // rule without any, closed columns drop out silently.
    for (const int column : rule.cols)
        if (isClosed(column)) Report(fmt::format("{}: no {} can fall into column {}", name, NameOf(block), column));
    if (rule.cols.empty())
        for (int x = 0; x < width; ++x) rule.cols.push_back(x);
    std::erase_if(rule.cols, isClosed);
    if (rule.cols.empty()) Report(name + ": no column lets " + NameOf(block) + " in");
}

// New blocks come from above, and a sinker must reach its ground.
bool LevelCheck::LetsIn(int column, BlockKind block) const
{
    // The highest cell that is no hole. A column off the board has none, ends at -1 and lets
    // nothing in.
    int top = height - 1;
    while (top >= 0 && !IsCell({column, top})) --top;
    // With holes in rows 7 and 8 of 9, top is 6: a tile needs only row 6 to be open, a sinker rows
    // 0 to 6.
    return top >= 0 && !IsClosed(column, block.type == BlockType::SINKER ? 0 : top, top);
}

// The column and both rows must be on the board, since Block is read without a null check. With
// firstRow above lastRow there is nothing to close it.
bool LevelCheck::IsClosed(int column, int firstRow, int lastRow) const
{
    for (int y = firstRow; y <= lastRow; ++y)
        if (StaysForEver(*Block({column, y}))) return true;
    return false;
}

// Marshmallows leave when their mission is done.
bool LevelCheck::StaysForEver(BlockKind block) const
{
    constexpr BlockKind marshmallow = BlockBlocker::FIX_NOLIFE_POLYGON_AROUND_COLLECT;
    // Reads missions, so before ReadMissions has run a marshmallow counts as staying. The
    // mission's count plays no part.
    const bool leaves = block == marshmallow && std::ranges::any_of(missions, [&](const MissionInfo& mission) {
                            return mission.missionType == MissionType::PIECE &&
                                   BlockKind(BlockType(mission.type), mission.detailType) == marshmallow;
                        });
    return BlockKinds::Get(block).isSpawner && !leaves;
}

void LevelCheck::ReadRates()
{
    rates = level.rate;
    // A short list is filled up with zeros and a long one is cut. The rate of a colour stands at
    // its number minus one.
    rates.resize(colorCount);
    for (int& rate : rates) Limit(rate, "rate", 0, most);
    if (std::ranges::any_of(rates, [](int rate) { return rate > 0; })) return;
    Report("no colour has a rate");
    // With zeros alone no colour would ever pass Comes, so each gets the same rate.
    std::ranges::fill(rates, 1);
}

bool LevelCheck::IsKnown(const MissionInfo& target)
{
    // The type number means a block or a layer depending on missionType. For a layer the detail is
    // not looked at.
    return (target.missionType == MissionType::PIECE &&
            BlockKinds::IsKnown({BlockType(target.type), target.detailType})) ||
           (target.missionType == MissionType::LAYER && LayerKinds::IsKnown(LayerType(target.type)));
}

std::string LevelCheck::NameOf(const MissionInfo& target)
{
    // The editor's function is asked only about known targets. Others read as numbers, such as
    // "block 3.2" for type 3, detail 2.
    if (editorNameOf && IsKnown(target)) return editorNameOf(target);
    const char* what = target.missionType == MissionType::LAYER ? "layer" : "block";
    return fmt::format("{} {}.{}", what, target.type, target.detailType);
}

std::string LevelCheck::NameOf(BlockKind block)
{
    // Goes by way of a mission for the block, so that both have the same name in all lines.
    return NameOf({.missionType = MissionType::PIECE, .type = int(block.type), .detailType = block.detail});
}

bool LevelCheck::IsOnBoard(Point p) const
{
    return p.x >= 0 && p.x < width && p.y >= 0 && p.y < height;
}

bool LevelCheck::IsCell(Point p) const
{
    // False off the board too, so whoever has asked this may read Block and Layer at the point.
    return Layer(p) && Layer(p)->layerType != LayerType::EMPTY;
}

BlockInfo* LevelCheck::Block(Point p)
{
    // Columns lie one after another: with a height of 9, cell (2, 3) is entry 21.
    return IsOnBoard(p) ? &blocks[size_t(p.y + p.x * height)] : nullptr;
}

const LayerInfo* LevelCheck::Layer(Point p) const
{
    return IsOnBoard(p) ? &layers[size_t(p.y + p.x * height)] : nullptr;
}

void LevelCheck::Limit(int& number, std::string_view field, int least, int greatest, std::optional<Point> cell)
{
    // Both ends are allowed. A width of 20 is reported as "width is 20, not 1 to 16" and becomes
    // 16.
    if (number >= least && number <= greatest) return;
    Report(fmt::format("{} is {}, not {} to {}", field, number, least, greatest), cell);
    number = std::clamp(number, least, greatest);
}

void LevelCheck::LimitColor(BlockColor& color, const char* field, std::optional<Point> cell)
{
    // Checked as an int, since the enum may hold a number that names no colour. Comes relies on
    // this when it takes a colour as an index into rates.
    int number = int(color);
    Limit(number, field, 0, colorCount, cell);
    color = BlockColor(number);
}

std::string LevelCheck::Line(const std::string& text, std::optional<Point> cell) const
{
    const std::string place = cell ? ", cell " + cell->ToString() : "";
    // Stages count from 0 and lines from 1, so stage 11 reads "level 12". It is widened before the
    // addition, so that the greatest int cannot overflow.
    return "level " + std::to_string(int64_t(level.stage) + 1) + place + ": " + text;
}

}  // namespace quillow
