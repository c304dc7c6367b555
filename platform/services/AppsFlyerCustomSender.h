#pragma once
#include "platform/net/KorvaneRequest.h"

namespace quillow {

// Tells the attribution service that the player saw or tapped an advertisement for another game of ours. The addresses
// are the settings "attributionClick" and "attributionImpression".
class AppsFlyerCustomSender {
public:
    // Needed are "appid", "af_siteid", "af_ad", "af_cost_value" and "c". Without one of them nothing is sent.
    static void SendCPClickEvent(KorvaneRequest::Parameters parameters);
    static void SendCPImpressionEvent(KorvaneRequest::Parameters parameters);
};

}  // namespace quillow
