/*
 * Feeds points to a CustomLineRenderer and reads back the ribbon it builds, two vertices a point,
 * the one on the right of the line's direction first. Count, positions and widths are set
 * beforehand and are looked for in the mesh after UpdateMesh.
 */
#include <doctest/doctest.h>

#include "board_view/CustomLineRenderer.h"

using namespace quillow;

namespace {

void CheckPoint(Vector2 found, Vector2 expected)
{
    CHECK(found.x == doctest::Approx(expected.x).epsilon(0.001));
    CHECK(found.y == doctest::Approx(expected.y).epsilon(0.001));
}

}  // namespace

TEST_CASE("a ribbon keeps its width between bends, and its texture repeats a whole number of times")
{
    CustomLineRenderer line;
    line.SetVertexCount(3);
    line.SetPosition(1, {2, 0});
    line.SetPosition(2, {2, 2});
    line.SetPosition(3, {9, 9});  // There is none.
    line.SetScale(1);
    line.UpdateMesh();
    // At the bend the half width of 0.5 lies on the diagonal, 0.5 * 0.7071 = 0.3536 along x and y
    // from (2, 0).
    const Vector2 expected[] = {{0, -0.5f}, {0, 0.5f}, {2.3536f, -0.3536f}, {1.6464f, 0.3536f}, {2.5f, 2}, {1.5f, 2}};
    REQUIRE(line.mesh.vertices.size() == 6);
    for (size_t i = 0; i < 6; ++i) CheckPoint(line.mesh.vertices[i], expected[i]);
    for (size_t i = 0; i < 6; ++i) CheckPoint(line.mesh.uv[i], {float(i / 2 * 2), float(i % 2)});
    CHECK(line.mesh.triangles == std::vector{0, 1, 2, 1, 2, 3, 2, 3, 4, 3, 4, 5});

    line.SetVertexCount(2);
    // The length is rounded to the nearest whole number, 2.5 going up to 3, and a line without
    // length must still give 0.
    for (const auto& [length, repeats] : {std::pair{2.4f, 2.0f}, {2.5f, 3.0f}, {0.0f, 0.0f}}) {
        line.SetPosition(1, {length, 0});
        line.UpdateMesh();
        CHECK(line.mesh.uv.back().x == doctest::Approx(repeats));
    }
}

TEST_CASE("a ribbon's width changes evenly, and its points are limited")
{
    CustomLineRenderer line;
    line.SetVertexCount(5);
    for (int i = 0; i < 5; ++i) line.SetPosition(i, {float(i), 0});
    line.SetWidths(1, 3);
    line.UpdateMesh();
    // The half width grows from 0.5 to 1.5 over four sections, so by 0.25 a point.
    for (size_t i = 0; i < 5; ++i) CHECK(line.mesh.vertices[i * 2 + 1].y == doctest::Approx(0.5f + 0.25f * float(i)));
    line.SetVertexCount(40000);
    line.UpdateMesh();
    // Of the 40000 points 32767 are kept, with two vertices each.
    CHECK(line.mesh.vertices.size() == 65534);
    line.SetVertexCount(-1);
    line.UpdateMesh();
    CHECK(line.mesh.triangles.empty());
}
