#pragma once
#include <string>
#include <vector>

#include "engine/data/Fields.h"

namespace quillow {

// Marks a field that holds the name of one of a class's static fields: the inspector offers these. The class lists them
// as others list theirs, in a static function.
struct StaticFieldNamesInClass {
    explicit StaticFieldNamesInClass(void (*describeStatics)(Fields& fields));

    std::vector<std::string> fieldNames;
};

}  // namespace quillow
