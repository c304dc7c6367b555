#include "analytics/EventParameters.h"

#include <fmt/format.h>

#include "analytics/AnalyticsUtils.h"
#include "engine/data/JsonWriter.h"
#include "foundation/Debugger.h"

namespace quillow {
namespace {

template <class T>
bool Has(const T& pairs, const std::string& key)
{
    return std::any_of(pairs.begin(), pairs.end(), [&](const auto& pair) { return pair.first == key; });
}

// Lets the writer of records write parameters, whose names no record knows.
struct NamedValues {
    const EventParameters& parameters;

    void Describe(Fields& fields)
    {
        for (auto [key, value] : parameters.named) {
            double number = value.isNumber ? std::strtod(value.text.c_str(), nullptr) : 0;
            value.isNumber ? fields(key.c_str(), number) : fields(key.c_str(), value.text);
        }
    }
};

}  // namespace

EventValue::EventValue(int number) : text(std::to_string(number)), isNumber(true) {}
EventValue::EventValue(float number) : text(fmt::format("{:.7G}", number)), isNumber(true) {}
EventValue::EventValue(double number) : text(fmt::format("{}", number)), isNumber(true) {}

EventParameters& EventParameters::Add(const std::string& key, EventValue value)
{
    if (!Has(named, key)) named.emplace_back(key, std::move(value));
    return *this;
}

void EventParameters::AddUserProperties(const std::map<std::string, std::string>& properties)
{
    for (const auto& [key, value] : properties) {
        Debugger::Assert(!Has(named, key), "UserProperty Key " + key + "가 이미 존재합니다.");
        Add(key, value);
    }
}

bool EventParameters::Build()
{
    const auto given = std::exchange(named, {});
    for (const auto& [key, value] : given) Add(AnalyticsUtils::Convert2AlphanumericOrUnderscore(key), value);
    for (size_t i = 0; i < values.size(); ++i) Add(fmt::format("v{}", i + 1), values[i].text);
    return named.size() == given.size() + std::exchange(values, {}).size();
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
