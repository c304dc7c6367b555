/*
 * Works on pictures pixel by pixel and turns colours into 32-bit numbers and back. No state is
 * kept between calls: some functions write into the texture they are given, others return a new
 * one. Row 0 is the bottom row, which is why the merge counts its cells downwards.
 */
#include "foundation/TextureTool.h"

#include <algorithm>
#include <cmath>

namespace quillow {

std::shared_ptr<Texture> TextureTool::CreateDummyTexture(int width, int height, Color color)
{
    auto texture = std::make_shared<Texture>(width, height);
    texture->Fill(color);
    return texture;
}

void TextureTool::MergeTexture2D(Texture& target, const std::vector<std::shared_ptr<Texture>>& textures, int xCount,
                                 int yCount)
{
    target.Fill({0, 0, 0, 0});
    // Whole pixels only: a target 100 wide with 3 columns has cells of 33, and its last pixel
    // column stays clear. Neither count may be zero.
    const int width = target.Width() / xCount, height = target.Height() / yCount;
    const int count = std::min(int(textures.size()), xCount * yCount);
    for (int i = 0; i < count; ++i) {
        const Texture& source = *textures[i];
        // In a grid of 3 by 2, picture 4 lands in column 1 of the lower row, whose bottom is 0.
        const int left = width * (i % xCount), bottom = height * (yCount - 1 - i / xCount);
        // Each cell pixel takes one source pixel without blending: from a source 64 wide in a cell
        // of 32, x = 5 reads column 10.
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                target.SetPixel(left + x, bottom + y,
                                source.GetPixel(x * source.Width() / width, y * source.Height() / height));
    }
}

void TextureTool::ConvertToNonTransparent(Texture& texture)
{
    for (int y = 0; y < texture.Height(); ++y)
        for (int x = 0; x < texture.Width(); ++x) {
            Color color = texture.GetPixel(x, y);
            color.a = 1;
            texture.SetPixel(x, y, color);
        }
}

std::shared_ptr<Texture> TextureTool::Trim(const Texture& texture)
{
    // The bounds begin inside out, so that the first visible pixel sets all four. If there is
    // none, `right` stays -1.
    int left = texture.Width(), right = -1, bottom = texture.Height(), top = -1;
    for (int y = 0; y < texture.Height(); ++y)
        for (int x = 0; x < texture.Width(); ++x) {
            if (texture.GetPixel(x, y).a <= 0) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            bottom = std::min(bottom, y);
            top = std::max(top, y);
        }
    return right < 0 ? nullptr : texture.CopyBlock(left, bottom, right - left + 1, top - bottom + 1);
}

Color TextureTool::UIntToColor(uint32_t color)
{
    const auto part = [&](int shift) { return float(color >> shift & 255) / 255; };
    return {part(16), part(8), part(0), part(24)};
}

uint32_t TextureTool::ColorToUInt(Color color)
{
    // Alpha is widened before the shift, since a value from 128 up would otherwise reach the sign
    // bit of an int.
    return uint32_t(ToByte(color.a)) << 24 | ToByte(color.r) << 16 | ToByte(color.g) << 8 | ToByte(color.b);
}

}  // namespace quillow
