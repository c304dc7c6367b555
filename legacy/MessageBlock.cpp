/*
 * Hangs the block under the camera it is shown for, so that it goes along with the view, and sizes
 * its parts from that view. Showing fades the plane in and starts the circle; hiding fades the
 * plane out and then switches off the whole block. The three parts have to be set before these
 * calls.
 */
#include "legacy/MessageBlock.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Label.h"
#include "legacy/Fades.h"

namespace quillow::legacy {
namespace {

constexpr float fadeSeconds = 0.3f;
constexpr int turns = 28;                                    // In a minute.
constexpr float textScale = 0.022500057f, textDrop = 0.15f;  // Parts of the view's width.

const Registered<MessageBlock> registered("MessageBlock");

}  // namespace

std::string MessageBlock::Text() const
{
    return message->text;
}

void MessageBlock::SetText(const std::string& text)
{
    message->text = text;
}

void MessageBlock::Show(Camera& camera)
{
    GetNode().SetParent(camera.GetNode(), Keep::LocalPlace);
    GetNode().SetActive(true);
    FadeIn(*plane, fadeSeconds, fadeTarget);
    Round(*circle, turns, 60, false);
    GetNode().SetLocalPosition({0, 0, 1});
    UpdateScale(camera);
}

void MessageBlock::Hide()
{
    // Only the plane's picture goes with the fade. The circle and the text stay until the callback
    // switches off the block they belong to.
    FadeOut(*plane, fadeSeconds, Gone::Picture, [this] { GetNode().SetActive(false); });
}

void MessageBlock::SetPlaneColor(Color color)
{
    if (auto* picture = plane->Find<Drawable>()) picture->color = color;
}

void MessageBlock::UpdateScale(const Camera& camera)
{
    // Everything but the plane's height follows the width: a view 10 wide puts the text 1.5 below
    // the middle at a scale of about 0.225. Only Show calls this, so a later change of the view
    // counts from the next Show.
    const Vector2 view = Camera::ViewSize(&camera);
    circle->SetLocalScale({view.x, view.x, view.x});
    message->GetNode().SetLocalScale(Vector3{1, 1, 1} * (view.x * textScale));
    message->GetNode().SetLocalPosition({0, -view.x * textDrop, 1});
    plane->SetLocalScale({view.x, view.y, 1});
}

void MessageBlock::Describe(Fields& fields)
{
    fields("circle", circle);
    fields("message", message);
    fields("plane", plane);
}

}  // namespace quillow::legacy
