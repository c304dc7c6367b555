/*
 * Compares two remembered texts, the file's content and the settings as shown, with the present
 * ones, to tell changes by others from unsaved edits.
 */
#include "editor/release/EditedFile.h"

namespace quillow {

EditedFile::EditedFile(std::filesystem::path path, Form form)
    : path(std::move(path)),
      form(std::move(form)),
      saved(this->form.text())
{
}

void EditedFile::Read()
{
    const std::string now = ReadWholeFile(path).value_or("");
    if (now == file || !IsSaved() || !form.read(now)) return;
    file = now;
    saved = form.text();
}

void EditedFile::Discard()
{
    if (!file.empty()) form.read(file);
    saved = form.text();
}

bool EditedFile::Save()
{
    const std::string name = path.filename().string();
    if (path.is_relative()) {
        LogError(name + " belongs to a project: start in its folder.");
        return false;
    }
    // A missing file reads as empty and so matches an empty `file`: that is how a new one can be
    // made.
    if (ReadWholeFile(path).value_or("") != file) {
        LogError(name + " has changed since it was read here. Leave the editor and come back to see what it holds.");
        return false;
    }
    if (!form.write()) return false;
    // Read back, so that the next comparison uses what really stands there.
    file = ReadWholeFile(path).value_or("");
    saved = form.text();
    return true;
}

}  // namespace quillow
