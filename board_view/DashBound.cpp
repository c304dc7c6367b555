/*
 * Builds the mesh of a dashed outline, around board cells or around a rectangle, and scrolls its
 * texture so that the dashes run. Both ways end in Surround, which replaces the drawn mesh and the
 * filled inside together, so that the two match.
 */
#include "board_view/DashBound.h"

#include "board/BlockGrid.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

const Registered<DashBound> registered("DashBound");

constexpr float dashesPerCell = 3;
constexpr int cornerSteps = 6;

}  // namespace

void DashBound::Describe(Fields& fields)
{
    DescribeRepeating(fields);
    fields("round", round);
    fields("lineWidth", lineWidth);
}

void DashBound::SetBlockPositions(const std::vector<Point>& cells)
{
    if (const auto* grid = GetNode().FindInParents<BlockGrid>()) GetNode().SetLocalScale({grid->sizeX, grid->sizeY, 1});
    std::vector<OutlineBuilder::Line> lines = OutlineBuilder::Surround(cells, 0);
    for (auto& line : lines) line = OutlineBuilder::MakeRound(line, round / 100, cornerSteps);
    Surround(lines);
}

void DashBound::SetRect(Rectangle rectangle)
{
    const auto [min, max] = rectangle;
    const Vector2 size = rectangle.Size();
    const OutlineBuilder::Line line{min, {max.x, min.y}, max, {min.x, max.y}, min};
    // At most 49 percent of the shorter side, so that two corners never meet: a size of 2 by 0.1
    // with round 8 gives min(0.16, 0.049) = 0.049.
    const float radius = std::min(size.x * round / 100, std::min(size.x, size.y) * 0.49f);
    // Undoes the cell scale that SetBlockPositions may have left.
    GetNode().SetLocalScale({1, 1, 1});
    Surround({OutlineBuilder::MakeRound(line, radius, cornerSteps)});
}

void DashBound::Surround(const std::vector<OutlineBuilder::Line>& lines)
{
    mesh = {};
    for (const auto& line : lines) mesh.Append(OutlineBuilder::CreateLineMesh(line, lineWidth / 100, dashesPerCell));
    inside = OutlineBuilder::Fill(lines);
}

void DashBound::AnimateTex()
{
    StopAllRoutines();
    StartRoutine(CoAnimateTex());
}

Task<> DashBound::CoAnimateTex()
{
    while (true) {
        // The texture repeats, so the jump from nearly -1 back to 0 each second does not show.
        textureOffset.x = -float(std::fmod(gameTime.Now(), 1));
        co_await NextFrame();
    }
}

}  // namespace quillow
