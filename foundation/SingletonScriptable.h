// Settings that a data file keeps: tables and numbers that designers tune.
#pragma once
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/scene/Resources.h"
#include "foundation/DataText.h"
#include "foundation/MobileStorage.h"

namespace quillow {

// `struct SoundSettings : SingletonScriptable<SoundSettings>` names its file with
// `static constexpr auto path = "SoundSettings"` and describes its fields. Read on first use; what the file leaves out,
// and all when it is missing, keeps the value that the class gives it.
template <class T>
class SingletonScriptable {
public:
    static T& Instance()
    {
        static T instance;
        static const AtReset atReset(Reload);
        if (!std::exchange(isLoaded, true)) instance = Load();
        return instance;
    }
    static void Reload() { isLoaded = false; }  // With the next use.

    // In the project that the tools work on.
    static std::filesystem::path ExternalPath() { return MobileStorage::GetAssetFolder() / FileName(); }

    // For tools: replaces that file. A panel that stays open while others work there takes an EditedFile.
    bool Save() { return ReplaceData(ExternalPath(), static_cast<T&>(*this), JsonForm::Pretty); }
    // The same, and the log tells where.
    bool CreateSecondDirectoryAndFile()
    {
        LogInfo("Dir:" + ExternalPath().parent_path().string());
        LogInfo("path:" + ExternalPath().string());
        return Save();
    }

    // Takes over what a file says; all else stays. False, with a log line for each fault: not all of it could be read.
    bool LoadAndOverwrite(const std::filesystem::path& file)
    {
        Problems problems;
        ReadJson(
            ReadWholeFile(file).value_or(""), file.string(),
            [this](Fields& fields) { static_cast<T&>(*this).Describe(fields); }, problems);
        for (const std::string& problem : problems) LogError(problem);
        return problems.empty();
    }

private:
    static std::string FileName() { return "settings/" + std::string(T::path) + ".json"; }
    static T Load()
    {
        T settings;
        Resources::Load(FileName(), settings);
        if constexpr (requires { settings.OnInitialize(); }) settings.OnInitialize();
        return settings;
    }

    static inline bool isLoaded = false;
};

}  // namespace quillow
