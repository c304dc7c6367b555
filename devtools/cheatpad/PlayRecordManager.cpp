/*
 * Keeps one recording at a time and writes a sheet row when a level is cleared or failed while the
 * play page is open. The subscriptions live inside the recording, so that SendLog, which they
 * call, can use it without a test for its presence. Stopping or a reset drops the sheet, the row
 * number and the counts together.
 */
#include "devtools/cheatpad/PlayRecordManager.h"

#include <map>
#include <optional>

#include "devtools/solver/CustomSolverHandler.h"
#include "devtools/solver/SolverResultLogger.h"
#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "meta/ContentManager.h"
#include "play_page/PlayPage.h"
#include "ui/PageManager.h"

namespace quillow {
namespace {

struct Recording {
    SolverResultLogger sheet;
    int recordRow = 2;              // The next one. The first is the header's.
    std::map<int, int> playCounts;  // By level.
    std::vector<Subscription> subscriptions;
};

std::optional<Recording> recording;
const AtReset atReset([] { recording.reset(); });

void SendLog(bool isCleared)
{
    const auto* page = dynamic_cast<PlayPage*>(PageManager::CurrentPage());
    if (!page) return;
    const PuzzleCtrl& puzzle = page->Puzzle();
    using Reason = Match3GameEndReason;
    SolverResult result;
    result.levelIndex = puzzle.CurrentLevel().stage + 1;
    // A win comes first, even with no moves left. A loss is a MOVE when TouchLimit is below 1,
    // otherwise a CANCEL.
    result.endResult = EnumName(isCleared ? Reason::WIN : puzzle.TouchLimit() < 1 ? Reason::MOVE : Reason::CANCEL);
    // The first play of a level gives 0 and the second 1, since the old count is taken before it
    // is raised.
    result.retryCount = recording->playCounts[result.levelIndex]++;
    result.initialMoveCount = puzzle.CurrentLevel().touchLimit;
    result.usedMoveCount = puzzle.Score().touchCount;
    recording->sheet.SetRow(recording->recordRow++, 1, result.GetValue());
}

}  // namespace

void PlayRecordManager::StartRecord(const std::string& sheetName, const SheetCells& header)
{
    recording.emplace(Recording{.sheet = {CustomSolverHandler().GetGoogleSheetId(), sheetName, header},
                                .playCounts = {},
                                .subscriptions = {ContentManager::onClearLevel.Subscribe([] { SendLog(true); }),
                                                  ContentManager::onFailLevel.Subscribe([] { SendLog(false); })}});
}

void PlayRecordManager::StopRecord()
{
    recording.reset();
}

bool PlayRecordManager::IsActive()
{
    return recording.has_value();
}

}  // namespace quillow
