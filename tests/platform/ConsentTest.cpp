/*
 * Checks how consent to the terms and to ads is stored, announced and withdrawn. The fixture
 * listens to the platform's consent event and adds each announcement to one text, such as "terms-
 * ads- ", so order and number count as well as content. Preferences carry the state between steps,
 * and tests put older values there before they call the platform.
 */
#include <doctest/doctest.h>

#include "platform/ConfigurationTable.h"
#include "platform/Platform.h"
#include "platform/PublisherTransfer.h"
#include "scripting/TemporaryFolder.h"
#include "tests/AssetFolder.h"
#include "tests/platform/PhoneFixture.h"

using namespace quillow;

namespace {

using CONSENT = Platform::CONSENT;

struct Consent : Phone {
    std::string told;
    // Declared after the text it writes to, so the text exists before listening starts and
    // outlives it.
    Subscription listening = Platform::onChangeConsentAgree.Subscribe([this](CONSENT type, bool isAgree) {
        told += std::string(type == CONSENT::TOS_Agreed ? "terms" : "ads") + (isAgree ? "+ " : "- ");
    });
};

}  // namespace

TEST_CASE_FIXTURE(Consent, "an agreement of an older version is carried over once, and can be withdrawn")
{
    CHECK_FALSE(Platform::IsTOSAgreed());
    Preferences::SetInt("TermsAgree", 1);
    // This reading moves the old value to its new key and removes the old one; otherwise the old
    // value could bring the agreement back after a withdrawal. The move itself is not announced,
    // as the final check shows.
    CHECK(Platform::IsTOSAgreed());
    CHECK(Preferences::GetText("TOS_Agreed") == "yes");
    CHECK_FALSE(Preferences::Has("TermsAgree"));
    Platform::SetConsentAgree(CONSENT::TOS_Agreed, false);
    CHECK_FALSE(Platform::IsTOSAgreed());
    CHECK(told == "terms- ");
}

TEST_CASE_FIXTURE(Consent, "who has agreed is not asked again, even when the program dies at once")
{
    const TemporaryFolder folder;
    Preferences::Open(folder);
    Platform::SetConsentAgree(CONSENT::TOS_Agreed, true);
    // Opened again without a Close in between, so just what was already written to the folder can
    // be found.
    Preferences::Open(folder);
    CHECK(Platform::IsTOSAgreed());
    Preferences::Close();
}

TEST_CASE_FIXTURE(Consent, "the first agreement to ads is remembered with its time, until it is withdrawn")
{
    DeviceClock::Stop(ToUniversalTime(*ReadDate("03/07/2024 14:05:09")));
    Platform::SetConsentAgree(CONSENT::Targeting_Ads_Agreed, true);
    DeviceClock::Stop(ToUniversalTime(*ReadDate("03/08/2024 14:05:09")));
    // Agreeing again a day later must not replace the time of the first agreement.
    Platform::SetConsentAgree(CONSENT::Targeting_Ads_Agreed, true);
    CHECK(Platform::GetTargetingAdsAgreedTime() == "03/07/2024 14:05:09");
    Platform::SetConsentAgree(CONSENT::Targeting_Ads_Agreed, false);
    CHECK(Platform::GetTargetingAdsAgreedTime() == "");
}

TEST_CASE_FIXTURE(Consent, "every start tells the terms again, and ads where they must be asked for")
{
    // The first pair is spelled out because the type of the braced ones is deduced from it.
    for (const auto& [country, expected] : {std::pair("US", "terms- "), {"BR", "terms- ads- "}, {"de", "terms- "}}) {
        CAPTURE(country);
        device.facts.country = country;
        told.clear();
        Finish(Platform::InitAsync());
        CHECK(told == expected);
    }
}

TEST_CASE_FIXTURE(Consent, "consent ends with the publisher to whom it was given")
{
    // A name that differs in the case of one letter counts as another publisher and ends both
    // consents, while an empty current name ends none.
    const struct {
        const char *stored, *current, *told;
    } cases[] = {{"", "quillow", ""},
                 {"", "Ostrand", "terms- ads- "},
                 {"quillow", "quillow", ""},
                 {"ostrand", "Ostrand", "terms- ads- "},
                 {"quillow", "", ""}};
    const AssetFolder assets;
    for (const auto& [stored, current, expected] : cases) {
        CAPTURE(stored);
        CAPTURE(current);
        // The file has to be written before the reload, and both before Init, which compares its
        // publisher with the stored one.
        assets.Write("duzovuzavav.configuration.json", std::string(R"({"pubid": ")") + current + "\"}");
        ConfigurationTable::Reload();
        Preferences::SetText("publishertransfer_before_publisher_key", stored);
        told.clear();
        PublisherTransfer::Init();
        CHECK(told == expected);
        PublisherTransfer::Init();  // Once only.
        CHECK(told == expected);
    }
    ConfigurationTable::Reload();
}
