#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/Singleton.h"

namespace quillow::legacy {

// Which scenes and popups each engine scene holds, from the resource "SceneGraph.txt".
struct SceneGraph {
    struct EngineScene {
        std::string name;
        std::vector<std::string> scenes, popups;
        void Describe(Fields& fields)
        {
            fields("name", name);
            fields("scenes", scenes);
            fields("popups", popups);
        }
    };
    std::vector<EngineScene> uScenes;
    void Describe(Fields& fields) { fields("uScenes", uScenes); }

    static std::optional<SceneGraph> Get()  // Read each time. None, with a log line, when it can't be.
    {
        static constexpr auto file = "SceneGraph.txt";
        SceneGraph graph;
        if (Resources::Has(file)) return Resources::Load(file, graph) ? std::optional(graph) : std::nullopt;
        LogError(std::string(file) + " is not exist");
        return {};
    }
};

// Makes the object of a component: a CoinHandler's is the template "widgets/Coin".
template <class T>
T* CreateWidget(Node& parent)
{
    std::string name = TypeName(typeid(T));
    name.erase(0, name.rfind(':') + 1);
    static const std::string ending = "Handler";
    for (size_t at; (at = name.find(ending)) != std::string::npos;) name.erase(at, ending.size());
    if (Resources::HasTemplate("widgets/" + name))
        return Resources::Instantiate("widgets/" + name, parent).template Find<T>();
    LogError("No " + name + " among the widgets");
    return nullptr;
}

}  // namespace quillow::legacy
