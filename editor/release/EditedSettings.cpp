#include "editor/release/EditedSettings.h"

#include <fmt/ranges.h>

#include "engine/data/JsonMerge.h"
#include "engine/data/Log.h"

namespace quillow {

std::string EditedSettings::Text() const
{
    JsonWriter writer(JsonForm::Compact);
    visit(writer);
    return writer.Take();
}

std::string EditedSettings::ToJson(const OpenFile& from, Problems& problems) const
{
    std::string text = from.Known().value_or("");
    if (form.toJson && from.Known()) text = form.toJson(text, problems);
    return text.empty() ? "{}" : text;
}

// What the text leaves out is as the class has it.
Problems EditedSettings::Show(const std::string& json)
{
    Problems problems;
    reset();
    ReadDataFields(json, file.Path().filename().string(), visit, problems, {});
    return problems;
}

Problems EditedSettings::Show(const OpenFile& from)
{
    Problems problems;
    const std::string json = ToJson(from, problems);
    const Problems others = Show(json);
    problems.insert(problems.end(), others.begin(), others.end());
    return problems;
}

bool EditedSettings::IsSaved() const
{
    const std::string text = Text();
    return text == saved || text == example;
}

void EditedSettings::ShowExample(const std::function<void()>& fill)
{
    const bool wasSaved = IsSaved();
    fill();
    if (wasSaved) example = Text();
}

void EditedSettings::Discard()
{
    Show(saved);
}

// A file that is broken for now is left to whoever saves: he reads why he can't.
void EditedSettings::Follow()
{
    if (!file.HasChanged() || !IsSaved()) return;
    const OpenFile now = file.Now();
    if (!now.Known() || !Show(now).empty()) return Discard();
    file = now;
    saved = Text();
    example.clear();
}

// What the file shall hold, as JSON. One that is missing gets all settings, others only what was edited here.
std::string EditedSettings::Merge(const OpenFile& now, std::string& replaced) const
{
    std::vector<std::string> none, both;
    Problems broken;  // Then nothing is saved.
    const std::string known = ToJson(file, broken), others = ToJson(now, broken);
    const std::string mine = MergeJson(now.Known() ? saved : "{}", Text(), known, jsonForm, none);
    if (now.Known() == file.Known()) return mine;
    if (!now.Known()) {
        replaced = "There is no file " + file.Path().filename().string() + " any more.";
        return mine;
    }
    const std::string merged = MergeJson(known, mine, others, jsonForm, both);
    if (!broken.empty()) return mine;
    replaced = fmt::format("{}", fmt::join(both, "\n"));
    return merged;
}

std::string EditedSettings::Replaced() const
{
    std::string replaced;
    Merge(file.Now(), replaced);
    return replaced;
}

bool EditedSettings::Save(const std::string& agreed)
{
    const std::string name = file.Path().filename().string(), edited = Text();
    OpenFile now = file.Now();
    Problems problems = Show(now);  // What cannot be read could get lost.
    Show(edited);
    std::string replaced;
    const std::string merged = Merge(now, replaced);
    if (file.Path().is_relative()) problems = {name + " belongs to a project: start in its folder."};
    if (problems.empty() && replaced != agreed) problems = {"Others have just changed " + name};
    for (const std::string& problem : problems) LogError(problem);
    if (!problems.empty()) return false;
    const std::string text = form.put ? form.put(now.Known().value_or(""), merged) : merged;
    if (text.empty() || !now.Write(text)) return false;
    file = now;
    Show(file);
    saved = Text();
    example.clear();
    return true;
}

}  // namespace quillow
