/*
 * Holds the one localization manager, made on first use and dropped at a reset, and answers
 * requests for texts and assets through it. Assets take one more step: the key's text becomes the
 * name looked up in the matching cache.
 */
#include "ui/localization/LocalizationHelper.h"

#include "engine/data/AtReset.h"
#include "ui/ResourceCaches.h"

namespace quillow {

std::unique_ptr<BaseLocalizationManager> LocalizationHelper::manager;
const AtReset LocalizationHelper::reset([] { manager.reset(); });

namespace {

template <class Get>
auto FindAsset(const std::string& key, const Get& get) -> decltype(get(key))
{
    const std::string* text = LocalizationHelper::Manager().FindOrEnglish(key);
    const std::string& name = text ? *text : key;
    // A blank text thus means no asset, and the cache is not asked.
    return name.find_first_not_of(" \t\n") == name.npos ? nullptr : get(name);
}

}  // namespace

void LocalizationHelper::Initialize()
{
    // Stored before it is initialized, so that anything asking for the manager meanwhile gets this
    // one. An earlier manager is destroyed here, and references to it end.
    manager = std::make_unique<LoadAllLocalizationManager>();
    manager->Initialize();
}

BaseLocalizationManager& LocalizationHelper::Manager()
{
    if (!manager) Initialize();
    return *manager;
}

std::string LocalizationHelper::GetString(const std::string& key, const std::vector<std::string>& arguments)
{
    std::string text = Manager().GetString(key);
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        // The search goes on behind the inserted argument, so an argument that itself contains
        // "{0}" is not replaced endlessly.
        for (size_t at = 0; (at = text.find(place, at)) != text.npos; at += arguments[i].size())
            text.replace(at, place.size(), arguments[i]);
    }
    return text;
}

const Font* LocalizationHelper::GetFont(const std::string& key)
{
    return FindAsset(key, FontAssetCacheHelper::Get);
}

const FontMaterial* LocalizationHelper::GetMaterial(const std::string& key)
{
    return FindAsset(key, MaterialCacheHelper::Get);
}

SpriteRef LocalizationHelper::GetSprite(const std::string& key)
{
    return FindAsset(key, SpriteCacheHelper::Get);
}

}  // namespace quillow
