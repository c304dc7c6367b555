/*
 * Passes events and user properties to the registered senders whose type is among the wanted ones.
 * LogEvent moves to the main thread, asks for consent, holds events back while the program may
 * crash on quitting, repairs the name, has the parameters built and then tells each sender in
 * turn. The item methods only put together parameters and call LogEvent. What was told, and to
 * whom, goes out through onTold.
 */
#include "analytics/AnalyticsHelper.h"

#include <fmt/format.h>

#include "analytics/AnalyticsUtils.h"
#include "analytics/BackupHandler.h"
#include "engine/data/AtReset.h"
#include "engine/data/EnumName.h"
#include "foundation/Debugger.h"
#include "foundation/TaskManager.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

constexpr int transactionTypes = VELMOR | FACEBOOK | FIREBASE;

// At most one of each type, which AddSender sees to, in the order of their adding.
std::vector<std::unique_ptr<IAnalyticsSender>> senders;
const AtReset atReset([] { senders.clear(); });

auto Find(ANALYTICS_TYPE type)
{
    return std::find_if(senders.begin(), senders.end(), [&](auto& sender) { return sender->AnalyticsType() == type; });
}

// All bits of the sender's type have to be in types, not just one: a sender of type 6 is not meant
// by types 2, but is by 7.
bool IsMeant(const IAnalyticsSender& sender, int types)
{
    return (sender.AnalyticsType() & types) == sender.AnalyticsType();
}

// "VELMOR, FIREBASE"
std::string NamesOf(int types)
{
    std::string names;
    for (const ANALYTICS_TYPE type : {VELMOR, FACEBOOK, FIREBASE, APPSFLYER})
        if (types & type) names += (names.empty() ? "" : ", ") + EnumName(type);
    return names.empty() ? "NONE" : names;
}

// What one sender throws doesn't keep the others from their turn. Gives the names of those who were told.
template <class Tell>
std::string TellEach(int types, Tell tell)
{
    // Each name gets a space in front, so that the callers can put the text right behind ">" in
    // the line for onTold.
    std::string told;
    for (const auto& sender : senders) {
        if (!IsMeant(*sender, types)) continue;
        try {
            tell(*sender);
            told += " " + NamesOf(sender->AnalyticsType());
        } catch (const std::exception& error) {
            Debugger::Assert(false, std::string("LogEvent:: sender.AnalyticsType failed. ") + error.what());
        }
    }
    return told.empty() ? " nobody" : told;
}

// Named parameters come first, as "key=value", then the unnamed ones as bare values, all parted by
// commas.
std::string ParameterText(const EventParameters& parameters)
{
    std::string text;
    const auto add = [&](const std::string& value) { text += (text.empty() ? "" : ", ") + value; };
    for (const auto& [key, value] : parameters.named) add(key + "=" + value.text);
    for (const EventValue& value : parameters.values) add(value.text);
    return text;
}

// Complains with the name as it came, then goes on with a usable one: "level-1" is reported and
// sent as "level_1".
std::string Repair(const std::string& name, const char* complaint)
{
    Debugger::Assert(AnalyticsUtils::IsAlphanumericOrUnderscore(name), complaint + name);
    return AnalyticsUtils::Convert2AlphanumericOrUnderscore(name);
}

// The values have no names here, so their order is what tells them apart. The stage is the one
// started last, even if it has ended.
EventParameters Transaction(const std::string& item, int count, int total, const std::string& where, float unitPrice)
{
    return {item, std::to_string(count), std::to_string(total), Profile::lastStageName.Get(), where, unitPrice};
}

EventParameters Currency(const std::string& item, int count)
{
    return EventParameters().Add("virtual_currency_name", item).Add("value", double(count));
}

}  // namespace

// A sender that is refused is destroyed on return, since the caller has already given it away.
bool AnalyticsHelper::AddSender(std::unique_ptr<IAnalyticsSender> sender)
{
    if (Find(sender->AnalyticsType()) != senders.end()) return false;
    senders.push_back(std::move(sender));
    return true;
}

bool AnalyticsHelper::RemoveSender(ANALYTICS_TYPE type)
{
    return std::erase_if(senders, [&](auto& sender) { return sender->AnalyticsType() == type; }) > 0;
}

int AnalyticsHelper::SenderCount()
{
    return int(senders.size());
}

// Consent is asked first, so an event without it is dropped and never reaches the backup. Only an
// event that was allowed, but came while a crash is possible, is stored for the next start.
bool AnalyticsHelper::IsOkToSendLogEvent(const std::string& eventName, int types, const EventParameters& parameters)
{
    if (!Platform::MayCollect()) {
        Debugger::Debug("AnalyticsManager.LogEvent::EU/US users who don't consent can not send " + eventName);
        return false;
    }
    if (!BackupHandler::CanOccurCrash()) return true;
    Debugger::Verbose(
        "AnalyticsManager.LogEvent::Stop to send a log due to a crash and backup log for Retry SendLog when restart "
        "app");
    // Stored with the name unrepaired and the parameters not yet built; both happen when the
    // backup goes through LogEvent again.
    BackupHandler::BackupLogEvent({eventName, types, parameters});
    return false;
}

bool AnalyticsHelper::LogEvent(const std::string& eventName, int types, EventParameters parameters)
{
    if (!Debugger::IsMainThread()) {
        // The lambda holds copies, as the caller's strings may be gone by the time it runs. True
        // means only that the event is queued; consent and crash are checked later, on the main
        // thread.
        TaskManager::ExecuteOnMainThread([=] { LogEvent(eventName, types, parameters); });
        return true;
    }
    // Taken before Build, so that the line on onTold shows the parameters as the caller gave them.
    const std::string values = ParameterText(parameters);
    if (!IsOkToSendLogEvent(eventName, types, parameters)) {
        onTold.Raise(fmt::format("{}({}) > held back", eventName, values));
        return false;
    }
    Debugger::Verbose(fmt::format("AnalyticsManager.LogEvent: START {}, {}", eventName, NamesOf(types)));
    const std::string name = Repair(eventName, "eventName must contain only alphanumeric or underscore, eventName : ");
    // Nobody is told of an event with a doubled name, and onTold stays silent, too.
    if (!parameters.Build()) {
        Debugger::Error("LogEvent::two parameters have the same name, " + name);
        return false;
    }
    const std::string told = TellEach(types, [&](auto& sender) { sender.SendLog(name, parameters); });
    onTold.Raise(fmt::format("{}({}) >{}", name, values, told));
    return true;
}

void AnalyticsHelper::SetUserProperty(const std::string& key, const std::string& value, int types)
{
    if (!Debugger::IsMainThread()) return TaskManager::ExecuteOnMainThread([=] { SetUserProperty(key, value, types); });
    // Unlike an event, a property is not checked against a crash and is never backed up; without
    // consent it is simply dropped.
    if (!Platform::MayCollect())
        return Debugger::Verbose(
            "AnalyticsManager.SetUserProperty:: EU/US users who don't consent can not use SetUserProperty");
    const std::string name = Repair(key, "UserPropertyKey must contain only alphanumeric or underscore, key : ");
    const std::string told = TellEach(types, [&](auto& sender) { sender.SetUserProperty(name, value); });
    onTold.Raise(fmt::format("{} = {} >{}", name, value, told));
}

// The first sender that is meant answers, even if its answer is empty. Call it on the main thread,
// because it doesn't move there by itself as LogEvent does.
std::string AnalyticsHelper::GetUserProperty(const std::string& key, int types)
{
    for (const auto& sender : senders)
        if (IsMeant(*sender, types)) return sender->GetUserProperty(key);
    Debugger::Verbose("AnalyticsManager.GetUserProperty::No sender - " + key + ", analyticsType : " + NamesOf(types));
    return "";
}

bool AnalyticsHelper::LogItemUse(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice)
{
    // FIREBASE gets two events for one use, this one and "Coinwick_Use". The result speaks of the
    // second only.
    LogEvent("spend_virtual_currency", FIREBASE, Currency(item, count));
    return LogEvent("Coinwick_Use", transactionTypes, Transaction(item, count, total, where, unitPrice));
}

bool AnalyticsHelper::LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice)
{
    return LogEvent("Coinwick_Buy", transactionTypes, Transaction(item, count, total, where, unitPrice));
}

bool AnalyticsHelper::LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice)
{
    LogEvent("earn_virtual_currency", FIREBASE, Currency(item, count));
    return LogEvent("Coinwick_Earn", transactionTypes, Transaction(item, count, total, where, unitPrice));
}

}  // namespace quillow
