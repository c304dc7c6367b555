// A desktop computer in the place of the phone.
#pragma once
#include "engine/device/Device.h"

namespace quillow {

class DesktopDevice : public Device {
public:
    DesktopDevice();

    void Vibrate(int) override {}
    bool OpenLink(const std::string& address) override;
    void SetClipboard(const std::string& text) override;
    std::string Clipboard() override;
    float UsedMegabytes() override;

private:
    void ReadLocale();
};

}  // namespace quillow
