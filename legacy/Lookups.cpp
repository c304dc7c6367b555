/*
 * Answers most questions by walking the tree below a node: the search by name goes depth first,
 * and the bounds grow a rectangle around the world corners of what they find. GetBound starts from
 * the pictures' bounds, adds the touch areas and then makes the result relative to the node.
 */
#include "legacy/Lookups.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/BoxCollider.h"
#include "foundation/TextExtension.h"

namespace quillow::legacy {
namespace {

constexpr float bannerPart = 5 / 64.0f;  // Of the view's height.

void Include(Rectangle& bounds, const Node& node, Rectangle own)
{
    // Each corner is converted on its own, because a turned node can make any of them the
    // outermost.
    for (const Vector2 corner : own.Corners()) bounds.Include(node.ToWorld(corner).XY());
}

}  // namespace

Node* FindInChildren(Node& node, const std::string& name)
{
    if (node.name == name) return &node;
    // An inactive child hides its whole branch, but the node the search starts from is not tested.
    for (const auto& child : node.Children())
        if (Node* found = child->IsActiveSelf() ? FindInChildren(*child, name) : nullptr) return found;
    return nullptr;
}

Rectangle GetRenderBound(const Node& node)
{
    // Starting as a point at the node's place means that this place is always included, and that a
    // node without pictures gets an empty rectangle there.
    Rectangle bounds{node.Position().XY(), node.Position().XY()};
    for (const auto* renderer : node.FindAllInChildren<SpriteRenderer>())
        if (const SpriteRef& sprite = renderer->GetSprite()) {
            const Vector2 corner = sprite->pivot * renderer->Size() * -1;
            Include(bounds, renderer->GetNode(), {corner, corner + renderer->Size()});
        }
    for (const auto* renderer : node.FindAllInChildren<MeshRenderer>())
        Include(bounds, renderer->GetNode(), renderer->mesh.Bounds());
    return bounds;
}

Rectangle GetBound(const Node& node)
{
    Rectangle bounds = GetRenderBound(node);
    for (const auto* box : node.FindAllInChildren<BoxCollider>()) {
        const Vector2 center = box->center.XY(), half = box->size.XY() * 0.5f;
        Include(bounds, box->GetNode(), {center - half, center + half});
    }
    const Vector2 place = node.Position().XY();
    return {bounds.min - place, bounds.max - place};
}

void BlockBanner(Node& node)
{
    auto* found = node.Find<BoxCollider>();
    BoxCollider& box = found ? *found : node.Add<BoxCollider>();
    const Vector2 view = Camera::ViewSize(Camera::Of(node));
    box.size = {view.x, view.y * bannerPart, 0.1f};
    // With a view 64 high the band is 5 high and its centre lies at -29.5, so it reaches from -32,
    // the bottom edge, to -27. This takes the node to be in the middle of the view.
    box.center = {0, -view.y / 2 * (1 - bannerPart), 1};
    box.SetEnabled(true);
}

bool SupportsFastBlur()
{
    return ToLower(Screen::graphicsDevice).find("adreno") == std::string::npos;
}

}  // namespace quillow::legacy
