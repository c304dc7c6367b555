#pragma once
#include "engine/scene/Component.h"

namespace quillow {

// A busy sign, for screens that wait for something without being covered. It is there a frame after the first `Show`,
// until there were as many of `Hide`.
class LoadingIndicator : public Component {
public:
    static void ShowIndicator(Node& parent);  // In its middle.
    static void HideIndicator();

    void Describe(Fields& fields) override { fields("indicator", indicator); }

private:
    void Created() override;

    Node* indicator = nullptr;  // What turns.
};

// The same for a whole scene, in a place of its own.
struct LoadingIndicatorScene {
    static void ShowIndicator();
    static void HideIndicator();
};

}  // namespace quillow
