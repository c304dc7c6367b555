#include "ui/ResourceCaches.h"

#include "engine/data/Log.h"
#include "engine/text/FontSet.h"

namespace quillow {

SpriteRef SpriteCacheHelper::Get(std::string_view spriteName)
{
    if (Sprites::Has(spriteName)) return Sprites::Get(spriteName);
    LogInfo("<color=red> CANNOT FIND SPRITE: " + std::string(spriteName) + "</color>");
    return nullptr;
}

const FontMaterial* MaterialCacheHelper::Get(const std::string& name)
{
    if (FontSet::Shared().HasMaterial(name)) return &FontSet::Shared().GetMaterial(name);
    LogError("<color=red>CANNOT FIND MATERIAL: " + name + "</color>");
    return nullptr;
}

const Font* FontAssetCacheHelper::Get(const std::string& name)
{
    if (FontSet::Shared().HasFont(name)) return FontSet::Shared().GetFont(name);
    LogError("<color=red>CANNOT FIND FONT ASSET: " + name + "</color>");
    return nullptr;
}

}  // namespace quillow
