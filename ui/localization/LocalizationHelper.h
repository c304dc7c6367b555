#pragma once
#include <memory>

#include "engine/draw/Sprites.h"
#include "ui/localization/LocalizationManager.h"

namespace quillow {

struct AtReset;
class Font;
struct FontMaterial;

// What players read, by key, in their language. Fonts, looks of letters and pictures may have a key, too: its text then
// is the name of the one to use. Without a row in the tables such a key is itself the name.
class LocalizationHelper {
public:
    static void Initialize();  // Reads the tables anew; happens by itself before the first text.
    static BaseLocalizationManager& Manager();

    // In the text "{0}" stands for the first argument, "{1}" for the second.
    static std::string GetString(const std::string& key, const std::vector<std::string>& arguments = {});

    // None for a blank name, or, with a log line, for one that is not known.
    static const Font* GetFont(const std::string& key);
    static const FontMaterial* GetMaterial(const std::string& key);
    static SpriteRef GetSprite(const std::string& key);

private:
    static std::unique_ptr<BaseLocalizationManager> manager;
    static const AtReset reset;
};

}  // namespace quillow
