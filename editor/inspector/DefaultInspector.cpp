/*
 * Maps the fields that an object describes to rows of MobileGUILayout, and writes what a row
 * returns straight back into the field. Groups and lists nest through path, which BeginGroup
 * lengthens and EndGroup shortens, while turned keeps from pass to pass which groups were switched
 * by hand.
 */
#include "editor/inspector/DefaultInspector.h"

#include <charconv>

#include "editor/inspector/MobileGUILayout.h"
#include "editor/inspector/RoriduRodedezuzConfig.h"
#include "engine/scene/Node.h"

namespace quillow {

static constexpr size_t mostEntries = 999;  // One slip of a key must not fill the memory.

void DefaultInspector::Value(const char* name, bool& value)
{
    value = MobileGUILayout::Toggle(name, value);
}

void DefaultInspector::Value(const char* name, int& value)
{
    value = MobileGUILayout::IntField(name, value);
}

void DefaultInspector::Value(const char* name, int64_t& value)
{
    const std::string written = MobileGUILayout::TextField(name, std::to_string(value));
    // Text that is no number, or one too big for 64 bits, leaves the value as it was. Of "12a" the
    // 12 is taken.
    std::from_chars(written.data(), written.data() + written.size(), value);
}

void DefaultInspector::Value(const char* name, float& value)
{
    value = MobileGUILayout::FloatField(name, value);
}

void DefaultInspector::Value(const char* name, double& value)
{
    const auto shown = float(value);  // Less exact: only what is new is taken over.
    if (const float now = MobileGUILayout::FloatField(name, shown); now != shown) value = now;
}

void DefaultInspector::Value(const char* name, std::string& value)
{
    value = MobileGUILayout::TextField(name, value);
}

void DefaultInspector::Value(const char* name, Vector2& value)
{
    value = MobileGUILayout::Vector2Field(name, value);
}

void DefaultInspector::Value(const char* name, Vector3& value)
{
    value = MobileGUILayout::Vector3Field(name, value);
}

void DefaultInspector::Value(const char* name, Color& value)
{
    const Vector3 parts = MobileGUILayout::Vector3Field(name, {value.r, value.g, value.b});
    value = {parts.x, parts.y, parts.z, MobileGUILayout::Slider(name + std::string(".alpha"), value.a, 0, 1)};
}

void DefaultInspector::Choice(const char* name, int& value, std::span<const ChoiceName> names)
{
    std::vector<std::string> options;
    for (const ChoiceName& choice : names) options.emplace_back(choice.name);
    const auto now = std::ranges::find(names, value, &ChoiceName::value);
    // A value without a name gives the index names.size(). The popup hands that back as long as
    // nothing else is picked, and the check below then leaves the value alone.
    const int picked = MobileGUILayout::Popup(name, int(now - names.begin()), options);
    if (picked < int(names.size())) value = names[size_t(picked)].value;
}

Node* DefaultInspector::Reference(const char* name, Node* current)
{
    MobileGUILayout::LabelField(name + std::string(": ") + (current ? current->name : "none"));
    return current;
}

bool DefaultInspector::BeginGroup(const char* name)
{
    const std::string group = path + name;
    const bool isUsual = RoriduRodedezuzConfig::Instance().showAllDefaultInspector;
    // Only departures from the setting are stored. A group in turned is unfolded if groups are
    // usually folded, and folded if they are usually unfolded.
    bool isUnfolded = turned.contains(group) != isUsual;
    if (MobileGUILayout::Foldout(name, isUnfolded) != isUsual)
        turned.insert(group);
    else
        turned.erase(group);
    // The path grows only when true is returned, so EndGroup belongs to a true result alone. A
    // click shows its effect in the next pass, as isUnfolded is still the state from before it.
    if (isUnfolded) path = group + ".";
    return isUnfolded;
}

bool DefaultInspector::BeginList(const char* name, size_t& count, bool)
{
    if (!BeginGroup(name)) return false;
    // A list that is already longer than 999 keeps its length as the limit, or drawing it would
    // cut it.
    const auto most = int(std::max(mostEntries, count));
    count = MobileGUILayout::Length("count", count, {0, most});
    return true;
}

void DefaultInspector::EndGroup()
{
    // "rate.steps." loses its last dot, then everything after the dot before, which leaves
    // "rate.".
    path.pop_back();
    path.resize(path.rfind('.') + 1);  // Without any, npos + 1 is 0.
}

}  // namespace quillow
