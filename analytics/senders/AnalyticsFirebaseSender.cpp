/*
 * Turns event parameters into numbers or short texts and passes them on to the app services.
 * Events and user properties go through FirebaseInitializer, so callers need not wait for the
 * start. The constructor registers for application events, which bring the call that closes the
 * services at the end.
 */
#include "analytics/senders/AnalyticsFirebaseSender.h"

#include <fmt/format.h>

#include "analytics/AnalyticsUtils.h"
#include "foundation/Debugger.h"
#include "platform/services/AppServices.h"
#include "platform/services/FirebaseInitializer.h"

namespace quillow {
namespace {

constexpr size_t longestText = 100;  // In letters. The services drop longer ones.

AppServices::Parameter ToParameter(const std::string& eventName, const std::string& key, const EventValue& value)
{
    // Numbers arrive as text and are sent as doubles: "12.5" becomes 12.5.
    if (value.isNumber) return {key, std::strtod(value.text.c_str(), nullptr)};
    const std::string text = AnalyticsUtils::TruncateText(value.text, longestText, "___");
    // Text within the limit comes back unchanged, so a difference means that it was cut. The
    // message quotes only its beginning.
    Debugger::Assert(text == value.text,
                     fmt::format("String parameter values can be up to {} characters long.: ({}, {}, {})", longestText,
                                 eventName, key, AnalyticsUtils::TruncateText(value.text, 10, "")));
    return {key, text};
}

}  // namespace

AnalyticsFirebaseSender::AnalyticsFirebaseSender()
{
    ApplicationEventHelper::AddListener(*this);
}

std::string AnalyticsFirebaseSender::GetUserProperty(const std::string&) const
{
    Debugger::Verbose("AnalyticsFirebaseSender.GetUserProperty::Firebase Analytics does not support GetUserProperty");
    return "";
}

void AnalyticsFirebaseSender::SetUserProperty(const std::string& key, const std::string& value)
{
    FirebaseInitializer::SetUserPropertyWithInitSafety(key, value);
}

void AnalyticsFirebaseSender::SendLog(const std::string& eventName, const EventParameters& parameters)
{
    // Converted now and captured by value, because the call may run after eventName and parameters
    // are gone.
    std::vector<AppServices::Parameter> sent;
    for (const auto& [key, value] : parameters.named) sent.push_back(ToParameter(eventName, key, value));
    FirebaseInitializer::InvokeWithInitSafety([eventName, sent] {
        Debugger::Verbose("AnalyticsFirebaseSender.SendLog::eventName: " + eventName);
        AppServices::Get().LogEvent(eventName, sent);
    });
}

void AnalyticsFirebaseSender::OnAppQuit()
{
    if (FirebaseInitializer::CheckAndFixedFirebase()) AppServices::Get().Close();
}

}  // namespace quillow
