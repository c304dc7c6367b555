#include "engine/scene/ScreenFile.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/data/FieldVisitor.h"
#include "engine/scene/Node.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Template.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

// Names each operation that a component wants to call and that neither its object nor one above it has.
class ActionCheck : public FieldVisitor {
public:
    ActionCheck(const Node& node, const std::string& place, Problems& problems)
        : node(node),
          place(place),
          problems(problems)
    {
    }

private:
    using FieldVisitor::Value;
    void Value(const char* name, ActionName& action) override
    {
        if (action.name.empty()) return;
        for (const Node* at = &node; at; at = at->Parent())
            if (at->FindAction(action.name)) return;
        problems.push_back(place + ": " + name + " calls an unknown operation: " + action.name);
    }
    bool BeginGroup(const char*) override { return true; }
    bool BeginList(const char*, size_t&, bool) override { return true; }

    const Node& node;
    const std::string& place;
    Problems& problems;
};

class ScreenReader {
public:
    ScreenReader(std::string file, Problems& problems) : file(std::move(file)), problems(problems) {}

    std::unique_ptr<Node> Read(const Json& json)
    {
        auto root = Make(json);
        root->name = std::filesystem::path(file).stem();
        Fill(*root, json);
        // Fields come last, so that they can refer to any object of the file.
        for (const Described& described : components) {
            JsonReader reader(*described.json, described.place, problems,
                              [&](const std::string& path) { return root->FindNode(path); });
            reader.Take("type");
            bool isEnabled = described.component->IsEnabled();
            reader("enabled", isEnabled);
            described.component->SetEnabled(isEnabled);
            described.component->Describe(reader);
            isWhole = isWhole && !reader.HasDeadReference();
        }
        CheckActions(*root);
        return isWhole ? std::move(root) : std::make_unique<Node>(root->name);
    }

    // Those of the template from which the file starts, and its own.
    ScreenParameters Parameters(const Json& json) const
    {
        const Template* base = TemplateOf(json);
        ScreenParameters all = base ? base->parameters : ScreenParameters();
        if (const auto own = json.is_object() ? json.find("parameters") : json.end(); own != json.end())
            for (const auto& [name, place] : own->items())
                if (place.is_string()) all[name] = place.get<std::string>();
        return all;
    }

private:
    struct Described {
        Component* component;
        const Json* json;
        std::string place;
    };

    static const Template* TemplateOf(const Json& json)  // Null without one.
    {
        const std::string name = TextOf(json, "template");
        return name.empty() ? nullptr : &Resources::GetTemplate(name);
    }

    static std::unique_ptr<Node> Make(const Json& json)
    {
        const Template* base = TemplateOf(json);
        return base ? base->Copy() : std::make_unique<Node>();
    }

    void Fill(Node& node, const Json& json)
    {
        // A damaged template comes empty, and what is told of its parts here would rely on the others.
        const bool isPlaceholder = node.Components().empty() && node.Children().empty();
        if (isPlaceholder && !TextOf(json, "template").empty()) return;
        JsonReader reader(json, Place(node), problems);
        if (!json.is_object()) return;
        std::string base;
        reader("template", base);
        reader.Take("needs");
        reader("name", node.name);
        reader("sortingOrder", node.sortingOrder);
        bool isActive = node.IsActiveSelf();
        reader("active", isActive);
        node.SetActive(isActive);
        ReadPlace(node, json, reader);
        if (json.contains("rect")) {
            RectTransform& rect = node.AddRect();
            reader("rect", rect);
        }
        ForEach(reader, "components", [&](const Json& item) { AddComponent(node, item); });
        ForEach(reader, "children", [&](const Json& item) { AddChild(node, item); });
        reader.Take("parameters");
        if (const Template* base = TemplateOf(json))
            for (const auto& [name, place] : base->parameters)
                if (const Json* value = reader.Take(name.c_str())) SetParameter(node, place, *value);
    }

    // The place is "Text/Label.text" for a component's field, "Body/rect" for a member of the object.
    void SetParameter(Node& node, const std::string& place, const Json& value)
    {
        const size_t slash = place.rfind('/'), point = place.rfind('.');
        const std::string member = place.substr(slash + 1);  // The whole without a slash.
        Node* owner = node.FindNode(slash == std::string::npos ? "" : place.substr(0, slash));
        if (!owner) return problems.push_back(Place(node) + ": a parameter leads nowhere: " + place);
        if (point == std::string::npos || point < slash + 1)
            return Fill(*owner, made.emplace_back(Json{{member, value}}));
        const std::string type = member.substr(0, member.find('.'));
        for (const auto& component : owner->Components())
            if (ClassName(*component) == type) {
                const Json& field = made.emplace_back(Json{{place.substr(point + 1), value}});
                return components.push_back({component.get(), &field, Place(*owner) + "." + type});
            }
        problems.push_back(Place(node) + ": a parameter leads nowhere: " + place);
    }

    static void ReadPlace(Node& node, const Json& json, JsonReader& reader)
    {
        const auto isNumber = [&](const char* name) { return json.contains(name) && json[name].is_number(); };
        Vector3 position = node.LocalPosition(), rotation = node.LocalRotation(), scale = node.LocalScale();
        reader("position", position);
        if (isNumber("rotation"))
            reader("rotation", rotation.z);
        else
            reader("rotation", rotation);
        if (isNumber("scale")) {
            reader("scale", scale.x);
            scale.y = scale.x;
        } else {
            reader("scale", scale);
        }
        node.SetLocalPosition(node.Rect() ? Vector3(node.LocalPosition().XY(), position.z) : position);
        node.SetLocalRotation(rotation);
        node.SetLocalScale(scale);
    }

    template <class Action>
    static void ForEach(JsonReader& reader, const char* name, const Action& action)
    {
        const Json* list = reader.Take(name);
        if (!list) return;
        if (!list->is_array()) return reader.Report(name, "must be a list");
        for (const Json& item : *list) action(item);
    }

    void AddComponent(Node& node, const Json& json)
    {
        const std::string type = TextOf(json, "type");
        const std::string place = Place(node) + "." + type;
        const auto isOfType = [&](const auto& component) {
            return ClassName(*component) == type &&
                   std::none_of(components.begin(), components.end(),
                                [&](auto& described) { return described.component == component.get(); });
        };
        const auto present = std::find_if(node.Components().begin(), node.Components().end(), isOfType);
        if (present != node.Components().end()) {
            components.push_back({present->get(), &json, place});
            return;
        }
        const auto known = ComponentClasses().find(type);
        if (known != ComponentClasses().end()) {
            components.push_back({&node.Add(known->second()), &json, place});
            return;
        }
        isWhole = false;
        problems.push_back(place + ": the component is unknown");
    }

    void AddChild(Node& node, const Json& json)
    {
        if (const std::string needed = TextOf(json, "needs"); !needed.empty() && !ComponentClasses().contains(needed))
            return;
        const std::string name = TextOf(json, "name");
        const auto isNamed = [&](const auto& child) { return child->name == name && !IsFromFile(*child); };
        const auto present = std::find_if(node.Children().begin(), node.Children().end(), isNamed);
        Node& child = present != node.Children().end() ? **present : node.AddChild(Make(json));
        fromFile.push_back(&child);
        if (!name.empty()) child.name = name;
        Fill(child, json);
    }

    void CheckActions(const Node& node)
    {
        for (const auto& component : node.Components()) {
            const std::string place = Place(node) + "." + std::string(ClassName(*component));
            ActionCheck check(node, place, problems);
            component->Describe(check);
        }
        for (const auto& child : node.Children()) CheckActions(*child);
    }

    bool IsFromFile(const Node& node) const
    {
        return std::find(fromFile.begin(), fromFile.end(), &node) != fromFile.end();
    }

    static std::string TextOf(const Json& json, const char* name)
    {
        const auto found = json.is_object() ? json.find(name) : json.end();
        return found != json.end() && found->is_string() ? found->get<std::string>() : "";
    }

    // The file and the object's path in it.
    std::string Place(const Node& node) const
    {
        const Node* root = &node;
        while (root->Parent()) root = root->Parent();
        return file + ": " + (&node == root ? node.name : node.PathFrom(*root));
    }

    std::string file;
    Problems& problems;
    std::vector<Described> components;
    std::deque<Json> made;              // What parameters stand for.
    std::vector<const Node*> fromFile;  // Two children of one file may share a name.
    bool isWhole = true;
};

}  // namespace

std::unique_ptr<Node> ReadScreen(const std::string& text, const std::string& file, Problems& problems,
                                 ScreenParameters* parameters)
{
    const Json json = ParseJson(text, file, problems);
    if (json.is_null()) return std::make_unique<Node>(std::filesystem::path(file).stem());
    ScreenReader reader(file, problems);
    if (parameters) *parameters = reader.Parameters(json);
    return reader.Read(json);
}

}  // namespace quillow
