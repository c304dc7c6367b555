#pragma once
#include <string>

namespace quillow {

// Writes a row for each level that is played by hand, into a sheet beside those of the solver.
class PlayRecordManager {
public:
    static void StartRecord(const std::string& sheetName);  // Ends the one before.
    static void StopRecord();
    static bool IsActive();
};

}  // namespace quillow
