#pragma once
#include "foundation/SingletonScriptable.h"

namespace quillow {

// Who asks for consent, and where players read the whole of it.
struct ConsentSetting : SingletonScriptable<ConsentSetting> {
    static constexpr auto path = "ConsentSetting";
    void Describe(Fields& fields);
    bool DidFillEverything() const;

    std::string companyDisplayName;  // "{0}" in the texts.
    std::string termsOfServiceURL, privacyPolicyURL, advertisingPartnersURL, emailAddressForCRM;
    std::string termsOfServiceKRURL, privacyPolicyKRURL;
};

}  // namespace quillow
