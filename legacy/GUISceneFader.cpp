/*
 * Both fades drive the colour of one black quad, which is built under the root node on first use
 * and shared from then on. Fading in is the same motion as fading out, only towards alpha 0.
 */
#include "legacy/GUISceneFader.h"

#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/Tween.h"

namespace quillow::legacy {
namespace {

constexpr int aboveSpotlight = 30001;       // Sorting order.
constexpr Color firstColor{0, 0, 0, 0.3f};  // Until the first fade.

MeshRenderer& Veil()
{
    static Handle<MeshRenderer> veil;
    if (!veil) {
        Node& node = Node::Root().AddChild("GUISceneFader");
        node.sortingOrder = aboveSpotlight;
        veil = node.Add<MeshRenderer>();
        veil->mesh.AddQuad({{{-0.5f, -0.5f}, {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}});
        veil->color = firstColor;
    }
    const Vector2 view = Camera::ViewSize(), center = Camera::View().Center();
    veil->GetNode().SetPosition({center.x, center.y});
    // The quad measures 1 by 1 around its centre, so the view's size serves as its scale. This
    // runs for every fade, so a view that has moved or changed since the last one is covered too.
    veil->GetNode().SetLocalScale({view.x, view.y, 1});
    return *veil.Get();
}

}  // namespace

void GUISceneFader::FadeIn(float seconds)
{
    FadeOut(seconds, 0);
}

void GUISceneFader::FadeOut(float seconds, float alpha)
{
    FadeTo(Veil(), alpha, seconds);
}

}  // namespace quillow::legacy
