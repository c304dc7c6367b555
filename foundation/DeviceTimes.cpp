#include "foundation/DeviceTimes.h"

#include <algorithm>

#include "engine/data/AtReset.h"
#include "foundation/Prefs.h"

namespace quillow {
namespace {

struct Dated {
    std::string key;
    std::string before;  // The date of the trusted clock that it stands for.
    void Describe(Fields& fields)
    {
        fields("key", key);
        fields("before", before);
    }
};
struct AllDated {
    std::vector<Dated> list;
    void Describe(Fields& fields) { fields("list", list); }
};
JsonPref<AllDated> dated("DEVICE_TIMES");
const AtReset atReset([] { DeviceTimes::isCounting = false; });

}  // namespace

void DeviceTimes::OnSet(const std::string& key)
{
    AllDated all = dated.Get({});
    std::erase_if(all.list, [&](const Dated& date) { return date.key == key; });
    if (isCounting) all.list.push_back({key, ""});
    dated.Set(all);
}

void DeviceTimes::OnMend(const std::string& key)
{
    AllDated all = dated.Get({});
    if (!isCounting || std::ranges::find(all.list, key, &Dated::key) != all.list.end()) return;
    all.list.push_back({key, Preferences::GetText(key)});
    dated.Set(all);
}

void DeviceTimes::Move(TimeSpan jump)
{
    for (const Dated& date : dated.Get({}).list) {
        const auto stored = ReadDate(Preferences::GetText(date.key));
        if (!stored || *stored == smallestDate) continue;
        const DateTime moved = *stored + std::chrono::round<std::chrono::seconds>(jump);
        Preferences::SetText(date.key, date.before.empty() ? ToText(moved) : date.before);
    }
    dated.Set({});
}

}  // namespace quillow
