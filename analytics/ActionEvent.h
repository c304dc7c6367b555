#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Event.h"

namespace quillow {

// How long an event may be sent, from the installation on.
enum class ActionEventType {
    INST,   // For 24 hours.
    DAILY,  // Always; the count begins anew each day.
    D7,     // Up to the seventh midnight after the first,
    D10,    // or the tenth.
    LT      // Always.
};

enum class Passed {
    Each,     // Every threshold that the count has passed, the lowest first.
    Highest,  // Only the last of them; the others are never sent.
    Exact     // A threshold that the count hits.
};

// A row of the table in ActionEventManager.cpp.
struct ActionEventKind {
    std::string key;
    ActionEventType type = ActionEventType::LT;
    std::vector<int> thresholds{};  // Ascending. Without any, the event is sent once, at the first count.
    Passed sends = Passed::Each;
    bool tellsChange = true;   // Each new count is an event, too.
    std::string relatedKey{};  // Counts 1 when that event reaches a boundary: its first threshold, or a remote setting.
};

// Counts what a player does, over all starts of the game, and tells the services when it is often enough:
// "AEO_LEVEL_30" is sent with the thirtieth level.
class ActionEvent {
public:
    explicit ActionEvent(ActionEventKind kind) : kind(std::move(kind)) {}

    const ActionEventKind kind;
    Event<const std::string& /*key*/, int /*value*/> onChangeValue, onResetValue, onSendEvent;
    std::optional<int> cv30BoundaryValue;  // The remote setting.

    void Start();  // When all events are there.
    int Value() const;
    void SetValue(int value);  // A count never falls.
    void Reset();

    // For events that count hundredths of a dollar.
    void AddPrice(float price);

private:
    void CheckAndSend();
    void SendThreshold(int index);
    void Send(const std::string& eventName);
    bool IsSendable() const;
    bool IsTimeout() const;

    Subscription followingRelated;
};

}  // namespace quillow
