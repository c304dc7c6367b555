// The text form of level data and save records: JSON that other tools and older versions write, too.
#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/data/JsonFields.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/Log.h"
#include "engine/data/SafeFile.h"

namespace quillow {

// The text of a file that a record names, such as "levelData"; none when there is no such file.
using LinkedTexts = std::function<std::optional<std::string>(const std::string& name)>;

// Each problem is a line such as
// "JsonDeserializationException : blockInfo/3 must be an object  on 0.txt Line:14  Col:9".
bool ReadDataFields(const std::string& text, const std::string& file, const std::function<void(Fields&)>& visit,
                    Problems& problems, const LinkedTexts& linkedTexts);

// Fills a record or a list of them; what the text leaves out keeps its value. False when there are new problems.
template <class T>
bool ReadData(const std::string& text, const std::string& file, T& value, Problems& problems,
              const LinkedTexts& linkedTexts = {})
{
    return ReadDataFields(text, file, [&](Fields& fields) { fields("", value); }, problems, linkedTexts);
}

// Writes a record in place of the file, unless that holds what can't be read and would be lost: false, and the log
// says why.
template <class T>
bool ReplaceData(const std::filesystem::path& file, T& value, JsonForm form)
{
    T present;
    Problems problems;
    if (const auto text = ReadWholeFile(file)) ReadData(*text, file.string(), present, problems);
    for (const std::string& problem : problems) LogError(problem);
    return problems.empty() && ReplaceFile(file, WriteJson(value, form));
}

void FillSaveKeyFields(const std::function<void(Fields&)>& visit);

// The progress on a record is saved under the path that leads to it, such as "levelData.3".
template <class T>
void FillSaveKeys(T& value)
{
    FillSaveKeyFields([&](Fields& fields) { fields("", value); });
}

// The text of a data file. Writing also fills the save keys of the value.
template <class T>
std::string WriteData(T& value)
{
    FillSaveKeys(value);
    return WriteJson(value, JsonForm::Lean);
}

}  // namespace quillow
