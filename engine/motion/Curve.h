// A smooth curve through keys, as data files draw it: a value over time.
#pragma once
#include <vector>

namespace quillow {

class Fields;

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        float inTangent = 0, outTangent = 0;  // Slopes just before and just after the key.
        void Describe(Fields& fields);
    };

    Curve() = default;
    Curve(std::vector<Key> keys) : keys(std::move(keys)) {}  // In order of time.

    static float Between(const Key& a, const Key& b, float time);
    float At(float time) const;  // Before the first and after the last key, their values. 0 without keys.
    void Describe(Fields& fields);

private:
    std::vector<Key> keys;
};

}  // namespace quillow
