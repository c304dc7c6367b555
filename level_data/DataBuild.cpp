#include "level_data/DataBuild.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"
#include "engine/data/WireWriter.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"
#include "level_data/LevelFiles.h"
#include "level_data/LevelTable.h"

namespace quillow {

bool DataBuild::Build(const std::filesystem::path& setFolder, const std::filesystem::path& binary)
{
    std::error_code error;
    if (!std::filesystem::is_directory(setFolder, error)) {
        LogError("There is no folder " + setFolder.string());
        return false;
    }
    const LevelFiles files(setFolder);
    DataRoot root;
    if (!files.Merge() || !files.ReadRoot(root)) return false;
    FillSaveKeys(root);  // Without them in the binary, players would lose their progress.
    return files.WriteRoot(root) && ReplaceFile(setFolder / "level.csv", WriteLevelTable(root.levelData)) &&
           ReplaceFile(binary, WriteWire(root));  // Last: a new one stands for a build without fault.
}

bool DataBuild::JsonToJsonAndBinary(const std::filesystem::path& binaryFolder)
{
    for (const std::string& name : GetAllDataSetList()) {
        if (!IsPlainName(name)) {
            LogError("No name for a data set: " + name);
            return false;
        }
        if (!Build(MobileStorage::GetBasePath(name), binaryFolder / Root::FileName(name))) return false;
    }
    return true;
}

std::vector<std::string> DataBuild::GetAllDataSetList()
{
    std::vector<std::string> names;
    for (const auto& pair : DataSetDistribution::Instance().probList) names.push_back(pair.dataSet);
    std::ranges::sort(names);
    if (!std::ranges::count(names, "MASTER")) names.insert(names.begin(), "MASTER");
    return names;
}

}  // namespace quillow
