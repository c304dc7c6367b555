// The names of an enumeration's values as they stand in the code, so that nobody keeps a list of them.
#pragma once
#include <array>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/Fields.h"

namespace quillow {

// Empty when the enumeration has no such value.
template <auto value>
constexpr std::string_view NameOfValue()
{
    // "... [value = quillow::BlockItem::BOMB]", or "(quillow::BlockItem)99" for one without a name.
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_suffix(1);
    text.remove_prefix(text.rfind(':') + 1);
    return text.find(')') != text.npos ? std::string_view() : text;
}

// Only names of the values from -1 to 63 are known.
template <class Enum>
struct EnumNames {
    static constexpr int first = -1, count = 65;
    static constexpr auto texts = []<int... index>(std::integer_sequence<int, index...>) {
        return std::array{NameOfValue<Enum(index + first)>()...};
    }(std::make_integer_sequence<int, count>());
};

// A value without a name gives its number.
template <class Enum>
std::string EnumName(Enum value)
{
    using Names = EnumNames<Enum>;
    const int index = int(value) - Names::first;
    const bool hasName = index >= 0 && index < Names::count && !Names::texts[size_t(index)].empty();
    return hasName ? std::string(Names::texts[size_t(index)]) : std::to_string(int(value));
}

// All values with their names, in order: what `NamesOf` answers for an enumeration that data files spell as the code.
template <class Enum>
std::span<const ChoiceName> ChoicesOf()
{
    static const auto choices = [] {
        using Names = EnumNames<Enum>;
        std::vector<ChoiceName> named;
        for (int index = 0; index < Names::count; ++index) {
            const std::string_view name = Names::texts[size_t(index)];
            if (!name.empty()) named.push_back({name, index + Names::first});
        }
        return named;
    }();
    return choices;
}

}  // namespace quillow
