#pragma once
#include <string>
#include <vector>

#include "engine/data/JsonWriter.h"

namespace quillow {

// The JSON object `theirs` with all that differs between `before` and `mine`, member by member, so that the work of two
// people comes together. A list counts as one value: what it holds belongs together. `replaced` gets a line for each
// value that both have changed. Empty when one of the texts is broken.
std::string MergeJson(const std::string& before, const std::string& mine, const std::string& theirs, JsonForm form,
                      std::vector<std::string>& replaced);

}  // namespace quillow
