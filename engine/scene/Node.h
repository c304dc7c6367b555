// Scene objects: a tree of named nodes, each with a place, an active switch and components.
#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/RectTransform.h"

namespace quillow {

enum class Keep { LocalPlace, WorldPlace };  // What stays the same when an object gets another parent.
enum class Inactive { Skip, Include };       // Objects that are switched off, in look-ups.

class Node final : public Tracked {
public:
    explicit Node(std::string name = {});
    ~Node() override;

    static Node& Root();  // All that lives hangs below it; a node elsewhere gets no hooks.

    std::string name;
    int sortingOrder = 0;  // Of a canvas or a group, above what hangs beside it.

    // --- The tree
    Node& AddChild(std::string childName);
    Node& AddChild(std::unique_ptr<Node> child);
    std::unique_ptr<Node> Detach();  // Takes it out of the tree; its hooks see it switched off.
    void SetParent(Node& newParent, Keep keep);
    void SetSiblingIndex(int index);
    int SiblingIndex() const;
    Node* Parent() const { return parent; }
    const std::vector<std::unique_ptr<Node>>& Children() const { return children; }
    Node* FindNode(std::string_view path);  // "Panel/Close"; "" is this node.
    std::string PathFrom(const Node& ancestor) const;
    Node& GetNode() { return *this; }  // So that a field may refer to a node as to a component.

    void Destroy();     // At the end of the frame.
    void DestroyNow();  // Hooks run and handles end at once.

    // --- Switches
    void SetActive(bool on);
    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActive() const { return isActive; }  // It and all its ancestors, up to the root of the scene.

    // --- Place
    Vector3 LocalPosition() const;
    Vector3 LocalRotation() const { return rotation; }  // Degrees around each axis, also beyond a full turn.
    Vector3 LocalScale() const { return scale; }
    void SetLocalPosition(Vector3 value);
    void SetLocalRotation(Vector3 value);
    void SetLocalScale(Vector3 value);
    const Placement& World() const;
    Vector3 Position() const { return World().origin; }
    void SetPosition(Vector3 world);
    Vector3 ToWorld(Vector3 own) const { return World().Point(own); }
    Vector3 ToLocal(Vector3 world) const { return World().OwnPoint(world); }

    // None for objects of the world. Whoever relies on it where a template lacks it throws, and names the object.
    class OwnRect {
    public:
        explicit OwnRect(const Node& node) : node(node) {}
        operator RectTransform*() const { return node.rect.get(); }
        RectTransform& operator*() const;
        RectTransform* operator->() const { return &**this; }

    private:
        const Node& node;
    };
    OwnRect Rect() const { return OwnRect(*this); }
    RectTransform& AddRect();
    void PlaceChanged();  // Called by the rectangle when it changes.

    // --- Components
    template <std::derived_from<Component> T>
    T& Add()
    {
        return static_cast<T&>(Add(std::make_unique<T>()));
    }
    Component& Add(std::unique_ptr<Component> component);
    void Remove(Component& component);
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    // The first component of that type, or one that implements that interface, in component order.
    template <class T>
    T* Find() const
    {
        for (const auto& component : components)
            if (auto* found = As<T>(*component)) return found;
        return nullptr;
    }
    template <class T>
    T* FindInParents() const  // Nearest first, this node included.
    {
        for (const Node* at = this; at; at = at->parent)
            if (auto* found = at->Find<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* FindInChildren(Inactive inactive = Inactive::Skip) const  // In hierarchy order, this node included.
    {
        if (inactive == Inactive::Skip && !isActiveSelf) return nullptr;
        if (auto* found = Find<T>()) return found;
        for (const auto& child : children)
            if (auto* found = child->FindInChildren<T>(inactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAllInChildren(Inactive inactive = Inactive::Skip) const
    {
        std::vector<T*> all;
        ForEachNode(inactive, [&](const Node& node) {
            for (const auto& component : node.components)
                if (auto* found = As<T>(*component)) all.push_back(found);
        });
        return all;
    }

    // Calls an operation by the name under which a component describes it. False: no component has it.
    bool Call(std::string_view action);
    bool CallInParents(const ActionName& action);  // Nearest first, this node included. Logs when none has it.
    std::function<void()> FindAction(std::string_view action) const;

    void Renew() override;  // With its components and descendants.

private:
    friend class Component;
    friend class GameLoop;

    template <class Visit>
    void ForEachNode(Inactive inactive, const Visit& visit) const
    {
        if (inactive == Inactive::Skip && !isActiveSelf) return;
        visit(*this);
        for (const auto& child : children) child->ForEachNode(inactive, visit);
    }
    void UpdateActive();
    void CollectChanged(bool parentActive, std::vector<Handle<Component>>& changed);
    void NotifyDestroyed();

    Node* parent = nullptr;
    std::vector<std::unique_ptr<Node>> children;
    std::vector<std::unique_ptr<Component>> components;
    std::unique_ptr<RectTransform> rect;
    Vector3 position, rotation, scale{1, 1, 1};
    mutable Placement world;
    mutable bool isPlaceStale = true;  // When it is, so is that of every descendant.
    bool isActiveSelf = true;
    bool isActive = false;
};

template <class T>
T* FindIn(Node* node)
{
    return node ? node->Find<T>() : nullptr;
}
template <>
inline Node* FindIn<Node>(Node* node)
{
    return node;
}

}  // namespace quillow
