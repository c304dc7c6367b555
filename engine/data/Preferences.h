// Values that outlive the program: whole numbers, numbers and texts, all under one key space.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace quillow {

class Preferences {
public:
    // From now on values are read from and saved in that folder; without one they only live in memory.
    static void Open(const std::filesystem::path& folder);
    static void Close();  // Forgets all values without saving. For tests.
    static std::filesystem::path DefaultFolder();

    // The fallback is also the answer when the key holds a value of another kind.
    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = {});

    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();

    // What was set is safe once this answers true. The game loop also calls it on pause and quit.
    static bool Flush();

    // All that `change` sets reaches the disk in one flush, or nothing of it. Flushes inside it wait for its end.
    static bool SaveTogether(const std::function<void()>& change);
};

}  // namespace quillow
