#include "engine/data/JsonMerge.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/JsonFields.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

struct AnyObject {
    void Describe(Fields&) {}
    OtherMembers others;
};

std::string Shorten(const Json& value)
{
    constexpr size_t most = 160;
    const std::string text = value.dump();
    return text.size() <= most ? text : text.substr(0, most) + "...";
}

void PutChanges(const Json& before, const Json& mine, const std::string& path, Json& theirs,
                std::vector<std::string>& replaced)
{
    for (const auto& [name, value] : mine.items()) {
        const Json old = before.is_object() ? before.value(name, Json()) : Json();
        if (value == old) continue;
        Json& now = theirs[name];
        if (value.is_object() && now.is_null()) now = Json::object();
        if (value.is_object() && now.is_object()) {
            PutChanges(old, value, path + name + "/", now, replaced);
            continue;
        }
        if (now != old && now != value)
            replaced.push_back(fmt::format("{}{}: {}, here {}", path, name, Shorten(now), Shorten(value)));
        now = value;
    }
}

}  // namespace

std::string MergeJson(const std::string& before, const std::string& mine, const std::string& theirs, JsonForm form,
                      std::vector<std::string>& replaced)
{
    Problems problems;
    const Json old = ParseJson(before, "", problems), changed = ParseJson(mine, "", problems);
    Json both = ParseJson(theirs, "", problems);
    if (!problems.empty() || !both.is_object()) return {};
    PutChanges(old, changed, "", both, replaced);
    AnyObject whole{std::make_shared<const Json>(std::move(both))};
    return WriteJson(whole, form);
}

}  // namespace quillow
