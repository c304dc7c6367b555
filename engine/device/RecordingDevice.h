// A phone that does nothing but remember what it was asked, for tests and scripted runs.
#pragma once
#include <vector>

#include "engine/device/Device.h"

namespace quillow {

class RecordingDevice : public Device {
public:
    RecordingDevice() { facts.canVibrate = true; }

    std::vector<int> vibrations;
    std::vector<std::string> openedLinks;
    std::string clipboard;
    float usedMegabytes = 200;
    bool isOtherMusicPlaying = false;
    bool isRotationLocked = false;
    ScreenTurning turning = ScreenTurning::Free;

    void Vibrate(int milliseconds) override { vibrations.push_back(milliseconds); }
    bool OpenLink(const std::string& address) override
    {
        openedLinks.push_back(address);
        return true;
    }
    void SetClipboard(const std::string& text) override { clipboard = text; }
    std::string Clipboard() override { return clipboard; }
    float UsedMegabytes() override { return usedMegabytes; }
    bool IsOtherMusicPlaying() override { return isOtherMusicPlaying; }
    bool IsRotationLocked() override { return isRotationLocked; }
    void SetTurning(ScreenTurning value) override { turning = value; }
};

}  // namespace quillow
