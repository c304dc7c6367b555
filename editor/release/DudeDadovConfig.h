#pragma once
#include "engine/scene/Node.h"
#include "foundation/SingletonScriptable.h"

namespace quillow {

// Shows among the objects that the switches are loaded.
class ConfigLifetimeHelper : public Component {};

// Switches for whoever looks for a fault. Their file keeps them, but all builds leave them off.
struct DudeDadovConfig : SingletonScriptable<DudeDadovConfig> {
    static constexpr auto path = "Serialization/DudeDadovConfig";
    void Describe(Fields& fields)
    {
        fields("debug", debug);
        fields("scrollMap", scrollMap);
        fields("pauseOnInputPKey", pauseOnInputPKey);
    }

    void OnInitialize() { Node::Root().AddChild("DudeDadovConfigHelper").Add<ConfigLifetimeHelper>(); }
    static void DoNothing() { Instance(); }  // But load them.

    static bool Debug() { return false; }
    static bool ScrollMap() { return false; }
    static bool PauseOnInputPKey() { return false; }

    bool debug = false, scrollMap = false, pauseOnInputPKey = true;
};

}  // namespace quillow
