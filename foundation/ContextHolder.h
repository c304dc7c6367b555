#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/data/Event.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "foundation/DataText.h"

namespace quillow {

// Where records are saved, each text under its key: in the preferences, until a tool brings a storage of its own.
struct JsonFileSystem {
    std::function<std::string(const std::string& key)> loadContext = [](const std::string& key) {
        return Preferences::GetText(key);
    };
    std::function<void(const std::string& key, const std::string& content)> saveContext = Preferences::SetText;
};
inline JsonFileSystem jsonFileSystem;

// The saved text of a record. Empty, with a log line where something is wrong, when there is none.
std::string LoadContext(const std::string& key, const char* typeName);
bool SaveContext(const std::string& key, const char* typeName, const std::string& text);

enum class IgnoreOnSaveContext { No, Yes };

// Something in the level data with a record of the player's progress, which is saved as JSON under the data's key.
template <class T>
class ContextHolder {
public:
    std::string key;

    // Read on first use. Change it in place, then save: until then a damaged text stays as it is.
    T& Record()
    {
        if (!record) LoadContext();
        return *record;
    }

    // The record anew, as it was last saved. False: it never was. Without a key there is nothing to miss.
    bool LoadContext() { return LoadContextFromJson(quillow::LoadContext(key, T::typeName)) || key.empty(); }

    // Does nothing while the record was not read: then nothing can have changed.
    void SaveContext(IgnoreOnSaveContext ignore = IgnoreOnSaveContext::No)
    {
        if (!record) return;
        const std::string text = WriteJson(Record(), JsonForm::Compact);
        if (quillow::SaveContext(key, T::typeName, text) && ignore == IgnoreOnSaveContext::No)
            onSaveContext.Raise(text);
    }
    Event<const std::string&> onSaveContext;

    // The record anew, from a text. What the text leaves out has its start value, of a damaged one stays what can be
    // read. False: there is no text.
    bool LoadContextFromJson(const std::string& json)
    {
        record.emplace();
        Problems problems;
        if (!json.empty()) ReadData(json, key, *record, problems);
        for (const std::string& problem : problems) LogError(problem);
        return !json.empty();
    }

    void Describe(Fields& fields) { fields(100, "key", key); }

private:
    std::optional<T> record;
};

}  // namespace quillow
