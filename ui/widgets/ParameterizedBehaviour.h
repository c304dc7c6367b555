#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

// Values that a template keeps for whoever looks for them.
class ParameterizedBehaviour : public Component {
public:
    void Describe(Fields& fields) override
    {
        fields("intValue", intValue);
        fields("strValue", strValue);
        fields("floatValue", floatValue);
    }

    std::vector<int> intValue;
    std::vector<std::string> strValue;
    std::vector<float> floatValue;
};

}  // namespace quillow
