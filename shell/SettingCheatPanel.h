#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// What developers find below the settings. Its operations do nothing for players, however they are called.
class SettingCheatPanel : public Component {
public:
    static void ShowSummary();  // How far the player is.
    // Gives coins or a life, and flies them from there into their counter. A life without room goes into the inbox.
    static Task<> CheatGainAsync(std::string item, int count, Vector3 start);

    void Describe(Fields& fields) override;

private:
    void Enabled() override { ShowToggles(); }
    void ShowToggles();
    void OnClickDataSelector();

    Label* dataSelector = nullptr;
    Image* testDataSetToggle = nullptr;
    Image* debuggerToggle = nullptr;
};

}  // namespace quillow
