#pragma once
#include <functional>

#include "engine/data/JsonFields.h"
#include "engine/data/JsonWriter.h"
#include "engine/data/OpenFile.h"
#include "foundation/DataText.h"

namespace quillow {

bool HasConflict(const std::string& text);  // Git leaves both halves of one, and marks around them.

// Settings that a panel edits in the running game, and the project's file that keeps them. Others may change that, too:
// what they write shows here, but for what is edited, and stays when something is saved.
class EditedSettings {
public:
    // How the values stand in a file that is no JSON. An empty text: they don't.
    struct Form {
        std::function<std::string(const std::string& text, Problems& problems)> toJson;
        std::function<std::string(const std::string& text, const std::string& json)> put;
    };

    template <class T>
    EditedSettings(std::filesystem::path file, T& settings, JsonForm jsonForm, Form form = {})
        : jsonForm(jsonForm),
          form(std::move(form)),
          visit([&settings](Fields& fields) { fields("", settings); }),
          reset([&settings] { settings = T(); }),
          known{OpenFile(std::move(file)), Text()},
          begun(known)
    {
    }

    void Follow();
    bool HasFile() const { return known.file.Known().has_value(); }  // One that can be read.
    bool IsSaved() const;
    void Discard();  // What is not saved.
    // Shows an example where there is nothing yet. It is only written when somebody saves, and lost without a question.
    void ShowExample(const std::function<void()>& fill);
    template <class T>
    T Saved() const
    {
        T settings;
        Problems none;
        ReadData(known.settings, "", settings, none);
        return settings;
    }

    // What others have changed as well, and saving replaces: a line for each value.
    std::string Replaced() const;
    // False, with a log line, when more would be replaced than was agreed to, or the file cannot take it: all is as it
    // was.
    bool Save(const std::string& agreed = "");

private:
    std::string Text() const;
    Problems Show(const std::string& json);
    Problems Show(const OpenFile& from);
    std::string ToJson(const OpenFile& from, Problems& problems) const;
    std::string Merge(const OpenFile& now, std::string& replaced) const;

    struct State {
        OpenFile file;
        std::string settings;  // What it says, as text.
    };

    JsonForm jsonForm;
    Form form;
    std::function<void(Fields&)> visit;
    std::function<void()> reset;
    State known;          // As it was last read or written,
    State begun;          // and when the first of what is not saved was edited.
    std::string example;  // The same with what was filled in.
};

}  // namespace quillow
