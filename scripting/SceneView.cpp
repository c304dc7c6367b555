/*
 * Answers what can be seen, where it is and what it says by walking the node tree anew on each
 * call, without keeping anything between calls. Search, listing and the joining of children's
 * areas pass over branches that IsVisible turns down. Areas start in a node's own coordinates and
 * become pixels through the camera that belongs to that node.
 */
#include "scripting/SceneView.h"

#include <fmt/format.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/TouchArea.h"
#include "engine/scene/Node.h"
#include "engine/ui/Label.h"

namespace quillow {
namespace {

bool HasLook(const Node& node)
{
    return node.Find<Drawable>() || node.Find<TouchArea>();
}

// The object's own area, in its own coordinates.
std::optional<Rectangle> OwnArea(const Node& node)
{
    const auto around = [](Vector2 center, Vector2 size) {
        return Rectangle{center - size * 0.5f, center + size * 0.5f};
    };
    // The first source that exists wins: the layout rectangle, then the collider, then the
    // sprite's size around its middle. With none of them, Bounds turns to the children.
    if (node.Rect()) return node.Rect()->Rect();
    if (const auto* box = node.Find<BoxCollider>()) return around(box->center.XY(), {box->size.x, box->size.y});
    if (const auto* picture = node.Find<SpriteRenderer>()) return around({}, picture->Size());
    return {};
}

void Join(std::optional<Rectangle>& area, const Rectangle& other)
{
    // Starts from the first rectangle, as an empty one at the origin would stretch each result to
    // that corner.
    if (!area) area = other;
    area->Include(other.min);
    area->Include(other.max);
}

Node* FindBelow(Node& node, std::string_view wanted)
{
    for (const auto& child : node.Children()) {
        if (!SceneView::IsVisible(*child)) continue;
        if (child->name == wanted) return child.get();
        // A path may begin at any level, so it is tried from each visible child. A plain name
        // needs no such try, because the comparison above meets it level by level.
        if (Node* at = wanted.find('/') != wanted.npos ? child->FindNode(wanted) : nullptr)
            if (SceneView::IsVisible(*at)) return at;
        if (Node* found = FindBelow(*child, wanted)) return found;
    }
    return nullptr;
}

void Write(const Node& node, int depth, std::string& out)
{
    for (const auto& child : node.Children()) {
        if (!SceneView::IsVisible(*child)) continue;
        // Pads an empty string to the indent: a depth of 2 gives four spaces.
        out += fmt::format("{:{}}{}", "", depth * 2, child->name);
        if (const auto area = SceneView::Bounds(*child))
            out += fmt::format(" [{} {} {} {}]", std::lround(area->min.x), std::lround(area->min.y),
                               std::lround(area->Size().x), std::lround(area->Size().y));
        if (const auto* label = child->Find<Label>()) out += " \"" + label->text + "\"";
        out += '\n';
        Write(*child, depth + 1, out);
    }
}

}  // namespace

bool SceneView::IsVisible(const Node& node)
{
    if (!node.IsActive()) return false;
    if (HasLook(node)) return true;
    return std::any_of(node.Children().begin(), node.Children().end(), [](auto& child) { return IsVisible(*child); });
}

Node* SceneView::Find(std::string_view nameOrPath)
{
    Node& root = Node::Root();
    Node* found = root.FindNode(nameOrPath);
    // The direct lookup may hit a hidden object or the root itself; the slower search then looks
    // for a visible one.
    if (!found || found == &root || !IsVisible(*found)) found = FindBelow(root, nameOrPath);
    if (!found || found->Parent() != &root) return found;
    Node* const inside = FindBelow(*found, nameOrPath);  // A scene may be called as a button in it is.
    return inside ? inside : found;
}

std::string SceneView::TextOf(std::string_view nameOrPath)
{
    const Node* node = Find(nameOrPath);
    const Label* label = node ? node->FindInChildren<Label>() : nullptr;
    return label ? label->text : "";
}

std::optional<Rectangle> SceneView::Bounds(const Node& node)
{
    std::optional<Rectangle> area;
    if (const auto own = OwnArea(node)) {
        // All corners are converted, not just two, so that a turned object still gets an upright
        // rectangle around the whole of it.
        for (const Vector2 corner : own->Corners()) {
            const Vector2 pixel = Camera::WorldToPixel(node.ToWorld(corner).XY(), Camera::Of(node));
            Join(area, {pixel, pixel});
        }
        // An area of its own settles the matter: children that stick out are not counted.
        return area;
    }
    for (const auto& child : node.Children())
        if (IsVisible(*child))
            if (const auto part = Bounds(*child)) Join(area, *part);
    return area;
}

std::string SceneView::Tree()
{
    std::string out;
    Write(Node::Root(), 0, out);
    return out;
}

}  // namespace quillow
