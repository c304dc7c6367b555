// Layers above the pages, such as the counters: each switched on and off by name, whatever page or popup is shown.
#pragma once
#include <string>

#include "ui/ScreenHandler.h"
#include "ui/ScreenParent.h"

namespace quillow {

// Known by the name of its object. Its hooks run one right after the other.
class OverlayHandler : public ScreenHandler {};

class OverlayManager {
public:
    // Nothing happens, and the parameter is lost, when it is on already. Unknown names give a log line.
    static void Show(const std::string& name, const ScreenValue& param = {});
    static void Close(const std::string& name);
    static bool IsActive(const std::string& name);

    static bool Add(const std::string& name, OverlayHandler& overlay);  // False, with a log line: the name is taken.
    static void Remove(const std::string& name);
};

// A scene that has one begins without popups.
class OverlayParent : public ScreenParent<OverlayHandler, OverlayManager> {
    void Created() override;
};

}  // namespace quillow
