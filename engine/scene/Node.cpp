/*
 * Keeps the scene tree: nodes own their children and components, and the code here moves,
 * switches, places and destroys them. Two facts are cached in each node and pushed downwards:
 * whether it is active, by UpdateActive, and whether its place is stale, by PlaceChanged; World
 * then recomputes a place on demand, asking upwards. A change of parent must be followed by both.
 * Hooks may change the tree while it is being worked on, so components waiting for a hook are held
 * by handles, and removed objects go to GameLoop::Bury instead of being deleted on the spot.
 */
#include "engine/scene/Node.h"

#include "engine/data/FieldVisitor.h"
#include "engine/data/Log.h"
#include "engine/scene/GameLoop.h"

namespace quillow {
namespace {

// The turned and scaled axes of an object, seen straight from the front.
void SetAxes(Placement& place, Vector3 rotation, Vector3 scale)
{
    // Turns around z first, then x, then y, and drops the depth. 90 degrees around z give right
    // (0, 1) and up (-1, 0); 180 around y give right (-1, 0) and up (0, 1), a mirror image.
    const float cx = std::cos(rotation.x * radiansPerDegree), sx = std::sin(rotation.x * radiansPerDegree);
    const float cy = std::cos(rotation.y * radiansPerDegree), sy = std::sin(rotation.y * radiansPerDegree);
    const float cz = std::cos(rotation.z * radiansPerDegree), sz = std::sin(rotation.z * radiansPerDegree);
    place.right = Vector2{cy * cz + sy * sx * sz, cx * sz} * scale.x;
    place.up = Vector2{sy * sx * cz - cy * sz, cx * cz} * scale.y;
    place.depthScale = scale.z;
}

// As seen from the front, in degrees.
float TurnOf(const Placement& place)
{
    return std::atan2(place.right.y, place.right.x) / radiansPerDegree;
}

// Width and height; that of a mirrored object is negative.
Vector2 SizeOf(const Placement& place)
{
    // The sign of the cross product tells a mirror image. Right (-1, 0) and up (0, 1) give -1, so
    // a flip from left to right reads as a turn of 180 degrees with negative height.
    const float area = place.right.x * place.up.y - place.right.y * place.up.x;
    return {Length(place.right), std::copysign(Length(place.up), area)};
}

}  // namespace

Node::Node(std::string name) : name(std::move(name)) {}

Node::~Node() = default;

Node& Node::Root()
{
    // Never destroyed: the program may end with a full scene, when much that its components use is gone already.
    static Node& root = *new Node("Root");
    // Set by hand, because UpdateActive counts a node without a parent as inactive.
    root.isActive = true;
    return root;
}

Node& Node::AddChild(std::string childName)
{
    return AddChild(std::make_unique<Node>(std::move(childName)));
}

Node& Node::AddChild(std::unique_ptr<Node> child)
{
    // Refers to the node, not to its slot, so it stays valid when a hook adds siblings and the
    // vector moves.
    Node& added = *children.emplace_back(std::move(child));
    added.parent = this;
    added.PlaceChanged();
    added.UpdateActive();
    return added;
}

std::unique_ptr<Node> Node::Detach()
{
    // A node without a parent has no owner here to be taken from, so DestroyNow on it, or a second
    // time, does nothing.
    if (!parent) return nullptr;
    auto& siblings = parent->children;
    const auto own = siblings.begin() + SiblingIndex();
    auto taken = std::move(*own);
    siblings.erase(own);
    // Cleared only after SiblingIndex has used it, but before UpdateActive, which then finds no
    // active parent and switches the subtree off.
    parent = nullptr;
    PlaceChanged();
    UpdateActive();
    // Taken by a hook out of a tree that is being switched off, it would never get its turn.
    for (Component* component : FindAllInChildren<Component>(Inactive::Include))
        RunSafely([&] { component->Run(false); });
    return taken;
}

void Node::SetParent(Node& newParent, Keep keep)
{
    // The node needs a parent already, and the new one must not lie below it, or the subtree would
    // own itself. Past this line the two child lists differ, so the push_back cannot invalidate
    // `own`.
    if (parent == &newParent) return;
    const Placement before = World();
    auto& siblings = parent->children;
    const auto own = siblings.begin() + SiblingIndex();
    newParent.children.push_back(std::move(*own));
    siblings.erase(own);
    parent = &newParent;
    PlaceChanged();
    if (keep == Keep::WorldPlace) {
        // Corrects the local values by the difference seen in the world. At 30 degrees under a new
        // parent turned by 90 it shows 120, so -90 is added and -60 remains; under a parent of
        // scale 2, scale 1 becomes 0.5. A size of 0 cannot be divided by and keeps its scale.
        const Vector2 now = SizeOf(World()), wanted = SizeOf(before);
        const float turn = TurnOf(before) - TurnOf(World());
        const bool isParentMirrored = SizeOf(parent->World()).y < 0;  // Then turns run the other way.
        SetLocalRotation({rotation.x, rotation.y, rotation.z + (isParentMirrored ? -turn : turn)});
        SetLocalScale({now.x != 0 ? scale.x * wanted.x / now.x : scale.x,
                       now.y != 0 ? scale.y * wanted.y / now.y : scale.y, scale.z});
        SetPosition(before.origin);
    }
    UpdateActive();
}

void Node::SetSiblingIndex(int index)
{
    auto& siblings = parent->children;
    // Of A, B, C, D, moving A to 2 gives B, C, A, D, and moving D to 1 gives A, D, B, C. An index
    // out of range lands at the nearer end.
    const int from = SiblingIndex(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to) std::rotate(siblings.begin() + from, siblings.begin() + from + 1, siblings.begin() + to + 1);
    if (from > to) std::rotate(siblings.begin() + to, siblings.begin() + from, siblings.begin() + from + 1);
}

int Node::SiblingIndex() const
{
    const auto& siblings = parent->children;
    return int(std::find_if(siblings.begin(), siblings.end(), [&](auto& node) { return node.get() == this; }) -
               siblings.begin());
}

Node* Node::FindNode(std::string_view path)
{
    if (path.empty()) return this;
    const size_t slash = path.find('/');
    for (const auto& child : children)
        if (child->name == path.substr(0, slash)) {
            // Siblings may share a name: if the first "Panel" has no "Close" below it, the search
            // goes on with the next "Panel".
            Node* found = slash == path.npos ? child.get() : child->FindNode(path.substr(slash + 1));
            if (found) return found;
        }
    return nullptr;
}

std::string Node::PathFrom(const Node& ancestor) const
{
    // The ancestor's own name is left out, so FindNode on it takes the result. If `ancestor` is
    // not above this node, the path starts below the topmost node instead.
    if (this == &ancestor || !parent) return {};
    const std::string start = parent->PathFrom(ancestor);
    return start.empty() ? name : start + "/" + name;
}

void Node::Destroy()
{
    GameLoop::DestroyLater(*this);
}

void Node::DestroyNow()
{
    std::unique_ptr<Node> own = Detach();
    if (!own) return;
    // Handles must still work in the Destroyed hooks, so Renew comes after them; the memory stays
    // until the graves are emptied.
    NotifyDestroyed();
    Renew();
    GameLoop::Bury(std::move(own));
}

void Node::NotifyDestroyed()
{
    for (const auto& component : components)
        if (component->wasCreated) RunSafely([&] { component->Destroyed(); });
    for (const auto& child : children) child->NotifyDestroyed();
}

void Node::SetActive(bool on)
{
    if (isActiveSelf == on) return;
    isActiveSelf = on;
    UpdateActive();
}

// All objects below are switched first, then the hooks run, so that a hook sees the tree as it will be.
void Node::UpdateActive()
{
    const bool parentActive = parent && parent->isActive;
    // Switching a node on below an inactive parent changes only its own switch; the hooks wait
    // until the parent becomes active.
    if (isActive == (isActiveSelf && parentActive)) return;
    std::vector<Handle<Component>> changed;
    changed.reserve(8 * components.size());  // Most often enough for all below it, too.
    CollectChanged(parentActive, changed);
    const auto each = [&](auto&& action) {
        for (const auto& handle : changed)
            if (Component* component = handle.Get()) RunSafely([&] { action(*component); });
    };
    // Everything in the subtree is created before anything runs. The active state is read again
    // since an earlier hook may have changed it, and `wasCreated` is set first so that a nested
    // switch cannot create twice.
    each([](Component& component) {
        if (!component.node->isActive || component.wasCreated) return;
        component.wasCreated = true;
        component.Created();
    });
    each([](Component& component) { component.Run(component.isEnabled && component.node->isActive); });
}

void Node::CollectChanged(bool parentActive, std::vector<Handle<Component>>& changed)
{
    const bool now = isActiveSelf && parentActive;
    // Stops at a branch whose state stays the same, such as a child that is itself switched off.
    if (now == isActive) return;
    isActive = now;
    for (const auto& component : components) changed.emplace_back(*component);
    for (const auto& child : children) child->CollectChanged(now, changed);
}

Vector3 Node::LocalPosition() const
{
    return rect ? Vector3(rect->AnchorPoint() + rect->AnchoredPosition(), position.z) : position;
}

void Node::SetLocalPosition(Vector3 value)
{
    // Comes before the comparison, because with a rectangle the x and y in `position` may be out
    // of date; only z is read from there. With the anchor point at 50, a wanted 70 becomes an
    // anchored position of 20.
    if (rect) rect->SetAnchoredPosition(value.XY() - rect->AnchorPoint());
    if (position == value) return;
    position = value;
    PlaceChanged();
}

void Node::SetLocalRotation(Vector3 value)
{
    if (rotation == value) return;
    rotation = value;
    PlaceChanged();
}

void Node::SetLocalScale(Vector3 value)
{
    if (scale == value) return;
    scale = value;
    PlaceChanged();
}

void Node::SetPosition(Vector3 value)
{
    SetLocalPosition(parent ? parent->ToLocal(value) : value);
}

const Placement& Node::World() const
{
    if (!isPlaceStale) return world;
    isPlaceStale = false;
    // Without rotation the axes are just the scales, which saves the sines and cosines.
    if (rotation == Vector3()) {
        world.right = {scale.x, 0};
        world.up = {0, scale.y};
        world.depthScale = scale.z;
    } else {
        SetAxes(world, rotation, scale);
    }
    world.origin = LocalPosition();
    if (!parent) return world;
    const Placement& around = parent->World();
    world.right = around.Direction(world.right);
    world.up = around.Direction(world.up);
    world.origin = around.Point(world.origin);
    world.depthScale *= around.depthScale;
    return world;
}

void Node::PlaceChanged()
{
    // May stop here since World refreshes all ancestors too: no fresh node hangs below a stale
    // one. A change that skips this call leaves old places in the cache.
    if (isPlaceStale) return;
    isPlaceStale = true;
    for (const auto& child : children) child->PlaceChanged();
}

RectTransform& Node::OwnRect::operator*() const
{
    if (!node.rect) throw std::logic_error((node.parent ? node.PathFrom(Root()) : node.name) + " has no \"rect\"");
    return *node.rect;
}

RectTransform& Node::AddRect()
{
    if (!rect) {
        rect = std::make_unique<RectTransform>(*this);
        // From now on x and y come from the rectangle instead of `position`.
        PlaceChanged();
    }
    return *rect;
}

Component& Node::Add(std::unique_ptr<Component> added)
{
    Component& component = *components.emplace_back(std::move(added));
    component.node = this;
    if (isActive) {
        const Handle<Component> present = component;  // It may remove itself, or switch its object off.
        component.wasCreated = true;
        component.Created();
        if (present) component.Run(component.isEnabled && isActive);
    }
    return component;
}

void Node::Remove(Component& component)
{
    RunSafely([&] { component.Run(false); });
    if (component.wasCreated) RunSafely([&] { component.Destroyed(); });
    // Looked up after the hooks, which may have added or removed others and so shifted the slots.
    // The component must belong to this node.
    const auto own =
        std::find_if(components.begin(), components.end(), [&](auto& other) { return other.get() == &component; });
    component.Renew();
    GameLoop::Bury(std::move(*own));
    components.erase(own);
}

std::function<void()> Node::FindAction(std::string_view action) const
{
    // Visits a description for its operations only.
    class Finder : public FieldVisitor {
    public:
        explicit Finder(std::string_view wanted) : wanted(wanted) {}
        std::function<void()> found;

    private:
        void Action(const char* name, const std::function<void()>& operation) override
        {
            // Within one component the last description of a name wins; among components, the
            // first that has it.
            if (wanted == name) found = operation;
        }
        std::string_view wanted;
    };
    for (const auto& component : components) {
        Finder finder(action);
        component->Describe(finder);
        if (finder.found) return finder.found;
    }
    return nullptr;
}

bool Node::Call(std::string_view action)
{
    // Held as a copy, so the function object outlasts the component if the operation removes it.
    const auto operation = FindAction(action);
    if (operation) operation();
    return operation != nullptr;
}

bool Node::CallInParents(const ActionName& action)
{
    for (Node* node = this; node; node = node->parent)
        if (node->Call(action.name)) return true;
    LogWarning(name + ": no object from here upwards has the operation " + action.name);
    return false;
}

void Node::Renew()
{
    Tracked::Renew();
    for (const auto& component : components) component->Renew();
    for (const auto& child : children) child->Renew();
}

}  // namespace quillow
