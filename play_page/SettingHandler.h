#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Button;
class Image;
class ItemBar;
class PageHandler;

// The settings inside a level: a column of buttons that unfolds above the gear.
class SettingHandler : public Component {
public:
    void Show();
    void Hide();
    bool IsShowing() const { return isShowing; }
    void ToggleSettingButtonInteractive(bool isOn);

    void Describe(Fields& fields) override;

private:
    void OnClickExit();

    PageHandler* playPage = nullptr;
    ItemBar* itemBar = nullptr;
    Button* settingButton = nullptr;
    Node* root = nullptr;
    Image* curtain = nullptr;
    std::vector<Node*> trSettingIcons;  // From the lowest on.
    bool isShowing = false;
};

}  // namespace quillow
