#include "ui/ResourceCaches.h"

#include <map>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "foundation/Configuration.h"

namespace quillow {
namespace {

std::map<std::string, SpriteRef, std::less<>> broughtSprites;
const AtReset reset([] { broughtSprites.clear(); });

std::string LastName(const std::string& sprite)
{
    return sprite.substr(sprite.rfind('/') + 1);
}

template <class Helper, class Scriptable>
bool AddFile(std::string_view resourceName, std::string_view type)
{
    if (!resourceName.ends_with(std::string(type) + ".json")) return false;
    Scriptable scriptable;
    if (Resources::Load(resourceName, scriptable)) Helper::Add(scriptable);
    return true;
}

}  // namespace

SpriteRef SpriteCacheHelper::Get(std::string_view spriteName)
{
    if (const auto found = broughtSprites.find(spriteName); found != broughtSprites.end()) return found->second;
    if (Sprites::Has(spriteName)) return Sprites::Get(spriteName);
    LogInfo("<color=red> CANNOT FIND SPRITE: " + std::string(spriteName) + "</color>");
    return nullptr;
}

void SpriteCacheHelper::Register(const SpriteCacheScriptable& scriptable)
{
    for (const std::string& sprite : scriptable.sprites) broughtSprites[LastName(sprite)] = Sprites::Get(sprite);
}

void SpriteCacheHelper::Unregister(const SpriteCacheScriptable& scriptable)
{
    for (const std::string& sprite : scriptable.sprites) broughtSprites.erase(LastName(sprite));
}

const FontMaterial* MaterialCacheHelper::Get(const std::string& name)
{
    if (FontSet::Shared().HasMaterial(name)) return &FontSet::Shared().GetMaterial(name);
    LogError("<color=red>CANNOT FIND MATERIAL: " + name + "</color>");
    return nullptr;
}

void MaterialCacheHelper::Register(const MaterialCacheScriptable& scriptable)
{
    for (const FontMaterial& material : scriptable.materials) FontSet::Shared().AddMaterial(material);
}

void MaterialCacheHelper::Unregister(const MaterialCacheScriptable& scriptable)
{
    for (const FontMaterial& material : scriptable.materials) FontSet::Shared().RemoveMaterial(material.name);
}

const Font* FontAssetCacheHelper::Get(const std::string& name)
{
    if (FontSet::Shared().HasFont(name)) return FontSet::Shared().GetFont(name);
    LogError("<color=red>CANNOT FIND FONT ASSET: " + name + "</color>");
    return nullptr;
}

void FontAssetCacheHelper::InitializeOnLoad()
{
    const char* const file = "FontAssetCacheScriptable.json";
    if (Configuration::Get("autoLoadFontAsset", true) && Resources::Has(file)) AddResourceByType(file);
}

void FontAssetCacheHelper::Register(const FontAssetCacheScriptable& scriptable)
{
    for (const std::string& name : scriptable.fontAssets) FontSet::Shared().AddFont(name);
}

void FontAssetCacheHelper::Unregister(const FontAssetCacheScriptable& scriptable)
{
    for (const std::string& name : scriptable.fontAssets) FontSet::Shared().RemoveFont(name);
}

bool AddResourceByType(std::string_view resourceName)
{
    return AddFile<SpriteCacheHelper, SpriteCacheScriptable>(resourceName, "SpriteCacheScriptable") ||
           AddFile<MaterialCacheHelper, MaterialCacheScriptable>(resourceName, "MaterialCacheScriptable") ||
           AddFile<FontAssetCacheHelper, FontAssetCacheScriptable>(resourceName, "FontAssetCacheScriptable") ||
           AddFile<SpriteCacheHelper, SpriteCacheScriptable>(resourceName, "SpriteCacheInfo") ||
           AddFile<MaterialCacheHelper, MaterialCacheScriptable>(resourceName, "MaterialCacheInfo") ||
           AddFile<FontAssetCacheHelper, FontCacheInfo>(resourceName, "FontCacheInfo");
}

}  // namespace quillow
