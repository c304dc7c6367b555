// Pictures, looks of letters and fonts whose names are only known while the game runs. What there is none of gives
// null and a log line, where the engine's own look-ups give something to stand in.
#pragma once
#include <string>
#include <string_view>

#include "engine/draw/Sprites.h"

namespace quillow {

class Font;
struct FontMaterial;

struct SpriteCacheHelper {
    static SpriteRef Get(std::string_view spriteName);
};

struct MaterialCacheHelper {
    static const FontMaterial* Get(const std::string& name);
};

struct FontAssetCacheHelper {
    static const Font* Get(const std::string& name);
};

}  // namespace quillow
