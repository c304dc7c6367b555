/*
 * Draws one frame in two stages. First it walks the scene from the root, passing down order,
 * alpha, mask and camera, and collects an item for each picture to be seen, while masks gather
 * their shapes. Then it sorts the items, prepares them all and draws them one by one, switching
 * view and mask where an item differs from the last. Items hold plain pointers, so collected
 * drawables must live until the frame is done.
 */
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/CanvasGroup.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Mask.h"
#include "engine/draw/MaskStack.h"
#include "engine/draw/UiCanvas.h"
#include "engine/scene/Node.h"
#include "engine/scene/Routine.h"

namespace quillow {
namespace {

struct Item {
    Drawable* drawable;
    DrawOrder order;
    float alpha;
    int mask;
    bool isOutside;  // Of the mask.
    const Camera* camera;
};

// What an object passes on to those below it.
struct Surroundings {
    DrawOrder order;
    float alpha = 1;
    int mask = MaskStack::none;
    const Camera* camera = nullptr;  // None: the main one.
};

class Collector {
public:
    Collector(std::vector<Item>& items, MaskStack& masks) : items(items), masks(masks) {}

    // The surroundings come by value, so a change here reaches this object and those below, but
    // not its siblings.
    void Add(const Node& node, Surroundings around)
    {
        if (!node.IsActive()) return;
        if (const Camera* own = Camera::OwnOf(node)) {
            around.camera = own;
            around.mask = MaskStack::none;  // Those around it stand in another view.
        }
        const Mask* mask = nullptr;
        if (node.sortingOrder != 0) around.order.sortingOrder = node.sortingOrder;
        // A pass of its own, so that group, canvas and mask count for all pictures of the object,
        // whatever the order of its components.
        for (const auto& component : node.Components()) {
            const bool isCanvas = As<UiCanvas>(*component);
            if (isCanvas && !component->IsEnabled()) return;
            if (!component->IsRunning()) continue;
            if (isCanvas) {
                around.order.isUi = true;
                around.camera = nullptr;
            }
            if (const auto* group = As<CanvasGroup>(*component)) around.alpha *= group->alpha;
            if (const auto* found = As<Mask>(*component)) mask = found;
        }
        const int inner = mask ? masks.Add(node, around.mask) : around.mask;
        for (const auto& component : node.Components())
            if (auto* drawable = component->IsRunning() ? As<Drawable>(*component) : nullptr) {
                if (mask) masks.AddShape(inner, *drawable);
                // The object's own picture is cut by the outer mask only; the inner one begins
                // with the children.
                if (!mask || mask->showsPicture) Add(*drawable, around);
            }
        around.mask = inner;
        for (const auto& child : node.Children()) Add(*child, around);
    }

private:
    void Add(Drawable& drawable, const Surroundings& around)
    {
        if (around.camera && !around.camera->IsRunning()) return;
        const bool isMasked = around.mask != MaskStack::none;
        if (drawable.maskUse == MaskUse::Shape) {
            if (isMasked) masks.AddShape(around.mask, drawable);
            return;
        }
        // Comes after the shapes, so one with alpha 0 still serves its mask.
        if (drawable.color.a * around.alpha <= 0) return;
        // Ignoring leaves out the nearest mask only: inside mask 1 within mask 0, a picture is
        // still cut by 0.
        const int mask = drawable.maskUse == MaskUse::Ignore ? masks.Outer(around.mask) : around.mask;
        items.push_back(
            {&drawable, around.order, around.alpha, mask, drawable.maskUse == MaskUse::Outside, around.camera});
        items.back().order.SetDepth(drawable.GetNode().Position().z);
    }

    std::vector<Item>& items;
    MaskStack& masks;
};

// Brings what a camera shows to where the main one would show it.
void LookThrough(const Camera* camera, Canvas& canvas)
{
    // If the camera shows 0.02 units per pixel and the main one 0.01, zoom is 0.5. The shift then
    // brings the lowest corner of the one view to that of the other.
    canvas.zoom = Camera::WorldPerPixel() / Camera::WorldPerPixel(camera);
    canvas.shift = Camera::View().min - Camera::View(camera).min * canvas.zoom;
}

}  // namespace

void Renderer::DrawScene(Canvas& canvas)
{
    static std::vector<Item> items;  // Kept between frames for its memory.
    items.clear();
    MaskStack masks(canvas);
    Collector(items, masks).Add(Node::Root(), {});
    // Stable, so among equals the order of the walk holds and a parent is drawn before its
    // children.
    std::ranges::stable_sort(items, {}, &Item::order);

    for (const Item& item : items) RunSafely([&] { item.drawable->Prepare(); });
    const Camera* camera = Camera::Main();
    canvas.Begin(Camera::View(), camera ? camera->background : Color{0, 0, 0, 1});
    const Camera* shown = nullptr;
    for (const Item& item : items) {
        if (item.camera != shown) LookThrough(shown = item.camera, canvas);
        masks.Use(item.mask, item.isOutside);
        canvas.alpha = item.alpha;
        item.drawable->DrawSafely(canvas);
    }
    // Leaves the canvas with plain settings for whoever draws on it next.
    LookThrough(nullptr, canvas);
    canvas.alpha = 1;
    canvas.IgnoreMasks();
}

}  // namespace quillow
