/*
 * Keeps the player's answers about the terms and targeted ads in the preferences and tells them to
 * the listeners of onChangeConsentAgree. SetConsentAgree stores an answer and raises the event at
 * once; InitConsentAsync tells the stored answers again at the start, awaiting one listener after
 * another. Agreements under old keys are carried over by IsTOSAgreed, so it must be asked before
 * the terms are read in another way.
 */
#include <fmt/format.h>

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/DateTime.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "foundation/TextExtension.h"
#include "platform/Platform.h"

namespace quillow {
namespace {

const StringPref agreedTime("targeting_ads_agreed_time");
const IntPref oldTerms[] = {IntPref("GDPR_Agreed"), IntPref("TermsAgree")};

// Answers are stored under these texts; a changed one would lose what players have already
// answered.
const char* KeyOf(Platform::CONSENT type)
{
    return type == Platform::CONSENT::TOS_Agreed ? "TOS_Agreed" : "Targeting_Ads_Agreed";
}

// Older versions stored the agreement to the terms under these keys. It is carried over once.
void MigrateTerms()
{
    // A 1 under either old key is enough. Any other old value is left where it is.
    if (oldTerms[0].Get() != 1 && oldTerms[1].Get() != 1) return;
    StringPref("TOS_Agreed").Set("yes");
    // Without this, a later "no" would be turned back into "yes" at the next call.
    for (const IntPref& old : oldTerms) old.Delete();
    Preferences::Flush();
}

void StampTargetingAgreement(bool isAgree)
{
    // Does nothing when the stamp already fits the answer, so agreeing a second time keeps the
    // time of the first. A no deletes it, and the next yes sets a new one.
    if (isAgree == agreedTime.IsSet()) return;
    if (isAgree)
        agreedTime.Set(ToText(DeviceClock::LocalNow()));
    else
        agreedTime.Delete();
}

using KeptListener = std::shared_ptr<Event<Platform::CONSENT, bool>::Listener>;

// Wraps a plain listener in a Task so that RunActions can await it. The shared pointer is taken by
// value and keeps the listener alive until it has been called.
Task<> TellConsent(KeptListener listener, Platform::CONSENT type, bool isAgree, Progress progress)
{
    (*listener)(type, isAgree);
    progress(1);
    co_return;
}

Task<> InvokeOnChangeConsentAgreeAsync(Platform::CONSENT type, bool isAgree, Progress progress)
{
    // This run has its own list: a listener that subscribes meanwhile is not called by it.
    const std::vector<KeptListener> listeners = Platform::onChangeConsentAgree.All();
    const int count = int(listeners.size());
    co_await AsyncUtility::RunActions("InvokeOnChangeConsentAgreeAsync", count, [&](int index) {
        Debugger::Verbose(fmt::format("RunActions: Platform.InvokeOnChangeConsentAgreeAsync: Called {}: {}", index,
                                      Platform::ConsentListener::NameOf(*listeners[size_t(index)])));
        return TellConsent(listeners[size_t(index)], type, isAgree, AsyncUtility::PartOf(progress, index, count));
    });
}

}  // namespace

bool Platform::GetConsentAgree(CONSENT type)
{
    // Anything other than "yes" counts as a no.
    return StringPref(KeyOf(type)).Get() == "yes";
}

void Platform::SetConsentAgree(CONSENT type, bool isAgree)
{
    StringPref(KeyOf(type)).Set(isAgree ? "yes" : "no");
    if (type == CONSENT::Targeting_Ads_Agreed) StampTargetingAgreement(isAgree);
    // Written out before the event is raised, so that the answer is kept whatever a listener does,
    // and a listener that asks gets the new one.
    Preferences::Flush();
    LogInfo(fmt::format("Korvane.GDPR.Promotion.GDPRAgreeAdvertisement::GDPRAgree : {}", BoolText(isAgree)));
    onChangeConsentAgree.Raise(type, isAgree);
}

bool Platform::IsConsentKey(std::string_view preference)
{
    // The two answers, the time stamp and the two old keys. A new key for consent belongs here,
    // too.
    return preference == KeyOf(CONSENT::TOS_Agreed) || preference == KeyOf(CONSENT::Targeting_Ads_Agreed) ||
           preference == agreedTime.Name() || std::ranges::count(oldTerms, preference, &IntPref::Name) > 0;
}

bool Platform::IsTOSAgreed()
{
    // Must come before the read, or a player who agreed under an old key would count as not
    // agreed.
    MigrateTerms();
    return GetConsentAgree(CONSENT::TOS_Agreed);
}

std::string Platform::GetTargetingAdsAgreedTime()
{
    return agreedTime.Get();
}

bool Platform::IsNeedTargetingAdsAgree(const std::string& country)
{
    static constexpr std::string_view countries[] = {"BE", "FR", "IT", "LU", "NL", "DE", "DK", "IE", "GB", "GR",
                                                     "PT", "ES", "AT", "FI", "SE", "HU", "CY", "CZ", "EE", "LV",
                                                     "LT", "MT", "PL", "SK", "SI", "BG", "RO", "HR", "BR"};
    // Codes are compared exactly: "de" or an empty code is not found and counts as a country where
    // no one must be asked.
    return std::find(std::begin(countries), std::end(countries), country) != std::end(countries);
}

bool Platform::IsNeedTargetingAdsAgree()
{
    return IsNeedTargetingAdsAgree(Device::Get().facts.country);
}

// Korea asks, too, but nothing else waits for its answer.
bool Platform::CanChooseTargetingAds()
{
    return IsNeedTargetingAdsAgree() || Device::Get().facts.country == "KR";
}

void Platform::SetATTAgree(bool isAgree)
{
    LogInfo(fmt::format("Korvane.Promotion.ATTAgree : {}", BoolText(isAgree)));
    // The answer is passed on but not stored here.
    attAgree.Raise(isAgree);
}

// Outside the countries where consent is asked, only the terms are told again.
Task<> Platform::InitConsentAsync(Progress progress)
{
    // This also carries over the old keys, before a listener is told anything.
    const bool isTermsAgreed = IsTOSAgreed();
    LogInfo(fmt::format("Korvane.GDPR.Promotion.GDPRAgreeAdvertisement::IsTOSAgreed: {}", BoolText(isTermsAgreed)));
    co_await InvokeOnChangeConsentAgreeAsync(CONSENT::TOS_Agreed, isTermsAgreed, AsyncUtility::PartOf(progress, 0, 2));
    if (IsNeedTargetingAdsAgree()) {
        const bool isAdsAgreed = IsTargetingAdsAgreed();
        LogInfo(fmt::format("Korvane.GDPR.Promotion.GDPRAgreeAdvertisement::IsTargetingAdsAgreed: {}",
                            BoolText(isAdsAgreed)));
        co_await InvokeOnChangeConsentAgreeAsync(CONSENT::Targeting_Ads_Agreed, isAdsAgreed, progress);
    }
    // Needed where ads are not asked about, as the terms alone end at one half, and where no one
    // listens, as an empty run reports nothing.
    progress(1);
}

}  // namespace quillow
