#pragma once
#include <string>

namespace quillow {

// Opens what lies outside the game: pages of the help site, the store, a mail to write.
class Share {
public:
    static void WriteMail();      // To the support, with the version in its subject.
    static void OpenStorePage();  // Of the game.
    static void SendFeedback();   // The answers to common questions, with what support needs to know.
    static void ShowPrivacyPolicyNotice();
    static void OpenTerms();  // The maker's own, not those of the help site.

    // "com.maker.game" and "kr.co.maker.game" name the maker; other identifiers name none.
    static std::string GetPubId(const std::string& bundleIdentifier);
};

}  // namespace quillow
