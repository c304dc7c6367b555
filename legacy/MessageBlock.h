#pragma once
#include "engine/scene/Component.h"

namespace quillow {
class Camera;
class Label;
}  // namespace quillow

namespace quillow::legacy {

// A message over the view of a camera, with a spinning circle on a darkened plane.
class MessageBlock : public Component {
public:
    Node* circle = nullptr;
    Label* message = nullptr;
    Node* plane = nullptr;
    float fadeTarget = 0.5f;

    std::string Text() const;
    void SetText(const std::string& text);
    void Show(Camera& camera);
    void Hide();
    void SetPlaneColor(Color color);
    void Describe(Fields& fields) override;

private:
    void UpdateScale(const Camera& camera);
};

}  // namespace quillow::legacy
