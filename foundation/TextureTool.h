// Pictures and colours made in code.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Texture.h"

namespace quillow {

class TextureTool {
public:
    static std::shared_ptr<Texture> CreateDummyTexture(int width, int height, Color color);

    // Draws pictures into the cells of a grid, from the upper left one on; all else becomes clear.
    static void MergeTexture2D(Texture& target, const std::vector<std::shared_ptr<Texture>>& textures, int xCount,
                               int yCount);
    static void ConvertToNonTransparent(Texture& texture);
    static std::shared_ptr<Texture> Trim(const Texture& texture);  // To the pixels that are seen. None: all are clear.

    static Color UIntToColor(uint32_t color);  // 0xAARRGGBB.
    static uint32_t ColorToUInt(Color color);
};

}  // namespace quillow
