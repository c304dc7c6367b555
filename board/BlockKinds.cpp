#include "board/BlockKinds.h"

#include <algorithm>

namespace quillow {
namespace {

const KindRow table[] = {
    {.kind = BlockType::NORMAL, .drawsColor = true, .crush = "NormalCrash", .score = &Score::normalBlock},
    {.kind = BlockItem::COL, .view = "ColItem", .crush = "RocketCrash"},
    {.kind = BlockItem::ROW, .view = "RowItem", .crush = "RocketCrash"},
    {.kind = BlockItem::BOMB, .view = "BombItem", .crush = "BombCrash"},
    {.kind = BlockItem::POP, .drawsColor = true, .view = "PopItem"},
    {.kind = BlockSinker::ARRIVE, .takesItems = false, .view = "ArriveSinker", .score = &Score::smallSinker},
    {.kind = BlockSinker::SQUARE_ARRIVE,
     .shape = PieceShape::Square,
     .neighbor = BlockSinker::BIGSINKER_NEIGHBOR,
     .takesItems = false,
     .takesBubble = false,
     .view = "SquareArriveSinker"},
    {.kind = BlockSinker::BIGSINKER_NEIGHBOR,
     .shape = PieceShape::Square,
     .isNeighbor = true,
     .takesItems = false,
     .isFixed = true,
     .takesBubble = false},
    {.kind = BlockBlocker::AROUND, .around = AroundHit::Any, .crush = "ChocoballCrash", .score = &Score::chocoball},
};

// Rows by type and detail, so that a look-up is two steps.
class Index {
public:
    Index()
    {
        for (const KindRow& row : table) {
            auto& details = rows[size_t(row.kind.type)];
            details.resize(std::max(details.size(), size_t(row.kind.detail) + 1));
            details[size_t(row.kind.detail)] = &row;
        }
    }
    const KindRow* Find(BlockKind kind) const
    {
        if (size_t(kind.type) >= rows.size()) return nullptr;
        const auto& details = rows[size_t(kind.type)];
        return size_t(kind.detail) < details.size() ? details[size_t(kind.detail)] : nullptr;
    }

private:
    std::array<std::vector<const KindRow*>, size_t(BlockType::ROCKET) + 1> rows;
};

const KindRow* Find(BlockKind kind)
{
    static const Index index;
    return index.Find(kind);
}

}  // namespace

const KindRow& BlockKinds::Get(BlockKind kind)
{
    static const KindRow otherwise{.kind = BlockType::NONE};
    const KindRow* row = Find(kind);
    return row ? *row : otherwise;
}

bool BlockKinds::IsKnown(BlockKind kind)
{
    return Find(kind);
}

}  // namespace quillow
