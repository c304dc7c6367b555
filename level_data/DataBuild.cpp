/*
 * Reads the level texts of a set, logs what LevelCheck finds in them, and writes the level table
 * and the game's binary. JsonToJsonAndBinary goes through the names from GetAllDataSetList and
 * hands each usable folder to Build. Build leaves the reading and merging to LevelFiles::Collect
 * and makes both outputs from the one root it gives back.
 */
#include "level_data/DataBuild.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

#include "board/LevelCheck.h"
#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/data/WireWriter.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "level_data/LevelFiles.h"
#include "level_data/LevelTable.h"

namespace quillow {
namespace {

// The game makes such levels playable, but not as they were meant.
void TellProblems(const std::string& set, const LevelData& level, const std::string& file)
{
    const LevelCheck check(level);
    for (const auto& lines : {check.problems, check.FindTraps()})
        for (const std::string& line : lines) LogWarning(fmt::format("{}  on {}/{}", line, set, file));
}

}  // namespace

bool DataBuild::Build(const std::filesystem::path& setFolder, const std::filesystem::path& binary)
{
    // Collect calls the review with a level and its file; bind_front puts the set's name before
    // these. The review has no answer, so a level with problems is built all the same.
    auto root = LevelFiles(setFolder).Collect(std::bind_front(TellProblems, setFolder.filename().string()));
    return root && ReplaceFile(setFolder / "level.csv", WriteLevelTable(root->levelData)) &&
           ReplaceFile(binary, WriteWire(*root));  // Last: a new one stands for a build without fault.
}

bool DataBuild::JsonToJsonAndBinary(const std::filesystem::path& binaryFolder, const DataSetDistribution& sets)
{
    bool isDone = true;
    // A set that fails doesn't stop the later ones. Only a successful Build reaches the continue;
    // the other branches fall through to isDone = false.
    for (const std::string& name : GetAllDataSetList(sets)) {
        const std::filesystem::path folder = MobileStorage::GetBasePath(name);
        if (!IsPlainName(name))
            LogError("No name for a data set: " + name);
        else if (!std::filesystem::exists(folder))
            LogError("The data set " + name +
                     " has no levels. Write its name at the top of the panel to make it, or delete it here and save.");
        else if (Build(folder, binaryFolder / Root::FileName(name)))
            continue;
        isDone = false;
    }
    return isDone;
}

std::vector<std::string> DataBuild::GetAllDataSetList(const DataSetDistribution& sets)
{
    std::vector<std::string> names;
    for (const auto& pair : sets.probList) names.push_back(pair.dataSet);
    std::ranges::sort(names);
    // Added after sorting, so a missing MASTER comes first: "b", "A" gives "MASTER", "A", "b".
    if (!std::ranges::count(names, "MASTER")) names.insert(names.begin(), "MASTER");
    return names;
}

}  // namespace quillow
