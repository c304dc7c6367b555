#pragma once

#include "platform/ConfigurationTable.h"

namespace quillow {

// For which store the game was built, and on what it runs.
class ApplicationUtil {
public:
    static bool IsGoogleStore() { return IsFor(StoreType::GoogleStore); }
    static bool IsAmazonStore() { return IsFor(StoreType::AmazonStore); }
    static bool IsAppleStore() { return IsFor(StoreType::AppleStore); }
    static bool IsWindowsStore() { return IsFor(StoreType::WindowsStore); }
    static bool HasNotStore() { return IsFor(StoreType::None); }

    static bool IsRuntimeAndroid() { return RunsOn("Android"); }
    static bool IsRuntimeIOS() { return RunsOn("iOS"); }
    static bool IsRuntimeWindows() { return RunsOn("Windows"); }
    static bool IsRuntimeGoogleStore() { return IsRuntimeAndroid() && IsGoogleStore(); }
    static bool IsRuntimeAmazonStore() { return IsRuntimeAndroid() && IsAmazonStore(); }
    static bool IsRuntimeAppleStore() { return IsRuntimeIOS() && IsAppleStore(); }
    static bool IsRuntimeWindowsStore() { return IsRuntimeWindows() && IsWindowsStore(); }
    static constexpr bool isIOS = false;  // No such build is made yet.

    static const char* StoreLabel();  // "android"; names the settings of ads.
    static const char* StoreAbbr();   // "go"

private:
    static bool IsFor(StoreType store) { return ConfigurationTable::Get().storeType == store; }
    static bool RunsOn(const char* platform);
};

}  // namespace quillow
