// A recorded tree of objects, with components and settings, that can be copied any number of times.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/data/Handle.h"
#include "engine/data/Vector.h"
#include "engine/scene/Component.h"

namespace quillow {

class Node;

class Template {
public:
    // Records the described fields. What the fields refer to inside the tree is its counterpart in each copy;
    // a reference to an object outside stays as it is.
    explicit Template(Node& model);

    // The copy stands outside the scene. Hooks run when it is added below an object of the scene.
    std::unique_ptr<Node> Copy() const;

    std::map<std::string, std::string> parameters;  // Short names for what files that start from it set.

private:
    class Recorder;
    class Player;

    struct NodeReference {
        int index = -1;  // In `nodes`; -1 for none or an object outside.
        Handle<Node> outside;
    };
    using Setting =
        std::variant<bool, int, int64_t, float, double, std::string, Vector2, Vector3, Color, size_t, NodeReference>;
    struct ComponentRecord {
        const ComponentMaker* make;
        bool isEnabled;
        std::vector<Setting> settings;
    };
    struct NodeRecord {
        std::string name;
        int parent;  // -1 for the first.
        bool isActive;
        int sortingOrder;
        Vector3 position, rotation, scale;
        std::vector<Setting> rect;  // Empty for objects of the world.
        std::vector<ComponentRecord> components;
    };

    void AddRecord(Node& node, int parent, std::vector<Node*>& models);

    std::vector<NodeRecord> nodes;  // Parents before their children.
};

}  // namespace quillow
