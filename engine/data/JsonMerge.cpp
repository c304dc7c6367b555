/*
 * Carries the changes between two JSON texts over into a third. MergeJson parses all three, and
 * PutChanges walks the members of `mine`, going into objects and writing what differs from
 * `before` into `theirs`. Where both sides changed a value, `mine` wins and the lost one is noted
 * in `replaced`.
 */
#include "engine/data/JsonMerge.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/data/JsonFields.h"
#include "engine/data/Utf8.h"

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

// Describes no fields of its own and carries the whole object in `others`, so that WriteJson can
// take it like a record.
struct AnyObject {
    void Describe(Fields&) {}
    OtherMembers others;
};

// When one of the two is too long, both begin shortly before they differ.
std::string Shorten(const Json& value, const Json& other)
{
    constexpr size_t most = 160, common = 40;  // Letters.
    // Counted and cut in letters, not bytes, so that no UTF-8 sequence is split.
    const std::u32string text = DecodeUtf8(value.dump()), otherText = DecodeUtf8(other.dump());
    if (std::max(text.size(), otherText.size()) <= most) return value.dump();
    const auto same = size_t(std::ranges::mismatch(text, otherText).in1 - text.begin());
    const size_t start = same - std::min(same, common);
    // Texts of 300 letters that first differ at letter 100 are shown from 60 on, 160 letters long,
    // with dots at both ends.
    return (start > 0 ? "..." : "") + EncodeUtf8(text.substr(start, most)) + (text.size() > start + most ? "..." : "");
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
        // With 1 before and 2 in `mine`, a 3 in `theirs` is noted as replaced; a 1 or a 2 there is
        // no conflict.
        if (now != old && now != value)
            replaced.push_back(fmt::format("{}{}: {}, here {}", path, name, Shorten(now, value), Shorten(value, now)));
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
