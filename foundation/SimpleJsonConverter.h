// Described objects as compact JSON and back, for what is sent and stored. Data files are read by `Resources::Load`.
#pragma once
#include <optional>
#include <string>

#include "engine/data/Log.h"
#include "foundation/DataText.h"

namespace quillow {

class SimpleJsonConverter {
public:
    template <class T>
    static std::string Serialize(T& object)
    {
        return WriteJson(object, JsonForm::Compact);
    }
    // None, with a log line for each fault, when the text does not fit.
    template <class T>
    static std::optional<T> Deserialize(const std::string& text)
    {
        std::optional<T> object(std::in_place);
        Problems problems;
        ReadData(text, "JSON", *object, problems);
        for (const std::string& problem : problems) LogError(problem);
        if (!problems.empty()) object.reset();
        return object;
    }
};

}  // namespace quillow
