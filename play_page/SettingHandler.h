#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Image;
struct OptionsRecord;

// The settings inside a level: a column of buttons that unfolds above the gear.
class SettingHandler : public Component {
public:
    void Show();
    void Hide();
    bool IsShowing() const { return isShowing; }

    void Describe(Fields& fields) override;

private:
    void Toggle(bool OptionsRecord::*choice);
    void SetIcons();

    Node* root = nullptr;
    Image* curtain = nullptr;
    Image* bgm = nullptr;
    Image* sfx = nullptr;
    std::vector<Node*> trSettingIcons;  // From the lowest on.
    bool isShowing = false;
};

}  // namespace quillow
