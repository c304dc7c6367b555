/*
 * Merges the level files of a folder and reads them into one DataRoot, which is then written as a
 * binary, back into the folder and as a level table. JsonToJsonAndBinary does this for one data
 * set after another.
 */
#include "editor/DataBuild.h"

#include <algorithm>

#include "board/LevelCheck.h"
#include "editor/LevelFiles.h"
#include "editor/LevelTable.h"
#include "editor/MobileStorage.h"
#include "engine/Log.h"
#include "engine/SafeFile.h"
#include "engine/WireWriter.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Root.h"

namespace quillow {

bool DataBuild::Build(const std::filesystem::path& setFolder, const std::filesystem::path& binary)
{
    const LevelFiles files(setFolder);
    DataRoot root;
    if (!files.Merge() || !files.ReadRoot(root)) return false;
    // Problems are logged only; they do not stop the build.
    for (const LevelData& level : root.levelData)
        for (const std::string& problem : LevelCheck(level).problems) LogWarning(problem);
    FillSaveKeys(root);  // Without them in the binary, players would lose their progress.
    // The chain ends at the first write that fails, so the root and the table are written only
    // once the binary is in place.
    return ReplaceFile(binary, WriteWire(root)) && files.WriteRoot(root) &&
           ReplaceFile(setFolder / "level.csv", WriteLevelTable(root.levelData));
}

bool DataBuild::JsonToJsonAndBinary(const std::filesystem::path& binaryFolder)
{
    // Ends at the first name that is not plain or does not build; sets built before it stay.
    return std::ranges::all_of(GetAllDataSetList(), [&](const std::string& name) {
        return IsPlainName(name) && Build(MobileStorage::GetBasePath(name), binaryFolder / Root::FileName(name));
    });
}

std::vector<std::string> DataBuild::GetAllDataSetList()
{
    std::vector<std::string> names;
    for (const auto& pair : DataSetDistribution::Instance().probList) names.push_back(pair.dataSet);
    std::ranges::sort(names);
    // B and A in the table give MASTER, A, B.
    if (!std::ranges::count(names, "MASTER")) names.insert(names.begin(), "MASTER");
    return names;
}

}  // namespace quillow
