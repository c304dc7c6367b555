// Pictures, looks of letters, fonts and whole controls whose names are only known while the game runs. What there is
// none of gives null and a log line, where the engine's own look-ups give something to stand in.
//
// The game's own are always there. A language or a module can bring more of all but the controls, in a file that ends
// with the type's name: "Localization/Korean.SpriteCacheScriptable.json" is read with the language's texts.
#pragma once
#include <algorithm>
#include <functional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Routine.h"
#include "engine/text/FontMaterial.h"

namespace quillow {

class Font;
class Template;

// Known by their last name: "Korean/title" takes the place of the game's own "title", and a "Thai/title" that comes
// after it is refused.
struct SpriteCacheScriptable {
    std::vector<std::string> sprites;
    bool operator==(const SpriteCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("sprites", sprites); }
    void Register() const;
    void Unregister() const;
};

struct MaterialCacheScriptable {
    std::vector<FontMaterial> materials;
    bool operator==(const MaterialCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("materials", materials); }
    void Register() const;
    void Unregister() const;
};

struct FontAssetCacheScriptable {
    std::vector<std::string> fontAssets;  // Files of `assets/fonts/`, without ".ttf".
    bool operator==(const FontAssetCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("fontAssets", fontAssets); }
    void Register() const;
    void Unregister() const;
};

// As languages brought their fonts before.
struct FontCacheInfo : FontAssetCacheScriptable {
    void Describe(Fields& fields) { fields("fonts", fontAssets); }
};

// Templates of controls, known by their last name like pictures: "Korean/GreenButton" stands for "GreenButton".
struct GUIStyleCacheScriptable {
    std::vector<std::string> guiStyles;
    bool operator==(const GUIStyleCacheScriptable&) const = default;
    void Describe(Fields& fields) { fields("guiStyles", guiStyles); }
    void Register() const;
    void Unregister() const;
};

template <class Scriptable>
class ResourceCache {
public:
    static void Add(const Scriptable& scriptable)
    {
        added.push_back(scriptable);
        scriptable.Register();
    }
    static void Remove(const Scriptable& scriptable)  // What wasn't added stays.
    {
        const auto known = std::ranges::find(added, scriptable);
        if (known == added.end()) return;
        scriptable.Unregister();
        added.erase(known);
    }

    // In place of all that was added before. Nothing given changes nothing.
    static void InitializeManually(const std::vector<Scriptable>& scriptables)
    {
        if (!scriptables.empty()) Replace(scriptables);
    }

protected:
    static void Replace(const std::vector<Scriptable>& scriptables)
    {
        for (const Scriptable& scriptable : std::exchange(added, {})) scriptable.Unregister();
        for (const Scriptable& scriptable : scriptables) Add(scriptable);
    }

private:
    static inline std::vector<Scriptable> added;
};

struct SpriteCacheHelper : ResourceCache<SpriteCacheScriptable> {
    static SpriteRef Get(std::string_view spriteName);
};

struct MaterialCacheHelper : ResourceCache<MaterialCacheScriptable> {
    static const FontMaterial* Get(const std::string& name);
};

struct FontAssetCacheHelper : ResourceCache<FontAssetCacheScriptable> {
    static const Font* Get(const std::string& name);
    static void InitializeManually(const std::vector<FontAssetCacheScriptable>& scriptables) { Replace(scriptables); }
    static void InitializeOnLoad();  // Adds "FontAssetCacheScriptable.json", unless "autoLoadFontAsset" is off.
};

struct GUIStyleCacheHelper : ResourceCache<GUIStyleCacheScriptable> {
    static const Template* Get(const std::string& name);
};

struct ResourcesCacheHelper {
    // Takes pictures, looks of letters and controls from the files that have only the type's name, such as
    // "SpriteCacheScriptable.json": one a frame when somebody wants to know how far it is, else all at once.
    static Task<> InitializeAsync(std::function<void(float part)> progress = {});
};

// False: it is no file of these types. Older files end with "CacheInfo" in place of "CacheScriptable".
bool AddResourceByType(std::string_view resourceName);

}  // namespace quillow
