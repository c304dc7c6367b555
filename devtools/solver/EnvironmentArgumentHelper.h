#pragma once
#include <optional>
#include <string>
#include <vector>

#include "devtools/sheets/GoogleSheetManager.h"

namespace quillow {

struct IBaseSheetData;
struct SolverSetting;

// A run of the solver that is started from the command line, as `quillow RunGroup=/tmp/results Levels=1-20
// PlayCount=5 MoveMultiplier=3`. Its rows go to the solver's log on the web, its course to a file in the folder named
// like its group; at the end the program quits.
class EnvironmentArgumentHelper {
public:
    // Keeps all words of the form key=value. Capitals make no difference in a key, and the last value holds. False: the
    // run's course can't be written.
    static bool ParseArguments(const std::vector<std::string>& arguments);
    // Why the solver can't play what they ask for, of so many levels. Empty: it can.
    static std::string FindFault(const std::vector<std::string>& arguments, int levelCount);
    static bool HasArgument();
    static std::optional<SolverSetting> ReadSetting();  // None: a number isn't one.
    static std::string ExtraParameter();                // Free text for the game. Empty without one.
    static void StartSolver(float timeScale, const SheetCells& sheetHeader = {});

    // --- Called by the harness
    static void OnEndGame(const IBaseSheetData& result);
    static void OnStopSolver();
};

}  // namespace quillow
