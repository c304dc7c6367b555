/*
 * Decides which data set the game plays, remembers the choice and changes it while the game runs.
 * The saved name counts only while the distribution still lists it; otherwise the master set takes
 * its place. A switch points Root at the new set, loads it or merges one already in memory, and
 * saves the name only when that has worked.
 */
#include "shell/DataSetLoader.h"

#include <algorithm>
#include <sstream>
#include <thread>

#include "engine/data/AtReset.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"
#include "shell/LoadingInitializer.h"

namespace quillow {
namespace {

const StringPref dataSet("Dataset_22.03.17");
// The map is static and would carry its sets over a reset.
const AtReset atReset([] { DataSetLoader::allLoadedDataSet.clear(); });

using Pair = DataSetDistribution::DataSetPair;

const std::vector<Pair>& DataSetList()
{
    return DataSetDistribution::Instance().probList;
}

auto Find(const std::string& name)
{
    return std::ranges::find(DataSetList(), name, &Pair::dataSet);
}

void Store(const std::string& name)
{
    dataSet.Set(name);
    Preferences::Flush();
}

}  // namespace

std::string DataSetLoader::GetTargetSetName(Session session)
{
    Debugger::Assert(!DataSetList().empty(), "DataSetDistributionList.Count > 0");
    Debugger::Assert(Find(MASTER_NAME) != DataSetList().end(), "Master DataSet does NOT exist");
    std::string name = dataSet.Get();
    if (name.empty() || Find(name) == DataSetList().end()) name = SetCustomTargetSetName();
    if (session == Session::Starts) Root::SetPostfix(name);
    return name;
}

std::string DataSetLoader::SetCustomTargetSetName()
{
    Store(MASTER_NAME);
    return MASTER_NAME;
}

bool DataSetLoader::SetPrefixAndReload(const std::string& name)
{
    const DataRoot* loaded = GetDataSetOf(name);
    const bool isThere = loaded || Resources::Has(Root::FileName(name));
    Debugger::Assert(isThere, "Target DataSet is null");
    if (!isThere) return false;
    const std::string before = Root::GetPostfix();
    Root::SetPostfix(name);
    if (!loaded) Root::Reload();
    if (DataRoot* current = Root::Data()) {
        // A set in memory needs no reload: its levels are copied over the data that Root holds
        // already.
        if (loaded) MergeLevels(*loaded, *current);
        LoadingInitializer::postfix.Set(name);
        Store(name);
        std::ostringstream line;
        line << "Reload : DataSet - " << name << " >> ManagedThreadId : " << std::this_thread::get_id();
        Debugger::Log(line.str());
        return true;
    }
    // Nothing has been saved yet, so the old postfix and a reload bring the former set back.
    Root::SetPostfix(before);
    Root::Reload();
    return false;
}

void DataSetLoader::Toggle(const std::function<void()>& done)
{
    const auto& all = DataSetList();
    auto next = Find(Root::GetPostfix());
    // Wraps around: of A, B and C, C leads to A. A current set that is not listed leads to the
    // master set.
    if (next != all.end() && ++next == all.end()) next = all.begin();
    SetPrefixAndReload(next == all.end() ? MASTER_NAME : next->dataSet);
    if (done) done();
}

DataRoot* DataSetLoader::GetDataSetOf(const std::string& name)
{
    // The master set tells under which kind of name the sets were stored. The map keeps ownership
    // of what is answered.
    const bool isStreamed = allLoadedDataSet.contains(GetStreamingSetName(MASTER_NAME));
    const auto found = allLoadedDataSet.find(isStreamed ? GetStreamingSetName(name) : name);
    return found == allLoadedDataSet.end() ? nullptr : found->second.get();
}

void DataSetLoader::MergeLevels(const DataRoot& target, DataRoot& current)
{
    current.currentLevel = nullptr;  // It may move.
    // Only ever grows: with 120 levels here and 100 in the target, the first 100 are replaced and
    // the last 20 stay.
    if (current.levelData.size() < target.levelData.size()) current.levelData.resize(target.levelData.size());
    std::ranges::copy(target.levelData, current.levelData.begin());
    current.itemUnlockLevel = target.itemUnlockLevel;
}

std::string DataSetLoader::GetDatasetBundleName(const std::string& name)
{
    return "dataset/" + ToLower(name);
}

}  // namespace quillow
