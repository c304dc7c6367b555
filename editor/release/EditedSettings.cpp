/*
 * Keeps live settings and their project file in step by merging JSON texts three ways. Follow
 * takes in what others wrote and moves `known` on, while `begun` stays where the unsaved edits
 * started. Save merges from `begun`, and can so tell which values both sides changed. Show
 * overwrites the live settings, so whoever tries out a file takes Text() first and shows it again
 * afterwards.
 */
#include "editor/release/EditedSettings.h"

#include <fmt/ranges.h>

#include "engine/data/JsonMerge.h"
#include "engine/data/Log.h"

namespace quillow {

bool HasConflict(const std::string& text)
{
    return text.starts_with("<<<<<<< ") || text.find("\n<<<<<<< ") != text.npos;
}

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
    ReadDataFields(json, known.file.Path().filename().string(), visit, problems, {});
    return problems;
}

Problems EditedSettings::Show(const OpenFile& from)
{
    // Tested before anything is reset, so the settings shown stay as they are.
    if (HasConflict(from.Known().value_or("")))
        return {from.Path().string() + " holds a conflict that Git has left there"};
    Problems problems;
    const std::string json = ToJson(from, problems);
    const Problems others = Show(json);
    problems.insert(problems.end(), others.begin(), others.end());
    return problems;
}

bool EditedSettings::IsSaved() const
{
    const std::string text = Text();
    // An untouched example counts as saved, so it can be dropped without a question.
    return text == known.settings || text == example;
}

void EditedSettings::ShowExample(const std::function<void()>& fill)
{
    // Asked before filling, which changes the text. If there were edits already, what is filled in
    // counts as one more of them.
    const bool wasSaved = IsSaved();
    fill();
    if (wasSaved) example = Text();
}

void EditedSettings::Discard()
{
    Show(known.settings);
}

// A file that is broken for now is left to whoever saves: he reads why he can't.
void EditedSettings::Follow()
{
    if (known.file.HasChanged()) {
        // An untouched example is replaced by the last known settings here, so it is not merged as
        // if somebody had typed it.
        const std::string edited = IsSaved() ? known.settings : Text();
        const OpenFile now = known.file.Now();
        // Trying the file has already overwritten the live settings, so they are put back. `known`
        // stays, and the next call tries again.
        if (!now.Known() || !Show(now).empty()) {
            Show(edited);
            return;
        }
        std::vector<std::string> replaced;
        const std::string others = Text();
        Show(MergeJson(known.settings, edited, others, JsonForm::Compact, replaced));
        known = {now, others};
        example.clear();
    }
    if (IsSaved()) begun = known;
}

// What the file shall hold, as JSON. One that is missing gets all settings, others only what was edited here.
std::string EditedSettings::Merge(const OpenFile& now, std::string& replaced) const
{
    std::vector<std::string> none, both;
    Problems broken;  // Then nothing is saved.
    const std::string before = ToJson(begun.file, broken), others = ToJson(now, broken);
    // Carries the edits back to where they began. If that was A=1, B=5, others then set B=6 and
    // A=2 was typed here, this gives A=2, B=5: the B of the others is not taken for an edit.
    const std::string edited = MergeJson(known.settings, Text(), begun.settings, JsonForm::Compact, none);
    // Puts the edits on the file's own JSON. For a missing file the base is empty, so every
    // setting counts as edited and gets written.
    const std::string mine = MergeJson(now.Known() ? begun.settings : "{}", edited, before, jsonForm, none);
    if (now.Known() == begun.file.Known()) return mine;
    if (!now.Known()) {
        replaced = "There is no file " + now.Path().filename().string() + " any more.";
        return mine;
    }
    const std::string merged = MergeJson(before, mine, others, jsonForm, both);
    if (!broken.empty()) return mine;
    replaced = fmt::format("{}", fmt::join(both, "\n"));
    return merged;
}

std::string EditedSettings::Replaced() const
{
    std::string replaced;
    Merge(known.file.Now(), replaced);
    return replaced;
}

bool EditedSettings::Save(const std::string& agreed)
{
    const std::string name = known.file.Path().filename().string(), edited = Text();
    OpenFile now = known.file.Now();
    Problems problems = Show(now);  // What cannot be read could get lost.
    // Merge takes the edits from the live settings, which the trial above has overwritten.
    Show(edited);
    std::string replaced;
    const std::string merged = Merge(now, replaced);
    if (now.Path().is_relative()) problems = {name + " belongs to a project: start in its folder."};
    // Whoever agreed saw the text of Replaced(). If it differs by now, or if nothing was agreed to
    // and something would be replaced, nothing is written.
    if (problems.empty() && replaced != agreed) problems = {"Others have just changed " + name};
    for (const std::string& problem : problems) LogError(problem);
    if (!problems.empty()) return false;
    const std::string text = form.put ? form.put(now.Known().value_or(""), merged) : merged;
    if (text.empty() || !now.Write(text)) return false;
    // The merged file may hold values of others, so it is shown before its text is remembered.
    Show(now);
    begun = known = {now, Text()};
    example.clear();
    return true;
}

}  // namespace quillow
