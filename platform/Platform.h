// The platform under the game: its start in six steps, the events that modules meet at, and what the player agreed to.
#pragma once
#include <string>

#include "engine/data/Event.h"
#include "foundation/Prefs.h"
#include "platform/AsyncUtility.h"
#include "platform/NamedListener.h"

namespace quillow {

class Platform {
public:
    // Once, by the loading scene. What a step throws ends the start and goes to the caller.
    static Task<> InitAsync(Progress progress = {});
    static bool IsInitialized();

    // The back-end services start now.
    static inline Event<> initBAAS;
    // The last step of the start: awaited one after another. Each reports its own progress up to 1.
    static inline Listeners<Task<>(Progress)> onCompleteInitialize;
    using CompleteListener = NamedListener<Task<>(Progress)>;
    // The player came back, and not from something that the game itself had opened.
    static inline Event<> onEnterFromApplicationPause;
    static inline Event<> onShowPushPermission;
    static inline bool autoPushPermission = true;

    // To be called just before something outside the game takes the screen: the next return is no real one.
    static void SetRecoverPoint(const std::string& name);

    // ---- Consent ----
    enum class CONSENT { TOS_Agreed, Targeting_Ads_Agreed };

    static bool GetConsentAgree(CONSENT type);
    static void SetConsentAgree(CONSENT type, bool isAgree);
    static bool IsConsentKey(std::string_view preference);  // Also one of older versions.
    static bool IsTOSAgreed();
    static bool IsTargetingAdsAgreed() { return GetConsentAgree(CONSENT::Targeting_Ads_Agreed); }
    static std::string GetTargetingAdsAgreedTime();  // Empty when never agreed.

    // Raised whenever a consent is set, and once for each at every start.
    static inline Event<CONSENT, bool> onChangeConsentAgree;
    using ConsentListener = NamedListener<void(CONSENT, bool)>;

    // Countries where the player must be asked first. Codes are two capital letters.
    static bool IsNeedTargetingAdsAgree(const std::string& country);
    static bool IsNeedTargetingAdsAgree();  // In the country of the device.
    static bool IsEU(const std::string& country) { return IsNeedTargetingAdsAgree(country); }
    static bool MayCollect() { return !IsNeedTargetingAdsAgree() || IsTOSAgreed(); }
    // Where the terms ask for it, so that the settings offer it, and a missing yes is a no.
    static bool CanChooseTargetingAds();

    // The answer of the phone's own prompt about tracking.
    static void SetATTAgree(bool isAgree);
    static inline Event<bool> attAgree;

    // ---- What ads have earned ----
    static inline const FloatPref ltv{"ltv"};
    static inline const FloatPref iaaRevenue{"iaa_revenue"};
    static inline const IntPref iaaRewardImp{"iaa_reward_imp"};
    static inline const FloatPref iaaRewardRevenue{"iaa_reward_revenue"};

private:
    static Task<> InitConsentAsync(Progress progress);
    static Task<> InvokeOnCompleteInitializeAsync(Progress progress);
};

}  // namespace quillow
