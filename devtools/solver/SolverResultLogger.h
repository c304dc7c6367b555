#pragma once
#include <functional>
#include <memory>

#include "devtools/solver/SolverResult.h"

namespace quillow {

// Writes rows to one sheet of a spreadsheet, below those that stand there already. Rows wait until the sheet is open;
// when it cannot be opened, they are dropped with one log line. What is on its way arrives, also without the logger.
class SolverResultLogger {
public:
    // Makes the sheet if there is none. The header goes into its first row, also of one with rows.
    SolverResultLogger(std::string sheetId, std::string sheetName, SheetCells header = {});

    // Rows are counted as on a new sheet: 1 is the header's.
    void SetRow(int row, int col, SheetCells cells);
    void SetRange(int row, int col, std::vector<SheetCells> rows);

private:
    enum class State { Opening, Open, Invalid };
    struct Sheet {
        GoogleSheetManager manager;
        std::string name;
        State state = State::Opening;
        int rowOffset = 0;  // The rows that were there, without the header.
    };
    using Order = std::function<GoogleSheetManager::Answer(const Sheet& open)>;

    static Task<> CoOpen(std::shared_ptr<Sheet> sheet, SheetCells header);
    static Task<std::optional<int>> CoFindOffset(std::shared_ptr<Sheet> sheet);
    static Task<> CoWrite(std::shared_ptr<Sheet> sheet, Order order);

    std::shared_ptr<Sheet> sheet;
};

}  // namespace quillow
