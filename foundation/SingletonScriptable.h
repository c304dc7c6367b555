// Settings that a data file keeps: tables and numbers that designers tune.
#pragma once
#include <string>

#include "engine/Resources.h"

namespace quillow {

// `struct SoundSettings : SingletonScriptable<SoundSettings>` names its file with
// `static constexpr auto path = "SoundSettings"` and describes its fields. Read on first use; what the file leaves out,
// and all when it is missing, keeps the value that the class gives it.
template <class T>
class SingletonScriptable {
public:
    static T& Instance()
    {
        static T instance = Load();
        return instance;
    }
    static void Reload() { Instance() = Load(); }

private:
    static T Load()
    {
        T settings;
        Resources::Load("settings/" + std::string(T::path) + ".json", settings);
        if constexpr (requires { settings.OnInitialize(); }) settings.OnInitialize();
        return settings;
    }
};

}  // namespace quillow
