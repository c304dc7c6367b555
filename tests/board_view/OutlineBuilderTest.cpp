/*
 * Checks the lines drawn around the cells of a board and the meshes made from them. Cells stand on
 * whole numbers and reach 0.5 to each side. Surround turns them into closed lines, MakeRound
 * softens the corners, and then Fill makes the ground between the lines or CreateLineMesh a dashed
 * band along one. The results are judged by geometry, such as areas, bounds and which points lie
 * inside, so the order of triangles doesn't matter.
 */
#include <doctest/doctest.h>

#include <random>
#include <set>

#include "board_view/DashBound.h"
#include "board_view/OutlineBuilder.h"
#include "engine/scene/Node.h"

using namespace quillow;

namespace {

using Line = OutlineBuilder::Line;

// Rows from the top, separated by blanks; # is a cell.
std::vector<Point> Cells(const std::string& picture)
{
    std::vector<Point> cells;
    // There is one row more than there are blanks, so the top row gets y = number of blanks and
    // the bottom row y = 0. In "#. .#" the cells are (0, 1) and (1, 0).
    int x = 0, y = int(std::ranges::count(picture, ' '));
    for (const char sign : picture) {
        if (sign == '#') cells.push_back({x, y});
        ++x;
        // The blank has moved x on as well, so x is reset after the count and the new row begins
        // at 0.
        if (sign == ' ') x = 0, --y;
    }
    return cells;
}

bool IsInside(const std::vector<Line>& lines, Vector2 p)
{
    // Counts how often a ray to the right of p crosses the lines; an odd number means inside. The
    // lines share one flag, so a hole takes away from the part around it. An end at exactly the
    // height of p counts as below, so a shared corner isn't counted twice, and level pieces are
    // skipped before the division by their height of 0.
    bool isInside = false;
    for (const Line& line : lines)
        for (size_t i = 1; i < line.size(); ++i) {
            const Vector2 a = line[i - 1], b = line[i];
            if ((a.y > p.y) != (b.y > p.y) && p.x < Lerp(a.x, b.x, (p.y - a.y) / (b.y - a.y))) isInside = !isInside;
        }
    return isInside;
}

float AreaOf(const Mesh& mesh)
{
    // Adds up the size of each triangle whatever its direction. Overlapping triangles count twice,
    // so the sum shows overlaps as well as gaps.
    float area = 0;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        const auto corner = [&](size_t n) { return mesh.vertices[size_t(mesh.triangles[i + n])]; };
        const Vector2 a = corner(1) - corner(0), b = corner(2) - corner(0);
        area += std::abs(a.x * b.y - a.y * b.x) / 2;
    }
    return area;
}

bool IsNear(Vector2 a, Vector2 b)
{
    return Length(a - b) < 0.0001f;
}

}  // namespace

TEST_CASE("parts, holes and corners give their lines")
{
    struct Case {
        const char* name;
        const char* picture;
        size_t lines;
    };
    // Each part gives one line around it and each hole one more. The island makes three: the frame
    // outside, the frame inside and the island itself. In the last case the middle cell touches
    // the frame at a corner and joins it, which leaves two.
    const Case cases[] = {
        {"one cell", "#", 1},
        {"cells that touch at a corner are one part", "#. .#", 1},
        {"two parts", "#.# #.#", 2},
        {"a bay is no hole", "### #.. ###", 1},
        {"holes that touch at a corner are two", "#### #.## ##.# ####", 3},
        {"an island in a hole", "##### #...# #.#.# #...# #####", 3},
        {"a hole around a cell that touches the others", "##### ##..# #.#.# #...# #####", 2},
    };
    for (const Case& test : cases) {
        CAPTURE(test.name);
        CHECK(OutlineBuilder::Surround(Cells(test.picture), 0.1f).size() == test.lines);
    }
}

TEST_CASE("a ring is surrounded outside and inside")
{
    const auto lines = OutlineBuilder::Surround(Cells("### #.# ###"), 0.06f);
    REQUIRE(lines.size() == 2);
    // The hole's line comes first. Lines keep 0.06 away from the cells, so the outer one grows
    // from -0.5 to -0.56 and the one in the hole shrinks from 0.5 to 0.56.
    const Line &inner = lines[0], &outer = lines[1];
    const auto bounds = [](const Line& line) { return Mesh{.vertices = line, .uv = {}, .triangles = {}}.Bounds(); };
    CHECK(IsNear(bounds(outer).min, {-0.56f, -0.56f}));
    CHECK(IsNear(bounds(outer).max, {2.56f, 2.56f}));
    CHECK(IsNear(bounds(inner).min, {0.56f, 0.56f}));
    CHECK(IsNear(bounds(inner).max, {1.44f, 1.44f}));

    const Line hole = OutlineBuilder::MakeRound(inner, 0.08f, 2);
    // The corner at (0.56, 0.56) gives way to a curve that begins and ends 0.08 from it, at 0.64,
    // with two steps and so one point between them.
    for (const Vector2 point : {Vector2{0.56f, 0.64f}, {0.584f, 0.584f}, {0.64f, 0.56f}})
        CHECK(std::ranges::any_of(hole, [&](Vector2 other) { return IsNear(point, other); }));
}

TEST_CASE("on any board all lines close, keep off the cells and hold the ground between them")
{
    constexpr int size = 9;
    // The seed is fixed, so a board that fails comes up again in the next run.
    std::mt19937 random(7);
    for (int board = 0; board < 300; ++board) {
        std::vector<Point> cells;
        std::set<std::pair<int, int>> known;
        // Between 2 and 9 cells in ten are filled, from scattered islands to boards with a few
        // holes.
        const unsigned density = 2 + random() % 8;
        for (int x = 0; x < size; ++x)
            for (int y = 0; y < size; ++y)
                if (random() % 10 < density) {
                    cells.push_back({x, y});
                    known.insert({x, y});
                }
        auto lines = OutlineBuilder::Surround(cells, 0.12f);
        for (Line& line : lines) {
            line = OutlineBuilder::MakeRound(line, 0.31f, 4);
            REQUIRE(line.front() == line.back());
        }
        int wrong = 0;
        // One row beyond the board on each side, where everything must lie outside.
        for (int x = -1; x <= size; ++x)
            for (int y = -1; y <= size; ++y) {
                const bool isCell = known.contains({x, y});
                // Cells are also tested near their corners, which rounding must not cut off. Empty
                // places are tested in the middle alone: a line may run 0.12 into them, 0.38 from
                // the middle, so their points at 0.4 can rightly be inside.
                for (const Vector2 part : {Vector2{0, 0}, {0.4f, 0.4f}, {-0.4f, 0.4f}, {0.4f, -0.4f}, {-0.4f, -0.4f}})
                    if (isCell || part == Vector2{})
                        wrong += IsInside(lines, Vector2{float(x), float(y)} + part) != isCell;
            }
        CHECK(wrong == 0);
    }
}

TEST_CASE("the ground covers the space between the lines once")
{
    const auto square = [](float from, float to) {
        return Line{{from, from}, {to, from}, {to, to}, {from, to}, {from, from}};
    };
    // The ring between the outer squares has 25 - 9 = 16, and the innermost square adds 1.
    CHECK(AreaOf(OutlineBuilder::Fill({square(0, 5), square(1, 4), square(2, 3)})) == doctest::Approx(17));
    const Line round = OutlineBuilder::MakeRound(square(0, 1), 0.5f, 16);
    CHECK(AreaOf(OutlineBuilder::Fill({round})) == doctest::Approx(3.14159 / 4).epsilon(0.01));
}

TEST_CASE("a line mesh carries whole dashes, its upper edge outside")
{
    const Line line{{0, 0}, {2.3f, 0}, {2.3f, 1.35f}, {0, 1.35f}, {0, 0}};  // 7.3 long
    const Mesh mesh = OutlineBuilder::CreateLineMesh(line, 0.2f, 3);
    // Three dashes a unit make 21.9, and the broken one is dropped.
    CHECK(mesh.uv.back().x == doctest::Approx(21));
    for (size_t i = 0; i < mesh.vertices.size(); ++i) {
        const Vector2 fromMiddle = mesh.vertices[i] - Vector2{1.15f, 0.675f};
        // The line's points are its corners, at x 0 or 2.3, so the distance from the middle along
        // x alone tells the two edges apart.
        const bool isOutside = std::abs(fromMiddle.x) > 1.15f;
        CHECK(mesh.uv[i].y == (isOutside ? 1 : 0));
    }
    using enum OutlineBuilder::LineOffset;
    // The width is laid along the diagonal at a corner: half of 0.2 gives 0.1 * 0.7071 = 0.0707,
    // and with Outer the full width gives 0.1414. Inner leaves the outer edge on the line itself.
    for (const auto& [offset, left] : {std::pair{Centered, -0.0707f}, {Inner, 0.0f}, {Outer, -0.1414f}})
        CHECK(OutlineBuilder::CreateLineMesh(line, 0.2f, 3, offset).Bounds().min.x ==
              doctest::Approx(left).epsilon(0.001));
}

TEST_CASE("the corners of a low frame don't cross")
{
    auto& frame = Node::Root().AddChild("Frame").Add<DashBound>();
    // At a height of 1, two corners share each short side and have 0.5 apiece. The four sides
    // measure 2 * (20 + 1) = 42; rounding shortens that, while corners that ran past each other
    // would add to it.
    frame.SetRect({{-10, -0.5f}, {10, 0.5f}});
    CHECK(frame.mesh.uv.back().x / 3 < 42);  // Dashes of a third: shorter than the four sides.
}
