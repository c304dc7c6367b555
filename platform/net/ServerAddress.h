#pragma once
#include <string>

namespace quillow {

// Where the maker's servers are. The build's settings tell: "servers" for all of them, or one by its own name. Without
// a setting, the servers inside the game answer.
class ServerAddress {
public:
    static std::string Of(const std::string& setting, const std::string& path);
    static std::string Time() { return Of("timeServer", "/api/time.php"); }
};

}  // namespace quillow
