/*
 * Binds the company's name and addresses to the names they are stored under, and tells whether one
 * was left blank.
 */
#include "ads/consent/ConsentSetting.h"

namespace quillow {

void ConsentSetting::Describe(Fields& fields)
{
    fields("companyDisplayName", companyDisplayName);
    fields("termsOfServiceURL", termsOfServiceURL);
    fields("privacyPolicyURL", privacyPolicyURL);
    fields("advertisingPartnersURL", advertisingPartnersURL);
    fields("emailAddressForCRM", emailAddressForCRM);
    fields("termsOfServiceKRURL", termsOfServiceKRURL);
    fields("privacyPolicyKRURL", privacyPolicyKRURL);
}

bool ConsentSetting::DidFillEverything() const
{
    // A new field has to be listed here as well as in Describe, or its being empty goes unnoticed.
    for (const std::string* value :
         {&companyDisplayName, &termsOfServiceURL, &privacyPolicyURL, &advertisingPartnersURL, &emailAddressForCRM,
          &termsOfServiceKRURL, &privacyPolicyKRURL})
        if (value->empty()) return false;
    return true;
}

}  // namespace quillow
