/*
 * Sends each event as one GET request whose address carries all its data. SendLog puts the event's
 * own parameters after the common fields, escapes the values and starts a routine for the request.
 * The routines are kept in requests, so that OnAppQuit can stop those still running. User
 * properties are ignored, and a reply is only logged, whatever it says.
 */
#include "analytics/senders/AnalyticsVelmorSender.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "analytics/AnalyticsUtils.h"
#include "engine/device/Device.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/ConfigurationTable.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"
#include "platform/net/ServerAddress.h"
#include "platform/net/WebRequestHelper.h"
#include "platform/services/Attribution.h"

namespace quillow {
namespace {

using Texts = EventParameters::Texts;

const char* StoreName()
{
    switch (ConfigurationTable::Get().storeType) {
        case StoreType::GoogleStore:
            return "ANDROID";
        case StoreType::AppleStore:
            return "IOS";
        case StoreType::AmazonStore:
            return "AMAZON";
        case StoreType::WindowsStore:
            return "WINDOWS";
        default:
            return "NONE";
    }
}

// What the collector wants to know with every event, in its order.
Texts CommonFields(const std::string& eventName)
{
    // Values stand here unescaped, since SendLog escapes them all. The install time is therefore
    // unescaped first: a stored "%3A" would otherwise go out as "%253A".
    const DeviceFacts& device = Device::Get().facts;
    return {{"event", eventName},
            {"logdate", ToText(DeviceClock::UniversalNow(), "yyyy-MM-dd HH:mm:ss GMT")},
            {"a", PlatformContext::AppID()},
            {"b", device.appIdentifier},
            {"vid", Profile::VID()},
            {"v", Profile::CurrentVersion()},
            {"dv", Profile::CurrentVersion() + Profile::Prefix()},
            {"s", StoreName()},
            {"o", device.systemName},
            {"d", device.model},
            {"it", FormUnescape(Profile::InstallTimeStr())},
            {"iv", Profile::InstallVersion() + Profile::InstallPrefix()},
            {"af_id", Attribution::Get().Id()},
            {"c", Profile::campaign.Get()},
            {"af_siteid", Profile::afSiteID.Get()},
            {"media_source", Profile::mediaSource.Get()},
            {"af_keywords", Profile::afKeywords.Get()},
            {"agreed_ad_targeting", BoolText(Platform::IsTargetingAdsAgreed())},
            {"agreed_tos", BoolText(Platform::IsTOSAgreed())}};
}

// Both texts are taken by value: the coroutine goes on after SendLog has returned, when references
// to its arguments would dangle.
Task<> Send(std::string url, std::string eventName)
{
    const WebReply reply = co_await WebRequestHelper::Get(std::move(url));
    // The address tells who plays, and log lines leave the device.
    Debugger::Verbose(fmt::format("AnalyticsVelmorSender.SendLog::Complete event: {}, err:{}, code:{}", eventName,
                                  reply.errorText, reply.status));
}

}  // namespace

AnalyticsVelmorSender::AnalyticsVelmorSender()
{
    ApplicationEventHelper::AddListener(*this);
}

std::string AnalyticsVelmorSender::GetUserProperty(const std::string&) const
{
    Debugger::Verbose("AnalyticsVelmorSender.GetUserProperty::Velmor Analytics does not support GetUserProperty");
    return "";
}

void AnalyticsVelmorSender::SetUserProperty(const std::string&, const std::string&)
{
    Debugger::Verbose("AnalyticsVelmorSender.SetUserProperty::Velmor Analytics does not support SetUserProperty");
}

void AnalyticsVelmorSender::SendLog(const std::string& eventName, const EventParameters& parameters)
{
    // Without a platform context the event is dropped, not kept for later.
    if (!PlatformContext::Instance()) return;
    Texts fields = CommonFields(eventName);
    // Fixed before the loop adds to fields, so parameters are compared with the common names only.
    // With 19 of them, the third parameter is checked against those 19, not against the two before
    // it.
    const size_t commonCount = fields.size();
    for (const auto& parameter : parameters.ToTexts()) {
        const bool isTaken = std::any_of(fields.begin(), fields.begin() + commonCount,
                                         [&](const auto& field) { return field.first == parameter.first; });
        // Refused before the request starts. A parameter called "event" or "v", for example, would
        // put the same name into the address twice.
        if (isTaken)
            throw std::invalid_argument("AnalyticsVelmorSender.SendLog: exception the collector knows " +
                                        parameter.first + " as something else");
        fields.push_back(parameter);
    }
    for (auto& [key, value] : fields) value = FormEscape(value);
    // Finished requests are dropped with each new event, so the list does not grow with all that
    // was ever sent.
    std::erase_if(requests, [](const Routine& request) { return !request.IsRunning(); });
    requests.push_back(
        TaskManager::StartRoutine(Send(AnalyticsUtils::AddDict2Uri(ServerAddress::Collector(), fields), eventName)));
}

int AnalyticsVelmorSender::CallbackOrder() const
{
    // No listener can have a lower number.
    return std::numeric_limits<int>::min();
}

void AnalyticsVelmorSender::OnAppQuit()
{
    Debugger::Verbose("-------- AnalyticsVelmorSender :: WantsToQuit");
    // Finished ones go first, so that the count logged below is of requests really called off.
    std::erase_if(requests, [](const Routine& request) { return !request.IsRunning(); });
    for (const Routine& request : requests) request.Stop();
    Debugger::Verbose(fmt::format("AnalyticsVelmorSender Abort count: {}", requests.size()));
    requests.clear();
}

}  // namespace quillow
