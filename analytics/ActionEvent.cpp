/*
 * Keeps a stored value for an event and logs analytics events as it grows. Changes go through
 * SetValue, which saves, tells the listeners and ends in CheckAndSend; that picks the thresholds
 * to send from the kind's rule and, for two of the rules, the last index sent. Start can tie an
 * event to a related one, whose growth then sets this one to 1. Once the kind's time since the
 * install is over, nothing more is sent from CheckAndSend.
 */
#include "analytics/ActionEvent.h"

#include <fmt/format.h>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "foundation/Debugger.h"
#include "foundation/Prefs.h"
#include "platform/Profile.h"

namespace quillow {
namespace {

IntPref ValueOf(const ActionEventKind& kind)
{
    return IntPref(kind.key + "_Value");
}
IntPref SentIndexOf(const ActionEventKind& kind)
{
    // -1 means that no threshold was sent yet, so the search begins at index 0.
    return IntPref(kind.key + "_SentIndex", -1);
}

}  // namespace

void ActionEvent::Start()
{
    ActionEvent* related = kind.relatedKey.empty() ? nullptr : ActionEventManager::GetActionEvent(kind.relatedKey);
    if (!related || IsTimeout()) return;
    followingRelated = related->onChangeValue.Subscribe([this, related](const std::string&, int value) {
        if (!cv30BoundaryValue) Debugger::Verbose("ActionEventCV30Base::BoundaryForSend _ config is null");
        // The time is tested again, as it may run out after Start. The related kind needs at least
        // one threshold, since front() is evaluated even when a boundary is configured.
        if (!IsTimeout() && value >= cv30BoundaryValue.value_or(related->kind.thresholds.front())) SetValue(1);
    });
}

int ActionEvent::Value() const
{
    return std::max(0, ValueOf(kind).Get());
}

void ActionEvent::SetValue(int value)
{
    // The value only grows here; an equal or lower one changes nothing and sends nothing.
    if (Value() >= value) return;
    ValueOf(kind).Save(value);
    onChangeValue.Raise(kind.key, value);
    if (kind.tellsChange) {
        AnalyticsHelper::LogEvent(kind.key, VELMOR | FIREBASE, {value});
        Debugger::Verbose(fmt::format("OnChange SendEvent : {}, value: {}", kind.key, value));
    }
    CheckAndSend();
}

void ActionEvent::Reset()
{
    // The sent index stays, so thresholds sent under Each or Highest are not sent a second time.
    ValueOf(kind).Save(0);
    onResetValue.Raise(kind.key, 0);
}

void ActionEvent::AddPrice(float price)
{
    Debugger::Assert(price > 0, "must price > 0f, check coin's unit price");
    const FloatPref totalPrice(kind.key + "_TotalPrice");
    const float total = totalPrice.Get() + price;
    totalPrice.Save(total);
    // The value counts hundredths of the running total: 0.50 and then 0.25 make 0.75, which is 75.
    SetValue(int(total * 100));
}

void ActionEvent::CheckAndSend()
{
    if (!IsSendable()) return;
    if (kind.thresholds.empty()) return Send(kind.key);
    const int value = Value(), count = int(kind.thresholds.size());
    // The clamp keeps a stored index within a list that has become shorter. If the last threshold
    // was sent, first equals count and neither Each nor Highest sends more.
    const int first = std::clamp(SentIndexOf(kind).Get(), -1, count - 1) + 1;
    if (kind.sends == Passed::Each) {
        // Thresholds must ascend, as the loop stops at the first one not reached. With 10, 20 and
        // 30, of which 10 was sent, a value of 35 sends 20 and 30 here; Highest sends 30 alone and
        // records its index, so 20 is skipped for good.
        for (int i = first; i < count && kind.thresholds[i] <= value; ++i) SendThreshold(i);
    } else if (kind.sends == Passed::Highest) {
        int i = count - 1;
        while (i >= first && kind.thresholds[i] > value) --i;
        if (i >= first) SendThreshold(i);
    } else {
        // Needs an exact hit: 20 sends its threshold, whereas a jump from 19 to 21 sends nothing.
        // The sent index is not consulted.
        const auto hit = std::find(kind.thresholds.begin(), kind.thresholds.end(), value);
        if (hit != kind.thresholds.end()) SendThreshold(int(hit - kind.thresholds.begin()));
    }
}

void ActionEvent::SendThreshold(int index)
{
    const int threshold = kind.thresholds[index];
    IntPref(kind.key + "_SendValue").Save(threshold);
    SentIndexOf(kind).Save(index);
    Send(fmt::format("{}_{}", kind.key, threshold));
}

void ActionEvent::Send(const std::string& eventName)
{
    AnalyticsHelper::LogEvent(eventName, VELMOR | FIREBASE | APPSFLYER, {1});
    Debugger::Verbose((kind.thresholds.empty() ? "not use postfix and Send :: " : "SendWithAllowedPostfix :: ") +
                      eventName);
    onSendEvent.Raise(kind.key, Value());
}

bool ActionEvent::IsSendable() const
{
    // An INST event without thresholds goes out for the value 1 and no longer once it has grown
    // beyond that.
    const bool isOnce = kind.type == ActionEventType::INST && kind.thresholds.empty();
    return !IsTimeout() && (!isOnce || Value() <= 1);
}

bool ActionEvent::IsTimeout() const
{
    const DateTime now = DeviceClock::LocalNow(), installed = Profile::InstallTime();
    switch (kind.type) {
        case ActionEventType::DAILY:
        case ActionEventType::LT:
            return false;
        case ActionEventType::D7:
            return now - DayOf(installed) >= std::chrono::days(7);
        case ActionEventType::D10:
            return now - DayOf(installed) >= std::chrono::days(10);
        case ActionEventType::INST:
            break;
    }
    // Counted from the moment of the install, not from its day as above: installed at 18:00, it
    // ends at 18:00 the next day.
    return now - installed >= std::chrono::days(1);
}

}  // namespace quillow
