#pragma once
#include <functional>
#include <string>

namespace quillow {

// What a screen's help buttons call. The support desk puts itself here, and answers once the platform has started.
struct Help {
    static inline std::function<void()> OnShowHelp, OnShowContact;
    // For those who answer. The first value of a key stays.
    static inline std::function<void(const std::string& key, const std::string& value)> OnSetCustomMetaData;
};

}  // namespace quillow
