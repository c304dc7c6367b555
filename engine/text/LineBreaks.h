// Where the lines of a text may end, by the habits of each script.
#pragma once
#include <string_view>
#include <vector>

namespace quillow {

bool IsSpace(char32_t letter);  // One that a line may end with and that is not drawn there.

// For each letter whether a line may end behind it. Chinese and Japanese break between any two letters, but not before
// closing marks; Thai between words, which a dictionary finds; all others at spaces and behind hyphens.
std::vector<bool> FindLineBreaks(std::u32string_view letters);

}  // namespace quillow
