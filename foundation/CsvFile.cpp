/*
 * Splits comma-separated text into rows and writes rows back in the same form. The reader moves a
 * position through its text, one line for each call, while the writer appends to its own. Both
 * also leave the line in the row's lineText.
 */
#include "foundation/CsvFile.h"

#include <algorithm>

namespace quillow {
namespace {

void ReplaceAll(std::string& text, std::string_view from, std::string_view to)
{
    // Goes on behind the inserted text; otherwise doubling a quotation mark would find its own
    // result again without end.
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

// Moves past the field; what stands between its closing mark and the next comma is dropped.
std::string TakeQuoted(const std::string& line, size_t& at)
{
    std::string field;
    while (++at < line.size()) {
        // A doubled mark stands for one: "a""b" gives a"b. A single one ends the field.
        if (line[at] == '"' && (at + 1 == line.size() || line[++at] != '"')) break;
        field += line[at];
    }
    at = std::min(line.find(',', at), line.size());
    return field;
}

}  // namespace

CsvFileReader::CsvFileReader(std::string text) : text(std::move(text))
{
    if (this->text.starts_with("\xEF\xBB\xBF")) at = 3;
}

bool CsvFileReader::ReadRow(CsvRow& row)
{
    const size_t end = std::min(text.find_first_of("\r\n", at), text.size());
    if (end == at) return false;
    std::string line = text.substr(at, end - at);
    at = end + (text.compare(end, 2, "\r\n") == 0 ? 2 : 1);
    // After a last line without a line break, the position would lie one past the end, and substr
    // would throw on the next call.
    at = std::min(at, text.size());

    // Done after the line is cut out, so that a restored line break cannot end the row.
    ReplaceAll(line, "\\n", "\n");
    row.clear();
    row.lineText = line;
    for (size_t start = 0; start < line.size(); ++start) {
        if (line[start] == '"') {
            row.push_back(TakeQuoted(line, start));
        } else {
            const size_t comma = std::min(line.find(',', start), line.size());
            row.push_back(line.substr(start, comma - start));
            start = comma;
        }
    }
    return true;
}

void CsvFileWriter::WriteRow(CsvRow& row)
{
    std::string line;
    for (const std::string& field : row) {
        if (&field != &row.front()) line += ',';
        std::string written = field;
        if (field.find_first_of("\",") != field.npos) {
            ReplaceAll(written, "\"", "\"\"");
            written = '"' + written + '"';
        }
        line += written;
    }
    ReplaceAll(line, "\n", "\\n");
    text += line + "\n";
    row.lineText = std::move(line);
}

}  // namespace quillow
