// Values that outlive the program: whole numbers, numbers and texts, all under one key space.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace quillow {

class Preferences {
public:
    // From now on values are read from and saved in that folder. False: another running game saves there.
    // Without a folder, as before the first call, they only live in memory.
    static bool Open(const std::filesystem::path& folder);
    static void Close();                           // Forgets all values without saving, and lets others save there.
    static std::filesystem::path DefaultFolder();  // Empty when the player has no home to save in.

    // The fallback is also the answer when the key holds a value of another kind, or one that is no number.
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = {});

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static std::vector<std::string> KeysFrom(std::string_view prefix);  // All that begin with it.
    static void Delete(std::string_view key);
    static void DeleteAll();
    static int TimesChanged();  // Stays when a value is set to what it is.

    // What was set outlives the program once this answers true, and a power cut a moment later. The game loop also
    // calls it on pause and quit, and waits for the disk then.
    static bool Flush();
    static void WaitForDisk();
    static bool IsSaving();  // False while nothing reaches the disk: the last flush failed, or there is no folder.

    // All that `change` sets reaches the disk in one flush, or nothing of it. Flushes inside it wait for its end.
    static bool SaveTogether(const std::function<void()>& change);
};

}  // namespace quillow
