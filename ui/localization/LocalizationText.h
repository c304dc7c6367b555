#pragma once
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "engine/scene/Component.h"

namespace quillow {

class Label;

// Gives the label beside it the text, the font and the look of its keys, and follows the player's language.
class LocalizationText : public Component {
public:
    static constexpr const char* none = "__NONE__";  // The label's text is not ours.

    std::string textKey;          // Empty: the object's name.
    std::string fontKey;          // Empty: the name of what the label has at first.
    std::string fontMaterialKey;  // The same.
    bool skipChangeText = false;

    // Shows another text from now on, with the arguments in the places of "{0}", "{1}" and so on.
    void SetText(std::string key, std::vector<std::string> arguments = {});
    Label& GetLabel() const { return *label; }
    void Initialize();  // For authors: takes the keys from what the label shows.

    void Describe(Fields& fields) override;

private:
    void Created() override;
    void Enabled() override;
    void Disabled() override { language.reset(); }
    void ReloadAll();

    Label* label = nullptr;
    std::vector<std::string> arguments;
    std::string shownMaterial;  // Another look since then was chosen by a screen, and stays.
    Subscription language;
};

}  // namespace quillow
