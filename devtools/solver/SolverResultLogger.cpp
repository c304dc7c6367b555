/*
 * Opens a sheet in the background and holds writes back until that is settled. The constructor
 * starts CoOpen, which ends in Open or Invalid; each CoWrite looks at that state every frame, then
 * writes or gives up. The routines share ownership of the sheet, so they can finish after the
 * logger is gone.
 */
#include "devtools/solver/SolverResultLogger.h"

#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"

namespace quillow {

SolverResultLogger::SolverResultLogger(std::string sheetId, std::string sheetName, SheetCells header)
    : sheet(std::make_shared<Sheet>(GoogleSheetManager(std::move(sheetId)), std::move(sheetName)))
{
    TaskManager::StartRoutine(CoOpen(sheet, std::move(header)));
}

Task<> SolverResultLogger::CoOpen(std::shared_ptr<Sheet> sheet, SheetCells header)
{
    const std::optional<int> offset = co_await CoFindOffset(sheet);
    if (!offset) {
        sheet->state = State::Invalid;
        co_return Debugger::Error("The sheet " + sheet->name + " cannot be opened: its rows are dropped.");
    }
    sheet->rowOffset = *offset;
    // Set before the header is sent, so waiting rows are held up only by the search for the
    // offset.
    sheet->state = State::Open;
    if (!header.empty()) co_await sheet->manager.SetRow(sheet->name, 1, 1, header);
}

Task<std::optional<int>> SolverResultLogger::CoFindOffset(std::shared_ptr<Sheet> sheet)
{
    if (sheet->name.empty()) co_return std::nullopt;
    const std::optional<bool> exists = co_await sheet->manager.HasSheet(sheet->name);
    // No answer is not the answer no: only a clear no leads to a new sheet.
    if (!exists) co_return std::nullopt;
    if (*exists) {
        const std::optional<int> lastRow = co_await sheet->manager.GetLastRow(sheet->name);
        // A last row of 11 is the header and 10 rows: offset 10, so row 2 lands in row 12.
        co_return lastRow ? std::optional(std::max(*lastRow - 1, 0)) : std::nullopt;
    }
    co_return co_await sheet->manager.CreateSheet(sheet->name) ? std::optional(0) : std::nullopt;
}

void SolverResultLogger::SetRow(int row, int col, SheetCells cells)
{
    // The lambda copies the cells and gets the sheet as its argument, so it needs nothing of the
    // logger when it runs later.
    TaskManager::StartRoutine(CoWrite(
        sheet, [=](const Sheet& open) { return open.manager.SetRow(open.name, open.rowOffset + row, col, cells); }));
}

void SolverResultLogger::SetRange(int row, int col, std::vector<SheetCells> rows)
{
    TaskManager::StartRoutine(CoWrite(
        sheet, [=](const Sheet& open) { return open.manager.SetRange(open.name, open.rowOffset + row, col, rows); }));
}

Task<> SolverResultLogger::CoWrite(std::shared_ptr<Sheet> sheet, Order order)
{
    while (sheet->state == State::Opening) co_await NextFrame();
    if (sheet->state == State::Open) co_await order(*sheet);
}

}  // namespace quillow
