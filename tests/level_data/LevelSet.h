// A set of level data in a folder of its own, and the errors that changing it logs.
#pragma once

#include <fstream>
#include <sstream>

#include "engine/data/Log.h"
#include "level_data/LevelFiles.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"

namespace quillow {

struct LevelSet {
    LevelSet()
    {
        hearing = EngineLog::AddHook([this](LogKind kind, const std::string& text, const std::string&) {
            if (kind == LogKind::Error) errors.push_back(text);
        });
    }

    void Put(const std::string& name, const std::string& text)
    {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }
    std::string Get(const std::string& name) const
    {
        std::stringstream text;
        text << std::ifstream(folder / name).rdbuf();
        return text.str();
    }

    QuietLog quiet;
    const TemporaryFolder folder;
    const std::string levels = "000_NORMAL/000_NORMAL/";
    LevelFiles files{folder};
    std::vector<std::string> errors;
    Subscription hearing;
};

}  // namespace quillow
