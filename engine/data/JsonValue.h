// A value of a JSON text whose members have no fixed names or kinds; all others are read into described records.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/JsonFields.h"

namespace quillow {

struct JsonValue {
    enum class Kind { Null, Bool, Number, Text, List, Object };

    Kind kind = Kind::Null;
    std::string text;              // The letters of a text; any other value as it is written.
    double number = 0;             // Also 1 for true.
    std::string name;              // Of an object's member.
    std::vector<JsonValue> parts;  // Of a list or an object.

    const JsonValue* Find(std::string_view itsName) const;  // Null when there is no such member.
};

// A broken text gives null, and so does one that is nested more than 100 deep.
JsonValue ReadJsonValue(const std::string& text, const std::string& place, Problems& problems);

}  // namespace quillow
