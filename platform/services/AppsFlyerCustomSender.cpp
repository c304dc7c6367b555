/*
 * Reports clicks and impressions of advertisements by putting their parameters into the query of a
 * GET request. Both public methods lead to Send(), which fills in fixed values, checks that the
 * required keys are there, builds the address and starts SendLog() as a routine. Nothing is
 * returned to the caller: a report that can't be sent is dropped, at most with a line in the log.
 */
#include "platform/services/AppsFlyerCustomSender.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "foundation/Configuration.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "foundation/TextExtension.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/net/WebRequestHelper.h"

namespace quillow {
namespace {

using Parameters = KorvaneRequest::Parameters;

auto Find(Parameters& parameters, const std::string& key)
{
    return std::find_if(parameters.begin(), parameters.end(), [&](const auto& pair) { return pair.first == key; });
}

void Set(Parameters& parameters, const std::string& key, const std::string& value)
{
    const auto found = Find(parameters, key);
    if (found == parameters.end())
        parameters.emplace_back(key, value);
    else
        found->second = value;
}

bool ValidateParameters(Parameters& parameters)
{
    // Only the presence of a key is checked; an empty value passes.
    for (const char* key :
         {"appid", "af_siteid", "af_ad", "pid", "af_cost_model", "af_cost_currency", "af_cost_value", "c"}) {
        if (Find(parameters, key) != parameters.end()) continue;
        Debugger::Verbose(std::string("AppsFlyerCustomSender.ValidateParameters::paramters are invalid!!! (") + key +
                          ")");
        return false;
    }
    return true;
}

// The address is taken by value, since the routine may go on after the caller's text is gone.
Task<> SendLog(std::string address)
{
    if (!Device::Get().facts.hasNetwork) co_return;
    if (!Platform::MayCollect()) co_return Debugger::Verbose("AppsFlyerCustomSender.SendEventLog:: GDPR not agreed");
    // The reply is only logged, and a failure isn't tried again.
    const WebReply reply = co_await WebRequestHelper::Get(address);
    Debugger::Verbose("AppsFlyerCustomSender.SendLog result : " + reply.errorText);
}

enum class Kind { Click, Impression };

void Send(Kind kind, Parameters parameters)
{
    const bool isClick = kind == Kind::Click;
    const std::string name =
        isClick ? "AppsFlyerCustomSender.SendCPClickEvent::" : "AppsFlyerCustomSender.SendCPImpressionEvent::";
    // These three replace what the caller gave, so only the other required keys can be missing
    // below.
    Set(parameters, "pid", "korvane");
    Set(parameters, "af_cost_model", "CPI");
    Set(parameters, "af_cost_currency", "USD");
    if (!ValidateParameters(parameters))
        return Debugger::Verbose(name + (isClick ? "parameters" : "paramters") + " are invalid!!!");

    // Find() can't return the end here, because ValidateParameters() has seen "appid".
    const std::string appId = Find(parameters, "appid")->second;
    const bool hasDigit =
        std::any_of(appId.begin(), appId.end(), [](char letter) { return std::isdigit(uint8_t(letter)); });
    std::string query = (hasDigit ? "id" : "") + FormEscape(appId) + "?";
    if (!isClick) query += (hasDigit ? "&advertising_id=" : "&idfa=") + FormEscape(Profile::VID());
    // "appid" is already part of the path, so it isn't repeated in the query.
    for (const auto& [key, value] : parameters)
        if (key != "appid") query += "&" + FormEscape(key) + "=" + FormEscape(value);
    const std::string endpoint =
        Configuration::Get<std::string>(isClick ? "attributionClick" : "attributionImpression", "");
    // Without a configured endpoint nothing is sent.
    if (endpoint.empty()) return;
    Debugger::Verbose(name + "send to appsflyer. " + query);
    TaskManager::StartRoutine(SendLog(endpoint + query));
}

}  // namespace

void AppsFlyerCustomSender::SendCPClickEvent(Parameters parameters)
{
    Send(Kind::Click, std::move(parameters));
}

void AppsFlyerCustomSender::SendCPImpressionEvent(Parameters parameters)
{
    Send(Kind::Impression, std::move(parameters));
}

}  // namespace quillow
