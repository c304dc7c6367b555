/*
 * Reads JSON text into described fields and reports each fault with its line and column.
 * ReadDataFields parses the text and lets a DataReader visit the fields; the reader knows a fault
 * only by its path, so DataProblem walks the text again with JsonWalk to find the place. Fields
 * that link to other texts lead back into ReadDataFields, with the same list of problems.
 * FillSaveKeyFields uses the same kind of visit to write save keys.
 */
#include "foundation/DataText.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "engine/data/FieldVisitor.h"

namespace quillow {
namespace {

std::string Problem(const std::string& text, const std::string& file, size_t byte, const std::string& fault)
{
    const TextPosition position = PositionOf(text, byte);
    return fmt::format("JsonDeserializationException : {}  on {} Line:{}  Col:{}", fault, file, position.line,
                       position.column);
}

// Walks through a text that is known to be sound JSON.
class JsonWalk {
public:
    explicit JsonWalk(std::string_view text) : text(text) { SkipSpace(); }

    size_t Position() const { return at; }

    // Moves on from a list or an object to its member; stays when there is none.
    bool Enter(std::string_view member)
    {
        // In {"a":[5,7]}, Enter("a") stops at the opening bracket of the list and Enter("1") then
        // at the 7. Members of a list go by their index, those of an object by the name between
        // its quotation marks.
        if (text[at] != '[' && text[at] != '{') return false;
        const bool isList = text[at] == '[';
        const size_t start = at++;
        size_t index = 0;
        for (SkipSpace(); at < text.size() && text[at] != ']' && text[at] != '}'; SkipSpace()) {
            std::string_view name;
            if (!isList) {
                name = TakeValue();
                SkipSpace();
            }
            if (isList ? member == std::to_string(index++) : member == name.substr(1, name.size() - 2)) return true;
            TakeValue();
            SkipSpace();
        }
        // Back to the opening bracket, so that a missing member is reported at the list or object
        // that lacks it.
        at = start;
        return false;
    }

private:
    // Also passes the comma or colon before the next value.
    void SkipSpace() { at = std::min(text.find_first_not_of(" \t\r\n,:", at), text.size()); }

    // Passes one whole value by counting brackets until the depth is 0 again. Texts are skipped in
    // one go, with each backslash taking the next character along, so brackets and quotation marks
    // inside them do not count.
    std::string_view TakeValue()
    {
        const size_t start = at;
        int depth = 0;
        do {
            if (text[at] == '"')
                for (++at; text[at] != '"'; ++at) at += text[at] == '\\';
            depth += text[at] == '[' || text[at] == '{';
            depth -= text[at] == ']' || text[at] == '}';
            ++at;
        } while (at < text.size() && (depth > 0 || !IsEnd(text[start], text[at])));
        return text.substr(start, at - start);
    }

    // Texts, lists and objects end by themselves, numbers and words with what follows.
    static bool IsEnd(char first, char next)
    {
        return first == '"' || first == '[' || first == '{' ||
               std::string_view(" \t\r\n,]}").find(next) != std::string_view::npos;
    }

    std::string_view text;
    size_t at = 0;
};

// The path leads to the value that is wrong.
std::string DataProblem(const std::string& text, const std::string& file, std::string_view path,
                        const std::string& fault)
{
    const size_t nameStart = path.find_first_not_of('/');
    path.remove_prefix(std::min(nameStart, path.size()));
    const std::string message = path.empty() ? fault : std::string(path) + " " + fault;
    JsonWalk walk(text);
    // Goes one name deeper for each part of the path and stops at the first that is not found,
    // which leaves the position at the deepest value that exists.
    for (bool isFound = true; isFound && !path.empty();) {
        const size_t end = std::min(path.find('/'), path.size());
        isFound = walk.Enter(path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return Problem(text, file, walk.Position(), message);
}

// Holds references to the text and the link function, so both must outlive it; ReadDataFields
// keeps it only for the length of one visit.
class DataReader : public JsonReader {
public:
    DataReader(const Json& json, const std::string& text, const std::string& file, Problems& problems,
               const LinkedTexts& linkedTexts)
        : JsonReader(json, file, problems, nullptr, JsonOrigin::Exchanged),
          text(text),
          linkedTexts(linkedTexts)
    {
    }

private:
    void AddProblem(const std::string& path, const std::string& fault) override
    {
        problems.push_back(DataProblem(text, place, path, fault));
    }

    void Link(const char* name, const char* file, const std::function<void(Fields&, const char*)>& visit) override
    {
        const Json* json = Take(name);
        // Data that stands in place, or is not there, is read in the usual way.
        if (!json || !json->is_string()) return JsonReader::Link(name, file, visit);
        const auto linkedName = json->get<std::string>();
        const auto linked = linkedTexts ? linkedTexts(linkedName) : std::nullopt;
        if (!linked) return Report(name, "names no file of the set: " + linkedName);
        // The linked text gets a reader of its own, so its faults carry its own file name and
        // position. The link function goes along, so linked texts can link further.
        ReadDataFields(*linked, linkedName + ".txt", [&](Fields& fields) { visit(fields, ""); }, problems, linkedTexts);
    }

    const std::string& text;
    const LinkedTexts& linkedTexts;
};

// Sets each text field named key to the names of the groups around it, joined by dots: inside b
// within a, it becomes a.b.
class KeyFiller : public FieldVisitor {
private:
    using FieldVisitor::Value;
    void Value(const char* name, std::string& text) override
    {
        if (name == std::string_view("key")) text = path;
    }
    bool IsGiven(const char*, bool isGiven) override { return isGiven; }
    bool BeginGroup(const char* name) override
    {
        // The length is taken before the dot is added, so that EndGroup removes the dot together
        // with the name.
        lengths.push_back(path.size());
        if (!path.empty()) path += '.';
        path += name;
        return true;
    }
    // Lists of numbers are passed over, as they can hold no key.
    bool BeginList(const char* name, size_t&, bool ofNumbers) override { return !ofNumbers && BeginGroup(name); }
    void EndGroup() override
    {
        path.resize(lengths.back());
        lengths.pop_back();
    }

    std::string path;
    std::vector<size_t> lengths;  // Of the path, before each name that it consists of.
};

}  // namespace

bool ReadDataFields(const std::string& text, const std::string& file, const std::function<void(Fields&)>& visit,
                    Problems& problems, const LinkedTexts& linkedTexts)
{
    // The list may already hold problems of other texts, so success means that this call, with its
    // linked texts, added none.
    const size_t oldProblems = problems.size();
    nlohmann::ordered_json whole;
    whole[""] =
        ParseJson(text, [&](size_t byte) { problems.push_back(Problem(text, file, byte, "The text is broken")); });
    // A text that does not parse is not visited, so the fields keep their values; it also spares
    // JsonWalk a text that is not sound.
    if (problems.size() == oldProblems) {
        DataReader reader(whole, text, file, problems, linkedTexts);
        visit(reader);
    }
    return problems.size() == oldProblems;
}

// Keys follow from the names of groups and lists. Renaming one changes the key under which
// ContextHolder saves, and progress stored under the old key is no longer found.
void FillSaveKeyFields(const std::function<void(Fields&)>& visit)
{
    KeyFiller filler;
    visit(filler);
}

}  // namespace quillow
