/*
 * Keeps one shared list of data sets with their chances, and checks it for the tools. Instance
 * reads the list from the resources, whereas Save writes to the project folder, so a saved change
 * is not read back from there. ClearInstance makes the next call of Instance read again and ends
 * the life of references handed out before.
 */
#include "foundation/DataSetDistribution.h"

#include <algorithm>
#include <optional>

#include "engine/data/AtReset.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "foundation/DataText.h"
#include "foundation/MobileStorage.h"
#include "foundation/Root.h"

namespace quillow {
namespace {

const char* const fileName = "DataSetDistribution.json";

std::optional<DataSetDistribution> instance;
const AtReset atReset(DataSetDistribution::ClearInstance);

}  // namespace

void DataSetDistribution::DataSetPair::Describe(Fields& fields)
{
    fields("dataSet", dataSet);
    fields("prob", prob);
}

void DataSetDistribution::Describe(Fields& fields)
{
    fields("probList", probList);
}

int DataSetDistribution::DataSetIndex() const
{
    const auto found = std::ranges::find(probList, Root::GetPostfix(), &DataSetPair::dataSet);
    return found == probList.end() ? 0 : int(found - probList.begin());
}

DataSetDistribution& DataSetDistribution::Instance()
{
    if (!instance) {
        // Created before the reading, so an empty text leaves an empty list, and the file is not
        // tried again on each call.
        instance.emplace();
        const std::string text = Resources::Read(fileName);
        Problems faults;
        if (!text.empty()) ReadData(text, fileName, *instance, faults);
        for (const std::string& fault : faults) LogError(fault);
    }
    return *instance;
}

void DataSetDistribution::ClearInstance()
{
    instance.reset();
}

std::filesystem::path DataSetDistribution::ExternalPath()
{
    return MobileStorage::GetAssetFolder() / fileName;
}

bool DataSetDistribution::Save()
{
    return ReplaceData(ExternalPath(), *this, JsonForm::Compact);
}

// Stops at the first set without a binary. Chances of 70 and 30 pass; an empty list sums to 0 and
// fails, without a log line.
bool DataSetDistribution::Validate(const std::filesystem::path& textFolder) const
{
    int sum = 0;
    for (const DataSetPair& pair : probList) {
        sum += pair.prob;
        if (Resources::Has(Root::FileName(pair.dataSet))) continue;
        // With an error code, is_directory answers false on a failure where it would otherwise
        // throw.
        std::error_code error;
        const std::string folder = (textFolder / pair.dataSet).string();
        LogError((std::filesystem::is_directory(folder, error)
                      ? "You have already " + folder + " Directory, but "
                      : "Must make dataset(" + pair.dataSet + ") folder in " + folder + "\n and ") +
                 "make binary after.");
        return false;
    }
    return sum == 100;
}

}  // namespace quillow
