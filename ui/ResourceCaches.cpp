/*
 * Finds sprites, font materials, fonts and control templates by name, and lets files add to them
 * or replace them. A file is read into a struct, which `ResourceCache` remembers and registers;
 * unregistering undoes that. Sprites and styles go into two maps from last name to whole name,
 * which the look-ups ask first, while materials and fonts go straight into the shared `FontSet`.
 */
#include "ui/ResourceCaches.h"

#include <map>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"
#include "engine/text/FontSet.h"
#include "foundation/Configuration.h"

namespace quillow {
namespace {

using WholeNames = std::map<std::string, std::string, std::less<>>;  // By the last one.
// Shared by all look-ups and emptied at a reset. They hold names only; the pictures and templates
// themselves stay with the engine.
WholeNames broughtSprites, broughtStyles;
const AtReset atReset([] {
    broughtSprites.clear();
    broughtStyles.clear();
});

// "Korean/title" gives "title". Without a slash `rfind` gives `npos`, and adding 1 wraps it to 0,
// so the whole name is kept.
std::string LastName(const std::string& name)
{
    return name.substr(name.rfind('/') + 1);
}

// The first to bring a last name keeps it. The same whole name again is accepted silently; a
// different one is logged and ignored.
void Bring(WholeNames& brought, const std::string& name)
{
    const auto [known, isNew] = brought.try_emplace(LastName(name), name);
    if (!isNew && known->second != name) LogError(name + " has the name of " + known->second + ", which stays");
}

// The whole name is compared as well, because a refused name is also taken back: when "Thai/title"
// goes, "Korean/title" must stay.
void TakeBack(WholeNames& brought, const std::string& name)
{
    const auto known = brought.find(LastName(name));
    if (known != brought.end() && known->second == name) brought.erase(known);
}

// A file that is absent or can't be read leaves in place what was added before; one that loads
// replaces all of it.
template <class Scriptable>
void InitializeFrom(std::string_view resourceName)
{
    Scriptable scriptable;
    if (Resources::Has(resourceName) && Resources::Load(resourceName, scriptable))
        ResourceCache<Scriptable>::InitializeManually({scriptable});
}

// `File` may derive from `Scriptable` when a file uses other field names; just the base part is
// kept. The result says whether the name fits the type, so it is true even if loading fails.
template <class Scriptable, class File = Scriptable>
bool AddFile(std::string_view resourceName, std::string_view type)
{
    if (!resourceName.ends_with(std::string(type) + ".json")) return false;
    File file;
    if (Resources::Load(resourceName, file)) ResourceCache<Scriptable>::Add(file);
    return true;
}

}  // namespace

SpriteRef SpriteCacheHelper::Get(std::string_view spriteName)
{
    // The keys are last names, so asking for "title" may give "Korean/title". Asking for
    // "Korean/title" itself finds no key and goes on to the engine's sprites.
    if (const auto found = broughtSprites.find(spriteName); found != broughtSprites.end())
        return Sprites::Get(found->second);
    if (Sprites::Has(spriteName)) return Sprites::Get(spriteName);
    LogInfo("<color=red> CANNOT FIND SPRITE: " + std::string(spriteName) + "</color>");
    return nullptr;
}

void SpriteCacheScriptable::Register() const
{
    for (const std::string& sprite : sprites) Bring(broughtSprites, sprite);
}

void SpriteCacheScriptable::Unregister() const
{
    for (const std::string& sprite : sprites) TakeBack(broughtSprites, sprite);
}

const FontMaterial* MaterialCacheHelper::Get(const std::string& name)
{
    if (FontSet::Shared().HasMaterial(name)) return &FontSet::Shared().GetMaterial(name);
    LogError("<color=red>CANNOT FIND MATERIAL: " + name + "</color>");
    return nullptr;
}

// Materials have no map of last names: they are added to the shared set as they are.
void MaterialCacheScriptable::Register() const
{
    for (const FontMaterial& material : materials) FontSet::Shared().AddMaterial(material);
}

void MaterialCacheScriptable::Unregister() const
{
    for (const FontMaterial& material : materials) FontSet::Shared().RemoveMaterial(material);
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
    // Goes through `Add`, so these fonts join those that are there already and don't replace them.
    if (Configuration::Get("autoLoadFontAsset", true) && Resources::Has(file)) AddResourceByType(file);
}

void FontAssetCacheScriptable::Register() const
{
    for (const std::string& name : fontAssets) FontSet::Shared().AddFont(name);
}

void FontAssetCacheScriptable::Unregister() const
{
    for (const std::string& name : fontAssets) FontSet::Shared().RemoveFont(name);
}

const Template* GUIStyleCacheHelper::Get(const std::string& name)
{
    const auto brought = broughtStyles.find(name);
    // A brought style is chosen before anyone asks whether its template exists, so the game's own
    // of that name is not tried after it.
    const std::string& style = brought == broughtStyles.end() ? name : brought->second;
    if (Resources::HasTemplate(style)) return &Resources::GetTemplate(style);
    LogError("<color=red>CANNOT FIND GUISTYLE: " + name + "</color>");
    return nullptr;
}

void GUIStyleCacheScriptable::Register() const
{
    for (const std::string& style : guiStyles) Bring(broughtStyles, style);
}

void GUIStyleCacheScriptable::Unregister() const
{
    for (const std::string& style : guiStyles) TakeBack(broughtStyles, style);
}

// `progress` is taken by value because it must last over several frames. Without it nothing is
// awaited, and all three files are read in one go. Fonts are not among them; `InitializeOnLoad`
// brings those.
Task<> ResourcesCacheHelper::InitializeAsync(std::function<void(float part)> progress)
{
    InitializeFrom<SpriteCacheScriptable>("SpriteCacheScriptable.json");
    if (progress) {
        progress(0.33f);
        co_await NextFrame();
    }
    InitializeFrom<MaterialCacheScriptable>("MaterialCacheScriptable.json");
    if (progress) {
        progress(0.66f);
        co_await NextFrame();
    }
    InitializeFrom<GUIStyleCacheScriptable>("GUIStyleCacheScriptable.json");
    // The last report comes in the same frame as the last file, with no wait after it.
    if (progress) progress(1);
}

bool AddResourceByType(std::string_view resourceName)
{
    // The first ending that fits stops the search. "Korean.FontCacheInfo.json" fails five times
    // and is then read as `FontCacheInfo`, whose list is called "fonts". Files of
    // `GUIStyleCacheScriptable` are not tried here and give false.
    return AddFile<SpriteCacheScriptable>(resourceName, "SpriteCacheScriptable") ||
           AddFile<MaterialCacheScriptable>(resourceName, "MaterialCacheScriptable") ||
           AddFile<FontAssetCacheScriptable>(resourceName, "FontAssetCacheScriptable") ||
           AddFile<SpriteCacheScriptable>(resourceName, "SpriteCacheInfo") ||
           AddFile<MaterialCacheScriptable>(resourceName, "MaterialCacheInfo") ||
           AddFile<FontAssetCacheScriptable, FontCacheInfo>(resourceName, "FontCacheInfo");
}

}  // namespace quillow
