/*
 * Parses JSON texts and hands their values to described fields. ParseJson makes the tree or null,
 * and JsonReader answers the field calls from it, with `groups` as the stack of objects and lists
 * it stands in. The value methods look their member up with Take in the innermost group, which
 * also marks it as used. A value of the wrong kind goes to `problems`, and number, text and colour
 * fields then keep what they had. Members left unmarked are named when their group ends, those of
 * the outermost one when the reader is destroyed.
 */
#include "engine/data/JsonFields.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/data/HexColor.h"

namespace quillow {
namespace {

std::string LineAndColumn(const std::string& text, size_t byte)
{
    const TextPosition position = PositionOf(text, byte);
    return "line " + std::to_string(position.line) + ", column " + std::to_string(position.column);
}

// Texts come from outside, too, and whoever walks through them does it by recursion.
std::optional<size_t> FindTooDeep(std::string_view text)
{
    constexpr int deepest = 100;
    int depth = 0;
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char letter = text[i];
        // The letter after a backslash is skipped, so that an escaped quote does not end the text.
        if (isInText && letter == '\\') ++i;
        if (letter == '"') isInText = !isInText;
        if (isInText) continue;
        if (letter == '[' || letter == '{') ++depth;
        if (letter == ']' || letter == '}') --depth;
        // The 101st bracket that is open at once is the one reported.
        if (depth > deepest) return i;
    }
    return std::nullopt;
}

}  // namespace

TextPosition PositionOf(const std::string& text, size_t byte)
{
    // A position past the end, such as the npos of a failed search, counts as the end of the text.
    const auto end = text.begin() + std::ptrdiff_t(std::min(byte, text.size()));
    const auto lineStart = std::find(std::reverse_iterator(end), text.rend(), '\n').base();
    return {size_t(1 + std::count(text.begin(), end, '\n')), size_t(end - lineStart + 1)};
}

nlohmann::ordered_json ParseJson(const std::string& text, const std::function<void(size_t byte)>& onBroken)
{
    // This has to come before parsing, since the depth is what makes recursion over the finished
    // tree run out of stack.
    if (const auto byte = FindTooDeep(text)) {
        onBroken(*byte);
        return nullptr;
    }
    try {
        auto json = nlohmann::ordered_json::parse(text);
        // Null is the sign of failure here, so a text that is just `null` is reported as broken,
        // too. Callers can rely on a null result having called onBroken.
        if (!json.is_null()) return json;
        onBroken(0);
    } catch (const nlohmann::json::parse_error& error) {
        // The library counts bytes from 1, with 0 for an unknown place; onBroken wants them from
        // 0.
        onBroken(error.byte > 0 ? error.byte - 1 : 0);
    } catch (const nlohmann::json::out_of_range& error) {  // A number such as 1e400, which the message quotes.
        const std::string message = error.what();
        const size_t start = message.find('\'') + 1;
        // This exception carries no byte, so the number quoted in its message is looked up in the
        // text.
        onBroken(text.find(message.substr(start, message.rfind('\'') - start)));
    }
    return nullptr;
}

nlohmann::ordered_json ParseJson(const std::string& text, const std::string& place, Problems& problems)
{
    return ParseJson(text,
                     [&](size_t byte) { problems.push_back(place + ": broken at " + LineAndColumn(text, byte)); });
}

bool ReadJson(const std::string& text, const std::string& place, const std::function<void(Fields&)>& describe,
              Problems& problems)
{
    const auto json = ParseJson(text, place, problems);
    if (json.is_null()) return false;
    // The reader is made before the check for an object, because its constructor is what reports a
    // list or a number at the top.
    JsonReader reader(json, place, problems);
    if (!json.is_object()) return false;
    describe(reader);
    return true;
}

JsonReader::JsonReader(const Json& json, std::string place, Problems& problems, FindNode findNode, JsonOrigin origin)
    : place(std::move(place)),
      problems(problems),
      findNode(std::move(findNode)),
      origin(origin)
{
    // The outermost path is empty, so that the paths in problems begin with a member's name. The
    // reader keeps pointers into `json` and a reference to `problems`: both must outlive it, as
    // the destructor still uses them.
    groups.push_back({&json, "", {}});
    if (!json.is_object()) Report("", "must be an object");
}

JsonReader::~JsonReader()
{
    // The outermost group is not closed by EndGroup. A call of AddProblem from here reaches the
    // one of this class, not an override, as the derived part is already gone.
    ReportUnused();
}

const JsonReader::Json* JsonReader::Take(const char* name)
{
    Group& group = groups.back();
    // In a list the name is the index in digits, such as "2". It is not checked against the size,
    // so callers must stay below the count that BeginList gave.
    if (group.json->is_array()) return &(*group.json)[std::stoul(name)];
    const auto found = group.json->find(name);
    if (found == group.json->end()) return nullptr;
    // Marked before the test for null, so that a member counts as asked for whatever it holds.
    group.used.emplace_back(name);
    return found->is_null() && origin == JsonOrigin::Exchanged ? nullptr : &*found;
}

bool JsonReader::IsGiven(const char* name, bool)
{
    // Null and left out both mean that an optional field has no value; what the field held before
    // plays no part.
    const Json* json = Take(name);
    return json && !json->is_null();
}

void JsonReader::Report(const std::string& name, const std::string& fault)
{
    AddProblem(groups.back().path + name, fault);
}

void JsonReader::AddProblem(const std::string& path, const std::string& fault)
{
    problems.push_back(place + ": " + (path.empty() ? "" : path + " ") + fault);
}

void JsonReader::ReportUnused()
{
    // Looks at the innermost group, so it must run before that group is popped. Lists have no
    // names to check.
    const auto& [json, path, used] = groups.back();
    if (!json->is_object() || origin == JsonOrigin::Exchanged) return;
    for (const auto& [name, value] : json->items())
        if (std::ranges::find(used, name) == used.end()) Report(name, "is unknown");
}

template <class T>
void JsonReader::Number(const char* name, T& value)
{
    const Json* json = Take(name);
    if (!json) return;
    if constexpr (std::is_integral_v<T>) {
        if (!json->is_number_integer()) return Report(name, "must be a whole number");
        const auto number = json->get<int64_t>();
        // An unsigned number beyond the range of int64_t turns negative in get:
        // 9223372036854775808 becomes the lowest int64_t. Comparing with T(number) finds the rest:
        // 3000000000 as an int gives -1294967296.
        const bool isWrapped = number < 0 && json->is_number_unsigned();
        if (number != T(number) || isWrapped) return Report(name, "is too large");
        value = T(number);
    } else {
        if (!json->is_number()) return Report(name, "must be a number");
        value = json->get<T>();
    }
}

void JsonReader::Numbers(const char* name, std::initializer_list<float*> parts, size_t atLeast)
{
    const Json* json = Take(name);
    if (!json) return;
    const auto isNumber = [](const Json& part) { return part.is_number(); };
    // All parts are checked before the first is written, so a faulty list changes nothing.
    if (!json->is_array() || json->size() < atLeast || json->size() > parts.size() ||
        !std::all_of(json->begin(), json->end(), isNumber))
        return Report(name, "must be a list of " + std::to_string(parts.size()) + " numbers");
    // Parts that a shorter list lacks keep their values: [1, 2] for a Vector3 leaves z alone.
    for (size_t i = 0; i < json->size(); ++i) *parts.begin()[i] = (*json)[i].get<float>();
}

void JsonReader::Value(const char* name, bool& value)
{
    const Json* json = Take(name);
    if (!json) return;
    if (!json->is_boolean()) return Report(name, "must be true or false");
    value = json->get<bool>();
}

void JsonReader::Value(const char* name, int& value)
{
    Number(name, value);
}
void JsonReader::Value(const char* name, int64_t& value)
{
    Number(name, value);
}
void JsonReader::Value(const char* name, float& value)
{
    Number(name, value);
}
void JsonReader::Value(const char* name, double& value)
{
    Number(name, value);
}

void JsonReader::Value(const char* name, std::string& value)
{
    const Json* json = Take(name);
    if (!json) return;
    if (!json->is_string()) return Report(name, "must be a text");
    value = json->get<std::string>();
}

void JsonReader::Value(const char* name, Vector2& value)
{
    Numbers(name, {&value.x, &value.y}, 2);
}
void JsonReader::Value(const char* name, Vector3& value)
{
    Numbers(name, {&value.x, &value.y, &value.z}, 2);
}

void JsonReader::Value(const char* name, Color& value)
{
    // Looks without Take, because Numbers or the text overload takes the member afterwards. A
    // member that is left out goes to Numbers as well, which then does nothing.
    const auto& group = *groups.back().json;
    const auto found = group.is_object() ? group.find(name) : group.begin() + std::stol(name);
    if (found == group.end() || !found->is_string()) return Numbers(name, {&value.r, &value.g, &value.b, &value.a}, 3);
    std::string text;
    Value(name, text);
    const auto color = ReadHexColor(text);
    if (!color) return Report(name, "is no colour: " + text);
    value = *color;
}

void JsonReader::Choice(const char* name, int& value, std::span<const ChoiceName> names)
{
    const Json* json = Take(name);
    if (!json || *json == "") return;
    // A choice with the value 2 is found by its name, by 2 and by "2".
    const auto found = std::ranges::find_if(names, [&](const ChoiceName& choice) {  // Its number may be a text, too.
        return *json == choice.name || *json == choice.value || *json == std::to_string(choice.value);
    });
    if (found == names.end())
        return Report(name, "has no choice " + (json->is_string() ? json->get<std::string>() : json->dump()));
    value = found->value;
}

// A member that is left out keeps `current`, while null clears the reference. Anything that
// findNode cannot resolve, or that is no text, clears it as well and sets the dead reference flag.
Node* JsonReader::Reference(const char* name, Node* current)
{
    const Json* json = Take(name);
    if (!json) return current;
    if (json->is_null()) return nullptr;
    Node* node = findNode && json->is_string() ? findNode(json->get<std::string>()) : nullptr;
    if (node) return node;
    hasDeadReference = true;
    Report(name, "refers to nothing: " + json->dump());
    return nullptr;
}

void JsonReader::Mismatch(const char* name)
{
    hasDeadReference = true;
    Report(name, "refers to an object without the component");
}

void JsonReader::Missing(const char* name)
{
    const Json* json = Take(name);
    if (json && !json->is_null()) return;  // It was told already what is wrong with it.
    hasDeadReference = true;
    Report(name, "is missing");
}

bool JsonReader::BeginGroup(const char* name)
{
    const Json* json = Take(name);
    if (!json) return false;
    if (!json->is_object()) {
        Report(name, "must be an object");
        return false;
    }
    // The slash ends the path here, so that Report can just append a name: "a/" and "b" give
    // "a/b". A false return has pushed nothing, so EndGroup belongs to a true one alone.
    groups.push_back({json, groups.back().path + name + "/", {}});
    return true;
}

bool JsonReader::BeginList(const char* name, size_t& count, bool)
{
    const Json* json = Take(name);
    if (!json) return false;
    if (!json->is_array()) {
        Report(name, "must be a list");
        return false;
    }
    // The caller learns the length here and then asks for the elements by index.
    count = json->size();
    groups.push_back({json, groups.back().path + name + "/", {}});
    return true;
}

void JsonReader::EndGroup()
{
    ReportUnused();
    groups.pop_back();
}

}  // namespace quillow
