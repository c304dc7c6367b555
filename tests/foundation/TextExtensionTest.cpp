/*
 * Checks the text helpers and the CSV reader and writer against fixed results. Hashes must never
 * change between runs, number queries must survive bad input, and a written row must come back the
 * same.
 */
#include <doctest/doctest.h>

#include "foundation/CsvFile.h"
#include "foundation/TextExtension.h"
#include "tests/QuietLog.h"

using namespace quillow;

TEST_CASE("a text always has the same hash")
{
    // The hash starts at 5381 and takes each UTF-16 unit as hash * 33 + unit. An empty text
    // therefore gives 5381 itself.
    CHECK(Hash("") == 5381);
    CHECK(Hash("abc") == 193485963);
    CHECK(Hash("levelData.0") == 13882926611702188117u);
    CHECK(Hash("가") == 221605);
    // This character lies beyond 16 bits, so its two surrogates are hashed one after the other.
    CHECK(Hash("😀") == (5381 * 33 + 0xD83D) * 33 + 0xDE00);
}

TEST_CASE("texts for others are digested, unique or encoded as they expect")
{
    CHECK(Md5("abc") == "900150983cd24fb0d6963f7d28e17f72");
    CHECK(NewGuid().size() == 36);
    // The digit at index 14 is the version of the GUID, 4 for a random one.
    CHECK(NewGuid()[14] == '4');
    CHECK(NewGuid() != NewGuid());
    CHECK(UrlEncode("1.0.0-b_c~D") == "1.0.0-b_c~D");
    CHECK(UrlEncode("a b&c=가") == "a%20b%26c%3D%EA%B0%80");
}

TEST_CASE("a query names numbers and ranges; what is no number is logged twice")
{
    HeardLog log;
    struct {
        const char* query;
        std::vector<int> numbers;
        size_t lines;
    } const cases[] = {
        {"1-3,5,,8-", {1, 2, 3, 5, 8, 9, 10}, 0}, {"5-3", {}, 2},    {"-2", {-2}, 0}, {"1-2-3", {}, 2},
        {"- 1, +7,20", {0, 1, 7, 20}, 0},         {"a-3,4", {4}, 2}, {"3-b", {}, 2},  {"", {}, 0},
    };
    for (const auto& [query, numbers, expectedLines] : cases) {
        CAPTURE(query);
        log.lines.clear();
        std::vector<int> found;
        for (const int64_t number : QueryToIndices(query, 0, 10)) found.push_back(int(number));
        CHECK(found == numbers);
        CHECK(log.lines.size() == expectedLines);
    }
    auto many = QueryToIndices("1-2147483647", 0, 10);
    // Only three numbers are taken; a full list would hold over two billion.
    CHECK(*std::ranges::next(many.begin(), 2) == 3);
}

TEST_CASE("a line of a table becomes fields")
{
    // An empty field after the last comma is dropped, and so is text between a closing quote and
    // the next comma. A quote inside an unquoted field is plain text, and an unclosed one runs to
    // the end.
    const std::pair<const char*, CsvRow> cases[] = {
        {"a,b,c", {"a", "b", "c"}},
        {"a,b,", {"a", "b"}},
        {",a", {"", "a"}},
        {",", {""}},
        {"\"a,b\",c", {"a,b", "c"}},
        {"\"ab\"cd,e", {"ab", "e"}},
        {"\"a\"\"b\",c\"d", {"a\"b", "c\"d"}},
        {"\"abc,d", {"abc,d"}},
        {"a\\nb", {"a\nb"}},
    };
    for (const auto& [line, fields] : cases) {
        CAPTURE(line);
        // The row starts with old fields, which ReadRow must replace and not add to.
        CsvRow row{"left", "over", "from", "before"};
        CHECK(CsvFileReader(line).ReadRow(row));
        CHECK(row == fields);
    }
}

TEST_CASE("a table is read line by line up to an empty one, and read back as written")
{
    // The byte order mark is skipped, three kinds of line end count, and "d" behind the empty line
    // is never reached.
    CsvFileReader reader(
        "\xEF\xBB\xBF"
        "a\r\nb\rc\n\nd");
    CsvRow row;
    std::string all;
    while (reader.ReadRow(row)) all += row.at(0);
    CHECK(all == "abc");

    CsvRow hard{"a,b", "say \"hi\"", "two\nlines", "", "end"};
    CsvFileWriter writer;
    writer.WriteRow(hard);
    CHECK(writer.Text() == hard.lineText + "\n");
    CHECK(CsvFileReader(writer.Text()).ReadRow(row));
    CHECK(row == hard);
}
