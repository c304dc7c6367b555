#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/data/JsonFields.h"

namespace quillow {

// The sets of level data that ship with the game, each with a chance.
class DataSetDistribution {
public:
    struct DataSetPair {
        void Describe(Fields& fields);

        std::string dataSet;  // "MASTER" is always there; the others are variants of it.
        int prob = 0;         // Percent. Not read by the game, whose `DataNames` tell who takes part.
    };
    std::vector<DataSetPair> probList;
    void Describe(Fields& fields);
    int DataSetIndex() const;  // Of the set that the game plays now; 0 when it is none of them.

    static DataSetDistribution& Instance();  // From the resources, on first use.
    static void ClearInstance();

    static std::filesystem::path ExternalPath();  // In the project that the tools work on.
    bool Save();                                  // See SingletonScriptable.

    // Every set has its binary, and the chances add up to 100. What is missing is logged, with the folder of its texts.
    bool Validate(const std::filesystem::path& textFolder) const;
};

}  // namespace quillow
