/*
 * Checks colour packing, the merging of pictures into a grid, and trimming. Small textures are
 * filled with plain colours, then single pixels at the edges of cells are read back; rows count
 * from the bottom.
 */
#include <doctest/doctest.h>

#include "foundation/TextureTool.h"

using namespace quillow;

namespace {

const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1}, none{0, 0, 0, 0};

}  // namespace

TEST_CASE("a colour is a number and back")
{
    // The bytes are alpha, red, green, blue, so 0x10 becomes a blue of 16 / 255.
    const Color color = TextureTool::UIntToColor(0x80FF0010);
    CHECK(color == Color{1, 0, 16 / 255.0f, 128 / 255.0f});
    CHECK(TextureTool::ColorToUInt(color) == 0x80FF0010);
}

TEST_CASE("pictures fill a grid from the upper left cell on")
{
    // Two columns in 101 pixels are 50 wide each; the odd column 100 and the fourth cell, which
    // has no picture, are cleared.
    Texture grid(101, 100);
    grid.Fill(red);
    TextureTool::MergeTexture2D(
        grid,
        {TextureTool::CreateDummyTexture(10, 10, red), TextureTool::CreateDummyTexture(3, 7, green),
         TextureTool::CreateDummyTexture(10, 10, blue)},
        2, 2);
    CHECK(grid.GetPixel(0, 99) == red);
    CHECK(grid.GetPixel(49, 50) == red);
    CHECK(grid.GetPixel(50, 50) == green);
    CHECK(grid.GetPixel(99, 99) == green);
    CHECK(grid.GetPixel(0, 0) == blue);
    CHECK(grid.GetPixel(50, 49) == none);
    CHECK(grid.GetPixel(100, 99) == none);
}

TEST_CASE("a trimmed picture holds what is seen")
{
    Texture texture(9, 9);
    // A picture without a visible pixel gives no result.
    CHECK_FALSE(TextureTool::Trim(texture));
    texture.SetPixel(3, 5, red);
    texture.SetPixel(4, 7, blue);
    const auto trimmed = TextureTool::Trim(texture);
    // Visible pixels span x 3 to 4 and y 5 to 7, so (4, 7) moves to (1, 2).
    CHECK(trimmed->Width() == 2);
    CHECK(trimmed->Height() == 3);
    CHECK(trimmed->GetPixel(0, 0) == red);
    CHECK(trimmed->GetPixel(1, 2) == blue);
    TextureTool::ConvertToNonTransparent(*trimmed);
    CHECK(trimmed->GetPixel(1, 0) == Color{0, 0, 0, 1});
}
