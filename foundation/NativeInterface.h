// What the game makes of the phone's own services. Plain facts, such as the country, stand in `Device::Get().facts`.
#pragma once
#include <functional>
#include <string>

#include "engine/data/Event.h"

namespace quillow {

class NativeInterface {
public:
    // The same for this player at every start: 32 digits in lower case.
    static std::string VendorIdentifier();

    // Asks in a box of the system. While one is open, another is dropped and never answered. The answer comes on the
    // main thread; without a negative button only the back key says no.
    using AlertCallback = std::function<void(bool isPositive)>;
    static void SystemAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                            const std::string& negativeButton, AlertCallback callback);
    static void ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                          const std::string& negativeButton, AlertCallback callback);  // The game's own.

    // Raised when something outside the game is about to take the screen, with a name for it: the next pause is no real
    // one.
    static inline Event<const std::string&> onSetRecoverPoint;
    static void OpenLink(const std::string& address, const std::string& recoverPoint);
};

// Writes a line whenever memory runs short.
class MemoryReporter {
public:
    static void StartReporting();
};

}  // namespace quillow
