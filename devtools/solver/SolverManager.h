#pragma once
#include <memory>

#include "devtools/solver/SolverResult.h"

namespace quillow {

struct SolverSetting {
    std::string sheetName{};           // Of the sheet that gets the rows. Blank: none.
    SheetCells sheetHeader{};          // The titles above them, if any.
    std::string levels = "1";          // "1,5,10-20"; ranges may be open.
    bool randomMode = false;           // Only some of the levels, in any order:
    int randomModeCount = 0;           // so many.
    bool advanceAfterWinning = false;  // A level that is cleared is not played again.
    int playCount = 1;                 // Of each level.
    float allowedMoveMultiplier = 1;   // Of each level's moves.
};

// How the harness reaches the game.
class ISolverHandler {
public:
    virtual ~ISolverHandler() = default;
    virtual int GetLastLevelIndex() = 0;  // Where open ranges end.
    // Lets a player play it, who then calls `OnLevelFinished` once. False: there is no such level.
    virtual bool StartLevel(int levelNumber) = 0;
    virtual void StopSolver() = 0;
    virtual std::string GetGoogleSheetId() = 0;
};

// Lets an automatic player play a list of levels, each a number of times, and writes a row for each play.
class SolverManager {
public:
    static void StartSolver(const SolverSetting& setting);
    static void StopSolver();  // Also by itself, at the end of the list.
    static bool IsActive();
    static int GetLastLevelIndex();  // -1 without a game.

    // --- For the player, while it is active. What was last stays to be asked for.
    static const SolverSetting& Setting();
    static int CurrentLevelIndex();  // Counted from 1; 0 when the list is empty.
    static int TotalLevelCount();    // In the list.
    static int CurrentPlayCount();   // Plays of this level before.
    static void OnLevelFinished(bool isCleared, const IBaseSheetData& result);
    static void JustFinishLevel(bool isCleared, const IBaseSheetData& result);  // The next play doesn't begin.
    static void GoNextLevel();  // Between two plays: what is still to be played of this one is left out.

    static void SetSolverHandler(std::unique_ptr<ISolverHandler> handler);
    static inline int sendLogLevelCount = 1;  // The rows of so many levels are written to the sheet together.
};

}  // namespace quillow
