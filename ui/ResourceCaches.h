// Pictures, looks of letters and fonts whose names are only known while the game runs. What there is none of gives
// null and a log line, where the engine's own look-ups give something to stand in.
//
// The game's own are always there. A language or a module can bring more, in a file that ends with the type's name:
// "Localization/Korean.SpriteCacheScriptable.json" is read with the language's texts.
#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/draw/Sprites.h"
#include "engine/scene/Fields.h"
#include "engine/text/FontMaterial.h"

namespace quillow {

class Font;

// Known by their last name: "Korean/title" takes the place of the game's own "title".
struct SpriteCacheScriptable {
    std::vector<std::string> sprites;
    bool operator==(const SpriteCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("sprites", sprites); }
};

struct MaterialCacheScriptable {
    std::vector<FontMaterial> materials;
    bool operator==(const MaterialCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("materials", materials); }
};

struct FontAssetCacheScriptable {
    std::vector<std::string> fontAssets;  // Files of `assets/fonts/`, without ".ttf".
    bool operator==(const FontAssetCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("fontAssets", fontAssets); }
};

// As languages brought their fonts before.
struct FontCacheInfo : FontAssetCacheScriptable {
    void Describe(Fields& fields) { fields("fonts", fontAssets); }
};

template <class Helper, class Scriptable>
class ResourceCache {
public:
    static void Add(const Scriptable& scriptable)
    {
        added.push_back(scriptable);
        Helper::Register(scriptable);
    }
    static void Remove(const Scriptable& scriptable)  // What wasn't added stays.
    {
        const auto known = std::ranges::find(added, scriptable);
        if (known == added.end()) return;
        Helper::Unregister(scriptable);
        added.erase(known);
    }

    // In place of all that was added before. Nothing given changes nothing.
    static void InitializeManually(const std::vector<Scriptable>& scriptables)
    {
        if (scriptables.empty()) return;
        for (const Scriptable& scriptable : std::exchange(added, {})) Helper::Unregister(scriptable);
        for (const Scriptable& scriptable : scriptables) Add(scriptable);
    }

private:
    static inline std::vector<Scriptable> added;
};

class SpriteCacheHelper : public ResourceCache<SpriteCacheHelper, SpriteCacheScriptable> {
public:
    static SpriteRef Get(std::string_view spriteName);

private:
    friend ResourceCache;
    static void Register(const SpriteCacheScriptable& scriptable);
    static void Unregister(const SpriteCacheScriptable& scriptable);
};

class MaterialCacheHelper : public ResourceCache<MaterialCacheHelper, MaterialCacheScriptable> {
public:
    static const FontMaterial* Get(const std::string& name);

private:
    friend ResourceCache;
    static void Register(const MaterialCacheScriptable& scriptable);
    static void Unregister(const MaterialCacheScriptable& scriptable);
};

class FontAssetCacheHelper : public ResourceCache<FontAssetCacheHelper, FontAssetCacheScriptable> {
public:
    static const Font* Get(const std::string& name);
    static void InitializeOnLoad();  // Adds "FontAssetCacheScriptable.json", unless "autoLoadFontAsset" is off.

private:
    friend ResourceCache;
    static void Register(const FontAssetCacheScriptable& scriptable);
    static void Unregister(const FontAssetCacheScriptable& scriptable);
};

// False: it is no file of these types. Older files end with "CacheInfo" in place of "CacheScriptable".
bool AddResourceByType(std::string_view resourceName);

}  // namespace quillow
