// Boards as pictures: rows from the top, separated by blanks, and one sign for each cell.
#pragma once
#include <map>
#include <string>

#include "board/BlockGrid.h"
#include "board/DudeDadovConstant.h"
#include "board_view/BlockAnimation.h"
#include "engine/data/Random.h"
#include "engine/scene/GameLoop.h"
#include "engine/scene/Node.h"
#include "puzzle/PuzzleCtrl.h"
#include "ui/pools/ObjectPoolManager.h"

namespace quillow {

// Signs: colours B R P Y G O, in a cage b r p y g o; S sinker, Q its large kind with
// q for its other cells, c chocoball, | - rockets, @ bomb, * blue POP;
// # a hole, . an empty cell, _ one under a food cover for reds. Tests add signs for the kinds they are about.
struct BoardFixture {
    struct Cell {
        BlockInfo block;
        LayerInfo layer;
    };

    BoardFixture()
    {
        DudeDadovConstant::Instance() = {};  // Whatever designers have made of it.
        gameRandom.Seed(1);
        Node::Root().AddChild("Pools").Add<ObjectPoolManager>();
        puzzle = &Node::Root().AddChild("Puzzle").Add<PuzzleCtrl>();
        const std::string colors = "BRPYGO";
        for (int i = 0; i < colorCount; ++i) {
            const BlockInfo block = MakeBlock(BlockType::NORMAL, 0, BlockColor(i + 1));
            signs[colors[size_t(i)]] = {block, {}};
            signs[char(std::tolower(colors[size_t(i)]))] = {block, MakeLayer(LayerType::FIX_AROUND_COVER)};
        }
        signs['#'] = {{}, MakeLayer(LayerType::EMPTY)};
        signs['.'] = {};
        signs['_'] = {{}, MakeLayer(LayerType::FOODCOVER)};
        signs['_'].layer.layerColor = BlockColor::RED;
        signs['S'] = {MakeBlock(BlockSinker::ARRIVE), {}};
        signs['Q'] = {MakeBlock(BlockSinker::SQUARE_ARRIVE), {}};
        signs['q'] = {MakeBlock(BlockSinker::BIGSINKER_NEIGHBOR), {}};
        signs['c'] = {MakeBlock(BlockBlocker::AROUND), {}};
        signs['|'] = {MakeBlock(BlockItem::COL), {}};
        signs['-'] = {MakeBlock(BlockItem::ROW), {}};
        signs['@'] = {MakeBlock(BlockItem::BOMB), {}};
        signs['*'] = {MakeBlock(BlockItem::POP, 0, BlockColor::BLUE), {}};
        level.touchLimit = 20;
        level.stage = 9;
        level.rate = {1, 1, 1, 1, 1, 1};
        AddMission(BlockType::NORMAL, 100);
    }

    // From the next level on. Without pictures it is the same board.
    void ShowPictures() { Node::Root().AddChild("Effects").Add<BlockAnimation>().Show(Grid()); }

    static LayerInfo MakeLayer(LayerType type, int life = 0)
    {
        LayerInfo layer;
        layer.layerType = type;
        layer.layerLife = life;
        return layer;
    }

    void AddMission(BlockKind kind, int count, BlockColor color = BlockColor::RANDOM)
    {
        MissionInfo mission;
        mission.missionType = MissionType::PIECE;
        mission.type = int(kind.type);
        mission.detailType = kind.detail;
        mission.blockColor = color;
        mission.missionCount = count;
        level.missionInfo.push_back(mission);
    }

    void Load(const std::string& picture)
    {
        std::vector<std::string> rows{""};
        for (const char sign : picture)
            if (sign == ' ')
                rows.emplace_back();
            else
                rows.back() += sign;
        level.width = int(rows.front().size());
        level.height = int(rows.size());
        level.layerInfo = {};
        level.blockInfo = {};
        for (int x = 0; x < level.width; ++x)
            for (int y = 0; y < level.height; ++y) {
                const Cell& cell = signs.at(rows[size_t(level.height - 1 - y)][size_t(x)]);
                level.layerInfo.push_back(cell.layer);
                level.blockInfo.push_back(cell.block);
            }
        puzzle->LoadLevel(level);
    }

    // The board as it will settle; '?' is what has no sign.
    std::string Picture() const
    {
        std::string picture;
        for (int y = Grid().height - 1; y >= 0; --y) {
            for (int x = 0; x < Grid().width; ++x) picture += SignAt({x, y});
            if (y > 0) picture += ' ';
        }
        return picture;
    }
    char SignAt(Point p) const
    {
        const LayerHandler* layer = Grid().Layer(p);
        if (!layer) return '#';
        const BlockHandler* block = Grid().Block(p);
        const BlockInfo info = block ? block->info : BlockInfo();
        for (const auto& [sign, cell] : signs)
            if (cell.block == info && cell.layer == layer->info) return sign;
        return '?';
    }

    // Crushes the group of a cell, and whom it touches; nothing falls yet.
    void Crush(Point p) const
    {
        const Blocks group = Grid().GetNormalMatchBlock(*Grid().Block(p));
        const Blocks around = Grid().GetAroundMatch(group);
        if (group.size() < 2) return;
        const BlockColor color = group.front()->Color();
        for (const Blocks& hits : {group, around})
            for (BlockHandler* block : hits) puzzle->DestroyBlock(*block, Puzzle::Crush::Shown, color);
    }

    BlockGrid& Grid() const { return puzzle->Grid(); }
    BlockHandler& At(int x, int y) const { return *Grid().Block({x, y}); }

    void Tap(Point p) const
    {
        PointerEvent event;
        if (BlockHandler* block = Grid().Block(p)) block->OnTap(event);
    }

    void Settle() const
    {
        for (int i = 0; i < 1000 && !puzzle->IsSettled(); ++i) GameLoop::Step();
    }

    // Until the player can tap or the level is over.
    void WaitForTap() const
    {
        const auto isOver = [this] { return puzzle->GetOutcome() != PuzzleCtrl::Outcome::Playing; };
        for (int i = 0; i < 5000 && !puzzle->IsWaitingForTap() && !isOver(); ++i) GameLoop::Step();
    }

    std::map<char, Cell> signs;
    LevelData level;
    PuzzleCtrl* puzzle;
};

}  // namespace quillow
