/*
 * Gathers what an event tells and turns it into a list of texts or a JSON object. Values come in
 * under names or just in their order, and Build gives the latter names too. It has to run before
 * ToTexts and ToJson, since both read the named ones alone.
 */
#include "analytics/EventParameters.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "analytics/AnalyticsUtils.h"
#include "engine/data/JsonWriter.h"
#include "foundation/Debugger.h"

namespace quillow {
namespace {

// Lets the writer of records write parameters, whose names no record knows.
struct NamedValues {
    const EventParameters& parameters;

    void Describe(Fields& fields)
    {
        // Each pair is copied because fields may write into what it is given, while the parameters
        // here are const.
        for (auto [key, value] : parameters.named) {
            double number = value.isNumber ? std::strtod(value.text.c_str(), nullptr) : 0;
            value.isNumber ? fields(key.c_str(), number) : fields(key.c_str(), value.text);
        }
    }
};

}  // namespace

EventValue::EventValue(int number) : text(std::to_string(number)) {}
// Seven significant digits suit a float: 0.1f becomes "0.1", not the longer digits it would show
// as a double.
EventValue::EventValue(float number) : text(fmt::format("{:.7G}", number)), isNumber(true) {}
EventValue::EventValue(double number) : text(fmt::format("{}", number)), isNumber(true) {}

EventParameters& EventParameters::Add(const std::string& key, EventValue value)
{
    named.emplace_back(key, std::move(value));
    return *this;
}

void EventParameters::AddUserProperties(const std::map<std::string, std::string>& properties)
{
    for (const auto& [key, value] : properties) {
        const bool isTaken =
            std::any_of(named.begin(), named.end(), [&](const auto& pair) { return pair.first == key; });
        Debugger::Assert(!isTaken, "UserProperty Key " + key + "가 이미 존재합니다. It is there already.");
        if (!isTaken) Add(key, value);
    }
}

bool EventParameters::Build()
{
    for (auto& [key, value] : named) key = AnalyticsUtils::Convert2AlphanumericOrUnderscore(key);
    // Just the text is handed on, so a number given by position arrives as text: {2.5f} becomes v1
    // with "2.5".
    for (size_t i = 0; i < values.size(); ++i) Add(fmt::format("v{}", i + 1), values[i].text);
    // Emptied so that another Build does not add v1 a second time.
    values.clear();
    std::set<std::string> keys;
    for (const auto& [key, value] : named) keys.insert(key);
    return keys.size() == named.size();
}

EventParameters::Texts EventParameters::ToTexts() const
{
    Texts texts;
    for (const auto& [key, value] : named) texts.emplace_back(key, value.text);
    return texts;
}

std::string EventParameters::ToJson() const
{
    NamedValues described{*this};
    return WriteJson(described, JsonForm::Compact);
}

}  // namespace quillow
