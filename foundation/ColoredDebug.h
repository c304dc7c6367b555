#pragma once
#include <string>

namespace quillow {

enum class DebugColor { Cyan, Lime, Yellow, White, Orange, Purple, Red };

// Lines that stand out in a developer's log viewer. The prefix is a line of its own above each; both settings are kept.
class ColoredDebug {
public:
    static void Log(const std::string& message, DebugColor color);
    static void Log(const std::string& message, const std::string& htmlColorCode);  // "FFFF00".
    static bool EnablePrefix();
    static void SetEnablePrefix(bool on);
    static std::string Prefix();
    static void SetPrefix(const std::string& prefix);
};

}  // namespace quillow
