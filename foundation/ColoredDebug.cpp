/*
 * Writes log messages in colour by wrapping them in rich text tags, with an optional prefix line
 * before each. Whether the prefix shows and what it says are kept as preferences, which are read
 * at each message, so a change counts from the next one.
 */
#include "foundation/ColoredDebug.h"

#include <iterator>
#include <stdexcept>

#include "engine/data/Log.h"
#include "foundation/Prefs.h"

namespace quillow {
namespace {

constexpr const char* colors[] = {"00FFFF", "00FF22", "FFFF00", "FFFFFF", "FAD656", "C99BFF", "D77265"};

const BoolPref enablePrefix("ColoredDebug_EnablePrefix");
const StringPref prefix("ColoredDebug_Prefix", std::string(21, '#'));

}  // namespace

void ColoredDebug::Log(const std::string& message, DebugColor color)
{
    // A negative value turns into a huge one by the cast, so this one test catches both ends.
    if (size_t(color) >= std::size(colors)) throw std::out_of_range("color");
    Log(message, std::string(colors[size_t(color)]));
}

void ColoredDebug::Log(const std::string& message, const std::string& htmlColorCode)
{
    // The # is added here, so the code comes without it: FFFF00 gives #FFFF00.
    const std::string start = "<color=#" + htmlColorCode + ">";
    if (EnablePrefix()) LogInfo(start + Prefix() + "</color>");
    LogInfo(start + message + "</color>");
}

bool ColoredDebug::EnablePrefix()
{
    return enablePrefix.Get(false);
}

void ColoredDebug::SetEnablePrefix(bool on)
{
    enablePrefix.Set(on);
}

std::string ColoredDebug::Prefix()
{
    return prefix.Get();
}

void ColoredDebug::SetPrefix(const std::string& text)
{
    prefix.Set(text);
}

}  // namespace quillow
