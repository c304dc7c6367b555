/*
 * Joins each event with the user properties known at that moment and queues it, then empties the
 * queue in order once the manager reports itself initialized.
 */
#include "analytics/senders/AnalyticsAppsflyerSender.h"

#include "foundation/Debugger.h"
#include "platform/services/AppsFlyerManager.h"
#include "platform/services/Attribution.h"

namespace quillow {

std::string AnalyticsAppsflyerSender::GetUserProperty(const std::string& key) const
{
    const auto found = userProperty.find(key);
    return found == userProperty.end() ? "" : found->second;
}

void AnalyticsAppsflyerSender::SendLog(const std::string& eventName, const EventParameters& parameters)
{
    EventParameters all = parameters;
    all.AddUserProperties(userProperty);
    const EventParameters::Texts texts = all.ToTexts();
    waiting.emplace_back(eventName, Texts(texts.begin(), texts.end()));
    if (!AppsFlyerManager::IsInitialized()) return;
    // The queue is emptied before the first send, so an event that goes out is not in it for the
    // next call.
    for (const auto& [name, values] : std::exchange(waiting, {})) {
        Attribution::Get().SendEvent(name, values);
        Debugger::Verbose("AnalyticsAppsflyerSender.SendLogInternal::eventName:" + name);
    }
}

}  // namespace quillow
