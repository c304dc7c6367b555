#pragma once
#include <cstdint>
#include <optional>
#include <ranges>
#include <string>
#include <string_view>
#include <vector>

namespace quillow {

// The same number for the same text on every device and in every version.
uint64_t Hash(const std::string& text);

std::string Md5(const std::string& text);  // 32 digits in lower case.
std::string NewGuid();                     // "0f8fad5b-d9cb-469f-a165-70867728950e", never the same twice.
std::string UrlEncode(const std::string& text);

// As web forms do, and as our servers expect it: a space becomes "+", the digits of an escape are small letters.
std::string FormEscape(const std::string& text);
std::string FormUnescape(const std::string& text);
inline const char* BoolText(bool value)
{
    return value ? "True" : "False";
}
std::string Trim(const std::string& text);  // Without blanks at its ends.
std::string ToLower(std::string text);      // Latin letters without accents only.

std::optional<int> ReadInt(std::string_view text);  // A whole number, perhaps between spaces, and nothing else.
std::string MakeFloatForDisplay(float number);      // "3.0", "2.5".

// What the tools put around names that they make.
struct StringWrapper {
    static inline std::optional<std::string> prefix, postfix;
    static void Reset() { prefix = postfix = std::nullopt; }
};

// "1-3,5,8-" up to 10 is 1, 2, 3, 5, 8, 9, 10: `min` and `max` fill open ends. What is not understood is logged and
// left out.
using IndexRange = std::ranges::iota_view<int64_t, int64_t>;
std::vector<IndexRange> QueryToRanges(const std::string& query, int min, int max);
inline auto QueryToIndices(const std::string& query, int min, int max)  // One by one: ranges may be endless.
{
    return std::views::join(QueryToRanges(query, min, max));
}

}  // namespace quillow
