#include "shell/DataSetLoader.h"

#include <fmt/format.h>
#include <fmt/std.h>

#include <algorithm>
#include <thread>

#include "engine/data/Preferences.h"
#include "engine/scene/Resources.h"
#include "foundation/DataSetDistribution.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/Root.h"
#include "foundation/TextExtension.h"

namespace quillow {
namespace {

const StringPref dataSet("Dataset_22.03.17");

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
    const bool isThere = Resources::Has(Root::FileName(name));
    Debugger::Assert(isThere, "Target DataSet is null");
    if (!isThere) return false;
    const std::string before = Root::GetPostfix();
    Root::SetPostfix(name);
    Root::Reload();
    if (Root::Data()) {
        Store(name);
        Debugger::Log(fmt::format("Reload : DataSet - {} >> ManagedThreadId : {}", name, std::this_thread::get_id()));
        return true;
    }
    Root::SetPostfix(before);
    Root::Reload();
    return false;
}

void DataSetLoader::Toggle(const std::function<void()>& done)
{
    const auto& all = DataSetList();
    auto next = Find(Root::GetPostfix());
    if (next != all.end() && ++next == all.end()) next = all.begin();
    SetPrefixAndReload(next == all.end() ? MASTER_NAME : next->dataSet);
    if (done) done();
}

std::string DataSetLoader::GetDatasetBundleName(const std::string& name)
{
    return "dataset/" + ToLower(name);
}

}  // namespace quillow
