// The names of an enumeration's values as they stand in the code, so that nobody keeps a list of them.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <utility>

namespace quillow {

// Empty when the enumeration has no such value.
template <auto value>
constexpr std::string_view NameOfValue()
{
    // "... [value = quillow::BlockItem::BOMB]", or "(quillow::BlockItem)99" for one without a name.
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_suffix(1);
    text.remove_prefix(text.rfind(' ') + 1);
    return text.find(')') != text.npos ? std::string_view() : text.substr(text.rfind(':') + 1);
}

// A value without a name gives its number. Only names of the values from -1 to 63 are known.
template <class Enum>
std::string EnumName(Enum value)
{
    constexpr int first = -1, count = 65;
    static constexpr auto names = []<int... index>(std::integer_sequence<int, index...>) {
        return std::array{NameOfValue<Enum(index + first)>()...};
    }(std::make_integer_sequence<int, count>());
    const int index = int(value) - first;
    const bool hasName = index >= 0 && index < count && !names[size_t(index)].empty();
    return hasName ? std::string(names[size_t(index)]) : std::to_string(int(value));
}

}  // namespace quillow
