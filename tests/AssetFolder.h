// Data files in place of the game's, and a quiet log, for one test.
#pragma once

#include <filesystem>
#include <fstream>

#include "engine/data/Log.h"
#include "engine/draw/Sprites.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontSet.h"
#include "scripting/TemporaryFolder.h"
#include "tests/QuietLog.h"

namespace quillow {

struct AssetFolder {
    AssetFolder()
    {
        FontSet::Shared();  // The game's own fonts and pictures are read once, for all tests.
        Sprites::Has("");
        Resources::SetFolder(folder);
    }
    ~AssetFolder() { Resources::SetFolder(Resources::DefaultFolder()); }
    void Write(const std::string& name, const std::string& content) const
    {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / name, std::ios::binary) << content;
    }

    QuietLog quiet;
    const TemporaryFolder folder;
};

}  // namespace quillow
