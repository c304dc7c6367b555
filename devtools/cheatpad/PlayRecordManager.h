#pragma once
#include "devtools/sheets/GoogleSheetManager.h"

namespace quillow {

// Writes a row for each level that is played by hand, into a sheet beside those of the solver.
class PlayRecordManager {
public:
    // Ends the one before. The header has the titles above the rows, if any.
    static void StartRecord(const std::string& sheetName, const SheetCells& header = {});
    static void StopRecord();
    static bool IsActive();
};

}  // namespace quillow
