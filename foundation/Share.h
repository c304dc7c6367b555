#pragma once
#include <string>

namespace quillow {

// Opens pages of the help site in the browser.
class Share {
public:
    static void SendFeedback();  // The answers to common questions, with what support needs to know.
    static void ShowPrivacyPolicyNotice();

    // "com.maker.game" and "kr.co.maker.game" name the maker; other identifiers name none.
    static std::string GetPubId(const std::string& bundleIdentifier);
};

}  // namespace quillow
