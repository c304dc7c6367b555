/*
 * Copies a parsed JSON tree into plain JsonValue records, part by part through recursion, so that
 * users need not include the JSON library. The depth limit of ParseJson bounds that recursion.
 */
#include "engine/data/JsonValue.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quillow {
namespace {

using Json = nlohmann::ordered_json;

JsonValue::Kind KindOf(const Json& json)
{
    using Kind = JsonValue::Kind;
    return json.is_boolean()  ? Kind::Bool
           : json.is_number() ? Kind::Number
           : json.is_string() ? Kind::Text
           : json.is_array()  ? Kind::List
           : json.is_object() ? Kind::Object
                              : Kind::Null;
}

JsonValue ToValue(const Json& json, std::string name = "")
{
    JsonValue value;
    value.kind = KindOf(json);
    value.name = std::move(name);
    // A text is stored without quotes and escapes; other kinds keep their compact JSON form, lists
    // and objects included.
    value.text = json.is_string() ? json.get<std::string>() : json.dump();
    if (json.is_boolean()) value.number = json.get<bool>();
    if (json.is_number()) value.number = json.get<double>();
    if (json.is_structured())
        for (const auto& [itsName, part] : json.items()) value.parts.push_back(ToValue(part, itsName));
    return value;
}

}  // namespace

const JsonValue* JsonValue::Find(std::string_view itsName) const
{
    const auto found = std::ranges::find(parts, itsName, &JsonValue::name);
    // The library names list elements by index, "0", "1" and so on. The check of the kind keeps
    // Find from matching those.
    return kind == Kind::Object && found != parts.end() ? &*found : nullptr;
}

JsonValue ReadJsonValue(const std::string& text, const std::string& place, Problems& problems)
{
    return ToValue(ParseJson(text, place, problems));
}

}  // namespace quillow
