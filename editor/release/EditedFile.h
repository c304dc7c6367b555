#pragma once
#include <filesystem>
#include <functional>
#include <string>

#include "foundation/DataText.h"

namespace quillow {

// Settings that a panel edits, and the file of the project that keeps them. Others may change that file, too: it is
// replaced only while it is as it was read here.
class EditedFile {
public:
    // How the settings stand in the file. False: it was not read, or not written.
    struct Form {
        std::function<std::string()> text;  // Of what is shown.
        std::function<bool(const std::string& file)> read;
        std::function<bool()> write;
    };
    EditedFile(std::filesystem::path path, Form form);

    // For a record that stands there as JSON.
    template <class T>
    EditedFile(std::filesystem::path path, T& settings, std::function<bool()> write)
        : EditedFile(std::move(path), {.text = [&settings] { return WriteJson(settings, JsonForm::Compact); },
                                       .read =
                                           [&settings](const std::string& file) {
                                               T read;
                                               Problems problems;
                                               if (ReadData(file, "", read, problems)) settings = std::move(read);
                                               return problems.empty();
                                           },
                                       .write = std::move(write)})
    {
    }

    bool IsSaved() const { return form.text() == saved; }
    void Read();     // Unless something is not saved.
    void Discard();  // What is not saved.
    bool Save();     // False, with a log line: the file is as it was.

private:
    std::filesystem::path path;
    Form form;
    std::string file;   // As it was read or written last; empty when there was none,
    std::string saved;  // and what was shown then.
};

}  // namespace quillow
