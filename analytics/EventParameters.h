#pragma once
#include <initializer_list>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace quillow {

// A text, or a number with the digits that it has in every country.
struct EventValue {
    EventValue(std::string text) : text(std::move(text)) {}
    EventValue(const char* text) : text(text) {}
    EventValue(int number);
    EventValue(float number);
    EventValue(double number);

    std::string text;
    bool isNumber = false;  // To the services whole numbers are texts.
};

// What an event tells beside its name: values under names, or just in their order.
//
//  AnalyticsHelper::LogEvent("level_end", FIREBASE, EventParameters().Add("level_name", stage));
//  AnalyticsHelper::LogEvent("impression", {popupName, 3});  // Arrives as v1 and v2.
class EventParameters {
public:
    using Texts = std::vector<std::pair<std::string, std::string>>;

    EventParameters() = default;
    EventParameters(std::initializer_list<EventValue> values) : values(values) {}
    EventParameters(std::vector<EventValue> values) : values(std::move(values)) {}

    EventParameters& Add(const std::string& key, EventValue value);
    // A key that is there already keeps its value.
    void AddUserProperties(const std::map<std::string, std::string>& properties);

    // As senders get them: all values have names, made of plain letters. False when two would have the same.
    bool Build();

    Texts ToTexts() const;       // The named ones.
    std::string ToJson() const;  // The same.

    std::vector<std::pair<std::string, EventValue>> named;  // In the order in which they came.
    std::vector<EventValue> values;
};

}  // namespace quillow
