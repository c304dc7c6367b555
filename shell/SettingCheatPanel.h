#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// What developers find below the settings. Its operations do nothing for players, however they are called.
class SettingCheatPanel : public Component {
public:
    static void ShowSummary();  // How far the player is.

    void Describe(Fields& fields) override;

private:
    void Enabled() override { ShowToggles(); }
    void ShowToggles();
    void OnClickDataSelector();
    Task<> CheatGainAsync(std::string item);

    Label* dataSelector = nullptr;
    Image* testDataSetToggle = nullptr;
    Image* debuggerToggle = nullptr;
};

}  // namespace quillow
