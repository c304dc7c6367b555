// Tables as comma-separated text, a row a line. A field that starts with a quotation mark is quoted; a line break
// inside a field is written \n.
#pragma once
#include <string>
#include <vector>

namespace quillow {

struct CsvRow : std::vector<std::string> {
    using vector::vector;
    std::string lineText;  // As it was read or written.
};

class CsvFileReader {
public:
    explicit CsvFileReader(std::string text);  // UTF-8.

    // False at the end and at an empty line, which ends the table; then the row stays as it was.
    bool ReadRow(CsvRow& row);

private:
    std::string text;
    size_t at = 0;
};

class CsvFileWriter {
public:
    void WriteRow(CsvRow& row);
    const std::string& Text() const { return text; }

private:
    std::string text;
};

}  // namespace quillow
