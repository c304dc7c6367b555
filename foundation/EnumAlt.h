// Enumerations whose values have a name and can be declared in several places, and steps through ordinary ones.
#pragma once
#include <compare>
#include <concepts>
#include <string>

#include "engine/data/Fields.h"

namespace quillow {

// `struct TabType : EnumAlt<TabType> { using EnumAlt::EnumAlt; };`, and in any file `const TabType Home{1, "Home"};`.
// The number alone decides whether two values are the same.
template <class T>
class EnumAlt {
public:
    EnumAlt(int val, std::string name) : val(val), name(std::move(name)) {}

    explicit EnumAlt(int val) : val(val) {}  // Equal to the declared value of that number, but without its name.

    explicit operator int() const { return val; }
    const std::string& ToString() const { return name; }
    auto operator<=>(const EnumAlt& other) const { return val <=> other.val; }
    bool operator==(const EnumAlt& other) const { return val == other.val; }
    auto operator<=>(int other) const { return val <=> other; }
    bool operator==(int other) const { return val == other; }

private:
    int val;
    std::string name;
};

// The value declared `steps` after this one, round in a circle. Their order is that of `NamesOf`.
template <NamedChoice T>
T Step(T value, int steps)
{
    const std::span<const ChoiceName> all = NamesOf(value);
    const int count = int(all.size());
    for (int i = 0; i < count; ++i)
        if (all[i].value == int(value)) return T(all[((i + steps) % count + count) % count].value);
    return T(all[0].value);
}
template <NamedChoice T>
T NextOrFirst(T value)
{
    return Step(value, 1);
}
template <NamedChoice T>
T PrevOrLast(T value)
{
    return Step(value, -1);
}

}  // namespace quillow

template <class T>
    requires std::derived_from<T, quillow::EnumAlt<T>>
struct std::hash<T> {
    size_t operator()(const T& value) const { return size_t(int(value)); }
};
