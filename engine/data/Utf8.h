// Text as single letters and back.
#pragma once
#include <string>
#include <string_view>

namespace quillow {

// Bytes that are no UTF-8 become U+FFFD, one for each.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view letters);

}  // namespace quillow
