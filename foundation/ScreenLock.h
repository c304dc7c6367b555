// Keep the player from touching the game while a screen changes or something outside is awaited.
#pragma once
#include <concepts>
#include <optional>
#include <string>

#include "engine/data/AtReset.h"
#include "engine/data/Handle.h"

namespace quillow {

class IndicatorWithMessage;

// On or off: the first `Unlock` ends it, however often it was locked.
class ScreenLock {
public:
    static void Lock(const std::optional<std::string>& message = {});  // With one: a curtain and a busy animation.
    static void Lock(std::same_as<bool> auto hasCurtain)
    {
        Lock(hasCurtain ? std::optional<std::string>("Loading...") : std::nullopt);
    }
    static void Unlock();
    static bool IsLock() { return isLocked; }
    static std::string Text();
    static void SetText(const std::string& message);  // While it shows one.

private:
    static inline bool isLocked = false;
    static const AtReset reset;
};

// Counts: it ends with the last of as many calls of `Unlock`. It has a cover of its own, which looks as the last
// `Lock` wanted it.
class ScreenMultiLock {
public:
    static void Lock(const std::optional<std::string>& message = {});
    static void Lock(std::same_as<bool> auto hasCurtain)
    {
        Lock(hasCurtain ? std::optional<std::string>("Loading...") : std::nullopt);
    }
    static void Unlock();
    static bool IsLock() { return lockCount > 0; }
    static std::string Text();
    static void SetText(const std::string& message);

private:
    static IndicatorWithMessage& Cover();
    static inline int lockCount = 0;
    static const AtReset reset;
    static inline Handle<IndicatorWithMessage> cover;
};

}  // namespace quillow
