// Data files in place of the game's, and a quiet log, for one test.
#pragma once
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/Log.h"
#include "engine/Resources.h"

namespace quillow {

struct AssetFolder {
    AssetFolder()
    {
        std::filesystem::create_directories(folder);
        Resources::SetFolder(folder);
        EngineLog::SetPrinting(false);
    }
    ~AssetFolder()
    {
        EngineLog::SetHook(nullptr);
        EngineLog::SetPrinting(true);
        Resources::SetFolder(Resources::DefaultFolder());
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& name, const std::string& content) const
    {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << content;
    }

    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("assets" + std::to_string(getpid()));
};

}  // namespace quillow
