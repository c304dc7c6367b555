#pragma once
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/scene/Routine.h"

namespace quillow {

using SheetCells = std::vector<std::string>;  // Of one row, from the left.

// Works on one spreadsheet through the script that stands beside it on the web. Rows and columns count from 1.
// No answer: it went wrong, and the reason is in the log.
class GoogleSheetManager {
public:
    explicit GoogleSheetManager(std::string sheetId) : sheetId(std::move(sheetId)) {}

    using Answer = Task<std::optional<std::string>>;  // What the script says of work that is done.
    Answer CreateSheet(std::string sheetName) const;
    Answer SetRow(std::string sheetName, int row, int col, SheetCells values) const;
    Answer SetRange(std::string sheetName, int row, int col, std::vector<SheetCells> values) const;
    Task<std::optional<bool>> HasSheet(std::string sheetName) const;
    Task<std::optional<int>> GetLastRow(std::string sheetName) const;  // The last one in use.

    static inline bool logResponse = false;  // Every answer goes to the log.

private:
    using Form = std::vector<std::pair<const char*, std::string>>;
    Form Order(const char* order, const std::string& sheetName) const;
    Form Order(const char* order, const std::string& sheetName, int row, int col, const std::string& value) const;
    static Answer Post(Form form);

    std::string sheetId;
};

}  // namespace quillow
