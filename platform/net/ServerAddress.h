#pragma once
#include <string>

namespace quillow {

// Where the maker's servers are. The build's settings tell: "servers" for all of them, or one by its own name. Without
// a setting, the servers inside the game answer.
class ServerAddress {
public:
    static std::string Of(const std::string& setting, const std::string& path);

    static std::string Time() { return Of("timeServer", "/api/time.php"); }
    static std::string ControlCenter() { return Of("controlCenter", "/api/v1/profile?data="); }
    static std::string ECPMCap() { return Of("ecpmCapServer", "/api/v1/ecpm_cap?data="); }
    static std::string Collector() { return Of("collector", "/"); }
    static std::string StoreUpdate(bool isTest)
    {
        return Of(isTest ? "storeUpdateTestServer" : "storeUpdateServer", "/api/storeupdate/");
    }
    static std::string SolverLog() { return Of("solverLog", "/solver-log"); }
    static std::string Sheets(const std::string& script) { return Of("sheets", "/macros/s/" + script + "/exec"); }
};

}  // namespace quillow
