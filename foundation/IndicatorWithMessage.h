#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Label;

// Covers the whole screen and takes all touches while the player has to wait.
class IndicatorWithMessage : public Component {
public:
    static IndicatorWithMessage& Shared();
    static IndicatorWithMessage& Make();  // One of its own, hidden at first. It survives all scenes.

    // With a message: a dark curtain and a busy animation. Without: nothing is seen of it.
    void Show(const std::optional<std::string>& text = {});
    void Hide();

    std::string Text() const;
    void SetText(const std::string& text);

    void Describe(Fields& fields) override;

private:
    void Update() override;

    Image* curtain = nullptr;
    Label* message = nullptr;
    Node* indicator = nullptr;  // The busy animation.
};

}  // namespace quillow
