#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Routine.h"

namespace quillow {

// Questions to the maker's servers, enciphered as one value of the address.
class KorvaneRequest {
public:
    using Parameters = std::vector<std::pair<std::string, std::string>>;  // Sent in this order.

    // The address ends in "?data=". Whatever goes wrong gives an empty answer and one log line.
    static Task<std::string> GetAsync(std::string url, Parameters parameters);

    static std::string GetParameter(const Parameters& parameters);
    static std::string EncryptForUrl(const std::string& query);
};

}  // namespace quillow
