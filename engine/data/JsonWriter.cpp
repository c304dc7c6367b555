/*
 * Builds JSON in one growing string while a record describes its fields. The value methods call
 * Begin, which puts the comma, line break and name, and then append the value. `groups` is the
 * stack of open objects and lists: it gives the indentation, tells whether a comma is due and
 * where the object's text starts. Take moves the string out, so it comes last.
 */
#include "engine/data/JsonWriter.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/data/FieldVisitor.h"
#include "engine/data/Utf8.h"

namespace quillow {
namespace {

void AddLetter(std::string& out, char32_t letter, bool isUtf8)
{
    static constexpr std::string_view named = "\"\\\b\f\n\r\t", names = "\"\\bfnrt";
    // Letters beyond ASCII must not reach the cast to char, which could turn them into one of the
    // named: U+0122 would become a quote.
    if (const size_t i = letter < 0x80 ? named.find(char(letter)) : named.npos; i != named.npos)
        (out += '\\') += names[i];
    else if (letter >= 0x20 && isUtf8)
        out += EncodeUtf8({&letter, 1});
    else if (letter >= 0x20 && letter < 0x7F && letter != '<')
        out += char(letter);
    else if (letter < 0x10000)
        out += fmt::format("\\u{:04X}", uint32_t(letter));
    else
        out += fmt::format("\\u{:04X}\\u{:04X}", 0xD7C0 + (letter >> 10), 0xDC00 + (letter & 0x3FF));
}

// Looks whether an optional field has a value.
class GivenProbe : public FieldVisitor {
public:
    // Stays true when the visit never asks, so a field that is not optional counts as given.
    bool isFieldGiven = true;

private:
    bool IsGiven(const char*, bool isGiven) override
    {
        isFieldGiven = isGiven;
        return false;
    }
};

}  // namespace

void JsonWriter::BreakLine()
{
    if (isPretty) text.append("\n").append(groups.size(), '\t');
}

void JsonWriter::Begin(const char* name)
{
    // The outermost value has neither a name nor anything before it.
    if (groups.empty()) return;
    if (!groups.back().isEmpty) text += ',';
    groups.back().isEmpty = false;
    BreakLine();
    if (groups.back().isList) return;
    AddText(name);
    text += isPretty ? ": " : ":";
}

void JsonWriter::AddText(std::string_view value)
{
    text += '"';
    for (const char32_t letter : DecodeUtf8(value)) AddLetter(text, letter, isUtf8);
    text += '"';
}

void JsonWriter::Value(const char* name, bool& value)
{
    Begin(name);
    text += value ? "true" : "false";
}

void JsonWriter::Value(const char* name, int& value)
{
    Begin(name);
    text += std::to_string(value);
}

void JsonWriter::Value(const char* name, int64_t& value)
{
    Begin(name);
    text += std::to_string(value);
}

void JsonWriter::Value(const char* name, float& value)
{
    Begin(name);
    // JSON has no way to write infinity or NaN.
    text += std::isfinite(value) ? fmt::format("{}", value) : "null";
}

void JsonWriter::Value(const char* name, double& value)
{
    Begin(name);
    text += std::isfinite(value) ? fmt::format("{}", value) : "null";
}

void JsonWriter::Value(const char* name, std::string& value)
{
    // Comes before Begin, so that no comma or name is left without a value.
    if (isLean && value.empty()) return;
    Begin(name);
    AddText(value);
}

void JsonWriter::Choice(const char* name, int& value, std::span<const ChoiceName> names)
{
    const auto found = std::find_if(names.begin(), names.end(), [&](auto& choice) { return choice.value == value; });
    if (found == names.end()) return Value(name, value);
    Begin(name);
    AddText(found->name);
}

bool JsonWriter::IsGiven(const char* name, bool isGiven)
{
    // The result tells the caller whether to write the value. In the compact forms an absent one
    // is already written as null here.
    if (isGiven || isPretty) return isGiven;
    Begin(name);
    text += "null";
    return false;
}

// Fields between "$" stand for what the record has in them, and so they come before the link.
std::string JsonWriter::LinkName(std::string file) const
{
    for (size_t start = file.find('$'); start != file.npos; start = file.find('$', start)) {
        const size_t end = file.find('$', start + 1);
        if (end == file.npos) break;
        const std::string field = file.substr(start + 1, end - start - 1);
        // The unfinished record, closed with a brace, is a complete object: {"id":5 becomes
        // {"id":5}. With it, "a_$id$" turns into "a_5". This needs an open object whose last
        // member is finished.
        const auto record = nlohmann::ordered_json::parse(text.substr(groups.back().start) + "}");
        if (!record.contains(field)) throw std::invalid_argument("Custom Field " + field + " is not found");
        const std::string value = record[field].is_string() ? record[field].get<std::string>() : record[field].dump();
        file.replace(start, end + 1 - start, value);
        // Goes on behind the inserted value, so that a "$" in it is not read as a field.
        start += value.size();
    }
    return file;
}

void JsonWriter::Link(const char* name, const char* file, const std::function<void(Fields&, const char*)>& visit)
{
    GivenProbe probe;
    visit(probe, name);
    if (!IsGiven(name, probe.isFieldGiven)) return;
    // Must come before Begin, which would leave a comma and a name without a value at the end of
    // the text that LinkName parses.
    const std::string linked = LinkName(file);
    Begin(name);
    AddText(linked);
}

void JsonWriter::Open(const char* name, bool isList)
{
    Begin(name);
    // Begin has to run first, as it works on the parent group. `start` is where the opening
    // bracket goes, which LinkName relies on.
    groups.push_back({isList, text.size()});
    text += isList ? '[' : '{';
}

bool JsonWriter::BeginGroup(const char* name)
{
    Open(name, false);
    return true;
}

bool JsonWriter::BeginList(const char* name, size_t&, bool)
{
    Open(name, true);
    return true;
}

void JsonWriter::EndGroup()
{
    // A copy, since popping destroys the group. Popping before BreakLine puts the closing bracket
    // one tab further left, and an empty group closes on the same line.
    const Group ended = groups.back();
    groups.pop_back();
    if (!ended.isEmpty) BreakLine();
    text += ended.isList ? ']' : '}';
}

}  // namespace quillow
