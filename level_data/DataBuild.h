// Turns the level texts into the binary data that the game loads.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "foundation/DataSetDistribution.h"

namespace quillow {

class DataBuild {
public:
    // Also brings the set's merged list, root text and level table up to date, and logs what the rules of play say
    // against a level. False: what is wrong is logged with file, line and column, and the old binary stays.
    static bool Build(const std::filesystem::path& setFolder, const std::filesystem::path& binary);

    // All sets of the distribution, into the folder of the game's resources. False: at least one was not built.
    static bool JsonToJsonAndBinary(const std::filesystem::path& binaryFolder,
                                    const DataSetDistribution& sets = DataSetDistribution::Instance());
    // "MASTER" is always among them.
    static std::vector<std::string> GetAllDataSetList(
        const DataSetDistribution& sets = DataSetDistribution::Instance());
};

}  // namespace quillow
