#include "engine/scene/Template.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/scene/Node.h"

namespace quillow {

// Writes down each visited field, in the order of the description.
class Template::Recorder : public Fields {
public:
    Recorder(const std::vector<Node*>& models, std::vector<Setting>& settings) : models(models), settings(settings) {}

private:
    void Value(const char*, bool& value) override { settings.emplace_back(value); }
    void Value(const char*, int& value) override { settings.emplace_back(value); }
    void Value(const char*, int64_t& value) override { settings.emplace_back(value); }
    void Value(const char*, float& value) override { settings.emplace_back(value); }
    void Value(const char*, double& value) override { settings.emplace_back(value); }
    void Value(const char*, std::string& value) override { settings.emplace_back(value); }
    void Value(const char*, Vector2& value) override { settings.emplace_back(value); }
    void Value(const char*, Vector3& value) override { settings.emplace_back(value); }
    void Value(const char*, Color& value) override { settings.emplace_back(value); }
    Node* Reference(const char*, Node* current) override
    {
        NodeReference reference;
        const auto found = std::find(models.begin(), models.end(), current);
        if (found != models.end())
            reference.index = int(found - models.begin());
        else
            reference.outside = current;
        settings.emplace_back(std::move(reference));
        return current;
    }
    bool BeginGroup(const char*) override { return true; }
    bool BeginList(const char*, size_t& count, bool) override
    {
        settings.emplace_back(count);
        return true;
    }
    void EndGroup() override {}

    const std::vector<Node*>& models;
    std::vector<Setting>& settings;
};

// Gives the fields back in the same order.
class Template::Player : public Fields {
public:
    Player(const std::vector<Node*>& copies, const std::vector<Setting>& settings)
        : copies(copies),
          next(settings.data())
    {
    }

private:
    template <class T>
    void Take(T& value)
    {
        value = std::get<T>(*next++);
    }
    void Value(const char*, bool& value) override { Take(value); }
    void Value(const char*, int& value) override { Take(value); }
    void Value(const char*, int64_t& value) override { Take(value); }
    void Value(const char*, float& value) override { Take(value); }
    void Value(const char*, double& value) override { Take(value); }
    void Value(const char*, std::string& value) override { Take(value); }
    void Value(const char*, Vector2& value) override { Take(value); }
    void Value(const char*, Vector3& value) override { Take(value); }
    void Value(const char*, Color& value) override { Take(value); }
    Node* Reference(const char*, Node*) override
    {
        const auto& reference = std::get<NodeReference>(*next++);
        return reference.index >= 0 ? copies[reference.index] : reference.outside.Get();
    }
    bool BeginGroup(const char*) override { return true; }
    bool BeginList(const char*, size_t& count, bool) override
    {
        Take(count);
        return true;
    }
    void EndGroup() override {}

    const std::vector<Node*>& copies;
    const Setting* next;
};

Template::Template(Node& model)
{
    std::vector<Node*> models;
    AddRecord(model, -1, models);
    for (size_t i = 0; i < nodes.size(); ++i) {
        NodeRecord& record = nodes[i];
        if (RectTransform* rect = models[i]->Rect()) {
            Recorder recorder(models, record.rect);
            rect->Describe(recorder);
        }
        for (const auto& component : models[i]->Components()) {
            const auto known = ComponentClasses().find(ClassName(*component));
            if (known == ComponentClasses().end()) {
                LogError(record.name + ": a component cannot be copied, its class is not registered");
                continue;
            }
            auto& made = record.components.emplace_back(&known->second, component->IsEnabled());
            Recorder recorder(models, made.settings);
            component->Describe(recorder);
        }
    }
}

void Template::AddRecord(Node& node, int parent, std::vector<Node*>& models)
{
    const int index = int(nodes.size());
    models.push_back(&node);
    // The rectangle settles where a UI object stands; only its depth is its own.
    const Vector3 place = node.Rect() ? Vector3(0, 0, node.LocalPosition().z) : node.LocalPosition();
    nodes.push_back({node.name,
                     parent,
                     node.IsActiveSelf(),
                     node.sortingOrder,
                     place,
                     node.LocalRotation(),
                     node.LocalScale(),
                     {},
                     {}});
    for (const auto& child : node.Children()) AddRecord(*child, index, models);
}

std::unique_ptr<Node> Template::Copy() const
{
    auto root = std::make_unique<Node>(nodes[0].name);
    std::vector<Node*> copies{root.get()};
    copies.reserve(nodes.size());
    for (size_t i = 1; i < nodes.size(); ++i) copies.push_back(&copies[nodes[i].parent]->AddChild(nodes[i].name));

    // All components are there before the first field is set, since fields refer to them.
    for (size_t i = 0; i < nodes.size(); ++i) {
        Node& node = *copies[i];
        const NodeRecord& record = nodes[i];
        node.SetActive(record.isActive);
        node.sortingOrder = record.sortingOrder;
        node.SetLocalPosition(record.position);
        node.SetLocalRotation(record.rotation);
        node.SetLocalScale(record.scale);
        if (!record.rect.empty()) {
            Player player(copies, record.rect);
            node.AddRect().Describe(player);
        }
        for (const ComponentRecord& component : record.components)
            node.Add((*component.make)()).SetEnabled(component.isEnabled);
    }
    for (size_t i = 0; i < nodes.size(); ++i)
        for (size_t k = 0; k < nodes[i].components.size(); ++k) {
            Player player(copies, nodes[i].components[k].settings);
            copies[i]->Components()[k]->Describe(player);
        }
    return root;
}

}  // namespace quillow
